/*
 * Lets the player cast the skills of one branch in two steps: Use checks, pays and starts the
 * cast, and Work brings the effect when 0.4 of its time has passed. The id alone decides whether a
 * skill blesses, heals or harms. Hindrance gives its reasons both to Use and to the document,
 * while a missing enemy is noticed only in Use. The newest cast and the rests are kept for
 * DescribeSkills to tell.
 */
#include "companions/practice_skills.h"

#include <algorithm>

#include "combat/skill_timing.h"
#include "companions/practice_growth.h"
#include "companions/practice_session.h"
#include "companions/practice_world.h"
#include "session/skills_document.h"

namespace {

constexpr float closeBy = 350, farAway = 900;  // cm
constexpr int fromAfar[] = {46, 76, 91, 106};  // branches, by their first skill
constexpr int blessing[] = {3, 4, 19, 34, 49, 63, 64, 65, 66, 78, 79, 94, 95, 96, 110, 111};
constexpr int healing = 109;

constexpr const char* notLearned = "[LC;Ezt a képességet nem ismered.;You don't know this skill.]";

constexpr double blessingTime = 60, usualTime = 1.5;  // s
constexpr double worksAt = 0.4;                       // part of the cast
constexpr float around = 250;                         // cm from the victim, where others are met, too

}  // namespace

const PartOfVillage<PracticeSkills> added;

bool PracticeSkills::Skill::Blesses() const { return std::ranges::find(blessing, id) != std::end(blessing); }
bool PracticeSkills::Skill::Harms() const { return !Blesses() && id != healing; }

// Getting the growth here makes it the earlier addition, so it has already described itself when
// DescribeSkills below reads its supports.
PracticeSkills::PracticeSkills(PracticeSession& session)
    : PracticeAddition(session), growth(server.Get<PracticeGrowth>()) {
  server.On("useSkill", [this](int32_t id) { return Use(id); });
  server.OnWorldAction("skill_terrain_v122", [](auto ground) { return ground.size() == 7; });
}

// The whole branch, with ids running on from the first, including what isn't learned yet. The
// place sets the price: the third skill has number 2, so it costs 36 MP, rests 11 s and does 200
// percent of a blow.
std::vector<PracticeSkills::Skill> PracticeSkills::Known() const {
  std::vector<Skill> known;
  for (int i = 0; i < PracticeGrowth::skillsEach; ++i) {
    const int id = growth.FirstSkill() + i;
    known.push_back({id, i, growth.Grade(id)});
  }
  return known;
}

std::vector<int> PracticeSkills::Learned() const {
  std::vector<int> ids;
  for (const Skill& skill : Known())
    if (growth.Level(skill.id) > 0) ids.push_back(skill.id);
  return ids;
}

double PracticeSkills::Resting(const Skill& skill) const {
  const auto found = rests.find(skill.id);
  // Entries stay after their time is over, so the difference can be negative and is held at 0.
  return found == rests.end() ? 0 : std::max(0.0, found->second - world.Now());
}

// The first reason found is the one the player reads. The result is never null: callers look at
// its first character.
const char* PracticeSkills::Hindrance(const Skill& skill) const {
  if (growth.Level(skill.id) == 0) return notLearned;
  if (!world.hero.Acts() || world.hero.Does(action))
    return "[LC;Most nem használhatsz képességet.;You can't use a skill now.]";
  if (Resting(skill) > 0) return "[LC;Még nem töltődött újra.;It isn't ready again yet.]";
  if (world.hero.Actor().mp < skill.Cost()) return "[LC;Nincs elég MP-d.;You don't have enough MP.]";
  return "";
}

// The target, or who is nearest.
const PracticeBeing* PracticeSkills::Victim() const {
  const bool far = std::ranges::find(fromAfar, growth.FirstSkill()) != std::end(fromAfar);
  const std::vector<int64_t> near = world.Foes(world.hero.Place(), far ? farAway : closeBy);
  if (near.empty()) return nullptr;
  // A target out of reach doesn't stop the skill; the first of the foes in reach takes its place.
  const bool reachesTarget = std::ranges::find(near, world.Targeted()) != near.end();
  return world.Find(reachesTarget ? world.Targeted() : near.front());
}

bool PracticeSkills::Use(int id) {
  const std::vector<Skill> known = Known();
  const auto skill = std::ranges::find(known, id, &Skill::id);
  if (skill == known.end()) return server.Deny(notLearned);
  if (const char* hindrance = Hindrance(*skill); *hindrance) return server.Deny(hindrance);
  // Looked for before anything is paid, so a use without an enemy costs neither MP nor rest.
  const PracticeBeing* victim = skill->Harms() ? Victim() : nullptr;
  if (skill->Harms() && !victim)
    return server.Deny("[LC;Nincs ellenfél a közelben.;There is no enemy nearby.]");

  PracticeHero& hero = world.hero;
  if (victim) hero.Face(victim->Place(world.Now()));
  hero.Spend(skill->Cost());
  castTime = QzSkillTimingV143::TryDuration(hero.Actor().race, id, skill->grade).value_or(usualTime);
  action = hero.Begin(castTime);
  ++serial;
  cast = *skill;
  began = world.Now();
  // The rest counts from the start of the cast, not from its end.
  rests[id] = world.Now() + skill->Rest();
  if (skill->grade > 0)
    world.Happens(world.happened.grades, {.actor = hero.Actor().id, .tier = skill->grade});
  // The victim goes along as an id and is looked up again in Work, since it may be gone by then.
  // Without a known duration the cast takes 1.5 s and works after 0.6 s.
  world.After(worksAt * castTime,
              [this, skill = *skill, victim = victim ? victim->actor.id : 0] { Work(skill, victim); });
  return true;
}

void PracticeSkills::Work(const Skill& skill, int64_t victim) {
  // Whoever can't act by now loses the effect; the MP and the rest are spent all the same.
  if (!world.hero.Acts()) return;
  if (skill.Blesses()) world.hero.Bless(skill.id, blessingTime);
  if (skill.id == healing) world.hero.Heal();
  const PracticeBeing* met = world.Find(victim);
  if (!met) return;
  // The blow is centred on where the victim is now, not where it stood when the cast began.
  for (int64_t id : world.Foes(met->Place(world.Now()), around))
    world.Hurt(*world.Find(id), world.hero.Harm(skill.Harm()));
}

void PracticeSkills::DescribeSkills(QzSkills& skills) const {
  const PracticeHero& hero = world.hero;
  for (const Skill& skill : Known()) {
    const char* hindrance = Hindrance(skill);
    QzSkill told{.id = skill.id, .canUse = !*hindrance};
    growth.Describe(told);
    told.useReason = hindrance;
    told.active = hero.Blessed(skill.id) > 0;
    told.remainingMs = static_cast<int64_t>(Resting(skill) * 1000);
    told.target = skill.Harms() ? world.Targeted() : 0;
    skills.skills.push_back(told);
  }
  // Growth has told of these before, because this needs it.
  for (const QzSkill& support : skills.readerSupports207)
    if (support.level > 0) skills.skills.push_back(support);
  skills.castSerial = serial;
  skills.castId = cast.id;
  skills.castGrade = cast.grade;
  // The newest cast stays named after it ends, but its times are told only while the hero is still
  // at it.
  if (!hero.Does(action)) return;
  skills.castAgeMs = static_cast<int>((world.Now() - began) * 1000);
  skills.castDurationMs = static_cast<int>(castTime * 1000);
  // Taken from the rounded values, so that age and remainder add up exactly to the duration.
  skills.castRemainingMs = skills.castDurationMs - skills.castAgeMs;
}
