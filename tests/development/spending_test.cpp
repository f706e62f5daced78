// Which buttons can be pressed that spend something for good.
#include <gtest/gtest.h>

#include "session/inventory_document.h"
#include "session/skills_document.h"
#include "session/systems_document.h"
#include "tests/hud/playing.h"
#include "ui/panels.h"

namespace {

constexpr std::string_view character = "Karakter", reader = "PC képességfejlesztés",
                           nursery = "Sárkánynevelde", chronicle = "Kalóz krónika";

// At first all of them can.
struct Told {
  // Three points are left and all four values may grow, so the rows about points can each spoil
  // one condition and leave the others in order.
  QzCharacterInfo character{.statPoints = 3, .ready = true, .canAllocate = {true, true, true, true}};
  // Level 20 with the reason "book" allows single and automatic reading. The row that sets level
  // 30 turns off the automatic one, as a soul stone is needed there.
  QzSkills skills{.worldEpoch = 7,
                  .ready = true,
                  .skills = {{.id = 2, .level = 20, .canRead = true, .upgradeReason = "book"}}};
  QzProgressionSnapshot journals{
      .schema = 1,
      .worldEpoch = 7,
      .gift = {.ready = true, .valid = true},
      .dragon = {.ready = true, .valid = true, .owned = true, .seal = 170268, .tier = 1, .catalogue = 6}};

  Told() {
    // The seal is the same as the one in the dragon's own data, so the player owns the dragon on
    // show. Emptying this list is what makes it somebody else's.
    journals.dragon.items = {{.seal = 170268, .race = 20156, .family = 170268, .tier = 1}};
    // Five tasks with 1 of 1 done open the next level. Setting a single one back to 0 is enough to
    // close it.
    journals.dragon.tasks.assign(5, {.done = 1, .total = 1});
  }
};

TEST(Spending, IsOnlyForWhatThePlayerHasAndTheServerAllows) {
  constexpr std::string_view point = "Egy pont hozzáadása", read = "Egyszeri olvasás",
                             all = "Automatikus könyvolvasás", choose = "Őt választom",
                             level = "Következő szint", premium = "Prémium feloldása · 7500 SÉ";
  // Each row changes one thing in the favourable state and names the button that should react. The
  // change is a plain function pointer, so its lambda can't capture anything, and allowed is false
  // unless a row says otherwise.
  const struct {
    const char* about;
    std::string_view panel, button;
    void (*change)(Told& told);
    bool allowed = false;
  } rows[] = {
      {"a point is left", character, point, [](Told&) {}, true},
      {"none is", character, point, [](Told& told) { told.character.statPoints = 0; }},
      {"as strong as can be", character, point, [](Told& told) { told.character.canAllocate[0] = false; }},
      {"the server works on one", character, point, [](Told& told) { told.character.pending.kind = "stat"; }},
      {"a book", reader, read, [](Told&) {}, true},
      {"many books", reader, all, [](Told&) {}, true},
      {"the server waits", reader, read, [](Told& told) { told.skills.skills[0].canRead = false; }},
      {"it takes a soul stone", reader, all, [](Told& told) { told.skills.skills[0].level = 30; }},
      {"an own dragon", nursery, choose, [](Told&) {}, true},
      {"somebody else's", nursery, choose, [](Told& told) { told.journals.dragon.items.clear(); }},
      {"old news", nursery, choose, [](Told& told) { told.journals.dragon.age = 31; }},
      {"another change is on its way", nursery, choose, [](Told& told) { told.journals.request.phase = 1; }},
      {"all is done", nursery, level, [](Told&) {}, true},
      {"a task isn't", nursery, level, [](Told& told) { told.journals.dragon.tasks[2].done = 0; }},
      {"premium", chronicle, premium, [](Told&) {}, true},
      {"it isn't known whether it is there", chronicle, premium,
       [](Told& told) { told.journals.gift.reading = true; }},
  };
  // One client serves all the rows, so each row has to tell everything anew. Otherwise a change
  // made for one row would still hold in the next.
  Playing client;
  for (const auto& row : rows) {
    Told told;
    row.change(told);
    // The character's data travels with the world and arrives only with Tell, while the skills and
    // systems are handed to the session by Says. All of it has to be set before the panel opens.
    client.world.character = told.character;
    client.session->Says("skills", told.skills);
    QzSystems systems{.journals = told.journals};
    // Both parts are given empty contents, so that they are present in the news although no row
    // changes them.
    systems.social224.emplace();
    systems.community226.emplace();
    client.session->Says("systems", systems);
    client.Tell();
    OpenPanel(row.panel);
    // Leaves the panel time to take in the news and to get past its opening, when a button may not
    // be ready yet. Looking sooner could mistake that for a refusal.
    client.Seconds(1.5);
    const GuiItem* button = client.screen.FindControl(row.button);
    // A button that can't be pressed must still be there. If it is missing, the test stops before
    // the pointer is used.
    ASSERT_TRUE(button) << row.about;
    EXPECT_EQ(button->enabled, row.allowed) << row.button << ": " << row.about;
  }
}

}  // namespace
