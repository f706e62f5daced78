/*
 * Runs a small errand as a chain of four stages kept per character: the player picks one of three
 * messages, carries it to the cove, brings back the reply and is paid. The constructor hands all
 * dialogue entries to the stories service at once, and conditions on the current stage decide what
 * is on offer, so moving the stage is what opens the next step. The message picked at the start is
 * remembered by pointer and later supplies the reply, the thanks and the reward. Enter must have
 * run before any condition or action is called, because they all read the progress it sets.
 */
#include "companions/item_list.h"
#include "companions/practice_inventory.h"
#include "companions/practice_session.h"
#include "companions/practice_stories.h"
#include "companions/practice_travel.h"

namespace {

using namespace practice_items;

// What the player tells the brother, what he says to that, and what comes of it.
struct Message {
  // These are used in turn: words label the choice in ShowBoard, reply is shown by Deliver and
  // thanks by Thank.
  Words words, reply, thanks;
  int reward, count;
  // The name spells out the amount in both languages and isn't derived from count, so the two have
  // to be changed together: 10 pearls are “Ten white pearls”.
  Words rewardName;
};
// ShowBoard offers one choice per row, so a new row needs no other code. The rows must outlive the
// dialogue, since callbacks and Progress keep their addresses; an array at namespace scope does.
const Message messages[] = {
    {{"„Hiányzol.”", "“I miss you.”"},
     {"Gáspár sokáig nézi a tengert. „Húsz év… és ő szólt előbb. Mondd meg neki, hogy vasárnap megyek, és "
      "viszem a halat. És hogy huszár f3.”",
      "Gáspár looks out to sea for a long time. “Twenty years… and he spoke first. Tell him I'll come on "
      "Sunday and bring the fish. And: knight to f3.”"},
     {"Vasárnap? Akkor ki kell söpörnöm! Ezt a gyűrűt neki tettem félre, békülésre. Látod, elég volt egy szó "
      "is. Legyen a tiéd!",
      "On Sunday? Then I have to sweep the house! I kept this ring for him, to make peace. You see, a word "
      "was enough. Take it!"},
     ringOfFriends,
     1,
     {"Barátság gyűrűje", "Ring of friendship"}},
    {{"„Nem mersz lépni!”", "“You don't dare to move!”"},
     {"„Én? Nem merek?!” Gáspár akkorát csap a csónakra, hogy a sirályok is felszállnak. „Vezér üti a "
      "bástyát. Sakk! Na, ezt vidd haza a nagyokosnak!”",
      "“Me? Not dare?!” Gáspár hits the boat so hard that the gulls fly up. “Queen takes rook. Check! There, "
      "carry that home to Mr Clever!”"},
     {"Elvitte a bástyámat? A gazember! Húsz éve nem szórakoztam ilyen jól. Tedd el ezt a tíz gyöngyöt, ő "
      "halászta. Nekem már csak a tábla számít.",
      "He took my rook? The rascal! I haven't had so much fun for twenty years. Take these ten pearls, he "
      "fished them himself. I only care for the board now."},
     pearl,
     10,
     {"Tíz fehér gyöngy", "Ten white pearls"}},
    {{"„Feladom, te nyertél.”", "“I resign, you have won.”"},
     {"„Feladja? Az az önfejű?” Gáspár elsápad. „Csak nem beteg? Vidd neki ezt a teát, és mondd meg, hogy "
      "nem fogadom el. Addig játszunk, amíg élünk.”",
      "“He resigns? That stubborn man?” Gáspár turns pale. “He isn't ill, is he? Take him this tea, and tell "
      "him that I don't accept it. We'll play as long as we live.”"},
     {"Teát küldött? És nem fogadja el? Na, akkor lépek. És te ülj le, tanulj valamit: ezek a bölcs szavai, "
      "nem az enyémek.",
      "He sent tea? And he doesn't accept it? Well, then it's my move. You sit down and learn something: "
      "these are the words of a sage, not mine."},
     sageWords,
     5,
     {"A bölcs öt tanácsa", "Five words of the sage"}}};

}  // namespace

