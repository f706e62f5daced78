/*
 * Supplies six built-in help topics on touch controls, each in Hungarian and English, and puts
 * them at the front of a guide book that the caller has loaded. Extend tests the loaded book,
 * starts a new one from its schema, date and upgrade chains, fills in the built-in topics, appends
 * the loaded topics that don't use their key prefix, and tests the result. Topic adds that prefix,
 * so the topics made here and the filter in Extend agree on which keys belong to this code.
 * Nothing is kept between calls.
 */
#include "support/controls_guide.h"

#include "engine/base/errors.h"
#include "engine/base/require.h"

namespace {

// Marks a key as one of this code's own. Topic writes it and Extend filters by it, so both have to
// use this constant. It may hold only a to z and "_", or the book's key test fails. Its 12
// characters leave 28 of the 40 that a key may have; "inventory" makes 21 in all.
constexpr std::string_view prefix = "mobile_help_";

}  // namespace

// Takes its texts by value and moves them on, so the lists built in Topics aren't copied again
// here. Items and NPCs stay empty, which the book's test accepts. The action has to be one that
// the guide book knows; without one it is empty, which counts as leading nowhere. Of the topics
// below, "santa" alone passes one.
QzGuideTopic QzMobileControlsGuide254::Topic(std::string_view key, std::string titleHu, std::string titleEn,
                                             std::vector<std::string> linesHu,
                                             std::vector<std::string> linesEn, std::string action) {
  // "start" becomes "mobile_help_start". The fields are named in the order in which QzGuideTopic
  // declares them, as C++ demands of designated initializers, so the action stands before the
  // lines although it is the last parameter.
  return {.key = std::string(prefix) + std::string(key),
          .titleHu = std::move(titleHu),
          .titleEn = std::move(titleEn),
          .action = std::move(action),
          .linesHu = std::move(linesHu),
          .linesEn = std::move(linesEn)};
}

