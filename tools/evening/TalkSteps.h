// Talking at a table, by touch. Each step is true once the room has returned the message and the table shows it.
#pragma once
#include <string>

class Evening;

bool typeChat(Evening&, const std::string& text);  // of at most one line
bool speak(Evening&, double seconds);
