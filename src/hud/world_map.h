#pragma once
#include <string>

#include "hud/atlas_viewport.h"
#include "ui/panels.h"

class QzMorvGame;
class Texture;
struct MapSheet;

// The panel with the whole map, or as much of it as the minimap's camera sees.
class WorldMap {
 public:
  explicit WorldMap(QzMorvGame& game);

  PanelRow Row();
  void PollWorldMapInput();  // each frame
  void LetGo() { fingers.LetGo(); }
  void ForgetWorld();

 private:
  void ZoomableWorldMapGUI();
  void DrawButtons(bool ready);
  void DrawMap();
  MapSheet DrawGround() const;
  Texture* Atlas() const;  // none: nobody has drawn this map

  QzMorvGame& game;
  QzAtlasViewport atlasViewport;
  PictureFingers fingers;
  std::string mapSelection;  // who was tapped last
};
