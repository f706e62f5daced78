/*
 * Shows the player's figure wearing an item from the mall, either on a stage that fills the screen
 * or in a small area beside the order. Both views share one ItemTryOn and ask it for the item in
 * each pass, drawing the figure once it is Shown and an explanation until then. On the stage
 * StageFingers holds the orbit of the view; beside the order the figure itself is turned.
 */
#include "commerce/fitting_room.h"

#include <cmath>

#include "commerce/mall_parts.h"
#include "game/game.h"
#include "inventory/inventory.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

using State = ItemTryOn::State;

constexpr float facing = 335;            // degrees
constexpr float besideOrder = 1.04f;     // zoom
constexpr double stagePause = 1.0 / 30;  // s between two pictures
constexpr float turnStep = 30, zoomStep = 0.15f;
constexpr float leastHintWidth = 720;
constexpr Color ground{0.018f, 0.026f, 0.037f};

std::string_view Explanation(State state) {
  switch (state) {
    case State::Unknown:
      return LL("A tárgy modelladata még nem érhető el.", "The item model data is not available yet.");
    case State::Unwearable:
      return LL("Ehhez a tárgyhoz nincs felpróbálható modell.", "This item has no wearable preview model.");
    case State::WrongForm:
      return LL("A karakter jelenlegi alakjával nem próbálható fel.",
                "Cannot try this on with the character's current form.");
    case State::Missing:
      return LL("Ez a modell ehhez a kaszthoz még nem jeleníthető meg. A felszerelésed változatlan.",
                "This model cannot be displayed for this class yet. Your equipment is unchanged.");
    // Speaks for the states without a text of their own, such as Waiting. Shown doesn't get here,
    // as both callers draw the figure instead.
    default:
      return LL("A karaktered és a tárgy modelljének betöltése…",
                "Loading your character and the item model…");
  }
}

}  // namespace

FittingRoom::FittingRoom(QzMorvGame& game) : game(game), tryOn(game), fingers(game) {}
FittingRoom::~FittingRoom() = default;

void FittingRoom::Enter() {
  fingers.Enter();
  tryOn.figure.angle = facing;
}

void FittingRoom::Release() { tryOn.Release(); }

// Only Unwearable rules an item out. WrongForm and Missing count as fitting, and their reason is
// shown in the figure's place.
bool FittingRoom::Fits(int64_t item) { return tryOn.Try(item) != State::Unwearable; }

// ---- The whole screen

FittingRoom::Leaves FittingRoom::DrawStudio258(int64_t item) {
  const Rect safe = SafeCanvas();
  // 70 units stay free above for the title and 66 below for the controls: a safe height of 720
  // gives a stage of 584. It never gets lower than 90. DrawStage and DrawControls rely on this
  // rect, so it is set first.
  stage = {safe.x + 12, safe.y + 70, safe.width - 24, std::max(90.0f, safe.height - 136)};
  fingers.Stand(stage);
  const float top = safe.y + 6;
  MallGoldLabel({stage.x + 8, top, stage.width - 160, 22},
                LL("ITEMSHOP  /  PRÓBAFÜLKE", "ITEMSHOP  /  FITTING ROOM"), 13);
  MallLabelV155({stage.x + 8, top + 20, stage.width - 146, 39}, game.items->ItemName(item), 23);
  // Closing ends the pass at once, before the stage and the controls are drawn.
  if (MallButtonV155({stage.Right() - 112, top + 4, 112, 48}, LL("Bezárás", "Close")))
    return Leaves::Altogether;
  DrawStage(item);
  return DrawControls() ? Leaves::ToOrder : Leaves::No;
}

void FittingRoom::DrawStage(int64_t item) {
  gui::Picture(stage, &StudioBackdrop258());
  MallFillV155({stage.x, stage.y, stage.width, Hairline()}, mallGold);
  // The figure is shared with DrawBesideOrder, which sets another pause, so each view sets its own
  // before drawing.
  tryOn.figure.pause = stagePause;
  const State state = tryOn.Try(item);
  if (state == State::Shown) return tryOn.figure.Draw(stage, fingers.orbit);
  MallLabelV155({stage.x + 22, stage.Center().y - 44, stage.width - 44, 88}, Explanation(state), 19, false,
                Anchor::MiddleCenter);
}

