#pragma once
#include <map>
#include <optional>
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
  float Faded(std::string_view element) const;  // in percent
  float Opacity(std::string_view element) const { return 1 - Faded(element) / 100; }
  float Scale(std::string_view element) const;
  static float MostScale(std::string_view element);
  static constexpr float leastScale = 0.6f;

  // The player arranges them. What a finger pulls waits for `SaveLayout` until it lets go.
  std::optional<Rect> Movable(
      std::string_view element) const;  // where it stands; none: it always keeps to it
  QzHudEntry& EditEntry(std::string_view element);
  void StoreHudPosition(QzHudEntry& entry, Vec2 corner, const Rect& current);
  void UseControlPreset(bool leftHanded);  // what thumbs need
  float MinimapSize() const { return Scale("minimap"); }
  void SetMinimapSize(float size);
  void Reset();

 private:
  const QzHudEntry* Find(std::string_view element) const;  // none: the player hasn't touched it
  Rect Place(std::string_view element, const Rect& standardBox) const;
  void Take(const std::string& text, bool former);
  void GiveUpFormerPlaces();

  std::map<std::string, QzHudEntry, std::less<>> hudLayout;

  struct Placed {
    Rect standard, box;
  };
  mutable std::unordered_map<std::string, Placed, TextHash, std::equal_to<>> placed;  // who was asked for
  mutable Rect placedIn;  // that safe area; empty: something has changed since
};
