#pragma once
#include <optional>
#include <string>
#include <vector>

// What the helper can answer with: its book, "ui/qz72/help.json", which only comes with the application, and
// what the client knows about its own settings and controls. Records are as in the file; lengths count UTF-16
// units.

struct QzHelpNpc272 {
  std::string key, name, location;
  int race = 0, route = 0;
};

struct QzHelpRecord272 {
  std::string id;        // unique in its language
  std::string language;  // "hu" or "en"
  std::string title, body;
  std::string action;                // what its button opens: see HelpActions
  std::string guideKey;              // of the guide's topic about it
  std::vector<std::string> aliases;  // other words for it. Phrases have to stand in a question as they are
  std::vector<QzHelpNpc272> npcs;    // whom it is about
  int settingsCategory = -1, settingsPage = 0;
};

struct QzHelpBook272 {
  static constexpr int current = 272;

  int schema = 0;
  std::optional<std::vector<QzHelpRecord272>> records;
};

namespace help_limits {
inline constexpr size_t records = 512, id = 120, title = 200, body = 24'000;  // records: in each language
}

struct QzHelpSettings272 {
  static std::vector<QzHelpRecord272> Records();  // that the client brings along, in both languages
};
