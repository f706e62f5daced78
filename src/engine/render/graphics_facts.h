#pragma once
#include <string>

// What a graphics device is and can do.
struct GraphicsFacts {
  std::string deviceName, api;
  int largestTexture = 4096;
  bool halfFloatTargets = false, depthTextures = false, volumeTextures = false;
  bool dearSamples = false;  // the processor draws, which takes twice as long for smooth edges
};
