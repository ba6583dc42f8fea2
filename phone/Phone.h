// What the phone itself does for us goes through two calls, one for each kind of phone. Pages use the services built on
// them (Device.h, IntentHelp.h ...) and never ask which phone this is.
#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "floor/base/Life.h"
#include "floor/store/Value.h"
#include "phone/Platform.h"

struct Argument {
  template <class T>
    requires std::constructible_from<Value, T>
  Argument(T&& plain) : value(std::forward<T>(plain)) {}
  template <class F>
  Argument(Bound<F> later) : callback(std::move(later)) {}
  Argument(Reply<Value> later) : callback(std::move(later)) {}
  Value value;
  Reply<Value> callback;  // called later with a text or a record, or with nothing
};
using Arguments = std::vector<Argument>;
using NamedArguments = std::map<std::string, Argument>;

struct Bridged {
  bool made = false;  // could the phone be asked at all?
  Value value;        // its answer, or the error code
};

class Phone {
 public:
  explicit Phone(Platform platform) : platform(platform) {}
  virtual ~Phone() = default;
  virtual Bridged android(const std::string& /*type*/, const std::string& /*method*/, Arguments) { return {}; }
  virtual Bridged ios(const std::string& /*method*/, NamedArguments) { return {}; }
  virtual bool copy(const std::string& /*text*/) { return false; }  // into the desktop's clipboard
  const Platform platform;

  Reply<bool> background;  // called with true when the app returns to the foreground, false when it leaves
};
Phone& phone();  // the desktop, until usePhone() replaces it
void usePhone(std::unique_ptr<Phone>);

inline constexpr const char* MainActivity = "MainActivity";

inline const Life Always;  // never ends; for callbacks that only forward to a Reply, which has its own owner

// On another kind of phone the call is not made.
Bridged android(const std::string& type, const std::string& method, Arguments = {});
Bridged ios(const std::string& method, NamedArguments = {});
Bridged either(Bridged onAndroid, Bridged onIos);  // the one that was meant for this phone
