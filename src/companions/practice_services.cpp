/*
 * Gives several villagers their trades and lets members open a talk with certain people from afar.
 * The trades are choices added to the stories, and each checks what the player has before it takes
 * anything. Requests from afar come in as chat commands, are answered after a short wait, and send
 * their result back under one event name. Belongings are changed through the inventory, while
 * points and coins are counted in the purse.
 */
#include <algorithm>
#include <string>

#include "commerce/remote_npc_policy.h"
#include "companions/item_list.h"
#include "companions/practice_coins.h"
#include "companions/practice_inventory.h"
#include "companions/practice_session.h"
#include "companions/practice_stories.h"
#include "companions/practice_talk.h"
#include "companions/practice_world.h"
#include "engine/base/find.h"
#include "engine/text/numbers.h"
#include "engine/text/split.h"

namespace {

using namespace practice_items;

constexpr double answering = 0.3;  // s
constexpr const char* event = "QZ88NPC";

const Words notEnough{"Ehhez most kevés van nálad.", "You don't have enough for this now."},
    full{"A leltárad megtelt.", "Your inventory is full."}, no{"Most nem.", "Not now."};

}  // namespace

// Those who change and improve things for players, and the way to ten people of the village from anywhere.
class PracticeServices : public PracticeAddition {
 public:
  explicit PracticeServices(PracticeSession& session);

 private:
  bool Command(const std::string& line);
  std::string Open(int race);  // what came of it
  void Swap(int from, int64_t count, int to);
  void SellMagic();
  void SellCoin();
  void Ring();

  PracticeInventory& inventory = server.Get<PracticeInventory>();
  PracticeStories& stories = server.Get<PracticeStories>();
};

const PartOfVillage<PracticeServices> added;

PracticeServices::PracticeServices(PracticeSession& session) : PracticeAddition(session) {
  server.Get<PracticeTalk>().OnCommand("/qz88_npc ",
                                       [this](const std::string& line) { return Command(line); });

  stories.Add(
      {.who = "Kalmár",
       .choice = {"Vennék 50 Mágia pontot, 2000 Yangért.", "I'd like 50 magic points, for 2,000 Yang."},
       .follows = [this] { SellMagic(); }});
  stories.Greets("Harang", {"Én húzom a falu harangját. Aki hallja, annak elmúlik a baja.",
                            "I ring the village's bell. Whoever hears it feels better."});
  stories.Add(
      {.who = "Harang", .choice = {"Húzd meg értem!", "Ring it for me!"}, .follows = [this] { Ring(); }});
  stories.Greets("Speciális Itemfejlesztő",
                 {"A nyersanyag csak türelmetlen kincs. Nálam megvárhatod, mivé lesz.",
                  "Raw material is just impatient treasure. Wait here, and see what becomes of it."});
  stories.Add({.who = "Speciális Itemfejlesztő",
               .choice = {"5 vasércből 1 borostyángyantát!", "5 iron ores into 1 amber resin!"},
               .follows = [this] { Swap(ore, 5, resin); }});
  // Builds on the trade above: a pearl takes 4 resins and thus 20 ores.
  stories.Add({.who = "Speciális Itemfejlesztő",
               .choice = {"4 borostyángyantából 1 fehér gyöngyöt!", "4 amber resins into 1 white pearl!"},
               .follows = [this] { Swap(resin, 4, pearl); }});
  stories.Greets("Ősi váltómester", {"Láttam már érmét, amelyre senki sem emlékszik. Te mit hoztál?",
                                     "I have seen coins that nobody remembers. What have you brought?"});
  stories.Add({.who = "Ősi váltómester",
               .choice = {"300 Kalóz pontért egy kalózérmét!", "A pirate coin for 300 pirate points!"},
               .follows = [this] { SellCoin(); }});
}

// ---- What they do

