/*
 * Makes a murmur like speech without words: pulses at the voice's pitch pass through two
 * resonators tuned to a vowel, swell and fade with each syllable, and are brought to a common
 * loudness. Nothing is random or kept, so the same voice, phrase and length give the same sound.
 */
#include "companions/practice_speech.h"

#include <cmath>
#include <numbers>

#include "audio/voice_policy.h"

namespace {

constexpr float rate = QzVoicePolicy::rate, pi = std::numbers::pi_v<float>;
constexpr float syllablesPerSecond = 4.5f, loudness = 1100;  // of 32767, as the client sends speech

struct Vowel {
  float low, high;  // Hz; what the mouth lets through best
};
constexpr Vowel vowels[] = {{730, 1090}, {530, 1840}, {300, 2250}, {570, 840}, {440, 1020}, {490, 1350}};

// Lets a narrow band through.
class Resonator {
 public:
  // Only the coefficients change; the last two samples stay, so tuning anew at every sample
  // doesn't break the sound.
  void Tune(float frequency) {
    constexpr float width = 90;
    const float damping = std::exp(-pi * width / rate);
    first = 2 * damping * std::cos(2 * pi * frequency / rate);
    second = -damping * damping;
  }
  float Pass(float sample) {
    const float now = sample + first * last + second * before;
    before = last;
    return last = now;
  }

 private:
  float first = 0, second = 0, last = 0, before = 0;
};

// Scales the root mean square to `loudness`. Single peaks rise above that, which is why Say clamps
// them.
void Level(std::span<float> speech) {
  double power = 0;
  for (const float sample : speech) power += sample * sample;
  const auto strength = static_cast<float>(std::sqrt(power / static_cast<double>(speech.size())));
  for (float& sample : speech) sample *= loudness / strength;
}

}  // namespace

std::vector<int16_t> PracticeSpeech::Say(int phrase, size_t samples) const {
  std::vector<float> speech(samples);
  Resonator low, high;
  float cycle = 0;
  for (size_t i = 0; i < samples; ++i) {
    const float syllable = static_cast<float>(i) / rate * syllablesPerSecond,
                part = std::fmod(syllable, 1.0f);
    // Steps of 5 through six vowels meet each before one returns: phrase 1 begins with places 7,
    // 12 and 17, which are vowels 1, 0 and 5.
    const auto place = static_cast<size_t>(syllable) * 5 + static_cast<size_t>(phrase) * 7;
    const Vowel& vowel = vowels[place % std::size(vowels)];
    low.Tune(vowel.low * throat);
    high.Tune(vowel.high * throat);
    const float melody = 1 + 0.08f * std::sin(syllable * 1.3f + static_cast<float>(phrase));
    cycle = std::fmod(cycle + pitch * melody / rate, 1.0f);
    // The pulse falls from 1 to 0 in the first tenth of a cycle; the resonators ring on through
    // the rest.
    const float cords = cycle < 0.1f ? 1 - cycle * 10 : 0;
    // Zero where syllables meet, so the jump to another vowel falls into silence.
    const float opening = std::pow(std::sin(pi * part), 0.6f);
    speech[i] = opening * (low.Pass(cords) + 0.5f * high.Pass(cords));
  }
  Level(speech);
  std::vector<int16_t> sound;
  for (const float sample : speech)
    sound.push_back(static_cast<int16_t>(std::clamp(sample, -32768.0f, 32767.0f)));
  return sound;
}
