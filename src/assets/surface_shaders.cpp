/*
 * Assembles the shader texts for models, vegetation, ground and water and registers the four
 * shaders in the library. Shared pieces are put in front of the fragment texts that call them: the
 * relief function before models and ground, the ULTRA helpers before all but water. Models and
 * vegetation go through Add, which gives both the same set-up with cut-out holes, while ground and
 * water have functions of their own because they are blended. The colour passes work out the light
 * first and bring in the fog last.
 */
#include "assets/surface_shaders.h"

#include <string>

#include "assets/ultra_surfaces.h"
#include "engine/render/shader.h"
#include "engine/render/shader_stages.h"

namespace {

// The default for models and vegetation. A texel of exactly 0.5 stays, since the shaders discard
// only what lies below.
constexpr float usualCutoff = 0.5f;

// Fine relief from how light a picture is, where light is drawn in detail.
constexpr char relief[] = R"(
uniform float _QzLightingDetail;
vec3 Rough(vec3 normal, vec3 position, vec3 picture, float deep) {  // m
  if (_QzLightingDetail == 0.0) return normal;
  float height = dot(picture, vec3(0.3, 0.6, 0.1)) * deep * _QzLightingDetail;
  vec3 across = dFdx(position), up = dFdy(position);
  vec3 alongUp = cross(up, normal), alongAcross = cross(normal, across);
  float area = dot(across, alongUp);
  vec3 slope = sign(area) * (dFdx(height) * alongUp + dFdy(height) * alongAcross);
  return normalize(abs(area) * normal - clamp(slope, -1.2 * abs(area), 1.2 * abs(area)));
}
)";

// The models' triangles are wound either way, so what counts is the side that the normals are on.
const std::string surfaceFragment = std::string(relief) + ultraSurfaces + R"(
uniform sampler2D _MainTex;
uniform float _AlphaClip;
uniform float _AlphaCutoff;
uniform float _WorldSurface;
uniform float _QzWetness;
in vec3 position;
in vec3 normal;
in vec2 uv;
vec3 SeenNormal() {
  vec3 side = cross(dFdx(position), dFdy(position));
  side *= sign(dot(side, eye - position));
  return normalize(dot(normal, side) < 0.0 ? -normal : normal);
}
void main() {
  vec4 surface = texture(_MainTex, uv);
  if (_AlphaClip > 0.5 && surface.a < _AlphaCutoff) discard;
  vec3 normal = SeenNormal(), lit = surface.rgb;
  if (_WorldSurface > 0.5) {  // what belongs to the map is rough, and rain makes it dark and shining
    normal = Rough(normal, position, surface.rgb, 0.05);
#ifdef ULTRA
    normal = GrainedWall(lit, normal, position);
#endif
    float wet = _QzWetness * (0.4 + 0.6 * max(normal.y, 0.0));
    vec3 halfway = normalize(normalize(eye - position) + lightDirections[0].xyz);
    lit = lit * (1.0 - 0.3 * wet) * LightOn(position, normal) +
          0.25 * wet * pow(max(dot(normal, halfway), 0.0), 60.0) * DirectLight(0, normal);
  } else {
    lit *= LightOn(position, normal);
  }
#ifdef ULTRA
  lit = UnderClouds(lit, position);
#endif
  outColor = vec4(WithFog(lit, position), 1);
}
)";

// A little thicker, or legs would throw no shadow: its picture is coarse.
constexpr char surfaceCaster[] = R"(
out vec2 uv;
void main() {
  uv = vertexUv;
  gl_Position = ToClip(WorldPosition() + 0.045 * WorldNormal());
}
)";

// There is no colour to write: all that matters is which texels are discarded. The test has to
// match the one in surfaceFragment, or a fence would throw the shadow of a solid board. Without
// `_AlphaClip` the model casts its whole shape, whatever its picture's alpha says.
constexpr char surfaceShadow[] = R"(
uniform sampler2D _MainTex;
uniform float _AlphaClip;
uniform float _AlphaCutoff;
in vec2 uv;
void main() {
  if (_AlphaClip > 0.5 && texture(_MainTex, uv).a < _AlphaCutoff) discard;
}
)";

