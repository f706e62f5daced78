// One repaint of a full panel: 1,000 captions and 300 buttons in a clipped list, up to the finished
// vertex lists. The peer draws the same texts at the same places, in the same font and size.
#include <benchmark/benchmark.h>
#include <imgui.h>

#include <string>
#include <vector>

#include "engine/engine.h"
#include "engine/gui/gui.h"
#include "engine/scene/scene.h"
#include "interface_passes.h"

namespace {

constexpr IVec2 screen{1280, 720};
constexpr float textSize = 14;
constexpr int captionCount = 1000, buttonCount = 300;

struct Item {
  std::string text;
  Rect rect;
};

// Fills a grid row by row; the 5 taken off the width leave a gap between columns. Caption 999 is
// in column 7, row 124, at x = 1120 and y = 694.4, so even the last one ends within the screen's
// 720.
std::vector<Item> Items(const std::string& text, int count, int columns, float width, float height) {
  std::vector<Item> items;
  for (int i = 0; i < count; ++i)
    items.push_back({text + std::to_string(i),
                     {float(i % columns) * width, float(i / columns) * height, width - 5, height}});
  return items;
}

// Made once and used by both sides, so neither is timed while it puts strings together.
const std::vector<Item> captions = Items("Kardforgató tudása ", captionCount, 8, 160, 5.6f);
const std::vector<Item> buttons = Items("Felveszem ", buttonCount, 10, 128, 23);

struct Panel : Component {
  Texture face{1, 1, {.wrap = Wrap::Clamp}};
  Style label, button;

  Panel() {
    face.Write()[0] = {40, 60, 90, 255};
    label.size = button.size = textSize;
    button.anchor = Anchor::MiddleCenter;
    // The style keeps only a pointer, so the texture is a member beside it and lives as long.
    button.normal.background = &face;
  }
  void OnGui() override {
    const gui::Group list({0, 0, float(screen.x), float(screen.y)});
    for (const Item& caption : captions) gui::Label(caption.rect, caption.text, label);
    // Nobody clicks here, so a button that reports a click means the measurement is wrong, and the
    // program stops.
    for (const Item& item : buttons)
      if (gui::Button(item.rect, item.text, button)) std::abort();
  }
};

void Ours(benchmark::State& state) {
  EngineOptions options;
  options.size = screen;
  options.draw = false;
  Engine engine(options);
  engine.scene.AddNode("panel").Add<Panel>();
  MeasureInterface(state, engine);
}
BENCHMARK(Ours)->Unit(benchmark::kMicrosecond);

void Peer(benchmark::State& state) {
  ImGui::CreateContext();
  ImGuiIO& io = ImGui::GetIO();
  io.DisplaySize = {float(screen.x), float(screen.y)};
  // Without a file name ImGui neither reads nor writes window settings.
  io.IniFilename = nullptr;
  // The captions alone have 19,890 visible letters, or 79,560 vertices, more than a 16-bit index
  // can reach. With this flag ImGui may split the list by vertex offsets.
  io.BackendFlags |= ImGuiBackendFlags_RendererHasVtxOffset;
  // One range, from the space to 0x17F, ended by 0; it includes the accented letters of the texts.
  // ImGui keeps the pointer until the atlas is built, hence static.
  static const ImWchar letters[] = {0x20, 0x17F, 0};
  io.Fonts->AddFontFromFileTTF("/usr/share/fonts/truetype/open-sans/OpenSans-Regular.ttf", textSize * 1.36f,
                               nullptr, letters);
  unsigned char* pixels;
  int width, height;
  // Asking for the pixels builds the font atlas, which has to be there before the first NewFrame.
  // The pixels themselves aren't used.
  io.Fonts->GetTexDataAsAlpha8(&pixels, &width, &height);
  // Without rounding and border a button's background is a single quad, as on the other side.
  ImGui::GetStyle().FrameRounding = 0;
  ImGui::GetStyle().FrameBorderSize = 0;
  ImGui::GetStyle().WindowPadding = {0, 0};

  int quads = 0;
  for (auto _ : state) {
    ImGui::NewFrame();
    ImGui::SetNextWindowPos({0, 0});
    ImGui::SetNextWindowSize(io.DisplaySize);
    ImGui::Begin("panel", nullptr, ImGuiWindowFlags_NoDecoration | ImGuiWindowFlags_NoBackground);
    for (const Item& caption : captions) {
      ImGui::SetCursorPos({caption.rect.x, caption.rect.y});
      ImGui::TextUnformatted(caption.text.data(), caption.text.data() + caption.text.size());
    }
    for (const Item& item : buttons) {
      ImGui::SetCursorPos({item.rect.x, item.rect.y});
      if (ImGui::Button(item.text.c_str(), {item.rect.width, item.rect.height})) std::abort();
    }
    ImGui::End();
    ImGui::Render();
    // Four vertices make a quad, which gives a number to hold against that of Ours.
    quads = ImGui::GetDrawData()->TotalVtxCount / 4;
  }
  state.counters["quads"] = quads;
  // The library may call this function several times, and each call creates its own context.
  ImGui::DestroyContext();
}
BENCHMARK(Peer)->Unit(benchmark::kMicrosecond);

}  // namespace
