#include "client/Web.h"

#include <algorithm>

#include "client/df.h"
#include "floor/base/Log.h"
#include "floor/net/Http.h"
#include "floor/stage/Stage.h"
#include "floor/store/Digest.h"

namespace funex {

Field escaped(std::string key, std::string text) {
  Field field{std::move(key), std::move(text)};
  field.whole = true;
  return field;
}

Form operator+(Form form, const Form& more) {
  form.insert(form.end(), more.begin(), more.end());
  return form;
}

Field privatekey() { return {"privatekey", df::PRIVATEKEY}; }
Field servertime(const char* key) { return {key, int64_t(Stage::the().wall())}; }

static std::string tokenOf(const Form& form) {
  std::string text;
  for (auto& field : form) text += (text.empty() ? "" : "&") + field.key + "=" + field.value;
  return md5(text);
}

Form sign(Form form, const Form& notSigned) { return form + notSigned + Form{Field{"token", tokenOf(form)}}; }

Form signGroup(Form form, const char* tokenKey) {
  auto time = std::ranges::find(form, "servertime", &Field::key);
  if (time != form.end()) form.emplace_back(tokenKey, tokenOf({form.front(), privatekey(), *time}));
  return form;
}

// Values are sent as they are, except for the three characters that a form parser treats specially.
static std::string valueOf(const Field& field) {
  if (field.whole) return percentEncoded(field.value);
  std::string text;
  for (char sign : field.value)
    text += sign == '%' || sign == '&' || sign == '+' ? percentEncoded({&sign, 1}) : std::string(1, sign);
  return text;
}

std::string WebAction::body() const {
  std::string text;
  for (auto& field : form) text += (text.empty() && !leadingAmpersand ? "" : "&") + field.key + "=" + valueOf(field);
  return text;
}

std::string webUrl(const std::string& path) { return webUrl(df::WEBADDRESS, path); }
std::string webUrl(const std::string& host, const std::string& path) {
  return (host.find("://") == std::string::npos ? "http://" : "") + host + path;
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

void onHttpJsionTable(const WebAction& action, Reply<WebResult> done) {
  auto place = action.form.empty() ? action.url.substr(0, action.url.find('?')) : action.url;
  say("funex", "asks", place);  // never the fields or a GET's query: they carry digests and tokens
  Reply<Answer> answered = done.bind([=](const Answer& answer) { done(read(place, answer)); });
  action.form.empty() ? httpGet(action.url, answered) : httpPost(action.url, action.body(), answered);
}

std::string markedText(const std::string& page) {
  static constexpr std::string_view Start = "lxstart", End = "lxend";
  auto from = page.find(Start), to = page.find(End);
  if (from == std::string::npos || to == std::string::npos || to < from + Start.size()) return {};
  return page.substr(from + Start.size(), to - from - Start.size());
}

}  // namespace funex
