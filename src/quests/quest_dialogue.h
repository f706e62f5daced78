#pragma once
#include <string>

#include "ui/confirmation.h"
#include "ui/overlays.h"
#include "ui/pager.h"

class Conversation;
class QuestLabels;
class QzMorvGame;
struct QzQuestImage;
struct QzQuestPage;

// A page of a conversation, over the world and over what else is open: the story at the left, and at the
// right what the player can answer.
class QuestDialogue {
 public:
  QuestDialogue(QzMorvGame& game, Conversation& talk, QuestLabels& labels)
      : game(game), talk(talk), labels(labels) {}

  OverlayRow Row();
  bool Shows() const;
  void BackQuestV157();  // the phone's back

 private:
  // How the player looks at the page. It begins anew with each.
  struct View {
    int turn = 0;
    Vec2 story{0}, details{0};  // scrolled
    Pages answers{4};
    Reading reading;  // of the answers: whoever taps on chooses none
    std::string written;
    int inspected = 0;  // a thing of the story; 0: none
  };
  void SyncView();
  void Inspect(int item);
  std::optional<SwipeSurface> Swiped(Vec2 point);

  void QuestPagedGUI();
  void QuestShell249() const;
  void DrawUnreadable();
  bool WayOut(const Rect& rect);  // true: it was taken, and the talk is over
  void DrawStory(const QzQuestPage& page);
  float QuestBodyGUI(const QzQuestPage& page, float width, bool draw);
  float DrawThing(const QzQuestImage& thing, float top, float width, bool draw);
  void DrawChoices(const QzQuestPage& page);
  void DrawField();
  void DrawEnd(const QzQuestPage& page);
  void QuestPreviewV157();

  QzMorvGame& game;
  Conversation& talk;
  QuestLabels& labels;
  View view;
};
