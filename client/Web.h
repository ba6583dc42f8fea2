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
  Field(std::string name, std::string text) : key(std::move(name)), value(std::move(text)) {}
  Field(std::string name, const char* text) : key(std::move(name)), value(text) {}
  Field(std::string name, std::integral auto number) : key(std::move(name)), value(std::to_string(number)) {}
};
using Form = std::vector<Field>;

// Handlers that spend or give something want a signature: these two stand among the fields, then the whole is signed.
Field privatekey();
Field servertime();
Form sign(Form);  // adds the token, the digest of all fields so far; more may follow it

struct WebResult {
  bool answered = false;  // did JSON come at all?
  bool Result = false;    // did it work?
  std::string Message;    // words for the player, when there are any
  Value Data;
  Value json;        // the whole answer, for those that are built otherwise
  std::string text;  // and as it came
};

void onHttpJsionTable(const std::string& url, const Form&, Reply<WebResult>);  // a form is posted
void onHttpJsionTable(const std::string& url, Reply<WebResult>);               // without one it is a plain question

std::string encoded(const Form&);  // "&key=value" for each

// Pages that carry a document between two markers, for hosts that serve no bare JSON. Nothing when either marker is missing.
std::string markedText(const std::string& page);

}  // namespace funex
