#pragma once
#include <string_view>
#include <vector>

#include "engine/base/math.h"
#include "game/server_request.h"
#include "inventory/quick_choice.h"
#include "ui/choice_list.h"

class QzMorvGame;
struct Actor;
struct PanelRow;
struct QzEmotion;

// The page of the character's window with all gestures: those of one's own, and those of two people.
class EmotionJournal {
 public:
  explicit EmotionJournal(QzMorvGame& game) : game(game), slot(game) {}

  PanelRow Row();

 private:
  enum Filter { All, Solo, Paired };

  std::vector<const QzEmotion*> Offered() const;
  const Actor* Partner(const QzEmotion& emotion) const;  // none: nobody is selected, or nobody is needed
  bool Allowed(const QzEmotion& emotion) const;

  void EmotionJournalGUI();
  void DrawActions(const QzEmotion& emotion);
  void DrawBinding(const QzEmotion& emotion);
  void Perform(const QzEmotion& emotion);

  QzMorvGame& game;
  Filter filter = All;
  ChoiceList list;
  bool binds = false;  // the player looks for a quick slot
  QuickChoice slot;
  double nextEmotionJournalAction = 0;  // s
};
