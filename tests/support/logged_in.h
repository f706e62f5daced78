#pragma once
#include "tests/support/client.h"
#include "tests/support/log_in.h"

// A client that has logged in to a session whose documents the test writes.
struct LoggedIn : Client {
  explicit LoggedIn(const std::string& state = "", const Options& options = {})
      : Client({{{.state = "bundled"}}}, options) {
    session->Says("tick", state);
    for (const char* panel : {"inventory", "skills", "shop", "letters", "emotions"})
      session->Says(panel, "{}");
    Seconds(1);
    LogIn(*game.session);
    session->calls.clear();
  }

  void Adopt(const std::string& state) {
    session->Says("tick", state);
    Frames(3);  // at 25 documents a second, and a frame until it is adopted
  }
};
