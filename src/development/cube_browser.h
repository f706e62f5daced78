#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

struct QzCubeRecipe;

// What kinds of equipment there are, so that players find recipes by class and by kind.
class QzCubeBrowser {
 public:
  struct Fact {
    int type = 0, sub = 0;  // a weapon or armour, and which
    int classes = 0;        // bit 0: warriors may use it, then ninjas, suras and shamans
    int level = 0;
  };
  static constexpr int jobs = 4;  // classes of characters

  explicit QzCubeBrowser(std::string_view table);  // a FormatError at the first line that is wrong

  const Fact* Try(int64_t item) const;  // none: it isn't equipment
  bool Suits(int64_t item, int job) const;
  std::string Category(const QzCubeRecipe& recipe) const;

  // Without the table there is only what the server says.
  static std::string ServerCategory(const QzCubeRecipe& recipe);
  static std::string_view Job(int job, bool inEnglish);  // below 0: all of them
  static std::string Label(std::string_view category, bool inEnglish);

 private:
  struct Span {  // of items; they don't overlap
    int64_t first, last;
    Fact fact;
  };
  std::vector<Span> spans;
};
