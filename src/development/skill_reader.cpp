#include "development/skill_reader.h"

#include <algorithm>

#include "control/control.h"
#include "development/development.h"
#include "development/passive_books.h"
#include "development/skill_growth.h"
#include "engine/base/find.h"
#include "game/game.h"
#include "hud/hud.h"
#include "hud/skill_names.h"
#include "inventory/belongings.h"
#include "inventory/chosen_item.h"
#include "inventory/inventory.h"
#include "inventory/item_rules.h"
#include "inventory/item_texts.h"
#include "session/inventory_document.h"
#include "session/skills_document.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view panel = "PC képességfejlesztés", inventoryPanel = "Leltár";
constexpr int64_t aids[] = {71001, 71094};  // that the server uses up, too
constexpr LinearColor chosen{0.76f, 0.56f, 0.22f, 0.23f};

}  // namespace

PanelRow SkillReader::Row() {
  return {.names = {panel},
          .draw = [this] { ReaderGUI207(); },
          .bounds = WideWindow,
          .back =
              [] {
                OpenPanel(inventoryPanel);
                return true;
              }};
}

void SkillReader::OpenReader207(ReadFrom source) {
  if (!game.InWorld()) return;
  readerMode207 = source;
  readerPassive207 = false;
  const std::vector<const QzSkill*> skills = Shown();
  const auto* readable =
      FindIf(skills, [&](const QzSkill* skill) { return skill->canRead && CanReadFrom(*skill, source); });
  Select(readable ? std::optional((*readable)->id) : std::nullopt);
  OpenPanel(panel);
}

void SkillReader::PollUsability207() {
  if (!game.skills || game.skills->worldEpoch != game.state->worldEpoch ||
      !game.control->automation.WorldAllowed("") || game.skills->readerSerial207 == readerSerial ||
      !HandsFree())
    return;
  readerSerial = game.skills->readerSerial207;
  const int kind = game.skills->readerKind207;
  if (kind == int(ReadFrom::Book) || kind == int(ReadFrom::SoulStone)) OpenReader207(ReadFrom(kind));
}

void SkillReader::ForgetWorld() { readerAutoSubmitted207 = false; }

void SkillReader::ForgetPlayer() {
  readerMode207 = ReadFrom::Book;
  readerPassive207 = false;
  Select({});
}

void SkillReader::Select(std::optional<int> skill) {
  list.chosen = skill;
  readerAutoSubmitted207 = false;
  readerDetails207 = {};
  once.Forget();
  all.Forget();
}

std::vector<const QzSkill*> SkillReader::Shown() const {
  std::vector<const QzSkill*> shown;
  if (!game.skills) return shown;
  const auto& supports = game.skills->readerSupports207;  // not every server lists them
  const bool listed = readerPassive207 && !supports.empty();
  for (const QzSkill& skill : listed ? supports : game.skills->skills)
    if (skill.id > 0 && (listed || !readerPassive207 || !QzPcSkillPagesV146::MainPage(skill.id)))
      shown.push_back(&skill);
  return shown;
}

// ---- The left side

void SkillReader::ReaderGUI207() {
  const auto told = game.skills;  // a request replaces it
  DrawTabs();
  SkinSmallFrame({44, 140, 772, 542});
  SkinSmallFrame({832, 140, 402, 542});
  Text({64, 150, 730, 50},
       readerPassive207 ? LL("PASSZÍV KÖNYVEK · eredeti PC-s szabályok", "PASSIVE BOOKS · original PC rules")
       : readerMode207 == ReadFrom::Book
           ? "M1–M10 → G"
           : "G1–G10 → P → L1–L10 → H1–H11\nJ1–J11 → K1–K11 → O1–O11 → I1–I11 → X1–X11",
       17, Anchor::MiddleCenter);
  if (readerPassive207)
    Text({64, 208, 730, 96},
         LL("Válassz passzív képességet. A hozzá tartozó, megfelelő szintű könyvet a leltárból keressük; itt "
            "nem használunk lélekkövet.",
            "Choose a passive skill. Its level-appropriate book is found in your inventory; Soul Stones are "
            "not used here."),
         18);
  else
    DrawMaterials();
  const QzSkill* skill = DrawSkills();
  if (gui::CurrentEvent() == gui::Event::Used) return;  // that was for another one
  Text({852, 158, 362, 70},
       skill ? game.development->ReaderName207(*skill)
             : std::string(LL("Válassz képességet", "Choose a skill")),
       21, Anchor::MiddleCenter);
  if (readerPassive207)
    PassiveReader207(skill);
  else
    ActiveReader207(skill);
}

