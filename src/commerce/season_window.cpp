/*
 * Gives the winter panels their shared frame, button and access to the feast's state.
 * DrawSeasonWindow lays the night picture and then the snow inside the frame, both computed anew
 * from the window's size and the clock, so nothing is kept between frames.
 */
#include "commerce/season_window.h"

#include <algorithm>
#include <cmath>

#include "engine/engine.h"
#include "game/game.h"
#include "session/systems_document.h"
#include "session/world_document.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr Color red{0.60f, 0.07f, 0.09f}, dark{0.30f, 0.03f, 0.05f}, gold{0.93f, 0.74f, 0.38f},
    pale{0.42f, 0.40f, 0.42f}, cream{1, 0.95f, 0.84f};

// Each flake has a way of its own, which it goes again and again.
void Snow(const Rect& area) {
  constexpr int flakes = 44;
  const double now = UiKit::Now().GetEngine().clock.Now();
  const auto part = [](double value) { return static_cast<float>(value - std::floor(value)); };
  const gui::Group inside(area);
  for (int i = 0; i < flakes; ++i) {
    // Sizes run from 2 to 6, and bigger flakes fall faster: 0.026 of the way per second at size 2,
    // 0.05 at size 6, or about 38 and 20 seconds for a fall.
    const float size = 2 + 4 * part(i * 0.618), down = part(i * 0.381 + now * (0.014 + 0.006 * size));
    const float aside = part(i * 0.7548) + 0.012f * std::sin(static_cast<float>(now) * 0.7f + float(i));
    // The way is longer than the area by the flake's size, so it enters and leaves out of sight
    // instead of popping.
    gui::Disc({aside * area.width, down * (area.height + size) - size, size, size},
              {1, 1, 1, 0.10f + 0.08f * size});
  }
}

// Cut to the window's shape, with the moon where it was.
void Night(const Rect& window) {
  constexpr Vec2 moon{0.596f, 0.844f};  // from the lower left
  Texture* night = ContentImage("ui/season259/night.png");
  if (!night) return;
  // How many times wider in shape the window is than the picture. A 2:1 window over a square
  // picture gives 2, so the full width and half the height are shown; starting at 0.844 * 0.5 =
  // 0.422 keeps the moon at 0.844 of the window's height.
  const float flatter = window.width * float(night->Height()) / (window.height * float(night->Width()));
  const Vec2 part{std::min(flatter, 1.0f), std::min(1 / flatter, 1.0f)}, from = moon * (Vec2(1) - part);
  gui::PicturePart(window, night, {from.x, from.y, part.x, part.y});
}

}  // namespace

const QzSeasonState259* SeasonState(const QzMorvGame& game) {
  // A document of another world counts as none. The pointer leads into game.systems, so don't keep
  // it beyond that document.
  const bool known = game.systems && game.systems->season259 && game.state &&
                     game.systems->worldEpoch == game.state->worldEpoch;
  return known ? &*game.systems->season259 : nullptr;
}

Rect SeasonBounds() {
  const Rect safe = SafeCanvas();
  return {safe.x + 10, safe.y + 8, safe.width - 20, safe.height - 16};
}

void DrawSeasonWindow(std::string_view caption) {
  const Rect r = SeasonBounds(), inside{r.x + 8, r.y + 51, r.width - 16, r.height - 59};
  MobileFrame(r, caption);
  if (!gui::Repainting()) return;
  Night(inside);
  Snow(inside);
}

bool FeastButton(const Rect& r, std::string_view text, bool allowed) {
  const gui::Keep keep;
  gui::enabled = gui::enabled && allowed && !PanelGestureBlocksClick();
  const bool on = gui::enabled;
  MallFillV155(r, on ? gold : pale);
  MallFillV155({r.x + 2, r.y + 2, r.width - 4, r.height - 4}, on ? red : dark);
  MallFillV155({r.x + 2, r.Center().y, r.width - 4, r.height / 2 - 2},
               on ? Color{0.50f, 0.05f, 0.07f} : dark);
  Txt238({r.x + 10, r.y, r.width - 20, r.height}, text, 18, on ? cream : Color{0.72f, 0.66f, 0.64f},
         Anchor::MiddleCenter);
  return UiHitAreaV158(r, text);
}
