/*
 * Puts together the catalogue that sets an English text beside each Hungarian one, and returns it
 * as the text of a record. Fixed messages stand in a table here, while the names of items,
 * bonuses, riddles and starters are read from the lists that define them, so an addition there
 * gets its row without a change here. Everything ends up in one list of rows, always with the
 * Hungarian text first. The rows keep the order in which the sources are read.
 */
#include "english_texts.h"

#include "companions/item_list.h"
#include "companions/trial_list.h"
#include "engine/json/record.h"
#include "starters.h"
#include "ui/english_catalogue.h"

namespace {

// Both texts of a row carry the same placeholders in the same order, as the same values are put
// into either: "%d, %d" for a position, or %d before %s for an unknown bonus. A translation that
// swapped or dropped one would show the wrong value or read an argument as the wrong type. Line
// breaks are kept in both as well. Neighbouring literals without a comma between them are one
// text, so the space at the end of a piece matters, and a comma lost between the two languages
// would join them into one.
constexpr struct {
  const char *hungarian, *english;
} texts[] = {
    // The connection
    {"Android-híd hiba: %s", "Android bridge error: %s"},
    {"Kapcsolatpróba-hiba: %s", "Connection test error: %s"},
    {"Állapotfeldolgozási hiba: %s", "State processing error: %s"},
    {"Pályabetöltési hiba: %s", "Map loading error: %s"},
    {"Mozgáshíd hiba: %s", "Movement bridge error: %s"},
    {"Mozgásidőzítés hiba: %s", "Movement timing error: %s"},
    {"Hiányos vagy túl nagy világállapot.", "The world state is incomplete or too large."},
    {"Érvénytelen Halvanor-állapot. A kapcsolat biztonságosan leállt.",
     "Invalid Halvanor state. The connection was closed safely."},
    {"A Halvanor-kapcsolat nem indítható. Ellenőrizd az internetkapcsolatot.",
     "The connection to Halvanor can't be started. Check your internet connection."},
    {"A Halvanor szervere nem érhető el. Ellenőrizd az internetkapcsolatot.",
     "The Halvanor server can't be reached. Check your internet connection."},
    {"A kliens harci modulja nem egyezik a verzióval. Frissítsd a tesztklienst.",
     "The client's combat module doesn't match its version. Update the test client."},
    {"Kapcsolódás az éles Halvanorhez…", "Connecting to live Halvanor…"},
    {"Csatlakoztál CH%s-re.", "Connected to CH%s."},
    {"Az eredeti pálya betöltése…", "Loading the original map…"},
    {"Egy eredeti modell nem tölthető be. A részletek a diagnosztikában szerepelnek.",
     "An original model can't be loaded. The diagnostics tell more."},

    // Emotions, as the server calls them
    {"Integetés", "Wave"},
    {"Meghajlás", "Bow"},
    {"Taps", "Applause"},
    {"Ujjongás", "Cheer"},
    {"Tánc", "Dance"},
    {"Kézfogás", "Handshake"},
    {"Pacsi", "High five"},
    {"Ölelés", "Hug"},
    {"Páros tánc", "Dance together"},

    // Things on the ground, and what the character does by itself
    {"Menj közelebb a földön lévő tárgyhoz.", "Go closer to the item on the ground."},
    {"Felvételi kérés elküldve; a szerver válaszára várunk.",
     "Pickup requested; waiting for the server's answer."},
    {"A tárgy már nincs ott, nem elérhető, vagy még várnod kell a következő kérésig.",
     "The item is gone or out of reach, or you have to wait before the next request."},
    {"A karakter meghalt; a farmolás leállt.", "Your character died; farming has stopped."},
    {"Kézi mozgás: automatikus farmolás leállítva.", "You moved: automatic farming has stopped."},
    {"Akadály van az útban. Kerüld meg, majd indítsd újra a farmolást.",
     "Something is in the way. Walk around it, then start farming again."},

    // Maps
    {"Ehhez a pályához még hiányzik a Morv-erőforráscsomag.\nTechnikai pályapozíció: %d, %d. A karakter "
     "helyét nem "
     "módosítottam.",
     "This map's Morv content package is still missing.\nTechnical map position: %d, %d. Your character "
     "stays where "
     "it is."},
    {"A karakter alatti pályarész hiányzik a csomagból. A helyét nem módosítottam.",
     "The part of the map below your character is missing. Your character stays where it is."},
    {"A pályarész hiányos.", "This part of the map is incomplete."},
    {"A pálya talajtextúrája hiányzik.", "The map's ground textures are missing."},
    {"A pályarész magasság- vagy ütközési adata hiányos.",
     "This part of the map lacks heights or collisions."},
    {"A pálya épületei nem tölthetők be. Kérlek, frissítsd a mobilos tesztklienst.",
     "The map's buildings can't be loaded. Please update the mobile test client."},
    {"A pálya növényzete nem tölthető be. Kérlek, frissítsd a mobilos tesztklienst.",
     "The map's plants can't be loaded. Please update the mobile test client."},
    {"A pálya eredeti híd- és korlátadatai nem tölthetők be. Kérlek, frissítsd a mobilos tesztklienst.",
     "The map's bridges and barriers can't be loaded. Please update the mobile test client."},
    {"A pálya néhány modellje vagy textúrája hiányzik. A hiányos pályát nem nyitottam meg; kérlek, frissítsd "
     "a "
     "tesztklienst.",
     "Some of the map's models or textures are missing, so it wasn't opened. Please update the test client."},
    {"A templompálya járható. Az eredeti PC-forrásból is hiányzó 19 fa még nem jelenik meg; a terep ütközése "
     "változatlan.",
     "You can walk on the temple's map. 19 trees that the PC's own content lacks don't show yet; where one "
     "can walk "
     "is unchanged."},

    // Graphics
    {"A készülék nem támogatja az utófeldolgozást.", "This device can't work over the picture."},
    {"A mélységi árnyékolás ezen a készüléken nem támogatott.", "This device can't shade corners."},
    {"HDR helyett normál színtartományú feldolgozás aktív.",
     "Colours have their normal range instead of HDR."},
    {"%s · fényudvar · FXAA", "%s · bloom · FXAA"},
    {"%s · fényudvar · mélységi árnyékolás · FXAA", "%s · bloom · ambient occlusion · FXAA"},

    // Login and characters
    {"Írd be a Halvanor-fiók felhasználónevét.", "Enter the user name of your Halvanor account."},
    {"A felhasználónév legfeljebb 30 bájtos lehet.", "The user name can have at most 30 bytes."},
    {"Írd be a Halvanor-fiók jelszavát.", "Enter the password of your Halvanor account."},
    {"A PC-s protokoll legfeljebb 16 bájtos jelszót fogad el. Nem küldtük el az adatokat.",
     "The PC protocol accepts passwords of at most 16 bytes. Nothing was sent."},
    {"A bejelentkezési adat nem tartalmazhat nulla bájtot.", "Login data can't contain a zero byte."},
    {"A készülékazonosító nem olvasható.", "The device's identifier can't be read."},
    {"A belépési kérés nem küldhető el.", "The request to enter can't be sent."},
    {"A karakterlista megváltozott. Válaszd ki újra a karakteredet.",
     "The character list has changed. Choose your character again."},
    {"A szerver létrehozza a karakteredet. Kérlek, várj.",
     "The server is creating your character. Please wait."},
    {"A karaktered létrejött. A friss karakterlista ellenőrzése…",
     "Your character was created. Verifying the updated character list…"},
    {"A karakterlista ellenőrzése még tart. A belépés rövidesen elérhető lesz.",
     "Verifying your character list. Entry will be available shortly."},
    {"Érvénytelen mentett pályahelyzet. Nem küldtünk belépési kérést.",
     "The saved position isn't valid. No request to enter was sent."},
    {"A pályacsomag ellenőrzése nem sikerült. Nem küldtünk belépési kérést.",
     "The map package couldn't be checked. No request to enter was sent."},
    {"Ehhez a karakterhez még hiányzik a Morv-pályacsomag. Másik karaktert választhatsz; ezt nem "
     "teleportáljuk el. Tesztpozíció: %d, %d.",
     "This character's Morv map package is still missing. You can choose another one; this one won't be "
     "moved. Test position: %d, %d."},
    {"A karakter pályarésze hiányos vagy sérült. A helyét nem módosítottuk.",
     "The part of the map where this character is lacks files or is damaged. Its place was not changed."},
    {"Visszatérés a karakterválasztáshoz…", "Returning to the character selection…"},
    {"A karakterváltás most nem kérhető. Fejezd be a megnyitott műveletet.",
     "You can't change your character now. Finish what you have opened."},
    {"A karakterváltás nem érkezett meg. Ne ismételd meg automatikusan; ellenőrizd a kapcsolatot.",
     "The change of your character hasn't arrived. Don't repeat it at once; check your connection."},

    // Requests on their way
    {"Kérés elküldve; szerverválaszra várunk.", "Request sent; waiting for server confirmation."},
    {"Kérés elküldve; szerveres igazolásra várunk.", "Request sent; awaiting server confirmation."},
    {"Elküldve; szerveres igazolásra várunk.", "Sent. Waiting for the server result."},
    {"Elküldve. A szerveres eredményre várunk.", "Sent. Waiting for the server result."},
    {"Friss adatokat kérünk…", "Asking for new data…"},
    {"Képességváltás elküldve; szerverválaszra várunk.", "Request sent; waiting for server confirmation."},
    {"Ellenőrzöm az átváltást…", "Checking the conversion…"},
    {"Uriel ellenőrzi a választ…", "Uriel is checking the answer…"},
    {"Yonah válaszára várunk…", "Waiting for Yonah's answer…"},
    {"Beszélgetés megnyitása… Az NPC válaszára várunk.",
     "Opening conversation… Waiting for the NPC's reply."},
    {"Teleportkérés elküldve. A biztonságos célpontot a szerver választja ki.",
     "Teleport requested. The server selects a safe landing point."},
    {"A teleportkérést a szerver ellenőrzi.", "The server is checking the teleport request."},
    {"Gyorshely-módosítás elküldve. Szerveres visszaigazolásra várunk.",
     "Quick-slot request sent. Waiting for server confirmation."},
    {"Törlés elküldve; visszaigazolásra várunk.", "Clear sent; waiting for confirmation."},
    {"Választás elküldve; a szerver válaszára várunk.", "Choice sent; waiting for the server."},
    {"Olvasás elküldve; az eredményt a szerver jelzi.", "Reading sent; the server confirms the result."},
    {"Egy olvasás elküldve. Az eredményt a szerver igazolja.",
     "One reading sent. The server confirms the result."},
    {"Automatikus olvasás elküldve. A szerver fejleszt a meglévő segédtárgyakkal; nem küldünk ismételt "
     "indítást.",
     "Automatic reading sent once. The server uses available materials; no repeated start is sent."},
    {"Vásárlás elküldve; szerveres visszaigazolásra várunk.", "Purchase sent; awaiting server confirmation."},
    {"Vásárlás elküldve; a szerver igazolja a tárgyat és a levonást.",
     "Purchase sent; the server confirms items and payment."},
    {"Eladás elküldve; szerverválaszra várunk.", "Sale sent; waiting for the server."},
    {"Ajánlatkérés elküldve. Még nem történt fejlesztés.", "Offer requested. Nothing was refined yet."},
    {"Fejlesztési kérés elküldve; a szerveres tárgy- és pénzváltozásra várunk.",
     "Request sent; awaiting server confirmation."},
    {"Forgatás elküldve. A bónuszt és a tárgyfogyást a szerver igazolja vissza.",
     "Roll sent. The server confirms bonuses and consumption."},
    {"A kérést elküldtük. A rendezést és a halmok összevonását a szerver végzi.",
     "Request sent. The server handles sorting and stacking."},
    {"A kérés elküldve. A hozzáadást a szerver és a másik játékos ellenőrzi.",
     "Request sent. Additions are checked by the server and the other player."},
    {"Barátfelkérés elküldve.", "Friend request sent."},
    {"Párbajkérelem elküldve.", "Duel request sent."},
    {"Csoportmeghívás elküldve.", "Party invitation sent."},
    {"Elfogadás elküldve; a szerver visszaigazolására várunk.", "Acceptance sent; waiting for the server."},
    {"Érzelem elküldve.", "Emotion sent."},
    {"Leállítás elküldve.", "Stop requested."},
    {"A kérés már elküldve.", "The request was already sent."},
    {"Érvénytelen műveleti terv.", "This action isn't valid."},

    // Things on their way
    {"Az alkalmazás háttérbe került. A sorozat biztonságból leállt.",
     "The application was in the background. For safety, the series has stopped."},
    {"A leltár megváltozott. Válaszd ki újra a tárgyakat.",
     "The inventory has changed. Select the items again."},
    {"A kérés nem fogadható el. Nem ismételjük meg automatikusan.",
     "The request isn't accepted. It isn't repeated automatically."},
    {"A karakter, a pálya vagy a műveleti helyzet megváltozott. A sorozat leállt.",
     "The character, the map or what is open has changed. The series has stopped."},
    {"Egy kijelölt tárgy megváltozott. A fennmaradó tárgyakat nem dobjuk ki.",
     "A selected item has changed. The remaining items aren't dropped."},
    {"A leltár revíziója megváltozott. Új kijelölés szükséges.",
     "The inventory has changed. A new selection is needed."},
    {"Az előkészítés megváltozott. A kidobás nem folytatódik.",
     "The preparation has changed. Dropping doesn't go on."},
    {"Az előkészítés nem kapott biztos visszajelzést. A sorozat leállt.",
     "The preparation wasn't confirmed. The series has stopped."},
    {"A kért tárgyhely megváltozott. Ellenőrizd a leltárat és a földet.",
     "The requested slot has changed. Check your inventory and the ground."},
    {"Nincs biztos szerveres visszajelzés. A sorozat megállt; nem küldjük újra a kidobást.",
     "The server's answer isn't certain. The series has stopped; the drop isn't sent again."},

    // What one wears, and what is known of things
    {"Vért", "Armour"},
    {"Sisak", "Helmet"},
    {"Cipő", "Shoes"},
    {"Karkötő", "Bracelet"},
    {"Fegyver", "Weapon"},
    {"Nyaklánc", "Necklace"},
    {"Fülbevaló", "Earrings"},
    {"Egyedi I", "Unique I"},
    {"Egyedi II", "Unique II"},
    {"Nyílvessző", "Arrows"},
    {"Pajzs", "Shield"},
    {"További viselet", "Other wear"},
    {"Testkosztüm", "Body costume"},
    {"Hajkosztüm", "Hair costume"},
    {"Fegyverkosztüm", "Weapon costume"},
    {"Szárny / vállszalag", "Wings / sash"},
    {"Gyűrű I", "Ring I"},
    {"Gyűrű II", "Ring II"},
    {"Öv", "Belt"},
    {"A tárgyleírás betöltése folyamatban…", "Loading the item description…"},
    {"A tárgyleírás nem tölthető be.", "The item description can't be loaded."},
    {"Ismeretlen bónusz (%d): %s", "Unknown bonus (%d): %s"},

    // Around the practice village
    {"Kovács", "Blacksmith"},
    {"Vadkutya", "Wild dog"},
    {"Kelvorkő", "Kelvor stone"},
    {"Főváros", "Capital"},
    {"Sötétség temploma", "Temple of Darkness"},
    {"Tűzföld", "Land of Fire"},
    {"Solvar-hegy", "Mount Solvar"},
    {"Yorvel-sivatag", "Yorvel Desert"},
    {"Dzsungelbirodalom", "Jungle Empire"},
    {"Démontorony", "Demon Tower"},
    {"Pókbarlang", "Spider Cave"},
    {"Mély pókbarlang", "Deep Spider Cave"},
    {"A pókbárónő fészke", "Nest of the Spider Baroness"},
    {"Ide a gyakorlófaluból még nem vezet út.", "No way leads there from the practice village yet."},
    {"Ide csak %d másodperc múlva mehetsz újra.", "You may only go there again in %d seconds."},
    {"Ide csak a %d. szinttől léphetsz be.", "You may only enter from level %d."},
    {"Az úthoz %d Yang kell.", "The journey costs %d Yang."},
};

}  // namespace

