/*
 * Tells a small quest with two ways to its end. The constructor registers greetings, topics and a
 * letter once; whether they are open is asked later, from the progress of the character in the
 * world, so a method moves the tale on by setting the stage. Fighting goes through Count to
 * Beaten, and the peaceful way through SendToFox, WhisperToFox and LeadAway to Tamed; both meet
 * again in Thank. Enter has to set progress before any of this runs, as it is null until then.
 */
#include "companions/item_list.h"
#include "companions/practice_inventory.h"
#include "companions/practice_session.h"
#include "companions/practice_stories.h"

namespace {

using namespace practice_items;

constexpr int wildDog = 101;        // race
constexpr int enough = 3;           // dogs
constexpr double letterComes = 12;  // s after the player

// Whichever way the dogs are won over, it is worth as much as beating them, and with the thanks it makes a
// beginner's first level.
constexpr int64_t wonOver = 90, thanked = 30;  // experience

// Goes below the count in the letter while the fight is on.
const Words whereTheyAre{
    "A kutyák a réten vannak, délre, a híd felé. Matyi ott őrzi a libáit, és megmutatja őket.",
    "The dogs are in the meadow, to the south, towards the bridge. Matyi minds his geese there, and shows "
    "them to you."};

}  // namespace

// Wild dogs have taken Bori's basket. One can beat them, or ask a fox to lead them away: then they are tame
// from that day on, and Bori's thanks are others.
class BasketTale : public PracticeAddition {
 public:
  explicit BasketTale(PracticeSession& session);
  void Enter() override;

 private:
  // The order counts: Waits takes everything before Fights. Beaten and Tamed are the ends of the
  // two ways, and Thanked follows either.
  enum Stage { Unheard, Invited, Fights, LooksForFox, Beaten, Tamed, Thanked };
  struct Progress {
    Stage stage = Unheard;
    int beaten = 0;
    // Kept beside the stage because it has to outlast Thanked; Enter tames the dogs again by it.
    bool tame = false;
  };

  void Complain();
  void AskForHelp();
  void ShowDogs();
  void SendToFox();
  void WhisperToFox();
  void LeadAway();
  void Count(const PracticeBeing& dead);
  void Thank();
  // True for Unheard too, so Bori can be asked before her letter has come.
  bool Waits() const { return progress->stage < Fights; }
  bool Done() const { return progress->stage == Beaten || progress->stage == Tamed; }

  PracticeStories& stories = server.Get<PracticeStories>();
  PracticeInventory& inventory = server.Get<PracticeInventory>();
  Progress* progress = nullptr;  // of who is in the world
};

const PartOfVillage<BasketTale> added;

BasketTale::BasketTale(PracticeSession& session) : PracticeAddition(session) {
  stories.Greets("Bori", {"Jaj, de jó, hogy jössz! Friss a kenyér, és a hír is.",
                          "Oh, good that you come! The bread is fresh, and so is the news."});
  stories.Greets("Parázs", {"Parázs oldalra billenti a fejét, és várakozva néz rád.",
                            "Parázs tilts his head and looks at you expectantly."});
  // The letter stays from the invitation until the thanks, and Complain chooses its text by the
  // stage.
  stories.Add({.title = {"Bori elveszett kosara", "Bori's lost basket"},
               .opens = [this] { Complain(); },
               .there = [this] { return progress->stage != Unheard && progress->stage != Thanked; }});
  stories.Add({.who = "Bori",
               .choice = {"Mi történt a kosaraddal?", "What happened to your basket?"},
               .follows = [this] { AskForHelp(); },
               .open = [this] { return Waits(); },
               .marked = true});
  stories.Add({.who = "Bori",
               .choice = {"Visszahoztam a kosarad.", "I've brought your basket back."},
               .follows = [this] { Thank(); },
               .open = [this] { return Done(); },
               .marked = true});
  stories.Greets("Matyi", {"Én a libákat őrzöm. Bújnak is a kutyák elől, egyet se látsz belőlük!",
                           "I mind the geese. They hide from the dogs, you won't see a single one!"});
  // Only the fight needs the way to the dogs, so this is closed to whoever looks for the fox.
  stories.Add({.who = "Matyi",
               .choice = {"Merre vannak a vadkutyák?", "Where are the wild dogs?"},
               .follows = [this] { ShowDogs(); },
               .open = [this] { return progress->stage == Fights; },
               .marked = true});
  stories.Add({.who = "Parázs",
               .choice = {"Megkínálod az Élet gyümölcsével.", "Offer him a Life Fruit."},
               .follows = [this] { WhisperToFox(); },
               .open = [this] { return progress->stage == LooksForFox; },
               .marked = true});
  // Count sorts out the deaths that matter, so nothing is filtered here.
  world.OnDeath([this](const PracticeBeing& dead) { Count(dead); });
}

