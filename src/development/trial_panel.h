#pragma once
#include <memory>
#include <string_view>

#include "assets/lazy_catalogue.h"
#include "development/trial_show.h"
#include "game/server_request.h"
#include "session/trial_questions.h"
#include "ui/confirmation.h"

class QzMorvGame;
class QzTrialStageView;
struct PanelRow;
struct QzSystems;

// The panel "Uriel próbái": a round of five small games, which the server runs and decides.
class TrialPanel {
 public:
  static constexpr std::string_view name = "Uriel próbái";

  explicit TrialPanel(QzMorvGame& game);
  ~TrialPanel();

  PanelRow Row();
  void ReadDocuments();
  void ForgetWorld();
  void ForgetPlayer() { opened = 0; }

 private:
  enum Verb { Start = 1, Answer, Spin, Roll, ChooseCup, ChooseCard };

  const QzTrialState& Told() const;
  double SinceRead() const;  // s
  double Now() const;
  bool Online() const;
  bool Allowed() const;
  void OpenWished();
  void ObserveAnswer();
  void AskStatus();
  void Act(Verb verb, int choice = 0);
  void Button(const Rect& rect, std::string_view caption, Verb verb, int choice = 0, bool allowed = true);

  void TrialGUI();
  void DrawHeader() const;
  void DrawSteps() const;
  void DrawStage(const Rect& area);
  void DrawQuiz();
  const QzTrialQuestion* Question();  // none: nobody knows it
  void DrawWheel();
  void DrawDie();
  void DrawCups();
  void DrawCards();
  void DrawEnd();
  void DrawRewards(float top, float step) const;
  void DrawStart(const Rect& rect);

  QzMorvGame& game;
  LazyCatalogue<QzTrialQuestionList> questions;
  std::unique_ptr<QzTrialStageView> stage;  // while it is looked at
  TrialShow show;

  std::shared_ptr<const QzSystems> read;  // the last document, and when it came
  double readAt = 0;
  int opened = 0;  // the last time that the server wanted it open
  double nextStatus = 0;

  ServerRequest request;
  int before = 0;  // the revision that it was made from
  struct Round {
    int tokens;
    bool operator==(const Round&) const = default;
  };
  Confirmation<Round> start;
  Reading reading;  // of a step: whoever taps on doesn't answer the next riddle
};
