/*
 * Plays a newcomer's first session through the game's own screens and checks that each step has
 * its effect. PlayFirstDay goes through `steps` in order: each acts with the player's hands, then
 * its check is awaited on the state of the game. One Newcomer lasts the whole day, and its `kept`
 * carries what was owned earlier to a later check. Steps start from the screen and place where the
 * ones before them ended, so their order matters. The first that fails ends the day with an error
 * that names it.
 */
#include "companions/first_day.h"

#include <algorithm>
#include <cmath>

#include "companions/practice_hands.h"
#include "control/control.h"
#include "engine/base/errors.h"
#include "engine/input/input.h"
#include "entry/creation_layout.h"
#include "hud/hud.h"
#include "hud/skill_looks.h"
#include "session/inventory_document.h"
#include "session/party_document.h"
#include "session/skills_document.h"
#include "session/systems_document.h"
#include "session/world_document.h"
#include "social/social.h"
#include "support/support.h"
#include "ui/language_pick.h"
#include "ui/phrase.h"
#include "world/map.h"

namespace {

constexpr int tripleCut = 1;  // a skill
constexpr const char *friendly = "Anna", *merchant = "Kalmár";
constexpr const char *account = "Vándor", *password = "titok", *hero = "Zoárd";
constexpr const char* cove = "kelvor2_map_a3";
// The same number as `dog` in PracticeDropsOf, which decides what these leave behind.
constexpr int wildDog = 101;

// What a character has, and keeps.
struct Belongings {
  // The names of all friends in one string, one after the other. The same friends in another order
  // would count as a change.
  std::string map, friends;
  int level = 0;
  // Sums, not lists: stacks of 5 and 1 make 6 things, and `skills` adds up the levels.
  int64_t gold = 0, things = 0, skills = 0;

  bool operator==(const Belongings&) const = default;
};

struct Newcomer {
  // Has to stand before `game`, which is taken from it when a Newcomer is made from the hands
  // alone.
  PracticeHands& hands;
  QzMorvGame& game = hands.game;
  Belongings kept{};

  bool Shows(std::string_view text) const { return hands.Shows(text); }
  // Owned reads the inventory, the skills and the systems without checking them, so it may only be
  // asked once this is true.
  bool Playing() const { return game.WorldShows() && game.inventory && game.skills && game.systems; }
  Belongings Owned() const {
    Belongings owned{.map = game.map->MapName, .level = game.state->level, .gold = game.state->gold};
    for (const QzItemState& item : game.inventory->items) owned.things += item.count;
    for (const QzSkill& skill : game.skills->skills) owned.skills += skill.level;
    for (const QzFriend224& each : game.systems->social224->friends) owned.friends += each.name;
    return owned;
  }

