#pragma once
#include <memory>
#include <string>
#include <vector>

#include "ui/paged_choice.h"

class MapDrops;
class QzMorvGame;
struct PanelRow;
struct QzDestination;
struct QzSystems;

// The panels "Teleport", "Kazamaták" and "Dungeonok": where one can travel to, and the way there.
class TravelPanel {
 public:
  TravelPanel(QzMorvGame& game, MapDrops& drops);

  PanelRow Row();
  void ForgetPlayer() { Restart(); }

 private:
  struct Place {
    const QzDestination* destination;
    std::string name;
  };
  bool Dungeons() const;
  const std::vector<int64_t>& VisibleTravelRows();  // their ids
  void Restart(std::string wanted = {});            // at the first page

  void TravelPagedGUI();
  void DrawSearch();
  bool DrawTabs();  // false: one of them led away
  bool DrawRow(const Place& place, const Rect& rect, bool chosen) const;
  void DrawCard(const Place& place);
  void Travel(const QzDestination& destination);

  QzMorvGame& game;
  MapDrops& drops;
  std::string owner;   // the panel that the rest belongs to
  std::string filter;  // of names
  PagedChoice list;
  struct {  // as it was last asked for
    std::shared_ptr<const QzSystems> systems;
    std::string panel, filter, language;
    std::vector<Place> places;
    std::vector<int64_t> ids;
  } visible;
};
