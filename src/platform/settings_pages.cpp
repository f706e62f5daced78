/*
 * Holds the table of the desk's categories and pages, and draws the pages on sound, gameplay,
 * controls and interface. A page draws itself and handles its presses in the same call: it reads
 * the current values, places widgets in rows of the layout's body and acts where one returns true.
 * Changes go through the desk or straight to the game's objects. Steps that need a confirmation go
 * to desk.Ask, and their questions are in settings_review.cpp.
 */
#include "platform/settings_pages.h"

#include "audio/audio.h"
#include "control/control.h"
#include "engine/engine.h"
#include "game/game.h"
#include "hud/hud.h"
#include "platform/combat_mode.h"
#include "platform/platform.h"
#include "platform/settings_desk.h"
#include "platform/settings_layout.h"
#include "quests/quests.h"
#include "support/support.h"
#include "ui/interface_font.h"
#include "ui/ui.h"

namespace {

using Layout = QzSettingsLayout246;

// The place of ButtonsPage in `controls` below, for the link on ElementsPage; it must change with
// the order there.
constexpr int buttonsPage = 1;

// ---- What leads to other panels

struct Guide {
  // The name given to OpenPanel, the same in both languages; the texts after it are what the
  // player reads.
  std::string_view panel;
  std::string_view hungarian, english, hintHu, hintEn;
};
constexpr Guide guides[] = {
    {"Tudástár", "Tudástár", "Knowledge base", "Fejlődés, tárgyak és elérhető tartalmak.",
     "Progression, items and available content."},
    {"Segíthetek?", "Segíthetek?", "Can I help?", "Kérdések, beállítások, ügyintézői átadás.",
     "Questions, settings and staff handoff."},
    {"Mobilos hibajelentés", "Mobilos hibajelentés", "Mobile diagnostics",
     "Kapcsolati és kliensállapot – jelszó nélkül.", "Connection and client status, without your password."}};

// Places in these arrays serve as page numbers elsewhere: `performance` is 2 in
// settings_graphics.cpp and `buttonsPage` is 1 above. A page put in front of those would make the
// links open the wrong one.
constexpr SettingsPage graphics[] = {{"Részletesség", "Quality", QualityPage},
                                     {"Fény és időjárás", "Light & weather", LightPage},
                                     {"Teljesítmény", "Performance", PerformancePage}},
                       sound[] = {{"Hangkeverő", "Sound mixer", MixerPage}},
                       gameplay[] = {{"Küldetések", "Quests", QuestsPage},
                                     {"Útmutatók", "Guides", GuidesPage},
                                     {"Fiók", "Account", AccountPage}},
                       controls[] = {{"Mozgás és kamera", "Motion & camera", MotionPage},
                                     {"Gombkiosztás", "Button layout", ButtonsPage}},
                       interface[] = {{"Színtémák", "Colour themes", ThemesPage},
                                      {"Képernyőelemek", "HUD elements", ElementsPage}};
// Glyph246 has its pictures in this same order, from 0 for a screen to 4 for windows, so the two
// must change together.
constexpr SettingsCategory categories[] = {{"Kép és grafika", "Graphics", graphics},
                                           {"Hang", "Sound", sound},
                                           {"Játékmenet", "Gameplay", gameplay},
                                           {"Irányítás", "Controls", controls},
                                           {"Felület", "Interface", interface}};

}  // namespace

// The span points at an array with static storage, so callers may keep it.
std::span<const SettingsCategory> SettingsCategories() { return categories; }

// ---- Sound

void MixerPage(SettingsDesk& desk, const Layout& at) {
  Audio& audio = *desk.game.audio;
  Intro246(at, LL("Hangkeverő", "Sound mixer"),
           LL("A zene és az effektek hangereje külön állítható. A változást azonnal hallod.",
              "Music and effects have separate levels. Changes take effect immediately."));
  desk.Level(at.Row(91, 99), LL("Háttérzene", "Music"), settings::musicVolume, 0.05f, audio);
  desk.Level(at.Row(205, 99), LL("Hangeffektek", "Sound effects"), settings::effectVolume, 0.05f, audio);
  Link246(at.Row(322, 74), LL("Hangpróba", "Sound check"),  // every button clicks
          LL("Az eredeti kezelőfelület kattintása az aktuális hangerőn.",
             "Hear the original interface click at the current effects volume."),
          LL("Lejátszás", "Play"));
}

// ---- Gameplay

