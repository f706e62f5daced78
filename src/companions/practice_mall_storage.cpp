/*
 * Keeps what an account has bought in a storage behind a password, and moves things from there
 * into the bags. A phase leads from closed through opening and password to opened and taking out,
 * and the delayed steps move it on. Each change of phase or content raises the revision, by which
 * a request to take something out proves that it saw the newest state. The things and the
 * password's hash belong to the account; the phase starts at closed with each entry.
 */
#include "companions/practice_mall_storage.h"

#include <algorithm>

#include "commerce/storage_policy.h"
#include "companions/practice_inventory.h"
#include "companions/practice_items.h"
#include "companions/practice_session.h"
#include "companions/practice_stories.h"
#include "engine/base/find.h"
#include "engine/device/hash.h"
#include "engine/device/secret.h"

namespace {

// Two pages of 45 cells, 90 in all. Cell 47 is on the second page, in its top row and third
// column.
constexpr int columns = 5, rows = 9, capacity = 2 * columns * rows;
constexpr double opening = 0.3, checking = 0.4, delivering = 0.6, findingOut = 6;  // s

enum Phase { Closed, Opening, WantsPassword, Opened, TakingOut, Uncertain, TakenOut };

// Relies on the order of the phases: all from Opened on show the contents, even while something is
// being taken out.
bool IsOpen(int phase) { return phase >= Opened; }

}  // namespace

const PartOfVillage<PracticeMallStorage> added;

PracticeMallStorage::PracticeMallStorage(PracticeSession& session)
    : PracticeAddition(session), inventory(server.Get<PracticeInventory>()) {
  server.OnAction("mall_open_v163", [this](Arguments) { return server.Playing() && Open(); });
  server.OnAction("mall_password_v163", [this](Arguments a) { return server.Playing() && Unlock(a); });
  server.OnAction("mall_close_v163", [this](Arguments) {
    // While a thing is on its way, the delayed step will set the phase itself, so closing has to
    // wait.
    if (phase == TakingOut || phase == Uncertain) return false;
    GoTo(Closed);
    return true;
  });
  server.OnWorldAction("mall_take_v163", [this](Arguments a) { return a.size() == 7 && TakeOut(a); });
  auto& stories = server.Get<PracticeStories>();
  stories.Add(
      {.title = {"A raktár jelszava", "The storage's password"},
       .opens =
           [&stories] {
             stories.Say({.text = {"Kedves Vándor!\n\nA tárgypiac-raktáradnak még nincs jelszava. Az lesz "
                                   "az, amit először megadsz, legfeljebb hat betű vagy számjegy. Jegyezd "
                                   "meg!\n\nAz Itemshop",
                                   "Dear Wanderer,\n\nyour Itemshop storage has no password yet. The first "
                                   "that you enter becomes its own: up to six letters or digits. Remember "
                                   "it!\n\nThe Itemshop"}});
           },
       .there = [this] { return kept->passwordHash.empty() && (kept->wanted || !kept->items.empty()); }});
}

void PracticeMallStorage::Enter() {
  kept = &server.OfAccount<Kept>();
  GoTo(Closed);
}

void PracticeMallStorage::DescribeSystems(QzSystems& systems) const {
  QzMallStorageV163& told = systems.storage;
  told = {.revision = revision, .phase = phase, .capacity = capacity, .error = error, .open = IsOpen(phase)};
  if (told.open) told.items = kept->items;
}

void PracticeMallStorage::GoTo(int next, int why) {
  phase = next;
  error = why;
  ++revision;
}

bool PracticeMallStorage::Open() {
  if (phase != Closed) return false;
  GoTo(Opening);
  world.After(opening, [this] {
    // The player may have closed it meanwhile, and then it stays closed.
    if (phase != Opening) return;
    kept->wanted = true;
    GoTo(WantsPassword);
  });
  return true;
}

bool PracticeMallStorage::Unlock(Arguments password) {
  std::string text(password.begin(), password.end());
  // Checked and hashed before the text is wiped, and wiped before the first return, so a refused
  // password doesn't linger here either. Only the hash goes on to the delayed check.
  const bool valid = phase == WantsPassword && QzMallPolicyV163::Pin(text);
  const std::string hash = Sha256(text);
  Wipe(text);
  if (!valid) return false;
  world.After(checking, [this, hash] {
    if (phase != WantsPassword) return;
    // The first password entered for the account becomes its password, and so is right at once.
    if (kept->passwordHash.empty()) kept->passwordHash = hash;
    const bool right = hash == kept->passwordHash;
    // A wrong one leaves the phase as it is, with error 1, and the player can try again.
    GoTo(right ? Opened : WantsPassword, right ? 0 : 1);
  });
  return true;
}

bool PracticeMallStorage::Free(int64_t vnum, int cell) const {
  const int height = PracticeFact(vnum).size;
  // A thing may not reach over the bottom of its page: from cell 42, in the last row, a height of
  // 2 would need row 10 of 9.
  if (cell / columns % rows + height > rows) return false;
  return std::ranges::none_of(kept->items, [&](const QzItemState& item) {
    // Two things collide when they share a column and their spans overlap. One of height 2 at cell
    // 7 fills 7 and 12, so 12 is taken and 17 is free.
    return item.cell % columns == cell % columns && item.cell < cell + columns * height &&
           cell < item.cell + columns * PracticeFact(item.vnum).size;
  });
}

bool PracticeMallStorage::Store(QzItemState item) {
  item.window = ItemWindow::mallStorage;
  // Takes the first cell with room for the whole height; when there is none, nothing is changed
  // and the caller learns of it.
  for (item.cell = 0; item.cell < capacity; ++item.cell) {
    if (!Free(item.vnum, item.cell)) continue;
    kept->items.push_back(std::move(item));
    ++revision;
    return true;
  }
  return false;
}

// The bags' revision, the storage's, the cell there, number and count, the bags' cell, and a fingerprint.
bool PracticeMallStorage::TakeOut(Arguments wanted) {
  const int bags = wanted[0], from = wanted[2], to = wanted[5];
  const auto* item = FindIn(kept->items, from, &QzItemState::cell);
  // Everything that the player saw must still hold: both revisions, and the thing's number, count
  // and fingerprint.
  if (!IsOpen(phase) || phase == TakingOut || phase == Uncertain || wanted[1] != revision ||
      bags != inventory.Own().bags.revision || !item || item->vnum != wanted[3] || item->count != wanted[4] ||
      QzMallPolicyV163::Fingerprint(*item) != wanted[6])
    return false;
  GoTo(TakingOut);
  // The thing is copied because a purchase may add to the list before the delivery, which can move
  // its elements.
  world.After(delivering, [=, this, state = *item] {
    // When the bags have changed meanwhile, it takes a while to find out what came of it: nothing did.
    if (bags != inventory.Own().bags.revision) {
      GoTo(Uncertain);
      return world.After(findingOut, [this] { GoTo(Opened); });
    }
    bool placed = false;
    inventory.Change([&](PracticeBelongings& own) { placed = own.Place(state, to); });
    // Leaves the storage only after the bags have taken it; without room at the wanted cell it
    // stays here and the phase returns to Opened.
    if (placed) std::erase(kept->items, state);
    GoTo(placed ? TakenOut : Opened);
  });
  return true;
}
