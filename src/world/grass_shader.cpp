/*
 * Holds the two stages of the grass shader and adds them to the library as one pass. The vertex
 * stage sways the corners and sinks them near the edge of sight; the fragment stage cuts out the
 * shape, then colours, lights and fogs it. The vertex colour steers both: alpha parts pictures
 * from blades, green chooses the picture, blue tints and red scales the brightness.
 */
#include "world/grass_shader.h"

#include <string>

#include "assets/ultra_surfaces.h"
#include "engine/render/shader.h"
#include "engine/render/shader_stages.h"

namespace {

// The sway grows with the square of uv.y, so feet stay in place while a tip moves at most 0.14 m
// along x. With _Sheaves a blade is widened by 0.13 m to each side and raised, to make room for
// several. Clumps sink by up to 0.8 m towards _Focus.z: with a z of 38 and a w of 8, one at 34 m
// is 0.4 m down. The w must be above 0, since smoothstep needs two different edges.
constexpr char grassVertex[] = R"(
uniform vec4 _Focus;
uniform float _Sheaves;
out vec3 position;
out vec3 normal;
out vec2 uv;
out vec4 color;
void main() {
  position = WorldPosition();
  normal = WorldNormal();
  uv = vertexUv;
  color = vertexColor;
  if (_Sheaves > 0.5 && color.a < 0.5)
    position += 0.13 * (2.0 * uv.x - 1.0) * normalize(vec3(normal.z, 0, -normal.x)) + vec3(0, 0.16 * uv.y, 0);
  // Gusts run over the meadow, and each clump trembles a little by itself.
  float gust = sin(dot(position.xz, vec2(0.21, 0.13)) - time * 1.3);
  float tremble = sin(dot(position.xz, vec2(2.3, 3.1)) + time * 3.7);
  position.xz += uv.y * uv.y * (0.07 * gust + 0.05 + 0.02 * tremble) * vec2(1, 0.6);  // m
  position.y -= 0.8 * smoothstep(_Focus.z - _Focus.w, _Focus.z, distance(position.xz, _Focus.xy));
  gl_Position = ToClip(position);
}
)";

// The shared surface code goes first because main calls into it. InSheaf splits the width into
// five columns, each narrowing to a tip at 0.6 to 1 of the height, and what lies outside is
// discarded. The blend towards the ground's colour starts at 5 m and reaches 90 % at 26 m; over
// the same range normals straighten up and the glow through the tips fades.
const std::string grassFragment = std::string(ultraSurfaces) + R"(
uniform sampler2D _MainTex;
uniform sampler2D _Flower1;
uniform sampler2D _Flower2;
uniform float _Dry;
uniform float _Sheaves;
uniform float _QzWetness;
in vec3 position;
in vec3 normal;
in vec2 uv;
in vec4 color;
vec4 Picture() {
  vec2 at = vec2(uv.x, 1.0 - uv.y);
  vec4 grass = texture(_MainTex, at), first = texture(_Flower1, at), second = texture(_Flower2, at);
  return color.g < 0.25 ? grass : color.g < 0.75 ? first : second;
}
// Blades of different heights, side by side, where few are drawn.
bool InSheaf() {
  const float blades = 5.0;
  float blade = floor(uv.x * blades), tall = 0.6 + 0.4 * fract(7.3 * color.b + 0.618 * blade);
  return abs(uv.x * blades - blade - 0.5) < 0.45 * sqrt(max(1.0 - uv.y / tall, 0.0));
}
void main() {
  if (_Sheaves > 0.5 && color.a < 0.5 && !InSheaf()) discard;
  vec3 green = mix(ToLinear(vec3(0.24, 0.33, 0.10)), ToLinear(vec3(0.55, 0.64, 0.26)), uv.y);
  if (color.a > 0.5) {
    vec4 picture = Picture();
    if (picture.a < 0.4) discard;
    green = picture.rgb;
  }
  if (_Sheaves > 0.5 && color.a < 0.5) green *= 0.75;
  green *= color.r * mix(vec3(0.80, 0.86, 0.74), vec3(1.22, 1.08, 0.96), color.b);  // no clump like another
  green = mix(green, dot(green, vec3(0.3, 0.6, 0.1)) * vec3(1.7, 1.15, 0.5), _Dry * (0.6 + 0.4 * uv.y)) * (1.0 - 0.25 * _QzWetness);
  // Blades are darker at their feet. From afar they look like the ground between them, or they would sparkle.
  float far = smoothstep(5.0, 26.0, distance(position, eye));
  green = mix(green * (0.55 + 0.45 * uv.y), ToLinear(vec3(0.33, 0.41, 0.15)) * mix(vec3(1), vec3(1.5, 1.1, 1), _Dry), 0.9 * far);
  // A meadow is lit as a whole, and the sun shines through the tips.
  vec3 up = normalize(vec3(0, 1, 0) + 0.35 * (1.0 - far) * FacingNormal(normal));
  vec3 lit = green * LightOn(position, up);
  float through = pow(max(dot(normalize(position - eye), lightDirections[0].xyz), 0.0), 4.0);
  lit += green * uv.y * 0.5 * (1.0 - far) * through * lightColors[0].rgb * Shadow(position, up);
#ifdef ULTRA
  lit = UnderClouds(lit, position);
#endif
  outColor = vec4(WithFog(lit, position), 1);
}
)";

}  // namespace

void AddGrassShader(ShaderLibrary& shaders) {
  auto grass = std::make_unique<Shader>();
  grass->name = grassShader;
  // Shapes are cut out by discard and the output's alpha is 1, so nothing needs blending.
  grass->queue = cutoutQueue;
  // Blades are single strips seen from both sides, so no face may be culled.
  grass->passes = {{.vertex = grassVertex, .fragment = grassFragment, .cull = Cull::None}};
  shaders.Add(std::move(grass));
}
