/*
 * Computes where the controls, figures and background of the character selection go, and when a
 * choice is allowed. Controls are placed in a design frame scaled to fit the safe area, figures at
 * pixels of a background scaled to cover the display. Model and Mount combine both: their position
 * comes from the picture, their size from the frame's scale.
 */
#include "entry/selection_layout.h"

#include <algorithm>
#include <cmath>

#include "session/character_policy.h"

namespace {

constexpr Vec2 frame{1240, 680};
constexpr Vec2 picture{1264, 842};                 // the background's size, pixels
constexpr Vec2 feet{630, 728}, hooves{1000, 698};  // places in it
constexpr float lowestFeet = 0.94f;                // of the display's height
constexpr float ground = 0.96f;                    // of a figure's picture, where it stands

Vec2 InBackground(const Rect& display, Vec2 pixel) {
  const Rect background = QzPcSelectionLayoutV141::Background(display);
  return {background.x + background.width * pixel.x / picture.x,
          background.y + background.height * pixel.y / picture.y};
}

// `place` is where the figure touches the ground, at 0.96 of its picture's height, so the
// rectangle reaches a little below it.
Rect StandingAt(Vec2 place, float width, float height) {
  return {place.x - width / 2, place.y - ground * height, width, height};
}

}  // namespace

// The lower limit keeps every rectangle's size positive even in a tiny safe area. For 1280 x 720
// the width decides: 1256 / 1240 = 1.013. Frame is computed from scale, which therefore has to
// stay declared before it.
QzSelectionLayout225::QzSelectionLayout225(const Rect& safe)
    : scale(std::max(std::min((safe.width - 24) / frame.x, (safe.height - 24) / frame.y), 0.1f)),
      Frame{safe.Center().x - scale * frame.x / 2, safe.Center().y - scale * frame.y / 2, scale * frame.x,
            scale * frame.y} {}

Rect QzSelectionLayout225::At(float x, float y, float width, float height) const {
  return {Frame.x + scale * x, Frame.y + scale * y, scale * width, scale * height};
}

Rect QzSelectionLayout225::Model(const Rect& display) const {
  const float width = std::min(display.width - 500 * scale, 700 * scale);
  return StandingAt(QzPcSelectionLayoutV141::FootAnchor(display), width, 510 * scale);
}

Rect QzSelectionLayout225::Mount(const Rect& display) const {
  return StandingAt(InBackground(display, hooves), 290 * scale, 306 * scale);
}

bool QzSelectionLayout225::ControlsHit(Vec2 point) const {
  if (Board().Contains(point) || Back().Contains(point)) return true;
  for (int slot = 0; slot < characterSlots; ++slot)
    if (Portrait(slot).Contains(point)) return true;
  return false;
}

Rect QzPcSelectionLayoutV141::Background(const Rect& display) {
  if (display.width <= 0 || display.height <= 0) return {};
  // The larger ratio covers the display and lets the other direction overhang.
  const float scale = std::max(display.width / picture.x, display.height / picture.y);
  const Vec2 size = picture * scale, over = Vec2(display.width, display.height) - size;  // never positive
  // Rounding down may step past the overhang: -0.3 would give -1 and bare the right edge, so it is
  // clamped to -0.3.
  const float x = std::clamp(std::floor(over.x / 2), std::min(over.x, 0.0f), 0.0f);
  // Centred unless the feet would then be too low. At 2400 x 1080 centring gives -260, but the
  // feet need -368 to stay above 94% of the height.
  const float y = std::min(std::floor(over.y / 2), std::floor(lowestFeet * display.height - feet.y * scale));
  return {display.x + x, display.y + std::clamp(y, std::min(over.y, 0.0f), 0.0f), size.x, size.y};
}

Vec2 QzPcSelectionLayoutV141::FootAnchor(const Rect& display) { return InBackground(display, feet); }

bool QzPcSelectionLayoutV141::CanChoose(bool waiting, bool deleting, int reviewSlot) {
  return reviewSlot < 0 && !deleting && !waiting;
}

bool QzPcSelectionLayoutV141::CanEnter(int64_t id, bool waiting, bool deleting, int reviewSlot,
                                       bool mapAvailable) {
  return id > 0 && CanChoose(waiting, deleting, reviewSlot) && mapAvailable;
}

// The characters may come in any order; with slots 0 and 2 taken the answer is 1.
int QzSelectionLayoutV196::EmptySlot(std::span<const QzCharacterSlot> characters) {
  for (int slot = 0; slot < characterSlots; ++slot)
    if (std::ranges::find(characters, slot, &QzCharacterSlot::slot) == characters.end()) return slot;
  return -1;
}
