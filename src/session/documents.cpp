#include <algorithm>

#include "session/read_panel.h"
#include "session/skills_document.h"
#include "session/systems_document.h"
#include "session/world_document.h"

template struct JsonTypeOf<QzWorldSnapshot>;
template struct JsonTypeOf<QzSkills>;
template struct JsonTypeOf<QzSystems>;

namespace {

// Whose numbers tell things apart, and are never added up.
constexpr std::string_view names[] = {
    "actor",   "archiveToken", "epoch", "id",     "itemId", "key",      "leaderVid", "ownPid",    "owner",
    "ownerId", "passenger",    "peer",  "pid",    "pilot",  "playerId", "serial",    "sessionId", "shooter",
    "target",  "targetVid",    "token", "victim", "vid",    "world235", "worldEpoch"};

}  // namespace

void LimitNumbers(const JsonType& type, void* value) {
  using Kind = JsonType::Kind;
  if (type.kind == Kind::Int64) {
    auto& number = *static_cast<int64_t*>(value);
    number = std::clamp(number, -greatestTold, greatestTold);
  } else if (type.kind == Kind::Record) {
    for (const JsonMember& member : type.members)
      if (!std::ranges::binary_search(names, member.name))
        LimitNumbers(*member.type, static_cast<std::byte*>(value) + member.offset);
  } else if (type.elements) {
    const std::span<const std::byte> elements = type.elements(value);
    for (size_t at = 0; at < elements.size(); at += type.element->size)
      LimitNumbers(*type.element, const_cast<std::byte*>(&elements[at]));
  }
}
