/*
 * Holds the texts of the tour, in Hungarian and English, one entry for each step and in the order
 * in which they are counted. An entry pairs the name of an element with a heading and a body in
 * both languages. Nothing is computed here: the position in the array is the step's index, the
 * same number that QzPlayerTourProgressV165 moves and QzPlayerTourContent200 reads back from the
 * preferences. The strings are literals, so the views into them stay valid as long as the program
 * runs. The header has to be included, since its extern declaration gives the const array external
 * linkage.
 */
#include "support/tour_steps.h"

// The order is part of what is saved: a stored 12 means "character", and inserting an entry before
// it would make the same 12 mean something else. "specialInventory" has to stay at SpecialIndex,
// 11 counted from 0. The length comes from steps: one entry too many doesn't compile, one too few
// leaves empty views at the end. A longer tour also shifts completed and skipped, now 18 and 19,
// so that a stored 18 would be a step and no longer an end. All five fields have one type, so
// swapped languages go unnoticed by the compiler.
const std::array<TourStepV165, QzPlayerTourContent200::steps> TourStepsV165{{
    {"joystick", "Mozgás", "Movement",
     "Húzd a mozgatókart abba az irányba, amerre menni szeretnél. Futás közben a lakatra húzva rögzítheted "
     "az irányt.",
     "Drag the joystick in the direction you want to move. While running, drag to the lock to keep moving."},
    {"attack", "Támadás", "Attack",
     "Tartsd nyomva a támadás gombot a folyamatos ütéshez. Másik ujjaddal közben a mozgatókart is "
     "használhatod.",
     "Hold the attack button for repeated attacks. You can use the joystick with your other finger at the "
     "same time."},
    {"skill0", "Képességek", "Skills",
     "A megtanult képességeid ezekkel a gombokkal használhatók. A visszatöltési idő és az aktív állapot is "
     "az ikonon látszik.",
     "Use your learned skills with these buttons. Their icons also show cooldowns and active states."},
    {"quick0", "Gyorshelyek", "Quick slots",
     "Az alsó gyorshelyekről eléred a hozzárendelt italokat és más tárgyakat. A betűvel jelölt gombbal a "
     "gyorshelyoldalak között válthatsz.",
     "Use the bottom quick slots for assigned potions and other items. The letter button switches between "
     "quick-slot pages."},
    {"vitals", "TP, MP és állóképesség", "HP, MP and stamina",
     "Ezek a sávok mutatják az életerődet, manádat és állóképességedet. Figyeld a TP-t harc közben!",
     "These bars show your health, mana and stamina. Keep an eye on your HP during combat!"},
    {"experience", "Tapasztalat", "Experience",
     "A gömbök jelzik a szinteden belüli tapasztalati előrehaladást. A fejlődést és a kapott pontokat a "
     "szerver számolja.",
     "The orbs show experience progress within your level. Progress and earned points are calculated by the "
     "server."},
    {"minimap", "Térkép", "Map",
     "Itt látod a környéket és a pálya nevét. A térképre koppintva nagyobb, nagyítható térképet nyithatsz.",
     "See your surroundings and the map name here. Tap the minimap to open the larger, zoomable map."},
    {"farm", "Automatikus farmolás", "Automatic farming",
     "A térkép alatti panelen találod az automatikus farmolást és a kelvorkőcélt. A bemutató semmit nem "
     "kapcsol be helyetted.",
     "The panel below the minimap contains automatic farming and its stone goal. This tutorial never enables "
     "it for you."},
    {"autoAttack", "Automatikus támadás", "Auto attack",
     "A kijelölt szörny vagy kelvorkő folyamatos támadását itt kapcsolhatod. Ez nem ugyanaz, mint az "
     "automatikus farmolás.",
     "Toggle repeated attacks against the selected monster or stone here. This is separate from automatic "
     "farming."},
    {"pickup", "Tárgyfelszedő", "Item pickup",
     "Itt kapcsolhatod az automatikus felszedést a közeli, felvehető tárgyakhoz. Ugyanez a funkció a "
     "rendszerek között is elérhető.",
     "Toggle automatic pickup of nearby eligible items here. The same function is also available in the "
     "systems menu."},
    {"inventory", "Leltár", "Inventory",
     "Itt találod a tárgyaidat és felszereléseidet. A leltárban a tárgypiac-raktár és az offline bolt gombja "
     "is elérhető.",
     "Find your items and equipment here. Inventory also contains buttons for itemshop storage and your "
     "offline shop."},
    {"specialInventory", "Speciális leltár", "Special inventory",
     "Könyvek, kövek és fejlesztőanyagok,\nládák, viseletek és hátasok külön leltára.\nA Karakter melletti "
     "„Spec.” gombbal nyílik.\nVálassz kategóriát és oldalt!",
     "Separate categories for books, stones,\nmaterials, chests, costumes and mounts.\nTap “Spec.” beside "
     "Character to open it,\nthen choose a category and page."},
    {"character", "Karakter", "Character",
     "Itt nézheted meg a karaktered adatait, rangját és fejlődését. A pontok elköltése mindig külön művelet.",
     "View character information, rank and progression here. Spending points is always a separate action."},
    {"statPlus", "Státuszpontok", "Status points",
     "Ez a jelzés akkor látszik, ha elkölthető státuszpontod van. A gomb a fejlesztőlapot nyitja meg, nem "
     "oszt el automatikusan pontokat.",
     "This shortcut appears when you have unspent status points. It opens the development page and does not "
     "spend points automatically."},
    {"skillPlus", "Képességpontok", "Skill points",
     "Ez a gomb jelzi az elkölthető képességpontokat. Itt nyithatod meg a képességfejlesztést és "
     "választhatod ki, mire költesz.",
     "This shortcut shows unspent skill points. Open skill development here and choose which skill to "
     "improve."},
    {"chat", "Csevegés", "Chat",
     "Az alul középen lévő … gombbal nyithatod meg a csevegést és a privát beszélgetéseket. Üzenetet csak "
     "külön elküldéssel továbbít a játék.",
     "Tap the … button at the bottom centre to open public chat and private conversations. A message is sent "
     "only when you explicitly submit it."},
    {"systemsToggle", "Rendszerek", "Systems",
     "Ez a gomb nyitja a rendszerparancsokat. Innen éred el többek között a teleportot, küldetéseket és a "
     "további rendszereket.",
     "This button opens system shortcuts, including travel, quests and other systems."},
    {"settings", "Beállítások", "Settings",
     "Itt állíthatod a grafikát, hangot és gombelrendezést. A Játék konfiguráció lapon a kezdőbemutatót is "
     "újraindíthatod.",
     "Adjust graphics, sound and control layout here. You can replay this tutorial from the Game "
     "configuration tab."},
}};
