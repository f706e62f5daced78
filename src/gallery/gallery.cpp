/*
 * Takes the pictures of the game's interface and world that a wish asks for. SaveGallery runs the
 * parts in turn: the screens, which are sample pages laid over the game and then the entry
 * screens; the playing parts, each acted out in a world of its own; and last the world and the
 * attire. The Gallery component draws whichever Page SavePages points it at, and ShowPage sets the
 * shared state (open panel, scrolling, color design) that the drawing functions rely on. Each
 * engine is closed before the next one opens, so only static state is carried over.
 */
#include "gallery/gallery.h"

#include <algorithm>

#include "engine/base/errors.h"
#include "engine/engine.h"
#include "engine/input/input.h"
#include "engine/render/graphics.h"
#include "engine/scene/component.h"
#include "engine/scene/scene.h"
#include "gallery/album.h"
#include "gallery/attire.h"
#include "gallery/entry.h"
#include "gallery/moments.h"
#include "gallery/world.h"
#include "game/game.h"
#include "support/support.h"
#include "ui/harbor.h"
#include "ui/kit.h"
#include "ui/system_window.h"
#include "ui/ui.h"

namespace {

// Both are compared with the engine's clock itself, not with the time since the call, so they
// count from where the clock of a fresh engine starts.
constexpr double longestStart = 10, longestWay = 30;  // s
constexpr int settling = 30;                          // frames, until everything near has come
constexpr LinearColor ground{0.05f, 0.075f, 0.06f}, safeGround{0.065f, 0.095f, 0.075f};

// ---- Buttons and fields

// The style as it looks in one of its states.
Style Frozen(Style style, Style::State Style::*state) {
  // A state without a background of its own leaves the normal look in place. The copy has to come
  // before the next line clears the states, or there would be nothing left to show.
  if ((style.*state).background) style.normal = style.*state;
  style.hover = style.active = style.focused = {};
  return style;
}

void Heading(float x, float y, std::string_view text) {
  gui::Label({x, y, 400, 26}, text, Theme().small);
  GoldRule(x, y + 25, 320);
}

void DrawStyledButtons() {
  struct Row {
    std::string_view hu, en;
    // A pointer to member lets one row pick the same state from both the button's and the input's
    // style.
    Style::State Style::*state;
  };
  static const Row states[] = {{"Nyugalomban", "At rest", &Style::normal},
                               {"Mutató alatt", "Under the pointer", &Style::hover},
                               {"Lenyomva", "Pressed", &Style::active},
                               {"Kijelölve", "Focused", &Style::focused}};
  Heading(40, 30, LL("Gombok", "Buttons"));
  SkinSmallFrame({30, 60, 470, 290});
  float y = 70;
  for (const Row& row : states) {
    UiButtonV158({40, y, 200, 44}, LL(row.hu, row.en), Frozen(Theme().button, row.state));
    gui::TextField({260, y, 230, 44}, LL(row.hu, row.en), 40, Frozen(Theme().input, row.state));
    y += 56;
  }
  PagedButton({40, y, 200, 44}, LL("Nem elérhető", "Not available"), false);
  gui::Box({260, y, 230, 44}, {}, Theme().box);
}

void DrawTabsAndMall() {
  Heading(520, 30, LL("Fülek", "Tabs"));
  SkinSmallFrame({510, 60, 220, 176});
  SystemTab({520, 70, 200, 44}, LL("Karakter és harc", "Character & combat"), false);
  SystemTab({520, 126, 200, 44}, LL("Közösség és piac", "Social & market"), true);
  SystemTab({520, 182, 200, 44}, LL("Nem elérhető", "Not available"), false, false);

  Heading(900, 30, LL("Bolt", "Mall"));
  const std::string_view buy = LL("Vásárlás", "Buy");
  float x = 900;
  // Two columns, plain and primary, each with an enabled button above a disabled one.
  for (bool primary : {false, true}) {
    MallButtonV155({x, 70, 160, 44}, buy, true, primary);
    MallButtonV155({x, 126, 160, 44}, buy, false, primary);
    x += 180;
  }
  // Its middle is 980, 204, where the buttons page rests its finger; move both together.
  MallButtonV155({900, 182, 160, 44}, LL("Ujj alatt", "Under a finger"));
}

void DrawHarbor() {
  HarborPanel248({520, 260, 700, 240}, true);
  HarborPanel248({1000, 290, 200, 180}, false);
  HarborText248({545, 275, 430, 40}, LL("Belépés Halvanorba", "Enter Halvanor"), 26, pearl248, true);
  HarborText248({545, 310, 430, 30}, LL("Válassz csatornát", "Choose a channel"), 16, hint248);
  HarborButton248({545, 355, 200, 46}, LL("Belépés", "Sign in"), true, true);
  HarborButton248({765, 355, 200, 46}, LL("Nyelv", "Language"));
  HarborButton248({545, 415, 200, 46}, "CH 01", true, false, true);
  HarborButton248({765, 415, 200, 46}, LL("Nem elérhető", "Not available"), false);
}

void DrawEntryArt() {
  EntryButton({40, 440, 200, 52}, LL("Belépés", "Sign in"), true);
  EntryButton({260, 440, 200, 52}, LL("Vissza", "Back"));
  DrawPcLogoV139(0.5f);
}

void DrawButtons() {
  DrawStyledButtons();
  DrawEntryArt();
  DrawTabsAndMall();
  DrawHarbor();
}

// ---- Texts and shapes

void DrawTexts() {
  Heading(40, 30, LL("Szövegek", "Texts"));
  const std::string_view text = LL("Árvíztűrő tükörfúrógép", "The quick brown fox");
  SkinSmallFrame({30, 60, 470, 520});
  gui::Label({40, 65, 440, 40}, text, Theme().title);
  gui::Label({40, 110, 440, 30}, text, Theme().label);
  gui::Label({40, 140, 440, 24}, text, Theme().small);
  float y = 180;
  // Seven sizes at 32 units each bring y from 180 to 404, where the mall's labels go on.
  for (int size : {11, 12, 13, 14, 17, 19, 23}) {
    Text({40, y, 440, 30}, std::to_string(size) + "  " + std::string(text), size);
    y += 32;
  }
  MallLabelV155({40, y, 440, 30}, text, 16);
  MallLabelV155({40, y + 30, 440, 30}, text, 16, true);
  Txt238({40, y + 60, 440, 30}, text, 16, {0.55f, 0.8f, 0.9f});
  LiteralCaption258(text, Theme().label, {40, y + 100, 150, 30}, {1, 0.8f, 0.4f}, 150);
  // A light ground for the two dark texts, so it has to be filled before they are drawn.
  Fill({250, 405, 240, 70}, {0.6f, 0.55f, 0.45f});
  Txt238({260, 410, 220, 30}, text, 18, {0, 0, 0});
  Txt238({260, 440, 220, 30}, text, 14, {0.35f, 0.1f, 0.05f});
}

void DrawShapes() {
  Heading(540, 30, LL("Alakzatok", "Shapes"));
  Fill({540, 70, 140, 90}, {0.1f, 0.3f, 0.4f});
  MallFillV155({700, 70, 140, 90}, {0.1f, 0.3f, 0.4f});
  Tile238({860, 70, 140, 90}, {0.03f, 0.05f, 0.06f});
  Round({1020, 70, 90, 90}, {0.6f, 0.3f, 0.1f});
  PremiumCardV194({540, 190, 300, 110}, false);
  PremiumCardV194({860, 190, 300, 110}, true);
  SkinSmallFrame({540, 330, 300, 110});
  SystemSection({860, 330, 300, 50});
  SystemSection({860, 390, 300, 50}, true);
  MobileFrame({540, 470, 620, 200}, "Leltár");
  PcWindowCloseButton({540, 470, 620, 200});
}

void DrawTextsAndShapes() {
  DrawTexts();
  DrawShapes();
}

// ---- The bar at the bottom of the screen

void DrawBar(float bottom, bool themed) {
  const auto draw = [themed](const Rect& rect, std::string_view key) {
    Texture* original = PcTaskbarTexture(key);
    // The same key and place serve both bars, so the original and the themed one can be compared
    // piece by piece.
    gui::Picture(rect, themed ? ThemedTaskbarTexture(key, original) : original);
  };
  // The base comes first, as the center and the right piece are higher and lie over it. All three
  // end at bottom.
  draw({FullCanvas().x, bottom - 66, FullCanvas().width, 66}, "taskbar_base");
  draw({375, bottom - 89, 569, 89}, "taskbar_center");
  draw({1014, bottom - 69, 36, 69}, "taskbar_right");
}

void DrawCharacterArt() {
  Heading(520, 30, LL("Karakter", "Character"));
  float x = 520;
  for (const char* tab : {"tab", "tabOver", "tabOn"}) {
    PcPanelImageV135(tab, {x, 70, 112, 38});
    x += 120;
  }
  PcPanelImageV135("largeValue", {520, 125, 174, 34});
  PcPanelImageV135("smallValue", {704, 125, 72, 34});
  x = 520;
  for (const char* button : {"plus", "plusOver", "plusDown"}) {
    PcPanelImageV135(button, {x, 180, 26, 26});
    x += 40;
  }
  PcPanelImageV135("slot", {640, 172, 42, 42});
  PcPanelImageV135("slotOver", {690, 172, 42, 42});
  PcPanelImageV135("divider", {520, 230, 320, 2});
}

void DrawTaskbar() {
  Heading(40, 30, LL("Gombok", "Buttons"));
  float x = 40;
  for (const char* key : {"inventory", "character", "system", "community"}) {
    float y = 70;
    for (const char* state : {"_button_01", "_button_02", "_button_03"}) {
      // The state is appended to the key, as in inventory_button_02 for the second picture of the
      // first column.
      gui::Picture({x, y, 52, 52}, PcTaskbarTexture(std::string(key) + state));
      y += 60;
    }
    x += 60;
  }
  gui::Picture({320, 70, 52, 52}, PcTaskbarTexture("mouse_attack_01"));
  gui::Picture({320, 130, 52, 52}, PcTaskbarTexture("mouse_auto_01"));
  DrawCharacterArt();
  Heading(40, 290, LL("Eredeti", "Original"));
  DrawBar(430, false);
  // ShowPage has set the page's design, so the lower bar shows that one against the original
  // above.
  const ColorDesign& design = colorDesigns[PcUiDesign()];
  const float bottom = SafeCanvas().Bottom();
  Heading(40, bottom - 150, LL(design.hungarian, design.english));
  DrawBar(bottom, true);
}

// ---- Windows

void DrawColorDesigns() {
  for (int i = 0; i < designCount; ++i) {
    const ColorDesign& design = colorDesigns[i];
    // The design is shared state, so it must be set before the window is drawn; the calls that
    // follow pick it up.
    SetPcUiDesign(i);
    // Four to a row; the integer division picks the row, so design 5 starts at 332, 248.
    const Rect window{20 + 312 * float(i % 4), 14 + 234 * float(i / 4), 300, 222};
    MobileFrame(window, LL(design.hungarian, design.english));
    SystemSection({window.x + 15, window.y + 62, 270, 40}, true);
    gui::Label({window.x + 28, window.y + 62, 240, 40}, LL("Kiválasztva", "Chosen"),
               Caption(14, Anchor::MiddleLeft));
    PcThemeCell({window.x + 15, window.y + 110, 270, 40});
    UiButtonV158({window.x + 15, window.y + 162, 270, 44}, LL("Rendben", "All right"));
  }
  // Back to the first design, or whatever is drawn next would keep the last one.
  SetPcUiDesign(0);
}

void DrawList() {
  SystemHeading(
      LL("Pályák és kazamaták", "Maps and catacombs"),
      LL("Válassz célpontot, és nézd meg a feltételeket", "Choose a destination and see what it needs"),
      "teleport");
  SystemTab({282, 213, 180, 44}, LL("Térkép", "Map"), true);
  SystemTab({470, 213, 180, 44}, LL("Kazamaták", "Catacombs"), false);
  struct Row {
    std::string_view hu, en, detailHu, detailEn;
  };
  // The fourth row's texts are much longer than the rest, so the picture also shows how a row
  // copes with them.
  static constexpr Row rows[] = {
      {"Kelvor völgye", "Kelvor Valley", "1. szinttől", "From level 1"},
      {"Rózsás-hegység", "Rose Mountains", "35. szinttől", "From level 35"},
      {"Fagyott tó", "Frozen Lake", "Várakozás: 12 perc", "Ready in 12 minutes"},
      {"A Fekete Sárkány elfeledett koronájának barlangjai",
       "The Caves of the Black Dragon’s Forgotten Crown",
       "Csoporttal, 60. szinttől, naponta egyszer, éjfél és hajnali négy között",
       "With a party, from level 60, once a day, between midnight and four in the morning"},
      {"Vörös erdő", "Red Forest", "60. szinttől", "From level 60"}};
  // The count is the layout's, not that of the array above, so the array needs at least as many
  // rows as the layout shows.
  for (int i = 0; i < QzSystemWindowLayout::rows; ++i)
    SystemRowText(QzSystemWindowLayout::Row(i), LL(rows[i].hu, rows[i].en),
                  LL(rows[i].detailHu, rows[i].detailEn), {}, 0, i == 1);
  int page = 1;
  SystemPager({282, 572, 310, 44}, page, 23, QzSystemWindowLayout::rows);
  SystemSection(QzSystemWindowLayout::Right);
  Text({624, 285, 380, 60},
       LL("A Fekete Sárkány elfeledett koronájának barlangjai",
          "The Caves of the Black Dragon’s Forgotten Crown"),
       21);
  UiButtonV158({624, 505, 380, 46}, LL("Utazás", "Travel"));
  UiButtonV158({624, 560, 186, 46},
               LL("Felszerelés ellenőrzése indulás előtt", "Check your equipment before leaving"));
  UiButtonV158({818, 560, 186, 46}, LL("Csoporttagok értesítése és összegyűjtése a kapunál",
                                       "Tell all members of your party to gather at the gate"));
  SystemFooter(
      LL("A biztonságos célpontot a szerver választja ki.", "The server selects a safe landing point."));
}

void DrawLongList() {
  static constexpr std::pair<std::string_view, std::string_view> goods[] = {
      {"Hosszúkard", "Long sword"},
      {"Gyógyító főzet", "Healing potion"},
      {"Ezüst nyílvessző", "Silver arrow"},
      {"Kék bájital", "Blue potion"},
      {"Szellemkő", "Spirit stone"}};
  // Static, so a choice outlives the pass that made it; it is also kept for later engines in the
  // same run.
  static size_t chosen = 142;
  SystemHeading(LL("Vegyeskereskedés", "General store"),
                Phrase(LL("{} ajánlat · Nálad: {} Yang", "{} offers · You have {} Yang"), 300, 12'345'678),
                "inventory");
  UiKit::Now().panels.list.Draw({282, 213, 742, 418}, {.count = 300}, [](size_t i, const Rect& row) {
    // Names repeat every five goods while the number rises: offer 142 is a Silver arrow +28 for
    // 178,750 Yang at 0.5 kg.
    const auto& [hungarian, english] = goods[i % std::size(goods)];
    SystemRowText(row, Phrase("{} +{}", LL(hungarian, english), i / std::size(goods)),
                  Phrase(LL("{} Yang · {} kg", "{} Yang · {} kg"), 1250 * (i + 1), 0.25 * double(i % 7)), {},
                  0, i == chosen);
    if (UiHitAreaV158(row)) chosen = i;
  });
  SystemFooter(LL("Húzd a listát vagy a sávját.", "Drag the list or its bar."));
}

void DrawInputs() {
  for (int design : {0, 3, 5, 8}) {
    SetPcUiDesign(design);
    // Puts design 0 at the top left, 3 below it, 5 at the top right and 8 below that.
    const float x = design < 4 ? 60 : 680, y = design % 5 == 0 ? 40 : 380;
    MobileFrame({x, y, 560, 310}, LL(colorDesigns[design].hungarian, colorDesigns[design].english));
    UiToggle({x + 24, y + 64, 512, 48}, LL("Automatikus felszedés", "Automatic pickup"), true);
    UiToggle({x + 24, y + 116, 512, 48}, LL("Rezgés találatkor", "Vibration when hit"), false);
    gui::Label({x + 24, y + 172, 200, 44}, LL("Háttérzene", "Music"), Caption(17, Anchor::MiddleLeft));
    TouchSlider({x + 224, y + 172, 312, 44}, 0.35f, 0, 1);
    // Lives until the end of the loop's body and then puts the gui state back, so only the two
    // controls below are disabled and the next design starts enabled.
    const gui::Keep keep;
    gui::enabled = false;
    UiToggle({x + 24, y + 220, 250, 48}, LL("Nem elérhető", "Not available"), true);
    TouchSlider({x + 300, y + 222, 236, 44}, 0.7f, 0, 1);
  }
  SetPcUiDesign(0);
}

void DrawEmpty() {
  SystemHeading(LL("Társak", "Companions"), LL("Kispetek és szintjeik", "Pets and their levels"));
  SystemEmpty(LL("Még nincs társad", "You have no companion yet"),
              LL("A kispetpecsétet a leltáradban használhatod. A társ ezután itt jelenik meg, és minden "
                 "harccal fejlődik.",
                 "Use a pet seal in your inventory. Your companion then appears here and grows with each "
                 "fight."));
  SystemFooter(LL("A kapcsolat megszakadt; az adatok régiek lehetnek.",
                  "The connection was lost; this may be out of date."),
               true);
}

void TellSomething() {
  // This runs in every pass, so the message is set only when there is none; otherwise it would be
  // set anew each time.
  if (UiKit::Now().messageText.empty())
    SetMessage(LL("A leltárad megtelt. Adj el vagy tegyél a raktárba néhány tárgyat.",
                  "Your inventory is full. Sell some items or put them into the storage."));
  NoticeGUI();
}

void DrawOpenPanel() {
  PanelGUI();
  // After the panel, so that the notice lies on top.
  TellSomething();
}

// One picture of the screens part. Gallery calls draw in each pass, and ShowPage applies the other
// fields before the frames that lead up to the picture.
struct Page {
  const char* name;
  void (*draw)();
  std::string_view panel{};      // that is open
  std::optional<Vec2> finger{};  // rests there
  int design = 0;
  float scrolled = 0;  // the panel's list
};
// Where a panel is named, PanelGUI draws it: Teleport, Bolt and Kispetek lead to the samples that
// StartGame registers, the others to whatever the router has for their name.
const Page pages[] = {
    {.name = "buttons", .draw = DrawButtons, .finger = Vec2(980, 204)},
    {.name = "texts-and-shapes", .draw = DrawTextsAndShapes},
    {.name = "taskbar", .draw = DrawTaskbar, .design = 7},
    {.name = "color-designs", .draw = DrawColorDesigns},
    {.name = "list", .draw = DrawOpenPanel, .panel = "Teleport"},
    {.name = "long-list", .draw = DrawOpenPanel, .panel = "Bolt", .scrolled = 8260},
    {.name = "inputs", .draw = DrawInputs},
    {.name = "empty-list", .draw = PanelGUI, .panel = "Kispetek"},
    {.name = "unknown-panel", .draw = PanelGUI, .panel = "Titkos panel"},
    {.name = "systems-desk", .draw = PanelGUI, .panel = "Rendszerek"},
    {.name = "notice", .draw = TellSomething},
    {.name = "notice-history", .draw = DrawOpenPanel, .panel = "Rendszerüzenetek"},
};

// ---- Taking the pictures

// Over the game, which keeps the kit and the content.
class Gallery : public Component {
 public:
  const Page* page = pages;