void PracticeServices::Swap(int from, int64_t count, int to) {
  // Follows how far the trade got: too little to give, then no room, then null for success. Each
  // early return leaves the matching reply in place.
  const Words* answer = &notEnough;
  inventory.Change([&](PracticeBelongings& own) {
    if (own.Count(from) < count) return;
    answer = &full;
    // The new item has to fit before the old ones are taken. Full bags therefore refuse the trade
    // even if it would have freed a place, but a refusal costs nothing.
    if (!own.Add(PracticeItemState(to))) return;
    own.TakeAll(from, count);
    answer = nullptr;
  });
  if (answer) return stories.Say({.text = *answer});
  stories.Say({.text = {"Kész. Szebb, mint gondoltam!", "Done. It's finer than I thought!"}});
}

void PracticeServices::SellMagic() {
  constexpr int64_t price = 2000, points = 50;
  // Exactly 2,000 is enough and leaves 0, so gold can't fall below zero here.
  if (inventory.Own().gold < price) return stories.Say({.text = notEnough});
  inventory.Change([](PracticeBelongings& own) { own.gold -= price; });
  server.OfCharacter<PracticePurse>().magicPoints += points;
  stories.Say({.text = {"Ötven pont, számold meg! A kispeted meghálálja.",
                        "Fifty points, count them! Your pet will thank you."}});
}

void PracticeServices::SellCoin() {
  constexpr int64_t price = 300;
  auto& purse = server.OfCharacter<PracticePurse>();
  // Coins are a number in the purse and take no place in the bags, so the points are the one thing
  // to check.
  if (purse.piratePoints < price) return stories.Say({.text = notEnough});
  purse.piratePoints -= price;
  ++purse.pirateCoins;
  stories.Say({.text = {"Egy kalózérme, még sós a tengertől. Egy kispetet kaphatsz érte.",
                        "A pirate coin, still salty from the sea. It buys you a pet."}});
}

void PracticeServices::Ring() {
  world.hero.Heal(100);
  world.Notice("[LC;Megszólalt a falu harangja.;The village's bell is ringing.]");
  stories.Say({.text = {"Bimm, bamm! Na, ugye, hogy jobb?", "Ding, dong! Better, isn't it?"}});
}

// ---- From anywhere

bool PracticeServices::Command(const std::string& line) {
  const auto words = Split(line, ' ');
  // The client's greeting is answered with the state and, as its last value, whether the
  // membership is active. This is read when the answer goes out, not when the greeting came in.
  if (words.size() == 1 && words[0] == "hello") {
    world.After(answering, [this] {
      world.Tell(event, {"state", "1", "1", server.OfAccount<PracticeMembership>().active ? "1" : "0"});
    });
    return true;
  }
  // Expects "open", a race in digits and a number. With another shape, or a race the policy
  // doesn't allow, the command is refused without a reply.
  const auto race = words.size() == 3 && words[0] == "open" ? ParseDigits<int>(words[1]) : std::nullopt;
  if (!race || !QzRemoteNpcPolicy288::Allowed(*race)) return false;
  // The number goes back unread with the result, so the client can match the two. It is copied
  // because words is gone by the time the timer runs.
  world.After(answering, [this, race = *race, number = std::string(words[2])] {
    world.Tell(event, {"result", number, Open(race)});
  });
  return true;
}

std::string PracticeServices::Open(int race) {
  // The first obstacle decides the answer: no membership, then a hero who can't act or is
  // occupied, then nobody of that race in the world. All this is judged after the wait, as things
  // may have changed since the request.
  if (!server.OfAccount<PracticeMembership>().active) return "vip";
  if (!world.hero.Acts() || world.hero.Busy()) return "busy";
  const auto* person =
      FindIn(world.Beings(), race, [](const PracticeBeing& being) { return being.kind.race; });
  if (!person) return "inactive";
  // The person exists, so a refusal at this point is reported as one of location.
  return world.TalkFromAfar(person->actor.id) ? "opened" : "location";
}
