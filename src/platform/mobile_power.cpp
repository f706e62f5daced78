/*
 * Turns heat, battery saver, screen rate and recent frame times into a limit on pictures a second
 * and a scale for the world's detail. ApplyMobilePower takes a new sample of the phone when one is
 * due, hands it to Step with the clock and the player's wishes, and keeps the budget that comes
 * back for the clock, the scale and the status text. Until LoadMobilePower has run, fixed limits
 * stand in for the policy. The policy remembers times between steps, so they must all come from
 * the same clock.
 */
#include "platform/mobile_power.h"

#include <algorithm>
#include <cmath>

#include "engine/device/device.h"
#include "engine/device/preferences.h"
#include "engine/engine.h"
#include "engine/json/record.h"
#include "engine/modules/modules.h"
#include "game/game.h"
#include "platform/platform.h"
#include "ui/language_pick.h"
#include "ui/phrase.h"

namespace {

constexpr char frameLimitKey[] = "QzMobileFrameLimitV117", adaptiveKey[] = "QzAdaptiveResolutionV117";
constexpr int beforeLoading = 30, whilePaused = 5;          // pictures a second
constexpr double samplePause = 5, coolingTime = 30;         // s
constexpr double warmUp = 8, slowTime = 3, quickTime = 30;  // s
constexpr double afterWorse = 6, afterBetter = 20;          // s from one change to the next
// This floor binds only the tuning by frame time. Heat can push the scale lower, to 0.65 at
// severity 4.
constexpr float leastScale = 0.7f, scaleStep = 0.05f;
// Indexed by heldSeverity, so it needs an entry for each of 0..6, the range that Known lets
// through.
constexpr float ceilings[] = {1, 0.95f, 0.85f, 0.75f, 0.65f, 0.55f, 0.55f};  // of the scale, by severity

int FrameCap(int severity) { return severity >= 5 ? 15 : severity >= 3 ? 20 : severity >= 1 ? 30 : 60; }
bool Known(int status) { return status >= 0 && status <= 6; }
bool Known(float headroom) { return std::isfinite(headroom) && headroom >= 0; }

}  // namespace

int QzMobilePowerPolicy::Severity(int status, float headroom) {
  if (!Known(status)) status = 0;
  if (!Known(headroom)) return status;
  // The worse of the two signals wins: status 1 with headroom 0.85 gives 2. Headroom alone never
  // gives more than 3.
  return std::max(status, headroom >= 1 ? 3 : headroom >= 0.8f ? 2 : headroom >= 0.65f ? 1 : 0);
}

int QzMobilePowerPolicy::Frames(float refreshRate, int most) {
  if (!std::isfinite(refreshRate) || refreshRate < 20 || refreshRate > 1000) refreshRate = 60;
  // Each picture must last a whole number of screen refreshes, so the rate is divided by a
  // rounded-up count. At 90 Hz with most 60, 90 / 60 = 1.5 becomes 2 refreshes, hence 45 pictures
  // and not 60.
  const double rate = std::nearbyint(refreshRate);
  return std::max(1, static_cast<int>(std::ceil(rate / std::max(1.0, std::ceil(rate / std::max(1, most))))));
}

