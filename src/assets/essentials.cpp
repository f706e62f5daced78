/*
 * Reads a chest's record and a manifest of files from the installed package, compares the listed
 * files with their sizes and SHA-256 digests, and puts the chest among the items. The chest has to
 * come first, because the later checks take its icon's path from chest272. A failed check throws
 * InvalidDataError, and the status becomes "verified" only when the last one has passed.
 */
#include "assets/essentials.h"

#include <algorithm>

#include "assets/catalogues.h"
#include "assets/content_path.h"
#include "assets/essential_files.h"
#include "assets/native_assets.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/device/archive.h"
#include "engine/device/hash.h"
#include "engine/json/record.h"
#include "engine/modules/modules.h"
#include "engine/text/utf8.h"

namespace {

constexpr std::string_view chestDocument = "ui/qz72/chest.json", manifestDocument = "ui/qz72/critical.json";
constexpr std::string_view documents[] = {"ui/qz72/help.json", chestDocument, manifestDocument,
                                          "ui/qz68/arctic-foxes.json"};
constexpr uint64_t smallestDocument = 2, largestDocument = 4'194'304;  // bytes

constexpr int largestCriticalFile = 16'777'216;  // bytes

struct Manifest {
  int schema = 0;
  std::vector<QzEssentialFile272> files;
};

}  // namespace

// The path must equal one of `documents`, so no other entry of the package can be asked for. The
// length that the archive states is checked before the read, so an entry beyond the limit is never
// loaded.
std::string BundledHelpRead272(const Modules& modules, std::string_view path) {
  if (std::ranges::find(documents, path) == std::end(documents))
    throw InvalidDataError("Unapproved bundled help path");
  const Archive package(modules.Find("android.content.Context")->Call<std::string>("getPackageCodePath"));
  const std::string name = "assets/" + std::string(path);
  const auto length = package.Length(name);
  if (!length || *length < smallestDocument || *length > largestDocument)
    throw InvalidDataError("Bundled help extent");
  std::string bytes = package.Read(name);
  if (bytes.size() != *length) throw InvalidDataError("Bundled help length");
  return bytes;
}

void QzEssentials272::LoadEssentials272(Catalogues& catalogues) {
  LoadChest(catalogues);
  const std::vector<QzEssentialFile272> files = ReadManifest();
  // Starts again on each call. After a throw it tells how many files had passed: 2 if the third
  // failed.
  verifiedCriticalFiles272 = 0;
  for (const QzEssentialFile272& file : files) {
    Verify(file);
    ++verifiedCriticalFiles272;
  }
  CheckBindings(catalogues);
  essentialsStatus272 = "verified";
  LogInfo("QZ72_ESSENTIALS_VERIFIED fox_races=5 original_assets=" + std::to_string(verifiedCriticalFiles272) +
          " chest_name=ready chest_icon=ready");
}

void QzEssentials272::LoadChest(Catalogues& catalogues) {
  auto chest = ReadRecord<QzEssentialChest272>(RepairUtf8(BundledHelpRead272(modules, chestDocument)));
  if (!chest || chest->schema != essentialsSchema || chest->id != essentialChest || chest->nameHu.empty() ||
      chest->nameEn.empty() || !IsInFolder(chest->icon, "items/icons/"))
    throw InvalidDataError("Essential chest identity");
  // Set only after the checks above, since Verify and CheckBindings use chest272 without testing
  // it.
  chest272 = std::move(chest);
  catalogues.items[essentialChest] = {chest272->nameHu, chest272->icon, chest272->kind};
}

std::vector<QzEssentialFile272> QzEssentials272::ReadManifest() const {
  auto manifest = ReadRecord<Manifest>(RepairUtf8(BundledHelpRead272(modules, manifestDocument)));
  if (!manifest || manifest->schema != essentialsSchema || manifest->files.size() != criticalFiles)
    throw InvalidDataError("Essential model manifest");
  // A member of a local isn't moved by a plain return, so without std::move the list would be
  // copied.
  return std::move(manifest->files);
}

void QzEssentials272::Verify(const QzEssentialFile272& file) const {
  const bool known = IsInFolder(file.path, arcticFolder) || file.path == chest272->icon;
  if (!known || file.bytes < 1 || file.bytes > largestCriticalFile || file.sha256.size() != 64)
    throw InvalidDataError("Essential model path");
  const std::string bytes = assets.Read(file.path);
  // The range check above makes `bytes` positive, so the cast can't wrap. Comparing sizes first
  // spares hashing a file of the wrong length.
  if (bytes.size() != static_cast<size_t>(file.bytes)) throw InvalidDataError("Essential model size");
  if (Sha256(bytes) != file.sha256) throw InvalidDataError("Essential model digest");
}

// The try covers the whole body: a race that `at` doesn't find, another folder and a texture that
// throws all end as the same InvalidDataError.
void QzEssentials272::CheckBindings(const Catalogues& catalogues) const try {
  for (int race = firstArcticFox; race <= lastArcticFox; ++race)
    if (catalogues.actorPaths.at(race) != arcticFolder) throw InvalidDataError("another folder");
  assets.Texture(chest272->icon, true);
} catch (const std::exception&) {
  throw InvalidDataError("Essential actor or icon binding");
}
