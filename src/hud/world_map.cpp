/*
 * Shows a map that can be dragged and zoomed, with markers that can be tapped for details.
 * PollWorldMapInput turns touches, mouse and wheel into changes of the viewport, and the drawing
 * methods read the viewport to place the picture. The ground is a drawn atlas if the current map
 * has one, and otherwise the minimap's own picture. DrawGround gives back the sheet that ties the
 * picture to the world, and both markers and taps go through it.
 */
#include "hud/world_map.h"

#include <algorithm>
#include <cmath>

#include "engine/engine.h"
#include "engine/input/input.h"
#include "game/game.h"
#include "hud/hud.h"
#include "hud/minimap.h"
#include "session/world_document.h"
#include "ui/ui.h"
#include "world/map.h"

namespace {

constexpr Rect view{282, 201, 742, 389};
constexpr LinearColor ground{0.012f, 0.017f, 0.022f};
// 1.25 times 0.8 is 1, so one step in and one step out cancel each other as long as no zoom limit
// cuts in.
constexpr float closer = 1.25f, further = 0.8f, wheelNotch = 1.2f, mostNotches = 5;
// The held mouse button is passed on as one more finger, under this id.
constexpr int mouseFinger = -2;

std::string_view KindOf(const QzActorSnapshot& actor) {
  switch (actor.type) {
    case ActorType::npc:
      return "NPC";
    case ActorType::stone:
      return LL("Kelvorkő", "Kelvor stone");
    case ActorType::player:
      return LL("Játékos", "Player");
    default:
      return LL("Szörny", "Monster");
  }
}

// Gives a line such as "Anna · Player · 120, 45", with the place rounded to whole numbers.
std::string Describe(std::string_view name, const QzActorSnapshot& actor, Vec2 place) {
  return Phrase("{} · {} · {}, {}", name, KindOf(actor), RoundHalfEven(place.x), RoundHalfEven(place.y));
}

}  // namespace

WorldMap::WorldMap(QzMorvGame& game) : game(game), atlasViewport(view) {}

PanelRow WorldMap::Row() {
  return {.names = {"Térkép"}, .draw = [this] { ZoomableWorldMapGUI(); }};
}

// The viewport, the gesture and the selected actor's text all refer to the world that is being
// left, so they go together.
void WorldMap::ForgetWorld() {
  atlasViewport.Reset();
  fingers.LetGo();
  mapSelection.clear();
}

Texture* WorldMap::Atlas() const { return ClassicTexture("atlas:" + game.map->MapName); }

// ---- What fingers do

void WorldMap::PollWorldMapInput() {
  // Fingers are dropped while another panel or none is open, so a drag does not go on when the map
  // is opened again.
  if (game.panel != "Térkép") return fingers.LetGo();
  const Input& input = game.GetEngine().input;
  const Mouse& mouse = input.GetMouse();
  std::vector<PictureFingers::Finger> present;
  for (const Touch& touch : input.Touches())
    if (!touch.Lifted())
      present.push_back({touch.finger, ScreenToUI(touch.position), touch.phase == TouchPhase::Began});
  const Vec2 pointer = ScreenToUI(mouse.position);
  // The mouse counts only while there are no touches, so one press is not taken for two fingers.
  if (input.Touches().empty() && mouse.Held()) present.push_back({mouseFinger, pointer, mouse.Pressed()});
  fingers.Step(present, view, atlasViewport);
  // One notch zooms by 1.2. At most five count in one call, which is a factor of about 2.5, and
  // the point under the pointer is the centre.
  if (mouse.wheel != 0 && view.Contains(pointer))
    atlasViewport.ZoomAt(pointer, std::pow(wheelNotch, std::clamp(mouse.wheel, -mostNotches, mostNotches)));
}

// ---- What it shows

