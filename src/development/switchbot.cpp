/*
 * Runs the bonus switcher's panel: shows what the server tells of a slot, holds the player's
 * edited goals and sends the requests to save, start, stop, put in and take out. ObserveSwitch160
 * ties the edited goals to one item through `draft` and reloads them when the server's targets
 * change. Saving, starting and moving items first read the newest documents, since requests carry
 * their revisions. Starting takes two steps: ReviewStart arms it with saved goals, and Start sends
 * it only while still armed.
 */
#include "development/switchbot.h"

#include <algorithm>

#include "engine/base/errors.h"
#include "engine/base/find.h"
#include "engine/base/log.h"
#include "engine/text/numbers.h"
#include "game/game.h"
#include "inventory/bag_layout.h"
#include "inventory/belongings.h"
#include "inventory/inventory.h"
#include "session/item_facts.h"
#include "session/read_systems.h"
#include "session/session.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

using Policy = QzSwitchPolicyV160;

int64_t Player(const QzMorvGame& game) { return game.state && game.state->main ? game.state->main->id : 0; }

}  // namespace

Switchbot::Switchbot(QzMorvGame& game) : game(game) {}

void Switchbot::ForgetPlayer() {
  ResetSwitch160();
  switchSlot = switchAlternative = 0;
  bot = nullptr;
  request.Forget();
}

// ---- What is told

const QzSwitchSlot* Switchbot::SlotAt(int slot) const {
  if (!bot) return nullptr;
  const auto& slots = bot->slots;
  const auto found = std::ranges::find(slots, slot, &QzSwitchSlot::slot);
  // A slot number that is told twice gives null, like one that isn't there.
  return std::ranges::count(slots, slot, &QzSwitchSlot::slot) == 1 ? &*found : nullptr;
}

SwitchView Switchbot::Look() const {
  SwitchView view{bot, game.inventory};
  view.slot = SlotAt(switchSlot);
  if (!view.slot) return view;
  // The item must match the slot in place, kind and count; otherwise view.item stays null and the
  // view can't be fresh.
  if (view.inventory) {
    const auto& items = view.inventory->items;
    const auto item = std::ranges::find_if(items, [&](const QzItemState& each) {
      return each.window == ItemWindow::bonusSwitcher && each.cell == view.slot->slot &&
             each.vnum == view.slot->vnum && each.count == 1;
    });
    if (item != items.end()) view.item = &*item;
  }
  view.editable = SwitchMayEdit(view);
  // Stricter than `editable`: the inventory must have the revision that the switchbot was told
  // with, and the draft must belong to this very item.
  view.fresh = view.editable && view.item && game.InWorld() && Player(game) != 0 && !game.state->main->dead &&
               view.inventory->revision == view.bot->inventoryRevision && draft && IsOf(*draft, *view.item);
  return view;
}

bool Switchbot::SwitchMayEdit(const SwitchView& view) const {
  // Needs view.bot and view.slot; Look calls it only once a slot was found, which implies both.
  return view.bot->catalogReady && (view.slot->vnum <= 0 || view.bot->ready) && !view.bot->pending &&
         !view.bot->uncertain && !view.slot->active && !request.Waiting();
}

void Switchbot::Select(int slot) {
  switchSlot = slot;
  ResetSwitch160();
}

// ---- What is edited

bool Switchbot::IsOf(const Draft& edited, const QzItemState& item) const {
  // The whole item is compared, so a reroll that changes its bonuses makes the draft outdated as
  // well.
  return edited.owner == Player(game) && edited.epoch == game.state->worldEpoch && edited.item == item;
}

void Switchbot::ResetSwitch160() {
  draft.reset();
  saved.clear();
  Disarm();
}

