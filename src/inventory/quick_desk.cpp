/*
 * Draws the desk where the player looks at a quick slot, picks new content for it and confirms the
 * change. DrawPages sets the slot, DrawTabs and DrawChoices list what could go there,
 * SelectDeskPick256 plans the edit as `review`, and CommitDesk256 hands it to QuickSlots. `change`
 * then follows the request: each drawing asks for its outcome, and Blocked stops new edits while
 * it is waiting or uncertain. Going to another slot, tab or list page drops pick and review, so a
 * confirmation applies to what is in view.
 */
#include "inventory/quick_desk.h"

#include <algorithm>

#include "engine/base/find.h"
#include "engine/engine.h"
#include "game/game.h"
#include "hud/hud.h"
#include "inventory/inventory.h"
#include "inventory/item_rules.h"
#include "inventory/item_texts.h"
#include "quests/quests.h"
#include "session/emotions_document.h"
#include "session/inventory_document.h"
#include "session/inventory_slots.h"
#include "session/item_facts.h"
#include "session/skills_document.h"
#include "session/systems_document.h"
#include "session/world_document.h"
#include "ui/dock.h"
#include "ui/ui.h"

namespace {

using Result = ServerRequest::Result;

constexpr std::string_view panel = "Gyorshely";
// The two columns share the frame with margins of 20: `choices` ends at 702.86, 14 units before
// `reviewed`, which ends at 1146 in a frame that ends at 1166.
constexpr Rect frame{114, 35, 1052, 650}, choices{134, 240, 568.86f, 429},
    reviewed{716.86f, 240, 429.14f, 429};
constexpr LinearColor dim{0.01f, 0.023f, 0.034f, 0.78f}, ink{0.04f, 0.069f, 0.096f, 0.985f},
    quiet{0.066f, 0.11f, 0.142f, 0.98f}, activeMark{0.57f, 0.87f, 0.75f};
constexpr Color soft{0.68f, 0.76f, 0.8f}, gold{0.94f, 0.8f, 0.55f}, mint{0.57f, 0.87f, 0.75f},
    caution{0.98f, 0.7f, 0.54f};

constexpr Pager::Look look{DeskButton256, [](const Rect& rect, std::string_view text, int size) {
                             Txt238(rect, text, size, soft, Anchor::MiddleCenter);
                           }};
constexpr Pager pager{
    {143, 615, 116, 45}, {264, 615, 308.9f, 45}, {577.9f, 615, 116, 45}, Pager::Onward, 15, look};

// Page tabs and place cards share one band. A fourth tab ends at 338, before the first card at
// 364; a fifth would end at 390 and cover part of it.
Rect PageTab(int page) { return {134 + 52 * static_cast<float>(page), 117, 48, 48}; }
Rect PlaceCard(int place) { return {364 + 97.75f * static_cast<float>(place), 111, 92.75f, 62}; }
Rect TabRect(int tab) { return {134 + 253 * static_cast<float>(tab), 186, 248, 46}; }

}  // namespace

QuickDesk::QuickDesk(QzMorvGame& game) : game(game), confirmation(DeskAction256) {}

PanelRow QuickDesk::Row() {
  return {.names = {panel},
          .draw = [this] { QuickDeskGUI256(); },
          .ownWindow = true,
          .coversScreen = true,
          .bounds = [] { return frame; },
          .opened =
              [this](std::string_view) {
                // The reset comes first and leaves `page` and `place` alone. The page is then
                // taken from the quick bar, while the place stays as OpenQuickDesk256 set it.
                ResetQuickDesk256();
                page = game.items->quickSlots.quickPage;
              },
          .swipe = [this](Vec2) -> std::optional<SwipeSurface> {
            // Turning the list drops the pick, which has to stay in view while its change is open.
            if (Blocked()) return {};
            return Swiped();
          }};
}

// Takes a place on the page, not an index across all pages, because Index adds the page itself.
void QuickDesk::OpenQuickDesk256(int slot) {
  place = slot;
  OpenPanel(panel);
}

