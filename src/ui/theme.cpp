/*
 * Makes the styles that panels share from the engine's skin, along with the small textures behind
 * them. SetupStyles does its work once, and Theme, Caption and MallTextV155 then hand out
 * references into the theme of the running kit. The last two start from copies of its finished
 * styles, so SetupStyles has to run before them.
 */
#include "ui/theme.h"

#include "engine/gui/gui.h"
#include "ui/clarity.h"
#include "ui/color_design.h"
#include "ui/kit.h"

namespace {

constexpr int surfaceSide = 16;
constexpr Color white{};
constexpr Color titleGold{0.94f, 0.79f, 0.49f}, noticeGold{0.86f, 0.71f, 0.44f};

// Size in the upper 32 bits, then anchor, red, green and blue with eight bits each. Alpha has no
// place in it, so colours that differ only there share a style.
uint64_t KeyOf(int size, const Color& color, Anchor anchor) {
  const Color32 c = ToColor32(color);
  return uint64_t(uint32_t(size)) << 32 | uint64_t(anchor) << 24 | uint64_t(c.r) << 16 | uint64_t(c.g) << 8 |
         c.b;
}

// Padding of a style, which reads better where left and right, and top and bottom, are alike.
constexpr Edges Pad(float across, float down) { return {across, across, down, down}; }

}  // namespace

const MobileTheme& Theme() { return UiKit::Now().theme; }

std::unique_ptr<Texture> ThemeSurface(const Color& top, const Color& bottom, const Color& edge) {
  auto texture =
      std::make_unique<Texture>(surfaceSide, surfaceSide, TextureOptions{.wrap = Wrap::Clamp}, "Theme");
  constexpr int last = surfaceSide - 1;
  const std::span<Color32> pixels = texture->Write();
  for (int row = 0; row <= last; ++row)
    for (int column = 0; column <= last; ++column) {
      const bool rim = row == 0 || row == last || column == 0 || column == last;
      // Row 0 is the bottom: row 5 is a third of the way to the top colour, and row 15 would reach
      // it if it weren't rim.
      const Color inside = Lerp(bottom, top, static_cast<float>(row) / last);
      pixels[size_t(row * surfaceSide + column)] = ToColor32(rim ? edge : inside);
    }
  texture->ReleasePixels();
  return texture;
}

std::unique_ptr<Texture> UIColor(const Color& color) {
  auto texture = std::make_unique<Texture>(1, 1, TextureOptions{.wrap = Wrap::Clamp}, "Color");
  texture->Write()[0] = ToColor32(color);
  return texture;
}

// The style only points at its texture, which the theme owns. The pointer outlasts growth of the
// vector, since that moves the owners and not the textures.
Style::State MobileTheme::Face(const Color& text, const Color& top, const Color& bottom, const Color& edge) {
  surfaces.push_back(ThemeSurface(top, bottom, edge));
  return {surfaces.back().get(), text};
}

void MobileTheme::SetupStyles() {
  if (styles) return;
  CreateMobileTheme();
  // Set last, so that the next pass tries again if making the styles throws.
  styles = true;
}

void MobileTheme::CreateMobileTheme() {
  const GuiSkin& skin = gui::Skin();
  const Color text = QzPcRuntimePalette::RawColorOf(PcUiPalette().Text);

  label = skin.label;
  label.size = 18;
  label.wrap = true;
  label.normal.text = text;
  // Copied once size, wrapping and colour of the label are set; a later change to the label
  // wouldn't reach these.
  small = title = center = label;
  small.size = 14;
  title.size = 28;
  title.bold = true;
  title.normal.text = titleGold;
  center.anchor = Anchor::MiddleCenter;

  button = skin.button;
  button.size = 17;
  button.wrap = true;
  button.padding = Pad(10, 5);
  ApplyPcButtonStyle(button);
  // The engine's skin is changed in place, so what is drawn with it directly follows too. The
  // button above was copied before this, while box and text field are taken from the skin
  // afterwards.
  ApplyPcButtonStyle(gui::Skin().button);
  ApplyPcBarStyles(gui::Skin());

  box = skin.box;
  box.padding = Edges::All(18);
  box.border = Edges::All(2);
  box.normal = Face(box.normal.text, {0.05f, 0.06f, 0.07f}, {0.025f, 0.03f, 0.04f}, {0.27f, 0.26f, 0.23f});

  input = skin.textField;
  input.size = 22;
  input.padding = Pad(12, 8);
  input.border = Edges::All(2);
  input.normal = Face(white, {0.024f, 0.03f, 0.04f}, {0.016f, 0.02f, 0.025f}, {0.35f, 0.32f, 0.25f});
  input.focused = Face(white, {0.055f, 0.07f, 0.08f}, {0.024f, 0.03f, 0.035f}, {0.77f, 0.61f, 0.34f});

  noticeText = noticeTitle = small;
  noticeText.size = 15;
  noticeText.clip = true;
  noticeTitle.size = 11;
  noticeTitle.bold = true;
  noticeTitle.normal.text = noticeGold;

  worldNotice = center;
  worldNotice.size = 20;
  worldNotice.bold = worldNotice.clip = true;
  worldNotice.normal.text = white;
  worldNotice.outline = readableOutline247;

  frameTitle = title;
  frameTitle.size = 20;
  frameTitle.anchor = Anchor::MiddleCenter;
  frameTitle.wrap = false;
  frameTitle.clip = true;
  frameTitle.normal.text = text;
}

// ---- Styles for a size and a place

const Style& Caption(int size, Anchor anchor) {
  MobileTheme& theme = UiKit::Now().theme;
  // Sixteen keys for each size leave room for the anchor: size 14 with an anchor of value 4 gives
  // 228.
  Style& style = theme.captionStyles.try_emplace(int(anchor) + size * 16, theme.small).first->second;
  // Set in every call, also on a style that is already there, so its text follows the label's
  // present colour.
  style.size = static_cast<float>(size);
  style.anchor = anchor;
  style.wrap = style.clip = true;
  style.normal.text = theme.label.normal.text;
  return style;
}

const Style& MallTextV155(int size, const Color& color, Anchor anchor) {
  MobileTheme& theme = UiKit::Now().theme;
  // The reference handed out stays good while more styles are added, as an unordered_map doesn't
  // move its elements.
  const auto [found, isNew] = theme.mallStylesV155.try_emplace(KeyOf(size, color, anchor), theme.label);
  Style& style = found->second;
  if (isNew) {
    style.size = static_cast<float>(size);
    style.anchor = anchor;
    style.wrap = style.clip = true;
    style.padding = {};
    style.normal.text = color;
  }
  return style;
}
