#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "development/switch_rules.h"
#include "session/systems_document.h"

struct QzNamedSwitchProfileV161 {
  int id = 0;
  std::string name;
  SwitchTargets goals;  // a whole plan
};

struct QzSwitchProfileDocumentV161 {
  int schema = 0;
  std::vector<QzNamedSwitchProfileV161> profiles;
};

struct QzSwitchProfileReadV161 {
  bool usable = false;     // it may be shown and changed
  bool recovered = false;  // from the backup
  std::string token;       // which version of the file it was
  std::string error;       // empty: none
  QzSwitchProfileDocumentV161 document;
};

// The plans that the player keeps on the phone, under names. Their file is whole at every moment, and one
// that can't be read is never written over.
struct QzSwitchProfilesV161 {
  static constexpr std::string_view file =
      "switchbot-profiles-v1.json";  // in the folder for the client's own
  static constexpr size_t MaxBytes = 524'288, MaxProfiles = 128;
  static constexpr int longestName = 32;  // UTF-16 units

  using Document = QzSwitchProfileDocumentV161;
  using Found = QzSwitchProfileReadV161;

  static std::optional<std::string> Name(std::string_view raw);  // trimmed; none: nothing can be called that
  static bool Goals(const SwitchTargets& goals);                 // a plan, for whatever item
  static bool IsDocument(const Document& document);
  // Changed copies; none: that can't be done.
  static std::optional<Document> Add(const Document& document, std::string_view name,
                                     const SwitchTargets& goals);
  static std::optional<Document> Delete(const Document& document, int id);

  static Found Read(const std::string& path);
  // Only in place of what was observed. Gives what is in the file now; none: it wasn't saved.
  static std::optional<Found> Commit(const std::string& path, const Found& observed,
                                     const Document& document);
};
