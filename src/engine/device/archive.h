#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

struct zip;

// Raw deflate without a wrapper. Anything but a sound stream of exactly `size` bytes is an InvalidDataError.
std::string Inflate(std::string_view packed, size_t size);

// A ZIP file, such as the application's package. What isn't one is an InvalidDataError.
class Archive {
 public:
  explicit Archive(const std::string& path);

  // As the archive has it on record; none when there is no entry of exactly this name.
  std::optional<uint64_t> Length(const std::string& name) const;
  // Unpacks no more than one byte beyond the recorded length, so an entry that lies about it shows
  // and can't fill the memory. Ask for the length first: it decides how much is too much.
  std::string Read(const std::string& name) const;

 private:
  struct Close {
    void operator()(zip* file) const;
  };
  std::unique_ptr<zip, Close> file;
};

// A new ZIP file with these entries, by name. A failure is an InputOutputError.
void WriteArchive(const std::string& path, const std::map<std::string, std::string>& entries);
