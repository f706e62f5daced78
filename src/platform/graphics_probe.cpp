/*
 * Steps through the graphics tiers in the offline world and notes the price of each in the log, in
 * a screenshot and in one file at the end. Poll waits until the flag is set and the map is ready,
 * then starts the routine once. Each tier runs for 12 s before it is measured and 1 s after, so
 * the whole takes about 52 s. The tier from before is put back at the end, whether or not the file
 * could be written.
 */
#include "platform/graphics_probe.h"

#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/device/device.h"
#include "engine/device/files.h"
#include "engine/engine.h"
#include "engine/json/record.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/scene/node.h"
#include "engine/text/numbers.h"
#include "game/game.h"
#include "platform/platform.h"
#include "world/map.h"
#include "world/post_processing.h"
#include "world/world.h"

namespace {
constexpr double measuring = 12, saving = 1;  // s
constexpr char file[] = "graphics-proof.json";
}  // namespace

void GraphicsProbe::Poll() {
  if (started || !game.platform->launch.graphicsProbe || !game.offline || game.Loading() || !game.map ||
      !game.map->Ready)
    return;
  // Never cleared, so a later map doesn't start the probe again.
  started = true;
  game.StartRoutine(Run());
}

Routine GraphicsProbe::Run() {
  const int before = game.world->Quality();
  std::vector<GraphicsMeasurement> measurements;
  for (int tier = 0; tier <= 3; ++tier) {
    game.world->SetQuality(tier);
    // Frames have to be drawn with the new tier first; measured at once, the last work would still
    // be the former tier's.
    co_await Seconds(measuring);
    // The reference holds until the vector grows again, which is not before the next round.
    const GraphicsMeasurement& price = measurements.emplace_back(Measure());
    LogInfo("GRAPHICS_TIER_PRICE tier=" + std::to_string(tier) + " average=" + Fixed(price.averageMs, 1) +
            "ms p95=" + Fixed(price.p95Ms, 1) + "ms");
    game.GetEngine().TakeScreenshot("graphics-tier-" + std::to_string(tier) + ".png");
    // Leaves time for the screenshot before the next round changes the tier. The measurement after
    // it goes to the log only, not into the file.
    co_await Seconds(saving);
    const GraphicsMeasurement now = Measure();
    LogInfo("QZ_MORV_GRAPHICS_PROBE_CAPTURE tier=" + std::to_string(tier) +
            " buffers=" + std::to_string(now.buffers) + " ao=" + std::to_string(now.aoWidth) + "x" +
            std::to_string(now.aoHeight));
  }
  const bool written = Write(std::move(measurements));
  game.world->SetQuality(before);
  if (written) LogInfo("QZ_MORV_GRAPHICS_PROBE_COMPLETE server_connections=0");
}

// Needs a view whose node has a QzMorvGraphics. The tier is read back from the world, not taken
// from the loop.
GraphicsMeasurement GraphicsProbe::Measure() const {
  const QzMorvGraphics& graphics = *game.view->GetNode().Find<QzMorvGraphics>();
  const IVec2 screen = game.GetEngine().graphics.ScreenSize();
  const QzMorvGraphics::Work& work = graphics.LastWork();
  return {.tier = game.world->Quality(),
          .width = screen.x,
          .height = screen.y,
          .buffers = work.buffers,
          .aoWidth = work.occlusion.x,
          .aoHeight = work.occlusion.y,
          .averageMs = graphics.statistics.AverageMs,
          .p95Ms = graphics.statistics.P95Ms,
          .effects = graphics.Effects(),
          .limitation = std::string(graphics.Profile().Limitation)};
}

bool GraphicsProbe::Write(std::vector<GraphicsMeasurement> measurements) const {
  const Engine& engine = game.GetEngine();
  // Without a data folder there is nowhere to write; the log then lacks the line for completion.
  if (engine.dataFolder.empty()) return false;
  const GraphicsProof proof{.version = engine.device.applicationVersion,
                            .device = engine.device.model,
                            .gpu = engine.graphics.facts.deviceName,
                            .measurements = std::move(measurements)};
  // A failure to save must not leave this method, or Run would end before it puts the old tier
  // back.
  try {
    WriteFile(engine.dataFolder + '/' + file, WriteRecord(proof, JsonStyle::Indented));
    return true;
  } catch (const std::exception& failure) {
    LogWarning("GRAPHICS_PROBE_NOT_SAVED " + KindOf(failure));
    return false;
  }
}
