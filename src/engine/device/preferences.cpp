/*
 * Keeps settings in memory by key and stores them as one record file. The constructor loads the
 * file, or its backup when the file can't be read; setters change only the map and mark it
 * unsaved, until Save or the destructor writes everything anew. With an empty path nothing touches
 * the disk.
 */
#include "engine/device/preferences.h"

#include <filesystem>

#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/device/files.h"
#include "engine/json/record.h"
#include "engine/text/utf8.h"

namespace {

constexpr const char *backupEnding = ".bak", *damagedEnding = ".damaged";

struct Preference {
  std::string key;
  PreferenceValue value;
};
struct PreferencesFile {
  std::vector<Preference> preferences;
};

}  // namespace

Preferences::Preferences(std::string path) : file(std::move(path)) {
  // With an error code to fill, exists returns false instead of throwing.
  std::error_code locked;  // a folder that can't be entered; saving will tell
  if (file.empty() || !std::filesystem::exists(file, locked)) return;
  try {
    Load(file);
    return;
  } catch (const Error& failure) {
    LogWarning("PREFERENCES_DAMAGED " + std::string(failure.what()));
    // Remembered so that the next Save puts the broken file aside under another ending and leaves
    // the good backup alone.
    damaged = true;
  }
  try {
    Load(file + backupEnding);
  } catch (const Error& failure) {
    LogWarning("PREFERENCES_LOST " + std::string(failure.what()));
  }
}

Preferences::~Preferences() {
  // Save logs a failure instead of throwing it, which a destructor couldn't let out.
  if (unsaved) Save();
}

void Preferences::Load(const std::string& path) {
  auto saved = ReadRecord<PreferencesFile>(ReadFile(path));
  if (!saved) throw FormatError(path + " is blank");
  // Reached only when the whole file was read, so a failed load leaves the map as it was. Of two
  // equal keys the later one wins.
  for (auto& [key, value] : saved->preferences) values.insert_or_assign(std::move(key), std::move(value));
}

const PreferenceValue& Preferences::Find(std::string_view key) const {
  // Static, because callers get a reference. Its fields are empty, so a missing key gives the
  // fallback, just as one that holds another type does.
  static const PreferenceValue none;
  const auto found = values.find(key);
  return found == values.end() ? none : found->second;
}
bool Preferences::Has(std::string_view key) const { return values.contains(key); }
int Preferences::GetInt(std::string_view key, int fallback) const {
  return Find(key).whole.value_or(fallback);
}
float Preferences::GetFloat(std::string_view key, float fallback) const {
  return Find(key).decimal.value_or(fallback);
}
std::string Preferences::GetText(std::string_view key, std::string_view fallback) const {
  return Find(key).text.value_or(std::string(fallback));
}

void Preferences::Set(std::string_view key, PreferenceValue value) {
  // Replaces the whole value, so a key that held text and is set to a number no longer has the
  // text.
  values.insert_or_assign(std::string(key), std::move(value));
  unsaved = true;
}
void Preferences::SetInt(std::string_view key, int value) { Set(key, {.whole = value}); }
void Preferences::SetFloat(std::string_view key, float value) { Set(key, {.decimal = value}); }
void Preferences::SetText(std::string_view key, std::string_view value) {
  Set(key, {.text = RepairUtf8(std::string(value))});  // one broken text would make the whole file unreadable
}
void Preferences::Remove(std::string_view key) {
  const auto found = values.find(key);
  if (found == values.end()) return;
  values.erase(found);
  unsaved = true;
}

bool Preferences::Save() {
  if (file.empty()) {
    unsaved = false;
    return true;
  }
  try {
    const std::string pending = file + ".pending";
    // Made absolute first, since a bare file name has no parent folder to create.
    std::filesystem::create_directories(std::filesystem::absolute(file).parent_path());
    // WriteNewFile refuses a name that exists, so a leftover would block every later save.
    std::filesystem::remove(pending);  // left by a crash
    PreferencesFile saved;
    for (const auto& [key, value] : values) saved.preferences.push_back({key, value});
    WriteNewFile(pending, WriteRecord(saved));
    ReplaceFile(file, pending, file + (damaged ? damagedEnding : backupEnding));
    // Cleared only after the new file is in place: after a failure the changes still count as
    // unsaved, and the destructor tries again.
    damaged = unsaved = refused = false;
    return true;
  } catch (const std::exception& failure) {
    LogWarning("PREFERENCES_NOT_SAVED " + std::string(failure.what()));
    refused = true;
    return false;
  }
}
