#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/math.h"

// An element of the HUD that the player has changed.
struct QzHudEntry {
  std::string id;
  float x = 0, y = 0;  // of its corner on the canvas, before it moves with an edge of the safe area
  float scale = 1;
  float hidden = 0;  // in percent
};

// Where the HUD's elements stand: by themselves, or as the player has arranged them.
class HudLayout {
 public:
  void Load();
  void SaveLayout();

  // On the canvas, inside the safe area. Only elements that `QzPcHudLayout` doesn't know need a box of their
  // own.
  Rect HudRect(std::string_view element, const Rect& standardBox = {}) const;
  float Opacity(std::string_view element) const;  // 0..1

 private:
  const QzHudEntry* Find(std::string_view element) const;  // none: the player hasn't touched it
  void Take(const std::string& text, bool former);

  std::map<std::string, QzHudEntry, std::less<>> hudLayout;
};
