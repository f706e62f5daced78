/*
 * Keeps the feast going with a calendar of doors, a workshop that trades socks for gifts, and
 * sleigh flights. Socks, opened doors and receipts are kept with the account, and Enter leaves
 * them alone while it resets the shop, the results and the rides. Requests are answered after a
 * short delay, and the revision rises with the answer. A flight starts in Begin, at the hero's
 * wish or by the clock, and ends in Land, called by a timer or by LetLive once somebody is
 * missing. DescribeSystems gathers all of it for the client.
 */
#include <algorithm>

#include "actors/actor_records.h"
#include "assets/actor_layers.h"
#include "companions/practice_inventory.h"
#include "companions/practice_session.h"
#include "companions/practice_stories.h"
#include "companions/winter_gifts.h"
#include "engine/text/numbers.h"
#include "session/season_policy.h"

namespace {

using namespace practice_items;

constexpr const char* santa = "Mikulás";
constexpr const char* drivers[] = {"Marci", "Zsófi"};  // of the sleighs
constexpr double answering = 0.6, night = 20;          // s; the next door's day begins after that
constexpr int socksInTheBeginning = 150, socksOfABeast = 2, socksBehindADoor = 5;
constexpr double firstFlight = 30, betweenFlights = 240;  // s
constexpr float forward = 6000, aside = 4000;             // cm that the flight swings

enum Status { mayOpen = 1, openedToday = 2, bagsAreFull = 6 };
// Besides these, Exchange reports 0 for a number that no gift has.
enum Result { received = 1, tooFewSocks = 2, noRoom = 3 };

struct Category {
  std::string_view id;
  Words name;
};
// The ids have to match the category of the gifts in winterGifts; Menu would offer nothing but
// Cancel for one that doesn't.
const Category categories[] = {{"shine", {"Fegyverfény", "Effects"}}, {"weapon", {"Fegyver", "Weapons"}},
                               {"armor", {"Vért", "Costumes"}},       {"aura", {"Aura", "Auras"}},
                               {"wing", {"Szárny", "Wings"}},         {"pet", {"Kispet", "Pets"}},
                               {"mount", {"Hátas", "Mounts"}},        {"gift", {"Ajándék", "Gifts"}}};

// What an account has of the feast
struct Feast {
  // Bit 0 is door 1. Doors open in order, so the number of bits set is also the last door opened.
  int mask = 0;  // opened doors
  std::vector<QzSeasonReceipt259> receipts;
  double dawn = 0;  // s; the next door can be opened from then on
  int socks = socksInTheBeginning;
};

}  // namespace

// It is always Advent in the practice village. Mikulás is there with his workshop, a calendar whose days are
// short, and sleighs that fly.
class PracticeWinter : public PracticeAddition {
 public:
  explicit PracticeWinter(PracticeSession& session);
  void Enter() override;
  void LetLive() override;
  void DescribeSystems(QzSystems& systems) const override;

 private:
  // The token tells flights apart, even two flights of the same pair.
  struct Ride {
    int64_t token, pilot, passenger;
    double begun;
    Vec2 place;
    int64_t world;  // the player's, by its epoch
  };

  Feast& Mine() const { return server.OfAccount<Feast>(); }
  int Today() const;  // the door on offer
  int StatusNow() const;
  bool OpenDoor(int asked, int seal);

  void ShowWorkshop();
  void Hear(const std::string& written);
  void Menu(const Category& category);
  void Exchange(int index);
  void Tell(int newResult, int item = 0);

  void AskWhoDrives();
  void Fly(bool drives);
  void Begin(int64_t pilot, int64_t passenger, Vec2 place);
  bool GoesOn(const Ride& ride);
  void Land(const Ride& ride);
  void Mount(int64_t id, bool up);
  bool Flies(int64_t id) const;

  PracticeStories& stories = server.Get<PracticeStories>();
  PracticeInventory& inventory = server.Get<PracticeInventory>();
  int revision = 1, status = 0;  // 0: as the day has it
  bool shop = false;
  int shopSerial = 0, resultSerial = 0, result = 0, reward = 0;
  std::vector<Ride> rides;
  int64_t lastToken = 0;
  double nextFlight = 0;  // s
};

const PartOfVillage<PracticeWinter> added;

PracticeWinter::PracticeWinter(PracticeSession& session) : PracticeAddition(session) {
  stories.Greets(santa, {"Hohó! Boldog ünnepet! Gyűjtsd a zoknikat, bennük lakik a jókedv.",
                         "Ho ho! Happy holidays! Collect socks, good cheer lives in them."});
  stories.Add({.who = santa, .choice = {"Nézzük a műhelyt!", "Let me see the workshop!"}, .follows = [this] {
                 ShowWorkshop();
               }});
  stories.Add({.who = santa,
               .choice = {"Szánkáznék a felhők között.", "I'd love a sleigh ride in the clouds."},
               .follows = [this] { AskWhoDrives(); }});
  server.OnWorldAction("season_advent259", [this](auto a) { return a.size() == 2 && OpenDoor(a[0], a[1]); });
  // Counts each death that the world reports, without looking at who died.
  world.OnDeath([this](const PracticeBeing&) { Mine().socks += socksOfABeast; });
}

