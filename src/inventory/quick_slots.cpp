/*
 * Reads the server's quick slots, shows them by page and sends requests to use, bind or clear
 * them. ReadQuick keeps a snapshot that passed Valid, sorted so that a slot's number is its place
 * in the vector; the other methods index it on that ground. A new binding goes from BindQuick
 * through QzQuickEdit256::Plan to Change, which sends it and starts the wait. ReadDocuments then
 * has to be called repeatedly, as it reads the answer and updates `last`.
 */
#include "inventory/quick_slots.h"

#include <algorithm>
#include <bitset>

#include "control/control.h"
#include "engine/base/errors.h"
#include "engine/engine.h"
#include "game/game.h"
#include "inventory/inventory.h"
#include "inventory/quick_edit.h"
#include "quests/quests.h"
#include "session/inventory_document.h"
#include "session/read_panel.h"
#include "session/session.h"
#include "ui/ui.h"

namespace {

constexpr size_t serverSlots = 36;  // the last few aren't shown
constexpr int highestType = 255;
constexpr int64_t highestPosition = 4'294'967'295;
constexpr double readPause = 0.12;       // s
constexpr int groupSize = 15, kept = 6;  // skills

using Result = ServerRequest::Result;

}  // namespace

// Accepts a snapshot of this player and world that names each of the 36 slots once. With exactly
// 36 entries, a duplicate leaves another number's bit unset: two entries for slot 4 and none for 5
// fail at the end. An owner of 0 is rejected even if the snapshot says 0 too. Epochs are compared
// by their low bits, which is also how they are sent.
bool QzQuickSlotPolicy::Valid(const QzQuickSnapshot& snapshot, int64_t owner, int64_t worldEpoch) {
  if (owner <= 0 || !snapshot.ready || snapshot.owner != owner ||
      LowBits(snapshot.worldEpoch) != LowBits(worldEpoch) || snapshot.slots.size() != serverSlots)
    return false;
  std::bitset<serverSlots> seen;
  for (const QzQuickSlot& slot : snapshot.slots) {
    if (slot.index < 0 || slot.index >= int(serverSlots) || slot.type < 0 || slot.type > highestType ||
        slot.position < 0 || slot.position > highestPosition)
      return false;
    seen.set(static_cast<size_t>(slot.index));
  }
  return seen.all();
}

bool QzQuickSlotPolicy::Editable(const QzQuickSnapshot& snapshot) {
  return snapshot.ready && !snapshot.pending && !snapshot.uncertain;
}

// Skills are numbered in groups of 15, of which the first six can be kept. Skill 17 gives 2, while
// 22 gives 7 and 30 gives 0, so both end as 0.
int QzQuickSlotPolicy::SkillPosition(int skill) {
  constexpr int last = 111;
  const int position = skill % groupSize;
  return skill >= 1 && skill <= last && position <= kept ? position : 0;
}

// Each race remainder has two neighbouring groups, one for each branch. Race 1 with branch 2 gives
// 15 * (2 * 1 + 1) = 45, so skills 46 to 51 belong to it; race 5 shares them, as 5 % 4 is 1.
bool QzQuickSlotPolicy::OfBranch(int skill, int race, int branch) {
  const int before = groupSize * (2 * (race % 4) + branch - 1);
  return (branch == 1 || branch == 2) && skill > before && skill <= before + kept;
}

void QuickSlots::ReadQuick(bool force) {
  const double now = game.GetEngine().clock.Now();
  if (game.offline || (!force && now < nextQuickRead)) return;
  // Set before the attempt, so failed reads keep to the pause as well.
  nextQuickRead = now + readPause;
  // Dropped first: after a failed read, Told() gives null rather than an older snapshot. A call
  // that returned above for the pause leaves the older one in place.
  quickServer.reset();
  try {
    quickServer = ReadDocument<QzQuickSnapshot>(game.session->ReadQuickSlots());
  } catch (const FormatError&) {  // as good as none
  }
  const QzWorldSnapshot& state = *game.state;
  // Without a main character the owner is 0, which Valid rejects.
  if (quickServer &&
      QzQuickSlotPolicy::Valid(*quickServer, state.main ? state.main->playerId : 0, state.worldEpoch))
    std::ranges::sort(quickServer->slots, {}, &QzQuickSlot::index);
  else
    quickServer.reset();
}

