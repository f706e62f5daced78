/*
 * Finishes each picture of the world on its way to the target. Configure picks the profile for a
 * tier and sets up the camera and the one material, `composite`, that the passes share. OnImage
 * then either copies the picture, changes its exposure only, or runs the whole chain: look and air
 * are set, bloom, occlusion and shafts are drawn into small buffers, and the last pass reads them
 * through `composite`. What was used is noted in `work`.
 */
#include "world/post_processing.h"

#include <algorithm>
#include <cmath>

#include "engine/engine.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/render/light.h"
#include "engine/scene/node.h"
#include "world/finish_shader.h"
#include "world/light_shafts.h"
#include "world/water_refraction.h"

namespace {

constexpr float darkest = -0.25f, brightest = 1.5f;
constexpr float mistThins = 1 / 24.f, mistBegins = 12;  // for each metre up; m from the eye
constexpr float leastTint = 0.01f;
constexpr Color usualTint{1, 0.91f, 0.72f};

// A buffer's size: as much of the picture's as `most` and the share allow.
IVec2 Bounded(const RenderTexture& picture, float share, Vec2 most) {
  // One scale serves both sides, so the picture's shape stays. For 2560x1440 with a share of 0.5
  // and at most 960x540, the scale is min(0.5, 0.375, 0.375) = 0.375, which gives 960x540. A tiny
  // picture still gets one pixel each way.
  const Vec2 size(picture.Width(), picture.Height());
  const float scale = std::min({share, most.x / size.x, most.y / size.y});
  return glm::max(IVec2(size * scale), IVec2(1));
}

}  // namespace

float QzPlayabilityPolicy::Exposure(float brightness) {
  // Each whole step doubles the light: 0 gives 1, the usual 0.4 about 1.32, and the limits about
  // 0.84 and 2.83. NaN would pass through a clamp, so it is caught before.
  return std::exp2(std::isfinite(brightness) ? std::clamp(brightness, darkest, brightest) : usualBrightness);
}

// Temporary targets for one picture, which go back at its end.
class QzMorvGraphics::Buffers {
 public:
  explicit Buffers(QzMorvGraphics& owner) : owner(owner), graphics(owner.GetEngine().graphics) {}
  // A copy would give the same targets back twice.
  Buffers(const Buffers&) = delete;
  Buffers& operator=(const Buffers&) = delete;
  ~Buffers() {
    for (RenderTexture* buffer : taken) graphics.GiveBack(*buffer);
  }

  RenderTexture& Take(IVec2 size, const TargetOptions& options) {
    taken.push_back(&graphics.TakeTemporary(size.x, size.y, options));
    ++owner.work.buffers;
    return *taken.back();
  }
  // Every pass reads its settings from `composite`, so they must be set before the call.
  void Draw(RenderTexture& from, RenderTexture* to, FinishPass::Number pass) {
    graphics.Copy(from, to, owner.composite.get(), pass);
  }

 private:
  QzMorvGraphics& owner;
  Graphics& graphics;
  std::vector<RenderTexture*> taken;
};

const QzGraphicsProfile& QzMorvGraphics::Configure(int tier) {
  Graphics& graphics = GetEngine().graphics;
  if (!graphics.shaders.Find(finishShader)) AddFinishShader(graphics.shaders);
  const Handle<Shader> shader = graphics.shaders.Find(finishShader);
  // Without support there is no `composite`, and Effects() shows a dash.
  if (shader->supported && !composite) composite = std::make_unique<Material>(shader);
  if (!ultra) ultra.emplace(graphics);
  const bool isUltra = ultra->Configure(QzGraphicsPreset::Normalize(tier));
  const GraphicsFacts& facts = graphics.facts;
  profile = QzGraphicsProfile::Resolve(tier, {.imageEffects = shader->supported,
                                              .depthTextures = facts.depthTextures,
                                              .halfFloatTargets = facts.halfFloatTargets,
                                              .largestTexture = facts.largestTexture});
  // The camera must be on this very node; it isn't checked.
  Camera& camera = *GetNode().Find<Camera>();
  camera.allowsHdr = profile.Hdr;
  camera.allowsSamples = profile.Samples > 0 && !facts.dearSamples;
  camera.wantsDepth = profile.Occlusion;
  // Both are needed: the ultra presentation must be on, and occlusion is what makes the camera
  // keep its depth.
  const bool readsDepth = isUltra && profile.Occlusion;
  graphics.globals.Set("_QzDepthReadyV130", readsDepth);
  GetNode().FindOrAdd<QzUltraRefractionV142>().Configure(readsDepth);
  // Frames measured with the old settings would spoil the figures of the new ones.
  statistics.Clear();
  return profile;
}

