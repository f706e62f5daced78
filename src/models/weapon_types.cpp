/*
 * Finds the kind of a weapon from its item number, and from that the folder of its clips and the
 * bone that holds it. Read fills the tables one by one and can be called again and again: those
 * that are filled are left alone, the others wait for their retry. Lookups work meanwhile with
 * whatever has been read.
 */
#include "models/weapon_types.h"

#include "assets/fixed_catalogues.h"
#include "assets/native_assets.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/text/numbers.h"
#include "engine/text/split.h"

bool WeaponTypes::Read(QzMorvNativeAssets& assets, double now) {
  bool all = true;
  // With &= all tables get their turn even after one has failed; && would stop at the first.
  for (Table& table : tables) all &= ReadWeaponTypes(table, assets, now);
  return all;
}

int WeaponTypes::WeaponSubtype(int64_t vnum) const {
  // Goes backwards, so that a later table wins over an earlier one.
  for (size_t i = tables.size(); i-- > 0;)
    if (auto known = tables[i].weaponSubtypes.find(vnum); known != tables[i].weaponSubtypes.end())
      return known->second;
  return unknownWeapon;
}

bool WeaponTypes::ReadWeaponTypes(Table& table, QzMorvNativeAssets& assets, double now) {
  if (!table.weaponSubtypes.empty()) return true;
  if (!table.retry.Due(now)) return false;
  try {
    table.weaponSubtypes = ParseWeaponTypes(assets.Text(table.path));
    if (table.weaponSubtypes.empty()) throw FormatError("Empty weapon catalogue.");
  } catch (const std::exception& failure) {
    LogWarning("QZ_MORV_WEAPON_MOTION_CATALOG_PENDING source=" + table.path + " type=" + KindOf(failure));
  }
  // Failed reading and a table without usable rows both end up here with an empty map, and
  // lengthen the wait alike.
  if (table.weaponSubtypes.empty()) table.retry.Failed(now);
  return !table.weaponSubtypes.empty();
}

// Races 0 to 3, and 4 to 7 after them, are the classes of players.
std::string_view WeaponMode(int race, int subtype) {
  constexpr std::array<std::array<bool, noWeapon>, 4> fightsWith{
      {{true, false, false, true}, {true, true, true}, {true}, {false, false, false, false, true, true}}};
  if (race < 0 || subtype < oneHandSword || subtype > fan) return {};
  // Race 5 fights like race 1: subtype 2 gives "bow", subtype 3 an empty name. Values left out of
  // the table above are false.
  return fightsWith[race % 4][subtype] ? weaponModes[subtype] : std::string_view();
}

std::unordered_map<int64_t, int> ParseWeaponTypes(std::string_view text) {
  std::unordered_map<int64_t, int> types;
  for (std::string_view line : Lines(text)) {
    const auto fields = Split(line, '\t');
    if (fields.size() != 2) continue;
    const auto vnum = ParseInteger<int64_t>(fields[0]);
    const auto subtype = ParseInteger<int32_t>(fields[1]);
    // An optional without a value compares as less than any number, so a field that is no number
    // fails here and is never dereferenced. If an item comes twice, its last row counts.
    if (vnum > 0 && subtype >= oneHandSword && subtype <= fan) types[*vnum] = *subtype;
  }
  return types;
}

std::string QzWeaponSocketPolicy::Resolve(int race, std::string_view logical) {
  if (!playerRaces.Contains(race)) return {};
  if (logical == "equip_right_hand") return race % 4 == 0 ? "equip_right_hand" : "equip_right";
  // Only odd races have a left bone: race 1 gets "equip_left", race 2 nothing.
  if (logical == "equip_left_hand" && race % 2 == 1) return "equip_left";
  return {};
}