// A leaf's corners are spread here: the tangent's xy is turned from view space into the world by
// the transposed rotation, which is its inverse as long as the view doesn't scale, and stretched
// by the length of place[1].xyz. The gust is taken after that, from the final position, so places
// apart sway out of step. With `_Leaf` 1 a vertex moves by at most 0.035 m in x and 0.021 m in z;
// with 0 it stands still.
constexpr char vegetationVertex[] = R"(
uniform float _Leaf;
out vec3 position;
out vec3 normal;
out vec2 uv;
out vec4 color;
void main() {
  position = WorldPosition();
  normal = WorldNormal();
  uv = vertexUv;
  color = vertexColor;
  if (vertexTangent.w > 0.5) {
    mat3 toWorld = transpose(mat3(worldToView));
    position += toWorld * vec3(vertexTangent.xy, 0) * length(place[1].xyz);
  }
  float gust = sin(time * 1.4 + dot(position, vec3(0.35, 0.2, 0.5)));
  position.xz += _Leaf * 0.035 * gust * vec2(1, 0.6);  // m
  gl_Position = ToClip(position);
}
)";

// Leaves between the camera and what it looks at fade, pixel by pixel, since they are drawn solid.
const std::string vegetationFragment = std::string(ultraSurfaces) + R"(
uniform sampler2D _MainTex;
uniform float _AlphaCutoff;
uniform vec4 _QzFoliageEye147;
uniform vec4 _QzFoliageFocus147;
in vec3 position;
in vec3 normal;
in vec2 uv;
in vec4 color;
float Opacity() {
  vec3 way = _QzFoliageFocus147.xyz - _QzFoliageEye147.xyz, from = position - _QzFoliageEye147.xyz;
  float sight = length(way), along = dot(from, way) / sight;
  float away = distance(from, way * (along / sight));
  return 1.0 - smoothstep(0.0, 0.15, along) * (1.0 - smoothstep(0.75, 1.25, away)) *
                   (1.0 - smoothstep(sight - 0.2, sight + 0.1, along));
}
float Threshold() {  // another one for each pixel, evenly spread
  return fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
}
void main() {
  vec4 surface = texture(_MainTex, uv) * vec4(ToLinear(color.rgb), 1);
  if (surface.a < _AlphaCutoff) discard;
  if (_QzFoliageEye147.w > 0.5 && Opacity() <= Threshold()) discard;
  // The crown is lit as a whole, whichever way a leaf is turned.
  vec3 lit = surface.rgb * LightOn(position, normalize(normal));
#ifdef ULTRA  // the sun shines through leaves
  float through = pow(max(dot(normalize(position - eye), lightDirections[0].xyz), 0.0), 3.0);
  lit += surface.rgb * vec3(0.9, 1.0, 0.4) * 0.6 * through * lightColors[0].rgb * Shadow(position, normal);
  lit = UnderClouds(lit, position);
#endif
  outColor = vec4(WithFog(lit, position), 1);
}
)";

// There is no `_AlphaClip` to ask here, as in the colour pass: vegetation is cut out in either
// case. The fading before the camera is missing too, so a leaf that has faded from view still
// throws its shadow.
constexpr char vegetationShadow[] = R"(
uniform sampler2D _MainTex;
uniform float _AlphaCutoff;
in vec2 uv;
void main() {
  if (texture(_MainTex, uv).a < _AlphaCutoff) discard;
}
)";

// Seen from straight above, the mirror has its least strength, 0.04 or 0.18 once there is a
// reflection picture; at a flat angle it nears 1. Without the refraction picture the blending
// shows the ground: from above, solid is 0.72 + 0.28 * 0.04, about 0.73. With it, the ground is
// already mixed into the colour, so solid must be 1, or it would show twice. Below lets through
// exp(-0.8 * depth): all at the shore, about 0.45 at a depth of 1. Swell runs from 0.2 to 1, and
// as one wave fades by it another grows.
constexpr char waterFragment[] = R"(
uniform sampler2D _QzWaterReflection;
uniform mat4 _QzWaterReflectionVP;
uniform float _QzWaterReflectionReady;
uniform float _QzWaterReflectionMips188;
uniform sampler2D _QzSceneOpaqueV142;
uniform float _QzRefractionReadyV142;
in vec3 position;
in vec3 normal;
float Wave(vec2 at, vec2 way, float speed) { return cos(dot(at, way) + time * speed); }

vec3 Mirrored(vec3 way, vec2 slope) {
  if (_QzWaterReflectionReady < 0.5) return FogTowards(way);
  // Waves never show what lies beyond the far shore, which is under the ground there.
  vec4 at = _QzWaterReflectionVP * vec4(position + vec3(0, 0.07, 0), 1);
  vec2 place = at.xy / at.w * 0.5 + 0.5 + vec2(0.04 * slope.x, -0.07 * abs(slope.y));
  return textureLod(_QzWaterReflection, place, min(_QzWaterReflectionMips188, 0.7)).rgb;
}

