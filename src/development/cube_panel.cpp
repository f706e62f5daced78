/*
 * Shows the recipes that the server's exchange window offers, lets the player filter, inspect and
 * choose, and sends an exchange once it is confirmed. ReadDocuments reacts to new documents: it
 * opens the panel for a new window and settles the answer to a request. CubeGUI runs Look first,
 * which brings the recipe list in line with documents and wish, and then draws from that list. A
 * change of wish, recipe or amount withdraws the confirmation. Make checks the agreed terms
 * against fresh documents before sending, and notes the counts by which TellResult later tells
 * success from failure.
 */
#include "development/cube_panel.h"

#include <algorithm>

#include "assets/catalogues.h"
#include "assets/native_assets.h"
#include "development/cube_rules.h"
#include "development/development.h"
#include "development/plan.h"
#include "engine/base/find.h"
#include "engine/engine.h"
#include "game/game.h"
#include "inventory/belongings.h"
#include "inventory/inspection_panel.h"
#include "inventory/inventory.h"
#include "session/read_systems.h"
#include "session/session.h"
#include "session/world_document.h"
#include "ui/journey.h"
#include "ui/system_window.h"
#include "ui/ui.h"

namespace {

// Has to equal the name that game.panel has while an item is looked at. Otherwise Act would take a
// look at a material for going elsewhere and close the server's window.
constexpr std::string_view inspectionPanel = "Tárgyszemle";
// Three digits are enough for the largest amount that CubeRules::Most allows, 200.
constexpr int longestSearch = 40, longestAmount = 3;
constexpr Color enough{0.62f, 0.86f, 0.68f}, tooFew{0.96f, 0.62f, 0.47f};

}  // namespace

// Both loaders keep a reference to `game`, so it has to outlive the panel.
CubePanel::CubePanel(QzMorvGame& game)
    : game(game),
      browser("QZ_CUBE_EQUIPMENT_UNAVAILABLE",
              [&game] { return QzCubeBrowser(game.assets->Text("items/equipment-v090.tsv")); }),
      recipes([&game](int64_t item) { return game.items->ItemName(item); }) {}

// Leaving and closing share Leave, whose false keeps the panel. Opening drops the prepared names,
// which Act then fetches again in portions.
PanelRow CubePanel::Row() {
  return {.names = {name},
          .draw = [this] { CubeGUI(); },
          .opened = [this](std::string_view) { recipes.ForgetNames(); },
          .left = [this] { return Leave(); },
          .closed = [this] { return Leave(); },
          .context = [this] { return std::string(choosesCategory ? "categories" : "recipes"); },
          .swipe =
              [this](Vec2) {
                // One more than the categories, because DrawCategories puts "All recipes" before
                // them.
                return choosesCategory ? categories.Swiped(systemRows.rect, recipes.Categories().size() + 1)
                                       : list.Swiped(recipes.Ids().size());
              }};
}

const QzCubeState& CubePanel::Told() const { return game.Told(&QzSystems::cube); }

// ---- The server's window

void CubePanel::Act() {
  // Fetches up to 400 names per frame while the list is on screen, so that the first search
  // needn't fetch them in one go.
  if (game.panel == name && Told().open) recipes.Prepare();
  // Whoever has gone on from looking at a thing doesn't come back.
  if (inspecting && game.panel != name && game.panel != inspectionPanel) {
    // Has to be cleared first: Leave returns at once while it is set, and the server's window
    // would stay open.
    inspecting = false;
    Leave();
  }
}

void CubePanel::ReadDocuments() {
  OpenWished();
  ObserveAnswer();
}

void CubePanel::ForgetWorld() {
  // With 0 and noFocus the first window of the next world counts as new, and so does the recipe
  // that it points to.
  seen = 0;
  focused = noFocus;
  chosen = -1;
  inspecting = false;
  confirmation.Forget();
  making.reset();
  request.ForgetWorld();
}

void CubePanel::OpenWished() {
  const QzCubeState& cube = Told();
  // An early return leaves `seen` as it is, so a revision that can't be shown yet is tried again
  // at the next call. One such case is that the two documents don't belong to the same world yet.
  if (!cube.open || cube.revision == seen || game.systems->worldEpoch != game.state->worldEpoch) return;
  if (game.panel != name) {
    // Each change of the bags is a new revision, and nobody is called back from looking at them by that.
    if (!HandsFree() || inspecting || CubeRules::UnderWay(cube)) return;
    // Another panel may stay in place, hence the second look at game.panel. After an opening,
    // noFocus makes the server's pointer count even if it is the same as last time.
    OpenPanel(name);
    if (game.panel != name) return;
    focused = noFocus;
    ShowAll();
  }
  // Follows the pointer when it changes, not with each revision; otherwise a change of the bags
  // would throw away the player's own choice and filters. If it stays at 12 over three revisions,
  // Focus runs once.
  if (cube.dragIndex < CubeRules::noRecipe && cube.dragIndex != focused) Focus(cube.dragIndex);
  seen = cube.revision;
}