SwitchView Switchbot::ObserveSwitch160() {
  const SwitchView view = Look();
  if (!view.item) {
    ResetSwitch160();
    return view;
  }
  SwitchTargets told = Policy::Copy(view.slot);
  // Nothing new from the server, so the goals being edited are left alone.
  if (draft && IsOf(*draft, *view.item) && draft->told == told) return view;
  // What was saved shows only now; the player may have gone on since.
  const bool arrived = draft && IsOf(*draft, *view.item) && told == saved;
  // Serves for one change only; afterwards the same targets count as news from elsewhere.
  saved.clear();
  if (!arrived) {
    if (switchStartReview)
      SetMessage(
          LL("Az adatok megváltoztak. Ellenőrizd újra a célokat.", "State changed. Review targets again."));
    // Replaces whatever the player had typed and, through SetGoal, takes back an armed start.
    SetGoals(told);
  }
  draft = {Player(game), game.state->worldEpoch, *view.item, std::move(told)};
  // Looks again, because `fresh` depends on the draft that was just set.
  return Look();
}

void Switchbot::SetGoal(size_t entry, Goal goal) {
  goals[entry] = std::move(goal);
  // A start was confirmed for the former goals, so any change needs a new confirmation.
  Disarm();
}

void Switchbot::SetGoals(const SwitchTargets& plan) {
  for (size_t entry = 0; entry < goals.size(); ++entry)
    SetGoal(entry, {plan[entry].type, std::to_string(plan[entry].value)});
}

std::optional<SwitchTargets> Switchbot::SwitchPlan160() const {
  if (!draft) return {};
  SwitchTargets plan = Policy::Copy(nullptr);
  for (size_t entry = 0; entry < plan.size(); ++entry) {
    // Goals hold the text as typed; if one isn't a number, there is no plan at all.
    const auto value = ParseDigits<int32_t>(goals[entry].value);
    if (!value) return {};
    plan[entry].type = goals[entry].type;
    plan[entry].value = *value;
  }
  return plan;
}

// ---- Requests

void Switchbot::Await() {
  // ReadDocuments takes a different revision for the answer, so the present one has to be noted.
  before = bot->revision;
  request.Begin(game, {});
}

void Switchbot::ReadDocuments() {
  const bool known = game.systems && game.systems->switchbot;
  // This pointer shares ownership of the whole systems document, so the part it points to lives on
  // when game.systems is replaced.
  bot = known ? std::shared_ptr<const QzSwitchbot>(game.systems, &*game.systems->switchbot) : nullptr;
  // A new revision that still says pending is no answer yet; the wait goes on until that ends or
  // time runs out.
  const bool answered = bot && bot->revision != before && !bot->pending;
  if (answered || request.Left(game) == 0) request.Forget();
}

// The other systems wait until all documents are read.
void Switchbot::ReadBack() try {
  const auto systems = ReadSystems(game.session->ReadSystems());
  // Only a higher revision is taken over, so an old reading can't undo a newer one. `bot` must be
  // set here.
  if (systems && systems->switchbot && systems->switchbot->revision > bot->revision)
    bot = std::shared_ptr<const QzSwitchbot>(systems, &*systems->switchbot);
} catch (const std::exception& failure) {
  LogWarning("QZ_SWITCH160_TARGET_READBACK_PENDING " + KindOf(failure));
}

// Each turn of another slot changes both documents, and the server takes no request that is made from older
// ones. False: there are none.
bool Switchbot::ReadNewest() {
  game.ReadInventoryNow();
  ReadBack();
  return game.inventory != nullptr;
}

