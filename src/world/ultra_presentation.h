#pragma once
#include <memory>

class Graphics;
class Texture;

// The richest tier's own shaders, and the textures that only they use.
class QzUltraPresentationV130 {
 public:
  explicit QzUltraPresentationV130(Graphics& graphics) : graphics(graphics) {}
  ~QzUltraPresentationV130();

  bool Configure(int tier);  // true: they draw the world now

 private:
  bool MakePrograms();
  void MakeTextures();
  void TellShaders();

  Graphics& graphics;
  std::unique_ptr<Texture> cloudNoise, cloudVolume, detailTexture;  // only while they draw
  std::unique_ptr<Texture> inactiveVolume;
};