void QuickDesk::ResetQuickDesk256() {
  // Has to come before ResetDeskReview256, which keeps a waiting or uncertain change. Opening the
  // desk again is thus the way out of an uncertain outcome.
  change = Result::Nothing;
  ResetDeskReview256();
  tab = Items;
  pages.page = 0;
}

void QuickDesk::ResetDeskReview256() {
  pick.reset();
  review.reset();
  confirmation.Forget();
  status.clear();
  // Clears the message of a finished change, but an open one still has to block the desk.
  if (!Blocked()) change = Result::Nothing;
}

// Snapshots hold the slots of all pages in one row, page after page.
int QuickDesk::Index() const { return page * QzQuickSlotPolicy::places + place; }

// Without a snapshot this is an empty slot, so type 0 alone doesn't prove that the slot is empty;
// NameOf asks Told as well. The reference may point into the snapshot, so use it at once and don't
// keep it.
const QzQuickSlot& QuickDesk::Current() const {
  static const QzQuickSlot empty;
  const QzQuickSnapshot* told = game.items->quickSlots.Told();
  return told ? told->slots[size_t(Index())] : empty;
}

// ---- What slots hold

std::vector<QzQuickSlot> QuickDesk::Choices() const {
  std::vector<QzQuickSlot> found;
  // Lists learned skills that have a quick slot position and fit the character's branch. The
  // offline preview leaves out the test of the branch.
  if (tab == Skills && game.skills) {
    const int race = QzItemActionPolicyV149::CharacterRace(*game.state->main);
    for (const QzSkill& skill : game.skills->skills)
      if (const int position = QzQuickSlotPolicy::SkillPosition(skill.id);
          skill.level > 0 && position > 0 &&
          (game.offline || QzQuickSlotPolicy::OfBranch(skill.id, race, game.skills->group)))
        found.push_back({.type = QuickSlotType::skill, .skill = skill.id, .position = position});
    std::ranges::sort(found, {}, &QzQuickSlot::skill);
  }
  if (tab == Emotes && game.emotions)
    for (const QzEmotion& emotion : game.emotions->items)
      if (emotion.id > 0) found.push_back({.type = QuickSlotType::emotion, .position = emotion.id});
  // Skills and emotes are done here, with an empty list if their data isn't there. The other two
  // tabs both draw on the bags.
  if (tab == Skills || tab == Emotes || !game.inventory) return found;
  for (const QzItemState& item : game.inventory->items) {
    if (item.window != ItemWindow::carried || QzInventorySlots::BagOf(item.cell) < 0 ||
        (tab == Companions && !CallsCompanion(item)))
      continue;
    // The cell is part of the content, so two stacks of the same item are two separate choices.
    found.push_back({.type = QuickSlotType::item, .position = item.cell, .vnum = item.vnum});
  }
  std::ranges::sort(found, {}, &QzQuickSlot::position);
  return found;
}

// A mount, a dragon, or a pet that the player has.
bool QuickDesk::CallsCompanion(const QzItemState& item) const {
  // Pets are recognised by the list of owned ones, so they are missing from the companions until
  // the systems data has arrived. Mounts and dragon seals don't depend on it.
  const QzItemFact* fact = game.items->Fact(item);
  return (fact && fact->mountRace > 0) || Quests::IsJournalDragonSeal(item.vnum) ||
         (game.systems && std::ranges::count(game.systems->petMorv.owned, item.vnum, &QzPetOwned::vnum) > 0);
}

std::string QuickDesk::NameOf(const QzQuickSlot& content) const {
  if (content.type == 0)
    return std::string(game.offline || game.items->quickSlots.Told() ? LL("Üres hely", "Empty slot")
                                                                     : LL("Adatra vár", "Waiting for data"));
  if (content.type == QuickSlotType::item) return game.items->ItemName(content.vnum);
  if (content.type == QuickSlotType::skill) {
    const std::string_view name = game.hud->skillLooks.SkillName236(content.skill);
    return std::string(name.empty() ? LL("Képesség", "Skill") : name);
  }
  // Catches unknown types and emotions without a valid number, so that what follows deals with
  // emotions only.
  if (content.type != QuickSlotType::emotion || content.position <= 0)
    return std::string(LL("A tartalom most nem elérhető", "Content currently unavailable"));
  const QzEmotion* emotion = Emotion(content);
  return std::string(emotion ? QzEnglish222::Ui(emotion->name) : LL("Érzelem", "Emotion"));
}

