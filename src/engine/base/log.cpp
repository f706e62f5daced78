/*
 * Hands each line to the living captures or, when there are none, to stderr. A capture enters the
 * shared list when made and leaves it when destroyed. One mutex guards the list and the captured
 * lines, so threads may log while another counts.
 */
#include "engine/base/log.h"

#include <algorithm>
#include <cstdio>
#include <mutex>

namespace {
std::mutex lock;  // for the captures and their lines
std::vector<LogCapture*> captures;
}  // namespace

void Log(LogLevel level, std::string_view line) {
  std::lock_guard guard(lock);
  // Nested captures each get a copy, so the outer one also holds the inner one's lines.
  for (LogCapture* capture : captures) capture->lines.push_back({level, std::string(line)});
  if (!captures.empty()) return;
  const char* mark = level == LogLevel::Error ? "error: " : level == LogLevel::Warning ? "warning: " : "";
  std::fprintf(stderr, "%s%.*s\n", mark, static_cast<int>(line.size()), line.data());
}

void LogInfo(std::string_view line) { Log(LogLevel::Info, line); }
void LogWarning(std::string_view line) { Log(LogLevel::Warning, line); }
void LogError(std::string_view line) { Log(LogLevel::Error, line); }

LogCapture::LogCapture() {
  std::lock_guard guard(lock);
  captures.push_back(this);
}

LogCapture::~LogCapture() {
  std::lock_guard guard(lock);
  std::erase(captures, this);
}

std::vector<LogLine> LogCapture::Lines() const {
  std::lock_guard guard(lock);
  return lines;
}

// Must not lock here: Count does, and one thread can't lock a std::mutex twice.
bool LogCapture::Has(std::string_view start) const { return Count(start) > 0; }

int LogCapture::Count(std::string_view start) const {
  std::lock_guard guard(lock);
  return static_cast<int>(
      std::ranges::count_if(lines, [&](const LogLine& line) { return line.text.starts_with(start); }));
}
