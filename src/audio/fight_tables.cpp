/*
 * Reads which sounds belong to blows and to skills. The table of blows is read leniently, line by
 * line, whereas the skills' document is refused as a whole at its first mistake. Both yield lists
 * of cues in order of time, which the timelines of a fight can play. Resolve leads from the clip
 * of a usual attack to the clip whose sounds stand in for it, so its result serves as a key into
 * the table of blows.
 */
#include "audio/fight_tables.h"

#include <algorithm>

#include "assets/content_path.h"
#include "assets/fixed_catalogues.h"
#include "engine/base/find.h"
#include "engine/base/require.h"
#include "engine/json/record.h"
#include "engine/text/numbers.h"
#include "engine/text/split.h"
#include "engine/text/utf8.h"

namespace {

constexpr std::string_view attackFolder = "audio/original-v020/", skillFolder = "audio/original-v071/";
constexpr float longestAttack = 10, longestSkill = 30;  // s
constexpr size_t longestDocument = 2'000'000, mostProfiles = 512, mostCues = 32;
// The upper end matters beyond validation: a skill has to fit into the eight bits it gets in the
// catalogue's key.
constexpr IdRange skillIds{1, 255};

// Race and kind of weapon, whose usual attack has no sounds of its own.
constexpr std::string_view likeCombos[] = {"0/horse_onehand_sword",
                                           "0/horse_twohand_sword",
                                           "0/twohand_sword",
                                           "1/dualhand_sword",
                                           "1/horse_dualhand_sword",
                                           "1/onehand_sword",
                                           "2/horse_onehand_sword",
                                           "2/onehand_sword",
                                           "3/bell",
                                           "3/horse_bell",
                                           "4/horse_onehand_sword",
                                           "4/horse_twohand_sword",
                                           "4/twohand_sword",
                                           "5/dualhand_sword",
                                           "5/horse_dualhand_sword",
                                           "5/horse_onehand_sword",
                                           "5/onehand_sword",
                                           "6/horse_onehand_sword",
                                           "6/onehand_sword",
                                           "7/bell",
                                           "7/fan",
                                           "7/horse_bell"};

struct Profile {
  int race = 0, skill = 0;
  std::optional<SoundCues> cues;
};
struct Document {
  int schema = 0;
  std::optional<std::vector<Profile>> profiles;
};

void CheckCues(const SoundCues& cues) {
  // Starting from 0 rules out negative times; cues at the same time are allowed. The order is
  // required here, not made, as nothing sorts these lists later.
  for (float before = 0; const QzSkillSoundCue& cue : cues) {
    Require<InvalidDataError>(cue.time >= before && cue.time <= longestSkill &&
                                  IsInFolder(cue.path, skillFolder) && cue.path.ends_with(".wav") &&
                                  cue.path.find(':') == cue.path.npos,
                              "Skill audio cue");
    before = cue.time;
  }
}

}  // namespace

std::unordered_map<std::string, SoundCues> ReadAttackCues(std::string_view table) {
  std::unordered_map<std::string, SoundCues> attacks;
  // A line holds key, time and path, parted by tabs. Lines with the same key add up to one list,
  // so a blow can have several sounds.
  for (const std::string_view line : Lines(table)) {
    const auto fields = Split(line, '\t');
    if (fields.size() != 3) continue;
    const std::optional<float> time = ParseFloat(fields[1]);
    if (time && *time >= 0 && *time <= longestAttack && IsInFolder(fields[2], attackFolder))
      attacks[std::string(fields[0])].push_back({*time, std::string(fields[2])});
  }
  // The lines may come in any order, so each list is sorted once at the end; cues at the same time
  // keep the order of their lines.
  for (auto& [key, cues] : attacks) std::ranges::stable_sort(cues, {}, &QzSkillSoundCue::time);
  return attacks;
}

// For example "appearance/motions-v1/3/bell/attack.gr2" becomes
// "appearance/combos-v020/3/bell/combo_01.gr2". A clip that isn't a usual attack, or whose weapon
// isn't listed, comes back unchanged and is looked up under its own name.
std::string QzAttackSoundAliases::Resolve(const std::string& clip) {
  constexpr std::string_view folder = "appearance/motions-v1/", attack = "/attack.gr2";
  if (!clip.starts_with(folder) || !clip.ends_with(attack)) return clip;
  const auto* weapon = FindIf(likeCombos, [&](std::string_view key) {
    // Comparing the size as well makes the key fill everything between folder and ending: for
    // "3/bell" that is 22 + 6 + 11 = 39 characters. A longer name that merely begins like a key
    // doesn't match.
    return clip.size() == folder.size() + key.size() + attack.size() &&
           clip.substr(folder.size()).starts_with(key);
  });
  if (!weapon) return clip;
  return "appearance/combos-v020/" + std::string(*weapon) + "/combo_01.gr2";
}

QzSkillAudioCatalogue::QzSkillAudioCatalogue(const std::string& text) {
  Require<InvalidDataError>(!text.empty() && !IsLonger(text, longestDocument), "Skill audio size");
  auto document = ReadRecord<Document>(text);
  Require<InvalidDataError>(
      document && document->schema == 1 && document->profiles && document->profiles->size() <= mostProfiles,
      "Skill audio schema");
  for (Profile& profile : *document->profiles) {
    // The list of cues must be there but may be empty; such a skill is found and yet silent.
    Require<InvalidDataError>(playerRaces.Contains(profile.race) && skillIds.Contains(profile.skill) &&
                                  profile.cues && profile.cues->size() <= mostCues,
                              "Skill audio profile");
    CheckCues(*profile.cues);
    // The race stands above the skill's eight bits: race 2 and skill 5 give 517. The cues are
    // moved out of the document, which isn't needed after this.
    const bool isNew = profiles.emplace(profile.race << 8 | profile.skill, std::move(*profile.cues)).second;
    Require<InvalidDataError>(isNew, "Duplicate skill sound");
  }
}

const SoundCues* QzSkillAudioCatalogue::TryFind(int race, int skill) const {
  // The ranges have to be checked before the key is built. Otherwise race 0 with skill 261 would
  // give the key of race 1 with skill 5.
  if (!playerRaces.Contains(race) || !skillIds.Contains(skill)) return nullptr;
  const auto known = profiles.find(race << 8 | skill);
  return known != profiles.end() ? &known->second : nullptr;
}
