/*
 * Opens nested stretches of the GUI and puts their surroundings back when they end. A region first
 * saves matrix, clip, path and layout state; then Enter narrows the clip and moves the origin to
 * the rectangle's corner. Scroll views split their work: pulling a thumb and scrolling by finger
 * come before the content, while the wheel, the keys and the drawing of the bars come after it.
 * The scroll position belongs to the caller and is written through a reference, so it has to
 * outlive the region.
 */
#include <algorithm>

#include "engine/engine.h"
#include "engine/gui/context.h"

namespace {

constexpr float barWidth = 14;
constexpr float shortestThumb = 44;
constexpr float fingerReach = 14;  // around a bar's thumb
constexpr float notchLength = 48;  // units that the wheel and the arrow keys scroll by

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
  // A bar of 200 that shows 200 of 1000 units would get a thumb of 40, so the shortest length of
  // 44 wins. A bar shorter than that is filled by its thumb.
  float ThumbLength() const {
    return std::min(Length(), std::max(shortestThumb, Length() * visible / whole));
  }
  // At least 1, because Thumb divides by it.
  float Hidden() const { return std::max(1.0f, whole - visible); }
  Rect Thumb() const {
    const float at = (Length() - ThumbLength()) * position / Hidden();
    return across ? Rect{rect.x + at, rect.y, ThumbLength(), rect.height}
                  : Rect{rect.x, rect.y + at, rect.width, ThumbLength()};
  }
  // The inverse of Thumb: with a bar of 200, a thumb of 44 and 800 units hidden, a middle at 100
  // gives (100 - 22) / 156 = 0.5, so position 400. Thumb then starts at 78, which has its middle
  // at 100 again.
  void MoveThumb(float middle) {
    const float free = std::max(1.0f, Length() - ThumbLength());
    position = std::clamp((middle - ThumbLength() / 2) / free, 0.0f, 1.0f) * (whole - visible);
  }
};

// A finger has to take the thumb: beside it, it scrolls what it touches.
void PullBar(int id, ScrollBar& bar) {
  GuiContext& now = *guiNow;
  const Rect thumb = bar.Thumb();
  const bool finger = !now.engine.input.FreeTouches().empty();
  const float at = bar.Along(now.PointerHere());
  // Remembers how far from the thumb's middle it was taken, so that it doesn't jump. A mouse press
  // beside the thumb leaves 0, which brings the thumb's middle to the pointer.
  if (now.event == gui::Event::MouseDown && now.hot == 0)
    now.grabbedAt = finger || thumb.Contains(now.PointerHere()) ? at - bar.Along(thumb.Center()) : 0;
  const Rect reach{thumb.x - fingerReach, thumb.y - fingerReach, thumb.width + 2 * fingerReach,
                   thumb.height + 2 * fingerReach};
  if (now.Pull(id, finger ? reach : bar.rect)) bar.MoveThumb(at - now.grabbedAt);
}

// Where the wheel or a key wants a view to stand.
float WantedPlace(const Scrolling& view) {
  GuiContext& now = *guiNow;
  // A page keeps 48 units of the old view in sight: a viewport of 300 moves by 252.
  const float at = view.position.y, page = view.viewport.height - notchLength;
  if (now.event == gui::Event::Scroll && now.PointerIn(view.viewport)) return at + now.motion.y * notchLength;
  if (now.event != gui::Event::Key || now.keyBar != view.bars[0] || gui::HasKeyboard()) return at;
  switch (gui::PressedKey()) {
    case Key::Up:
      return at - notchLength;
    case Key::Down:
      return at + notchLength;
    case Key::PageUp:
      return at - page;
    case Key::PageDown:
      return at + page;
    case Key::Home:
      // This and the places above and below may lie outside the content; CloseScrolling clamps
      // them.
      return -page;
    case Key::End:
      return view.content.y;
    default:
      return at;
  }
}

