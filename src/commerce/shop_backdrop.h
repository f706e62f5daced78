#pragma once
#include <cstdint>
#include <memory>
#include <optional>

#include "engine/base/math.h"

class Material;
class QzMorvGame;
class RenderTexture;

// What is behind the open mall: the world as it was when the mall opened, blurred. It is taken once; then the
// world needn't be drawn until the mall closes.
class QzShopBackdrop288 {
 public:
  explicit QzShopBackdrop288(QzMorvGame& game);
  ~QzShopBackdrop288();

  void Observe(bool open);  // each frame, before the world is drawn
  bool CoversWorld() const { return view && (image || failed); }
  void Draw() const;  // over the whole screen; without a picture it is plain

  static IVec2 Size(IVec2 screen);  // of the picture, in pixels

 private:
  struct View {
    IVec2 screen;
    int64_t epoch, player;
    bool operator==(const View&) const = default;
  };

  void Close();
  void Capture(RenderTexture& world, Material* finish, int pass);
  void Blur(float reach);

  QzMorvGame& game;
  std::optional<View> view;  // that the mall opened on; none: it is closed
  double requestedAt = 0;    // s
  bool failed = false;       // there will be no picture
  std::unique_ptr<RenderTexture> image;
};
