/*
 * Checks the texts that Build makes from an update's state, error, bytes and rate. They cover the
 * progress, the speed with the remaining time, and the button, mostly in English and once in
 * Hungarian.
 */
#include "core/update_presentation.h"

#include <gtest/gtest.h>

namespace {

constexpr int64_t mega = 1'000'000;

QzUpdateView201 English(const char* state, int64_t done = 0, int64_t total = 0, int64_t rate = 0,
                        const char* error = "") {
  // The error stands second here but last in English(), where few calls need it. The true chooses
  // English.
  return QzUpdatePresentation201::Build(state, error, done, total, true, rate);
}

TEST(UpdatePresentation, Progress) {
  struct Case {
    int64_t done, total;
    double ratio;
    const char* detail;
  };
  // A total of 0 or less counts as unknown and gives no percentage. Otherwise done is held between
  // 0 and the total, so 7 of 3 MB reads as 3.0 of 3.0.
  const Case cases[] = {
      {0, 0, 0, "Connecting securely to the Halvanor update service."},
      {5 * mega, -1, 0, "Connecting securely to the Halvanor update service."},
      {29 * mega, 100 * mega, 0.29, "29%  ·  29.0 / 100.0 MB"},
      {-5, 3 * mega, 0, "0%  ·  0.0 / 3.0 MB"},
      {7 * mega, 3 * mega, 1, "100%  ·  3.0 / 3.0 MB"},
  };
  for (const Case& c : cases) {
    QzUpdateView201 view = English("download", c.done, c.total);
    EXPECT_EQ(view.Detail, c.detail);
    EXPECT_DOUBLE_EQ(view.Ratio, c.ratio);
  }
  const QzUpdateView201 hungarian =
      QzUpdatePresentation201::Build("download", "", 10'800'000, 48 * mega, false, 1'250'000);
  // 10.8 of 48 is 22.5%, and the percentage is cut off, not rounded. The remaining 37.2 MB at 1.25
  // MB/s take 29.76 seconds, rounded up to 30.
  EXPECT_EQ(hungarian.Detail, "22%  ·  10,8 / 48,0 MB");
  EXPECT_EQ(hungarian.Transfer, "1,3 MB/s  ·  kb. 30 s");
}

TEST(UpdatePresentation, RateAndRemainingTime) {
  struct Case {
    int64_t done, total, rate;
    const char* text;
  };
  // The unit is chosen before rounding, so 999,999 reads as 1000.0 kB/s. Times round up: 59.2
  // seconds become 60 and so 1 minute, 61 become 2 minutes. Beyond a day, or with nothing left, no
  // time is given.
  const Case cases[] = {
      {0, 0, 0, ""},
      {0, 0, 999'999, "1000.0 kB/s"},
      {0, 0, mega, "1.0 MB/s"},
      {0, 585'000, 10'000, "10.0 kB/s  ·  about 59 s"},
      {0, 592'000, 10'000, "10.0 kB/s  ·  about 1 min"},
      {0, 610'000, 10'000, "10.0 kB/s  ·  about 2 min"},
      {0, 36 * mega, 10'000, "10.0 kB/s  ·  about 1 h"},
      {0, 864 * mega + 1, 10'000, "10.0 kB/s"},
      {mega, mega, 10'000, "10.0 kB/s"},
  };
  for (const Case& c : cases) EXPECT_EQ(English("download", c.done, c.total, c.rate).Transfer, c.text);
}

TEST(UpdatePresentation, ActionOnlyWhereThePlayerCanHelp) {
  EXPECT_FALSE(English("apk-ready").ShowAction);
  // An error code alone brings no button; the state must allow a retry as well.
  EXPECT_FALSE(English("installing", 0, 0, 0, "UPDATE_INSTALL").ShowAction);
  EXPECT_EQ(English("install-permission").Action, "Allow installation");
  QzUpdateView201 retry = English("apk-ready", 1 * mega, 2 * mega, 0, "UPDATE_INSTALL");
  EXPECT_TRUE(retry.ShowAction);
  EXPECT_EQ(retry.Action, "Retry installation");
  EXPECT_EQ(retry.Detail, "50%  ·  1.0 / 2.0 MB\nRetry is available. Code: UPDATE_INSTALL");
}

}  // namespace
