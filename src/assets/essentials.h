#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class Modules;
class QzMorvNativeAssets;
struct Catalogues;

// One of the few documents that come from the installed application and never from a download:
// "ui/qz72/help.json", "ui/qz72/chest.json", "ui/qz72/critical.json" or "ui/qz68/arctic-foxes.json".
std::string BundledHelpRead272(const Modules& modules, std::string_view path);

struct QzEssentialChest272 {
  int schema = 0;
  int id = 0;
  std::string nameHu, nameEn;
  std::string icon;
  std::string kind;
  std::string descriptionHu, descriptionEn;
};

struct QzEssentialFile272 {
  std::string path;
  std::string sha256;
  int bytes = 0;
};

// A chest that every player needs, and the proof that the models which must not be missing are untouched.
class QzEssentials272 {
 public:
  QzEssentials272(const Modules& modules, QzMorvNativeAssets& assets) : modules(modules), assets(assets) {}

  // The last step of the catalogues. An InvalidDataError ends the start-up.
  void LoadEssentials272(Catalogues& catalogues);

  std::optional<QzEssentialChest272> chest272;
  int verifiedCriticalFiles272 = 0;
  std::string essentialsStatus272 = "not_checked";  // or "verified"; reports tell it

 private:
  void LoadChest(Catalogues& catalogues);
  std::vector<QzEssentialFile272> ReadManifest() const;
  void Verify(const QzEssentialFile272& file) const;
  void CheckBindings(const Catalogues& catalogues) const;

  const Modules& modules;
  QzMorvNativeAssets& assets;
};
