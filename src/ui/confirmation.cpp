/*
 * Times how long something has stood in view unchanged, and ties a press to the version it began
 * on. Look must run in each pass that shows it; the other methods judge by the frame and times it
 * left behind.
 */
#include "ui/confirmation.h"

#include "engine/gui/gui.h"
#include "ui/kit.h"
#include "ui/language_pick.h"
#include "ui/notices.h"

void Reading::Look(bool same) {
  const UiKit& kit = UiKit::Now();
  // One frame of leeway: last seen in frame 10, it is still in view in 11, but in 12 it begins
  // anew.
  const bool inView = frame >= kit.Frame() - 1;
  frame = kit.Frame();
  last = kit.Clock();
  if (same && inView) return;
  since = kit.Clock();
  ++version;
}

void Reading::Again() { frame = -1; }

double Reading::Age() const {
  const UiKit& kit = UiKit::Now();
  return frame >= kit.Frame() - 1 ? kit.Clock() - since : 0;
}

bool Reading::Done() const {
  const UiKit& kit = UiKit::Now();
  return Age() >= readingTime && !kit.taps.Outlasts(since + glanceTime, kit.Clock());
}

bool Reading::TappedOn() const {
  const UiKit& kit = UiKit::Now();
  return kit.taps.Outlasts(last, kit.Clock());
}

bool Reading::Button(const Rect& rect, std::string_view caption, bool allowed, bool deliberate) {
  const gui::Keep keep;
  gui::deliberate = deliberate;
  const gui::Item thisVersion(rect, version);  // a press on another one doesn't end here
  return draw({0, 0, rect.width, rect.height}, caption, allowed);
}

void TellChange() {
  SetMessage(LL("Közben megváltozott, amit jóváhagynál. Nézd át újra.",
                "What you were about to confirm has changed. Look at it again."));
}
