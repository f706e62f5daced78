#pragma once
#include <stdexcept>
#include <string>

// An error has a kind and a text. The kind's name reaches players and the log
// ("Android-híd hiba: InputOutputError"), so the names are fixed.
class Error : public std::runtime_error {
 public:
  Error(std::string kind, const std::string& text) : std::runtime_error(text), kind(std::move(kind)) {}
  const std::string& Kind() const { return kind; }

 private:
  std::string kind;
};

struct ArgumentError : Error {
  explicit ArgumentError(const std::string& text) : Error("ArgumentError", text) {}
};
struct ArgumentRangeError : Error {
  explicit ArgumentRangeError(const std::string& argument) : Error("ArgumentRangeError", argument) {}
};
struct FormatError : Error {
  explicit FormatError(const std::string& text) : Error("FormatError", text) {}
};
struct InvalidDataError : Error {
  explicit InvalidDataError(const std::string& text) : Error("InvalidDataError", text) {}
};
struct EndOfDataError : Error {
  explicit EndOfDataError(const std::string& text) : Error("EndOfDataError", text) {}
};
struct InvalidOperationError : Error {
  explicit InvalidOperationError(const std::string& text) : Error("InvalidOperationError", text) {}
};
struct InputOutputError : Error {
  explicit InputOutputError(const std::string& text) : Error("InputOutputError", text) {}
};
struct DuplicateKeyError : Error {
  explicit DuplicateKeyError(const std::string& text) : Error("DuplicateKeyError", text) {}
};
struct ModuleError : Error {  // a companion module
  explicit ModuleError(const std::string& text) : Error("ModuleError", text) {}
};
struct LibraryError : Error {  // a native library
  explicit LibraryError(const std::string& text) : Error("LibraryError", text) {}
};

// The kind's name of any failure; what isn't an Error of ours is an "UnexpectedError".
std::string KindOf(const std::exception& failure);