void BasketTale::Enter() {
  // This comes first, since the lines below and the topics read it.
  progress = &server.OfCharacter<Progress>();
  if (progress->tame) world.Tame(wildDog);
  if (progress->stage == Unheard)
    world.After(letterComes, [this] {
      // Asked again, because within those 12 seconds the player may have agreed with Bori already,
      // and Fights must not fall back to Invited.
      if (progress->stage == Unheard) progress->stage = Invited;
    });
}

// Also shown when the player chooses to fight, not just when the letter is opened. What is left
// for the last branch is the invitation.
void BasketTale::Complain() {
  if (Done())
    stories.Say({.text = {"A kosár megvan! Bori a tér szélén vár rád.",
                          "You have the basket! Bori is waiting for you at the edge of the square."}});
  else if (progress->stage == Fights)
    stories.Say({.text = {"Verj meg " + std::to_string(enough) + " vadkutyát! Eddig: " +
                              std::to_string(progress->beaten) + ".\n\n" + whereTheyAre.hungarian,
                          "Beat " + std::to_string(enough) + " wild dogs! So far: " +
                              std::to_string(progress->beaten) + ".\n\n" + whereTheyAre.english}});
  else if (progress->stage == LooksForFox)
    stories.Say(
        {.text = {"Parázs, a róka a tér keleti szélén kóborol, és nyíl van a feje fölött. Vigyél neki egy "
                  "Élet gyümölcsét! Kalmár árulja, a kút mellett.",
                  "Parázs the fox strolls at the eastern edge of the square, with an arrow over his head. "
                  "Bring him a Life Fruit! The merchant beside the well sells them."}});
  else
    stories.Say(
        {.text = {"Kedves Vándor!\n\nA vadkutyák elvitték a kosaramat, benne a vásárra szánt "
                  "kalácsokkal. Egyedül nem merek utánuk menni. Ha van egy kis időd, keress meg a tér "
                  "szélén!\n\nBori",
                  "Dear Wanderer,\n\nthe wild dogs have taken my basket, with all the milk loaves for "
                  "the fair. I daren't go after them alone. If you have a moment, come and see me at "
                  "the edge of the square!\n\nBori"}});
}

// Asking settles nothing: the stage changes with the first two answers. The third has nothing that
// follows, so Bori's question stays open for another time.
void BasketTale::AskForHelp() {
  stories.Say(
      {.text =
           {"Reggel a réten keresztül jöttem, és három vadkutya egyszerűen kikapta a kezemből! A kalácsnak "
            "már annyi, de a kosár még nagyanyámé volt.\n\nPista bácsi szerint jól el kell verni őket. "
            "Szerintem csak éhesek. Te mit gondolsz?",
            "This morning I came through the meadow, and three wild dogs just snatched it from me! The "
            "loaves are gone, but the basket was my grandmother's.\n\nPista bácsi says they need a good "
            "beating. I think they are only hungry. What do you say?"},
       .choices = {{{"Elverem őket.", "I'll beat them."},
                    [this] {
                      // Set first, so that Complain shows the fight's page, with 0 dogs beaten so
                      // far.
                      progress->stage = Fights;
                      Complain();
                    }},
                   {{"Keressünk békés megoldást!", "Let's find a peaceful way!"}, [this] { SendToFox(); }},
                   {{"Mégsem", "Cancel"}}}});
}

// Only tells the way; the stage stays Fights, so Matyi can be asked again.
void BasketTale::ShowDogs() {
  stories.Say(
      {.text = {"Ott ólálkodnak mögöttem, a nagy kő körül! Ha elfogy az erőd, fuss vissza a térre: odáig nem "
                "mennek utánad.",
                "They prowl behind me, around the large stone! Run back to the square when you get weak: "
                "they don't follow you that far."}});
}

void BasketTale::SendToFox() {
  // This closes Bori's question and opens the fox's topic, whether or not the player has a fruit
  // yet.
  progress->stage = LooksForFox;
  stories.Say(
      {.text = {"Tudtam, hogy jó szíved van! Parázs, a róka szót ért velük. Egy ilyenért bármit "
                "megtesz:",
                "I knew you have a good heart! Parázs the fox gets on with them. He does anything for "
                "one of these:"},
       .things = {{lifeFruit,
                   {"Élet gyümölcse", "Life Fruit"},
                   {"Kalmár árulja, ha nincs nálad.",
                    "The merchant sells them, should you have "
                    "none."}}}});
}

