#include "client/Web.h"

#include "client/df.h"
#include "floor/base/Log.h"
#include "floor/net/Http.h"
#include "floor/stage/Stage.h"
#include "floor/store/Digest.h"

namespace funex {

Field privatekey() { return {"privatekey", df::PRIVATEKEY}; }
Field servertime() { return {"servertime", int64_t(Stage::the().wall())}; }

Form sign(Form form) {
  std::string text;
  for (auto& [key, value] : form) text += (text.empty() ? "" : "&") + key + "=" + value;
  form.emplace_back("token", md5(text));
  return form;
}

std::string encoded(const Form& form) {
  std::string body;
  for (auto& [key, value] : form) body += "&" + key + "=" + percentEncoded(value);
  return body;
}

static WebResult read(const std::string& url, const Answer& answer) {
  WebResult result;
  if (!answer.good()) {
    say("funex", url, "failed with", answer.status, answer.trouble);
    return result;
  }
  result.text = answer.text;
  result.json = Value::fromJson(answer.text);
  result.answered = bool(result.json);
  if (!result.answered) say("funex", url, "answered no JSON");
  result.Result = result.json["Result"] == Value(true);  // some handlers put an error number here
  result.Message = result.json["Message"].text();
  result.Data = result.json["Data"];
  return result;
}

void onHttpJsionTable(const std::string& url, const Form& form, Reply<WebResult> done) {
  say("funex", "asks", url);  // never the fields: they carry digests and tokens
  httpPost(url, encoded(form), done.bind([=](Answer answer) { done(read(url, answer)); }));
}

void onHttpJsionTable(const std::string& url, Reply<WebResult> done) {
  auto page = url.substr(0, url.find('?'));  // the query may carry secrets and tokens
  say("funex", "asks", page);
  httpGet(url, done.bind([=](Answer answer) { done(read(page, answer)); }));
}

std::string markedText(const std::string& page) {
  static constexpr std::string_view Start = "lxstart", End = "lxend";
  auto from = page.find(Start), to = page.find(End);
  if (from == std::string::npos || to == std::string::npos || to < from + Start.size()) return {};
  return page.substr(from + Start.size(), to - from - Start.size());
}

}  // namespace funex
