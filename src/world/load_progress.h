#pragma once
#include <string>
#include <string_view>

// How far a world is prepared.
struct QzWorldLoadProgress {
  float Value = 0;                 // 0..1
  std::string Phase = "metadata";  // then "terrain", "decorations", and "ready" or "failed"

  void Report(std::string_view phase, int done, int total);  // never goes back
  void Complete();
  void Fail();
};
