/*
 * Checks the rules of the entry that need no running game: where figures stand and which slot is
 * free, what a planned character may contain and when it may be sent, whether the content has the
 * map where a character waits, and what fingers do to the preview. The groups share no state. Most
 * calls take plain values; the preflight gets its files through a function, so a test can damage a
 * single one.
 */
#include <gtest/gtest.h>

#include <map>

#include "companions/practice_world.h"
#include "engine/base/errors.h"
#include "entry/creation_plan.h"
#include "entry/map_preflight.h"
#include "entry/preview_fingers.h"
#include "entry/selection_layout.h"
#include "session/starter_choices.h"
#include "tests/support/content.h"

namespace {

// ---- The layout

TEST(SelectionLayout, FiguresStandOnTheBackgroundsPodium) {
  // One display has the shape of the 1280 by 720 layout, one is wider and one is taller. The
  // additional room lies evenly on both sides, hence the negative origins: 1600 wide runs from
  // -160 to 1440, still centred on 640.
  for (const Rect& display : {Rect{0, 0, 1280, 720}, {-160, 0, 1600, 720}, {0, -120, 1280, 960}}) {
    const Rect background = QzPcSelectionLayoutV141::Background(display);
    EXPECT_TRUE(background.x <= display.x && background.Right() >= display.Right() &&
                background.y <= display.y && background.Bottom() >= display.Bottom())
        << display.width;
    const Vec2 feet = QzPcSelectionLayoutV141::FootAnchor(display);
    EXPECT_LT(feet.y, display.y + 0.95f * display.height) << display.width;
    const Rect model = QzSelectionLayout225(display).Model(display);
    EXPECT_NEAR(model.Center().x, feet.x, 0.01f);
    // The feet are drawn at 96 % of the model's height, so that line, not the lower edge, has to
    // meet the podium.
    EXPECT_NEAR(model.y + 0.96f * model.height, feet.y, 0.01f);
  }
}

TEST(SelectionLayout, ANewCharacterTakesTheFirstEmptySlot) {
  std::vector<QzCharacterSlot> characters;
  for (const int slot : {0, 2, 1, 3}) {
    // Expected before this slot is added: nothing taken gives 0, {0} gives 1, {0, 2} still gives
    // 1, and {0, 2, 1} gives 3. Gaps are filled first, whatever the order of the list.
    const int expected = slot == 0 ? 0 : slot == 2 ? 1 : slot == 1 ? 1 : 3;
    EXPECT_EQ(QzSelectionLayoutV196::EmptySlot(characters), expected) << slot;
    characters.push_back({.slot = slot});
  }
  EXPECT_EQ(QzSelectionLayoutV196::EmptySlot(characters), -1);
}

// ---- A new character

TEST(CreationPlan, NamesHaveLettersDigitsAndUnderscores) {
  // These are 24 characters but 33 bytes in UTF-8, so the limit has to count characters. One more,
  // as in longest + "3", is refused.
  const std::string longest = "ÁrvíztűrőTükörfúrógép_12";
  for (const std::string& name : {std::string("Zs"), longest})
    EXPECT_TRUE(QzCharacterCreationPlan::ValidateText(name)) << name;
  // The ä exists in Windows-1250 and is refused all the same: a letter has to be more than
  // encodable. The last name breaks off inside a two-byte character.
  for (const std::string& name : {std::string(""), std::string("Z"), longest + "3", std::string("Két Szó"),
                                  std::string("Jean-Luc"), std::string("Bär"), std::string("Lu\xC5")})
    EXPECT_FALSE(QzCharacterCreationPlan::ValidateText(name)) << name;
}

TEST(CreationPlan, EachClassHasAManAndAWoman) {
  // The columns are man and woman, and the two races of a row are four apart. The lower number
  // isn't always the man's: job 1 has 5 for him and 1 for her.
  const int races[4][2] = {{0, 4}, {5, 1}, {2, 6}, {7, 3}};
  for (int job = 0; job < 4; ++job)
    for (const bool female : {false, true})
      EXPECT_EQ(QzCharacterCreationPlan::RaceFor(job, female), races[job][female]);
  EXPECT_EQ(QzCharacterCreationPlan::RaceFor(4, false), -1);
}

TEST(CreationPlan, IsSentOnceAndOnlyForTheListThatWasSeen) {
  // Out of order on purpose: the key sorts by slot, so the same characters give the same key
  // however they are listed. A race that isn't given counts as 0.
  const std::vector<QzCharacterSlot> list{{.slot = 2, .race = 1, .name = "Lili"},
                                          {.slot = 0, .name = "Bence"}};
  QzCharacterCreationPlan plan{.Slot = 1,
                               .Race = 4,
                               .Mount = starterMounts[0],
                               .Body = starterBodies[0],
                               .Hair = starterHairs[0],
                               .Name = "Zs",
                               .nameBytes = {'Z', 's'},
                               .Roster = RosterKey(list)};
  EXPECT_EQ(plan.Roster, "0:Bence:0|2:Lili:1");
  EXPECT_TRUE(plan.Valid());
  // Sending needs the "select" stage, the very list the plan was made for, a free slot and a plan
  // not sent before. The lines below break one of these at a time.
  EXPECT_TRUE(plan.CanSend("select", RosterKey(list), false));
  EXPECT_FALSE(plan.CanSend("creating", RosterKey(list), false));
  EXPECT_FALSE(plan.CanSend("select", RosterKey(list), true)) << "somebody has the slot";
  EXPECT_FALSE(plan.CanSend("select", RosterKey({}), false)) << "the others are gone";
  plan.Sent = true;
  EXPECT_FALSE(plan.CanSend("select", RosterKey(list), false));
  // The bytes are checked apart from Name, which still holds a good "Zs" here.
  plan.nameBytes = {'Z', '/'};
  EXPECT_FALSE(plan.Valid());
}

TEST(CreationPlan, OnlyTheNewAttemptIsRejected) {
  // The baseline is the number of the last attempt before this one. A rejection counts when the
  // attempt is above the baseline and the rejection carries the same number: 3, 4, 4 does, while
  // 3, 4, 3 speaks of the attempt before.
  const auto rejected = [](int baseline, int attempt, int rejection) {
    return QzFirstCharacter235::Rejected(baseline, {.attempt235 = attempt, .rejection235 = rejection});
  };
  EXPECT_TRUE(rejected(3, 4, 4));
  EXPECT_FALSE(rejected(4, 4, 4)) << "an older one";
  EXPECT_FALSE(rejected(3, 4, 3)) << "not answered yet";
  EXPECT_FALSE(rejected(3, 0, 0));
}

// ---- Where a character waits

struct Preflight : testing::Test {
  std::map<std::string, std::string> changed;  // empty: the file is missing

