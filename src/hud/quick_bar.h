#pragma once
#include <optional>

#include "ui/panels.h"

class QzMorvGame;
struct QzQuickSlot;

// Of the quick slots' pages.
struct QzDock254 {
  static bool WantsPageSwipe(Vec2 way);  // a finger has gone that way over the slots, in canvas units
  static int NextPage(int page, bool forward);
};

// The quick slots along the lower edge, and the button beside them that offers their pages.
class QuickBar {
 public:
  explicit QuickBar(QzMorvGame& game) : game(game) {}

  void QuickHUD();
  PanelRow Pages();  // "Gyorslap"

  std::optional<int> PlaceAt(Vec2 point) const;
  void Use(int place);  // of the page that shows
  void OpenPages() const;
  void ChoosePage(int page);  // the finger that did it uses no slot
  void DrawContent(const QzQuickSlot& slot, const Rect& rect) const;
  void DrawSlots() const;  // that something is pulled to

 private:
  void DrawSlot(int place, const Rect& rect) const;
  void QuickSkillOverlay(const QzQuickSlot& slot, const Rect& rect) const;
  void QuickItemCount(const QzQuickSlot& slot, const Rect& rect) const;
  void QuickPageButton254() const;
  Rect PageFrame254() const;
  void QuickPageChooser254();

  QzMorvGame& game;
  double quickSwipeBlock = 0;  // s; until then no slot is used
};
