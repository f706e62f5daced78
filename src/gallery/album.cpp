/*
 * Chooses the languages, screen sizes and moments to picture and writes the pictures as PNG files.
 * Save lets one frame pass whether or not a picture is wanted, so a scene runs the same way for
 * any wish. FailIfEmpty turns a wish that matched nothing into an error listing what was passed
 * over.
 */
#include "gallery/album.h"

#include <algorithm>
#include <filesystem>

#include "engine/base/errors.h"
#include "engine/base/find.h"
#include "engine/device/screenshot.h"
#include "engine/engine.h"
#include "engine/render/graphics.h"

namespace {

std::vector<Handset> HandsetsOf(const std::optional<IVec2>& size) {
  const std::vector<Handset> usual{{"1280x720", {1280, 720}, {0, 0, 1280, 720}},
                                   {"2400x1080-notch", {2400, 1080}, {120, 0, 2280, 1080}},
                                   {"1024x768", {1024, 768}, {0, 0, 1024, 768}}};
  if (!size) return usual;
  // A usual size brings its safe area along: 2400 x 1080 gets the notch of 120, while an unknown
  // size counts as safe all over.
  if (const auto* known = FindIn(usual, *size, &Handset::size)) return {*known};
  return {{std::to_string(size->x) + 'x' + std::to_string(size->y),
           *size,
           {0, 0, float(size->x), float(size->y)}}};
}

std::vector<std::string> LanguagesOf(const std::string& wanted) {
  if (wanted.empty()) return {"hu", "en"};
  return {wanted};
}

}  // namespace

Album::Album(const GalleryWish& wish)
    : languages(LanguagesOf(wish.language)), handsets(HandsetsOf(wish.size)), folder(wish.folder) {
  // Without a slash the whole wish is the part, and the empty moment lets all of its pictures
  // through.
  const size_t slash = wish.part.find('/');
  part = wish.part.substr(0, slash);
  if (slash != wish.part.npos) moment = wish.part.substr(slash + 1);
  if (!folder.empty()) std::filesystem::create_directories(folder);
}

bool Album::Wants(std::string_view picture) const {
  // For "layout/editor" both "editor" and "layout-editor" match.
  return moment.empty() || picture == moment || picture == part + '-' + moment;
}

void Album::Save(Engine& engine, const std::string& picture, const std::string& shownOn) {
  if (!Wants(picture)) {
    passed.insert(picture);
    return engine.Frame();
  }
  // Counts as found even without a folder, where nothing is written.
  empty = false;
  if (folder.empty()) return engine.Frame();
  engine.graphics.watched = true;
  engine.Frame();
  engine.graphics.watched = false;
  if (!SaveScreenshot(engine.graphics, folder + '/' + picture + shownOn + ".png"))
    throw InputOutputError("No picture can be saved in " + folder);
}

void Album::FailIfEmpty() const {
  if (!empty) return;
  std::string message = "The gallery has no " + part + '/' + moment + ". This part's moments are:";
  for (const std::string& name : passed) message += "\n  " + name;
  throw InvalidOperationError(message);
}
