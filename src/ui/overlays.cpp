/*
 * Keeps what lies over the interface sorted from the topmost down, and finds in that order who
 * gets a point, a press or the Back button. Poll notes when a row went, and BeginPass fixes what
 * lies under the pointer and over the whole screen, so that the buttons of one pass get one
 * answer. `drawn` names the overlay being drawn; the cover tests compare with it, a smaller value
 * lying higher.
 */
#include "ui/overlays.h"

#include <algorithm>
#include <ranges>

#include "engine/base/find.h"
#include "engine/gui/gui.h"
#include "ui/kit.h"

namespace {

constexpr double afterwards = 0.35;  // s

bool Covers(const OverlayRow& row, Vec2 point) { return !row.covers || row.covers(point); }

// What lies below isn't pressed, scrolled or pulled.
void KeepPress() {
  if (gui::CurrentEvent() == gui::Event::MouseDown || gui::CurrentEvent() == gui::Event::Scroll) gui::Use();
}

}  // namespace

void Overlays::Add(OverlayRow row) {
  // Rows of the same place stay in the order they were added, and the searches take the first that
  // fits.
  const auto next = std::ranges::upper_bound(rows, row.place, {}, &Row::place);
  rows.insert(next, Row{std::move(row)});
}

void Overlays::Poll(double time) {
  now = time;
  for (Row& row : rows)
    if (std::exchange(row.wasThere, row.there()) && !row.wasThere) row.gone = now;
}

void Overlays::BeginPass() {
  overPointer = TopAt(gui::CanvasPointer());
  overAll = TopOverAll();
}

Overlay Overlays::TopAt(Vec2 point) const {
  const auto* found = FindIf(rows, [&](const Row& row) {
    // A row that went at 10 s is still found here until 10.35 s. While `off` is set, neither kind
    // counts.
    return (There(row) || (!off && now < row.gone + afterwards)) && Covers(row, point);
  });
  return found ? found->place : Overlay::None;
}

bool Overlays::TappedOn(Vec2 point) const {
  return std::ranges::any_of(rows, [&](const Row& row) {
    return now < row.gone + readingTime && UiKit::Now().taps.Outlasts(row.gone, now) && Covers(row, point);
  });
}

// Asks the rows anew, while Held() keeps the answer from BeginPass.
bool Overlays::AllCovered() const { return TopOverAll() < drawn; }

Overlay Overlays::TopOverAll() const {
  const auto* found = FindIf(rows, [&](const Row& row) { return !row.covers && There(row); });
  return found ? found->place : Overlay::None;
}

bool Overlays::HoldPlayer() const {
  return std::ranges::any_of(rows, [&](const Row& row) { return row.holdsPlayer && There(row); });
}

const OverlayRow* Overlays::At(Vec2 point) const {
  return FindIf(rows, [&](const Row& row) { return There(row) && Covers(row, point); });
}

std::string Overlays::Context() const {
  const auto* found = FindIf(rows, [&](const Row& row) { return row.context && There(row); });
  return found ? found->context() : std::string();
}

bool Overlays::Back() const {
  const auto* found = FindIf(rows, [&](const Row& row) { return row.back && There(row); });
  if (!found) return false;
  found->back();
  return true;
}

// In the picture the topmost comes last, and gets the player's presses first.
void Overlays::Draw(bool overPanels) const {
  const auto draw = [&](const Row& row) {
    if (!row.draw || (row.place < Overlay::Panel) != overPanels || !There(row)) return;
    // Has to stand before Held(), which compares with `drawn`: the overlay that covers all keeps
    // its own buttons, those below it lose theirs.
    const DrawnOverlay here(row.place);
    const gui::Keep keep;
    gui::enabled = gui::enabled && !Held();
    row.draw();
    // Only after drawing, so that the row's own controls get the press before it is used up for
    // the rows below.
    if (Covers(row, gui::CanvasPointer())) KeepPress();
  };
  if (gui::Repainting())
    std::ranges::for_each(rows | std::views::reverse, draw);
  else
    std::ranges::for_each(rows, draw);
}

DrawnOverlay::DrawnOverlay(Overlay place) : before(std::exchange(UiKit::Now().overlays.drawn, place)) {}
DrawnOverlay::~DrawnOverlay() { UiKit::Now().overlays.drawn = before; }
