#pragma once
#include <string>
#include <variant>
#include <vector>

#include "engine/render/material.h"
#include "engine/render/mesh.h"

// Drawing work recorded once and carried out by a camera at one of its events.
class CommandBuffer : public Tracked {
 public:
  explicit CommandBuffer(std::string name) : name(std::move(name)) {}
  ~CommandBuffer() override = default;
  std::string name;

  // A target that lives until it is released, known to shaders under its name.
  void GetTemporary(PropertyId texture, int width, int height, const TargetOptions& options);
  void CopyActiveTargetTo(PropertyId texture);
  void ReleaseTemporary(PropertyId texture);
  void SetGlobal(PropertyId id, PropertyValue value);
  void DrawMesh(Handle<Mesh> mesh, const Mat4& place, Handle<Material> material, int part = 0);

  struct TakeTarget {
    PropertyId texture;
    int width, height;
    TargetOptions options;
  };
  struct CopyTarget {
    PropertyId texture;
  };
  struct DropTarget {
    PropertyId texture;
  };
  struct SetValue {
    PropertyId id;
    PropertyValue value;
  };
  struct Draw {
    Handle<Mesh> mesh;
    Mat4 place;
    Handle<Material> material;
    int part;
  };
  using Command = std::variant<TakeTarget, CopyTarget, DropTarget, SetValue, Draw>;
  const std::vector<Command>& Commands() const { return commands; }

 private:
  std::vector<Command> commands;
};
