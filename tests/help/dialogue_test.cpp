/*
 * Puts questions to QzHelpDialogue272 over a handful of small records and checks the kind of
 * reply, the record it came from and, for levelling, parts of its body. A helper remembers what
 * was said: the choices it offered, its last answer and how many questions in a row it failed to
 * understand. Tables of single questions therefore make a new helper for each row, while the tests
 * of a conversation put their questions to one helper, and there the order counts. The last test
 * is about the constructor, which throws InvalidDataError for records that it can't use.
 */
#include <gtest/gtest.h>

#include "engine/base/errors.h"
#include "support/help_dialogue.h"

using Kind = QzHelpReply272::Kind;

namespace {

// English unless told otherwise, to fit the true that the helpers here are made with; with it,
// records in Hungarian alone are refused.
QzHelpRecord272 Record(std::string id, std::string title, std::string body,
                       std::vector<std::string> aliases = {}, std::string language = "en") {
  return {.id = std::move(id),
          .language = std::move(language),
          .title = std::move(title),
          .body = std::move(body),
          .aliases = std::move(aliases)};
}

std::vector<QzHelpRecord272> Records() {
  return {Record("growth.weapon75", "Weapons", "The smith makes them.", {"weapon", "sword"}),
          Record("biology.biology", "Research", "Bring samples.", {"biologist"}),
          Record("companions.pet", "Pets", "They hatch.", {"pet", "small animal"}),
          Record("camera", "Camera sensitivity", "Drag the world.", {"kamera"}),
          Record("travel.farming", "Farming", "Go out.")};
}

// The key decides between zones that suit equally well and is the level as text if none is given.
// Zones have to be marked as supported, or they are not recommended.
QzDestination Zone(int level, std::string key = "") {
  return {.minLevel = level,
          .key = key.empty() ? std::to_string(level) : key,
          .name = "Z" + std::to_string(level),
          .supported = true};
}

// Gives an empty id for replies that rest on no record, so that tables can expect that too.
std::string Source(const QzHelpReply272& reply) { return reply.source ? reply.source->id : ""; }

}  // namespace

TEST(HelpDialogue, SeesWordsWithoutAccentsEndingsAndCase) {
  // Only accents and case go; the question mark stays. Words does more: it drops punctuation,
  // small words such as "hol", "van" and "a", and the second "kamera", but keeps the number.
  EXPECT_EQ(QzHelpDialogue272::Normalize("Hol FEJLŐDJEK?"), "hol fejlodjek?");
  EXPECT_EQ(QzHelpDialogue272::Words("Hol van a Kamera, a kamera 2?"),
            (std::vector<std::string>{"kamera", "2"}));
  // Endings and slips are forgiven within a single word: "wepaon" has two letters swapped and
  // "biolgist" lacks one. A single unknown word is asked about, while a whole unknown sentence
  // goes to the staff.
  const struct {
    const char* question;
    Kind kind;
    const char* source;
  } cases[] = {
      {"kamerát", Kind::Answer, "camera"},
      {"kamerával mi van", Kind::Answer, "camera"},
      {"kamerás", Kind::Answer, "camera"},  // a slip of one letter
      {"a small animal!", Kind::Answer, "companions.pet"},
      {"smal animl", Kind::Clarify, ""},  // phrases have to stand there as they are
      {"wepaon", Kind::Answer, "growth.weapon75"},
      {"biolgist", Kind::Answer, "biology.biology"},
      {"submarine", Kind::Clarify, ""},
      {"how does the submarine dive at night", Kind::Handoff, ""},
  };
  for (const auto& [question, kind, source] : cases) {
    // A new helper for each question, since several misunderstood in a row would turn Clarify into
    // Handoff.
    const QzHelpReply272 reply = QzHelpDialogue272(Records(), true).Ask(question);
    EXPECT_EQ(reply.kind, kind) << question;
    EXPECT_EQ(Source(reply), source) << question;
  }
}

TEST(HelpDialogue, KnowsSecretsFromTalkAboutThem) {
  // A word such as password is no secret until a value follows it. A key needs 12 characters after
  // "sk-", so the one with 11 passes, and "sk-" within a longer word such as "task-" doesn't
  // count.
  const std::pair<const char*, bool> cases[] = {
      {"a jelszavam: titok12", true},       {"My PASSWORD is hunter", true}, {"belépési kód=1234", true},
      {"elfelejtettem a jelszavam", false}, {"kulcs sk-abcdefghij12", true}, {"kulcs sk-abcdefghij1", false},
      {"task-abcdefghijklmnop", false},     {"Bankkártyaszám : 4111", true}, {"hol kapok tokent", false},
  };
  for (const auto& [text, secret] : cases) EXPECT_EQ(QzHelpDialogue272::Sensitive(text), secret) << text;
}

