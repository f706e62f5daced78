#pragma once
#include <string>
#include <vector>

#include "actors/race_preview.h"

class Journals;
struct PanelRow;
struct QzJournalDragon;
struct QzJournalDragonItem;

// The panel "Sárkánynevelde": the player's dragons, how the active one grows, and the trial in which others
// are captured.
class DragonNursery {
 public:
  DragonNursery(QzMorvGame& game, Journals& journals);
  PanelRow Row();
  void ForgetWorld();
  void ReleasePreview() { figure.Release(); }

  // Those that the player has, and those that could be captured, by their seals.
  static std::vector<QzJournalDragonItem> DragonChoices(const QzJournalDragon& dragon);

 private:
  std::string DragonName(int seal) const;
  const QzJournalDragon& Told() const;
  void Show(int choice);
  const QzJournalDragonItem& Shown(const std::vector<QzJournalDragonItem>& choices);
  void DragonJournalGUI();
  void DrawViewButton();

  void DrawNursery();
  void DrawChoice(const QzJournalDragonItem& shown, int count);
  void DrawCompanion() const;
  void DrawTasks() const;
  void DrawButtons(const QzJournalDragonItem& shown);

  void DragonCaptureGUI();
  void DrawCaptureChoices(bool allowed);

  QzMorvGame& game;
  Journals& journals;
  RacePreview figure;
  int dragonChoice = 0;  // the shown dragon's place among the choices
  int dragonSeal = 0;    // and its seal, since others come and go; 0: whichever stands there
  bool dragonCapture = false;
};
