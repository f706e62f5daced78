/*
 * Sends logins and connection tests to the server and follows them frame by frame. Login and
 * CheckLoginConnection drop the old session, make their request and start a wait; Poll then
 * watches the session's stage, ends a wait that has run out and reports a test's outcome.
 * loginJourney belongs to a login attempt, loginWait to the deadline, and connectionChecking marks
 * a test and blocks logins meanwhile. Forget clears all three.
 */
#include "entry/sign_in.h"

#include "audio/audio.h"
#include "engine/base/at_exit.h"
#include "engine/base/log.h"
#include "engine/device/preferences.h"
#include "engine/engine.h"
#include "engine/text/unicode.h"
#include "entry/channels.h"
#include "entry/entry.h"
#include "entry/login_fields.h"
#include "game/game.h"
#include "session/session.h"
#include "session/snapshot_policy.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

const char* NameOf(QzLoginWait::Operation operation) {
  constexpr const char* names[] = {"None", "Account", "Character", "Creation", "Probe"};
  // Relies on the names standing in the enumeration's order.
  return names[int(operation)];
}

// What the session says about its last request, else the other text.
std::string_view Reason(const QzMorvGame& game, std::string_view otherwise) {
  // The view may point into the session's own text, so it has to be used or copied before the
  // session is reset.
  return game.session->LastError().empty() ? otherwise : std::string_view(game.session->LastError());
}

}  // namespace

std::string_view InvalidAccountName() {
  return LL("A felhasználónév érvénytelen karaktert tartalmaz.",
            "The account name contains an invalid character.");
}

SignIn::SignIn(QzMorvGame& game, LoginFields& fields, const Channels& channels)
    : game(game), fields(fields), channels(channels) {}

bool SignIn::CanLogin() const {
  return !connectionChecking && !IsBlank(fields.account) && !fields.password.Empty();
}

void SignIn::Login() {
  fields.Commit();
  // When either refuses, the typed password stays in its field.
  if (!CanLogin() || !loginJourney.Begin(game.Stage())) return;
  // From here on the field is emptied on every way out, also after a refusal or an exception, so
  // another try needs the password typed again.
  const AtExit forgotten([&] { fields.password = {}; });
  std::string_view refusal;
  try {
    refusal = Send();
  } catch (const std::exception&) {
    refusal = LL("A bejelentkezés nem indítható. Ellenőrizd az adatokat.",
                 "Sign in could not start. Check the entered details.");
  }
  if (refusal.empty()) return;
  // Ends the journey that Begin started, otherwise the failed attempt would still count as
  // pending.
  Forget();
  SetMessage(refusal);
}

std::string_view SignIn::Send() {
  Engine& engine = game.GetEngine();
  const std::string account(Trim(fields.account));
  const auto name = Encode1250(engine.modules, account);
  auto password = Encode1250(engine.modules, fields.password.Reveal());
  // The encoded copy is overwritten on each return and also if a later call throws.
  const AtExit wiped([&] { WipeMemory(password.data(), password.size()); });
  // Windows-1250 lacks many characters, and a name or password altered by the encoding would be a
  // different one. Both checks, like the token, come before ForgetSession, so a failure there
  // leaves the present session alone.
  if (!EncodedWhole(account, name)) return InvalidAccountName();
  if (!EncodedWhole(fields.password.Reveal(), password))
    return LL("A jelszó érvénytelen karaktert tartalmaz.", "The password contains an invalid character.");

  const auto token = engine.modules.Find("hu.skelna.mobile.MorvAssetsNative")
                         ->Call<std::vector<uint8_t>>("deviceToken", PhoneObject::Activity);
  ForgetSession();
  game.session->SetLanguage(InEnglish() ? 2 : 1);
  if (!channels.Prepare() || !game.session->LoginRaw(name, password, token))
    return Reason(game,
                  LL("Nem sikerült elindítani a Halvanor-kapcsolatot. Ellenőrizd az internetkapcsolatot.",
                     "Halvanor connection could not start. Check your Internet connection."));

  // Reached only when the request went out. The account name is therefore remembered before the
  // server has judged it, but not for a login that couldn't start.
  Wait(QzLoginWait::Operation::Account);
  game.audio->login.Sent(engine.clock.Now());
  engine.preferences.SetText("QzLoginAccount", account);
  engine.preferences.Save();
  SetMessage(LL("Kapcsolódás az éles Halvanorhez…", "Connecting to live Halvanor…"));
  return {};
}

