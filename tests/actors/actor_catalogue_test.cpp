/*
 * Tests how the actor tables grow layer by layer and what the loaders refuse. `layers` lists files
 * with their loaders in loading order; Actors reads the base catalogue and runs the layers in
 * front of a named one, and Refusal then feeds that layer a text, often a practice file with a
 * piece changed by Spoilt. The expected message belongs to the case, and an empty one means that
 * the text is accepted. Other tests give small handmade documents to single loaders and then
 * question the tables.
 */
#include "actors/actor_catalogue.h"

#include <gtest/gtest.h>

#include "actors/actor_sets.h"
#include "actors/mount_tables.h"
#include "actors/pc_actor_sets.h"
#include "actors/season_actors.h"
#include "assets/actor_layers.h"
#include "assets/catalogues.h"
#include "assets/defending_bodies.h"
#include "tests/support/content.h"

namespace {

// One step of the loading: the text of `file` goes to `load`, which adds to the tables or throws.
// Loaders that need a second file read it themselves, inside their lambdas.
struct Layer {
  std::string file;
  std::function<void(ActorPaths&, ActorTables&, const std::string&)> load;
};

// A layer that only knows folders.
Layer Folders(std::string file, int (*load)(ActorPaths&, std::string_view)) {
  return {std::move(file),
          [load](ActorPaths& paths, ActorTables&, const std::string& text) { load(paths, text); }};
}

std::string RevisionOf(size_t set) { return std::to_string(pcActorSets[set].revision); }

// `set` is an index into pcActorSets, while the folders go by its revision. Catalogue and bodies
// must come from the same revision.
Layer PcActors(size_t set) {
  return {"actors/pc-v" + RevisionOf(set) + "/catalog.json",
          [set](ActorPaths& paths, ActorTables& tables, const std::string& text) {
            AppendPcActors(paths, tables, pcActorSets[set], text,
                           PracticeFile("combat/v" + RevisionOf(set) + "/actors.json"));
          }};
}

// The order is that of loading, and a layer can build on those above it: the v100 aliases point to
// 1000000, for example, which v054 brings. Actors finds a layer by its file and stops at the first
// match, so a file name may stand here only once.
const std::vector<Layer> layers{
    Folders("actors/catalog-v054.txt", QzActorCatalogue::AppendV054),
    Folders("actors/catalog-v055.txt", QzActorCatalogue::AppendV055),
    {"actors/catalog-v057.txt", AppendNpcsV057},
    Folders("actors/catalog-v058.txt", QzActorCatalogue::ReplaceV058),
    Folders("actors/catalog-v061.txt", QzActorCatalogue::AppendV061),
    Folders("actors/aliases-v085.tsv", QzActorCatalogue::AppendAliasesV085),
    Folders("actors/catalog-v086.tsv", QzActorCatalogue::AppendOriginalsV086),
    Folders("actors/catalog-v088.tsv", QzActorCatalogue::AppendOriginalsV088),
    Folders("actors/catalog-v093.tsv", QzActorCatalogue::AppendOriginalKelvorsV093),
    Folders("actors/catalog-v093-extra.tsv", QzActorCatalogue::AppendOriginalKelvorsV093Extra),
    {"actors/aliases-v100.tsv",
     [](ActorPaths& paths, ActorTables& tables, const std::string& text) {
       QzOriginalActorSetV100::Append(paths, tables, text, PracticeFile("actors/catalog-v100.tsv"));
     }},
    {"actors/extra-v101.json", QzExtraCreatureCatalogue::Append},
    {"actors/catalog-v108-complete.tsv", QzMountActorSetV108::Append},
    {"actors/pc-v122/catalog.json", QzActorSetV122::Append},
    PcActors(0),
    PcActors(1),
    PcActors(2),
    {"ui/season259/actors.json", QzSeasonActors259::Append},
    {"ui/qz67/actor-aliases.json", QzActorCatalogue::LoadActorAliases267},
};

// The tables as they are when the layer's turn comes; without a file, with all layers.
struct Actors {
  ActorPaths paths;
  ActorTables tables;
  // The layer whose turn it is. With no file, or one that isn't listed, it ends up behind the last
  // layer, and Refusal must not be called then.
  const Layer* next = layers.data();

  explicit Actors(std::string_view file = "") {
    Catalogues base;
    ReadActors(base, PracticeFile("actors/catalog.txt"));
    paths = base.actorPaths;
    for (; next != layers.data() + layers.size() && next->file != file; ++next)
      next->load(paths, tables, PracticeFile(next->file));
  }

