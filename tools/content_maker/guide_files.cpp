/*
 * Writes two JSON documents for the game's guide: its topics with the equipment exchanges, and a
 * list of where things come from. The first goes through the practice items and makes a link for
 * each exchange their grades allow. For the second, several functions put vnums with Hungarian and
 * English words into one Sources, which shares rows with equal words and is written out at the
 * end. Both are derived from the lists that describe goods, drops and work, so a change there
 * shows up here on the next run. A few prices, grades and levels become part of the sentences.
 */
#include "guide_files.h"

#include <map>
#include <set>

#include "companions/drop_list.h"
#include "companions/equipment_list.h"
#include "companions/goods_list.h"
#include "companions/market_goods.h"
#include "content_folder.h"
#include "engine/json/record.h"
#include "guide_topics.h"
#include "support/guide_book.h"
#include "support/item_sources.h"

namespace {

using namespace practice_equipment;

// The source date of the guide; as a constant it doesn't change when the content is made again.
constexpr const char* made = "2025-06-02";

// The vnum must belong to a known item, for the result of the search is used without a check.
// Callers also pass the vnum of a higher grade, so the search has to find those, too.
std::string Name(int vnum, bool english) {
  const PracticeItem& item = *FindPracticeItem(vnum);
  return item.Name(english ? item.english : item.hungarian, vnum);
}

// ---- What equipment can become

std::vector<int> ClassesOf(const PracticeItem& item) {
  // What isn't a weapon counts for all four classes.
  if (item.type != ItemType::weapon) return {0, 1, 2, 3};
  // The position is the weapon's sub-type, which must be 0 to 5. Sub-type 0 goes to classes 0, 1
  // and 2; a new sub-type needs its own entry here.
  const std::vector<int> wielders[] = {{0, 1, 2}, {1}, {1}, {0}, {3}, {3}};  // by sub-type
  return wielders[item.sub];
}

// Body armour is asked for before the other pieces, and whatever is neither weapon, body armour,
// helmet nor shield ends up among the jewels.
std::string_view KindOf(const PracticeItem& item) {
  // Taken apart by position, so these four names depend on the order of `kinds`.
  const auto& [weapons, armours, guards, jewels] = QzMobileGuideData::kinds;
  if (item.type == ItemType::weapon) return weapons;
  if (item.sub == ArmourType::body) return armours;
  return item.sub == ArmourType::helmet || item.sub == ArmourType::shield ? guards : jewels;
}

// One step of the exchanger. Grades of an item have consecutive vnums, so adding the grade to the
// base vnum names the thing given and adding exchangeGrades the thing received. Level, kind and
// classes come from the item itself and are the same for all its links.
QzGuideLink LinkFrom(const PracticeItem& item, int grade) {
  const int from = item.vnum + grade, to = from + exchangeGrades;
  QzGuideLink link{.from = from, .to = to, .level = LevelFor(item)};
  link.fromName = Name(from, false);
  link.toName = Name(to, false);
  link.kind = KindOf(item);
  link.source = "cube";
  link.classes = ClassesOf(item);
  // The needs depend on the grade handed in, not on the one received.
  for (const auto& [material, count] : ExchangersWork(grade).needs)
    link.materials.push_back({material, count});
  return link;
}

// An item gets a link for each grade that still has one exchangeGrades above it. With ten grades
// and steps of three these are 0 to 6, the last leading to 9; an item with too few grades gets
// none. `chains` is reached through ->, so it must hold a list before the first link.
std::string GuideBook() {
  QzMobileGuideData book{.schema = 1, .sourceDate = made, .topics = GuideTopics(), .chains{{}}};
  for (const PracticeItem& item : practice_items::all)
    for (int grade = 0; grade + exchangeGrades < item.grades; ++grade)
      book.chains->push_back(LinkFrom(item, grade));
  return WriteRecord(book);
}

// ---- Where things come from

struct Words {
  // A text in both languages, so that neither can be passed on without its place for the other.
  std::string hungarian, english;
};

// Collects rows of words and, for each vnum, the positions of its rows. Rows are only ever
// appended, as the positions stored in `items` and in the map would otherwise point to the wrong
// words. File comes after the last Add and is called once, because it appends the items to the
// document.
class Sources {
 public:
  // The same words are one row, whatever comes from there.
  void Add(int vnum, const Words& title, const Words& detail) {
    // The key is the Hungarian title and detail; the English words don't take part, so those of
    // the first call stay. The number offered is the size before the push, which is just where a
    // new row will land; for a known key the map keeps the old number.
    const auto [known, isNew] =
        rows.try_emplace(title.hungarian + '\n' + detail.hungarian, static_cast<int>(document.rows->size()));
    if (isNew)
      document.rows->push_back(
          {title.hungarian, title.english, detail.hungarian, detail.english, "practice village"});
    // The first mention of a vnum creates its empty list. A source told twice for the same thing
    // is kept once, and the order of the calls remains.
    std::vector<int>& own = items[vnum];
    if (std::ranges::find(own, known->second) == own.end()) own.push_back(known->second);
  }

