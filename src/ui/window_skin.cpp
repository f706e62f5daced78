#include "ui/window_skin.h"

#include "assets/content_path.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/gui/gui.h"
#include "engine/text/numbers.h"
#include "engine/text/split.h"
#include "ui/kit.h"
#include "ui/window_layout.h"

namespace {

constexpr std::string_view folder = "ui/pc-frames-v053/";
constexpr int largestSheet = 8192;  // pixels
constexpr std::string_view PcNineSuffixes[] = {"TL", "T", "TR", "L", "Base", "R", "BL", "B", "BR"};

void LoadPcWindowSkin(UiKit& kit) {
  WindowSkinState& skin = kit.windowSkin;
  if (!skin.pcWindowSprites.empty() || !skin.retry.Due(kit.Clock())) return;
  try {
    const std::string catalogue = kit.questions.ContentText(std::string(folder) + "catalog.tsv");
    for (std::string_view line : Lines(catalogue))
      if (auto row = TryCatalogRow(line))
        skin.pcWindowSprites.try_emplace(std::string(row->first), row->second);
    if (skin.pcWindowSprites.empty()) throw FormatError("Empty PC window catalogue");
  } catch (const std::exception&) {
    skin.retry.Failed(kit.Clock());
    LogWarning("QZ_MORV_PC_WINDOW_SKIN_FALLBACK catalog unavailable");
  }
}

}  // namespace

std::optional<std::pair<std::string_view, PcWindowSprite>> TryCatalogRow(std::string_view line) {
  const std::vector<std::string_view> fields = Split(line, '\t');
  if (line.starts_with('#') || fields.size() != 6 || fields[0].empty()) return {};
  const std::string_view file = fields[1];
  if (!IsInFolder(file, folder) || file.find('\\') != file.npos) return {};
  const auto left = ParseDigits<int32_t>(fields[2]), top = ParseDigits<int32_t>(fields[3]),
             right = ParseDigits<int32_t>(fields[4]), bottom = ParseDigits<int32_t>(fields[5]);
  if (!left || !top || !right || !bottom || std::max(*right, *bottom) > largestSheet) return {};
  const auto crop = PartBetween(*left, *top, *right, *bottom);
  if (!crop) return {};
  return {{fields[0], {.file = std::string(file), .crop = *crop}}};
}

Texture* PcWindowTexture(std::string_view key) {
  UiKit& kit = UiKit::Now();
  LoadPcWindowSkin(kit);
  const auto found = kit.windowSkin.pcWindowSprites.find(key);
  if (found == kit.windowSkin.pcWindowSprites.end()) return nullptr;
  PcWindowSprite& sprite = found->second;
  if (sprite.texture || !sprite.retry.Due(kit.Clock())) return sprite.texture.Get();
  sprite.texture = ReadPicture(sprite.file, sprite.crop);
  if (!sprite.texture) {
    sprite.retry.Failed(kit.Clock());
    LogWarning("QZ_MORV_PC_WINDOW_SPRITE_FALLBACK key=" + found->first);
  }
  return sprite.texture.Get();
}

bool DrawPcFrame(const Rect& rect, std::string_view frame, float corner) {
  if (!(rect.width > 0 && rect.height > 0)) return false;
  if (frame == "board" || frame == "thin" || frame == "gold") {
    PremiumSurface198(rect, frame == "board" ? SurfaceRole::Shell : SurfaceRole::Panel);
    return true;
  }
  Texture* pictures[QzPcWindowLayout::pieces];
  bool complete = true;
  for (int i = 0; i < QzPcWindowLayout::pieces; ++i) {
    pictures[i] = PcWindowTexture(std::string(frame).append(PcNineSuffixes[i]));
    complete = complete && pictures[i];
  }
  if (!complete) return false;
  for (int i = 0; i < QzPcWindowLayout::pieces; ++i) {
    const Rect piece = QzPcWindowLayout::Piece(rect, corner, i);
    if (piece.width > 0 && piece.height > 0) gui::Picture(piece, pictures[i]);
  }
  return true;
}
