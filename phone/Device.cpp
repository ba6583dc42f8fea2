/*
 * Turns requests for device data and services into calls of the phone's bridge. Where both phones
 * have a service, both calls are written out and either() takes the one for this phone; the other
 * is not made. Windows gets local results for battery and names, and where no call is made the
 * functions fall back to a default or false.
 */
#include "phone/Device.h"

#include <algorithm>
#include <cstdio>

#include "floor/base/Chance.h"
#include "floor/loop/Loop.h"
#include "floor/store/Digest.h"
#include "phone/Phone.h"

static constexpr const char* PermissionModule = "PermissionModule";

void dc::initPermissions(Reply<> done) {
  auto asked = android(PermissionModule, "onInitPermissions", {Always.bind([done](Value) { done(); })});
  // Without Android nobody would call back. The reply is posted rather than called here, so that
  // the caller has returned before it runs.
  if (!asked.made) Loop::the().post([done] { done(); });
}

bool dc::checkSinglePermission(const std::string& name) {
  auto held = android(PermissionModule, "CheckPermission", {name});
  return held.made && held.value.yes();
}

void dc::querySinlePermission(const std::string& name) { android(PermissionModule, "onReQueryPermisson", {name}); }

int dc::getBattery() {
  // A new random charge at each call.
  if (phone().platform == Platform::Windows) return roll(1, 100);
  // Clamped before it is narrowed to int, so an answer of 250 becomes 100 and a negative one 0.
  auto charge = either(android(MainActivity, "getBattery"), ios("getBatteryValue"));
  return charge.made ? int(std::clamp<int64_t>(charge.value.number(), 0, 100)) : 0;
}

bool dc::accountFilter(const std::string& name) {
  if (phone().platform == Platform::Windows) return true;
  auto verdict = either(android(MainActivity, "onAccountFilter", {name}), ios("onStringFilter", {{"string", name}}));
  // A name counts as refused when the phone could not be asked.
  return verdict.made && verdict.value.yes();
}

std::string dc::GetMachineID() {
  auto uuid = either(android(MainActivity, "getUUID"), ios("getUUID"));
  // The same uuid gives the same digest, which keeps the identifier stable.
  if (uuid.made && !uuid.value.text().empty()) return md5InCapitals(uuid.value.text());
  // Without a uuid five random groups are joined, such as "07-42-15-88-03". They are drawn anew at
  // each call and not stored here.
  std::string id;
  for (int i = 0; i < 5; ++i) {
    char group[8];
    std::snprintf(group, sizeof group, i ? "-%02d" : "%02d", roll(1, 100));
    id += group;
  }
  return id;
}

bool dc::startGPS(Reply<bool> found) {
  return ios("startGPSValue", {{"handler", Always.bind([found](Value place) {
                                  // Both coordinates must be there, otherwise the last position is
                                  // kept. They are stored before found() runs, so it can already
                                  // read them.
                                  bool known = place["longitude"] && place["latitude"];
                                  if (known) longitude = place["longitude"].real(), latitude = place["latitude"].real();
                                  found(known);
                                })}})
      .made;
}

int dc::getNetworkState() { return int(ios("getNetworkState").value.number()); }
bool dc::openGpsSetting() { return ios("openGPSSetting").made; }
bool dc::startShake() { return ios("startShake").made; }
bool dc::openWebUrl(const std::string& url) { return ios("startUrl", {{"url", url}}).made; }
bool dc::callTel(const std::string& number) { return ios("startPhone", {{"phonenumber", number}}).made; }
bool dc::callQQ(const std::string& number) { return ios("startQQ", {{"qqnum", number}}).made; }
bool dc::copyString(const std::string& text) { return ios("copyString", {{"string", text}}).made; }
