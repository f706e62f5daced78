/*
 * Turns what an actor wears into the model files that its figure is built from. LookOf splits the
 * actors: those built like players go through HumanLook, which finds body, hair and weapon by text
 * keys in the appearance catalogue, and others get just the folder of their race. An armour number
 * passes through RestoreBodyItem and then Shape before it becomes part of a key. Signature and its
 * cache make a text by which callers can tell that looks have changed.
 */
#include "actors/looks.h"

#include <algorithm>

#include "assets/catalogues.h"
#include "assets/dungeon_outfits.h"
#include "assets/id_range.h"
#include "engine/base/errors.h"
#include "session/character_policy.h"

namespace {

constexpr int firstRangedItem = 10000;  // without a range, items below it are their own shape
// Body items whose numbers don't fit into what the server sends.
constexpr auto& outfits = QzDungeonOutfit245::all;
constexpr IdRange largeBodies[] = {{976100, 976129}, outfits[0], outfits[1], outfits[2]};

std::string Joined(const std::vector<int>& numbers) {
  std::string text;
  for (const int number : numbers) text += (text.empty() ? "" : ",") + std::to_string(number);
  return text;
}

const Appearance& Look(const Catalogues& catalogues, const std::string& key) {
  // Static, since the caller gets a reference that must outlive this call. An unknown key thus
  // gives empty file names instead of an error.
  static const Appearance nothing;
  const auto found = catalogues.appearances.find(key);
  return found != catalogues.appearances.end() ? found->second : nothing;
}

// The wire value is restored first, because the tables below are keyed by whole item numbers.
// Dungeon outfits go before the catalogue's own shapes, and the ranges are asked last.
int Shape(int armour, const Catalogues& catalogues) {
  const int item = QzWireBodyAppearanceV136::RestoreBodyItem(armour);
  if (QzDungeonOutfit245::Known(item)) return QzDungeonOutfit245::Shape(item);
  const auto newer = catalogues.bodyShapes.find(item);
  return newer != catalogues.bodyShapes.end() ? newer->second
                                              : QzMorvAppearancePolicy::BodyShape(item, catalogues.shapes);
}

ModelLook HumanLook(const ActorLooks& looks, const Catalogues& catalogues) {
  const std::string race = std::to_string(looks.race) + ':';
  const int shape = Shape(Part(looks.parts, armourPart), catalogues);
  const Appearance& body = Look(catalogues, "B:" + race + std::to_string(shape));
  const Appearance& hair = Look(catalogues, "H:" + race + std::to_string(Part(looks.parts, hairPart)));
  const Appearance& weapon = Look(catalogues, "W:" + std::to_string(Part(looks.parts, weaponPart)));
  const std::string folder = DefaultBase(looks.race);
  return {.basePath = folder,
          .body = body.file,
          .hair = hair.file.empty() ? folder + "hair.gr2" : hair.file,
          .overrides = body.overrides + '|' + hair.overrides,
          .weapon = weapon.file,
          .side = weapon.side,
          .weaponOverrides = weapon.overrides};
}

}  // namespace

ActorLooks::ActorLooks(const QzActorSnapshot& actor)
    : type(actor.type),
      race(actor.race),
      mountVnum(actor.mountVnum),
      parts(actor.parts),
      shiningKnown(actor.shiningKnown),
      shining(actor.shining) {}

std::string Signature(const ActorLooks& looks) {
  // All of them: a new one doesn't compile before it is told here.
  const auto& [type, race, mount, parts, shiningKnown, shining] = looks;
  // Lists are joined by commas and fields by colons, so a number can't slip from `parts` into
  // `shining` without changing the text.
  return std::to_string(type) + ':' + std::to_string(race) + ':' + std::to_string(mount) + ':' +
         Joined(parts) + ':' + (shiningKnown ? "True" : "False") + ':' + Joined(shining);
}

const std::string& QzActorVisualIdentityV132::Get(const ActorLooks& looks) {
  // A signature has colons in it even for default looks, so an empty value can only mean that none
  // was made yet.
  if (!value.empty() && looks == known) return value;
  known = looks;
  ++Rebuilds;
  return value = Signature(looks);
}

bool HumanModel(int type, int race, bool own) {
  return (own || type == ActorType::player) && race >= 0 && race < characterRaces;
}

int Part(std::span<const int> parts, size_t index) { return index < parts.size() ? parts[index] : 0; }

ModelLook LookOf(const ActorLooks& looks, bool own, const Catalogues& catalogues) {
  if (HumanModel(looks.type, looks.race, own)) return HumanLook(looks, catalogues);
  const auto folder = catalogues.actorPaths.find(looks.race);
  if (folder == catalogues.actorPaths.end()) throw InvalidOperationError("Hiányzó modellkatalógus.");
  return {.basePath = folder->second};
}

int QzMorvAppearancePolicy::BodyShape(int item, std::span<const std::array<int64_t, 3>> ranges) {
  if (item < 0) return 0;
  // The first range that fits wins. {20000, 9, 5} gives shape 5 to the items 20000 to 20009, as
  // `more` doesn't count the first one.
  for (const auto& [first, more, shape] : ranges)
    if (first >= 0 && more >= 0 && first <= item && item - first <= more && shape >= 0 && shape <= INT32_MAX)
      return static_cast<int>(shape);
  // Without a range 9999 is its own shape, while 10000 gives 0.
  return item < firstRangedItem ? item : 0;
}

int QzWireBodyAppearanceV136::RestoreBodyItem(int value) {
  if (value <= 0 || value > UINT16_MAX) return value;
  // For example 976100 is sent as 58596, its low 16 bits, and the loops below find it again.
  // Starter bodies are tried first, so they win where two items share these bits.
  const auto sentAs = [&](int item) { return (item & UINT16_MAX) == value; };
  for (const int item : QzStarterChoices::Of("body"))
    if (sentAs(item)) return item;
  for (const auto& [first, last] : largeBodies)
    for (int item = first; item <= last; ++item)
      if (sentAs(item)) return item;
  return value;
}
