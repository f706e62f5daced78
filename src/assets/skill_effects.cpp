/*
 * Fills the catalogues with skill effects from three sources. The first loader appends rows of a
 * tab-separated text and drops unsuitable ones; the second takes a complete catalogue, puts its
 * events in place of that list and enters effects by point; the third enters banks by race, skill
 * and grade. The last two ask for exact counts and throw at a fault. Text read after the complete
 * events is added behind them.
 */
#include "assets/skill_effects.h"

#include <algorithm>

#include "assets/catalogues.h"
#include "assets/content_path.h"
#include "assets/fixed_catalogues.h"
#include "assets/fixed_effects.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/json/record.h"
#include "engine/text/numbers.h"
#include "engine/text/pattern.h"
#include "engine/text/split.h"
#include "engine/text/utf8.h"

namespace {

constexpr size_t mostEvents = 1024, mostMeshes = 16, mostSounds = 32, mostBankEvents = 64;
constexpr size_t longestBanks = 4'000'000, longestBone = 128;  // UTF-16 units
constexpr float latestEvent = 30;                              // s after the cast
constexpr float shortestSkill = 0.1f, longestSkill = 10;       // s
constexpr float farthest = 1000;                               // m
constexpr int onCaster = 1, onTarget = 10;

template <class Number>
Number Sound(std::optional<Number> number) {
  if (!number) throw FormatError("Skill effect event");
  return *number;
}

// A NaN fails both comparisons and so is out of time.
bool InTime(float time) { return time >= 0 && time <= latestEvent; }

// An effect may have no file; a given one must lie in the cast folder and hold no colon.
bool CompleteFxPath(std::string_view file) {
  return file.empty() || (IsInFolder(file, castFolder) && file.find(':') == file.npos);
}

bool AreCastMeshes(const std::vector<QzItemFxMeshSpec>& meshes) {
  return meshes.size() <= mostMeshes && std::ranges::all_of(meshes, CompleteFxPath, &QzItemFxMeshSpec::file);
}

// ---- Banks

bool IsBankFile(std::string_view file, std::string_view folder, std::string_view ending) {
  return std::ranges::any_of(bankFolders, [&](std::string_view bank) {
    return file.starts_with(bank) && IsHashed(file.substr(bank.size()), folder, fileDigits, {ending});
  });
}

bool IsBank(const QzSkillBankEntryV128& bank) {
  // Takes skills/12.gr2, skills/races/3/12.gr2 or a hashed file among the bank motions.
  static const Pattern motion(
      R"(skills/(?:(?:races/[0-7]/)?[0-9]{1,3}\.gr2|effects/banks-v128/motions/[a-f0-9]{64}\.gr2))");
  // The race is checked first because it then picks the skill range: with 4 classes, race 5 would
  // use that of class 1.
  return playerRaces.Contains(bank.race) &&
         classSkills[bank.race % classSkills.size()].Contains(bank.skill) && 1 <= bank.grade &&
         bank.grade <= skillGrades && bank.duration >= shortestSkill && bank.duration <= longestSkill &&
         bank.events.size() <= mostBankEvents && motion.Matches(bank.motion);
}

// The event must repeat its bank's race and skill. The position is limited by its length, so 1000
// m holds for all three axes together.
bool IsBankEvent(const QzSkillFxEvent& event, const QzSkillBankEntryV128& bank) {
  return event.race == bank.race && event.skill == bank.skill &&
         (event.eventType == onCaster || event.eventType == onTarget) && InTime(event.time) &&
         glm::length(Vec3(event.position)) <= farthest &&
         (event.file.empty() || IsBankFile(event.file, "definitions/", ".qzs")) &&
         event.meshes.size() <= mostMeshes && event.sounds.size() <= mostSounds &&
         !IsLonger(event.bone, longestBone) &&
         std::ranges::all_of(event.meshes, [](const QzItemFxMeshSpec& mesh) {
           return IsBankFile(mesh.file, "meshes/", ".qzm");
         });
}

void Check(const QzSkillBankEntryV128& bank) {
  if (!IsBank(bank)) throw FormatError("Original skill bank registration");
  for (const QzSkillFxEvent& event : bank.events) {
    if (!IsBankEvent(event, bank)) throw FormatError("Original grade effect event");
    // An effect on the target stands by itself: it is independent, isn't attached and names no
    // bone.
    if (event.eventType == onTarget && (event.attach || !event.independent || !event.bone.empty()))
      throw FormatError("Target effect must not borrow caster bone");
  }
}

}  // namespace

