/*
 * Connects the game with the native session module: it logs in, polls the world's state and sends
 * the player's requests. Update asks for a tick at intervals; its text is parsed, checked and
 * mended before Accept publishes it as the current snapshot. Requests check their arguments first
 * and go out only while a session is started. Most failures come back as false or nothing, with
 * the reason in lastError where one was noted. An accepted snapshot overwrites lastError, so a
 * message meant for the player has to be set after the state is read.
 */
#include "session/session.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/at_exit.h"
#include "engine/device/secret.h"
#include "engine/engine.h"
#include "engine/text/utf8.h"
#include "session/character_policy.h"
#include "session/inventory_slots.h"
#include "session/login_policy.h"
#include "session/read_panel.h"
#include "session/season_policy.h"
#include "session/snapshot_policy.h"

namespace {

constexpr const char* sessionModule = "hu.skelna.mobile.ClientNative";
constexpr const char* textModule = "hu.skelna.mobile.MorvAssetsNative";

constexpr float tickInterval = 0.04f;  // s
constexpr int combatRules = 122;       // that this client fights by; the server has to know them
constexpr int loginChannels = 5;

// Lengths of texts count UTF-16 units, those of encoded ones bytes.
constexpr size_t longestState = 8 << 20, longestMovement = 1024;
constexpr size_t mostActors = 4096;
constexpr size_t longestAction = 32, usualArguments = 4;
constexpr size_t longestLine = 512, longestPlayerName = 24, longestShopTitle = 32, mostShopArguments = 1501;
// The bulk limit equals QzInventorySlots::StackMaximum.
constexpr int shopPositions = 120, largestBulk = 200000;

constexpr const char* bridgeFailure = "Android-híd hiba: ";

// The actions that take more arguments than the others do.
constexpr struct {
  // The counts are exact, not upper limits. An action with two of them has two entries, as
  // mall_password_v163 does.
  std::string_view action;
  size_t count;
} longActions[] = {{"melee_root", 5},          {"quick_use", 5},       {"mall_password_v163", 5},
                   {"mall_password_v163", 6},  {"item_bulk_v149", 6},  {"quick_bind", 7},
                   {"skill_terrain_v122", 8},  {"item_apply_v149", 8}, {"item_move_v150", 8},
                   {"weapon_roll_v159", 8},    {"mall_take_v163", 8},  {"social_name224", 9},
                   {"switchbot_plan_v160", 18}};

bool IsItemNumber(int64_t value) { return value >= 1 && value <= UINT32_MAX; }  // or a count, or an id
bool IsSlot(int slot) { return slot >= 0 && slot < characterSlots; }
bool HasLength(std::span<const uint8_t> bytes, size_t most) { return !bytes.empty() && bytes.size() <= most; }

// Before "playing" there may be no main actor. From then on it needs an id and a plausible
// position, or the whole snapshot is refused.
bool IsAcceptable(const QzWorldSnapshot& world) {
  if (world.testOnly || !QzSnapshotPolicy::Stage(world.stage) || world.actors.size() > mostActors)
    return false;
  return world.stage != "playing" ||
         (world.main && world.main->id > 0 && QzSnapshotPolicy::Position(world.main->x, world.main->y));
}

// Works on the snapshot while nobody else holds it. The main actor is stored apart from the
// others, so both have to be mended.
void Mend(QzWorldSnapshot& world) {
  const auto mend = [](QzActorSnapshot& actor) {
    // A facing that isn't finite would blind the player, or hide another one.
    if (!std::isfinite(actor.angle)) actor.angle = 0;
    DecodeSeasonParts259(actor);
  };
  if (world.main) mend(*world.main);
  std::ranges::for_each(world.actors, mend);
}

// A damaged or unlikely answer only means that there is none.
template <class Document>
std::optional<Document> ReadMovement(const std::string& text) {
  // The length is checked before parsing, so an oversized answer costs no work.
  if (IsLonger(text, longestMovement)) return std::nullopt;
  try {
    auto document = ReadRecord<Document>(text);
    return document && document->Valid() ? document : std::nullopt;
  } catch (const FormatError&) {
    // Only damaged text is swallowed here, and lastError stays as it was. Other exceptions reach
    // the callers, which note them as failures of the bridge.
    return std::nullopt;
  }
}

}  // namespace

// Calls

Module& QzMorvSessionBridge::Native() {
  // Looked up at the first call and kept until OnDestroy lets it go.
  if (!native) native = GetEngine().modules.Find(sessionModule);
  return *native;
}

