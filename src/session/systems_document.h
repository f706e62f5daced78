#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/json/json_type.h"
#include "session/inventory_document.h"
#include "session/told_id.h"

// The state of all systems around the world itself. Each feature reads its own part.
//
// `revision` changes with a part's state, and requests carry the one that they were made from. A serial grows
// with each event or each time that the server wants a panel open.

// Winter season

struct QzSeasonReceipt259 {
  int day = 0;
  int vnum = 0;
};

struct QzSeasonRide259 {
  ToldId token = 0;
  ToldId pilot = 0, passenger = 0;
  float elapsed = 0;  // ms
  float x = 0, y = 0;
  float heading = 0;
  float rx = 0, ry = 0;  // how far the loop swings forward and sideways, in centimetres
};

struct QzSeasonState259 {
  int revision = 0;
  int day = 0;   // the door on offer, 1..24; 0 while the calendar is closed
  int mask = 0;  // bit d - 1: door d was opened
  int status = 0;
  int quest = 0;  // goes back when a door is tried; 0: none may be
  int socks = 0;  // the workshop's currency
  int shopSerial = 0, resultSerial = 0;
  int result = 0;  // 1 a gift, 2 not enough socks, 3 no space, else a failure
  int reward = 0;
  int tier = 0;
  bool shop = false;
  std::vector<QzSeasonReceipt259> receipts;
  std::vector<QzSeasonRide259> rides;
};

// VIP account and archive

struct QzAccount267 {
  int64_t revision = 0;
  ToldId archiveToken = 0;  // goes back with a purchase
  bool vipKnown = false, vipActive = false, vipPending = false;
  bool archiveKnown = false, archivePending = false;
  int vipResult = 0;
  int price = 0, normalPrice = 0;
  int archiveNpc = 0;
  int archiveOpenSerial = 0;
  int archiveBalance = 0;
  int archiveResult = 0;
};

// Guide and support

struct QzGuideState267 {
  bool ready = false;
  uint32_t revision = 0;
};

struct QzSupportSnapshot272 {
  uint32_t serial = 0;
  std::string token;  // a proof for the support desk; never log or store it
};

// Progression

struct QzReward273 {
  uint32_t serial = 0;
  int vnum = 0;
  int count = 0;
  int previous = 0;  // the item that was replaced
  int kind = 0;      // 1 and 2 a reward, 3 a change of equipment
};

struct QzProgress273 {
  bool ready = false;
  bool pending = false;
  bool offer = false;  // ask whether to pick up automatically
  uint32_t revision = 0, quest = 0, ownDrops = 0;
  int stage = 0;  // 1..9
  int current = 0, target = 0;
  int vnum = 0;
  int pickup = 0;  // 0 not answered, 1 yes, 2 not now
  std::vector<QzReward273> receipts;
};

// Affects and automatic pickup

struct QzAffectCancel241 {
  int type = 0, apply = 0;
  ToldId worldEpoch = 0;
  int serial = 0;
  std::string status;  // "denied", "timeout", or not answered yet
};

struct QzPickupServer200 {
  bool settingsKnown = false;
  bool plusEnabled = false;  // the larger range
  int radius = 0;            // in centimetres
  int batch = 0, intervalMs = 0, retryMs = 0, revision = 0;
};

// Friends, guild and staff

struct QzFriend224 {
  std::string name;
  ToldId key = 0;
  int level = 0, grade = 0, channel = 0;
  bool online = false, mobile = false;
};

struct QzFriendInvite224 {
  std::string name;
  ToldId key = 0;
  int serial = 0;
  int remainingMs = 0;
};

struct QzFriends224 {
  int revision = 0;
  bool ready = false;
  bool canSend = false;
  bool friendsObserved = false, blocksObserved = false;
  std::string lastAction;
  std::vector<QzFriend224> friends, blocked;
  std::vector<QzFriendInvite224> invites;
};