// Builds the topics anew at each call, in the order in which readers find them. Literals that
// follow each other without a comma form one line, so the comma is what ends a numbered step;
// leaving one out merges two steps without an error. The two languages are tested separately and
// their line counts aren't compared, so a changed step has to be changed in both lists by hand.
// Each key must be unique, and a text that breaks the book's limits makes Extend throw for
// whatever book it gets.
std::vector<QzGuideTopic> QzMobileControlsGuide254::Topics() {
  return {
      Topic("start", "Mobilon: itt kezdd!", "Mobile: start here!",
            {"1. A bal oldali mozgatókart húzd abba az irányba, amerre haladni szeretnél. Az irány a kamera "
             "nézetéhez igazodik. Ha elengeded, a karakter megáll.",
             "2. Egy másik ujjal húzd a szabad játéktér képét: ezzel körbefordítod a kamerát. Ne egy gombon "
             "kezdd a húzást.",
             "3. Harc közben a mozgatókar, a kamera, a támadás és a külön képességérintések saját ujjukat "
             "követik. A kétujjas nagyítás nem az összes érintés felső határa.",
             "4. A Tudástárban keress a feladat nevére. Ezt a Beállítások játékhoz tartozó menüjéből is "
             "megnyithatod. Az útmutató olvasása nem használ el semmit."},
            {"1. Drag the left joystick in the direction you want to move. Movement follows the camera view. "
             "Release it to stop.",
             "2. Drag another finger across free world space to orbit the camera. Do not start the drag on a "
             "button.",
             "3. Movement, camera, attack and separate skill touches retain their own fingers. Two-finger "
             "zoom is not the overall touch limit.",
             "4. Search the Knowledge base for your task. You can also open it from the gameplay section in "
             "Settings. Reading this help consumes nothing."}),
      Topic("camera", "Kamera, nagyítás és futólakat", "Camera, zoom and run lock",
            {"1. A kamerát egy ujjal forgatod a szabad játéktéren. Két ott kezdődő ujj széthúzásával "
             "közelítesz, összecsípésével távolítasz.",
             "2. A mozgatókaron vagy gombon kezdődő érintés nem válik nagyítássá. Nagyítás után emeld fel "
             "mindkét nagyító ujjadat, mielőtt NPC-re koppintasz.",
             "3. Folyamatos futáshoz húzd a mozgatókar ujját a megjelenő lakathoz. Megálláshoz koppints a "
             "rögzített lakatra, vagy kezdd újra a mozgatókar vezérlését.",
             "4. A kamera forgatása önmagában nem támad és nem választ küldetésválaszt. Nyitott párbeszédnél "
             "előbb fejezd be vagy zárd be a párbeszédet."},
            {"1. Orbit with one finger on free world space. Spread two fingers that began there to zoom in; "
             "pinch them together to zoom out.",
             "2. Touches starting on the joystick or buttons do not become zoom gestures. Lift both zoom "
             "fingers before tapping an NPC.",
             "3. To keep running, drag your joystick finger onto the lock that appears. Tap the locked icon "
             "to stop, or take control of the joystick again.",
             "4. Orbiting the camera does not attack or select dialogue answers. Finish or close an open "
             "dialogue first."}),
      Topic(
          "santa", "Mikulás és NPC-k: hogyan beszéljek?", "Santa and NPCs: opening dialogue",
          {"1. Menj közel a Mikuláshoz. Állj meg, majd röviden koppints a látható testére, és emeld fel az "
           "ujjadat. Ne a támadógombot használd.",
           "2. Ha a képet húzod, azt a játék kameraforgatásnak veszi. Koppintáshoz ne húzd el az ujjadat. Ha "
           "túl messze állsz, a játék szól: menj közelebb, majd koppints újra.",
           "3. A Beszélgetés megnyitása üzenet után várd meg a szerver válaszát. A Mikulás menüjében "
           "koppints arra a lehetőségre, amelyet szeretnél. A hosszú küldetésszöveget húzással görgetheted.",
           "4. Az eventpálya csak elindított eventnél érhető el. A Csodaország belépési követelményét a "
           "szerveres párbeszéd mutatja. Egy menü megnyitása még nem jelent sikeres belépést.",
           "5. Ha nem érkezik küldetésválasz, olvasd el a kiírt üzenetet. Ne nyomogasd sorozatban a választ, "
           "és ne vegyél új belépőt emiatt. A Beállításokban a Mobilos hibajelentés segít a hiba "
           "jelzésében."},
          {"1. Walk close to Santa. Stop, briefly tap the visible body, then lift your finger. Do not use "
           "the attack button.",
           "2. Dragging the scene rotates the camera instead. Keep a tap still. If you are too far away, "
           "follow the message, move closer and tap again.",
           "3. After Opening conversation, wait for the server reply. Tap the menu option you want. Drag to "
           "scroll long quest text.",
           "4. The event map is available only while its event is running. The server dialogue shows "
           "Wonderland's entry requirements. Opening a menu is not confirmation of successful entry.",
           "5. If no quest reply arrives, read the status message. Do not repeatedly submit answers or buy "
           "another ticket because of this. Use Mobile diagnostics in Settings to report the problem."},
          "quests"),
      Topic("combat", "Támadás, képességek és A–D gyorslapok", "Attack, skills and A–D quick pages",
            {"1. Harcban tartsd nyomva a támadógombot. A képesség ikonjára külön koppints. A visszatöltés "
             "ideje az ikonon látszik; a szerver dönti el, hogy a képesség használható-e.",
             "2. Ha egyszerre mozogsz és támadsz, a két vezérlőt külön ujjal kezeld. A kamera ujját a szabad "
             "játéktéren tartsd, ne húzd rá egy képesség gombjára.",
             "3. A gyorspanelnek A, B, C és D lapja van. Előbb a lapot válaszd ki, majd azon a kívánt "
             "helyet. A gyorshely parancsikon: nem másolja le a leltári tárgyadat.",
             "4. A gyorshely kiürítése nem törli a tárgyat. Használat előtt nézd meg a tárgy leírását és a "
             "kiválasztott lapot. Párbajt és játékos elleni támadást a szerver szabályai engedélyeznek."},
            {"1. Hold Attack in combat. Tap a skill separately. Its remaining cooldown appears on the icon; "
             "the server decides whether the skill can be used.",
             "2. Use separate fingers for movement and attack. Keep the camera finger on free world space "
             "instead of dragging it onto a skill button.",
             "3. The quick panel has pages A, B, C and D. Choose a page, then the desired slot. A quick slot "
             "is a shortcut, not a copy of your inventory item.",
             "4. Clearing a shortcut does not delete the item. Check the item description and active page "
             "before using it. Duels and player attacks follow the server rules."}),
      Topic(
          "inventory", "Leltár: előbb nézd meg, utána használd", "Inventory: inspect before using",
          {"1. Koppints egyszer egy tárgyra: előbb a részleteit és bónuszait olvasd el. A Használat vagy "
           "felszerelés műveletet csak akkor válaszd, ha ezt szeretnéd.",
           "2. A tárgy áthelyezése és a használata külön művelet. Ha húzol valamit, a célhelyet ellenőrizd. "
           "Bizonytalan helyzetben válaszd a Mégsem lehetőséget.",
           "3. A felszerelés, kosztümök és a speciális leltár külön tárolófelületek. Ha jutalmat vársz, "
           "ellenőrizd a megfelelő leltárt és a szabad helyet.",
           "4. A 3D előnézet csak megmutatja a kinézetet. Nem vásárol, nem vált át és nem szerel fel "
           "tárgyat. A sikeres műveletet a szerver visszaigazolása és a tényleges leltári változás mutatja."},
          {"1. Tap an item once and read its details and bonuses first. Choose Use or Equip only if that is "
           "what you intend.",
           "2. Moving and using an item are separate operations. Check the destination when dragging. Choose "
           "Cancel if you are unsure.",
           "3. Equipment, costumes and special inventory are separate storage views. When expecting a "
           "reward, check the correct inventory and free space.",
           "4. A 3D preview only shows appearance. It does not purchase, exchange or equip items. Server "
           "confirmation and the actual inventory change show a completed operation."}),
      Topic("layout", "Túl kicsi vagy eltűnt egy gomb?", "Is a button too small or missing?",
            {"1. Nyisd meg a Beállításokat, és keresd a gombok rendezését. Egy vezérlő helyét, méretét és "
             "elhalványítását külön is beállíthatod.",
             "2. Először egyetlen gombon próbálj ki egy kis változtatást. A teljesen elhalványított vezérlő "
             "nem kattintható. Szükség esetén állítsd alaphelyzetbe a gombelrendezést.",
             "3. Ha a menügombot sem találod: állj meg, engedd fel a támadást és a mozgatókart, majd három "
             "ujjadat tartsd mozdulatlanul a szabad játéktéren legalább 1,5 másodpercig. Ezzel megnyílik a "
             "Beállítások.",
             "4. A grafika és a hangerő külön beállítás. Az elrendezés módosítása nem erősíti a karaktert, "
             "nem vásárol tárgyat és nem üríti ki a leltáradat."},
            {"1. Open Settings and find the HUD layout controls. You can adjust each button's position, size "
             "and fading separately.",
             "2. Try a small change on one button first. A fully hidden control is not clickable. Reset the "
             "HUD layout if needed.",
             "3. If you cannot find Settings: stop, release Attack and the joystick, then hold three fingers "
             "still on free world space for at least 1.5 seconds. This opens Settings.",
             "4. Graphics and volume have separate settings. Changing the HUD does not strengthen your "
             "character, buy items or clear your inventory."}),
  };
}