// Pista bácsi and his brother Gáspár haven't finished their game of chess for twenty years. The player brings
// one of three messages to the cove, and comes back with the answer.
class ChessTale : public PracticeAddition {
 public:
  explicit ChessTale(PracticeSession& session);
  // Points to the progress of the character who has just entered. The callbacks registered in the
  // constructor read this pointer when they are called, so they follow a change of character
  // without being registered again.
  void Enter() override { progress = &server.OfCharacter<Progress>(); }

 private:
  // A character moves through these from left to right: SetOut, Deliver and Thank each make one
  // step. Rewarded opens none of the errand's own entries, so the tale can't be played twice.
  enum Stage { Unheard, Carries, Returns, Rewarded };
  struct Progress {
    Stage stage = Unheard;
    // Null until SetOut. Deliver and Thank use it unchecked, which holds because their choices are
    // open in Carries and Returns, stages that are reached after SetOut has filled it.
    const Message* message = nullptr;
  };

  void ShowBoard();
  void SetOut(const Message& message);
  void Deliver();
  void Thank();
  void Remind();

  // These references are initialised before the constructor's body runs, which already needs
  // stories for its entries.
  PracticeStories& stories = server.Get<PracticeStories>();
  PracticeInventory& inventory = server.Get<PracticeInventory>();
  PracticeTravel& travel = server.Get<PracticeTravel>();
  Progress* progress = nullptr;  // of who is in the world
};

const PartOfVillage<ChessTale> added;

ChessTale::ChessTale(PracticeSession& session) : PracticeAddition(session) {
  const Turn toCove = [this] { travel.Send(PracticeTravel::cove); };
  const Turn toVillage = [this] { travel.Send(PracticeTravel::capital); };
  stories.Greets("Gáspár", {"Csendesen, elijeszted a halakat! Na jó, úgysem harapnak.",
                            "Quiet, you're scaring the fish! Oh well, they don't bite anyway."});
  stories.Greets("Ilka",
                 {"Friss hal, tegnapi pletyka! Vagy fordítva, attól függ, mikor jössz.",
                  "Fresh fish, and yesterday's gossip! Or the other way round, it depends on the day."});
  stories.Greets("Barnabás",
                 {"Vigyázz a dombon túl! Az öböl kutyái kétszer akkorát harapnak, mint a faluban.",
                  "Take care beyond the hill! The dogs of the cove bite twice as hard as the village's."});
  // This entry has a title and no speaker. It is there while the errand is under way, in Carries
  // and Returns, and disappears once the reward is paid.
  stories.Add({.title = {"A húszéves sakkparti", "The twenty-year game of chess"},
               .opens = [this] { Remind(); },
               .there = [this] { return progress->stage == Carries || progress->stage == Returns; }});
  // Three choices for Pista bácsi follow the stage: Unheard, Carries and Returns. At most one of
  // them is open at a time. His greeting is set by RiddleTale, which has choices for him as well.
  stories.Add({.who = "Pista bácsi",
               .choice = {"Mit nézel azon a sakktáblán?", "What do you see on that chessboard?"},
               .follows = [this] { ShowBoard(); },
               .open = [this] { return progress->stage == Unheard; },
               .marked = true});
  // Covers the player who said “Later” in SetOut: the stage is Carries by then, so the cart can
  // still be asked for.
  stories.Add({.who = "Pista bácsi",
               .choice = {"Elvinne valaki az öbölbe?", "Could somebody take me to the cove?"},
               .follows = toCove,
               .open = [this] { return progress->stage == Carries; }});
  stories.Add({.who = "Pista bácsi",
               .choice = {"Gáspár üzeni…", "Gáspár says…"},
               .follows = [this] { Thank(); },
               .open = [this] { return progress->stage == Returns; },
               .marked = true});
  stories.Add({.who = "Gáspár",
               .choice = {"Üzenetet hoztam az öcsédtől.", "I have a message from your brother."},
               .follows = [this] { Deliver(); },
               .open = [this] { return progress->stage == Carries; },
               .marked = true});
  // Has no stage condition, unlike the choice above, so the way back doesn't depend on whether the
  // message has been delivered or the reward paid.
  stories.Add({.who = "Gáspár",
               .choice = {"Visszavinne valaki a faluba?", "Could somebody take me back to the village?"},
               .follows = toVillage});
}

