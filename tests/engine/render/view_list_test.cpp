/*
 * Builds small scenes of cubes, draws them and compares the camera's view list with what should be
 * in it: which items, in what order, and with which lights, material, index range and mirror flag.
 * The cubes of a test stand at different x coordinates, so the lists of numbers given to Places
 * name the cubes in drawing order. Changes to cubes, materials and shaders are made before Draw,
 * which then makes the list for the scene as it stands.
 */
#include "tests/engine/render/small_scene.h"

TEST(ViewList, HoldsWhatTheCameraCanSee) {
  SmallScene s;
  // A camera's layers are a mask with one bit for each layer. Bits 0 and 5 are set, so the cube in
  // layer 6 is passed over although it stands in full sight.
  s.camera.layers = 1u << 0 | 1u << 5;
  s.AddCube({1, 0, 10}, s.solid);
  s.AddCube({2, 0, 10}, s.solid).GetNode().SetLayer(5);
  s.AddCube({3, 0, 10}, s.solid).GetNode().SetLayer(6);
  s.AddCube({4, 0, -10}, s.solid);     // behind
  s.AddCube({5, 0, 1002}, s.solid);    // too far
  s.AddCube({11.9f, 0, 10}, s.solid);  // half inside
  s.AddCube({12.7f, 0, 10}, s.solid);  // just outside
  s.AddCube({6, 0, 10}, s.solid).SetEnabled(false);
  s.AddCube({7, 0, 10}, s.solid).GetNode().SetActive(false);
  s.AddCube({8, 0, 10}, s.solid).GetNode().Destroy();
  // A destroyed node lasts until the end of its frame, so a frame goes by before the list is
  // looked at.
  s.engine.Frame();
  EXPECT_EQ(Places(s.Draw().opaque), (std::vector<float>{1, 2, 11.9f}));
}

TEST(ViewList, LeavesOutWhatCannotBeDrawn) {
  SmallScene s;
  {
    // The material dies at the end of this block while its cube lives on, so the list meets a
    // renderer whose material is gone.
    Material gone(s.solid.GetShader());
    s.AddCube({1, 0, 10}, gone);
  }
  s.AddCube({2, 0, 10}, s.solid).mesh = nullptr;
  s.AddCube({3, 0, 10}, s.glass);
  // Switched off after the cube was added: support is judged when the list is made, not when a
  // material is assigned.
  s.glass.GetShader()->supported = false;
  const ViewList& view = s.Draw();
  EXPECT_TRUE(view.opaque.empty());
  EXPECT_TRUE(view.transparent.empty());
}

TEST(ViewList, KeepsMaterialsTogetherAndBeginsWithTheNearest) {
  SmallScene s;
  Material other(s.solid.GetShader()), early(s.solid.GetShader());
  early.queue = geometryQueue - 100;
  s.AddCube({1, 0, 30}, s.solid);
  s.AddCube({2, 0, 20}, other);
  s.AddCube({3, 0, 10}, s.solid);
  s.AddCube({4, 0, 40}, other);
  s.AddCube({5, 0, 50}, early);
  s.AddCube({6, 0, 5}, s.solid).sortingOrder = 1;
  // The queue counts first, then sortingOrder, then the material, then the distance. So 5 leads
  // from 50 away thanks to its lower queue, and 6 comes last from 5 away because of its order.
  // Between them the solid cubes go before the others, as their nearest is 10 away and not 20, and
  // within each material the nearer one is first.
  EXPECT_EQ(Places(s.Draw().opaque), (std::vector<float>{5, 3, 1, 2, 4, 6}));
}

TEST(ViewList, DrawsTransparentThingsFromBackToFront) {
  SmallScene s;
  Material late(s.glass.GetShader());
  late.queue = transparentQueue + 1;
  s.AddCube({1, 0, 10}, s.glass);
  s.AddCube({2, 0, 30}, s.glass);
  s.AddCube({3, 0, 20}, s.glass);
  s.AddCube({4, 0, 40}, late);
  s.AddCube({5, 0, 50}, s.glass).sortingOrder = 1;
  // By distance alone 5 would begin, but its sortingOrder puts it behind 2, 3 and 1, which stand
  // 30, 20 and 10 away. 4 still comes after it: a later queue outweighs a higher order.
  EXPECT_EQ(Places(s.Draw().transparent), (std::vector<float>{2, 3, 1, 5, 4}));
}

TEST(ViewList, LightsReachTheirLayersOnly) {
  SmallScene s;
  constexpr uint32_t world = 1u << 0, studio = 1u << 21;
  s.AddLight({0, -1, 0}, world).intensity = 2;
  s.AddLight({1, 0, 0}, studio);
  s.AddLight({0, 0, 1}, 1u << 22);
  s.AddCube({1, 0, 10}, s.solid);
  s.AddCube({2, 0, 20}, s.solid).GetNode().SetLayer(21);
  s.camera.layers = world | studio;

  const ViewList& view = s.Draw();
  ASSERT_EQ(view.lights.size(), 2u);  // nobody whom the third would light is in sight
  // The list keeps the direction towards the light, the reverse of the one given to AddLight.
  EXPECT_LT(glm::distance(view.lights[0].direction, {0, 1, 0}), 1e-5);
  ASSERT_EQ(Places(view.opaque), (std::vector<float>{1, 2}));
  // Bit i of an item's mask stands for view.lights[i]. The cube in layer 0 gets the first light,
  // the one in layer 21 the second.
  EXPECT_EQ(view.opaque[0]->lights, 0b01u);
  EXPECT_EQ(view.opaque[1]->lights, 0b10u);
}