  // Gives the next layer `text` and returns its complaint, or nothing if it was accepted. A
  // refused text must leave the paths as they were, without the entries read before the bad one;
  // the tables aren't compared. An accepted text stays loaded.
  std::string Refusal(const std::string& text) {
    const ActorPaths before = paths;
    const std::string failure = FailureOf([&] { next->load(paths, tables, text); });
    if (!failure.empty()) {
      EXPECT_EQ(paths, before) << next->file;
    }
    return failure;
  }
};

TEST(ActorCatalogue, RefusesWhatIsNotAsItMustBe) {
  // Rows with an empty failure mark what is still allowed. Some files may have blank lines, while
  // v088 refuses one. Idle weights follow different rules by layer: the v108 file takes 60,100 and
  // refuses 60,120, whereas the season file refuses 60,41, which adds up to 101, and v122 refuses
  // 60,60.
  const struct {
    const char *file, *what, *with, *failure;
  } faults[] = {
      {"actors/catalog-v054.txt", "1000000\t", "0\t", "Ismétlődő vagy hibás NPC-azonosító."},
      {"actors/catalog-v054.txt", "npcs-v054", "npcs-v055", "Hibás eredeti NPC-útvonal."},
      {"actors/catalog-v055.txt", "9011\t9004", "9011\t9010", "Nem igazolt eredeti NPC-alias."},
      {"actors/catalog-v055.txt", "9011\t9004\n", "", "Hiányos eredeti NPC-aliaskatalógus."},
      {"actors/catalog-v057.txt", "20040", "20041", "Nem igazolt NPC-útvonal vagy ütközés."},
      {"actors/catalog-v058.txt", "20261/", "20262/", "Nem igazolt kezdőhátas-hozzárendelés."},
      {"actors/catalog-v061.txt", "18335\t", "018335\t", "Nem igazolt eredeti sárkánymodell."},
      {"actors/aliases-v085.tsv", "npcs-v054", "npcs-v055", "Nem igazolt eredeti modellalias."},
      {"actors/aliases-v085.tsv", "\n", "\n\r\n", ""},
      {"actors/catalog-v086.tsv", "\n", "\n\r\n", ""},
      {"actors/catalog-v088.tsv", "\n", "\n\r\n", "Extra original creature row"},
      {"actors/catalog-v093.tsv", "1002000\t", "101\t", "Unverified original stone path."},
      {"actors/catalog-v093-extra.tsv", "\n", "\n \n", ""},
      {"actors/aliases-v100.tsv", "1005000\t1000000", "1005000\t1000001", "Unverified PC actor alias"},
      {"actors/extra-v101.json", "4073", "4008", "Unverified original extra creature"},
      {"actors/extra-v101.json", "material0.dds|", "material0.dds||", "Unverified original material remap"},
      {"actors/catalog-v108-complete.tsv", "20451\t", "20450\t", "Unverified original mount registration"},
      {"actors/catalog-v108-complete.tsv", "\t1\t\n", "\t1\t100\n", "Original sled has no WAIT registration"},
      {"actors/catalog-v108-complete.tsv", "\t100\n", "\t0,0\n", "Original mount relative weights"},
      {"actors/catalog-v108-complete.tsv", "\t100\n", "\t60,120\n", "Original mount idle weight"},
      {"actors/catalog-v108-complete.tsv", "\t100\n", "\t60,100\n", ""},
      {"ui/season259/actors.json", "31329", "31330", "Season actor identity"},
      {"ui/season259/actors.json", "[100]", "[60,41]", "Season actor materials"},
      {"actors/pc-v122/catalog.json", "122", "121", "Incomplete original PC actor catalogue"},
      {"actors/pc-v122/catalog.json", "\"sourceId\":1000000", "\"sourceId\":1010000",
       "Unverified original PC actor alias"},
      {"actors/pc-v122/catalog.json", "[100]", "[60,60]", "Original idle weight total"},
      {"actors/pc-v127/catalog.json", "\"staticBody\":false", "\"staticBody\":true",
       "PC actor addition registration"},
      {"actors/pc-v127/catalog.json", "[100]", "[100,0]", ""},
      {"actors/pc-v127/catalog.json", "[100]", "[101]", "PC actor idle weight"},
      {"actors/pc-v172/catalog.json", "[100]", "[]", "PC actor172 idle distribution"},
      {"ui/qz67/actor-aliases.json", "267", "268", "Farm actor aliases"},
  };
  // Each row gets new Actors, because an accepted text would stay in the tables.
  for (const auto& [file, what, with, failure] : faults)
    EXPECT_EQ(Actors(file).Refusal(Spoilt(PracticeFile(file), what, with)), failure) << file << ": " << with;
}

TEST(ActorCatalogue, ActorsMayUseOnlyTheTexturesOfTheirSets) {
  const std::string hash(64, 'a');
  // The v127 set may use textures of v122, but v172 may not. Empty pieces between the bars are
  // passed over. The left side must not be empty, a second equals sign is refused, and so is the
  // tab that JSON makes of the escaped t.
  const struct {
    const char* file;
    std::string remaps;
    const char* failure;
  } cases[] = {
      {"actors/pc-v127/catalog.json", "|a=actors/pc-v122/textures/" + hash + ".dds||", ""},
      {"actors/pc-v172/catalog.json", "a=actors/pc-v122/textures/" + hash + ".dds",
       "PC actor172 material target"},
      {"actors/pc-v172/catalog.json", "a=actors/pc-v172/textures/" + hash + ".bmp", ""},
      {"actors/pc-v127/catalog.json", "=actors/pc-v127/textures/" + hash + ".dds",
       "PC actor material target"},
      {"actors/pc-v127/catalog.json", "a=b=actors/pc-v127/textures/" + hash + ".dds",
       "PC actor material target"},
      {"actors/pc-v127/catalog.json", "a\\t=actors/pc-v127/textures/" + hash + ".dds",
       "PC actor material control character"},
  };
  for (const auto& [file, remaps, failure] : cases)
    EXPECT_EQ(
        Actors(file).Refusal(Spoilt(PracticeFile(file), R"("remaps":"")", R"("remaps":")" + remaps + '"')),
        failure)
        << remaps;
}

TEST(ActorCatalogue, BodiesFitTheirActors) {
  // The changes go into the bodies, not the catalogue. Taking 1011120 out is accepted, but putting
  // 1011000 in the place of 1011001 is not.
  const struct {
    size_t set;
    const char *what, *with, *failure;
  } cases[] = {
      {0, R"("radius":60)", R"("radius":2000.5)", "PC actor defending sphere"},
      {0, R"("attached":false)", R"("attached":true)", "PC actor defending sphere"},
      {0, R"("damage":"")", R"("damage":"damage.gr2")", "PC actor damage clip"},
      {0, "1011001", "1011000", "PC actor defending registration"},
      {0, "1011120,", "", ""},
      {2, "[1013000]", "[1013001]", "PC actor172 defending registration"},
  };
  for (const auto& [set, what, with, failure] : cases) {
    Actors actors("actors/pc-v" + RevisionOf(set) + "/catalog.json");
    const std::string entries = PracticeFile(actors.next->file),
                      bodies = PracticeFile("combat/v" + RevisionOf(set) + "/actors.json");
    // AppendPcActors is called directly, because the layer's own loader would read the unchanged
    // bodies. `what`, `with` and `set` are copied by name, since not every compiler lets a lambda
    // capture structured bindings by [&].
    EXPECT_EQ(FailureOf([&, what = what, with = with, set = set] {
                AppendPcActors(actors.paths, actors.tables, pcActorSets[set], entries,
                               Spoilt(bodies, what, with));
              }),
              failure)
        << with;
  }

  const Actors actors;
  // A body belongs to number and folder together: 1011000 has one with its own folder and none
  // with that of 1011001.
  const std::string root = actors.paths.at(1'011'000);
  ASSERT_TRUE(actors.tables.TryDefending(1'011'000, root));
  EXPECT_EQ(actors.tables.TryDefending(1'011'000, root)->spheres[0].Point(), Vec3(0, 0.9f, 0));
  EXPECT_FALSE(actors.tables.TryDefending(1'011'000, actors.paths.at(1'011'001)));
}

TEST(ActorCatalogue, KnowsWhoShowsAHit) {
  ActorTables tables;
  QzCombatReactionCatalogue::Append(tables, "actors/a/\tactors/a/damage.gr2\r\n\n");
  EXPECT_EQ(tables.TryReaction("actors/a/"), "actors/a/damage.gr2");
  EXPECT_EQ(tables.TryReaction("actors/b/"), "");
  // The clip must lie in the folder of its row. The second row shows why that folder needs its
  // slash: actors/a with damage.gr2 behind it gives exactly the clip named there. The last two
  // lack the clip or name a folder twice.
  for (const char* row : {"actors/a/\tactors/b/damage.gr2", "actors/a\tactors/adamage.gr2", "actors/a/",
                          "actors/a/\tactors/a/damage.gr2\nactors/a/\tactors/a/damage.gr2"})
    EXPECT_EQ(FailureOf([&] { QzCombatReactionCatalogue::Append(tables, row); }), "Reaction catalogue row")
        << row;
}

TEST(ActorCatalogue, OnlyMountsMayBeThereBefore) {
  const struct {
    const char* file;
    int32_t id;
    bool replaces;
  } cases[] = {{"actors/catalog-v054.txt", 1'000'000, false},
               {"actors/catalog-v058.txt", 20261, true},
               {"actors/catalog-v061.txt", 18335, false},
               {"actors/catalog-v088.tsv", 20128, false}};
  for (const auto& [file, id, replaces] : cases) {
    Actors actors(file);
    // The number is taken beforehand, with another folder. Of these four layers only v058 may
    // overwrite it; the others must refuse and leave the old folder in place.
    actors.paths[id] = "actors/base/";
    EXPECT_EQ(actors.Refusal(PracticeFile(file)).empty(), replaces) << file;
    EXPECT_EQ(actors.paths[id] == "actors/base/", !replaces) << file;
  }
}

TEST(ActorCatalogue, NpcsAreOneTo128) {
  // All rows share one folder, which is allowed, so the count alone decides between 128 and 129.
  std::string rows;
  for (int id = 1; id <= 128; ++id)
    rows += std::to_string(id) + "\tactors/npcs-v054/0123456789abcdef01234567/\n";
  const auto failure = [](const std::string& text) {
    ActorPaths paths;
    return FailureOf([&] { QzActorCatalogue::AppendV054(paths, text); });
  };
  EXPECT_EQ(failure(rows), "");
  EXPECT_EQ(failure(rows + "129\tactors/npcs-v054/0123456789abcdef01234567/"), "Túl nagy NPC-katalógus.");
  EXPECT_EQ(failure(Spoilt(rows, "abcdef", "ABCDEF")), "Hibás eredeti NPC-kulcs.");
  // Line ends alone make no row, and a catalogue without rows is refused rather than taken as
  // empty.
  EXPECT_EQ(failure("\n\r\n"), "Üres NPC-katalógus.");
}

TEST(ActorCatalogue, FarmActorsBorrowTheirLooks) {
  const std::string file = "ui/qz67/actor-aliases.json";
  const auto document = [](int count, int first, int source) {
    std::string entries;
    for (int id = first; id < first + count; ++id)
      entries += (entries.empty() ? "" : ",") + std::string(R"({"id":)") + std::to_string(id) +
                 R"(,"sourceId":)" + std::to_string(source) + R"(,"root":"actors/base/20016/"})";
    return R"({"schema":267,"entries":[)" + entries + "]}";
  };
  // 27 entries are refused as a whole. 65105 is refused even with the source that suits its
  // folder, and 65104 when it names 101 but keeps the folder of 20016.
  EXPECT_EQ(Actors(file).Refusal(document(27, 65000, 20016)), "Farm actor aliases");
  EXPECT_EQ(Actors(file).Refusal(document(1, 65105, 20016)), "Unverified farm actor model");
  EXPECT_EQ(Actors(file).Refusal(document(1, 65104, 101)), "Unverified farm actor model");

  Actors actors(file);
  QzActorCatalogue::LoadActorAliases267(actors.paths, actors.tables, document(2, 65000, 20016));
  EXPECT_EQ(actors.paths.at(65001), "actors/base/20016/");
  // An alias leads to its source; a number without one, such as 101, is its own source.
  EXPECT_EQ(actors.tables.SourceActor267(65001), 20016);
  EXPECT_EQ(actors.tables.SourceActor267(101), 101);
}

TEST(ActorCatalogue, TellsHowActorsMove) {
  const Actors actors;
  EXPECT_EQ(actors.tables.MotionOf(20040, "")->weights, (std::vector{65, 35}));
  EXPECT_EQ(actors.tables.MotionOf(4100, "")->weights, (std::vector{100}));
  // Motions hold only with the folder they were registered for: 20128 has three weights with the
  // one in `paths` and nothing with the base folder. 20016 has nothing even with its own.
  EXPECT_EQ(actors.tables.MotionOf(20128, actors.paths.at(20128))->weights, (std::vector{80, 10, 10}));
  EXPECT_FALSE(actors.tables.MotionOf(20128, "actors/base/20128/"));
  EXPECT_FALSE(actors.tables.MotionOf(20016, actors.paths.at(20016)));
  EXPECT_NE(actors.tables.RemapsOf(4008), "");
}

TEST(ActorCatalogue, FoxesReplaceWhoeverHadTheirNumbers) {
  const auto document = [](const std::string& weights) {
    std::string entries;
    for (int id = 65004; id <= 65008; ++id)
      entries += (entries.empty() ? "" : ",") + std::string(R"({"id":)") + std::to_string(id) +
                 R"(,"root":"actors/arctic-v268/","remaps":")"
                 "d:/dovra work/monster2/fennec_fox/fennec_fox.dds=actors/arctic-v268/arctic_fox.dds|"
                 "dovra work/monster2/fennec_fox/fennec_fox.dds=actors/arctic-v268/arctic_fox.dds|"
                 "fennec_fox.dds=actors/arctic-v268/arctic_fox.dds"
                 R"(","run":true,"weights":[)" +
                 weights + "]}";
    return R"({"schema":268,"entries":[)" + entries + "]}";
  };
  ActorPaths paths{{65004, "actors/other/"}};
  ActorTables tables;
  QzArcticFoxSet268::Append(paths, tables, document("65,25,10"));
  // 65004 was there before and is replaced, so the five entries make five paths.
  EXPECT_EQ(paths.size(), 5u);
  EXPECT_EQ(paths.at(65004), "actors/arctic-v268/");
  EXPECT_TRUE(tables.MotionOf(65008, "")->HasRun);
  // 70, 20 and 10 add up to 100 too and are still refused: the weights must be the expected ones,
  // not just a full sum.
  EXPECT_EQ(FailureOf([&] { QzArcticFoxSet268::Append(paths, tables, document("70,20,10")); }),
            "Unverified original arctic fox");
}

TEST(NpcMotions, PlayEachClipToItsEnd) {
  // TrySelect takes whether the actor moves, the time in seconds and a roll from 0 to 99. Against
  // the weights 80, 10 and 10, a roll up to 79 gives wait, 80 to 89 wait1, and 90 to 99 wait2.
  QzNpcIdleState idle({"wolf/", {80, 10, 10}, true});
  EXPECT_EQ(idle.TrySelect(false, 0, 79), "wolf/wait.gr2");
  EXPECT_FALSE(idle.Complete("wolf/wait1.gr2", 0, 2, true)) << "nobody asked for it";
  // Begun at 0 and 2 s long, the clip ends at 2: at 1.9 nothing is chosen, at 2 the next one is.
  EXPECT_TRUE(idle.Complete("wolf/wait.gr2", 0, 2, true));
  EXPECT_FALSE(idle.TrySelect(false, 1.9, 99));
  EXPECT_EQ(idle.TrySelect(false, 2, 99), "wolf/wait2.gr2");
  // A length of 700 s counts as a failure, and the next attempt has to wait half a second: it is
  // refused at 2.4 and allowed at 2.5.
  EXPECT_FALSE(idle.Complete("wolf/wait2.gr2", 2, 700, true));
  EXPECT_FALSE(idle.TrySelect(true, 2.4, 0)) << "what failed isn't tried at once";
  EXPECT_EQ(idle.TrySelect(true, 2.5, 0), "wolf/run.gr2");
  EXPECT_TRUE(idle.Complete("wolf/run.gr2", 2.5, 1, true));
  EXPECT_FALSE(idle.TrySelect(true, 9, 0)) << "a run goes on";
  EXPECT_EQ(idle.TrySelect(false, 9, 80), "wolf/wait1.gr2");
}

TEST(ActorCatalogue, MountsRunAndStrikeOnlyWithTheirOwnModels) {
  ActorTables tables;
  QzMountMovementCatalogue::Append(
      tables, R"({"schema":1,"profiles":[{"id":5,"root":"actors/morv_mount/elk/","speed":7}]})");
  QzMountCombatCatalogue::Append(
      tables, R"({"schema":1,"profiles":[{"id":5,"index":14,"root":"actors/morv_mount/elk/",)"
              R"("clip":"combat/v070/mount-clips/butts.gr2","duration":1}]})");
  // The elk's speed holds only with its own folder; with the deer's the same number gets 4.5.
  EXPECT_EQ(tables.BaseRun(5, "actors/morv_mount/elk/"), 7);
  EXPECT_EQ(tables.BaseRun(5, "actors/morv_mount/deer/"), 4.5f);
  // A strike needs number, index and folder to fit; one wrong part is enough for none.
  EXPECT_TRUE(tables.MountStrike(5, 14, "actors/morv_mount/elk/"));
  EXPECT_FALSE(tables.MountStrike(5, 15, "actors/morv_mount/elk/"));
  EXPECT_FALSE(tables.MountStrike(5, 14, "actors/morv_mount/deer/"));
}

}  // namespace
