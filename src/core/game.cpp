/*
 * Builds the parts of the game and leads each frame through them in a fixed order. Until start-up
 * is done, Update only polls it; after that the content update comes first and may hold back all
 * the rest. Then the newest snapshot is adopted, the rooms poll, the world is loaded and played,
 * and the panels get their documents. OnGui chooses between the boot display, the entry screen and
 * the world's interface by the state that Update has left.
 */
#include "game/game.h"

#include <algorithm>
#include <ranges>

#include "actors/actor_tables.h"
#include "actors/actors.h"
#include "assets/catalogues.h"
#include "assets/essentials.h"
#include "assets/native_assets.h"
#include "audio/audio.h"
#include "combat/combat.h"
#include "commerce/commerce.h"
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
#include "development/development.h"
#include "engine/engine.h"
#include "engine/render/camera.h"
#include "engine/scene/contain.h"
#include "engine/scene/scene.h"
#include "entry/entry.h"
#include "hud/hud.h"
#include "inventory/inventory.h"
#include "models/model_kit.h"
#include "platform/platform.h"
#include "quests/quests.h"
#include "session/world_document.h"
#include "social/social.h"
#include "support/support.h"
#include "ui/kit.h"
#include "ui/systems_desk.h"
#include "ui/ui.h"
#include "world/map.h"
#include "world/world.h"

namespace {
constexpr double frameRate = 30;  // pictures a second
}

// Members are built in the order of their declaration, not of this list. `ui` has to come before
// `language` and `panel`, which refer into it, and the parts before `rooms`, which takes their
// plain pointers. What needs the engine waits for Start.
QzMorvGame::QzMorvGame()
    : ui(std::make_unique<UiKit>(*this)),
      language(ui->language),
      panel(ui->panels.panel),
      catalogues(std::make_unique<Catalogues>()),
      actorTables(std::make_unique<ActorTables>()),
      platform(std::make_unique<Platform>(*this)),
      entry(std::make_unique<Entry>(*this)),
      world(std::make_unique<World>(*this)),
      control(std::make_unique<Control>(*this)),
      actors(std::make_unique<Actors>(*this)),
      combat(std::make_unique<Combat>(*this)),
      audio(std::make_unique<Audio>(*this)),
      hud(std::make_unique<Hud>(*this)),
      items(std::make_unique<Inventory>(*this)),
      commerce(std::make_unique<Commerce>(*this)),
      social(std::make_unique<Social>(*this)),
      quests(std::make_unique<Quests>(*this)),
      development(std::make_unique<Development>(*this)),
      support(std::make_unique<Support>(*this)),
      rooms{platform.get(), entry.get(),  world.get(),       control.get(), actors.get(),
            combat.get(),   audio.get(),  hud.get(),         items.get(),   commerce.get(),
            social.get(),   quests.get(), development.get(), support.get()},
      startUp(std::make_unique<StartUp>(*this)),
      bootDisplay(std::make_unique<BootDisplay>(*this)),
      updateProgress(std::make_unique<UpdateProgress>(*this)),
      updateRoom(std::make_unique<UpdateRoom>(*this)),
      updateCheck(std::make_unique<UpdateCheck>(*this)),
      contentUpdate(std::make_unique<ContentUpdate>(*this)),
      systemsDesk(std::make_unique<SystemsDesk>()),
      worldLoad(std::make_unique<WorldLoad>(*this)),
      journeyKeys(std::make_unique<JourneyKeys>(*this)) {
  SetUpInterface();
}

// Defined here, where the types behind the unique_ptr members are complete; the header only
// declares many of them.
QzMorvGame::~QzMorvGame() = default;

void QzMorvGame::Start() {
  updates = std::make_unique<UpdateModule>(GetEngine().modules);
  // Has to exist before `models` and `essentials`, which are given a reference to it.
  assets = std::make_unique<QzMorvNativeAssets>(GetEngine());
  models = std::make_unique<ModelKit>(*assets);
  essentials = std::make_unique<QzEssentials272>(GetEngine().modules, *assets);
  GetEngine().clock.SetFrameLength(1.0 / frameRate);
  platform->ConfigureMobileScreen();
  view = GetScene().FindFirst<Camera>();
  HideWorldV139();
}

// Keeps a failure inside one step of one room: the rest of that step is lost, but the other rooms
// and the later steps of the frame still run. Only what derives from std::exception is caught.
template <class AnyRoom>
void QzMorvGame::Call(AnyRoom& room, void (AnyRoom::*step)()) {
  try {
    (room.*step)();
  } catch (const std::exception& failure) {
    LogFailure(*this, ClassName(room), failure);
  }
}

void QzMorvGame::Each(void (Room::*step)()) {
  for (Room* room : rooms) Call(*room, step);
}

