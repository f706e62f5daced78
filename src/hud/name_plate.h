#pragma once
#include <string>
#include <vector>

#include "engine/gui/linear_color.h"
#include "hud/server_badges.h"

class Texture;

// What stands over somebody's head: badges, then a rank, a flag and the name.
class NamePlate {
 public:
  struct Texts {
    std::string rank, label;  // the rank may be empty
    int size = 0;             // of their letters
    bool operator==(const Texts&) const = default;
  };
  void Write(Texts wanted);  // they are measured only when they change
  void Arrange();            // after any change

  // From the point that the plate stands on.
  const Rect& Frame() const { return frame; }
  void Draw(Vec2 foot, float pulse) const;

  Color rankColor, labelColor;
  Texture* flag = nullptr;  // none: nobody knows the language
  std::vector<ServerBadge> badges;

 private:
  void DrawBadges(Vec2 foot, float pulse) const;

  Texts texts;
  float lineHeight = 0, labelWidth = 0;
  Vec2 area{0};  // of the texts
  Rect frame;
};
