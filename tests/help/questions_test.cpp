// What players ask, as they write it, and what the helper of the practice world answers.
#include <gtest/gtest.h>

#include <chrono>

#include "companions/practice_assets.h"
#include "engine/device/archive.h"
#include "engine/json/record.h"
#include "support/help_dialogue.h"

namespace {

// The helper gets its knowledge as one list made of two sources: the book packed into the built
// application, then the records which the settings supply in code. Reading the built package means
// that a changed help.json counts here only once it has been packed again.
std::vector<QzHelpRecord272> Records() {
  const Archive package(BuiltContent("application.zip"));
  std::vector<QzHelpRecord272> records =
      *ReadRecord<QzHelpBook272>(package.Read("assets/ui/qz72/help.json"))->records;
  // The settings bring their own records, so a helper made from the book alone would lack them.
  // They are moved to the end, which leaves the book's records first and in their own order.
  std::ranges::move(QzHelpSettings272::Records(), std::back_inserter(records));
  return records;
}

// Stand for the two replies that name no record. No record may have either of them as its id, or
// the tables below could not tell the two apart.
constexpr const char *asksBack = "?", *staff = "staff";

// Boils a reply down to one word that a table can hold. The kind is looked at before the source,
// so a reply that asks back or hands over counts as such even if it also carries a record. A reply
// with neither gives an empty text, which no row expects, so it fails. The result is a
// std::string, and therefore EXPECT_EQ compares the letters and not the pointers.
std::string Answer(QzHelpDialogue272& helper, const char* question) {
  const QzHelpReply272 reply = helper.Ask(question, {.level = 3});
  return reply.kind == QzHelpReply272::Kind::Clarify   ? asksBack
         : reply.kind == QzHelpReply272::Kind::Handoff ? staff
         : reply.source                                ? reply.source->id
                                                       : "";
}

}  // namespace

