// Requests to the platform's web handlers: ordered fields, signed and encoded only here. The answers are JSON.
#pragma once
#include <concepts>
#include <string>
#include <vector>

#include "floor/base/Life.h"
#include "floor/store/Value.h"

namespace funex {

struct Field {
  std::string key, value;
  bool whole = false;  // percent-encode every character, not only those that would break the form
  Field(std::string name, std::string text) : key(std::move(name)), value(std::move(text)) {}
  Field(std::string name, const char* text) : key(std::move(name)), value(text) {}
  Field(std::string name, std::integral auto number) : key(std::move(name)), value(std::to_string(number)) {}
};
Field escaped(std::string key, std::string text);  // for handlers that want a value percent-encoded throughout
using Form = std::vector<Field>;
Form operator+(Form, const Form& more);

// For handlers that need a signature: put these two among the fields, then call sign().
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
  bool answered = false;  // the answer was JSON
  bool Result = false;    // the handler reports success
  std::string Message;    // text for the player; may be empty
  Value Data;
  Value json;        // the whole answer, for handlers with another layout
  std::string text;  // the raw body
};

void onHttpJsionTable(const WebAction&, Reply<WebResult>);  // pages use ask()

// The document between a page's two markers, for hosts that serve no bare JSON. Empty when a marker is missing.
std::string markedText(const std::string& page);

}  // namespace funex