  // Paints over the full canvas before the page, which hides the game underneath; the area outside
  // the safe one keeps the darker color.
  void OnGui() override {
    UiKit::Now().BeginPass();
    Fill(FullCanvas(), ground);
    Fill(SafeCanvas(), safeGround);
    page->draw();
  }
};

void StartGame(Engine& engine, std::string_view language) {
  // Adding the component only begins the start; the frames that follow carry it on, up to the
  // limit.
  QzMorvGame& game = engine.scene.AddNode("Halvanor").Add<QzMorvGame>();
  while (!game.gameBootReady && engine.clock.Now() < longestStart) engine.Frame();
  if (!game.gameBootReady) throw InvalidOperationError("The client doesn't start; its log says why");
  // Set once the game has booted, and before the pages draw their texts.
  game.language = language;
  const PanelRow samples[] = {{.names = {"Teleport"}, .draw = DrawList},
                              {.names = {"Bolt"}, .draw = DrawLongList},
                              {.names = {"Kispetek"}, .draw = DrawEmpty}};
  std::vector<PanelRow>& rows = game.ui->panels.rows;
  // In front of the game's own rows, so a search from the beginning finds the samples first for
  // the same name.
  rows.insert(rows.begin(), std::begin(samples), std::end(samples));
}

void ShowPage(Engine& engine, const Page& page) {
  PanelRouter& panels = UiKit::Now().panels;
  panels.panel = page.panel;
  panels.list.scroll.y = page.scrolled;
  SetPcUiDesign(page.design);
  // Draws the page once with the new state, before the canvas matrix is read for the finger.
  engine.Frame();
  if (page.finger) {
    const Vec3 pixel = TransformPoint(CurrentUICanvas().Matrix(), Vec3(*page.finger, 0));
    // The touch wants its height counted from the opposite edge, hence the flip: on a screen 720
    // pixels high, a pixel.y of 204 becomes 516.
    engine.input.TouchDown(0, {pixel.x, static_cast<float>(engine.input.ScreenSize().y) - pixel.y});
  }
  // The touch shows only in a frame drawn after it.
  engine.Frame();
}

using OpenEngine = std::function<std::unique_ptr<Engine>(IVec2 size)>;

void SavePages(Engine& engine, Album& album, const std::string& shownOn) {
  Gallery& gallery = engine.scene.AddNode("Gallery").Add<Gallery>();
  for (const Page& page : pages) {
    gallery.page = &page;
    ShowPage(engine, page);
    album.Save(engine, page.name, shownOn);
    // The engine is closed after this, so the finger and the gallery node can stay as they are.
    if (album.WantsOnly(page.name)) return;
    // Lifts the finger, or the next page would be drawn with it still resting.
    engine.input.ReleaseAll();
  }
  // The gallery covers the full canvas, so it has to go before the entry screens can be seen; the
  // frame after it lets the removal take effect.
  gallery.GetNode().Destroy();
  engine.Frame();
  SaveEntryPictures(engine, [&](const std::string& name) { album.Save(engine, name, shownOn); });
}

// Opens a new engine for each pair of handset and language, so the walk through the entry screens
// starts from the sign-in each time.
void SaveScreens(Album& album, const OpenEngine& openEngine) {
  for (const Handset& handset : album.handsets)
    for (const std::string& language : album.languages) {
      const std::unique_ptr<Engine> engine = openEngine(handset.size);
      engine->input.SetSafeArea(handset.safe);
      StartGame(*engine, language);
      SavePages(*engine, album, '-' + language + '-' + handset.name);
    }
}

// What a player sees who stands in the world; in each part a new one, so that it shows the same alone.
struct Playing {
  std::string_view part;
  // A function rather than the span itself, so this table can be constant and the moments are
  // fetched only when their part runs.
  std::span<const Moment> (*moments)();
};
constexpr Playing playing[] = {
    {"items", ItemMoments},        {"shop", ShopMoments},
    {"journals", JournalMoments},  {"chat", ChatMoments},
    {"settings", SettingsMoments}, {"layout", ArrangingMoments},
    {"trade", TradeMoments},       {"character", CharacterMoments},
    {"hud", HudMoments},           {"mall", MallMoments},
    {"plan", PlanMoments},         {"research", ResearchMoments},
    {"stories", StoryMoments},     {"trials", TrialMoments},
    {"cube", CubeMoments},         {"switchbot", SwitchbotMoments},
    {"travel", TravelMoments},     {"voice", VoiceMoments},
    {"friends", FriendMoments},    {"help", HelpMoments},
    {"guide", GuideMoments},       {"market", PlayerShopMoments},
    {"winter", WinterMoments},     {"vip", VipMoments},
    {"treasury", TreasuryMoments}, {"pets", PetMoments},
};

void WaitForWorld(QzMorvGame& game) {
  Engine& engine = game.GetEngine();
  while (!game.WorldShows() && engine.clock.Now() < longestWay) engine.Frame();
  if (!game.WorldShows()) throw InvalidOperationError("There is no world; the log says why");
  for (int frame = 0; frame < settling; ++frame) engine.Frame();
}

}  // namespace

