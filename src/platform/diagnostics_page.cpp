/*
 * Measures the game as it is at this moment and shows the result as text. A capture fills one data
 * record in steps, from the engine, the picture, the world, the actors and the content, and the
 * policy writes the report from it. What isn't there, such as a view, a session or a map, leaves
 * its fields at their defaults. The text is kept, so what is shown is also what gets copied, until
 * the player measures again.
 */
#include "platform/diagnostics_page.h"

#include <algorithm>

#include "actors/actors.h"
#include "assets/actor_layers.h"
#include "assets/catalogues.h"
#include "assets/essential_files.h"
#include "assets/essentials.h"
#include "assets/native_assets.h"
#include "engine/device/device.h"
#include "engine/engine.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/scene/node.h"
#include "game/game.h"
#include "inventory/inventory.h"
#include "models/original_model.h"
#include "platform/diagnostic_report.h"
#include "session/session.h"
#include "ui/ui.h"
#include "world/climate_policy.h"
#include "world/map.h"
#include "world/post_processing.h"
#include "world/weather.h"
#include "world/world.h"

namespace {

constexpr Rect viewport{282, 277, 742, 337};
constexpr int textSize = 18;

void DescribeDevice(const Engine& engine, QzMobileDiagnosticData& data) {
  const IVec2 screen = engine.graphics.ScreenSize();
  data.version = engine.device.applicationVersion;
  data.device = engine.device.model;
  data.operatingSystem = engine.device.operatingSystem;
  data.gpu = engine.graphics.facts.deviceName;
  data.api = engine.graphics.facts.api;
  data.width = screen.x;
  data.height = screen.y;
}

// The chosen tier is told even without a view. Frame times and buffers then stay 0, which means
// not measured rather than fast.
void DescribePicture(const QzMorvGame& game, QzMobileDiagnosticData& data) {
  data.graphicsTier = game.world->Quality();
  const auto* graphics = game.view ? game.view->GetNode().Find<QzMorvGraphics>() : nullptr;
  if (!graphics) return;
  data.meanMs = graphics->statistics.AverageMs;
  data.p95Ms = graphics->statistics.P95Ms;
  data.buffers = graphics->LastWork().buffers;
}

void DescribeWorld(const QzMorvGame& game, QzMobileDiagnosticData& data) {
  data.stage = game.Stage();
  if (game.session) data.parseCount = game.session->SnapshotParseCount();
  // The stage and the parse count come before this, as they mean something without a map too;
  // season and weather don't.
  if (!game.map) return;
  data.map = game.map->MapName;
  // Reckoned from UTC to Budapest's time, so the phone's own time zone doesn't matter.
  data.season = QzWorldClimatePolicy::Season(QzWorldClimatePolicy::Budapest(game.GetEngine().clock.UtcNow()));
  data.weather = game.world->weather->Mode;
  data.wetness = game.world->weather->Wetness;
}

// Each flag adds 0 or 1. With five riders of whom three have a loaded mount, the report says 5 /
// 3, so a gap shows mounts that are still missing.
void DescribeActors(const QzMorvGame& game, QzMobileDiagnosticData& data) {
  for (const auto& [id, actor] : game.actors->All()) {
    ++data.actors;
    data.renderable += actor.renderable;
    data.mounted += actor.state.mountVnum != 0;
    data.loadedMounts += actor.mount && actor.mount->Loaded();
    // Counts actors, not races: two loaded foxes of the same race make 2 here, while the races
    // registered are counted from the catalogue.
    data.arcticModels += arcticFoxes268.Contains(actor.state.race) && actor.model && actor.model->Loaded();
  }
}

void DescribeContent(const QzMorvGame& game, QzMobileDiagnosticData& data) {
  const QzEssentials272& essentials = *game.essentials;
  data.essentials = essentials.essentialsStatus272;
  data.criticalFiles = essentials.verifiedCriticalFiles272;
  data.contentRoot = game.assets->HasContentRoot272();
  data.arcticRaces = int(std::ranges::count_if(
      game.catalogues->actorPaths, [](const auto& path) { return arcticFoxes268.Contains(path.first); }));
  data.chestName = essentials.chest272.has_value();
  // The icon is only looked for when the chest itself is known, so the report can't say "False /
  // True".
  data.chestIcon = data.chestName && game.items->Icon(essentialChest);
}

}  // namespace

PanelRow DiagnosticsPage::Row() {
  // The row's function holds this page's address, so the page has to outlive the row.
  return {.names = {"Mobilos hibajelentés"}, .draw = [this] { MobileDiagnosticsGUI(); }};
}

std::string DiagnosticsPage::CaptureMobileDiagnostic() const {
  QzMobileDiagnosticData data;
  DescribeDevice(game.GetEngine(), data);
  DescribePicture(game, data);
  DescribeWorld(game, data);
  DescribeActors(game, data);
  DescribeContent(game, data);
  return QzMobileDiagnosticPolicy::Build(data);
}

void DiagnosticsPage::MobileDiagnosticsGUI() {
  gui::Label(
      {282, 150, 742, 65},
      LL("Saját készüléked mérése · nincs automatikus feltöltés\nNem tartalmaz fióknevet, "
         "karakternevet, jelszót, üzenetet vagy egyedi készülékazonosítót.",
         "Measured on your own device · nothing is sent by itself\nHolds no account or character name, "
         "password, message or device identifier."),
      Theme().small);
  // The button stands first in the condition, so it is drawn on each pass; the other way round, it
  // would be skipped while there is no report. An empty report counts as a press, which gives the
  // first measurement without a tap.
  if (UiButtonV158({282, 222, 360, 40}, LL("Mérés frissítése", "Measure again")) ||
      mobileDiagnostic.empty()) {
    mobileDiagnostic = CaptureMobileDiagnostic();
    // The clipboard still holds the older report, so the tick has to go.
    diagnosticCopied = false;
  }
  if (UiButtonV158({654, 222, 370, 40}, diagnosticCopied ? LL("Kimásolva ✓", "Copied ✓")
                                                         : LL("Jelentés másolása", "Copy the report"))) {
    // Copies the text on show and doesn't measure again, so the player passes on exactly what they
    // saw.
    game.GetEngine().device.SetClipboard(mobileDiagnostic);
    diagnosticCopied = true;
  }
  Description207(viewport, mobileDiagnostic, diagnosticScroll, textSize);
  gui::Label({282, 627, 742, 39},
             LL("Előbb tölts fél percet a hibás pályán, majd frissítsd a mérést. A másolás csak a telefon "
                "vágólapjára ír.",
                "First spend half a minute where it goes wrong, then measure again. Copying only writes to "
                "the phone's clipboard."),
             Theme().small);
}
