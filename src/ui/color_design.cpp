/*
 * Keeps the chosen colour design and draws buttons, grounds, frames and cells from its palette.
 * The design number is read from the preferences on first use and picks both the palette and a
 * slot in the picture caches, which fill as pictures are asked for. Choosing a design stores it
 * and then pushes its colours and pictures into the shared styles, while surfaces and cells pick
 * it up at their next draw. Styles hold bare pointers to pictures owned by the state in UiKit, so
 * those must outlive their use.
 */
#include "ui/color_design.h"

#include "engine/device/preferences.h"
#include "engine/engine.h"
#include "engine/gui/gui.h"
#include "ui/kit.h"

namespace {

constexpr const char* designKey = "QzPanelDesignV105";
constexpr int buttonSide = 8, surfaceHeight = 64;  // pixels

using Palette = QzPcRuntimePalette;

void FillPacked(const Rect& rect, uint32_t color) { gui::Fill(rect, Palette::ColorOf(color)); }

Color32 PixelOf(uint32_t packed) { return ToColor32(Palette::RawColorOf(packed)); }

std::unique_ptr<Texture> MakeButton(int design, ButtonState state) {
  const std::string name =
      "Original PC button " + std::to_string(design) + '/' + std::to_string(static_cast<int>(state));
  auto texture = std::make_unique<Texture>(
      buttonSide, buttonSide, TextureOptions{.wrap = Wrap::Clamp, .filter = Filter::Point}, name);
  const Palette& palette = Palette::Get(design);
  const Color32 edge = PixelOf(QzPcButtonColorsV141::Edge(palette, state));
  const Color32 inside = PixelOf(QzPcButtonColorsV141::Fill(palette, state));
  std::span<Color32> pixels = texture->Write();
  for (int y = 0; y < buttonSide; ++y)
    for (int x = 0; x < buttonSide; ++x) {
      // Pixels in row or column 0 or 7 are rim, the other 6 by 6 are inside.
      const bool rim = std::min(x, y) == 0 || std::max(x, y) == buttonSide - 1;
      pixels[static_cast<size_t>(y * buttonSide + x)] = rim ? edge : inside;
    }
  texture->ReleasePixels();
  return texture;
}

Texture* ButtonPicture(ButtonState state) {
  const int design = PcUiDesign();
  auto& pictures = UiKit::Now().colors.pcButtonThemeV141[static_cast<size_t>(design)];
  auto& picture = pictures[static_cast<size_t>(state)];
  // Made once for each design and state and then kept, so a style may hold on to the pointer while
  // the design changes.
  if (!picture) picture = MakeButton(design, state);
  return picture.get();
}

struct Gradient {
  uint32_t top, bottom;
};

Gradient GroundOf(const Palette& p, SurfaceRole role) {
  switch (role) {
    case SurfaceRole::Title:
      return {Palette::Blend(p.Panel, p.Accent, 0.15), Palette::Blend(p.Panel, p.Ink, 0.5)};
    case SurfaceRole::Shell:
      return {Palette::Blend(p.Top, p.Panel, 0.28), p.Bottom};
    default:
      return {Palette::Blend(p.Cell, p.Panel, 0.3), p.Cell};
  }
}

std::unique_ptr<Texture> MakeSurface(const Gradient& ground) {
  auto picture = std::make_unique<Texture>(1, surfaceHeight, TextureOptions{.wrap = Wrap::Clamp}, "Surface");
  std::span<Color32> pixels = picture->Write();
  // Row 0 is the lower end. Dividing by 63 instead of 64 lets the last row reach a weight of
  // exactly 1, the full top colour.
  for (size_t row = 0; row < pixels.size(); ++row)
    pixels[row] =
        PixelOf(Palette::Blend(ground.bottom, ground.top, static_cast<double>(row) / (surfaceHeight - 1)));
  picture->ReleasePixels();
  return picture;
}

Texture* SurfacePicture(SurfaceRole role) {
  const int design = PcUiDesign();
  auto& pictures = UiKit::Now().colors.premiumSurfaces198[static_cast<size_t>(design)];
  auto& picture = pictures[static_cast<size_t>(role)];
  if (!picture) picture = MakeSurface(GroundOf(Palette::Get(design), role));
  return picture.get();
}

void DrawShellLines(const Rect& r, const Palette& palette) {
  // The frame and the strokes are inset by up to 6 on each side, so 12 or less leaves them no
  // room.
  if (r.width <= 12 || r.height <= 12) return;
  PcThemeFrame({r.x + 3, r.y + 3, r.width - 6, r.height - 6}, palette.Inner);
  const uint32_t color = Palette::Blend(palette.Edge, palette.Accent, 0.45);
  // A stroke is a sixth of the width and at most 20: 90 wide gives 15, 120 or more gives 20. The
  // loops put one near each corner.
  const float line = Hairline(), length = std::min(r.width / 6, 20.0f);
  for (float x : {r.x + 5, r.Right() - 5 - length})
    for (float y : {r.y + 6 - line, r.Bottom() - 6}) FillPacked({x, y, length, line}, color);
}

void DrawTitleLines(const Rect& r, const Palette& palette) {
  const float line = Hairline(), y = r.Bottom() - 2 * line;
  FillPacked({r.x + 14, y, std::max(r.width - 28, 0.0f), line}, palette.Inner);
  // The accent lies over the middle of the line just drawn: a title 200 wide gets 88 of it, one
  // 100 wide gets 50.
  const float half = std::min(r.width / 4, 44.0f);
  FillPacked({r.Center().x - half, y, 2 * half, line}, palette.Accent);
}

// The styles that all panels share follow the design.
void RecolourTheme(MobileTheme& theme, const Palette& palette) {
  // The new design must be set by now, since the Apply functions below ask for the current one
  // themselves instead of taking the palette given here.
  const Color text = Palette::RawColorOf(palette.Text);
  theme.label.normal.text = theme.frameTitle.normal.text = text;
  theme.small.normal.text = Palette::RawColorOf(palette.Muted);
  ApplyPcButtonStyle(theme.button);
  ApplyPcButtonStyle(gui::Skin().button);
  ApplyPcBarStyles(gui::Skin());
  theme.pcSystemTabStyles.reset();
  theme.pcCloseStyle.reset();
}

}  // namespace