void CubePanel::ShowAll() {
  wish = {};
  choosesCategory = false;
  categories.page = 0;
  list.Restart();
  Choose(-1);
}

void CubePanel::Focus(int recipe) {
  // Comes first because a filter could hide the recipe, and because it ends with Choose(-1).
  // showsChosen then makes the next DrawRecipes turn the list to the recipe.
  ShowAll();
  focused = recipe;
  showsChosen = true;
  Choose(recipe);
}

void CubePanel::ObserveAnswer() {
  // The phase of a document that isn't newer than the request belongs to the time before it and is
  // read as 0, which is none of the three phases. The local copy lets TellResult run after
  // request.Forget.
  const int phase = request.Newer(Told().revision) ? Told().phase : 0;
  if (phase == CubeRules::waiting) request.Heard(game);
  if (phase == CubeRules::done || phase == CubeRules::uncertain) request.Forget();  // the panel says so
  request.Observe(game, ServerRequest::Answer::None);
  if (phase == CubeRules::done) TellResult();
}

// Other things change the bags, too: the list says which ones it knows.
void CubePanel::TellResult() {
  const int known = Told().inventory;
  // Waits until the list knows other bags than those at sending and the bags here are at least as
  // new; before that the old count would read as a failure. Sent at revision 41 with 3 owned: once
  // both are at 42 and 5 are owned, 2 were made.
  if (!making || !game.inventory || known == making->bags || game.inventory->revision < known) return;
  // Empties `making`, so that a result is told once.
  const auto [reward, bags, owned] = *std::exchange(making, std::nullopt);
  const int64_t made = game.items->belongings->OwnedCount(reward) - owned;
  SetMessage(made > 0
                 ? Phrase(LL("Elkészült: {} × {}.", "Done: {} × {}."), game.items->ItemName(reward), made)
                 : std::string(LL("Ezúttal nem sikerült: nem készült el semmi.",
                                  "It didn't work this time: nothing was made.")));
}

// False: the panel has to stay.
bool CubePanel::Leave() {
  if (inspecting || !Told().open) return true;
  // No cube_close while an answer is due. The panel may go, and ObserveAnswer follows the request
  // without it.
  if (CubeRules::UnderWay(Told()) || request.Waiting()) {
    SetMessage(
        LL("A háttérben várjuk az átváltás eredményét. A leltár megtekinthető; bizonytalan válasznál a "
           "Beállításokban kijelentkezhetsz. Új átváltást nem küldünk.",
           "We go on waiting for the result. You can look at your inventory; if the answer stays "
           "uncertain, sign out in the settings. Nothing is exchanged again."));
    return true;
  }
  // The panel goes once SystemAction has returned true. Offline nothing is sent, and the player
  // stays here with the message.
  if (!game.offline && game.session->SystemAction("cube_close", {})) return true;
  SetMessage(LL("Várd meg az átváltás szerveres lezárását; bizonytalan kérést nem ismétlünk.",
                "Wait until the server has closed the exchange; uncertain requests aren't repeated."));
  return false;
}

// ---- The panel

void CubePanel::CubeGUI() {
  // If this panel is drawn, the look at an item is over, and Leave closes the server's window
  // again.
  inspecting = false;
  // Holding the document keeps the rows alive that `recipe` points into until the pass ends.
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
  choosesCategory ? DrawCategories() : DrawRecipes();
  const QzCubeRecipe* recipe = Chosen();
  if (!recipe) {
    SystemSection({604, 266, 420, 356});
    return Text({624, 290, 380, 150},
                LL("Válassz egy receptet. Az eredménytárgyat és a szükséges anyagokat itt ellenőrizheted.",
                   "Select a recipe to inspect its result and required materials."),
                18, Anchor::UpperLeft);
  }
  // An amount that can't be exchanged gives none. The drawing then reckons with 1, while
  // DrawExchange gets the empty value and keeps its button off: "0" or "250" shows the price of
  // one.
  const std::optional<int> quantity = CubeRules::Quantity(*recipe, amount);
  DrawResult(*recipe, quantity.value_or(1));
  DrawMaterials(*recipe, quantity.value_or(1));
  DrawQuantity(*recipe, quantity.value_or(1));
  DrawPhase();
  DrawExchange(*recipe, quantity);
}

