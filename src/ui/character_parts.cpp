/*
 * Draws parts of the character window: value boxes, plus buttons and two rows of tabs. Buttons and
 * tabs are drawn and tested for a press in the same call, and a pressed tab opens its panel and
 * leaves the loop at once. The window's own tabs get their places from QzPcCharacterLayoutV135,
 * the standard ones from numbers here.
 */
#include "ui/character_parts.h"

#include "engine/engine.h"
#include "engine/input/input.h"
#include "engine/text/utf8.h"
#include "ui/character_layout.h"
#include "ui/journey.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view tabs[] = {"Karakter", "Képességek", "Érzelmek", "Küldetések"},
                           systemTabs[] = {"Karakter", "Képességek", "Érzelmek", "Rendszerek"};
constexpr float plusSide = 26, faint = 0.38f;

std::string_view Title(std::string_view panel) { return QzJourneyPresentation::Title(panel, InEnglish()); }

}  // namespace

void PcPanelValueV135(const Rect& r, std::string_view text) {
  PcPanelImageV135("largeValue", r);
  const Rect inner{r.x + 5, r.y, r.width - 10, r.height};
  // Longer text gets smaller letters: up to 18 characters 13, up to 24 characters 11, beyond that
  // 10.
  Text(inner, text, IsLonger(text, 24) ? 10 : IsLonger(text, 18) ? 11 : 13, Anchor::MiddleRight);
}

bool PcPanelPlusV135(const Rect& r, bool allowed, bool drawOnly) {
  const gui::Keep keep;
  gui::enabled = gui::enabled && allowed && !PanelGestureBlocksClick();
  gui::deliberate = true;  // a point is spent for good
  const bool pointed = gui::enabled && r.Contains(gui::Pointer());
  if (!gui::enabled)
    gui::color = {faint * gui::color.r, faint * gui::color.g, faint * gui::color.b, gui::color.a};
  // The picture is 26 wide in the middle of r, while all of r takes the press: in a place 44 wide
  // it leaves 9 on each side.
  PcPanelImageV135(!pointed                                           ? "plus"
                   : UiKit::Now().GetEngine().input.GetMouse().Held() ? "plusDown"
                                                                      : "plusOver",
                   {r.Center().x - plusSide / 2, r.Center().y - plusSide / 2, plusSide, plusSide});
  // The hit area stands first, so it is made even when drawOnly discards its answer.
  return UiHitAreaV158(r, LL("Egy pont hozzáadása", "Allocate one point")) && !drawOnly;
}

void PcCharacterTabsV135() {
  const std::string_view open = UiKit::Now().panels.panel;
  for (int i = 0; const std::string_view panel : tabs) {
    const Rect r = QzPcCharacterLayoutV135::Tab(i++);
    PcPanelImageV135(panel == open ? "tabOn" : r.Contains(gui::Pointer()) ? "tabOver" : "tab", r);
    Text(r, Title(panel), 12, Anchor::MiddleCenter);
    if (!PanelGestureBlocksClick() && UiHitAreaV158(r)) return OpenPanel(panel);
  }
}

void CharacterTabsGUI() {
  const std::string_view open = UiKit::Now().panels.panel;
  for (float x = 282; const std::string_view panel : systemTabs) {
    if (SystemTab({x, 581, 181, 44}, Title(panel), panel == open)) return OpenPanel(panel);
    x += 187;
  }
}
