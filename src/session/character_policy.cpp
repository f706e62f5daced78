#include "session/character_policy.h"

#include <algorithm>
#include <array>

namespace {

constexpr int selectionSchema = 233;
constexpr size_t codeLength = 7;
constexpr size_t shortestName = 2, longestName = 24;  // bytes

constexpr std::array bodies{979100, 979101, 979102, 979103, 979120, 979121, 979122, 979123,
                            979124, 979125, 979126, 979127, 979128, 979129, 979130, 979131};
constexpr std::array hairs{170411, 170412, 170413, 170414, 170415, 170416, 170417, 170418, 170419,
                           170420, 170421, 170422, 170423, 170424, 170425, 170426, 170427, 170428,
                           979150, 979151, 170431, 170432, 170433, 170452, 979152, 170456, 170460};
constexpr std::array mounts{979110, 979111, 979112, 979113, 979114, 979115, 979116, 979117};

}  // namespace

bool QzSelection233::Ready(const QzWorldSnapshot* world) {
  if (!world || world->stage != "select") return false;
  const QzSelectionState233& selection = world->selection233;
  return selection.schema == selectionSchema && selection.ready && !selection.creating &&
         !selection.refreshing;
}

bool QzSelection233::Match(const QzWorldSnapshot* world, int slot, int64_t id) {
  return Ready(world) && slot >= 0 && slot < characterSlots && id > 0 &&
         std::ranges::any_of(world->characters,
                             [&](const QzCharacterSlot& each) { return each.slot == slot && each.id == id; });
}

std::string_view QzSelection233::Waiting(const QzWorldSnapshot* world, bool english) {
  if (world && world->selection233.creating)
    return english ? "The server is creating your character. Please wait."
                   : "A szerver létrehozza a karakteredet. Kérlek, várj.";
  if (world && world->selection233.refreshing)
    return english ? "Your character was created. Verifying the updated character list…"
                   : "A karaktered létrejött. A friss karakterlista ellenőrzése…";
  return english ? "Verifying your character list. Entry will be available shortly."
                 : "A karakterlista ellenőrzése még tart. A belépés rövidesen elérhető lesz.";
}

bool QzCharacterDeletion::ValidCode(std::span<const uint8_t> code) {
  return code.size() == codeLength && std::ranges::all_of(code, [](uint8_t c) { return c > ' ' && c < 127; });
}

std::span<const int> QzStarterChoices::Of(std::string_view kind) {
  if (kind == "body") return bodies;
  if (kind == "hair") return hairs;
  if (kind == "mount") return mounts;
  return {};
}

bool QzStarterChoices::Contains(std::string_view kind, int item) {
  const auto items = Of(kind);
  return std::ranges::find(items, item) != items.end();
}

bool QzStarterChoices::Valid(int mount, int body, int hair) {
  return Contains("mount", mount) && Contains("body", body) && Contains("hair", hair);
}

bool ValidCharacterName(std::span<const uint8_t> name) {
  constexpr std::string_view refused = "\"/\\|\x7f";
  return name.size() >= shortestName && name.size() <= longestName &&
         std::ranges::all_of(name, [&](uint8_t c) {
           return c > ' ' && refused.find(static_cast<char>(c)) == std::string_view::npos;
         });
}
