#pragma once
#include <memory>
#include <string>

#include "engine/base/handle.h"
#include "engine/scene/component.h"

class BootDisplay;
class Camera;
class DirectionalLight;
class Platform;
class QzMorvNativeAssets;
class StartUp;
class UiKit;
class UpdateModule;
class UpdateProgress;
class UpdateRoom;

// The client's main component: what all features share, and the order in which they run.
// A feature lives in its subsystem's folder, with its own state and a reference to this.
class QzMorvGame : public Component {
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

  // The rooms of the house.
  const std::unique_ptr<Platform> platform;

  std::unique_ptr<UpdateModule> updates;
  const std::unique_ptr<StartUp> startUp;
  const std::unique_ptr<BootDisplay> bootDisplay;
  const std::unique_ptr<UpdateProgress> updateProgress;
  const std::unique_ptr<UpdateRoom> updateRoom;

  void InitializeGame();  // once the content is ready; throws what keeps the game from running
  void HideWorldV139();

  void Start() override;
  void Update() override;
  void OnGui() override;

 private:
  void SetUpCamera();
  void SetUpLight();
};
