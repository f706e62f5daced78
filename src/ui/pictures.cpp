/*
 * Loads pictures of the content and keeps them in the kit for drawing. LoadClassicUI fills the
 * table of sprites that ClassicTexture and Classic look in, and a sprite's texture is read when it
 * is first wanted. ContentImage keeps whole files by path instead.
 */
#include "ui/pictures.h"

#include "engine/base/log.h"
#include "engine/gui/gui.h"
#include "ui/kit.h"

// The reader raises what keeps it from reading; here that only means that there is no picture.
Texture* ReadPicture(const std::string& file, const Rect& part) {
  try {
    return UiKit::Now().questions.ContentPicture(file, part);
  } catch (const std::exception&) {
    return nullptr;
  }
}

void LoadClassicUI() {
  UiKit& kit = UiKit::Now();
  auto& classic = kit.pictures.classic;
  // Read before the clear, so that a failure here leaves the sprites of an earlier load in place.
  const std::string catalogue = kit.questions.ContentText("ui/classic/catalog.tsv");
  classic.clear();
  for (const SpriteEntry& entry : ReadSpriteTable(catalogue))
    if (const auto sprite = SpriteOf(entry)) classic.insert_or_assign(entry.key, *sprite);
  // Set after the loop, so these two replace catalogue entries with the same key.
  classic["equipment"] = {.file = "ui/pc-v105/equipment.tga"};
  classic["quests"] = {.file = "ui/premium-v109/quests.png"};
  LogInfo("QZ_MORV_CLASSIC_UI_READY sprites=" + std::to_string(classic.size()));
}

Texture* ClassicTexture(std::string_view key) {
  auto& classic = UiKit::Now().pictures.classic;
  const auto sprite = classic.find(key);
  return sprite == classic.end() ? nullptr : sprite->second.Picture();
}

bool Classic(std::string_view key, const Rect& rect) {
  Texture* picture = ClassicTexture(key);
  if (picture) gui::Picture(rect, picture);
  return picture;
}

Texture* ContentImage(std::string_view file) {
  auto& images = UiKit::Now().pictures.images;
  const auto known = images.find(file);
  if (known != images.end()) return known->second.Get();
  const std::string path(file);
  return (images[path] = ReadPicture(path, {})).Get();
}