int PcUiDesign() {
  UiKit& kit = UiKit::Now();
  int& design = kit.colors.pcUiDesign;
  // Below 0 means not read yet. The clamp keeps the number usable as an index into the picture
  // caches, whatever the preferences hold.
  if (design < 0) design = std::clamp(kit.GetEngine().preferences.GetInt(designKey), 0, designCount - 1);
  return design;
}

const QzPcRuntimePalette& PcUiPalette() { return Palette::Get(PcUiDesign()); }

void SetPcUiDesign(int design) {
  if (design < 0 || design >= designCount) return;
  UiKit& kit = UiKit::Now();
  // Has to come before the assignment, after which old and new can't be told apart.
  if (design != PcUiDesign()) ReleaseTaskbarTheme();
  kit.colors.pcUiDesign = design;
  Preferences& preferences = kit.GetEngine().preferences;
  preferences.SetInt(designKey, design);
  preferences.Save();
  RecolourTheme(kit.theme, PcUiPalette());
}

void ApplyPcButtonStyle(Style& style) {
  const Color text = Palette::RawColorOf(PcUiPalette().Text),
              accent = Palette::RawColorOf(PcUiPalette().Accent);
  style.normal = {ButtonPicture(ButtonState::Normal), text};
  style.hover = style.focused = {ButtonPicture(ButtonState::Hover), text};
  style.active = {ButtonPicture(ButtonState::Pressed), text};
  style.onNormal = style.onHover = style.onActive =
      style.onFocused = {ButtonPicture(ButtonState::Pressed), accent};
  // One pixel, as wide as the rim that MakeButton paints.
  style.border = Edges::All(1);
  style.anchor = Anchor::MiddleCenter;
  style.clip = true;
}

void ApplyPcBarStyles(GuiSkin& skin) {
  const Palette& palette = PcUiPalette();
  auto& picture = UiKit::Now().colors.barThumb;
  // The assignment frees the former picture, so the skin must get the new pointer before anything
  // draws with it.
  picture = UIColor(Palette::RawColorOf(Palette::Blend(palette.Panel, palette.Accent, 0.6)));
  skin.scrollThumb.normal.background = picture.get();
  skin.scrollThumb.hover = skin.scrollThumb.active = {};
  skin.scrollThumb.border = {};
  skin.scrollBar.normal.background = ButtonPicture(ButtonState::Pressed);
  skin.scrollBar.border = Edges::All(1);
}

void PremiumSurface198(const Rect& rect, SurfaceRole role) {
  if (!gui::Repainting() || std::min(rect.width, rect.height) <= 0) return;
  const Palette& palette = PcUiPalette();
  gui::Picture(rect, SurfacePicture(role));
  PcThemeFrame(rect, role == SurfaceRole::Panel ? palette.CellEdge : palette.Edge);
  if (role == SurfaceRole::Shell) DrawShellLines(rect, palette);
  if (role == SurfaceRole::Title) DrawTitleLines(rect, palette);
}

void PcThemeFrame(const Rect& r, uint32_t color) { gui::Border(r, Hairline(), Palette::ColorOf(color)); }

void PcThemeCell(const Rect& r) {
  struct Colors {
    LinearColor edge, inside;
  };
  // Worked out for all designs at the first cell; a change of design then only picks another
  // entry.
  static const auto designs = [] {  // a bag has many cells
    std::array<Colors, designCount> all;
    for (int i = 0; i < designCount; ++i)
      all[size_t(i)] = {Palette::ColorOf(Palette::Get(i).CellEdge), Palette::ColorOf(Palette::Get(i).Cell)};
    return all;
  }();
  const Colors& colors = designs[size_t(PcUiDesign())];
  gui::Fill(r, colors.edge);
  // Where two hairlines already fill the cell, the edge colour alone remains.
  if (std::min(r.width, r.height) > 2 * Hairline()) gui::Fill(InsideHairline(r), colors.inside);
}
