#pragma once
#include <string_view>

#include "ui/confirmation.h"

class Journals;
class QzMorvGame;
struct PanelRow;
struct QzActorSnapshot;
struct QzJournalYonah;

// The panel "Yonah precizitása": five pages to read, and questions about them. Yonah herself judges.
class YonahLessons {
 public:
  YonahLessons(QzMorvGame& game, Journals& journals) : game(game), journals(journals) {}
  PanelRow Row();

 private:
  const QzJournalYonah& Told() const;
  const QzActorSnapshot* Near() const;  // Yonah; none: she isn't
  void YonahGUI();
  void DrawInvitation();
  void DrawPage();
  void DrawQuestion();
  void DrawWarning();
  void DrawEnd();
  void YonahButton(int step, std::string_view text, float x, float top, bool read = true);

  QzMorvGame& game;
  Journals& journals;
  Reading reading;  // of a question: whoever taps on doesn't answer the next one
};
