#pragma once

class Engine;

// Touches, mouse and keys as the phone would report them, and the on-screen keyboard.
class Input {
 public:
  explicit Input(Engine& engine);
  ~Input();

  void BeginFrame();  // takes what has happened since the last one
};