struct QzCommunity226 {
  int revision = 0;
  int guildId = 0;  // 0 when none, or not reported yet
  bool guildObserved = false, supportObserved = false;
  bool pending = false, failed = false, stale = false, canRefresh = false;  // of the list of the staff
  std::vector<QzFriend224> guild, staff;
};

// Pets

struct QzPetOwned {
  int family = 0, vnum = 0, level = 0;
  int cell = 0;  // of its seal
  ToldId itemId = 0;
  int64_t price = 0, chest1Price = 0, chest2Price = 0;
};

struct QzPetChoice {
  int family = 0, vnum = 0, race = 0;
  bool pvp = false;
};

struct QzPetMorv {
  int schema = 0;
  int limit = 0;  // the highest level
  int pointVnum = 0, coinVnum = 0;
  int64_t points = 0, coins = 0, chest1 = 0, chest2 = 0;
  bool ready = false, pending = false, chestPayments = false, resultOk = false;
  std::string resultCode;
  std::vector<QzPetOwned> owned;
  std::vector<QzPetChoice> choices;
};

// Trial

struct QzTrialSwap {
  int a = 0, b = 0;  // cups that change places
};

struct QzTrialReward {
  int card = 0, vnum = 0, count = 0, duration = 0;
  bool delivered = false;
};

struct QzTrialState {
  int revision = 0, openSerial = 0;
  int stage = 0;  // 0 idle, 1 quiz, 2 wheel, 3 die, 4 cups, 5 cards, 6 round over, 7 with the cards shown
  int earned = 0, tokens = 0;
  int question = 0, questionNumber = 0;
  int rolls = 0, die = 0, round = 0, initial = 0, mask = 0, mistakes = 0;
  bool ready = false, busy = false;
  double age = 0, wait = 0, left = 0;  // s
  std::vector<QzTrialSwap> swaps;
  std::vector<QzTrialReward> rewards;
};

// Refining and the cube

struct QzRefineMaterial {
  int64_t vnum = 0;
  int64_t count = 0;  // needed
  int64_t owned = 0;
  bool operator==(const QzRefineMaterial&) const = default;
};

struct QzRefineSnapshot {
  int revision = 0;
  int phase = 0;  // 0 none, 1 waiting, 2 an offer, 3 being verified, 4 not provable, 5 success, 6 failure,
                  // else expired
  int inventory = 0;  // revision that the offer was made for
  int cell = 0;
  int mode = 0;
  int probability = 0;  // in percent
  int64_t src = 0, result = 0;
  int64_t cost = 0;
  std::vector<QzRefineMaterial> materials;
  bool operator==(const QzRefineSnapshot&) const = default;
};

struct QzCubeRecipe {
  int index = 0;
  int reward = 0, count = 0;
  int copy = 0;     // above 0 when the old item's bonuses carry over
  int percent = 0;  // chance
  int64_t gold = 0;
  bool stack = false, affordable = false;
  std::string category;
  std::vector<QzRefineMaterial> materials;
};

struct QzCubeState {
  int revision = 0;
  int phase = 0;  // 1 waiting for the result, 2 uncertain, 3 arrived, else idle
  int npc = 0;
  int inventory = 0;  // revision that the list was made for
  int dragIndex = 0;  // the recipe to show; none from 8192 on
  bool open = false, ready = false;
  std::vector<QzCubeRecipe> rows;
};

// Treasury

struct QzTreasuryState {
  int revision = 0;
  int phase = 0;  // 1 reading the balance, 2 ready, 3 purchase sent, 4 uncertain, 5 confirmed, 6 refused
  int openSerial = 0;
  int npc = 0;
  int token = 0, vnum = 0, price = 0;
  int code = 0;  // why it was refused
  bool known = false;
  int64_t balance = 0;
  double age = 0;  // of the balance, s
};

// Journals

struct QzJournalRequest {
  int phase = 0;  // 0 idle, 1 being processed, 2 not confirmed, 3 confirmed
  int serial = 0;
  std::string action, domain, error;

  bool Blocked() const { return phase == 1 || phase == 2; }
};

