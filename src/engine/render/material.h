#pragma once
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/base/handle.h"
#include "engine/base/math.h"
#include "engine/render/texture.h"

class Shader;

// A shader property or global by name: "_MainTex". Names are counted through once, so that
// comparing them costs nothing; keep an id that is used every frame in a static.
class PropertyId {
 public:
  PropertyId(std::string_view name);
  PropertyId(const char* name) : PropertyId(std::string_view(name)) {}
  const std::string& Name() const;
  int Number() const { return number; }
  bool operator==(const PropertyId&) const = default;

 private:
  int number;
};

using PropertyValue = std::variant<float, Vec4, Mat4, Handle<Texture>, std::vector<Vec4>>;

// Values by property, few enough to search in order.
class PropertySet {
 public:
  struct Entry {
    PropertyId id;
    PropertyValue value;
  };

  void Set(PropertyId id, float value) { Put(id, value); }
  void Set(PropertyId id, int value) { Put(id, static_cast<float>(value)); }
  void Set(PropertyId id, Vec4 value) { Put(id, value); }
  void Set(PropertyId id, Color value) { Put(id, Vec4{value.r, value.g, value.b, value.a}); }
  void Set(PropertyId id, const Mat4& value) { Put(id, value); }
  void Set(PropertyId id, Handle<Texture> value) { Put(id, std::move(value)); }
  void Set(PropertyId id, std::vector<Vec4> value) { Put(id, std::move(value)); }

  const PropertyValue* Find(PropertyId id) const;
  float Float(PropertyId id, float otherwise = 0) const;
  Vec4 Vector(PropertyId id, Vec4 otherwise = Vec4(0)) const;
  Mat4 Matrix(PropertyId id) const;  // identity when not set
  Texture* GetTexture(PropertyId id) const;

  std::span<const Entry> All() const { return entries; }
  unsigned Revision() const { return revision; }  // sets with the same one hold the same values

 private:
  void Put(PropertyId id, PropertyValue value);
  std::vector<Entry> entries;
  unsigned revision = 0;
};

// A shader with its values: what a surface looks like. Its maker owns it.
class Material : public Tracked {
 public:
  explicit Material(Handle<Shader> shader, std::string name = {});
  ~Material() override = default;

  std::string name;
  PropertySet properties;
  int queue = -1;  // drawn in rising order; -1: the shader's own

  Shader* GetShader() const;
  void SetShader(Handle<Shader> other) { shader = std::move(other); }
  int Queue() const;

  // For sorting: which group of one view the material was last in.
  struct Group {
    unsigned view = 0;
    uint32_t number = 0;
  };
  mutable Group group;

 private:
  Handle<Shader> shader;
};
