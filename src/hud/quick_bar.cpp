/*
 * Draws the quick slots of the current page, uses the one that is pressed and lets the player
 * change pages. QuickHUD handles the slots and then the page button, which opens a panel; Pages
 * describes that panel, and its chooser ends in ChoosePage. The current page lives in the
 * inventory's quick slots, which the bar, button and chooser all read. DrawSlots paints the same
 * slots for use over a window, without taking presses.
 */
#include "hud/quick_bar.h"

#include <algorithm>
#include <cmath>

#include "engine/base/find.h"
#include "engine/engine.h"
#include "game/game.h"
#include "hud/element_boxes.h"
#include "hud/hud.h"
#include "inventory/inventory.h"
#include "inventory/quick_desk.h"
#include "session/emotions_document.h"
#include "session/inventory_document.h"
#include "session/skills_document.h"
#include "session/world_document.h"
#include "ui/clarity.h"
#include "ui/dock.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr float swipe = 41, straight = 1.45f;  // units; how much more across than down
constexpr double afterChoice = 0.25;           // s

constexpr std::string_view offeredPages[] = {"A ›", "B ›", "C ›", "D ›"};
constexpr std::string_view editor = "Gyorshely";
constexpr float chooserWidth = 292, chooserHeight = 166, chooserGap = 11, chooserMargin = 8;

const LinearColor shownPage = Paint247(209, 179, 121), otherPage = Paint247(25, 42, 56);
constexpr LinearColor cooling{0, 0, 0, 0.62f}, unusable{0, 0, 0, 0.55f}, missing{0, 0, 0, 0.6f};
constexpr LinearColor ground{0.01f, 0.023f, 0.034f};
constexpr LinearColor active{0.28f, 1, 0.6f}, pending{1, 0.7f, 0.15f};

Rect Inset(const Rect& r, float by) { return {r.x + by, r.y + by, r.width - 2 * by, r.height - 2 * by}; }

// As a button that is pressed.
Style EditStyle() {
  Style style = Theme().button;
  // A theme without a pressed picture keeps the normal one.
  if (style.active.background) style.normal.background = style.active.background;
  style.size = 18;
  style.bold = true;
  style.SetText({0.94f, 0.8f, 0.55f});
  return style;
}

}  // namespace

bool QzDock254::WantsPageSwipe(Vec2 way) {
  // Far enough and clearly sideways: 60 across and 40 down passes, as 1.45 * 40 is 58, but 60
  // across and 45 down doesn't.
  return std::abs(way.x) >= swipe && std::abs(way.x) >= straight * std::abs(way.y);
}

int QzDock254::NextPage(int page, bool forward) {
  constexpr int pages = QzQuickSlotPolicy::pages;
  // Going back adds one less than the number of pages, so the remainder is never negative: of four
  // pages, 0 leads back to 3. A page out of range is clamped first.
  return (std::clamp(page, 0, pages - 1) + (forward ? 1 : pages - 1)) % pages;
}

void QuickBar::QuickHUD() {
  // Once per repaint and before the first slot; passes for input don't read again.
  if (gui::Repainting()) game.items->quickSlots.ReadQuick();
  for (int place = 0; place < QzQuickSlotPolicy::places; ++place) {
    const Rect r = game.hud->QuickRect257(place);
    const HudTint tint = game.hud->PaintHud(quickElements[place], r);
    if (gui::Repainting()) DrawSlot(place, r);
    if (UiHitAreaV158(r)) Use(place);
  }
  QuickPageButton254();
}

std::optional<int> QuickBar::PlaceAt(Vec2 point) const { return game.hud->FindAt(quickElements, point); }

// An empty one is filled.
void QuickBar::Use(int place) {
  QuickSlots& slots = game.items->quickSlots;
  // For 0.25 s after a page was chosen presses do nothing, so the touch that chose it doesn't also
  // use a slot.
  if (game.GetEngine().clock.Now() < quickSwipeBlock) return;
  // A slot with content is used even while a panel is open. An empty one opens the desk only when
  // the slots are told and no panel is in the way.
  if (const QzQuickSlot* slot = slots.At(place))
    slots.UseQuick(*slot);
  else if (slots.Told() && game.panel.empty())
    game.items->quickDesk->OpenQuickDesk256(place);
}

