/*
 * Measures and draws single characters with FreeType, from a list of font files searched in order.
 * Load picks the face and glyph of a character; the constructor does this ahead for those below
 * latinEnd, while Find and LoadKerning fill their caches when first asked. Measures come from
 * unscaled font units, so the size that Draw sets on a shared face doesn't change them.
 */
#include "engine/gui/font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include <cmath>

#include "engine/base/errors.h"
#include "engine/gui/gui.h"

namespace {

struct FontFile {
  const char *regular, *bold;
  const char* folder;  // of its Debian package
};
constexpr FontFile fontFiles[] = {
    {"OpenSans-Regular.ttf", "OpenSans-Bold.ttf", "/usr/share/fonts/truetype/open-sans"},
    {"DejaVuSans.ttf", "DejaVuSans-Bold.ttf", "/usr/share/fonts/truetype/dejavu"},
};

std::string PathOf(const FontFile& file, bool bold) {
  return std::string(file.folder) + "/" + (bold ? file.bold : file.regular);
}

FT_Library FreeType() {
  struct Library {
    FT_Library library = nullptr;
    Library() { FT_Init_FreeType(&library); }
    ~Library() { FT_Done_FreeType(library); }
  };
  // The library has to be destroyed after the faces: FT_Done_FreeType closes those still open, and
  // ~Face would then close them a second time.
  static Library freeType;
  return freeType.library;
}

// Joiners, direction marks and picture selectors take no place.
bool IsInvisible(char32_t character) {
  return character < 0x20 || (character >= 0x7F && character < 0xA0) || character == 0xAD ||
         (character >= 0x200B && character <= 0x200F) || character == 0x2060 ||
         (character >= 0xFE00 && character <= 0xFE0F) || character == 0xFEFF;
}

}  // namespace

struct Font::Face {
  FT_Face face = nullptr;
  float em = 1;  // font units

  explicit Face(const std::string& path) {
    if (FT_New_Face(FreeType(), path.c_str(), 0, &face) != 0)
      throw InputOutputError("The font " + path + " can't be read");
    em = face->units_per_EM;
  }
  ~Face() { FT_Done_Face(face); }
  Face(const Face&) = delete;
  Face& operator=(const Face&) = delete;
};

Font& Font::Get(bool bold) {
  FreeType();  // made first, it outlives them
  static std::unique_ptr<Font> fonts[2];
  // If the constructor throws, the slot stays empty and the next call tries again.
  if (!fonts[bold]) fonts[bold].reset(new Font(bold));
  return *fonts[bold];
}

Font::Font(bool bold) {
  // The faces come first, since Load searches them. A file that can't be opened ends the
  // construction, even if it is the second choice.
  for (const FontFile& file : fontFiles) faces.push_back(std::make_unique<Face>(PathOf(file, bold)));
  for (char32_t character = 0; character < latinEnd; ++character) latin[character] = Load(character);
}

Font::~Font() = default;

Font::Letter Font::Load(char32_t character) const {
  if (IsInvisible(character)) return {};
  Letter letter{faces.front().get(), 0, 0};  // glyph 0: the box for what no font has
  for (const auto& face : faces) {
    const unsigned glyph = FT_Get_Char_Index(face->face, character);
    if (glyph == 0) continue;
    letter.face = face.get();
    letter.glyph = glyph;
    break;
  }
  // An advance of 1024 in a font of 2048 units per em becomes 0.5. If the glyph can't be loaded,
  // the advance stays 0.
  if (FT_Load_Glyph(letter.face->face, letter.glyph, FT_LOAD_NO_SCALE) == 0)
    letter.advance = static_cast<float>(letter.face->face->glyph->advance.x) / letter.face->em;
  return letter;
}

const Font::Letter& Font::Find(char32_t character) {
  if (character < latin.size()) return latin[character];
  auto found = others.find(character);
  // Characters that no font has are kept too, so they are searched once. References into the map
  // survive later insertions.
  if (found == others.end()) found = others.emplace(character, Load(character)).first;
  return found->second;
}

const Font::KerningRow& Font::LoadKerning(char32_t left) {
  kerning[left] = std::make_unique<KerningRow>();
  KerningRow& row = *kerning[left];
  const Letter& first = latin[left];
  for (char32_t right = 0; right < latinEnd; ++right) {
    row[right] = 0;
    FT_Vector closer;
    // Glyph numbers mean something within one face alone, so pairs from two fonts, or with an
    // invisible character, keep 0.
    if (first.face && first.face == latin[right].face &&
        FT_Get_Kerning(first.face->face, first.glyph, latin[right].glyph, FT_KERNING_UNSCALED, &closer) == 0)
      row[right] = static_cast<float>(closer.x) / first.face->em;
  }
  return row;
}

LetterPicture Font::Draw(char32_t character, float pixels, float shift) {
  LetterPicture picture;
  const Letter& letter = Find(character);
  if (!letter.face) return picture;
  FT_Face face = letter.face->face;
  // FreeType takes sizes in 64ths of a point, and at 72 dpi a point is a pixel: 16.5 pixels become
  // 1056. The width of 0 means the same as the height.
  FT_Set_Char_Size(face, 0, static_cast<FT_F26Dot6>(std::lround(pixels * 64)), 72, 72);
  // The light mode only moves horizontal edges onto pixels, so widths stay as they are measured.
  if (FT_Load_Glyph(face, letter.glyph, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP) != 0) return picture;
  // Has to happen between loading and rendering. A shift of 0.25 moves the outline by 16 64ths;
  // the next load replaces the outline, so shifts don't add up.
  FT_Outline_Translate(&face->glyph->outline, std::lround(shift * 64), 0);
  if (FT_Render_Glyph(face->glyph, FT_RENDER_MODE_NORMAL) != 0) return picture;

  const FT_Bitmap& drawn = face->glyph->bitmap;
  picture.width = static_cast<int>(drawn.width);
  picture.height = static_cast<int>(drawn.rows);
  picture.left = face->glyph->bitmap_left;
  picture.top = face->glyph->bitmap_top;
  picture.coverage.reserve(drawn.width * drawn.rows);
  for (int row = 0; row < picture.height; ++row) {
    // Rows lie pitch bytes apart, which may be more than their width, so they are copied one by
    // one. The copy is needed because the face's next glyph reuses the bitmap.
    const uint8_t* from = drawn.buffer + row * drawn.pitch;
    picture.coverage.insert(picture.coverage.end(), from, from + drawn.width);
  }
  return picture;
}
