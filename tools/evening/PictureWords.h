// Lets a Driver read the words that are painted on pictures, as the art catalogue lists them.
#pragma once

void learnPictureWords();
