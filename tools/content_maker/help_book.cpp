/*
 * Holds the texts of the in-game help in Hungarian and English and turns them into one serialised
 * book. The data sits in a constant table, in a compact form that suits editing by hand: aliases
 * in one comma-separated string, a settings page folded into the action, both languages side by
 * side. HelpBook walks the table from top to bottom, has Write unfold an entry once for Hungarian
 * and once for English, gathers the records and returns their serialised text. No state is kept
 * between calls and no input is read, so the outcome follows from the table and the helpers it
 * passes through.
 */
#include "help_book.h"

#include <algorithm>
#include <initializer_list>

#include "engine/json/record.h"
#include "engine/text/split.h"
#include "engine/text/unicode.h"
#include "support/help_records.h"

namespace {

// One subject of the help as it is typed into the table, before Write unfolds it. It is a plain
// aggregate without constructors, so entries are filled by position and the order of the members
// is the order of the strings in the table; moving a member means moving that string in each
// entry. It owns no text: the views point at string literals, which live as long as the program.
// That is why Write makes strings of its own for the record instead of handing the views on.
struct Topic {
  // The id goes into the Hungarian and the English record alike, so it names the subject and not a
  // single record; no two entries of the table share one, though nothing here checks that. The
  // action may be empty, a plain word such as "quests", or a word with details after colons. Write
  // takes apart those that begin with "settings" and passes the others on whole, so "item:71114"
  // keeps its colon and number. The guideKey may be empty, too, and many subjects may share one:
  // "merchant" and "friends" each occur several times.
  std::string_view id, action, guideKey;  // "settings:0:2" leads to a page of the settings
  // Empty for a subject that isn't tied to a person, and more than one number is allowed: the
  // yellowed letter has both juli and pista. An initializer_list only refers to its numbers, it
  // doesn't hold them. Here that works because the lists are written directly into the braces of a
  // static array, which keeps the numbers alive as long as the array itself. A Topic whose list is
  // assigned later from a temporary would be left pointing at numbers that are gone.
  std::initializer_list<int> races;       // whom it is about
  // In both languages, because players mix them. Phrases are also found within other words: "_" is a space
  // that keeps "_adom el" out of "fogadom el".
  std::string_view aliases;
  // Four neighbours of the same type, so the compiler can't tell when two of them are swapped: the
  // texts would merely turn up under the wrong language or as a title. A comma missing between two
  // strings is just as quiet. The literals are then joined, the later ones move up by one place,
  // and english stays empty. For example, without the comma after "Kloé", the Hungarian title
  // would contain the whole Hungarian text, and the English title would land in the Hungarian
  // body.
  std::string_view hungarianTitle, hungarian, englishTitle, english;
};

// The race numbers that the table uses, named so that an entry can say {smith} and not 20016. They
// are copied into the records as plain numbers, and the names are lost on the way. A wrong number
// therefore compiles and serialises without complaint, and the help is then tied to another race.
// Several subjects share a constant: merchant stands at potions, arrows, bonuses and selling as
// well as at the merchant's own entry, so changing one number here moves them together.
constexpr int merchant = 9010, smith = 20016, uriel = 20011, selVorong = 20091, yonah = 20005, bori = 9004,
              juli = 20128, pista = 20040, kloe = 20094, santa = 31300;

// The order of the entries is the order of the records in the book, and the array counts itself,
// so a new subject needs nothing but its entry. Aliases are in lower case and without accents,
// while titles and texts keep theirs. Many aliases are cut short on purpose, since they are found
// within longer words: "get back my armo" fits both armor and armour. The texts repeat rules of
// the game as fixed words, such as 500 Yang for a journey, so a changed price must be changed in
// both languages. Panels differ by language as well: Teleport is Travel in English.
const Topic topics[] = {
    // People
    {"people.merchant",
     "",
     "merchant",
     {merchant},
     "kalmar, kereskedo, arus, bolt, boltos, merchant, trader, shopkeeper, shop, store, vasarol, vasarolni, "
     "_venni valamit, buy something, buy things",
     "Kalmár, a kereskedő",
     "Kalmár a főtéren áll, a kút mellett. Gyógyitalt, manaitalt, nyilat, követ, képességkönyvet, tekercset "
     "és kezdő felszerelést árul, és meg is veszi, amire nincs szükséged. Menj oda hozzá, koppints rá, és "
     "kérd a kínálatát.",
     "The merchant",
     "The merchant stands on the square beside the well. He sells healing and mana potions, arrows, "
     "stones, skill books, scrolls and gear for beginners, and buys what you don't need. Go to him, tap on "
     "him, and ask for his goods."},
    {"people.smith",
     "",
     "smith",
     {smith},
     "kovacs, smith, blacksmith, fejlesztes, fejleszt, plusz, upgrade, refine, javit, +9, vaserc, gyanta, "
     "gyongy, ore, resin, pearl",
     "Kovács: jobb felszerelés",
     "A Kovács a főtér szélén dolgozik. Egy fokozattal jobbá teszi a fegyveredet vagy a páncélodat, "
     "legfeljebb +9-ig. Ehhez Yang és vasérc kell, +3-tól borostyángyanta, +6-tól fehér gyöngy is. Minél "
     "jobb a tárgy, annál gyakrabban nem sikerül: ilyenkor egy fokozatot veszít, a +0-s pedig összetörik. Az "
     "árat és az esélyt még a döntésed előtt látod.",
     "The blacksmith improves gear",
     "The blacksmith works at the edge of the square. He makes a weapon or armour better by one "
     "grade, up to +9. That takes Yang and iron ore, from +3 on amber resin, and from +6 on white pearls, "
     "too. The better the thing, the more often it fails: then it loses a grade, and at +0 it breaks. You "
     "see price and chance before you decide."},
    {"people.yonah",
     "",
     "yonah",
     {yonah},
     "yonah, jona, agyag, muhely, lecke, precizitas, lesson, pottery, clay, precision, the question, this "
     "question",
     "Yonah leckéi",
     "Yonah a kereskedő mögött lakik, a kútnál. Koppints rá, és mondd, hogy tanulnál a műhelyében. Öt oldalt "
     "mutat, aztán kérdez: öt jó válasz kell. Három hiba után egy órát pihen.",
     "Yonah's lessons",
     "Yonah lives behind the merchant, by the well. Tap on her and say that you'd like to study in her "
     "workshop. She shows you five pages and then asks questions: five right answers are needed. After three "
     "mistakes she rests for an hour."},
    {"people.uriel",
     "",
     "uriel",
     {uriel},
     "uriel, proba, probak, rejtveny, kereket, kerekben, kerekkel, kerekre, ez a kerek, az a kerek, jo a "
     "kerek, valo a kerek, csinal a kerek, mukodik a kerek, forog a kerek, porog, porget, kocka, pohar, "
     "kartya, trial, wheel, dice, cups, cards, the question, this question",
     "Uriel próbái",
     "Uriel a főtéren vár. Öt találós kérdést tesz fel, ebből egyet ronthatsz el; utána kerék, kocka, "
     "poharak és két kártya következik. A kártyák kincset rejtenek, a jutalom a tárgypiac-raktárba kerül.",
     "Uriel's trials",
     "Uriel waits on the square. He asks five riddles, of which one may go wrong; then come a wheel, a die, "
     "cups and two cards. The cards hide treasures, and the reward goes to the Itemshop storage."},
    {"people.sel_vorong",
     "",
     "sel_vorong",
     {selVorong},
     "sel, vorong, atvalto, atvaltas, cube, recept, exchange, recipe, exchanger",
     "Sel-Vorong, az átváltó",
     "Sel-Vorong a főtéren áll. Anyagokból mást készít, és három fokozattal is jobbá tehet egy tárgyat, a "
     "bónuszai megmaradnak. Koppints rá, válassz receptet, és nézd meg az anyagokat, az árat és az esélyt, "
     "mielőtt jóváhagyod.",
     "Sel-Vorong exchanges things",
     "Sel-Vorong stands on the square. He turns materials into others, and can make a thing better by three "
     "grades; it keeps its bonuses. Tap on him, choose a recipe, and look at materials, price and chance "
     "before you confirm."},
    {"people.bori",
     "quests",
     "bori_basket",
     {bori},
     "bori, kosar, basket, pek",
     "Bori kosara",
     "Borinak elvitték a kosarát a vadkutyák. A főtér szélén találod; beszélj vele, és válaszd ki, hogyan "
     "segítesz. A feladatot a küldetések között is látod.",
     "Bori's basket",
     "Wild dogs have taken Bori's basket. You find her at the edge of the square; talk to her, and choose "
     "how you help. The task is also listed among your quests."},
    {"people.letter",
     "quests",
     "old_letter",
     {juli, pista},
     "juli, pista, level, letter, talany, riddle, megsargult, yellowed",
     "A megsárgult levél",
     "A levél egy találós kérdés, a megfejtése kinyitja Juli néni ládáját. Beszélj Juli nénivel; ha "
     "elakadsz, Pista bácsi mindenkiről tud valamit.",
     "The yellowed letter",
     "The letter is a riddle, and its answer opens Juli néni's chest. Talk to Juli néni; if you are stuck, "
     "Pista bácsi knows something about everybody."},
    {"people.kloe",
     "",
     "vip",
     {kloe},
     "kloe, kalozno, kaloz, pirate, vip farm, vip farmok, vip farms",
     "Kloé",
     "Kloé, a kalóz a főtér szélén áll, a neve a feje fölött van. Ő viszi el a VIP-tagokat a farmokra; ahhoz "
     "a megfelelő szint is kell.",
     "Kloé",
     "Kloé the pirate stands at the edge of the square, with her name over her head. She takes VIP members "
     "to the farms; those need the right level, too."},

    {"people.santa",
     "",
     "",
     {santa},
     "mikulas, szan, szanko, szankazni, zokni, zoknik, advent, adventi, kalendarium, muhelye, santa, sleigh, "
     "sock, socks, calendar, christmas, karacsony",
     "Mikulás, a zoknik és a szán",
     "Mikulás a főtér délnyugati szélén áll. Zoknit minden legyőzött szörny hagy, és az adventi kalendárium "
     "ajtajai mögött is van: a műhelyében ajándékra váltod őket. Kérd meg, és a szánjával is felszállhatsz.",
     "Santa, socks and the sleigh",
     "Santa stands at the south-western edge of the square. Each monster that you beat leaves socks, and so "
     "do the doors of the Advent calendar: he exchanges them for gifts in his workshop. Ask him for a ride "
     "in his sleigh, too."},

    // Growing
    {"growth.levels",
     "",
     "levels",
     {},
     "szint, szintet, szintlepes, szintlepni, tapasztalat, xp, exp, fejlodni, fejlodok, fejlodes, erosebb, "
     "erosodni, level, levels, leveling, levelling, experience, stronger",
     "Szintlépés",
     "Minden legyőzött szörny és kő tapasztalatot ad; a sáv az életed alatt mutatja, mennyi kell még. Kezdd "
     "a réten, a vadkutyákkal, délre a falutól. Bori kosara is segít az első szinthez.",
     "Reaching the next level",
     "Each monster and stone that you beat brings experience; the bar below your health shows how much you "
     "still need. Begin with the wild dogs in the meadow, south of the village. Bori's basket helps you to "
     "the first level, too."},
    {"growth.weapon75",
     "chains",
     "plan",
     {smith},
     "fegyver, kard, tor, ij, harang, legyezo, fejlesztheto, fejlesztheto fegyver, weapon, sword, dagger, "
     "bow, fan, upgradable, upgradable weapon",
     "Jobb fegyver",
     "Az első fegyvereket Kalmár árulja a főtéren, és a Kovács fejleszti őket +9-ig. 75-ös szinten a viselt "
     "fegyvered királyi fegyverré váltható: ezt a Következő felszerelésed kártya ajánlja fel, amikor eljött "
     "az ideje.",
     "Better weapons",
     "The merchant on the square sells the first weapons, and the blacksmith improves them up to +9. At "
     "level 75 the weapon that you wear can become a royal one: the card of your next equipment offers it "
     "when its time has come."},
    {"growth.armour",
     "chains",
     "plan",
     {smith},
     "pancel, vert, sisak, pajzs, karkoto, csizma, nyaklanc, fulbevalo, felszereles, armour, armor, helmet, "
     "shield, bracelet, boots, necklace, earrings, equipment, gear",
     "Jobb páncél és ékszer",
     "Kezdő páncélt és ékszert Kalmár árul, a vadkutyák is hagynak ilyet. A Kovács +9-ig fejleszti. 50-es "
     "szinten a viselt páncélod királyvértté váltható, 99-es szinten teljes sárkánykészlet vár.",
     "Better armour and jewellery",
     "The merchant sells armour and jewellery for beginners, and wild dogs leave some, too. The blacksmith "
     "improves them up to +9. At level 50 the armour that you wear can become a royal one, and at level 99 a "
     "whole dragon set awaits you."},
    {"growth.skills",
     "skills",
     "skills",
     {},
     "kepesseg, kepessegek, kepessegeket, keszseg, skill, skills, skill point, kepessegpont, "
     "kepessegpontjaim, kepessegkonyv, konyv, book, varazslat, spell, lelekko, soul, kepessegpontok, "
     "kepessegeim, fejlesztem a kepess, fejlesszem a kepess, fejleszteni a kepess",
     "Képességek fejlesztése",
     "A Képességek panelen költheted el a képességpontjaidat. Ami már mester fokozatú, azt képességkönyvvel, "
     "később lélekkővel olvasva fejleszted. Könyvet Kalmár árul; a vadkutyák néha hagynak egyet.",
     "Improving skills",
     "Spend your skill points in the Skills panel. What has reached the master grade gets better by reading "
     "skill books, and later soul stones. The merchant sells books, and wild dogs sometimes leave one."},
    {"growth.branch",
     "skills",
     "skills",
     {},
     "szakag, szakagat, kaszt, specializacio, branch, specialization, class",
     "Szakág választása",
     "5-ös szinttől választhatsz szakágat a karaktered két harci ága közül. A választás végleges, ezért a "
     "játék előbb megmutatja mindkettő képességeit.",
     "Choosing a branch",
     "From level 5 on you can choose one of your character's two branches of combat. The choice is final, so "
     "the game shows you the skills of both first."},
    {"growth.stats",
     "",
     "levels",
     {},
     "statusz, statuszpont, pont, pontom, pontok, pontokkal, a pontok, pontjaim, elosztani, elosztom, "
     "statuszpontok, points, point, my points, status points, stat points, ero, intelligencia, ugyesseg, "
     "eletero, stat, stats, strength, intelligence, dexterity, vitality, attribute, _eletero",
     "Státuszpontok",
     "Minden szinttel státuszpontokat kapsz. Nyisd meg a Karakter panelt, és a + gombokkal oszd el őket: az "
     "életerő több életet, az erő nagyobb ütést, az intelligencia erősebb varázslatot, az ügyesség biztosabb "
     "találatot ad.",
     "Status points",
     "Each level brings status points. Open the Character panel and give them out with the + buttons: "
     "vitality brings more life, strength harder blows, intelligence stronger magic, and dexterity surer "
     "hits."},
    {"biology.biology",
     "biology",
     "biologist",
     {},
     "biologus, biologia, kutatas, minta, biologist, research, sample",
     "A biológus kutatásai",
     "Nyisd meg a Biológus panelt. Egymás után kér tőled vasércet, borostyángyantát, fehér gyöngyöt, élet "
     "gyümölcsét és lélekkövet. Nem mindegyik példány felel meg neki, és két átadás között pihenni kell. A "
     "végén maradandó bónuszt kapsz.",
     "The biologist's research",
     "Open the Biologist panel. One after the other you are asked for iron ore, amber resin, white pearls, "
     "life fruit and soul stones. Not every piece is good enough, and there is a rest between two of them. "
     "In the end you get a bonus that stays."},
    {"travel.farming",
     "teleport",
     "levels",
     {},
     "vadkutya, szorny, kutya, farm, ret, reten, retet, retre, mezo, dog, dogs, monster, monsters, "
     "vadkutyak, meadow, field",
     "Hol vannak szörnyek?",
     "A falutól délre, a híd felé eső réten vadkutyák élnek, és ott áll a Kelvorkő is. Erősebbek Javornban "
     "várnak: oda a Teleport panel visz. Állj meg a szélükön, és egyszerre kevéssel harcolj.",
     "Where are monsters?",
     "Wild dogs live in the meadow south of the village, towards the bridge, and the Kelvor stone is there, "
     "too. Stronger ones wait in Javorn, where the Travel panel takes you. Stay at their edge, and fight a "
     "few at a time."},
    {"travel.stone",
     "",
     "kelvor_stones",
     {},
     "kelvorko, kelvor, ko, stone, kelvor stone, metin",
     "A Kelvorkő",
     "A Kelvorkő a falu melletti réten áll. Üsd, amíg szét nem törik: nagy gyógyitalt mindig hagy, néha "
     "vasércet, gyöngyöt, követ vagy lélekkövet is. Vigyél magaddal italt.",
     "The Kelvor stone",
     "The Kelvor stone stands on the meadow beside the village. Strike it until it breaks: it always leaves "
     "a large healing potion, and sometimes ore, pearls, stones or soul stones. Bring potions."},
    {"travel.autofarm",
     "",
     "kelvor_stones",
     {},
     "automatikus, auto, automatic, bot, automatikus farmolas, auto farm",
     "Automatikus farmolás",
     "Az Automatikus farmolás panelen megadod, hány követ törj össze, és a karaktered magától megy egyiktől "
     "a másikhoz. Bármikor leállíthatod; ha meghalsz vagy elutazol, véget ér.",
     "Automatic farming",
     "In the Automatic farming panel you say how many stones to break, and your character goes from one to "
     "the next by itself. You can stop it at any time; it ends when you die or travel."},
    {"travel.teleport",
     "teleport",
     "travel",
     {},
     "teleport, utazas, utazni, dungeon, dungeonok, dungeons, katakombak, catacombs, masik palya, mas palya, "
     "varos, varosba, javorn, dzsungel, demontorony, fovaros, falu, faluba, jutok vissza, menjek vissza, "
     "hazamenni, ek ki a dungeon, ek ki a katakomb, travel, other map, another map, jungle, tower, "
     "capital, town, city, village, do i go back, home",
     "Utazás más pályákra",
     "A Teleport panelen látod, hová mehetsz, és milyen szint ajánlott. Egy út 500 Yangba kerül; a "
     "Fővárosba, a faluhoz ingyen jutsz vissza. Harc közben és halottként nem indulhatsz el.",
     "Travelling to other maps",
     "The Travel panel shows where you can go, and which level is advised. A journey costs 500 Yang; the way "
     "back to the capital, where the village is, is free. You can't leave in the middle of a fight, or while "
     "you are dead."},

    // Companions
    {"mounts.horse",
     "item:71114",
     "horse",
     {},
     "lo, lov, lora, lorol, loval, lovas, lovagolni, hatas, hatasallat, paripa, felulni, felulok, leszallni, "
     "leszallok, szallok le, szallhatok le, horse, horses, mount, dismount, ride, riding, i get off, i get "
     "down, pej lo",
     "Ló és más hátas",
     "Ló a „Pej ló pecsétje” tárggyal jár: az Itemshopban 450 sárkányérme, és néha a játékosok boltjaiban is "
     "kapható. Koppints rá a leltáradban, és felülsz. Leszállni a Hátasok panelen tudsz.",
     "Horses and other mounts",
     "You get a horse with the “Seal of the bay horse”: it costs 450 dragon coins in the Itemshop, and "
     "players' shops sometimes have one. Tap on it in your bags to mount. You get down in the Mounts panel."},
    {"mounts.wolf",
     "",
     "horse",
     {},
     "farkas, farkasra, farkason, farkasom, farkasrol, a farkas, wolf, wolves, the wolf, my wolf",
     "A farkas, amin lovagolsz",
     "A farkas, akit a karakteredhez választottál, a pecsétjével jön: a Speciális leltár Hátasok lapján van. "
     "Koppints rá, aztán a Felszállás / leszállás gombra. A Hátasok panelen is felülhetsz rá.",
     "Riding your wolf",
     "The wolf that you chose with your character comes with its seal, which is under Mounts in the special "
     "bags. Tap on it, then on Mount / dismount. The Mounts panel lets you ride, too."},
    {"mounts.dragon",
     "dragon",
     "dragons",
     {},
     "sarkany, sarkanyok, nevelde, sarkanynevelde, tojas, dragon, dragons, nursery, hatch",
     "Sárkányok",
     "A Sárkánynevelde naplóban választod ki, melyik sárkányod tart veled; azzal nő, amit közben teszel. Aki "
     "kiállja az ottani próbát, új sárkány pecsétjét kapja. Sárkányt az Itemshop is árul.",
     "Dragons",
     "In the Dragon nursery journal you choose which of your dragons goes along; it grows with what you do "
     "meanwhile. Whoever passes the trial there gets the seal of another one. The Itemshop sells dragons, "
     "too."},
    {"companions.pet",
     "pet",
     "pets",
     {},
     "kispet, kispetek, kispetet, pet, pets, a kispet, allat, kisallat, haziallat, kiskedvenc, kedvenc, "
     "roka, parazs, fox, companion",
     "Kis kísérők",
     "Saját kísérőt a Kispetek panelen vehetsz, egy kalózérméért. Ott hívod elő, küldöd haza és fejleszted "
     "is. Parázs, a rókakölyök a főtéren szaladgál; megszólíthatod, ha odamész hozzá.",
     "Little companions",
     "The Pets panel sells companions of your own, for a pirate coin each. There you also call them, send "
     "them home and raise their level. Parázs the fox cub runs around on the square; you can talk to him "
     "when you are near."},

    // Things
    {"items.potion",
     "",
     "merchant",
     {merchant},
     "ital, gyogyital, poti, poty, potion, potions, mana, manaital, elet, inni, iszom, igyak, megiszom, "
     "heal, healing, health, drink, gyogyit, gyogyul",
     "Gyógyital és manaital",
     "Italt Kalmár árul a főtéren, és a vadkutyák is hagynak. Húzd az italt egy gyorshelyre, és harc közben "
     "onnan idd meg egy koppintással.",
     "Healing and mana potions",
     "The merchant on the square sells potions, and wild dogs leave some. Drag a potion to a quick slot, and "
     "drink it from there with one tap while you fight."},
    {"items.quickslot",
     "",
     "mobile_help_inventory",
     {},
     "gyorshely, gyorshelyek, gyorssav, quickslot, quick slot, quickbar, quick bar, hotbar",
     "Gyorshelyek",
     "Nyisd meg a leltárat, és húzd a tárgyat vagy a Képességek panelről a képességet az alsó sáv egyik "
     "helyére. A sáv melletti gomb másik lapra vált.",
     "Quick slots",
     "Open your bags and drag a thing, or a skill from the Skills panel, to one of the slots at the lower "
     "edge. The button beside them turns to another page."},
    {"items.wear",
     "",
     "mobile_help_inventory",
     {},
     "felvegyem, felveszem, vegyem fel, veszem fel, vegyek fel, oltozni, atoltozni, oltozzek, felszerelni, "
     "viselni, hordani, put on_, wear, equip",
     "Felszerelés és ruha felvétele",
     "Nyisd meg a leltárad, koppints a tárgyra, aztán a Felveszem gombra. Fegyvert, páncélt a karaktered "
     "helyeire is húzhatsz. A kosztümök és szárnyak a Speciális leltárban vannak.",
     "Putting things on",
     "Open your bags, tap on the thing, then on Equip. You can also drag weapons and armour to the places "
     "beside the bags. Costumes and wings are in the special bags."},
    {"items.arrow",
     "",
     "merchant",
     {merchant},
     "nyil, nyilak, nyilat, nyilam, nyilaim, nyilvesszo, lonni, arrow, arrows, shoot, ammo",
     "Nyilak az íjhoz",
     "Az íjhoz nyíl kell, és minden lövés elvisz egyet. Kalmár árulja a főtéren, és a vadkutyák is hagynak "
     "néha. Koppints a nyilakra a leltáradban, aztán a Felveszem gombra.",
     "Arrows for your bow",
     "A bow needs arrows, one for each shot. The merchant on the square sells them, and wild dogs sometimes "
     "leave some. Tap on the arrows in your bags, then on Equip."},
    {"items.chest",
     "",
     "mobile_help_inventory",
     {},
     "lada, ladak, ladat, ladam, chest, chests",
     "Ládák",
     "Ládát a vadkutyák hagynak, és ajándékba is kapsz. Koppints rá a leltáradban vagy a Speciális leltár "
     "Ládák lapján, aztán a Használat gombra: ital, érc, gyanta vagy gyöngy van benne.",
     "Chests",
     "Wild dogs leave chests, and some are gifts. Tap on one in your bags, or under Chests in the special "
     "bags, then on Use: it holds a potion, ore, resin or a pearl."},
    {"items.storage",
     "",
     "item_shop",
     {},
     "raktar, raktaram, targypiac-raktar, raktarjelszo, raktarjelszavam, raktar jelsz, storage, warehouse, "
     "storage password",
     "Tárgypiac-raktár",
     "Ide kerül, amit az Itemshopban veszel, és Uriel kincsei is. A Leltár bal alsó sarkában nyitod meg. "
     "Amíg nincs jelszava, az lesz az, amit először megadsz: jegyezd meg! Ha elfelejtetted, kérj ügyintézőt.",
     "Itemshop storage",
     "What you buy in the Itemshop comes here, and Uriel's treasures do, too. Open it in the lower left "
     "corner of your bags. As long as it has no password, the first that you enter becomes its own: remember "
     "it! If you have forgotten it, request a staff member."},
    {"items.pickup",
     "",
     "mobile_help_inventory",
     {},
     "felvenni, felszed, felszedni, felvesz, zsakmany, foldon, foldrol, a foldrol, pickup, pick up, loot, "
     "ground",
     "Tárgyak felvétele",
     "Ami a földön marad, azt a Tárgyfelvétel gombjával szeded fel, ha mellette állsz. Ha megtelt a "
     "leltárad, előbb csinálj helyet. Az automatikus tárgyfelszedő magától gyűjt, ha bekapcsolod.",
     "Picking things up",
     "What lies on the ground is taken with the Pick up button when you stand beside it. If your bags are "
     "full, make room first. Auto pickup gathers things by itself once it is on."},
    {"items.drops",
     "",
     "drops",
     {},
     "drop, dropol, droppol, droplista, mit dobnak, mit dob a, mit dob egy, mit hagynak, mit hagy a, mit "
     "hagy egy, drops",
     "Mit hagynak a szörnyek?",
     "Válassz ki egy szörnyet vagy követ, és nyisd meg a Droplistát: azt mutatja, mit hagyhat. A pálya "
     "összes zsákmányát a Pályadroppok panel sorolja fel.",
     "What do monsters leave?",
     "Select a monster or a stone and open Drops: the list shows what it can leave. Drops on this map lists "
     "all that can be found where you are."},
    {"items.bags",
     "special",
     "mobile_help_inventory",
     {},
     "leltar, taska, taskam, a taskam, hely, rendez, rendezes, megtelt, specialis, inventory, bag, bags, "
     "bags are too, full, sort",
     "Leltár és speciális leltár",
     "A leltárnak több lapja van, és a rendezés gombja összerakja, ami egyforma. Könyveknek, köveknek és "
     "anyagoknak a Speciális leltárban van helyük. Ami nem kell, azt Kalmár megveszi.",
     "Bags and special bags",
     "Your bags have several pages, and the sort button puts together what is alike. Books, stones and "
     "materials have a place in the special bags. What you don't need, the merchant buys."},
    {"items.bonus",
     "",
     "bonuses",
     {merchant},
     "bonusz, tekercs, a tekerc, marvany, buvos, aldott, bonus, bonuses, scroll, marble, enchant",
     "Bónuszok a tárgyakon",
     "A bűvös tekercs és az áldott márvány új bónuszt ad egy tárgyhoz; ha már öt van rajta, az utolsót "
     "cserélik ki. Mindkettőt Kalmár árulja. Koppints rá a leltáradban, aztán arra, amit jobbá tennél.",
     "Bonuses of things",
     "An enchanted scroll or a blessed marble gives a thing another bonus; once it has five, the last one "
     "changes. The merchant sells both. Tap on it in your bags, then on the thing that you want to improve."},
    {"items.switchbot",
     "",
     "switchbot",
     {},
     "switchbot, switch bot, bonuszcserelo, bonuszt cserel, bonuszok csereje, bonus switcher, reroll",
     "A Switchbot",
     "A Switchbot addig cseréli egy tárgy bónuszait, amíg meg nem jönnek azok, amelyeket keresel. Tedd bele "
     "a tárgyat, add meg a bónuszokat, és indítsd el. Minden csere egy Bónuszcserélőbe kerül, azt Kalmár "
     "árulja.",
     "The Switchbot",
     "The Switchbot changes the bonuses of a thing until the ones that you look for have come. Put the thing "
     "in, choose the bonuses, and start it. Each turn takes one Bonus switcher, which the merchant sells."},
    {"items.stone",
     "",
     "bonuses",
     {merchant},
     "foglalat, berakni, kovet, kovek, ero kove, gyorsasag, aranyko, socket, sockets, gem, stones, insert",
     "Kövek a felszerelésben",
     "Ha a fegyverednek vagy páncélodnak van üres foglalata, követ tehetsz bele: koppints a kőre a "
     "leltáradban, aztán a tárgyra. Tízből körülbelül három kő közben eltörik. Követ Kalmár árul, és a "
     "Kelvorkő is hagyhat.",
     "Stones in your gear",
     "A weapon or armour with an empty socket takes a stone: tap on the stone in your bags, then on the "
     "thing. About three of ten stones break on the way. The merchant sells stones, and the Kelvor stone may "
     "leave some."},
    {"items.costume",
     "",
     "item_shop",
     {},
     "kosztum, jelmez, ruha, szarny, aura, frizura, haj, costume, outfit, wings, hair, clothes",
     "Jelmezek, szárnyak, aurák",
     "Jelmezt, szárnyat és aurát az Itemshop árul, és a Kalóz krónika ajándékai közt is van. Előbb "
     "felpróbálhatod. A felszerelésed bónuszai alattuk is megmaradnak.",
     "Costumes, wings and auras",
     "The Itemshop sells costumes, wings and auras, and some are among the gifts of the Gift journal. You "
     "can try them on first. The bonuses of your gear stay below them."},

    // Money and trade
    {"money.yang",
     "",
     "merchant",
     {merchant},
     "yang, penz, arany, money, gold, gazdag, keresni",
     "Hogyan szerzek Yangot?",
     "A vadkutyák és kövek zsákmányát Kalmár megveszi. Többet kaphatsz, ha saját boltot nyitsz, vagy más "
     "játékossal kereskedsz.",
     "How do I earn Yang?",
     "The merchant buys what wild dogs and stones leave. You may get more in a shop of your own, or by "
     "trading with other players."},
    {"money.sell",
     "",
     "merchant",
     {merchant},
     "eladni, elad, eladok, eladom, eladjam, eladhatok, eladhatom, eladas, _adok el, _adom el, _adjam el, "
     "_adjak el, _adhatok el, _adhatom el, _adni el, el akarom adni, el szeretnem adni, el tudom adni, ki "
     "veszi meg, sell, selling, to sell, i sell, who buys, get rid of old, get rid of my old, get rid of my "
     "arm, get rid of my sword, get rid of my weapon, get rid of item, get rid of thing, get rid of stuff, "
     "get rid of junk",
     "Tárgyak eladása",
     "Menj Kalmárhoz a főtéren, kérd a kínálatát, és az Eladás lapon válaszd ki, amire nincs szükséged. A "
     "saját boltodban vagy cserében más játékosok többet is adhatnak érte.",
     "Selling things",
     "Go to the merchant on the square, ask for his goods, and choose under Sell what you don't need. Other "
     "players may give more for it, in a shop of your own or in a trade."},
    {"money.mistake",
     "",
     "merchant",
     {merchant},
     "eladtam, _adtam el, visszavenni, visszavegyem, visszavasarolni, visszakapni, visszakapom, "
     "visszaszerezni, sold, undo, buy back, az eladott, get back my sword, get back my weapon, get back my "
     "armo, get back my item, get back my thing",
     "Véletlenül eladtam valamit",
     "Amit egy kereskedő megvett, azt nem adja vissza. Ugyanolyat talán nála vagy a játékosboltokban "
     "találsz. Ha fontos volt, kérj ügyintézőt a lenti gombbal, és írd le, mit és mikor adtál el.",
     "I sold something by mistake",
     "What a merchant has bought doesn't come back. Perhaps he or the players' shops offer the same. If it "
     "was important, request a staff member below, and write what you sold, and when."},
    {"money.itemshop",
     "",
     "item_shop",
     {},
     "itemshop, item shop, shop, sarkanyerme, erme, utalvany, coin, coins, dragon coins, voucher, premium",
     "Itemshop és sárkányérme",
     "Az Itemshop gombja a képernyő szélén van. Ott sárkányérmével fizetsz; érmét utalvány és a Kalóz "
     "krónika ad. Amit veszel, a tárgypiac-raktárba kerül, onnan veszed ki.",
     "Itemshop and dragon coins",
     "The Itemshop has a button at the edge of the screen. You pay with dragon coins there; vouchers and the "
     "Gift journal bring some. What you buy goes to the Itemshop storage, and you take it out there."},
    {"money.points",
     "",
     "sel_vorong",
     {selVorong},
     "kincstar, kaloz pont, kaloz pontok, kalozpont, kalozpontok, kaloz erme, kalozerme, treasury, pirate "
     "point, pirate points, pirate coin",
     "Kalóz pontok és kalózérmék",
     "Minden legyőzött szörny és szétvert kő Kalóz pontot ad. A pontokért Sel-Vorong kincstárában "
     "vásárolhatsz, a főtéren; az Ősi váltómester pedig 300 pontért kalózérmét ad, azon kispetet vehetsz.",
     "Pirate points and pirate coins",
     "Each monster and stone that you beat brings pirate points. Sel-Vorong's treasury on the square sells "
     "things for them, and the Ancient Exchange Master gives a pirate coin for 300 points, which buys you a "
     "pet."},
    {"money.vip",
     "",
     "vip",
     {},
     "vip, vip tag, vip-tag, a vip, tagsag, vip member, membership",
     "VIP-tagság",
     "A VIP-tagságot egyszer kell megvenni, 50 000 sárkányérméért, és minden karakteredre érvényes. Erősebb "
     "leszel, többet találsz, és tíz embert bárhonnan elérsz. Az Itemshopban, a VIP gombnál nézheted meg.",
     "VIP membership",
     "VIP membership is bought once, for 50,000 dragon coins, and counts for all your characters. You become "
     "stronger, find more, and reach ten people from anywhere. Look at it in the Itemshop, at the VIP "
     "button."},
    {"money.stall",
     "",
     "market",
     {},
     "sajat bolt, bolt nyitas, boltot nyit, nyitok bolt, nyithatok bolt, nyissak bolt, jatekosbolt, offline, "
     "stand, piac, _own shop, player shop, market, stall, start a shop, start my shop",
     "Saját bolt nyitása",
     "A Játékosboltok panelen nyithatsz boltot: kiválasztod a tárgyakat, árat adsz, és jóváhagyod. A boltod "
     "akkor is árul, amikor nem játszol. Mások boltjai a főtér mögötti piacon állnak.",
     "Opening a shop of your own",
     "Open a shop in the Offline shop panel: choose the things, set their prices, and confirm. It sells "
     "while you don't play, too. The shops of others stand on the market behind the square."},
    {"money.trade",
     "",
     "market",
     {},
     "csere, cserelni, ek ki a csere, kereskedes, trade, trading, swap, start trad, start a trade",
     "Csere másik játékossal",
     "Koppints a játékosra, és válaszd a Kereskedést. Mindketten beteszitek, amit adtok, és csak akkor "
     "történik meg, ha mindketten elfogadjátok. Bármi változik közben, újra meg kell néznetek.",
     "Trading with another player",
     "Tap on the player and choose Trade. Both of you put in what you give, and it only happens when both "
     "accept. Whenever something changes, you have to look at it again."},

    // With others
    {"social.party",
     "",
     "friends",
     {},
     "csoport, csapat, party, group, team, egyutt, meghivni, meghivom, meghivok, meghivas, hivjak meg, hivok "
     "meg, hivhatok meg, hivom meg, hivjam meg, invite, invite my, invite a, inviting, invitation, play "
     "together, ki a csoport, lepni a csoport, kilepek a csoport, ek ki a party, ek ki a parti, ek ki a "
     "csapat, lepni a part, lepni a csapat, start a party",
     "Csoport",
     "Koppints egy játékosra, és hívd meg a csoportodba, vagy fogadd el a meghívását. A Csoport panelen "
     "látod, ki van benne, és ott lépsz ki.",
     "Party",
     "Tap on a player and invite them to your party, or accept their invitation. The Party panel shows who "
     "is in it, and lets you leave."},
    {"social.duel",
     "",
     "friends",
     {},
     "parbajozni, parbajozok, parbajozzak, parbajozhatok, parbajra, kihivni, kihivom, kihivok, hivjak ki, "
     "hivom ki_, hivok ki_, mas jatekosokkal harc, harcolok mas jatekos, duels, dueling, duelling, a duel, "
     "to duel, duel my, duel a, challenge, fight a player, fight another player, fight other players, el a "
     "parbaj, fogadni a parbaj, the duel",
     "Párbajra hívni valakit",
     "Koppints a játékosra, és válaszd a Párbajt. Akkor kezdődik, ha ő is elfogadja; ha ő hív ki téged, "
     "ugyanott fogadod el. A falu terén és más védett helyeken nem lehet harcolni.",
     "Challenging somebody",
     "Tap on the player and choose Duel. It begins when they accept; if they challenge you, you accept in "
     "the same place. Nobody can fight on the village square and in other safe places."},
    {"social.friends",
     "",
     "friends",
     {},
     "barat, baratok, friend, friends, baratkeres, baratfelkeres, fel a barat, fel barat",
     "Barátok",
     "A Barátok ablakban név szerint kérhetsz fel valakit, és a felkéréseket is ott fogadod el. A "
     "Tiltólistára tett játékos nem írhat neked.",
     "Friends",
     "In the Friends window you ask somebody by name, and accept the requests of others. Whoever is blocked "
     "can't write to you."},
    {"social.block",
     "",
     "friends",
     {},
     "tiltolista, letilt, letiltani, letiltom, tiltani, tiltsam, tiltok, zaklat, zaklatnak, zavar, idegesit, "
     "bant, block, ignore, bothers, bothering, harass, harassing, annoying, annoys",
     "Ha valaki zavar",
     "Nyisd meg a Barátok ablakot, és írd fel a nevét a Tiltólistára: onnantól nem írhat neked. Ha "
     "súlyosabb, kérj ügyintézőt a lenti gombbal.",
     "When somebody bothers you",
     "Open the Friends window and put their name on the block list: then they can't write to you any more. "
     "If it is serious, request a staff member below."},
    {"social.chat",
     "",
     "friends",
     {},
     "chat, cset, cseveges, csevegni, beszel, beszelni, beszeljek, suttogas, uzenet, uzenni, privat, irni, "
     "irok, irjak, irhatok, whisper, message, talk, write, write to",
     "Csevegés és privát üzenet",
     "A csevegés gombja az alsó sáv mellett van. Ott csatornát választasz; a Suttogással csak egy játékosnak "
     "írsz.",
     "Chat and private messages",
     "The button of the chat is beside the lower bar. There you choose a channel; a whisper goes to one "
     "player alone."},
    {"social.emotions",
     "",
     "friends",
     {},
     "integet, integetni, integetek, integessek, tancol, tancolni, tancolok, tancoljak, erzelem, erzelmek, "
     "wave, waving, dance, dancing, emotion, emotions, emote",
     "Integetés és tánc",
     "Nyisd meg a Karakter panelt, és válaszd az Érzelmek lapot: onnan integetsz, táncolsz vagy tapsolsz. "
     "Gyorshelyre is teheted, amelyiket szereted.",
     "Waving and dancing",
     "Open the Character panel and choose Emotions: from there you wave, dance or clap. Your favourite "
     "ones can have a quick slot."},
    {"social.voice",
     "",
     "friends",
     {},
     "mikrofon, hangcset, beszelgetes hanggal, voice, microphone, mic, voice chat",
     "Hangos beszélgetés",
     "A minitérkép mellett van a mikrofon és a hangszóró gombja. A közelben álló játékosok hallanak, ha "
     "bekapcsolod; a telefon előbb engedélyt kér.",
     "Voice chat",
     "The buttons of microphone and speaker are beside the minimap. Players who stand near hear you when it "
     "is on; your phone asks for permission first."},

    // Playing
    {"play.start",
     "quests",
     "first_steps",
     {},
     "uj vagyok, most kezdtem, kezdo, kezdjek, kezdjem, csinaljak, kell csinalni, itt csinalni, lehet "
     "csinalni, tegyek, tennem, elso lepes, what now, _now what, what should i do, what do i do, what to do, "
     "first steps, i am new, i'm new, im new, new here, beginner, newbie, do i start, do i begin",
     "Az első lépések",
     "Beszélj Borival a főtér szélén: nyíl van a feje fölött, és segítséget kér. Aztán próbáld ki az erődet "
     "a réten, délre, a vadkutyákkal. Az első ajándékaid a Speciális leltárban várnak.",
     "First steps",
     "Talk to Bori at the edge of the square: an arrow is over her head, and she needs help. Then try your "
     "strength in the meadow, to the south, where wild dogs live. Your first gifts wait in the special "
     "bags."},
    {"play.move",
     "",
     "mobile_help_start",
     {},
     "mozogni, mozgok, mozog, mozdul, futni, futok, jarni, setalni, move, walk, moving, walking",
     "Járás, és ha nem tudsz mozogni",
     "A bal oldali mozgatókart húzd arra, amerre mennél. Ha nem indulsz el, zárd be, ami nyitva van: ablakot "
     "vagy beszélgetést. Ha valami fogva tart, a Teleport panel ingyen visz a Fővárosba.",
     "Walking, and when you can't move",
     "Drag the joystick on the left to where you want to go. If you don't set out, close what is open: a "
     "window or a talk. If something holds you, the Travel panel takes you to the capital for free."},
    {"play.window",
     "",
     "",
     {},
     "ablak, ablakot, bezarni, bezarom, bezarjam, becsukni, csukjam, eltuntetni, close, window, menu, ki a "
     "beszelget, lepni a beszelget, lepek ki a bolt, lepek ki a shop, lepek ki a menu, lepjek ki a bolt, "
     "lepjek ki a shop, lepjek ki a menu",
     "Ablak bezárása",
     "Koppints a × gombra az ablak sarkában, vagy a telefon Vissza gombjára. Beszélgetésben válaszd az "
     "utolsó választ, például: Bezárás.",
     "Closing a window",
     "Tap on × in the window's corner, or on your phone's Back button. In a talk, choose the last answer, "
     "such as Close."},
    {"play.quests",
     "quests",
     "mobile_help_santa",
     {},
     "kuldetes, kuldetesek, ez a kuldetes, ezt a kuldetest, feladat, feladatok, quest, quests, this quest, "
     "the quest, task, mission, fel a kuldet, adni a kuldet, el a kuldet",
     "Küldetések",
     "Akinek feladata van neked, annak nyíl van a feje fölött. Koppints rá, és beszélj vele. A levelek és a "
     "vállalt feladatok a Küldetések panelen vannak.",
     "Quests",
     "Whoever has a task for you has an arrow over their head. Tap on them and talk. Letters and the tasks "
     "that you have taken are in the Quests panel."},
    {"play.letters",
     "quests",
     "mobile_help_santa",
     {},
     "levelek, leveleket, levelet, leveleim, leveleimet, levelem, egy level, posta, postam, boritek, "
     "letters, a letter, mail, inbox, envelope, envelopes",
     "Levelek",
     "A leveleid a Küldetések panelen vannak: koppints egyre, és elolvasod. Amit egy másik játékos ír neked, "
     "azt boríték jelzi a képernyőn, az ő nevével.",
     "Letters",
     "Your letters are in the Quests panel: tap on one to read it. What another player writes to you shows "
     "as an envelope on the screen, with their name."},
    {"play.gifts",
     "chronicle",
     "gift_journal",
     {},
     "ajandek, ajandekok, kronika, napi, jutalom, gift, gifts, daily, reward, chronicle, claim, fel a "
     "jutalm, fel az ajandek, jutalmat",
     "Napi ajándékok",
     "A Kalóz krónika naplóban minden nap ajándék vár. Nyisd meg, és vedd át, ami már elérhető. A napi "
     "feladatot szörnyek legyőzésével teljesíted.",
     "Daily gifts",
     "Each day a gift awaits you in the Gift journal. Open it and take what is there. The daily task is done "
     "by defeating monsters."},
    {"play.attack",
     "",
     "mobile_help_combat",
     {},
     "tamad, tamadas, tamadni, harc, harcolni, ek ki a harcbol, ut, utni, attack, fight, combat, hit",
     "Harc",
     "Koppints egy szörnyre: odamész hozzá, és addig ütöd, amíg elesik. A nagy kard gomb nyomva tartva azt "
     "üti, aki előtted van. A képességek gombjai körülötte vannak.",
     "Fighting",
     "Tap on a monster: you go there and strike until it falls. The large sword button strikes who is before "
     "you as long as you hold it. The buttons of your skills are around it."},
    {"play.death",
     "",
     "first_steps",
     {},
     "meghalt, meghaltam, megolt, megoltek, halal, halott, feltamad, ujraeled, elestem, i die, died, i died, "
     "i'm dead, im dead_, i am dead, dead, death, revive, respawn, killed",
     "Ha elestél",
     "Nyomd meg az Újraéledés gombot: a legközelebbi téren állsz fel. A tárgyaid megmaradnak. Igyál, mielőtt "
     "visszamész, és egyszerre kevesebb ellenféllel harcolj.",
     "When you have fallen",
     "Press Rise again: you get up on the nearest square. You keep your things. Drink a potion before you go "
     "back, and fight fewer foes at a time."},
    {"play.stuck",
     "teleport",
     "travel",
     {},
     "elakadtam, elakad, beragadtam, beragad, bennragadtam, stuck, trapped, akadtam el, akadok el",
     "Ha elakadtál",
     "Nyisd meg a Teleport panelt, és menj a Fővárosba: az út ingyenes, és onnan mindenhová eljutsz. Ha ott "
     "is elakadsz, írd meg az ügyintézőnek, hol álltál.",
     "When you are stuck",
     "Open the Travel panel and go to the capital: the way is free, and leads on to everywhere. If you get "
     "stuck there, too, tell the staff where you stood."},
    {"play.lost",
     "",
     "mobile_help_inventory",
     {},
     "elveszett, elveszett a, elvesztettem, ellopt, elloptak, vanished, stolen, disappeared, lost, eltunt a "
     "kard, eltunt a fegyver, eltunt a targy, eltunt egy targy, eltunt a panc, eltunt a felszereles, eltunt "
     "a lov, _sword is gone, weapon is gone, armour is gone, armor is gone, item is gone, horse is gone, "
     "items are gone, things are gone, everything is gone, eldobtam a, i dropped",
     "Eltűnt egy tárgyam",
     "A tárgyaidat én nem látom. Nézd meg a leltár többi lapját, a Speciális leltárat, a tárgypiac-raktárat "
     "és a saját boltodat. Ha sehol sincs, kérj ügyintézőt a lenti gombbal, és írd le, mikor láttad "
     "utoljára.",
     "Something of mine is gone",
     "I can't see your things. Look at the other pages of your bags, the special bags, the Itemshop storage "
     "and your own shop. If it is nowhere, request a staff member below, and write when you saw it last."},
    {"play.slow",
     "settings:0:2",
     "",
     {},
     "meleg, melegszik, forro, lassu, akadozik, lag, lagg, laggol, laggy, hot, slow, lagging, akkumulator",
     "Meleg a telefon, vagy lassú a játék",
     "Beállítások → Kép és grafika. A Teljesítmény oldalon válaszd a 30 FPS-t, és kapcsold be az adaptív "
     "felbontást. Ha ez kevés, a Részletesség oldalon menj egy fokozattal lejjebb.",
     "The phone gets hot, or the game is slow",
     "Settings → Graphics. On the Performance page choose 30 FPS and switch adaptive resolution on. If that "
     "isn't enough, go one step lower on the Quality page."},
    {"play.small",
     "settings:3:1",
     "",
     {},
     "betu, betuk, betumeret, kicsi a betu, kicsi a szoveg, kicsi a gomb, kicsik a, tul kicsi minden, minden "
     "tul kicsi, tul kicsik, apro, aprok, are too small, text is too, writing is too, everything is too "
     "small, text too small, letters too small, everything too small, buttons too small, everything is too "
     "big, everything is too large, tiny, small text, small letters, letters are tiny, bigger letters, "
     "letters bigger, szoveg, font, text size, larger text, bigger text, text bigger, read the text, read "
     "anything, can't read it, cant read it, can't read this, cant read this",
     "Kicsik a betűk vagy a gombok",
     "A szövegek méretét nem lehet külön állítani, a képernyő gombjait és jelzéseit igen: Beállítások → "
     "Irányítás → Gombkiosztás → Gombok átrendezése. A nagyobb gombnak a betűi is nagyobbak.",
     "Small letters or buttons",
     "The size of texts can't be changed by itself, but that of the buttons and signs on the screen can: "
     "Settings → Controls → Button layout → Edit HUD layout. A larger button has larger letters, too."},
    {"play.channel",
     "settings:2:2",
     "",
     {},
     "csatorna, csatornat, csatornara, csatornavaltas, csatorna cser, masik csatorna, channel, channels, "
     "chanel, another channel, ch1, ch2",
     "Csatornaváltás",
     "A csatornát a bejelentkező képernyőn, a Csatornák alatt választod ki. Ehhez előbb jelentkezz ki: "
     "Beállítások → Játékmenet → Fiók.",
     "Changing the channel",
     "The channel is chosen on the sign-in screen, under Channels. Sign out first: Settings → Gameplay → "
     "Account."},
    {"play.password",
     "",
     "",
     {},
     "jelszo, jelszavam, jelszavamat, elveszett a jelsz, a jelszav, password, lost password, lost my "
     "password",
     "Elfelejtett jelszó",
     "A belépési jelszavadat itt senki sem látja, és te se írd le. A bejelentkező képernyő Közösség lapja a "
     "hivatalos weboldalra vezet, az segít. Amíg be vagy lépve, ügyintézőt is kérhetsz a lenti gombbal.",
     "A lost password",
     "Nobody here can see the password that you sign in with, so don't write it here. The official website "
     "helps: the Community page of the sign-in screen leads there. While you are signed in, you can also "
     "request a staff member below."},
    {"play.character",
     "settings:2:2",
     "",
     {},
     "valtok masik karakter, valtani masik karakter, valtsak masik karakter, masik karakterre_, masik "
     "karaktert, masik karakterem, masik karakterrel jatsz, uj karakter, karaktert valt, karaktert cserel, "
     "kijelentkezni, jelentkezem ki, jelentkezzek ki, kilepni, kilepes, lepek ki, lepjek ki, lephetek ki, ki "
     "akarok lepni, kilepek, change character, play another char, use another char, switch to another char, "
     "change to another char, new character, switch character, karaktervalaszto, vissza a karakter",
     "Másik karakterrel játszani",
     "Beállítások → Játékmenet → Fiók: ott térsz vissza a karakterválasztóhoz, és ott jelentkezel ki. Üres "
     "helyre új karaktert készíthetsz.",
     "Playing another character",
     "Settings → Gameplay → Account leads back to the character selection, or signs you out. In an empty "
     "place you can make a new one."},
    {"play.deletion",
     "settings:2:2",
     "",
     {},
     "torlom a karakter, torolni a karakter, toroljem a karakter, toroltem a karakter, torolni akarom a "
     "karakter, torolt karakter, karakter torl, karakterem torl, karaktert torol, delete my char, delete a "
     "char, delete char, deleted my char, deleted char",
     "Karakter törlése",
     "A karakterválasztóban jelöld ki a karaktert, és nyomd meg a Karakter törlése gombot. A fiókod 7 "
     "karakteres törlőkódja kell hozzá. A karakter a tárgyaival együtt végleg elvész.",
     "Deleting a character",
     "Choose the character in the character selection, and press Delete character. That takes your account's "
     "7-character deletion code. The character and its things are lost for good."},
    {"play.language",
     "settings:2:2",
     "",
     {},
     "nyelv, angol, magyar, language, english, hungarian",
     "Magyar vagy angol",
     "A játék nyelvét a bejelentkező képernyőn választod. Jelentkezz ki, ha közben szeretnéd megváltoztatni.",
     "Hungarian or English",
     "Choose the game's language on the sign-in screen. Sign out if you want to change it later."},
};

// Unfolds one entry for one language. The flag decides nothing but the language code, the title
// and the body; id, action, guideKey, aliases and races come out the same in both calls. A
// Hungarian record thus carries the English aliases and the other way round: "blacksmith" is in
// the Hungarian record of people.smith, and "kovacs" is in the English one. The entry itself is
// not changed, which is what lets HelpBook pass the same one twice. The function checks nothing,
// so it relies on well-formed entries.
QzHelpRecord272 Write(const Topic& topic, bool english) {
  // The fields that can be copied as they stand are set at once; those that need taking apart
  // follow below. Designated initialisers must keep the order in which the record declares its
  // members, so a reordered record stops this from compiling. Members not named here, among them
  // aliases, npcs and the two settings numbers, begin with their defaults, and for a subject
  // without a settings page those two numbers stay that way. The std::string(...) around the views
  // is required, because a string_view doesn't turn into a string by itself.
  QzHelpRecord272 record{.id = std::string(topic.id),
                         .language = english ? "en" : "hu",
                         .title = std::string(english ? topic.englishTitle : topic.hungarianTitle),
                         .body = std::string(english ? topic.english : topic.hungarian),
                         .action = std::string(topic.action),
                         .guideKey = std::string(topic.guideKey)};
  // The whole first piece is compared, not just the beginning of the text, so an action like
  // "settingsfoo" would not match, while "settings:0:2" does. parts[0] is read for each entry,
  // including those with an empty action, so this line needs Split to return at least one piece
  // even for empty text. A matching action must have two more pieces, neither of them empty,
  // because the block reads them without a check. Declaring parts inside the if keeps it out of
  // the rest of the function.
  if (const std::vector<std::string_view> parts = Split(topic.action, ':'); parts[0] == "settings") {
    // Cuts the action down to the bare word, since the numbers get fields of their own:
    // "settings:0:2" becomes "settings", with 0 and 2 beside it. The order is harmless although
    // parts is still needed afterwards, because its views point into topic.action and not into
    // record.action. If Split were given record.action, this assignment would overwrite the very
    // text from which the next two lines read their digits.
    record.action = parts[0];
    // Turns a single digit into its number by its distance from '0', so '3' gives 3. Only the
    // first character of the piece is looked at: "settings:12:1" would yield category 1 and drop
    // the 2 without a word, so categories beyond 9 need a real number parser here. A character
    // that isn't a digit is not refused either; it gives some number outside 0 to 9.
    record.settingsCategory = parts[1][0] - '0';
    // The same one-digit rule holds for the page. Traced for play.small: "settings:3:1" splits
    // into "settings", "3" and "1", which gives category 3 and page 1, and its text sends the
    // player to Settings → Controls → Button layout. For play.channel, "settings:2:2" gives 2 and
    // 2, with a text that names Gameplay → Account. The numbers and the path in the text are kept
    // in step by hand, so when pages of the settings move, both have to follow, the path in both
    // languages.
    record.settingsPage = parts[2][0] - '0';
  }
  // Trimming has to come before the replacement. For the piece " _adom el", Trim takes away the
  // space left by the comma and gives "_adom el", and the replacement then makes " adom el", whose
  // leading space is the part that matters. The other way round, Trim would cut off that space as
  // well, and the phrase would be found in "fogadom el" again. An underscore at the end works
  // alike: "put on_" becomes "put on " and doesn't match "put one". emplace_back returns the
  // element just stored, so the change is made in the record's own copy and not in the literal.
  // Nothing is filtered or sorted.
  for (const std::string_view alias : Split(topic.aliases, ','))
    std::ranges::replace(record.aliases.emplace_back(Trim(alias)), '_', ' ');
  // Wraps each number in an entry of its own, with the other members of that entry, if it has
  // some, at their defaults. The order of the table is kept: for people.letter, npcs gets 20128
  // and then 20040. An empty list adds nothing, so subjects such as growth.levels leave npcs as
  // the record began. Numbers are not checked against one another, so a race written twice in an
  // entry would appear twice.
  for (const int race : topic.races) record.npcs.push_back({.race = race});
  // By now the text of the record has been copied out of the entry, and parts went out of scope
  // with its if, so the caller can keep or move the record without regard to the Topic it came
  // from.
  return record;
}

}  // namespace

std::string HelpBook() {
  // The list is set to an empty one explicitly because the loop below reaches it through ->, which
  // needs a list to be there before the first push_back. Leaving the initialiser out would leave
  // nothing to append to. The schema value is taken from the book's own type, so a new schema is
  // raised there and not here; what has to be adapted here is Write, if the fields of a record
  // change with it.
  QzHelpBook272 book{.schema = QzHelpBook272::current, .records = std::vector<QzHelpRecord272>()};
  // Entries are taken by reference, since Write only reads them. The inner loop runs with false
  // first, so the Hungarian record comes directly before the English one with the same id, and n
  // entries give 2n records. An entry is written in both languages without a look at whether its
  // texts are filled in: one with an empty English text would still give an English record, with
  // an empty body. A third language would need more than a further value here, because the choice
  // in Write is a bool.
  for (const Topic& topic : topics)
    for (const bool english : {false, true}) book.records->push_back(Write(topic, english));
  // The whole book is serialised in one go after the last record is in, so there is no partial
  // output to deal with. The names and kinds of the fields come from the record types, and a field
  // added there reaches the text without a change to this line, though Write has to fill it if its
  // default won't do.
  return WriteRecord(book);
}