  // The map hands out the vnums in ascending order, so the file doesn't depend on the order in
  // which things were added.
  std::string File() {
    for (const auto& [vnum, own] : items) document.items->push_back({vnum, own});
    return WriteRecord(document);
  }

 private:
  // Both lists are used through ->, so they have to exist before the first Add.
  QzGuideSources267 document{.schema = 267, .rows{{}}, .items{{}}};
  std::map<std::string, int> rows;
  std::map<int, std::vector<int>> items;
};

// Takes int64_t, so counts, vnums and larger prices all go through the same function.
std::string Text(int64_t number) { return std::to_string(number); }

// Three kinds of sellers: the merchant with a price in Yang, the Itemshop with one in dragon
// coins, and the players' stalls with none.
void AddShops(Sources& sources) {
  constexpr int profit = 4;  // times what the merchant pays
  const Words merchant{"Kalmár, a kereskedő", "The merchant"};
  // The price is for the whole bundle: 200 pieces worth 5 each cost 4 * 200 * 5 = 4000. Count and
  // price are part of the words, so offers that agree in both share a row.
  const auto sell = [&](const practice_goods::MerchantOffer& offer) {
    const std::string count = Text(offer.bundle),
                      price = Text(profit * offer.bundle * PracticeWorth(offer.vnum));
    sources.Add(offer.vnum, merchant,
                {"A falu terén árulja: " + count + " db " + price + " Yang.",
                 "Sold on the village square: " + count + " for " + price + " Yang."});
  };
  std::ranges::for_each(practice_goods::remedies, sell);
  std::ranges::for_each(practice_goods::gear, sell);
  // These prices are taken as listed, without the merchant's factor.
  for (const auto& ware : practice_goods::mallWares)
    sources.Add(ware.vnum, {"Itemshop", "Itemshop"},
                {Text(ware.count) + " db " + Text(ware.price) + " sárkányérméért; a Bolt gomb nyitja.",
                 Text(ware.count) + " for " + Text(ware.price) + " dragon coins; the Shop button opens it."});
  // The words name neither keeper nor price, so the whole market is a single row, and a thing
  // found at several stalls still points to it once.
  for (const auto& keeper : market_goods::keepers)
    for (const auto& ware : keeper.wares)
      sources.Add(ware.vnum, {"A játékosok piaca", "The players' market"},
                  {"A tér mögötti bódékban bukkan fel. Az árat a tulajdonosa szabja meg.",
                   "Turns up in the stalls behind the square. Its owner sets the price."});
}

// Describes drops in words instead of numbers. Each entry of `prey` is looked up by race and
// level, and the place and the frequency are joined into one detail.
void AddPrey(Sources& sources) {
  constexpr int dog = 101, stone = 8001, always = 1'000'000, rare = 1'000;  // the latter in millionths
  const Words outside{"A falu szélén és Javornban.", "At the edge of the village and in Javorn."},
      deep{"A Kaszás dungeonban.", "In the Reaper dungeon."};
  // The stone appears twice with the same race; level, name and place differ, and the level is
  // part of the question for its drops.
  const struct {
    int race, level;
    Words name, where;
  } prey[] = {{dog, 6, {"Vadkutyák", "Wild dogs"}, outside},
              {stone, 5, {"Kelvorkövek", "Kelvor stones"}, outside},
              {stone, 12, {"Ősi Kelvorkövek", "Old Kelvor stones"}, deep}};
  for (const auto& [race, level, name, where] : prey) {
    // Starts anew for each prey. If a thing is listed more than once among its drops, the first
    // entry decides the words; otherwise one prey could say both sometimes and hardly ever about
    // the same thing.
    std::set<int> told;
    for (const PracticeDrop& drop : PracticeDropsOf(race, level)) {
      if (!told.insert(drop.vnum).second) continue;
      // A chance of 1,000,000 always comes, 1,001 to 999,999 sometimes, and 1,000 or less hardly
      // ever. The leading space separates this sentence from the place before it.
      const Words often = drop.chance == always ? Words{" Mindig hagynak ilyet.", " They always leave it."}
                          : drop.chance > rare
                              ? Words{" Néha hagynak ilyet.", " They sometimes leave it."}
                              : Words{" Nagyon ritkán hagynak ilyet.", " They hardly ever leave it."};
      sources.Add(drop.vnum, name, {where.hungarian + often.hungarian, where.english + often.english});
    }
  }
}

// Tells how each higher grade is reached, by the blacksmith's single steps and by Sel-Vorong's
// longer ones, and then which materials are exchanged for others.
void AddWork(Sources& sources) {
  for (const PracticeItem& item : practice_items::all) {
    // With one grade there is nothing to improve.
    if (item.grades == 1) continue;
    for (int grade = 1; grade < item.grades; ++grade) {
      // Asked for the grade that is brought, one below the result: the row of a +1 thing tells the
      // work on +0. Items don't appear in the words, so equal steps of different items share a
      // row.
      const Work work = SmithsWork(grade - 1);
      const std::string from = Text(grade - 1), chance = Text(work.chance), price = Text(work.price);
      sources.Add(
          item.vnum + grade, {"Kovács", "Blacksmith"},
          {"A +" + from + " fokozatból készíti, " + price + " Yangért, " + chance + "% eséllyel.",
           "Made from grade +" + from + " for " + price + " Yang, with a chance of " + chance + "%."});
    }
    // Begins with the lowest grade an exchange can lead to. These are the same pairs as the links
    // in GuideBook, seen from the result: with steps of three, +3 comes from +0.
    for (int grade = exchangeGrades; grade < item.grades; ++grade)
      sources.Add(item.vnum + grade, {"Sel-Vorong", "Sel-Vorong"},
                  {"A +" + Text(grade - exchangeGrades) + " fokozatból váltja át, a bónuszaival együtt.",
                   "Exchanged for grade +" + Text(grade - exchangeGrades) + "; its bonuses stay."});
  }
  // Stands outside the loop over the items, since these exchanges have a list of their own. The
  // name of the material is looked up, so it must be a known item.
  for (const auto& exchange : practice_goods::exchanges)
    sources.Add(exchange.reward, {"Sel-Vorong", "Sel-Vorong"},
                {Text(exchange.needed) + " db ebből: " + Name(exchange.material, false) + ".",
                 "For " + Text(exchange.needed) + " of these: " + Name(exchange.material, true) + "."});
}

// Covers what is given rather than sold, dropped or made: trials, the journal, dragons, the plan
// by level, first gifts and a quest.
void AddGifts(Sources& sources) {
  using namespace practice_items;
  for (const auto& treasure : practice_goods::treasures)
    sources.Add(treasure.vnum, {"Uriel próbái", "Uriel's trials"},
                {"A kártyák egyike mögött lapulhat.", "It may hide behind one of his cards."});
  // A gift without a positive vnum is no item and is left out. Days count from 0, so day 0 is told
  // as the first.
  for (const QzJournalReward& gift : practice_goods::journalGifts)
    if (gift.vnum > 0)
      sources.Add(
          static_cast<int>(gift.vnum), {"Ajándéknapló", "Gift journal"},
          {"A " + Text(gift.day + 1) + ". nap ajándéka.", "The gift of day " + Text(gift.day + 1) + "."});
  for (const int dragon : {emberDragon, frostDragon, forestDragon, stormDragon, shadowDragon, sunDragon})
    sources.Add(
        dragon, {"Sárkánybefogás", "Dragon capture"},
        {"Aki kiállja a próbát, egy társat választhat.", "Who passes the trial chooses a companion."});
  // Only the level changes in these words, so all things that come at the same level share one
  // row.
  const auto reached = [&](int vnum, int level) {
    sources.Add(vnum, {"Fejlődési terv", "Progression plan"},
                {"A " + Text(level) + ". szinten jár a régi helyett.",
                 "Takes the place of your old one at level " + Text(level) + "."});
  };
  // Each successor is entered under its finer piece, the one received.
  for (const Successor& successor : successors) reached(successor.finer, finerLevel);
  reached(royalArmour, royalLevel);
  for (const int vnum : lastSet) reached(vnum, lastLevel);
  const Words first{"Első ajándékok", "First gifts"},
      given{"Minden új karakter megkapja.", "Every new character gets it."};
  for (const int weapon : starterWeapons) sources.Add(weapon, first, given);
  // Named vnums and plain numbers mix freely here. Add doesn't look them up, so a number is
  // written as it stands.
  for (const int vnum :
       {starterWings, letter, foxSeal, wanderingDragon, 50301, 50304, 50600, 85101, 85102, brokenStone,
        elementSeal, ringOfFriends, lifeElixir, manaElixir, braveryCape, specialFunctions})
    sources.Add(vnum, first, given);
  const Words tale{"Bori elveszett kosara", "Bori's lost basket"},
      thanks{"Bori hálája, ha visszakapja a kosarát.", "Bori's thanks for her basket."};
  for (const int vnum : {ironChest, ravenWings}) sources.Add(vnum, tale, thanks);
}

// The order of these calls is seen in the result: it numbers the rows, and a thing with several
// sources lists its shops first, then prey, work and gifts. File has to come last.
std::string ItemSourceBook() {
  Sources sources;
  AddShops(sources);
  AddPrey(sources);
  AddWork(sources);
  AddGifts(sources);
  return sources.File();
}

}  // namespace

// Each document is built in full before it is handed to the folder. The two don't depend on each
// other.
void MakeGuide(const ContentFolder& assets) {
  assets.Write("ui/guide-v065/catalog.json", GuideBook());
  assets.Write("ui/qz67/item-sources.json", ItemSourceBook());
}
