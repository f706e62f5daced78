#pragma once

class Modules;

// Self-tests that whoever started the application asked for. Players have none.
struct LaunchFlags {
  bool attachmentProbe = false, milgyoProbe = false, appearanceProbe = false;
  bool graphicsProbe = false;     // brings the appearance probe along
  bool interactionProbe = false;  // only in the offline world
  bool offline = false;           // a world without a server

  static LaunchFlags Read(const Modules& modules);
};
