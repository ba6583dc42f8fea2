/*
 * Plays a phone in memory, so that the client's bridge calls get plausible answers. Android's list
 * and iOS's record of arguments both end in handle(), which logs the call, lets act() do its deed
 * and then looks the method up in tables. `answers` holds what is returned at once, `outcomes`
 * what the call's own callback gets later, and `events` what goes to the market's receiver; a
 * method in `missing` fails. Deeds may change these tables, so they must run before the lookups.
 */
#include "phone/SimPhone.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <functional>
#include <numbers>

#include "floor/base/Log.h"
#include "floor/loop/Loop.h"
#include "floor/sound/Recording.h"
#include "floor/stage/Stage.h"
#include "floor/store/Files.h"
#include "floor/store/Settings.h"
#include "floor/widget/Toast.h"

SimPhone::SimPhone(Platform platform) : Phone(platform) {
  fill();
  fillMarket();
  // After fill(), which assigns `answers` and `outcomes` as a whole and would wipe both entries.
  battery(int(setting("battery").number(80)));
  position(setting("latitude").real(26.57), setting("longitude").real(106.71));
}

Bridged SimPhone::android(const std::string& type, const std::string& method, Arguments arguments) {
  Value list = Value::List();
  Reply<Value> callback;
  for (auto& argument : arguments) {
    // A callback also adds its value and so takes up a place, which keeps the positions that act()
    // reads equal to those in the call. If several callbacks are passed, the last one counts.
    list.add(argument.value);
    if (argument.callback) callback = argument.callback;
  }
  return handle(type, method, list, callback);
}

Bridged SimPhone::ios(const std::string& method, NamedArguments arguments) {
  Value map = Value::Map();
  Reply<Value> callback;
  for (auto& [name, argument] : arguments)
    if (argument.callback)
      callback = argument.callback;
    else
      map.at(name) = argument.value;
  return handle("iOSJumpManager", method, map, callback);
}

Bridged SimPhone::handle(const std::string& type, const std::string& method, Value arguments, const Reply<Value>& callback) {
  say("SimPhone", type + "." + method);
  // Logged before the test below, so last() also finds calls that failed.
  calls.push_back({type, method, arguments});
  if (missing.contains(method)) return {false, -1};
  act(method, arguments);
  // Kept under the method's name for later tell() calls; a call without a callback leaves the
  // earlier one in place.
  if (callback) callbacks_[method] = callback;
  // Only a call that brought a callback gets an outcome. When pay() returns true it tells the
  // outcome itself once the web has answered, and telling it here too would report the payment
  // twice.
  if (auto outcome = outcomes.find(method); callback && outcome != outcomes.end())
    if (!pay(method, arguments, outcome->second)) tell(method, outcome->second);
  // Goes to the callback registered under MarketReceiver, whether or not this call brought one.
  if (auto event = events.find(method); event != events.end()) tell(MarketReceiver, event->second);
  auto answer = answers.find(method);
  return {true, answer == answers.end() ? Value() : answer->second};
}

void SimPhone::tell(const std::string& method, const Value& outcome) {
  // Callback and outcome are copied now and used in a later turn of the loop, so the caller has
  // its return value first and later changes to the tables don't affect it.
  Loop::the().post([callback = callbacks_[method], outcome] { callback(outcome); });
}

const SimPhone::Call* SimPhone::last(const std::string& method) const {
  // Searches from the back for the newest call; the result points into `calls`.
  auto found = std::find_if(calls.rbegin(), calls.rend(), [&](auto& call) { return call.method == method; });
  return found == calls.rend() ? nullptr : &*found;
}

// Android passes JSON texts where iOS passes a record.
Value SimPhone::spoken(const Value& record) const { return platform == Platform::Android ? Value(record.toJson()) : record; }

// Android and iOS ask under different names, so both are set.
void SimPhone::battery(int percent) { answers["getBattery"] = answers["getBatteryValue"] = percent; }

void SimPhone::position(double latitude, double longitude) {
  // The place arrives through the callback of startGPSValue, so a change takes effect with the
  // next request.
  outcomes["startGPSValue"] = outcomes["startBDGPSValue"] = spoken(Value::Map{{"latitude", latitude}, {"longitude", longitude}});
}

