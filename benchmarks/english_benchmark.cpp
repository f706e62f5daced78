#include <benchmark/benchmark.h>
#include <re2/re2.h>

#include "engine/json/record.h"
#include "ui/english.h"
#include "ui/english_catalogue.h"

// Texts of the server among 20000 rows that begin alike. A new one has to be found twenty times as fast as by
// a regular expression for each row; one that was shown before is drawn in every pass, and costs a look-up.

namespace {

constexpr int rows = 20'000;

std::string Row(int number) { return "A(z) %s feladat " + std::to_string(number) + ". része: %d pont"; }
std::string Text(int number, int points) {
  return "A(z) Szürke farkas feladat " + std::to_string(number) + ". része: " + std::to_string(points) +
         " pont";
}

void Load() {
  QzTranslationData222 catalogue{.schema = QzTranslationData222::current, .rows{{}}};
  for (int i = 0; i < rows; ++i) catalogue.rows->push_back({Row(i), "The task %s, %d points"});
  QzEnglish222::Load(WriteRecord(catalogue));
  QzEnglish222::English = true;
}

void NewText(benchmark::State& state) {
  Load();
  int points = 0;
  for (auto _ : state) benchmark::DoNotOptimize(QzEnglish222::SystemText(Text(rows / 2, ++points)));
}
BENCHMARK(NewText)->Unit(benchmark::kMicrosecond);

void RegularExpressions(benchmark::State& state) {
  std::vector<std::unique_ptr<RE2>> expressions;
  for (int i = 0; i < rows; ++i)
    expressions.push_back(std::make_unique<RE2>(R"(A\(z\) (.+?) feladat )" + std::to_string(i) +
                                                R"(\. része: ([-+0-9., ]+) pont)"));
  const auto find = [&](const std::string& text) {
    std::string name, points;
    for (const auto& expression : expressions)
      if (RE2::FullMatch(text, *expression, &name, &points)) break;
    return name;
  };
  int points = 0;
  find(Text(rows / 2, points));  // the first time, they prepare themselves
  for (auto _ : state) benchmark::DoNotOptimize(find(Text(rows / 2, ++points)));
}
BENCHMARK(RegularExpressions)->Unit(benchmark::kMicrosecond);

void KnownText(benchmark::State& state) {
  Load();
  const std::string text = Text(rows - 1, 5);
  for (auto _ : state) benchmark::DoNotOptimize(QzEnglish222::SystemText(text));
}
BENCHMARK(KnownText);

}  // namespace
