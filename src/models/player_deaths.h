#pragma once
#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

inline constexpr int playerDeathSchema = 171;
inline constexpr size_t playerDeathCount = 16;  // each class on foot and mounted
inline constexpr std::string_view playerDeathFolder = "appearance/player-death-v171/",
                                  playerDeathSounds = "audio/player-death-v171/",
                                  playerDeathCatalogue = "appearance/player-death-v171/catalog.json";

struct QzPlayerDeathCueV171 {
  float time = 0;  // s into the clip
  std::string path;
};
struct QzPlayerDeathEntryV171 {
  int race = 0;
  std::string root, clip;
  bool mounted = false;
  float seconds = 0;
  std::vector<QzPlayerDeathCueV171> cues;
};
struct QzPlayerDeathDataV171 {
  int schema = 0;
  std::vector<QzPlayerDeathEntryV171> entries;
};

// How players fall, and what one hears of it. `root`: the folder of their model.
class QzPlayerDeathCatalogueV171 {
 public:
  QzPlayerDeathCatalogueV171() = default;
  explicit QzPlayerDeathCatalogueV171(const std::string& text);  // throws a FormatError for what is wrong

  // None: nothing of their own.
  const QzPlayerDeathEntryV171* Try(int race, const std::string& root, bool mounted) const;
  const QzPlayerDeathEntryV171* Playback(int race, const std::string& root, const std::string& clip) const;
  static bool SoundPath(std::string_view path);

 private:
  std::map<std::pair<int, bool>, QzPlayerDeathEntryV171> entries;
};

// Hands out the sounds of one death as they become due, each once. What is late by more than a moment is
// never heard.
class QzPlayerDeathCursorV171 {
 public:
  // `revision`, `total` and `duration`: of what the model plays. The sounds live as long as the catalogue.
  std::vector<const QzPlayerDeathCueV171*> Collect(const QzPlayerDeathEntryV171* next, int newRevision,
                                                   double total, float duration);

 private:
  const QzPlayerDeathEntryV171* entry = nullptr;
  int revision = -1;
  size_t index = 0;  // of the next one
};
