/*
 * Decides what a new character may be and when it may be sent. CanReview checks the loose choices
 * against the stage and the slot, Valid checks a finished plan with its encoded name, and CanSend
 * makes sure that it goes out once and for an unchanged list. RosterKey makes the text by which
 * lists are compared.
 */
#include "entry/creation_plan.h"

#include <algorithm>

#include "engine/text/utf8.h"
#include "session/character_policy.h"
#include "session/snapshot_policy.h"

namespace {

// Counted in characters, not bytes: "é" is one letter although UTF-8 needs two bytes for it.
constexpr size_t shortestName = 2, longestName = 24;  // letters
constexpr std::u32string_view accents = U"áéíóöőúüűÁÉÍÓÖŐÚÜŰ";

bool IsNameLetter(char32_t c) {
  return (c >= U'a' && c <= U'z') || (c >= U'A' && c <= U'Z') || (c >= U'0' && c <= U'9') || c == U'_' ||
         accents.find(c) != accents.npos;
}

bool IsSlot(int slot) { return slot >= 0 && slot < characterSlots; }

}  // namespace

bool QzCharacterCreationPlan::Valid() const {
  // Name and nameBytes are separate fields, so the text and its encoded form are each checked.
  return IsSlot(Slot) && Race >= 0 && Race < characterRaces && ValidateText(Name) &&
         ValidCharacterName(nameBytes) && QzStarterChoices::Valid(Mount, Body, Hair);
}

bool QzCharacterCreationPlan::CanSend(std::string_view stage, std::string_view roster, bool occupied) const {
  return !Sent && QzSnapshotPolicy::ChoosesCharacter(stage) && Roster == roster && !occupied;
}

bool QzCharacterCreationPlan::CanReview(std::string_view stage, int slot, bool occupied,
                                        std::string_view name, int mount, int body, int hair) {
  return QzSnapshotPolicy::ChoosesCharacter(stage) && IsSlot(slot) && !occupied && ValidateText(name) &&
         QzStarterChoices::Valid(mount, body, hair);
}

bool QzCharacterCreationPlan::ValidateText(std::string_view name) {
  size_t letters = 0;
  // An empty name skips the loop and fails at the lower limit.
  for (; !name.empty(); ++letters)
    if (!IsNameLetter(TakeCharacter(name))) return false;
  return letters >= shortestName && letters <= longestName;
}

int QzCharacterCreationPlan::RaceFor(int job, bool female) {
  if (job < 0 || job > 3) return -1;
  // Even jobs add 4 for women, odd ones for men: job 0 gives 4 (female) or 0 (male), job 1 gives 1
  // or 5.
  return (job % 2 == 0) == female ? job + 4 : job;
}

std::string RosterKey(std::span<const QzCharacterSlot> characters) {
  std::vector<const QzCharacterSlot*> inOrder;
  for (const QzCharacterSlot& character : characters) inOrder.push_back(&character);
  // Sorted by slot, so the same characters in another order give the same key, such as
  // "0:Abc:4|2:Def:1".
  std::ranges::stable_sort(inOrder, {}, &QzCharacterSlot::slot);
  std::string key;
  for (const QzCharacterSlot* character : inOrder)
    key += (key.empty() ? "" : "|") + std::to_string(character->slot) + ':' + character->name + ':' +
           std::to_string(character->race);
  return key;
}

bool QzFirstCharacter235::Rejected(int baseline, const QzSelectionState233& selection) {
  // With baseline 3, attempt 4 and rejection 4 this is a refusal; with rejection still 3 it isn't.
  // Attempt 0 never counts.
  return selection.attempt235 != 0 && selection.attempt235 != baseline &&
         selection.attempt235 == selection.rejection235;
}