TEST(HelpQuestions, AreAnswered) {
  // Many rows guard each other, so a word added to one record can take a question away from
  // another. "Túl kicsi a" leads to bags, minimap or letters, depending on the last word alone.
  // "Kérek", "kerék" and "kerek" differ only in their accents, yet the first is asked back about,
  // the second leads to Uriel and the third to wearing a shield. "Ki" is "out" in "hogyan lépek
  // ki" and "who" in "ki a boltos". When a row fails after a change to the records, look at its
  // neighbours too.
  const struct {
    // The language the helper is set to, not the one the question is written in: some rows ask in
    // the other language and must still find their record.
    bool english;
    const char *question, *answer;
  } asked[] = {
      // In whole sentences, and in half ones
      {false, "Hol kapok lovat?", "mounts.horse"},
      {false, "Hogyan állítsam a kamerát?", "settings.camera"},
      {false, "Hol van Kloé?", "people.kloe"},
      {false, "Hol kapok fejleszthető fegyvert?", "growth.weapon75"},
      {false, "kovács hol", "people.smith"},
      {false, "küldetések", "play.quests"},
      {false, "meghaltam mi van", "play.death"},
      {false, "eltűnt egy gomb", "settings.reset"},
      {true, "Where can I get an upgradable weapon?", "growth.weapon75"},
      {true, "How do I adjust the camera?", "settings.camera"},
      {true, "i died", "play.death"},
      {true, "bag is full", "items.bags"},
      {false, "eltűnt a kardom", "play.lost"},
      {true, "open my own shop", "money.stall"},
      // Without accents, and in a hurry
      {false, "hol veszek potit", "items.potion"},
      {false, "hogy tudok cserelni valakivel", "money.trade"},
      {false, "szaggat a jatek", "settings.frames"},
      {false, "kamrea", "settings.camera"},
      {false, "biolgus mit ker", "biology.biology"},
      {false, "ELAKADTAM!!!", "play.stuck"},
      {true, "how do I get a hrose", "mounts.horse"},
      {true, "blacksmit", "people.smith"},
      {true, "invite freind to party", "social.party"},
      {true, "game is too drak", "settings.brightness"},
      // In a newcomer's words
      {false, "Mit csináljak?", "play.start"},
      {true, "what now", "play.start"},
      {false, "hogy csináljam meg ezt a küldetést", "play.quests"},
      {false, "hogyan lépek szintet", "growth.levels"},
      {false, "hol van a rét", "travel.farming"},
      {false, "hol van a mikulás", "people.santa"},
      {true, "what are socks for", "people.santa"},
      {false, "hogy lehet lóra ülni", "mounts.horse"},
      {true, "how do i get off the horse", "mounts.horse"},
      {false, "hogy iszom meg az italt", "items.potion"},
      {true, "how do i get back to the village", "travel.teleport"},
      {false, "hogy veszem fel a páncélt", "items.wear"},
      {true, "how do i close this window", "play.window"},
      {false, "nem tudok mozogni", "play.move"},
      {true, "somebody bothers me", "social.block"},
      {false, "hol a bolt", "people.merchant"},
      {false, "hol a raktár", "items.storage"},
      {false, "hogyan írok egy barátomnak", "social.chat"},
      {true, "how do i open a chest", "items.chest"},
      {false, "elfogytak a nyilaim", "items.arrow"},
      {false, "véletlenül eladtam a kardom", "money.mistake"},
      {false, "nem hallok semmit", "settings.sound"},
      {false, "hol tudom eladni a cuccaimat", "money.sell"},
      {true, "i sold my sword by mistake", "money.mistake"},
      {false, "hogy ülök fel a farkasra", "mounts.wolf"},
      {false, "mit csináljak a pontokkal", "growth.stats"},
      {true, "how do i use skill points", "growth.skills"},
      {false, "hol olvasom a leveleimet", "play.letters"},
      {false, "mi az a vip", "money.vip"},
      {true, "how do i get a pet", "companions.pet"},
      {false, "elfelejtettem a jelszavam", "play.password"},
      {true, "letters are too small", "play.small"},
      {false, "hogyan váltok csatornát", "play.channel"},
      {false, "hogyan párbajozok valakivel", "social.duel"},
      {false, "hogyan hívok meg valakit", "social.party"},
      {true, "what is the switchbot", "items.switchbot"},
      {true, "i died what now", "play.death"},
      {false, "el akarom adni a kardom", "money.sell"},
      {false, "elfelejtettem hol van a kovács", "people.smith"},
      {true, "make the letters bigger", "play.small"},
      {true, "my bag is too small", "items.bags"},
      {true, "how to change chanel", "play.channel"},
      {true, "how do i duel my friend", "social.duel"},
      // That sounds like another question
      {false, "Hogyan fogadjam el a párbajt?", "social.duel"},
      {false, "hogyan fogadom el a barátkérést", "social.friends"},
      {false, "fel akarom adni a küldetést", "play.quests"},
      {false, "hány pontot adjak életerőre", "growth.stats"},
      {false, "kinek adjam el a kardomat", "money.sell"},
      {false, "itt akadtam el", "play.stuck"},
      {true, "How do I get rid of my pet?", "companions.pet"},
      {true, "how do i get rid of old things", "money.sell"},
      {false, "Túl kicsi a táska", "items.bags"},
      {false, "túl kicsi a térkép", "settings.minimap"},
      {false, "túl kicsi a szöveg", "play.small"},
      {true, "I can't read the map", "settings.minimap"},
      {true, "i can't read the text", "play.small"},
      {false, "Mire költsem el a yangot?", "money.yang"},
      {false, "mire költsem el a pontjaimat", "growth.stats"},
      {true, "Get back my deleted character", "play.deletion"},
      {true, "can i get back my sword", "money.mistake"},
      {true, "i accepted a friend request by mistake", "social.friends"},
      {true, "a button is gone", "settings.reset"},
      {true, "how do i trade with another character", "money.trade"},
      {true, "how do i put one item on a quick slot", "items.quickslot"},
      {true, "i don't know what the smith does", "people.smith"},
      {false, "hogyan hívok kispetet", "companions.pet"},
      {false, "hogy veszem fel a küldetést", "play.quests"},
      {false, "Hogy tudok kilépni a csoportból?", "social.party"},
      {false, "hogyan lépek ki", "play.character"},
      {false, "hogy törlöm a karakterem", "play.deletion"},
      {false, "hol találom a kincstárat", "money.points"},
      {false, "kalóz érme mire jó", "money.points"},
      {false, "hogy tudok csoportot csinálni", "social.party"},
      {true, "how do i get rid of my armor", "money.sell"},
      {false, "hogyan fejlesztem a képességeimet", "growth.skills"},
      {false, "Hogy lépek ki a partyból?", "social.party"},
      {false, "Hogy lépjek ki a dungeonból?", "travel.teleport"},
      {false, "Hogy lépek ki a cseréből?", "money.trade"},
      {false, "Hogy lépek ki a harcból?", "play.attack"},
      {false, "ki a boltos", "people.merchant"},
      {false, "hogy nyitom ki a boltot", "people.merchant"},
      {false, "Kérek segítséget", asksBack},
      {false, "mire jó a kerék", "people.uriel"},
      {false, "hogyan veszem fel a kerek pajzsot", "items.wear"},
      {false, "Hogy lépjek ki a menüből?", "play.window"},
      {true, "text too small", "play.small"},
      {true, "everything is too dark", "settings.brightness"},
      // With the phrase at its edge
      {false, "Adjam el a régi pajzsomat?", "money.sell"},
      {true, "sword is gone", "play.lost"},
      {true, "own shop", "money.stall"},
      {true, "what can i put on", "items.wear"},
      // In the other language
      {false, "where is the horse", "mounts.horse"},
      {true, "hol van a kovacs", "people.smith"},
      // What could mean several things
      {false, "az a dolog", asksBack},
      {true, "what do wild dogs drop", asksBack},
      // What nobody has told the helper
      {false, "hány játékos van fent", staff},
      {false, "hol lehet házat venni", staff},
      {false, "mennyibe kerül a játék", staff},
      {false, "hogy repülök a holdra", asksBack},
      {true, "can i buy a house here", staff},
      {true, "who made this game", staff},
      {true, "is there a guild war tonight", staff},
      {true, "order a pizza", asksBack},
      // What only people can settle
      {false, "visszakérem a fizetést", staff},
      {true, "I was banned for nothing", staff},
  };
  const std::vector<QzHelpRecord272> records = Records();
  for (const auto& [english, question, answer] : asked) {
    // Each question meets a new helper. With a shared one, a vague question such as "az a dolog"
    // could be understood from the row before it, and the result would hang on the order of the
    // table.
    QzHelpDialogue272 helper(records, english);
    EXPECT_EQ(Answer(helper, question), answer) << question;
  }
}

