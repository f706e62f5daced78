/*
 * Lists the places a player can go to, decides whether they may, and sends them there after a
 * short wait. Refusal is the common rule: it marks the lists, answers the request, and is asked
 * again when the wait is over, because gold and time may have changed. Paying comes at that last
 * moment, right before the journey itself. How long a destination stays closed is kept for each
 * character.
 */
#include "companions/practice_travel.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "companions/practice_inventory.h"
#include "companions/practice_session.h"
#include "companions/practice_world.h"

// An entry of the tables below. Ask, SetOut and Pay work on these entries, which last for the
// whole run, so a function that runs later may keep a pointer to one.
struct PracticeDestination {
  int id, level;
  const char *key, *name;
  Vec2 place{0};    // none: nobody has built a way there
  int price = 0;    // yang
  double rest = 0;  // s, before the same player may come again
};

namespace {

constexpr double saddling = 1.2;  // s
constexpr Vec2 noPlace{0};

// The level is only told to the client for these; Ask enforces it for the dungeons alone. Entries
// without a place are still listed, with the reason why one can't go.
constexpr PracticeDestination maps[] = {
    {PracticeTravel::capital, 1, "capital", "Főváros", {villageX, villageY}},
    {PracticeTravel::cove, 5, "javorn", "Javorn", {coveX, coveY}, 500},
    {PracticeTravel::jungle, 30, "jungle", "Dzsungelbirodalom", {jungleX, jungleY}, 500},
    {41, 35, "desert", "Yorvel-sivatag"},
    {42, 45, "snow", "Solvar-hegy"},
    {43, 55, "flame", "Tűzföld"},
    {51, 15, "demon_tower", "Démontorony"},
    {52, 30, "spider_1", "Pókbarlang"},
    {53, 50, "spider_2", "Mély pókbarlang"},
    {54, 75, "spider_25", "A pókbárónő fészke"},
};

// Those that have a place all lead to the same one, yet each has a price and a rest of its own.
constexpr PracticeDestination dungeons[] = {
    {1095, 5, "", "Kaszás", {huntX, huntY}, 1000, 120},
    {1903, 30, "", "Jégvadászat"},
    {2493, 45, "", "Sárkány"},
    {4110, 55, "", "Elefánt"},
    {4408, 60, "", "Jumanji"},
    {4430, 65, "", "Skorpió"},
    {8056, 80, "", "Minotaurusz"},
    {61091, 90, "", "Parázskorona ereje", {huntX, huntY}},
    {62091, 95, "", "Hórusz kincsei", {huntX, huntY}},
};

struct Journeys {
  // Both tables share this map, so a number must not occur in the two of them.
  std::map<int, double> open;  // s; when one may go there again, by destination
};

// Taking the array by reference keeps its length, which std::end needs. An unknown number gives
// null, and the callers refuse it.
template <size_t count>
const PracticeDestination* Find(const PracticeDestination (&all)[count], int id) {
  const auto* found = std::ranges::find(all, id, &PracticeDestination::id);
  return found == std::end(all) ? nullptr : found;
}

}  // namespace

const PartOfVillage<PracticeTravel> added;

PracticeTravel::PracticeTravel(PracticeSession& session)
    : PracticeAddition(session), inventory(server.Get<PracticeInventory>()) {
  server.OnAction("teleport", [this](auto a) { return a.size() == 1 && Ask(Find(maps, a[0]), false); });
  server.OnAction("dungeon", [this](auto a) { return a.size() == 1 && Ask(Find(dungeons, a[0]), true); });
}

// The price is told on arrival.
void PracticeTravel::LetLive() {
  if (paid == 0 || !server.Playing()) return;
  // Reading the price also sets it back to 0, so the notice comes once. Until the player is
  // playing it is kept for a later call.
  const std::string price = std::to_string(std::exchange(paid, 0));
  world.Notice("[LC;Az út " + price + " Yangba került.;The journey cost " + price + " Yang.]");
}

