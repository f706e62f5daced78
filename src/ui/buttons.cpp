/*
 * Wraps the buttons of the gui so that they respect what lies over them and are heard when
 * pressed. Each variant hands its drawing to Guarded, which asks the overlays, draws, and passes a
 * press on to UiAcceptedV158 for the sound. Buttons for lists add the test for a tap through
 * Browse; those of panels also switch themselves off while a panel gesture blocks clicks. Styles
 * for tabs and the close button are built on first use and kept in the theme.
 */
#include "ui/buttons.h"

#include "engine/engine.h"
#include "engine/input/input.h"
#include "ui/canvas.h"
#include "ui/english.h"
#include "ui/fills.h"
#include "ui/kit.h"
#include "ui/window_layout.h"
#include "ui/window_skin.h"

namespace {

constexpr std::string_view clickSound = "audio/system-v158/click.wav";

struct MallFace {
  Color normal, pointed, disabled, edge, text;
};
constexpr MallFace mallPlain{
    {0.075f, 0.105f, 0.14f}, {0.13f, 0.18f, 0.22f}, {0.075f, 0.105f, 0.14f}, {0.23f, 0.3f, 0.35f}, {1, 1, 1}};
constexpr MallFace mallPrimary{{0.6f, 0.44f, 0.2f},
                               {0.75f, 0.56f, 0.25f},
                               {0.22f, 0.21f, 0.18f},
                               {0.85f, 0.71f, 0.44f},
                               {1, 0.96f, 0.84f}};
constexpr int mallTextSize = 16;

constexpr Color chosenText{1, 0.9f, 0.72f};
constexpr LinearColor tabMark{0.94f, 0.75f, 0.42f};
constexpr float tabTextSize = 15;

// Under something that covers all, buttons are pale, or can't be seen; elsewhere they only take no press.
template <class Draw>
bool Guarded(Draw draw) {
  const Overlays& overlays = UiKit::Now().overlays;
  if (overlays.Held()) {
    const gui::Keep keep;
    gui::enabled = false;
    if (overlays.Hides()) gui::color.a = 0;
    draw();
    // Whatever draw gave is dropped: nothing under a held overlay counts as pressed.
    return false;
  }
  // Repainting goes on, so that the button stays visible under an overlay; in the other passes
  // draw isn't even called and can't take the event.
  if (!gui::Repainting() && overlays.PointerCovered()) return false;
  return UiAcceptedV158(draw());
}

// The art is used when all of it is there.
Style CloseStyle() {
  Style style = Theme().button;
  style.padding = {};
  Texture *up = PcWindowTexture("closeUp"), *over = PcWindowTexture("closeOver"),
          *down = PcWindowTexture("closeDown");
  // One missing picture is enough to fall back to the theme's button, with its padding removed.
  if (!up || !over || !down) return style;
  style.border = {};
  style.normal.background = up;
  style.hover.background = style.focused.background = over;
  style.active.background = down;
  return style;
}

}  // namespace

bool UiBlocked() {
  const Overlays& overlays = UiKit::Now().overlays;
  return overlays.Held() || overlays.PointerCovered();
}

bool UiAcceptedV158(bool pressed) {
  if (!pressed) return false;
  UiKit& kit = UiKit::Now();
  // The frame of the last click is kept, so two accepted presses in one frame sound once; the
  // press itself is still passed on.
  if (std::exchange(kit.uiClickFrameV158, kit.Frame()) != kit.Frame())
    kit.questions.PlaySystemSoundV158(clickSound);
  return true;
}

bool UiButtonV158(const Rect& rect, std::string_view text) {
  return UiButtonV158(rect, text, Theme().button);
}

bool UiButtonV158(const Rect& rect, std::string_view text, const Style& style) {
  return Guarded([&] { return gui::Button(rect, QzEnglish222::Ui(text), style); });
}

bool UiButtonV158(const Rect& rect, const gui::Content& content, const Style& style) {
  return Guarded([&] { return gui::Button(rect, content, style); });
}

bool UiHitAreaV158(const Rect& rect, std::string_view caption) {
  return Guarded([&] { return gui::HitArea(rect, caption); });
}

