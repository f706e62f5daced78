/*
 * Draws the character's rank page: the tabs, a summary with the way to the next threshold, and the
 * bonuses of the present or the next rank. PcRankPageV156 reads the points once and passes them on
 * with the next threshold, where a negative value means there is none. The tabs run first, because
 * they settle rankNextPreviewV156, which DrawBonuses then goes by. Until the alignment is known, a
 * waiting text takes the place of summary and bonuses.
 */
#include "development/rank_page.h"

#include "game/game.h"
#include "hud/rank_titles.h"
#include "session/world_document.h"
#include "ui/ui.h"
#include "ui/voyage.h"

namespace {

using Layout = QzPcRankPanelLayoutV156;

constexpr Color caption{1, 0.84f, 0}, active{0.2f, 1, 0.3f}, missing{0.6f, 0.6f, 0.6f},
    note{0.7f, 0.7f, 0.7f}, white{1, 1, 1};

}  // namespace

std::string RankTitleV156(int64_t points) {
  // Points that earn no rank get a text of their own instead of a title.
  return QzRankVisibility::Earned(points) ? QzPcRankV156::Title(points, InEnglish())
                                          : std::string(LL("Nincs megszerzett rang", "No earned rank"));
}

Color RankColorV156(int64_t points) {
  // The palette colour has no alpha of its own, so full opacity is put in the top byte.
  return QzPcRuntimePalette::RawColorOf(0xff000000 | QzPcRankV156::ColorRgb(points));
}

void RankLabelV156(const Rect& rect, std::string_view text, int size, const Color& color, Anchor anchor) {
  gui::Label(rect, text, MallTextV155(size, color, anchor));
}

void RankPage::PcRankPageV156() {
  const QzActorSnapshot& own = *game.state->main;
  // While the alignment is unknown, next is -1 as well, which keeps the preview closed.
  // DrawSummary runs only with a known one, so there a negative next can be read as the highest
  // rank.
  const int64_t points = own.alignment, next = own.alignmentKnown ? QzPcRankV156::Next(points) : -1;
  SystemHeading(Phrase(LL("{} · Rang és bónuszok", "{} · Rank and bonuses"), own.name),
                LL("PC-s rangnév, következő ponthatár és aktív rangbónuszok",
                   "PC rank title, next threshold and active rank bonuses"),
                "character");
  DrawTabs(own.alignmentKnown, next);
  if (!own.alignmentKnown) {
    SystemEmpty(
        LL("Rangadatra várunk…", "Waiting for rank data…"),
        LL("Még nem érkezett meg a karakter rangpontja. Addig nem mutatunk kitalált rangot, haladást vagy "
           "bónuszt.",
           "The character's alignment has not arrived. No rank, progress or bonus is invented."));
  } else {
    DrawSummary(points, next);
    DrawBonuses(points, next);
  }
  CharacterTabsGUI();
}

void RankPage::DrawTabs(bool known, int64_t next) {
  // Has to happen before DrawBonuses, which in a preview looks up the bonuses at next. The flag
  // may have been left on from an earlier frame, when there still was a next rank.
  if (next < 0) rankNextPreviewV156 = false;
  // Leaving skips the other tabs for this frame, so one press cannot also change the preview.
  if (SystemTab(Layout::Back, LL("‹ Tulajdonságok", "‹ Attributes"), false)) return OpenPanel("Karakter");
  if (SystemTab(Layout::Active, LL("Aktív bónuszok", "Active bonuses"), !rankNextPreviewV156, known))
    rankNextPreviewV156 = false;
  if (SystemTab(Layout::Next, LL("Következő rang", "Next rank"), rankNextPreviewV156, next >= 0))
    rankNextPreviewV156 = true;
  RankLabelV156(
      Layout::Points,
      known ? Phrase(LL("{} pont", "{} points"), QzPcRankV156::Format(game.state->main->alignment)) : "—", 14,
      white, Anchor::MiddleRight);
}

void RankPage::DrawSummary(int64_t points, int64_t next) const {
  SystemSection(Layout::Summary);
  const bool top = next < 0;
  // The bar and the line about the next rank take the colour of what is being worked towards; at
  // the top, that of the rank held. The title keeps the present rank's colour either way.
  const Color color = RankColorV156(top ? points : next);
  RankLabelV156({296, 279, 714, 30}, RankTitleV156(points), 23, RankColorV156(points));
  if (top) {
    RankLabelV156({296, 319, 714, 42},
                  LL("Elérted a maximális rangot.", "You have reached the highest rank."), 18, color);
  } else {
    RankLabelV156({296, 313, 714, 30},
                  Phrase(LL("Következő: {}", "Next: {}"), QzPcRankV156::Title(next, InEnglish())), 16, color);
    RankLabelV156({296, 349, 714, 22},
                  Phrase(LL("Ponthatár: {} · Még szükséges: {}", "Threshold: {} · Remaining: {}"),
                         QzPcRankV156::Format(next), QzPcRankV156::Format(QzPcRankV156::Remaining(points))),
                  14, white);
  }
  const Rect& progress = Layout::Progress;
  Fill(progress, QzPcRuntimePalette::ColorOf(0xff202020));
  // Progress is used as a fraction of the bar's width, so 0.25 fills a quarter of it.
  Fill({progress.x, progress.y, progress.width * static_cast<float>(QzPcRankV156::Progress(points)),
        progress.height},
       LinearColor::Seen(color));
}

void RankPage::DrawBonuses(int64_t points, int64_t next) const {
  // The present bonuses are needed in a preview too, to mark what would grow.
  const auto now = QzPcRankV156::Bonuses(points),
             shown = rankNextPreviewV156 ? QzPcRankV156::Bonuses(next) : now;
  RankLabelV156({282, 408, 742, 25},
                rankNextPreviewV156 ? LL("A KÖVETKEZŐ RANG BÓNUSZAI", "NEXT RANK BONUSES")
                                    : LL("AKTÍV RANGBÓNUSZOK", "ACTIVE RANK BONUSES"),
                14, caption);
  for (int i = 0; i < QzPcRankV156::bonuses; ++i) {
    const int64_t value = shown[size_t(i)];
    const Rect r = Layout::Bonus(i);
    SystemSection(r);
    RankLabelV156({r.x + 8, r.y, 252, r.height}, QzPcRankV156::BonusName(i, InEnglish()), 12,
                  value > 0 ? white : missing);
    // The first bonus is a plain number and the others are percentages. If the second rises from
    // 10 to 15, the preview shows "+15% ↑"; unchanged it shows "+15%". Outside a preview, shown
    // equals now, so no arrow appears. Zero or less becomes a dash in the grey of missing bonuses.
    const std::string text = value <= 0 ? std::string("—")
                                        : '+' + QzPcRankV156::Format(value) + (i > 0 ? "%" : "") +
                                              (value > now[size_t(i)] ? " ↑" : "");
    RankLabelV156({r.x + 258, r.y, r.width - 266, r.height}, text, 13, value > 0 ? active : missing,
                  Anchor::MiddleRight);
  }
  RankLabelV156(
      {282, 562, 742, 17},
      rankNextPreviewV156
          ? LL("Előnézet: ezek a bónuszok még nem aktívak.", "Preview: these bonuses are not active yet.")
          : LL("A rang alapbónuszai. Az összesített karakterértékeket a szerver számolja.",
               "Base rank bonuses. Final character totals are calculated by the server."),
      11, note);
}
