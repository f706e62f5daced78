/*
 * Paints a framed ground in layers, each fill over the earlier ones: shadow, edge, face, a shaded
 * head, then a rule and a short accent in the middle of the border.
 */
#include "ui/social_frame.h"

#include "ui/canvas.h"
#include "ui/fills.h"
#include "ui/palette.h"

namespace {

constexpr Color headTop{44 / 255.0f, 43 / 255.0f, 40 / 255.0f},
    headBottom{23 / 255.0f, 26 / 255.0f, 32 / 255.0f};
const LinearColor face = Paint247(17, 20, 25, 238), edge = Paint247(114, 91, 55), rule = Paint247(84, 69, 46),
                  accent = Paint247(181, 153, 99);
constexpr int headSteps = 23;

}  // namespace

void SocialFrameV166(const Rect& r) {
  if (!gui::Repainting()) return;
  const float hair = Hairline();
  Fill({r.x + 3, r.y + 4, r.width, r.height}, {0, 0, 0, 0.4f});
  Fill(r, edge);
  const Rect inside = InsideHairline(r);
  Fill(inside, face);
  // The strips are 2 high, 46 in all, so the head ends close to the rule at 47.
  for (int i = 0; i < headSteps; ++i) {
    // Dividing by 22 lets the last of the 23 strips reach headBottom.
    const float down = static_cast<float>(i) / (headSteps - 1);
    Fill({inside.x, inside.y + 2 * static_cast<float>(i), inside.width, 2},
         LinearColor::Seen(Lerp(headTop, headBottom, down)));
  }
  Fill({r.x + 14, r.y + 47, r.width - 28, hair}, rule);
  Fill({r.Center().x - 28, r.y, 56, hair}, accent);
}
