/*
 * Records drawing work as a list of commands in the order of the calls, and carries out none of
 * it.
 */
#include "engine/render/command_buffer.h"

void CommandBuffer::GetTemporary(PropertyId texture, int width, int height, const TargetOptions& options) {
  commands.push_back(TakeTarget{texture, width, height, options});
}

void CommandBuffer::CopyActiveTargetTo(PropertyId texture) { commands.push_back(CopyTarget{texture}); }

void CommandBuffer::ReleaseTemporary(PropertyId texture) { commands.push_back(DropTarget{texture}); }

void CommandBuffer::SetGlobal(PropertyId id, PropertyValue value) {
  commands.push_back(SetValue{id, std::move(value)});
}

void CommandBuffer::DrawMesh(Handle<Mesh> mesh, const Mat4& place, Handle<Material> material, int part) {
  // The matrix is copied into the record, so the caller may change its own afterwards.
  commands.push_back(Draw{std::move(mesh), place, std::move(material), part});
}
