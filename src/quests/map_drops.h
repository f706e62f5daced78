#pragma once
#include <array>
#include <optional>
#include <string>
#include <vector>

#include "quests/travel_loot.h"
#include "session/systems_document.h"
#include "ui/pager.h"

class QzMorvGame;
struct PanelRow;

// The panel "Pályadroppok": what a place that one travels to can reward players of this level with.
class MapDrops {
 public:
  explicit MapDrops(QzMorvGame& game) : game(game) {}

  PanelRow Row();
  void Open(const QzDestination& destination, bool dungeon);

 private:
  using Rows = std::vector<const QzTravelLootRow240*>;

  void LoadTravelLoot240();
  std::string Key() const;                           // of the place, in the catalogue
  std::span<const QzTravelLootRow240> Told() const;  // for the place and the level
  void Sort();                                       // by category, when the player's level has changed
  const Rows& Shown() const { return byCategory[size_t(category)]; }

  void TravelLootGUI240();
  void DrawHeader(const TravelLootLayout& layout) const;
  void DrawTabs(const Rect& frame);
  void DrawRows(const TravelLootLayout& layout);
  void DrawPages(const TravelLootLayout& layout);
  void DrawDetail(const Rect& area);
  std::string Description(const QzTravelLootRow240& row) const;
  std::string_view WhyNothing() const;

  QzMorvGame& game;
  std::optional<QzTravelLoot240> catalogue;
  bool tried = false;

  struct {
    QzDestination destination;
    bool dungeon = false;
    std::string from = "Teleport";  // the panel that led here
  } place;
  int level = 0;  // that the list is for
  std::array<Rows, QzTravelLoot240::categories> byCategory;
  int category = 0;
  Pages pages{};
  const QzTravelLootRow240* selected = nullptr;  // on the page that shows
  Vec2 detailScroll{0};
};
