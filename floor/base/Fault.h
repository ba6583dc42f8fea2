// An exception ends the callback that threw it and nothing else. Every one is logged and reported through here.
#pragma once
#include <exception>
#include <functional>
#include <string>

inline std::function<void(const std::string&)> onFault;  // optional second receiver, besides the log

void reportFault(const char* what, const std::exception_ptr&);  // on the main thread
void guarded(const char* what, const std::function<void()>&);
