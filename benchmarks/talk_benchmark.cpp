// A talk over the practice village, with six things and answers on three pages. The peer is the village
// without it.
#include "companions/item_list.h"
#include "companions/practice_session.h"
#include "companions/practice_stories.h"
#include "village_interface.h"

namespace {

// Has one long page said, with 20 sentences, six things and twelve answers. It runs as the
// `prepare` step, so none of this is timed.
void Talk(QzMorvGame& game) {
  using namespace practice_items;
  Engine& engine = game.GetEngine();
  const Words sentence{"Egyszer volt, hol nem volt, volt egyszer egy falu. ",
                       "Once upon a time there was a village. "};
  StoryPage page;
  for (int i = 0; i < 20; ++i) {
    page.text.hungarian += sentence.hungarian;
    page.text.english += sentence.english;
  }
  for (const int thing : {pearl, resin, ore, lifeFruit, soulStone, goldStone})
    page.things.push_back({thing, sentence, sentence});
  for (int i = 0; i < 12; ++i) page.choices.push_back({sentence});
  // The cast isn't checked: the module under this name must be the practice session.
  const auto server = engine.modules.Find("hu.skelna.mobile.ClientNative");
  static_cast<PracticeSession&>(*server).Get<PracticeStories>().Say(page);
  // The end is fixed once, one second ahead on the engine's own clock, and frames run until then,
  // before the interface is measured.
  for (const double end = engine.clock.Now() + 1; engine.clock.Now() < end;) engine.Frame();
}

void Ours(benchmark::State& state) { MeasureOurs(state, Talk); }
BENCHMARK(Ours)->Unit(benchmark::kMicrosecond);

void Peer(benchmark::State& state) {
  MeasureOurs(state, [](QzMorvGame&) {});
}
BENCHMARK(Peer)->Unit(benchmark::kMicrosecond);

}  // namespace
