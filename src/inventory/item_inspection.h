#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "session/inventory_document.h"

class QzMorvGame;

// An item that the player looks at closely, wherever it is: a copy, which counts only while its source is as
// it was then.
class QzItemInspection {
 public:
  enum class Source { Inventory, Shop, CubeResult, CubeMaterial };

  // None: not exactly one such item is there.
  static std::optional<QzItemInspection> Inventory(const QzMorvGame& game, const QzItemState& item);
  static std::optional<QzItemInspection> Shop(const QzMorvGame& game, int tab, int position);
  static constexpr int result = -1;
  static std::optional<QzItemInspection> Cube(const QzMorvGame& game, int recipe, int material = result);

  bool Current(const QzMorvGame& game) const;

  Source Kind() const { return place.kind; }
  const QzItemState& Item() const { return seen.item; }
  bool PrototypeOnly() const { return Kind() == Source::CubeResult || Kind() == Source::CubeMaterial; }
  bool CopiesBonuses() const { return seen.copiesBonuses; }  // from the equipment that is given for it
  int64_t Price() const { return seen.price; }
  int Currency() const { return seen.currency; }  // as in QzShopTab

 private:
  struct Place {
    Source kind = Source::Inventory;
    int group = 0;  // a window, or a shop's tab
    int position = 0, material = result;
  };
  struct Seen {
    QzItemState item;
    std::string content;  // of all that must not change
    int64_t price = 0;
    int currency = 0;
    bool copiesBonuses = false;
  };
  static std::optional<Seen> SeeInventory(const QzMorvGame& game, const Place& place);
  static std::optional<Seen> SeeShop(const QzMorvGame& game, const Place& place);
  static std::optional<Seen> SeeCube(const QzMorvGame& game, const Place& place);
  static std::optional<Seen> See(const QzMorvGame& game, const Place& place);
  static std::optional<QzItemInspection> Of(const QzMorvGame& game, const Place& place);

  Place place;
  Seen seen;
  int64_t player = 0, epoch = 0;
};
