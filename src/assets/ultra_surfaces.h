#pragma once

// For fragment stages of the world's surfaces: what they add where ULTRA is defined, at the richest tier.
inline constexpr char ultraSurfaces[] = R"(
#ifdef ULTRA
uniform sampler2D _QzUltraDetailV131;  // slopes, height, grain
uniform sampler2D _QzUltraCloudNoiseV130;
uniform float _QzClimateClock;  // s
uniform float _QzCloud;
uniform float _QzDay;

// Clouds that drift by throw soft shadows, but not on figures in panels, which stand far below the world.
vec3 UnderClouds(vec3 light, vec3 position) {
  vec2 at = position.xz / 420.0 + _QzClimateClock * vec2(0.0052, 0.0021);
  float thick = dot(texture(_QzUltraCloudNoiseV130, at).rg, vec2(0.72, 0.28));
  float edge = mix(0.62, 0.45, _QzCloud);
  float sunny = step(-500.0, position.y) * _QzDay * (1.0 - smoothstep(0.5, 0.8, _QzCloud));
  return light * (1.0 - 0.36 * sunny * smoothstep(edge, edge + 0.22, thick));
}

// How far one is close enough to see single grains.
float Nearness(vec3 position) { return 1.0 - smoothstep(7.0, 26.0, distance(position, eye)); }

// Gives the normal of rough stone and soil, and darkens what lies deep in it.
vec3 Grained(inout vec3 color, vec3 normal, vec3 slope, float height, float near) {
  color *= 1.0 + near * 1.5 * (height - 0.5);
  return normalize(normal - 1.3 * near * slope);
}
const float grains = 0.7;  // so often the picture lies on each m
vec3 GrainedGround(inout vec3 color, vec3 normal, vec3 position) {
  vec4 y = texture(_QzUltraDetailV131, position.xz * grains);
  return Grained(color, normal, vec3(y.x - 0.5, 0, y.y - 0.5), y.z, Nearness(position));
}
vec3 GrainedWall(inout vec3 color, vec3 normal, vec3 position) {  // from all sides
  vec3 side = pow(abs(normal), vec3(4)), at = position * grains;
  side /= side.x + side.y + side.z;
  vec4 x = texture(_QzUltraDetailV131, at.zy), y = texture(_QzUltraDetailV131, at.xz),
       z = texture(_QzUltraDetailV131, at.xy);
  vec3 slope = side.x * vec3(0, x.y - 0.5, x.x - 0.5) + side.y * vec3(y.x - 0.5, 0, y.y - 0.5) +
               side.z * vec3(z.x - 0.5, z.y - 0.5, 0);
  return Grained(color, normal, slope, dot(side, vec3(x.z, y.z, z.z)), Nearness(position));
}

// The sky in wet ground, clear where it is level and low enough for a puddle; a: how much it hides.
vec4 Puddles(vec3 position, vec3 normal, vec3 ground, float wet) {
  if (wet == 0.0) return vec4(0);
  float low = 0.65 * texture(_QzUltraCloudNoiseV130, position.xz * 0.1).r +
              0.35 * texture(_QzUltraCloudNoiseV130, position.xz * 0.37).r - dot(ground, vec3(0.4, 0.5, 0.1));
  float pool = smoothstep(0.54, 0.64, low) * smoothstep(0.97, 0.995, normal.y);
  pool *= wet * (1.0 - smoothstep(20.0, 55.0, distance(position, eye)));
  vec2 ripple = texture(_QzUltraCloudNoiseV130, position.xz * 0.4 + time * vec2(0.09, 0.06)).ba - 0.5;
  vec3 up = normalize(vec3(0.12 * ripple.x, 1, 0.12 * ripple.y)), view = normalize(eye - position);
  float aslant = pow(1.0 - max(dot(view, up), 0.0), 4.0);
  float mirror = mix(0.3 * wet * aslant, 0.15 + 0.85 * aslant, pool);
  return vec4(mirror * FogTowards(reflect(-view, up)), mirror + 0.35 * pool * (1.0 - mirror));
}
#endif
)";