int PracticeTravel::Rest(const PracticeDestination& destination) const {
  const auto& open = server.OfCharacter<Journeys>().open;
  const auto until = open.find(destination.id);
  // Rounded up, so that the destination doesn't count as open while a fraction of a second is
  // left: 29.6 s are told as 30. A time gone by, or a place never visited, gives 0.
  return until == open.end() ? 0 : static_cast<int>(std::ceil(std::max(0.0, until->second - world.Now())));
}

// The first reason that holds is told: no way there, then the rest, then the price. Having exactly
// the price is enough. The level isn't looked at, so a dungeon may be listed as supported and
// still be denied in Ask.
std::string PracticeTravel::Refusal(const PracticeDestination& destination) const {
  if (destination.place == noPlace) return "Ide a gyakorlófaluból még nem vezet út.";
  if (const int rest = Rest(destination))
    return "Ide csak " + std::to_string(rest) + " másodperc múlva mehetsz újra.";
  if (inventory.Own().gold < destination.price)
    return "Az úthoz " + std::to_string(destination.price) + " Yang kell.";
  return {};
}

void PracticeTravel::DescribeSystems(QzSystems& systems) const {
  const auto list = [this](const PracticeDestination& destination) {
    const std::string refusal = Refusal(destination);
    return QzDestination{.id = destination.id,
                         .minLevel = destination.level,
                         .cooldown = Rest(destination),
                         .key = destination.key,
                         .name = destination.name,
                         .reason = refusal,
                         .supported = refusal.empty()};
  };
  std::ranges::transform(maps, std::back_inserter(systems.teleports), list);
  std::ranges::transform(dungeons, std::back_inserter(systems.dungeons), list);
  systems.teleportPending = underWay;
}

bool PracticeTravel::Send(int destination) {
  const PracticeDestination* wanted = Find(maps, destination);
  // The check agrees at once, so Refusal and Pay are passed over: nothing is paid, and no rest
  // begins.
  return wanted && wanted->place != noPlace && SetOut(*wanted, [] { return true; });
}

bool PracticeTravel::Ask(const PracticeDestination* destination, bool closedToTheWeak) {
  if (!destination) return false;
  // Told before the other reasons, so a weak player hears of the level first, even where no way
  // leads.
  if (closedToTheWeak && world.hero.Actor().level < destination->level)
    return server.Deny("Ide csak a " + std::to_string(destination->level) + ". szinttől léphetsz be.");
  if (std::string refusal = Refusal(*destination); !refusal.empty()) return server.Deny(std::move(refusal));
  return SetOut(*destination, [this, destination] { return Pay(*destination); });
}

// What the journey costs is paid when it begins, so whoever can't go any more keeps it.
bool PracticeTravel::SetOut(const PracticeDestination& destination, std::function<bool()> maySetOut) {
  if (underWay || !world.hero.Acts()) return false;
  underWay = true;
  // The place is copied, since the reference needn't outlast this call. The flag falls first, so
  // that a journey which comes to nothing doesn't block the next one.
  world.After(saddling, [this, place = destination.place, maySetOut = std::move(maySetOut)] {
    underWay = false;
    // The order matters: maySetOut takes the payment, so it must not run for a player who can no
    // longer act.
    if (world.hero.Acts() && maySetOut()) server.Travel(place);
  });
  return true;
}

bool PracticeTravel::Pay(const PracticeDestination& destination) {
  // The player may have spent the gold during the wait. The request has been answered by then, so
  // the reason comes as a notice.
  if (std::string refusal = Refusal(destination); !refusal.empty()) {
    world.Notice(std::move(refusal));
    return false;
  }
  if (destination.price > 0)
    inventory.Change([&](PracticeBelongings& own) { own.gold -= destination.price; });
  paid = destination.price;
  // Dungeon 1095, entered at 100 s, opens again at 220 s. Without a rest the time is the present
  // one, which Rest counts as open.
  server.OfCharacter<Journeys>().open[destination.id] = world.Now() + destination.rest;
  return true;
}