// Where a category has gone with its last recipe, all others show again.
void CubePanel::Look() {
  const CubeRecipes::Documents newest{game.systems, game.inventory,
                                      browser.Get(game.GetEngine().clock.Now())};
  recipes.Look(newest, wish);
  const std::vector<std::string>& kinds = recipes.Categories();
  // Categories depend on class and equipment, not on the search, so typing can't make the chosen
  // one vanish, but a new document can. The second Look is needed because the first one filtered
  // by the category that is gone.
  if (wish.category.empty() || std::ranges::find(kinds, wish.category) != kinds.end()) return;
  wish.category.clear();
  list.FirstPage();
  confirmation.Forget();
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
    // Goes from -1, any class, through 0 to jobs - 1 and back to -1. The category is dropped
    // because the next class may not have it.
    wish.job = wish.job + 1 < QzCubeBrowser::jobs ? wish.job + 1 : -1;
    wish.category.clear();
  }
  // Switching between categories and recipes isn't part of the wish, so it leaves the confirmation
  // alone.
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
  // One comparison covers the tabs and the text field. The new wish reaches the list with Look in
  // the next pass.
  if (wish == before) return;
  list.FirstPage();
  confirmation.Forget();
}

void CubePanel::DrawCategories() {
  const std::vector<std::string>& kinds = recipes.Categories();
  // Entry 0 is "All recipes" with an empty category, so entry i stands for kinds[i - 1]: 7 kinds
  // make 8 entries, and the last shows kinds[6].
  const size_t count = kinds.size() + 1;
  const auto [first, end] = categories.Of(count);
  for (size_t i = first; i < end; ++i) {
    const Rect row = QzSystemWindowLayout::Row(static_cast<int>(i - first));
    const std::string kind = i == 0 ? std::string() : kinds[i - 1];
    SystemRowText(
        row,
        i == 0 ? std::string(LL("Összes recept", "All recipes")) : QzCubeBrowser::Label(kind, InEnglish()),
        "", "", 0, kind == wish.category);
    if (PanelGestureBlocksClick() || !UiHitAreaV158(row, kind)) continue;
    wish.category = kind;
    choosesCategory = false;
    list.FirstPage();
    confirmation.Forget();
    return;
  }
  systemRows.pager.Draw(categories.page, categories.Count(count));
}

const QzCubeRecipe* CubePanel::Chosen() const {
  // Ids and Found run in parallel, so the place in one gives the row in the other. With Ids {104,
  // 109} and Found {4, 9}, recipe 109 is at place 1 and thus row 9. The pointer lasts as long as
  // the document that `recipes` holds.
  const auto place = std::ranges::find(recipes.Ids(), chosen) - recipes.Ids().begin();
  return place == std::ssize(recipes.Ids()) ? nullptr : &recipes.Cube().rows[recipes.Found()[size_t(place)]];
}

void CubePanel::DrawRecipes() {
  const std::vector<int64_t>& ids = recipes.Ids();
  if (ids.empty())
    Text({296, 285, 282, 250},
         wish.ownedOnly
             ? LL("Nincs levett felszerelésedhez illő recept. Vedd le a fejlesztendő tárgyat, vagy kapcsold "
                  "ki a »Saját tárgy« szűrőt.",
                  "No recipe uses your unequipped gear. Unequip the item, or turn off the equipment filter.")
             : LL("Nincs találat. Töröld a keresést vagy válassz másik kasztot / tárgytípust.",
                  "No matching recipe. Clear the search or choose another class / item type."),
         16, Anchor::UpperLeft);
  // Done once per Focus; in each pass it would pull the list back from wherever the player turns
  // it.
  if (std::exchange(showsChosen, false)) list.Choose(ids, chosen);
  const std::optional<size_t> place = list.Draw(ids, [&](size_t i, const Rect& row, bool isChosen) {
    const QzCubeRecipe& recipe = recipes.Cube().rows[recipes.Found()[i]];
    SystemRowText(row, game.items->ItemName(recipe.reward),
                  Phrase("× {}  ·  {}", recipe.count,
                         recipe.affordable ? LL("Anyagok rendelkezésre állnak", "Materials available")
                                           : LL("Hiányzó alapanyag", "Missing materials")),
                  "", recipe.reward, isChosen);
    const bool pressed = !PanelGestureBlocksClick() && UiHitAreaV158(row);
    // A press on the row that is already chosen counts, too, and sets the amount back to 1.
    if (pressed) Choose(recipe.index);
    return pressed;
  });
  // The list may settle on another entry, for example when a filter has removed the chosen one,
  // and the choice follows. Without the comparison, Choose would reset the typed amount in each
  // pass.
  if (const int shown = place ? static_cast<int>(ids[*place]) : -1; shown != chosen) Choose(shown);
}

