#pragma once
#include <memory>
#include <string>
#include <unordered_map>

class Engine;
class Material;
class Texture;

// The one door through which the client reads its content:
//
//   Texture& picture = game.assets->Texture("ui/login.jpg", true);
//   std::string rows = game.assets->Text("items/catalog.tsv");
//
// Paths are relative to the content. What can't be read is an InvalidOperationError; callers fall back.
class QzMorvNativeAssets {
 public:
  explicit QzMorvNativeAssets(Engine& engine);
  ~QzMorvNativeAssets();

  // Opens the content, once. With the flag it is opened again, since the update module has another root now.
  void Initialize(bool refreshVerifiedRoot);
  bool HasContentRoot272() const { return hasContentRoot272; }  // downloaded content is in use

  std::string Read(const std::string& path);  // never empty: an empty file can't be read either
  std::string Text(const std::string& path);  // always sound UTF-8

  // Read once and kept here. For the interface (`displayUI`) the picture stands upright, is clamped and
  // has no mipmaps, and stays for the whole run; the others go with their world.
  ::Texture& Texture(const std::string& path, bool displayUI);
  // A part of a picture for the interface, in pixels from the top left; right and bottom are outside.
  ::Texture& SubImage(const std::string& path, int left, int top, int right, int bottom);
  void ReleaseWorldTextures();
  size_t TextureCount() const { return textures.size(); }

  // A new one each time, which is the caller's; its texture stays here.
  std::unique_ptr<::Material> Material(const std::string& texture);
  std::unique_ptr<::Material> CharacterMaterial(const std::string& texture, bool cutout);
  std::unique_ptr<::Material> WorldMaterial(const std::string& texture, bool cutout);

 private:
  struct Library;
  struct Picture;
  Library& Open();

  Engine& engine;
  std::unique_ptr<Library> library;  // from the first use on
  bool ready = false, hasContentRoot272 = false;
  std::unordered_map<std::string, std::unique_ptr<::Texture>> textures;  // the interface's end in ":UI"
};
