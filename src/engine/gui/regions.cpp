#include <algorithm>
#include <cmath>

#include "engine/gui/context.h"

namespace {

constexpr float barWidth = 14;
constexpr float shortestThumb = 28;
constexpr float stackMargin = 4;   // around rows, columns and pictures
constexpr float notchLength = 48;  // units that the wheel scrolls by

// What scrolls down, or across.
ScrollBar BarOf(const Rect& viewport, Vec2 position, Vec2 content, bool across) {
  if (across)
    return {{viewport.x, viewport.Bottom() - barWidth, viewport.width, barWidth},
            true,
            position.x,
            viewport.width,
            content.x};
  return {{viewport.Right() - barWidth, viewport.y, barWidth, viewport.height},
          false,
          position.y,
          viewport.height,
          content.y};
}

}  // namespace

// ---- Regions

gui::Region::Region() {
  if (CurrentEvent() == Event::None) return;
  level = guiNow->regions.size();
  hook = guiNow->hook;
  guiNow->OpenRegion();
}

gui::Region::~Region() {
  if (!guiNow || hook != guiNow->hook) return;
  while (guiNow->regions.size() > level) guiNow->CloseRegion();
}

void GuiContext::OpenRegion() { regions.push_back({matrix, painter.clip, path, stacks.size()}); }

void GuiContext::CloseRegion() {
  const Surroundings around = regions.back();
  while (stacks.size() > around.stacks) CloseStack();
  regions.pop_back();
  SetMatrix(around.matrix);
  painter.clip = around.clip;
  path = around.path;
  if (around.scrolled) CloseScroll(around);
}

void GuiContext::Enter(const Rect& rect, Vec2 scrolled) {
  path = PathTo(Kind::Region, rect);
  painter.clip = Common(painter.clip, painter.place.PixelsAround(rect));
  // Whole pixels, so that rows keep their heights while they move.
  const float scale = painter.place.Scale();
  scrolled = glm::round(scrolled * scale) / scale;
  SetMatrix(glm::translate(matrix, {rect.x - scrolled.x, rect.y - scrolled.y, 0}));
}

gui::Group::Group(const Rect& rect) {
  if (CurrentEvent() != Event::None) guiNow->Enter(rect);
}

// ---- Scrolling

gui::ScrollView::ScrollView(const Rect& viewport, Vec2& position, Vec2 contentSize) {
  if (CurrentEvent() != Event::None) guiNow->OpenScroll(viewport, position, contentSize);
}

Rect ScrollBar::Thumb() const {
  const float length = across ? rect.width : rect.height;
  const float thumb = std::min(length, std::max(shortestThumb, length * visible / whole));
  const float at = (length - thumb) * position / std::max(1.0f, whole - visible);
  return across ? Rect{rect.x + at, rect.y, thumb, rect.height}
                : Rect{rect.x, rect.y + at, rect.width, thumb};
}

float ScrollBar::PositionAt(float thumbMiddle) const {
  const Rect thumb = Thumb();
  const float start = across ? rect.x + thumb.width / 2 : rect.y + thumb.height / 2;
  const float length = across ? rect.width - thumb.width : rect.height - thumb.height;
  return std::clamp((thumbMiddle - start) / std::max(1.0f, length), 0.0f, 1.0f) * (whole - visible);
}

void GuiContext::OpenScroll(const Rect& viewport, Vec2& position, Vec2 content) {
  const Vec2 most = glm::max(content - Vec2{viewport.width, viewport.height}, Vec2(0));
  position = glm::clamp(position, Vec2(0), most);
  Surroundings& around = regions.back();
  around.scrolled = &position;
  around.viewport = viewport;
  around.content = content;
  for (bool across : {false, true}) {
    const ScrollBar bar = BarOf(viewport, position, content, across);
    if (bar.whole <= bar.visible + 0.5f) continue;
    around.bars[across] = IdOf(Kind::ScrollBar, bar.rect);
    MoveBar(around.bars[across], bar, across ? position.x : position.y);  // before what lies below it
  }
  Enter(viewport, position);
}