QzMobilePowerPolicy::Budget QzMobilePowerPolicy::Step(const Moment& moment) {
  double now = moment.now;
  // An unusable time counts as no time passed. lastNow is -1 before the first step, hence the 0.
  if (!std::isfinite(now) || now < 0) now = std::max(lastNow, 0.0);
  if (now < lastNow) {  // the clock ran backwards
    StartTuning(now);
    coolSince = worldSince = -1;
  }
  lastNow = now;
  Hold(moment.sample, now);

  int most = Preference(moment.preference);
  // Outside the world the counted seconds are dropped, but the time of the last change stays.
  // Entering the world or choosing another limit starts the warm-up anew; workloadScale survives
  // both.
  if (!moment.inWorld) {
    StartTuning(lastTune);
    worldSince = -1;
  } else if (!wasWorld || most != lastPreference) {
    StartTuning(now);
    worldSince = now;
  }
  wasWorld = moment.inWorld;
  lastPreference = most;
  // The lowest limit wins: a preference of 60 at severity 3 becomes 20, which Frames turns into 18
  // on a 90 Hz screen.
  most = std::min(most, FrameCap(heldSeverity));
  if (!moment.inWorld || moment.sample.powerSave) most = std::min(most, 30);

  const int frames = Frames(moment.refreshRate, moment.paused ? whilePaused : most);
  if (!moment.adaptive)
    workloadScale = 1;
  else if (worldSince >= 0 && !moment.paused && now - worldSince >= warmUp)
    Tune(now, moment.frameTime, frames);
  // Applied after the tuning and without touching workloadScale, so the tuned value returns once
  // the phone has cooled. It also holds with adaptive off.
  const float ceiling = std::min(ceilings[heldSeverity], moment.sample.powerSave ? ceilings[2] : 1);
  return {frames, heldSeverity, std::min(workloadScale, ceiling), moment.sample.powerSave,
          Known(moment.sample.thermalStatus) || Known(moment.sample.headroom)};
}

// Severity rises at once but falls by one step per 30 s of cooler samples, so from 4 to 0 takes
// 120 s. A sample with neither value known measures as 0, yet must not count as cooling.
void QzMobilePowerPolicy::Hold(const QzAndroidPowerSample& sample, double now) {
  const int measured = Severity(sample.thermalStatus, sample.headroom);
  const bool cooler = measured < heldSeverity && (Known(sample.thermalStatus) || Known(sample.headroom));
  heldSeverity = std::max(heldSeverity, measured);
  if (!cooler) {
    coolSince = -1;
  } else if (coolSince < 0) {
    coolSince = now;
  } else if (now - coolSince >= coolingTime) {
    --heldSeverity;
    coolSince = now;
  }
}

void QzMobilePowerPolicy::StartTuning(double now) {
  badSeconds = goodSeconds = 0;
  lastTune = now;
}

void QzMobilePowerPolicy::Tune(double now, double frameTime, int frames) {
  // Written as a negation so that NaN is turned away too. Zero marks a frame that was already
  // stepped, and a quarter of a second or more is a hitch that says nothing about the load.
  if (!(frameTime > 0 && frameTime < 0.25)) return;
  // At 30 pictures a second a frame is slow above 1.2 / 30 = 0.04 s. One slow frame wipes out the
  // good seconds, while quick frames pay off bad ones at half speed: 2 s slow, then 2 s quick,
  // leave 1 s bad.
  if (frameTime > 1.2 / frames) {
    goodSeconds = 0;
    badSeconds += frameTime;
  } else {
    badSeconds = std::max(0.0, badSeconds - 0.5 * frameTime);
    goodSeconds += frameTime;
  }
  if (badSeconds >= slowTime && now - lastTune >= afterWorse) {
    workloadScale = std::max(leastScale, workloadScale - scaleStep);
    StartTuning(now);
  } else if (goodSeconds >= quickTime && now - lastTune >= afterBetter) {
    workloadScale = std::min(1.f, workloadScale + scaleStep);
    StartTuning(now);
  }
}

void MobilePower::LoadMobilePower() {
  Preferences& preferences = game.GetEngine().preferences;
  preferredFrames = QzMobilePowerPolicy::Preference(preferences.GetInt(frameLimitKey, 30));
  adaptiveResolution = preferences.GetInt(adaptiveKey, 1) != 0;
  // Has is asked only here, so a first start stores the default limit. A stored number other than
  // 60 was already read as 30.
  if (!preferences.Has(frameLimitKey)) {
    preferences.SetInt(frameLimitKey, preferredFrames);
    preferences.Save();
  }
  powerConfigured = true;
  nextPowerSample = 0;
  ApplyMobilePower();
}