const QzQuickSlot* QuickSlots::At(int place) const {
  if (!quickServer) return nullptr;
  // On page 1, place 3 is slot 1 * 8 + 3 = 11. `place` has to be 0 to 7, as it isn't checked here.
  const QzQuickSlot& slot = quickServer->slots[size_t(quickPage * QzQuickSlotPolicy::places + place)];
  return slot.type ? &slot : nullptr;
}

bool QuickSlots::Pending() const { return quickServer && quickServer->pending; }

std::string_view QuickSlots::QuickWait() const {
  if (quickServer && quickServer->uncertain)
    return LL("A gyorshely válasza nem érkezett meg. Ne ismételd meg; újrabelépés után ellenőrizd.",
              "Quick-slot response is uncertain. Do not retry; check after reconnecting.");
  return LL("A gyorshelyek szerveres adataira várunk…", "Waiting for server quick-slot data…");
}

// Uses a slot if a forced read still finds exactly what the player saw. Unlike SameContent, this
// compares whole slots.
void QuickSlots::UseQuick(const QzQuickSlot& shown) {
  if (game.offline) return;
  const QzQuickSlot slot = shown;  // the next document replaces it
  ReadQuick(true);
  if (!quickServer || !QzQuickSlotPolicy::Editable(*quickServer)) return SetMessage(QuickWait());
  if (quickServer->slots[size_t(slot.index)] != slot)
    return SetMessage(LL("A gyorshely megváltozott. Ellenőrizd az új tartalmát.",
                         "The slot changed. Check its new content."));
  // These items open a panel here instead of being sent to the server as a use.
  if (slot.type == QuickSlotType::item && Quests::IsJournalDragonSeal(slot.vnum))
    return OpenPanel(Quests::nursery);
  if (slot.type == QuickSlotType::skill && !game.control->casting.TerrainReady(slot.skill))
    return SetMessage(LL("A képesség helyadatai még nem állnak készen.", "Skill terrain data is not ready."));
  // Epoch and both revisions tell the server which state the request was made from. The lambda
  // captures `slot` by reference, so it must not be kept beyond this call.
  const auto use = [&] {
    return game.session->SystemAction(
        "quick_use", {LowBits(quickServer->worldEpoch), quickServer->revision, slot.index,
                      game.items->NewestRevision(), LowBits(game.control->selection.ExplicitPeer257())});
  };
  // A skill goes through casting, which is handed the request; other types send it right here.
  if (!(slot.type == QuickSlotType::skill ? game.control->casting.Ask(slot.skill, use) : use()))
    SetMessage(LL("Most nem használható. Ellenőrizd a tárgyat, képességet vagy célpontot.",
                  "Unavailable now. Check the item, skill or target."));
}

bool QuickSlots::BindQuickItem(const QzItemState& item, int place) {
  return BindQuick({.type = QuickSlotType::item, .position = item.cell, .vnum = item.vnum},
                   quickPage * QzQuickSlotPolicy::places + place);
}

bool QuickSlots::BindQuick(const QzQuickSlot& content, int slot) {
  if (game.offline) {
    SetMessage(LL("A látványpróba nem módosít szerveres gyorshelyeket.",
                  "The preview does not edit server quick slots."));
    return false;
  }
  // The edit is planned from a fresh snapshot, since it will hold only for that revision.
  ReadQuick(true);
  const auto edit = QzQuickEdit256::Plan(Told(), slot, content);
  if (edit) return Change(*edit);
  // Plan gives no reason, so it is worked out again here, with the missing or busy snapshot first
  // because the next test reads from it.
  SetMessage(!Told() || !QzQuickSlotPolicy::Editable(*Told()) ? QuickWait()
             : SameContent(Told()->slots[size_t(slot)], content)
                 ? LL("Ez a tartalom már ezen a gyorshelyen van.", "This is already in the selected slot.")
                 : LL("Ez most nem rendelhető a gyorshelyhez.", "This cannot be bound right now."));
  return false;
}