void CubePanel::Choose(int recipe) {
  chosen = recipe;
  amount = "1";
  materials.page = 0;
  confirmation.Forget();
}

// ---- What is chosen

void CubePanel::Inspect(const QzCubeRecipe& recipe, int material) {
  // Set before the other panel opens, so that leaving this one on the way doesn't send cube_close.
  inspecting = true;
  game.items->inspection->InspectItem(QzItemInspection::Cube(game, recipe.index, material));
}

void CubePanel::DrawResult(const QzCubeRecipe& recipe, int quantity) {
  SystemSection({604, 266, 420, 78});
  Classic("slot", {614, 274, 60, 60});
  game.items->ItemIcon(recipe.reward, {620, 280, 48, 48});
  Text({686, 270, 324, 44}, game.items->ItemName(recipe.reward), 19);
  Text({686, 314, 162, 25}, Phrase(LL("Eredmény: {} × {}", "Result: {} × {}"), recipe.count, quantity), 12);
  if (PagedButton({850, 310, 160, 30}, LL("Tulajdonságok ›", "Item details ›"), true))
    Inspect(recipe, QzItemInspection::result);
  Text({604, 350, 420, 26},
       Phrase(LL("Sikeresély: {}%  ·  {}", "Success chance: {}%  ·  {}"), recipe.percent,
              recipe.copy > 0 ? LL("Bónuszátvitel", "Bonus transfer") : LL("Új tárgy", "New item")),
       13);
}

void CubePanel::DrawMaterials(const QzCubeRecipe& recipe, int quantity) {
  if (recipe.materials.empty())
    return Text({615, 399, 396, 82},
                LL("Nincs további szerveres alapanyag.", "No additional materials required."), 15,
                Anchor::MiddleCenter);
  const size_t count = recipe.materials.size();
  const auto [first, end] = materials.Of(count);
  for (size_t i = first; i < end; ++i) {
    const QzRefineMaterial& material = recipe.materials[i];
    // For the whole amount: 3 per exchange and an amount of 20 make 60.
    const int64_t needed = material.count * quantity;
    const size_t place = i - first;
    // Two columns, filled row by row. The fourth on a page has place 3: right column at 818,
    // second row at 383 + 67 = 450.
    const Rect r{place % 2 == 0 ? 604.0f : 818, 383 + 67 * static_cast<float>(place / 2), 206, 61};
    SystemSection(r);
    Classic("slot", {r.x + 7, r.y + 8, 40, 40});
    game.items->ItemIcon(material.vnum, {r.x + 11, r.y + 12, 32, 32});
    Text({r.x + 56, r.y + 4, 141, 32}, game.items->ItemName(material.vnum), 12);
    LiteralCaption258(Phrase("{} / {}", material.owned, needed), Caption(14, Anchor::MiddleLeft),
                      {r.x + 56, r.y + 37, 141, 22}, material.owned >= needed ? enough : tooFew, 141);
    // `i` counts through the whole list, not the page, as Inspect needs the place within the
    // recipe.
    if (!PanelGestureBlocksClick() && UiHitAreaV158(r)) return Inspect(recipe, static_cast<int>(i));
  }
  if (materials.Count(count) > 1)
    return SystemPagerAt({604, 519, 420, 44}).Draw(materials.page, materials.Count(count));
  Text({604, 519, 420, 38}, LL("Szükséges anyagok · nálad / szükséges", "Materials · owned / required"), 12,
       Anchor::MiddleCenter);
}

void CubePanel::DrawQuantity(const QzCubeRecipe& recipe, int quantity) {
  const std::string before = amount;
  Text({604, 574, 125, 44}, LL("Mennyiség", "Quantity"), 13);
  // The buttons go from the valid amount or else from 1, so plus turns unreadable text into "2" if
  // the recipe allows more than one.
  if (PagedButton({734, 574, 44, 44}, "−", quantity > 1)) amount = std::to_string(quantity - 1);
  gui::NameNext("cubeAmount");
  amount = gui::TextField({784, 574, 78, 44}, amount, longestAmount, Theme().input);
  if (PagedButton({868, 574, 44, 44}, "+", quantity < CubeRules::Most(recipe)))
    amount = std::to_string(quantity + 1);
  Text({919, 574, 105, 44}, QzJourneyPresentation::Amount(recipe.gold * quantity, InEnglish()) + " Yang", 12,
       Anchor::MiddleRight);
  if (amount != before) confirmation.Forget();
}

