#pragma once
#include <string_view>
#include <vector>

#include "engine/gui/style.h"
#include "ui/list.h"
#include "ui/pager.h"
#include "ui/panels.h"

class HelpGuidance;
class Helper;
class QzMorvGame;
struct HelpLine272;

// Where the parts of the helper's window lie, inside the safe area.
struct QzHelpLayout272 {
  explicit QzHelpLayout272(const Rect& safe);

  Rect Frame, Header, Body, Side, Input, Buttons;
};

// The window "Segíthetek?": the conversation with the helper or the staff, beside it what could be done next,
// and below what the player writes. A button of the HUD opens it.
class HelperPanel {
 public:
  HelperPanel(QzMorvGame& game, Helper& helper, HelpGuidance& guidance);

  PanelRow Row();
  void HelpBadge272();
  void ForgetPlayer() { cases.page = 0; }

 private:
  QzHelpLayout272 Layout() const;
  void Leave();

  void HelpGUI272();
  void DrawFailure() const;
  void DrawHeader(const Rect& header);
  void HelpMessages272(const Rect& viewport);
  void MeasureLines(float width);
  void DrawInput(const QzHelpLayout272& at);
  void DrawStatus(const Rect& rect);
  void DrawReview(const Rect& frame);

  void HelpSide272(const Rect& side);
  void DrawCases(const Rect& inner);
  void DrawChoices(const Rect& inner);
  void DrawSource(const Rect& inner);
  void DrawNpc(const Rect& viewport);
  void DrawSamples(const Rect& inner);

  QzMorvGame& game;
  Helper& helper;
  HelpGuidance& guidance;

  ScrollList conversation;
  std::vector<float> heights;  // of the lines' texts
  int measured = -1;           // which lines these are
  float measuredWidth = 0;
  Vec2 helpSideScroll272{0}, helpReviewScroll272{0};
  Pages cases{};
};