template <class... Arguments>
bool QzMorvSessionBridge::CallBoolean(std::string_view operation, const Arguments&... arguments) {
  // Works without a session too, which the language and the login channel need. When the module
  // merely answers false, lastError keeps its former text; only an exception changes it.
  try {
    return Native().Call<bool>(operation, arguments...);
  } catch (const std::exception& failure) {
    lastError = bridgeFailure + KindOf(failure);
    return false;
  }
}

template <class... Arguments>
bool QzMorvSessionBridge::Request(std::string_view operation, const Arguments&... arguments) {
  // Without a session the module isn't called and lastError isn't touched.
  return sessionStarted && CallBoolean(operation, arguments...);
}

// An empty text can mean no session, nothing new or a failed call. Update treats them alike and
// waits for the next tick.
std::string QzMorvSessionBridge::ReadNative(std::string_view operation) {
  if (!sessionStarted) return {};
  try {
    return Native().Call<std::string>(operation);
  } catch (const std::exception& failure) {
    lastError = bridgeFailure + KindOf(failure);
    return {};
  }
}

// The session

void QzMorvSessionBridge::Update() {
  if (!sessionStarted) return;
  const auto delta = static_cast<float>(GetEngine().clock.Delta());
  if (!QzMobilePollClock::Due(elapsed, delta, tickInterval)) return;
  const std::string text = ReadNative("tick");
  // Only a text that came but was refused ends the session. A call that threw gives an empty text
  // and is tried again.
  if (text.empty() || TryAcceptWorldSnapshot(text)) return;

  // Goes first, because it drops the snapshot and would take the error state below with it. It
  // leaves lastError alone, so the reason can still be copied.
  Disconnect();
  worldSnapshot = std::make_shared<QzWorldSnapshot>();
  worldSnapshot->stage = "error";
  worldSnapshot->message = lastError;
  // The error state doesn't pass through Accept, so it is counted here.
  ++snapshotSequence;
}

void QzMorvSessionBridge::OnDestroy() {
  Disconnect();
  native.reset();
}

bool QzMorvSessionBridge::TryAcceptWorldSnapshot(const std::string& text) {
  auto world = ReadSnapshot(text);
  if (!world) return false;
  // Reached only by a text that passed all checks. After a refused one the former snapshot is
  // still in place.
  Accept(std::move(world));
  return true;
}

std::shared_ptr<QzWorldSnapshot> QzMorvSessionBridge::ReadSnapshot(const std::string& text) {
  if (text.empty() || IsLonger(text, longestState)) {
    lastError = "Hiányos vagy túl nagy világállapot.";
    return nullptr;
  }
  // Counts attempts, failed ones included, but not texts refused for their length.
  ++snapshotParseCount;
  std::optional<QzWorldSnapshot> world;
  try {
    world = ReadDocument<QzWorldSnapshot>(text);
  } catch (const std::exception& failure) {
    lastError = "Állapotfeldolgozási hiba: " + KindOf(failure);
    return nullptr;
  }
  if (!world || !IsAcceptable(*world)) {
    lastError = "Érvénytelen Halvanor-állapot. A kapcsolat biztonságosan leállt.";
    return nullptr;
  }
  // After the check, as a bad facing is no reason to refuse the state, while a bad position of the
  // main actor is.
  Mend(*world);
  return std::make_shared<QzWorldSnapshot>(std::move(*world));
}

void QzMorvSessionBridge::Accept(std::shared_ptr<QzWorldSnapshot> world) {
  worldSnapshot = std::move(world);
  ++snapshotSequence;
  // Any state but "error" clears the last message, even one that an unrelated request has just
  // left.
  lastError = worldSnapshot->stage == "error" ? worldSnapshot->message : "";
  // Follows the stage, so it stays set until a snapshot with another stage is accepted.
  waitingForWorld = worldSnapshot->stage == "world-loading";
}

