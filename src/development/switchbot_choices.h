#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "development/switchbot.h"
#include "inventory/item_selection.h"
#include "ui/list.h"

class QzMorvGame;
struct PanelRow;

// What the player chooses for the bonus switcher: a bonus for one row, or a thing for an empty slot.
class SwitchbotChoices {
 public:
  SwitchbotChoices(QzMorvGame& game, Switchbot& bot);
  std::vector<PanelRow> Rows();
  void ForgetPlayer();

  void ChooseBonus(int row);
  void ChooseEquipment();
  void ShowBonuses();  // that the thing in the slot has

 private:
  struct Choice {
    int type, value;
    std::string text;
  };
  // What `found` was made from.
  struct Search {
    std::shared_ptr<const QzSwitchbot> bot;
    int row = -1, alternative = 0;
    std::string text;
    bool inEnglish = false;
    bool operator==(const Search&) const = default;
  };

  void SwitchbotBonusGUI();
  void Find(const SwitchView& view);
  void SwitchbotInventoryGUI();
  void FindEquipment();
  void SwitchbotCurrentGUI();

  QzMorvGame& game;
  Switchbot& bot;
  ScrollList list;

  Search search, sought;
  std::vector<Choice> found;

  struct Thing {
    int cell;
    int64_t vnum;
    std::string bonuses;  // they tell things of the same name apart
  };
  std::vector<Thing> equipment;
  bool inEnglish = false;                     // their bonuses are
  std::shared_ptr<const QzInventory> listed;  // that `equipment` was made from; none: it isn't complete
  std::optional<QzItemSelection> chosen;
};
