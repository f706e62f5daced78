/*
 * Checks what a cast asks of the server, what the player is told and when the figure moves for it.
 * Each test hands the client a skills document and then casts, either through the control directly
 * or by touching the skill's button. The request and the animation are separate: a cast calls
 * useSkill, while the figure acts only when a later skills document brings a new cast serial for
 * the world the client is in.
 */
#include <gtest/gtest.h>

#include "actors/actors.h"
#include "control/skill_policy.h"
#include "models/original_model.h"
#include "tests/control/arena.h"

namespace {

// Touches count upwards from the bottom, the canvas downwards from the top: on a canvas 720 high
// this is 611 from the top.
constexpr Vec2 firstSkill{1007, 109};  // pixels from the bottom left, on a screen of the canvas's size

TEST(Casting, SaysWhyNothingComesOfIt) {
  const QzSkills known{.worldEpoch = 7, .castSerial = 2, .castId = 5, .ready = true};
  struct Case {
    const char* what;
    std::function<void(SessionScript&)> script;
    int skill;
    const char* message;
    int asked;  // times that the server was asked to cast
  };
  // Skill 5 needs the ground and skill 4 doesn't, which is why the same refused systemAction stops
  // one and not the other. A count of 0 means the client gave up by itself, 1 that the server was
  // asked, whether or not it agreed.
  const Case cases[] = {
      {"the ground isn't known", [](auto& s) { s.Says("systemAction", false); }, 5,
       "A képesség helyadatai még nem állnak készen. Próbáld újra egy pillanat múlva.", 0},
      {"and needn't be", [](auto& s) { s.Says("systemAction", false); }, 4,
       "Képességváltás elküldve; szerverválaszra várunk.", 1},
      {"the skills are of another world", [](auto& s) { s.Says("skills", QzSkills{.worldEpoch = 6}); }, 5,
       "A képességadatokra várunk. Próbáld újra egy pillanat múlva.", 0},
      {"the server refuses",
       [](auto& s) {
         // The refusal and its reason come from separate calls. Without a reason the client falls
         // back on its own general advice, as the next case shows.
         s.Says("useSkill", false);
         s.Says("actionStatus", "Kevés a mana.");
       },
       5, "Kevés a mana.", 1},
      {"and doesn't say why", [](auto& s) { s.Says("useSkill", false); }, 5,
       "A készség most nem használható: ellenőrizd a célpontot, fegyvert, MP-t és újratöltést.", 1},
  };
  // A new client for each case keeps messages and counted calls from leaking into the next. The
  // script runs after the known skills are told, so it can replace them.
  for (const Case& c : cases) {
    Arena client;
    client.session->Says("skills", known);
    c.script(*client.session);
    client.game.control->casting.Cast(c.skill);
    client.Frames(2);
    EXPECT_EQ(client.game.ui->messageText, c.message) << c.what;
    EXPECT_EQ(client.session->Calls("useSkill"), c.asked) << c.what;
  }
}

// In world 7 the telling changes nothing; in world 8 the player has moved on while the cast was
// under way. The later document still names epoch 7, so only the first figure may act on it.
TEST(Casting, IsSeenThoughTheServerAnswersLateUnlessTheWorldIsAnother) {
  for (const int64_t world : {7, 8}) {
    Arena client;
    client.game.language = "en";
    QzSkills skills{.worldEpoch = 7, .castSerial = 2, .castId = 5, .ready = true};
    client.session->Says("skills", skills);
    client.game.control->casting.Cast(4);
    EXPECT_FALSE(NoticeShows()) << "there is nothing to read";
    client.world.worldEpoch = world;
    client.Tell();
    client.Until([&] { return client.game.WorldShows(); });
    client.Seconds(1);
    const QzMorvOriginalModel& own = *client.game.actors->Own()->model;
    EXPECT_FALSE(own.ActionPlaying());
    // The serial going from 2 to 3 is the news of a cast. A second of waiting before this has
    // shown that the request alone plays nothing.
    skills.castSerial = 3;
    skills.castId = 4;
    client.session->Says("skills", skills);
    client.Seconds(0.5);
    EXPECT_EQ(own.ActionPlaying(), world == 7);
  }
}

// One finger steers while another casts, and neither disturbs the other. The count staying at 1
// after both are lifted shows that holding and releasing the button don't cast again; only the new
// touch makes it 2.
TEST(Casting, SeveralFingersDoSeveralThings) {
  Arena client;
  QzSkills skills{.worldEpoch = 7, .ready = true};
  skills.skills = {{.id = 4, .level = 1, .canUse = true}};
  client.session->Says("skills", skills);
  client.Seconds(0.5);
  client.engine.input.TouchDown(1, stickMiddle);
  client.Frames(1);
  client.engine.input.TouchMove(1, stickMiddle + Vec2(0, 50));
  client.Seconds(0.3);
  client.engine.input.TouchDown(2, firstSkill);
  client.Frames(1);
  EXPECT_EQ(client.session->Calls("useSkill"), 1) << "in the same frame";
  EXPECT_TRUE(client.game.control->Walking());
  client.engine.input.TouchUp(1);
  client.engine.input.TouchUp(2);
  client.Seconds(0.3);
  EXPECT_EQ(client.session->Calls("useSkill"), 1);

  client.engine.input.TouchDown(3, firstSkill);  // the first finger presses buttons of the interface, too
  client.Frames(2);
  client.engine.input.TouchUp(3);
  client.Frames(2);
  EXPECT_EQ(client.session->Calls("useSkill"), 2);
}

TEST(Casting, TellsTheGroundRoundedToTheNearestCentimetre) {
  EXPECT_EQ(QzSkillTerrainPolicy::Encode({}), 0);
  EXPECT_EQ(QzSkillTerrainPolicy::Encode(uint8_t{3}), 1);
  EXPECT_EQ(QzSkillTerrainPolicy::Encode(uint8_t{5}), 2);
}

}  // namespace