struct QzJournalTask {
  int id = 0;
  int done = 0, total = 0;
};

struct QzJournalReward {
  int track = 0;  // 0 free, 1 premium; 2 and 3 are further ones of these
  int day = 0;    // 0..6
  int kind = 0;   // 0 an item, 1 dragon coins
  int count = 0;
  int64_t vnum = 0;

  bool operator==(const QzJournalReward&) const = default;
};

struct QzJournalGift {
  bool ready = false, valid = false, reading = false;
  bool premium = false;
  int serial = 0, openSerial = 0;
  int account = 0;
  int campaign = 0;
  int revision = 0;
  int freeMask = 0, premiumMask = 0;  // bit d: the reward of day d was claimed
  int deliveredNotices = 0;
  int64_t started = 0, now = 0;  // the server's time, s
  double age = 0;                // s
  std::string error;
  std::vector<QzJournalReward> rewards;
  std::vector<QzJournalTask> tasks;
};

struct QzJournalDragonItem {
  int seal = 0;
  int race = 0;
  int family = 0;  // the line's first seal
  int tier = 0;    // 1..10; 11 is the guardian dragon
};

struct QzJournalDragon {
  bool ready = false, valid = false, reading = false;
  bool owned = false, guardian = false;
  int serial = 0;
  int seal = 0, tier = 0;  // of the active companion
  int catalogue = 0;       // how many capture seals are on offer
  int phase = 0;
  int kills = 0;
  int left = 0;  // s
  int mask = 0;  // bit c: capture choice c was claimed
  double age = 0;
  std::string error;
  std::vector<QzJournalDragonItem> items;
  std::vector<int> stats;  // monster damage %, HP, average damage %, speed, height
  std::vector<QzJournalTask> tasks;
};

struct QzJournalYonah {
  bool ready = false, valid = false, reading = false;
  bool queued = false;
  int serial = 0, openSerial = 0;
  int npc = 0;
  int phase = 0;  // 0 lesson, 1 quiz, 2 warning, 3 rest, else passed
  int page = 0;
  int correct = 0, mistakes = 0;
  int retry = 0;  // s until the quiz may start again
  int question = 0;
  double wait = 0;  // reading time of the page, s
  double age = 0;
  std::string error;
};

struct QzProgressionSnapshot {
  int schema = 0;
  ToldId worldEpoch = 0;
  QzJournalRequest request;
  QzJournalGift gift;
  QzJournalDragon dragon;
  QzJournalYonah yonah;
};

// Travel, and what the server announces

struct QzDestination {
  int id = 0;
  int minLevel = 0;
  int cooldown = 0;
  std::string key, name;
  std::string reason;  // why it isn't available
  bool supported = false;
};

struct QzSystemEvent {
  int serial = 0;
  std::string name;
  std::vector<std::string> args;
};

struct QzEmotionEvent {
  ToldId serial = 0;
  ToldId actor = 0, target = 0;
  int id = 0;
};

// Item mall and its storage

struct QzMallOffer {
  int category = 0;
  int id = 0;
  int vnum = 0;
  int count = 0;
  int64_t price = 0;
  bool operator==(const QzMallOffer&) const = default;
};

struct QzMall {
  int revision = 0;
  bool open = false, pending = false;
  int64_t balance = 0;
  std::vector<QzMallOffer> items;
};

struct QzMallStorageV163 {
  int revision = 0;
  int phase = 0;  // 0 closed, 1 opening, 2 password, 3 opened, 4 taking out, 5 uncertain, 6 taken out
  int capacity = 0;
  int error = 0;  // 1 after a wrong password
  bool open = false;
  std::vector<QzItemState> items;
};

// Trade

struct QzExchangeItem {
  int slot = 0;
  int64_t vnum = 0, count = 0;
  std::vector<int> sockets;
  std::vector<QzAttribute> attributes;
  bool operator==(const QzExchangeItem&) const = default;
};

