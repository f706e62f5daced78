#include "development/cube_panel.h"

#include <algorithm>
#include <tuple>

#include "assets/catalogues.h"
#include "assets/native_assets.h"
#include "development/cube_rules.h"
#include "development/development.h"
#include "development/plan.h"
#include "engine/engine.h"
#include "game/game.h"
#include "inventory/inspection_panel.h"
#include "inventory/inventory.h"
#include "session/session.h"
#include "session/world_document.h"
#include "ui/journey.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view inspectionPanel = "Tárgyszemle";
constexpr Rect left{282, 266, 310, 360}, right{604, 266, 420, 356};
constexpr float rowStep = 59;
constexpr int longestSearch = 40, longestAmount = 3;
constexpr Color enough{0.62f, 0.86f, 0.68f}, tooFew{0.96f, 0.62f, 0.47f};

}  // namespace

CubePanel::CubePanel(QzMorvGame& game)
    : game(game),
      browser("QZ_CUBE_EQUIPMENT_UNAVAILABLE",
              [&game] { return QzCubeBrowser(game.assets->Text("items/equipment-v090.tsv")); }),
      recipes([&game](int64_t item) { return game.items->ItemName(item); }) {}

PanelRow CubePanel::Row() {
  return {.names = {name},
          .draw = [this] { CubeGUI(); },
          .opened = [this](std::string_view) { recipes.ForgetNames(); },
          .left = [this] { return Leave(); },
          .closed = [this] { return Leave(); },
          .context = [this] { return std::string(choosesCategory ? "categories" : "recipes"); }};
}

const QzCubeState& CubePanel::Told() const { return game.Told(&QzSystems::cube); }

// ---- The server's window

void CubePanel::Act() {
  if (game.panel == name && Told().open) recipes.Prepare();
  // Whoever has gone on from looking at a thing doesn't come back.
  if (inspecting && game.panel != name && game.panel != inspectionPanel) {
    inspecting = false;
    Leave();
  }
}

void CubePanel::ReadDocuments() {
  OpenWished();
  ObserveAnswer();
}

void CubePanel::ForgetWorld() {
  seen = 0;
  focused = noFocus;
  chosen = -1;
  inspecting = false;
  confirmation.Forget();
}

void CubePanel::OpenWished() {
  const QzCubeState& cube = Told();
  if (!cube.open || cube.revision == seen) return;
  if (game.panel != name) {
    if (!HandsFree()) return;
    OpenPanel(name);
    if (game.panel != name) return;
    focused = noFocus;
    wish = {};
    Choose(-1);
  }
  if (cube.dragIndex < CubeRules::noRecipe && cube.dragIndex != focused) Focus(cube.dragIndex);
  seen = cube.revision;
}

void CubePanel::Focus(int recipe) {
  focused = recipe;
  wish = {};
  choosesCategory = false;
  showsChosen = true;
  Choose(recipe);
}

void CubePanel::ObserveAnswer() {
  using Answer = ServerRequest::Answer;
  const int phase = Told().revision != before ? Told().phase : 0;
  if (phase == CubeRules::waiting) request.Heard(game);
  request.Observe(game, phase == CubeRules::done        ? Answer::Confirmed
                        : phase == CubeRules::uncertain ? Answer::Uncertain
                                                        : Answer::None);
}

// False: the panel has to stay.
bool CubePanel::Leave() {
  if (inspecting || !Told().open) return true;
  if (CubeRules::UnderWay(Told()) || request.Waiting()) {
    SetMessage(
        LL("A háttérben várjuk az átváltás eredményét. A leltár megtekinthető; bizonytalan válasznál a "
           "Beállításokban kijelentkezhetsz. Új átváltást nem küldünk.",
           "We go on waiting for the result. You can look at your inventory; if the answer stays "
           "uncertain, sign out in the settings. Nothing is exchanged again."));
    return true;
  }
  if (!game.offline && game.session->SystemAction("cube_close", {})) return true;
  SetMessage(LL("Várd meg az átváltás szerveres lezárását; bizonytalan kérést nem ismétlünk.",
                "Wait until the server has closed the exchange; uncertain requests aren't repeated."));
  return false;
}

// ---- The panel