// Here one helper hears all the lines in turn, because what is tested is its memory. "És hol
// találom?" names nothing and has to be taken as a question about the smith.
TEST(HelpQuestions, FollowEachOther) {
  QzHelpDialogue272 helper(Records(), false);
  // The order matters. "3" means something only after the helper has asked back, where it picks
  // companions.pet, and "ki adja?" is then about the pet and no longer about the smith. Taking out
  // or moving a row changes what the later ones mean.
  const std::pair<const char*, const char*> said[] = {
      {"hol van a kovács", "people.smith"},
      {"és hol találom?", "people.smith"},
      {"Nem értem!", asksBack},
      {"hm", asksBack},
      {"3", "companions.pet"},
      {"ki adja?", "companions.pet"},
  };
  for (const auto& [question, answer] : said) EXPECT_EQ(Answer(helper, question), answer) << question;
}

// With as many records as there can be, between two frames.
TEST(HelpQuestions, AreAnsweredAtOnce) {
  std::vector<QzHelpRecord272> records = Records();
  // Fills the list up to 1000 with copies. Each turn adds one record and moves one ahead, so the
  // index stays inside the list, and once the first ones are used up it copies the copies. With
  // 300 to begin with, i = 300 meets the copy made at i = 0, whose id then ends in ".0.300". The
  // last number differs each time, so no two copies share an id.
  for (int i = 0; records.size() < 1000; ++i) {
    // A copy of its own and not a reference, since the push_back below may move the whole list to
    // another place in memory.
    QzHelpRecord272 record = records[size_t(i)];
    record.id += "." + std::to_string(i);
    records.push_back(std::move(record));
  }
  QzHelpDialogue272 helper(std::move(records), true);
  double fastest = 1;  // s; the machine may be busy otherwise
  // The best of twenty runs counts. Another program can make a run slower but never faster, so the
  // minimum comes nearest to what the helper itself needs, where an average would fail on a busy
  // machine.
  for (int i = 0; i < 20; ++i) {
    const auto begun = std::chrono::steady_clock::now();
    // Four of the words are misspelt, so that finding a record in spite of typing errors is part
    // of what is timed.
    helper.Ask("how do i make my swrod and my amour better withuot losing everthing", {.level = 3});
    fastest =
        std::min(fastest, std::chrono::duration<double>(std::chrono::steady_clock::now() - begun).count());
  }
  // Two milliseconds are about an eighth of a frame at 60 frames a second.
  EXPECT_LT(fastest, 0.002);
}
