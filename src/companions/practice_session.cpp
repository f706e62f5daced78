/*
 * Answers a game client's requests locally, for one player. Each request first lets the
 * timetables, the world and the additions catch up, and then runs the handler kept under its name.
 * A stage string leads from idle by way of login and the choice of a character to world-loading
 * and playing; requests that don't fit the stage are refused. Steps that take time wait on the
 * entry timetable, so a later request carries them out. The documents are filled by the world
 * first and then by the additions in the order they were made.
 */
#include "companions/practice_session.h"

#include <algorithm>
#include <cmath>

#include "engine/base/clock.h"
#include "engine/json/record.h"
#include "session/session.h"
#include "session/skills_document.h"
#include "session/systems_document.h"

namespace {
constexpr double connecting = 0.5, changingServer = 0.05, entering = 0.1;  // s
constexpr int combatRules = 122;
constexpr std::string_view knownAtOnce[] = {"actionStatus", "movementWindow"};  // by the module itself
}  // namespace

PracticeAddition::PracticeAddition(PracticeSession& server) : server(server), world(server.world) {}

// Built at the first call, so the PartOfVillage objects of other source files can register here in
// whatever order static initialization reaches them.
std::vector<void (*)(PracticeSession&)>& PracticeSession::Parts() {
  static std::vector<void (*)(PracticeSession&)> parts;
  return parts;
}

// richly is declared before first and so is set while the parameter still has its text; the other
// way round it would look at a string already moved from.
PracticeSession::PracticeSession(const Clock& clock, std::string first)
    : world(clock), richly(!first.empty()), first(std::move(first)), office(clock), entry(clock) {
  if (clock.Live()) nextCharacter = std::chrono::system_clock::to_time_t(clock.UtcNow());
  AddEntry();
  AddDocuments();
  for (const auto& add : Parts()) add(*this);
}

ModuleResult PracticeSession::Answer(std::string_view operation, std::span<const ModuleArgument> arguments) {
  office.LetHappen();
  entry.LetHappen();
  world.LetLive();
  // Asked only now, because a step that entry has just carried out may have brought the character
  // into the world.
  if (InWorld())
    for (const auto& addition : additions) addition->LetLive();
  // Having no arguments is what marks a document: an unknown one gets a handler that stays for
  // later requests, while an unknown request with arguments is refused.
  if (!Knows(operation) && arguments.empty()) On(std::string(operation), [] { return std::string("{}"); });
  if (!Knows(operation)) Refuse(std::string(operation));
  ModuleResult answer = LocalModule::Answer(operation, arguments);
  auto* document = std::get_if<std::string>(&answer);
  const bool ofServer =
      arguments.empty() && std::ranges::find(knownAtOnce, operation) == std::end(knownAtOnce);
  return document && ofServer ? Late(operation, std::move(*document)) : std::move(answer);
}

// The front of the queue is what the client knows, and gives way when the next text is `lateness`
// old. With 2 s and texts of 10 and 11, the one of 10 is still answered at 12, that of 11 from 13
// on. The first text is told at once, as there is none before it; with infinite lateness it is the
// only one kept.
std::string PracticeSession::Late(std::string_view document, std::string text) {
  if (lateness == 0) {
    underWay.clear();
    return text;
  }
  auto& sent = underWay[std::string(document)];
  if (sent.empty() || std::isfinite(lateness)) sent.push_back({world.Now(), std::move(text)});
  while (sent.size() > 1 && sent[1].time + lateness <= world.Now()) sent.pop_front();
  return document == "tick" && Playing() ? WithWantedTarget(sent.front().text) : sent.front().text;
}

// The module itself knows whom it has asked for.
std::string PracticeSession::WithWantedTarget(const std::string& text) const {
  auto state = ReadRecord<QzWorldSnapshot>(text);
  if (state->targetVid == world.Targeted()) return text;
  // Only the pending target is new; targetVid stays as late as the rest of the snapshot.
  state->pendingTargetVid = world.Targeted();
  return WriteRecord(*state);
}

