/*
 * Wraps a page visit into a reader's round that aborts when a callback has thrown, and twists
 * values field by field, which is also how the simulated phone comes to say odd things.
 */
#include "tools/fuzz/Rounds.h"

#include "phone/SimPhone.h"

Reader visitReader(Evening& evening, const char* name, Visit visit, double share) {
  auto round = [&evening, visit](std::mt19937& chance) {
    evening.log.clear();
    visit(evening, chance);
    evening.servers.luck.lift();
    if (!evening.faults.empty()) must(false, evening.faults.front());
  };
  return {name, round, share};
}

// Twists a text, or the texts of a record; now and then it becomes a value of another kind.
Value twistedValue(std::mt19937& chance, const Value& good) {
  // Tested again at each level, so a whole record can vanish as well as one field in it.
  if (chance() % 8 == 0) return chance() % 2 ? Value() : Value(int(chance()));
  if (!good.isMap()) return twisted(chance, good.text());
  Value::Map record = good.entries();
  for (auto& [name, field] : record)
    if (chance() % 2) field = twistedValue(chance, field);
  return record;
}

// The cast is unchecked: the phone in use must be a SimPhone.
void twistPhone(std::mt19937& chance) {
  auto& sim = static_cast<SimPhone&>(phone());
  for (auto* said : {&sim.answers, &sim.outcomes, &sim.events})
    for (auto& [method, value] : *said)
      if (chance() % 2) value = twistedValue(chance, value);
}