// What lies below, and grows dim with the depth; a: how much of it one sees.
vec4 Below(vec2 slope) {
  float surface = -(worldToView * vec4(position, 1)).z;
  vec2 here = gl_FragCoord.xy * targetSize.zw;
  vec2 shifted = here + 0.12 * slope * clamp(SceneDepth(here) - surface, 0.0, 1.0);
  if (SceneDepth(shifted) < surface) shifted = here;  // it stands before the water
  return vec4(texture(_QzSceneOpaqueV142, shifted).rgb, exp(-0.8 * max(SceneDepth(shifted) - surface, 0.0)));
}

void main() {
  // The slopes of a few waves that cross each other, flatter far away where they would flicker. No crest is
  // straight, and none goes on for long.
  float far = distance(position, eye);
  vec2 at = position.xz;
  at += 1.1 * sin(at.yx * vec2(0.43, 0.37) + time * vec2(0.21, -0.17)) +
        0.45 * sin(at.yx * vec2(-1.13, 1.27) + time * vec2(0.4, 0.33));
  float swell = 0.6 + 0.4 * Wave(at, vec2(0.19, -0.23), 0.3);
  vec2 slope = swell * vec2(0.9, 0.4) * Wave(at, vec2(1.7, 0.8), 1.1) +
               vec2(-0.5, 0.9) * Wave(at, vec2(-1.9, 2.6), 1.6) +
               (1.2 - swell) * vec2(0.6, -0.7) * Wave(at, vec2(4.1, -4.9), 2.3) +
               vec2(0.3, 0.5) * Wave(at, vec2(2.3, 5.9), 2.7);
  slope *= 0.045 / (1.0 + 0.03 * far);
  vec3 up = normalize(vec3(-slope.x, 1.0, -slope.y));
  vec3 view = normalize(eye - position);

  // A picture of the world is worth seeing from above, too.
  float least = 0.04 + 0.14 * _QzWaterReflectionReady;
  float mirror = least + (1.0 - least) * pow(1.0 - clamp(abs(dot(view, up)), 0.0, 1.0), 5.0);
  vec3 deep = vec3(0.012, 0.075, 0.085) * LightOn(position, up) * 2.0;
  vec3 halfway = normalize(view + lightDirections[0].xyz);
  vec2 ripples = vec2(Wave(at, vec2(9.7, 5.2), 3.1), Wave(at, vec2(-6.4, 11.3), 3.7)) * 0.05 / (1.0 + 0.03 * far);
  vec3 rippled = normalize(up - vec3(ripples.x, 0, ripples.y));
  vec3 glitter = DirectLight(0, up) * pow(max(dot(rippled, halfway), 0.0), 240.0) * 3.0;
  float solid = mix(0.72, 1.0, mirror);
  if (_QzRefractionReadyV142 > 0.5) {
    vec4 below = Below(slope);
    deep = mix(deep, below.rgb, below.a);
    solid = 1.0;
  }
  outColor = vec4(WithFog(mix(deep, Mirrored(reflect(-view, up), slope), mirror) + glitter, position), solid);
}
)";

// Groups of textures are summed on the target, so what belongs to the ground as a whole may come
// only once: glint, puddle colour and fog are multiplied by `_ZWrite`, 1 for the first group and 0
// for the others. With fog 0.25 and groups lit a and b, the sum is 0.75a + 0.25F + 0.75b, the
// right mix; if each brought its fog, F would count for 0.5. Puddles gets the plain normal rather
// than the bumped one, since it asks how level the ground is. `_Smoothness` 0 gives no glint, and
// 1 a sharp one with exponent 128.
const std::string terrainFragment = std::string(relief) + ultraSurfaces + R"(
uniform sampler2D _Control;
uniform sampler2D _Coverage;
uniform sampler2D _Splat0;
uniform sampler2D _Splat1;
uniform sampler2D _Splat2;
uniform sampler2D _Splat3;
uniform vec4 _UV0;
uniform vec4 _UV1;
uniform vec4 _UV2;
uniform vec4 _UV3;
uniform float _ZWrite;
uniform float _Shade;
uniform float _Smoothness;
in vec3 position;
in vec3 normal;
in vec2 uv;
vec3 Layer(sampler2D picture, vec4 place) { return texture(picture, position.xz * place.xy + place.zw).rgb; }
// Bumps some metres wide, 0..1.
float Patches(vec2 at) {
  return 0.5 + 0.5 * sin(at.x + 1.9 * sin(0.71 * at.y)) * sin(at.y + 1.7 * sin(0.63 * at.x));
}
void main() {
  if (texture(_Coverage, uv).r < 0.5) discard;
  vec4 weight = texture(_Control, uv);
  vec3 ground = weight.r * Layer(_Splat0, _UV0) + weight.g * Layer(_Splat1, _UV1) +
                weight.b * Layer(_Splat2, _UV2) + weight.a * Layer(_Splat3, _UV3);
  // Dry and lush places, so that nobody sees how the pictures repeat.
  float dry = Patches(position.xz * 0.083), lush = Patches(position.zx * 0.21 + 3.0);
  ground *= mix(vec3(0.86, 0.92, 0.84), vec3(1.16, 1.06, 0.94), dry) * (0.9 + 0.2 * lush);
  vec3 up = Rough(normalize(normal), position, ground, 0.06);
#ifdef ULTRA
  up = GrainedGround(ground, up, position);
#endif
  vec3 halfway = normalize(normalize(eye - position) + lightDirections[0].xyz);
  float shine = _Smoothness * _Smoothness * pow(max(dot(up, halfway), 0.0), 8.0 + 120.0 * _Smoothness);
  vec3 lit = ground * _Shade * LightOn(position, up) + _ZWrite * 0.3 * shine * DirectLight(0, up);
#ifdef ULTRA
  lit = UnderClouds(lit, position);
  vec4 mirrored = Puddles(position, normalize(normal), ground, smoothstep(0.3, 0.8, _Smoothness));
  lit = lit * (1.0 - mirrored.a) + _ZWrite * mirrored.rgb;
#endif
  // Only the first group brings the fog along.
  float fog = FogAt(position);
  outColor = vec4(lit * (1.0 - fog) + _ZWrite * fog * FogTowards(normalize(position - eye)), 1);
}
)";