// Reads once more, because an edit may have been planned long before it is sent. One change at a
// time: while an earlier one waits for its answer, a new one is turned away.
bool QuickSlots::Change(const QzQuickEdit256& edit) {
  const QzQuickSlot& slot = edit.Desired();
  ReadQuick(true);
  const bool open = !change.Waiting() && Told() && QzQuickSlotPolicy::Editable(*Told());
  if (!open) SetMessage(QuickWait());
  if (!open || !edit.CanSubmit(Told())) return false;
  const int32_t bags = game.items->NewestRevision();
  const QzItemState* item = game.items->ItemAt(static_cast<int>(slot.position));
  // The cell may hold another item by now, and binding it would put something else in the slot
  // than was chosen. For skills and emotions the lookup above has no meaning and isn't used.
  if (slot.type == QuickSlotType::item && (!item || item->vnum != slot.vnum)) return false;
  // CanSubmit has just shown that these equal the epoch and revision the edit was planned from.
  const int32_t epoch = LowBits(quickServer->worldEpoch), revision = quickServer->revision;
  const bool taken = slot.type == 0 ? game.session->SystemAction("quick_clear", {epoch, revision, slot.index})
                                    : game.session->SystemAction(
                                          "quick_bind", {epoch, revision, slot.index, slot.type,
                                                         LowBits(slot.position), bags, LowBits(slot.vnum)});
  if (slot.type == 0)
    SetMessage(taken
                   ? LL("Törlés elküldve; visszaigazolásra várunk.", "Clear sent; waiting for confirmation.")
                   : LL("A gyorshely most nem törölhető.", "Cannot clear this slot now."));
  else
    SetMessage(taken ? LL("Gyorshely-módosítás elküldve. Szerveres visszaigazolásra várunk.",
                          "Quick-slot request sent. Waiting for server confirmation.")
                     : LL("Ez most nem rendelhető a gyorshelyhez.", "This cannot be bound right now."));
  // Lets the next ReadDocuments read at once instead of sitting out the rest of the 0.12 s.
  nextQuickRead = 0;
  if (!taken) return false;
  // Must be set whenever `change` waits, as ReadDocuments dereferences it then.
  sent = edit;
  last = Result::Waiting;
  change.Begin(game, {.patience = 8.5,
                      .refused = std::string(Outcome(Result::Refused)),
                      .uncertain = std::string(Outcome(Result::Uncertain))});
  return true;
}

std::string_view QuickSlots::Outcome(Result result) {
  switch (result) {
    case Result::Nothing:
      return "";
    case Result::Waiting:
      return LL("A szerver visszaigazolására várunk…", "Waiting for server confirmation…");
    case Result::Confirmed:
      return LL("A szerver visszaigazolta a változtatást.", "The server confirmed the change.");
    case Result::Refused:
      return LL("A gyorshely tartalma eltér a kért módosítástól.",
                "The server slot differs from the requested change.");
    case Result::Uncertain:
      return LL("Nem érkezett visszaigazolás. Ne ismételd meg; újrabelépés után ellenőrizd.",
                "No confirmation. Do not repeat; check after signing in again.");
    default:
      return LL("A játékhelyzet megváltozott. Nyisd meg újra a gyorshelyet.",
                "Your session changed. Open the slot again.");
  }
}

// Does nothing unless a change is waiting, so `last` keeps the final result until the next change
// is sent. The read keeps to the usual pause; between reads the same snapshot is judged again.
void QuickSlots::ReadDocuments() {
  if (!change.Waiting()) return;
  ReadQuick();
  last = change.Observe(game, sent->Observe(Told()));
}