// For an emotion, `position` holds its id, as Choices fills it in.
const QzEmotion* QuickDesk::Emotion(const QzQuickSlot& content) const {
  if (!game.emotions) return nullptr;
  return FindIn(game.emotions->items, content.position, &QzEmotion::id);
}

std::string QuickDesk::DetailOf(const QzQuickSlot& content) const {
  if (content.type == QuickSlotType::item) {
    const QzItemState* item = game.items->ItemAt(static_cast<int>(content.position));
    // A stack that has gone meanwhile shows as 0 pieces. Cells count from 0, but the player reads
    // them from 1.
    return Pieces(item ? item->count : 0) + std::string(LL(" · Leltárhely: ", " · Bag slot: ")) +
           std::to_string(content.position + 1);
  }
  if (content.type == QuickSlotType::emotion) {
    const QzEmotion* emotion = Emotion(content);
    return std::string(emotion && emotion->targetRequired ? LL("Társat igényel", "Requires a partner")
                                                          : LL("Karakterérzelem", "Character emotion"));
  }
  // Relies on game.skills being there. DrawChoice, the only caller, passes entries of Choices,
  // which lists skills only when it is.
  const auto& skills = game.skills->skills;
  const auto* skill = FindIn(skills, content.skill, &QzSkill::id);
  return skill ? game.hud->skillLooks.Grade(*skill) : "";
}

// Tells whether there was a picture, so that the caller can put a sign in its place.
bool QuickDesk::DrawPicture(const QzQuickSlot& content, const Rect& r) const {
  if (content.type == QuickSlotType::item) {
    game.items->ItemIcon(content.vnum, r);
    return game.items->Icon(content.vnum);
  }
  if (content.type == QuickSlotType::emotion)
    return game.hud->emotionArt.Draw(std::to_string(content.position), r, gui::Fit::Inside);
  const QzSkill* skill = game.skills ? FindIn(game.skills->skills, content.skill, &QzSkill::id) : nullptr;
  return skill && game.hud->skillLooks.DrawSkill(skill->id, skill->grade, r);
}

void QuickDesk::DrawBound(const QzQuickSlot& content, const Rect& r) const {
  // A plus invites to fill an empty slot; a dash means that the slot holds something without a
  // picture. The type is tested first, so DrawPicture isn't called for an empty slot.
  if (content.type == 0 || !DrawPicture(content, r))
    Txt238(r, content.type == 0 ? "+" : "–", 23, soft, Anchor::MiddleCenter);
}

// ---- Changes

// Until the desk is opened again when the last one wasn't answered.
bool QuickDesk::Blocked() const { return change == Result::Waiting || change == Result::Uncertain; }

// Whether a change could be sent at this moment. It is false in the offline preview, where
// DrawChoice still lets the player pick things to look at.
bool QuickDesk::Mutable() const {
  const QzQuickSnapshot* told = game.items->quickSlots.Told();
  return !game.offline && !Blocked() && told && QzQuickSlotPolicy::Editable(*told);
}

void QuickDesk::SelectDeskPick256(const QzQuickSlot& content) {
  // Clears the old pick and its message before the new ones are set. `content` must therefore not
  // refer to `pick` itself.
  ResetDeskReview256();
  pick = content;
  // Content of type 0 plans the clearing of the slot. If no plan comes back, the pick still shows
  // and `status` says why it can't be confirmed.
  review = QzQuickEdit256::Plan(game.items->quickSlots.Told(), Index(), content);
  if (review) return;
  status = game.offline
               ? LL("Előnézet: a gyorshely nem módosul.", "Preview: your quick slot will not change.")
           : SameContent(Current(), content)
               ? LL("Ez a tartalom már ezen a gyorshelyen van.", "This is already in the selected slot.")
               : game.items->quickSlots.QuickWait();
}

