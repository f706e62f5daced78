#pragma once
#include "session/update_snapshot.h"

class Modules;

// The phone's update module, which checks, downloads and installs in the background.
// Every call returns at once, and may throw.
class UpdateModule {
 public:
  explicit UpdateModule(Modules& modules) : modules(modules) {}

  void begin();
  QzUpdateSnapshot snapshot();
  void refreshAccess248();  // looks again whether the phone lets this application install packages
  void installAutomatic();  // may be repeated
  void install();

  // New content while the game runs. The phase is idle, failed, incompatible, found, applying, committed or
  // manual.
  bool takeReused250();  // the installed content was used without asking for newer
  std::string phase250();
  bool relaunch250(bool english);  // starts the application anew

  // A button's answer; a call that fails is a refusal.
  bool NativeButton248(const char* operation, bool withActivity = true);

 private:
  Modules& modules;
};