void PracticeWinter::Enter() {
  shop = false;
  // With status back at 0, a notice of full bags doesn't outlive Enter.
  shopSerial = resultSerial = status = 0;
  rides.clear();
  nextFlight = world.Now() + firstFlight;
}

// ---- The calendar

int PracticeWinter::Today() const {
  const int opened = std::popcount(static_cast<uint32_t>(Mine().mask));
  // With 3 doors open it is day 3 until dawn and day 4 after it. With none open it is day 1, and
  // once all are open the day stays at the last door.
  const bool sleeps = opened > 0 && (world.Now() < Mine().dawn || opened == adventDoors);
  return opened + !sleeps;
}

int PracticeWinter::StatusNow() const {
  if (status != 0) return status;
  // Until dawn Today still names the door that was opened last, and that is what reads as
  // openedToday.
  return QzSeasonPolicy259::Opened(Mine().mask, Today()) ? openedToday : mayOpen;
}

bool PracticeWinter::OpenDoor(int asked, int seal) {
  const int day = Today();
  if (asked != revision || seal != day || !world.hero.Acts() || QzSeasonPolicy259::Opened(Mine().mask, day))
    return false;
  ++revision;  // whoever asks twice is refused
  // Shown while the answer is on its way; the mask changes only when the gift has found room.
  status = openedToday;
  world.After(answering, [this, day] {
    const auto& [item, count] = adventGifts[day - 1];
    bool fits = false;
    inventory.Change([&](PracticeBelongings& own) { fits = own.Add(PracticeItemState(item, count)); });
    ++revision;
    // Full bags leave the mask as it was, so the same door can be tried again with the new
    // revision.
    status = fits ? 0 : bagsAreFull;
    if (!fits) return;
    // Door 3 sets bit 2, and from here on Today counts it as opened.
    Mine().mask |= 1 << (day - 1);
    Mine().receipts.push_back({day, item});
    Mine().socks += socksBehindADoor;
    // The 20 s run from the gift, not from the request.
    Mine().dawn = world.Now() + night;
  });
  return true;
}

// ---- The workshop

void PracticeWinter::ShowWorkshop() {
  stories.Say({.text = {"Melyik ajándékot készítsük el neked? Írd le a számát, 1 és 48 között.",
                        "Which gift shall we make for you? Write its number, from 1 to 48."},
               .asks = [this](const std::string& written) { Hear(written); }});
  shop = true;
  ++shopSerial;
}

// Digits go straight to Exchange and the word menu opens the pages; anything else just closes the
// shop.
void PracticeWinter::Hear(const std::string& written) {
  shop = false;
  if (const auto index = ParseDigits<int>(written)) return Exchange(*index);
  if (written != "menu") return;
  StoryPage page{.text = {"Miből válogatnál?", "What shall it be?"}};
  // The choices are used after this call has ended. They may hold category by reference because
  // categories is static.
  for (const Category& category : categories)
    page.choices.push_back({category.name, [this, &category] { Menu(category); }});
  page.choices.push_back({{"Mégsem", "Cancel"}});
  stories.Say(std::move(page));
}

void PracticeWinter::Menu(const Category& category) {
  StoryPage page{.text = category.name};
  // Gifts of other categories are counted, too, since Exchange wants the place in the whole table.
  // If the third gift is the first of its category, its choice still asks for 3.
  for (int index = 1; const WinterGift& gift : winterGifts) {
    const int number = index++;
    if (gift.category != category.id) continue;
    // Each vnum in winterGifts has to be a known item, as the result is used at once.
    const PracticeItem& item = *FindPracticeItem(gift.vnum);
    const std::string price = std::to_string(gift.price);
    page.choices.push_back({{std::string(item.hungarian) + " · " + price + " zokni",
                             std::string(item.english) + " · " + price + " socks"},
                            [this, number] { Exchange(number); }});
  }
  page.choices.push_back({{"Mégsem", "Cancel"}});
  stories.Say(std::move(page));
}

void PracticeWinter::Exchange(int index) {
  // Numbers start at 1, so 0 and whatever lies beyond the table get no gift and cost nothing.
  if (index < 1 || index > int(std::size(winterGifts))) return Tell(0);
  world.After(answering, [this, gift = winterGifts[index - 1]] {
    // Socks are counted when the answer comes, so two quick wishes can't spend the same ones.
    if (Mine().socks < gift.price) return Tell(tooFewSocks);
    bool fits = false;
    inventory.Change([&](PracticeBelongings& own) { fits = own.Add(PracticeItemState(gift.vnum)); });
    if (!fits) return Tell(noRoom);
    // Paid only once the gift is in the bags; without room the socks stay.
    Mine().socks -= gift.price;
    Tell(received, gift.vnum);
  });
}

