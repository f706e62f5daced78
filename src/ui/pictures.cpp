#include "ui/pictures.h"

#include <algorithm>
#include <span>

#include "engine/base/log.h"
#include "engine/device/image.h"
#include "engine/gui/gui.h"
#include "engine/text/numbers.h"
#include "engine/text/split.h"
#include "ui/kit.h"

namespace {

std::optional<Rect> ReadPart(std::span<const std::string_view> edges) {
  float numbers[4];
  for (size_t i = 0; i < 4; ++i) {
    const std::optional<int32_t> number = ParseDigits<int32_t>(edges[i]);
    if (!number) return {};
    numbers[i] = static_cast<float>(*number);
  }
  const auto [left, top, right, bottom] = numbers;
  return Rect{left, top, right - left, bottom - top};
}

}  // namespace

std::optional<Rect> PartBetween(int left, int top, int right, int bottom) {
  if (left < 0 || top < 0 || left >= right || top >= bottom || std::max(right, bottom) > largestImageSide)
    return {};
  return Rect{float(left), float(top), float(right - left), float(bottom - top)};
}

// The reader raises what keeps it from reading; here that only means that there is no picture.
Texture* ReadPicture(const std::string& file, const Rect& part) {
  try {
    return UiKit::Now().questions.ContentPicture(file, part);
  } catch (const std::exception&) {
    return nullptr;
  }
}

Texture* AtlasSprite::Picture() {
  if (!texture) texture = ReadPicture(file, part);
  return texture.Get();
}

void LoadClassicUI() {
  UiKit& kit = UiKit::Now();
  auto& classic = kit.pictures.classic;
  const std::string catalogue = kit.questions.ContentText("ui/classic/catalog.tsv");
  classic.clear();
  for (std::string_view line : Lines(catalogue)) {
    const std::vector<std::string_view> fields = Split(line, '\t');
    if (fields.size() != 6) continue;
    if (const auto part = ReadPart(std::span(fields).subspan(2)))
      classic[std::string(fields[0])] = {.file = std::string(fields[1]), .part = *part, .texture = {}};
  }
  classic["equipment"] = {.file = "ui/pc-v105/equipment.tga", .part = {}, .texture = {}};
  classic["quests"] = {.file = "ui/premium-v109/quests.png", .part = {}, .texture = {}};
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