void QuestsPage(SettingsDesk& desk, const Layout& at) {
  Intro246(at, LL("Küldetésjelzések", "Quest notifications"),
           LL("Te döntöd el, mikor vonja magára a figyelmet egy új feladat.",
              "Choose how new objectives get your attention."));
  const Preferences& preferences = desk.game.GetEngine().preferences;
  Room& quests = *desk.game.quests;
  // Stored as 1 for the quiet or still state. The second switch shows the opposite, as its text
  // speaks of pulsing: with `still` at 0 it reads on, and a press stores 1.
  const int quiet = settings::questQuiet.Read(preferences),
            still = settings::questMarkerStill.Read(preferences);
  if (Switch246(at.Row(92, 83), LL("Ne zavarjanak", "Do not disturb"),
                LL("Csak az új küldetés értesítőjét némítja; a napló megmarad.",
                   "Mutes new quest banners. Your quest journal stays available."),
                quiet))
    desk.Choose(settings::questQuiet, !quiet, quests);
  if (Switch246(at.Row(193, 83), LL("Pulzáló küldetésnyíl", "Pulsing quest arrow"),
                LL("Kikapcsolva a céljelölő mozdulatlanul is látható.",
                   "When off, the marker stays visible without pulsing."),
                !still))
    desk.Choose(settings::questMarkerStill, !still, quests);
  if (Link246(at.Row(294, 83), LL("Rendszerüzenetek", "System messages"),
              LL("Korábbi játéküzenetek megnyitása.", "Read previous game notices."),
              LL("Megnyitás", "Open")))
    OpenPanel("Rendszerüzenetek");
}

void GuidesPage(SettingsDesk& desk, const Layout& at) {
  Intro246(at, LL("Útmutatók és segítség", "Guides & help"),
           LL("Bármikor visszatérhetsz a bemutatóhoz.", "You can return to the tutorial at any time."));
  // Returns at once, so that no further card is drawn or handled in the pass that starts the
  // tutorial.
  if (Link246(at.Row(87, 69), LL("Kezdőbemutató", "Beginner tutorial"),
              LL("Ismerd meg a kezelést lépésről lépésre.", "Discover the controls step by step."),
              LL("Újrajátszás", "Replay")))
    return desk.game.support->RestartPlayerTourV165();
  float top = 166;
  // The cards are 69 high with gaps of 10, which puts their tops at 166, 245 and 324; the last one
  // ends at 393 in the body.
  for (const auto& [panel, hungarian, english, hintHu, hintEn] : guides) {
    if (Link246(at.Row(top, 69), LL(hungarian, english), LL(hintHu, hintEn), LL("Megnyitás", "Open")))
      return OpenPanel(panel);
    top += 79;
  }
}

void AccountPage(SettingsDesk& desk, const Layout& at) {
  Intro246(at, LL("Játékmenet és fiók", "Session & account"),
           LL("A karakterváltás és a kijelentkezés külön megerősítést kér.",
              "Changing characters and signing out require confirmation."));
  // Neither link on this page acts by itself: Ask names the question, and DrawReview runs its
  // action after a yes.
  if (Link246(at.Row(94, 83), LL("Karakterválasztó", "Character selection"),
              LL("Visszatérés a fiók karaktereihez.", "Return to this account's characters."),
              LL("Váltás", "Switch")))
    desk.Ask(Review246::Character);
  if (Link246(at.Row(198, 83), LL("Kijelentkezés", "Sign out"),
              LL("A készüléken mentett beállításaid megmaradnak.",
                 "Preferences saved on this device stay intact."),
              LL("Kilépés", "Sign out")))
    desk.Ask(Review246::Logout);
  desk.game.platform->combatMode->ModeSetting257(at.Row(300, 83));
}

// ---- Controls

void MotionPage(SettingsDesk& desk, const Layout& at) {
  Control& control = *desk.game.control;
  Intro246(at, LL("Mozgás és kamera", "Motion & camera"),
           LL("Húzd a csúszkát, vagy a − és + gombokkal állíts finoman.",
              "Drag the slider or use − and + for small adjustments."));
  desk.Level(at.Row(92, 98), LL("Kamera érzékenysége", "Camera sensitivity"), settings::cameraSensitivity,
             0.05f, control);
  // The function at the end turns the value into the text shown; this distance is a factor, hence
  // the times sign.
  desk.Level(at.Row(203, 98), LL("Futólakat távolsága", "Run-lock distance"), settings::runLockDistance, 0.1f,
             control, [](float times) { return DecimalNumber(times, 1) + "×"; });
  // This setting counts in percent already, while Pc246 expects a part of 1: 40 is passed on as
  // 0.4 and reads 40 %.
  desk.Level(at.Row(314, 98), LL("Mozgatókar elhalványítása", "Joystick fade"), settings::stickFade, 5,
             control, [](float percent) { return Pc246(percent / 100); });
}