void BasketTale::WhisperToFox() {
  // The stage stays as it is, so the player can get a fruit and come back.
  if (inventory.Own().Count(lifeFruit) == 0)
    return stories.Say({.text = {"Parázs megszagolja az üres kezed, és sértődötten elfordul.",
                                 "Parázs sniffs at your empty hand and turns away, offended."}});
  // Taken before the question is put; both answers then lead to the same end.
  inventory.Change([](PracticeBelongings& own) { own.TakeAll(lifeFruit, 1); });
  stories.Say(
      {.text = {"Parázs két harapással eltünteti a gyümölcsöt, és megnyalja a kezed. Mit súgsz a "
                "fülébe?",
                "Parázs makes the fruit disappear in two bites and licks your hand. What do you whisper "
                "in his ear?"},
       .choices = {{{"Vidd messzire a kutyákat!", "Lead the dogs far away!"}, [this] { LeadAway(); }},
                   {{"Kérd vissza a kosarat!", "Ask them for the basket!"}, [this] { LeadAway(); }}}});
}

void BasketTale::LeadAway() {
  // Tamed opens Bori's thanks, and tame is what Enter goes by later. The 90 experience here and
  // the 30 for the thanks make 120.
  progress->stage = Tamed;
  progress->tame = true;
  world.Tame(wildDog);
  world.Earn(wonOver);
  stories.Say(
      {.text = {"Parázs elszalad a rét felé. Ugatás, csaholás, aztán csend… Kisvártatva visszajön, "
                "szájában Bori kosarával. A kutyák a fűben hevernek, és farkat csóválnak.",
                "Parázs runs off to the meadow. There is barking and yapping, then silence… Soon he is "
                "back, with Bori's basket in his mouth. The dogs lie in the grass and wag their "
                "tails."}});
}

void BasketTale::Count(const PracticeBeing& dead) {
  // Dogs beaten before the fight was agreed on, or after the third, don't count.
  if (progress->stage != Fights || dead.kind.race != wildDog) return;
  // The count goes up before it is shown: the first dog gives "1 / 3".
  const std::string count = std::to_string(++progress->beaten) + " / " + std::to_string(enough);
  world.Notice("[LC;Vadkutyák: " + count + ";Wild dogs: " + count + "]");
  // Leaving Fights ends the counting, so this number is met just once.
  if (progress->beaten == enough) progress->stage = Beaten;
}

void BasketTale::Thank() {
  // Remembered now, because the stage is Thanked by the time the words are chosen.
  const bool tamed = progress->stage == Tamed;
  bool room = false;
  inventory.Change([&](PracticeBelongings& own) {
    // Raven wings for the peaceful way, ten chests for the fight. The gold depends on whether Add
    // succeeds, so with full bags the player gets neither, and both on a later visit.
    room = own.Add(PracticeItemState(tamed ? ravenWings : ironChest, tamed ? 1 : 10));
    if (room) own.gold += 1000;
  });
  // Returning before the stage changes keeps the topic open for when there is room.
  if (!room)
    return stories.Say({.text = {"Adnék érte valamit, de tele van a táskád. Pakolj ki, és gyere vissza!",
                                 "I'd like to give you something, but your bags are full. Make room and come "
                                 "back!"}});
  // Closes both the topic and the letter, so the thanks are given once.
  progress->stage = Thanked;
  world.Earn(thanked);
  if (tamed)
    stories.Say(
        {.text = {"És még egy harapás sem esett? Ezt a szárnyat egy holló hagyta a padlásunkon. Illik "
                  "hozzád! És itt van ezer Yang is.",
                  "And nobody was even bitten? A raven left these wings in our attic. They suit you! And "
                  "here are a thousand Yang, too."},
         .things = {{ravenWings, {"Hollószárny", "Raven wings"}}}});
  else
    stories.Say(
        {.text = {"Hát ezek egy darabig nem jönnek vissza! Fogadd el ezt a tíz ládát, és ezer Yangot.",
                  "Well, those won't be back for a while! Take these ten chests, and a thousand Yang."},
         .things = {{ironChest, {"Vasalt láda", "Iron-bound chest"}}}});
}