struct QzExchange {
  int revision = 0;
  bool open = false, pending = false;
  bool uncertain = false;  // whether the last request was applied
  bool selfAccepted = false, peerAccepted = false;
  ToldId peer = 0;
  int64_t selfGold = 0, peerGold = 0;
  std::string name;
  std::vector<QzExchangeItem> selfItems, peerItems;
  bool operator==(const QzExchange&) const = default;
};

// A prepared change of an item: drop, sell or delete

struct QzMutation {
  ToldId token = 0;  // goes back with the confirmation
  int64_t vnum = 0, count = 0;
  int state = 0;  // 1 prepared, 2 confirmation sent, 3 uncertain, 4 the inventory changed
  int inventoryRevision = 0;
  int packedPosition = 0;  // cell | window << 16
  int action244 = 0;       // 100 delete, 101 sell
};

// Biologist

struct QzBioReward {
  int type = 0;
  int value = 0;
  bool collect = false;
};

struct QzBiologist {
  int revision = 0;
  int index = 0;
  int vnum = 0;
  int delivered = 0, count = 0;
  int cooldown = 0;  // s
  bool ready = false, pending = false, uncertain = false;
  bool choose = false;  // a reward has to be chosen
  std::vector<QzBioReward> rewards;
};

// Bonus switcher

struct QzSwitchTarget {
  int alternative = 0;  // 0 or 1
  int index = 0;        // bonus row; 5 and 6 are the rare ones
  int type = 0, value = 0;
};

struct QzSwitchSlot {
  int slot = 0;  // 0..4, and the item's cell in window 7
  int set = 0;   // of bonuses
  int64_t vnum = 0, count = 0;
  bool active = false, finished = false;
  std::vector<QzSwitchTarget> attributes;
};

struct QzSwitchCatalog {
  int set = 0;
  int type = 0;
  int max = 0;
  bool rare = false;
};

struct QzSwitchbot {
  int revision = 0, inventoryRevision = 0;
  bool ready = false, pending = false, uncertain = false;
  bool catalogReady = false, rareReady = false;
  std::vector<QzSwitchSlot> slots;
  std::vector<QzSwitchCatalog> catalog;
};

// What the selected target drops

struct QzTargetLootRow {
  int vnum = 0;
  int low = 0, high = 0;
  int source = 0;
  int chance = 0;  // in millionths; 0: up to the server's rules
  int flags = 0;
};

struct QzTargetLootSnapshot {
  int revision = 0;
  int phase = 0;  // 1 pending, 2 answered, 3 failed
  int token = 0;
  int race = 0;
  int page = 0, total = 0;
  int map = 0, level = 0;
  int code = 0;
  ToldId epoch = 0;
  ToldId vid = 0;
  std::optional<std::vector<QzTargetLootRow>> rows;
};

struct QzSystems {
  ToldId worldEpoch = 0;
  std::optional<QzSeasonState259> season259;
  QzAccount267 account267;
  QzGuideState267 guide267;
  QzSupportSnapshot272 support272;
  QzProgress273 progression273;
  int revision = 0;
  int petInventoryRevision = 0;  // of the inventory that the pets belong to
  bool teleportPending = false;
  bool petUseReady = false;
  QzAffectCancel241 affect241;
  std::optional<QzCommunity226> community226;
  std::optional<QzFriends224> social224;
  QzPickupServer200 pickup;
  QzPetMorv petMorv;
  QzTrialState trial;
  QzCubeState cube;
  QzTreasuryState treasury;
  QzProgressionSnapshot journals;
  std::vector<QzDestination> teleports, dungeons;
  std::vector<QzSystemEvent> events;
  std::vector<QzEmotionEvent> emoteEvents;
  QzMall itemshop;
  QzMallStorageV163 storage;
  QzExchange exchange;
  QzMutation mutation;
  QzBiologist biologist;
  std::optional<QzSwitchbot> switchbot;
  QzRefineSnapshot refine;
  QzTargetLootSnapshot targetLoot;
};

extern template struct JsonTypeOf<QzSystems>;  // described once, in documents.cpp
