/*
 * Draws the mount panel: a line on whether the player rides, the list of seals, a preview of one
 * mount, and the state of the current request. Everything is read anew in each pass from the
 * inventory, the item facts and MountRequests. Taps on a name only change `mountPreviewRace`,
 * which DrawPreview reads later in the same pass, while the buttons hand the wish to
 * MountRequests. That class decides whether the server is asked, and its feedback text is shown
 * here.
 */
#include "actors/mount_panel.h"

#include "actors/actors.h"
#include "actors/mount_requests.h"
#include "game/game.h"
#include "game/layers.h"
#include "inventory/belongings.h"
#include "inventory/inventory.h"
#include "quests/quests.h"
#include "session/inventory_document.h"
#include "session/item_facts.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

constexpr Rect listFrame{282, 195, 400, 422}, listArea{290, 202, 384, 401}, previewFrame{692, 195, 332, 422},
    picture{702, 204, 312, 194};
constexpr float rowHeight = 66, buttonWidth = 112;
constexpr int lastBagCell = 3464;

}  // namespace

MountPanel::MountPanel(QzMorvGame& game) : game(game), figure(game, mountPreviewLayer) {}

PanelRow MountPanel::Row() {
  return {.names = {"Hátasok"}, .draw = [this] { MountPanelGUI(); }, .gone = [this] { figure.Release(); }};
}

std::vector<const QzItemState*> MountPanel::Seals() const {
  // These point into the inventory's own list, so they serve for one pass and mustn't be kept
  // after the inventory is read again.
  std::vector<const QzItemState*> seals;
  if (!game.inventory) return seals;
  for (const QzItemState& item : game.inventory->items) {
    const QzItemFact* fact = game.items->Fact(item);
    // An item without a fact can still count, since dragon seals are known by their number alone.
    const bool calls = (fact && fact->mountRace > 0) || Quests::IsJournalDragonSeal(item.vnum);
    if (calls && item.window <= ItemWindow::worn && item.cell <= lastBagCell) seals.push_back(&item);
  }
  return seals;
}

void MountPanel::MountPanelGUI() {
  const MountRequests& requests = *game.actors->riding;
  const Actor* own = game.actors->Own();
  Text({282, 148, 742, 38},
       !requests.Rides()
           ? LL("Gyalog vagy · válassz egy saját hátaspecsétet", "On foot · choose one of your mount seals")
       : own && own->mount ? LL("Hátason ülsz · modell betöltve", "You are riding")
                           : LL("Szerver szerint hátason ülsz · a modell még nem jelent meg",
                                "You are riding · your mount is still loading"),
       17);
  SkinSmallFrame(listFrame);
  SkinSmallFrame(previewFrame);
  const auto seals = Seals();
  // Before the facts have settled, an empty list may just mean that the seals aren't recognised
  // yet, so the text says that they are still being looked for.
  if (seals.empty())
    Text({300, 215, 364, 90},
         game.items->belongings->FactsSettled()
             ? LL("Jelenleg nincs ellenőrzött hátaspecsét a leltáradban.",
                  "There is no mount seal in your bags.")
             : LL("A hátasok tárgyadatait még töltjük…", "Looking for your mount seals…"),
         17);
  // The buttons of the seals change their meaning when the player mounts or gets down, so
  // `reading` is told of it before the list is drawn.
  reading.LookAt(requests.Rides());
  list.Draw(listArea,
            {.count = seals.size(), .height = rowHeight, .idOf = [&](size_t i) { return seals[i]->cell; }},
            [&](size_t i, const Rect& row) { DrawSeal(*seals[i], row); });
  DrawPreview();
  std::string status = requests.Feedback();
  // While a request waits, the seconds left go above the feedback; otherwise the feedback stands
  // alone.
  if (requests.Active())
    status = Phrase(LL("Válaszra várunk…\n{} mp\n{}", "Waiting for an answer…\n{} s\n{}"),
                    requests.SecondsLeft(), status);
  Text({705, 430, 305, 118}, status, 14, Anchor::UpperLeft);
  if (PagedButton({705, 556, 305, 46}, LL("Leszállás a jelenlegi hátasról", "Get down from your mount"),
                  requests.Rides() && requests.Free()))
    game.actors->riding->RequestDismount();
}

void MountPanel::DrawSeal(const QzItemState& seal, const Rect& row) {
  MountRequests& requests = *game.actors->riding;
  const QzItemFact* fact = game.items->Fact(seal);
  // 0 when the fact is missing or names no mount. Such a row is never marked as chosen, though 0
  // is also what `mountPreviewRace` holds when nothing is chosen.
  const int race = fact ? fact->mountRace : 0;
  const bool dragon = Quests::IsJournalDragonSeal(seal.vnum);
  const Rect name{row.x, row.y, row.width - buttonWidth - 8, row.height};
  const std::string called = game.items->ItemName(seal.vnum);
  SystemRowText(name, called, "", "", seal.vnum, race != 0 && race == requests.mountPreviewRace);
  if (UiHitAreaV158(name, called)) {
    requests.mountPreviewRace = race;
    requests.Note(LL("Az előnézet nem szállít fel; használd a Felülök gombot.",
                     "This only shows the mount. Press Ride to mount it."));
  }
  const Rect button{name.Right() + 8, row.y + 8, buttonWidth, row.height - 16};
  // In the same order as UseMountSeal decides: a dragon's seal opens the nursery even while the
  // player rides, and for the others riding means getting down.
  const std::string_view does = dragon             ? LL("Nevelde", "Nursery")
                                : requests.Rides() ? LL("Leszállás", "Get down")
                                                   : LL("Felülök", "Ride");
  if (!reading.Button(button, does, requests.Free() && reading.Done())) return;
  // Set before the request, so the preview shows this mount whether or not the server is asked.
  requests.mountPreviewRace = race;
  requests.UseMountSeal(seal);
}

void MountPanel::DrawPreview() {
  const int wanted = game.actors->riding->mountPreviewRace;
  // Without a choice the mount that the player rides is shown; on foot that is 0 too, and the hint
  // below takes its place.
  const int race = wanted > 0 ? wanted : static_cast<int>(game.state->main->mountVnum);
  if (race == 0)
    return Text({706, 236, 300, 130},
                LL("Koppints egy hátas nevére az eredeti modell megtekintéséhez.",
                   "Tap the name of a mount to look at it."),
                17, Anchor::MiddleCenter);
  if (!figure.Draw(race, picture))
    return Text(picture,
                LL("Az eredeti modell előnézete még nem érhető el.", "This mount can't be shown yet."), 15,
                Anchor::MiddleCenter);
  Text({705, 400, 305, 23}, LL("Valódi modell · ez csak előnézet", "Only a preview"), 12,
       Anchor::MiddleCenter);
}
