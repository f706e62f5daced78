#pragma once
#include <map>
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/base/math.h"
#include "engine/text/text_hash.h"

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

  // The player arranges them. What a finger pulls waits for `SaveLayout` until it lets go.
  QzHudEntry& EditEntry(std::string_view element, const Rect& standardBox = {});
  void StoreHudPosition(QzHudEntry& entry, Vec2 corner, const Rect& current);
  void UseControlPreset(bool leftHanded);  // what thumbs need
  float MinimapSize() const;
  void SetMinimapSize(float size);
  void Reset();

 private:
  const QzHudEntry* Find(std::string_view element) const;  // none: the player hasn't touched it
  Rect Place(std::string_view element, const Rect& standardBox) const;
  void Take(const std::string& text, bool former);
  void GiveUpFormerPlaces();

  std::map<std::string, QzHudEntry, std::less<>> hudLayout;

  // Worked out for that safe area; each change of an entry empties it.
  struct Placed {
    Rect standard, box;
  };
  mutable std::unordered_map<std::string, Placed, TextHash, std::equal_to<>> placed;
  mutable Rect placedIn;
};