// The page isn't clamped here, so it must be from 0 to one below the number of pages: the page
// button uses it as an index.
void QuickBar::ChoosePage(int page) {
  game.items->quickSlots.quickPage = page;
  quickSwipeBlock = game.GetEngine().clock.Now() + afterChoice;
}

void QuickBar::DrawSlots() const {
  // A negative inset grows the rectangle by 6 on each side. All backings go first, or one could
  // cover the edge of a neighbour that is already drawn.
  for (int place = 0; place < QzQuickSlotPolicy::places; ++place)
    Fill(Inset(game.hud->QuickRect257(place), -6), ground);  // they lie over a window
  for (int place = 0; place < QzQuickSlotPolicy::places; ++place) {
    const Rect r = game.hud->QuickRect257(place);
    SkinSmallFrame(r);
    DrawSlot(place, r);
  }
}

// ---- What a slot shows

void QuickBar::DrawSlot(int place, const Rect& r) const {
  // From back to front: frame, content, what lies over it, and last the slot's number, which stays
  // readable above any shade.
  Classic("slot", r);
  if (const QzQuickSlot* slot = game.items->quickSlots.At(place)) {
    DrawContent(*slot, r);
    if (slot->type == QuickSlotType::skill) QuickSkillOverlay(*slot, r);
    if (slot->type == QuickSlotType::item && slot->vnum > 0) QuickItemCount(*slot, r);
    if (game.items->quickSlots.Pending()) Fill({r.x + 3, r.y + 3, r.width - 6, 2}, pending);
  } else if (game.items->quickSlots.Told()) {
    gui::Label(r, "+", Caption(19, Anchor::MiddleCenter));
  }
  ReadableVitalText({r.x + 4, r.y + 2, 16, 16}, std::to_string(place + 1), 12, Anchor::UpperLeft);
}

void QuickBar::DrawContent(const QzQuickSlot& slot, const Rect& r) const {
  switch (slot.type) {
    case QuickSlotType::item:
      // A dash stands for an item slot without a usable number; an item that has no icon leaves
      // the slot bare.
      if (slot.vnum <= 0)
        gui::Label(r, "—", Caption(16, Anchor::MiddleCenter));
      else if (Texture* icon = game.ui->questions.Icon(slot.vnum))
        gui::Picture({r.x + 6, r.y + 5, r.width - 12, r.height - 11}, icon, gui::Fit::Inside);
      break;
    case QuickSlotType::skill: {
      // The skills may not have come yet; that and an unknown id both give the question mark.
      const QzSkill* skill = game.skills ? FindIn(game.skills->skills, slot.skill, &QzSkill::id) : nullptr;
      if (skill)
        game.hud->skillLooks.DrawSkill(skill->id, skill->grade, Inset(r, 5));
      else
        gui::Label(r, "?", Caption(18, Anchor::MiddleCenter));
      break;
    }
    case QuickSlotType::emotion: {
      // Here the position holds the emotion's id, not a cell of the inventory. A valid id that
      // isn't in the list gets a general word.
      if (slot.position <= 0) return gui::Label(r, "?", Caption(19, Anchor::MiddleCenter));
      const auto* emotion =
          game.emotions ? FindIn(game.emotions->items, slot.position, &QzEmotion::id) : nullptr;
      QzGui222::Label(r, emotion ? std::string_view(emotion->name) : "Érzelem",
                      Caption(10, Anchor::MiddleCenter));
      break;
    }
    default:
      gui::Label(r, "?", Caption(19, Anchor::MiddleCenter));
  }
}

void QuickBar::QuickSkillOverlay(const QzQuickSlot& slot, const Rect& r) const {
  const QzSkill* skill = game.skills ? FindIn(game.skills->skills, slot.skill, &QzSkill::id) : nullptr;
  const Rect inside = Inset(r, 4);
  // The first that holds wins: a skill that still cools down shows its time even if it is active
  // or at level 0.
  if (skill && skill->remainingMs > 0) {
    Fill(inside, cooling);
    // Rounded up, so 1200 ms shows 2s and the last millisecond still shows 1s, never 0s.
    ReadableVitalText(r, std::to_string((skill->remainingMs + 999) / 1000) + 's', 14);
  } else if (skill && skill->active) {
    Fill({r.x + 4, r.Bottom() - 5, r.width - 8, 3}, active);
  } else if (!skill || skill->level == 0) {
    Fill(inside, unusable);
  }
}