TEST(HelpDialogue, KeepsToTheConversation) {
  QzHelpDialogue272 helper(Records(), true);
  const auto ask = [&](std::string_view question) { return helper.Ask(question); };
  // A bare number picks from the choices offered last, and there are none yet.
  EXPECT_EQ(ask("2").kind, Kind::Invalid);
  EXPECT_EQ(ask("Hi").kind, Kind::Greeting);
  const QzHelpReply272 vague = ask("dunno");
  ASSERT_EQ(vague.choices.size(), 3u);
  // The second of the three choices. The next question names nothing, so "it" is taken to mean
  // this answer.
  EXPECT_EQ(Source(ask("2")), "biology.biology");
  EXPECT_EQ(Source(ask("Where is it?")), "biology.biology");
  EXPECT_EQ(ask("I do not understand.").kind, Kind::Clarify);
  EXPECT_EQ(ask("1").kind, Kind::Invalid) << "the choices went with the answer";

  EXPECT_EQ(ask("dunno").kind, Kind::Clarify);
  EXPECT_EQ(ask("hm hm").kind, Kind::Clarify);
  EXPECT_EQ(ask("well").kind, Kind::Handoff) << "the third in a row";
  EXPECT_EQ(ask("sword").kind, Kind::Answer);
  EXPECT_EQ(ask("dunno").kind, Kind::Clarify) << "they are counted anew";

  // A report of something broken is first asked about, and handed over once the player has told
  // where it happened; the thanks in between don't get in the way.
  EXPECT_EQ(ask("the attack is not working").kind, Kind::Clarify);
  EXPECT_EQ(ask("thanks").kind, Kind::Greeting);
  EXPECT_EQ(ask("on the first map, near the well").kind, Kind::Handoff);
  EXPECT_EQ(ask("sword").kind, Kind::Answer) << "this is something else";
  // One character more than the 1500 that this case leaves below it; such a question is turned
  // away by its length.
  EXPECT_EQ(ask(std::string(1501, 'a')).kind, Kind::Invalid);
  EXPECT_EQ(ask("my password is x").kind, Kind::Sensitive);
}

TEST(HelpDialogue, AsksWhichOfTwoAnswersIsMeant) {
  const auto offered = [](std::vector<QzHelpRecord272> records) {
    return QzHelpDialogue272(std::move(records), true).Ask("dragon egg").choices.size();
  };
  // Each record has one of the two words, so neither wins and both are offered. If the bodies
  // differ only in case there is nothing to choose, and a title that also holds the word puts the
  // first record clearly ahead.
  EXPECT_EQ(offered({Record("a", "x", "One", {"dragon"}), Record("b", "y", "Two", {"egg"})}), 2u);
  EXPECT_EQ(offered({Record("a", "x", "One", {"dragon"}), Record("b", "y", "ONE", {"egg"})}), 0u);
  EXPECT_EQ(offered({Record("a", "dragon", "One", {"dragon"}), Record("b", "y", "Two", {"egg"})}), 0u)
      << "9 points are clearly more than 7";
}

TEST(HelpDialogue, FindsWhereToLevel) {
  // The best zone is the one nearest to 15 levels above the player: at 30 that is 45, so 44 wins
  // over 49 and the answer says 14 levels. A nearer zone is named beside it. 60 is too far and
  // goes to the staff; if all zones lie below, the highest is named.
  const struct {
    int level;
    std::vector<QzDestination> zones;
    std::vector<std::string> named;  // in the answer; none: it is handed over
  } cases[] = {
      {30, {Zone(25), Zone(38), Zone(44), Zone(49), Zone(55)}, {"Z44", " 14 levels", "Z38 (38)"}},
      {30, {Zone(35), Zone(45)}, {"Z45", "Z35 (35)"}},
      {30, {Zone(43, "b"), Zone(47, "a")}, {"Z47"}},  // as far from 45, and the first by its key
      {30, {Zone(60)}, {}},
      {30, {Zone(20), Zone(10)}, {"Z20", "will not invent", "Z10"}},
      {30, {{.minLevel = 45, .name = "closed"}}, {}},
  };
  for (const auto& [level, zones, named] : cases) {
    const QzHelpReply272 reply =
        QzHelpDialogue272(Records(), true).Ask("where should I level", {.level = level, .zones = zones});
    EXPECT_EQ(reply.kind, named.empty() ? Kind::Handoff : Kind::Answer);
    // Looks for parts only, so the wording around them may change.
    for (const std::string& part : named) EXPECT_NE(reply.body.find(part), std::string::npos) << reply.body;
  }

  for (const char* told : {"32", "32-es", "32 szintu vagyok", "I am level 32."}) {
    QzHelpDialogue272 helper(Records(), true);
    // No level is given, so the helper has to ask for it. Only after that is a bare "32" a level;
    // without a question before it, it would be taken as a choice.
    EXPECT_EQ(helper.Ask("hol fejlődjek?", {.zones = {Zone(45)}}).kind, Kind::Clarify);
    EXPECT_NE(helper.Ask(told, {.zones = {Zone(45)}}).body.find("At level 32, try Z45"), std::string::npos)
        << told;
  }
}

TEST(HelpDialogue, RefusesRecordsThatItCantStandFor) {
  // Catches InvalidDataError alone, so another exception fails the test instead of passing for a
  // refusal.
  const auto refused = [](std::vector<QzHelpRecord272> records) {
    try {
      QzHelpDialogue272(std::move(records), true);
      return false;
    } catch (const InvalidDataError&) {
      return true;
    }
  };
  EXPECT_TRUE(refused({}));
  EXPECT_TRUE(refused({Record("a", "t", "b", {}, "hu")}));
  EXPECT_TRUE(refused({Record("a", "t", "b"), Record("a", "u", "c")}));
  EXPECT_TRUE(refused({Record("a", " ", "b")}));
  EXPECT_TRUE(refused({Record("a", "t", std::string(24'001, 'b'))}));
  // Records in other languages are left aside before the checks: the same id in Hungarian and
  // empty German fields do no harm.
  EXPECT_FALSE(
      refused({Record("a", "t", "b"), Record("a", "u", "c", {}, "hu"), Record("", "", "", {}, "de")}));
  std::vector<QzHelpRecord272> many;
  // 512 records are taken and the 513th is too many. Titles and bodies may repeat as long as the
  // ids differ.
  for (int i = 0; i < 512; ++i) many.push_back(Record(std::to_string(i), "t", "b"));
  EXPECT_FALSE(refused(many));
  many.push_back(Record("one more", "t", "b"));
  EXPECT_TRUE(refused(many));
}
