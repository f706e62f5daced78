/*
 * Shows the way to the next level as four orbs that fill one after another. ExperienceHUD builds a
 * gauge from the character's stats at each call, draws only while repainting, but checks for a tap
 * every time. A tap puts the exact numbers into a message, or a waiting text while the maximum
 * isn't known.
 */
#include "hud/experience.h"

#include <algorithm>

#include "engine/text/numbers.h"
#include "game/game.h"
#include "hud/hud.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

constexpr Rect place{204, 682, 105, 37};  // beside the vitals
constexpr Rect firstPoint{5, 9, 19, 19};  // in that
constexpr float pointStep = 25;

std::string Exactly(const QzExperienceGauge& gauge) {
  if (!gauge.Known()) return std::string(LL("A tapasztalatadatokra várunk…", "Waiting for experience data…"));
  const std::string percent = Fixed(gauge.Percent(), 2, InEnglish() ? englishNumbers : hungarianNumbers);
  return Phrase("EXP · {} / {} · {}%", gauge.Current, gauge.Maximum, percent);
}

}  // namespace

// Current is held between 0 and Maximum, so an unknown maximum of 0 makes both 0.
QzExperienceGauge::QzExperienceGauge(int64_t current, int64_t maximum)
    : Current(std::clamp<int64_t>(current, 0, std::max<int64_t>(maximum, 0))),
      Maximum(std::max<int64_t>(maximum, 0)) {}

// A way of less than four steps has no quarters.
float QzExperienceGauge::Fill(int point) const {
  // With 600 of 1000 a quarter is 250: points 0 and 1 are full, point 2 has 100 of 250, which is
  // 0.4, and point 3 is clamped up to 0.
  const int64_t quarter = Maximum / points;
  if (quarter == 0) return 0;
  const int64_t beyond = Current - quarter * point;
  return static_cast<float>(std::clamp(static_cast<double>(beyond) / static_cast<double>(quarter), 0.0, 1.0));
}

// Divides by Maximum, so Known has to be asked first, as Exactly does.
double QzExperienceGauge::Percent() const {
  return 100.0 * static_cast<double>(Current) / static_cast<double>(Maximum);
}

// Placed under the name of the vitals, so the gauge goes where they go, while PaintHud looks up
// its opacity as experience.
Rect Experience::Box() { return QzAndroidCanvas::Place("vitals", place, SafeCanvas()); }

void Experience::ExperienceHUD() const {
  const Rect r = Box();
  const HudTint tint = game.hud->PaintHud("experience", r);
  const QzCharacterStats& stats = game.state->character.stats;
  const QzExperienceGauge gauge(stats.exp, stats.nextExp);
  if (gui::Repainting()) {
    Classic("exp", r);
    Texture* orb = ClassicTexture("expPoint");
    for (int i = 0; orb && i < QzExperienceGauge::points; ++i) {
      const float fill = gauge.Fill(i), high = firstPoint.height * fill;
      const Rect full{r.x + firstPoint.x + pointStep * static_cast<float>(i), r.y + firstPoint.y,
                      firstPoint.width, firstPoint.height};
      // The orb fills from below: at 0.4 it shows its lowest 7.6 of 19, with the same share of the
      // texture, so nothing is squeezed.
      if (fill > 0) gui::PicturePart({full.x, full.Bottom() - high, full.width, high}, orb, {0, 0, 1, fill});
    }
  }
  if (UiHitAreaV158(r)) SetMessage(Exactly(gauge));
}
