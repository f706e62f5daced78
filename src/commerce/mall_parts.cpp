/*
 * Paints the surfaces, labels and buttons that the mall's screens have in common, by handing its
 * fixed colours to the more basic mall drawing helpers.
 */
#include "commerce/mall_parts.h"

#include "ui/ui.h"

namespace {

struct Surface {
  Color edge, inside, line;
};
constexpr Surface plain{{0.13f, 0.18f, 0.23f}, {0.035f, 0.05f, 0.068f}, {0.2f, 0.25f, 0.29f}};
constexpr Surface marked{{0.48f, 0.37f, 0.18f}, {0.08f, 0.09f, 0.09f}, mallGold};

}  // namespace

void MallSurfaceV155(const Rect& rect, bool chosen) {
  const Surface& look = chosen ? marked : plain;
  MallFillV155(rect, look.edge);
  // The edge colour shows only because this smaller area is filled over it, so the fills must keep
  // this order, with the line last.
  const Rect inside = InsideHairline(rect);
  MallFillV155(inside, look.inside);
  MallFillV155({inside.x, inside.y, inside.width, Hairline()}, look.line);
}

void MallGoldLabel(const Rect& rect, std::string_view text, int size, Anchor anchor) {
  gui::Label(rect, text, MallTextV155(size, mallGold, anchor));
}

std::string DragonCoins(int64_t amount) { return Phrase("{} SÉ", amount); }

bool MallPrimaryButton(const Rect& rect, std::string_view text, bool allowed) {
  return MallButtonV155(rect, text, allowed, true);
}
