/*
 * Decides from a world snapshot whether a listed character may be entered, and checks what the
 * player gives for creating or deleting one. The policies keep no state: each answer comes from
 * the arguments alone. Match builds on Ready, so a character is found only in a settled list, and
 * Valid goes through Contains to the list that Of picks.
 */
#include "session/character_policy.h"

#include <algorithm>

#include "session/starter_choices.h"

namespace {

constexpr int selectionSchema = 233;
constexpr size_t codeLength = 7;
constexpr size_t shortestName = 2, longestName = 24;  // bytes

}  // namespace

bool QzSelection233::Ready(const QzWorldSnapshot* world) {
  // A missing snapshot counts as not ready, so that Match can be given one without a check of its
  // own.
  if (!world || world->stage != "select") return false;
  const QzSelectionState233& selection = world->selection233;
  return selection.schema == selectionSchema && selection.ready && !selection.creating &&
         !selection.refreshing;
}

// Slot and id have to agree in one entry. If slot 2 held id 50 and now holds id 61, asking for 2
// and 50 fails, and nobody enters with the wrong character.
bool QzSelection233::Match(const QzWorldSnapshot* world, int slot, int64_t id) {
  return Ready(world) && slot >= 0 && slot < characterSlots && id > 0 &&
         std::ranges::any_of(world->characters,
                             [&](const QzCharacterSlot& each) { return each.slot == slot && each.id == id; });
}

// Creating goes before refreshing when both are set. The last text also serves when there is no
// snapshot.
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

bool QzCharacterDeletion::Locked(const QzDeletionState& deletion) {
  return deletion.status == "pending" || deletion.status == "uncertain";
}

// Exactly seven bytes from '!' to '~'. Spaces, control characters and accented letters are
// refused.
bool QzCharacterDeletion::ValidCode(std::span<const uint8_t> code) {
  return code.size() == codeLength && std::ranges::all_of(code, [](uint8_t c) { return c > ' ' && c < 127; });
}

std::span<const int> QzStarterChoices::Of(std::string_view kind) {
  if (kind == "body") return starterBodies;
  if (kind == "hair") return starterHairs;
  if (kind == "mount") return starterMounts;
  return {};
}

// An unknown kind has an empty list, so nothing is contained in it.
bool QzStarterChoices::Contains(std::string_view kind, int item) {
  const auto items = Of(kind);
  return std::ranges::find(items, item) != items.end();
}

bool QzStarterChoices::Valid(int mount, int body, int hair) {
  return Contains("mount", mount) && Contains("body", body) && Contains("hair", hair);
}

bool ValidCharacterName(std::span<const uint8_t> name) {
  // Bytes above 0x7f pass, as they are the accented letters of Windows-1250. The space and
  // whatever lies below it fail the comparison further down.
  constexpr std::string_view refused = "\"/\\|\x7f";
  return name.size() >= shortestName && name.size() <= longestName &&
         std::ranges::all_of(name, [&](uint8_t c) {
           return c > ' ' && refused.find(static_cast<char>(c)) == std::string_view::npos;
         });
}
