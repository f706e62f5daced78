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
#include "ui/ui.h"

namespace {

using Result = ServerRequest::Result;

constexpr std::string_view panel = "Gyorshely";
constexpr Rect frame{114, 35, 1052, 650}, choices{134, 240, 569, 429}, reviewed{717, 240, 429, 429};

Rect PageTab(int page) { return {134 + 60 * static_cast<float>(page), 117, 56, 48}; }
Rect PlaceCard(int place) { return {394 + 94 * static_cast<float>(place), 104, 90, 70}; }
Rect TabRect(int tab) { return {134 + 253 * static_cast<float>(tab), 184, 248, 46}; }

}  // namespace

PanelRow QuickDesk::Row() {
  return {.names = {panel},
          .draw = [this] { QuickDeskGUI256(); },
          .bounds = [] { return frame; },
          .opened =
              [this](std::string_view) {
                ResetQuickDesk256();
                page = game.items->quickSlots.quickPage;
              }};
}

void QuickDesk::OpenQuickDesk256(int slot) {
  place = slot;
  OpenPanel(panel);
}

void QuickDesk::ResetQuickDesk256() {
  change = Result::Nothing;
  ResetDeskReview256();
  tab = Items;
  list = {};
}

void QuickDesk::ResetDeskReview256() {
  pick.reset();
  review.reset();
  confirmation.Forget();
  status.clear();
  if (!Blocked()) change = Result::Nothing;
}

int QuickDesk::Index() const { return page * QzQuickSlotPolicy::places + place; }

const QzQuickSlot& QuickDesk::Current() const {
  static const QzQuickSlot empty;
  const QzQuickSnapshot* told = game.items->quickSlots.Told();
  return told ? told->slots[size_t(Index())] : empty;
}

// ---- What slots hold

std::vector<QzQuickSlot> QuickDesk::Choices() const {
  std::vector<QzQuickSlot> found;
  if (tab == Skills && game.skills) {
    const int race = QzItemActionPolicyV149::CharacterRace(*game.state->main);
    for (const QzSkill& skill : game.skills->skills)
      if (skill.level > 0 && QzQuickSlotPolicy::OfBranch(skill.id, race, game.skills->group))
        found.push_back({.type = QuickSlotType::skill,
                         .skill = skill.id,
                         .position = QzQuickSlotPolicy::SkillPosition(skill.id)});
  }
  if (tab == Emotes && game.emotions)
    for (const QzEmotion& emotion : game.emotions->items)
      if (emotion.id > 0) found.push_back({.type = QuickSlotType::emotion, .position = emotion.id});
  if ((tab != Items && tab != Companions) || !game.inventory) return found;
  for (const QzItemState& item : game.inventory->items) {
    if (item.window != ItemWindow::carried || QzInventorySlots::BagOf(item.cell) < 0 ||
        (tab == Companions && !CallsCompanion(item)))
      continue;
    found.push_back({.type = QuickSlotType::item, .position = item.cell, .vnum = item.vnum});
  }
  std::ranges::sort(found, {}, &QzQuickSlot::position);
  return found;
}

// A mount, a dragon, or a pet that the player has.
bool QuickDesk::CallsCompanion(const QzItemState& item) const {
  const QzItemFact* fact = game.items->Fact(item);
  return (fact && fact->mountRace > 0) || Quests::IsJournalDragonSeal(item.vnum) ||
         (game.systems && std::ranges::count(game.systems->petMorv.owned, item.vnum, &QzPetOwned::vnum) > 0);
}

std::string QuickDesk::NameOf(const QzQuickSlot& content) const {
  if (content.type == 0) return std::string(LL("Üres hely", "Empty slot"));
  if (content.type == QuickSlotType::item) return game.items->ItemName(content.vnum);
  if (content.type == QuickSlotType::skill) {
    const std::string_view name = game.hud->skillLooks.SkillName236(content.skill);
    return std::string(name.empty() ? LL("Képesség", "Skill") : name);
  }
  const QzEmotion* emotion = Emotion(content);
  return emotion ? emotion->name : std::string(LL("Érzelem", "Emotion"));
}

const QzEmotion* QuickDesk::Emotion(const QzQuickSlot& content) const {
  if (!game.emotions) return nullptr;
  return FindIn(game.emotions->items, content.position, &QzEmotion::id);
}

