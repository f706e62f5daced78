/*
 * Checks that the session documents survive writing, reading and damage. Fill walks a document's
 * type description and puts random values into its memory, WriteRecord turns that into text, and
 * ReadRecord has to give the same text back. The same generator then feeds worlds to the bridge,
 * which must keep its rules whatever it is told. The other tests use fixed numbers to pin how
 * large values and season parts are changed on reading. The seeds are constants, so a failing
 * round comes back on the next run with the same round count.
 */
#include <gtest/gtest.h>

#include <cstdlib>
#include <random>

#include "engine/base/errors.h"
#include "engine/json/record.h"
#include "session/chat_document.h"
#include "session/emotions_document.h"
#include "session/letters_document.h"
#include "session/offline_shop_document.h"
#include "session/party_document.h"
#include "session/quest_document.h"
#include "session/quick_slots_document.h"
#include "session/read_panel.h"
#include "session/season_policy.h"
#include "session/shop_document.h"
#include "session/skills_document.h"
#include "session/systems_document.h"
#include "session/trial_questions.h"
#include "tests/session/scripted_session.h"
#include "tests/support/damaged_json.h"

namespace {

using Dice = std::mt19937;

// QZ_FUZZ_ROUNDS=300000 looks longer than each build wants to wait.
int Rounds() {
  // Text that isn't a number becomes 0 through atoi; then no round runs, and
  // NeverLeaveABrokenWorld fails because it accepted nothing.
  const char* asked = std::getenv("QZ_FUZZ_ROUNDS");
  return asked ? std::atoi(asked) : 2000;
}

template <class Number>
void FillNumber(std::byte* value, Dice& random) {
  // It takes lowest() and not min(), since for float and double min() is the smallest positive
  // number. For unsigned types lowest() is simply 0.
  const Number choices[] = {0, 1, 7, std::numeric_limits<Number>::max(),
                            std::numeric_limits<Number>::lowest()};
  *reinterpret_cast<Number*>(value) = choices[random() % std::size(choices)];
}

// Any value that the type can hold.
void Fill(const JsonType& type, std::byte* value, Dice& random) {
  using Kind = JsonType::Kind;
  // The cast in each case relies on the kind naming the C++ type that really lies at this address.
  // The value must already be constructed, as strings and vectors are assigned to.
  switch (type.kind) {
    case Kind::Bool:
      *reinterpret_cast<bool*>(value) = random() % 2;
      break;
    case Kind::Int32:
      FillNumber<int32_t>(value, random);
      break;
    case Kind::Uint32:
      FillNumber<uint32_t>(value, random);
      break;
    case Kind::Int64:
      FillNumber<int64_t>(value, random);
      break;
    case Kind::Uint64:
      FillNumber<uint64_t>(value, random);
      break;
    case Kind::Float:
      FillNumber<float>(value, random);
      break;
    case Kind::Double:
      FillNumber<double>(value, random);
      break;
    // One text has multi-byte letters, quotes and a line break that must survive escaping; the
    // other is the stage that NeverLeaveABrokenWorld needs, or no random world could be accepted
    // there.
    case Kind::Text:
      *reinterpret_cast<std::string*>(value) = random() % 2 ? "Őrző \"1\"\n" : "playing";
      break;
    case Kind::Record:
      for (const JsonMember& member : type.members) Fill(*member.type, value + member.offset, random);
      break;
    case Kind::BoolList:
      reinterpret_cast<std::vector<bool>*>(value)->assign(random() % 5, true);
      break;
    // Nothing is drawn for an array, so it keeps what it held after construction.
    case Kind::Array:
      break;
    case Kind::List:
    case Kind::Optional:
      // A list gets 0 to 2 elements, an optional 0 or 1. The count is drawn once, before the loop,
      // and add supplies the storage that the nested call fills.
      for (auto count = random() % (type.kind == Kind::List ? 3 : 2); count > 0; --count)
        Fill(*type.element, static_cast<std::byte*>(type.add(value)), random);
  }
}

template <class Document>
std::string RandomDocument(Dice& random) {
  Document document;
  Fill(JsonTypeOf<Document>::type, reinterpret_cast<std::byte*>(&document), random);
  return WriteRecord(document);
}

// What is written reads as the same; what is damaged is read or refused.
template <class Document>
void Examine(Dice& random, int rounds) {
  for (int round = 0; round < rounds; ++round) {
    std::string text = RandomDocument<Document>(random);
    const auto document = ReadRecord<Document>(text);
    ASSERT_TRUE(document);
    // Comparing the texts covers each written member without needing an operator== on the
    // documents. It has to come before Damage, which changes the text in place.
    ASSERT_EQ(WriteRecord(*document), text);
    Damage(text, random);
    // The result doesn't matter here: damage may leave a readable text. Another exception than
    // FormatError leaves this function and fails the test.
    try {
      ReadRecord<Document>(text);
    } catch (const FormatError&) {
    }
  }
}

}  // namespace