void WorldMap::ZoomableWorldMapGUI() {
  Minimap& minimap = *game.hud->minimap;
  gui::Label({282, 146, 280, 45}, minimap.names.CurrentMapDisplayName(), Caption(18, Anchor::MiddleLeft));
  if (UiButtonV158({571, 151, 190, 38}, LL("Közeli NPC-k", "NPCs nearby"))) return OpenPanel("Közeli NPC-k");
  const Texture* atlas = Atlas();
  const bool ready = atlas || minimap.ground.Ready();
  // Set before the buttons and the map use the viewport. Without an atlas, a 1 by 1 picture stands
  // for a square.
  atlasViewport.SetPicture(atlas ? Vec2(atlas->Width(), atlas->Height()) : Vec2(1));
  DrawButtons(ready);
  SkinSmallFrame({view.x - 1, view.y - 1, view.width + 2, view.height + 2});
  Fill(view, ground);
  if (ready)
    DrawMap();
  else
    Text(view, LL("A térképkép betöltésére várunk…", "Waiting for the map image…"), 17, Anchor::MiddleCenter);
  // The last actor tapped replaces the hint until ForgetWorld clears it.
  Text({282, 599, 742, 26},
       !mapSelection.empty() ? mapSelection
                             : LL("Húzással mozgathatod, csippentéssel vagy a + / − gombbal nagyíthatod.",
                                  "Drag to pan. Pinch or use + / − to zoom."),
       13, Anchor::MiddleCenter);
  Text({282, 627, 742, 22},
       LL("Fehér jelölő: a karaktered. A közeli szereplők jelölőit megérintheted.",
          "White marker: your character. Tap nearby actors' markers for details."),
       11, Anchor::MiddleCenter);
}

void WorldMap::DrawButtons(bool ready) {
  const gui::Keep keep;
  gui::enabled = gui::enabled && ready;
  if (UiButtonV158({771, 151, 44, 38}, "−")) atlasViewport.ZoomAt(view.Center(), further);
  gui::Label({819, 151, 84, 38}, Phrase("{}%", RoundHalfEven(100 * atlasViewport.Zoom())),
             Caption(14, Anchor::MiddleCenter));
  if (UiButtonV158({908, 151, 44, 38}, "+")) atlasViewport.ZoomAt(view.Center(), closer);
  if (UiButtonV158({959, 151, 65, 38}, LL("Alap", "Reset"))) atlasViewport.Reset();
}

MapSheet WorldMap::DrawGround() const {
  Rect image = atlasViewport.Image();
  // DrawMap draws inside a group that starts at the view's corner, so the image is shifted to
  // match: x 282 becomes 0.
  image.x -= view.x;
  image.y -= view.y;
  Texture* atlas = Atlas();
  if (!atlas) return game.hud->minimap->ground.Draw(image, GroundPicture::Shape::Square);
  gui::Picture(image, atlas);
  const Vec2 size = game.map->WorldSize();
  // The atlas is taken to cover the whole world, from 0, 0 to its full size.
  return {image, {0, 0, size.x, size.y}};
}

void WorldMap::DrawMap() {
  const gui::Group inside(view);
  const MapSheet sheet = DrawGround();
  const bool round = !Atlas();
  const MapMarkers& markers = game.hud->minimap->markers;
  if (gui::Repainting()) {
    // The character's x and z are the two axes of the map. Its marker is painted after the others,
    // so it lies on top of them.
    const Vec2 own = sheet.At({game.local.x, game.local.z});
    markers.NearbyMapMarkers(sheet, round, 4);
    Round({own.x - 4, own.y - 4, 8, 8}, {});
  }
  // A drag that ends over a marker does not select it.
  if (!gui::HitArea({0, 0, view.width, view.height}) || fingers.Dragged() || UiBlocked()) return;
  // It gets the same sheet and the same `round` as the painting above, so that taps meet the
  // markers where they are seen.
  const QzActorSnapshot* actor = markers.At(sheet, round, gui::Pointer());
  if (UiAcceptedV158(actor))
    mapSelection = Describe(game.hud->ActorName(*actor), *actor, game.map->Local(actor->x, actor->y));
}
