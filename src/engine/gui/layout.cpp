/*
 * Gives controls their places in nested columns and rows, though the content of a stack is only
 * known at its end. In a pass that learns, Close keeps the finished stack under its id, and later
 * passes look there for shares, heights and scrolled lengths. An id comes from the parent's id and
 * a count, so things must be opened in the same order in both passes.
 */
#include "engine/gui/layout.h"

#include <algorithm>

#include "engine/gui/control_numbers.h"

void Layout::BeginPass(bool nowLearns) {
  learns = nowLearns;
  used = guessed = false;
  if (!learns) return;
  // This pass writes new results while it reads those of the layout pass before; a pass that
  // doesn't learn reads the newest.
  std::swap(learned, learnedBefore);
  learned.clear();
}

const Layout::Stack* Layout::Known(int id) {
  const auto& known = learns ? learnedBefore : learned;
  const auto found = known.find(id);
  if (found != known.end()) return &found->second;
  guessed = true;
  return nullptr;
}

int Layout::NextId() {
  Stack& parent = stacks.back();
  return static_cast<int>(Mix(static_cast<uint32_t>(parent.id), static_cast<uint32_t>(++parent.inside)));
}

void Layout::Stack::Add(float gap, float itsLength, float itsThickness, float marginBehind, bool isShare) {
  length += gap + itsLength;
  fixed += gap + (isShare ? 0 : itsLength);
  sharing += isShare;
  thickness = std::max(thickness, itsThickness);
  margin = marginBehind;
}

// A row 300 wide, with 100 fixed and two that share, gives 100 to each. When nothing is known of
// it, the one that asks gets the whole rest.
float Layout::ShareOf(const Stack& stack) {
  const float whole = stack.across ? stack.rect.width : stack.rect.height;
  const Stack* known = Known(stack.id);
  if (!known || known->sharing == 0) return std::max(0.0f, whole - stack.length);
  return std::max(0.0f, (whole - known->fixed) / static_cast<float>(known->sharing));
}

// Lower things stand in the middle of their row.
float Layout::TopIn(const Stack& row, float height) {
  const Stack* known = Known(row.id);
  // In a row known to be 40 high, a thing of 20 starts 10 down.
  return row.rect.y + (known ? std::max(0.0f, known->thickness - height) / 2 : 0);
}

// ---- Stacks

void Layout::OpenArea(int id, float width, float height) {
  used = true;
  stacks.push_back({id, {0, 0, width, height}, false});
}

void Layout::OpenInside(float width, bool across) {
  if (stacks.empty()) return;
  const int id = NextId();
  const Stack& parent = stacks.back();
  const float start = parent.length + parent.GapBefore(usualMargin.top);
  Stack stack{id, {parent.rect.x, parent.rect.y + start, parent.rect.width, 0}, across, true};
  if (parent.across) {
    const Stack* known = Known(id);
    stack.shares = width <= 0;
    stack.rect = {parent.rect.x + start, TopIn(parent, known ? known->length : 0),
                  stack.shares ? ShareOf(parent) : width, 0};
  }
  stacks.push_back(stack);
}

Layout::Scrolled Layout::PlaceScrolled(float height) {
  if (stacks.empty()) return {};
  const int id = NextId();
  const Stack* known = Known(id);
  // OpenScrolled opens its stack under this id, so the length that Close keeps is found here in a
  // later pass.
  return {id, Place({0, height}, usualMargin), known ? std::optional(known->length) : std::nullopt};
}

void Layout::OpenScrolled(const Scrolled& scrolled, float width) {
  stacks.push_back({scrolled.id, {0, 0, width, 0}, false});
}

void Layout::CloseTo(size_t count) {
  while (stacks.size() > count) Close();
}

void Layout::Close() {
  const Stack stack = stacks.back();
  stacks.pop_back();
  if (learns) learned.insert_or_assign(stack.id, stack);
  const float height = stack.across ? stack.thickness : stack.length;
  lastPlaced = {stack.rect.x, stack.rect.y, stack.rect.width, height};
  if (!stack.inFlow) return;
  Stack& parent = stacks.back();
  // Nothing was added to the parent while the inner stack was open, so this is the same gap that
  // OpenInside started it with.
  const float gap = parent.GapBefore(usualMargin.top);
  if (parent.across)
    parent.Add(gap, stack.rect.width, height, usualMargin.right, stack.shares);
  else
    parent.Add(gap, height, stack.rect.width, usualMargin.bottom, false);
}

// ---- What stands in them

Rect Layout::Place(gui::Size size, const Edges& margin, const Needed& needed) {
  if (stacks.empty()) return {};
  Stack& stack = stacks.back();
  // Margins overlap: 4 behind the last thing and 10 before this one make a gap of 10. The first
  // thing has no gap.
  const float gap = stack.GapBefore(stack.across ? margin.left : margin.top);
  const float start = stack.length + gap;
  Rect placed;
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
  return lastPlaced = placed;
}

void Layout::Space(float length) {
  // It leaves no margin behind, so the next gap is just what the next thing wants.
  if (!stacks.empty()) stacks.back().Add(0, length, 0, 0, false);
}
