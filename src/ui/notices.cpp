#include "ui/notices.h"

#include <algorithm>

#include "engine/engine.h"
#include "engine/input/input.h"
#include "ui/english.h"
#include "ui/kit.h"
#include "ui/ui.h"
#include "ui/window_layout.h"

namespace {

// Nothing lies over what has become better, nor over the HUD that is being arranged.
constexpr std::string_view celebration = "Felszerelésváltás", arranging = "Elrendezés";
constexpr float left = 285, width = 660, height = 66;
constexpr float overPanels = 10, overHud = 569;  // the toast's upper edge

// Where it would cover a window's close button, it goes to the lower edge.
Rect ToastRect() {
  if (!Modal()) return UiKit::Now().questions.MessageBox({left, overHud, width, height});
  const Rect over{left, SafeCanvas().y + overPanels, width, height}, window = PanelBounds();
  const bool covers = !UiKit::Now().panels.panel.empty() && QzPcWindowLayout::Close(window).Overlaps(over);
  if (!covers || KeyboardOpen()) return over;
  return {left, std::min(window.Bottom(), SafeCanvas().Bottom() - height), width, height};
}

// A message that comes again because the player did the same again is shown again.
bool PlayerActed(const Input& input) {
  return input.GetMouse().Released() || input.Pressed(Key::Return) ||
         std::ranges::any_of(input.Touches(), [](const Touch& touch) {
           return touch.phase == TouchPhase::Began || touch.phase == TouchPhase::Ended;
         });
}

}  // namespace

void SetMessage(std::string_view text, bool isNew) {
  UiKit& kit = UiKit::Now();
  kit.messageText = text;
  kit.notices.Observe(ServerText(kit.messageText), kit.Clock(), isNew || PlayerActed(kit.GetEngine().input));
}

bool NoticeShows() {
  const UiKit& kit = UiKit::Now();
  const std::string& panel = kit.panels.panel;
  return panel != celebration && panel != arranging && !kit.notices.Visible(kit.Clock()).empty();
}

bool NoticeHit(Vec2 point) { return ToastRect().Contains(point); }

void NoticeGUI() {
  UiKit& kit = UiKit::Now();
  // Again, since the player may have chosen another language meanwhile.
  kit.notices.Observe(ServerText(kit.messageText), kit.Clock(), false);
  const std::string text(kit.notices.Visible(kit.Clock()));
  if (text.empty()) return;

  const Rect r = ToastRect();
  const bool modal = Modal();
  SkinSmallFrame(r);
  gui::Label(
      {r.x + 12, r.y + 5, r.width - 80, 16},
      modal ? LL("RENDSZERÜZENET · később a Beállításokban visszaolvasható",
                 "NOTICE · available later in Settings")
            : LL("RENDSZERÜZENET · érintsd meg a teljes szövegért", "NOTICE · tap to read the full message"),
      Theme().noticeTitle);
  QzGui222::Label({r.x + 12, r.y + 23, r.width - 80, 37}, text, Theme().noticeText);
  const bool tappedOn = kit.taps.Outlasts(kit.notices.Since(), kit.Clock());  // at what was there before
  if (!modal && UiHitAreaV158({r.x + 4, r.y + 2, r.width - 55, 62}) && !tappedOn) {
    kit.notices.Dismiss();
    OpenPanel("Rendszerüzenetek");
  }
  if (UiButtonV158({r.Right() - 46, r.y + 11, 36, 40}, "×")) kit.notices.Dismiss();
}
