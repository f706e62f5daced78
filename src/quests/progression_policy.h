#pragma once
#include <cstdint>
#include <string>

struct QzJournalDragon;
struct QzJournalGift;
struct QzJournalYonah;

// What of a reward the chronicle can say.
enum class GiftStatus { Loading, Claimed, Premium, TooEarly, TaskOpen, Pending, Available };

// What the journals' records allow. `elapsed`: s since they were read. `pending`: a change is on its way.
struct QzProgressionPolicy {
  static constexpr int captureSeals[] = {170268, 170271, 170274, 191409, 191410, 191411};
  static constexpr int captureKills = 37, guardianTier = 11;

  template <class Record>
  static bool Ready(const Record& record) {
    return record.ready && record.valid;
  }
  template <class Record>
  static bool Fresh(const Record& record, double elapsed) {
    return Ready(record) && !record.reading && YoungEnough(record.age, elapsed);
  }
  static bool YoungEnough(double age, double elapsed);

  static int64_t ServerNow(const QzJournalGift& gift, double elapsed);
  static GiftStatus StatusOf(const QzJournalGift& gift, int day, bool premium, double elapsed, bool pending);
  static bool Advance(const QzJournalDragon& dragon);
  static bool CaptureClaim(const QzJournalDragon& dragon, int choice);
  static bool YonahStep(const QzJournalYonah& yonah, int step, double elapsed, bool pending);

  static double Fraction(int current, int maximum);
  static std::string Clock(int64_t seconds);  // 1:02:05 or 2:05
};