// What it said last, such as a refusal, says nothing about the next request.
void SignIn::ForgetSession() {
  game.session->Disconnect();
  game.state = nullptr;
  game.ResetWorldUI();
}

void SignIn::CheckLoginConnection() {
  if (connectionChecking) return;
  fields.Close();
  ForgetSession();
  // The earlier outcome no longer holds while a new test runs, nor if that test can't start.
  entryProbeSucceeded.reset();
  SetMessage(LL("Titkosított kapcsolatpróba indul. Fiókadatot nem küldünk.",
                "Testing the encrypted connection. No account data is sent."));
  // If either step fails this stays false, so a login is possible at once.
  connectionChecking = channels.Prepare() && game.session->CheckTestConnection();
  if (connectionChecking)
    Wait(QzLoginWait::Operation::Probe);
  else
    SetMessage(
        Reason(game, LL("A kapcsolatpróba nem indítható.", "The connection test could not be started.")));
}

void SignIn::Wait(QzLoginWait::Operation operation) {
  loginWait.Begin(operation, game.GetEngine().clock.RealTime());
}

// The deadline counts from now, so the time away can't use it up.
void SignIn::Resume() { loginWait.Restart(game.GetEngine().clock.RealTime()); }

void SignIn::Forget() {
  connectionChecking = false;
  loginWait.Cancel();
  loginJourney.Cancel();
}

void SignIn::Poll() {
  const std::string_view stage = game.Stage();
  loginJourney.Observe(stage);
  // The server may also set out by itself, and forget the player on the way.
  if ((QzSnapshotPolicy::OnTheWay(stage) || stage == "creating") && !QzSnapshotPolicy::HasWorld(stage))
    Wait(QzLoginWait::Operation::Account);
  LoginTimeoutPoll();
  // Reads the stage anew, because the timeout just before may have ended the session.
  LoginConnectionPoll();
}

void SignIn::LoginTimeoutPoll() {
  if (!loginWait.Expired(game.Stage(), game.Loading(), game.GetEngine().clock.RealTime())) return;
  // Taken before the session is left, since that may clear the wait, while the message and the log
  // still need to know what was waited for.
  const QzLoginWait::Operation operation = loginWait.Active();
  game.LeaveLoginSession();
  SetMessage(
      operation == QzLoginWait::Operation::Character
          ? LL("A karakterbelépésre nem érkezett válasz. A kapcsolatot lezártuk. Próbálj újra belépni; a "
               "karaktered helyét nem módosítottuk.",
               "The world server did not answer. We disconnected safely. Sign in again; your character's "
               "saved position was not changed.")
          : LL("A Halvanor nem válaszolt időben. Ellenőrizd az internetkapcsolatot és próbáld újra.",
               "Halvanor did not reply in time. Check your Internet connection and try again."));
  LogInfo("QZ_MORV_LOGIN_TIMEOUT operation=" + std::string(NameOf(operation)) + " automatic_retry=0");
}

void SignIn::LoginConnectionPoll() {
  const std::string_view stage = game.Stage();
  // In any other stage the test goes on, until an answer comes or the wait expires.
  if (!connectionChecking || (stage != "checked" && stage != "error")) return;
  const bool passed = stage == "checked";
  entryProbeSucceeded = passed;
  // A copy, because the text may belong to game.state or the session, and ForgetSession resets
  // both before it is shown. The state's message is preferred, then the session's error, then the
  // general text.
  const std::string result(
      passed ? LL("A titkosított kapcsolat működik. Az éles Halvanor-fiókoddal léphetsz be. A kapcsolatpróba "
                  "nem küldött fiókadatot.",
                  "The encrypted connection works. You can sign in with your live Halvanor account. The test "
                  "sent no account data.")
      : !game.state->message.empty()
          ? std::string_view(game.state->message)
          : Reason(game, LL("Az éles Halvanor most nem érhető el.", "Live Halvanor can't be reached now.")));
  Forget();
  ForgetSession();
  SetMessage(result);
  LogInfo(std::string("QZ_MORV_CONNECTION_PROBE_") + (passed ? "PASS" : "FAILED") + " credentials_sent=0");
}
