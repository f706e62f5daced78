/*
 * Builds one shader from seven fragment programs that work on the finished picture and its depths.
 * Bright parts are picked out and blurred for the glow, depths give the shading of corners, and
 * bright sky is smeared away from the sun for the shafts. The finish pass joins them: it smooths
 * edges and applies the shading first, and under ULTRA also contact shadows and mist, then
 * exposure, glow and shafts. Only that sum is bent into the screen's range, graded and darkened
 * towards the corners, so that added light can't clip hard.
 */
#include "world/finish_shader.h"

#include <string>

#include "engine/render/shader.h"
#include "engine/render/shader_stages.h"

namespace {

// Shared opening of several passes; what builds on it must not declare these uniforms or uv again.
// OnScreen leaves each channel alone up to 0.55 and lets the rest approach 1 without passing it.
// Light of 1.0 lies one knee width above, so it becomes 0.55 + 0.45 * (1 - 1/e), about 0.83. The
// curve has slope 1 at the knee, so no crease shows where it begins.
const std::string picture = R"(
uniform sampler2D _MainTex;
uniform float _Exposure;
in vec2 uv;
// Light that a screen can't show bends softly towards white.
vec3 OnScreen(vec3 light) {
  const float knee = 0.55;
  return min(light, knee) + (1.0 - knee) * (1.0 - exp(-max(light - knee, 0.0) / (1.0 - knee)));
}
float Brightness(vec3 color) { return dot(color, vec3(0.299, 0.587, 0.114)); }
)";

// Uses the same curve as the finish pass, so both give the same colour when that pass has its
// extras off, no glow or dark corners, contrast 0 and saturation 1. Switching between them then
// doesn't change the brightness.
const std::string exposureOnly = picture + R"(
void main() { outColor = vec4(OnScreen(texture(_MainTex, uv).rgb * _Exposure), 1); }
)";

// ---- Bright things glow

const std::string bloomStart = picture + R"(
vec3 Glow(vec2 at) {
  vec3 light = texture(_MainTex, at).rgb * _Exposure;
  return min(light, 8.0) * smoothstep(0.85, 2.2, max(light.r, max(light.g, light.b)));
}
void main() {
  vec2 apart = 0.75 / vec2(textureSize(_MainTex, 0));
  outColor = vec4((Glow(uv - apart) + Glow(uv + apart) + Glow(uv + apart * vec2(1, -1)) +
                   Glow(uv + apart * vec2(-1, 1))) / 4.0, 1);
}
)";

// Blurs along one direction per run, so a round glow takes two runs at right angles. Thirteen
// samples reach 9.6 times the given direction to each side, and their weights fall from 1 in the
// middle to about 0.08 at the ends. Dividing by the sum of the weights keeps an evenly lit area as
// bright as before.
const std::string blur = R"(
uniform sampler2D _MainTex;
uniform vec4 _BlurDirection;
in vec2 uv;
void main() {
  vec3 sum = vec3(0);
  float weights = 0.0;
  for (int i = -6; i <= 6; ++i) {
    float weight = exp(-float(i * i) / 14.0);
    sum += weight * texture(_MainTex, uv + 1.6 * float(i) * _BlurDirection.xy).rgb;
    weights += weight;
  }
  outColor = vec4(sum / weights, 1);
}
)";

// ---- Corners are darker

const std::string depths = R"(
// The place in the camera's space of what is seen there.
vec3 PlaceAt(vec2 at) {
  float depth = SceneDepth(at);
  vec2 across = (at * 2.0 - 1.0 + vec2(viewToClip[2])) / vec2(viewToClip[0][0], viewToClip[1][1]);
  return vec3(across * depth, -depth);
}
float Grain(vec2 pixel) { return fract(52.9829189 * fract(dot(pixel, vec2(0.06711056, 0.00583715)))); }
)";

