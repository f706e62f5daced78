#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "session/reviewed_system_action.h"
#include "ui/confirmation.h"

class Journals;
class QzMorvGame;
struct PanelRow;

enum class Journal { Gift, Dragon, Yonah };

// Whatever changes something in a journal is confirmed here, and sent once. The panel then tells what the
// server makes of it.
class JournalReview {
 public:
  JournalReview(QzMorvGame& game, Journals& journals) : game(game), journals(journals) {}

  // `more`: what the action needs beside the world's epoch and the journal's serial.
  void Prepare(Journal of, std::string action, std::vector<int32_t> more, std::string description);
  bool Pending() const { return plan.has_value(); }
  void Drop() {
    plan.reset();
    confirmation.Forget();
  }
  PanelRow Row();

 private:
  std::optional<std::string> JournalKey() const;  // of all that a plan depends on; none: nobody knows
  bool CanSend() const;
  std::string_view StateText() const;
  void Send();
  void JournalReviewGUI();

  QzMorvGame& game;
  Journals& journals;
  Journal journal = Journal::Dragon;  // that the plan belongs to
  std::optional<QzReviewedSystemAction> plan;
  Confirmation<std::string> confirmation;  // of its description
};
