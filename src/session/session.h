#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/modules/modules.h"
#include "engine/scene/component.h"
#include "session/movement_documents.h"
#include "session/world_document.h"

// Actions carry the world's epoch, an actor and the like as the low 32 bits of their number.
inline int32_t LowBits(int64_t number) { return static_cast<int32_t>(number); }

// The way to the game server. While a session lasts it reads the state of the game many times a second; every
// request of the client is one of its operations. A request is true once the session module has taken it;
// what becomes of it is told by a later document.
//
// What can be checked without the server is checked here, and a request that fails is not sent. Texts for the
// server are in Windows-1250.
class QzMorvSessionBridge : public Component {
 public:
  using Bytes = std::span<const uint8_t>;

  // The newest accepted document, or one in the stage "error" that was made here; none without a session.
  // A new one has another sequence number. Whoever adopts it may note in it what the player has just done.
  const std::shared_ptr<QzWorldSnapshot>& WorldSnapshot() const { return worldSnapshot; }
  uint64_t SnapshotSequence() const { return snapshotSequence; }
  int64_t SnapshotParseCount() const { return snapshotParseCount; }  // also of those that were refused
  const std::string& LastError() const { return lastError; }         // for the player; empty when none
  bool SessionStarted() const { return sessionStarted; }

  // The session
  bool LoginRaw(Bytes account, std::span<uint8_t> password, Bytes deviceToken);  // wipes the password
  bool CheckTestConnection();  // without an account; the outcome is a stage
  void Disconnect();
  bool TryAcceptWorldSnapshot(const std::string& text);
  void MarkWorldPrepared();

  // Before and around the world
  bool SelectLoginChannel239(int channel);  // needs no session, nor does the next one
  bool SetLanguage(int language);           // 1 Hungarian, 2 English
  bool SelectCharacter(int slot);
  bool SelectCharacter(int slot, int64_t expectedId);
  bool DeleteCharacter(int slot, int64_t id, std::span<uint8_t> code);  // wipes the code
  bool CreateStarter(int slot, int race, Bytes name, int mount, int body, int hair);

  // In the world
  bool SystemAction(std::string_view action, const std::vector<int32_t>& arguments = {});
  static bool ActionArgumentsAllowed(std::string_view action, size_t count);
  bool Target(int64_t vid);  // 0: none
  bool Restart();
  bool UseSkill(int skill);
  bool UseItemChecked(int revision, int window, int cell, int64_t vnum);
  bool MoveItem(int revision, int from, int to, int64_t vnum, int64_t count);
  bool BuyShop(int shopRevision, int position);
  bool BuyShopBulk(int shopRevision, int inventoryRevision, int position, int count);
  bool SellShop(int shopRevision, int inventoryRevision, int cell, int64_t vnum, int64_t count);
  bool CloseShop();
  bool OfflineManage(int revision, int inventoryRevision, std::string_view action, Bytes title,
                     const std::vector<int32_t>& arguments);
  bool OfflineShopAction(int revision, std::string_view action, int owner);
  bool PerformEmotion(int emotion, int targetVid);
  bool SendChatRaw(int type, Bytes text);
  bool WhisperRaw(Bytes receiver, Bytes text);
  bool PartyAction(int revision, std::string_view action, int targetVid);
  bool OpenQuest(int revision, int index);
  bool QuestAnswer(int serial, int answer);
  bool QuestInput(int serial, Bytes text);

  // Only ever valid ones. Centimetres and degrees.
  std::optional<QzMoveReceipt> MoveChecked(int x, int y, float angle, bool moving);
  std::optional<QzMovementWindow> ReadMovementWindow();

  // The panels' documents; empty when there is none: ReadRecord<QzInventory>(bridge.ReadInventory()).
  std::string ReadInventory() { return ReadNative("inventory"); }
  std::string ReadSkills() { return ReadNative("skills"); }
  std::string ReadShop() { return ReadNative("shop"); }
  std::string ReadQuickSlots() { return ReadNative("quickSlots"); }
  std::string ReadParty() { return ReadNative("party"); }
  std::string ReadQuest() { return ReadNative("quest"); }
  std::string ReadSystems() { return ReadNative("systems"); }
  std::string ReadChat() { return ReadNative("chat"); }
  std::string ReadEmotions() { return ReadNative("emotions"); }
  std::string ReadLetters() { return ReadNative("letters"); }
  std::string ReadOfflineShop() { return ReadNative("offlineShop"); }
  // Not a document: why the last attack or cast was refused.
  std::string ReadActionStatus() { return ReadNative("actionStatus"); }

  void Update() override;
  void OnDestroy() override;

 private:
  Module& Native();
  template <class... Arguments>
  bool CallBoolean(std::string_view operation, const Arguments&... arguments);
  template <class... Arguments>
  bool Request(std::string_view operation, const Arguments&... arguments);  // CallBoolean within a session
  std::string ReadNative(std::string_view operation);
  void CaptureNativeFailure(std::string_view fallback);
  std::shared_ptr<QzWorldSnapshot> ReadSnapshot(const std::string& text);  // none: lastError says why
  void Accept(std::shared_ptr<QzWorldSnapshot> world);
  bool ReadStateNow();
  void EndNativeSession();

  float elapsed = 0;  // since the last poll, s
  std::shared_ptr<QzWorldSnapshot> worldSnapshot;
  uint64_t snapshotSequence = 0;
  int64_t snapshotParseCount = 0;
  std::string lastError;
  bool sessionStarted = false;
  bool waitingForWorld = false;  // the server does, for MarkWorldPrepared
  std::shared_ptr<Module> native;
};

// A text for the server, made by the text module, whose failure reaches the caller.
std::vector<uint8_t> Encode1250(const Modules& modules, std::string_view text);
// False: it has letters that the server doesn't know, which have become question marks.
bool EncodedWhole(std::string_view text, std::span<const uint8_t> encoded);