std::string QuickDesk::DetailOf(const QzQuickSlot& content) const {
  if (content.type == QuickSlotType::item) {
    const QzItemState* item = game.items->ItemAt(static_cast<int>(content.position));
    return Pieces(item ? item->count : 0) +
           Phrase(LL(" · Leltárhely: {}", " · Bag slot: {}"), content.position + 1);
  }
  if (content.type == QuickSlotType::emotion) {
    const QzEmotion* emotion = Emotion(content);
    return std::string(emotion && emotion->targetRequired ? LL("Társat igényel", "Requires a partner")
                                                          : LL("Karakterérzelem", "Character emotion"));
  }
  const auto& skills = game.skills->skills;
  const auto* skill = FindIn(skills, content.skill, &QzSkill::id);
  return skill ? game.hud->skillLooks.Grade(*skill) : "";
}

void QuickDesk::DrawContent(const QzQuickSlot& content, const Rect& r) const {
  if (content.type != 0) return game.hud->quickBar.DrawContent(content, r);
  MeterLabel236(r, "+", 23, Anchor::MiddleCenter, mist247);
}

// ---- Changes

// Until the desk is opened again when the last one wasn't answered.
bool QuickDesk::Blocked() const { return change == Result::Waiting || change == Result::Uncertain; }

void QuickDesk::SelectDeskPick256(const QzQuickSlot& content) {
  ResetDeskReview256();
  pick = content;
  review = QzQuickEdit256::Plan(game.items->quickSlots.Told(), Index(), content);
  if (review) return;
  status = SameContent(Current(), content)
               ? LL("Ez a tartalom már ezen a gyorshelyen van.", "This is already in the selected slot.")
               : game.items->quickSlots.QuickWait();
}

void QuickDesk::CommitDesk256() {
  const QzQuickEdit256 edit = *review;
  ResetDeskReview256();
  if (game.items->quickSlots.Change(edit))
    change = Result::Waiting;
  else
    status = LL("Nem módosult a gyorshely. Ellenőrizd a tartalmát, és válassz újra.",
                "No change was applied. Check the slot and choose again.");
}

// ---- The window

void QuickDesk::QuickDeskGUI256() {
  game.items->quickSlots.ReadQuick();
  if (change == Result::Waiting) change = game.items->quickSlots.LastChange();
  const gui::Keep keep;
  gui::enabled = gui::enabled && change != Result::Waiting;
  DrawPages();
  DrawTabs();
  SkinSmallFrame(choices);
  DrawChoices();
  SkinSmallFrame(reviewed);
  DrawDeskReview256();
}

void QuickDesk::DrawPages() {
  const auto choose = [this](int newPage, int newPlace) {
    page = newPage;
    place = newPlace;
    ResetDeskReview256();
  };
  for (int i = 0; i < QzQuickSlotPolicy::pages; ++i)
    if (Action247(PageTab(i), QzQuickSlotPolicy::pageNames[i], 21, false, i == page)) choose(i, place);
  const QzQuickSnapshot* told = game.items->quickSlots.Told();
  for (int i = 0; i < QzQuickSlotPolicy::places; ++i) {
    const Rect card = PlaceCard(i);
    PremiumCardV194(card, i == place);
    if (told)
      DrawContent(told->slots[size_t(page * QzQuickSlotPolicy::places + i)],
                  {card.Center().x - 22, card.y + 4, 44, 44});
    MeterLabel236({card.x, card.Bottom() - 22, card.width, 20}, std::to_string(i + 1), 15,
                  Anchor::MiddleCenter, i == place ? amber247 : mist247);
    if (UiHitAreaV158(card)) choose(page, i);
  }
}

void QuickDesk::DrawTabs() {
  const std::string_view names[] = {LL("Tárgyak", "Items"), LL("Képességek", "Skills"),
                                    LL("Társak és hátasok", "Companions & mounts"), LL("Érzelmek", "Emotes")};
  for (int i = 0; i < int(std::size(names)); ++i) {
    if (!Action247(TabRect(i), names[i], 17, false, i == tab)) continue;
    tab = Tab(i);
    list = {};
    ResetDeskReview256();
  }
}