void PracticeWinter::Tell(int newResult, int item) {
  result = newResult;
  reward = item;
  // Lets the client tell a new result from an equal one before it.
  ++resultSerial;
  ++revision;
}

// ---- The sleighs

bool PracticeWinter::Flies(int64_t id) const {
  return std::ranges::any_of(rides,
                             [id](const Ride& ride) { return ride.pilot == id || ride.passenger == id; });
}

void PracticeWinter::AskWhoDrives() {
  stories.Say({.text = {"A szán befogva! Te hajtasz, vagy inkább nézelődsz?",
                        "The sleigh is ready! Will you drive, or rather look around?"},
               .choices = {{{"Én hajtok!", "I drive!"}, [this] { Fly(true); }},
                           {{"Utas leszek.", "I'll be the passenger."}, [this] { Fly(false); }},
                           {{"Inkább máskor.", "Another time."}}}});
}

void PracticeWinter::Fly(bool drives) {
  const int64_t hero = world.hero.Actor().id;
  const auto friends = world.Named(drivers[0]);
  // The hero's partner is the first of the drivers, so there is no sleigh while he is missing or
  // in the air.
  if (friends.empty() || Flies(friends[0]) || Flies(hero))
    return stories.Say({.text = {"A szán épp fent jár. Egy perc, és itt van.",
                                 "The sleigh is in the sky. It will be back in a minute."}});
  // The same two fly either way; only the seats change.
  Begin(drives ? hero : friends[0], drives ? friends[0] : hero, world.hero.Place());
}

void PracticeWinter::Begin(int64_t pilot, int64_t passenger, Vec2 place) {
  const Ride ride{++lastToken, pilot, passenger, world.Now(), place, world.hero.Epoch()};
  rides.push_back(ride);
  Mount(pilot, true);
  Mount(passenger, true);
  // The timer keeps its own copy, as the flight may have left rides by then.
  world.After(QzSeasonPolicy259::ends, [this, ride] { Land(ride); });
}

void PracticeWinter::Land(const Ride& ride) {
  // A flight may be ended by LetLive and once more by its timer. The second call finds no token
  // and has to leave the mounts alone, since they may belong to a newer flight.
  if (std::erase_if(rides, [&](const Ride& each) { return each.token == ride.token; }) == 0) return;
  Mount(ride.pilot, false);
  Mount(ride.passenger, false);
}

void PracticeWinter::Mount(int64_t id, bool up) {
  if (id == world.hero.Actor().id) {
    // Whatever the hero rides is left first, and it isn't given back after the flight.
    if (world.hero.Actor().mountVnum != 0) world.hero.Ride(0);
    if (up) world.hero.Ride(seasonSleigh);
  } else if (PracticeBeing* being = world.Find(id)) {
    being->actor.mountVnum = up ? seasonSleigh : 0;
  }
}

// Who flies with somebody who has gone lands at once.
bool PracticeWinter::GoesOn(const Ride& ride) {
  // The hero counts as there without being looked for in the world.
  const auto there = [this](int64_t id) { return id == world.hero.Actor().id || world.Find(id); };
  return ride.world == world.hero.Epoch() && there(ride.pilot) && there(ride.passenger);
}

// Now and then others fly, too.
void PracticeWinter::LetLive() {
  // Goes through a copy, because Land erases from rides and still reads the ride it was given.
  for (const Ride& ride : std::vector(rides))
    if (!GoesOn(ride)) Land(ride);
  if (world.Now() < nextFlight) return;
  // Set before the tests below, so a flight that can't start is tried again only after 240 s.
  nextFlight = world.Now() + betweenFlights;
  const auto one = world.Named(drivers[0]), other = world.Named(drivers[1]);
  // The first driver sits in each flight begun here or in Fly, so testing him covers the other one
  // as well.
  if (one.empty() || other.empty() || Flies(one[0])) return;
  Begin(one[0], other[0], world.Find(one[0])->Place(world.Now()));
}

void PracticeWinter::DescribeSystems(QzSystems& systems) const {
  const Feast& mine = Mine();
  QzSeasonState259& season = systems.season259.emplace();
  season.revision = revision;
  season.day = Today();
  season.mask = mine.mask;
  season.status = StatusNow();
  season.quest = Today();
  season.socks = mine.socks;
  season.shopSerial = shopSerial;
  season.resultSerial = resultSerial;
  season.result = result;
  season.reward = reward;
  season.shop = shop;
  season.receipts = mine.receipts;
  // elapsed goes out in milliseconds: 1.5 s after the start it is 1500. x and y stay where the
  // flight began.
  for (const auto& [token, pilot, passenger, begun, place, epoch] : rides)
    season.rides.push_back({.token = token,
                            .pilot = pilot,
                            .passenger = passenger,
                            .elapsed = static_cast<float>((world.Now() - begun) * 1000),
                            .x = place.x,
                            .y = place.y,
                            .heading = 0,
                            .rx = forward,
                            .ry = aside});
}
