#pragma once
#include <string>

#include "assets/lazy_catalogue.h"
#include "combat/presentation_catalogue.h"
#include "engine/base/handle.h"

class Node;
class QzMorvGame;
class QzMorvOriginalModel;

// Shows the effects of the combat presentation catalogue.
class PresentationEffects {
 public:
  explicit PresentationEffects(QzMorvGame& game);

  const QzCombatCatalog222* Catalogue();  // none: it can't be read yet

  struct Options {
    Handle<Node> root;                  // that it goes along with
    Handle<QzMorvOriginalModel> model;  // with the bone, if it sits at one
    std::string bone;
    bool persistent = false;  // it lasts until its node is destroyed; or else it plays once
    bool stone = false;       // a lasting one that belongs to a stone
    float age = 0;            // s, if it should have begun earlier
  };
  Handle<Node> StartFx222(const std::string& source, const Options& options);  // none: it can't be shown

 private:
  QzMorvGame& game;
  LazyCatalogue<QzCombatCatalog222> combat222;
};
