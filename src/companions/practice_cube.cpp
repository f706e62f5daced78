/*
 * Runs an exchange in which materials and gold become a better thing with some chance. The
 * constructor fills the recipes once; a talk or a handed-in item leads to Open, and Make then goes
 * through the phases waiting, sometimes uncertain, and done, with Work settling the result. The
 * cube member is both the working state and the document that is shown, so changes to it raise its
 * revision, and Make refuses requests that name an older one. LetLive keeps its counts in step
 * with the bags and closes it when the world changes.
 */
#include <algorithm>
#include <span>
#include <string>

#include "companions/equipment_list.h"
#include "companions/goods_list.h"
#include "companions/practice_inventory.h"
#include "companions/practice_session.h"
#include "companions/practice_stories.h"
#include "companions/practice_world.h"
#include "development/cube_rules.h"
#include "engine/base/find.h"
#include "session/systems_document.h"

namespace {

using namespace practice_items;

constexpr int selVorong = 20091;                                // race
constexpr float earshot = 800;                                  // cm
constexpr double thinking = 0.4, working = 1.2, doubtful = 20;  // s
constexpr int outcomes = 100;
constexpr int doubtfulReward = soulStone;  // what became of it is known only later

// Each gets some grades better and keeps its bonuses.
void AddBetterEquipment(std::vector<QzCubeRecipe>& recipes) {
  using namespace practice_equipment;
  // Grades are consecutive vnums. Grade g of a thing becomes grade g + exchangeGrades, and the
  // loop ends at the first grade whose result doesn't exist.
  for (const PracticeItem& item : all)
    for (int grade = 0; item.Has(item.vnum + grade + exchangeGrades); ++grade) {
      const Work work = ExchangersWork(grade);
      // The thing itself must be the first material: Give finds the recipe by it, and Work copies
      // its bonuses when copy is set.
      QzCubeRecipe recipe{.reward = item.vnum + grade + exchangeGrades,
                          .count = 1,
                          .copy = 1,
                          .percent = work.chance,
                          .gold = work.price,
                          .category = item.type == ItemType::weapon ? "weapon" : "jewelry",
                          .materials = {{.vnum = item.vnum + grade, .count = 1}}};
      for (const auto& [material, count] : work.needs)
        recipe.materials.push_back({.vnum = material, .count = count});
      recipes.push_back(std::move(recipe));
    }
}

void AddWares(std::vector<QzCubeRecipe>& recipes) {
  for (const auto& [reward, count, material, needed, percent, category] : practice_goods::exchanges)
    recipes.push_back({.reward = reward,
                       .count = count,
                       .percent = percent,
                       .gold = 50,
                       .stack = true,
                       .category = category,
                       .materials = {{.vnum = material, .count = needed}}});
}

}  // namespace

// Sel-Vorong makes better things of what one brings him, or not.
class PracticeCube : public PracticeAddition {
 public:
  explicit PracticeCube(PracticeSession& session);
  void Enter() override { Close(); }
  void LetLive() override;
  void DescribeSystems(QzSystems& systems) const override { systems.cube = cube; }

 private:
  using Arguments = std::span<const int32_t>;

  bool Open(int64_t npc, int recipe = CubeRules::noRecipe);
  bool Close();
  bool Give(int revision, int cell, int64_t npc);
  bool Make(int revision, int bags, int recipe, int quantity);
  void Work(const QzCubeRecipe& recipe, int quantity);
  void Count();
  void Go(int phase);

  PracticeInventory& inventory = server.Get<PracticeInventory>();
  QzCubeState cube;
  int64_t epoch = 0;  // of the world in which it was opened
};

const PartOfVillage<PracticeCube> added;

PracticeCube::PracticeCube(PracticeSession& session) : PracticeAddition(session) {
  AddWares(cube.rows);
  AddBetterEquipment(cube.rows);
  // Numbers the rows only after both lists are in, so that an index is unique across them. Make
  // and Give rely on it.
  for (int i = 0; QzCubeRecipe & recipe : cube.rows) recipe.index = i++;
  server.OnAction("cube_close", [this](Arguments) { return Close(); });
  server.OnAction("cube_make", [this](Arguments a) { return a.size() == 4 && Make(a[0], a[1], a[2], a[3]); });
  server.OnWorldAction("cube_give", [this](Arguments a) { return a.size() == 3 && Give(a[0], a[1], a[2]); });
  auto& stories = server.Get<PracticeStories>();
  stories.Greets("Sel-Vorong", {"Semmi sem vész el, barátom. Csak más lesz belőle, ha jó kezekbe kerül.",
                                "Nothing is lost, my friend. It only becomes something else in good hands."});
  stories.Add({.who = "Sel-Vorong",
               .choice = {"Mi lehet a holmimból?", "What can you make of my things?"},
               .follows = [this, &stories] { Open(stories.Partner()); }});
}

// Raising the revision with the phase makes requests from before the change stale.
void PracticeCube::Go(int phase) {
  cube.phase = phase;
  ++cube.revision;
}

