/*
 * Feeds handwritten text to the readers of the fight's sound tables. The attack table is read line
 * by line and bad lines are passed over, while the skill catalogue throws at a fault and names its
 * kind. Between them, clip paths are resolved to the clips whose sounds they borrow.
 */
#include "audio/fight_tables.h"

#include <gtest/gtest.h>

#include "tests/support/content.h"

TEST(FightTables, ReadBlowsAndPassOverWhatIsWrong) {
  const std::string sound = "audio/original-v020/a.wav";
  // Two of the seven lines survive. Spaces around 10 and the carriage return do no harm, and 1e-1
  // is a number; 10.001 is just past the limit, and the others have no number, a path that climbs
  // or lies elsewhere, or no path. The cues come back ordered by time, 0.1 before 10, though they
  // were written the other way round.
  const auto attacks =
      ReadAttackCues("mob:101\t 10 \t" + sound + "\r\nmob:101\t1e-1\t" + sound + "\nmob:101\t10.001\t" +
                     sound + "\nmob:101\tsoon\t" + sound + "\nmob:101\t1\taudio/original-v020/../a.wav\n" +
                     "mob:101\t1\taudio/other/a.wav\nmob:101\t1\n");
  ASSERT_EQ(attacks.size(), 1u);
  const SoundCues& cues = attacks.at("mob:101");
  ASSERT_EQ(cues.size(), 2u);
  EXPECT_FLOAT_EQ(cues[0].time, 0.1f);
  EXPECT_FLOAT_EQ(cues[1].time, 10);

  // Of these only the bell's attack is redirected; the fan's attack, the bell's run and the empty
  // path come back as they are.
  const std::pair<const char*, const char*> clips[] = {
      {"appearance/motions-v1/3/bell/attack.gr2", "appearance/combos-v020/3/bell/combo_01.gr2"},
      {"appearance/motions-v1/3/fan/attack.gr2", "appearance/motions-v1/3/fan/attack.gr2"},
      {"appearance/motions-v1/3/bell/run.gr2", "appearance/motions-v1/3/bell/run.gr2"},
      {"", ""}};
  for (const auto& [clip, heard] : clips) EXPECT_EQ(QzAttackSoundAliases::Resolve(clip), heard);
}

TEST(FightTables, RefuseSkillsThatAreWrong) {
  const auto document = [](const std::string& profiles) {
    return R"({"schema": 1, "profiles": [)" + profiles + "]}";
  };
  const auto cue = [](const char* time, const char* path) {
    return std::string(R"({"time": )") + time + R"(, "path": ")" + path + "\"}";
  };
  const auto profile = [](int race, int skill, const std::string& cues) {
    return R"({"race": )" + std::to_string(race) + R"(, "skill": )" + std::to_string(skill) +
           R"(, "cues": [)" + cues + "]}";
  };
  constexpr const char* sound = "audio/original-v071/a.wav";
  // An empty error means that the document is accepted. The cases sit on both sides of each bound:
  // race 7 and 8, skill 255 and 256, time 30 and 30.1. Cues have to be in order of time, so 2
  // before 1 is refused. A profile without a list of cues is wrong, but one with an empty list
  // gets as far as the check for duplicates.
  const struct {
    std::string text, error;
  } cases[] = {
      {document(""), ""},
      {document(profile(7, 255, cue("0", sound) + "," + cue("30", sound))), ""},
      {"", "Skill audio size"},
      {R"({"schema": 2, "profiles": []})", "Skill audio schema"},
      {R"({"schema": 1})", "Skill audio schema"},
      {document(profile(8, 1, "")), "Skill audio profile"},
      {document(profile(0, 256, "")), "Skill audio profile"},
      {document(R"({"race": 0, "skill": 1})"), "Skill audio profile"},
      {document(profile(0, 1, cue("30.1", sound))), "Skill audio cue"},
      {document(profile(0, 1, cue("2", sound) + "," + cue("1", sound))), "Skill audio cue"},
      {document(profile(0, 1, cue("1", "audio/original-v071/a:b.wav"))), "Skill audio cue"},
      {document(profile(0, 1, "") + "," + profile(0, 1, "")), "Duplicate skill sound"},
  };
  for (const auto& [text, error] : cases)
    EXPECT_EQ(FailureOf([&] { QzSkillAudioCatalogue{text}; }), error) << text;
  const QzSkillAudioCatalogue skills(document(profile(2, 61, cue("1", sound))));
  EXPECT_TRUE(skills.TryFind(2, 61));
  EXPECT_FALSE(skills.TryFind(1, 61));
}