void ReadSkillEvents(Catalogues& tables, std::string_view text) {
  for (std::string_view line : Lines(text)) {
    const auto fields = Split(line, '\t');
    // Lines of another shape are passed over, but a broken number in a row of 11 fields throws,
    // even if the row would be dropped below.
    if (fields.size() != 11) continue;
    const auto flag = [&](size_t index) { return fields[index] == "1"; };
    // Hundredths become metres, and the axes change below: 100, 200 and 50 in fields 6 to 8 give
    // the position (-1, 0.5, -2).
    const auto metres = [&](size_t index) { return Sound(ParseFloat(fields[index])) * 0.01f; };
    const QzSkillFxEvent event{.skill = Sound(ParseInteger<int32_t>(fields[0])),
                               .race = Sound(ParseInteger<int32_t>(fields[1])),
                               .time = Sound(ParseFloat(fields[2])),
                               .independent = flag(3),
                               .attach = flag(4),
                               .follow = flag(5),
                               .position = {-metres(6), metres(8), -metres(7)},
                               .bone = std::string(fields[9]),
                               .file = std::string(fields[10])};
    // Rows from other folders, out of time or beyond 1024 events are left out without an error.
    if (IsInFolder(event.file, "skills/effects/") && InTime(event.time) &&
        tables.skillEffects.size() < mostEvents)
      tables.skillEffects.push_back(event);
  }
}

void LoadCompleteCastEffects(Catalogues& tables, const std::string& text) {
  auto catalogue = ReadRecord<QzCompleteEffectCatalog>(text);
  if (!catalogue || catalogue->version != castVersion || catalogue->events.size() != castEvents ||
      catalogue->progression.size() != progressEvents)
    throw InvalidOperationError("Original cast/progression effect catalogue is incomplete");
  for (const QzSkillFxEvent& event : catalogue->events)
    if (event.skill <= 0 || !playerRaces.Contains(event.race) || !InTime(event.time) ||
        !CompleteFxPath(event.file) || !AreCastMeshes(event.meshes))
      throw InvalidOperationError("Invalid original cast effect");
  // The count is exact and a point from 1 to progressEvents may come just once, so none can be
  // missing. Effects are entered while they are checked and stay if a later one fails.
  for (const QzPointEffectSpec& effect : catalogue->progression)
    if (effect.point < 1 || effect.point > int(progressEvents) || !CompleteFxPath(effect.file) ||
        !tables.pointEffects.emplace(effect.point, effect).second)
      throw InvalidOperationError("Invalid original progression effect");
  // Replaces what ReadSkillEvents gathered, but not before the whole catalogue has passed.
  tables.skillEffects = std::move(catalogue->events);
  LogInfo("QZ_V113_COMPLETE_FX_READY events=" + std::to_string(tables.skillEffects.size()));
}

void LoadSkillBanksV128(Catalogues& tables, const std::string& text) {
  // Comes before ReadRecord so that an oversized text isn't parsed.
  if (IsLonger(text, longestBanks)) throw FormatError("Skill bank size");
  auto document = ReadRecord<QzSkillBankDocumentV128>(text);
  if (!document || document->schema != skillBankSchema || document->banks.size() != skillBanks)
    throw FormatError("Skill bank schema");
  for (QzSkillBankEntryV128& bank : document->banks) {
    Check(bank);
    // Taken before the bank is moved from in the next statement. Two banks with one key are a
    // fault.
    const int key = SkillBankKey(bank.race, bank.skill, bank.grade);
    if (!tables.skillBanks.emplace(key, std::move(bank)).second) throw FormatError("Duplicate skill bank");
  }
  LogInfo("QZ_V128_ORIGINAL_SKILL_BANKS_READY banks=" + std::to_string(tables.skillBanks.size()));
}