const std::string occlusion = "in vec2 uv;\n" + depths + R"(
// Of the two neighbours the one on the same surface.
vec3 Along(vec3 place, vec3 before, vec3 after) {
  vec3 back = place - before, ahead = after - place;
  return abs(back.z) < abs(ahead.z) ? back : ahead;
}
void main() {
  vec3 place = PlaceAt(uv);
  if (-place.z > fogEnd) {
    outColor = vec4(1);
    return;
  }
  vec2 pixel = 1.0 / vec2(textureSize(_CameraDepthTexture, 0));
  vec3 right = Along(place, PlaceAt(uv - vec2(pixel.x, 0)), PlaceAt(uv + vec2(pixel.x, 0)));
  vec3 up = Along(place, PlaceAt(uv - vec2(0, pixel.y)), PlaceAt(uv + vec2(0, pixel.y)));
  vec3 normal = normalize(cross(right, up));
  const float reach = 0.9;  // m
  vec2 onScreen = 0.5 * reach * vec2(viewToClip[0][0], viewToClip[1][1]) / -place.z;
  onScreen = min(onScreen, vec2(0.12));
  float turn = 6.2832 * Grain(gl_FragCoord.xy), covered = 0.0;
  for (int i = 0; i < 12; ++i) {
    float away = sqrt((float(i) + 0.5) / 12.0), angle = turn + 2.4 * float(i);
    vec3 to = PlaceAt(uv + away * onScreen * vec2(cos(angle), sin(angle))) - place;
    float far = length(to);
    covered += max(dot(normal, to) / max(far, 0.001) - 0.12, 0.0) * (1.0 - smoothstep(0.5 * reach, reach, far));
  }
  float open = clamp(1.0 - 1.9 * covered / 12.0, 0.0, 1.0);
  outColor = vec4(vec3(mix(open, 1.0, smoothstep(0.3, 0.8, -place.z / fogEnd))), 1);
}
)";

// ---- Light in the air

const std::string shaftStart = picture + depths + R"(
uniform vec4 _ShaftSun;
uniform vec4 _ShaftControlV173;
uniform vec4 _ShaftViewV173;
void main() {
  float sky = smoothstep(0.7, 1.0, SceneDepth(uv) / fogEnd);
  vec2 away = (uv - _ShaftSun.xy) * vec2(_ShaftControlV173.z, 1);
  float near = _ShaftControlV173.x > 0.5
                   ? exp(-3.0 * dot(away, away))
                   : 0.25 * max(dot(normalize(PlaceAt(uv)), _ShaftViewV173.xyz), 0.0);
  outColor = vec4(vec3(sky * near * min(Brightness(texture(_MainTex, uv).rgb) * 1.4, 1.0)), 1);
}
)";

// Averages samples on the way from each pixel to the sun, which draws the bright sky out into
// rays. Half of the control's w is the number of steps and must be at least 1, since it divides.
// With w at 24 there are 12 steps: the last lies 11 * 0.7 / 12, about 0.64, along the scaled way
// and weighs 0.45. With x at 0 all samples fall on the pixel itself and the picture stays as it
// was. Red is enough, because the pass before writes grey.
const std::string shaftBlur = R"(
uniform sampler2D _MainTex;
uniform vec4 _ShaftSun;
uniform vec4 _ShaftControlV173;
in vec2 uv;
void main() {
  int steps = int(_ShaftControlV173.w) / 2;
  vec2 toSun = (_ShaftSun.xy - uv) * _ShaftControlV173.y * _ShaftControlV173.x / float(steps);
  float sum = 0.0, weights = 0.0;
  for (int i = 0; i < steps; ++i) {
    float weight = 1.0 - 0.6 * float(i) / float(steps);
    sum += weight * texture(_MainTex, uv + float(i) * 0.7 * toSun).r;
    weights += weight;
  }
  outColor = vec4(vec3(sum / weights), 1);
}
)";

// ---- All together

const std::string finish = picture + depths + R"(
uniform sampler2D _BloomTex;
uniform sampler2D _AoTex;
uniform sampler2D _ShaftTex;
uniform vec4 _Finish;  // contrast, saturation, glow, how much darker the corners are
uniform float _Look;   // 0 realistic, 1 cinematic, 2 vivid
uniform float _UseAo;
uniform float _UseFxaa;
uniform float _UseShafts;
uniform vec4 _ShaftSun;
uniform vec4 _ShaftTint;

float Edge(vec3 light) { return sqrt(Brightness(OnScreen(light * _Exposure))); }

// The middle of the two places that lie so far to each side.
vec3 Both(sampler2D picture, vec2 away) {
  return 0.5 * (texture(picture, uv - away).rgb + texture(picture, uv + away).rgb);
}

// Smooths edges along their own way.
vec3 Smoothed() {
  vec2 pixel = 1.0 / vec2(textureSize(_MainTex, 0));
  vec3 here = texture(_MainTex, uv).rgb;
  float nw = Edge(texture(_MainTex, uv + pixel * vec2(-1, 1)).rgb);
  float ne = Edge(texture(_MainTex, uv + pixel).rgb);
  float sw = Edge(texture(_MainTex, uv - pixel).rgb);
  float se = Edge(texture(_MainTex, uv + pixel * vec2(1, -1)).rgb);
  float middle = Edge(here);
  float low = min(middle, min(min(nw, ne), min(sw, se))), high = max(middle, max(max(nw, ne), max(sw, se)));
  if (high - low < max(0.05, 0.14 * high)) return here;
  vec2 way = vec2(nw + ne - sw - se, nw + sw - ne - se);
  float least = 1.0 / (min(abs(way.x), abs(way.y)) + max((nw + ne + sw + se) / 32.0, 1.0 / 128.0));
  way = clamp(way * least, -8.0, 8.0) * pixel;
  vec3 close = Both(_MainTex, way / 6.0), wide = 0.5 * (close + Both(_MainTex, way / 2.0));
  float spread = Edge(wide);
  return spread < low || spread > high ? close : wide;
}

