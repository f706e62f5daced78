/*
 * Provides the content and the scene that the effect tests share. EffectMesh and EffectMeshSpec
 * make a mesh file and the settings to play it, and EffectScene stores it with a particle effect
 * and their texture before opening the content. Tests then let time pass with Seconds and look at
 * the result with Drawn.
 */
#pragma once
#include <string>

#include "assets/effect_records.h"
#include "companions/asset_library/effect_file.h"
#include "engine/device/image.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/scene/node.h"
#include "engine/scene/scene.h"
#include "tests/support/content.h"
#include "tools/content_maker/container_writer.h"
#include "tools/content_maker/tga.h"

inline const std::string particleFile = "skills/effects/items/puff.qzs",
                         meshFile = "skills/effects/items/flag.qzm",
                         effectPicture = "skills/effects/items/white.tga";

// An effect mesh with one triangle in each picture, a metre wide; the number of the picture is its height in
// m.
inline std::string EffectMesh(int frames, float visible = 1, const std::string& texture = effectPicture) {
  ContainerWriter writer;
  for (int value : {1, frames, 1}) writer.Int(static_cast<uint32_t>(value));
  writer.Name(texture);
  for (int frame = 0; frame < frames; ++frame) {
    writer.Float(visible);
    writer.Int(3);
    // Picture 0 has no height and lies flat; picture 3 is 3 m high.
    for (Vec3 corner : {Vec3(0, 0, 0), Vec3(1, 0, 0), Vec3(0, static_cast<float>(frame), 0)}) {
      writer.Position(corner);
      writer.Float(0);
      writer.Float(0);
    }
  }
  return writer.File("QZIMSH1");
}

inline QzItemFxMeshSpec EffectMeshSpec() {
  QzItemFxMeshSpec spec{.file = meshFile, .frameDelay = 0.1f};
  spec.elements.push_back({.src = 5, .dest = 6, .color = {1, 1, 1, 1}});
  return spec;
}

// A scene with a camera at the origin, which looks along z, and two effects in the content.
struct EffectScene : testing::Test {
  // The order of the members matters: scene refers into content, and place and camera are nodes
  // made in scene.
  Content content;
  Scene& scene = content.engine.scene;
  Node& place = scene.AddNode("place");
  Camera& camera = scene.AddNode("camera").Add<Camera>();

  EffectScene() {
    content.engine.graphics.mainCamera = camera;
    place.SetPosition({0, 0, 10});
    EffectLayer puff{
        .texture = effectPicture, .capacity = 8, .emits = 0.5f, .rate = 10, .life = {0.4f, 0.4f}};
    content.Write(particleFile, WriteEffect({.duration = 0.5f, .layers = {puff}}));
    content.Write(meshFile, EffectMesh(4));
    content.Write(effectPicture, WriteTga({1, 1, {Color32()}}));
    // The files are written first, so that they are there when the content is opened.
    content.Open();
  }
  void Seconds(double seconds) {
    // Time moves by whole frames, so the end may be passed by up to one frame. The clock has to
    // advance in Frame, or this would not end.
    for (double end = content.engine.clock.Now() + seconds; content.engine.clock.Now() < end;)
      content.engine.Frame();
  }
  // The view goes by the name of the camera's node. At least one frame must have run.
  const DrawItems& Drawn() { return content.engine.graphics.LastFrame().View("camera")->transparent; }
};
