#pragma once
#include "combat/hit_flashes.h"
#include "combat/shown_hits.h"
#include "session/new_events.h"

struct QzSkills;

// Weapons that have touched bodies: each shows at once, and only once.
class Contacts {
 public:
  explicit Contacts(QzMorvGame& game) : game(game) {}

  void ObserveHitsV170(const QzSkills& skills);  // those of others, as the server tells them
  // `hittingType`: 0 shows nothing.
  void PresentAcceptedContact(const Actor& victim, const HitFlashes::Hit& hit, int hittingType);
  bool Suppress(const QzDamageEvent& hit);  // the body has felt it already
  // The player was touched.
  void RecordIncoming();
  void Reset();

 private:
  double Now() const;

  QzMorvGame& game;
  NewEvents unseen;
  QzContactPresentation contactPresentation;
};