  // The first wait presses back each time it finds a panel still open. The panel is looked at
  // before the press, because back does something else once none is open: "signs out" uses it to
  // get to the settings.
  void Return() {  // to the world, from whatever lies over it
    hands.Until([&] { return game.panel.empty() || (hands.PressBack(), false); });
    hands.Until([&] { return !Shows(LL("JUTALOM ÁTADVA", "REWARDS DELIVERED")); });
    hands.Seconds(0.5);
  }
  void AcceptOffer() {
    hands.Press(LL("Ajánlat ellenőrzése és elfogadás", "Check and accept the offer"));
    hands.Press(LL("Ellenőriztem · elfogadom az ajánlatot", "Checked · accept the offer"));
  }
  // Panels go by their Hungarian name in both languages, so this compares without LL. With any
  // other panel, or none, nothing is pressed.
  void TakeWhatIsOffered() {
    if (game.panel == "Első tárgyad") hands.Press(LL("Igen, bekapcsolom", "Yes, enable it"));
  }
  // Beginners get a costume for their weapon.
  void WearGift() {
    hands.Press(LL("Mutasd, hol aktiváljam", "Show where to activate"));
    hands.Press(LL("Felveszem", "Equip"));
    // Equipping is over once its button has gone; only then may Return close what is left.
    hands.Until([&] { return !hands.screen.FindControl(LL("Felveszem", "Equip")); });
    Return();
  }
  // Asks for the prize before each hunt, so nobody hunts for what is already there. Giving up
  // after 20 hunts is no error here; the step's own check then finds the prize missing.
  void HuntFor(const std::function<bool()>& prize) {
    for (int tries = 0; tries < 20 && !prize(); ++tries) Hunt();
  }
  // Walks up to the nearest wild dog and strikes.
  void Hunt() {
    // The question may come up after an earlier hunt and would lie over the world during this one.
    TakeWhatIsOffered();
    // Dead dogs and everyone else count as endlessly far, so that any living dog comes before
    // them.
    const auto away = [&](const QzActorSnapshot& actor) {
      return actor.race == wildDog && !actor.dead
                 ? glm::distance(Vec2(actor.x, actor.y), game.control->ServerPlace())
                 : INFINITY;
    };
    // A copy, since the list of actors can change while the hands walk.
    const QzActorSnapshot dog = *std::ranges::min_element(game.state->actors, {}, away);
    // Actors stand at places of the server, while WalkTo counts from the middle of the map, as
    // with {0, 30} below.
    hands.WalkTo(hands.FromMiddle({dog.x, dog.y}));
    hands.Hold("attack", 3);
  }
};

// `act` and `done` are plain function pointers, so their lambdas can't capture anything and share
// what they know through the Newcomer. `name` has to fit into the error's sentence, as in "The new
// player never buys potions".
struct Step {
  const char* name;
  void (*act)(Newcomer&);
  bool (*done)(const Newcomer&);
  // A step with this set may only build on others that have it, because short days leave out the
  // rest.
  bool always = false;  // else only on whole days
};

const Step steps[] = {
    {"signs in",
     [](Newcomer& player) {
       PracticeHands& hands = player.hands;
       hands.Until([&] { return player.game.gameBootReady; });
       hands.Press(LL("Elfogadom a játékszabályzatot", "I accept the game rules"));
       hands.Press(LL("Felhasználónév…", "Username…"));
       hands.Write(account);
       hands.Write(password);  // which is asked for by itself
     },
     [](const Newcomer& player) { return player.Shows(LL("Üres hely", "Empty slot")); }, true},
    {"creates a character",
     [](Newcomer& player) {
       PracticeHands& hands = player.hands;
       hands.Press(LL("Üres hely", "Empty slot"));
       hands.screen.Tap(QzPcEntryLayout::CreateName.Center());
       hands.Write(hero);
       hands.Press(LL("ELLENŐRZÉS", "REVIEW CHOICES"));
       hands.Press(LL("LÉTREHOZÁS", "CREATE CHARACTER"));
     },
     [](const Newcomer& player) { return player.Shows(LL("Belépés a világba", "Enter the world")); }, true},
    {"enters the world",
     [](Newcomer& player) { player.hands.Press(LL("Belépés a világba", "Enter the world")); },
     [](const Newcomer& player) { return player.Playing(); }, true},
    {"is shown around",
     [](Newcomer& player) {
       player.game.support->offers = true;
       player.hands.Press(LL("Tovább ›", "Next ›"));
       // Two tours follow each other with the same button. Without the wait, the second press
       // could still hit the first tour's.
       for (int tours = 0; tours < 2; ++tours) {
         player.hands.Press(LL("Kihagyás", "Skip"));
         player.hands.Until([&] { return !player.Shows(LL("Kihagyás", "Skip")); });
       }
     },
     [](const Newcomer& player) { return !player.Shows(LL("Kihagyás", "Skip")); }, true},
    {"asks the helper",
     [](Newcomer& player) {
       PracticeHands& hands = player.hands;
       hands.Press(LL("?  Segíthetek?", "?  Can I help?"));
       hands.Press(LL("Ide írd a kérdésedet…", "Type your question here…"));
       hands.engine.input.VisibleKeyboard()->SetText(std::string(LL("kamera", "camera")));
       hands.Press(LL("Küldés", "Send"));
     },
     [](const Newcomer& player) { return player.Shows(LL("Mutasd a beállítást", "Show setting")); }},
    {"buys potions",
     [](Newcomer& player) {
       PracticeHands& hands = player.hands;
       player.Return();
       // Has to come before the purchase, as the check wants less gold and more things than this.
       // Either alone would not prove that something was bought.
       player.kept = player.Owned();
       hands.TapOn(merchant);
       hands.Press(LL("1.   Mutasd az árudat!", "1.   Show me your goods!"));
       hands.Until([&] { return player.game.panel == "Bolt"; });
       hands.Seconds(0.5);
       // A fixed spot on the screen, where the shop shows what is to be bought. It has to move
       // along if the shop's layout changes.
       hands.screen.Tap({98, 210});
       hands.Press(LL("Vásárlás ellenőrzése", "Review purchase"));
       hands.Press(LL("Vásárlás jóváhagyása", "Confirm purchase"));
     },
     [](const Newcomer& player) {
       const Belongings now = player.Owned();
       return now.gold < player.kept.gold && now.things > player.kept.things;
     },
     true},
    {"fights",
     [](Newcomer& player) {
       player.Return();
       player.WearGift();
       player.hands.WalkTo({0, 30});
       // The same condition as the step's check: any experience at all will do, a whole level is
       // left to the next step.
       player.HuntFor([&] { return player.game.state->character.stats.exp > 0; });
     },
     [](const Newcomer& player) { return player.game.state->character.stats.exp > 0; }, true},
    {"levels up",
     [](Newcomer& player) {
       PracticeHands& hands = player.hands;
       player.HuntFor([&] { return player.game.state->level > 1; });
       player.TakeWhatIsOffered();
       hands.WalkTo({0, 30});
       hands.WalkTo({0, 3});
       // The question about what fell waits until the fight is long over.
       hands.Until([&] { return player.game.control->pickup.On() || !player.game.panel.empty(); });
       // Hunts take the offer too. If pickup is already on, the wait above ends at once, and this
       // presses nothing unless the question is open.
       player.TakeWhatIsOffered();
     },
     [](const Newcomer& player) { return player.game.state->level > 1 && player.game.control->pickup.On(); }},
    {"learns",
     [](Newcomer& player) {
       PracticeHands& hands = player.hands;
       // Replaces what was kept before the purchase; the check compares only the sum of skill
       // levels.
       player.kept = player.Owned();
       hands.Press(LL("Képesség", "Skill"));
       // The button is found from the skill's name: 20 in from its right edge and 64 below its
       // top. A name at x 300, y 150 and 200 wide gives a tap at {480, 214}.
       const Rect row = hands.PlaceOf(player.game.hud->skillLooks.SkillName236(tripleCut));
       hands.Seconds(1);  // the page takes no hasty fingers
       hands.screen.Tap({row.Right() - 20, row.y + 64});
     },
     [](const Newcomer& player) { return player.Owned().skills > player.kept.skills; }},
    {"trades",
     [](Newcomer& player) {
       PracticeHands& hands = player.hands;
       player.Return();
       // Place and view are set before the tap on her, so a change to either can make TapOn miss.
       hands.WalkTo({7, -1});
       player.game.control->Look(90, 34);
       hands.Seconds(0.1);
       // Taken right before the trade, because the check wants exactly 900 less: from 5000 it must
       // be 4100. Gold that came in after this line would spoil it.
       player.kept = player.Owned();
       hands.TapOn(friendly);
       hands.Press(LL("Kereskedés", "Trade"));
       hands.Press(LL("Yang megadása", "Set Yang"));
       hands.Seconds(0.5);
       hands.screen.Tap({600, 267});
       hands.screen.Type("900");
       hands.Press(LL("Yang-ajánlat elküldése", "Offer this Yang"));
       player.AcceptOffer();
       // She takes back what isn't paid for, and that is to be checked again.
       hands.Until([&] { return hands.Shows(Phrase(LL("{} · elfogadva", "{} · accepted"), friendly)); });
       player.AcceptOffer();
     },
     [](const Newcomer& player) { return player.Owned().gold == player.kept.gold - 900; }},
    {"finds a friend",
     [](Newcomer& player) {
       player.Return();
       // This also serves the next step, which presses the party button without tapping her again.
       player.hands.TapOn(friendly);
       player.hands.Press(LL("Barát", "Friend"));
     },
     [](const Newcomer& player) { return player.Owned().friends.find(friendly) != std::string::npos; }},
    {"forms a party", [](Newcomer& player) { player.hands.Press(LL("Csoport", "Party")); },
     [](const Newcomer& player) {
       // There may be no party yet, hence the test for null. Two members are the player and the
       // friend.
       const QzPartySnapshot* party = player.game.social->party.Told();
       return party && party->members->size() == 2;
     }},
    {"travels",
     [](Newcomer& player) {
       // Arriving takes two things in the check: the world has to show again, and its map has to
       // be `cove`.
       player.hands.Press("›");
       player.hands.Press("Teleport");
       player.hands.Press("Javorn");
       player.hands.Press(LL("Utazás ide", "Travel here"));
     },
     [](const Newcomer& player) { return player.Playing() && player.game.map->MapName == cove; }},
    {"signs out",
     [](Newcomer& player) {
       PracticeHands& hands = player.hands;
       player.Return();
       hands.PressBack();
       hands.Press(LL("Játékmenet", "Gameplay"));
       hands.Press(LL("Fiók", "Account"));
       hands.Press(LL("Kijelentkezés", "Sign out"));
       // The last moment to count while the world is still loaded. The final step compares all of
       // it, so anything gained or lost after this would fail there.
       player.kept = player.Owned();
       hands.Press(LL("Folytatás", "Continue"));
     },
     [](const Newcomer& player) { return player.Shows(LL("Jelszó megadása…", "Enter password…")); }, true},
    {"finds all of it again",
     [](Newcomer& player) {
       PracticeHands& hands = player.hands;
       // Signing out leads back to the password alone, so no user name is written this time.
       hands.Press(LL("Jelszó megadása…", "Enter password…"));
       hands.Write(password);
       hands.Press(hero);
       hands.Press(LL("Belépés a világba", "Enter the world"));
       hands.Until([&] { return player.Playing(); });
     },
     [](const Newcomer& player) { return player.Playing() && player.Owned() == player.kept; }, true},
};

}  // namespace

// Returns only if every step that was played has worked. `after` hears of each one once its check
// has passed, and may be empty.
void PlayFirstDay(PracticeHands& player, DayLength length,
                  const std::function<void(std::string_view step)>& after) {
  Newcomer newcomer{player};
  for (const auto& [name, act, done, always] : steps) {
    if (length == DayLength::Short && !always) continue;
    // Stands if the check never comes true. An exception puts its own words here, whether it came
    // from the act or from the check, and success clears it.
    std::string reason = "nothing came of it";
    try {
      act(newcomer);
      if (player.Until([&] { return done(newcomer); })) reason.clear();
    } catch (const std::exception& stuck) {
      reason = stuck.what();
    }
    if (!reason.empty())
      throw InvalidOperationError("The new player never " + std::string(name) + ": " + reason);
    if (after) after(name);
  }
}
