#pragma once
#include <cstddef>
#include <string>
#include <string_view>

// Whole files at once. A failure is an InputOutputError that names the file.

std::string ReadFile(const std::string& path);
void WriteFile(const std::string& path, std::string_view bytes);  // in place of what was there
void AppendFile(const std::string& path, std::string_view bytes);

// For files that must survive a crash: write a new one beside the old, then put it in its place.
void WriteNewFile(const std::string& path,
                  std::string_view bytes);  // refuses to overwrite; on the disk when done
bool CopyToNewFile(const std::string& from, const std::string& to);  // false: there is one already
// At every moment there is a whole file at `path`. The old one is kept as `backup`, unless that is empty.
void ReplaceFile(const std::string& path, const std::string& replacement, const std::string& backup = {});
