#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "assets/lazy_catalogue.h"
#include "inventory/bonus_text.h"
#include "inventory/pet_seals.h"
#include "ui/language_pick.h"

class QzMorvGame;
struct QzItemState;

std::string Pieces(int64_t count);                      // such as "12 items", of one kind
std::string Things(int64_t count);                      // the same, of several kinds
bool ReviewTextReady193(std::string_view description);  // it is one, and not on its way any more

// Each of its turns changes the bags, and what was begun with them has to be begun again.
inline constexpr Wording switchbotHinders{"Ha a switchbot dolgozik, előbb állítsd le.",
                                          "If the Switchbot is working, stop it first."};

// What the player reads of items.
class ItemTexts {
 public:
  explicit ItemTexts(QzMorvGame& game);

  std::string ItemName(int64_t item) const;
  std::string ItemDescription(const QzItemState& item);
  std::string Properties(
      const QzItemState& item);  // the description below the name, which it often begins with
  std::string BonusText(int type, int64_t value);
  bool IsPetSeal(int64_t item);

 private:
  void Describe(const QzItemState& item);
  std::string PetDescription(const QzItemState& item);

  QzMorvGame& game;
  // Of the item that was last asked for, in the player's language.
  std::string itemDescriptionKey, itemDescriptionText;
  double nextDescription = 0;  // s; when to ask again for one that is still on its way
  LazyCatalogue<QzPetSealCatalogue> petSeals;
  std::optional<BonusLabels> bonusFormats;  // none: they weren't read yet
};
