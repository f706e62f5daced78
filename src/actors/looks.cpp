#include "actors/looks.h"

#include <algorithm>

#include "assets/catalogues.h"
#include "assets/dungeon_outfits.h"
#include "assets/id_range.h"
#include "engine/base/errors.h"
#include "session/character_policy.h"

namespace {

constexpr std::array<const char*, characterRaces> classFolders{
    "warrior", "assassin", "sura", "shaman", "warrior_f", "assassin_m", "sura_f", "shaman_m"};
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
  static const Appearance nothing;
  const auto found = catalogues.appearances.find(key);
  return found != catalogues.appearances.end() ? found->second : nothing;
}

int Shape(int armour, const Catalogues& catalogues) {
  const int item = QzWireBodyAppearanceV136::RestoreBodyItem(armour);
  if (QzDungeonOutfit245::Known(item)) return QzDungeonOutfit245::Shape(item);
  const auto newer = catalogues.bodyShapes.find(item);
  return newer != catalogues.bodyShapes.end() ? newer->second
                                              : QzMorvAppearancePolicy::BodyShape(item, catalogues.shapes);
}

ModelLook HumanLook(const QzActorSnapshot& actor, const Catalogues& catalogues) {
  const std::string race = std::to_string(actor.race) + ':';
  const int shape = Shape(Part(actor, armourPart), catalogues);
  const Appearance& body = Look(catalogues, "B:" + race + std::to_string(shape));
  const Appearance& hair = Look(catalogues, "H:" + race + std::to_string(Part(actor, hairPart)));
  const Appearance& weapon = Look(catalogues, "W:" + std::to_string(Part(actor, weaponPart)));
  const std::string folder = DefaultBase(actor.race);
  return {.basePath = folder,
          .body = body.file,
          .hair = hair.file.empty() ? folder + "hair.gr2" : hair.file,
          .overrides = body.overrides + '|' + hair.overrides,
          .weapon = weapon.file,
          .side = weapon.side,
          .weaponOverrides = weapon.overrides};
}

}  // namespace

int Part(const QzActorSnapshot& actor, size_t index) {
  return index < actor.parts.size() ? actor.parts[index] : 0;
}

std::string Signature(const QzActorSnapshot& actor) {
  return std::to_string(actor.type) + ':' + std::to_string(actor.race) + ':' +
         std::to_string(actor.mountVnum) + ':' + Joined(actor.parts) + ':' +
         (actor.shiningKnown ? "True" : "False") + ':' + Joined(actor.shining);
}

const std::string& QzActorVisualIdentityV132::Get(const QzActorSnapshot& actor) {
  if (!value.empty() && type == actor.type && race == actor.race && mount == actor.mountVnum &&
      shiningKnown == actor.shiningKnown && parts == actor.parts && shining == actor.shining)
    return value;
  type = actor.type;
  race = actor.race;
  mount = actor.mountVnum;
  shiningKnown = actor.shiningKnown;
  parts = actor.parts;
  shining = actor.shining;
  ++Rebuilds;
  return value = Signature(actor);
}

bool HumanModel(const QzActorSnapshot& actor, bool own) {
  return (own || actor.type == ActorType::player) && actor.race >= 0 && actor.race < characterRaces;
}

ModelLook LookOf(const QzActorSnapshot& actor, bool own, const Catalogues& catalogues) {
  if (HumanModel(actor, own)) return HumanLook(actor, catalogues);
  const auto folder = catalogues.actorPaths.find(actor.race);
  if (folder == catalogues.actorPaths.end()) throw InvalidOperationError("Hiányzó modellkatalógus.");
  return {.basePath = folder->second};
}

std::string DefaultBase(int race) {
  return std::string("models/") + classFolders[static_cast<size_t>(std::clamp(race, 0, characterRaces - 1))] +
         '/';
}

int QzMorvAppearancePolicy::BodyShape(int item, std::span<const std::array<int64_t, 3>> ranges) {
  if (item < 0) return 0;
  for (const auto& [first, more, shape] : ranges)
    if (first >= 0 && more >= 0 && first <= item && item - first <= more && shape >= 0 && shape <= INT32_MAX)
      return static_cast<int>(shape);
  return item < firstRangedItem ? item : 0;
}

int QzWireBodyAppearanceV136::RestoreBodyItem(int value) {
  if (value <= 0 || value > UINT16_MAX) return value;
  const auto sentAs = [&](int item) { return (item & UINT16_MAX) == value; };
  for (const int item : QzStarterChoices::Of("body"))
    if (sentAs(item)) return item;
  for (const auto& [first, last] : largeBodies)
    for (int item = first; item <= last; ++item)
      if (sentAs(item)) return item;
  return value;
}