void QuickDesk::DrawChoices() {
  const std::vector<QzQuickSlot> found = Choices();
  if (found.empty())
    return Text({choices.x + 21, choices.y + 25, choices.width - 42, 90},
                LL("Ebben a kategóriában nincs gyorshelyre tehető tartalom.",
                   "Nothing in this category can be assigned."),
                19);
  const Rect view{choices.x + 8, choices.y + 8, choices.width - 16, choices.height - 16};
  const auto id = [&](size_t i) { return found[i].position << 32 | found[i].vnum; };
  list.Draw(view, {.count = found.size(), .height = 58, .gap = 4, .idOf = id}, [&](size_t i, const Rect& r) {
    const bool chosen = pick && SameContent(*pick, found[i]);
    PremiumCardV194(r, chosen);
    DrawContent(found[i], {r.x + 8, r.y + 4, 48, r.height - 8});
    Text({r.x + 66, r.y + 3, r.width - 110, 29}, NameOf(found[i]), 18);
    Text({r.x + 66, r.y + 31, r.width - 110, 24}, DetailOf(found[i]), 17);
    Text({r.Right() - 36, r.y, 28, r.height}, chosen ? "✓" : "›", 20, Anchor::MiddleCenter);
    if (UiHitAreaV158(r)) SelectDeskPick256(found[i]);
  });
}

void QuickDesk::DrawDeskReview256() {
  const float x = reviewed.x + 13, width = reviewed.width - 26, top = reviewed.y;
  const auto box = [&](float y, const QzQuickSlot& content, std::string_view name) {
    Fill({x, y, width, 67}, inset247);
    DrawContent(content, {x + 9, y + 7, 47, 53});
    Text({x + 66, y + 4, width - 75, 59}, name, 19);
  };
  Text({x, top + 9, width, 25},
       std::string(LL("JELENLEGI TARTALOM  /  ", "CURRENT SLOT  /  ")) +
           std::string(QzQuickSlotPolicy::pageNames[page]) + std::to_string(place + 1),
       17);
  box(top + 39, Current(), NameOf(Current()));
  Text({x, top + 116, width, 25}, LL("KIVÁLASZTOTT MÓDOSÍTÁS", "PROPOSED CHANGE"), 17);
  if (pick)
    box(top + 146, *pick,
        pick->type == 0 ? std::string(LL("A gyorshely kiürül", "The slot will be cleared")) : NameOf(*pick));
  else
    Text({x + 13, top + 150, width - 26, 59},
         LL("Koppints egy elemre a listában.", "Tap an entry in the list."), 17);
  Text({x, top + 220, width, 66}, Status(), 18);
  DrawButtons();
}

std::string QuickDesk::Status() const {
  const QzQuickSnapshot* told = game.items->quickSlots.Told();
  if (change != Result::Nothing) return std::string(QuickSlots::Outcome(change));
  if (!status.empty()) return status;
  if (review && !review->CanSubmit(told))
    return std::string(
        LL("A gyorshely adatai változtak. Válassz újra.", "Slot data changed. Select it again."));
  if (!told || !QzQuickSlotPolicy::Editable(*told)) return std::string(game.items->quickSlots.QuickWait());
  if (!review || Current().type == 0) return "";
  return std::string(
      LL("A jóváhagyás csak ezt a gyorshelyet módosítja.", "Confirmation changes this slot only."));
}

void QuickDesk::DrawButtons() {
  const QzQuickSnapshot* told = game.items->quickSlots.Told();
  const float x = reviewed.x + 13, width = reviewed.width - 26;
  const Rect upper{x, reviewed.Bottom() - 118, width, 48}, lower{x, reviewed.Bottom() - 62, width, 52};
  const bool occupied = Current().type != 0;
  if (review) {
    if (PagedButton(upper, LL("Mégse", "Cancel"), true)) return ResetDeskReview256();
  } else if (occupied && PagedButton(upper, LL("Gyorshely kiürítése…", "Clear slot…"),
                                     told && QzQuickSlotPolicy::Editable(*told) && !Blocked())) {
    return SelectDeskPick256({});
  }
  const std::string_view text = change == Result::Waiting
                                    ? LL("Visszaigazolásra vár…", "Waiting for confirmation…")
                                : !review         ? LL("Hozzárendelés", "Assign to slot")
                                : pick->type == 0 ? LL("Kiürítés jóváhagyása", "Confirm clear")
                                : occupied        ? LL("Csere jóváhagyása", "Confirm replacement")
                                                  : LL("Hozzárendelés", "Assign to slot");
  if (!review)
    PagedButton(lower, text, false);
  else if (confirmation.Button(lower, text, *review, !Blocked() && review->CanSubmit(told)))
    CommitDesk256();
}
