#include "tests/engine/render/small_scene.h"


TEST(ViewList, HoldsWhatTheCameraCanSee) {
  SmallScene s;
  s.camera.layers = 1u << 0 | 1u << 5;
  s.AddCube("seen", {1, 0, 10}, s.solid);
  s.AddCube("on a layer of its own", {2, 0, 10}, s.solid).GetNode().SetLayer(5);
  s.AddCube("on a layer that is left out", {3, 0, 10}, s.solid).GetNode().SetLayer(6);
  s.AddCube("behind", {4, 0, -10}, s.solid);
  s.AddCube("beside", {40, 0, 10}, s.solid);
  s.AddCube("too far", {5, 0, 1002}, s.solid);
  s.AddCube("half inside", {11.9f, 0, 10}, s.solid);
  s.AddCube("switched off", {6, 0, 10}, s.solid).SetEnabled(false);
  s.AddCube("below an inactive node", {7, 0, 10}, s.solid).GetNode().SetActive(false);
  EXPECT_EQ(Places(s.Draw().opaque), (std::vector<float>{1, 2, 11.9f}));
}