void QzMorvGraphics::Update() {
  const Clock& clock = GetEngine().clock;
  statistics.Add(clock.Delta(), clock.Now());
}

void QzMorvGraphics::OnImage(RenderTexture& source, RenderTexture* target) {
  // Emptied before any return, so a picture that takes no buffers doesn't report those of the one
  // before.
  work = {};
  if (!WorldActive || !profile.ColorGrading) return Present(source, target);
  // Set ahead of both ways below, as each of them draws with `composite`. A profile with
  // ColorGrading therefore needs the material to exist.
  composite->properties.Set("_Exposure", QzPlayabilityPolicy::Exposure(Readability));
  if (profile.Tier < 0) return Present(source, target, composite.get(), FinishPass::ExposureOnly);

  const Camera& camera = *GetNode().Find<Camera>();
  // It lives until after Present, because the last pass still reads the small targets. They go
  // back when this method ends.
  Buffers buffers(*this);
  SetLook();
  SetAir(camera);
  AddBloom(source, buffers);
  AddOcclusion(source, buffers);
  AddShafts(source, camera, buffers);
  Present(source, target, composite.get(), FinishPass::Finish);
}

// The listener is called after the copy and gets the untouched source with the pass, so it can
// draw the same finish again. A null `finish` means a plain copy.
void QzMorvGraphics::Present(RenderTexture& source, RenderTexture* target, Material* finish, int pass) {
  GetEngine().graphics.Copy(source, target, finish, pass);
  if (Presented) Presented(source, finish, pass);
}

void QzMorvGraphics::SetLook() {
  // Look is the index into both tables, so it must be 0, 1 or 2. A profile saturation of 0 counts
  // as 1: the vivid look then gives 1.26 * 1 = 1.26.
  constexpr float contrast[] = {0, 0.1f, 0.035f}, saturation[] = {1, 0.8f, 1.26f};
  const float glow = profile.Tier == 3 ? 0.48f : profile.Tier == 2 ? 0.24f : 0;
  PropertySet& values = composite->properties;
  values.Set("_Finish", Vec4(profile.Contrast + contrast[Look],
                             saturation[Look] * (profile.Saturation > 0 ? profile.Saturation : 1), glow,
                             profile.Tier == 3 ? 0.2f : 0.12f));
  values.Set("_Look", Look);
  values.Set("_UseFxaa", profile.Fxaa);
}

// The mist near the ground and the small shadows, which only the richest tier shows.
void QzMorvGraphics::SetAir(const Camera& camera) {
  if (profile.Tier < 3) return;
  const Graphics& graphics = GetEngine().graphics;
  const float day = graphics.globals.Float("_QzDay"), cloud = graphics.globals.Float("_QzCloud");
  const Mat4 view = camera.View();
  // Without a sun all four stay 0. Otherwise xyz points towards the sun, against the way its light
  // goes, in the camera's space, and w is its strength, at most 1.
  Vec4 light(0);
  if (graphics.sun)
    light = {Normalized(TransformDirection(view, -graphics.sun->GetNode().Forward())),
             std::clamp(graphics.sun->intensity, 0.f, 1.f)};
  PropertySet& values = composite->properties;
  values.Set("_ContactLightV137", light);
  values.Set("_ViewToWorldV142", glm::inverse(view));
  values.Set("_HeightFogV142", Vec4(QzUltraRealismPolicyV142::Density(WorldMapName, day, cloud) *
                                        QzUltraShaftPolicyV173::ClearAirScale(day, cloud),
                                    FocusHeight, mistThins, mistBegins));
}

