/*
 * Loads the combat catalogues from the practice content with one fault at a time and checks which
 * message each fault gets. It then checks the arithmetic on a swept strike, made by hand so that
 * its reach can be worked out on paper, and the choice of a player's hurt clip. The small readers
 * give the loaders one common signature, so that a single table can hold them all.
 */
#include "combat/melee_catalogue.h"

#include <gtest/gtest.h>

#include "actors/actor_tables.h"
#include "combat/combat_actor_profiles.h"
#include "models/weapon_types.h"
#include "tests/support/content.h"

namespace {

const std::string melee = "combat/v069/melee.json", incoming = "combat/v154/incoming.json",
                  players = "combat/v154/player-bodies.json", defenders = "combat/v102/defenders.json",
                  profiles = "combat/v125/actors.json";

void ReadIncoming(MeleeTables& tables, const std::string& text) {
  // The other half of the pair is the good file, so a failure can only come from the text that was
  // passed in.
  tables.incoming = {text, PracticeFile(players)};
}
void ReadPlayers(MeleeTables& tables, const std::string& text) {
  tables.incoming = {PracticeFile(incoming), text};
}
// The tables aren't used, because these profiles go into the actor tables. The parameter is there
// for the common signature.
void ReadProfiles(MeleeTables&, const std::string& text) {
  ActorTables actors;
  QzCombatActorProfilesV125::Append({{1'010'000, "actors/pc-v122/654577b513540b086efd6442/"}}, actors, text);
  // Reached only if the text was taken; a faulty one makes Append throw before this.
  EXPECT_TRUE(actors.TryDefending(1'010'000, "actors/pc-v122/654577b513540b086efd6442/"));
}

// Carries who strikes 1 m ahead, with a weapon that reaches from the right hand to 2 m ahead.
QzSweepClip Lunge() {
  // A key is a time and then x, y, z in centimetres, with -y pointing ahead. The root stands still
  // until 0.5 s and is 1 m ahead at 1 s.
  QzSweepClip clip{.duration = 1, .root = {{0}, {0.5f}, {1, 0, -100, 0}}};
  // The one sample, at 0.75 s, has the hand 50 cm to the side and the tip 2 m ahead, both 1 m up,
  // with a radius of 10 cm.
  clip.groups = {{.end = 1, .samples = {{0.75f, -50, 0, 100, 0, -200, 100, 10}}}};
  return clip;
}

}  // namespace