void SimPhone::fill() {
  // The fixed uuid gives dc::GetMachineID the same result at every start.
  answers = {{"getUUID", "practice-phone-1"},
             {"CheckPermission", true},
             {"getNetworkState", 1},
             {"onAccountFilter", true},
             {"onStringFilter", 1},
             {"weChatInstall", 1},
             {"StartMediaRecord", 1},
             {"GetMediaVoice", 14},
             {"GetMediaRecordPower", 2},
             {"getMapNum", ""},
             {"GetMapNum", ""},
             {"getVideoInfo", ""},
             {"getLastCrashFile", ""},
             {"getAPNsToken", "practice-token"},
             {"getAPNsInfo", ""}};
  // pay() sends a notice only if `result` is true here; with any other outcome the callback is
  // told directly.
  Value paid = spoken(Value::Map{{"result", true}, {"msg", "支付成功"}, {"describe", "支付成功"}});
  // onInitPermissions needs its entry although it is empty: without one handle() would not call
  // back, and dc::initPermissions would never report that it is done.
  outcomes = {{"onInitPermissions", {}},
              {"onWeChatShare", "succeed"},
              {"onSGInviteGame", "succeed"},
              {"onSGShareImage", "succeed"},
              {"onSGShareText", "succeed"},
              {"onXianLiaoShare", "succeed"},
              {"LuaMoStoneAuth", R"({"authcode":"practice-code","state":"practice","message":""})"},
              {"onWeChatLogon", spoken(Value::Map{{"result", true}, {"code", "practice-code"}})},
              {"weChatLogon", Value::Map{{"code", "practice-code"}}},
              {"onWeChatPay", paid},
              {"onAliPayPay", paid},
              {"onAlipayPay", paid},
              {"IAPurchase", paid},
              {"onUpDateBaseApp", spoken(Value::Map{{"status", "success"}, {"msg", "practice.apk"}})}};
}

// The market answers everything through one receiver, always in JSON texts.
void SimPhone::fillMarket() {
  // Parsed rather than kept as text, because the userinfo event below takes over its ExtraInfo and
  // the two then agree.
  Value signIn = Value::fromJson(R"({"methon":"signin","code":0,"message":"",
    "Player":{"DisplayName":"青岚棋友","PlayerId":"practice-player","IconImage":"https://market.example/practice-player.png",
              "HiResImage":"","Level":1,"PlayerSign":"c2ln+bmVk/w==","SignTs":"1"},
    "ExtraInfo":{"IsAdult":true,"IsRealName":true,"PlayerDuration":0}})");
  Value info = Value::Map{{"methon", "userinfo"}, {"code", 0}, {"ExtraInfo", signIn["ExtraInfo"]}};
  // sell() puts the real product and token into `data`, and gives up if the event has none.
  Value bought = Value::fromJson(R"({"methon":"hw_pay_result","code":0,"msg":"","bLastOrder":false,
    "data":{"productId":"practice-product","purchaseToken":"practice-token"}})");
  Value update = Value::Map{{"methon", "checkupdate"}};
  events = {{"checkUpdate", update.toJson()},
            {"signIn", signIn.toJson()},
            {"getPlayersClient", info.toJson()},
            {"onHuaWeiPayDeposit", bought.toJson()}};
}

void SimPhone::marketSays(const char* record, const char* field, const Value& value) {
  for (auto* method : {"signIn", "getPlayersClient"}) {
    // Events are stored as texts, so each is parsed, changed and written back. Both get the field:
    // setting IsAdult in ExtraInfo for sign-in alone would let the two events contradict each
    // other.
    Value event = Value::fromJson(events[method].text());
    event.at(record).at(field) = value;
    events[method] = event.toJson();
  }
}

// An argument by its place on Android or its name on iOS.
static std::string word(const Value& arguments, std::size_t place, const char* name) {
  auto& list = arguments.list();
  // A record has no places, so it falls through to the name. Deeds that only Android knows pass an
  // empty name.
  return place < list.size() ? list[place].text() : arguments[name].text();
}

bool SimPhone::copy(const std::string& text) {
  clipboard = text;
  // Without a `copied` hook the copy counts as done; with one, its result decides.
  return !copied || copied(text);
}

void SimPhone::open(const std::string& address) {
  if (opened) opened(address);
}

void SimPhone::keepShared(const std::string& picture) {
  // Only the file name is kept, so a later picture of the same name replaces the earlier one.
  auto copy = writable("shared/" + std::filesystem::path(picture).filename().string());
  if (auto bytes = readFile(picture); bytes && writeFile(copy, *bytes)) say("SimPhone", "the shared picture is kept as", copy);
}

// Links and texts go into one file, each with all the arguments of its call.
void SimPhone::noteShared(const std::string& method, const Value& arguments) {
  auto file = writable("shared/messages.txt");
  // The file is read and written whole to append a line; value_or covers the first share, when
  // there is none.
  if (writeFile(file, readFile(file).value_or("") + method + " " + arguments.toJson() + "\n"))
    say("SimPhone", "the share is noted in", file);
}

