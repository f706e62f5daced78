/*
 * Lets the player drag, scale and fade the controls of the HUD while they are on the screen. The
 * selected name ties the parts together: a touch on an element sets it, and the outline, the drag
 * and both sliders work on it. Changes go straight into the HUD's layout, so they show at once.
 * They are saved when the finger lets go and again when the panel goes, which also covers the
 * sliders.
 */
#include "platform/layout_editor.h"

#include <algorithm>

#include "engine/engine.h"
#include "engine/input/input.h"
#include "game/game.h"
#include "hud/element_boxes.h"
#include "hud/element_captions.h"
#include "hud/hud.h"
#include "platform/platform.h"
#include "platform/settings_desk.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr Rect window{337, 12, 668, 203};
constexpr LinearColor chosen{1, 0.81f, 0.34f}, others{0.38f, 0.75f, 0.85f};
constexpr std::string_view alwaysVisible[] = {"minimap", "runLock"};
constexpr int buttonsPage = 1;  // of the settings' controls

const Style& CaptionStyle() { return Caption(10, Anchor::MiddleCenter); }

// Where an element's name is written, which stays on the screen.
Rect CaptionOf(const Hud::Element& element) {
  const Rect& r = element.box;
  // The name sits 16 above the box, or at the top edge where there is no room: a box at y 10 gets
  // its name at 0. At least 100 wide, so a small button doesn't squeeze it.
  Rect caption{r.x, std::max(r.y - 16, 0.0f), std::max(r.width, 100.0f), 18};
  caption = QzHudV121Layout::Clamp(caption, SafeCanvas());
  // Narrowed about its centre only after clamping, so that names count as overlapping where their
  // text does, not their spare room.
  const float width = std::min(gui::SizeOf(HudCaption(element.name), CaptionStyle()).x + 2, caption.width);
  return {caption.Center().x - width / 2, caption.y, width, caption.height};
}

// Draws the top and left edges only, each 3 thick.
void Outline(const Rect& r, const LinearColor& color) {
  Fill({r.x, r.y, r.width, 3}, color);
  Fill({r.x, r.y, 3, r.height}, color);
}

}  // namespace

PanelRow LayoutEditor::Row() {
  return {.names = {"Elrendezés"},
          .draw = [this] { LayoutEditorGUI(); },
          .ownWindow = true,
          .bounds = [] { return window; },
          .gone = [this] { Keep(); }};
}

void LayoutEditor::Keep() const {
  game.hud->layout.SaveLayout();
  game.hud->LayoutKept();
}

void LayoutEditor::LayoutEditorGUI() {
  // The GUI code runs for other events than repainting too; the drag is followed in this one pass
  // so that a press or release isn't handled twice.
  if (gui::Repainting()) {
    OutlineElements();
    FollowFinger();
  }
  DrawWindow();
}

// Where names would run into each other, only that of the chosen element shows.
void LayoutEditor::OutlineElements() const {
  const std::vector<Hud::Element>& elements = game.hud->movable;
  std::vector<Rect> captions;
  for (const Hud::Element& element : elements) captions.push_back(CaptionOf(element));
  for (const bool selected : {false, true})  // which lies over the others
    for (size_t i = 0; i < elements.size(); ++i) {
      const auto& [name, box] = elements[i];
      if ((name == layoutSelected) != selected) continue;
      Outline(box, selected ? chosen : others);
      const auto meets = [&](const Rect& other) { return other.Overlaps(captions[i]); };
      // Each caption overlaps itself, so a count of 1 means that it meets no other. Two names that
      // collide both stay away until one of them is selected.
      if (selected || std::ranges::count_if(captions, meets) == 1)
        gui::Label(captions[i], HudCaption(name), CaptionStyle());
    }
}

