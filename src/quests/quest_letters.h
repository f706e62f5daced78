#pragma once
#include <optional>
#include <string>
#include <vector>

#include "quests/quest_inbox.h"
#include "ui/overlays.h"
#include "ui/paged_choice.h"

class Conversation;
class QuestLabels;
class QzMorvGame;
struct QzLetter;

// Letters that ask the player for something: the panel "Küldetések", and a banner for each new one.
class QuestLetters {
 public:
  QuestLetters(QzMorvGame& game, Conversation& talk, QuestLabels& labels)
      : game(game), talk(talk), labels(labels) {}

  PanelRow Panel();
  OverlayRow Banner();
  void ReadPreferences();
  void ReadDocuments();  // the newest letters
  void Act();            // each frame in the world
  void ForgetWorld();
  bool Covered235() const;  // the player sees something else than the world

 private:
  std::vector<QzLetter> Told() const;         // that lie there
  std::optional<QzLetter> Announced() const;  // none: no banner shows
  Rect BannerRect235() const;
  void QuestBanner235();
  void QuestLettersPagedGUI();
  void DrawLetter(const QzLetter& letter);
  void OpenQuest(int letter);

  QzMorvGame& game;
  Conversation& talk;
  QuestLabels& labels;
  QzQuestInbox235 inbox;
  int announced = -1;
  bool quiet = false;
  PagedChoice list{6, {{282, 266, 310, 296}, 44, 5, SystemPagerAt({282, 574, 310, 44})}};
};
