#pragma once
#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "models/original_model.h"
#include "session/world_document.h"

struct Catalogues;

// Tells apart all that an actor's figure is built from: when it changes, the actor is built anew.
std::string Signature(const QzActorSnapshot& actor);

// The same text, made only when the looks have changed.
class QzActorVisualIdentityV132 {
 public:
  const std::string& Get(const QzActorSnapshot& actor);
  int64_t Rebuilds = 0;

 private:
  int type = 0, race = 0;
  uint32_t mount = 0;
  bool shiningKnown = false;
  std::vector<int> parts, shining;
  std::string value;  // empty: none yet
};

// Whether an actor is built from the models of the players' classes.
bool HumanModel(const QzActorSnapshot& actor, bool own);

// What an actor wears there; 0 for nothing.
inline constexpr size_t armourPart = 0, weaponPart = 1, hairPart = 3;
int Part(const QzActorSnapshot& actor, size_t index);

// What the actor's model is built from. Throws when nobody knows its race.
ModelLook LookOf(const QzActorSnapshot& actor, bool own, const Catalogues& catalogues);
std::string DefaultBase(int race);  // folder of a player's class

struct QzMorvAppearancePolicy {
  // The number of the body that an armour shows. Each range says: from this item on, so many more, have this
  // shape.
  static int BodyShape(int item, std::span<const std::array<int64_t, 3>> ranges);
};

struct QzWireBodyAppearanceV136 {
  static int RestoreBodyItem(int value);  // the server sends its low 16 bits
};