TEST(Documents, SurviveWritingAndDamage) {
  // One generator runs through all the types, so adding or moving a line below changes the data of
  // the types after it.
  Dice random(105);
  // Sixteen types share the work, so each gets a tenth of the rounds: 200 by default.
  const int rounds = Rounds() / 10;
  Examine<QzSystems>(random, rounds);
  Examine<QzInventory>(random, rounds);
  Examine<QzSkills>(random, rounds);
  Examine<QzShop>(random, rounds);
  Examine<QzQuest>(random, rounds);
  Examine<QzQuestPage>(random, rounds);
  Examine<QzChat>(random, rounds);
  Examine<QzPartySnapshot>(random, rounds);
  Examine<QzLetters>(random, rounds);
  Examine<QzEmotions>(random, rounds);
  Examine<QzOfflineSnapshot>(random, rounds);
  Examine<QzShopWorld197>(random, rounds);
  Examine<QzQuickSnapshot>(random, rounds);
  Examine<QzMovementWindow>(random, rounds);
  Examine<QzMoveReceipt>(random, rounds);
  Examine<QzTrialQuestionList>(random, rounds);
}

TEST(Documents, TellNothingThatCantBeAddedUp) {
  const auto bags = ReadPanel<QzInventory>(
      R"({"items":[{"vnum":19,"count":9223372036854775807,"attributes":[{"value":-9223372036854775808}]}]})");
  // Ids and amounts are treated differently: vnum stays 19, while the count is cut down to
  // greatestTold and the attribute's value is raised to -greatestTold.
  EXPECT_EQ(bags->items[0].vnum, 19);
  EXPECT_EQ(bags->items[0].count, greatestTold);
  EXPECT_EQ(bags->items[0].attributes[0].value, -greatestTold);
  const auto world = ReadDocument<QzWorldSnapshot>(
      R"({"gold":9007199254740993,"pendingTargetVid":9007199254740993,"gatherEvents222":[{"to":9007199254740993}]})");
  // 9007199254740993 is one more than greatestTold. Gold is cut to the limit, but an id must stay
  // exact, or two things could get the same one.
  EXPECT_EQ(world->gold, greatestTold);
  EXPECT_EQ(world->pendingTargetVid, greatestTold + 1) << "it tells things apart";
  EXPECT_EQ(world->gatherEvents222[0].to, greatestTold + 1);
}

// The bridge holds only documents that obey its rules, whatever the module tells.
TEST(Documents, NameTheSeasonsClothesInFull) {
  // The number sent goes into all three parts; body and weapon are what the first two become, and
  // the third stays. Rows lie on both sides of a range's edge: as a weapon 64429 stays, but 64430
  // becomes 985020, which is 920590 more.
  const struct {
    int sent, body, weapon;
  } looks[] = {{64429, 64429, 64429},  {64430, 64430, 985020}, {64457, 64457, 985047}, {64458, 64458, 64458},
               {64460, 64460, 985050}, {64467, 64467, 985057}, {64468, 64468, 64468},  {64470, 985060, 64470},
               {64471, 985061, 64471}, {64479, 64479, 64479},  {64480, 985070, 64480}, {64481, 64481, 64481},
               {64494, 985084, 64494}, {64496, 64496, 64496}};
  for (const auto& [sent, body, weapon] : looks) {
    QzActorSnapshot actor{.parts = {sent, sent, sent}};
    // Decoding twice must give the same as once, so a part that already has its full number may
    // not be shifted again.
    for (int i = 0; i < 2; ++i) DecodeSeasonParts259(actor);
    EXPECT_EQ(actor.parts, (std::vector{body, weapon, sent}));
  }
}

TEST(Documents, NeverLeaveABrokenWorld) {
  ScriptedSession session;
  Dice random(102);
  int accepted = 0;
  for (int round = 0; round < Rounds(); ++round) {
    std::string text = RandomDocument<QzWorldSnapshot>(random);
    // Odd rounds are damaged. Even rounds stay well formed, so there the refusals come from the
    // bridge's rules rather than from parsing.
    if (round % 2) Damage(text, random);
    const uint64_t sequence = session.bridge.SnapshotSequence();
    const bool taken = session.bridge.TryAcceptWorldSnapshot(text);
    // taken counts as 0 or 1: a refused world must not move the sequence.
    EXPECT_EQ(session.bridge.SnapshotSequence(), sequence + taken);
    if (!taken) continue;
    ++accepted;
    const QzWorldSnapshot& world = *session.bridge.WorldSnapshot();
    ASSERT_EQ(world.stage, "playing");
    // As a float 2147483647 rounds up to 2147483648, so this demands a position strictly below
    // 2^31.
    ASSERT_TRUE(!world.testOnly && world.main && world.main->id > 0 &&
                std::abs(world.main->x) < 2147483647.0f);
  }
  // Without this the test would also pass if the bridge refused everything.
  EXPECT_GT(accepted, 0);
}
