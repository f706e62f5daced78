#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "ui/label_cache.h"

class Engine;

// Keeps all texts on the screen in the player's language: those of the client's catalogue, and those of the
// phone's text module.
class DisplayLanguage {
 public:
  using ReadContent = std::function<std::string(const std::string& path)>;
  DisplayLanguage(Engine& engine, ReadContent readContent);
  ~DisplayLanguage();
  DisplayLanguage(const DisplayLanguage&) = delete;
  DisplayLanguage& operator=(const DisplayLanguage&) = delete;

  void SyncLanguage222(std::string_view language);  // first in each interface pass
  // Every text of the server goes this way before it is shown. The result lasts until the next frame.
  std::string_view ServerText(std::string_view text);

 private:
  std::string ReadServerText(std::string_view text) const;

  Engine& engine;
  const ReadContent readContent;
  std::string localeApplied222;  // empty: none yet
  QzLocalizedLabelCache serverTextCache;
};