void CubePanel::CubeGUI() {
  inspecting = false;
  const auto told = game.systems;  // a request may replace it
  DrawHeading();
  if (!Told().open || !Told().ready) {
    SystemEmpty(
        LL("Még nincs nyitott receptlista", "No open recipe list"),
        LL("Nyisd meg a közeli NPC átváltómenüjét. Sel-Vorongnál a leltárból is átadhatod a fejlesztendő "
           "felszerelést. A recept, az ár és a bónuszátvitel a PC-vel közös szerverről érkezik.",
           "Open the nearby NPC's exchange menu, or give your unequipped item to Sel-Vorong from the "
           "inventory. Recipes, prices and bonus transfer come from the same server as PC."));
    return SystemFooter(
        LL("A menü megnyitása nem használ fel tárgyat.", "Opening this window does not spend items."));
  }
  Look();
  DrawFilters();
  const QzCubeRecipe* recipe = nullptr;
  if (choosesCategory)
    DrawCategories();
  else
    recipe = DrawRecipes();
  DrawPhase();
  if (!recipe) {
    SystemSection(right);
    return Text({624, 290, 380, 150},
                LL("Válassz egy receptet. Az eredménytárgyat és a szükséges anyagokat itt ellenőrizheted.",
                   "Select a recipe to inspect its result and required materials."),
                18, Anchor::UpperLeft);
  }
  const std::optional<int> quantity = CubeRules::Quantity(*recipe, amount);
  DrawResult(*recipe, quantity.value_or(1));
  DrawMaterials(*recipe, quantity.value_or(1));
  DrawQuantity(*recipe, quantity.value_or(1));
  DrawExchange(*recipe, quantity);
}

// Where a category has gone with its last recipe, all others show again.
void CubePanel::Look() {
  const CubeRecipes::Documents newest{game.systems, game.inventory,
                                      browser.Get(game.GetEngine().clock.Now())};
  recipes.Look(newest, wish);
  const std::vector<std::string>& kinds = recipes.Categories();
  if (wish.category.empty() || std::ranges::find(kinds, wish.category) != kinds.end()) return;
  wish.category.clear();
  recipes.Look(newest, wish);
}

void CubePanel::DrawHeading() const {
  const auto npc = game.catalogues->mobNames.find(Told().npc);
  const std::string_view who = npc != game.catalogues->mobNames.end()
                                   ? QzEnglish222::SystemText(npc->second)
                                   : LL("Közeli átváltó", "Nearby exchange");
  SystemHeading(LL("ÁTVÁLTÓ", "EXCHANGE"),
                Told().open
                    ? Phrase("{}  ·  Yang: {}", who, game.state->gold)
                    : std::string(LL("Sel-Vorong és a közeli átváltók", "Sel-Vorong and nearby exchanges")),
                "inventory");
}

// Without the equipment's table there is nothing to filter by but names.
void CubePanel::DrawFilters() {
  const CubeWish before = wish;
  const bool known = browser.Get(game.GetEngine().clock.Now());
  if (SystemTab({282, 214, 150, 44}, std::string(QzCubeBrowser::Job(wish.job, InEnglish())) + " ▾",
                wish.job >= 0, known)) {
    wish.job = wish.job + 1 < QzCubeBrowser::jobs ? wish.job + 1 : -1;
    wish.category.clear();
  }
  if (SystemTab({440, 214, 152, 44},
                choosesCategory         ? std::string(LL("‹ Receptek", "‹ Recipes"))
                : wish.category.empty() ? std::string(LL("Tárgytípus ▾", "Item type ▾"))
                                        : QzCubeBrowser::Label(wish.category, InEnglish()),
                choosesCategory))
    choosesCategory = !choosesCategory;
  constexpr Rect field{604, 214, 246, 44};
  gui::NameNext("cubeSearch");
  wish.search = gui::TextField(field, wish.search, longestSearch, Theme().input);
  if (wish.search.empty() && gui::FocusedName() != "cubeSearch")
    Text({617, 220, 226, 30}, LL("Tárgynév keresése…", "Search item name…"), 14);
  if (SystemTab({858, 214, 166, 44}, LL("Saját tárgy", "My equipment"), wish.ownedOnly, known)) {
    wish.ownedOnly = !wish.ownedOnly;
    wish.category.clear();
  }
  if (wish == before) return;
  list = {};
  categories = {};
  confirmation.Forget();
}

void CubePanel::DrawCategories() {
  const std::vector<std::string>& kinds = recipes.Categories();
  categories.Draw(left, {.count = kinds.size() + 1}, [&](size_t i, const Rect& row) {
    const std::string kind = i == 0 ? std::string() : kinds[i - 1];
    SystemRowText(
        row,
        i == 0 ? std::string(LL("Összes recept", "All recipes")) : QzCubeBrowser::Label(kind, InEnglish()),
        "", "inventory", 0, kind == wish.category);
    if (!UiHitAreaV158(row, kind)) return;
    wish.category = kind;
    choosesCategory = false;
    list = {};
    confirmation.Forget();
  });
}

