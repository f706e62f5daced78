#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/gui/style.h"

class QzMorvGame;

std::string RankTitleV156(int64_t points);
Color RankColorV156(int64_t points);
void RankLabelV156(const Rect& rect, std::string_view text, int size, const Color& color,
                   Anchor anchor = Anchor::MiddleLeft);

// What the player's rank is worth, and how far the next one is.
class RankPage {
 public:
  explicit RankPage(QzMorvGame& game) : game(game) {}

  void Open() { rankNextPreviewV156 = false; }
  void PcRankPageV156();

 private:
  void DrawTabs(bool known, int64_t next);
  void DrawSummary(int64_t points, int64_t next) const;
  void DrawBonuses(int64_t points, int64_t next) const;

  QzMorvGame& game;
  bool rankNextPreviewV156 = false;  // it shows what the next rank gives
};
