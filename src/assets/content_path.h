#pragma once
#include <initializer_list>
#include <string_view>

// Which paths the content's tables may name.

// In the folder, which ends in "/", and without a ".." that could lead out of it.
bool IsInFolder(std::string_view path, std::string_view folder);

bool IsLowerHex(std::string_view text);  // only 0 to 9 and a to f; true when empty
// In the folder, by a name of so many such digits, and with one of the endings.
bool IsHashed(std::string_view path, std::string_view folder, size_t digits,
              std::initializer_list<std::string_view> endings);
inline constexpr size_t rootDigits = 24, fileDigits = 64;  // of models' folders, and of single files
