/*
 * Starts the whole client and checks what its initialization leaves behind: camera, sun,
 * catalogues, stored settings and launch flags. Most tests let it run for a second, in which the
 * game initializes itself; one calls InitializeGame directly to see it throw. Several change what
 * the practice phone's modules answer, which has to happen before the game asks them. A failed try
 * must leave nothing that disturbs the next.
 */
#include <gtest/gtest.h>

#include "assets/catalogues.h"
#include "assets/essentials.h"
#include "companions/practice_phone.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/device/preferences.h"
#include "engine/modules/local_module.h"
#include "engine/render/camera.h"
#include "engine/render/light.h"
#include "engine/scene/scene.h"
#include "engine/sound/audio_listener.h"
#include "entry/entry.h"
#include "entry/login_fields.h"
#include "platform/platform.h"
#include "session/session.h"
#include "tests/engine/device/scratch_folder.h"
#include "tests/support/client.h"
#include "tools/content_maker/content_folder.h"

namespace {

TEST(Initialize, MakesTheCameraAndTheSunThatTheSceneLacks) {
  Client client;
  client.Seconds(1);
  ASSERT_TRUE(client.game.gameBootReady);
  EXPECT_EQ(client.game.view->GetNode().name, "Qz játékkamera");
  const auto* ears = client.game.view->GetNode().Find<AudioListener>();
  ASSERT_TRUE(ears);
  EXPECT_TRUE(ears->mirrored);  // else what is seen on the left is heard on the right
  EXPECT_EQ(client.game.worldSun->GetNode().name, "Napfény");
}

TEST(Initialize, KeepsTheCameraAndTheSunOfTheScene) {
  Client client;
  auto& camera = client.engine.scene.AddNode("Own camera").Add<Camera>();
  auto& sun = client.engine.scene.AddNode("Own sun").Add<DirectionalLight>();
  client.Seconds(1);
  // The scene's own camera and sun are taken over rather than replaced, but they are still
  // adjusted: the near distance is set, and the sun gets each layer except bit 30, the one bit
  // missing in 0xBFFFFFFF.
  EXPECT_EQ(client.game.view.Get(), &camera);
  EXPECT_EQ(client.game.worldSun.Get(), &sun);
  EXPECT_EQ(camera.nearest, 0.15f);
  EXPECT_EQ(sun.layers, 0xBFFFFFFF);
}

TEST(Initialize, CanBeTriedAgain) {
  Client client({{{.state = "bundled", .later248 = true}}});
  LogCapture log;
  const auto texts =
      std::dynamic_pointer_cast<LocalModule>(client.engine.modules.Find("hu.skelna.mobile.MorvAssetsNative"));
  // Always 16 bytes, however long the text is, so the check of the encoder fails and the start
  // stops with InvalidDataError. The second version below returns as many bytes as it was given.
  texts->On("encode1250", [](std::string_view) { return std::vector<uint8_t>(16); });
  client.Seconds(1);
  EXPECT_TRUE(client.Shows("BOOT_ASSETS"));
  EXPECT_TRUE(log.Has("QZ_MORV_BOOT_FAILED InvalidDataError"));
  // Kept to show that the second try goes on with the same session. Two empty handles would be
  // equal as well, so the test also asks at the end whether it still holds one.
  const Handle<QzMorvSessionBridge> session = client.game.session;

  texts->On("encode1250", [](std::string_view text) { return std::vector<uint8_t>(text.size()); });
  client.updates->On("later248", [](PhoneObject) { return true; });
  client.Press("Most játszom");
  client.Seconds(1);
  EXPECT_TRUE(client.game.gameBootReady);
  EXPECT_EQ(client.game.session, session);
  EXPECT_TRUE(session);
}

TEST(Initialize, NeedsEachCatalogue) {
  Client client;
  client.Seconds(1);
  const size_t actors = client.game.catalogues->actorPaths.size(),
               shapes = client.game.catalogues->shapes.size();
  for (const char* file : {"ui/classic/catalog.tsv", "actors/catalog-v061.txt", "items/icons-v069.tsv"}) {
    // A folder for each round, removed at its end, so that one catalogue at a time is empty and
    // the other two are intact.
    const ScratchFolder downloaded;  // goes before what came with the application
    ContentFolder(downloaded / "").Write(file, "");
    // Holds a reference to this round's folder. It has to be replaced before the game asks again
    // after the round, which the next round does, and after the last one the line below the loop.
    client.updates->On("activeRoot", [&] { return downloaded / ""; });
    EXPECT_THROW(client.game.InitializeGame(), InvalidOperationError) << file;
  }
  client.updates->On("activeRoot", [] { return std::string(); });
  client.game.InitializeGame();
  EXPECT_EQ(client.game.catalogues->actorPaths.size(), actors);
  // Entries left over from the three failed tries would make the catalogues larger than they were
  // at first.
  EXPECT_EQ(client.game.catalogues->shapes.size(), shapes) << "each try begins anew";
  EXPECT_EQ(client.game.essentials->essentialsStatus272, "verified");
}

TEST(Initialize, ReadsWhatWasStored) {
  Client client({{{.state = "bundled"}}}, {.language = "EN"});
  // Has to be stored before the first frame runs, since the sign-in fields are filled during the
  // start.
  client.engine.preferences.SetText("QzLoginAccount", "Vándor");
  client.Seconds(1);
  // The comparison minds upper and lower case, so "EN" falls back to Hungarian.
  EXPECT_EQ(client.game.language, "hu") << "only \"en\" is English";
  EXPECT_EQ(client.game.entry->fields->account, "Vándor");
}

TEST(Initialize, LaunchFlagsBringEachOtherAlong) {
  struct Case {
    std::vector<std::string> extras;
    bool appearance, graphics, interaction, offline;
  };
  // The graphics probe switches the appearance probe on as well. The interaction probe counts only
  // together with the offline one, while offline stands on its own.
  const Case cases[] = {
      {{}, false, false, false, false},
      {{"qzGraphicsProbe"}, true, true, false, false},
      {{"qzInteractionProbe"}, false, false, false, false},
      {{"qzOfflineProbe"}, false, false, false, true},
      {{"qzInteractionProbe", "qzOfflineProbe"}, false, false, true, true},
  };
  for (const Case& c : cases) {
    Engine engine({.draw = false});
    PracticePhone{c.extras}.AddTo(engine);
    const LaunchFlags flags = LaunchFlags::Read(engine.modules);
    SCOPED_TRACE(c.extras.empty() ? "none" : c.extras.front());
    EXPECT_EQ(flags.appearanceProbe, c.appearance);
    EXPECT_EQ(flags.graphicsProbe, c.graphics);
    EXPECT_EQ(flags.interactionProbe, c.interaction);
    EXPECT_EQ(flags.offline, c.offline);
  }
}

}  // namespace