bool QzMorvSessionBridge::LoginRaw(Bytes account, std::span<uint8_t> password, Bytes deviceToken) {
  // Wipes the caller's buffer on every way out, also when the data are refused before sending.
  // Another attempt needs the password filled in again.
  const AtExit wiped([&] { WipeMemory(password.data(), password.size()); });
  if (const auto problem = QzMorvLoginPolicy::Validate(account, password, deviceToken); !problem.empty()) {
    lastError = problem;
    return false;
  }
  try {
    if (!Native().Call<bool>("login", account, password, deviceToken)) {
      CaptureNativeFailure("A Halvanor-kapcsolat nem indítható. Ellenőrizd az internetkapcsolatot.");
      return false;
    }
  } catch (const std::exception& failure) {
    lastError = bridgeFailure + KindOf(failure);
    return false;
  }
  // Has to be set before the rules are sent, since SystemAction goes through Request, which
  // refuses without a session.
  sessionStarted = true;
  if (!SystemAction("pc_skill_rules", {combatRules})) {
    // Ends the session but, unlike Disconnect, keeps the snapshot. The message comes afterwards
    // and replaces whatever the failed request left.
    EndNativeSession();
    lastError = "A kliens harci modulja nem egyezik a verzióval. Frissítsd a tesztklienst.";
    return false;
  }
  lastError.clear();
  // A whole interval counts as elapsed, so that the first tick needn't wait for one.
  elapsed = tickInterval;
  return true;
}

bool QzMorvSessionBridge::CheckTestConnection() {
  // A running session isn't disturbed, and lastError doesn't tell that this was the reason.
  if (sessionStarted) return false;
  lastError.clear();
  try {
    // A successful check leaves a started session behind: Update polls it, and it lasts until it
    // is disconnected.
    sessionStarted = Native().Call<bool>("check");
  } catch (const std::exception& failure) {
    lastError = "Kapcsolatpróba-hiba: " + KindOf(failure);
    return false;
  }
  waitingForWorld = false;
  elapsed = tickInterval;
  if (!sessionStarted)
    CaptureNativeFailure("A Halvanor szervere nem érhető el. Ellenőrizd az internetkapcsolatot.");
  return sessionStarted;
}

// The module may know better than the fallback why it refused. Whatever else it tells is from before.
void QzMorvSessionBridge::CaptureNativeFailure(std::string_view fallback) {
  // Set first, so that it stands when the module has nothing to tell or the call throws.
  lastError = fallback;
  try {
    // Called directly, because ReadNative gives nothing without a started session, and here none
    // has started.
    const std::string text = Native().Call<std::string>("tick");
    auto world = text.empty() ? nullptr : ReadSnapshot(text);
    if (!world || world->stage != "error") return;
    Accept(std::move(world));
    // Accept has copied the state's message, which may be empty. The player should still read
    // something.
    if (lastError.empty()) lastError = fallback;
  } catch (const std::exception&) {
  }
}

// Forgets the world as well, while EndNativeSession only ends the connection. Calling it without a
// session still clears the snapshot.
void QzMorvSessionBridge::Disconnect() {
  EndNativeSession();
  waitingForWorld = false;
  worldSnapshot.reset();
}

void QzMorvSessionBridge::EndNativeSession() {
  // The flag falls before the call. A second call does nothing, and an exception from the module
  // can't leave the session marked as started.
  if (!std::exchange(sessionStarted, false)) return;
  try {
    Native().Call("disconnect");
  } catch (const std::exception&) {  // it is over all the same
  }
}

void QzMorvSessionBridge::MarkWorldPrepared() {
  // Does nothing unless the last accepted state was "world-loading". The flag isn't cleared here,
  // so until the next state arrives a repeated call reaches the module again.
  if (!sessionStarted || !waitingForWorld) return;
  try {
    Native().Call("worldPrepared");
  } catch (const std::exception& failure) {
    lastError = "Pályabetöltési hiba: " + KindOf(failure);
  }
}

// Before and around the world

bool QzMorvSessionBridge::SelectLoginChannel239(int channel) {
  // Sent by CallBoolean and not by SystemAction, which would refuse it before the login has
  // started a session.
  return channel >= 1 && channel <= loginChannels &&
         CallBoolean("systemAction", "login_channel239", std::vector<int32_t>{channel});
}

bool QzMorvSessionBridge::SetLanguage(int language) {
  return (language == 1 || language == 2) && CallBoolean("language", language);
}

bool QzMorvSessionBridge::SelectCharacter(int slot) {
  // Stays 0 when there is no snapshot or the slot isn't listed, and the other overload refuses
  // that.
  int64_t id = 0;
  if (worldSnapshot)
    for (const QzCharacterSlot& character : worldSnapshot->characters)
      if (character.slot == slot) id = character.id;
  return SelectCharacter(slot, id);
}

