// The loop of the practice servers as a program of their own: the stage's clock follows the real one.
#pragma once
#include <functional>

class Stage;

void serve(Stage&, const std::function<bool()>& goesOn);
