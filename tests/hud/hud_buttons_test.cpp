#include <gtest/gtest.h>

#include "tests/hud/playing.h"

namespace {

TEST(HudButtons, LeadToTheShopOnceItIsBuilt) {
  Playing client;
  std::vector<PanelRow>& panels = client.game.ui->panels.rows;
  std::erase_if(panels, [](const PanelRow& row) { return row.names[0] == "Itemshop"; });
  client.Frames(1);
  EXPECT_FALSE(client.Shows("Bolt"));
  panels.push_back({.names = {"Itemshop"}});
  client.Frames(1);
  client.Press("Bolt");
  EXPECT_EQ(client.game.panel, "Itemshop");
}

}  // namespace
