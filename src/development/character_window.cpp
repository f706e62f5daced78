#include "development/character_window.h"

#include "entry/character_selection.h"
#include "game/game.h"
#include "hud/rank_titles.h"
#include "inventory/item_rules.h"
#include "session/systems_document.h"
#include "session/world_document.h"
#include "ui/character_layout.h"
#include "ui/system_window.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view panel = "Karakter", rankName = "Rang", bonusPanel = "Rang és VIP";
constexpr Color faint{0.82f, 0.83f, 0.77f};

std::string Shown(const QzCharacterStats* stats, int64_t QzCharacterStats::*value) {
  return stats ? Number(stats->*value) : "—";
}

}  // namespace

PanelRow CharacterWindow::Row() {
  return {.names = {panel, rankName},
          .draw =
              [this] {
                if (characterRankDetails)
                  rank.PcRankPageV156();
                else
                  PcCharacterStatsGUIV135();
              },
          .bounds =
              [this] {
                return characterRankDetails ? QzSystemWindowLayout::Frame : QzPcCharacterLayoutV135::Frame;
              },
          .opened =
              [this](std::string_view requested) {
                characterRankDetails = requested == rankName;
                rank.Open();
              },
          .context = [this] { return std::string(characterRankDetails ? rankName : panel); }};
}

bool CharacterWindow::ShowsStats() const { return game.panel == panel && !characterRankDetails; }

void CharacterWindow::PcCharacterStatsGUIV135() {
  const QzCharacterInfo& info = game.state->character;
  const QzCharacterStats* stats = info.ready ? &info.stats : nullptr;
  DrawIdentity();
  DrawExperience(stats);
  DrawStats(stats);
  DrawSpeeds();
  PcCharacterRankButtonV156({408, 548, 466, 42});
  Text({408, 590, 466, 20},
       LL("Koppintás: +1 · Nyomva tartva: gyors pontelosztás", "Tap: +1 · Hold: repeat allocation"), 14,
       Anchor::MiddleCenter);
  PcCharacterTabsV135();
}

void CharacterWindow::DrawIdentity() const {
  const QzActorSnapshot& own = *game.state->main;
  const int race = QzItemActionPolicyV149::CharacterRace(own);
  Classic("portrait:" + std::to_string(race), {408, 115, 64, 64});
  Text({482, 115, 392, 30}, own.name, 22);
  const bool vip = game.systems && game.systems->account267.vipKnown && game.systems->account267.vipActive;
  Text({482, 146, 392, 28}, std::string(SelectionClass(race)) + (vip ? " · VIP" : ""), 17);
  if (UiHitAreaV158({482, 115, 392, 57})) OpenPanel(bonusPanel);
}

void CharacterWindow::DrawExperience(const QzCharacterStats* stats) const {
  const auto value = [](float x, float width, std::string_view caption, const std::string& text) {
    Text({x, 182, width, 24}, caption, 16, Anchor::MiddleCenter);
    PcPanelValueV135({x, 207, width, 30}, text);
  };
  value(408, 88, LL("Szint", "Level"), Number(game.state->level));
  value(502, 177, "EXP", Shown(stats, &QzCharacterStats::exp));
  value(686, 188, LL("Következő szint", "Next level"),
        stats ? Number(std::max<int64_t>(0, stats->nextExp - stats->exp)) : "—");
}

void CharacterWindow::DrawStats(const QzCharacterStats* stats) const {
  const QzActorSnapshot& own = *game.state->main;
  const QzCharacterInfo& info = game.state->character;
  SkinSmallFrame({408, 244, 466, 32});
  Text({418, 244, 220, 32}, LL("Alaptulajdonságok", "Base attributes"), 17);
  Text({638, 244, 224, 32},
       Phrase(LL("Szabad pont: {}", "Points: {}"), info.ready ? Number(info.statPoints) : std::string("—")),
       17, Anchor::MiddleRight);
  const struct {
    std::string_view name;
    int64_t QzCharacterStats::*value;
    std::string_view effect;
    std::string strength;
  } rows[] = {{LL("Életerő", "Vitality"), &QzCharacterStats::vitality, LL("TP", "HP"),
               Phrase("{} / {}", own.hp, own.maxHp)},
              {LL("Intelligencia", "Intelligence"), &QzCharacterStats::intelligence, "MP",
               Phrase("{} / {}", own.mp, own.maxMp)},
              {LL("Erő", "Strength"), &QzCharacterStats::strength, LL("Támadás", "Attack"),
               stats ? Phrase("{}–{}", stats->attackMin, stats->attackMax) : "—"},
              {LL("Ügyesség", "Dexterity"), &QzCharacterStats::dexterity, LL("Védelem", "Defense"),
               Shown(stats, &QzCharacterStats::defense)}};
  for (int i = 0; const auto& [name, value, effect, strength] : rows) {
    const float y = 282 + 48 * static_cast<float>(i);
    Text({408, y, 98, 44}, name, 16);
    PcPanelValueV135({508, y + 5, 68, 34}, Shown(stats, value));
    PcPanelPlusV135(QzPcCharacterLayoutV135::StatPlus(i), !game.offline && allocation.Takes(i), true);
    Text({634, y, 70, 44}, effect, 16);
    PcPanelValueV135({706, y + 5, 168, 34}, strength);
    ++i;
  }
}

void CharacterWindow::DrawSpeeds() const {
  const QzActorSnapshot& own = *game.state->main;
  SkinSmallFrame({408, 478, 466, 66});
  const auto line = [](float y, std::string_view name, int speed) {
    Text({418, y, 260, 30}, name, 16);
    Text({678, y, 182, 30}, Number(speed), 17, Anchor::MiddleRight);
  };
  line(481, LL("Támadási sebesség", "Attack speed"), own.attackSpeed);
  line(511, LL("Mozgási sebesség", "Movement speed"), own.moveSpeed);
}

// Leads to the rank's page.
void CharacterWindow::PcCharacterRankButtonV156(const Rect& r) const {
  const QzActorSnapshot& own = *game.state->main;
  const int64_t points = own.alignment, next = QzPcRankV156::Next(points);
  SystemSection(r);
  const auto line = [&r](float y, std::string_view text, int size, const Color& color) {
    const Rect place{r.x + 10, y, r.width - 20, 21};
    RankLabelV156(place, text, FittingSize(text, place.width, size), color, Anchor::MiddleLeft);
  };
  if (!own.alignmentKnown) {
    line(r.y + 1, LL("Rangadatokra várunk…", "Waiting for rank data…"), 16, faded238);
    line(r.y + 20, LL("A rangadatot a szerver küldi.", "The server supplies rank points."), 15, faint);
  } else {
    line(r.y + 1, Phrase(LL("Rang: {}", "Rank: {}"), RankTitleV156(points)), 16, RankColorV156(points));
    line(r.y + 20,
         next < 0 ? std::string(LL("Elérted a maximális rangot. ›", "You have reached the highest rank. ›"))
                  : Phrase(LL("Következő: {} · még {} ›", "Next: {} · remaining {} ›"),
                           QzPcRankV156::Title(next, InEnglish()),
                           QzPcRankV156::Format(QzPcRankV156::Remaining(points))),
         15, faint);
  }
  if (!PanelGestureBlocksClick() && UiHitAreaV158(r)) OpenPanel(rankName);
}
