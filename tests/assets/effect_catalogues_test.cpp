/*
 * Loads skill and item effect catalogues, sound ones and ones with a single change, and checks the
 * entries or the exact refusal. Skill events come from tab-separated rows, which a complete cast
 * catalogue then replaces. Item effects are gathered in one map by six steps, run in the order of
 * the steps table, since later ones build on or replace what earlier ones stored. The refusal
 * tests are tables of replacements, and each row starts from empty tables.
 */
#include <gtest/gtest.h>

#include "assets/catalogues.h"
#include "assets/item_effects.h"
#include "assets/skill_effects.h"
#include "engine/base/log.h"
#include "engine/json/record.h"
#include "tests/support/content.h"

namespace {

const std::string casts = "skills/effects/casts-v113/catalog.json",
                  banks = "skills/effects/banks-v128/catalog.json";

// The 1, 0, 1 after the time come back as independent, not attached and following; the next three
// numbers are the position.
std::string EventRow(const std::string& time, const std::string& file = "skills/effects/a.qzs") {
  return "5\t1\t" + time + "\t1\t0\t1\t100\t200\t300\tBip01\t" + file + '\n';
}

TEST(SkillEffects, ReadTheOldEvents) {
  Catalogues tables;
  // A time must lie between 0 and 30, so 30.01 and -0.01 are passed over, as are the short row and
  // the path with two dots.
  ReadSkillEvents(tables, EventRow("30") + EventRow("30.01") + EventRow("-0.01") + "5\t1\n" +
                              EventRow("1", "skills/effects/../a.qzs"));
  ASSERT_EQ(tables.skillEffects.size(), 1u);
  const QzSkillFxEvent& event = tables.skillEffects[0];
  // From 100, 200, 300: each is divided by 100, the last two change places, and x and the new z
  // change sign.
  EXPECT_EQ(Vec3(event.position), Vec3(-1, 3, -2)) << "the files' third axis is up";
  EXPECT_TRUE(event.independent && !event.attach && event.follow);

  // The table stops at 1024, and the surplus rows are dropped without an error.
  for (int i = 0; i < 1100; ++i) ReadSkillEvents(tables, EventRow("1"));
  EXPECT_EQ(tables.skillEffects.size(), 1024u);
  // A time that is no number is an error and not merely skipped, even with the table full.
  EXPECT_NE(FailureOf([&] { ReadSkillEvents(tables, EventRow("soon")); }), "");
}

TEST(SkillEffects, CompleteOnesReplaceTheOldEvents) {
  Catalogues tables;
  ReadSkillEvents(tables, EventRow("1"));
  LoadCompleteCastEffects(tables, PracticeFile(casts));
  // One more than 241 would mean that the old event had stayed.
  EXPECT_EQ(tables.skillEffects.size(), 241u);
  EXPECT_EQ(tables.pointEffects.size(), 2u);
}

TEST(SkillEffects, RefuseWhatIsNotAsItMustBe) {
  using Load = void (*)(Catalogues&, const std::string&);
  // In the last two rows, event type 2 fails the event check itself, while type 10 gets past it
  // and fails for not being independent.
  const struct {
    Load load;
    std::string file;
    const char *what, *with, *failure;
  } faults[] = {
      {LoadCompleteCastEffects, casts, "113", "112",
       "Original cast/progression effect catalogue is incomplete"},
      {LoadCompleteCastEffects, casts, "\"race\":7", "\"race\":8", "Invalid original cast effect"},
      {LoadCompleteCastEffects, casts, "\"file\":\"\"", "\"file\":\"skills/effects/v1/a.qzs\"",
       "Invalid original cast effect"},
      {LoadCompleteCastEffects, casts, "\"point\":2", "\"point\":1", "Invalid original progression effect"},
      {LoadSkillBanksV128, banks, "128", "127", "Skill bank schema"},
      {LoadSkillBanksV128, banks, "\"race\":1", "\"race\":2", "Original skill bank registration"},
      {LoadSkillBanksV128, banks, "\"grade\":2", "\"grade\":1", "Duplicate skill bank"},
      {LoadSkillBanksV128, banks, "skills/1.gr2", "skills/../1.gr2", "Original skill bank registration"},
      {LoadSkillBanksV128, banks, "\"eventType\":1", "\"eventType\":2", "Original grade effect event"},
      {LoadSkillBanksV128, banks, R"("eventType":1,"time":0,"independent":true)",
       R"("eventType":10,"time":0,"independent":false)", "Target effect must not borrow caster bone"},
  };
  for (const auto& fault : faults) {
    Catalogues tables;
    EXPECT_EQ(
        FailureOf([&] { fault.load(tables, Spoilt(PracticeFile(fault.file), fault.what, fault.with)); }),
        fault.failure)
        << fault.with;
  }
}

struct Step {
  const char* file;
  std::function<void(ItemEffects&, const std::string&)> add;
};
// The models go before the particles, which are matched with them, and the season's effects come
// last, to replace an older aura.
const Step steps[] = {{"items", AddWornEffects},          {"items-v110", AddWeaponModels},
                      {"items-v111", AddWeaponParticles}, {"shining-v056", AddGlows},
                      {"buffs-v090", AddSkillBuffs},      {"items-v259", AddSeasonEffects}};

std::string PathOf(const Step& step) { return "skills/effects/" + std::string(step.file) + "/catalog.json"; }

TEST(ItemEffects, RefuseWhatIsNotAsItMustBe) {
  const struct {
    std::string_view file;
    const char *what, *with, *failure;
  } faults[] = {
      {"items", "\"entries\"", "\"others\"", "Hiányos viselhetőeffekt-katalógus."},
      {"items-v110", "\"entries\"", "\"others\"", "Hiányos új fegyvermodell-katalógus."},
      {"items-v110", "\"meshes\":[{", "\"meshes\":[],\"other\":[{", "Hibás új animált fegyvermodell."},
      {"items-v110", "items-v110/", "items/", "Hibás új animált fegyvermodell."},
      {"items-v110", "110", "111", "Hiányos új fegyvermodell-katalógus."},
      {"items-v111", "practice/0", "practice/1",
       "A fegyvereffekt nem a csomagolt eredeti modellhez tartozik."},
      {"items-v111", "[1]", "[0]", "Hibás eredeti fegyvereffekt-réteg vagy útvonal."},
      {"shining-v056", "\"visualIndex\":8", "\"visualIndex\":9", "Nem igazolt eredeti viseleteffekt."},
      {"shining-v056", "\"PART_WEAPON_LEFT\"", "\"PART_WEAPON\"", "Nem igazolt eredeti viseleteffekt."},
      {"shining-v056", "\"id\":65000", "\"id\":-2147483648", "Nem igazolt eredeti viseleteffekt."},
      {"shining-v056", "\"id\":65115", "\"id\":65116", "Nem igazolt eredeti viseleteffekt."},
      {"buffs-v090", "\"loopLayers\":[1]", "\"loopLayers\":[]", "Hibás eredeti képességállapot-effekt."},
      {"buffs-v090", "\"flag\":32", "\"flag\":31", "Hibás eredeti képességállapot-effekt."},
      {"items-v259", "\"pallas\",\"bone\":\"equip_right_hand\"", "\"pallas\",\"bone\":\"equip_left_hand\"",
       "Season effect identity"},
      {"items-v259", "\"id\":62389", "\"id\":62390", "Season effect identity"},
  };
  for (const auto& fault : faults) {
    ItemEffects effects;
    // Steps before the faulty one run on sound files, since it may need their entries, and the
    // loop ends there. A fault whose file names no step would check nothing.
    for (const Step& step : steps) {
      const std::string text = PracticeFile(PathOf(step));
      if (step.file == fault.file) {
        EXPECT_EQ(FailureOf([&] { step.add(effects, Spoilt(text, fault.what, fault.with)); }), fault.failure)
            << fault.with;
        break;
      }
      step.add(effects, text);
    }
  }
}

TEST(ItemEffects, AreFoundByKindNumberAndVariant) {
  ItemEffects effects;
  AddWornEffects(effects,
                 R"({"entries":[{"kind":"weapon","id":5},{"kind":"shining","id":62400},{"kind":"x","id":6},
      {"kind":"aura","id":62164,"bone":"old"}]})");
  // The first step is left out because the short text above takes the place of its catalogue.
  for (const Step& step : std::span(steps).subspan(1)) step.add(effects, PracticeFile(PathOf(step)));
  // Three of the four entries above count, for kind x is passed over. The sum is 1481, with one
  // taken off for aura:62164, which occurs twice.
  EXPECT_EQ(effects.size(), 3u + 220 + 70 + 15 + 1174 - 1) << "a season's aura replaces an older one";
  EXPECT_EQ(effects.at("aura:62164").bone, "Bip01 Spine2");
  EXPECT_TRUE(effects.contains("shining:65000:dagger_left"));
  EXPECT_TRUE(effects.contains("skill:4:twohand"));
  EXPECT_NE(effects.at("weapon:1200000").particles, "");
  EXPECT_NE(FailureOf([&] { AddWeaponModels(effects, PracticeFile(PathOf(steps[1]))); }), "")
      << "they are there";
}

}  // namespace