void CubePanel::DrawPhase() const {
  SystemSection({282, 638, 310, 47});
  // Just after sending, the last document may still show the phase from before. The request's own
  // waiting fills that gap until the document itself says waiting or uncertain.
  const int phase = request.Waiting() && !CubeRules::UnderWay(Told()) ? CubeRules::waiting : Told().phase;
  Text({292, 642, 290, 39},
       phase == CubeRules::waiting ? LL("Szerverválaszra várunk…", "Waiting for the server…")
       : phase == CubeRules::uncertain
           ? LL("Bizonytalan válasz. Ne ismételd!", "Uncertain response. Do not repeat!")
       : phase == CubeRules::done
           ? LL("Az eredmény megérkezett.", "Result received.")
           : LL("Sikertelenségnél az anyag elveszhet.", "Materials may be lost on failure."),
       12);
}

bool CubePanel::CanExchange(const QzCubeRecipe& recipe, int quantity, int inventory) {
  // The last answer is used again while the question stays the same. Documents are compared by
  // pointer; `asked` holds its own alive, so a new one can't turn up at the same address.
  Question question{game.systems, recipe.index, quantity, inventory, game.state->gold};
  if (asked != question) {
    canExchange = CubeRules::CanExchange(Told(), recipe, quantity, inventory, question.gold);
    asked = std::move(question);
  }
  return canExchange;
}

// The terms carry no revision: in Make a newer document with the same terms still matches, while a
// changed price or chance doesn't.
CubePanel::Exchange CubePanel::ExchangeOf(const QzCubeState& cube, const QzCubeRecipe& recipe, int quantity) {
  return {.npc = cube.npc,
          .recipe = recipe.index,
          .reward = recipe.reward,
          .count = recipe.count,
          .copy = recipe.copy,
          .percent = recipe.percent,
          .quantity = quantity,
          .gold = recipe.gold,
          .materials = recipe.materials};
}

void CubePanel::DrawExchange(const QzCubeRecipe& recipe, std::optional<int> quantity) {
  const int bags = game.inventory ? game.inventory->revision : -1;
  const Exchange exchange = ExchangeOf(Told(), recipe, quantity.value_or(0));
  // The costly test stands last, and `*quantity` is read after the test that there is one.
  const bool can =
      !game.offline && request.MayAsk(Told().revision) && quantity && CanExchange(recipe, *quantity, bags);
  if (confirmation.Button(
          {604, 638, 420, 47}, LL("Átváltás ellenőrzése", "Review exchange"),
          Phrase(LL("Jóváhagyom · {} Yang", "Confirm · {} Yang"), recipe.gold * quantity.value_or(1)),
          exchange, can))
    Make(exchange);
}

// Whatever else changes the bags gives the list a new revision, too, and the server takes no older one.
void CubePanel::Make(const Exchange& exchange) {
  // Bags and recipes are read afresh, since the player agreed to what was on screen. The terms
  // have to equal the agreed ones, and both revisions go along with the request. If something
  // differs or SystemAction fails, nothing is noted as sent.
  game.ReadInventoryNow();
  const auto newest = ReadSystems(game.session->ReadSystems());
  const QzCubeRecipe* recipe =
      newest ? FindIn(newest->cube.rows, exchange.recipe, &QzCubeRecipe::index) : nullptr;
  if (!game.inventory || !recipe || ExchangeOf(newest->cube, *recipe, exchange.quantity) != exchange ||
      !game.session->SystemAction(
          "cube_make", {newest->cube.revision, game.inventory->revision, exchange.recipe, exchange.quantity}))
    return SetMessage(LL("A recept vagy a környezet változott. Ellenőrizd újra.",
                         "The recipe or context changed. Review again."));
  request.Begin(game, {}, newest->cube.revision);
  // TellResult needs the count from before the exchange, so it is taken now, before later
  // documents replace the bags. Capture reads the old state for the same reason.
  making = {exchange.reward, game.inventory->revision, game.items->belongings->OwnedCount(exchange.reward)};
  game.development->plan->cube.Capture(newest->cube, *recipe, exchange.quantity);
  SetMessage(LL("Elküldve. A szerveres eredményre várunk.", "Sent. Waiting for the server result."));
}
