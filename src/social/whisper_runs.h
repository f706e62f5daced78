#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/math.h"

// A message broken into lines, with its emojis in them.
struct QzWhisperRunsV166 {
  struct Run {
    std::string text;
    int emoji = 0;  // 0: it is text
    Rect rect;      // from the message's corner
  };
  using Measure = std::function<float(std::string_view text)>;  // its width

  QzWhisperRunsV166(std::string_view text, float width, float lineHeight, const Measure& measure);

  std::vector<Run> Runs;
  float Height = 0;
};
