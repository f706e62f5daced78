#pragma once
#include <string>
#include <string_view>
#include <vector>

// Diagnostics: one upper-case tag, then key=value pairs. Harnesses and tests compare the lines,
// so their texts are part of the behaviour. Never log a password, a token or a draft.
// Any thread may log.
void LogInfo(std::string_view line);
void LogWarning(std::string_view line);
void LogError(std::string_view line);

enum class LogLevel { Info, Warning, Error };

struct LogLine {
  LogLevel level;
  std::string text;
};

// Collects all lines while it lives, and keeps them from the terminal. Captures nest.
class LogCapture {
 public:
  LogCapture();
  ~LogCapture();
  LogCapture(const LogCapture&) = delete;
  LogCapture& operator=(const LogCapture&) = delete;

  std::vector<LogLine> Lines() const;
  bool Has(std::string_view start) const;  // a line that begins so
  int Count(std::string_view start) const;

 private:
  friend void Log(LogLevel level, std::string_view line);
  std::vector<LogLine> lines;
};
