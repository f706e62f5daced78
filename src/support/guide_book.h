#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The guide's book, "ui/guide-v065/catalog.json": topics to read, and what equipment can become. Records are
// as in the file; lengths count UTF-16 units.

struct QzGuideNpc {
  int race = 0;
  int route = 0;  // 1..10: the server can take players there; 0: it can't
  std::string nameHu, nameEn;
  std::optional<std::string> location;
};

struct QzGuideTopic {
  std::string key;  // of a to z and "_"
  std::string titleHu, titleEn;
  std::string action;  // where it can lead: "pet", "uriel", "chains", "quests", "website", "teleport",
                       // "chronicle" or nowhere
  std::vector<std::string> linesHu, linesEn;
  std::vector<int> items;
  std::vector<QzGuideNpc> npcs;

  std::string_view Title(bool english) const { return english ? titleEn : titleHu; }
  std::string Body(bool english, std::string_view between = "\n\n") const;
};

struct QzGuideMaterial {
  int id = 0;
  int count = 0;
};

// A step of an upgrade
struct QzGuideLink {
  int from = 0, to = 0;  // items
  int level = 0;
  std::string fromName, toName;
  std::string kind;          // one of QzMobileGuideData::kinds
  std::string source;        // "cube"
  std::vector<int> classes;  // 0..3
  std::vector<QzGuideMaterial> materials;
};

struct QzMobileGuideData {
  static constexpr std::string_view kinds[] = {"Fegyver", "Vért", "Sisak / pajzs", "Ékszer"};

  int schema = 0;
  std::string sourceDate;
  std::vector<QzGuideTopic> topics;
  std::optional<std::vector<QzGuideLink>> chains;

  bool Valid() const;

  // What holds the query, whatever its case and accents, in the book's order. An empty one finds all.
  std::vector<const QzGuideTopic*> Topics(std::string_view query, bool english) const;
  std::vector<const QzGuideLink*> Links(int job, std::string_view kind, std::string_view query) const;
};

// Neither empty nor too long, and no control characters but these.
bool IsGuideText(std::string_view text, size_t longest, std::string_view allowed = "\t\n");