std::optional<size_t> CubePanel::FindChosen() {
  const std::vector<size_t>& found = recipes.Found();
  const auto isChosen = [&](size_t place) { return recipes.Cube().rows[found[place]].index == chosen; };
  if (chosenPlace < found.size() && isChosen(chosenPlace)) return chosenPlace;
  for (chosenPlace = 0; chosenPlace < found.size(); ++chosenPlace)
    if (isChosen(chosenPlace)) return chosenPlace;
  return {};
}

const QzCubeRecipe* CubePanel::DrawRecipes() {
  const std::vector<size_t>& found = recipes.Found();
  const std::vector<QzCubeRecipe>& rows = recipes.Cube().rows;
  if (found.empty()) {
    Text({296, 285, 282, 250},
         wish.ownedOnly
             ? LL("Nincs levett felszerelésedhez illő recept. Vedd le a fejlesztendő tárgyat, vagy kapcsold "
                  "ki a »Saját tárgy« szűrőt.",
                  "No recipe uses your unequipped gear. Unequip the item, or turn off the equipment filter.")
             : LL("Nincs találat. Töröld a keresést vagy válassz másik kasztot / tárgytípust.",
                  "No matching recipe. Clear the search or choose another class / item type."),
         16, Anchor::UpperLeft);
    return nullptr;
  }
  std::optional<size_t> place = FindChosen();
  if (!place) {
    Choose(rows[found.front()].index);
    place = 0;
  }
  if (std::exchange(showsChosen, false)) list.scroll.y = rowStep * static_cast<float>(*place);
  const auto id = [&](size_t i) { return rows[found[i]].index; };
  list.Draw(left, {.count = found.size(), .idOf = id}, [&](size_t i, const Rect& row) {
    const QzCubeRecipe& recipe = rows[found[i]];
    SystemRowText(row, game.items->ItemName(recipe.reward),
                  Phrase("× {}  ·  {}", recipe.count,
                         recipe.affordable ? LL("Anyagok rendelkezésre állnak", "Materials available")
                                           : LL("Hiányzó alapanyag", "Missing materials")),
                  "", recipe.reward, i == place);
    if (UiHitAreaV158(row)) Choose(recipe.index);
  });
  return gui::CurrentEvent() == gui::Event::Used ? nullptr : &rows[found[*place]];
}

void CubePanel::Choose(int recipe) {
  chosen = recipe;
  amount = "1";
  materials = {};
  confirmation.Forget();
}

// ---- What is chosen

void CubePanel::Inspect(const QzCubeRecipe& recipe, int material) {
  inspecting = true;
  game.items->inspection->InspectItem(QzItemInspection::Cube(game, recipe.index, material));
}

void CubePanel::DrawResult(const QzCubeRecipe& recipe, int quantity) {
  SystemSection({604, 266, 420, 78});
  Classic("slot", {614, 274, 60, 60});
  game.items->ItemIcon(recipe.reward, {620, 280, 48, 48});
  Text({686, 270, 324, 40}, game.items->ItemName(recipe.reward), 19);
  Text({686, 312, 162, 27}, Phrase(LL("Eredmény: {} × {}", "Result: {} × {}"), recipe.count, quantity), 14);
  if (UiButtonV158({850, 308, 164, 32}, LL("Tulajdonságok ›", "Item details ›")))
    Inspect(recipe, QzItemInspection::result);
  Text({604, 348, 420, 28},
       Phrase(LL("Sikeresély: {}%  ·  {}", "Success chance: {}%  ·  {}"), recipe.percent,
              recipe.copy > 0 ? LL("Bónuszátvitel", "Bonus transfer") : LL("Új tárgy", "New item")),
       15);
}

void CubePanel::DrawMaterials(const QzCubeRecipe& recipe, int quantity) {
  if (recipe.materials.empty())
    return Text({615, 399, 396, 82},
                LL("Nincs további szerveres alapanyag.", "No additional materials required."), 16,
                Anchor::MiddleCenter);
  materials.Draw({604, 380, 420, 150}, {.count = recipe.materials.size(), .columns = 2, .height = 66},
                 [&](size_t i, const Rect& r) {
                   const QzRefineMaterial& material = recipe.materials[i];
                   const int64_t needed = material.count * quantity;
                   SystemSection(r);
                   Classic("slot", {r.x + 7, r.y + 11, 44, 44});
                   game.items->ItemIcon(material.vnum, {r.x + 11, r.y + 15, 36, 36});
                   const float width = r.width - 64;
                   Text({r.x + 58, r.y + 3, width, 38}, game.items->ItemName(material.vnum), 13);
                   LiteralCaption258(Phrase("{} / {}", material.owned, needed),
                                     Caption(14, Anchor::MiddleLeft), {r.x + 58, r.y + 41, width, 22},
                                     material.owned >= needed ? enough : tooFew, width);
                   if (UiHitAreaV158(r)) Inspect(recipe, static_cast<int>(i));
                 });
  Text({604, 532, 420, 34}, LL("Szükséges anyagok · nálad / szükséges", "Materials · owned / required"), 13,
       Anchor::MiddleCenter);
}

