/*
 * Checks how tokens in server texts become labels and how markup is taken out of plain text. The
 * cache gets the time, the frame and a loader with each call, so the tests move both on by hand
 * and count the loads. Whatever can't be shown yet comes back as `Pending`.
 */
#include <gtest/gtest.h>

#include "engine/base/errors.h"
#include "ui/english.h"
#include "ui/label_cache.h"
#include "ui/text_policy.h"

namespace {

using std::string;

// A text module that reads a token in the language that is set, or can't yet.
struct Labels {
  QzLocalizedLabelCache cache;
  int loads = 0;
  bool works = true;
  int frame = 0;

  // The loader drops the four characters of the token's opening, so "[LC;5]" gives "hu 5]" or "en
  // 5]".
  string Get(const string& source, double now = 0) {
    return string(cache.Get(source, now, frame, [&](std::string_view text) {
      ++loads;
      if (!works) throw ModuleError("not ready");
      return (QzEnglish222::English ? "en " : "hu ") + string(text.substr(4));
    }));
  }
};
const string pending(QzLocalizedLabelCache::Pending);

TEST(LabelCache, ReadsEachTokenOnceInEachLanguage) {
  Labels labels;
  EXPECT_EQ(labels.Get("[X] nincs benne"), "[X] nincs benne");
  EXPECT_EQ(labels.loads, 0);
  for (int i = 0; i < 3; ++i) EXPECT_EQ(labels.Get("[LC;5]"), "hu 5]");
  QzEnglish222::English = true;
  EXPECT_EQ(labels.Get("[LC;5]"), "en 5]");
  QzEnglish222::English = false;
  EXPECT_EQ(labels.Get("[LC;5]"), "hu 5]");
  // Two loads for five reads: the Hungarian label outlived the change to English and back.
  EXPECT_EQ(labels.loads, 2);
}

TEST(LabelCache, LoadsFourInAFrameAndTheRestLater) {
  Labels labels;
  for (int i = 0; i < 4; ++i) EXPECT_NE(labels.Get("[IN;" + std::to_string(i)), pending);
  EXPECT_EQ(labels.Get("[IN;4"), pending);
  ++labels.frame;
  EXPECT_EQ(labels.Get("[IN;4"), "hu 4");
}

TEST(LabelCache, WaitsLongerAfterEachFailure) {
  Labels labels;
  labels.works = false;
  double now = 0;
  // The pause doubles from half a second, and 30 takes the place of 32. Each round fails once at
  // `now`, then asks again just before the pause ends, which must not load.
  for (double pause : {0.5, 1.0, 2.0, 4.0, 8.0, 16.0, 30.0, 30.0}) {
    // A new frame each round, so that the limit of four loads in a frame isn't what holds a load
    // back.
    ++labels.frame;
    int loads = labels.loads;
    EXPECT_EQ(labels.Get("[SN;1]", now), pending);
    EXPECT_EQ(labels.Get("[SN;1]", now + pause - 0.01), pending);
    EXPECT_EQ(labels.loads, loads + 1) << "after " << pause;
    now += pause;
  }
  labels.works = true;
  EXPECT_EQ(labels.Get("[SN;1]", now), "hu 1]");
}

TEST(LabelCache, NeverShowsAnAnswerThatIsNoText) {
  QzLocalizedLabelCache cache;
  // Empty, holding another token, the waiting sign itself, or too long. Each answer gets its own
  // token, so no earlier failure delays it, and the four just fit into one frame.
  for (const string& answer : {string(), string("még [LS;1]"), pending, string(8193, 'x')})
    EXPECT_EQ(cache.Get("[LC;" + answer.substr(0, 9), 0, 0, [&](std::string_view) { return answer; }),
              pending);
}

TEST(LabelCache, ForgetsTheOldestOf512ButNotWhatIsOnItsWayToTheScreen) {
  Labels labels;
  auto load = [](std::string_view text) { return string(text.substr(4)); };
  for (int i = 0; i < 512; ++i, ++labels.frame) labels.Get("[MN;" + std::to_string(i));
  // This loader would give "0" without "hu ", so "hu 0" proves that the label came from the cache.
  std::string_view shown = labels.cache.Get("[MN;0", 0, labels.frame, load);
  labels.Get("[MN;new");
  // Label 0 has been dropped by now, as the load at the end shows, but the view handed out in this
  // frame must still be readable.
  EXPECT_EQ(shown, "hu 0");
  int loads = labels.loads;
  labels.Get("[MN;2");
  EXPECT_EQ(labels.loads, loads);
  labels.Get("[MN;0");
  EXPECT_EQ(labels.loads, loads + 1);
}

TEST(TextPolicy, LeavesWhatThePlayerReads) {
  // A colour needs eight hex digits, and the second case has six before the z. A doubled bar
  // becomes one, and markup that isn't closed stays. The last text is cut after 8192 characters,
  // not bytes, so the two bytes of ő stay together.
  const struct {
    string text, plain;
  } cases[] = {
      {"|cffFFc0eeArany|r alma", "Arany alma"},
      {"|cffFFc0zárt", "|cffFFc0zárt"},  // no colour
      {"|Hitem:19:2|h[Kard]|h!", "[Kard]!"},
      {"|Hitem:19:2", "|Hitem:19:2"},
      {"a|Ticon/gold.tga|tb", "ab"},
      {"a||b|x|", "a|b|x|"},
      {"egy\r\n\tkettő\x01\x7f\u0085", "egy\n\tkettő"},
      {string(8191, 'x') + "őy", string(8191, 'x') + "ő"},
  };
  for (const auto& c : cases) EXPECT_EQ(QzTextPolicy::Plain(c.text), c.plain);
}

}  // namespace
