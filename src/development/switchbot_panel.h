/*
 * Declares the main panel, which owns the `Switchbot` and lends it to the side panels, so that
 * they all edit the same goals and selection.
 */
#pragma once
#include <vector>

#include "development/switchbot.h"
#include "development/switchbot_choices.h"
#include "development/switchbot_profiles.h"
#include "ui/confirmation.h"

class QzMorvGame;
struct PanelRow;

// The bonus switcher's panels. The main one shows its five slots and what the chosen one looks for.
class SwitchbotPanel {
 public:
  explicit SwitchbotPanel(QzMorvGame& game);
  std::vector<PanelRow> Rows();
  void ReadDocuments() { bot.ReadDocuments(); }
  void ForgetPlayer();

 private:
  void SwitchbotGUI();
  void DrawSlots(const SwitchView& view);
  void DrawSlot(const QzSwitchSlot* slot, int number);
  void DrawGoals(const SwitchView& view);
  void DrawGoal(const SwitchView& view, int row);
  void DrawBonuses(const Rect& rect, const Switchbot::Goal& goal, const QzAttribute& bonus) const;
  void DrawValue(const Rect& rect, size_t entry, bool editable);
  void DrawRequests(const SwitchView& view);
  void DrawStart(bool allowed);

  QzMorvGame& game;
  // Must stay ahead of `choices` and `profiles`: they take a reference to it when constructed, and
  // members are built in the order of their declaration and destroyed in reverse.
  Switchbot bot;
  SwitchbotChoices choices;
  SwitchbotProfiles profiles;
  Confirmation<SwitchTargets> confirmation;
};
