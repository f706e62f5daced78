#pragma once
#include <vector>

#include "ui/confirmation.h"
#include "ui/paged_choice.h"

class QzMorvGame;
struct Actor;
struct PanelRow;
struct QzEmotion;

// The page of the character's window with all gestures: those of one's own, and those of two people.
class EmotionJournal {
 public:
  explicit EmotionJournal(QzMorvGame& game) : game(game) {}

  PanelRow Row();
  void ForgetPlayer() { Show(All); }

 private:
  enum Filter { All, Solo, Paired };

  void Show(Filter wanted);
  std::vector<const QzEmotion*> Offered() const;
  const Actor* Partner(const QzEmotion& emotion) const;  // none: nobody is selected, or nobody is needed
  bool Allowed(const QzEmotion& emotion) const;

  void EmotionJournalGUI();
  void DrawFilters();
  const QzEmotion* DrawList();  // that is chosen; none: there is none
  void DrawActions(const QzEmotion& emotion);
  void DrawBinding(const QzEmotion& emotion);
  void Perform(const QzEmotion& emotion);

  QzMorvGame& game;
  Filter filter = All;
  PagedChoice list{6, journalRows};
  int binds = 0;                        // the emotion that the player looks for a quick slot for; 0: none
  int bindPage = 0;                     // of the quick slots
  Reading reading;                      // of them: a second tap was meant for the button before
  double nextEmotionJournalAction = 0;  // s
};
