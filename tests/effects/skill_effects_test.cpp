/*
 * Runs particle effects through their whole life: playing once, looping, resting out of sight, a
 * pause of the clock and refusal. Add puts an effect on a new node and keeps a handle to it, which
 * turns false once the node is gone; that is how the tests see an effect end. The budget is
 * reached through the class and not through an effect, so the tests also check that its counts
 * return to 0.
 */
#include "effects/skill_effects.h"

#include <gtest/gtest.h>

#include "engine/base/log.h"
#include "tests/effects/small_effects.h"

namespace {

struct SkillEffects : EffectScene {
  QzSkillFxEvent puff{};
  Handle<Node> node;

  SkillEffects() {
    puff.file = particleFile;
    puff.follow = true;
  }
  QzMorvSkillEffects& Add(const QzMorvSkillEffects::Options& options) {
    // The handle is set before Initialize can throw, so that a refused effect can still be
    // destroyed through it.
    node = scene.AddNode("effect");
    auto& effect = node->Add<QzMorvSkillEffects>(content.assets);
    effect.Initialize(options);
    return effect;
  }
  int Ambient() const { return QzMorvSkillEffects::Budget().Count(QzEffectClass::Ambient); }
};

}  // namespace

TEST_F(SkillEffects, PlayOnceAndGo) {
  auto& effect = Add({.descriptor = puff, .actorRoot = place});
  Seconds(0.2);
  EXPECT_GT(effect.VisibleVertices, 0);
  ASSERT_EQ(Drawn().size(), 1u);
  EXPECT_NEAR(Drawn()[0]->bounds.center.z, 10, 0.5);
  // Particles come for 0.5 s and live 0.4 s, so by 1.2 s the last one is long gone.
  Seconds(1);
  EXPECT_FALSE(node);
  EXPECT_EQ(content.OpenHandles(), 0);
  EXPECT_EQ(QzMorvSkillEffects::Budget().Count(QzEffectClass::Skill), 0);
}

TEST_F(SkillEffects, GoOnWhileTheirLayersLoop) {
  Add({.descriptor = puff, .actorRoot = place, .loopLayers = {{1}}, .ambient = true});
  EXPECT_EQ(Ambient(), 1);
  Seconds(3);
  place.SetPosition({2, 0, 10});
  // A second is longer than a particle's life of 0.4 s, so those born at the old position have
  // died and no longer pull the centre away from 2.
  Seconds(1);
  ASSERT_EQ(Drawn().size(), 1u);
  EXPECT_NEAR(Drawn()[0]->bounds.center.x, 2, 0.2);
  place.Destroy();
  Seconds(0.1);
  EXPECT_FALSE(node);
  EXPECT_EQ(Ambient(), 0);
}

TEST_F(SkillEffects, RestWhileNobodySeesThem) {
  auto& effect = Add({.descriptor = puff, .actorRoot = place, .loopLayers = {{1}}, .ambient = true});
  camera.GetNode().LookAt({0, 0, -1});
  Seconds(10);  // only once it looks alike at any time
  const float age = effect.SimulationAge;
  EXPECT_GT(age, 7);
  // Unseen, the effect still ages past 7 s and only then stands still: another second must not
  // change its age at all.
  Seconds(1);
  EXPECT_EQ(effect.SimulationAge, age);
  place.SetPosition({0, 0, -10});  // it comes into view with its owner
  Seconds(0.1);
  EXPECT_GT(Drawn().size(), 0u);
  // The camera still looks backwards, so this hides the effect again until the camera turns round.
  place.SetPosition({0, 0, 10});
  Seconds(1);
  camera.GetNode().LookAt({0, 0, 1});
  Seconds(0.1);
  EXPECT_GT(effect.SimulationAge, age);
}

TEST_F(SkillEffects, AfterAPauseOnlyLastingOnesGoOn) {
  Add({.descriptor = puff, .actorRoot = place});
  // The next Add overwrites node, so the first handle is copied.
  const Handle<Node> once = node;
  const auto& lasting = Add({.descriptor = puff, .actorRoot = place, .loopLayers = {{1}}});
  // One frame before the jump lets both effects begin; the 2 s then fall between two frames. The
  // lasting effect must not age by them, hence the limit of 0.9.
  content.engine.Frame();
  content.engine.clock.Advance(2);
  content.engine.Frame();
  EXPECT_FALSE(once);
  EXPECT_LT(lasting.SimulationAge, 0.9);
}

TEST_F(SkillEffects, RefuseWhatCannotBeShown) {
  QzSkillFxEvent missing = puff, boneless = puff;
  missing.file = "skills/effects/items/none.qzs";
  boneless.attach = true;
  boneless.follow = false;
  const std::string classes = "Hibás folyamatos effektosztály.", pool = "Invalid PC presentation pool";
  const std::string age = "Hibás eredeti effektidő vagy találati transzformáció.";
  // The particle file has one layer. A list of loop layers that is given but empty is refused,
  // whereas no list at all means playing once.
  const struct {
    QzMorvSkillEffects::Options options;
    std::string failure;
  } cases[] = {{{.descriptor = puff, .initialAge = 0.81f}, age},
               {{.descriptor = puff, .impact = true, .parentOverride = Mat4(1)}, age},
               {{.descriptor = puff, .loopLayers = {{1}}, .impact = true}, classes},
               {{.descriptor = puff, .buff = true}, classes},
               {{.descriptor = puff, .loopLayers = {{1}}, .ownBuff = true}, classes},
               {{.descriptor = puff, .ambient = true}, classes},
               {{.descriptor = puff, .loopLayers = {{1}}, .gather = true, .stone = true}, pool},
               {{.descriptor = puff, .stone = true}, pool},
               {{.descriptor = puff, .loopLayers = {std::vector<int>()}}, "Hibás folyamatos effekt."},
               {{.descriptor = puff, .loopLayers = {{2}}}, "Hibás effekthurok."},
               {{.descriptor = puff, .loopLayers = {{0}}}, "Az eredeti effekthurok nem indítható."},
               {{.descriptor = puff, .loopLayers = {{0, 1}}}, "Az eredeti effekthurok nem indítható."},
               {{.descriptor = missing}, missing.file + ": not in the content"},
               {{.descriptor = boneless}, "Az eredeti effektcsont vagy transzformáció hiányzik."}};
  for (const auto& [options, failure] : cases) {
    // The cases are const and leave out the owner, so each is copied and given one here.
    auto wanted = options;
    wanted.actorRoot = place;
    EXPECT_EQ(FailureOf([&] { Add(wanted); }), failure);
    node->Destroy();
    content.engine.Frame();
  }
  // Handles and budget places taken before a failure must have been given back.
  EXPECT_EQ(content.OpenHandles(), 0);
  for (QzEffectClass kind : {QzEffectClass::Skill, QzEffectClass::Persistent})
    EXPECT_EQ(QzMorvSkillEffects::Budget().Count(kind), 0);
}