// One shader serves the first group of textures and those added on top, because the blend target
// and the depth write are properties to be set for each material.
void AddTerrain(ShaderLibrary& shaders) {
  auto terrain = std::make_unique<Shader>();
  terrain->name = terrainShader;
  // No cull is given, so the ground keeps the default of ShaderPass, whereas the other three
  // shaders here turn culling off.
  terrain->passes = {{.vertex = surfaceVertex,
                      .fragment = terrainFragment,
                      .target = PropertyId("_DstBlend"),
                      .depthWrite = PropertyId("_ZWrite")}};
  terrain->shadowPass = ShaderPass{.vertex = surfaceVertex, .fragment = shadowFragment};
  // With these defaults a material counts as a first group at full brightness. `_ZWrite` is more
  // than the depth switch: the fragment stage multiplies glint, puddles and fog by it.
  terrain->defaults.Set("_ZWrite", 1);
  terrain->defaults.Set("_Shade", 1);
  shaders.Add(std::move(terrain));
}

void AddWater(ShaderLibrary& shaders) {
  auto water = std::make_unique<Shader>();
  water->name = waterShader;
  // The blend needs the ground and the models in the target already. If water came first, it would
  // mix with whatever was there before, and as it writes no depth, things behind it would then be
  // painted over it.
  water->queue = transparentQueue;
  // The alpha that the fragment stage calls solid weighs the two: at 0.73 the picture keeps 0.27
  // of what was there, at 1 nothing.
  water->passes = {{.vertex = surfaceVertex,
                    .fragment = waterFragment,
                    .source = Blend::SourceAlpha,
                    .target = Blend::OneMinusSourceAlpha,
                    .depthWrite = false,
                    .cull = Cull::None}};
  shaders.Add(std::move(water));
}

// The common set-up of shaders with holes. The two vertex stages may differ, but caster has to
// write the uv that shadow reads, and fragment and shadow should cut the same holes. Culling is
// off in both passes, since the models' triangles are wound either way.
void Add(ShaderLibrary& shaders, const char* name, const char* vertex, const std::string& fragment,
         const char* caster, const char* shadow) {
  auto shader = std::make_unique<Shader>();
  shader->name = name;
  shader->passes = {{.vertex = vertex, .fragment = fragment, .cull = Cull::None}};
  shader->shadowPass = ShaderPass{.vertex = caster, .fragment = shadow, .cull = Cull::None};
  // Both passes read it. At 0 no alpha would lie below it, and leaves would be drawn as full
  // rectangles.
  shader->defaults.Set("_AlphaCutoff", usualCutoff);
  shaders.Add(std::move(shader));
}

}  // namespace

void AddSurfaceShaders(ShaderLibrary& shaders) {
  Add(shaders, surfaceShader, surfaceVertex, surfaceFragment, surfaceCaster, surfaceShadow);
  // The vertex stage stands here twice, for the colour and for the shadow. It is what spreads the
  // corners of a leaf and moves them in the wind: with a plainer caster, leaves would shrink to
  // their middles, and shadows would not sway.
  Add(shaders, vegetationShader, vegetationVertex, vegetationFragment, vegetationVertex, vegetationShadow);
  AddTerrain(shaders);
  AddWater(shaders);
}
