/*
 * Writes the chest's picture among the assets and packs the chest, the file list, the help book
 * and the arctic foxes into application.zip. The picture comes first, because the list needs its
 * hash and size.
 */
#include "essentials.h"

#include <vector>

#include "assets/essential_files.h"
#include "assets/essentials.h"
#include "catalogues.h"
#include "chest_icon.h"
#include "content_folder.h"
#include "engine/device/archive.h"
#include "engine/device/hash.h"
#include "engine/json/record.h"
#include "help_book.h"

namespace {

// Used for the written file, the list's rows and the chest's record, which must all name the same
// path.
const std::string icon = "items/icons/essential-chest.png";

struct Manifest {
  int schema = essentialsSchema;
  std::vector<QzEssentialFile272> files;
};

}  // namespace

void MakeEssentials(const ContentFolder& content, const ContentFolder& assets) {
  // Encoded once: the hash and the size in bytes have to describe exactly what is written.
  const std::string picture = WritePng(ChestIcon());
  assets.Write(icon, picture);
  // Models need no files here, so the picture stands in every row.
  const QzEssentialFile272 file{icon, Sha256(picture), static_cast<int>(picture.size())};
  const QzEssentialChest272 chest{.schema = essentialsSchema,
                                  .id = essentialChest,
                                  .nameHu = "Kincsesláda",
                                  .nameEn = "Treasure chest",
                                  .icon = icon,
                                  .kind = "GIFTBOX",
                                  .descriptionHu = "Nyisd ki, és nézd meg, mit rejt!",
                                  .descriptionEn = "Open it and see what it holds!"};
  // Parentheses choose the vector's constructor for a count and a value, so the list holds
  // criticalFiles copies of the one row.
  const Manifest manifest{.files = std::vector(criticalFiles, file)};
  WriteArchive(content.Path("application.zip"), {{"assets/ui/qz72/chest.json", WriteRecord(chest)},
                                                 {"assets/ui/qz72/critical.json", WriteRecord(manifest)},
                                                 {"assets/ui/qz72/help.json", HelpBook()},
                                                 {"assets/ui/qz68/arctic-foxes.json", ArcticFoxes()}});
}
