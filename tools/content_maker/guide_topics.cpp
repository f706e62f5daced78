/*
 * Holds the texts of the guide as one list of topics, each told in Hungarian and in English, some
 * with the things and people they speak of. GuideTopics builds the list anew on each call, and
 * GuideBook puts it into the guide's catalog. People turns entries of guide_people into the form
 * the guide stores. Prices, levels and counts in the sentences are plain words that nothing ties
 * to the lists used elsewhere, so a change to a price, a required level or a number of grades has
 * to be made here by hand, in both languages.
 */
#include "guide_topics.h"

#include "companions/guide_people.h"
#include "companions/item_list.h"
#include "support/guide_book.h"

namespace {

using namespace practice_items;
namespace who = guide_people;

using Lines = std::vector<std::string>;

// Keeps the order in which the people are given. Their names are copied into strings of the
// guide's own, while race and route are taken over as they are. The map is the same for all of
// them, so somebody who stands on another one couldn't be entered this way without a further field
// or argument.
std::vector<QzGuideNpc> People(std::initializer_list<GuidePerson> people) {
  std::vector<QzGuideNpc> npcs;
  for (const GuidePerson& each : people)
    npcs.push_back({each.race, each.route, std::string(each.hungarian), std::string(each.english), "Map1"});
  return npcs;
}

}  // namespace

