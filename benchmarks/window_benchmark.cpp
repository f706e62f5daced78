// One interface pass over a full standard window: frame, caption, tabs, five rows, details, pager and
// footer. The peer shows a window with the same texts and buttons.
#include <benchmark/benchmark.h>
#include <imgui.h>

#include "engine/engine.h"
#include "engine/scene/scene.h"
#include "interface_passes.h"
#include "ui/kit.h"
#include "ui/system_window.h"
#include "ui/ui.h"

namespace {

constexpr const char *heading = "Pályák és kazamaták",
                     *detail = "Válassz célpontot, és nézd meg a feltételeket";
constexpr const char* rows[] = {"Kelvor völgye", "Rózsás-hegység", "Fagyott tó", "Csontvár", "Vörös erdő"};
constexpr const char* tabs[] = {"Térkép", "Kazamaták", "Teleport"};

// The least that can show a panel: a kit, and a pass that is begun before the panels are drawn.
// DrawPanel is static because the panel's row takes it as a plain function.
struct Game : Component {
  UiKit ui{*this};

  void OnGui() override {
    ui.BeginPass();
    PanelGUI();
  }
  static void DrawPanel() {
    SystemHeading(heading, detail);
    // The tabs start at 282, 470 and 658; each is 180 wide, which leaves 8 between them.
    for (int i = 0; i < 3; ++i) SystemTab({282 + 188.0f * float(i), 213, 180, 44}, tabs[i], i == 0);
    // The layout's count of rows must not exceed the length of `rows`, which is indexed by it.
    for (int i = 0; i < QzSystemWindowLayout::rows; ++i)
      SystemRowText(QzSystemWindowLayout::Row(i), rows[i], detail, {}, 0, i == 1);
    // Set anew in each pass, so each draws the same page. Counted from 0 it is the second, and 23
    // entries at five a page make five pages: the peer's "2 / 5".
    int page = 1;
    SystemPager({282, 572, 310, 44}, page, 23, QzSystemWindowLayout::rows);
    SystemSection(QzSystemWindowLayout::Right);
    UiButtonV158({624, 560, 380, 46}, "Utazás", Theme().button);
    SystemFooter(detail);
  }
};

void Ours(benchmark::State& state) {
  Engine engine({.draw = false});
  UiKit& ui = engine.scene.AddNode("game").Add<Game>().ui;
  // The name here and the one chosen in the next line have to be the same for the panel to be
  // found.
  ui.panels.rows = {{.names = {"Teleport"}, .draw = Game::DrawPanel}};
  ui.panels.panel = "Teleport";
  // One whole frame goes first, so that what is set up only once isn't timed.
  engine.Frame();
  MeasureInterface(state, engine);
}
BENCHMARK(Ours)->Unit(benchmark::kMicrosecond);

void Peer(benchmark::State& state) {
  ImGui::CreateContext();
  ImGuiIO& io = ImGui::GetIO();
  io.DisplaySize = {1280, 720};
  io.IniFilename = nullptr;
  // Pairs of first and last letter, ended by 0; up to 0x17F they take in the Hungarian ő and ű.
  // ImGui keeps the pointer until the atlas is built, hence static.
  static const ImWchar letters[] = {0x20, 0x17F, 0};
  io.Fonts->AddFontFromFileTTF("/usr/share/fonts/truetype/open-sans/OpenSans-Regular.ttf", 19, nullptr,
                               letters);
  unsigned char* pixels;
  int width, height;
  // Builds the font atlas, which NewFrame needs and no renderer does here; the pixels themselves
  // aren't used.
  io.Fonts->GetTexDataAsAlpha8(&pixels, &width, &height);
  for (auto _ : state) {
    ImGui::NewFrame();
    ImGui::SetNextWindowPos({260, 85});
    ImGui::SetNextWindowSize({790, 615});
    ImGui::Begin("Teleport");
    ImGui::TextUnformatted(heading);
    ImGui::TextUnformatted(detail);
    for (const char* tab : tabs) ImGui::Button(tab);
    for (const char* row : rows) {
      ImGui::TextUnformatted(row);
      ImGui::TextUnformatted(detail);
    }
    for (const char* button : {"‹ Előző", "2 / 5", "Tovább ›", "Utazás"}) ImGui::Button(button);
    ImGui::TextUnformatted(detail);
    ImGui::End();
    ImGui::Render();
  }
  ImGui::DestroyContext();
}
BENCHMARK(Peer)->Unit(benchmark::kMicrosecond);

}  // namespace
