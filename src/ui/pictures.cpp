#include "ui/pictures.h"

#include "engine/gui/gui.h"
#include "ui/kit.h"

namespace {

// The reader raises what keeps it from reading; here that only means that there is no picture.
Texture* Read(const std::string& file, const Rect& part) {
  try {
    return UiKit::Now().questions.ContentPicture(file, part);
  } catch (const std::exception&) {
    return nullptr;
  }
}

}  // namespace

bool Classic(std::string_view key, const Rect& rect) {
  const auto& classic = UiKit::Now().pictures.classic;
  const auto sprite = classic.find(std::string(key));
  if (sprite == classic.end()) return false;
  Texture* picture = Read(sprite->second.file, sprite->second.part);
  if (picture) gui::Picture(rect, picture);
  return picture;
}

Texture* Tex238(std::string_view id) {
  const auto [known, isNew] = UiKit::Now().pictures.socialImages238.try_emplace(std::string(id));
  if (isNew) known->second = Read("ui/social238/" + known->first + ".png", {});
  return known->second.Get();
}
