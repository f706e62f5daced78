#pragma once
#include <optional>

#include "inventory/batch_action.h"
#include "ui/confirmation.h"
#include "ui/list.h"

class QzMorvGame;
struct PanelRow;

// Sells, deletes or drops what the player has marked, once it was read and confirmed.
class BatchActions {
 public:
  explicit BatchActions(QzMorvGame& game) : game(game) {}

  bool MultiAvailable244() const;  // nothing else is being done with the bags
  void BeginMulti244(QzBatchAction244::Operation kind);

  PanelRow Row();
  void ReadDocuments();  // the next step
  void Rest();
  void ForgetWorld();

 private:
  bool Protected(const QzItemState& item, QzBatchAction244::Operation kind) const;
  BagsNow Bags() const;

  void MultiGUI244();
  void DrawRow(size_t row, const Rect& rect) const;
  std::string Progress() const;
  void Stop(std::string_view why);
  void Leave();

  QzMorvGame& game;
  std::optional<QzBatchAction244> plan;
  Confirmation<QzBatchAction244> confirmation;
  ScrollList list;
};