void OpenScrolling(const Rect& viewport, Vec2& position, Vec2 content) {
  GuiContext& now = *guiNow;
  const Vec2 hidden = glm::max(content - Vec2{viewport.width, viewport.height}, Vec2(0));
  // Done at every event, since the content or the viewport may have changed size since the last
  // one.
  position = glm::clamp(position, Vec2(0), hidden);
  Scrolling& view = now.regions.back().scrolling.emplace(position, viewport, content);
  for (const bool across : {false, true}) {
    // Without a bar the id stays unset, and that is how the later steps know that this direction
    // doesn't scroll.
    if ((across ? hidden.x : hidden.y) < 0.5f) continue;
    ScrollBar bar(view, across);
    view.bars[across] = now.IdOf(GuiContext::Kind::ScrollBar, bar.rect);
    PullBar(view.bars[across], bar);  // it lies over the content, so it comes first
  }
  // Comes after the bars, so that a finger on a thumb is offered to the thumb first.
  now.ScrollByFinger(viewport, position.y, hidden.y);
  // Keys go to the view under the pointer, else to the first.
  if (now.event == gui::Event::Layout && gui::enabled && view.bars[0] &&
      (now.keyBar == 0 || now.PointerIn(viewport)))
    now.keyBar = view.bars[0];
  // Last, because the bars and the finger are measured in the coordinates around the view, which
  // this call changes.
  now.Enter(viewport, position);
}

void CloseScrolling(const Scrolling& view) {
  GuiContext& now = *guiNow;
  // A vertical bar also means that the content is higher than the viewport, so the bounds of the
  // clamp below are in order. Inner views close before outer ones and thus get the wheel first.
  if (const float wanted = WantedPlace(view); view.bars[0] && wanted != view.position.y) {
    view.position.y = std::clamp(wanted, 0.0f, view.content.y - view.viewport.height);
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
  // Has to happen before SetMatrix, as the rectangle is given in the outer coordinates.
  painter.clip = Common(painter.clip, painter.place.PixelsAround(rect));
  // Whole pixels, so that rows keep their heights while they move.
  const float scale = painter.place.Scale();
  // At a scale of 1.5, 10.3 units are 15.45 pixels; they become 15, which is 10 units.
  scrolled = glm::round(scrolled * scale) / scale;
  SetMatrix(glm::translate(matrix, {rect.x - scrolled.x, rect.y - scrolled.y, 0}));
}

void GuiContext::EnterItem(const Rect& rect, int64_t id) {
  const uint32_t around = path;
  Enter(rect);
  // Replaces the path that Enter made from the rectangle. Built from the outer path and the id
  // alone, it stays the same when the item moves.
  path = Mix(around, static_cast<uint32_t>(std::hash<int64_t>()(id)));
}

void GuiContext::CloseRegion() {
  // A copy, because the entry is popped before its last use. The scroll view is closed at the end,
  // when matrix and clip are the outer ones again, so its bars are neither shifted nor cut with
  // the content.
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
  // The number of regions around this one; the destructor closes down to it, including inner ones
  // that are still open.
  level = guiNow->regions.size();
  hook = guiNow->hook;
  guiNow->OpenRegion();
}

Region::~Region() {
  // Closes nothing when the context is gone or its hook differs from the one at opening.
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

Item::Item(const Rect& rect, int64_t id) {
  if (CurrentEvent() != Event::None) guiNow->EnterItem(rect, id);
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
  // With an unknown length, position 120 and a viewport of 300 give 420, which hides just 120, so
  // the clamp in OpenScrolling leaves the position alone.
  const float length = scrolled.length.value_or(position.y + viewport.height);  // so that it keeps its place
  const float bar = length > viewport.height ? barWidth : 0;
  OpenScrolling(viewport, position, {viewport.width, length});
  // The content's columns give up the bar's width, while OpenScrolling got the full width, so that
  // no horizontal bar appears.
  guiNow->layout.OpenScrolled(scrolled, viewport.width - bar);
}

}  // namespace gui
