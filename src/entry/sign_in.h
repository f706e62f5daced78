#pragma once
#include <optional>
#include <string_view>

#include "entry/login_wait.h"

class Channels;
class LoginFields;
class QzMorvGame;

std::string_view InvalidAccountName();  // what the player is told

// What the sign-in asks of the server: a login, or only whether there is a connection.
class SignIn {
 public:
  SignIn(QzMorvGame& game, LoginFields& fields, const Channels& channels);

  bool CanLogin() const;  // there is something to log in with, and no check is running
  void Login();
  bool Pending() const { return loginJourney.Pending(); }  // nobody has answered it yet
  void CheckLoginConnection();                             // sends no account
  std::optional<bool> entryProbeSucceeded;                 // the last check's outcome; none: not known

  void Wait(
      QzLoginWait::Operation operation);  // that was asked for: unless something comes, the session ends
  void EndWait() { loginWait.Cancel(); }  // something has come
  bool Waiting() const { return loginWait.Active() != QzLoginWait::Operation::None; }
  void Poll();    // each frame
  void Resume();  // the player was away, and nobody listened to the server
  void Forget();  // nothing is waited for any more

 private:
  std::string_view Send();  // why it wasn't sent; empty: it was
  void ForgetSession();
  void LoginTimeoutPoll();
  void LoginConnectionPoll();

  QzMorvGame& game;
  LoginFields& fields;
  const Channels& channels;
  QzLoginJourney loginJourney;
  QzLoginWait loginWait;
  bool connectionChecking = false;
};
