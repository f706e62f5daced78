#include "engine/device/files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <filesystem>
#include <system_error>
#include <utility>

#include "engine/base/errors.h"

namespace {

constexpr size_t leastRead = 4096;
constexpr mode_t everybody = 0666;  // as far as the user's own mask allows
constexpr mode_t ownerOnly = 0600;  // settings and names are nobody else's business

[[noreturn]] void Fail(const std::string& path, int code = errno) {
  throw InputOutputError(path + ": " + std::generic_category().message(code));
}

class OpenFile {
 public:
  OpenFile(const std::string& path, int flags, mode_t access = everybody)
      : path(path), descriptor(open(path.c_str(), flags | O_CLOEXEC, access)) {
    if (descriptor < 0) Fail(path);
  }
  ~OpenFile() {
    if (descriptor >= 0) close(descriptor);
  }
  OpenFile(const OpenFile&) = delete;
  OpenFile& operator=(const OpenFile&) = delete;

  std::string Read() {
    struct stat facts;
    if (fstat(descriptor, &facts) != 0) Fail(path);
    // The size is a guess: the system's own files say 0, and others may grow meanwhile.
    std::string bytes(facts.st_size + 1, '\0');
    size_t filled = 0;
    for (;;) {
      if (filled == bytes.size()) bytes.resize(2 * filled + leastRead);
      const ssize_t count = read(descriptor, bytes.data() + filled, bytes.size() - filled);
      if (count < 0 && errno == EINTR) continue;
      if (count < 0) Fail(path);
      if (count == 0) break;
      filled += count;
    }
    bytes.resize(filled);
    return bytes;
  }

  void Write(std::string_view bytes) {
    while (!bytes.empty()) {
      const ssize_t count = write(descriptor, bytes.data(), bytes.size());
      if (count < 0 && errno == EINTR) continue;
      if (count < 0) Fail(path);
      bytes.remove_prefix(count);
    }
  }

  void Sync() {
    if (fsync(descriptor) != 0) Fail(path);
  }

  void Close() {  // some file systems tell only now that a write has failed
    if (close(std::exchange(descriptor, -1)) != 0) Fail(path);
  }

  // Writes all and closes; after a failure no part stays behind.
  void Fill(std::string_view bytes, bool sync) {
    try {
      Write(bytes);
      if (sync) Sync();
      Close();
    } catch (const InputOutputError&) {
      std::error_code none;
      if (std::filesystem::is_regular_file(path, none)) unlink(path.c_str());
      throw;
    }
  }

 private:
  const std::string path;
  int descriptor;
};

// Without this a new name may be lost in a power cut, although the file's bytes are safe.
void SyncFolderOf(const std::string& path) {
  const std::string folder = std::filesystem::path(path).parent_path().string();
  OpenFile(folder.empty() ? "." : folder, O_RDONLY | O_DIRECTORY).Sync();
}

void Rename(const std::string& from, const std::string& to) {
  if (rename(from.c_str(), to.c_str()) != 0) Fail(to);
}

// At every moment there is a whole file at `to`, or none.
void Copy(const std::string& from, const std::string& to) {
  const std::string pending = to + ".new";
  unlink(pending.c_str());  // left by a crash
  WriteNewFile(pending, ReadFile(from));
  Rename(pending, to);
}

// A second name for the same file; a copy where the file system knows no such thing.
void KeepAs(const std::string& backup, const std::string& path) {
  const std::string pending = backup + ".new";
  unlink(pending.c_str());
  if (link(path.c_str(), pending.c_str()) == 0)
    Rename(pending, backup);
  else if (errno != ENOENT)  // else there is nothing to keep yet
    Copy(path, backup);
}

}  // namespace

std::string ReadFile(const std::string& path) { return OpenFile(path, O_RDONLY).Read(); }

void WriteFile(const std::string& path, std::string_view bytes) {
  OpenFile(path, O_WRONLY | O_CREAT | O_TRUNC).Fill(bytes, false);
}

void AppendFile(const std::string& path, std::string_view bytes) {
  OpenFile file(path, O_WRONLY | O_CREAT | O_APPEND);
  file.Write(bytes);
  file.Close();
}

void WriteNewFile(const std::string& path, std::string_view bytes) {
  OpenFile(path, O_WRONLY | O_CREAT | O_EXCL, ownerOnly).Fill(bytes, true);
}

bool CopyToNewFile(const std::string& from, const std::string& to) {
  if (access(to.c_str(), F_OK) == 0) return false;
  Copy(from, to);
  return true;
}

void ReplaceFile(const std::string& path, const std::string& replacement, const std::string& backup) {
  if (!backup.empty()) KeepAs(backup, path);
  Rename(replacement, path);
  SyncFolderOf(path);
}