bool FittingRoom::DrawControls() {
  const float x = stage.x, y = stage.Bottom() + 6;
  if (MallButtonV155({x, y, 52, 48}, "‹")) fingers.orbit.Turn(-turnStep, 0);
  if (MallButtonV155({x + 56, y, 52, 48}, "›")) fingers.orbit.Turn(turnStep, 0);
  if (MallButtonV155({x + 116, y, 52, 48}, "−")) fingers.orbit.Magnify(-zoomStep);
  if (MallButtonV155({x + 172, y, 52, 48}, "+")) fingers.orbit.Magnify(zoomStep);
  // The buttons at both ends take up 440 units, so the hint is left out where too little would
  // remain between them.
  if (stage.width > leastHintWidth)
    MallLabelV155(
        {x + 237, y, stage.width - 440, 48},
        LL("Húzd körbe a karaktered · Csak előnézet", "Drag to orbit your character · Preview only"), 15,
        true, Anchor::MiddleCenter);
  return MallPrimaryButton({stage.Right() - 166, y, 166, 48}, LL("Tárgy adatai", "Item details"), true);
}

// A dark blue with a soft glow in its middle, and a narrow band of light near the feet.
Texture& FittingRoom::StudioBackdrop258() {
  // Painted once, at the first use, and kept as long as the fitting room.
  if (studioBackdrop258) return *studioBackdrop258;
  constexpr int width = 96, height = 64;
  std::vector<Color32> pixels;
  for (int row = 0; row < height; ++row)
    for (int column = 0; column < width; ++column) {
      // `up` and `aside` are distances from about the middle, as parts of the picture's size. The
      // glow peaks near row 32, the band of light near row 7, where up + 0.39 is almost 0. The
      // factor 190 keeps the band narrow: five rows higher, at row 12, about a third of it is
      // left.
      const float up = (static_cast<float>(row) + 0.5f) / height - 0.51f,
                  aside = (static_cast<float>(column) + 0.5f) / width - 0.5f,
                  glow = std::exp(-7 * aside * aside - 3 * up * up),
                  floor = std::exp(-10 * aside * aside - 190 * (up + 0.39f) * (up + 0.39f));
      pixels.push_back(
          ToColor32({0.023f + 0.072f * glow + 0.055f * floor, 0.041f + 0.115f * glow + 0.036f * floor,
                     0.069f + 0.143f * glow + 0.017f * floor}));
    }
  studioBackdrop258 = std::make_unique<Texture>(width, height, std::move(pixels),
                                                TextureOptions{.wrap = Wrap::Clamp}, "Qz atelier backdrop");
  return *studioBackdrop258;
}

// ---- Beside the order

bool FittingRoom::DrawBesideOrder(int64_t item, const Rect& r) {
  MallFillV155(r, ground);
  const State state = tryOn.Try(item);
  if (state != State::Shown) {
    game.items->ItemIcon(item, {r.Center().x - 48, r.y + 12, 96, 96});
    MallLabelV155(
        {r.x + 16, r.y + 112, r.width - 32, r.height - 116},
        state == State::Waiting ? LL("Felpróbálás előkészítése…", "Preparing try-on…") : Explanation(state),
        16, true, Anchor::MiddleCenter);
    // Icon and text have filled the area, but no figure is there, which is what the caller is
    // told.
    return false;
  }
  tryOn.figure.pause = ItemTryOn::pause;
  tryOn.figure.Draw(r, besideOrder, false);
  // The signs are the reverse of those in DrawControls: here the figure turns, there the view goes
  // round it.
  if (MallButtonV155({r.x + 8, r.Bottom() - 48, 46, 40}, "‹")) tryOn.figure.Turn(turnStep);
  if (MallButtonV155({r.Right() - 54, r.Bottom() - 48, 46, 40}, "›")) tryOn.figure.Turn(-turnStep);
  // Even a Shown item can give false here, as long as the figure isn't ready.
  return tryOn.figure.Ready();
}
