#pragma once
#include <memory>
#include <string_view>

#include "actors/item_try_on.h"
#include "commerce/stage_fingers.h"

class QzMorvGame;
class Texture;

// The player tries on what the mall offers. Nothing of it is theirs, and the server hears nothing.
class FittingRoom {
 public:
  enum class Leaves { No, ToOrder, Altogether };

  explicit FittingRoom(QzMorvGame& game);
  ~FittingRoom();

  bool Fits(int64_t item);             // true also while nobody knows yet
  Leaves DrawStudio258(int64_t item);  // the whole screen
  void Poll() { fingers.Poll(); }      // each frame: fingers there lead the camera
  // False: nobody is seen there.
  bool DrawBesideOrder(int64_t item, const Rect& area);
  void Enter();    // from the front again
  void Release();  // the figure goes

 private:
  void DrawStage(int64_t item);
  bool DrawControls();  // true: the player goes on to the order
  Texture& StudioBackdrop258();

  QzMorvGame& game;
  ItemTryOn tryOn;
  StageFingers fingers;
  Rect stage;
  std::unique_ptr<Texture> studioBackdrop258;
};
