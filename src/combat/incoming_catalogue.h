#pragma once
#include <array>
#include <string>
#include <unordered_map>
#include <unordered_set>

#include "assets/fixed_catalogues.h"
#include "assets/incoming_records.h"

// How others strike the player, where players can be hit, and how they show it.
class QzIncomingCatalogueV154 {
 public:
  QzIncomingCatalogueV154() = default;
  // Throws a FormatError for whatever is wrong.
  QzIncomingCatalogueV154(const std::string& incoming, const std::string& playerBodies);

  const QzIncomingProfileV154* TryFind(int race, const std::string& clip) const;  // none: there is none
  const QzDefendingBody* TryBody(int race) const;                                 // none: no player
  // `back`: hit from behind. `roll`: by chance, 0 to 99. Empty: there is none.
  std::string TryHurt(int race, int weaponSubtype, bool back, int roll) const;

 private:
  void Add(QzIncomingProfileV154 profile);
  void Add(const QzHurtClipV154& reaction);
  void Add(QzPlayerBodyV154 body);

  std::unordered_map<std::string, QzIncomingProfileV154> profiles;  // by race and clip
  std::unordered_set<std::string> reactions;                        // files
  std::array<QzDefendingBody, playerRaces.Count()> bodies;
};
