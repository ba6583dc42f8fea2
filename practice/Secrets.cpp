/*
 * Looks up a key in the shipped edition profile, read once on first use.
 */
#include "practice/Secrets.h"

#include "floor/store/Files.h"
#include "floor/store/Value.h"

std::string sharedSecret(const char* name) {
  static const Value edition = Value::fromJson(readFile(shipped("profiles/edition.json")).value_or(""));
  return edition["df"][name].text();
}
