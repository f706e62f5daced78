#pragma once
#include <optional>
#include <vector>

#include "inventory/batch_action.h"
#include "ui/confirmation.h"
#include "ui/list.h"

class QzMorvGame;
struct PanelRow;

// Sells, deletes or drops what the player has marked, once it was read and confirmed. Who leaves the window
// stops it.
class BatchActions {
 public:
  explicit BatchActions(QzMorvGame& game) : game(game) {}

  bool MultiAvailable244() const;                        // nothing else is being done with the bags
  void BeginMulti244(QzBatchAction244::Operation kind);  // sells or deletes
  void BeginBatchDrop();

  std::vector<PanelRow> Rows();
  void ReadDocuments();  // the next step
  void Rest();
  void ForgetWorld();

 private:
  bool Protected(const QzItemState& item, QzBatchAction244::Operation kind) const;
  BagsNow Bags() const;

  void Begin(QzBatchAction244 next, std::string_view panel);
  void MultiGUI244();
  void BatchDropGUI();
  void ConfirmButton(const Rect& rect, std::string_view text);
  std::string Hindrance() const;
  std::string_view Leaving(std::string_view stop) const;
  std::string Progress() const;
  void TellEnd() const;
  void Leave();

  QzMorvGame& game;
  std::optional<QzBatchAction244> plan;
  Confirmation<QzBatchAction244> confirmation;
  ScrollList list;
};