// How many lie in the cell that the slot uses.
void QuickBar::QuickItemCount(const QzQuickSlot& slot, const Rect& r) const {
  const QzItemState* item = game.items->ItemAt(static_cast<int>(slot.position));
  // Another item may have moved into the cell; then the count is 0 rather than the number of the
  // wrong item.
  const int64_t count = item && item->vnum == slot.vnum ? item->count : 0;
  // A single item needs no number. None at all darkens the slot and shows 0.
  if (count == 1) return;
  if (count <= 0) Fill(Inset(r, 3), missing);
  ReadableVitalText({r.x + 5, r.Bottom() - 22, r.width - 9, 20},
                    count >= 1000 ? "999+" : std::to_string(std::max<int64_t>(count, 0)), 14,
                    Anchor::MiddleRight);
}

// ---- Their pages

void QuickBar::QuickPageButton254() const {
  const Rect r = game.hud->PageAnchor254();
  const HudTint tint = game.hud->PaintHud("quickpage", r);
  const int page = game.items->quickSlots.quickPage;
  if (gui::Repainting()) {
    Panel254(r, true);
    MeterLabel236({r.x + 1, r.y + 2, r.width - 2, 0.69f * r.height}, offeredPages[page], 20,
                  Anchor::MiddleCenter);
    // Room for the margins and the gaps of 2: with four pages and a width of 100, each bar is 20
    // wide and the last one ends at 92.
    const float width = (r.width - 20) / QzQuickSlotPolicy::pages;
    for (int i = 0; i < QzQuickSlotPolicy::pages; ++i)
      Fill({r.x + 6 + (width + 2) * static_cast<float>(i), r.Bottom() - 9, width, 3},
           i == page ? shownPage : otherPage);
  }
  if (UiHitAreaV158(r)) OpenPages();
}

void QuickBar::OpenPages() const {
  // A press is dropped while a panel is open, an overlay holds the player, the character is dead
  // or a panel gesture blocks clicks.
  if (game.panel.empty() && !game.ui->overlays.HoldPlayer() && !game.state->main->dead &&
      !PanelGestureBlocksClick())
    OpenPanel("Gyorslap");
}

PanelRow QuickBar::Pages() {
  // Has to be the same name that OpenPages opens.
  return {.names = {"Gyorslap"},
          .draw = [this] { QuickPageChooser254(); },
          .ownWindow = true,
          .bounds = [this] { return PageFrame254(); }};
}

// Over the button.
Rect QuickBar::PageFrame254() const {
  const Rect safe = SafeCanvas(), button = game.hud->PageAnchor254();
  const float right = safe.Right() - chooserMargin - chooserWidth,
              bottom = safe.Bottom() - chooserMargin - chooserHeight;
  // Centred over the button, then pushed inside: in a safe area from 0 to 800, a button centred at
  // 760 asks for 614 and gets 500. The maximum is taken last, so on a canvas too small for the box
  // its left and top edges stay visible.
  return {std::max(safe.x + chooserMargin, std::min(button.Center().x - chooserWidth / 2, right)),
          std::max(safe.y + chooserMargin, std::min(button.y - chooserGap - chooserHeight, bottom)),
          chooserWidth, chooserHeight};
}

void QuickBar::QuickPageChooser254() {
  const Rect box = PageFrame254();
  if (gui::Repainting()) {
    Panel254(box, true);
    MeterLabel236({box.x + 12, box.y + 5, box.width - 65, 38}, LL("Gyorslapok", "Quick pages"), 19,
                  Anchor::MiddleLeft);
  }
  if (Action247({box.Right() - 53, box.y + 4, 49, 42}, "×", 23)) {
    TryCloseJourneyPanel();
    // The panel is on its way out, so nothing else in it may take this press.
    return;
  }
  for (int i = 0; i < QzQuickSlotPolicy::pages; ++i)
    if (Action247({box.x + 12 + 68 * static_cast<float>(i), box.y + 49, 63, 47},
                  QzQuickSlotPolicy::pageNames[i], 21, false, i == game.items->quickSlots.quickPage)) {
      // The page is set before closing, which also starts the short block on the slots.
      ChoosePage(i);
      TryCloseJourneyPanel();
      return;
    }
  if (UiButtonV158({box.x + 12, box.y + 107, box.width - 24, 47},
                   LL("Gyorshelyek szerkesztése", "Edit quick slots"), EditStyle()))
    OpenPanel(editor);
}
