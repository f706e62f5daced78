#pragma once
#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "models/original_model.h"
#include "session/world_document.h"

struct Catalogues;

// All of an actor that its figure may be built from: when one of these changes, it is built anew.
struct ActorLooks {
  ActorLooks() = default;
  ActorLooks(const QzActorSnapshot& actor);
  bool operator==(const ActorLooks&) const = default;

  int type = 0, race = 0;
  uint32_t mountVnum = 0;
  std::vector<int> parts;
  bool shiningKnown = false;
  std::vector<int> shining;
};

std::string Signature(const ActorLooks& looks);  // another text for other looks

// The same text, made only when the looks have changed.
class QzActorVisualIdentityV132 {
 public:
  const std::string& Get(const ActorLooks& looks);
  int64_t Rebuilds = 0;

 private:
  ActorLooks known;
  std::string value;  // empty: none yet
};

// Whether an actor is built from the models of the players' classes.
bool HumanModel(int type, int race, bool own);

// What an actor wears there; 0 for nothing.
inline constexpr size_t armourPart = 0, weaponPart = 1, hairPart = 3;
int Part(std::span<const int> parts, size_t index);

// What the actor's model is built from. Throws when nobody knows its race.
ModelLook LookOf(const ActorLooks& looks, bool own, const Catalogues& catalogues);

struct QzMorvAppearancePolicy {
  // The number of the body that an armour shows. Each range says: from this item on, so many more, have this
  // shape.
  static int BodyShape(int item, std::span<const std::array<int64_t, 3>> ranges);
};

struct QzWireBodyAppearanceV136 {
  static int RestoreBodyItem(int value);  // the server sends its low 16 bits
};