TEST(ViewList, GivesEachPartItsMaterial) {
  SmallScene s;
  Material second(s.solid.GetShader());
  // Four parts share two materials. A part beyond the last material takes the last one, so the
  // part that begins at index 12 is drawn with `second`.
  s.cube->parts = {{0, 6}, {6, 6}, {12, 0}, {12, 24}};
  s.AddCube({1, 0, 10}, s.solid).materials = {s.solid, second};
  const ViewList& view = s.Draw();
  ASSERT_EQ(view.opaque.size(), 3u);  // the empty part is left out
  EXPECT_EQ(view.opaque[0]->material, &s.solid);
  EXPECT_EQ(view.opaque[1]->material, &second);
  EXPECT_EQ(view.opaque[2]->material, &second);
  EXPECT_EQ(view.opaque[2]->range.first, 12);
}

TEST(ViewList, LeavesOutThePiecesOfALargeMeshThatCannotBeSeen) {
  SmallScene s;
  Mesh row("a row of triangles");
  for (const float x : {0, 1, 2, 100, 3}) {
    const auto corner = static_cast<uint32_t>(row.positions.size());
    row.positions.insert(row.positions.end(), {{x, 0, 0}, {x, 1, 0}, {x + 1, 0, 0}});
    row.indices.insert(row.indices.end(), {corner, corner + 1, corner + 2});
    // Every triangle brings three positions and three indices, so `corner` is also the index at
    // which its piece begins.
    row.AddPiece(corner);
  }
  row.parts = {{0, 3}, {3, 12}};
  row.RecalculateBounds();
  s.AddCube({0, 0, 10}, s.solid).mesh = row;
  std::vector<std::pair<int, int>> drawn;
  for (const DrawItem* item : s.Draw().opaque) drawn.push_back({item->range.first, item->range.count});
  // The second part holds the triangles at 1, 2, 100 and 3. The one at 100 is out of sight and its
  // indices 9 to 11 drop out, which splits the part into {3, 6} and {12, 3}. Visible neighbours
  // are joined into one range, but not across the border of a part: {0, 3} stays by itself.
  EXPECT_EQ(drawn, (std::vector<std::pair<int, int>>{{0, 3}, {3, 6}, {12, 3}}));
}

// Shows the world the other way round, as in a mirror.
struct MirroredView : Component {
  void BeforeCull(Camera& camera) override {
    // Taken away first, so that View() gives the camera's own matrix. Otherwise last frame's
    // mirrored one would be mirrored again and so turned back.
    camera.viewOverride.reset();
    camera.viewOverride = Transform(Vec3(0), noRotation, {-1, 1, 1}) * camera.View();
  }
  // Mirroring reverses the winding of every triangle. The flag belongs to the graphics and not to
  // this camera, so AfterRender has to take it back.
  void BeforeRender(Camera&) override { GetEngine().graphics.invertFaces = true; }
  void AfterRender(Camera&) override { GetEngine().graphics.invertFaces = false; }
};

TEST(ViewList, TellsWhatIsMirrored) {
  SmallScene s;
  Node& parent = s.AddCube({1, 0, 10}, s.solid).GetNode();
  parent.SetLocalScale({-1, 1, 1});
  MeshRenderer& child = s.AddCube({2, 0, 20}, s.solid);
  // The child keeps its local numbers and so comes under the parent's negative scale, although its
  // own scale is positive.
  child.GetNode().SetParent(&parent, false);
  s.AddCube({3, 0, 30}, s.solid);
  s.camera.GetNode().Add<MirroredView>();

  const ViewList& view = s.Draw();
  EXPECT_TRUE(view.facesInverted);
  EXPECT_FALSE(s.graphics.invertFaces);
  ASSERT_EQ(view.opaque.size(), 3u);
  // An item's flag speaks of its node alone. The mirroring of the whole view is kept in
  // facesInverted, so the third cube remains unmirrored.
  EXPECT_TRUE(view.opaque[0]->mirrored);
  EXPECT_TRUE(view.opaque[1]->mirrored);
  EXPECT_FALSE(view.opaque[2]->mirrored);
  EXPECT_LT(s.camera.WorldToScreen({3, 0, 30}).x, 100);
}

TEST(ViewList, TakesMeshesWithoutSceneObjects) {
  SmallScene s;
  Camera& other = s.scene.AddNode("other").Add<Camera>();
  other.layers = 1u << 21;
  const auto at = [](float x) { return Transform({x, 0, 10}, noRotation, Vec3(1)); };
  s.graphics.DrawMesh(*s.cube, at(1), s.solid, 0);
  s.graphics.DrawMesh(*s.cube, at(2), s.solid, 21);
  // Given a camera, the mesh is for that one alone: `other` sees layer 21 too, but doesn't get
  // this mesh.
  s.graphics.DrawMesh(*s.cube, at(3), s.solid, 21, &s.camera);
  EXPECT_EQ(Places(s.Draw("eye").opaque), (std::vector<float>{1, 2, 3}));
  EXPECT_EQ(Places(s.graphics.LastFrame().View("other")->opaque), (std::vector<float>{2}));
  EXPECT_TRUE(s.Draw().opaque.empty());  // they are asked for anew in each frame
}
