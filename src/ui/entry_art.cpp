/*
 * Loads the pictures of the entry screens, draws the logo, buttons and panels with them, and works
 * out where things stand on the canvas. Pictures and failed attempts are kept in the kit's
 * `pictures`, so drawing code may ask for them in each pass. A missing picture comes back as null,
 * and the drawing functions then skip it or fall back on the theme. The loading rectangles all
 * start from `LoadingCenterV140`, which keeps the logo and the status box on one axis.
 */
#include "ui/entry_art.h"

#include "engine/base/log.h"
#include "engine/device/resources.h"
#include "engine/engine.h"
#include "ui/buttons.h"
#include "ui/canvas.h"
#include "ui/fills.h"
#include "ui/kit.h"
#include "ui/windows.h"

namespace {

constexpr float logoSide = 112, logoBottom = 146;
constexpr LinearColor darkLogo{0.18f, 0.18f, 0.18f, 0.9f};
constexpr Edges buttonBorder{12, 12, 8, 8};
constexpr LinearColor boardColor{0.015f, 0.025f, 0.033f, 0.46f};

struct ButtonLook {
  float size;
  bool bold;
  Color text;
  std::string_view normal, hover, pressed;  // keys of their images
};
constexpr ButtonLook primaryLook{
    19, true, {1, 0.91f, 0.71f}, "primary_normal", "primary_over", "primary_down"};
constexpr ButtonLook secondaryLook{15, false, {0.83f, 0.85f, 0.83f}, "row_normal", "row_over", "row_down"};

}  // namespace

namespace {

// Asked for once: what can't be read then stays away.
Texture* Art(const std::string& file, const std::string& tag, std::string_view key) {
  UiKit& kit = UiKit::Now();
  // The entry is made before the picture is read. If reading throws, the empty entry stays, and
  // later calls return null without another attempt or another line in the log.
  const auto [known, isNew] = kit.pictures.entryImages.try_emplace(file);
  if (!isNew) return known->second.Get();
  try {
    known->second = kit.questions.ContentPicture(file, {});
  } catch (const std::exception& failure) {
    LogWarning(tag + std::string(key) + " type=" + KindOf(failure));
  }
  return known->second.Get();
}

}  // namespace

Texture* EntryImage(std::string_view key) {
  const std::string file = "ui/entry-v078/" + std::string(key) + (key == "background" ? ".jpg" : ".png");
  return Art(file, "QZ_ENTRY_ART_UNAVAILABLE key=", key);
}

Texture* PcSelectionArtV141(std::string_view key) {
  return Art("ui/selection-v141/" + std::string(key) + ".png", "QZ_SELECTION_PC_ART_UNAVAILABLE key=", key);
}

Texture* PcLogoV139() {
  UiKit& kit = UiKit::Now();
  // The flag is set before loading starts, so there is a single attempt whatever comes of it.
  if (!std::exchange(kit.pictures.logoAttempted, true))
    kit.pictures.logo = LoadResourcePicture(kit.GetEngine(), "QzPcLogo139");
  return kit.pictures.logo.get();
}

void DrawPcLogoV139(std::optional<float> ratio) {
  Texture* logo = PcLogoV139();
  if (!logo) return;
  const Rect place = QzEntryPresentationV139::LoadingLogoV140(FullCanvas(), SafeCanvas());
  const gui::Keep keep;
  gui::color = darkLogo;
  gui::Picture(place, logo);
  const float lit = std::clamp(ratio.value_or(0), 0.0f, 1.0f);
  if (lit <= 0) return;
  gui::color = {};
  // The rectangle and the part of the picture shrink by the same share, so the lit strip lies
  // exactly over the dark logo. At a ratio of 0.25 it is 28 of the 112 units wide and shows the
  // left quarter.
  gui::PicturePart({place.x, place.y, place.width * lit, place.height}, logo, {0, 0, lit, 1});
}

