#include "development/bonus_sheet.h"

#include <algorithm>

#include "development/rank_page.h"
#include "game/game.h"
#include "hud/rank_titles.h"
#include "session/systems_document.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

constexpr Rect window{270, 100, 740, 520};
constexpr float left = 296, width = 688, lineHeight = 24, firstVip = 380;
constexpr std::string_view panel = "Rang és VIP";
constexpr Color rankGreen{0.3f, 1, 0.45f}, vipGold{1, 0.8f, 0.3f}, vipBlue{0.45f, 0.81f, 1};

constexpr Wording membership[] = {
    {"Globális tárgydropp +1,5%", "Global item drop +1.5%"},
    {"TP +250 000", "HP +250,000"},
    {"Átlagos károk +35% · Készségkárok +35%", "Average damage +35% · Skill damage +35%"},
    {"Szörnyek elleni erő +50%", "Strong against monsters +50%"},
    {"Játékosok elleni védelem +10%", "Defence against players +10%"}};

float DrawRank(int64_t points) {  // where it ends
  RankLabelV156({296, 174, 688, 28}, QzPcRankV156::Title(points, InEnglish()), 19, rankGreen);
  float y = 206;
  const auto bonuses = QzPcRankV156::Bonuses(points);
  for (int i = 0; i < QzPcRankV156::bonuses; ++i) {
    const int64_t value = bonuses[static_cast<size_t>(i)];
    if (value == 0) continue;
    RankLabelV156({left, y, width, lineHeight},
                  Phrase("{}: +{}{}", QzPcRankV156::BonusName(i, InEnglish()), value, i > 0 ? "%" : ""), 14,
                  rankGreen);
    y += lineHeight;
  }
  return y;
}

void DrawVip(const QzAccount267* account, float y) {
  if (!account || !account->vipKnown)
    return Text({left, y, width, 42},
                LL("A VIP-adatot a szerver igazolja vissza.", "Waiting for server-confirmed VIP data."), 14,
                Anchor::MiddleCenter);
  if (!account->vipActive)
    return Text({left, y, width, 42},
                LL("Nincs aktív VIP-tagság ezen a fiókon.", "No active VIP membership on this account."), 14,
                Anchor::MiddleCenter);
  RankLabelV156({left, y, width, 27}, LL("ÖRÖKÖS VIP · AKTÍV", "PERMANENT VIP · ACTIVE"), 18, vipGold);
  for (const Wording& bonus : membership) RankLabelV156({left, y += 27, width, 26}, LL(bonus), 15, vipBlue);
}

void NameBonusesGUI273(const QzMorvGame& game) {
  Frame(window, panel);
  if (UiButtonV158({958, 112, 38, 38}, "×")) return OpenPanel("Karakter");
  const QzActorSnapshot& own = *game.state->main;
  const float end = own.alignmentKnown ? DrawRank(own.alignment) : 0;
  DrawVip(game.systems ? &game.systems->account267 : nullptr, std::max(end + 12, firstVip));
}

}  // namespace

PanelRow BonusSheet(QzMorvGame& game) {
  return {.names = {panel},
          .draw = [&game] { NameBonusesGUI273(game); },
          .ownWindow = true,
          .bounds = [] { return window; },
          .back =
              [] {
                OpenPanel("Karakter");
                return true;
              }};
}