bool QzMorvSessionBridge::SelectCharacter(int slot, int64_t expectedId) {
  if (expectedId <= 0 || !IsSlot(slot) || !sessionStarted) return false;
  // The player chose from a list that may be old by now, so the newest state is fetched before
  // slot and id are compared.
  if (!ReadStateNow()) return false;
  if (QzSelection233::Match(worldSnapshot.get(), slot, expectedId)) {
    if (CallBoolean("select", slot)) return true;
    // The state may tell why the entry was refused. It is read before lastError is set, because
    // accepting a snapshot overwrites it.
    ReadStateNow();
    const bool told = worldSnapshot && !worldSnapshot->message.empty();
    lastError = told ? worldSnapshot->message : "A belépési kérés nem küldhető el.";
  } else if (worldSnapshot && worldSnapshot->stage == "error") {
    lastError = worldSnapshot->message;
  } else if (QzSelection233::Ready(worldSnapshot.get())) {
    // The list is settled but doesn't hold this id in this slot, so waiting wouldn't help.
    lastError = "A karakterlista megváltozott. Válaszd ki újra a karakteredet.";
  } else {
    lastError = QzSelection233::Waiting(worldSnapshot.get(), false);
  }
  return false;
}

// False when the state can't be read. When there is nothing new, what is known is still right.
bool QzMorvSessionBridge::ReadStateNow() {
  try {
    const std::string text = Native().Call<std::string>("tick");
    // TryAcceptWorldSnapshot fails on an empty text, so that case has to be sorted out before it.
    return text.empty() || TryAcceptWorldSnapshot(text);
  } catch (const std::exception& failure) {
    lastError = bridgeFailure + KindOf(failure);
    return false;
  }
}

bool QzMorvSessionBridge::DeleteCharacter(int slot, int64_t id, std::span<uint8_t> code) {
  // The code is gone from the caller's buffer afterwards, even when a check below fails and
  // nothing is sent.
  const AtExit wiped([&] { WipeMemory(code.data(), code.size()); });
  return IsItemNumber(id) && IsSlot(slot) && QzCharacterDeletion::ValidCode(code) &&
         Request("deleteCharacter", slot, id, code);
}

bool QzMorvSessionBridge::CreateStarter(int slot, int race, Bytes name, int mount, int body, int hair) {
  // The name is checked as encoded bytes, so it has to be in Windows-1250 already.
  return race >= 0 && race < characterRaces && IsSlot(slot) && ValidCharacterName(name) &&
         QzStarterChoices::Valid(mount, body, hair) &&
         Request("createStarter", slot, race, name, mount, body, hair);
}

// In the world

bool QzMorvSessionBridge::ActionArgumentsAllowed(std::string_view action, size_t count) {
  // Up to four arguments pass for any action, known here or not. With five, quick_use passes; with
  // six it doesn't, as its entry says exactly five.
  return count <= usualArguments || std::ranges::any_of(longActions, [&](const auto& allowed) {
           return allowed.action == action && allowed.count == count;
         });
}

bool QzMorvSessionBridge::SystemAction(std::string_view action, const std::vector<int32_t>& arguments) {
  return !action.empty() && !IsLonger(action, longestAction) &&
         ActionArgumentsAllowed(action, arguments.size()) && Request("systemAction", action, arguments);
}

bool QzMorvSessionBridge::Target(int64_t vid) {
  // 0 is let through. The range is checked before LowBits, since a greater number would lose its
  // upper bits and could mean another target.
  return vid >= 0 && vid <= UINT32_MAX && Request("target", LowBits(vid));
}

bool QzMorvSessionBridge::Restart() { return Request("restart"); }

bool QzMorvSessionBridge::UseSkill(int skill) { return skill > 0 && Request("useSkill", skill); }

bool QzMorvSessionBridge::UseItemChecked(int revision, int window, int cell, int64_t vnum) {
  // The revision goes along with the cell and the vnum, so that the request says which state of
  // the inventory it was made from.
  return vnum > 0 && revision >= 0 && window >= 0 && cell >= 0 &&
         Request("useItemChecked", revision, window, cell, vnum);
}

bool QzMorvSessionBridge::MoveItem(int revision, int from, int to, int64_t vnum, int64_t count) {
  // SameBag also refuses cells that are in no bag, so worn items can't be moved this way, nor can
  // anything change its bag.
  return revision >= 0 && IsItemNumber(vnum) && IsItemNumber(count) && from != to &&
         QzInventorySlots::SameBag(from, to) && Request("moveItem", revision, from, to, vnum, count);
}

bool QzMorvSessionBridge::BuyShop(int shopRevision, int position) {
  return shopRevision >= 0 && position >= 0 && position < shopPositions &&
         Request("buyShop", shopRevision, position);
}