void SkillReader::DrawTabs() {
  const auto tab = [this](const Rect& rect, std::string_view text, bool selected) {
    if (!SystemTab(rect, text, selected)) return false;
    list = {};
    Select({});
    return true;
  };
  if (tab({44, 78, 230, 46}, LL("Aktív képességek", "Active skills"), !readerPassive207))
    readerPassive207 = false;
  if (tab({284, 78, 230, 46}, LL("Passzív képességek", "Passive skills"), readerPassive207))
    readerPassive207 = true;
  if (tab({744, 78, 230, 46}, LL("Lélekkő · G–X11", "Soul Stone · G–X11"),
          readerMode207 == ReadFrom::SoulStone))
    readerMode207 = ReadFrom::SoulStone;
  if (tab({984, 78, 250, 46}, LL("Képességkönyv · M", "Skill book · M"), readerMode207 == ReadFrom::Book))
    readerMode207 = ReadFrom::Book;
}

void SkillReader::DrawMaterials() const {
  float x = 64;
  using Items = QzItemActionPolicyV149;
  for (const int64_t item :
       {readerMode207 == ReadFrom::Book ? Items::skillBook : Items::soulStone, aids[0], aids[1]}) {
    SkinSmallFrame({x, 208, 230, 96});
    game.items->ItemIcon(item, {x + 8, 224, 54, 58});
    Text({x + 70, 218, 152, 78},
         game.items->ItemName(item) + '\n' + Pieces(game.items->belongings->OwnedCount(item)), 15);
    x += 244;
  }
}

const QzSkill* SkillReader::DrawSkills() {
  const std::vector<const QzSkill*> shown = Shown();
  const auto chosen = list.Draw({64, 330, 722, 346},
                                {.count = shown.size(),
                                 .columns = readerPassive207 ? 5u : 6u,
                                 .height = 136,
                                 .gap = 10,
                                 .idOf = [&](size_t i) { return shown[i]->id; }},
                                {.empty = LL("Itt még nincs képességed.", "You have no skills here yet."),
                                 .known = game.skills != nullptr},
                                [&](size_t i, const Rect& cell, bool isChosen) {
                                  const bool pressed = DrawSkill(cell, *shown[i], isChosen);
                                  if (pressed) Select(shown[i]->id);
                                  return pressed;
                                });
  return chosen ? shown[*chosen] : nullptr;
}

bool SkillReader::DrawSkill(const Rect& r, const QzSkill& skill, bool isChosen) const {
  SkinSmallFrame(r);
  if (isChosen) Fill(r, chosen);
  ReaderIcon207(skill, {r.Center().x - 30, r.y + 9, 60, 60});
  Text({r.x + 4, r.y + 73, r.width - 8, 40}, game.development->ReaderName207(skill), 13,
       Anchor::MiddleCenter);
  Text({r.x + 4, r.y + 112, r.width - 8, 22},
       readerPassive207 ? std::to_string(skill.level) : game.hud->skillLooks.Grade(skill), 16,
       Anchor::MiddleCenter);
  return UiHitAreaV158(r);
}

