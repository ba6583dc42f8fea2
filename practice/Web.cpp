/*
 * Answers web requests, with misfortunes before and after the work. asked() names a request by its
 * action or page and asks the luck about that name. Then answer() looks for a folder, an action or
 * a page of that name, and the luck is asked again about how the result goes out.
 */
#include "practice/Web.h"

#include "floor/base/Log.h"
#include "practice/Secrets.h"
#include "practice/world/House.h"

HttpAnswer Web::json(const Value& value) { return {200, "application/json; charset=utf-8", value.toJson()}; }
HttpAnswer Web::no(const std::string& message) { return json(Value::Map{{"Result", false}, {"Message", message}}); }
HttpAnswer Web::yes(Value data, const std::string& message) {
  Value whole = Value::Map{{"Result", true}, {"Message", message}};
  if (data) whole.at("Data") = std::move(data);
  return json(whole);
}

Web::Web(Misfortunes& luck, unsigned seed, Accounts& accounts)
    : luck_(luck),
      chance_(seed),
      accounts_(accounts),
      http_([this](const HttpRequest& request, const HttpServer::Guest& guest) { asked(request, guest); }) {}

std::string Web::host() const { return std::string(Here) + ":" + std::to_string(port_); }

// An action's name, or the name of the page or file.
static std::string stepOf(const HttpRequest& request) {
  // For "/a/rank" the step is "rank"; a path without a slash is taken whole.
  auto& action = request["action"];
  return action.empty() ? request.path.substr(request.path.rfind('/') + 1) : action;
}

void Web::asked(const HttpRequest& request, const HttpServer::Guest& guest) {
  auto step = stepOf(request);
  auto asked = luck_.question("web", step);
  if (asked == Luck::Silent) return;
  if (asked == Luck::Drop) return http_.hangUp(guest);
  // A refused request does not reach its action. The misfortunes below strike only after the
  // action has run, so its effects remain even if the client gets no usable answer.
  auto whole = asked == Luck::Refuse ? no(Maintenance) : answer(request);
  auto bytes = whole.bytes();
  switch (luck_.message("web", step)) {
    case Luck::Cut:
      // Takes off half of the body, rounded up, and leaves the headers whole: of a 5-byte body 2
      // bytes arrive.
      return http_.hangUp(guest, bytes.substr(0, bytes.size() - (whole.body.size() + 1) / 2));
    case Luck::Unanswered:
      return http_.hangUp(guest);
    case Luck::Noise:
      return http_.hangUp(guest, anything(chance_, 64));
    case Luck::Garbage:
      whole = {200, whole.type, anything(chance_, whole.body.size())};
      break;
    case Luck::Twisted:
      whole = {200, whole.type, twisted(chance_, whole.body)};
      break;
    default:
      break;
  }
  if (asked != Luck::Slow) return guest->answer(whole);
  // The timer belongs to the guest, so a plain pointer is enough and the guest does not keep
  // itself alive.
  guest->clock.after(luck_.slowness, [who = guest.get(), whole] { who->answer(whole); });
}

HttpAnswer Web::answer(const HttpRequest& request) {
  // The folder may stand anywhere in the path and goes before actions; if several match, the first
  // in alphabetical order answers.
  for (auto& [folder, action] : folders_)
    if (request.path.find(folder) != std::string::npos) return action(request);
  if (auto action = actions_.find(stepOf(request)); action != actions_.end()) return action->second(request);
  say("Practice", "no web page", request.path, stepOf(request));
  // A missing page or file gets a 404, while an unknown action gets a JSON refusal that the client
  // can show.
  return request["action"].empty() ? missing() : no("练习服务器没有这项服务。");
}

void Web::onPlayer(const std::string& name, PlayerAction action) {
  on(name, [this, action = std::move(action)](const HttpRequest& request) {
    auto* account = accounts_.byID(uint32_t(request.number("userid")), request["password"]);
    return account ? action(request, *account) : no(NotYou);
  });
}

bool Web::isSigned(const HttpRequest& request, const std::vector<const char*>& keys) {
  // For the keys "userid" and "privatekey" and user 7 the text is "userid=7&privatekey=" followed
  // by the servers' key. The order of the keys changes the digest.
  std::string text;
  for (std::string key : keys)
    text += (text.empty() ? "" : "&") + key + "=" + (key == "privatekey" ? sharedSecret("PRIVATEKEY") : request[key]);
  return request["token"] == md5(text);
}
