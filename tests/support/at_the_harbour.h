#pragma once
#include "tests/support/client.h"

// A player who signs in as on a phone.
struct Harbour : Client {
  explicit Harbour(const Options& options = {}) : Client({{{.state = "bundled"}}}, options) {}

  void AcceptRules() {
    Seconds(1);
    Press("Elfogadom a játékszabályzatot");
    Frames(1);
  }
  void Type(std::string_view text, Key end) {
    screen.Type(text);
    Press(end);
  }
  // The password is asked for by itself once the name is done.
  void FillIn(std::string_view name, std::string_view password) {
    Press("Felhasználónév…");
    Type(name, Key::Return);
    Type(password, Key::Escape);
  }
  void TypePassword(std::string_view password) {
    Press("Jelszó megadása…");
    Type(password, Key::Escape);
  }
  void SignIn() {
    FillIn("Vándor", "titok");
    Press("Belépés a játékba");
    Frames(3);
  }
};

// Who has accepted the rules on this device.
struct AtTheHarbour : Harbour {
  AtTheHarbour() { AcceptRules(); }
};