void SkillReader::ReaderIcon207(const QzSkill& skill, const Rect& r) const {
  const int book = readerPassive207 ? QzReaderBooks207::RepresentativeBook(skill.id) : 0;
  if (book != 0)
    game.items->ItemIcon(book, r);
  else
    game.hud->skillLooks.JournalSkillIcon(skill, r);
}

// ---- The selected skill

std::string SkillReader::Details(const QzSkill* selected) const {
  if (!selected) return std::string(LL("Válassz egy ikont.", "Choose an icon."));
  if (readerAutoSubmitted207)
    return std::string(
        LL("Automatikus olvasás elindítva. A szerver által visszaigazolt fokozat látható; nincs "
           "helyi, ingyenes fejlesztés.",
           "Automatic reading requested. Only server-confirmed levels are displayed."));
  if (!CanReadFrom(*selected, readerMode207))
    return std::string(LL("Ehhez a fokozathoz másik könyv/lélekkő szükséges, vagy már elérted a maximumot.",
                          "This grade needs another book/stone, or has reached the maximum."));
  return std::string(growth.Reason(*selected));
}

void SkillReader::ActiveReader207(const QzSkill* selected) {
  if (selected) {
    Text({852, 246, 362, 32}, std::string(LL("Fokozat: ", "Grade: ")) + game.hud->skillLooks.Grade(*selected),
         20, Anchor::MiddleCenter);
    Text({852, 282, 362, 24}, QzSkillProgress279::Next(selected->level, InEnglish()), 14,
         Anchor::MiddleCenter);
  }
  Description207({852, 310, 362, 140}, Details(selected), readerDetails207, 17);
  const bool allowed = selected && !readerAutoSubmitted207 && growth.CanRead(*selected, readerMode207);
  const int id = selected ? selected->id : 0;
  if (once.Button({852, 474, 362, 58}, LL("Egyszeri olvasás", "Read once"), id, allowed))
    growth.SendReader207(selected->id, readerMode207, true);
  if (all.Button({852, 546, 362, 58},
                 readerMode207 == ReadFrom::SoulStone
                     ? "Auto · X11 · max. 50"
                     : LL("Automatikus könyvolvasás", "Automatic book reading"),
                 id, allowed))
    readerAutoSubmitted207 = growth.SendReader207(selected->id, readerMode207, false);
  Text({852, 616, 362, 55},
       LL("Max. 50 olvasás indításonként. Aktív maximum: X11. A szerver tárgyakat fogyaszthat.",
          "Up to 50 readings per start. Active maximum: X11. The server may consume materials."),
       13, Anchor::UpperLeft);
}

void SkillReader::PassiveReader207(const QzSkill* selected) {
  const QzItemState* book =
      selected && game.inventory
          ? QzReaderBooks207::Find(selected->id, selected->level, game.state->level, game.inventory->items)
          : nullptr;
  if (selected)
    Text({852, 246, 362, 54}, Phrase(LL("Szint: {}", "Level: {}"), selected->level), 20,
         Anchor::MiddleCenter);
  Text({852, 320, 362, 166},
       book ? game.items->ItemName(book->vnum) + '\n' + Pieces(book->count) + '\n' +
                  std::string(
                      growth.MayRead(*selected)
                          ? LL("Egy könyv használatát kérjük, mint PC-n.", "Requests one book, matching PC.")
                          : QzSkillDevelopment::Reason(QzSkillDevelopment::waits, InEnglish()))
            : std::string(LL("Nincs ehhez a szinthez megfelelő passzív könyv az alapleltáradban, vagy a "
                             "képesség elérte a felső határt.",
                             "No suitable passive book in your main inventory, or the skill reached its "
                             "ceiling.")),
       18, Anchor::UpperLeft);
  if (once.Button({852, 516, 362, 64}, LL("Passzív könyv olvasása · 1 db", "Read passive book · one item"),
                  selected ? selected->id : 0,
                  book && growth.MayRead(*selected) && !game.offline &&
                      game.items->chosen->InventorySelectionCanAct()))
    growth.ReadPassive(*selected, *book);
}
