#include "core/game.h"

#include "actors/actor_tables.h"
#include "actors/actors.h"
#include "assets/catalogues.h"
#include "assets/essentials.h"
#include "assets/native_assets.h"
#include "control/control.h"
#include "core/boot_display.h"
#include "core/content_update.h"
#include "core/journey_keys.h"
#include "core/start_up.h"
#include "core/update_check.h"
#include "core/update_module.h"
#include "core/update_progress.h"
#include "core/update_room.h"
#include "core/world_load.h"
#include "engine/engine.h"
#include "engine/render/camera.h"
#include "engine/scene/scene.h"
#include "models/model_kit.h"
#include "platform/platform.h"
#include "session/world_document.h"
#include "ui/kit.h"
#include "ui/systems_desk.h"
#include "ui/ui.h"
#include "world/daylight.h"
#include "world/graphics_tier.h"
#include "world/map.h"

namespace {
constexpr double frameRate = 30;  // pictures a second
}

QzMorvGame::QzMorvGame()
    : ui(std::make_unique<UiKit>(*this)),
      language(ui->language),
      panel(ui->panels.panel),
      catalogues(std::make_unique<Catalogues>()),
      actorTables(std::make_unique<ActorTables>()),
      platform(std::make_unique<Platform>(*this)),
      startUp(std::make_unique<StartUp>(*this)),
      bootDisplay(std::make_unique<BootDisplay>(*this)),
      updateProgress(std::make_unique<UpdateProgress>(*this)),
      updateRoom(std::make_unique<UpdateRoom>(*this)),
      updateCheck(std::make_unique<UpdateCheck>(*this)),
      contentUpdate(std::make_unique<ContentUpdate>(*this)),
      systemsDesk(std::make_unique<SystemsDesk>()),
      worldLoad(std::make_unique<WorldLoad>(*this)),
      graphicsTier(std::make_unique<GraphicsTier>(*this)),
      daylight(std::make_unique<Daylight>(*this)),
      control(std::make_unique<Control>(*this)),
      actors(std::make_unique<Actors>(*this)),
      journeyKeys(std::make_unique<JourneyKeys>(*this)) {
  SetUpInterface();
}

QzMorvGame::~QzMorvGame() = default;

void QzMorvGame::Start() {
  updates = std::make_unique<UpdateModule>(GetEngine().modules);
  assets = std::make_unique<QzMorvNativeAssets>(GetEngine());
  models = std::make_unique<ModelKit>(*assets);
  essentials = std::make_unique<QzEssentials272>(GetEngine().modules, *assets);
  GetEngine().clock.SetFrameLength(1.0 / frameRate);
  platform->ConfigureMobileScreen();
  view = GetScene().FindFirst<Camera>();
  HideWorldV139();
  StartRoutine(startUp->BootstrapRoutine());
}

// The order is part of the game's behaviour. ARCHITECTURE.md tells where a new step belongs.
void QzMorvGame::Update() {
  if (!gameBootReady) return;
  contentUpdate->TickContent250();
  if (contentUpdate->block250) return;

  // The phone and the screen
  platform->PollAndroidInsets();
  ui->Poll();

  // The session
  AdoptSnapshot();

  // The world
  worldLoad->StartWhenWanted();
  worldLoad->PollWorldEntryV180();
  worldLoad->UpdateWorldGraphicsV139();
  PlayInWorld();

  // The panels
  PollPanels();
  journeyKeys->JourneyKeyboardPoll();
}

void QzMorvGame::PlayInWorld() {
  if (!worldLoad->InWorld()) return;
  daylight->Shine();
  if (worldLoad->WorldShows()) control->PlayerMoves();
  const Vec2 place = control->ServerPlace();
  map->Around(place.x, place.y);
  map->ConfigureWorldObjects(graphicsTier->Quality(), 1, local);
  actors->SynchronizeActors();
  control->Follow();
  worldLoad->ObserveWorldPresentationV139();
}

// After the animation, whose bones it asks for.
void QzMorvGame::LateUpdate() { actors->SeatBodies(); }

void QzMorvGame::OnGui() {
  if (!gameBootReady || contentUpdate->block250 || updateCheck->reviewScreen248) {
    bootDisplay->PcBootstrapDisplayV139();
    return;
  }
  ui->BeginPass();
  SuppressGestureGUIEvent();
  if (worldLoad->WorldShows())
    control->ControlsGUI();
  else
    bootDisplay->PcEntryLoadingV139();
  if (worldLoad->Failed()) return;  // that screen says it all
  PanelGUI();
  control->CarriedControlsGUI();
  NoticeGUI();
}

void QzMorvGame::HideWorldV139() { graphicsTier->HideWorld(); }
