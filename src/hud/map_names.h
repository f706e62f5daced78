#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "assets/lazy_catalogue.h"

class QzMorvGame;
struct QzSystems;

// A map that players travel to. The server's list of such places may have a newer name for it.
struct QzMapNameRow {
  std::string map;
  std::string key;  // in the list of maps
  std::string name;
  int kind = 0;  // 0: a map; 1: a dungeon
  int id = 0;    // in the list of dungeons
};

class QzTravelMapNames {
 public:
  explicit QzTravelMapNames(std::string_view document);  // throws what is wrong with it
  std::string_view Resolve(std::string_view map, const QzSystems* systems, std::string_view otherwise) const;

 private:
  std::vector<QzMapNameRow> rows;
};

class MapNames {
 public:
  explicit MapNames(QzMorvGame& game);
  std::string_view CurrentMapDisplayName();  // lasts until the next document

 private:
  QzMorvGame& game;
  LazyCatalogue<QzTravelMapNames> travelMapNames;
};
