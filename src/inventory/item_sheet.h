#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "ui/confirmation.h"

class QzMorvGame;
struct PanelRow;
struct QzItemState;

// "Tárgy": all that can be done with the chosen item, also what needs an amount.
class ItemSheet {
 public:
  explicit ItemSheet(QzMorvGame& game) : game(game) {}

  void SelectItem(const QzItemState& item);  // chooses it and opens the sheet
  PanelRow Row();

 private:
  void ItemGUI();
  void DrawHead(const QzItemState& item) const;
  bool ButtonOnceRead(std::string_view text, float height);
  void UseButtons(const QzItemState& item);
  void AmountButtons(const QzItemState& item);
  void HandOverButton(const QzItemState& item) const;
  void DropButton(const QzItemState& item);
  void QuickButtons(const QzItemState& item);
  std::optional<int64_t> Amount(const QzItemState& item) const;

  QzMorvGame& game;
  std::string moveAmount;  // as the player types it
  Reading reading;         // of the thing
};
