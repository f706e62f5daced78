/*
 * Puts the desk's request and the three journals' records into one document, replacing whatever
 * its journals part held before.
 */
#include "companions/practice_journals.h"

#include "companions/practice_world.h"

void PracticeJournals::Describe(QzSystems& systems) const {
  systems.journals = {.schema = 1,
                      .worldEpoch = world.hero.Epoch(),
                      .request = desk.Request(),
                      .gift = chronicle.Tell(),
                      .dragon = nursery.Tell(),
                      .yonah = lessons.Tell()};
}
