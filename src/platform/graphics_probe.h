#pragma once
#include <string>
#include <vector>

#include "engine/scene/routine.h"

class QzMorvGame;

// What a graphics tier costs.
struct GraphicsMeasurement {
  int tier = 0, width = 0, height = 0;  // pixels of the screen
  int buffers = 0, aoWidth = 0, aoHeight = 0;
  float averageMs = 0, p95Ms = 0;  // from one frame to the next
  std::string effects, limitation;
};

// The file that the probe leaves behind.
struct GraphicsProof {
  std::string version, device, gpu;
  bool offline = true, physicalPhone = false;
  std::vector<GraphicsMeasurement> measurements;
};

// Tries out all tiers in the world without a server, each for some seconds, once in a run.
class GraphicsProbe {
 public:
  explicit GraphicsProbe(QzMorvGame& game) : game(game) {}
  void Poll();  // each frame

 private:
  Routine Run();
  GraphicsMeasurement Measure() const;
  bool Write(std::vector<GraphicsMeasurement> measurements) const;

  QzMorvGame& game;
  bool started = false;
};
