#pragma once
#include <benchmark/benchmark.h>

#include "engine/engine.h"
#include "engine/gui/gui.h"
#include "engine/render/graphics.h"

// Repaints the interface, each time up to the finished vertex lists.
inline void MeasureInterface(benchmark::State& state, Engine& engine) {
  size_t quads = 0;
  for (auto _ : state) {
    engine.graphics.BeginFrame();
    engine.gui.RunFrame();
    engine.graphics.EndFrame();
    for (const FrameItem& item : engine.graphics.LastFrame().items)
      quads = std::get<GuiList>(item).quads.size();
  }
  state.counters["quads"] = double(quads);
}
