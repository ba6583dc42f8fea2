#include "client/DebugPrint.h"

#include "floor/base/Log.h"
#include "floor/draw/Raster.h"
#include "floor/stage/Stage.h"
#include "floor/store/Files.h"

namespace funex {

static void printEntry(const std::string& key, const Value& value) {
  if (value.isList() || value.isMap()) return printTable(value);
  say("funex", "key[" + key + "]value[" + value.text() + "]");
}

void printTable(const Value& dataBuffer) {
  if (!dataBuffer) return say("funex", "printTable:dataBuffer is nil!");
  if (!dataBuffer.isList() && !dataBuffer.isMap()) return say("funex", "printTable:dataBuffer is not table!");
  for (int i = 1; auto& item : dataBuffer.list()) printEntry(std::to_string(i++), item);
  for (auto& [key, entry] : dataBuffer.entries()) printEntry(key, entry);
}

void printscreen(const std::string& name, Reply<bool> done) {
  if (auto* scene = Stage::the().scene()) capture(*scene, writable(name), std::move(done));
}

}  // namespace funex