void QzMorvGraphics::AddBloom(RenderTexture& source, Buffers& buffers) {
  PropertySet& values = composite->properties;
  // Set even when bloom is off, so that no texture of an earlier picture stays in use.
  values.Set("_BloomTex", Handle<Texture>(GetEngine().graphics.Black()));
  if (!profile.Bloom) return;
  const IVec2 size = Bounded(source, 1, {640, 360});
  RenderTexture& glow = buffers.Take(size, {.halfFloat = profile.Hdr});
  RenderTexture& blurred = buffers.Take(size, {.halfFloat = profile.Hdr});
  buffers.Draw(source, &glow, FinishPass::BloomStart);
  // The blur runs along x, then along y, stepping one pixel of the buffer. A 1920x1080 picture has
  // a 640x360 buffer, so the steps are 1/640 and 1/360. Two buffers take turns, since a pass can't
  // read the one it draws to; the result ends in `glow`.
  values.Set("_BlurDirection", Vec4(1 / static_cast<float>(size.x), 0, 0, 0));
  buffers.Draw(glow, &blurred, FinishPass::Blur);
  values.Set("_BlurDirection", Vec4(0, 1 / static_cast<float>(size.y), 0, 0));
  buffers.Draw(blurred, &glow, FinishPass::Blur);
  values.Set("_BloomTex", Handle<Texture>(glow));
}

void QzMorvGraphics::AddOcclusion(RenderTexture& source, Buffers& buffers) {
  PropertySet& values = composite->properties;
  // Set before the return: `_AoTex` isn't cleared, so this switch tells the last pass whether to
  // use it.
  values.Set("_UseAo", profile.Occlusion);
  if (!profile.Occlusion) return;
  work.occlusion = Bounded(source, 0.5f, {960, 540});
  RenderTexture& open = buffers.Take(work.occlusion, {.space = ColorSpace::Linear});
  buffers.Draw(source, &open, FinishPass::Occlusion);
  values.Set("_AoTex", Handle<Texture>(open));
}

void QzMorvGraphics::AddShafts(RenderTexture& source, const Camera& camera, Buffers& buffers) {
  const PropertySet& globals = GetEngine().graphics.globals;
  const Vec3 sun(globals.Vector("_QzSun"));
  // A point in the sun's direction, at nine tenths of the camera's range, so that it lies before
  // the far plane. It lands in viewport units, where 0 to 1 is the picture.
  const Vec3 onScreen = camera.WorldToViewport(camera.GetNode().Position() + sun * camera.farthest * 0.9f);
  const auto shafts =
      QzUltraShaftPolicyV173::Resolve(profile.Tier, profile.Occlusion, WorldMapName,
                                      {.day = globals.Float("_QzDay"),
                                       .cloud = globals.Float("_QzCloud"),
                                       .sun = sun,
                                       .solarVisibility = globals.Float("_QzSolarVisibility")},
                                      onScreen);
  PropertySet& values = composite->properties;
  values.Set("_UseShafts", shafts.active);
  if (!shafts.active) return;
  work.shafts = Bounded(source, 0.25f, {320, 180});
  work.radialShafts = shafts.radial;
  work.shaftStrength = shafts.strength;

  // Radial shafts start at the sun, which may be outside the picture, but at most two picture
  // sizes beyond an edge: 5 becomes 3. The others use the middle.
  const Vec2 from = shafts.radial ? glm::clamp(Vec2(onScreen), Vec2(-2), Vec2(3)) : Vec2(0.5f);
  Vec4 tint = globals.Vector("_QzSunTint");
  // A tint whose brightest channel is below 0.01 would leave the shafts black.
  if (std::max({tint.x, tint.y, tint.z}) < leastTint) tint = {usualTint.r, usualTint.g, usualTint.b, 1};
  values.Set("_ShaftSun", Vec4(from, shafts.strength * (Look == 1 ? 1.05f : 0.92f), 0));
  values.Set("_ShaftControlV173",
             Vec4(shafts.radial, 0.85f,
                  static_cast<float>(source.Width()) / static_cast<float>(source.Height()), 48));
  values.Set("_ShaftViewV173", Vec4(TransformDirection(camera.View(), Normalized(sun)), 0));
  values.Set("_ShaftTint", tint);
  RenderTexture& shining = buffers.Take(work.shafts, {.space = ColorSpace::Linear});
  RenderTexture& spread = buffers.Take(work.shafts, {.space = ColorSpace::Linear});
  buffers.Draw(source, &shining, FinishPass::ShaftStart);
  buffers.Draw(shining, &spread, FinishPass::ShaftBlur);
  // The second blur brings the result back into `shining`, the one handed on.
  buffers.Draw(spread, &shining, FinishPass::ShaftBlur);
  values.Set("_ShaftTex", Handle<Texture>(shining));
}
