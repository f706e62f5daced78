/*
 * Builds the sky's shader, which works out every pixel from the direction in which it is seen. The
 * fragment stage starts from the haze, adds the sun's glow and disc by day and the moon and stars
 * by night, then lays the clouds over them and adds the flash last. Clouds are a flat painted
 * layer, or, where ULTRA is defined and the volume texture is ready, a layer with depth that rays
 * are followed through. AddSkyShader hands the two stages to the library as one pass.
 */
#include "world/sky_shader.h"

#include "engine/render/shader.h"
#include "engine/render/shader_stages.h"

namespace {

// Behind everything, whichever size the box has. So it can be drawn last, where nothing covers it.
constexpr char skyVertex[] = R"(
out vec3 position;
void main() {
  position = WorldPosition();
  gl_Position = ToClip(position).xyww;
}
)";

// DeepClouds walks 22 steps between heights 1 and 1.5 above the eye. For up = 0.5 it starts at
// distance 2 and each step is 0.5 * 2 / 22, about 0.045; it stops early once 3% or less of the
// light gets through. Its colour is already weighted by cover while that of FlatClouds isn't, so
// Clouds weights the flat one before mixing and divides by the mixed cover afterwards. The mix
// follows _Cloud: up to 0.58 only deep clouds, at 0.69 half of each, from 0.8 only flat ones.
constexpr char skyFragment[] = R"(
uniform sampler2D _QzCloudNoise;
uniform vec3 _QzSunTint;
uniform float _Day;
uniform float _Cloud;
uniform float _Clock;
uniform float _SkyDetail;
uniform vec4 _SunDirection;
uniform vec4 _MoonDirection;
uniform float _Phase;  // of the moon; 1: full
uniform float _Flash;
in vec3 position;

float Bumps(vec2 at) { return dot(texture(_QzCloudNoise, at), vec4(0.46, 0.27, 0.17, 0.1)); }

float Stars(vec3 way) {
  vec3 place = way * 130.0, cell = floor(place);
  float chance = fract(sin(dot(cell, vec3(12.9898, 78.233, 37.719))) * 43758.5453);
  return step(0.993, chance) * smoothstep(0.42, 0.0, length(place - cell - 0.5)) * fract(chance * 977.0);
}

vec3 Moon(vec3 way) {
  vec3 moon = _MoonDirection.xyz;
  vec3 side = normalize(cross(moon, vec3(0, 1, 0)));
  vec2 at = vec2(dot(way, side), dot(way, cross(side, moon))) / 0.028;
  float disc = smoothstep(1.0, 0.9, length(at)) * step(0.0, dot(way, moon));
  float dark = smoothstep(0.9, 1.0, length(at - vec2(2.0 * _Phase, 0)));  // the part in shade
  return vec3(0.75, 0.8, 0.9) * disc * mix(0.06, 1.0, _Phase < 0.99 ? dark : 1.0) +
         vec3(0.02, 0.03, 0.05) * exp(-30.0 * (1.0 - dot(way, moon)));
}

// Clouds as a painted ceiling; a: how much of the sky they hide.
vec4 FlatClouds(vec3 way, float up) {
  vec2 at = way.xz / (up + 0.14) * 0.21 + _Clock * vec2(0.00042, 0.00017);
  float bumps = Bumps(at);
  if (_SkyDetail > 0.5)
    bumps += 0.11 * (texture(_QzCloudNoise, at * 1.9).a + texture(_QzCloudNoise, at * 2.7).b - 1.0);
  float overcast = smoothstep(0.58, 0.8, _Cloud);  // as it is when it rains
  float edge = mix(0.66, 0.26, _Cloud);
  float cover = smoothstep(edge, edge + 0.24, bumps) * smoothstep(0.08, 0.32, up);
  cover = max(cover, 0.97 * overcast);
  // Thick clouds are grey below; the side towards the sun is the brightest.
  vec2 sunward = 0.03 * normalize(_SunDirection.xz + vec2(0.0001));
  float thick = max(bumps - edge - 0.16, 0.0);
  float lit = clamp(0.62 + 2.4 * (bumps - Bumps(at + sunward)) - 0.9 * thick, 0.25, 1.0);
  vec3 cloud = mix(vec3(0.012, 0.016, 0.028), mix(vec3(0.36, 0.43, 0.55), _QzSunTint * 0.98, lit), _Day);
  cloud = mix(cloud, vec3(0.22, 0.26, 0.31) * (0.45 + 0.9 * bumps) * max(_Day, 0.1), 0.8 * overcast);
  return vec4(cloud * (1.0 - 0.45 * smoothstep(0.5, 1.0, _Cloud)), cover);
}

#ifdef ULTRA
uniform sampler3D _QzUltraCloudVolumeV131;
uniform float _QzUltraCloudVolumeReadyV131;

const float cloudTop = 1.5;  // they hang from 1 to this above the eye

