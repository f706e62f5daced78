#pragma once
#include "hud/ground_picture.h"
#include "hud/map_markers.h"
#include "hud/map_names.h"
#include "hud/minimap_policy.h"

// The ground around the player, who is nearby, and where all that is.
class Minimap {
 public:
  explicit Minimap(QzMorvGame& game) : ground(game), markers(game), names(game), game(game) {}

  void ReadPreferences();
  void ForgetWorld();
  void MiniMapHUD();

  GroundPicture ground;
  const MapMarkers markers;
  MapNames names;

 private:
  void UpdateMinimap();
  void SetMinimapZoom(bool closer);
  void DrawMinimapCaptionV140(const Rect& bounds);

  QzMorvGame& game;
  QzMinimapRefreshPolicy minimapRefresh;
  float minimapZoom = 1;
};
