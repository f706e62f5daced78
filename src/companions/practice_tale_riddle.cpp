/*
 * Plays a riddle as a dialogue: a letter is read aloud, the player types an answer, and a right
 * one opens a chest from which one keepsake may be taken. Progress is a single stage per
 * character, and the entries registered in the constructor appear or vanish according to it.
 * ReadLetter leads to Ask, Ask to Judge, and Judge either to OpenChest or back to Ask. Take ends
 * the tale when the keepsake fits into the bags. Gossip and Hint are side talks that leave the
 * stage alone.
 */
#include "companions/item_list.h"
#include "companions/practice_inventory.h"
#include "companions/practice_session.h"
#include "companions/practice_stories.h"
#include "engine/text/unicode.h"

namespace {

using namespace practice_items;

// Must be written in lower case with single spaces, because Judge brings the player's text into
// that form before comparing. Both languages are accepted, whichever one the player reads.
constexpr std::string_view answers[] = {"nap", "a nap", "sun", "the sun"};

// Shared by Ask, which waits for an answer, and by the titled entry, which just shows the text
// again.
const Words riddle{
    "„Julikám! Lába nincs, mégis bejárja az eget. Este lefekszik, és minden reggel előbb kel, mint te. Ki "
    "az? Mondd ki hangosan a láda előtt, és kinyílik.”",
    "“My Juli! He has no legs, and yet he walks across the sky. He goes to bed in the evening, and each "
    "morning he rises before you do. Who is he? Say it aloud before the chest, and it opens.”"};

// The item goes both into the page's pictures and into the bags, while count matters in Take
// alone. The name states the amount in words, so it has to be kept in step with count.
struct Keepsake {
  int item, count;
  Words name;
};
// Callbacks in OpenChest hold references to these rows, so the array has to stay at namespace
// scope or live as long in some other way.
const Keepsake keepsakes[] = {{starAura, 1, {"Csillagaura", "Starlight aura"}},
                              {13003, 1, {"Kerek pajzs+3", "Round shield+3"}},
                              {pearl, 5, {"Öt fehér gyöngy", "Five white pearls"}},
                              {soulStone, 10, {"Tíz lélekkő", "Ten soul stones"}},
                              {sageWords, 3, {"A bölcs három tanácsa", "Three words of the sage"}},
                              {resin, 20, {"Húsz borostyángyanta", "Twenty pieces of amber resin"}}};

struct Neighbour {
  Words name, gossip;
};
const Neighbour neighbours[] = {
    {{"Juli néniről", "About Juli néni"},
     {"Ötven éve süti a legjobb rétest. A láda az ágya alatt? Arról ne kérdezz, a kulcsa egy rejtvény.",
      "She has baked the best strudel for fifty years. The chest under her bed? Don't ask, its key is a "
      "riddle."}},
    {{"Boriról", "About Bori"},
     {"Aranyszívű lány. Még a vadkutyákat is megetetné, ha hagynák.",
      "That girl has a heart of gold. She would feed even the wild dogs, if they let her."}},
    {{"Kalmárról", "About the merchant"},
     {"Egyszer eladta a saját kalapját. Kétszer. Ugyanannak.",
      "He once sold his own hat. Twice. To the same man."}},
    {{"A Kovácsról", "About the blacksmith"},
     {"Hajnalban kezdi a kalapálást. Az óránk azóta a fiókban van.",
      "He begins to hammer at dawn. Since then our clock lies in a drawer."}},
    {{"Yonahról", "About Yonah"},
     {"Messziről jött, és olyan csészét csinál, hogy abból a víz is jobb.",
      "She came from far away, and from a cup of hers even water tastes better."}},
    {{"Parázsról, a rókáról", "About Parázs the fox"},
     {"Okosabb, mint a falu fele. De ezt meg ne mondd a falu felének!",
      "He is wiser than half of the village. But don't tell that half!"}}};

}  // namespace

