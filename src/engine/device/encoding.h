#pragma once
#include <optional>
#include <string>
#include <string_view>

std::string Hex(std::string_view bytes);  // two lower-case digits for each byte

// Without padding.
std::string ToBase64Url(std::string_view bytes);
// None when the text has another character or an impossible length.
std::optional<std::string> FromBase64Url(std::string_view text);

// Lower-case hexadecimal digits that nobody can guess, for keys and file names.
std::string RandomId(size_t digits = 32);
