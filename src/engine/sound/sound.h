#pragma once

class Engine;

// Sources, the listener and the microphone.
class Sound {
 public:
  Sound(Engine& engine, bool audible);  // not audible: renders into memory, on the engine's clock
  ~Sound();

  void EndFrame();  // places sources and listener, ends what has played out
};
