/*
 * Keeps a texture's device-side copy in step with the engine's pixels and options. `MakePicture`
 * reserves storage once for the texture's levels but sends no pixels. `Refresh` fills it when the
 * pixel revision has moved on, and sets the sampling when the limits differ from those last
 * applied. Both bind through the upload unit of `GlState`.
 */
#include "engine/render/gl/gl_picture.h"

#include <GLES2/gl2ext.h>

#include <algorithm>

#include "engine/base/log.h"

namespace {

// Expects the picture to be bound already, which `Refresh` sees to. A flat texture sends only its
// changed rows: rows {2, 5} of one 64 wide start at pixel 128 and cover three rows.
void Upload(const GlPicture& picture, Texture& from) {
  const Color32* pixels = from.Pixels().data();
  Texture::Rows rows = from.TakeChangedRows();
  // New storage holds nothing yet, so the first upload takes the full height whatever the changed
  // rows are.
  if (picture.pixelsShown == 0) rows = {0, from.Height()};
  if (picture.kind == GL_TEXTURE_3D)
    glTexSubImage3D(GL_TEXTURE_3D, 0, 0, 0, 0, from.Width(), from.Height(), from.Depth(), GL_RGBA,
                    GL_UNSIGNED_BYTE, pixels);
  else
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, rows.first, from.Width(), rows.end - rows.first, GL_RGBA,
                    GL_UNSIGNED_BYTE, pixels + rows.first * from.Width());
  if (picture.levels > 1) glGenerateMipmap(picture.kind);
}

GLint SmallFilter(Filter filter, bool mipmaps) {
  if (filter == Filter::Point) return mipmaps ? GL_NEAREST_MIPMAP_NEAREST : GL_NEAREST;
  if (!mipmaps) return GL_LINEAR;
  return filter == Filter::Trilinear ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR_MIPMAP_NEAREST;
}

void SetSampling(const GlPicture& picture, const TextureOptions& options, SamplingLimits limits) {
  const GLint wrap = options.wrap == Wrap::Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
  for (const GLenum side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T, GL_TEXTURE_WRAP_R})
    glTexParameteri(picture.kind, side, wrap);
  glTexParameteri(picture.kind, GL_TEXTURE_MIN_FILTER, SmallFilter(options.filter, picture.levels > 1));
  glTexParameteri(picture.kind, GL_TEXTURE_MAG_FILTER,
                  options.filter == Filter::Point ? GL_NEAREST : GL_LINEAR);
  const int leftOut = options.ignoreMipLimit ? 0 : limits.mipLimit;
  // Clamped to the levels that exist: a limit of 3 on a texture with 2 levels reads from level 1,
  // and one without mipmaps stays at level 0.
  glTexParameteri(picture.kind, GL_TEXTURE_BASE_LEVEL, std::clamp(leftOut, 0, picture.levels - 1));
  if (limits.mostAnisotropy > 0)
    glTexParameterf(picture.kind, GL_TEXTURE_MAX_ANISOTROPY_EXT,
                    picture.levels > 1 ? static_cast<float>(limits.mostAnisotropy) : 1.0f);
}

}  // namespace

std::shared_ptr<GlPicture> MakePicture(GlState& state, const Texture& of) {
  auto picture = std::make_shared<GlPicture>();
  picture->context = state.Context();
  picture->texture = GlTexture(state.Context());
  picture->kind = of.IsVolume() ? GL_TEXTURE_3D : GL_TEXTURE_2D;
  picture->levels = of.Levels();
  const GLenum format = of.Options().space == ColorSpace::Srgb ? GL_SRGB8_ALPHA8 : GL_RGBA8;
  state.BindForUpload(picture->kind, picture->texture.Name());
  if (of.IsVolume())
    glTexStorage3D(GL_TEXTURE_3D, picture->levels, format, of.Width(), of.Height(), of.Depth());
  else
    glTexStorage2D(GL_TEXTURE_2D, picture->levels, format, of.Width(), of.Height());
  if (TakeGlErrors()) {
    LogWarning("TEXTURE_REFUSED name=\"" + of.name + "\" width=" + std::to_string(of.Width()) +
               " height=" + std::to_string(of.Height()) + " depth=" + std::to_string(of.Depth()));
    picture->texture = {};
  }
  return picture;
}

void Refresh(GlState& state, GlPicture& picture, Texture& from, SamplingLimits limits) {
  const bool newPixels = picture.pixelsShown != from.PixelRevision() && !from.Pixels().empty();
  const bool newLimits = picture.limits != limits;
  // One binding serves both steps, as uploads and parameters act on whatever is bound.
  if (newPixels || newLimits) state.BindForUpload(picture.kind, picture.texture.Name());
  if (newPixels) {
    Upload(picture, from);
    picture.pixelsShown = from.PixelRevision();
  }
  if (newLimits) {
    picture.limits = limits;
    SetSampling(picture, from.Options(), limits);
  }
  // Comes last because the upload above still reads these pixels.
  if (from.ReleaseWanted()) from.DropPixels();
}