// Leaves the loaded book as it is and returns a separate copy. Extending a result again gives the
// same topics, as the built-in ones are dropped from the input and put in afresh. A book of ten
// topics, one of them "mobile_help_camera", comes out with 6 + 9 = 15.
QzMobileGuideData QzMobileControlsGuide254::Extend(const QzMobileGuideData& loaded) {
  // A book that is broken or was never filled is refused, not replaced by the built-in topics
  // alone: a default one has schema 0 and no topics, and fails here. Past this line the chains are
  // known to be there.
  Require<InvalidDataError>(loaded.Valid(), "Invalid existing guide");
  // The built-in topics go in first because searches return topics in the book's order. The chains
  // are copied whole, as this code adds no upgrades.
  QzMobileGuideData guide{
      .schema = loaded.schema, .sourceDate = loaded.sourceDate, .topics = Topics(), .chains = loaded.chains};
  // Keys must be unique in a valid book, so a loaded topic with a built-in key would make the test
  // below fail. The whole prefix is reserved: a loaded "mobile_help_" topic is left out even if no
  // built-in one has its key. The others keep their order.
  for (const QzGuideTopic& topic : loaded.topics)
    if (!topic.key.starts_with(prefix)) guide.topics.push_back(topic);
  // Two valid parts can still make an invalid whole. A book may hold 256 topics, so beside the six
  // built-in ones there is room for 250; with 251 the sum is 257 and this throws, though the
  // loaded book passed. The test also covers the built-in texts themselves.
  Require<InvalidDataError>(guide.Valid(), "Controls guide exceeded validated catalogue limits");
  return guide;
}
