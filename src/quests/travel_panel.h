#pragma once
#include <string>
#include <vector>

#include "game/server_request.h"

class MapDrops;
class QzMorvGame;
struct PanelRow;
struct QzDestination;

// The panels "Teleport", "Kazamaták" and "Dungeonok": where one can travel to, and the way there.
class TravelPanel {
 public:
  TravelPanel(QzMorvGame& game, MapDrops& drops) : game(game), drops(drops) {}

  PanelRow Row();
  void Observe();  // each frame: what becomes of a journey that was asked for
  void ForgetWorld() { journey.Forget(); }

 private:
  struct Place {
    const QzDestination* destination;
    std::string name;
  };
  bool Dungeons() const;
  std::vector<Place> VisibleTravelRows() const;
  void Restart(std::string wanted = {});  // at the first page

  void TravelPagedGUI();
  void DrawSearch();
  bool DrawTabs();  // false: one of them led away
  void DrawRows(const std::vector<Place>& places);
  void DrawCard(const Place& place);
  void Travel(const QzDestination& destination);

  QzMorvGame& game;
  MapDrops& drops;
  std::string owner;   // the panel that the rest belongs to
  std::string filter;  // of names
  int page = 0;
  int64_t choice = -1;  // a destination's id; -1: none
  ServerRequest journey;
  bool heard = false;  // the server is at it
};
