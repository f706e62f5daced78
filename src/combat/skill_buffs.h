#pragma once
#include <cstdint>
#include <unordered_map>
#include <vector>

#include "engine/base/backoff.h"
#include "engine/base/handle.h"

class Node;
class QzMorvGame;
struct Actor;
struct QzActorSnapshot;
struct QzItemFxEntry;
struct QzWorldSnapshot;

struct QzSkillBuffPolicy {
  static bool Has(const QzActorSnapshot& record, int bit);  // of its affect flags
  // Whether somebody shows what a skill has left on them.
  struct Wearer {
    const QzActorSnapshot& record;
    bool walking;
    int weaponSubtype;
  };
  static bool Wanted(const QzItemFxEntry& entry, const Wearer& wearer, const QzWorldSnapshot& state);
};

// What glows around players as long as a skill works on them.
class SkillBuffs {
 public:
  explicit SkillBuffs(QzMorvGame& game) : game(game) {}

  void SynchronizeSkillBuffs();  // each frame
  void Reset();

 private:
  struct Layer {
    const QzItemFxEntry* entry;
    Handle<Node> effect;
    Backoff retry{.first = 0.5};
  };
  void Dress(const Actor& actor);
  void Show(const Actor& actor, Layer& layer);

  QzMorvGame& game;
  std::vector<const QzItemFxEntry*> entries;               // of the catalogue's table
  std::unordered_map<int64_t, std::vector<Layer>> layers;  // by actor
  int begun = 0;                                           // in this frame
};