void MobilePower::SetMobilePowerPaused(bool paused) {
  powerPaused = paused;
  // The last sample may be from long ago, so the next one is due at once.
  if (!paused) nextPowerSample = 0;
  ApplyMobilePower();
}

void MobilePower::ReadAndroidPower() {
  // Emptied first, so that a failed call leaves the default sample and not the previous reading.
  powerSample = {};
  try {
    const auto power = game.GetEngine().modules.Find("hu.skelna.mobile.QzAndroidPower");
    const auto text = power->Call<std::string>("sample", PhoneObject::Activity);
    powerSample = ReadRecord<QzAndroidPowerSample>(text).value_or(QzAndroidPowerSample());
  } catch (const std::exception&) {  // then nobody knows how hot it is
  }
}

void MobilePower::ApplyMobilePower() {
  Engine& engine = game.GetEngine();
  Clock& clock = engine.clock;
  if (powerConfigured) {
    const double now = clock.RealTime();
    if (!powerPaused && now >= nextPowerSample) {
      // Set before the reading, so a phone that fails to answer is also asked only every 5 s.
      nextPowerSample = now + samplePause;
      ReadAndroidPower();
    }
    const Device::Rate rate = engine.device.RefreshRate();
    const bool comparing = game.platform->launch.graphicsProbe;  // which needs equally large pictures
    // Pausing and the settings call this outside the frame's own turn. A frame time of 0 then
    // keeps Tune from counting the same frame twice.
    powerBudget = mobilePower.Step({.now = now,
                                    .frameTime = clock.Frame() == powerFrame ? 0 : clock.Delta(),
                                    .inWorld = game.InWorld(),
                                    .paused = powerPaused,
                                    .sample = powerSample,
                                    .preference = preferredFrames,
                                    .adaptive = adaptiveResolution && !comparing,
                                    .refreshRate = static_cast<float>(rate.numerator) /
                                                   static_cast<float>(std::max(rate.denominator, 1))});
    powerFrame = clock.Frame();
  } else {
    powerBudget.frames = powerPaused ? whilePaused : beforeLoading;
  }
  // Starts at -1, so the first limit always gets through; later an unchanged one is left alone.
  if (powerBudget.frames == lastAppliedFrames) return;
  lastAppliedFrames = powerBudget.frames;
  if (clock.Live()) clock.SetFrameLength(1.0 / powerBudget.frames);  // others repeat the same steps
}

void MobilePower::CycleMobileFrameLimit() {
  preferredFrames = preferredFrames == 30 ? 60 : 30;
  Preferences& preferences = game.GetEngine().preferences;
  preferences.SetInt(frameLimitKey, preferredFrames);
  preferences.Save();
  ApplyMobilePower();
}

void MobilePower::ToggleAdaptiveResolution() {
  adaptiveResolution = !adaptiveResolution;
  Preferences& preferences = game.GetEngine().preferences;
  preferences.SetInt(adaptiveKey, adaptiveResolution);
  preferences.Save();
  ApplyMobilePower();
}

std::string MobilePower::MobilePowerStatus() const {
  // Bound by position, so the names must follow the order of Budget's fields.
  const auto& [frames, severity, scale, powerSave, telemetry] = powerBudget;
  const auto heat = [&]() -> std::string_view {
    // Asked first, because a held severity can outlast the signal it came from.
    if (!telemetry) return LL("nem elérhető", "unavailable");
    if (severity >= 3) return LL("fokozott hővédelem", "strong cooling guard");
    if (severity >= 1) return LL("hővédelem aktív", "cooling guard active");
    return LL("nincs hőkorlátozás-jelzés", "no thermal-throttling signal");
  };
  return Phrase(LL("Android hőjelzés: {}\nAktuális korlát: {} FPS · 3D: {}%{}",
                   "Android thermal signal: {}\nCurrent limit: {} FPS · 3D: {}%{}"),
                heat(), frames, RoundHalfEven(100.0 * scale),
                powerSave ? LL(" · energiatakarékos", " · battery saver") : "");
}
