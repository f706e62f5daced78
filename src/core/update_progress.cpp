/*
 * Draws the update panel at the bottom of the safe area and handles its one button. Each frame it
 * builds a fresh view from the state kept in StartUp, chooses the panel's size, and lays the
 * texts, steps and bar out on a Sheet. The positions are written for the full height, and the
 * Sheet scales them when the screen is too low. Pressing the button asks the update module to
 * install.
 */
#include "core/update_progress.h"

#include <cmath>

#include "core/start_up.h"
#include "core/update_module.h"
#include "core/update_presentation.h"
#include "engine/base/clock.h"
#include "engine/engine.h"
#include "engine/gui/gui.h"
#include "game/game.h"
#include "ui/ui.h"

namespace {

// The button adds 44 units to the height; the rest of the layout stays where it is.
constexpr float plainHeight = 248, actionHeight = 292, widest = 840;
constexpr float unknownPart = 0.18f;   // of the track, that moves while the size isn't known
constexpr double unknownSpeed = 0.23;  // tracks each second

constexpr Color headingColor{0.97f, 0.94f, 0.86f, 1}, detailColor{0.82f, 0.86f, 0.90f, 1},
    smallColor{0.69f, 0.75f, 0.80f, 1};
constexpr LinearColor stepOn{0.82f, 0.64f, 0.34f, 1}, stepOff{0.16f, 0.21f, 0.27f, 1};

// Lays out in the units of the panel at its full height.
struct Sheet {
  Rect panel;
  float scale;

  // The width in sheet units, which grows as the scale falls: 600 on the screen at scale 0.5 are
  // 1200 units.
  float Width() const { return panel.width / scale; }
  // With the panel at (100, 50) and scale 0.5, the point (24, 14) lands at (112, 57).
  Rect At(float x, float y, float width, float height) const {
    return {panel.x + x * scale, panel.y + y * scale, width * scale, height * scale};
  }
  void Text(const Rect& rect, std::string_view text, float size, const Color& color) const {
    // Works on a copy, so the skin's own label style keeps its size and color.
    Style style = gui::Skin().label;
    // Sizes become whole numbers, with halves going to the even one: 13 at scale 0.5 is 6.5 and
    // becomes 6.
    style.size = static_cast<float>(RoundHalfEven(size * scale));
    style.wrap = true;
    style.SetText(color);
    gui::Label(rect, text, style);
  }
};

void DrawSteps(const Sheet& sheet, float left, float width, int reached, bool english) {
  constexpr float gap = 8;
  const std::string_view names[] = {LL("Ellenőrzés", "Check", english), LL("Letöltés", "Download", english),
                                    LL("Hitelesítés", "Verify", english), LL("Alkalmazás", "Apply", english)};
  // Four steps have three gaps between them: a width of 792 gives (792 - 24) / 4 = 192 each.
  float stepWidth = (width - 3 * gap) / 4;
  for (int i = 0; i < 4; ++i) {
    float x = left + static_cast<float>(i) * (stepWidth + gap);
    // Steps already passed stay lit: with 2 reached, the first three are on.
    gui::Fill(sheet.At(x, 91, stepWidth, 3), i <= reached ? stepOn : stepOff);
    sheet.Text(sheet.At(x, 97, stepWidth, 22), names[i], 13, smallColor);
  }
}

void DrawTrack(const Rect& track, const QzUpdateView201& view, double now) {
  gui::Fill(track, {0.10f, 0.15f, 0.20f, 1});
  Rect fill = track;
  if (view.KnownProgress) {
    fill.width *= static_cast<float>(view.Ratio);
  } else {
    auto there = static_cast<float>(std::fmod(now * unknownSpeed, 2));  // 0..1 to the right, 1..2 back
    fill.width *= unknownPart;
    // Folds 0..2 into a way there and back: 0.5 and 1.5 both put the bar halfway. It moves within
    // the track's width less its own, so it doesn't run over the end.
    fill.x += (track.width - fill.width) * (1 - std::abs(there - 1));
  }
  gui::Fill(fill, {0.88f, 0.70f, 0.39f, 1});
}

}  // namespace

// On a safe area of 1280 by 720 at the origin, the margin is 24, the width 840 and the height 248
// without a button, which puts the corner at (220, 448). The lower limits of 1 keep the size
// positive on a tiny area.
Rect UpdateProgress::Updater205Bounds(bool withAction, const Rect& safe) {
  float margin = std::min(0.035f * safe.width, 24.0f);
  float width = std::clamp(safe.width - 2 * margin, 1.0f, widest);
  float height = std::min(withAction ? actionHeight : plainHeight, std::max(safe.height - 2 * margin, 1.0f));
  return {safe.Center().x - width / 2, safe.Bottom() - margin - height, width, height};
}

void UpdateProgress::DrawUpdater201(const Rect& safe, bool english) {
  const StartUp& boot = *game.startUp;
  QzUpdateView201 view = QzUpdatePresentation201::Build(boot.bootState, boot.bootError, boot.bootBytes,
                                                        boot.bootTotal, english, boot.bootRate205);
  Rect r = Updater205Bounds(view.ShowAction, safe);
  gui::Fill({r.x + 3, r.y + 6, r.width, r.height}, {0, 0, 0, 0.35f});
  gui::Fill(r, {0.018f, 0.03f, 0.046f, 0.98f});
  gui::Fill({r.x, r.y, r.width, 2}, {0.85f, 0.68f, 0.38f, 1});
  gui::Fill({r.x, r.Bottom() - 1, r.width, 1}, {0.26f, 0.30f, 0.34f, 1});

  // The scale follows the height alone and doesn't exceed 1, so a tall screen doesn't enlarge the
  // text. It must use the same full height as the bounds did.
  Sheet sheet{r, std::min(r.height / (view.ShowAction ? actionHeight : plainHeight), 1.0f)};
  constexpr float left = 24;
  float width = sheet.Width() - 2 * left;
  sheet.Text(sheet.At(left, 14, width, 20), view.Badge, 13, smallColor);
  sheet.Text(sheet.At(left, 39, width, 46), view.Heading, 25, headingColor);
  DrawSteps(sheet, left, width, view.Step, english);
  DrawTrack(sheet.At(left, 128, width, 10), view, game.GetEngine().clock.Now());
  sheet.Text(sheet.At(left, 147, width, 48), view.Detail, 17, detailColor);
  sheet.Text(sheet.At(left, 196, width, 23), view.Transfer, 13, smallColor);
  sheet.Text(sheet.At(left, 222, width, 22), view.Hint, 13, smallColor);

  if (!view.ShowAction) return;
  // Dividing by the scale cancels the one in At, so the button is up to 380 wide on the screen
  // itself, however small the panel, as long as the text column has room.
  float buttonWidth = std::min(width, 380 / sheet.scale);
  // The button starts at 292 - 47 = 245, just below the hint, which ends at 244.
  if (gui::Button(sheet.At((sheet.Width() - buttonWidth) / 2, actionHeight - 47, buttonWidth, 37),
                  view.Action))
    Install();
}

void UpdateProgress::Install() {
  try {
    game.updates->install();
  } catch (const std::exception&) {
    // The state stays as it is and only the code is set. The next view shows it in the detail, and
    // in "apk-ready" it brings up the retry button, until a snapshot overwrites it.
    game.startUp->bootError = "UPDATE_INSTALL";
  }
}
