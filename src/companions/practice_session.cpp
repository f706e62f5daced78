#include "companions/practice_session.h"

#include "companions/practice_combat_mode.h"
#include "companions/practice_mounts.h"
#include "engine/base/clock.h"
#include "engine/json/record.h"
#include "session/emotions_document.h"
#include "session/letters_document.h"
#include "session/offline_shop_document.h"
#include "session/party_document.h"
#include "session/quest_document.h"
#include "session/session.h"
#include "session/skills_document.h"
#include "session/systems_document.h"

namespace {

constexpr double connecting = 0.5, changingServer = 0.05, entering = 0.1;  // s
constexpr int combatRules = 122;

// Requests about things that the village doesn't have.
constexpr const char* refused[] = {"openQuest",   "offlineManage", "offlineShopAction", "performEmotion",
                                   "partyAction", "questAnswer",   "questInput"};

template <class Record>
std::string Empty() {
  return WriteRecord(Record());
}

}  // namespace

PracticeSession::PracticeSession(const Clock& clock, std::string first)
    : first(std::move(first)), office(clock), entry(clock), world(clock) {
  for (const char* request : refused) Refuse(request);
  AddEntry();
  AddWorld();
  AddPanels();
  AddPracticeMounts(*this, world);
  AddPracticeCombatMode(*this, world);
}

ModuleResult PracticeSession::Answer(std::string_view operation, std::span<const ModuleArgument> arguments) {
  office.LetHappen();
  entry.LetHappen();
  world.LetLive();
  return LocalModule::Answer(operation, arguments);
}

void PracticeSession::AddEntry() {
  On("tick", [this] { return State(); });
  On("check", [this] {
    GoTo("connecting");
    entry.After(connecting, [this] { GoTo("checked"); });
    return true;
  });
  On("login", [this](Bytes name, Bytes password, Bytes) { return Login(name, password); });
  On("disconnect", [this] { Disconnect(); });
  On("language", [](int32_t) { return true; });  // its texts are in both
  On("select", [this](int32_t slot) { return Select(slot); });
  On("deleteCharacter", [this](int32_t slot, int64_t id, Bytes code) {
    return stage == "select" && account->Delete(slot, id, code);
  });
  On("createStarter",
     [this](int32_t slot, int32_t race, Bytes name, int32_t mount, int32_t body, int32_t hair) {
       return stage == "select" && account->Create(slot, race, name, mount, body, hair);
     });
  On("systemAction", [this](std::string_view name, std::span<const int32_t> arguments) {
    refusal.clear();
    const auto action = actions.find(name);
    return action != actions.end() && action->second(arguments);
  });
  // The village is the same on all channels.
  OnAction("login_channel239", [](auto arguments) { return arguments.size() == 1; });
  OnAction("pc_skill_rules",
           [](auto arguments) { return arguments.size() == 1 && arguments[0] == combatRules; });
  OnWorldAction("combat_panel_v155", [](auto arguments) { return arguments.size() == 2; });
  OnAction("character_select", [this](auto) { return stage == "playing" && LeaveWorld(); });
}

void PracticeSession::OnWorldAction(std::string name, Action action) {
  OnAction(std::move(name), [this, action = std::move(action)](std::span<const int32_t> arguments) {
    return stage == "playing" && !arguments.empty() && arguments[0] == LowBits(world.hero.Epoch()) &&
           action(arguments.subspan(1));
  });
}

bool PracticeSession::Deny(std::string why) {
  refusal = std::move(why);
  return false;
}

void PracticeSession::AddWorld() {
  On("worldPrepared", [this] {
    if (stage != "world-loading") return;
    world.hero.Open();
    GoTo("playing");
  });
  On("target", [this](int32_t id) { return stage == "playing" && world.Target(id); });
  OnWorldAction("npc_interact", [this](auto who) {
    if (who.size() != 2 || !world.TalkTo(who[0])) return false;
    merchant.Greet(who[0]);
    return true;
  });
  On("restart", [this] { return world.hero.Restart(); });
  On("movementWindow", [this] { return WriteRecord(world.hero.Window()); });
  On("moveChecked",
     [this](int32_t x, int32_t y, float angle, bool) { return WriteRecord(world.hero.Move(x, y, angle)); });
}