void SaveGallery(const GalleryWish& wish, const OpenEngine& openEngine,
                 const std::function<QzMorvGame&(Engine&)>& enter) {
  Album album(wish);
  const auto open = [&](IVec2 size) {
    std::unique_ptr<Engine> engine = openEngine(size);
    engine->graphics.watched = false;
    return engine;
  };
  if (album.HasPart("screens")) SaveScreens(album, open);
  for (const auto& [part, moments] : playing)
    for (const Handset& handset : album.handsets) {
      if (!album.HasPart(part)) continue;
      const std::unique_ptr<Engine> engine = open(handset.size);
      engine->input.SetSafeArea(handset.safe);
      QzMorvGame& game = enter(*engine);
      game.support->offers = false;  // they would lie over what a picture shows
      WaitForWorld(game);
      SaveMoments(game, moments(), album, handset.name);
    }
  // The last two parts are taken in one size only, the first handset's, so the album needs at
  // least one handset.
  const IVec2 size = album.handsets.front().size;
  // The engine is a temporary and lives until the call returns.
  if (album.HasPart("world")) SaveWorldPictures(*open(size), album);
  if (album.HasPart("attire")) SaveAttirePictures(*open(size), album);
  // Comes last, when every part has had its chance to add a picture.
  album.FailIfEmpty();
}
