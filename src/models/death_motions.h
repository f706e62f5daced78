#pragma once
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

inline constexpr int deathMotionSchema = 169;
inline constexpr std::string_view deathMotionFolder = "actors/death-v169/";
inline constexpr std::string_view deathMotionCatalogue = "actors/death-v169/catalog.json";

struct QzDeathVariantV169 {
  std::string clip;
  int weight = 0;  // %
};
struct QzDeathEntryV169 {
  int id = 0;  // race
  std::string root;
  std::vector<QzDeathVariantV169> variants;
};
struct QzDeathDocumentV169 {
  int schema = 0;
  std::vector<QzDeathEntryV169> entries;
};

// In which ways those who aren't players fall.
class QzDeathMotionV169 {
 public:
  QzDeathMotionV169() = default;
  explicit QzDeathMotionV169(const std::string& text);  // throws a FormatError for what is wrong

  // The clips to try, in order. `root`: the model's folder; `roll`: chance, 0 to 99.
  std::vector<std::string> Candidates(int race, const std::string& root, int roll) const;

 private:
  std::unordered_map<int, QzDeathEntryV169> entries;
};

std::string UsualDeathIn(const std::string& root);