void GuiContext::MoveBar(int id, const ScrollBar& bar, float& position) {
  const gui::Event before = event;
  const Vec2 here = PointerHere();
  const float at = bar.across ? here.x : here.y;
  if (before == gui::Event::MouseDown && hot == 0) {
    const Rect thumb = bar.Thumb();
    grabbedAt = thumb.Contains(here) ? at - (bar.across ? thumb.Center().x : thumb.Center().y) : 0;
  }
  Press(id, bar.rect);
  if (hot == id && event == gui::Event::Used && before != gui::Event::Used)
    position = bar.PositionAt(at - grabbedAt);
}

void GuiContext::CloseScroll(const Surroundings& view) {
  Vec2& position = *view.scrolled;
  if (event == gui::Event::Scroll && PointerIn(view.viewport) && view.bars[0]) {
    position.y = std::clamp(position.y + motion.y * notchLength, 0.0f, view.content.y - view.viewport.height);
    gui::Use();
  }
  if (event != gui::Event::Repaint) return;
  for (bool across : {false, true}) {
    if (!view.bars[across]) continue;
    const ScrollBar bar = BarOf(view.viewport, position, view.content, across);
    DrawLook(bar.rect, {}, nullptr, skin.scrollBar, skin.scrollBar.normal);
    const Rect thumb = bar.Thumb();
    DrawLook(thumb, {}, nullptr, skin.scrollThumb, StateOf(skin.scrollThumb, view.bars[across], thumb));
  }
}

// ---- Automatic layout

gui::Area::Area(const Rect& rect) {
  if (CurrentEvent() == Event::None) return;
  const int id = guiNow->IdOf(GuiContext::Kind::Stack, rect);
  guiNow->Enter(rect);
  guiNow->stacks.push_back({id, {0, 0, rect.width, rect.height}, false});
}

gui::Row::Row() {
  if (CurrentEvent() != Event::None) guiNow->OpenStackInside(0, true);
}

gui::Column::Column(float width) {
  if (CurrentEvent() != Event::None) guiNow->OpenStackInside(width, false);
}

gui::ScrollColumn::ScrollColumn(Vec2& position, float height) {
  GuiContext* now = guiNow;
  if (CurrentEvent() == Event::None || now->stacks.empty()) return;
  const int id = now->NextStackId();
  const Stack* plan = now->PlanOf(id);
  const float content = plan ? plan->length : 0;
  const Rect viewport = now->Place({0, height}, Edges::All(stackMargin));
  now->OpenScroll(viewport, position, {viewport.width, content});
  const float bar = content > viewport.height ? barWidth : 0;
  now->stacks.push_back({id, {0, 0, viewport.width - bar, 0}, false});
}

void Stack::Add(float gap, float itsLength, float itsThickness, float marginBehind, bool isShare) {
  length += gap + itsLength;
  fixed += gap + (isShare ? 0 : itsLength);
  sharing += isShare;
  thickness = std::max(thickness, itsThickness);
  margin = marginBehind;
}

int GuiContext::NextStackId() {
  Stack& parent = stacks.back();
  return static_cast<int>(Mix(static_cast<uint32_t>(parent.id), static_cast<uint32_t>(++parent.inside)));
}

// What the last layout pass, or this one so far, knows about a stack.
const Stack* GuiContext::PlanOf(int id) {
  const auto& known = event == gui::Event::Layout ? plansBefore : plans;
  const auto found = known.find(id);
  if (found != known.end()) return &found->second;
  unplanned = true;
  return nullptr;
}

float GuiContext::ShareOf(const Stack& stack) {
  const float whole = stack.across ? stack.rect.width : stack.rect.height;
  const Stack* plan = PlanOf(stack.id);
  return std::max(0.0f, plan && plan->sharing > 0 ? (whole - plan->fixed) / static_cast<float>(plan->sharing)
                                                  : whole - stack.length);
}

// Lower things stand in the middle of their row.
float GuiContext::TopIn(const Stack& row, float height) {
  const Stack* plan = PlanOf(row.id);
  return row.rect.y + (plan ? std::max(0.0f, plan->thickness - height) / 2 : 0);
}

