/*
 * Describes the things of the practice world in one constant table and looks item numbers up in
 * it. A row can stand for a run of grades: Has matches a number to its row, and the distance from
 * the row's vnum is the grade, which Name and PracticeWorth then use. The constants above the
 * table name numbers that code has to refer to, and some begin a run whose next numbers have a set
 * order. Bonuses have a table of their own, keyed by type and not by item number.
 */
#pragma once
#include <algorithm>
#include <string>
#include <string_view>

#include "companions/pet_list.h"
#include "engine/base/find.h"
#include "session/item_facts.h"

// What there is in the practice village, beside what new characters choose (session/starter_choices.h). The
// content maker names and draws it, and the practice server hands it out.
struct PracticeItem {
  // Rows must not share numbers, since a number in two ranges would have two names and two prices.
  // Emerald armour begins at 11210, right where the ten grades of Midnight armour from 11200 end.
  int vnum = 0;    // of the first grade
  // With 10, the grades run from +0 to +9 and the last number is vnum + 9. With 1 there is no
  // grade to tell, and Name leaves the suffix out.
  int grades = 1;  // each has the next number; the smith leads from one to the next
  // Views own no text, so a row needs strings that outlive it; literals do.
  std::string_view hungarian, english;
  // What sub means depends on type: 2 is a bow among weapons, while armour and costumes take
  // theirs from ArmourType and CostumeType. Compare the type first.
  int type = 0, sub = 0;
  // In the table this is 3 for greatswords, 2 for swords, bows, body armour and body costumes, and
  // 1 for the rest. A weapon's costume is as high as the weapon.
  int height = 1;  // cells
  // Bit masks, joined with |. The two sets are separate: stacksFlag belongs in the first, while
  // noSaleFlag, noDropFlag and noDeletionFlag belong in the second.
  int64_t flags = 0, antiFlags = 0;
  // A row of the table has either a price or some antiFlags, never both and never neither. So a
  // price of 0 goes with noSaleFlag or noDropFlag.
  int price = 0;  // that is paid for the first grade, yang
  // What it is good for, where its kind doesn't say so.
  std::string_view purpose{}, englishPurpose{};

  // The upper end is left out: for vnum 10 with 10 grades, 10 to 19 are in and 20 is not. The
  // argument is 64 bits wide, so a number too big for int is compared as it is and not cut down to
  // one that might fit.
  bool Has(int64_t item) const { return item >= vnum && item < vnum + grades; }
  // The caller passes the row's name in the language it wants, and an item for which Has holds.
  // That is not checked here: a number below vnum would give a negative grade.
  std::string Name(std::string_view name, int64_t item) const {  // in either language
    // 11216 in the row of 11210 gives "Emerald armour+6", and a first grade gets "+0". A row with
    // a single grade gives the bare name.
    return std::string(name) + (grades > 1 ? '+' + std::to_string(item - vnum) : "");
  }
};