// The old letter that players carry is a riddle of Juli néni's late husband, and its answer opens a chest
// from which they may take one thing. Pista bácsi, who knows everything about everybody, helps.
class RiddleTale : public PracticeAddition {
 public:
  explicit RiddleTale(PracticeSession& session);
  // Until this has run, progress is null, and the conditions below would read through a null
  // pointer.
  void Enter() override { progress = &server.OfCharacter<Progress>(); }

 private:
  // The order matters: the letter's choice is open while the stage is less than Solved, which
  // covers Unheard and Asked. A stage inserted before Solved would be covered too.
  enum Stage { Unheard, Asked, Solved, Rewarded };
  struct Progress {
    Stage stage = Unheard;
  };

  void ReadLetter();
  void Ask();
  void Judge(const std::string& written);
  void OpenChest();
  void Take(const Keepsake& keepsake);
  void Gossip();
  void Hint();

  PracticeStories& stories = server.Get<PracticeStories>();
  PracticeInventory& inventory = server.Get<PracticeInventory>();
  Progress* progress = nullptr;  // of who is in the world
};

const PartOfVillage<RiddleTale> added;

RiddleTale::RiddleTale(PracticeSession& session) : PracticeAddition(session) {
  stories.Greets("Juli néni", {"Hadd nézzelek, lelkem! Milyen sovány vagy. Egyél egy kis rétest!",
                               "Let me look at you, dear! How thin you are. Have some strudel!"});
  stories.Greets("Pista bácsi",
                 {"Ülj le, ha ráérsz. Én mindig ráérek.", "Sit down if you have time. I always do."});
  // Lets the player reread the riddle while it is unsolved. This page takes no answer; for that
  // they have to go back to Juli néni.
  stories.Add({.title = {"Gábor rejtvénye", "Gábor's riddle"},
               .opens = [this] { stories.Say({.text = riddle}); },
               .there = [this] { return progress->stage == Asked; }});
  // Stays open in Asked, so a player who closed the page without answering can start again from
  // the letter.
  stories.Add({.who = "Juli néni",
               .choice = {"Nálam van ez a megsárgult levél.", "I have this yellowed letter."},
               .follows = [this] { ReadLetter(); },
               .open = [this] { return progress->stage < Solved; },
               .marked = true});
  // Needed for those who solved the riddle but left the chest without a keepsake, by cancelling or
  // because their bags were full.
  stories.Add({.who = "Juli néni",
               .choice = {"Benézhetek a ládába?", "May I look into the chest?"},
               .follows = [this] { OpenChest(); },
               .open = [this] { return progress->stage == Solved; },
               .marked = true});
  stories.Add({.who = "Pista bácsi",
               .choice = {"Mesélj valakiről!", "Tell me about somebody!"},
               .follows = [this] { Gossip(); }});
  stories.Add({.who = "Pista bácsi",
               .choice = {"Segítesz egy rejtvényben?", "Would you help me with a riddle?"},
               .follows = [this] { Hint(); },
               .open = [this] { return progress->stage == Asked; },
               .marked = true});
}

// The stage changes before the page is shown, so even a player who leaves at once has the riddle
// in the list and can ask Pista bácsi for the hint. The letter is merely shown here; it is taken
// away in Take.
void RiddleTale::ReadLetter() {
  progress->stage = Asked;
  stories.Say(
      {.text = {"Uram teremtőm, ez az én Gáborom írása! Negyven éve ígérte, hogy elárulja, mivel nyílik "
                "a ládája. A szemem már gyenge. Felolvasnád?",
                "Good Lord, that is my Gábor's hand! Forty years ago he promised to tell me what opens "
                "his chest. My eyes are weak. Would you read it to me?"},
       .things = {{letter, {"Megsárgult levél", "Yellowed letter"}}},
       .next = [this] { Ask(); }});
}

void RiddleTale::Ask() {
  stories.Say({.text = riddle, .asks = [this](const std::string& written) { Judge(written); }});
}

