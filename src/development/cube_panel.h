#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "assets/lazy_catalogue.h"
#include "development/cube_browser.h"
#include "development/cube_recipes.h"
#include "game/server_request.h"
#include "session/systems_document.h"
#include "ui/confirmation.h"
#include "ui/paged_choice.h"

class QzMorvGame;
struct PanelRow;

// The panel "Cube · átváltás": what somebody in the world makes of the player's things.
class CubePanel {
 public:
  static constexpr std::string_view name = "Cube · átváltás";

  explicit CubePanel(QzMorvGame& game);

  PanelRow Row();
  void Act();  // in each frame
  void ReadDocuments();
  void ForgetWorld();

 private:
  // All that the player agrees to.
  struct Exchange {
    int npc, recipe, reward, count, copy, percent, quantity;
    int64_t gold;
    std::vector<QzRefineMaterial> materials;
    bool operator==(const Exchange&) const = default;
  };

  // What decides whether the server may be asked. It means going through all recipes.
  struct Question {
    std::shared_ptr<const QzSystems> systems;
    int recipe, quantity, inventory;
    int64_t gold;
    bool operator==(const Question&) const = default;
  };

  // The last exchange, until the bags show what came of it. Numbers are as they were before.
  struct Making {
    int reward, bags;
    int64_t owned;
  };

  const QzCubeState& Told() const;
  bool CanExchange(const QzCubeRecipe& recipe, int quantity, int inventory);
  void OpenWished();
  void ObserveAnswer();
  void TellResult();
  void ShowAll();
  void Focus(int recipe);
  bool Leave();

  void CubeGUI();
  void Look();
  void DrawHeading() const;
  void DrawFilters();
  void DrawCategories();
  void DrawRecipes();
  const QzCubeRecipe* Chosen() const;  // none: the list doesn't have it
  void Choose(int recipe);
  void DrawResult(const QzCubeRecipe& recipe, int quantity);
  void DrawMaterials(const QzCubeRecipe& recipe, int quantity);
  void DrawQuantity(const QzCubeRecipe& recipe, int quantity);
  void DrawPhase() const;
  void DrawExchange(const QzCubeRecipe& recipe, std::optional<int> quantity);
  void Inspect(const QzCubeRecipe& recipe, int material);
  static Exchange ExchangeOf(const QzCubeState& cube, const QzCubeRecipe& recipe, int quantity);
  void Make(const Exchange& exchange);

  QzMorvGame& game;
  LazyCatalogue<QzCubeBrowser> browser;
  CubeRecipes recipes;
  CubeWish wish;
  bool choosesCategory = false;
  PagedChoice list;
  Pages categories{5}, materials{4};
  int chosen = -1;           // recipe
  bool showsChosen = false;  // the list goes there
  std::string amount = "1";  // as the player types it

  int seen = 0;           // the last revision of the server's window
  int focused = noFocus;  // the last recipe that it pointed to
  static constexpr int noFocus = 65535;
  bool inspecting = false;  // a thing of it; the server's window stays open meanwhile
  Confirmation<Exchange> confirmation;
  ServerRequest request;
  std::optional<Making> making;
  std::optional<Question> asked;  // last, and the answer
  bool canExchange = false;
};
