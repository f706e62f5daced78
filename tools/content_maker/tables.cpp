#include "tables.h"

#include "content_folder.h"
#include "skill_icons.h"

void MakeTables(const ContentFolder& assets) {
  assets.Write("items/mob-names.tsv", "101\tVadkutya\n8001\tKelvorkő\n20016\tKovács\n");
  // Everybody whose looks others share has to be here.
  std::string actors;
  for (const char* race : {"101", "8001", "9004", "9010", "18861", "20009", "20016"})
    actors += std::string(race) + " actors/base/" + race + "/\n";
  actors += "34001 actors/base/101/\n";  // a pet, and a dog as well
  assets.Write("actors/catalog.txt", actors);
  assets.Write("skills/morv-names.tsv", SkillTable());
  // Nothing of these exists in the village yet.
  for (const char* table : {"items/icons-v069.tsv", "attachments/v2/wings.tsv", "attachments/v2/auras.tsv"})
    assets.Write(table, "\n");
}
