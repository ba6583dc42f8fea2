// Questions to the platform's web handlers: fields in their order, signed and encoded here and nowhere else, answered with JSON.
#pragma once
#include <concepts>
#include <string>
#include <vector>

#include "floor/base/Life.h"
#include "floor/store/Value.h"

namespace funex {

struct Field {
  std::string key, value;
  bool whole = false;  // every sign is percent-encoded, not only those that would break the form
  Field(std::string name, std::string text) : key(std::move(name)), value(std::move(text)) {}
  Field(std::string name, const char* text) : key(std::move(name)), value(text) {}
  Field(std::string name, std::integral auto number) : key(std::move(name)), value(std::to_string(number)) {}
};
Field escaped(std::string key, std::string text);  // for handlers that want a value percent-encoded throughout
using Form = std::vector<Field>;
Form operator+(Form, const Form& more);

// Handlers that spend or give something want a signature: these two stand among the fields, then the whole is signed.
Field privatekey();
Field servertime(const char* key = "servertime");
Form sign(Form, const Form& notSigned = {});  // the fields, then those that are not signed, then the token
// Club queries: the token signs only the first field (the club or the record) and the time; the key is not sent.
Form signGroup(Form, const char* tokenKey = "token");

struct WebAction {
  std::string url;
  Form form = {};  // posted; without one it is a GET
  bool leadingAmpersand = true;
  WebAction bare() const { return {url, form, false}; }  // for handlers whose body begins with the first key
  std::string body() const;
};
std::string webUrl(const std::string& path);                           // on the web host
std::string webUrl(const std::string& host, const std::string& path);  // "http://", unless the host brings its own scheme

struct WebResult {
  bool answered = false;  // did JSON come at all?
  bool Result = false;    // did it work?
  std::string Message;    // words for the player, when there are any
  Value Data;
  Value json;        // the whole answer, for those that are built otherwise
  std::string text;  // and as it came
};

void onHttpJsionTable(const WebAction&, Reply<WebResult>);  // pages use ask()

// Pages that carry a document between two markers, for hosts that serve no bare JSON. Nothing when either marker is missing.
std::string markedText(const std::string& page);

}  // namespace funex
