#pragma once
#include <string>
#include <string_view>

#include "engine/base/backoff.h"
#include "ui/label_cache.h"

// Brings the catalogue of English texts and the phone's text module to the player's language. What fails is
// tried again a little later.
void SyncLanguage222();

// Every text of the server goes this way before it is shown. The result lasts until the next frame.
std::string_view ServerText(std::string_view text);

struct DisplayLanguageState {
  std::string localeApplied222;  // empty: none yet
  Backoff retry{.first = 1, .longest = 1};
  QzLocalizedLabelCache serverTextCache;
};
