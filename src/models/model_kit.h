#pragma once
#include <memory>

#include "assets/lazy_catalogue.h"
#include "models/crowd.h"
#include "models/death_motions.h"
#include "models/player_deaths.h"
#include "models/remote_combos.h"
#include "models/season_wings.h"
#include "models/weapon_types.h"

class ModelLibrary;
class QzMorvNativeAssets;

// What all models of the client share.
class ModelKit {
 public:
  explicit ModelKit(QzMorvNativeAssets& assets);
  ~ModelKit();

  QzMorvNativeAssets& assets;
  Crowd crowd;
  WeaponTypes weaponTypes;
  LazyCatalogue<QzRemoteComboCatalogue> remoteCombos;
  LazyCatalogue<std::vector<QzSeasonWingRig259>> seasonWingRigs259;  // by race
  LazyCatalogue<QzDeathMotionV169> deathMotions;
  LazyCatalogue<QzPlayerDeathCatalogueV171> playerDeaths;
  const ModelLibrary& Library();  // loaded at its first use; throws without it

 private:
  std::unique_ptr<ModelLibrary> library;
};