void ChessTale::ShowBoard() {
  StoryPage page{
      .text = {"Ezt a partit a bátyámmal, Gáspárral kezdtem, húsz éve. Ő jött volna. Aztán összevesztünk, "
               "hogy miért, már egyikünk sem tudja, és azóta az öbölben halászik.\n\nÉn nem megyek utána. De "
               "ha te arra jársz… mit mondanál neki a nevemben?",
               "I began this game with my brother Gáspár, twenty years ago. It was his move. Then we fell "
               "out, and neither of us remembers why. Since then he fishes in the cove.\n\nI won't run after "
               "him. But should you go there… what would you tell him from me?"}};
  // The reference captured here is to the array element, not to a loop copy, so it is still valid
  // when the player chooses long after ShowBoard has returned.
  for (const Message& message : messages)
    page.choices.push_back({message.words, [this, &message] { SetOut(message); }});
  // Has no action: the stage stays Unheard, and the board can be asked about again.
  page.choices.push_back({{"Mégsem", "Cancel"}});
  stories.Say(std::move(page));
}

// Sets stage and message together, before the page is shown. Whichever way the player then
// travels, or if they wait, the errand has begun and the choice of message is final.
void ChessTale::SetOut(const Message& message) {
  *progress = {Carries, &message};
  stories.Say({.text = {"Hm. Legyen! A sógorom szekere éppen az öbölbe indul, ingyen elvisz. Vagy mehetsz a "
                        "magad útján is.",
                        "Hm. So be it! My brother-in-law's cart is just leaving for the cove, it takes you "
                        "for nothing. Or you go your own way."},
               .choices = {{{"Felülök a szekérre.", "I'll get on the cart."},
                            [this] { travel.Send(PracticeTravel::cove); }},
                           {{"Majd később.", "Later."}}}});
}

void ChessTale::Deliver() {
  // The reply counts as received as soon as it is shown, so a player who stays to look around can
  // still report to Pista bácsi later.
  progress->stage = Returns;
  stories.Say({.text = progress->message->reply,
               .choices = {{{"Indulok vissza a faluba.", "I'm going back to the village."},
                            [this] { travel.Send(PracticeTravel::capital); }},
                           {{"Előbb körülnézek.", "I'll look around first."}}}});
}

// Tries to hand over the reward first and moves to Rewarded if it fitted. With full bags the stage
// remains Returns, so the same choice stays open and the player can come back for the reward after
// making room.
void ChessTale::Thank() {
  const Message& message = *progress->message;
  bool room = false;
  // The result leaves the callback through room, which is captured by reference and read right
  // below.
  inventory.Change(
      [&](PracticeBelongings& own) { room = own.Add(PracticeItemState(message.reward, message.count)); });
  if (!room)
    return stories.Say(
        {.text = {"Várj, adnék valamit, de tele van a táskád! Húsz évet vártam, ezt is kivárom.",
                  "Wait, I'd like to give you something, but your bags are full! I've waited twenty years, I "
                  "can wait for that."}});
  progress->stage = Rewarded;
  stories.Say({.text = message.thanks, .things = {{message.reward, message.rewardName}}});
}

// Called from the titled entry, which is there in Carries and Returns alone; the else branch
// therefore means Returns.
void ChessTale::Remind() {
  if (progress->stage == Carries)
    stories.Say(
        {.text = {
             "Gáspár az öbölben halászik. Pista bácsi szekere odavisz, vagy utazz Javornba!",
             "Gáspár fishes in the cove. Pista bácsi knows a cart that goes there, or travel to Javorn!"}});
  else
    stories.Say({.text = {"Gáspár válaszolt. Pista bácsi a falu terén várja, bár sosem vallaná be.",
                          "Gáspár has answered. Pista bácsi is waiting on the village square, though he "
                          "would never admit it."}});
}
