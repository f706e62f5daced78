/*
 * Makes up the people shown in panels: a copy of somebody who tries on one item, or somebody of
 * the character list in their own costumes. Both ways sort the item by Category, write its number
 * or look into a list of parts, and let Person turn that list into a player's snapshot. A race
 * outside the player range gives no snapshot. An item without a category ends Clone with none,
 * whereas Selection falls back and still shows the character.
 */
#include "actors/appearance_preview.h"

#include "actors/looks.h"
#include "session/character_policy.h"

namespace {

constexpr int weapon = 1, armour = 2, costume = 28;  // types of items
constexpr int hairLook = 3;                          // of its values
constexpr size_t sashPart = 4, auraPart = 5, lookParts = 6;

using Preview = QzAppearancePreviewV167;
// The sub-type is the index here, so the order counts: sub-type 1 is Hair. Category checks the
// bounds before it looks.
constexpr Preview::Kind costumes[] = {Preview::Body, Preview::Hair, Preview::Weapon, Preview::Sash,
                                      Preview::Aura};  // by sub-type

bool IsPlayerRace(int race) { return race >= 0 && race < characterRaces; }

QzActorSnapshot Person(int id, int race, std::string name, std::vector<int> parts) {
  QzActorSnapshot person{.id = id, .race = race, .type = ActorType::player, .name = std::move(name)};
  // Read before the move in the next line, which empties the list.
  person.equippedWeapon = parts[weaponPart];
  person.parts = std::move(parts);
  return person;
}

}  // namespace

int QzPreviewFactsV167::Value(int index) const {
  // An index outside the list reads as 0, which Category takes for a hair without a look.
  return index >= 0 && index < static_cast<int>(values.size()) ? values[static_cast<size_t>(index)] : 0;
}

QzAppearancePreviewV167::Kind QzAppearancePreviewV167::Category(const QzPreviewFactsV167& item) {
  if (!item.ready || !previewItems.Contains(item.vnum)) return None;
  // Comes before the types, so whatever summons a mount is a Mount, even if its type is a
  // costume's.
  if (item.mountRace > 0) return Mount;
  if (item.type == weapon) return Weapon;
  if (item.type == armour) return item.sub == 0 ? Body : None;
  if (item.type != costume || item.sub < 0 || item.sub >= static_cast<int>(std::size(costumes))) return None;
  const Kind category = costumes[item.sub];
  return category == Hair && item.Value(hairLook) <= 0 ? None : category;
}

std::optional<QzActorSnapshot> QzAppearancePreviewV167::Clone(const QzActorSnapshot& source,
                                                              const QzPreviewFactsV167& item) {
  const Kind category = Category(item);
  // Somebody transformed has another race for now; the base race, where known, keeps them a player
  // who can wear things.
  const int race = source.baseRaceKnown ? source.baseRace : source.race;
  if (category == None || !IsPlayerRace(race)) return {};
  std::vector<int> parts = source.parts;
  // Pads a short list with zeros and cuts a long one, so that each index written below exists.
  parts.resize(lookParts);
  switch (category) {
    case Body:
      parts[armourPart] = item.vnum;
      break;
    case Hair:
      parts[hairPart] = item.Value(hairLook);
      break;
    case Weapon:
      parts[weaponPart] = item.vnum;
      break;
    case Sash:
      parts[sashPart] = item.vnum;
      break;
    case Aura:
      parts[auraPart] = item.vnum;
      break;
    // A Mount changes no part; it goes into mountVnum below, by its race and not its item number.
    default:
      break;
  }
  QzActorSnapshot wearer = Person(-3, race, "Felpróbálás", std::move(parts));
  wearer.mountVnum = category == Mount ? static_cast<uint32_t>(item.mountRace) : source.mountVnum;
  wearer.shiningKnown = source.shiningKnown;
  wearer.shining = source.shining;
  return wearer;
}

std::optional<QzActorSnapshot> QzAppearancePreviewV167::Selection(const QzCharacterSlot& character,
                                                                  const QzPreviewFactsV167& body,
                                                                  const QzPreviewFactsV167& hair,
                                                                  const QzPreviewFactsV167& weapon) {
  if (!IsPlayerRace(character.race)) return {};
  // The facts must be of the very item that the slot names. The type is compared as well, because
  // Category also gives Body or Weapon for plain armour and weapons.
  const auto wears = [](uint32_t vnum, const QzPreviewFactsV167& item, Kind category) {
    return static_cast<uint32_t>(item.vnum) == vnum && item.type == costume && Category(item) == category;
  };
  std::vector<int> parts(lookParts);
  parts[armourPart] = wears(character.costumeArmor, body, Body) ? body.vnum : character.armor;
  // Without a fitting costume the hand stays empty, as 0, since no plain weapon is read from the
  // slot here.
  parts[weaponPart] = wears(character.costumeWeapon, weapon, Weapon) ? weapon.vnum : 0;
  parts[hairPart] = wears(character.costumeHair, hair, Hair) ? hair.Value(hairLook) : character.hair;
  parts[sashPart] = character.sash;
  parts[auraPart] = character.aura;
  return Person(-4, character.race, character.name, std::move(parts));
}

std::string QzAppearancePreviewV167::SelectionKey(const QzCharacterSlot& c) {
  std::string key = std::to_string(c.slot) + ':' + std::to_string(c.id);
  for (const int look : {c.race, c.armor, c.hair, c.sash, c.aura}) key += ':' + std::to_string(look);
  for (const uint32_t item : {c.costumeArmor, c.costumeHair, c.costumeWeapon, c.mountVnum})
    key += ':' + std::to_string(item);
  return key + ':' + c.name + ':' + std::to_string(c.x) + ':' + std::to_string(c.y);
}