void PracticeSession::AddPanels() {
  On("systems", [this] { return Systems(); });
  On("skills", [this] { return Skills(); });
  On("party", Empty<QzPartySnapshot>);
  On("quest", Empty<QzQuest>);
  On("emotions", Empty<QzEmotions>);
  On("letters", Empty<QzLetters>);
  On("offlineShop", Empty<QzOfflineSnapshot>);
  On("actionStatus", [this] { return refusal; });
}

void PracticeSession::GoTo(std::string newStage, std::string newMessage) {
  stage = std::move(newStage);
  message = std::move(newMessage);
}

bool PracticeSession::Login(Bytes name, Bytes password) {
  Disconnect();
  PracticeAccount& wanted =
      accounts.try_emplace(std::string(name.begin(), name.end()), office, password, first).first->second;
  GoTo("connecting");
  entry.After(connecting, [this, &wanted, opens = wanted.Opens(password)] {
    if (!opens)
      return GoTo("error", "[LC;Hibás felhasználónév vagy jelszó.;Wrong account name or password.]");
    account = &wanted;
    GoTo("select");
  });
  return true;
}

void PracticeSession::Disconnect() {
  LeaveWorld();
  entry.Clear();
  account = nullptr;
  GoTo("idle");
}

bool PracticeSession::Select(int slot) {
  if (stage != "select") return false;
  character = account->Find(slot);
  if (!character) return false;
  GoTo("connecting-game");
  entry.After(changingServer, [this] { GoTo("entering-game"); });
  entry.After(entering, [this] {
    world.Enter(*character);
    inventory.Open(account->BelongingsOf(*character));
    world.hero.Gain(inventory.Own().experience);
    ground.Clear();
    quickSlots.Clear();
    mutations.Clear();
    smith.Clear();
    merchant.Clear();
    trade.Clear();
    farm.Clear();
    journals.Open();
    growth.Clear();
    talk.Open();
    affects.Welcome();
    GoTo("world-loading");
  });
  return true;
}

// Back to the choice of characters.
bool PracticeSession::LeaveWorld() {
  if (stage != "playing" && stage != "world-loading") return false;
  inventory.Dress(*character);
  inventory.Own().experience = world.hero.Experience();
  world.Leave(*character);
  GoTo("select");
  return true;
}

std::string PracticeSession::State() const {
  QzWorldSnapshot state;
  if (account) account->Describe(state);
  if (stage == "world-loading" || stage == "playing") {
    world.Describe(state);
    state.gold = inventory.Own().gold;
    state.groundItems = ground.Things();
    state.pushRequests = melee.Pushes();
    affects.Describe(state);
    growth.Describe(state);
  }
  state.stage = stage == "select" && state.selection233.creating ? "creating" : stage;
  if (stage != "select") state.message = message;
  return WriteRecord(state);
}

std::string PracticeSession::Systems() const {
  QzSystems systems;
  systems.worldEpoch = world.hero.Epoch();
  systems.community226.emplace();
  systems.social224.emplace();
  world.Describe(systems);
  farm.Describe(systems);
  affects.Describe(systems);
  journals.Describe(systems);
  systems.pickup = PracticeGround::Settings();
  systems.mutation = mutations.Newest();
  systems.refine = smith.Offer();
  systems.exchange = trade.Offers();
  return WriteRecord(systems);
}

std::string PracticeSession::Skills() const {
  QzSkills skills;
  skills.worldEpoch = world.hero.Epoch();
  skills.ready = stage == "playing";
  const QzActorSnapshot& player = world.hero.Actor();
  if (player.id == 0) return WriteRecord(skills);
  skills.actionX = static_cast<int>(player.x);
  skills.actionY = static_cast<int>(player.y);
  skills.actionAngle = player.angle;
  world.Describe(skills);
  melee.Describe(skills);
  casts.Describe(skills);
  growth.Describe(skills);
  return WriteRecord(skills);
}
