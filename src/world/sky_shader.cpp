#include "world/sky_shader.h"

#include "engine/render/shader.h"
#include "engine/render/shader_stages.h"

namespace {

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

void main() {
  vec3 way = normalize(position - eye);
  float up = max(way.y, 0.0), toSun = max(dot(way, _SunDirection.xyz), 0.0);

  vec3 sky = FogTowards(way);
  // Towards the sun the haze shines, low suns the most.
  float clear = _Day * (1.0 - 0.8 * _Cloud);
  sky += _QzSunTint * clear * (0.10 * pow(toSun, 6.0) * exp(-3.0 * up) + 0.22 * pow(toSun, 90.0));
  sky += _QzSunTint * clear * 14.0 * smoothstep(0.99955, 0.9998, toSun);
  sky += (1.0 - _Day) * (Moon(way) + 0.8 * Stars(way) * smoothstep(0.05, 0.4, up));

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
  cloud *= 1.0 - 0.45 * smoothstep(0.5, 1.0, _Cloud);
  cloud += _QzSunTint * clear * 0.4 * pow(toSun, 12.0) * (1.0 - cover);
  sky = mix(sky, mix(fogColor, cloud, smoothstep(0.0, 0.35, up)), cover * 0.94);
  outColor = vec4(sky + _Flash * vec3(0.6, 0.65, 0.8), 1);
}
)";

}  // namespace

void AddSkyShader(ShaderLibrary& shaders) {
  auto sky = std::make_unique<Shader>();
  sky->name = skyShader;
  sky->queue = backgroundQueue;
  sky->passes = {{.vertex = surfaceVertex, .fragment = skyFragment, .depthWrite = false, .cull = Cull::None}};
  shaders.Add(std::move(sky));
}