void CubePanel::DrawQuantity(const QzCubeRecipe& recipe, int quantity) {
  const std::string before = amount;
  Text({604, 574, 125, 44}, LL("Mennyiség", "Quantity"), 15);
  if (PagedButton({734, 574, 44, 44}, "−", quantity > 1)) amount = std::to_string(quantity - 1);
  gui::NameNext("cubeAmount");
  amount = gui::TextField({784, 574, 78, 44}, amount, longestAmount, Theme().input);
  if (PagedButton({868, 574, 44, 44}, "+", quantity < CubeRules::Most(recipe)))
    amount = std::to_string(quantity + 1);
  Text({919, 574, 105, 44}, QzJourneyPresentation::Amount(recipe.gold * quantity, InEnglish()) + " Yang", 14,
       Anchor::MiddleRight);
  if (amount != before) confirmation.Forget();
}

void CubePanel::DrawPhase() const {
  constexpr Rect r{282, 638, 310, 47};
  SystemSection(r);
  const int phase = request.Waiting() && !CubeRules::UnderWay(Told()) ? CubeRules::waiting : Told().phase;
  Text({r.x + 10, r.y + 3, r.width - 20, r.height - 6},
       phase == CubeRules::waiting ? LL("Szerverválaszra várunk…", "Waiting for the server…")
       : phase == CubeRules::uncertain
           ? LL("Bizonytalan válasz. Ne ismételd!", "Uncertain response. Do not repeat!")
       : phase == CubeRules::done
           ? LL("Az eredmény megérkezett.", "Result received.")
           : LL("Sikertelenségnél az anyag elveszhet.", "Materials may be lost on failure."),
       14);
}

bool CubePanel::Exchange::LooksLike(const Exchange& other) const {
  const auto look = [](const Exchange& e) {
    return std::tie(e.reward, e.count, e.copy, e.percent, e.quantity, e.gold, e.materials);
  };
  return look(*this) == look(other);
}

bool CubePanel::CanExchange(const QzCubeRecipe& recipe, int quantity, int inventory) {
  Question question{game.systems, recipe.index, quantity, inventory, game.state->gold};
  if (asked != question) {
    canExchange = CubeRules::CanExchange(Told(), recipe, quantity, inventory, question.gold);
    asked = std::move(question);
  }
  return canExchange;
}

void CubePanel::DrawExchange(const QzCubeRecipe& recipe, std::optional<int> quantity) {
  const QzCubeState& cube = Told();
  const int bags = game.inventory ? game.inventory->revision : -1;
  const Exchange exchange{.player = game.state->main->id,
                          .epoch = game.state->worldEpoch,
                          .revision = cube.revision,
                          .npc = cube.npc,
                          .inventory = bags,
                          .recipe = recipe.index,
                          .reward = recipe.reward,
                          .count = recipe.count,
                          .copy = recipe.copy,
                          .percent = recipe.percent,
                          .quantity = quantity.value_or(0),
                          .gold = recipe.gold,
                          .materials = recipe.materials};
  const bool can = !game.offline && !request.Waiting() && quantity && CanExchange(recipe, *quantity, bags);
  if (confirmation.Button(
          {604, 638, 420, 47}, LL("Átváltás ellenőrzése", "Review exchange"),
          Phrase(LL("Jóváhagyom · {} Yang", "Confirm · {} Yang"), recipe.gold * quantity.value_or(1)),
          exchange, can))
    Make(exchange, recipe);
}

void CubePanel::Make(const Exchange& exchange, const QzCubeRecipe& recipe) {
  if (!game.session->SystemAction(
          "cube_make", {exchange.revision, exchange.inventory, exchange.recipe, exchange.quantity}))
    return SetMessage(LL("A recept vagy a környezet változott. Ellenőrizd újra.",
                         "The recipe or context changed. Review again."));
  before = exchange.revision;
  request.Begin(game, {});
  game.development->plan->cube.Capture(Told(), recipe, exchange.quantity);
  SetMessage(LL("Elküldve. A szerveres eredményre várunk.", "Sent. Waiting for the server result."));
}