void QuickDesk::CommitDesk256() {
  // Needs a review. If the change is taken, pick and review stay, so the player sees what is on
  // its way.
  if (game.items->quickSlots.Change(*review)) {
    change = Result::Waiting;
    return;
  }
  // The reset empties `status` too, so the message has to be set after it.
  ResetDeskReview256();
  status = LL("Nem módosult a gyorshely. Ellenőrizd a tartalmát, és válassz újra.",
              "No change was applied. Check the slot and choose again.");
}

// What was sent stays in view until its outcome is known.
void QuickDesk::ObserveDeskSent256() {
  if (change != Result::Waiting) return;
  // Any outcome other than waiting, an uncertain one included, ends the view of the proposal.
  // `change` keeps the outcome for DrawStatus.
  change = game.items->quickSlots.LastChange();
  if (change == Result::Waiting) return;
  pick.reset();
  review.reset();
}

// ---- The window

void QuickDesk::QuickDeskGUI256() {
  // Slots and outcome are brought up to date before anything is drawn, so all parts of the window
  // show the same state.
  game.items->quickSlots.ReadQuick();
  ObserveDeskSent256();
  Fill(FullCanvas(), dim);
  Panel254(frame, true);
  Fill({116, 37, 1048, 68}, ink);
  Txt238({134, 46, 894, 37}, LL("Gyorshelyek", "Quick slots"), 29, {});
  Txt238({134, 82, 924, 22},
         LL("Az aktív gyorslap változatlan marad.", "Browsing here does not change your active page."), 15,
         soft);
  // Drawn before the controls are disabled below, so the desk can be left while a change is still
  // waiting.
  if (DeskButton256({1099, 49, 47, 47}, "×")) {
    TryCloseJourneyPanel();
    return;
  }
  const gui::Keep keep;
  // Also asks QuickSlots itself, because a request may be pending there although reopening the
  // desk has set `change` back to nothing.
  gui::enabled = gui::enabled && change != Result::Waiting && !game.items->quickSlots.Pending();
  DrawPages();
  DrawTabs();
  DrawChoices();
  DrawDeskReview256();
}

void QuickDesk::DrawPages() {
  // Every move to another slot goes through here, so no review planned for the old slot survives
  // it.
  const auto choose = [this](int newPage, int newPlace) {
    page = newPage;
    place = newPlace;
    ResetDeskReview256();
  };
  for (int i = 0; i < QzQuickSlotPolicy::pages; ++i) {
    const Rect r = PageTab(i);
    if (DeskTab256(r, QzQuickSlotPolicy::pageNames[i], i == page)) choose(i, place);
    // The small mark shows the page that the quick bar uses, which may differ from the one viewed
    // here.
    if (i == game.items->quickSlots.quickPage) Fill({r.x + 5, r.y + 5, 4, 4}, activeMark);
  }
  const QzQuickSnapshot* told = game.items->quickSlots.Told();
  for (int i = 0; i < QzQuickSlotPolicy::places; ++i) {
    const Rect card = PlaceCard(i);
    PremiumCardV194(card, i == place);
    // Uses `page` after the tabs were handled, so a newly chosen page shows its contents in the
    // same drawing.
    DrawBound(told ? told->slots[size_t(page * QzQuickSlotPolicy::places + i)] : QzQuickSlot{},
              {card.Center().x - 19, card.y + 4, 38, 38});
    Txt238({card.x + 3, card.Bottom() - 21, card.width - 6, 18}, std::to_string(i + 1), 14,
           i == place ? gold : soft, Anchor::MiddleCenter);
    if (UiHitAreaV158(card)) choose(page, i);
  }
}