bool UiLayoutButtonV158(std::string_view text, const Style& style, gui::Size size) {
  return Guarded([&] { return gui::Button(QzEnglish222::Ui(text), style, size); });
}

bool UiLayoutButtonV158(std::string_view text, float height) {
  return UiLayoutButtonV158(text, Theme().button, {0, height});
}

bool UiLayoutButtonV158(const gui::Content& content, const Style& style, gui::Size size) {
  return Guarded([&] { return gui::Button(content, style, size); });
}

// ---- The touch-safe button

namespace {

template <class Content>
bool Browse(const Rect& rect, const Content& content, const Style& style) {
  const UiKit& kit = UiKit::Now();
  const bool taps = !kit.GetEngine().input.mobile || !kit.browseTap245.moved;
  // The button is called before taps is looked at, since it has to be drawn while a finger
  // scrolls. The test stands inside the lambda so that a swipe gives false to Guarded and makes no
  // click.
  return Guarded([&] { return gui::Button(rect, content, style) && taps; });
}

}  // namespace

bool BrowseButton245(const Rect& rect, std::string_view text, const Style& style) {
  return Browse(rect, QzEnglish222::Ui(text), style);
}

bool BrowseButton245(const Rect& rect, const gui::Content& content, const Style& style) {
  return Browse(rect, content, style);
}

// ---- Buttons of panels

bool PagedButton(const Rect& rect, std::string_view text, bool allowed) {
  gui::Keep keep;
  // Only ever narrowed: where the surroundings are disabled, allowed can't switch the button on
  // again.
  gui::enabled = gui::enabled && allowed && !PanelGestureBlocksClick();
  return BrowseButton245(rect, text, Theme().button);
}

bool MallButtonV155(const Rect& r, std::string_view text, bool enabled, bool primary) {
  gui::Keep keep;
  gui::enabled = gui::enabled && enabled && !PanelGestureBlocksClick();
  const MallFace& face = primary ? mallPrimary : mallPlain;
  const bool pointed = gui::enabled && r.Contains(gui::Pointer());
  MallFillV155(r, !gui::enabled ? face.disabled : pointed ? face.pointed : face.normal);
  MallFillV155({r.x + 1, r.y + 1, r.width - 2, Hairline()}, face.edge);
  QzGui222::Label(r, text,
                  MallTextV155(mallTextSize, gui::enabled ? face.text : mallMuted, Anchor::MiddleCenter));
  // The fills and the label are only the look; the press is taken here, with the text as caption.
  return UiHitAreaV158(r, text);
}

bool SystemTab(const Rect& r, std::string_view text, bool selected, bool allowed) {
  auto& styles = UiKit::Now().theme.pcSystemTabStyles;
  if (!styles) {
    Style normal = Theme().button;
    normal.size = tabTextSize;
    normal.padding = {8, 8, 4, 4};
    Style chosen = normal;
    // A chosen tab looks like a button held down.
    chosen.normal = {normal.active.background, chosenText};
    chosen.bold = true;
    styles = std::make_unique<std::array<Style, 2>>(std::array{normal, chosen});
  }
  gui::Keep keep;
  gui::enabled = gui::enabled && allowed && !PanelGestureBlocksClick();
  // false picks the normal style at 0, true the chosen one at 1.
  const bool pressed = BrowseButton245(r, text, (*styles)[selected]);
  // On a tab 40 high the mark is 3 wide and 28 high, 6 from either end.
  if (selected) Fill({r.x + 3, r.y + 6, 3, r.height - 12}, tabMark);
  return pressed;
}

bool PcWindowCloseButton(const Rect& frame) {
  const Rect box = QzPcWindowLayout::Close(frame);
  if (box.width <= 0) return false;
  auto& style = UiKit::Now().theme.pcCloseStyle;
  if (!style) style = std::make_unique<Style>(CloseStyle());
  // CloseStyle empties the border only along with setting the artwork, so the border tells whether
  // "×" still has to be written or only serves as tooltip.
  const bool artwork = style->border == Edges();
  return UiButtonV158(box, artwork ? gui::Content{.tooltip = "×"} : gui::Content{"×"}, *style);
}
