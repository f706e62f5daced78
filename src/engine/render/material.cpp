/*
 * Gives property names small numbers and keeps material values under them. A name is looked up as
 * text once, when its PropertyId is made; a PropertySet then compares numbers only, walking its
 * entries in order. The typed getters read through Find, and writes go through Put.
 */
#include "engine/render/material.h"

#include <algorithm>
#include <deque>
#include <unordered_map>

#include "engine/render/shader.h"

namespace {

struct Names {
  std::deque<std::string> byNumber;  // a deque, so that the views in `numbers` stay good
  std::unordered_map<std::string_view, int> numbers;
};
// Made on first use, so that ids kept in statics elsewhere can be constructed before main.
Names& KnownNames() {
  static Names names;
  return names;
}

}  // namespace

PropertyId::PropertyId(std::string_view name) {
  Names& names = KnownNames();
  if (auto known = names.numbers.find(name); known != names.numbers.end()) {
    number = known->second;
    return;
  }
  number = static_cast<int>(names.byNumber.size());
  // The key must view the deque's copy, since the caller's text may be gone later. The first name
  // gets 0, the next 1.
  names.numbers.emplace(names.byNumber.emplace_back(name), number);
}

const std::string& PropertyId::Name() const { return KnownNames().byNumber[static_cast<size_t>(number)]; }

void PropertySet::Put(PropertyId id, PropertyValue value) {
  // One counter for all sets: a copy shares its revision until either is written, even with an
  // equal value.
  static unsigned lastRevision = 0;
  revision = ++lastRevision;
  for (Entry& entry : entries) {
    if (entry.id != id) continue;
    entry.value = std::move(value);
    return;
  }
  entries.push_back({id, std::move(value)});
}

const PropertyValue* PropertySet::Find(PropertyId id) const {
  for (const Entry& entry : entries)
    if (entry.id == id) return &entry.value;
  return nullptr;
}

float PropertySet::Float(PropertyId id, float otherwise) const {
  const PropertyValue* value = Find(id);
  // A value of another type counts as not set.
  const float* number = value ? std::get_if<float>(value) : nullptr;
  return number ? *number : otherwise;
}

Vec4 PropertySet::Vector(PropertyId id, Vec4 otherwise) const {
  const PropertyValue* value = Find(id);
  const Vec4* vector = value ? std::get_if<Vec4>(value) : nullptr;
  return vector ? *vector : otherwise;
}

Mat4 PropertySet::Matrix(PropertyId id) const {
  const PropertyValue* value = Find(id);
  const Mat4* matrix = value ? std::get_if<Mat4>(value) : nullptr;
  return matrix ? *matrix : Mat4(1);
}

Texture* PropertySet::GetTexture(PropertyId id) const {
  const PropertyValue* value = Find(id);
  const Handle<Texture>* texture = value ? std::get_if<Handle<Texture>>(value) : nullptr;
  return texture ? texture->Get() : nullptr;
}

Material::Material(Handle<Shader> shader, std::string name)
    : name(std::move(name)), shader(std::move(shader)) {}

Shader* Material::GetShader() const { return shader.Get(); }

int Material::Queue() const {
  // Any number from 0 up wins over the shader's own.
  if (queue >= 0) return queue;
  return shader ? shader->queue : geometryQueue;
}