float Openness() {  // without the grain of single pixels
  vec2 pixel = 1.0 / vec2(textureSize(_AoTex, 0));
  return 0.5 * (Both(_AoTex, pixel * vec2(0.5, 1.5)).r + Both(_AoTex, pixel * vec2(1.5, -0.5)).r);
}

#ifdef ULTRA
uniform vec4 _ContactLightV137;  // towards the sun, for the camera; w: how bright it is
uniform vec4 _HeightFogV142;     // density, m where it lies, how fast it thins, m where it begins
uniform mat4 _ViewToWorldV142;
uniform float _QzWaterReflectionReady;
uniform float _QzWaterReflectionY;  // m

// Depths are those of the ground below.
bool UnderWater(vec3 place) {
  return _QzWaterReflectionReady > 0.5 && (_ViewToWorldV142 * vec4(place, 1)).y < _QzWaterReflectionY;
}

// Small shadows where things touch, finer than those of the shadow map.
float Contact(vec3 place) {
  const float reach = 0.35;  // m
  float covered = 0.0, start = Grain(gl_FragCoord.xy);
  for (int i = 0; i < 6; ++i) {
    vec3 at = place + _ContactLightV137.xyz * reach * (float(i) + start + 0.3) / 6.0;
    vec4 clip = viewToClip * vec4(at, 1);
    float before = -at.z - SceneDepth(clip.xy / clip.w * 0.5 + 0.5);
    covered = max(covered, step(0.03, before) * step(before, 0.3));
  }
  return 1.0 - 0.3 * covered * _ContactLightV137.w * (1.0 - smoothstep(12.0, 25.0, -place.z));
}

// Mist lies near the ground.
vec3 WithMist(vec3 light, vec3 place) {
  float far = length(place);
  if (far > fogEnd) return light;
  float height = (_ViewToWorldV142 * vec4(place, 1)).y - _HeightFogV142.y;
  float dense = _HeightFogV142.x * exp(-max(height, 0.0) * _HeightFogV142.z);
  return mix(fogColor, light, exp(-dense * max(far - _HeightFogV142.w, 0.0)));
}
#endif

vec3 Graded(vec3 light) {
  if (_Finish.x == 0.0 && _Finish.y == 1.0) return light;
  vec3 color = ToGamma(light);
  color = (color - 0.45) * (1.0 + _Finish.x) + 0.45;
  float bright = Brightness(color);
  color = mix(vec3(bright), color, _Finish.y);
  if (_Look == 1.0) color += (bright - 0.45) * vec3(0.07, 0.015, -0.07);  // warm light, cool shadows
  return ToLinear(clamp(color, 0.0, 1.0));
}

void main() {
  vec3 light = _UseFxaa > 0.5 ? Smoothed() : texture(_MainTex, uv).rgb;
  if (_UseAo > 0.5) {
    vec3 place = PlaceAt(uv);
#ifdef ULTRA
    if (-place.z < fogEnd && !UnderWater(place)) light *= Openness() * Contact(place);
    light = WithMist(light, place);
#else
    if (-place.z < fogEnd) light *= Openness();
#endif
  }
  light = light * _Exposure + _Finish.z * texture(_BloomTex, uv).rgb;
  if (_UseShafts > 0.5) light += _ShaftTint.rgb * _ShaftSun.z * 0.35 * texture(_ShaftTex, uv).r;
  float aside = smoothstep(0.45, 1.0, length(uv * 2.0 - 1.0) / 1.4142);
  outColor = vec4(Graded(OnScreen(light)) * (1.0 - _Finish.w * aside), 1);
}
)";

}  // namespace

// The list must keep the order of FinishPass::Number, since a pass is known by its place: finish
// is fourth and so has number 3. A new program needs its place in both. The programs are strings
// built when the program starts, so call this only after that.
void AddFinishShader(ShaderLibrary& shaders) {
  auto shader = std::make_unique<Shader>();
  shader->name = finishShader;
  for (const std::string* fragment :
       {&bloomStart, &blur, &occlusion, &finish, &shaftStart, &shaftBlur, &exposureOnly})
    shader->passes.push_back({.vertex = pictureVertex, .fragment = *fragment});
  shaders.Add(std::move(shader));
}