void QuickDesk::DrawTabs() {
  const std::string_view names[] = {LL("Tárgyak", "Items"), LL("Képességek", "Skills"),
                                    LL("Társak és hátasok", "Companions & mounts"), LL("Érzelmek", "Emotes")};
  for (int i = 0; i < int(std::size(names)); ++i) {
    if (!DeskTab256(TabRect(i), names[i], i == tab)) continue;
    // The position in `names` becomes the Tab, so the names have to stand in the order of that
    // enum.
    tab = Tab(i);
    // The new list may be shorter, so it starts from its first page.
    pages.page = 0;
    ResetDeskReview256();
  }
}

SwipeSurface QuickDesk::Swiped() {
  // The surface is 375 high, from 240 to 615, and so ends where the pager's buttons begin.
  SwipeSurface surface = pages.Swiped({choices.x, choices.y, choices.width, 375}, Choices().size());
  // Wraps the original turn, which is copied into the lambda before the member is replaced. The
  // pick is dropped only if the page did change, so a swipe without effect keeps it.
  surface.turn = [this, turn = surface.turn](int step) {
    if (const int before = pages.page; turn(step), pages.page != before) ResetDeskReview256();
  };
  return surface;
}

void QuickDesk::DrawChoices() {
  Panel254(choices, false);
  const std::vector<QzQuickSlot> found = Choices();
  if (found.empty())
    Txt238({155, 265, 526.9f, 90},
           LL("Ebben a kategóriában nincs gyorshelyre tehető tartalom.",
              "Nothing in this category can be assigned."),
           19, soft);
  const auto [first, end] = pages.Of(found.size());
  // Rows are 60.5 apart: six of them end at 606, above the pager at 615, while a seventh would run
  // into it.
  for (size_t i = first; i < end; ++i)
    DrawChoice(found[i], {142, 246 + 60.5f * static_cast<float>(i - first), 552.9f, 57.5f});
  // The pager may change the page while it draws. Comparing before and after tells a real turn
  // from a mere drawing.
  const int before = pages.page;
  pager.Draw(pages.page, pages.Count(found.size()));
  if (pages.page != before) ResetDeskReview256();
}

void QuickDesk::DrawChoice(const QzQuickSlot& content, const Rect& r) {
  // Compared by content, because the list is built anew at each drawing and has no lasting
  // identity.
  const bool chosen = pick && SameContent(*pick, content);
  const std::string name = NameOf(content);
  const Rect picture{r.x + 8, r.y + 4, 46, r.height - 8};
  PremiumCardV194(r, chosen);
  if (!DrawPicture(content, picture)) Txt238(picture, "◇", 21, soft, Anchor::MiddleCenter);
  Txt238({r.x + 64, r.y + 2, r.width - 108, 27}, name, 17, {});
  Txt238({r.x + 64, r.y + 28, r.width - 108, r.height - 29}, DetailOf(content), 13, soft);
  Txt238({r.Right() - 34, r.y, 28, r.height}, chosen ? "✓" : "›", 20, chosen ? gold : soft,
         Anchor::MiddleCenter);
  const gui::Keep keep;
  // Offline, picking is allowed although nothing can be changed; SelectDeskPick256 then explains
  // that it is a preview.
  gui::enabled = gui::enabled && (game.offline || Mutable());
  if (UiHitAreaV158(r, name)) SelectDeskPick256(content);
}

