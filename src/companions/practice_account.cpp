/*
 * Keeps the characters of one account and answers requests in two steps: Create and Delete check
 * what can be told at once and note that something is under way, and a callback given to the
 * Timetable finishes it later. In between, Settled is false and further requests are refused, so
 * one at a time is at work. The callbacks hold `this`, so the account has to stay at its address
 * until they have run.
 */
#include "companions/practice_account.h"

#include <algorithm>

#include "companions/practice_world.h"
#include "companions/timetable.h"
#include "companions/windows_1250.h"
#include "engine/base/find.h"
#include "engine/device/hash.h"
#include "engine/text/unicode.h"

namespace {

constexpr double creating = 0.8, refreshing = 0.4, deleting = 0.8;  // s
constexpr std::string_view deletionCode = "1234567";                // of every account

// What the player reads, in both languages.
constexpr const char* nameIsTaken = "[LC;Ez a név már foglalt.;This name is already taken.]";
constexpr const char* isDeleted = "[LC;A karakter törlése folyamatban…;The character is being deleted…]";
constexpr const char* wrongCode =
    "[LC;Hibás törlőkód. A gyakorlófiókoké: 1234567;Wrong deletion code. That of practice accounts is "
    "1234567]";

std::string_view Text(PracticeAccount::Bytes bytes) {
  return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

// The id stays unset here. It is given when the character joins the list, so a refused one uses
// none up.
QzCharacterSlot NewCharacter(int slot, int race, std::string name) {
  QzCharacterSlot character{.slot = slot, .level = 1, .race = race};
  character.x = villageX;
  character.y = villageY;
  character.strength = character.vitality = character.dexterity = character.intelligence = 4;
  character.name = std::move(name);
  return character;
}

}  // namespace

PracticeAccount::PracticeAccount(Timetable& later, int64_t& nextId, Bytes password, const std::string& first)
    : later(later), nextId(nextId), passwordHash(Sha256(Text(password))) {
  if (!first.empty()) {
    characters.push_back(NewCharacter(0, 0, first));
    characters.back().playMinutes = 600;
    characters.back().id = nextId++;
  }
  selection.schema = 233;
  selection.ready = true;
}

bool PracticeAccount::Opens(Bytes password) const { return passwordHash == Sha256(Text(password)); }

bool PracticeAccount::Settled() const {
  return selection.ready && !selection.creating && !selection.refreshing && deletion.status.empty();
}

// Points into the vector, so it holds only until the next character is added or deleted.
QzCharacterSlot* PracticeAccount::Find(int slot) {
  if (!Settled()) return nullptr;
  return FindIn(characters, slot, &QzCharacterSlot::slot);
}

bool PracticeAccount::Create(int slot, int race, Bytes name, int mount, int body, int hair) {
  // Find is null for an unsettled list as well as for a free slot, so Settled has to be asked
  // separately.
  if (!Settled() || Find(slot)) return false;
  QzCharacterSlot created = NewCharacter(slot, race, FromWindows1250(name));
  created.mountVnum = static_cast<uint32_t>(mount);
  created.costumeArmor = static_cast<uint32_t>(body);
  created.costumeHair = static_cast<uint32_t>(hair);
  message.clear();
  selection.creating = true;
  ++selection.attempt235;
  later.After(creating, [this, created] { Finish(created); });
  return true;
}

void PracticeAccount::Finish(const QzCharacterSlot& created) {
  selection.creating = false;
  if (std::ranges::any_of(characters, [&](const QzCharacterSlot& other) {
        return SameIgnoringCase(other.name, created.name);
      })) {
    selection.rejection235 = selection.attempt235;
    message = nameIsTaken;
    return;
  }
  characters.push_back(created);
  characters.back().id = nextId++;
  selection.refreshing = true;
  later.After(refreshing, [this] { selection.refreshing = false; });
}

// True means only that the request was taken up: a wrong code is answered later, by the message.
// The id must match too, so a request meant for an earlier character in the slot is refused.
bool PracticeAccount::Delete(int slot, int64_t id, Bytes code) {
  const QzCharacterSlot* character = Find(slot);
  if (!character || character->id != id) return false;
  // Compared now, as the bytes are the caller's and may be gone when the callback runs.
  const bool right = Text(code) == deletionCode;
  message = isDeleted;
  deletion = {.status = "pending", .slot = slot, .id = id};
  later.After(deleting, [this, right] {
    // Reads the id from `deletion`, so this has to come before that is cleared.
    if (right) std::erase_if(characters, [this](const auto& each) { return each.id == deletion.id; });
    message = right ? "" : wrongCode;
    deletion = {};
  });
  return true;
}

void PracticeAccount::Describe(QzWorldSnapshot& state) const {
  state.message = message;
  state.characters = characters;
  state.selection233 = selection;
  state.deletion = deletion;
}
