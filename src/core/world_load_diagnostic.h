#pragma once
#include <string>
#include <string_view>

class Engine;

// One line for each phase of a world load, in the log and in a file that players can send. Writing it never
// disturbs the load.
class QzWorldLoadDiagnostic {
 public:
  explicit QzWorldLoadDiagnostic(Engine& engine) : engine(engine) {}

  struct World {
    std::string_view map;  // empty: none
    size_t actors = 0, textures = 0;
  };
  void Record(std::string_view phase, int generation, const World& world);

 private:
  std::string Memory() const;

  Engine& engine;
};
