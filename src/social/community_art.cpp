#include "social/community_art.h"

#include <algorithm>

#include "ui/ui.h"

namespace {

// Each page of the community has a sheet with the icons of all, of which it uses its own.
constexpr Vec2 sheet{149, 211};
constexpr float step = 34;

}  // namespace

void DrawCircleIcon(Circle circle, const Rect& r) {
  if (!gui::Repainting()) return;
  if (circle == Circle::Requests) return gui::Picture(r, Tex238("add_friend_0"), gui::Fit::Inside);
  const auto& order = QzCommunityPolicy226::TabOrder;
  const auto place = std::ranges::find(order, circle) - std::begin(order);
  if (Texture* icons = Tex238("page_" + std::to_string(place)))
    gui::PicturePart(
        r, icons,
        {(step * static_cast<float>(place) + 4) / sheet.x, 186 / sheet.y, 29 / sheet.x, 23 / sheet.y});
}
