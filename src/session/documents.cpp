/*
 * Instantiates the JSON descriptions of the three large documents and limits the numbers in what
 * was read. LimitNumbers walks a value by its description, through records and lists, down to each
 * int64_t.
 */
#include <algorithm>

#include "session/read_panel.h"
#include "session/skills_document.h"
#include "session/systems_document.h"
#include "session/world_document.h"

template struct JsonTypeOf<QzWorldSnapshot>;
template struct JsonTypeOf<QzSkills>;
template struct JsonTypeOf<QzSystems>;

void LimitNumbers(const JsonType& type, void* value) {
  using Kind = JsonType::Kind;
  // Descriptions are compared by address, so int and other number types are left as they are.
  if (&type == &JsonTypeOf<int64_t>::type) {
    auto& number = *static_cast<int64_t*>(value);
    number = std::clamp(number, -greatestTold, greatestTold);
  } else if (type.kind == Kind::Record) {
    for (const JsonMember& member : type.members)
      LimitNumbers(*member.type, static_cast<std::byte*>(value) + member.offset);
  } else if (type.elements) {
    // The list gives its elements as raw bytes, so the step is the element's size.
    const std::span<const std::byte> elements = type.elements(value);
    for (size_t at = 0; at < elements.size(); at += type.element->size)
      LimitNumbers(*type.element, const_cast<std::byte*>(&elements[at]));
  }
}
