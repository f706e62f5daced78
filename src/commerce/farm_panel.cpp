/*
 * Draws the list of VIP farms and asks the server to take the player to the one tapped. FarmGUI267
 * looks for the pirate once per pass and gives the result to each DrawFarm, which decides whether
 * its row can be used.
 */
#include "commerce/farm_panel.h"

#include "commerce/service_reach.h"
#include "commerce/vip_account.h"
#include "engine/engine.h"
#include "game/game.h"
#include "session/session.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

constexpr int pirateRace = 20094;
constexpr double casting = 8;  // s

struct Farm {
  std::string_view hungarian, english;
  int id, level;
};
constexpr Farm farms[] = {{"Biológus kutatóvidék", "Biologist Research Grounds", 358, 400},
                          {"VIP farm", "VIP Farm", 359, 450},
                          {"Barátságos sziget", "Friendly Island", 360, 450},
                          {"Kalózok 500-as farmja", "Pirates' Level 500 Farm", 361, 500}};

}  // namespace

PanelRow FarmPanel::Row() {
  return {.names = {VipAccount::FarmPanel267}, .draw = [this] { FarmGUI267(); }, .bounds = AccountWindow};
}

void FarmPanel::FarmGUI267() {
  const Rect window = AccountWindow();
  const float x = window.x + 24, width = window.width - 48;
  Text({x, window.y + 60, width, 76},
       LL("A belépéshez örökös VIP és a megfelelő szint szükséges. A kalóz NPC közeléből indulhatsz.",
          "Permanent VIP and the required level are needed. Start near the pirate NPC."),
       18, Anchor::UpperLeft);
  const int64_t pirate = NearestNpc(*game.state, pirateRace);
  // Rows are 60 high and 72 apart, which leaves gaps of 12: the first starts 150 below the
  // window's top, the second 222.
  for (int i = 0; i < int(std::size(farms)); ++i)
    DrawFarm(i, {x, window.y + 150 + 72 * float(i), width, 60}, pirate);
  if (UiButtonV158({x, window.Bottom() - 76, width, 48},
                   LL("VIP tagság megtekintése", "View VIP membership")))
    account.OpenVip267();
}

void FarmPanel::DrawFarm(int farm, const Rect& row, int64_t pirate) {
  const auto& [hungarian, english, id, level] = farms[farm];
  const double now = game.GetEngine().clock.Now();
  // A pirate of 0 means none is near. The level itself is enough: 450 opens a farm of 450, 449
  // doesn't. The action is sent only after a tap, and only if it was accepted do the 8 s begin,
  // during which all the rows are locked, as they share asksAgainAt.
  if (PagedButton(row, std::string(LL(hungarian, english)) + " · Lv. " + std::to_string(level),
                  !game.offline && pirate != 0 && game.state->level >= level && account.Active() &&
                      now >= asksAgainAt) &&
      game.session->SystemAction("farm_enter267", {LowBits(game.state->worldEpoch), LowBits(pirate), id}))
    asksAgainAt = now + casting;
}
