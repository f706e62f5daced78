#include "entry/characters.h"

#include <gtest/gtest.h>

#include "companions/practice_session.h"
#include "core/world_load.h"
#include "engine/modules/modules.h"
#include "entry/creation_layout.h"
#include "tests/support/client.h"
#include "tests/support/log_in.h"

namespace {

// A player who has signed in to the practice server.
struct Choosing : Client {
  Choosing() {
    engine.modules.Add("hu.skelna.mobile.ClientNative", std::make_shared<PracticeSession>(engine.clock));
    Seconds(1);
    LogIn(*game.session);
    Seconds(1);
  }
};

TEST(Characters, ANewOneIsMadeAndEntersTheWorld) {
  Choosing player;
  player.Press("Üres hely");
  player.Seconds(0.5);
  player.Press("Nő");
  player.Press("Sámán");
  player.screen.Tap(QzPcEntryLayout::CreateName.Center());
  player.screen.Type("Zsófi");
  player.Press(Key::Return);
  player.Press("ELLENŐRZÉS");
  player.Press("LÉTREHOZÁS");
  ASSERT_TRUE(player.Until([&] { return player.Shows("Belépés a világba"); }));
  EXPECT_TRUE(player.Shows("Zsófi"));
  EXPECT_TRUE(player.Shows("Sámán  ·  Szint: 1"));
  player.Press("Belépés a világba");
  EXPECT_TRUE(player.Until([&] { return player.game.worldLoad->WorldShows(); }));
}

}  // namespace
