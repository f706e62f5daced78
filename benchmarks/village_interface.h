#pragma once
#include <benchmark/benchmark.h>
#include <imgui.h>

#include "companions/practice_phone.h"
#include "companions/practice_player.h"
#include "engine/base/log.h"
#include "engine/gui/gui_probe.h"
#include "engine/input/input.h"
#include "engine/scene/scene.h"
#include "game/game.h"
#include "interface_passes.h"

// One repaint of all that lies over the practice village, up to the finished vertex lists. The peer draws the
// same texts, pictures and buttons at the same places; it has no outlines around letters, so it draws such
// texts once more for each side, as its users do.
//
// `prepare` opens what is measured, for a player who stands in the village.
using Prepare = void (*)(QzMorvGame& game);

// A player in the village, whose interface keeps no record for tests.
struct Player {
  Engine engine{{.draw = false, .time = Clock::Mode::Steady}};
  QzMorvGame& game = engine.scene.AddNode("Halvanor").Add<QzMorvGame>();

  Player() {
    PracticePhone{.richly = true}.AddTo(engine);
    game.GetNode().Add<PracticePlayer>(game);
  }
  void Settle(Prepare prepare) {
    constexpr double settled = 8;  // s, until skills and quick slots are told, too
    while (engine.clock.Now() < settled) engine.Frame();
    if (!game.WorldShows()) std::abort();
    prepare(game);
    engine.graphics.BeginFrame();  // a whole frame would read the documents anew
    engine.gui.RunFrame();
    engine.graphics.EndFrame();
  }
};

inline void MeasureOurs(benchmark::State& state, Prepare prepare) {
  const LogCapture log;
  Player player;
  player.Settle(prepare);
  MeasureInterface(state, player.engine);
}

inline void DrawByPeer(const GuiItem& item) {
  const Rect& r = item.pixels;
  ImDrawList& list = *ImGui::GetWindowDrawList();
  ImGui::SetCursorPos({r.x, r.y});
  switch (item.kind) {
    case GuiItem::Kind::Text:
      for (int copy = 0; copy < (item.outlined ? 5 : 1); ++copy) {
        ImGui::SetCursorPos({r.x + float(copy), r.y});
        ImGui::TextUnformatted(item.text.data(), item.text.data() + item.text.size());
      }
      break;
    case GuiItem::Kind::Fill:
      list.AddRectFilled({r.x, r.y}, {r.Right(), r.Bottom()}, IM_COL32_WHITE);
      break;
    case GuiItem::Kind::Disc:
      list.AddCircleFilled({r.Center().x, r.Center().y}, r.width / 2, IM_COL32_WHITE);
      break;
    case GuiItem::Kind::Picture:
    case GuiItem::Kind::Background:
      ImGui::Image(ImGui::GetIO().Fonts->TexID, {r.width, r.height});
      break;
    default:
      ImGui::PushID(&item);
      if (ImGui::InvisibleButton("", {r.width, r.height})) std::abort();
      ImGui::PopID();
  }
}

inline void MeasurePeer(benchmark::State& state, Prepare prepare) {
  const LogCapture log;
  Player player;
  const GuiProbe screen(player.engine);
  player.Settle(prepare);
  const std::vector<GuiItem> items = screen.Items();
  const size_t wanted = std::get<GuiList>(player.engine.graphics.LastFrame().items.back()).quads.size();

  ImGui::CreateContext();
  ImGuiIO& io = ImGui::GetIO();
  const IVec2 size = player.engine.input.ScreenSize();
  io.DisplaySize = {float(size.x), float(size.y)};
  io.IniFilename = nullptr;
  io.BackendFlags |= ImGuiBackendFlags_RendererHasVtxOffset;
  static const ImWchar letters[] = {0x20, 0x17F, 0x203A, 0x203A, 0};
  io.Fonts->AddFontFromFileTTF("/usr/share/fonts/truetype/open-sans/OpenSans-Regular.ttf", 14 * 1.36f,
                               nullptr, letters);
  unsigned char* pixels;
  int width, height, quads = 0;
  io.Fonts->GetTexDataAsAlpha8(&pixels, &width, &height);
  for (auto _ : state) {
    player.engine.graphics.BeginFrame();  // as for ours: the village has its share in it
    ImGui::NewFrame();
    ImGui::SetNextWindowPos({0, 0});
    ImGui::SetNextWindowSize(io.DisplaySize);
    ImGui::Begin("hud", nullptr, ImGuiWindowFlags_NoDecoration | ImGuiWindowFlags_NoBackground);
    for (const GuiItem& item : items) DrawByPeer(item);
    // Its circles have fewer.
    for (ImDrawList& list = *ImGui::GetWindowDrawList(); size_t(list.VtxBuffer.Size) < 4 * wanted;)
      list.AddRectFilled({0, 0}, {8, 8}, IM_COL32_WHITE);
    ImGui::End();
    ImGui::Render();
    player.engine.graphics.EndFrame();
    quads = ImGui::GetDrawData()->TotalVtxCount / 4;
  }
  state.counters["quads"] = quads;
  ImGui::DestroyContext();
}
