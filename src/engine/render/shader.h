#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/handle.h"
#include "engine/render/material.h"

// The numbers are those that materials store in properties such as `_SrcBlend`.
enum class Blend {
  Zero = 0,
  One = 1,
  TargetColor = 2,
  SourceColor = 3,
  OneMinusTargetColor = 4,
  SourceAlpha = 5,
  OneMinusSourceColor = 6,
  TargetAlpha = 7,
  OneMinusTargetAlpha = 8,
  OneMinusSourceAlpha = 10,
};
enum class Cull { None, Front, Back };
enum class DepthTest { Always, LessEqual, Less, Equal, GreaterEqual, Never };

// A fixed value, or the name of the material's property that holds it (the shader's default otherwise).
template <class T>
struct Setting {
  T value{};
  std::optional<PropertyId> from{};
  Setting(T value) : value(value) {}
  Setting(PropertyId from) : from(from) {}
  T In(const PropertySet& properties, const PropertySet& defaults) const {
    if (!from) return value;
    return static_cast<T>(static_cast<int>(properties.Float(*from, defaults.Float(*from))));
  }
};

struct ShaderPass {
  // GLSL ES 3.00; the device puts its prelude in front (see gl/prelude.h). There are ready-made ones in
  // shader_stages.h.
  std::string vertex, fragment;
  Setting<Blend> source = Blend::One, target = Blend::Zero;
  std::optional<Setting<Blend>> sourceAlpha{}, targetAlpha{};  // none: as the colours
  Setting<bool> depthWrite = true;
  DepthTest depthTest = DepthTest::LessEqual;
  Cull cull = Cull::Back;
  float depthSlope = 0, depthOffset = 0;
};

// Above lastOpaqueQueue things are drawn from back to front, after the sky.
inline constexpr int geometryQueue = 2000, cutoutQueue = 2450, lastOpaqueQueue = 2500,
                     transparentQueue = 3000;

// A program by name: "Qz/OriginalSurface". Each subsystem adds its own to the library.
class Shader : public Tracked {
 public:
  ~Shader() override = default;

  std::string name;
  int queue = geometryQueue;
  std::vector<ShaderPass> passes;
  std::optional<ShaderPass> shadowPass;  // none: casts no shadow
  PropertySet defaults;                  // for what a material doesn't set
  bool supported = true;                 // the device clears it when the program can't be built

  // Another one that is drawn in its place where the device can, while `mostDetail` reaches its `detail`.
  Handle<Shader> richer;
  int detail = 200, mostDetail = 600;

  // For the graphics device.
  mutable std::shared_ptr<void> deviceSide;
};

class ShaderLibrary {
 public:
  Shader& Add(std::unique_ptr<Shader> shader);  // replaces one of the same name
  Handle<Shader> Find(std::string_view name) const;

  std::function<void(Shader&)> build;  // the device's; called for each new one

 private:
  std::vector<std::unique_ptr<Shader>> shaders;
};