void QuickDesk::DrawDeskReview256() {
  const float x = reviewed.x + 13, width = reviewed.width - 26, top = reviewed.y;
  Panel254(reviewed, false);
  Txt238({x, top + 9, width, 25},
         std::string(LL("JELENLEGI TARTALOM  /  ", "CURRENT SLOT  /  ")) +
             std::string(QzQuickSlotPolicy::pageNames[page]) + std::to_string(place + 1),
         13, gold);
  Fill({x, top + 39, width, 67}, quiet);
  DrawBound(Current(), {x + 9, top + 46, 47, 53});
  Txt238({x + 66, top + 43, width - 75, 59}, NameOf(Current()), 19, {});
  Txt238({x, top + 116, width, 25}, LL("KIVÁLASZTOTT MÓDOSÍTÁS", "PROPOSED CHANGE"), 13, gold);
  Fill({x, top + 146, width, 67}, quiet);
  const Rect proposed{x + 13, top + 150, width - 26, 59};
  // Three cases: nothing picked, the slot to be cleared, and new content. Type 0 means clearing
  // only once there is a pick.
  if (!pick) {
    Txt238(proposed, LL("Koppints egy elemre a listában.", "Tap an entry in the list."), 17, soft);
  } else if (pick->type == 0) {
    Txt238(proposed, LL("A gyorshely kiürül", "The slot will be cleared"), 17, caution);
  } else {
    const Rect picture{x + 9, top + 153, 47, 53};
    if (!DrawPicture(*pick, picture)) Txt238(picture, "◇", 21, soft, Anchor::MiddleCenter);
    Txt238({x + 66, top + 150, width - 75, 59}, NameOf(*pick), 19, {});
  }
  DrawStatus();
  DrawButtons();
}

void QuickDesk::DrawStatus() const {
  const QuickSlots& slots = game.items->quickSlots;
  // The review was planned against an earlier state of the slots and no longer fits. Only asked
  // while changes are possible: with one on its way, differing slots are no reason to choose
  // again.
  const bool stale = Mutable() && review && !review->CanSubmit(slots.Told());
  std::string_view text;
  // The first case that fits wins: a stale review comes before the last outcome, and that before
  // the reason why a pick has no review.
  if (stale)
    text = LL("A gyorshely adatai változtak. Válassz újra.", "Slot data changed. Select it again.");
  else if (change != Result::Nothing)
    text = QuickSlots::Outcome(change);
  else if (!status.empty())
    text = status;
  else if (game.offline)
    text = LL("Csak előnézet; nem küld módosítást.", "Preview only; nothing will be sent.");
  else if (!Mutable())
    text = slots.QuickWait();
  else if (review && Current().type != 0)
    text = LL("A jóváhagyás csak ezt a gyorshelyet módosítja.", "Confirmation changes this slot only.");
  Txt238({reviewed.x + 13, reviewed.y + 218, reviewed.width - 26, 89}, text, 14,
         stale || change == Result::Uncertain ? caution
         : change == Result::Confirmed        ? mint
                                              : soft);
}

void QuickDesk::DrawButtons() {
  const Rect upper{729.9f, 553, 403.1f, 46}, lower{729.9f, 607, 403.1f, 49};
  const bool occupied = Current().type != 0;
  // The upper button cancels a planned change, or else offers to clear an occupied slot. Both
  // presses return at once, because the lower button would otherwise be drawn with values from
  // before the press.
  if (review) {
    if (DeskButton256(upper, LL("Mégse", "Cancel"))) return ResetDeskReview256();
  } else if (occupied && DeskButton256(upper, LL("Gyorshely kiürítése…", "Clear slot…"), Mutable())) {
    // Empty content is the request to clear. It gets planned and confirmed like any other change
    // and isn't sent by this press.
    return SelectDeskPick256({});
  }
  // `pick` can be read whenever there is a review: SelectDeskPick256 sets it first, and the two
  // are dropped together.
  const std::string_view text = change == Result::Waiting
                                    ? LL("Visszaigazolásra vár…", "Waiting for confirmation…")
                                : review && pick->type == 0 ? LL("Kiürítés jóváhagyása", "Confirm clear")
                                : occupied ? LL("Csere jóváhagyása", "Confirm replacement")
                                           : LL("Hozzárendelés", "Assign to slot");
  // The button keeps its place even with nothing to confirm. With a review, the slots are compared
  // again at each drawing, so a change from the server disables it before an outdated plan can be
  // sent.
  if (!review)
    DeskAction256(lower, text, false);
  else if (confirmation.Button(lower, text, *review,
                               Mutable() && review->CanSubmit(game.items->quickSlots.Told())))
    CommitDesk256();
}
