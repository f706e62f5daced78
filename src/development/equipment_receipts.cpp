/*
 * Queues equipment changes and shows them one at a time on a full-screen page, with the player
 * before and after. Add puts a receipt into waiting; ShowNext picks the first whose item is in the
 * bags and moves it to shown, which the drawing methods read. If something else closes the page,
 * PutAway returns the receipt to the queue, whereas the player's own closing ends it. Where the
 * figures can't be made, item icons take their place.
 */
#include "development/equipment_receipts.h"

#include <algorithm>
#include <cmath>

#include "actors/appearance_preview.h"
#include "actors/looks.h"
#include "audio/audio.h"
#include "development/bag_guide.h"
#include "development/equipment_catalogue.h"
#include "development/plan_rules.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "game/game.h"
#include "game/layers.h"
#include "inventory/inventory.h"
#include "session/inventory_document.h"
#include "session/item_facts.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

// Also the key by which the panel is opened and recognised, so it isn't translated.
constexpr std::string_view panel = "Felszerelésváltás";
constexpr double pictures = 24;                               // a second
constexpr float facing = 335, showingBlade = 285, sway = 12;  // degrees
constexpr size_t mostChanges = 5;
constexpr double patience = 5;  // s; with bags that lack what has become better
// Left edges of cards 376 wide: they span 220 to 596 and 684 to 1060, mirrored about x = 640.
constexpr float cards[] = {220, 684};
constexpr LinearColor ground{0.012f, 0.026f, 0.035f, 0.99f}, card{0.04f, 0.075f, 0.09f, 0.8f};
constexpr Color better{0.39f, 1, 0.75f};

void Line(const Rect& rect, std::string_view text, int size, const Color& color = {1, 1, 1}) {
  gui::Label(rect, text, MallTextV155(size, color, Anchor::MiddleCenter));
}

}  // namespace

EquipmentReceipts::EquipmentReceipts(QzMorvGame& game, EquipmentCatalogue& equipment)
    : game(game),
      equipment(equipment),
      figures{FigurePreview(game, mountPreviewLayer, "Qz73 felszerelés 0", tryOnStudio),
              FigurePreview(game, tryOnLayer, "Qz73 felszerelés 1", tryOnStudio)} {
  for (FigurePreview& figure : figures) figure.pause = 1 / pictures;
}

// Doesn't look for duplicates; Known tells whether a receipt is already shown or waiting.
bool EquipmentReceipts::Add(int previous, int vnum) {
  if (waiting.size() >= QzProgressionRules273::mostReceipts) return false;
  waiting.push_back({previous, vnum});
  return true;
}

bool EquipmentReceipts::Known(int previous, int vnum) const {
  const Receipt receipt{previous, vnum};
  return shown == receipt || std::ranges::find(waiting, receipt) != waiting.end();
}

// For when no receipt is shown: StartReceipt273 replaces the shown one without queueing it again.
void EquipmentReceipts::ShowNext() {
  // Whoever went on with it may have lost it again. But the bags may be told later, as after each journey.
  const bool told = game.inventory && !game.inventory->items.empty();
  const auto there = [&](const Receipt& each) { return !told || FindOwned(game, each.vnum); };
  const Clock& clock = game.GetEngine().clock;
  const double passed = clock.StoodStill() ? 0 : clock.Delta();
  // Only an unbroken absence counts: an item missing for 3 s and then found starts again from 0.
  // While the bags are untold, there() holds for each receipt, so none ages.
  for (Receipt& each : waiting) each.missing = there(each) ? 0 : each.missing + passed;
  std::erase_if(waiting, [](const Receipt& each) { return each.missing > patience; });
  // Not always the front one: a receipt whose item is missing is passed over but keeps its place.
  const auto next = std::ranges::find_if(waiting, there);
  if (next == waiting.end()) return;
  // Copied, since erase destroys the element in the queue.
  const Receipt receipt = *next;
  waiting.erase(next);
  StartReceipt273(receipt);
}

void EquipmentReceipts::StepAside() {
  if (game.panel == panel) DropPanel();
  PutAway();  // a journey closes the panel without a word
}

// Can be called twice for one closing, by the panel's gone and by StepAside; the second call finds
// nothing shown and doesn't queue it again. Add must come before the release, which clears shown.
// The receipt goes to the back of the queue.
void EquipmentReceipts::PutAway() {
  if (!shown) return;
  Add(shown->previous, shown->vnum);
  ReleaseReceipt273();
}

void EquipmentReceipts::Forget() {
  waiting.clear();
  ReleaseReceipt273();
}

void EquipmentReceipts::ReleaseReceipt273() {
  shown.reset();
  for (FigurePreview& figure : figures) figure.Release();
}

// ---- The player before and after

void EquipmentReceipts::StartReceipt273(const Receipt& receipt) {
  // Clears shown, so the argument mustn't refer to it; ShowNext passes its own copy.
  ReleaseReceipt273();
  shown = receipt;
  since = game.GetEngine().clock.Now();
  // Number 0 is never listed, so an empty place gives null here and counts as a piece without
  // values. If the new item isn't listed, the changes stay empty.
  changes = QzChange273::Compare(equipment.Find(receipt.previous), equipment.Find(receipt.vnum));
  try {
    ShowFigures();
  } catch (const std::exception& failure) {  // pictures of the things stand in for them
    // Both go, even if the first one succeeded, so that a figure is never set beside an icon.
    for (FigurePreview& figure : figures) figure.Release();
    LogWarning("QZ73_RECEIPT_MODEL_NOTE " + KindOf(failure));
  }
  // Comes after shown is set, because the page closes itself when it has nothing to show.
  OpenPanel(panel);
  game.audio->PlaySystemSoundV158("audio/system-v158/make_soket.wav");
}