namespace practice_items {

using namespace ItemType;
using namespace ArmourType;

// The large potion's number is one below the small one's, yet they are not grades of one thing:
// each has a row with a single grade and a price of its own.
inline constexpr int manaPotion = 27004, bigPotion = 1'101'000, smallPotion = 1'101'001;
// The elixirs lack stacksFlag, unlike the potions and the cape, so two of them can't be treated as
// one pile.
inline constexpr int lifeElixir = 72723, manaElixir = 72727, braveryCape = 70038;
// strengthStone + 1 is the Stone of swiftness, so the number after this one is taken. Sub-types
// tell the stones apart: 0 for these two, 1 for the golden one and 2 for the broken one.
inline constexpr int strengthStone = 28430, goldStone = 28530, brokenStone = 28960;
inline constexpr int skillBook = 50300, soulStone = 50513, lifeFruit = 71107;
// Both have the sub-type toRead, like the books they help with. That sub-type alone therefore
// doesn't tell a book from a help; a check has to know these two by number.
inline constexpr int clearMind = 71001, sageWords = 71094;  // they help who reads
// Goes with type use. The skill book is not found this way, since it has a type of its own, book,
// with sub-type 0. The soul stone and the books of leadership, combos, polymorphy and mining do
// have this one.
inline constexpr int toRead = 9;                            // sub-type of things to use
// firstRoll begins a pair: it is for average damage, and firstRoll + 1 for skill damage. The bonus
// types go the other way round, 71 for skill and 72 for average damage, so the same offset added
// to both would mix them up.
inline constexpr int bonusScroll = 71085, switcher = 71086, bonusMarble = 71090, firstRoll = 89083;
// The two chests differ in type: the wooden one is a chest, the iron-bound one has type use with
// sub-type 4. A search for type chest finds just the first.
inline constexpr int ore = 30003, resin = 30005, pearl = 30019, woodenChest = 50011, ironChest = 50012;
// iceWings is 85200 and the winter's wings start at 85201, so there are no free numbers right
// after it.
inline constexpr int falconWings = 85001, ravenWings = 85121, iceWings = 85200, sunAura = 62101,
                     starAura = 62161;
inline constexpr int galaBody = 2515, horseSeal = 71114;
// Adding a weapon's sub-type gives its costume: a bow has sub-type 2, and 54909 + 2 is the Golden
// bow. The winter weapons keep the same order. The Moonlit ones from 40230 do not: there the
// greatsword comes second, and 40232 has no row.
inline constexpr int galaWeapon =
    54909;  // of the first kind; the others follow as models/weapon_types.h has them
inline constexpr int coinVoucher = 80014;
// The index is the item less coinVoucher: 80015 is at 1 and worth 500. The vouchers' names and
// purposes state these sums as text and the mall's prices repeat them, so all of these have to
// change together.
inline constexpr int voucherWorth[]{100, 500, 1000};  // dragon coins, of the vouchers from that one on
// The upper end comes from voucherWorth, so this holds for 80014 to 80016. A sum added there makes
// the next number a voucher at once, which then needs a row in the table too, or it has no name.
constexpr bool IsVoucher(int64_t item) {
  // std::size gives an unsigned number; the cast keeps the sum and the comparison signed, like the
  // item.
  return item >= coinVoucher && item < coinVoucher + int64_t{std::size(voucherWorth)};
}
// The first three lie three apart, but their rows have a single grade. Numbers between them, such
// as 170269, belong to no row.
inline constexpr int emberDragon = 170268, frostDragon = 170271, forestDragon = 170274, stormDragon = 191409,
                     shadowDragon = 191410, sunDragon = 191411, wanderingDragon = 170950;
// foxSeal opens a run of six seals, 53005 to 53010, whose rows take their names from
// practicePets[0] to practicePets[5] in that order. A pet's seal is thus foxSeal plus its index,
// and neither side can be reordered alone.
inline constexpr int dragonCoin = 170086, foxSeal = 53005;
// Of the winter's feast; there are several with the numbers that follow.
inline constexpr int winterGlow = 62400, winterWeapon = 985020, winterCap = 60064, winterAura = 62300,
                     winterWings = 85201;
// The coats don't run on as the caps do. The caps of Santa, the snow king and the elf are
// winterCap, + 1 and + 2, but the elf's suit jumps to 985070, so an offset that fits a cap doesn't
// always fit its coat.
inline constexpr int santasCoat = 985060, snowKingsCoat = 985061, elfsSuit = 985070;
// The fox cub and the calf have sub-type 30. The two reindeer have 0, which they share with the
// dragons and the bay horse but also with potions, so type and sub-type don't set them apart.
inline constexpr int polarFoxSeal = 190410, calfSeal = 190411, frostReindeerSeal = 183055,
                     reindeerSeal = 183056;
// What pets cost and grow by: points, two kinds of chests, and the coin that pays for a new one.
inline constexpr int magicPoint = 170085, magicChest = 170824, largeMagicChest = 170825, pirateCoin = 170087;
inline constexpr int elementSeal = 72310;
// The arrow is of type weapon, with the sub-type arrowWeapon. Code that picks weapons by type
// meets it too, and it is the one weapon here that stacks.
inline constexpr int arrow = 8000, letter = 50090, ringOfFriends = 72001;
// The one row with noDeletionFlag, set together with noDropFlag and noSaleFlag.
inline constexpr int specialFunctions = 190670;  // opens what the server lets its players set

// Rows are filled by position, so a field put into the middle of PracticeItem would shift the
// values after it; new fields with a default belong at the end. Rows that stop early leave the
// price at 0 and the purposes empty, as costumes, seals and glows do. The order of rows means
// nothing as long as no number lies in two ranges. What goods_list.h offers needs a row here,
// unless it comes from the starter lists, or it has neither a name nor a worth.
inline constexpr PracticeItem all[]{
    // Weapons
    {10, 10, "Viharkard", "Storm sword", weapon, 0, 2, 0, 0, 900},
    {1000, 10, "Árnytőrök", "Shadow daggers", weapon, 1, 1, 0, 0, 900},
    {2000, 10, "Sólyomíj", "Falcon bow", weapon, 2, 2, 0, 0, 950},
    {3000, 10, "Sziklatörő", "Rockbreaker", weapon, 3, 3, 0, 0, 1200},
    {5000, 10, "Hajnalharang", "Dawn bell", weapon, 4, 1, 0, 0, 900},
    {7000, 10, "Szélfogó legyező", "Windcatcher fan", weapon, 5, 1, 0, 0, 900},
    {310, 10, "Királykard", "King's sword", weapon, 0, 2, 0, 0, 4500},
    {1130, 10, "Királytőrök", "King's daggers", weapon, 1, 1, 0, 0, 4500},
    {2150, 10, "Királyíj", "King's bow", weapon, 2, 2, 0, 0, 4700},
    {3160, 10, "Királypallos", "King's greatsword", weapon, 3, 3, 0, 0, 6000},
    {5110, 10, "Királyharang", "King's bell", weapon, 4, 1, 0, 0, 4500},
    {7110, 10, "Királylegyező", "King's fan", weapon, 5, 1, 0, 0, 4500},
    {arrow, 1, "Acélhegyű nyíl", "Steel-tipped arrow", weapon, arrowWeapon, 1, stacksFlag, 0, 2,
     "Az íjhoz kell, lövésenként egy.", "For your bow, one for each shot."},
    // Armour and jewels
    {11200, 10, "Éjfélvért", "Midnight armour", armour, body, 2, 0, 0, 1100},
    {11210, 10, "Smaragdvért", "Emerald armour", armour, body, 2, 0, 0, 2400},
    {11290, 10, "Királyvért", "Royal armour", armour, body, 2, 0, 0, 6000},
    {12200, 10, "Vassisak", "Iron helmet", armour, helmet, 1, 0, 0, 400},
    {13000, 10, "Kerek pajzs", "Round shield", armour, shield, 1, 0, 0, 450},
    {14000, 10, "Réz karkötő", "Copper bracelet", armour, bracelet, 1, 0, 0, 350},
    {15000, 10, "Bőrcsizma", "Leather boots", armour, shoes, 1, 0, 0, 350},
    {16000, 10, "Gyöngysor", "Pearl necklace", armour, necklace, 1, 0, 0, 500},
    {17000, 10, "Ezüst fülbevaló", "Silver earrings", armour, earrings, 1, 0, 0, 450},
    {12640, 10, "Sárkánysisak", "Dragon helmet", armour, helmet, 1, 0, 0, 5000},
    {13140, 10, "Sárkánypajzs", "Dragon shield", armour, shield, 1, 0, 0, 5000},
    {14220, 10, "Sárkánykarkötő", "Dragon bracelet", armour, bracelet, 1, 0, 0, 5000},
    {16220, 10, "Sárkánylánc", "Dragon necklace", armour, necklace, 1, 0, 0, 5000},
    {17220, 10, "Sárkányfülbevaló", "Dragon earrings", armour, earrings, 1, 0, 0, 5000},
    {ringOfFriends, 1, "Barátság gyűrűje", "Ring of friendship", unique, 0, 1, 0, noSaleFlag, 0,
     "A barátság jele. Viselheted, erőt nem ad.", "A sign of friendship to wear. It gives no strength."},
    // To drink, to read and to open
    {smallPotion, 1, "Kis gyógyital", "Small healing potion", use, 0, 1, stacksFlag, 0, 5,
     "Visszaadja a TP-d 20%-át.", "Gives back 20% of your HP."},
    {bigPotion, 1, "Nagy gyógyital", "Large healing potion", use, 0, 1, stacksFlag, 0, 15,
     "Visszaadja a TP-d 40%-át.", "Gives back 40% of your HP."},
    {manaPotion, 1, "Manaital", "Mana potion", use, 0, 1, stacksFlag, 0, 8, "Visszaadja az MP-d 40%-át.",
     "Gives back 40% of your MP."},
    {lifeElixir, 1, "TP-elixír", "HP elixir", use, 0, 1, 0, 0, 400,
     "Amíg be van kapcsolva, 2 másodpercenként 5% TP-t ad.",
     "While switched on, gives 5% of your HP every 2 seconds."},
    {manaElixir, 1, "MP-elixír", "MP elixir", use, 0, 1, 0, 0, 400,
     "Amíg be van kapcsolva, 2 másodpercenként 40% MP-t ad.",
     "While switched on, gives 40% of your MP every 2 seconds."},
    {braveryCape, 1, "Bátorságköpeny", "Bravery cape", use, 0, 1, stacksFlag, 0, 60,
     "Magadra haragítja a közeli szörnyeket.", "Makes all monsters nearby attack you."},
    {lifeFruit, 1, "Élet gyümölcse", "Life Fruit", use, 0, 1, stacksFlag, 0, 30, "Visszaadja a TP-d 80%-át.",
     "Gives back 80% of your HP."},
    {skillBook, 1, "Képességkönyv", "Skill book", book, 0, 1, 0, 0, 300,
     "Olvasd: fejleszti egy 20–29. szintű képességedet.", "Read it to improve a skill of level 20 to 29."},
    {soulStone, 1, "Lélekkő", "Soul stone", use, toRead, 1, stacksFlag, 0, 500,
     "Olvasd: fejleszti egy legalább 30. szintű képességedet.",
     "Read it to improve a skill of level 30 or more."},
    {50301, 1, "A vezetés könyve I", "Book of leadership I", use, toRead, 1, stacksFlag, 0, 200,
     "Olvasd: a vezetést tanulod belőle.", "Read it to learn leadership."},
    {50302, 1, "A vezetés könyve II", "Book of leadership II", use, toRead, 1, stacksFlag, 0, 400,
     "Olvasd: a vezetést tanulod belőle.", "Read it to learn leadership."},
    {50303, 1, "A vezetés könyve III", "Book of leadership III", use, toRead, 1, stacksFlag, 0, 800,
     "Olvasd: a vezetést tanulod belőle.", "Read it to learn leadership."},
    {50304, 1, "Kombókönyv I", "Book of combos I", use, toRead, 1, stacksFlag, 0, 300,
     "Olvasd: a kombókat tanulod belőle.", "Read it to learn combos."},
    {50305, 1, "Kombókönyv II", "Book of combos II", use, toRead, 1, stacksFlag, 0, 600,
     "Olvasd: a kombókat tanulod belőle.", "Read it to learn combos."},
    {50306, 1, "Kombókönyv III", "Book of combos III", use, toRead, 1, stacksFlag, 0, 900,
     "Olvasd: a kombókat tanulod belőle.", "Read it to learn combos."},
    {50314, 1, "Az átváltozás könyve I", "Book of polymorphy I", use, toRead, 1, stacksFlag, 0, 300,
     "Olvasd: az átváltozást tanulod belőle.", "Read it to learn polymorphy."},
    {50315, 1, "Az átváltozás könyve II", "Book of polymorphy II", use, toRead, 1, stacksFlag, 0, 600,
     "Olvasd: az átváltozást tanulod belőle.", "Read it to learn polymorphy."},
    {50316, 1, "Az átváltozás könyve III", "Book of polymorphy III", use, toRead, 1, stacksFlag, 0, 900,
     "Olvasd: az átváltozást tanulod belőle.", "Read it to learn polymorphy."},
    {50600, 1, "A bányászat könyve", "Book of mining", use, toRead, 1, stacksFlag, 0, 250,
     "Olvasd: a bányászatot tanulod belőle.", "Read it to learn mining."},
    {clearMind, 1, "Tiszta elme tekercse", "Scroll of a clear mind", use, toRead, 1, stacksFlag, 0, 150,
     "Olvasáskor elhasználod: 20%-kal biztosabban tanulsz.",
     "Used up when you read: you learn 20% more surely."},
    {sageWords, 1, "A bölcs tanácsa", "Words of the sage", use, toRead, 1, stacksFlag, 0, 350,
     "Olvasáskor elhasználod: 20%-kal biztosabban tanulsz.",
     "Used up when you read: you learn 20% more surely."},
    {woodenChest, 1, "Faláda", "Wooden chest", chest, 0, 1, stacksFlag, 0, 50,
     "Nyisd ki: ital, érc, gyanta vagy gyöngy van benne.", "Open it for a potion, ore, resin or a pearl."},
    {ironChest, 1, "Vasalt láda", "Iron-bound chest", use, 4, 1, stacksFlag, noSaleFlag, 0,
     "Nyisd ki: ital, érc, gyanta vagy gyöngy van benne.", "Open it for a potion, ore, resin or a pearl."},
    {dragonCoin, 1, "Sárkányérme", "Dragon coin", quest, 0, 1, stacksFlag, noDropFlag, 0,
     "Az Itemshopban fizetsz vele.", "The money of the Itemshop."},
    {elementSeal, 1, "Elemi pecsét", "Elemental Seal", quest, 0, 1, stacksFlag, noDropFlag, 0,
     "Öt ilyen pecsétért tesz próbára Uriel.", "Uriel puts you to the test for five of them."},
    {letter, 1, "Megsárgult levél", "Yellowed letter", quest, 0, 1, 0, noDropFlag, 0,
     "Juli néni ismeri az írást. Mutasd meg neki!", "Juli néni knows the handwriting. Show it to her!"},
    {specialFunctions, 1, "Speciális funkciók", "Special functions", use, 0, 1, 0,
     noDropFlag | noSaleFlag | noDeletionFlag, 0, "Itt kapcsolod be, hogy messzebbről is felszedj tárgyakat.",
     "Lets you pick things up from farther away."},
    // For the smith, and for what one wears
    {ore, 1, "Vasérc", "Iron ore", material, 0, 1, stacksFlag, 0, 20,
     "A Kovács ezzel fejleszt, és a biológus is kéri.",
     "The blacksmith works with it, and the biologist wants it."},
    {resin, 1, "Borostyángyanta", "Amber resin", material, 0, 1, stacksFlag, 0, 25,
     "A Kovácsnak kell +3-tól, és a biológus is kéri.",
     "The blacksmith needs it from +3 on, and the biologist wants it."},
    {pearl, 1, "Fehér gyöngy", "White pearl", material, 0, 1, stacksFlag, 0, 90,
     "A Kovácsnak kell +6-tól, és a biológus is kéri.",
     "The blacksmith needs it from +6 on, and the biologist wants it."},
    {strengthStone, 1, "Erő köve", "Stone of strength", stone, 0, 1, 0, 0, 250,
     "Üres foglalatba való. Tízből három eltörik.", "For an empty socket. Three of ten break."},
    {strengthStone + 1, 1, "Gyorsaság köve", "Stone of swiftness", stone, 0, 1, 0, 0, 250,
     "Üres foglalatba való. Tízből három eltörik.", "For an empty socket. Three of ten break."},
    {goldStone, 1, "Aranykő", "Golden stone", stone, 1, 1, 0, 0, 600,
     "Üres arany foglalatba való. Tízből három eltörik.", "For an empty gold socket. Three of ten break."},
    {brokenStone, 1, "Törött kő", "Broken stone", stone, 2, 1, 0, 0, 1, "Semmire sem jó, de Kalmár megveszi.",
     "Good for nothing, but the merchant buys it."},
    {bonusScroll, 1, "Bűvös tekercs", "Enchanted scroll", use, 18, 1, stacksFlag, 0, 120,
     "Új bónuszt ad egy tárgynak; ha már öt van, az utolsót cseréli.",
     "Gives a thing another bonus; once it has five, the last one changes."},
    {switcher, 1, "Bónuszcserélő", "Bonus switcher", material, 0, 1, stacksFlag, 0, 40,
     "A switchbot forgatásonként egyet használ el.", "The Switchbot uses up one for each turn."},
    {bonusMarble, 1, "Áldott márvány", "Blessed marble", use, 19, 1, stacksFlag, 0, 200,
     "Új bónuszt ad egy tárgynak; ha már öt van, az utolsót cseréli.",
     "Gives a thing another bonus; once it has five, the last one changes."},
    {firstRoll, 1, "Átlagos kár tekercse", "Scroll of average damage", use, 24, 1, stacksFlag, 0, 400,
     "Új átlagos kárt ad egy fegyvernek, -10 és 40% között.",
     "Gives a weapon new average damage, from -10 to 40%."},
    {firstRoll + 1, 1, "Képességkár tekercse", "Scroll of skill damage", use, 24, 1, stacksFlag, 0, 400,
     "Új képességkárt ad egy fegyvernek, -10 és 40% között.",
     "Gives a weapon new skill damage, from -10 to 40%."},
    {falconWings, 1, "Turulszárny", "Falcon wings", costume, CostumeType::wings, 1, 0, noSaleFlag},
    {ravenWings, 1, "Hollószárny", "Raven wings", costume, CostumeType::wings, 1, 0, noSaleFlag},
    {iceWings, 1, "Jégszárny", "Wings of ice", costume, CostumeType::wings, 1, 0, noSaleFlag},
    {85070, 1, "Fecskeszárny", "Swallow wings", costume, CostumeType::wings, 1, 0, noSaleFlag},
    {40230, 1, "Holdfényű kard", "Moonlit sword", costume, CostumeType::weapon, 2, 0, noSaleFlag},
    {40231, 1, "Holdfényű pallos", "Moonlit greatsword", costume, CostumeType::weapon, 3, 0, noSaleFlag},
    {40233, 1, "Holdfényű tőrök", "Moonlit daggers", costume, CostumeType::weapon, 1, 0, noSaleFlag},
    {40234, 1, "Holdfényű íj", "Moonlit bow", costume, CostumeType::weapon, 2, 0, noSaleFlag},
    {40235, 1, "Holdfényű legyező", "Moonlit fan", costume, CostumeType::weapon, 1, 0, noSaleFlag},
    {40236, 1, "Holdfényű harang", "Moonlit bell", costume, CostumeType::weapon, 1, 0, noSaleFlag},
    {85301, 1, "Uriel hószárnya", "Uriel's snowy wings", costume, CostumeType::wings, 1, 0, noSaleFlag},
    {85303, 1, "Uriel aranyszárnya", "Uriel's golden wings", costume, CostumeType::wings, 1, 0, noSaleFlag},
    {85305, 1, "Uriel éjszárnya", "Uriel's wings of night", costume, CostumeType::wings, 1, 0, noSaleFlag},
    {62150, 1, "Tavaszaura", "Aura of spring", costume, CostumeType::aura, 1, 0, noSaleFlag},
    {62155, 1, "Rózsaaura", "Rose aura", costume, CostumeType::aura, 1, 0, noSaleFlag},
    {2501, 1, "Régi bíborköntös", "Old crimson robe", costume, CostumeType::body, 2, 0, noSaleFlag},
    {2503, 1, "Régi hajnalköntös", "Old robe of dawn", costume, CostumeType::body, 2, 0, noSaleFlag},
    {2511, 1, "Régi viharköntös", "Old robe of storms", costume, CostumeType::body, 2, 0, noSaleFlag},
    {sunAura, 1, "Napfényaura", "Sunlight aura", costume, CostumeType::aura, 1, 0, noSaleFlag},
    {starAura, 1, "Csillagaura", "Starlight aura", costume, CostumeType::aura, 1, 0, noSaleFlag},
    {galaBody, 1, "Díszmagyar", "Hussar gala", costume, CostumeType::body, 2, 0, noSaleFlag},
    {galaWeapon, 1, "Aranyszablya", "Golden sabre", costume, CostumeType::weapon, 2, 0, noSaleFlag},
    {galaWeapon + 1, 1, "Arany tőrpár", "Golden daggers", costume, CostumeType::weapon, 1, 0, noSaleFlag},
    {galaWeapon + 2, 1, "Aranyíj", "Golden bow", costume, CostumeType::weapon, 2, 0, noSaleFlag},
    {galaWeapon + 3, 1, "Aranypallos", "Golden greatsword", costume, CostumeType::weapon, 3, 0, noSaleFlag},
    {galaWeapon + 4, 1, "Aranyharang", "Golden bell", costume, CostumeType::weapon, 1, 0, noSaleFlag},
    {galaWeapon + 5, 1, "Aranylegyező", "Golden fan", costume, CostumeType::weapon, 1, 0, noSaleFlag},
    {coinVoucher, 1, "Utalvány 100 SÉ-re", "Voucher for 100 SÉ", use, 0, 1, stacksFlag, noSaleFlag, 0,
     "Használd el: 100 sárkányérmét kapsz érte.", "Use it for 100 dragon coins."},
    {coinVoucher + 1, 1, "Utalvány 500 SÉ-re", "Voucher for 500 SÉ", use, 0, 1, stacksFlag, noSaleFlag, 0,
     "Használd el: 500 sárkányérmét kapsz érte.", "Use it for 500 dragon coins."},
    {coinVoucher + 2, 1, "Utalvány 1000 SÉ-re", "Voucher for 1000 SÉ", use, 0, 1, stacksFlag, noSaleFlag, 0,
     "Használd el: 1000 sárkányérmét kapsz érte.", "Use it for 1,000 dragon coins."},
    {horseSeal, 1, "Pej ló pecsétje", "Seal of the bay horse", use, 0, 1, 0, noSaleFlag},
    {emberDragon, 1, "Parázssárkány (Örök)", "Ember dragon", use, 0, 1, 0, noSaleFlag},
    {frostDragon, 1, "Jégsárkány (Örök)", "Frost dragon", use, 0, 1, 0, noSaleFlag},
    {forestDragon, 1, "Erdősárkány (Örök)", "Forest dragon", use, 0, 1, 0, noSaleFlag},
    {stormDragon, 1, "Viharsárkány (Örök)", "Storm dragon", use, 0, 1, 0, noSaleFlag},
    {shadowDragon, 1, "Árnysárkány (Örök)", "Shadow dragon", use, 0, 1, 0, noSaleFlag},
    {sunDragon, 1, "Napsárkány (Örök)", "Sun dragon", use, 0, 1, 0, noSaleFlag},
    {wanderingDragon, 1, "Égi vándorsárkány", "Wanderer of the skies", use, 0, 1, 0, noSaleFlag},
    {foxSeal, 1, practicePets[0].hungarian, practicePets[0].english, use, petSealKind, 1, 0, noSaleFlag},
    {53006, 1, practicePets[1].hungarian, practicePets[1].english, use, petSealKind, 1, 0, noSaleFlag},
    {53007, 1, practicePets[2].hungarian, practicePets[2].english, use, petSealKind, 1, 0, noSaleFlag},
    {53008, 1, practicePets[3].hungarian, practicePets[3].english, use, petSealKind, 1, 0, noSaleFlag},
    {53009, 1, practicePets[4].hungarian, practicePets[4].english, use, petSealKind, 1, 0, noSaleFlag},
    {53010, 1, practicePets[5].hungarian, practicePets[5].english, use, petSealKind, 1, 0, noSaleFlag},
    {magicPoint, 1, "Mágia pont", "Magic point", quest, 0, 1, stacksFlag, noDropFlag, 0,
     "Ezzel fejleszted a kispetedet.", "Makes your pet grow."},
    {magicChest, 1, "Mágiaszelence", "Small magic casket", quest, 0, 1, stacksFlag, noDropFlag, 0,
     "Ezzel fejleszted a kispetedet.", "Makes your pet grow."},
    {largeMagicChest, 1, "Mágialáda", "Magic chest", quest, 0, 1, stacksFlag, noDropFlag, 0,
     "Ezzel fejleszted a kispetedet.", "Makes your pet grow."},
    {pirateCoin, 1, "Kalózérme", "Pirate coin", quest, 0, 1, stacksFlag, noDropFlag, 0,
     "Kispetet vehetsz érte.", "Buys you a pet."},
    {85101, 1, "Parázsló fegyverfény", "Ember weapon glow", effect, 0, 1, 0, noSaleFlag},
    {85102, 1, "Jeges vértfény", "Frosty armour glow", effect, 1, 1, 0, noSaleFlag},
    // Gifts of the winter
    {winterGlow, 1, "Csillagszóró", "Sparkler", effect, 0, 1, 0, noSaleFlag},
    {winterGlow + 1, 1, "Jégvirág", "Frost flower", effect, 0, 1, 0, noSaleFlag},
    {winterGlow + 2, 1, "Fenyőláng", "Pine flame", effect, 0, 1, 0, noSaleFlag},
    {winterGlow + 3, 1, "Gyertyafény", "Candlelight", effect, 0, 1, 0, noSaleFlag},
    {winterGlow + 4, 1, "Piros szalag", "Red ribbon", effect, 0, 1, 0, noSaleFlag},
    {winterGlow + 5, 1, "Északi fény", "Northern lights", effect, 0, 1, 0, noSaleFlag},
    {winterWeapon, 1, "Cukorkard", "Candy sword", costume, CostumeType::weapon, 2, 0, noSaleFlag},
    {winterWeapon + 1, 1, "Cukortőrök", "Candy daggers", costume, CostumeType::weapon, 1, 0, noSaleFlag},
    {winterWeapon + 2, 1, "Cukoríj", "Candy bow", costume, CostumeType::weapon, 2, 0, noSaleFlag},
    {winterWeapon + 3, 1, "Cukorpallos", "Candy greatsword", costume, CostumeType::weapon, 3, 0, noSaleFlag},
    {winterWeapon + 4, 1, "Cukorharang", "Candy bell", costume, CostumeType::weapon, 1, 0, noSaleFlag},
    {winterWeapon + 5, 1, "Cukorlegyező", "Candy fan", costume, CostumeType::weapon, 1, 0, noSaleFlag},
    {santasCoat, 1, "Mikulásbunda", "Santa's coat", costume, CostumeType::body, 2, 0, noSaleFlag},
    {snowKingsCoat, 1, "A hókirály bundája", "Snow king's coat", costume, CostumeType::body, 2, 0,
     noSaleFlag},
    {elfsSuit, 1, "Manóruha", "Elf's suit", costume, CostumeType::body, 2, 0, noSaleFlag},
    {winterCap, 1, "Mikulássapka", "Santa's cap", costume, CostumeType::hair, 1, 0, noSaleFlag},
    {winterCap + 1, 1, "Hókirálysapka", "Snow king's cap", costume, CostumeType::hair, 1, 0, noSaleFlag},
    {winterCap + 2, 1, "Manósapka", "Elf's cap", costume, CostumeType::hair, 1, 0, noSaleFlag},
    {winterAura, 1, "Hóesés", "Snowfall", costume, CostumeType::aura, 1, 0, noSaleFlag},
    {winterAura + 1, 1, "Csillageső", "Shower of stars", costume, CostumeType::aura, 1, 0, noSaleFlag},
    {winterAura + 2, 1, "Fenyvesek éneke", "Song of the firs", costume, CostumeType::aura, 1, 0, noSaleFlag},
    {winterAura + 3, 1, "Meleg kandalló", "Warm fireside", costume, CostumeType::aura, 1, 0, noSaleFlag},
    {winterAura + 4, 1, "Aranyeső", "Golden rain", costume, CostumeType::aura, 1, 0, noSaleFlag},
    {winterAura + 5, 1, "Sarki fény", "Polar light", costume, CostumeType::aura, 1, 0, noSaleFlag},
    {winterWings, 1, "Hajnalszárny", "Wings of dawn", costume, CostumeType::wings, 1, 0, noSaleFlag},
    {winterWings + 1, 1, "Fenyőszárny", "Wings of pine", costume, CostumeType::wings, 1, 0, noSaleFlag},
    {winterWings + 2, 1, "Tűzszárny", "Wings of fire", costume, CostumeType::wings, 1, 0, noSaleFlag},
    {winterWings + 3, 1, "Éjszárny", "Wings of night", costume, CostumeType::wings, 1, 0, noSaleFlag},
    {winterWings + 4, 1, "Angyalszárny", "Angel's wings", costume, CostumeType::wings, 1, 0, noSaleFlag},
    {polarFoxSeal, 1, "Pihe, a sarkirókakölyök", "Pihe the arctic fox cub", use, 30, 1, 0, noSaleFlag},
    {calfSeal, 1, "Rudi, a rénszarvasborjú", "Rudi the reindeer calf", use, 30, 1, 0, noSaleFlag},
    {frostReindeerSeal, 1, "Fagyszarvas", "Frost reindeer", use, 0, 1, 0, noSaleFlag},
    {reindeerSeal, 1, "A Mikulás rénszarvasa", "Santa's reindeer", use, 0, 1, 0, noSaleFlag},
};

// Has to stay equal to the type in the row for max. HP.
inline constexpr int lifeBonus = 1;
struct Bonus {
  // The key of a row, not its place in the table.
  int type;
  // %d is a mark to be replaced, and a % after it belongs to the text: "Attack speed +%d%" with 8
  // reads "Attack speed +8%". printf would want that last sign doubled, so these are not formats
  // for it as they stand.
  std::string_view hungarian, english;  // with its value where %d stands
};
// Types are neither in order nor without gaps: bonuses[5] has type 15, and type 3 comes after 72.
// Look a bonus up by its type, not by index. Each type comes once, and a second row for one would
// make the lookup ambiguous.
inline constexpr Bonus bonuses[]{
    {1, "Max. TP +%d", "Max. HP +%d"},
    {2, "Max. MP +%d", "Max. MP +%d"},
    {5, "Erő +%d", "Strength +%d"},
    {7, "Támadási sebesség +%d%", "Attack speed +%d%"},
    {8, "Mozgási sebesség +%d%", "Movement speed +%d%"},
    {15, "Kritikus találat esélye +%d%", "Chance of critical hits +%d%"},
    {17, "Erős a félemberek ellen +%d%", "Strong against half-humans +%d%"},
    {53, "Támadóérték +%d", "Attack value +%d"},
    {71, "Képességkár +%d%", "Skill damage +%d%"},
    {72, "Átlagos kár +%d%", "Average damage +%d%"},
    {3, "Életerő +%d", "Vitality +%d"},
    {4, "Intelligencia +%d", "Intelligence +%d"},
    {6, "Ügyesség +%d", "Dexterity +%d"},
    {16, "Átható találat esélye +%d%", "Chance of piercing hits +%d%"},
    {18, "Erős az állatok ellen +%d%", "Strong against animals +%d%"},
    {22, "Erős az ördögök ellen +%d%", "Strong against devils +%d%"},
    {63, "Kivédi a támadásokat +%d%", "Chance to dodge attacks +%d%"},
};

}  // namespace practice_items

// Matches by range and not by equal numbers: 11216 leads to the row of 11210, and the number less
// that row's vnum is the grade, 6. The pointer leads into the constant table, so it is not to be
// deleted and stays good for the whole run. Test it for null before use, as PracticeWorth does,
// since a number may belong to no row.
inline const PracticeItem* FindPracticeItem(int64_t vnum) {
  return FindIf(practice_items::all, [&](const auto& item) { return item.Has(vnum); });
}

// What is paid for one; the better it is, the more.
inline int64_t PracticeWorth(int64_t vnum) {
  const PracticeItem* item = FindPracticeItem(vnum);
  // 11216 is the seventh grade of a row priced 2400, so it is worth 2400 * (11216 - 11210 + 1) =
  // 16800. Without the + 1 a first grade would be worth nothing. The product is 64 bits wide, as
  // vnum is. 0 comes back both for an unknown number and for a thing without a price, so it
  // doesn't tell which of the two it was.
  return item ? item->price * (vnum - item->vnum + 1) : 0;
}
