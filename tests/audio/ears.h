#pragma once
#include <algorithm>
#include <array>
#include <cmath>
#include <vector>

#include "audio/audio.h"
#include "engine/sound/sound.h"
#include "tests/support/client.h"

// Listens to a client, without its music.
class Ears {
 public:
  explicit Ears(Client& client) : client(client) {
    client.game.audio->musicVolume = 0;
    client.Frames(2);
  }

  // While time passes. What was heard before is forgotten.
  const Ears& Listen(double seconds) {
    heard.clear();
    for (const double end = client.engine.clock.Now() + seconds; client.engine.clock.Now() < end;) {
      client.engine.Frame();
      const auto now = client.engine.sound.Heard();
      heard.insert(heard.end(), now.begin(), now.end());
    }
    return *this;
  }

  float Left() const { return Power(0); }
  float Right() const { return Power(1); }
  bool Silent() const {
    return std::ranges::all_of(heard, [](float value) { return std::abs(value) < 1e-4f; });
  }
  double Loudest() const {  // s after listening began: the middle of the loudest twentieth of a second
    constexpr size_t moment = Sound::rate / 20 * 2;
    size_t at = 0;
    float most = 0, power = 0;
    for (size_t i = 0; i < heard.size(); ++i) {
      power += heard[i] * heard[i] - (i >= moment ? heard[i - moment] * heard[i - moment] : 0);
      if (power > most) most = power, at = i;
    }
    return static_cast<double>(at) / 2 / Sound::rate - 0.025;
  }

  std::vector<float> LeftEar() const {
    std::vector<float> samples;
    for (size_t i = 0; i < heard.size(); i += 2) samples.push_back(heard[i]);
    return samples;
  }

  int Beats() const {  // sounds that begin after some quiet
    constexpr size_t quiet = Sound::rate / 20 * 2;
    int beats = 0;
    size_t last = 0;
    for (size_t i = 0; i < heard.size(); ++i) {
      if (std::abs(heard[i]) < 0.02f) continue;
      beats += i - last > quiet;
      last = i;
    }
    return beats;
  }

 private:
  float Power(size_t ear) const {
    float power = 0;
    for (size_t i = ear; i < heard.size(); i += 2) power += heard[i] * heard[i];
    return std::sqrt(power);
  }

  Client& client;
  std::vector<float> heard;  // left and right in turn
};