bool EntryButton(const Rect& rect, std::string_view text, bool primary) {
  const ButtonLook& look = primary ? primaryLook : secondaryLook;
  Style style = Theme().button;
  style.size = look.size;
  style.bold = look.bold;
  style.anchor = Anchor::MiddleCenter;
  style.wrap = true;
  style.SetText(look.text);
  // The normal image decides for the whole set: without it, the border and backgrounds of the
  // theme's button stay.
  if (Texture* normal = EntryImage(look.normal)) {
    style.border = buttonBorder;
    style.normal.background = normal;
    style.hover.background = style.focused.background = EntryImage(look.hover);
    style.active.background = EntryImage(look.pressed);
  }
  return UiButtonV158(rect, text, style);
}

bool EntryMainButton(const Rect& rect, std::string_view text, bool allowed) {
  const gui::Keep keep;
  gui::enabled = gui::enabled && allowed;
  return EntryButton(rect, text, true);
}

void EntryBoard(const Rect& r, bool centred) {
  if (Texture* art = EntryImage(centred ? "panel_center" : "panel_side")) gui::Picture(r, art);
  // Drawn with or without the art, so text on the board has a dark ground even when the picture is
  // missing.
  gui::Fill({r.x + 1, r.y + 1, r.width - 2, r.height - 2}, boardColor);
  GoldRule(r.x + 16, r.y + 2, r.width - 32);
}

void EntryPanel225(const Rect& r) {
  // The shadow goes first, because the frame must cover all of it but the part that sticks out to
  // the right and below.
  gui::Fill({r.x + 6, r.y + 9, r.width, r.height}, {0, 0, 0, 0.35f});
  SkinSmallFrame(r);
  gui::Fill({r.x + 12, r.y + 1, r.width - 24, 2}, {0.83f, 0.66f, 0.37f});
  GoldRule(r.x + 20, r.Bottom() - 2, r.width - 40);
}

float QzEntryPresentationV139::LoadingCenterV140(const Rect& display, const Rect& safe) {
  // Half the logo, or half the safe area if that is narrower. This keeps the lower bound of the
  // clamp from passing the upper one, which `std::clamp` doesn't allow.
  const float half = std::min(logoSide, safe.width) / 2;
  // The middle of the whole screen, moved only as far as the logo needs to stay in the safe area.
  // With the middle at 400 and a safe area from 360 to 800, the result is 416.
  return std::clamp(display.Center().x, safe.x + half, safe.Right() - half);
}

Rect QzEntryPresentationV139::LoadingLogoV140(const Rect& display, const Rect& safe) {
  // The top is 146 above the safe area's lower edge and the logo is 112 high, which leaves 34
  // below it.
  return {LoadingCenterV140(display, safe) - logoSide / 2, safe.Bottom() - logoBottom, logoSide, logoSide};
}

Rect QzEntryPresentationV139::LoadingStatusV140(const Rect& display, const Rect& safe, float bottom,
                                                float height, float maximum) {
  constexpr float margins = 48;
  const float center = LoadingCenterV140(display, safe);
  // Twice the shorter way to a side, so the box can be centred under the logo without leaving the
  // safe area. With a center of 450 in a safe area from 0 to 800, that is 2 * 350 - 48 = 652.
  const float room = 2 * std::min(center - safe.x, safe.Right() - center) - margins;
  const float width = std::max(1.0f, std::min(maximum, room));
  return {center - width / 2, safe.Bottom() - bottom, width, height};
}

Rect QzEntryPresentationV139::KeyboardCard(const Rect& safe) {
  const float width = std::min(safe.width - 40, 760.0f);
  return {safe.Center().x - width / 2, safe.y + 76, width, 142};
}

Rect QzEntryPresentationV139::CoverUv(int width, int height, const Rect& display) {
  const float shape = float(std::max(width, 1)) / float(std::max(height, 1));
  // The display's shape divided by the picture's. Below 1 the sides are cut, otherwise the top and
  // bottom. A 1600 by 900 picture on an 800 by 600 display gives 0.75: the full height, and the
  // width from 0.125 to 0.875. The lower limits of 1 prevent a division by zero.
  const float part = std::max(display.width, 1.0f) / std::max(display.height, 1.0f) / shape;
  return part < 1 ? Rect{(1 - part) / 2, 0, part, 1} : Rect{0, (1 - 1 / part) / 2, 1, 1 / part};
}
