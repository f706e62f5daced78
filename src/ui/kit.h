#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/errors.h"
#include "ui/above_keyboard.h"
#include "ui/browse_tap.h"
#include "ui/canvas_state.h"
#include "ui/character_art.h"
#include "ui/clarity.h"
#include "ui/color_design.h"
#include "ui/display_language.h"
#include "ui/notice_feed.h"
#include "ui/overlays.h"
#include "ui/panel_gesture.h"
#include "ui/panels.h"
#include "ui/pictures.h"
#include "ui/taskbar_art.h"
#include "ui/theme.h"
#include "ui/window_skin.h"

class Component;
class Engine;

// What the kit asks of the game. `QzMorvGame::SetUpInterface` alone answers, by asking the doors; what stands
// here is right for a game without the feature.
struct KitQuestions {
  template <class... Given>
  using YesNo = std::function<bool(Given...)>;

  YesNo<> Loading = [] { return false; };         // a world
  YesNo<> Fighting = [] { return false; };        // the player strikes or is struck
  YesNo<> MouseInWorld = [] { return false; };    // it steers or strikes, and presses nothing
  YesNo<> HoldsThePlayer = [] { return false; };  // something that isn't an overlay takes all input
  std::function<std::string()> SessionContext = [] { return std::string(); };  // its stage and world
  std::function<void(std::string_view)> PanelControlsChanged = [](std::string_view) {};  // to that panel

  std::function<Rect(const Rect&)> MessageBox = [](const Rect& usual) { return usual; };  // over the HUD
  std::function<Rect()> SurfaceTouch249;  // where touches reach the game, in pixels; none: the safe area
  YesNo<> KeyboardCovers = [] { return false; };  // one that the engine doesn't know of

  // A picture of the content for the interface, or a part of it in pixels from the top left. What can't
  // be read is none, or a failure.
  std::function<Texture*(const std::string&, const Rect&)> ContentPicture =
      [](const std::string&, const Rect&) { return nullptr; };
  std::function<std::string(const std::string&)> ContentText = [](const std::string& path) -> std::string {
    throw InputOutputError(path);
  };
  std::function<void(const Rect&)> AutoPickupSystemButton = [](const Rect&) {};         // draws it there
  std::function<Texture*(int64_t)> Icon = [](int64_t) { return nullptr; };              // of an item
  std::function<void(std::string_view)> PlaySystemSoundV158 = [](std::string_view) {};  // a content path
};

constexpr double glanceTime = 0.2;   // s that a button has to be seen for; quick people lose no tap by it
constexpr double readingTime = 0.8;  // s; a tap that comes sooner is still meant for what was there before

// Taps at one place, without a rest between them: what appears under them is meant by none of them. Two
// thumbs may take turns.
class TapRun {
 public:
  void Tap(Vec2 point, bool lifted, double now);
  // Whether that of the last tap began before that moment, and may still go on.
  bool Outlasts(double moment, double now) const;

 private:
  struct Run {
    double began = -1, last = -1;  // s
    Vec2 place{0};                 // of the last tap, in canvas units
  };
  Run run, other;  // of the last tap, and of the other thumb
};

// What the drawing kit remembers between passes. The game has one, and the free functions work on it.
class UiKit {
 public:
  explicit UiKit(const Component& game);
  ~UiKit();
  UiKit(const UiKit&) = delete;
  UiKit& operator=(const UiKit&) = delete;
  static UiKit& Now();

  Engine& GetEngine() const;
  double Clock() const;
  int Frame() const;

  void Poll();       // each frame
  void BeginPass();  // first in each interface pass

  std::string language = "hu";  // or "en"
  DisplayLanguageState displayLanguage;
  KitQuestions questions;
  ColorDesignState colors;
  MobileTheme theme;
  KitPictures pictures;
  ClarityState clarity;
  WindowSkinState windowSkin;
  TaskbarArtState taskbarArt;
  CharacterArtState characterArt;
  CanvasState canvas;
  KeyboardPlace keyboard;
  PanelRouter panels;
  Overlays overlays;
  std::string messageText;  // the last one to the player
  QzNoticeFeed notices;
  int uiClickFrameV158 = -1;  // in which the click was last heard
  double handsUsed = -1;      // s; when a finger or a button of the mouse was down last
  TapRun taps;
  std::string pressContext;  // what was on the screen at the last pass

  QzPanelGesturePolicy panelGesture;
  std::string panelGestureOwner;         // the context that it belongs to
  bool panelGestureWaitRelease = false;  // nothing new until every finger is up
  std::optional<SwipeSurface> swiped;    // what the captured finger moves
  QzBrowseTap245 browseTap245;

 private:
  const Component& game;
};