// There is no microphone: it records a hummed tune for as long as the recorder ran.
std::string SimPhone::record() {
  static constexpr double Notes[] = {262, 294, 330, 392, 440, 392, 330, 294}, NotesASecond = 3, Longest = 60;
  // Clamping keeps the sample count from going negative or past 60 seconds.
  std::vector<short> samples(std::size_t(std::clamp(Stage::the().now() - recordingSince_, 0., Longest) * VoiceRate));
  for (double time = 0; auto& sample : samples) {
    // `beat` counts notes: after 1 second it is 3, which picks Notes[3], 392 Hz, and after 8 the
    // tune repeats. `swell` falls to zero at each whole beat, so the pitch changes in silence. The
    // peak of 6000 fits easily into a short.
    double beat = (time += 1. / VoiceRate) * NotesASecond, swell = std::abs(std::sin(beat * std::numbers::pi));
    sample = short(6000 * swell * std::sin(2 * std::numbers::pi * Notes[std::size_t(beat) % std::size(Notes)] * time));
  }
  std::string file = writable("recorded.amr");
  // An empty name tells the caller that nothing could be written.
  return writeFile(file, asPhoneVoice(samples)) ? file : "";
}

// What the phone would really do, as far as this machine can.
void SimPhone::act(const std::string& method, const Value& given) {
  using Deed = std::function<void(SimPhone&, const Value&)>;
  // Built once and shared by all simulated phones, hence `me` is passed in instead of captured.
  // The numbers are places in Android's argument list, callbacks included. Some deeds only rewrite
  // `answers`, which is how StopMediaRecord returns the file just recorded.
  static const std::map<std::string, Deed> deeds = {
      {"onClickCopy", [](auto& me, auto& it) { me.copy(word(it, 0, "")), showToast(nullptr, word(it, 1, "")); }},
      {"copyString", [](auto& me, auto& it) { me.copy(word(it, 0, "string")); }},
      {"onLuaStartAction", [](auto& me, auto& it) { me.open(word(it, 1, "")); }},
      {"OnLoadWeb", [](auto& me, auto& it) { me.open(word(it, 0, "")); }},
      {"jumpTo", [](auto& me, auto& it) { me.open(word(it, 0, "url")); }},
      {"startUrl", [](auto& me, auto& it) { me.open(word(it, 0, "url")); }},
      {"setMapNum", [](auto& me, auto& it) { me.answers["getMapNum"] = word(it, 0, ""); }},
      {"SetMapNum", [](auto& me, auto& it) { me.answers["GetMapNum"] = word(it, 0, "MapNum"); }},
      {"cleanVideoInfo", [](auto& me, auto&) { me.answers["getVideoInfo"] = ""; }},
      {"setAPNsInfo", [](auto& me, auto& it) { me.answers["getAPNsInfo"] = word(it, 0, "APNsMessage"); }},
      {"StartMediaRecord", [](auto& me, auto&) { me.recordingSince_ = Stage::the().now(); }},
      {"StopMediaRecord", [](auto& me, auto&) { me.answers["StopMediaRecord"] = me.record(); }},
      {"StartMediaTranslate", [](auto& me, auto& it) { me.answers["StartMediaTranslate"] = word(it, 0, "musicpath"); }},
      {"onWeChatShare", [](auto& me, auto& it) { me.keepShared(word(it, 6, "sharepath")); }},
      {"onSGShareImage", [](auto& me, auto& it) { me.keepShared(word(it, 2, "")); }},
      {"onXianLiaoShare", [](auto& me, auto& it) { me.keepShared(word(it, 0, "szBitmapPath")); }},
      {"LuaShareImage", [](auto& me, auto& it) { me.keepShared(word(it, 0, "")); }},
      {"ShareImplBitmap", [](auto& me, auto& it) { me.keepShared(word(it["arguments"] ? it["arguments"] : it, 1, "")); }},
      {"onHuaWeiPayDeposit", [](auto& me, auto& it) { me.sell(word(it, 0, "")); }},
      {"queryPurchases", [](auto& me, auto&) { me.remindOfPurchases(); }},
      {"consumeOwnedPurchase", [](auto& me, auto& it) { me.consume(word(it, 0, "")); }},
      {"onQueryProductList", [](auto& me, auto& it) { me.offer(word(it, 0, "")); }},
  };
  if (auto deed = deeds.find(method); deed != deeds.end()) deed->second(*this, given);
  // The match is by case and covers names such as onWeChatShare and ShareImplBitmap;
  // onSGInviteGame lacks the word and is named separately.
  if (method.find("Share") != method.npos || method == "onSGInviteGame") noteShared(method, given);
}
