#pragma once
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <typeindex>
#include <vector>

#include "companions/practice_account.h"
#include "companions/practice_addition.h"
#include "companions/practice_world.h"
#include "companions/timetable.h"
#include "engine/base/errors.h"
#include "engine/modules/local_module.h"

// A session module that needs no server: it holds accounts and a village to walk in, for one player. An
// account is opened by its first login, with any name and password, and lasts as long as the program. What
// there is to do in the village are additions (practice_addition.h). What none of them answers is refused,
// and documents that none of them writes are empty.
class PracticeSession : public LocalModule {
 public:
  using Action = std::function<bool(std::span<const int32_t> arguments)>;

  // `first`: who waits in each new account, which has seen much; empty: nobody.
  explicit PracticeSession(const Clock& clock, std::string first = "Vándor");

  // Requests and documents are answered with `On`, system actions with these.
  void OnAction(std::string name, Action action) { actions[std::move(name)] = std::move(action); }
  // About the world that the client names by its epoch; the action gets what follows.
  void OnWorldAction(std::string name, Action action);
  bool Deny(std::string why);  // false; the player reads why

  // Another addition. Who is asked for begins first, so in their constructors no two can ask for each other.
  template <class Addition>
  Addition& Get() {
    const auto [place, isNew] = kinds.try_emplace(typeid(Addition));
    if (isNew) {
      auto addition = std::make_unique<Addition>(*this);
      place->second = addition.get();
      additions.push_back(std::move(addition));
    }
    if (!place->second) throw InvalidOperationError("Two additions to the village wait for each other");
    return static_cast<Addition&>(*place->second);
  }

  bool Playing() const { return stage == "playing"; }
  QzCharacterSlot& Character() { return *character; }  // that is in the world
  void Travel(Vec2 place);  // through the client's loading of the world there; additions go on

  // What is kept of who is in the world, or was last, and of their account: one thing of each type.
  template <class Thing>
  Thing& OfCharacter() {
    return characterMemory->Of<Thing>();
  }
  template <class Thing>
  Thing& OfAccount() {
    return accountMemory->Of<Thing>();
  }

  PracticeWorld world;
  bool richly;          // characters begin with a little of everything
  double lateness = 0;  // s until the client reads what has happened; infinite: it never does

 protected:
  ModuleResult Answer(std::string_view operation, std::span<const ModuleArgument> arguments) override;

 private:
  template <class Addition>
  friend struct PartOfVillage;
  using Bytes = std::span<const uint8_t>;

  static std::vector<void (*)(PracticeSession&)>& Parts();

  void AddEntry();
  void AddDocuments();

  bool Login(Bytes name, Bytes password);
  void Disconnect();
  bool Select(int slot);
  void EnterWorld();
  void OpenWorld();
  bool LeaveWorld();
  bool InWorld() const { return Playing() || stage == "world-loading"; }
  std::string State() const;
  std::string Systems() const;
  std::string Skills() const;
  void GoTo(std::string newStage, std::string newMessage = "");
  std::string Late(std::string_view document, std::string text);
  std::string WithWantedTarget(const std::string& world) const;

  const std::string first;
  Timetable office;  // the accounts' requests; they go on when the player has left
  Timetable entry;   // the steps into the game; they end with the session
  std::map<std::string, PracticeAccount> accounts;
  int64_t nextCharacter = 1;  // live, no number comes again: phones remember what each character has seen
  std::map<std::string, Action, std::less<>> actions;

  std::string refusal;  // of the last request

  struct Sent {
    double time;
    std::string text;
  };
  std::map<std::string, std::deque<Sent>, std::less<>> underWay;  // documents; the client knows the first

  std::string stage = "idle", message;
  PracticeAccount* account = nullptr;    // that is signed in
  QzCharacterSlot* character = nullptr;  // that is in the world
  PracticeMemory *accountMemory = nullptr, *characterMemory = nullptr;

  std::vector<std::unique_ptr<PracticeAddition>> additions;  // who needs another one comes after it
  std::map<std::type_index, PracticeAddition*> kinds;
};

// Puts an addition into all sessions.
template <class Addition>
struct PartOfVillage {
  PartOfVillage() {
    PracticeSession::Parts().push_back([](PracticeSession& server) { server.Get<Addition>(); });
  }
};