bool QzMorvSessionBridge::BuyShopBulk(int shopRevision, int inventoryRevision, int position, int count) {
  return position >= 0 && count >= 1 && count <= largestBulk &&
         Request("buyShopBulk", shopRevision, inventoryRevision, position, count);
}

bool QzMorvSessionBridge::SellShop(int shopRevision, int inventoryRevision, int cell, int64_t vnum,
                                   int64_t count) {
  // Only bag 0, the main one, can be sold from: cells 0 to 224.
  return shopRevision >= 0 && inventoryRevision >= 0 && QzInventorySlots::BagOf(cell) == 0 &&
         IsItemNumber(vnum) && IsItemNumber(count) &&
         Request("sellShop", shopRevision, inventoryRevision, cell, vnum, count);
}

bool QzMorvSessionBridge::CloseShop() { return Request("closeShop"); }

bool QzMorvSessionBridge::OfflineManage(int revision, int inventoryRevision, std::string_view action,
                                        Bytes title, const std::vector<int32_t>& arguments) {
  // An empty title passes, as not each of these actions needs to carry one.
  return revision >= 0 && inventoryRevision >= 0 && title.size() <= longestShopTitle &&
         arguments.size() <= mostShopArguments &&
         Request("offlineManage", revision, inventoryRevision, action, title, arguments);
}

bool QzMorvSessionBridge::OfflineShopAction(int revision, std::string_view action, int owner) {
  // A closed list: another action has to be added here before it can be sent.
  const bool known = action == "list" || action == "open" || action == "close" || action == "click";
  return revision >= 0 && known && Request("offlineShopAction", revision, action, owner);
}

bool QzMorvSessionBridge::PerformEmotion(int emotion, int targetVid) {
  // A target of 0 passes, for emotions that need nobody.
  return emotion > 0 && targetVid >= 0 && Request("performEmotion", emotion, targetVid);
}

bool QzMorvSessionBridge::SendChatRaw(int type, Bytes text) {
  // The limit holds for the encoded bytes. Empty lines aren't sent.
  return type >= 0 && HasLength(text, longestLine) && Request("sendChat", type, text);
}

bool QzMorvSessionBridge::WhisperRaw(Bytes receiver, Bytes text) {
  return HasLength(receiver, longestPlayerName) && HasLength(text, longestLine) &&
         Request("whisper", receiver, text);
}

bool QzMorvSessionBridge::PartyAction(int revision, std::string_view action, int targetVid) {
  return revision >= 0 && !action.empty() && Request("partyAction", revision, action, targetVid);
}

bool QzMorvSessionBridge::OpenQuest(int revision, int index) { return Request("openQuest", revision, index); }

bool QzMorvSessionBridge::QuestAnswer(int serial, int answer) {
  return serial >= 0 && answer >= 0 && Request("questAnswer", serial, answer);
}

bool QzMorvSessionBridge::QuestInput(int serial, Bytes text) {
  // Unlike a chat line, the text may be empty.
  return serial >= 0 && Request("questInput", serial, text);
}

// Movement

std::optional<QzMoveReceipt> QzMorvSessionBridge::MoveChecked(int x, int y, float angle, bool moving) {
  // Nothing is returned without a session, after a failed call and for an invalid answer. In the
  // last case the module has already been called, so it doesn't prove that the move wasn't taken.
  if (!sessionStarted) return std::nullopt;
  try {
    return ReadMovement<QzMoveReceipt>(Native().Call<std::string>("moveChecked", x, y, angle, moving));
  } catch (const std::exception& failure) {
    lastError = "Mozgáshíd hiba: " + KindOf(failure);
    return std::nullopt;
  }
}

std::optional<QzMovementWindow> QzMorvSessionBridge::ReadMovementWindow() {
  if (!sessionStarted) return std::nullopt;
  try {
    // An invalid window is given as none, so a caller never sees a radius or a position that
    // failed the checks.
    return ReadMovement<QzMovementWindow>(Native().Call<std::string>("movementWindow"));
  } catch (const std::exception& failure) {
    lastError = "Mozgásidőzítés hiba: " + KindOf(failure);
    return std::nullopt;
  }
}

// Exceptions aren't caught here, unlike in the bridge's calls; they reach whoever wants the text
// encoded.
std::vector<uint8_t> Encode1250(const Modules& modules, std::string_view text) {
  return modules.Find(textModule)->Call<std::vector<uint8_t>>("encode1250", text);
}

bool EncodedWhole(std::string_view text, std::span<const uint8_t> encoded) {
  return std::ranges::count(encoded, '?') == std::ranges::count(text, '?');
}
