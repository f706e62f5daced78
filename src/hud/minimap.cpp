/*
 * Draws the round picture of the ground with its markers and caption, and handles presses on the
 * zoom buttons and the map itself. On each repaint UpdateMinimap asks the refresh policy whether
 * to look at the ground again; otherwise the last picture serves. A new zoom or a forgotten world
 * resets that policy, so the next repaint looks at once. The zoom is 1 until ReadPreferences has
 * run.
 */
#include "hud/minimap.h"

#include "engine/device/preferences.h"
#include "engine/engine.h"
#include "engine/scene/contain.h"
#include "game/game.h"
#include "hud/element_boxes.h"
#include "hud/hud.h"
#include "session/world_document.h"
#include "ui/ui.h"
#include "world/map.h"
#include "world/world.h"

namespace {

constexpr std::string_view zoomKey = "QzMinimapZoomV122", worldMap = "Térkép";
constexpr float widest = 160;  // m to each side, for the world map
constexpr int nameSize = 17, placeSize = 15;

}  // namespace

void Minimap::ReadPreferences() {
  // Clamped because a stored number may be out of range or not finite.
  minimapZoom = QzMinimapZoom::Clamp(game.GetEngine().preferences.GetFloat(zoomKey, 1));
}

void Minimap::ForgetWorld() {
  ground.Release();
  minimapRefresh.Reset();
}

void Minimap::SetMinimapZoom(bool closer) {
  const float zoom = QzMinimapZoom::Step(minimapZoom, closer);
  // At either limit the step changes nothing, so there is neither a new look nor a write to the
  // preferences.
  if (zoom == minimapZoom) return;
  minimapZoom = zoom;
  minimapRefresh.Reset();
  Preferences& preferences = game.GetEngine().preferences;
  preferences.SetFloat(zoomKey, zoom);
  preferences.Save();
}

void Minimap::UpdateMinimap() {
  const QzMorvMap& map = *game.map;
  const bool wide = game.panel == worldMap;
  // Due records the sample as taken when it says yes, so Look has to follow. The instance's id
  // goes before the map's name, which tells two instances of one map apart.
  if (minimapRefresh.Due(map.InstanceId.empty() ? map.MapName : map.InstanceId, game.local, wide,
                         game.world->Quality(), game.GetEngine().clock.Now()))
    ground.Look(wide ? widest : QzMinimapZoom::Range(minimapZoom));
}

void Minimap::MiniMapHUD() {
  const Rect frame = game.hud->MinimapBounds();
  const HudTint tint = game.hud->PaintHud("minimap", frame);
  if (gui::Repainting()) {
    Contain(game, "UpdateMinimap", [this] { UpdateMinimap(); });
    // Until a first picture is ready, the frame, dot and caption are drawn without ground or
    // markers.
    if (ground.Ready())
      markers.NearbyMapMarkers(ground.Draw(QzMinimapFrame::Content(frame), GroundPicture::Shape::Round), true,
                               2);
    Classic("minimap", frame);
    Round({frame.Center().x - 3, frame.Center().y - 3, 6, 6}, {});
    DrawMinimapCaptionV140(QzHudV121Layout::Label(frame, SafeCanvas()));
  }
  // Where they meet, the first gets the press.
  if (UiHitAreaV158(QzMinimapFrame::Plus(frame))) SetMinimapZoom(true);
  if (UiHitAreaV158(QzMinimapFrame::Minus(frame))) SetMinimapZoom(false);
  if (UiHitAreaV158(frame)) OpenPanel(worldMap);
}

void Minimap::DrawMinimapCaptionV140(const Rect& r) {
  ReadableVitalText({r.x, r.y, r.width, 28}, names.CurrentMapDisplayName(), nameSize);
  const QzActorSnapshot& own = *game.state->main;
  const Vec2 place = game.map->Local(own.x, own.y);
  ReadableVitalText({r.x, r.y + 26, r.width, 22},
                    Phrase("{}, {}", RoundHalfEven(place.x), RoundHalfEven(place.y)), placeSize);
}
