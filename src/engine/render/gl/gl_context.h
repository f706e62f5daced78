#pragma once
#include <memory>
#include <string>

#include "engine/base/math.h"

struct EngineOptions;

// An OpenGL ES 3 context: a window's, or one that only draws into targets. GL objects keep a weak
// pointer to theirs, since a texture may outlive the engine that drew it.
class GlContext {
 public:
  GlContext() = default;
  GlContext(const GlContext&) = delete;
  GlContext& operator=(const GlContext&) = delete;
  virtual ~GlContext() {
    if (current == this) current = nullptr;
  }

  void MakeCurrent() {
    if (current != this) Activate();
    current = this;
  }
  static GlContext* Current() { return current; }

  virtual IVec2 Size() const = 0;  // pixels; a window's may change
  virtual bool HasWindow() const = 0;
  virtual void ShowWindow() = 0;  // what was drawn into framebuffer 0
  virtual void FillDisplay(bool on) = 0;
  virtual std::string LastFault() const { return {}; }  // in the driver's words, where it has any

 private:
  virtual void Activate() = 0;
  static inline GlContext* current = nullptr;
};

std::shared_ptr<GlContext> OpenWindow(const EngineOptions& options);
std::shared_ptr<GlContext> OffScreenContext(IVec2 size);
