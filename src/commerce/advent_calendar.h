#pragma once
#include <array>
#include <memory>

#include "engine/render/texture.h"
#include "game/server_request.h"
#include "session/season_policy.h"
#include "ui/sprites.h"

class QzMorvGame;
struct PanelRow;
struct QzSeasonState259;

// A house with 24 doors. The server lets the player open one a day, and a gift lies behind each.
class AdventCalendar {
 public:
  explicit AdventCalendar(QzMorvGame& game);

  void Observe();         // each frame
  void SeasonBadge259();  // on the HUD, while there is a door to open
  PanelRow Row();

 private:
  void SeasonCalendarGUI259();
  void DrawDoor(const QzSeasonState259& season, int day, const Rect& door);
  void DrawChosen(const QzSeasonState259& season, const Rect& column);
  void OpenDoor(const QzSeasonState259& season);

  QzMorvGame& game;
  AtlasSprite house{.file = "ui/season259/house.tga"};
  std::array<AtlasSprite, 4> doors;
  int seasonDay259 = 1;  // the chosen door
  std::unique_ptr<Texture> seasonBadgeIcon288;
  bool badgeRead = false;

  ServerRequest request;  // of a door's gift
  struct {
    int day = 0, revision = 0;
  } opened;
};