void ButtonsPage(SettingsDesk& desk, const Layout& at) {
  Intro246(at, LL("Saját gombkiosztás", "Your button layout"),
           LL("A kiosztás cseréje előtt mindig megerősítést kérünk.",
              "You will be asked before a layout replaces your current one."));
  // Opens the editor without a question, unlike the three buttons below, which replace or clear a
  // layout in one step.
  if (Link246(at.Row(88, 75), LL("Gombok átrendezése", "Edit HUD layout"),
              LL("Mozgasd vagy méretezd külön a képernyőgombokat.", "Move and resize individual controls."),
              LL("Szerkesztés", "Edit")))
    return OpenPanel("Elrendezés");
  Text246(at.Row(180, 40), LL("Harci gombok elhelyezése", "Combat button placement"), 21, Bright246, true);
  const Rect hands = at.Row(226, 59);
  // Neither hand is marked as selected, because these are commands that place the buttons anew and
  // not a state that the page reads.
  if (Choice246(Layout::Cell(0, 2, hands), LL("Jobbkezes kiosztás", "Right-handed")))
    desk.Ask(Review246::Right);
  if (Choice246(Layout::Cell(1, 2, hands), LL("Balkezes kiosztás", "Left-handed"))) desk.Ask(Review246::Left);
  if (Link246(at.Row(306, 78), LL("Alap gombelrendezés", "Default HUD layout"),
              LL("Csak az egyéni pozíciókat, méreteket és halványítást törli.",
                 "Only clears custom positions, sizes and fade levels."),
              LL("Visszaállítás", "Reset")))
    desk.Ask(Review246::Reset);
}

// ---- Interface

namespace {

// Takes the palette of the design it is given, not the one in use, so that the swatches can be
// compared side by side.
void DrawSample(const Rect& r, int design, bool chosen) {
  const QzPcRuntimePalette& colors = QzPcRuntimePalette::Get(design);
  constexpr uint32_t white = 0xffffffff;
  Block246(r, colors.Inner);
  PcThemeFrame(r, colors.Accent);
  if (!chosen) return;
  // Two strokes make a tick in the 20 by 20 swatch: down from (4, 10) to (9, 15), then up to (16,
  // 5).
  Line246({r.x + 4, r.y + 10}, {r.x + 9, r.y + 15}, 2, white);
  Line246({r.x + 9, r.y + 15}, {r.x + 16, r.y + 5}, 2, white);
}

}  // namespace

void ThemesPage(SettingsDesk& desk, const Layout& at) {
  // Runs in repaint passes only, ahead of the page's first text.
  if (gui::Repainting()) QzUiFontStability::KeepThemeGlyphs(desk.game.language);
  Intro246(at, LL("A felület színei", "Interface colours"),
           LL("A minta és a név együtt jelöli a témát. A szín a többi ablakra is érvényes.",
              "Pick a swatch by name. Your choice also colours the other game windows."));
  for (int i = 0; i < designCount; ++i) {
    // Three to a row. The division is done in integers before the cast, so i = 4 lands in column 1
    // of row 1, at 91 + 74 = 165; dividing as floats would make the cells of a row step downwards.
    const Rect cell = Layout::Cell(i % 3, 3, at.Row(91 + 74 * float(i / 3), 60));
    const bool chosen = i == PcUiDesign();
    Cell246(cell, chosen);
    DrawSample({cell.x + 12, cell.Center().y - 10, 20, 20}, i, chosen);
    Text246({cell.x + 41, cell.y, cell.width - 49, cell.height},
            LL(colorDesigns[i].hungarian, colorDesigns[i].english), 18, chosen ? Parchment246 : Bright246,
            chosen);
    // The whole cell can be pressed, not just the swatch; a press on the design in use changes
    // nothing.
    if (UiHitAreaV158(cell) && !chosen) SetPcUiDesign(i);
  }
}

void ElementsPage(SettingsDesk& desk, const Layout& at) {
  HudLayout& hud = desk.game.hud->layout;
  Intro246(at, LL("Képernyőelemek", "HUD elements"),
           LL("A minitérkép mérete és a térképen látott terület két külön beállítás.",
              "Widget size and geographic zoom are independent."));
  const float size = hud.MinimapSize();
  // The size lives in the HUD's layout, so the page calls Level246 itself instead of desk.Level.
  // Plus at 1.0 asks for 1.05, and at 2 the clamp keeps it at 2. The percentage is made from the
  // old size and follows in the next pass.
  hud.SetMinimapSize(
      Level246(at.Row(92, 99), LL("Minitérkép mérete", "Minimap size"), Pc246(size), size, {0.6f, 2, 0.05f}));
  // Compares with what the HUD kept rather than with what was asked for, so a size it doesn't take
  // leaves the desk unmarked.
  if (hud.MinimapSize() != size) desk.Mark246();
  if (Link246(at.Row(210, 77), LL("Képernyőgombok", "HUD buttons"),
              LL("Kiosztás, méret és pozíció egy helyen.", "Layout, size and position in one place."),
              LL("Megnyitás", "Open")))
    return desk.Page246(SettingsDesk::controls, buttonsPage);
  // Tells of the gesture in three_fingers.cpp; the number of fingers and the time must match the
  // touch count and `hold` there.
  Text246(at.Row(305, 70),
          LL("Eltűnt egy gomb? Tarts három ujjat egy üres pályarészleten másfél másodpercig a beállítások "
             "megnyitásához.",
             "Missing a button? Hold three fingers on an empty area of the world for a second and a half to "
             "reopen Settings."),
          17, Soft246);
}
