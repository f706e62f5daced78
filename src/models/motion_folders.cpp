/*
 * Builds the paths of clips from race, weapon and mount, without looking whether the files are
 * there. For picks the folders, Loops makes them a list that ends with the model's own folder, and
 * AttackCandidates makes such a list for a strike. The folders made here end in a slash, so that a
 * file name can be appended as it is.
 */
#include "models/motion_folders.h"

#include <algorithm>
#include <array>

#include "assets/content_path.h"
#include "assets/fixed_catalogues.h"
#include "assets/melee_records.h"
#include "engine/text/utf8.h"
#include "models/weapon_types.h"

namespace {

constexpr std::array<const char*, characterRaces> classFolders{
    "warrior", "assassin", "sura", "shaman", "warrior_f", "assassin_m", "sura_f", "shaman_m"};

}  // namespace

std::string DefaultBase(int race) {
  // Clamping keeps the index inside the table: race -1 gives "models/warrior/".
  return std::string("models/") + classFolders[static_cast<size_t>(std::clamp(race, 0, characterRaces - 1))] +
         '/';
}

MotionFolders MotionFolders::For(int race, int subtype, bool mounted) {
  MotionFolders folders;
  if (mounted) folders.riderRoot = folders.MotionRoot = "attachments/v2/rider/" + std::to_string(race) + '/';
  // A race that isn't a player's keeps the rider folder when mounted, and has no folders at all on
  // foot.
  if (!playerRaces.Contains(race)) return folders;
  std::string weapon(WeaponMode(race, subtype));
  if (weapon.empty()) return folders;
  weapon += '/';
  const std::string own = "appearance/motions-v1/" + std::to_string(race) + '/';
  folders.weaponMotionRoot = own + weapon;
  folders.weaponAttackRoot = own + (mounted ? "horse_" : "") + weapon;
  // The weapon's horse folder takes the first place, while riderRoot stays as the second choice in
  // Loops.
  if (mounted) folders.MotionRoot = folders.weaponAttackRoot;
  return folders;
}

std::vector<std::string> MotionFolders::Loops(const std::string& root, std::string_view name) const {
  std::vector<std::string> files;
  const auto add = [&](const std::string& folder) { files.push_back(folder + std::string(name)); };
  const std::string& first = !MotionRoot.empty() ? MotionRoot : weaponMotionRoot;
  // If the first choice is the model's own folder, that is listed alone, so that no file is tried
  // twice.
  if (!first.empty() && first != root) {
    add(first);
    if (!riderRoot.empty()) add(riderRoot);
  }
  add(root);
  return files;
}

bool QzPcCombatPresentation::ClipAllowed(std::string_view path) {
  constexpr size_t longest = 256;
  // The length is given because the text ends in a zero character, which a view made from the
  // pointer alone would lose.
  constexpr std::string_view forbidden("\\:\r\n\0", 5);
  return !IsLonger(path, longest) && path.find_first_of(forbidden) == path.npos && path.ends_with(".gr2") &&
         std::ranges::any_of(comboFolders, [&](std::string_view folder) { return IsInFolder(path, folder); });
}

std::string QzPcCombatPresentation::BowAttackClip(int race, int weaponSubtype, bool mounted) {
  // Attack takes the empty result as the sign to use AttackCandidates instead.
  if (weaponSubtype != bow || (race != 1 && race != 5)) return {};
  return "appearance/combos-v067/" + std::to_string(race) + (mounted ? "/horse_bow/" : "/bow/") +
         "attack.gr2";
}

std::vector<std::string> QzPcCombatPresentation::AttackCandidates(const std::string& root,
                                                                  const std::string& weapon) {
  // The weapon's own strike comes before those of the root. "attack1.gr2" is tried only without a
  // weapon folder and below "actors/".
  if (!weapon.empty()) return {weapon + "attack.gr2", root + "attack.gr2", root + "combo_attack.gr2"};
  if (!root.starts_with("actors/")) return {root + "attack.gr2", root + "combo_attack.gr2"};
  return {root + "attack.gr2", root + "attack1.gr2", root + "combo_attack.gr2"};
}
