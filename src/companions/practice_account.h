#pragma once
#include <cstdint>
#include <map>
#include <span>
#include <string>
#include <vector>

#include "companions/practice_memory.h"
#include "session/world_document.h"

class Timetable;

// An account of the practice server and its characters. A request to create or to delete one is answered a
// moment later, by the state that Describe tells.
class PracticeAccount {
 public:
  using Bytes = std::span<const uint8_t>;

  // `nextId`: of a character, on the whole server. `first`: one's name; empty: there is none yet.
  PracticeAccount(Timetable& later, int64_t& nextId, Bytes password, const std::string& first);
  bool Opens(Bytes password) const;

  bool Create(int slot, int race, Bytes name, int mount, int body, int hair);
  bool Delete(int slot, int64_t id, Bytes code);
  QzCharacterSlot* Find(int slot);  // none while the list isn't settled
  PracticeMemory& MemoryOf(const QzCharacterSlot& character) { return memories[character.id]; }
  void Describe(QzWorldSnapshot& state) const;

  PracticeMemory memory;  // of what all its characters share

 private:
  bool Settled() const;
  void Finish(const QzCharacterSlot& created);

  Timetable& later;
  int64_t& nextId;
  std::string passwordHash;
  std::vector<QzCharacterSlot> characters;
  QzSelectionState233 selection;
  QzDeletionState deletion;
  std::string message;                         // what came of the last request, when it was refused
  std::map<int64_t, PracticeMemory> memories;  // by character
};