TEST(MeleeCatalogue, RefusesWhatIsNotAsItMustBe) {
  // Each row names a loader, its file, a piece of text, what replaces it, and the failure that
  // must come of it. The text has to occur in the practice file, so a change there can call for a
  // change here.
  const struct {
    void (*load)(MeleeTables&, const std::string&);
    std::string file;
    const char *what, *with, *failure;
  } faults[] = {
      {AddSweptCombat, melee, "\"schema\":1", "\"schema\":2", "Melee catalogue"},
      {AddSweptCombat, melee, "combos-v063/0", "motions-v1/0", "Melee profile"},
      {AddSweptCombat, melee, "onehand_sword/combo_02", "onehand_sword/combo_01", "Melee profile"},
      {AddSweptCombat, melee, "\"duration\":0.76", "\"duration\":0", "Melee profile"},
      {AddSweptCombat, melee, "\"start\":0.25", "\"start\":0.5", "Melee group"},
      {AddSweptCombat, melee, "\"t\":0.25,", "\"t\":0.2,", "Melee sample"},
      {AddSweptCombat, melee, "{\"t\":0.76,", "{\"t\":0.01,", "Melee root"},
      {AddSweptCombat, melee, "actors/base/101/", "actors/../101/", "Defending body"},
      {AddSweptCombat, melee, "Bip01 Pelvis", "", "Defending sphere"},
      {AddOriginalDefenders, defenders, "102", "103", "Additional defending catalogue"},
      {AddOriginalDefenders, defenders, "originals-v100", "originals-v086", "Additional defending body"},
      {AddOriginalDefenders, defenders, "\"radius\":60", "\"radius\":0", "Additional defending sphere"},
      {AddMissingDefenders, defenders, "102", "109", "Missing defending body"},
      {ReadIncoming, incoming, "154", "153", "Incoming catalogue schema"},
      {ReadIncoming, incoming, "\"radius\":20", "\"radius\":19", "Incoming sample"},
      {ReadIncoming, incoming, "actors/base/101/attack", "models/101/attack", "Incoming profile"},
      {ReadIncoming, incoming, "general/0.gr2", "general/1.gr2", "Hurt clip"},
      {ReadPlayers, players, "\"race\":1", "\"race\":0", "Player body"},
      {ReadPlayers, players, "\"radius\":17", "\"radius\":-1", "Player sphere"},
      {ReadProfiles, profiles, "125", "126", "Original combat actor data schema"},
      {ReadProfiles, profiles, "1010000", "1010001", "Original race/body registration"},
      {ReadProfiles, profiles, "\"damage\":\"\"", "\"damage\":\"a.gr2\"", "Original race damage motion"},
  };
  for (const auto& [load, file, what, with, failure] : faults) {
    // New tables for each row, so that nothing loaded before can cause or hide a failure.
    MeleeTables tables;
    // A load that goes through gives an empty failure, which matches no row, so a fault that
    // nobody notices fails the test.
    EXPECT_EQ(FailureOf([&] { load(tables, Spoilt(PracticeFile(file), what, with)); }), failure)
        << file << ": " << with;
  }
}

TEST(MeleeCatalogue, AStrikeCarriesWhoStrikes) {
  const QzSweepClip clip = Lunge();
  // Times before the first key and after the last one give the ends. At 0.75 s the root is halfway
  // between the keys at 0.5 s and 1 s, so 0.5 m ahead.
  EXPECT_EQ(QzSweptCombat::RootAt(clip, -1), Vec3(0));
  EXPECT_EQ(QzSweptCombat::RootAt(clip, 0.75f), Vec3(0, 0, 0.5f));
  EXPECT_EQ(QzSweptCombat::RootAt(clip, 2), Vec3(0, 0, 1));
  // Half a metre by then, 2 m of the weapon, 10 cm of its thickness, and the body; less what makes sure of
  // it.
  EXPECT_NEAR(QzSweptCombat::ForwardReach(clip, 0.4f, 0), 0.5f + 2 + 0.1f + 0.4f - 0.15f, 0.001f);
  // The last argument is added in full: 2.85 m from above and 0.5 m more.
  EXPECT_NEAR(QzSweptCombat::ForwardReach(clip, 0.4f, 0.5f), 3.35f, 0.001f);
  EXPECT_FLOAT_EQ(QzSweptCombat::ForwardReach({.root = clip.root}, 0.4f, 0), 0.5f) << "it touches nothing";
}

TEST(MeleeCatalogue, PlayersStaggerByWhatTheyHold) {
  MeleeTables tables;
  ReadIncoming(tables, PracticeFile(incoming));
  // With the flag unset, 49 picks clip 0 and 50 picks clip 1; with it set, 73 picks clip 3. Race 2
  // with a fan gets the general clips, and race 8 gets an empty path.
  EXPECT_EQ(tables.incoming.TryHurt(0, twoHandSword, false, 49), "combat/v154/hurt/0/twohand_sword/0.gr2");
  EXPECT_EQ(tables.incoming.TryHurt(7, bell, true, 73), "combat/v154/hurt/7/bell/3.gr2");
  EXPECT_EQ(tables.incoming.TryHurt(2, fan, false, 50), "combat/v154/hurt/2/general/1.gr2");
  EXPECT_EQ(tables.incoming.TryHurt(8, fan, false, 0), "");
}
