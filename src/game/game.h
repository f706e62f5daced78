#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/handle.h"
#include "engine/base/math.h"
#include "engine/scene/component.h"

class Actors;
class Audio;
class BootDisplay;
class Camera;
class Combat;
class Commerce;
class ContentUpdate;
class Control;
class Development;
class DirectionalLight;
class Entry;
class Hud;
class Inventory;
class JourneyKeys;
class ModelKit;
class Platform;
class QzEssentials272;
class QzMorvMap;
class QzMorvNativeAssets;
class QzMorvSessionBridge;
class Quests;
class Room;
class Social;
class StartUp;
class Support;
class SystemsDesk;
class UiKit;
class UpdateCheck;
class UpdateModule;
class UpdateProgress;
class UpdateRoom;
class World;
class WorldLoad;
struct ActorTables;
struct Catalogues;
struct PanelRow;
struct QzEmotions;
struct QzInventory;
struct QzLetters;
struct QzShop;
struct QzSkills;
struct QzSystems;
struct QzWorldSnapshot;

struct PanelDocuments {
  std::shared_ptr<const QzInventory> inventory;
  std::shared_ptr<const QzSkills> skills;
  std::shared_ptr<const QzShop> shop;
  std::shared_ptr<const QzSystems> systems;
  std::shared_ptr<const QzLetters> letters;
  std::shared_ptr<const QzEmotions> emotions;
};

// The client's main component: what all features share, and the order in which they run.
// A feature lives in its subsystem's folder, with its own state and a reference to this.
class QzMorvGame : public Component {
  PanelDocuments documents;

 public:
  QzMorvGame();
  ~QzMorvGame() override;

  const std::unique_ptr<UiKit> ui;  // what every screen draws with: ui/ui.h
  std::string& language;            // "hu" or "en"
  const std::string& panel;         // that is open, by its Hungarian name; empty: none

  bool gameBootReady = false;  // start-up has finished; nothing of the game runs before
  Handle<Camera> view;         // shows the world
  Handle<DirectionalLight> worldSun;

  std::unique_ptr<QzMorvNativeAssets> assets;  // the content
  std::unique_ptr<ModelKit> models;            // what its figures are built with
  // The content's tables, filled once the game is ready.
  const std::unique_ptr<Catalogues> catalogues;
  const std::unique_ptr<ActorTables> actorTables;
  std::unique_ptr<QzEssentials272> essentials;

  // What the session tells.
  Handle<QzMorvSessionBridge> session;     // there once the game is ready
  std::shared_ptr<QzWorldSnapshot> state;  // the adopted one; none without a session
  double worldReceivedAt = 0;              // s; when it was adopted
  std::string_view Stage() const;          // of the session; "idle" without one
  bool offline = false;                    // in the fixed world without a server: nothing is sent or adopted

  // The panels' documents, read again and again while playing. None: not told yet.
  const std::shared_ptr<const QzInventory>& inventory = documents.inventory;
  const std::shared_ptr<const QzSkills>& skills = documents.skills;
  const std::shared_ptr<const QzShop>& shop = documents.shop;
  const std::shared_ptr<const QzSystems>& systems = documents.systems;
  const std::shared_ptr<const QzLetters>& letters = documents.letters;
  const std::shared_ptr<const QzEmotions>& emotions = documents.emotions;  // the same for the whole run
  // A part of the systems' document; an empty one when it wasn't told yet.
  template <class Part>
  const Part& Told(Part QzSystems::*part) const {
    static const Part nothing{};
    return systems ? systems.get()->*part : nothing;
  }
  // For whoever can't wait. They fail when there is none, or a damaged one; the former then stays.
  void ReadInventoryNow();
  void ReadSkillsNow();
  PanelDocuments& StandInDocuments() { return documents; }  // for what shows the game without a session

  Handle<QzMorvMap> map;  // of the present world; none: it isn't there yet
  Vec3 local{0};          // the player's place on it, m

  // The rooms of the house, each behind its door.
  const std::unique_ptr<Platform> platform;
  const std::unique_ptr<Entry> entry;
  const std::unique_ptr<World> world;
  const std::unique_ptr<Control> control;
  const std::unique_ptr<Actors> actors;
  const std::unique_ptr<Combat> combat;
  const std::unique_ptr<Audio> audio;
  const std::unique_ptr<Hud> hud;
  const std::unique_ptr<Inventory> items;
  const std::unique_ptr<Commerce> commerce;
  const std::unique_ptr<Social> social;
  const std::unique_ptr<Quests> quests;
  const std::unique_ptr<Development> development;
  const std::unique_ptr<Support> support;
  const std::vector<Room*> rooms;  // all of them, in the order in which they take turns

  std::unique_ptr<UpdateModule> updates;
  const std::unique_ptr<StartUp> startUp;
  const std::unique_ptr<BootDisplay> bootDisplay;
  const std::unique_ptr<UpdateProgress> updateProgress;
  const std::unique_ptr<UpdateRoom> updateRoom;
  const std::unique_ptr<UpdateCheck> updateCheck;
  const std::unique_ptr<ContentUpdate> contentUpdate;
  const std::unique_ptr<SystemsDesk> systemsDesk;
  const std::unique_ptr<WorldLoad> worldLoad;
  const std::unique_ptr<JourneyKeys> journeyKeys;

  bool Loading() const;     // a world
  bool InWorld() const;     // playing on a map that is ready, though it may still be covered
  bool WorldShows() const;  // and isn't

  void InitializeGame();  // once the content is ready; throws what keeps the game from running
  void HideWorldV139();
  void LeaveLoginSession();  // back to the sign-in
  void ResetWorldUI();       // forgets the world and all that belongs to it; `state` stays
  void ForgetWorld();        // only what the rooms know of it
  void LetGo();              // what fingers and keys hold doesn't count any more
  void ClearPresentedWorld() { ResetWorldUI(); }  // it comes back at once, with the present settings

  void Start() override;
  void Update() override;
  void LateUpdate() override;
  void OnGui() override;
  void OnPause(bool paused) override;
  void OnFocus(bool focused) override;
  void OnDisable() override;
  void OnDestroy() override;

 private:
  void SetUpInterface();
  std::vector<PanelRow> PanelTable();
  void SetUpCamera();
  void SetUpLight();
  void OpenContent();
  void ReadCatalogues();
  void ReadPreferences();

  void AdoptSnapshot();
  void TellStage(const QzWorldSnapshot* before);
  void ForgetWhatEnded();
  void EndSession();
  void ForgetPlayer(int64_t next);
  bool inSession = false;  // so that its end is noticed
  int64_t player = 0;      // who was played last; 0: nobody
  void PlayInWorld();
  void DrawWorldInterface();
  // A failure is logged and ends only the call of the room that it happens in.
  template <class AnyRoom>
  void Call(AnyRoom& room, void (AnyRoom::*step)());
  void Each(void (Room::*step)());
  void PollPanels();
  void ReadPanels();
  std::string skillsText;  // that `skills` was read from
  float panelTick = 0;     // s since the panels' documents were read
};
