#include "floor/base/Fault.h"

#include "floor/base/Log.h"

static std::string reasonOf(const std::exception_ptr& fault) {
  try {
    std::rethrow_exception(fault);
  } catch (const std::exception& e) {
    return e.what();
  } catch (...) {
    return "unknown exception";
  }
}

void reportFault(const char* what, const std::exception_ptr& fault) {
  auto words = std::string(what) + " ended: " + reasonOf(fault);
  say("Fault", words);
  if (onFault) onFault(words);
}

void guarded(const char* what, const std::function<void()>& fn) {
  try {
    fn();
  } catch (...) {
    reportFault(what, std::current_exception());
  }
}