// Fields are filled by position: key, Hungarian and English title, a short word such as quests or
// chains that may be empty, Hungarian and English paragraphs, vnums, people. Both languages have
// equally many paragraphs in each topic. Literals without a comma between them are one paragraph,
// so a lost comma joins two. Vnums and people may be left off at the end, as in travel, but a
// topic with people and no things needs an empty {} before them, as in yonah. Some vnums are plain
// numbers or are counted on from a named one, like firstRoll + 1.
std::vector<QzGuideTopic> GuideTopics() {
  return {
      {"first_steps",
       "Első lépések a faluban",
       "First steps in the village",
       "quests",
       {"A Fővárosban kezdesz, a falu főterén. Itt senki sem bánt: nézz körül nyugodtan.",
        "Bori a tér szélén friss kenyeret és híreket kínál, Pista bácsi pedig mindenkiről tud valamit. "
        "Aki felett nyíl lebeg, az téged vár.",
        "A feladataidat a Küldetések között olvashatod újra."},
       {"You start in the capital, on the village square. Nobody harms you here, so look around.",
        "Bori has fresh bread and news at the edge of the square, and Pista bácsi knows something about "
        "everybody. Whoever has an arrow above them is waiting for you.",
        "You can read your tasks again under Quests."},
       {},
       People({who::bori, who::pista})},
      {"levels",
       "Hol fejlődjek?",
       "Where should I level?",
       "teleport",
       {"1–5. szint: a falu szélén vadkutyák járnak, mellettük egy Kelvorkő áll. A kutyák csak akkor "
        "támadnak, ha közel mész hozzájuk.",
        "5. szinttől: Javorn öblénél erősebb falka él, és többet is ér. Az út 500 Yangba kerül.",
        "Szintlépéskor státuszpontot kapsz, és képességeidet is fejlesztheted."},
       {"Levels 1 to 5: wild dogs roam at the edge of the village, and a Kelvor stone stands beside them. "
        "The "
        "dogs attack only if you come near.",
        "From level 5: a stronger pack lives at the cove of Javorn, and is worth more. The journey costs 500 "
        "Yang.",
        "With each level you gain status points, and can develop your skills."},
       {smallPotion, bigPotion}},
      {"kelvor_stones",
       "Kelvorkövek",
       "Kelvor stones",
       "",
       {"A Kelvorkő nem üt vissza, de sokat kell ütni. Mindig hagy maga után gyógyitalt, néha vasércet, "
        "gyöngyöt vagy követ, amely fegyverbe illik.",
        "A térkép alatti panelen beállíthatod, hány követ törj össze egymás után: a karaktered magától megy "
        "egyiktől a másikig. Ha te irányítod, abbahagyja.",
        "Egy összetört kő kicsivel később újra ott áll."},
       {"A Kelvor stone doesn't strike back, but takes many blows. It always leaves healing potions, and "
        "sometimes iron ore, a pearl, or a stone that fits into a weapon.",
        "The panel below the map lets you choose how many stones to break: your character then walks from "
        "one "
        "to the next. It stops as soon as you steer.",
        "A broken stone is back a little later."},
       {bigPotion, ore, pearl, strengthStone, goldStone, soulStone}},
      {"drops",
       "Mit hagynak a szörnyek?",
       "What do monsters leave?",
       "teleport",
       {"Jelölj ki egy szörnyet vagy követ, és a neve mellett nyisd meg a droplistát: az esélyeket is "
        "mutatja.",
        "A Teleportpanelen minden célpontnál megnézheted, mit lehet ott szerezni a te szinteden.",
        "Ami a földön fekszik, koppintással veszed fel; az automatikus felszedő a közelieket magától hozza."},
       {"Select a monster or a stone and open its drops beside its name: the chances are listed, too.",
        "The travel panel shows for each destination what can be won there at your level.",
        "Tap on what lies on the ground to pick it up. Automatic pickup brings what is near."},
       {smallPotion, resin, skillBook, woodenChest, bonusScroll}},
      {"smith",
       "Kovács: jobb fegyver és vért",
       "The blacksmith: better weapons and armour",
       "chains",
       {"A Kovács a tér szélén dolgozik. A leltárban jelöld ki a felszerelésed, és kérj tőle ajánlatot: "
        "előre látod az árat, az anyagokat és az esélyt.",
        "Vasérc mindig kell. A +3-as tárgytól borostyángyanta, a +6-ostól fehér gyöngy is.",
        "Ha a munka nem sikerül, az anyag és az ár elvész."},
       {"The blacksmith works at the edge of the square. Select your equipment in the inventory and ask for "
        "an offer: you see the price, the materials and the chance first.",
        "Iron ore is always needed; from +3 on amber resin, and from +6 on white pearls, too.",
        "When the work fails, the materials and the price are lost."},
       {ore, resin, pearl},
       People({who::smith})},
      {"sel_vorong",
       "Sel-Vorong: három fokozat egyszerre",
       "Sel-Vorong: three grades at once",
       "chains",
       {"Sel-Vorong a téren áll. Vasércért és Yangért három fokozattal jobbat ad a tárgyad helyett, és a "
        "bónuszai megmaradnak.",
        "Egyszerűbb anyagokból ritkábbakat is cserél: három vasércért borostyángyantát, hat faládáért vasalt "
        "ládát.",
        "A Fejlesztési láncok között minden lépését megnézheted."},
       {"Sel-Vorong stands on the square. For iron ore and Yang he gives you something three grades better, "
        "and "
        "its bonuses stay.",
        "He also turns plain materials into rarer ones: three pieces of iron ore into amber resin, or six "
        "wooden chests into an iron-bound one.",
        "All of his steps are listed under Upgrade paths."},
       {ore, resin, pearl, ironChest, soulStone, goldStone},
       People({who::exchanger})},
      {"merchant",
       "Kalmár: vásárlás és eladás",
       "The merchant: buying and selling",
       "",
       {"Kalmár a téren gyógyitalt, nyilat, könyvet és kezdő felszerelést árul. Koppints rá, ha mellette "
        "állsz.",
        "Amit zsákmányoltál, annak el is adhatod. Eladás előtt mindig rákérdezünk."},
       {"The merchant sells potions, arrows, books and first equipment on the square. Tap on him when you "
        "stand "
        "beside him.",
        "You can sell him what you have won. Each sale is confirmed first."},
       {smallPotion, bigPotion, manaPotion, arrow, skillBook, woodenChest},
       People({who::merchant})},
      {"market",
       "A játékosok piaca",
       "The players' market",
       "",
       {"A tér mögött a játékosok bódéi állnak. Koppints egyre, és vásárolj akkor is, ha a "
        "tulajdonosa nincs itt.",
        "Saját boltot a leltárból nyithatsz: te választod a tárgyakat és az árakat. A bevételt a bolt őrzi, "
        "amíg el nem hozod."},
       {"The players' stalls stand behind the square. Tap on one to buy, even while its owner is away.",
        "You open a shop of your own from the inventory, and choose the things and their prices. It keeps "
        "what it earns until you fetch it."},
       {lifeFruit, pearl, horseSeal}},
      {"item_shop",
       "Itemshop és sárkányérmék",
       "Itemshop and dragon coins",
       "",
       {"A Bolt gomb nyitja az Itemshopot. Itt sárkányérméért vehetsz viseletet, szárnyat, hátast és "
        "kényelmi tárgyakat; a felpróbálás ingyenes.",
        "Amit vettél, a tárgypiac-raktárba kerül. Onnan a leltáradba teheted.",
        "Érmét az ajándéknaplóból és utalványokkal szerezhetsz."},
       {"The Shop button opens the Itemshop. Costumes, wings, mounts and conveniences cost dragon coins "
        "there; "
        "trying them on is free.",
        "What you buy goes to the itemshop storage, from which you take it into your inventory.",
        "The gift journal and vouchers bring coins."},
       {coinVoucher, falconWings, sunAura, galaBody}},
      {"horse",
       "Honnan lesz lovam?",
       "Where do I get a horse?",
       "",
       {"Hátast pecséttel hívsz elő. A Pej ló pecsétjét az Itemshop árulja, és a játékosok piacán is "
        "feltűnik.",
        "Keresd meg a pecsétet a leltár hátasai között, és használd: a karaktered nyeregbe száll. Ugyanígy, "
        "vagy a Leszállás gombbal jössz le róla.",
        "Lóháton gyorsabb vagy. A kezdőbemutató és a sárkánypróba gyalogosoknak való."},
       {"A seal calls your mount. The seal of the bay horse is sold in the Itemshop, and turns up on the "
        "players' market.",
        "Find the seal among the mounts in your inventory and use it: your character climbs into the saddle. "
        "The same, or the Get down button, brings you down again.",
        "You are faster on horseback. The tutorial and the dragon trial are for those on foot."},
       {horseSeal}},
      {"dragons",
       "Sárkányok és a nevelde",
       "Dragons and their nursery",
       "",
       {"A Sárkánynevelde panelen látod a sárkányaidat. Az aktív társ bónuszt ad, és feladatok "
        "teljesítésével "
        "tíz szintet lép, majd őrzősárkány lesz.",
        "Új társat a sárkánybefogás próbáján szerezhetsz, a 10. szinttől: három raj és egy őrsárkány vár, "
        "harminc perc alatt."},
       {"The dragon nursery shows your dragons. The active companion gives you bonuses; tasks bring it "
        "through "
        "ten levels, after which it becomes a guardian dragon.",
        "The capture trial earns you another one, from level 10: three swarms and a guarding dragon, within "
        "thirty minutes."},
       {emberDragon, frostDragon, forestDragon, stormDragon, shadowDragon, sunDragon}},
      {"pets",
       "Kispetek",
       "Pets",
       "pet",
       {"A kispetet a saját pecsétjével hívod elő. Elkísér, és a leírásában szereplő bónuszokkal segít.",
        "Parázs, a rókakölyök a faluban is szaladgál: ha a kutyákhoz vezeted, szelídebbek lesznek."},
       {"You call a pet with its own seal. It follows you and helps with the bonuses in its description.",
        "Parázs the fox cub also runs about in the village: if he leads the way to the dogs, they grow "
        "tame."},
       {foxSeal}},
      {"uriel",
       "Uriel próbái",
       "Uriel's trials",
       "uriel",
       {"Uriel a téren öt rejtvényt ad fel, egyet elronthatsz. Utána kerék, kocka és poharak következnek, "
        "végül "
        "két kártyát fordíthatsz fel.",
        "A kártyák mögött ital, kő, láda vagy könyv vár."},
       {"Uriel asks five riddles on the square, of which one may go wrong. A wheel, a die and cups follow, "
        "and "
        "at last you turn two cards.",
        "They hide potions, stones, chests or books."},
       {bigPotion, soulStone, bonusMarble, ironChest, goldStone, elementSeal},
       People({who::uriel})},
      {"yonah",
       "Yonah leckéi",
       "Yonah's lessons",
       "",
       {"Yonah a műhelyében pontosságra tanít. Olvasd végig a leckéit, aztán felelj a kérdéseire.",
        "Ha sokat hibázol, pihenj egyet: később újra próbálhatod."},
       {"Yonah teaches precision in his workshop. Read his lessons, then answer his questions.",
        "After too many mistakes you rest for a while, and may try again."},
       {},
       People({who::yonah})},
      {"gift_journal",
       "Ajándéknapló és napi feladatok",
       "Gift journal and daily tasks",
       "chronicle",
       {"A naplóban minden nap más ajándék vár. A feladatok a szörnyek ellen vívott harccal haladnak.",
        "A prémium sáv sárkányérmébe kerül, és szárnyat, aurát, sárkányt is ad."},
       {"Another gift waits in the journal each day. Its tasks advance while you fight monsters.",
        "The premium track costs dragon coins, and also gives wings, an aura and dragons."},
       {smallPotion, lifeFruit, soulStone, ironChest, falconWings, sunDragon}},
      {"bori_basket",
       "Bori elveszett kosara",
       "Bori's lost basket",
       "quests",
       {"A vadkutyák elvitték Bori kosarát. Győzz le hármat közülük, vagy keress szelídebb utat: Parázs, a "
        "rókakölyök segíthet.",
        "A két út más ajándékot hoz."},
       {"Wild dogs have taken Bori's basket. Defeat three of them, or find a gentler way: Parázs the fox cub "
        "may "
        "help.",
        "Each way brings another gift."},
       {ironChest, ravenWings},
       People({who::bori})},
      {"old_letter",
       "A megsárgult levél rejtélye",
       "The riddle of the yellowed letter",
       "quests",
       {"A leltáradban lévő régi levél találós kérdést rejt. Juli néni tudja, kinek írták, Pista bácsi pedig "
        "szívesen segít.",
        "A megfejtés egy ládát nyit, amelyből egy dolgot választhatsz."},
       {"The old letter in your inventory holds a riddle. Juli néni knows whom it was written to, and Pista "
        "bácsi likes to help.",
        "The answer opens a chest from which you may take one thing."},
       {letter},
       People({who::juli, who::pista})},
      {"skills",
       "Képességek és könyvek",
       "Skills and books",
       "",
       {"Az 5. szinttől választhatsz szakágat. A képességeket pontokkal, később könyvekkel és lélekkővel "
        "fejleszted.",
        "A Tiszta elme tekercse és a bölcs tanácsa segít az olvasásban.",
        "A vezetés és a kombók könyvei akkor is hasznosak, ha nincs szabad pontod."},
       {"From level 5 you choose a specialization. Skills grow with points, and later with books and soul "
        "stones.",
        "The scroll of a clear mind and the words of the sage help you read.",
        "Books of leadership and combos are of use even without free points."},
       {skillBook, soulStone, clearMind, sageWords, 50301, 50304}},
      {"biologist",
       "A biológus kutatásai",
       "The biologist's research",
       "",
       {"A biológus a Biológus panelen kér tőled valamit: vasércet, gyantát, gyöngyöt, gyümölcsöt, "
        "lélekkövet. "
        "Nem mindennel elégedett, két átadás közt pedig várni kell.",
        "Ha mindent megkapott, a jutalmad örök bónusz."},
       {"On the Biologist panel the biologist asks for things: iron ore, resin, pearls, fruit, soul stones. "
        "Not "
        "all of them will do, and you wait between two deliveries.",
        "Once all is there, your reward is a lasting bonus."},
       {ore, resin, pearl, lifeFruit, soulStone}},
      {"bonuses",
       "Bónuszok és kövek",
       "Bonuses and stones",
       "",
       {"A bűvös tekercs és az áldott márvány új bónuszt tesz a tárgyadra, legfeljebb ötöt; utána az utolsót "
        "sorsolja újra.",
        "A kő a tárgy üres foglalatába kerül. Tíz közül körülbelül három eltörik.",
        "A képességkár és az átlagos kár tekercse csak fegyverre való."},
       {"Enchanted scrolls and blessed marbles add a bonus to a thing, up to five; then they draw the last "
        "one anew.",
        "A stone goes into an empty socket. About three in ten break.",
        "The scrolls of skill damage and average damage are for weapons only."},
       {bonusScroll, bonusMarble, firstRoll, firstRoll + 1, strengthStone, goldStone}},
      {"switchbot",
       "Switchbot: a bónuszok, amiket keresel",
       "Switchbot: the bonuses you look for",
       "",
       {"Tedd a tárgyat a Switchbotba, és add meg, milyen bónuszokat szeretnél. A gép addig cseréli őket, "
        "amíg meg "
        "nem találja.",
        "Minden csere egy Bónuszcserélőbe kerül. Kalmár tízesével árulja."},
       {"Put a thing into the Switchbot and say which bonuses you want. It draws new ones until it has found "
        "them.",
        "Each turn takes one Bonus switcher. The merchant sells them by the ten."},
       {switcher}},
      {"plan",
       "Mi legyen a következő felszerelésem?",
       "What should I wear next?",
       "chains",
       {"A játék végigvezet az első ajándékoktól az utolsó felszerelésig. Az 50. szinten királyvértet, a "
        "75-ön "
        "királyi fegyvert, a 99-en sárkánykészletet kapsz a régi helyett.",
        "A fegyvered terve mutatja, mivé lehet, és mi kell hozzá."},
       {"The game leads you from the first gifts to the last equipment. At level 50 your armour becomes a "
        "royal "
        "one, at 75 your weapon a king's, and at 99 you get the dragon set.",
        "The plan of your weapon shows what it can become, and what that needs."},
       {11290, 310, 12640, 13140}},
      {"travel",
       "Utazás és dungeonok",
       "Travel and dungeons",
       "teleport",
       {"A Teleportpanelről Javornba, katakombákba és dungeonokba juthatsz. Minden célpontnál látod az "
        "ajánlott "
        "szintet és azt, miért zárva.",
        "A Kaszás dungeonba az 5. szinttől léphetsz, 1000 Yangért. Két látogatás között két percet várj."},
       {"The travel panel leads to Javorn, to catacombs and to dungeons. Each destination tells the "
        "recommended "
        "level, and why it may be closed.",
        "The Reaper dungeon is open from level 5 and costs 1000 Yang. Wait two minutes between visits."}},
      {"vip",
       "Kloé, a VIP-tagság és a farmok",
       "Kloé, VIP membership and the farms",
       "",
       {"Kloé, a kalóz a főtér szélén áll. A VIP-tagokat a 400-as szinttől elviszi a farmokra.",
        "A tagságot egyszer kell megvenni, 50 000 sárkányérméért, és minden karakteredre érvényes. Erősebb "
        "leszel, többet találsz, és tíz embert bárhonnan elérsz. A Rendszerek között, az Örökös VIP tagság "
        "alatt találod."},
       {"Kloé the pirate stands at the edge of the square. From level 400 she takes VIP members to the "
        "farms.",
        "Membership is bought once, for 50,000 dragon coins, and counts for all your characters. You become "
        "stronger, find more, and reach ten people from anywhere. Look for Permanent VIP membership among "
        "the systems."},
       {},
       People({who::kloe})},
      {"friends",
       "Barátok, csoport és csevegés",
       "Friends, parties and chat",
       "",
       {"Koppints egy játékosra: megszólíthatod, barátnak hívhatod, cserélhetsz vele, vagy csoportba "
        "hívhatod.",
        "A Barátok gomb mutatja, ki van itt, és kinek írhatsz.",
        "Üzenet csak akkor megy el, ha te elküldöd."},
       {"Tap on a player to talk, become friends, trade, or form a party.",
        "The Friends button shows who is here, and whom you can write to.",
        "No message goes out unless you send it."},
       {ringOfFriends}},
  };
}
