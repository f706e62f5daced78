#include <filesystem>
#include <unordered_map>

#include "companions/asset_library/effects.h"
#include "companions/asset_library/figures.h"
#include "companions/asset_library/library.h"
#include "engine/base/errors.h"
#include "engine/device/files.h"
#include "engine/device/image.h"

// The native asset library: plain C calls that give out the content's files and pictures. A path is looked
// up in a list that is made at set-up, so asking for a missing file costs no disk access, and no path
// leads out of the content.

namespace {

std::unordered_map<std::string, std::string> places;  // on the disk, by content path
Lent<std::string> files;
Lent<Image> images;
std::string failure;

void List(const std::string& folder) {
  namespace fs = std::filesystem;
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder))
    if (entry.is_regular_file())
      places.emplace(entry.path().lexically_relative(folder).generic_string(), entry.path().string());
}

}  // namespace

bool HasContent(const std::string& path) { return places.contains(path); }

std::string ReadContent(const std::string& path) {
  auto place = places.find(path);
  if (place == places.end()) throw InputOutputError(path + ": not in the content");
  std::string bytes = ReadFile(place->second);
  if (bytes.size() > INT32_MAX) throw InputOutputError(path + ": too large");
  return bytes;
}

void KeepFailure(const char* text) { failure = text; }

// Which folders the content is in; a file in the first hides one in the second. An empty name is no folder.
// 0: one of them can't be read.
ENTRY int64_t QzMorvSetup(const char* first, const char* second) {
  return Try([&]() -> int64_t {
    places.clear();
    ForgetFigures();
    ForgetEffects();
    for (const char* folder : {first, second})
      if (*folder) List(folder);
    return 1;
  });
}

ENTRY int64_t QzMorvRead(const char* path) {
  return Try([&] { return files.Give(ReadContent(path)); });
}
ENTRY int32_t QzMorvReadSize(int64_t handle) {
  const std::string* bytes = files.Find(handle);
  return bytes ? static_cast<int32_t>(bytes->size()) : 0;
}
ENTRY const char* QzMorvReadData(int64_t handle) {
  const std::string* bytes = files.Find(handle);
  return bytes ? bytes->data() : nullptr;
}
ENTRY void QzMorvReadFree(int64_t handle) { files.TakeBack(handle); }

ENTRY int64_t QzMorvImage(const char* path) {
  return Try([&] { return images.Give(ReadImage(ReadContent(path))); });
}
ENTRY int32_t QzMorvImageWidth(int64_t handle) {
  const Image* image = images.Find(handle);
  return image ? image->width : 0;
}
ENTRY int32_t QzMorvImageHeight(int64_t handle) {
  const Image* image = images.Find(handle);
  return image ? image->height : 0;
}
ENTRY const Color32* QzMorvImageData(int64_t handle) {
  const Image* image = images.Find(handle);
  return image ? image->pixels.data() : nullptr;
}
ENTRY void QzMorvImageFree(int64_t handle) { images.TakeBack(handle); }

ENTRY const char* QzMorvError() { return failure.c_str(); }

// For tests: what was given out and hasn't come back.
ENTRY int32_t QzMorvOpenHandles() { return openHandles; }