void LayoutEditor::FollowFinger() {
  const Input& input = game.GetEngine().input;
  const Mouse& hand = input.GetMouse();  // or the first finger
  const Vec2 point = ScreenToUI(hand.position);
  // A drag can only begin outside this window and where no other overlay covers the spot, or a tap
  // on a slider would grab the control beneath it.
  if (hand.Pressed() && gui::enabled && !window.Contains(point) &&
      !game.ui->overlays.Covered(point, Overlay::Panel))
    Grab(point);
  // A second finger ends the drag. The element stays where it got to, but that is not saved until
  // later.
  if (input.Touches().size() > 1) layoutGrab.reset();
  if (!layoutGrab) return;
  HudLayout& layout = game.hud->layout;
  // The offset from the grab keeps the box from jumping to the finger. Grabbed at (130, 210), a
  // box at (100, 200) gives (30, 10); with the finger at (180, 260), its corner goes to (150,
  // 250). This comes before the test for release, so the last position counts too.
  if (const std::optional<Rect> box = layout.Movable(layoutSelected))
    layout.StoreHudPosition(layout.EditEntry(layoutSelected), point - *layoutGrab, *box);
  if (hand.Held()) return;
  layoutGrab.reset();
  layout.SaveLayout();
}

void LayoutEditor::Grab(Vec2 point) {
  const auto& elements = game.hud->movable;
  // Searched from the back, since later elements are outlined over earlier ones: the finger gets
  // the one on top. If it hits none, the former selection stays and nothing is dragged.
  const auto found = std::find_if(elements.rbegin(), elements.rend(),
                                  [point](const Hud::Element& each) { return each.box.Contains(point); });
  if (found == elements.rend()) return;
  layoutSelected = found->name;
  layoutGrab = point - Vec2(found->box.x, found->box.y);
}

void LayoutEditor::DrawWindow() {
  const Style& label = Theme().label;
  SkinSmallFrame(window);
  gui::Label(
      {354, 20, 620, 29},
      LL("RENDEZÉS · fogd meg és húzd a megjelölt vezérlőt", "HUD EDITOR · drag the highlighted control"),
      label);
  gui::Label({354, 56, 345, 28}, HudCaption(layoutSelected), label);
  EditSize();
  EditFade();
  gui::Label({354, 172, 620, 27},
             LL("A 100%-ra halványított gomb nem kattintható. Háromujjas tartás: beállítások.",
                "Fully faded buttons cannot be tapped. Hold three fingers to reopen Settings."),
             Theme().small);
  if (UiButtonV158({751, 57, 236, 46}, LL("Mentés és vissza", "Save and return"))) {
    // Saves nothing here; that happens when the panel goes.
    TryCloseJourneyPanel();
    return;
  }
  if (UiButtonV158({751, 112, 236, 43}, LL("Alaphelyzet", "Reset layout"))) AskForReset();
}

// On the page of the settings that offers it, too.
void LayoutEditor::AskForReset() const {
  SettingsDesk& desk = *game.platform->settings;
  desk.Page246(SettingsDesk::controls, buttonsPage);
  OpenPanel("Beállítások");
  desk.Ask(Review246::Reset);
}

void LayoutEditor::EditSize() const {
  HudLayout& layout = game.hud->layout;
  gui::Label({354, 91, 118, 25}, LL("Méret", "Size"), Theme().small);
  const float before = layout.Scale(layoutSelected);
  const float scale =
      TouchSlider({475, 80, 255, 44}, before, HudLayout::leastScale, HudLayout::MostScale(layoutSelected));
  // Written only on a change, so merely looking at an element leaves its entry alone.
  if (scale != before) layout.EditEntry(layoutSelected).scale = scale;
}

void LayoutEditor::EditFade() const {
  HudLayout& layout = game.hud->layout;
  constexpr Rect place{475, 126, 255, 44};
  gui::Label({354, 128, 118, 25}, LL("Elhalványítás", "Fade"), Theme().small);
  const float before = layout.Faded(layoutSelected);
  // Stays 0 for a control that must be visible. If the layout holds a fade of 40 for the minimap,
  // selecting it is enough to set that back to 0.
  float faded = 0;
  if (std::ranges::find(alwaysVisible, layoutSelected) == std::end(alwaysVisible))
    faded = TouchSlider(place, before, 0, 100);
  else
    gui::Label(place, LL("Mindig látható vezérlő", "Always-visible control"), Theme().small);
  if (faded != before) layout.EditEntry(layoutSelected).hidden = faded;
}