void PracticeSession::AddEntry() {
  On("check", [this] {
    GoTo("connecting");
    entry.After(connecting, [this] { GoTo("checked"); });
    // True means only that the request was taken; how it went is read later from the stage in
    // tick.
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
  On("worldPrepared", [this] {
    if (stage != "world-loading") return;
    world.hero.Open();
    GoTo("playing");
  });
  On("systemAction", [this](std::string_view name, std::span<const int32_t> arguments) {
    // Emptied first, so that actionStatus afterwards has a reason only if this action called Deny.
    refusal.clear();
    const auto action = actions.find(name);
    return action != actions.end() && action->second(arguments);
  });
  // The village is the same on all channels.
  OnAction("login_channel239", [](auto arguments) { return arguments.size() == 1; });
  OnAction("pc_skill_rules",
           [](auto arguments) { return arguments.size() == 1 && arguments[0] == combatRules; });
  OnAction("character_select", [this](auto) { return Playing() && LeaveWorld(); });
}

void PracticeSession::AddDocuments() {
  On("tick", [this] { return State(); });
  On("systems", [this] { return Systems(); });
  On("skills", [this] { return Skills(); });
  On("actionStatus", [this] { return refusal; });
}

void PracticeSession::OnWorldAction(std::string name, Action action) {
  // An action meant for another epoch is dropped without a reason. The epoch is cut off before the
  // action counts its arguments.
  OnAction(std::move(name), [this, action = std::move(action)](std::span<const int32_t> arguments) {
    return Playing() && !arguments.empty() && arguments[0] == LowBits(world.hero.Epoch()) &&
           action(arguments.subspan(1));
  });
}

bool PracticeSession::Deny(std::string why) {
  refusal = std::move(why);
  return false;
}

void PracticeSession::GoTo(std::string newStage, std::string newMessage) {
  stage = std::move(newStage);
  message = std::move(newMessage);
}

bool PracticeSession::Login(Bytes name, Bytes password) {
  Disconnect();
  PracticeAccount& wanted =
      accounts.try_emplace(std::string(name.begin(), name.end()), office, nextCharacter, password, first)
          .first->second;
  GoTo("connecting");
  // The password is only a view of the request's bytes, so it is checked now and the result kept.
  // The reference to the account holds, because a map doesn't move its elements when others are
  // added.
  entry.After(connecting, [this, &wanted, opens = wanted.Opens(password)] {
    if (!opens)
      return GoTo("error", "[LC;Hibás felhasználónév vagy jelszó.;Wrong account name or password.]");
    account = &wanted;
    GoTo("select");
  });
  return true;
}

void PracticeSession::Disconnect() {
  // Leaving comes first, while account and character are still set; clearing entry then keeps a
  // waiting step from changing the stage after idle.
  LeaveWorld();
  entry.Clear();
  account = nullptr;
  underWay.clear();
  GoTo("idle");
}

bool PracticeSession::Select(int slot) {
  if (stage != "select") return false;
  character = account->Find(slot);
  if (!character) return false;
  // Leaving select at once refuses a second choice, and also creating and deleting, while
  // `character` points into the account.
  GoTo("connecting-game");
  entry.After(changingServer, [this] { GoTo("entering-game"); });
  // Both delays count from the choice: the world is entered 0.1 s after it, not 0.1 s after
  // entering-game.
  entry.After(entering, [this] { EnterWorld(); });
  return true;
}

void PracticeSession::EnterWorld() {
  // The memories must be set before the additions enter, since OfCharacter and OfAccount read
  // them. The stage changes last, so Playing is still false in their Enter.
  accountMemory = &account->memory;
  characterMemory = &account->MemoryOf(*character);
  world.Enter(*character);
  for (const auto& addition : additions) addition->Enter();
  OpenWorld();
}

void PracticeSession::Travel(Vec2 place) {
  world.Travel(place);
  OpenWorld();
}

void PracticeSession::OpenWorld() {
  // Late texts about the old world are dropped, but tick keeps its queue, so the new stage reaches
  // the client as late as anything else.
  std::erase_if(underWay, [](const auto& document) { return document.first != "tick"; });
  GoTo("world-loading");
}

// Back to the choice of characters.
bool PracticeSession::LeaveWorld() {
  if (!InWorld()) return false;
  for (const auto& addition : additions) addition->Leave();
  world.Leave(*character);
  GoTo("select");
  return true;
}

std::string PracticeSession::State() const {
  QzWorldSnapshot state;
  if (account) account->Describe(state);
  if (InWorld()) {
    world.Describe(state);
    for (const auto& addition : additions) addition->DescribeState(state);
  }
  // "creating" is told to the client only; the stage itself stays select, which creating and
  // deleting need.
  state.stage = stage == "select" && state.selection233.creating ? "creating" : stage;
  if (stage != "select") state.message = message;
  return WriteRecord(state);
}

std::string PracticeSession::Systems() const {
  QzSystems systems;
  systems.worldEpoch = world.hero.Epoch();
  systems.community226.emplace();
  systems.social224.emplace();
  if (InWorld()) {
    world.Describe(systems);
    for (const auto& addition : additions) addition->DescribeSystems(systems);
  }
  return WriteRecord(systems);
}

std::string PracticeSession::Skills() const {
  QzSkills skills;
  skills.worldEpoch = world.hero.Epoch();
  skills.ready = Playing();
  if (InWorld()) {
    const QzActorSnapshot& player = world.hero.Actor();
    skills.actionX = static_cast<int>(player.x);
    skills.actionY = static_cast<int>(player.y);
    skills.actionAngle = player.angle;
    world.Describe(skills);
    for (const auto& addition : additions) addition->DescribeSkills(skills);
  }
  return WriteRecord(skills);
}
