#pragma once

// What every shader can use without declaring it. The device puts these texts in front of a pass's own,
// so its first lines are the declarations of its `in`s, `out`s and uniforms.
//
// A uniform whose name is a property gets that property's value: from the renderer's overrides, else the
// material, the globals, or the shader's defaults. `float`, `int`, `bool`, vectors, `mat4`, arrays of
// float or vectors, `sampler2D` and `sampler3D` are served. A texture that nobody set is white;
// textureSize(_MainTex, 0) tells how large one is.
//
// Colours in textures and targets are linear here, whatever they are stored as. Properties and vertex
// colours come as the numbers that were set: use ToLinear for those that a person picked.

inline constexpr char commonPrelude[] = R"(#version 300 es
precision highp float;
precision highp int;
precision mediump sampler2D;
precision mediump sampler3D;
precision highp sampler2DArrayShadow;

// The camera. Its space looks along -z; clip space is -1..1 on all axes. In a full-screen pass this is
// still the camera that drew last.
layout(std140) uniform View {
  mat4 worldToView, viewToClip, worldToClip;
  vec3 eye;               // m, in the world
  float time;             // s since start-up
  vec4 targetSize;        // pixels across and up, then one over each
  vec3 fogColor;
  float fogStart;         // m
  vec3 ambientSky;
  float fogEnd;           // m; 0: no fog
  vec3 ambientEquator;
  float shadowStrength;   // 0: no shadows
  vec3 ambientGround;
  float shadowBias;       // m towards the light
  vec4 lightDirections[4];  // towards the light
  vec4 lightColors[4];
  mat4 worldToShadow[2];
  vec4 shadowEnds;        // m along the view where each of the two maps ends, then m that surfaces are lifted
  vec4 shadowTexels;      // how large a texel is in each map, 0..1; z: 1 for soft shadows
  vec4 fogAbove;          // what fog looks like high up
};

vec3 ToLinear(vec3 picked) {
  return mix(picked / 12.92, pow((max(picked, 0.0) + 0.055) / 1.055, vec3(2.4)), step(0.04045, picked));
}
vec3 ToGamma(vec3 linear) {
  return mix(linear * 12.92, 1.055 * pow(max(linear, 0.0), vec3(1.0 / 2.4)) - 0.055, step(0.0031308, linear));
}
)";

inline constexpr char vertexPrelude[] = R"(
layout(location = 0) in vec3 vertexPosition;
layout(location = 1) in vec3 vertexNormal;
layout(location = 2) in vec2 vertexUv;
layout(location = 3) in vec4 vertexTangent;
layout(location = 4) in vec4 vertexColor;  // white when the mesh has none

uniform mat4 place;  // the object's, into the world

vec3 WorldPosition() { return (place * vec4(vertexPosition, 1)).xyz; }
vec4 ToClip(vec3 position) { return worldToClip * vec4(position, 1); }

// Right for stretched and mirrored places too.
vec3 WorldNormal() {
  vec3 x = place[0].xyz, y = place[1].xyz, z = place[2].xyz;
  vec3 normal = mat3(cross(y, z), cross(z, x), cross(x, y)) * vertexNormal * sign(dot(cross(x, y), z));
  return normal / max(length(normal), 1e-18);
}
)";

inline constexpr char fragmentPrelude[] = R"(
layout(location = 0) out vec4 outColor;  // linear

uniform int objectLights;     // bit i: light i reaches this object
uniform float objectShadows;  // 0: it takes none
uniform sampler2DArrayShadow shadowMaps;
uniform highp sampler2D _CameraDepthTexture;

// How much of the first light arrives, 0..1.
float Shadow(vec3 position, vec3 normal) {
  if (shadowStrength * objectShadows == 0.0) return 1.0;
  float depth = -(worldToView * vec4(position, 1)).z;
  if (depth >= shadowEnds.y) return 1.0;
  int map = depth < shadowEnds.x ? 0 : 1;
  vec3 toLight = lightDirections[0].xyz;
  float facing = dot(normal, toLight);
  float lift = shadowEnds[map + 2] * sqrt(max(1.0 - facing * facing, 0.0));
  vec3 from = position + normal * lift + toLight * shadowBias;
  vec3 at = (worldToShadow[map] * vec4(from, 1)).xyz;
  float lit = texture(shadowMaps, vec4(at.xy, map, at.z));
  // Light that only brushes a wall would draw out each texel to a long streak.
  bool brushes = facing > 0.0 && facing < 0.4;
  if (shadowTexels.z > 0.0 || brushes) {
    float texel = shadowTexels[map];
    lit += texture(shadowMaps, vec4(at.xy + texel * vec2(-1.2, -0.4), map, at.z));
    lit += texture(shadowMaps, vec4(at.xy + texel * vec2(0.4, -1.2), map, at.z));
    lit += texture(shadowMaps, vec4(at.xy + texel * vec2(1.2, 0.4), map, at.z));
    lit += texture(shadowMaps, vec4(at.xy + texel * vec2(-0.4, 1.2), map, at.z));
    lit /= 5.0;
  }
  float fade = smoothstep(0.85, 1.0, depth / shadowEnds.y);
  return mix(1.0, lit, shadowStrength * objectShadows * (1.0 - fade));
}

// Light from all around: sky above, ground below.
vec3 AmbientLight(vec3 normal) {
  return mix(ambientEquator, normal.y > 0.0 ? ambientSky : ambientGround, abs(normal.y));
}

// What light `i` gives a matt surface; none when it doesn't reach the object.
vec3 DirectLight(int i, vec3 normal) {
  float reaches = float((objectLights >> i) & 1);
  return lightColors[i].rgb * (reaches * max(dot(normal, lightDirections[i].xyz), 0.0));
}

// All light on a matt surface.
vec3 LightOn(vec3 position, vec3 normal) {
  vec3 light = AmbientLight(normal) + DirectLight(0, normal) * Shadow(position, normal);
  for (int i = 1; i < 4; ++i) light += DirectLight(i, normal);
  return light;
}

// The normal on the side that is seen, for surfaces with two.
vec3 FacingNormal(vec3 normal) { return gl_FrontFacing ? normal : -normal; }

// 0: clear, 1: nothing but fog.
float FogAt(vec3 position) {
  return fogEnd > 0.0 ? clamp((distance(position, eye) - fogStart) / (fogEnd - fogStart), 0.0, 1.0) : 0.0;
}
// What fog looks like in a direction from the eye, of length 1.
vec3 FogTowards(vec3 way) { return mix(fogAbove.rgb, fogColor, exp(-4.0 * max(way.y, 0.0))); }
vec3 WithFog(vec3 color, vec3 position) {
  return mix(color, FogTowards(normalize(position - eye)), FogAt(position));
}

// m along the view to the solid thing at a place of the target, for cameras that want depth. Known once
// the opaque things are drawn.
float SceneDepth(vec2 uv) {
  float z = texture(_CameraDepthTexture, uv).r * 2.0 - 1.0;
  return (viewToClip[3][2] - z * viewToClip[3][3]) / (viewToClip[2][2] - z * viewToClip[2][3]);
}
)";
