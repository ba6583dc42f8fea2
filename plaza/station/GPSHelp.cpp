#include "plaza/station/GPSHelp.h"

#include "client/Profile.h"
#include "client/df.h"
#include "floor/loop/Loop.h"
#include "floor/widget/Toast.h"
#include "phone/Device.h"
#include "phone/Phone.h"

bool GPSHelp::isValidTudeValue() { return appdf.longitude > .0001; }

static void effectTudeValue() {
  if (!GPSHelp::isValidTudeValue()) appdf.longitude = appdf.latitude = 0;
}

static bool store(const Value& place) {
  if (!place["longitude"] || !place["latitude"]) return false;
  appdf.longitude = place["longitude"].real();
  appdf.latitude = place["latitude"].real();
  effectTudeValue();
  return true;
}

// A fix is stored even when whoever asked has gone meanwhile.
static bool askPhone(const Reply<GpsResult>& done) {
  auto onAndroid = [done](const Value& text) {
    Value place = Value::fromJson(text.text());
    done({!place["result"].yes() && store(place)});
  };
  auto onIos = [done](const Value& place) { done(store(place) ? GpsResult{true} : GpsResult{false, "获取定位失败"}); };
  auto* provider = appdf.BDGPSSupport ? "startBDGPSValue" : "startGPSValue";
  return either(android(MainActivity, provider, {Always.bind(onAndroid)}),
                ios("startGPSValue", {{"handler", Always.bind(onIos)}}))
      .made;
}

void GPSHelp::startGPS(Reply<GpsResult> done) {
  if (!appdf.GPSVersion || !askPhone(done)) Loop::the().post([done] { done({}); });
}

void GPSHelp::getItudeValue() {
  if (df::GameGpsSupport && !isValidTudeValue()) startGPS({});
}

void GPSHelp::OpenGpsSetting() {
  if (!appdf.GPSVersion) return showToast(nullptr, "当前版本不支持！");
  android(MainActivity, "onOpenGPSSetting");
  dc::openGpsSetting();
}
