#pragma once
#include <map>
#include <optional>
#include <string>
#include <string_view>

struct PreferenceValue {  // one of these
  std::optional<int> whole;
  std::optional<float> decimal;
  std::optional<std::string> text;
};

// Settings that outlive the run. Setting one changes the memory only; Save writes the file.
// What is unsaved when the client ends is saved then.
class Preferences {
 public:
  explicit Preferences(std::string file);  // empty: in memory only
  ~Preferences();
  Preferences(const Preferences&) = delete;
  Preferences& operator=(const Preferences&) = delete;

  bool Has(std::string_view key) const;
  // The fallback also stands in for a value of another type.
  int GetInt(std::string_view key, int fallback = 0) const;
  float GetFloat(std::string_view key, float fallback = 0) const;
  std::string GetText(std::string_view key, std::string_view fallback = "") const;

  void SetInt(std::string_view key, int value);
  void SetFloat(std::string_view key, float value);
  void SetText(std::string_view key, std::string_view value);
  void Remove(std::string_view key);

  // False, with a warning in the log, when the disk refused. The former file is intact then, and the
  // values stay in memory.
  bool Save();
  bool Unsaved() const { return unsaved; }
  bool Refused() const { return refused; }  // by the disk, the last time

 private:
  const PreferenceValue& Find(std::string_view key) const;
  void Set(std::string_view key, PreferenceValue value);
  void Load(const std::string& path);

  std::string file;
  std::map<std::string, PreferenceValue, std::less<>> values;
  bool unsaved = false, refused = false;
  bool damaged = false;  // the file on the disk; the backup then holds the last good values
};
