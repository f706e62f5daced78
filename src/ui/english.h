#pragma once
#include <string>
#include <string_view>

#include "engine/gui/gui.h"

// The English forms of what is written in Hungarian alone: some interface texts, and all that the server
// says. There is one catalogue for the whole client. What it doesn't know comes back as it is.
struct QzEnglish222 {
  static inline bool English = false;  // what the player reads; set at the start of each interface pass

  static size_t Count();
  // Takes the place of the former rows. A FormatError at a bad row leaves the rows before it.
  static void Load(const std::string& document);
  static void Clear();

  static std::string_view Ui(std::string_view text);  // whole rows only
  // Also rows with placeholders. Draw or copy the result: it doesn't last beyond the frame.
  static std::string_view SystemText(std::string_view text);
  static size_t Remembered();                     // translations of server texts
  static bool IsSystemChannel(int chatLineType);  // such lines are the server's own texts
};

struct QzGui222 {
  static void Label(const Rect& rect, std::string_view hungarian, const Style& style) {
    gui::Label(rect, QzEnglish222::Ui(hungarian), style);
  }
};
