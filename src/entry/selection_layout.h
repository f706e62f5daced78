#pragma once
#include <cstdint>
#include <span>

#include "engine/base/math.h"
#include "session/world_document.h"

// Where everything is on the screen on which one chooses a character, in canvas units.

// The elements stand in a frame of 1240 x 680, which fits into the safe area.
struct QzSelectionLayout225 {
  explicit QzSelectionLayout225(const Rect& safe);

  float scale;
  Rect Frame;

  Rect At(float x, float y, float width, float height) const;
  float Header() const { return Frame.y + 58; }  // where it ends
  Rect Board() const { return At(18, 86, 340, 516); }
  Rect Portrait(int slot) const { return At(370, 92 + 116 * static_cast<float>(slot), 113, 113); }
  Rect Back() const { return At(1064, 4, 158, 46); }
  Rect Enter() const { return At(38, 488, 300, 50); }
  Rect Create() const { return Enter(); }
  Rect Delete() const { return At(104, 550, 168, 42); }
  Rect Notice() const { return At(18, 604, 480, 76); }
  Rect Alert() const { return At(510, 58, 690, 58); }

  // The figures stand on the background's picture, which fills the whole screen, `display`.
  Rect Model(const Rect& display) const;
  Rect Mount(const Rect& display) const;
  bool ControlsHit(Vec2 point) const;
};

struct QzPcSelectionLayoutV141 {
  // The background fills the display, and the place for feet in it can always be seen.
  static Rect Background(const Rect& display);
  static Vec2 FootAnchor(const Rect& display);

  static bool CanChoose(bool waiting, bool deleting, int reviewSlot);
  static bool CanEnter(int64_t id, bool waiting, bool deleting, int reviewSlot, bool mapAvailable);
};

struct QzSelectionLayoutV196 {
  static int EmptySlot(std::span<const QzCharacterSlot> characters);  // the first; -1: none
};
