#include <algorithm>

#include "engine/gui/context.h"

namespace {

constexpr float barWidth = 14;
constexpr float shortestThumb = 28;
constexpr float notchLength = 48;  // units that the wheel scrolls by

// One of a scroll view's two bars. What runs down for one runs across for the other.
struct ScrollBar {
  Rect rect;
  bool across;
  float& position;
  float visible, whole;  // units of the content

  ScrollBar(const Scrolling& view, bool across)
      : across(across), position(across ? view.position.x : view.position.y) {
    const Rect& around = view.viewport;
    visible = across ? around.width : around.height;
    whole = across ? view.content.x : view.content.y;
    rect = across ? Rect{around.x, around.Bottom() - barWidth, around.width, barWidth}
                  : Rect{around.Right() - barWidth, around.y, barWidth, around.height};
  }

  float Along(Vec2 point) const { return across ? point.x - rect.x : point.y - rect.y; }
  float Length() const { return across ? rect.width : rect.height; }
  float ThumbLength() const {
    return std::min(Length(), std::max(shortestThumb, Length() * visible / whole));
  }
  float Hidden() const { return std::max(1.0f, whole - visible); }
  Rect Thumb() const {
    const float at = (Length() - ThumbLength()) * position / Hidden();
    return across ? Rect{rect.x + at, rect.y, ThumbLength(), rect.height}
                  : Rect{rect.x, rect.y + at, rect.width, ThumbLength()};
  }
  void MoveThumb(float middle) {
    const float free = std::max(1.0f, Length() - ThumbLength());
    position = std::clamp((middle - ThumbLength() / 2) / free, 0.0f, 1.0f) * (whole - visible);
  }
};

void PullBar(int id, ScrollBar& bar) {
  GuiContext& now = *guiNow;
  const Rect thumb = bar.Thumb();
  const float at = bar.Along(now.PointerHere());
  if (now.event == gui::Event::MouseDown && now.hot == 0)
    now.grabbedAt = thumb.Contains(now.PointerHere()) ? at - bar.Along(thumb.Center()) : 0;
  if (now.Pull(id, bar.rect)) bar.MoveThumb(at - now.grabbedAt);
}

void OpenScrolling(const Rect& viewport, Vec2& position, Vec2 content) {
  GuiContext& now = *guiNow;
  const Vec2 hidden = glm::max(content - Vec2{viewport.width, viewport.height}, Vec2(0));
  position = glm::clamp(position, Vec2(0), hidden);
  Scrolling& view = now.regions.back().scrolling.emplace(position, viewport, content);
  for (const bool across : {false, true}) {
    if ((across ? hidden.x : hidden.y) < 0.5f) continue;
    ScrollBar bar(view, across);
    view.bars[across] = now.IdOf(GuiContext::Kind::ScrollBar, bar.rect);
    PullBar(view.bars[across], bar);  // it lies over the content, so it comes first
  }
  now.Enter(viewport, position);
}

void CloseScrolling(const Scrolling& view) {
  GuiContext& now = *guiNow;
  if (now.event == gui::Event::Scroll && view.bars[0] && now.PointerIn(view.viewport)) {
    view.position.y =
        std::clamp(view.position.y + now.motion.y * notchLength, 0.0f, view.content.y - view.viewport.height);
    gui::Use();
  }
  if (now.event != gui::Event::Repaint) return;
  for (const bool across : {false, true}) {
    if (!view.bars[across]) continue;
    const ScrollBar bar(view, across);
    now.DrawLook(bar.rect, {}, nullptr, now.skin.scrollBar, now.skin.scrollBar.normal);
    now.DrawControl(view.bars[across], bar.Thumb(), {}, nullptr, now.skin.scrollThumb);
  }
}

}  // namespace

// ---- What all regions do

void GuiContext::OpenRegion() { regions.push_back({matrix, painter.clip, path, layout.Open()}); }

void GuiContext::Enter(const Rect& rect, Vec2 scrolled) {
  path = PathTo(Kind::Region, rect);
  painter.clip = Common(painter.clip, painter.place.PixelsAround(rect));
  // Whole pixels, so that rows keep their heights while they move.
  const float scale = painter.place.Scale();
  scrolled = glm::round(scrolled * scale) / scale;
  SetMatrix(glm::translate(matrix, {rect.x - scrolled.x, rect.y - scrolled.y, 0}));
}

void GuiContext::CloseRegion() {
  const Surroundings around = regions.back();
  regions.pop_back();
  layout.CloseTo(around.stacks);
  SetMatrix(around.matrix);
  painter.clip = around.clip;
  path = around.path;
  if (around.scrolling) CloseScrolling(*around.scrolling);
}

namespace gui {

Region::Region() {
  if (CurrentEvent() == Event::None) return;
  level = guiNow->regions.size();
  hook = guiNow->hook;
  guiNow->OpenRegion();
}

Region::~Region() {
  if (!guiNow || hook != guiNow->hook) return;
  while (guiNow->regions.size() > level) guiNow->CloseRegion();
}

// ---- Kinds of regions

Group::Group(const Rect& rect) {
  if (CurrentEvent() != Event::None) guiNow->Enter(rect);
}

ScrollView::ScrollView(const Rect& viewport, Vec2& position, Vec2 contentSize) {
  if (CurrentEvent() != Event::None) OpenScrolling(viewport, position, contentSize);
}

Area::Area(const Rect& rect) {
  if (CurrentEvent() == Event::None) return;
  guiNow->Enter(rect);
  guiNow->layout.OpenArea(guiNow->IdOf(GuiContext::Kind::Area, rect), rect.width, rect.height);
}

Row::Row() {
  if (CurrentEvent() != Event::None) guiNow->layout.OpenRow();
}

Column::Column(float width) {
  if (CurrentEvent() != Event::None) guiNow->layout.OpenColumn(width);
}

ScrollColumn::ScrollColumn(Vec2& position, float height) {
  if (CurrentEvent() == Event::None) return;
  const Layout::Scrolled scrolled = guiNow->layout.PlaceScrolled(height);
  const Rect& viewport = scrolled.viewport;
  const float bar = scrolled.length > viewport.height ? barWidth : 0;
  OpenScrolling(viewport, position, {viewport.width, scrolled.length});
  guiNow->layout.OpenScrolled(scrolled, viewport.width - bar);
}

}  // namespace gui