  // Reads the practice content except for the paths in changed, whose bytes are given out instead.
  // An empty entry throws, as a file that can't be read would.
  QzCharacterMapPreflight::Result Inspect(int x, int y) {
    return QzCharacterMapPreflight::Inspect(x, y, [this](const std::string& path) {
      const auto found = changed.find(path);
      if (found == changed.end()) return PracticeFile(path);
      if (found->second.empty()) throw InputOutputError(path);
      return found->second;
    });
  }
};

TEST_F(Preflight, ACharacterEntersWhereTheContentHasItsPlace) {
  const auto village = Inspect(villageX, villageY);
  EXPECT_TRUE(village.CanEnter) << village.Reason;
  EXPECT_EQ(village.Map, "kelvor2_map_a1");
  EXPECT_FALSE(Inspect(-1, 5).CanEnter);
  EXPECT_FALSE(Inspect(5, 5).CanEnter) << "no map is there";
  EXPECT_EQ(Inspect(5, 5).Map, "");
}

TEST_F(Preflight, ADamagedPlaceIsToldApartFromAMissingMap) {
  const std::string map = "world/maps/kelvor2_map_a1/", chunk = map + "chunks/001001/";
  const struct {
    std::string path, bytes, reason;
  } cases[] = {{chunk + "attr.atr", std::string(65541, 'x'), "hiányos vagy sérült"},
               {chunk + "tile.raw", "", "hiányos vagy sérült"},
               {map + "terrain.qzm", PracticeFile(map + "terrain.qzm") + 'x', "hiányzik a Morv-pályacsomag"},
               {"world/maps/index.txt", "", "ellenőrzése nem sikerült"}};
  for (const auto& [path, bytes, reason] : cases) {
    // The whole map is replaced, so each case has one damaged file and the damage doesn't add up.
    changed = {{path, bytes}};
    const auto result = Inspect(villageX, villageY);
    EXPECT_FALSE(result.CanEnter) << path;
    EXPECT_NE(result.Reason.find(reason), std::string::npos) << path << ": " << result.Reason;
  }
}

TEST_F(Preflight, AnUnknownPlaceIsLeftToTheServer) {
  changed["world/maps/index.txt"] = "";
  // Place 0, 0 is let through although the index can't be read, whereas the village with the same
  // index is refused above.
  EXPECT_TRUE(Inspect(0, 0).CanEnter);
}

// ---- Fingers

struct Fingers : testing::Test {
  using Target = PreviewFingers::Target;
  // Remembers the touches between polls, so the order of the Poll calls in a test is part of what
  // it checks.
  PreviewFingers fingers;

