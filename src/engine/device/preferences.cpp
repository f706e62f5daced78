#include "engine/device/preferences.h"

#include <simdjson.h>

#include <charconv>
#include <cmath>
#include <filesystem>

#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/device/files.h"
#include "engine/text/utf8.h"

// The file is one JSON object. A whole number is an int, one with a decimal point a float.

namespace {

constexpr const char* backupEnding = ".bak";

std::string Quoted(const std::string& text) {
  std::string quoted = "\"";
  for (char c : RepairUtf8(text)) {  // one broken text would make the whole file unreadable
    if (c == '"' || c == '\\') quoted += '\\';
    if (static_cast<unsigned char>(c) >= 0x20) {
      quoted += c;
    } else {
      char escaped[8];
      std::snprintf(escaped, sizeof escaped, "\\u%04x", c);
      quoted += escaped;
    }
  }
  return quoted + '"';
}

std::string Written(int value) { return std::to_string(value); }
std::string Written(const std::string& value) { return Quoted(value); }
std::string Written(float value) {
  if (!std::isfinite(value)) return "null";
  char digits[32];
  std::string text(digits, std::to_chars(digits, std::end(digits), value).ptr);
  return text.find_first_of(".e") == std::string::npos ? text + ".0" : text;
}

using Values = std::map<std::string, std::variant<int, float, std::string>, std::less<>>;

std::string Written(const Values& values) {
  std::string text = "{";
  for (const auto& [key, value] : values) {
    if (text.size() > 1) text += ',';
    text += "\n" + Quoted(key) + ": " + std::visit([](const auto& known) { return Written(known); }, value);
  }
  return text + "\n}\n";
}

Values ReadValues(const std::string& path) {
  simdjson::dom::parser parser;
  Values values;
  for (const auto& [key, value] : simdjson::dom::object(parser.parse(ReadFile(path)))) {
    if (value.is_string()) values[std::string(key)] = std::string(value.get_string().value());
    if (value.is_double()) values[std::string(key)] = static_cast<float>(value.get_double().value());
    if (value.is_int64()) values[std::string(key)] = static_cast<int>(value.get_int64().value());
  }
  return values;
}

}  // namespace

Preferences::Preferences(std::string path) : file(std::move(path)) {
  if (file.empty() || !std::filesystem::exists(file)) return;
  try {
    values = ReadValues(file);
    return;
  } catch (const std::exception& failure) {
    LogWarning("PREFERENCES_DAMAGED " + std::string(failure.what()));
    damaged = true;
  }
  try {
    values = ReadValues(file + backupEnding);
  } catch (const std::exception& failure) {
    LogWarning("PREFERENCES_LOST " + std::string(failure.what()));
  }
}

Preferences::~Preferences() {
  if (unsaved) Save();
}

bool Preferences::Has(std::string_view key) const { return values.contains(key); }

template <class T>
const T* Preferences::Find(std::string_view key) const {
  const auto found = values.find(key);
  return found == values.end() ? nullptr : std::get_if<T>(&found->second);
}
int Preferences::GetInt(std::string_view key, int fallback) const {
  const int* value = Find<int>(key);
  return value ? *value : fallback;
}
float Preferences::GetFloat(std::string_view key, float fallback) const {
  const float* value = Find<float>(key);
  return value ? *value : fallback;
}
std::string Preferences::GetText(std::string_view key, std::string_view fallback) const {
  const std::string* value = Find<std::string>(key);
  return value ? *value : std::string(fallback);
}

void Preferences::Set(std::string_view key, Value value) {
  values.insert_or_assign(std::string(key), std::move(value));
  unsaved = true;
}
void Preferences::SetInt(std::string_view key, int value) { Set(key, value); }
void Preferences::SetFloat(std::string_view key, float value) { Set(key, value); }
void Preferences::SetText(std::string_view key, std::string_view value) { Set(key, std::string(value)); }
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
    std::filesystem::create_directories(std::filesystem::absolute(file).parent_path());
    std::filesystem::remove(pending);  // left by a crash
    WriteNewFile(pending, Written(values));
    ReplaceFile(file, pending, damaged ? "" : file + backupEnding);  // a damaged file is no backup
    damaged = unsaved = false;
    return true;
  } catch (const std::exception& failure) {
    LogWarning("PREFERENCES_NOT_SAVED " + std::string(failure.what()));
    return false;
  }
}
