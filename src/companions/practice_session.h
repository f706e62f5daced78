#pragma once
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "companions/practice_account.h"
#include "companions/practice_affects.h"
#include "companions/practice_company.h"
#include "companions/practice_farm.h"
#include "companions/practice_ground.h"
#include "companions/practice_growth.h"
#include "companions/practice_inventory.h"
#include "companions/practice_journals.h"
#include "companions/practice_melee.h"
#include "companions/practice_merchant.h"
#include "companions/practice_mutations.h"
#include "companions/practice_quick_slots.h"
#include "companions/practice_skills.h"
#include "companions/practice_smith.h"
#include "companions/practice_talk.h"
#include "companions/practice_tools.h"
#include "companions/practice_trade.h"
#include "companions/practice_world.h"
#include "companions/timetable.h"
#include "engine/modules/local_module.h"

// A session module that needs no server: it holds accounts and a village to walk in, for one player. An
// account is opened by its first login, with any name and password, and lasts as long as the program. What
// the village doesn't offer is refused, and its documents are empty ones. Whoever adds to the village does so
// in a file of its own: with `On` for requests and documents, with `OnAction` for system actions.
class PracticeSession : public LocalModule {
 public:
  using Action = std::function<bool(std::span<const int32_t> arguments)>;

  // `first`: who waits in each new account; empty: nobody.
  explicit PracticeSession(const Clock& clock, std::string first = "Vándor");
  void OnAction(std::string name, Action action) { actions[std::move(name)] = std::move(action); }
  // About the world that the client names by its epoch; the action gets what follows.
  void OnWorldAction(std::string name, Action action);
  bool Deny(std::string why);  // what the player reads about the request that
                               // is answered; false

 protected:
  ModuleResult Answer(std::string_view operation, std::span<const ModuleArgument> arguments) override;

 private:
  using Bytes = std::span<const uint8_t>;

  void AddEntry();
  void AddWorld();
  void AddPanels();

  bool Login(Bytes name, Bytes password);
  void Disconnect();
  bool Select(int slot);
  bool LeaveWorld();
  std::string State() const;
  std::string Systems() const;
  std::string Skills() const;
  void GoTo(std::string newStage, std::string newMessage = "");

  const std::string first;
  Timetable office;  // the accounts' requests; they go on when the player has left
  Timetable entry;   // the steps into the game; they end with the session
  std::map<std::string, PracticeAccount> accounts;
  PracticeWorld world;
  std::map<std::string, Action, std::less<>> actions;  // others are refused

  std::string refusal;  // of the last request

  std::string stage = "idle", message;
  PracticeAccount* account = nullptr;    // that is signed in
  QzCharacterSlot* character = nullptr;  // that is in the world

  PracticeInventory inventory{*this, world};
  PracticeMelee melee{*this, world, inventory};
  PracticeGrowth growth{*this, world, inventory};
  PracticeSkills casts{*this, world, growth};
  PracticeQuickSlots quickSlots{*this, world, casts, inventory};
  PracticeGround ground{*this, world, inventory};
  PracticeMutations mutations{*this, world, inventory, ground};
  PracticeSmith smith{*this, world, inventory};
  PracticeMerchant merchant{*this, world, inventory};
  PracticeTools tools{*this, world, inventory};
  PracticeFarm farm{*this, world};
  PracticeAffects affects{*this, world};
  PracticeJournals journals{*this, world, inventory};
  PracticeCompany company{*this, world};
  PracticeTrade trade{*this, world, inventory};
  PracticeTalk talk{*this, world, inventory};
};
