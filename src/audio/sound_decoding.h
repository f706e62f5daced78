#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/sound/clip.h"

// The content's sound files. None: the file is damaged, or of another kind.

struct QzMorvPcmWave {
  static std::optional<Samples> TryDecode(std::string_view file);  // a WAVE file of at most 2 MiB
};

// The client's own container: a WAVE file whose samples are told by how they differ from what one expects
// after those before them, and packed.
struct QzMobPcmV174 {
  static std::optional<Samples> TryDecode(std::string_view file);  // or a plain WAVE file
  static std::string DecodeOriginal(std::string_view file);  // the WAVE file in it; throws what is wrong
};
