/*
 * Turns a fixed table of settings answers and the topics of the controls guide into help records,
 * a Hungarian and an English one for each entry. Records walks both sources and hands each entry
 * to the About overload for its type, which picks the texts of one language and copies them into a
 * record that owns its strings. The two kinds differ in where they lead: a settings record carries
 * a category and a page, a guide record carries the key of its topic. The table is constant and no
 * result is cached here, so each call builds the whole list anew.
 */
#include "support/help_records.h"

#include <algorithm>

#include "engine/text/split.h"
#include "support/controls_guide.h"

namespace {

// One settings answer in both languages. The views point at string literals, which last as long as
// the program, so a row owns nothing and the table can be constexpr. The aliases are one string of
// words separated by spaces, shared by the Hungarian and the English record. Category and page
// count from 0, so 0 is a real place here and can't stand for "none"; QzHelpRecord272 has -1 for
// that.
struct Row {
  std::string_view key, hungarian, english, aliases, hungarianBody, englishBody;
  int category, page;  // of the settings desk
};

// The last two numbers have to lead where the text says. Category 0 is Graphics, 1 Sound, 2
// Gameplay, 3 Controls and 4 Interface, and the page counts within it: "weather" has 0, 1 and its
// text names Graphics → Light & weather, while "account" has 2, 2 for Gameplay → Account. If a
// page moves, both the numbers and the two bodies need changing. Keys must differ from one
// another, since they become the ids. Aliases are written in lower case and without accents, with
// the words of both languages side by side.
constexpr Row rows[] = {
    {"quality", "Grafikai részletesség", "Graphics quality",
     "grafika reszletesseg ultra minimum alacsony normal magas quality graphics",
     "Beállítások → Kép és grafika → Részletesség. A Minimum, Alacsony, Normál, Magas és Ultra profil a "
     "telefon által rajzolt világ részletességét szabályozza. Lassulásnál előbb egy fokozattal csökkentsd. A "
     "karakter erejét és a jutalmakat nem módosítja.",
     "Settings → Graphics → Quality. Minimum, Low, Normal, High and Ultra control world detail. If the game "
     "slows down, try one step lower. This does not change character strength or rewards.",
     0, 0},
    {"brightness", "A világ fényereje", "World brightness", "fenyero sotet vilagos brightness dark",
     "Kép és grafika → Részletesség → Világ fényereje. Kis lépésekben állítsd a csúszkát vagy a − / + "
     "gombokat. Ez a világ megjelenítését változtatja, nem a karakter bónuszait.",
     "Graphics → Quality → World brightness. Use the slider or − / + in small steps. This changes "
     "presentation, not character bonuses.",
     0, 0},
    {"look", "Hangulat és színvilág", "Colour look",
     "hangulat realisztikus filmes elenk look cinematic vivid colour",
     "Kép és grafika → Fény és időjárás. A Realisztikus, Filmes és Élénk választás a világ "
     "színmegjelenítését változtatja. A Felület színtémái ettől külön állíthatók.",
     "Graphics → Light & weather. Realistic, Cinematic and Vivid change world colour presentation. Interface "
     "colour themes are separate.",
     0, 1},
    {"weather", "Derült, eső, vihar és automatikus időjárás", "Clear, rain, storm and automatic weather",
     "idojaras eso vihar szitalas budapest weather rain storm",
     "Kép és grafika → Fény és időjárás. Választhatsz Derült, Szitálás, Eső vagy Vihar módot. Az Automatikus "
     "Budapest idejét követi. Ezek helyi látványbeállítások: nem indítanak szerveres eventet és nem "
     "változtatják a dropot.",
     "Graphics → Light & weather. Choose Clear, Drizzle, Rain or Storm. Automatic follows Budapest time. "
     "These are local visuals, not event controls or drop changes.",
     0, 1},
    {"frames", "30 vagy 60 FPS", "30 or 60 FPS", "fps szaggat kepernyo kepszakadas 30 60 frame battery akku",
     "Kép és grafika → Teljesítmény. A 30 FPS takarékosabb, a 60 FPS folyamatosabb lehet. A szám felső "
     "korlát, nem garantált teljesítmény. Melegedésnél vagy gyors merülésnél próbáld a 30 FPS-t; a P95 a "
     "lassabb képkockák idejét jelzi.",
     "Graphics → Performance. 30 FPS uses less power; 60 FPS can look smoother. This is a ceiling, not a "
     "guarantee. Try 30 FPS if the device heats up or drains quickly. P95 measures slower frame times.",
     0, 2},
    {"resolution", "Adaptív 3D-felbontás", "Adaptive 3D resolution",
     "adaptiv felbontas eletlen vilag resolution adaptive blurry",
     "Kép és grafika → Teljesítmény → Adaptív 3D-felbontás. Lassuláskor a játékvilág felbontását igazítja a "
     "terheléshez. A kezelőfelület és a szöveg élessége ettől nem változik. Nem növeli a harci bónuszokat.",
     "Graphics → Performance → Adaptive 3D resolution. During slow frames it scales world resolution. UI and "
     "text stay sharp. Combat bonuses are unchanged.",
     0, 2},
    {"sound", "Zene és hangeffektek", "Music and sound effects",
     "hang zene hangero nema hallok hallom hear sound music volume mute",
     "Beállítások → Hang → Hangkeverő. A Háttérzene és a Hangeffektek külön csúszka. A 0% némítja az adott "
     "csoportot. A változás azonnali; a Hangpróbával az effekthangerőt ellenőrizheted.",
     "Settings → Sound → Sound mixer. Music and Sound effects have separate sliders. 0% mutes that group. "
     "Changes are immediate; Sound check tests the effects level.",
     1, 0},
    {"camera", "Kamera érzékenysége", "Camera sensitivity",
     "kamera erzekenyseg forgas camera sensitivity orbit",
     "Beállítások → Irányítás → Mozgás és kamera. A Kamera érzékenysége a szabad játéktéren húzott ujj "
     "forgatását szabályozza. A mozgatókaron vagy gombon kezdett érintés más feladatot kap; ne ott kezdd a "
     "kamerahúzást.",
     "Settings → Controls → Motion & camera. Camera sensitivity changes orbit speed when dragging free world "
     "space. A touch that starts on a joystick or button belongs to that control instead.",
     3, 0},
    {"run_lock", "Futólakat és folyamatos futás", "Run lock and continuous running",
     "futolakat futas folyamatos mozgas run lock running",
     "A mozgatókar ujját húzd a megjelenő lakathoz a folyamatos futáshoz. Megálláshoz érintsd meg a "
     "rögzített lakatot vagy vedd át újra a mozgatókar irányítását. Irányítás → Mozgás és kamera → Futólakat "
     "távolsága állítja, milyen messze legyen a lakat.",
     "Drag the joystick finger to its lock for continuous running. Tap the locked icon or take control of "
     "the joystick to stop. Controls → Motion & camera → Run-lock distance changes how far away the lock "
     "appears.",
     3, 0},
    {"joystick_fade", "Mozgatókar halványítása", "Joystick fade",
     "mozgatokar halvanyitas atlatszo joystick fade opacity",
     "Irányítás → Mozgás és kamera → Mozgatókar elhalványítása. Ez a mozgatókar megjelenését állítja, nem a "
     "karakter sebességét. Ha alig látható, először ezt az értéket ellenőrizd.",
     "Controls → Motion & camera → Joystick fade. This changes joystick visibility, not movement speed. "
     "Check this value if the joystick is hard to see.",
     3, 0},
    {"layout", "Gombok mozgatása és méretezése", "Move and resize controls",
     "gombkiosztas gombok meret atmeretezes pozicio hud layout controls buttons",
     "Irányítás → Gombkiosztás → Gombok átrendezése. A szerkesztőben külön mozgathatod és méretezheted a "
     "gombokat. Az egyéni helyeket a készülék menti. Egy teljesen elrejtett gombot nem lehet megnyomni.",
     "Controls → Button layout → Edit HUD layout. Move and resize controls individually. Custom positions "
     "are saved on this device. A fully hidden control cannot be pressed.",
     3, 1},
    {"handedness", "Bal- és jobbkezes kiosztás", "Left- and right-handed layouts",
     "balkezes jobbkezes left handed right handed",
     "Irányítás → Gombkiosztás. Válaszd a bal- vagy jobbkezes harci kiosztást, majd olvasd el a "
     "megerősítést. A gombok helye változik; a gyorshelyek tartalma és a tárgyaid megmaradnak.",
     "Controls → Button layout. Choose a left- or right-handed combat layout and review the confirmation. "
     "Controls move; quick-slot contents and items are kept.",
     3, 1},
    {"reset", "Eltűnt gomb és elrendezés visszaállítása", "Missing controls and resetting layout",
     "eltunt gomb alaphelyzet visszaallitas reset missing button",
     "Irányítás → Gombkiosztás → Alap gombelrendezés. A visszaállítás csak a gombpozíciókat, méreteket és "
     "halványítást törli; gyorshelyeidet nem. Ha a Beállítások gombját sem találod: engedd el a támadást és "
     "a mozgatókart, majd tarts három ujjat másfél másodpercig egy üres játéktérrészen.",
     "Controls → Button layout → Default HUD layout. Reset clears positions, sizes and fades, not quick-slot "
     "contents. If Settings is missing, release Attack and the joystick, then hold three fingers on free "
     "world space for 1.5 seconds.",
     3, 1},
    {"theme", "Felület színtémái", "Interface colour themes",
     "felulet szintema smaragd zafir rubin ibolya aurora ocean obszidian theme interface",
     "Beállítások → Felület → Színtémák. Érints meg egy névvel jelölt színmintát. A választás a többi "
     "játékablakra is érvényes, de a világ hangulatát nem ez állítja. A világ színeit a Kép és grafika "
     "részben keresd.",
     "Settings → Interface → Colour themes. Tap a named swatch. This also colours other game windows, but "
     "does not change the world's look; find that under Graphics.",
     4, 0},
    {"minimap", "Minitérkép mérete és nagyítása", "Minimap size and zoom",
     "miniterkep terkep meret nagyitas minimap map zoom",
     "Felület → Képernyőelemek → Minitérkép mérete. Ez a térképablak méretét állítja. A rajta látható "
     "földrajzi terület nagyítása külön beállítás; a kettő nem ugyanaz.",
     "Interface → HUD elements → Minimap size controls the widget size. Geographic zoom changes how much of "
     "the map it shows; these are independent.",
     4, 1},
    {"quiet", "Ne zavarjanak és küldetésértesítők", "Do not disturb and quest notices",
     "ne zavarjanak kuldetes ertesites quiet disturb quest notification",
     "Játékmenet → Küldetések → Ne zavarjanak. Csak az új küldetés értesítőjét némítja. A küldetésnapló, a "
     "feladat és az átvehető jutalom megmarad; az elrejtés nem jelenti a jutalom átvételét.",
     "Gameplay → Quests → Do not disturb mutes new quest banners. The quest journal, objectives and "
     "claimable rewards remain. Hiding a notice does not claim a reward.",
     2, 0},
    {"marker", "Pulzáló küldetésnyíl", "Pulsing quest arrow",
     "pulzalo kuldetesnyil celjelolo nyil arrow marker pulse",
     "Játékmenet → Küldetések → Pulzáló küldetésnyíl. Kikapcsolva a céljelölő továbbra is látható, csak nem "
     "pulzál. A feladat ettől nem szűnik meg.",
     "Gameplay → Quests → Pulsing quest arrow. When off, the marker remains visible without pulsing. The "
     "objective remains active.",
     2, 0},
    {"notices", "Korábbi rendszerüzenetek", "Earlier system messages",
     "rendszeruzenet korabbi uzenetek system messages notices",
     "Játékmenet → Küldetések → Rendszerüzenetek alatt olvashatod vissza a játék korábbi jelzéseit. "
     "Hibajelzésnél írd le a műveletet és a pályát; jelszót ne küldj.",
     "Gameplay → Quests → System messages lets you read earlier notices. For an error, report the action and "
     "map, without passwords.",
     2, 0},
    {"tutorial", "Kezdőbemutató újrajátszása", "Replay the beginner tutorial",
     "kezdobemutato oktatas tutorial replay beginner",
     "Játékmenet → Útmutatók → Kezdőbemutató → Újrajátszás. Lépésről lépésre mutatja a telefonos kezelést. "
     "Nem törli a megszerzett fejlődést és nem ad újra korábban átvett jutalmat.",
     "Gameplay → Guides → Beginner tutorial → Replay shows mobile controls step by step. It does not erase "
     "earned progress or grant claimed gifts again.",
     2, 1},
    {"account", "Karakterváltás és kijelentkezés", "Character switching and sign out",
     "karaktervaltas kijelentkezes logout sign out character selection",
     "Játékmenet → Fiók alatt külön lehet visszatérni a karakterválasztóhoz vagy kijelentkezni. Mindkettő "
     "megerősítést kér. A készüléken mentett beállítások megmaradnak; belépési adatot ne írj a segédbe.",
     "Gameplay → Account has separate character-selection and sign-out actions. Both require confirmation. "
     "Device preferences remain; never enter credentials into the helper.",
     2, 2},
    {"pvp", "Párbaj és PvP-mód", "Duels and PvP mode", "parbaj szabad pvp bekes duel free peaceful",
     "A játékos kijelölése után a hozzá tartozó menüben kérhetsz párbajt. A PvP-mód a Beállítások → "
     "Játékmenet → Fiók részen található. A szerver ellenőrzi a harc feltételeit és a biztonságos "
     "területeket; a kameraforgatás vagy a segéd nem küld támadást.",
     "Select another player to request a duel from their menu. PvP mode is under Settings → Gameplay → "
     "Account. The server checks combat rules and safe zones. Camera gestures and this helper do not send "
     "attacks.",
     2, 2},
};

// Makes the record of one row in one language. Only the language, title and body depend on
// `english`; the id, aliases, category and page are the same in both records. "sound" therefore
// gives "settings.sound" twice, once as "hu" and once as "en", which is allowed because an id has
// to be unique only within its language.
QzHelpRecord272 About(const Row& row, bool english) {
  // Each word becomes an alias of its own, so "run lock running" counts as three separate words
  // and not as a phrase that a question must contain whole. These are still views into the row's
  // literal; the record gets its own copies below.
  const std::vector<std::string_view> aliases = SplitWords(row.aliases);
  // The key becomes a std::string first because a literal and a string_view can't be joined with
  // +. The aliases go through the vector's range constructor, which builds a std::string from each
  // view; a string_view doesn't turn into a std::string implicitly, so assigning the vector of
  // views directly wouldn't compile. The action is the same for every row, and category and page
  // tell the places apart.
  return {.id = "settings." + std::string(row.key),
          .language = english ? "en" : "hu",
          .title = std::string(english ? row.english : row.hungarian),
          .body = std::string(english ? row.englishBody : row.hungarianBody),
          .action = "settings",
          .aliases = {aliases.begin(), aliases.end()},
          .settingsCategory = row.category,
          .settingsPage = row.page};
}

// Makes the record of one guide topic in one language. The "guide." prefix keeps its id apart from
// a settings record even if a topic and a row share a key. The category stays at its default of
// -1, because such a record leads to a topic through guideKey and takes its action from the topic
// itself.
QzHelpRecord272 About(const QzGuideTopic& topic, bool english) {
  // A copy, because the replacement below works in place while the id and guideKey need the key
  // with its underscores. A key like "run_lock" would give the phrase "run lock", which is how a
  // player would type it.
  std::string phrase = topic.key;
  std::ranges::replace(phrase, '_', ' ');
  // Unlike the words of a row, the phrase and the title are each kept whole as one alias, so they
  // have to stand in a question as they are. The phrase comes from the key and is the same in both
  // languages; only the title follows `english`.
  return {.id = "guide." + topic.key,
          .language = english ? "en" : "hu",
          .title = std::string(topic.Title(english)),
          .body = topic.Body(english),
          .action = topic.action,
          .guideKey = topic.key,
          .aliases = {phrase, std::string(topic.Title(english))}};
}

}  // namespace

// The caller owns the result, and nothing in it points back into the table or the guide. Settings
// come first, then guide topics, with Hungarian directly before English each time: row n of the
// table, counted from 0, lands at 2n and 2n + 1, so "brightness" is at 2 and 3. The 21 rows give
// 42 records, and each topic adds two more. help_limits allows 512 in a language, and a new row
// uses up one in each.
std::vector<QzHelpRecord272> QzHelpSettings272::Records() {
  std::vector<QzHelpRecord272> records;
  for (const Row& row : rows)
    for (const bool english : {false, true}) records.push_back(About(row, english));
  // About copies what it needs out of a topic, so the records stay valid whatever becomes of the
  // list that Topics returned.
  for (const QzGuideTopic& topic : QzMobileControlsGuide254::Topics())
    for (const bool english : {false, true}) records.push_back(About(topic, english));
  return records;
}
