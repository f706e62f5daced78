#include "development/character_window.h"

#include "engine/text/utf8.h"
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
  Text({408, 591, 466, 18},
       LL("Koppintás: +1 · Nyomva tartva: gyors pontelosztás", "Tap: +1 · Hold: repeat allocation"), 11,
       Anchor::MiddleCenter);
  PcCharacterTabsV135();
}

void CharacterWindow::DrawIdentity() const {
  const QzActorSnapshot& own = *game.state->main;
  const int race = QzItemActionPolicyV149::CharacterRace(own);
  Classic("portrait:" + std::to_string(race), {408, 115, 64, 64});
  Text({482, 115, 392, 28}, own.name, 20);
  const bool vip = game.systems && game.systems->account267.vipKnown && game.systems->account267.vipActive;
  Text({482, 146, 392, 26}, std::string(SelectionClass(race)) + (vip ? " · VIP" : ""), 14);
  if (UiHitAreaV158({482, 115, 392, 57})) OpenPanel(bonusPanel);
}

void CharacterWindow::DrawExperience(const QzCharacterStats* stats) const {
  const auto value = [](float x, float width, std::string_view caption, const std::string& text) {
    Text({x, 184, width, 22}, caption, 12, Anchor::MiddleCenter);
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
  SkinSmallFrame({408, 244, 466, 30});
  Text({418, 244, 220, 30}, LL("Alaptulajdonságok", "Base attributes"), 15);
  Text({638, 244, 224, 30},
       Phrase(LL("Szabad pont: {}", "Points: {}"), info.ready ? Number(info.statPoints) : std::string("—")),
       14, Anchor::MiddleRight);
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
    Text({408, y, 94, 44}, name, 13);
    PcPanelValueV135({504, y + 5, 72, 34}, Shown(stats, value));
    PcPanelPlusV135(QzPcCharacterLayoutV135::StatPlus(i), !game.offline && allocation.Takes(i), true);
    Text({636, y, 62, 44}, effect, 12);
    PcPanelValueV135({700, y + 5, 174, 34}, strength);
    ++i;
  }
}

void CharacterWindow::DrawSpeeds() const {
  const QzActorSnapshot& own = *game.state->main;
  SkinSmallFrame({408, 480, 466, 64});
  Text({418, 481, 220, 28}, LL("Támadási sebesség", "Attack speed"), 14);
  Text({638, 481, 222, 28}, Number(own.attackSpeed), 14, Anchor::MiddleRight);
  Text({418, 510, 220, 28}, LL("Mozgási sebesség", "Movement speed"), 14);
  Text({638, 510, 222, 28}, Number(own.moveSpeed), 14, Anchor::MiddleRight);
}

// Leads to the rank's page.
void CharacterWindow::PcCharacterRankButtonV156(const Rect& r) const {
  const QzActorSnapshot& own = *game.state->main;
  const int64_t points = own.alignment, next = QzPcRankV156::Next(points);
  SystemSection(r);
  const std::string rank = own.alignmentKnown
                               ? Phrase(LL("Rang: {}", "Rank: {}"), RankTitleV156(points))
                               : std::string(LL("Rangadatokra várunk…", "Waiting for rank data…"));
  const std::string further =
      !own.alignmentKnown
          ? std::string(LL("A rangadatot a szerver küldi.", "The server supplies rank points."))
      : next < 0 ? std::string(LL("Elérted a maximális rangot. ›", "You have reached the highest rank. ›"))
                 : Phrase(LL("Következő: {} · még {} ›", "Next: {} · remaining {} ›"),
                          QzPcRankV156::Title(next, InEnglish()),
                          QzPcRankV156::Format(QzPcRankV156::Remaining(points)));
  RankLabelV156({r.x + 10, r.y + 3, r.width - 20, 23}, rank, 14,
                own.alignmentKnown ? RankColorV156(points) : faded238);
  RankLabelV156({r.x + 10, r.y + 27, r.width - 20, r.height - 29}, further, IsLonger(further, 68) ? 10 : 11,
                faint);
  if (!PanelGestureBlocksClick() && UiHitAreaV158(r)) OpenPanel(rankName);
}