// `level`: how coarsely it may be told.
float Density(vec3 at, float edge, float level) {
  float high = (at.y - 1.0) / (cloudTop - 1.0);
  float shape = smoothstep(0.0, 0.12, high) * (1.0 - high * high);  // flat below, round above
  vec3 place = at.xzy * 0.19 + vec3(_Clock * vec2(0.00034, 0.00014), 0);
  float thick = dot(textureLod(_QzUltraCloudVolumeV131, place, level), vec4(0.56, 0.26, 0.12, 0.06)) - edge;
  thick -= 0.16 * (1.0 - shape);
  if (thick < -0.09) return 0.0;
  // Their edges are torn, the finer the closer one looks.
  vec4 fine = textureLod(_QzUltraCloudVolumeV131, place.yxz * 3.3, level + 1.0);
  thick -= 0.3 * (0.62 - dot(fine, vec4(0.3, 0.35, 0.25, 0.1)));
  return clamp(thick * 8.0, 0.0, 1.0);
}

// Clouds with depth: light is followed through them. The colour is as much as reaches the eye.
vec4 DeepClouds(vec3 way, float up) {
  const int steps = 22;
  float edge = 0.54 - 0.3 * _Cloud, far = 1.0 / max(up, 0.08);
  float stride = (cloudTop - 1.0) * far / float(steps), level = log2(stride * 12.0);
  float start = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
  vec3 sun = _SunDirection.xyz, bright = vec3(0);
  float clear = 1.0;
  for (int i = 0; i < steps && clear > 0.03; ++i) {
    vec3 at = way * (far + (float(i) + start) * stride);
    float dense = Density(at, edge, level);
    if (dense == 0.0) continue;
    float above = 0.7 * Density(at + 0.06 * sun, edge, level) + Density(at + 0.17 * sun, edge, level + 1.0);
    float lit = exp(-1.1 * above) * (0.6 + 0.4 * clamp((at.y - 1.0) / (cloudTop - 1.0), 0.0, 1.0));
    float taken = 1.0 - exp(-dense * 16.0 * min(stride, 0.12));
    bright += clear * taken * mix(vec3(0.30, 0.36, 0.47), 1.1 * _QzSunTint, lit);
    clear *= 1.0 - taken;
  }
  float cover = 1.0 - clear;
  bright *= mix(vec3(0.025, 0.03, 0.045), vec3(0.7 + 0.3 * smoothstep(0.0, 0.5, sun.y)), _Day);
  vec4 clouds = vec4(bright, cover) * smoothstep(0.1, 0.34, up);
  // Each pixel began elsewhere: the middle of four neighbours has no grain.
  vec2 odd = mod(floor(gl_FragCoord.xy), 2.0) - 0.5;
  clouds -= dFdx(clouds) * odd.x;
  return clouds - dFdy(clouds) * odd.y;
}
#endif

vec4 Clouds(vec3 way, float up) {
  vec4 clouds = FlatClouds(way, up);
#ifdef ULTRA
  // Rain falls from a grey ceiling.
  float ceiling = _QzUltraCloudVolumeReadyV131 > 0.5 ? smoothstep(0.58, 0.8, _Cloud) : 1.0;
  if (ceiling < 1.0) {
    clouds = mix(DeepClouds(way, up), vec4(clouds.rgb * clouds.a, clouds.a), ceiling);
    clouds.rgb /= max(clouds.a, 0.001);
  }
#endif
  return clouds;
}

void main() {
  vec3 way = normalize(position - eye);
  float up = max(way.y, 0.0), toSun = max(dot(way, _SunDirection.xyz), 0.0);

  vec3 sky = FogTowards(way);
  // Towards the sun the haze shines, low suns the most.
  float clear = _Day * (1.0 - 0.8 * _Cloud);
  sky += _QzSunTint * clear * (0.10 * pow(toSun, 6.0) * exp(-3.0 * up) + 0.22 * pow(toSun, 90.0));
  sky += _QzSunTint * clear * 14.0 * smoothstep(0.99955, 0.9998, toSun);
  sky += (1.0 - _Day) * (Moon(way) + 0.8 * Stars(way) * smoothstep(0.05, 0.4, up));

  vec4 clouds = Clouds(way, up);
  vec3 cloud = clouds.rgb;
  cloud += _QzSunTint * clear * 0.4 * pow(toSun, 12.0) * (1.0 - clouds.a);
  sky = mix(sky, mix(fogColor, cloud, smoothstep(0.0, 0.35, up)), clouds.a * 0.94);
  outColor = vec4(sky + _Flash * vec3(0.6, 0.65, 0.8), 1);
}
)";

}  // namespace

// It doesn't look for an earlier shader of the same name, so that is left to the caller. The
// material that uses it must supply the sun, moon, clock and cloud values; the cloud noise and the
// sun's tint are read as uniforms too.
void AddSkyShader(ShaderLibrary& shaders) {
  auto sky = std::make_unique<Shader>();
  sky->name = skyShader;
  // After the other opaque things, the depth test can drop the sky's pixels wherever something
  // stands before it, which spares the costly cloud steps there. What is transparent comes later
  // and blends over a finished sky.
  sky->queue = lastOpaqueQueue;
  // The vertex stage sets z to w, which is the farthest depth, so there is nothing to gain from
  // writing it. Both sides of the faces are drawn because the box is seen from within, and a
  // mirrored view turns their order round.
  sky->passes = {{.vertex = skyVertex, .fragment = skyFragment, .depthWrite = false, .cull = Cull::None}};
  // The library owns the shader from here on.
  shaders.Add(std::move(sky));
}
