#pragma once

// For fragment stages of the world's surfaces: what they add where ULTRA is defined, at the richest tier.
inline constexpr char ultraSurfaces[] = R"(
#ifdef ULTRA
uniform sampler2D _QzUltraDetailV131;  // slopes, height, grain
uniform sampler2D _QzUltraCloudNoiseV130;
uniform float _QzClimateClock;  // s
uniform float _QzCloud;
uniform float _QzDay;

// Clouds that drift by throw soft shadows.
vec3 UnderClouds(vec3 light, vec3 position) {
  vec2 at = position.xz / 420.0 + _QzClimateClock * vec2(0.0052, 0.0021);
  float thick = dot(texture(_QzUltraCloudNoiseV130, at).rg, vec2(0.72, 0.28));
  float edge = mix(0.62, 0.45, _QzCloud);
  float sunny = _QzDay * (1.0 - smoothstep(0.5, 0.8, _QzCloud));
  return light * (1.0 - 0.36 * sunny * smoothstep(edge, edge + 0.22, thick));
}

// How far one is close enough to see single grains.
float Nearness(vec3 position) { return 1.0 - smoothstep(7.0, 26.0, distance(position, eye)); }

// Gives the normal of rough stone and soil, and darkens what lies deep in it.
vec3 Closer(inout vec3 color, vec3 normal, vec3 position) {
  float near = Nearness(position);
  if (near == 0.0) return normal;
  vec3 side = pow(abs(normal), vec3(4));
  side /= side.x + side.y + side.z;
  vec3 at = position * 0.7;  // so often for each m
  vec4 x = texture(_QzUltraDetailV131, at.zy), y = texture(_QzUltraDetailV131, at.xz),
       z = texture(_QzUltraDetailV131, at.xy);
  vec3 slope = side.x * vec3(0, x.y - 0.5, x.x - 0.5) + side.y * vec3(y.x - 0.5, 0, y.y - 0.5) +
               side.z * vec3(z.x - 0.5, z.y - 0.5, 0);
  color *= 1.0 + near * 1.5 * (dot(side, vec3(x.z, y.z, z.z)) - 0.5);
  return normalize(normal - 1.3 * near * slope);
}
#endif
)";