  // The left half shows a character, the right one a mount.
  PreviewFingers::Change Poll(std::vector<PreviewFingers::Finger> touches) {
    return fingers.Poll(touches, [](Vec2 point) {
      return point.x < 0 ? Target::None : point.x < 100 ? Target::Character : Target::Mount;
    });
  }
};

TEST_F(Fingers, OneTurnsWhatItWentDownOn) {
  // The finger goes 100 to the right and turns the figure by -45, which is -0.45 for each unit. It
  // ends over the mount but keeps the character it went down on.
  Poll({{.id = 4, .point = {20, 0}, .begins = true}});
  const auto change = Poll({{.id = 4, .point = {120, 0}}});
  EXPECT_EQ(change.target, Target::Character);
  EXPECT_FLOAT_EQ(change.turn, -45);
  EXPECT_FALSE(Poll({{.id = 4, .point = {120, 0}, .lifted = true}}).tapped);
  Poll({{.id = 4, .point = {-5, 0}, .begins = true}});
  EXPECT_EQ(Poll({{.id = 4, .point = {50, 0}}}).target, Target::None) << "it came from elsewhere";
}

TEST_F(Fingers, ATapStaysInItsPlace) {
  // The finger goes out and comes back before it lifts, so what counts is how far it has been, not
  // where it ends: 9 is still a tap, 11 isn't. A cancelled touch is no tap even without moving.
  for (const auto& [way, cancelled, tapped] :
       {std::tuple{9.0f, false, true}, {11.0f, false, false}, {0.0f, true, false}}) {
    Poll({{.point = {150, 0}, .begins = true}});
    Poll({{.point = {150 + way, 0}}});
    const auto change = Poll({{.point = {150, 0}, .lifted = true, .cancelled = cancelled}});
    EXPECT_EQ(change.tapped, tapped) << way;
    EXPECT_EQ(change.target, Target::Mount);
  }
}

TEST_F(Fingers, TwoBringNearerWhatBothAreOn) {
  const auto pinch = [this](float from, float to) {
    return Poll({{.id = 0, .point = {from, 0}}, {.id = 1, .point = {to, 0}}});
  };
  EXPECT_EQ(pinch(40, 60).target, Target::None) << "they have just come";
  // The distance grows from 20 to 40 and gives 0.5. The poll before it only supplied the distance
  // to compare with.
  const auto change = pinch(30, 70);
  EXPECT_EQ(change.target, Target::Character);
  EXPECT_FLOAT_EQ(change.zoom, 0.5f);
  EXPECT_EQ(pinch(30, 130).target, Target::None) << "one on each figure";
  EXPECT_EQ(Poll({{.id = 0, .point = {30, 0}}}).target, Target::None) << "the one that stays doesn't turn it";
}

}  // namespace