// The order is part of the game's behaviour. ARCHITECTURE.md tells where a new step belongs.
void QzMorvGame::Update() {
  if (!gameBootReady) return startUp->Poll();
  contentUpdate->TickContent250();
  if (contentUpdate->block250) return;

  // The phone and the screen
  Call(*platform, &Platform::PollAndroidInsets);
  ui->Poll();

  // The session
  AdoptSnapshot();
  // The order matters: `state->main` is read only if the world shows.
  ui->overlays.off = !WorldShows() || state->main->dead;

  // What goes on at every stage
  updateCheck->ObserveUpdates248();
  Each(&Room::Poll);

  // The world
  worldLoad->StartWhenWanted();
  worldLoad->TellPrepared();
  worldLoad->PollWorldEntryV180();
  worldLoad->UpdateWorldGraphicsV139();
  PlayInWorld();

  // The panels
  PollPanels();
  // Runs in each frame that gets this far, while PollPanels reads new documents only every 0.35 s
  // or so.
  Each(&Room::UseDocuments);
  journeyKeys->JourneyKeyboardPoll();
}

// The world can be entered before it is shown. Then Shine, Surround, SynchronizeActors and Follow
// already run, so that it is prepared, while Act and Witness wait until the player can see it.
void QzMorvGame::PlayInWorld() {
  if (!InWorld()) return;
  Call(*world, &World::Shine);
  if (WorldShows()) Each(&Room::Act);
  if (!InWorld()) return;  // that was what they did
  Call(*world, &World::Surround);
  Call(*actors, &Actors::SynchronizeActors);
  if (WorldShows()) Each(&Room::Witness);
  Call(*control, &Control::Follow);
  worldLoad->ObserveWorldPresentationV139();
}

void QzMorvGame::LateUpdate() { Each(&Room::PresentPosed); }

void QzMorvGame::OnGui() {
  if (!gameBootReady || contentUpdate->block250 || updateCheck->reviewScreen248) {
    bootDisplay->PcBootstrapDisplayV139();
    return;
  }
  if (!WorldShows()) ui->overlays.off = true;  // since the update, or before the first one
  ui->BeginPass();
  SuppressGestureGUIEvent();
  if (WorldShows()) return DrawWorldInterface();
  // Under the loading screen, so that its pictures are unpacked when the world appears.
  if (worldLoad->Priming() && gui::Repainting()) Each(&Room::DrawHud);
  // Comes last, so that it is drawn over the HUD.
  Call(*entry, &Entry::PcEntryGUI);
}

// The layers stand in the order in which they are drawn. What lies on top gets the player's presses first.
void QzMorvGame::DrawWorldInterface() {
  const bool dead = state->main->dead, held = ui->overlays.AllCovered();
  const bool placing = gui::CurrentEvent() == gui::Event::Layout;  // which only panels need
  // With "Rendszerek" open the HUD is left out, unless the player is dead or the overlays cover
  // everything. A dead player can always use it, as the panel layers are then gone.
  const bool hudShows = !placing && (dead || held || !ui->panels.Shows("Rendszerek"));
  const bool hudInUse = dead || (!held && !Modal());
  struct Layer {
    // `there` decides whether the layer is drawn at all, `inUse` whether its controls react.
    bool there, inUse;
    void (*draw)(QzMorvGame& game);
  };
  // The flags are worked out once, before anything is drawn. A press that opens a panel therefore
  // changes the set of layers only in the next pass; WorldShows alone is asked again for each
  // layer.
  const Layer layers[] = {
      {!placing && !commerce->CoversWorld(), true, [](QzMorvGame& game) { game.Each(&Room::DrawLabels); }},
      {hudShows, hudInUse, [](QzMorvGame& game) { game.Each(&Room::DrawHud); }},
      {hudShows, hudInUse, [](QzMorvGame& game) { game.ui->overlays.Draw(false); }},
      {!dead && !quests->DialogueShows(), !held,
       [](QzMorvGame& game) { Contain(game, "PanelGUI", PanelGUI); }},
      {!dead, !held, [](QzMorvGame& game) { game.Each(&Room::DrawOverPanels); }},
      {!dead, true, [](QzMorvGame& game) { game.ui->overlays.Draw(true); }},
      {gui::Repainting(), true, [](QzMorvGame& game) { game.hud->DrawMobileCursor(); }},
  };
  const auto draw = [this](const Layer& layer) {
    // Set even for a layer that isn't there. Both directions end on a layer with `inUse` true, the
    // cursor when repainting and the labels otherwise, so the interface is left enabled.
    gui::enabled = layer.inUse;
    if (layer.there && WorldShows()) layer.draw(*this);  // a press may have led out of it
  };
  if (gui::Repainting())
    std::ranges::for_each(layers, draw);
  else
    std::ranges::for_each(layers | std::views::reverse, draw);
}

bool QzMorvGame::Loading() const { return worldLoad->Loading(); }
bool QzMorvGame::InWorld() const { return worldLoad->InWorld(); }
bool QzMorvGame::WorldShows() const { return worldLoad->WorldShows(); }
void QzMorvGame::HideWorldV139() { world->Hide(); }
