#pragma once
#include <array>
#include <deque>
#include <optional>
#include <vector>

#include "actors/figure_preview.h"
#include "development/equipment_change.h"
#include "session/systems_document.h"

class EquipmentCatalogue;
struct PanelRow;
struct QzPreviewFactsV167;

// When a piece of the player's equipment has become a better one, both are shown on the player, side by side,
// with what has changed. Receipts wait until nothing else is open, and come one at a time.
class EquipmentReceipts {
 public:
  EquipmentReceipts(QzMorvGame& game, EquipmentCatalogue& equipment);

  bool Add(int previous, int vnum);  // false: too many wait
  bool Known(int previous, int vnum) const;
  void ShowNext();
  void StepAside();  // something else has come; it is shown again later
  PanelRow Row();
  void Forget();

 private:
  struct Receipt {
    int previous = 0;  // 0: the place was empty
    int vnum = 0;
    double missing = 0;  // s that it hasn't been in the bags
    bool operator==(const Receipt& other) const { return previous == other.previous && vnum == other.vnum; }
  };
  void PutAway();
  void StartReceipt273(const Receipt& receipt);
  void ReleaseReceipt273();
  void ShowFigures();
  QzActorSnapshot Wearer(int item, const QzEquipment273& next) const;

  void ReceiptGUI273();
  void DrawCard(size_t card, double age);
  void DrawChanges(double age) const;

  QzMorvGame& game;
  EquipmentCatalogue& equipment;
  std::deque<Receipt> waiting;
  std::optional<Receipt> shown;
  double since = 0;  // s
  std::vector<QzChange273> changes;
  std::array<FigurePreview, 2> figures;  // before and after
};
