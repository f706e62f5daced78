#pragma once
#include <string>

#include "session/power_sample.h"

class QzMorvGame;

// How many pictures a second a phone should show, and how much of the world's detail, so that it stays cool
// and the game smooth. Heat counts at once, and is believed to be gone only bit by bit.
class QzMobilePowerPolicy {
 public:
  struct Budget {
    int frames = 30;   // a second
    int severity = 0;  // of the heat, 0..6
    float scale = 1;   // of the world's detail
    bool powerSave = false;
    bool telemetry = false;  // the phone tells how hot it is
  };
  struct Moment {
    double now = 0, frameTime = 0;  // s
    bool inWorld = false, paused = false;
    QzAndroidPowerSample sample;
    int preference = 30;  // pictures a second, 30 or 60
    bool adaptive = true;
    float refreshRate = 60;  // of the screen
  };

  static int Preference(int wanted) { return wanted == 60 ? 60 : 30; }
  static int Severity(int status, float headroom);
  static int Frames(float refreshRate, int most);  // so that each picture is shown equally long

  Budget Step(const Moment& moment);

 private:
  void Hold(const QzAndroidPowerSample& sample, double now);
  void Tune(double now, double frameTime, int frames);
  void StartTuning(double now);

  int heldSeverity = 0, lastPreference = 0;
  double coolSince = -1, worldSince = -1;  // s; -1: not now
  double lastTune = -100, lastNow = -1;    // s
  double badSeconds = 0, goodSeconds = 0;  // of slow and of quick frames
  float workloadScale = 1;
  bool wasWorld = false;
};

// Applies it to this phone.
class MobilePower {
 public:
  explicit MobilePower(QzMorvGame& game) : game(game) {}

  void LoadMobilePower();
  void ApplyMobilePower();  // each frame
  void SetMobilePowerPaused(bool paused);
  bool Paused() const { return powerPaused; }
  float CurrentPowerScale() const { return powerConfigured ? powerBudget.scale : 1; }

  // For the player's settings.
  int PreferredFrames() const { return preferredFrames; }  // a second, 30 or 60
  bool AdaptiveResolution() const { return adaptiveResolution; }
  void CycleMobileFrameLimit();
  void ToggleAdaptiveResolution();
  std::string MobilePowerStatus() const;
  const QzMobilePowerPolicy::Budget& Budget() const { return powerBudget; }

 private:
  void ReadAndroidPower();

  QzMorvGame& game;
  QzMobilePowerPolicy mobilePower;
  QzAndroidPowerSample powerSample;
  QzMobilePowerPolicy::Budget powerBudget;
  bool powerConfigured = false, powerPaused = false, adaptiveResolution = true;
  int preferredFrames = 30;
  int powerFrame = -1;         // the last one that was stepped
  int lastAppliedFrames = -1;  // a second
  double nextPowerSample = 0;  // s
};