bool PracticeCube::Open(int64_t npc, int recipe) {
  const PracticeBeing* being = world.Find(npc);
  // Refused while an exchange is under way, as opening would put its phase back to 0 and the
  // pending work would then be dropped.
  if (!being || being->kind.race != selVorong || CubeRules::UnderWay(cube) || !world.Reaches(*being, earshot))
    return false;
  world.After(thinking, [this, recipe] {
    cube.open = cube.ready = true;
    epoch = world.hero.Epoch();
    cube.npc = selVorong;
    cube.dragIndex = recipe;
    // Counted before Go, so that the new revision already comes with current numbers.
    Count();
    Go(0);
  });
  return true;
}

bool PracticeCube::Close() {
  // The player can't walk out of a running exchange. Outside of play it may close, and the phase 0
  // set below makes the delayed steps of Make do nothing; gold and materials aren't taken before
  // Work, so they stay.
  if (CubeRules::UnderWay(cube) && server.Playing()) return false;
  cube.open = cube.ready = false;
  Go(0);
  return true;
}

void PracticeCube::LetLive() {
  if (cube.open && epoch != world.hero.Epoch()) Close();
  // Counting again is needed only when the bags' revision differs from the one that was last
  // counted.
  if (!cube.open || cube.inventory == inventory.Own().bags.revision) return;
  Count();
  ++cube.revision;
}

// What the player has of everything.
void PracticeCube::Count() {
  const PracticeBelongings& own = inventory.Own();
  cube.inventory = own.bags.revision;
  for (QzCubeRecipe& recipe : cube.rows) {
    // Affordable means for one piece: gold and each material must suffice for a single exchange.
    // Larger quantities are judged in Make.
    recipe.affordable = own.gold >= recipe.gold;
    for (QzRefineMaterial& material : recipe.materials) {
      material.owned = own.Count(material.vnum);
      recipe.affordable = recipe.affordable && material.owned >= material.count;
    }
  }
}

bool PracticeCube::Give(int revision, int cell, int64_t npc) {
  const QzItemState* item = inventory.Own().At(cell);
  // An item is looked up by cell, so a request made for older bags could mean a different thing
  // that lies there now.
  if (revision != inventory.Own().bags.revision || !item) return false;
  // Only recipes that keep bonuses count here; wares aren't found by handing in their material.
  const auto* recipe = FindIf(cube.rows, [&](const QzCubeRecipe& each) {
    return each.copy > 0 && each.materials.front().vnum == item->vnum;
  });
  if (!recipe)
    return server.Deny("[LC;Ebből Sel-Vorong sem tud jobbat.;Even Sel-Vorong can't make this better.]");
  // The window opens with this recipe picked out.
  return Open(npc, recipe->index);
}

bool PracticeCube::Make(int revision, int bags, int recipe, int quantity) {
  const auto* known = FindIn(cube.rows, recipe, &QzCubeRecipe::index);
  // The quantity, the bags' revision and the gold are judged together with the state of the cube
  // before anything starts.
  if (revision != cube.revision || !known ||
      !CubeRules::CanExchange(cube, *known, quantity, bags, inventory.Own().gold))
    return false;
  Go(CubeRules::waiting);
  // The recipe is copied, so the delayed steps don't depend on the row. Each step first checks
  // that the phase is still the one it was started in.
  world.After(working, [this, made = *known, quantity] {
    if (cube.phase != CubeRules::waiting) return;
    if (made.reward != doubtfulReward) return Work(made, quantity);
    // Such a reward takes 1.2 s of work and then 20 s more before Work rolls the outcome.
    Go(CubeRules::uncertain);
    world.After(doubtful, [this, made, quantity] {
      if (cube.phase == CubeRules::uncertain) Work(made, quantity);
    });
  });
  return true;
}

void PracticeCube::Work(const QzCubeRecipe& recipe, int quantity) {
  int made = 0;
  // Each piece has its own roll: at 60 percent, 5 pieces give 3 on average, and anything from 0 to
  // 5 is possible.
  for (int i = 0; i < quantity; ++i) made += world.chance.Whole(1, outcomes) <= recipe.percent;
  inventory.Change([&](PracticeBelongings& own) {
    // With 3 successes and a count of 2 the stack holds 6. With none it is built empty and not
    // added below.
    QzItemState reward = PracticeItemState(recipe.reward, int64_t{made} * recipe.count);
    // The first carried stack of the main material gives its bonuses. They must be copied before
    // TakeAll, which may remove the very item that source points to.
    const auto* source = FindIf(own.bags.items, [&](const QzItemState& item) {
      return item.vnum == recipe.materials.front().vnum && item.window == ItemWindow::carried;
    });
    if (recipe.copy > 0 && source) {
      reward.sockets = source->sockets;
      reward.attributes = source->attributes;
    }
    // Gold and materials go for the whole quantity, however many pieces succeed: 5 wares at 50
    // cost 250 even if all fail.
    own.gold -= recipe.gold * quantity;
    for (const QzRefineMaterial& material : recipe.materials)
      own.TakeAll(material.vnum, material.count * quantity);
    if (made > 0) own.Add(reward);
  });
  world.Notice(made > 0
                   ? "[LC;Sel-Vorong elkészült. Nézd meg a leltárad!;Sel-Vorong is done. Look at your bags!]"
                   : "[LC;Ez most nem sikerült. Az anyag elveszett.;It went wrong. The materials are lost.]");
  // The bags have just changed, so the counts are renewed before the done phase is shown.
  Count();
  Go(CubeRules::done);
}
