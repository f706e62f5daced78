#pragma once
#include <optional>
#include <string>
#include <vector>

#include "inventory/quick_edit.h"
#include "ui/confirmation.h"
#include "ui/pager.h"
#include "ui/panels.h"

class QzMorvGame;
struct QzEmotion;
struct QzItemState;

// Where the player decides what the quick slots hold. Each change is reviewed, sent once and watched.
class QuickDesk {
 public:
  explicit QuickDesk(QzMorvGame& game);
  PanelRow Row();
  void OpenQuickDesk256(int slot);  // of the page that shows
  void ResetQuickDesk256();
  void ForgetPlayer() { place = 0; }

 private:
  enum Tab { Items, Skills, Companions, Emotes };

  void QuickDeskGUI256();
  void DrawPages();
  void DrawTabs();
  void DrawChoices();
  void DrawChoice(const QzQuickSlot& content, const Rect& row);
  void DrawDeskReview256();
  void DrawStatus() const;
  void DrawButtons();
  SwipeSurface Swiped();

  std::vector<QzQuickSlot> Choices() const;  // of the tab, as slots that hold them
  bool CallsCompanion(const QzItemState& item) const;
  std::string NameOf(const QzQuickSlot& content) const;
  std::string DetailOf(const QzQuickSlot& content) const;
  const QzEmotion* Emotion(const QzQuickSlot& content) const;            // none: it isn't known
  bool DrawPicture(const QzQuickSlot& content, const Rect& rect) const;  // false: it has none
  void DrawBound(const QzQuickSlot& content, const Rect& rect) const;
  const QzQuickSlot& Current() const;
  int Index() const;

  void SelectDeskPick256(const QzQuickSlot& content);
  void ResetDeskReview256();
  void CommitDesk256();
  void ObserveDeskSent256();
  bool Blocked() const;
  bool Mutable() const;

  QzMorvGame& game;
  int page = 0, place = 0;
  Tab tab = Items;
  Pages pages{6};                        // of choices
  std::optional<QzQuickSlot> pick;       // type 0: the slot is to be emptied
  std::optional<QzQuickEdit256> review;  // of the pick
  Confirmation<QzQuickEdit256> confirmation;
  ServerRequest::Result change = ServerRequest::Result::Nothing;  // of the last one that was sent from here
  std::string status;
};
