#pragma once
#include <string>
#include <string_view>

#include "engine/device/hash.h"

class ContentFolder;

// The catalogues that the client refuses unless they hold exactly what it expects. Much of it is nowhere to
// be seen yet: then only the rows are made, not the files that they name.
void MakeActorCatalogues(const ContentFolder& assets);
void MakeItemCatalogues(const ContentFolder& assets);
void MakeEffectCatalogues(const ContentFolder& assets);
void MakeFightCatalogues(const ContentFolder& assets);
std::string ArcticFoxes();

// A name such as the real content's: hexadecimal digits, always the same for a thing.
inline std::string HashName(std::string_view folder, int id, size_t digits, std::string_view ending) {
  const std::string thing = std::string(folder) + std::to_string(id);
  return std::string(folder) + Sha256(thing).substr(0, digits) + std::string(ending);
}