void GuiContext::OpenStackInside(float width, bool across) {
  if (stacks.empty()) return;
  const int id = NextStackId();
  const Stack& parent = stacks.back();
  const float start = parent.length + parent.Gap(stackMargin);
  Stack stack{id, {parent.rect.x, parent.rect.y + start, parent.rect.width, 0}, across, true};
  if (parent.across) {
    const Stack* plan = PlanOf(id);
    stack.shares = width <= 0;
    stack.rect = {parent.rect.x + start, TopIn(parent, plan ? plan->length : 0),
                  stack.shares ? ShareOf(parent) : width, 0};
  }
  stacks.push_back(stack);
}

void GuiContext::CloseStack() {
  const Stack stack = stacks.back();
  stacks.pop_back();
  if (event == gui::Event::Layout) plans.insert_or_assign(stack.id, stack);
  const float height = stack.across ? stack.thickness : stack.length;
  lastPlaced = {stack.rect.x, stack.rect.y, stack.rect.width, height};
  if (!stack.inFlow) return;
  Stack& parent = stacks.back();
  const float gap = parent.Gap(stackMargin);
  if (parent.across)
    parent.Add(gap, stack.rect.width, height, stackMargin, stack.shares);
  else
    parent.Add(gap, height, stack.rect.width, stackMargin, false);
}

Rect GuiContext::Place(gui::Size size, const Edges& margin, const std::function<float(float)>& needed) {
  if (stacks.empty()) return {};
  Stack& stack = stacks.back();
  const float gap = stack.Gap(stack.across ? margin.left : margin.top);
  const float start = stack.length + gap;
  Rect& placed = lastPlaced;
  if (stack.across) {
    placed.width = size.width > 0 ? size.width : ShareOf(stack);
    placed.height = size.height > 0 ? size.height : needed ? needed(placed.width) : 0;
    placed.x = stack.rect.x + start;
    placed.y = TopIn(stack, placed.height);
    stack.Add(gap, placed.width, placed.height, margin.right, size.width <= 0);
  } else {
    const bool shares = size.height <= 0 && !needed;
    placed.width = size.width > 0 ? size.width : stack.rect.width;
    placed.height = size.height > 0 ? size.height : shares ? ShareOf(stack) : needed(placed.width);
    placed.x = stack.rect.x;
    placed.y = stack.rect.y + start;
    stack.Add(gap, placed.height, placed.width, margin.bottom, shares);
  }
  return placed;
}

Rect GuiContext::PlaceText(std::string_view text, const Style& style, gui::Size size) {
  if (size.width <= 0) size.width = style.fixedWidth;
  if (size.height <= 0) size.height = style.fixedHeight;
  return Place(size, style.margin, [&](float width) { return gui::HeightOf(text, style, width); });
}

namespace gui {

void Label(std::string_view text, const Style& style, Size size) {
  if (CurrentEvent() != Event::None) Label(guiNow->PlaceText(text, style, size), text, style);
}

void Label(const Content& content, const Style& style, Size size) {
  if (CurrentEvent() != Event::None) Label(guiNow->PlaceText(content.text, style, size), content, style);
}

bool Button(std::string_view text, const Style& style, Size size) {
  return CurrentEvent() != Event::None && Button(guiNow->PlaceText(text, style, size), text, style);
}

bool Button(const Content& content, const Style& style, Size size) {
  return CurrentEvent() != Event::None &&
         Button(guiNow->PlaceText(content.text, style, size), content, style);
}

std::string TextField(std::string_view text, int longest, const Style& style, Size size) {
  if (CurrentEvent() == Event::None) return std::string(text);
  return TextField(guiNow->PlaceText({}, style, size), text, longest, style);
}

void Picture(Texture* texture, Size size) { Picture(Place(size), texture, Fit::Inside); }

void Space(float length) {
  if (CurrentEvent() == Event::None || guiNow->stacks.empty()) return;
  Stack& stack = guiNow->stacks.back();
  stack.Add(0, length, 0, 0, false);
}

Rect Place(Size size) {
  return CurrentEvent() == Event::None ? Rect{} : guiNow->Place(size, Edges::All(stackMargin));
}

Rect LastPlaced() { return guiNow ? guiNow->lastPlaced : Rect{}; }

}  // namespace gui