void RiddleTale::Judge(const std::string& written) {
  // The whole text has to equal one of the answers: “The Sun” becomes “the sun” and matches, while
  // “the sun!” or an empty line doesn't.
  if (std::ranges::count(answers, LowerCase(CollapseWhiteSpace(written))) > 0) {
    // Set before the chest opens, so that cancelling there doesn't cost the player the solution.
    progress->stage = Solved;
    return OpenChest();
  }
  // A wrong answer costs nothing: the stage remains Asked, and trying again leads through Ask back
  // to Judge, as often as the player likes.
  stories.Say(
      {.text = {"Semmi… A láda meg se nyikkan. Pista bácsi régi barátja volt, hátha ő tudja.",
                "Nothing… The chest doesn't even creak. Pista bácsi was an old friend of his, maybe he "
                "knows."},
       .choices = {{{"Újra megpróbálom.", "I'll try again."}, [this] { Ask(); }}, {{"Bezárás", "Close"}}}});
}

// Builds the page from the keepsakes. Opening it changes no state, so it can be called straight
// from Judge or later from Juli néni's choice.
void RiddleTale::OpenChest() {
  StoryPage page{
      .text = {"Katt! A láda kinyílt. Juli néni sokáig nézi a holmikat, aztán rád mosolyog: „Nekem "
               "elég a levél. Válassz egyet, Gábor is úgy akarná!”",
               "Click! The chest is open. Juli néni looks at the things for a long time, then smiles at "
               "you: “The letter is enough for me. Choose one, Gábor would like that!”"}};
  // Things and choices are filled in the same order, so the first six choices match the six
  // things. Cancel comes after the loop and has no thing of its own.
  for (const Keepsake& keepsake : keepsakes) {
    page.things.push_back({keepsake.item, keepsake.name});
    page.choices.push_back({keepsake.name, [this, &keepsake] { Take(keepsake); }});
  }
  page.choices.push_back({{"Mégsem", "Cancel"}});
  stories.Say(std::move(page));
}

// Gives the keepsake and takes the letter within one change of the belongings. If the keepsake
// doesn't fit, the letter is left alone and the stage stays Solved, so the player can choose again
// later, even something else.
void RiddleTale::Take(const Keepsake& keepsake) {
  bool room = false;
  inventory.Change([&](PracticeBelongings& own) {
    room = own.Add(PracticeItemState(keepsake.item, keepsake.count));
    if (room) own.TakeAll(letter, 1);  // which Juli néni keeps
  });
  // Closes the tale for this character: no stage condition in the constructor accepts Rewarded,
  // which keeps the chest from being emptied one visit at a time.
  if (room) progress->stage = Rewarded;
  stories.Say(room ? StoryPage{.text = {"Vigyázz rá, lelkem. És gyere máskor is rétesre!",
                                        "Take care of it, dear. And come again for strudel!"}}
                   : StoryPage{.text = {"Tele van a táskád, lelkem. A láda megvár.",
                                        "Your bags are full, dear. The chest will wait."}});
}

// Shows the list of neighbours, and after each piece of gossip calls itself again through next, so
// the player returns to the list until they choose Close.
void RiddleTale::Gossip() {
  StoryPage page{.text = {"Kiről meséljek?", "About whom?"}};
  for (const Neighbour& neighbour : neighbours)
    page.choices.push_back({neighbour.name, [this, &neighbour] {
                              stories.Say({.text = neighbour.gossip, .next = [this] { Gossip(); }});
                            }});
  page.choices.push_back({{"Bezárás", "Close"}});
  stories.Say(std::move(page));
}

// Leaves the stage at Asked, so the hint can be heard repeatedly before the riddle is solved.
void RiddleTale::Hint() {
  stories.Say(
      {.text = {"Gábor rejtvénye! Mindig ugyanazt kérdezte. Nézz fel délben, de ne sokáig, mert "
                "könnyezni fog a szemed.",
                "Gábor's riddle! He always asked the same one. Look up at noon, but not for long, or your "
                "eyes will water."}});
}
