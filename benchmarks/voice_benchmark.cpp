#include <benchmark/benchmark.h>

#include "audio/audio.h"
#include "audio/voice_connection.h"
#include "audio/voice_hud.h"
#include "companions/practice_speech.h"
#include "companions/practice_voices.h"
#include "engine/base/log.h"
#include "frame_work.h"
#include "tests/support/in_the_village.h"

namespace {

constexpr int people = 8, seconds = 5;

// The village, in which so many people talk at once for a few seconds.
void Listen(FrameWork& work, int talking) {
  InTheVillage client;
  client.Seconds(1);
  auto& voices = client.server->Get<PracticeVoices>();
  voices.chatter = false;
  client.game.audio->voice->Connection()->SelectSpeaker(QzVoicePolicy::nearby);
  client.Seconds(0.5);
  for (int i = 0; i < talking; ++i)
    voices.Say(client.game.state->main->id + 1 + i, QzVoicePolicy::party,
               PracticeSpeech{100.0f + 20 * float(i)}.Say(i, seconds * QzVoicePolicy::rate));
  work.BeginRun();
  for (int frame = 0; frame < seconds * 30; ++frame) work.Frame(client.engine);
}

// `of_a_frame`: the work that they add, as a share of the time that a frame lasts; and of what is done in it
// without them.
void EightPeopleTalkAtOnce(benchmark::State& state) {
  const LogCapture log;
  FrameWork work, silent;
  for (auto _ : state) {
    state.PauseTiming();
    Listen(silent, 0);
    state.ResumeTiming();
    Listen(work, people);
  }
  work.Tell(state);
  state.counters["of_a_frame"] = (work.Seconds() - silent.Seconds()) / seconds;
  state.counters["of_its_work"] = work.Seconds() / silent.Seconds() - 1;
}
BENCHMARK(EightPeopleTalkAtOnce)->Unit(benchmark::kMillisecond)->Iterations(5);

}  // namespace
