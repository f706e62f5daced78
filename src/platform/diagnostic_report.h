#pragma once
#include <cstdint>
#include <string>
#include <string_view>

// What a report of a phone's faults tells. Nothing in it may say whose phone it is.
struct QzMobileDiagnosticData {
  std::string version, device, operatingSystem, gpu, api;
  std::string stage, map, season;
  int width = 0, height = 0;  // pixels
  int graphicsTier = 0;
  int actors = 0, renderable = 0, mounted = 0, loadedMounts = 0;
  int weather = 0, buffers = 0;
  int64_t parseCount = 0;
  float meanMs = 0, p95Ms = 0, wetness = 0;

  std::string essentials;
  int criticalFiles = 0;
  bool contentRoot = false;
  int arcticRaces = 0, arcticModels = 0;
  bool chestName = false, chestIcon = false;
};

struct QzMobileDiagnosticPolicy {
  static std::string Build(const QzMobileDiagnosticData& data);
  static std::string Text(std::string_view text);  // on one line, and not too long
  static std::string Number(float value);
};
