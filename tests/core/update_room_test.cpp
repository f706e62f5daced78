/*
 * Tries the choices a player has on the update screen: going on with the old version, asking for
 * the patch, and opening the download page when the content is missing.
 */
#include <gtest/gtest.h>

#include "engine/device/device.h"
#include "tests/support/client.h"

namespace {

// The step has no length, so the offer stands until a test plays something else.
const std::vector<UpdateScript::Step> offer{
    {{.state = "program-optional", .later248 = true, .sourceCanInstall237 = true}}};

TEST(UpdateRoom, ThePlayerMayGoOnWithTheOldVersion) {
  Client client(offer);
  client.updates->On("later248", [&](PhoneObject) {
    // The module answers the choice by moving on to "bundled", and it is this state that lets the
    // game open.
    client.updates->Play({{{.state = "bundled"}}});
    return true;
  });
  client.Seconds(0.5);
  client.Press("Most játszom");
  client.Seconds(1);
  EXPECT_TRUE(client.game.gameBootReady);
}

TEST(UpdateRoom, ARefusedChoiceAsksForPatience) {
  Client client(offer, {.language = "en"});
  bool willing = false;
  // Reads willing at each call, so the same button is refused first and accepted later.
  client.updates->On("choose248", [&](PhoneObject) { return willing; });
  client.Seconds(0.5);
  client.Press("Download the patch");
  client.Frames(1);
  EXPECT_TRUE(client.Shows("Please try again in a moment."));
  willing = true;
  client.Press("Download the patch");
  client.Frames(1);
  EXPECT_FALSE(client.Shows("Please try again in a moment."));
}

TEST(UpdateRoom, WithoutContentOnlyTheDownloadPageHelps) {
  Client client({{{.state = "error", .error = "BOOT_ASSETS"}}});
  client.Seconds(0.5);
  // Trying again wouldn't help here, so that button mustn't be offered at all.
  EXPECT_EQ(client.screen.FindControl("Újrapróbálom"), nullptr);
  client.Press("Hivatalos letöltés");
  EXPECT_EQ(client.engine.device.OpenedAddresses().size(), 1u);
}

}  // namespace