// Collects the rows source by source: the table, items, bonuses, riddles and at last the starters.
// Rows are only ever appended, without sorting, merging or looking for a Hungarian text that is
// there already. Whoever adds a source should therefore see to it that its texts don't repeat one
// with another meaning. The result is only returned; storing it is left to the caller.
std::string EnglishTexts() {
  // The rows are reached through an arrow below, so there has to be a list before the first one is
  // added; the inner braces provide an empty one. The schema comes from the type's own constant,
  // so the number written here follows the type when that is raised.
  QzTranslationData222 catalogue{.schema = QzTranslationData222::current, .rows{{}}};
  // Several Hungarian texts may share one English text, as "Elküldve; szerveres igazolásra
  // várunk." and "Elküldve. A szerveres eredményre várunk." do. Each still needs its own row,
  // since they differ in wording and punctuation.
  for (const auto& text : texts) catalogue.rows->push_back({text.hungarian, text.english});
  // Each item gives one row, however many grades it has, so the catalogue doesn't grow with the
  // grades.
  for (const PracticeItem& item : practice_items::all) {
    // An item with more than one grade gets a placeholder for it instead of a row per grade: with
    // 10 grades, a name X becomes "X+%d" and stands for X+0 as well as X+9. With a single grade
    // the name stays bare, without a plus sign.
    const std::string grade = item.grades > 1 ? "+%d" : "";
    // The suffix goes on both names, so that the placeholders of the two languages agree as they
    // do in the table. The names are made into strings first, which lets the suffix be joined to
    // them.
    catalogue.rows->push_back({std::string(item.hungarian) + grade, std::string(item.english) + grade});
  }
  // Bonus texts are taken over as they stand, with no suffix. Any placeholder in them has to be
  // the same in both languages already.
  for (const auto& bonus : practice_items::bonuses)
    catalogue.rows->push_back({std::string(bonus.hungarian), std::string(bonus.english)});
  // A question and its answers hold their two languages in the same way, so one helper serves
  // both. It refers to the catalogue rather than copying it, so the rows land in the one that is
  // returned.
  const auto add = [&](const PracticeRiddle::Option& text) {
    catalogue.rows->push_back({std::string(text.hungarian), std::string(text.english)});
  };
  // A riddle gives one row for its question and one for each option: with three options that makes
  // four. Each text is looked after by itself, so an answer given in two riddles also gets two
  // rows.
  for (const PracticeRiddle& riddle : practiceRiddles) {
    add(riddle.question);
    // The options follow their question in the riddle's own order. Nothing here tells which of
    // them is right; the catalogue carries only texts.
    for (const auto& option : riddle.options) add(option);
  }
  // The starters come from a function rather than a constant list, so they are fetched anew in
  // each call. The loop keeps what the call returns until it ends, which is long enough, as each
  // row is built within its own pass.
  for (const Starter& starter : Starters()) catalogue.rows->push_back({starter.hungarian, starter.english});
  // Has to stay last: the record is written from the rows present at this moment, and a row added
  // later would be missing from the text.
  return WriteRecord(catalogue);
}