bool Switchbot::SaveSwitch160() {
  if (!ReadNewest()) return false;
  const SwitchView view = Look();
  const auto plan = SwitchPlan160();
  // Checked after the reading above, as the item may have changed while the player was typing.
  if (!view.fresh || !plan || !Policy::Plan(*view.bot, *view.slot, view.item, *plan)) {
    SetMessage(LL("Csak meglévő bónuszhelyre, választható típusból és érvényes számmal menthető cél.",
                  "Choose valid values for existing bonus rows."));
    return false;
  }
  std::vector<int32_t> arguments{view.bot->revision, view.inventory->revision,
                                 LowBits(game.state->worldEpoch), view.slot->slot};
  // Type in the low 16 bits, value above: type 71 with value 50 gives 71 + 50 * 65536 = 3276871.
  // With values up to 32767 the number stays positive.
  for (const QzSwitchTarget& target : *plan) arguments.push_back(target.type | target.value << 16);
  if (!game.session->SystemAction("switchbot_plan_v160", arguments)) {
    SetMessage(LL("A tárgy vagy a switchbot állapota megváltozott. Frissítsd a célokat.",
                  "The item or switchbot changed. Refresh the targets."));
    return false;
  }
  // Noted before reading back: if the targets show up only later, ObserveSwitch160 recognises them
  // and keeps what the player has typed since.
  saved = *plan;
  ReadBack();
  // The request was accepted, but the slot doesn't show the plan yet. Giving false keeps
  // ReviewStart from arming a start on goals that aren't confirmed.
  if (const QzSwitchSlot* slot = SlotAt(switchSlot); !slot || Policy::Copy(slot) != *plan) {
    // The same pointer means that no newer document came, so one still has to be awaited.
    if (bot == view.bot) Await();
    SetMessage(LL("A célok eltárolva, a friss kijelzésre várunk. Indítás előtt ellenőrizd őket.",
                  "Targets stored; waiting for fresh display. Check before starting."));
    return false;
  }
  // Makes the next ObserveSwitch160 find nothing new, so the goals aren't loaded again.
  draft->told = *plan;
  SetMessage(LL("Célok mentve. Forgatás és tárgyfogyasztás nem indult.",
                "Targets saved. No reroll or consumption started."));
  return true;
}

void Switchbot::ReviewStart() {
  // Text that is no number gives no plan, which never equals what was told, so it goes to
  // SaveSwitch160 and is refused there.
  const bool isSaved = draft && SwitchPlan160() == draft->told;
  if (!isSaved && !SaveSwitch160()) return;
  switchStartReview = draft->told;
  SetMessage(LL("Indításkor bónuszcserélő fogyhat. Az Indítom gombbal erősítsd meg.",
                "Rerolling may consume switchers. Confirm to start."));
}

void Switchbot::Start() {
  // The order matters: observing may load other targets and disarm, so the confirmation is tested
  // last.
  if (!ReadNewest() || !ObserveSwitch160().fresh || !switchStartReview) return;
  // One confirmation is good for one attempt, even if the request is then refused.
  Disarm();
  if (game.session->SystemAction("switchbot_start", {bot->revision, game.inventory->revision, switchSlot}))
    Await();
}

void Switchbot::Stop() {
  // Goes out with the revision at hand, without the fresh reading that Start demands.
  if (!game.session->SystemAction("switchbot_stop", {bot->revision, switchSlot}))
    return SetMessage(LL("A leállítás most nem küldhető el.", "Cannot stop now."));
  Await();
  SetMessage(LL("Leállítás elküldve.", "Stop requested."));
}

int Switchbot::FreeNormalCellForSwitch(const QzItemState& item) const {
  const QzItemFact* known = game.items->Fact(item);
  // An item without known facts has no known size, so it is treated as if there were no room.
  return known ? game.items->belongings->FreeCell(known->size) : -1;
}

void Switchbot::TakeOut() {
  if (!ReadNewest()) return;
  const SwitchView view = Look();
  if (!view.fresh) return;
  const int cell = FreeNormalCellForSwitch(*view.item);
  if (cell < 0)
    return SetMessage(LL("Nincs megfelelő szabad hely a leltárban.", "No suitable inventory space."));
  if (game.session->SystemAction("switchbot_take",
                                 {view.inventory->revision, switchSlot, cell, LowBits(view.slot->vnum)}))
    Await();
}

bool Switchbot::Put(QzItemState item) {
  // The item must still be found in the newest inventory, as its cell is sent with that revision.
  if (!ReadNewest() || !FindIn(game.inventory->items, item)) return false;
  // Window in the high half, cell in the low: cell 7 adds 7 to the window's number times 65536.
  const int packed = ItemWindow::carried << 16 | item.cell;
  if (!game.session->SystemAction("switchbot_put",
                                  {game.inventory->revision, packed, LowBits(item.vnum), switchSlot}))
    return false;
  Await();
  return true;
}
