/*
 * Holds the one current phone and passes calls on only when they suit its platform. Services can
 * therefore issue both kinds of call and let either() choose.
 */
#include "phone/Phone.h"

static std::unique_ptr<Phone>& current() {
  // Created on first use, as a desktop phone that answers no bridge call.
  static auto one = std::make_unique<Phone>(Platform::Windows);
  return one;
}

Phone& phone() { return *current(); }
// Destroys the former phone, so references from phone() must not be kept across it.
void usePhone(std::unique_ptr<Phone> next) { current() = std::move(next); }

Bridged android(const std::string& type, const std::string& method, Arguments arguments) {
  return phone().platform == Platform::Android ? phone().android(type, method, std::move(arguments)) : Bridged();
}

Bridged ios(const std::string& method, NamedArguments arguments) {
  return phone().platform == Platform::iOS ? phone().ios(method, std::move(arguments)) : Bridged();
}

Bridged either(Bridged onAndroid, Bridged onIos) { return phone().platform == Platform::Android ? onAndroid : onIos; }