// Weapons and body armour are the kinds that change the figure. Anything else throws, which
// StartReceipt273 catches to fall back on icons.
void EquipmentReceipts::ShowFigures() {
  const QzEquipment273* next = equipment.Find(shown->vnum);
  if (!next ||
      (next->type != ItemType::weapon && (next->type != ItemType::armour || next->sub != ArmourType::body)))
    throw InvalidDataError("It isn't seen on the player");
  figures[0].Show(Wearer(shown->previous, *next), true);
  figures[1].Show(Wearer(shown->vnum, *next), true);
}

// On foot and without glows, which would hide what is new. `item`: 0: with an empty place instead of `next`.
QzActorSnapshot EquipmentReceipts::Wearer(int item, const QzEquipment273& next) const {
  // For an empty place the player is first dressed in the new piece, and its part is then set to 0
  // below. That way the right slot is bare even if the player already wears the new piece.
  const QzEquipment273* worn = item > 0 ? equipment.Find(item) : &next;
  if (!worn) throw InvalidDataError("It isn't listed");
  auto wearer = QzAppearancePreviewV167::Clone(
      *game.state->main,
      {.ready = true, .vnum = worn->id, .type = worn->type, .sub = worn->sub, .values = worn->values});
  if (!wearer) throw InvalidDataError("Nobody can wear it");
  if (item <= 0) wearer->parts[next.type == ItemType::weapon ? weaponPart : armourPart] = 0;
  wearer->shining.clear();
  wearer->mountVnum = 0;
  return *wearer;
}

// ---- The page

PanelRow EquipmentReceipts::Row() {
  return {.names = {panel},
          .draw = [this] { ReceiptGUI273(); },
          .ownWindow = true,
          .coversScreen = true,
          .bounds = FullCanvas,
          .gone = [this] { PutAway(); },
          .back = [this] {  // only the player has done with it; whatever else closes it shows it again later
            // With shown cleared, a PutAway that follows finds nothing to queue.
            ReleaseReceipt273();
            return false;
          }};
}

void EquipmentReceipts::ReceiptGUI273() {
  if (!shown) return DropPanel();
  // Flash, sway and percentages all run on this age, so they start together when the receipt does.
  const double age = game.GetEngine().clock.Now() - since;
  Fill(FullCanvas(), ground);
  Line({190, 44, 900, 48}, LL("SIKERES FELSZERELÉSVÁLTÁS", "EQUIPMENT CHANGE COMPLETE"), 29);
  Line({245, 99, 790, 30}, game.items->ItemName(shown->vnum), 21);
  Line({200, 129, 880, 20},
       LL("A tárgy alapértékei; véletlen bónuszok, kövek és más felszerelések hatása nélkül.",
          "Item base values only; excludes random bonuses, stones and other equipment."),
       12);
  for (size_t i = 0; i < std::size(cards); ++i) DrawCard(i, age);
  DrawChanges(age);
  // A brief golden flash: nothing at 0 s, 0.08 at 0.125 s, its peak of 0.16 at 0.25 s, and gone
  // from 0.5 s on.
  const float flash = 0.16f * std::max(0.0f, 1 - 4 * std::abs(static_cast<float>(age) - 0.25f));
  if (flash > 0) Fill(FullCanvas(), {1, 0.83f, 0.42f, flash});
  if (UiButtonV158({481, 655, 318, 44}, LL("Folytatom a kalandot", "Continue my adventure")))
    TryCloseJourneyPanel();
}

void EquipmentReceipts::DrawCard(size_t i, double age) {
  const float x = cards[i];
  Fill({x, 150, 376, 340}, card);
  Line({x, 150, 376, 27}, i == 0 ? LL("ELŐTTE", "BEFORE") : LL("MOST", "NOW"), 13);
  // Waits for both, so that the two cards change from icons to figures in the same picture.
  // Figures are shown only after ShowFigures has found the item in the catalogue, so the Find
  // below isn't null.
  if (figures[0].Ready() && figures[1].Ready()) {
    // Whoever looks at the player from the front sees only the point of what they hold.
    const bool weapon = equipment.Find(shown->vnum)->type == ItemType::weapon;
    // Both figures get the same angle and stay comparable. One sway takes 2π / 0.6, about 10.5 s;
    // armour turns between 323 and 347 degrees, a weapon between 273 and 297.
    figures[i].angle = (weapon ? showingBlade : facing) + sway * static_cast<float>(std::sin(0.6 * age));
    return figures[i].Draw({x + 8, 179, 360, 305}, 1, false);
  }
  game.items->ItemIcon(i == 0 ? shown->previous : shown->vnum, {x + 139, 267, 98, 98});
}

void EquipmentReceipts::DrawChanges(double age) const {
  if (changes.empty())
    return Line({200, 545, 880, 48},
                LL("A tárgy sikeresen a karakteredre került.", "The item was successfully equipped."), 17);
  // Five rows of 27 from y = 505 end at 639, just above the button at 655; a sixth would run into
  // it.
  for (size_t i = 0; i < std::min(changes.size(), mostChanges); ++i) {
    const QzChange273& change = changes[i];
    std::string text = change.Text(game);
    // Bonuses, and base values that were 0 before, have no percentage and show just their two
    // values.
    if (change.Percent())
      text += "   " + Percentage(QzProgressionRules273::Counter(change.Difference(), age));
    Line({200, 505 + 27 * static_cast<float>(i), 880, 26}, text, 18, better);
  }
}
