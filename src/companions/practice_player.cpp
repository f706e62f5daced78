/*
 * Takes a client from its start into the world without anybody at the keys. The routine waits for
 * the boot, signs in, creates a character if the list is empty and selects the first one. Each
 * step needs the state that the wait before it secures.
 */
#include "companions/practice_player.h"

#include "game/game.h"
#include "session/character_policy.h"
#include "session/session.h"

namespace {

void SignIn(QzMorvSessionBridge& session) {
  uint8_t password[] = {'p', 'r', 'a', 'c', 't', 'i', 'c', 'e'};
  const std::vector<uint8_t> account(std::begin(password), std::end(password));
  session.LoginRaw(account, password, account);
}

void CreateCharacter(QzMorvSessionBridge& session) {
  constexpr uint8_t name[] = {'H', 'a', 'l', 'v', 'a', 'n'};
  session.CreateStarter(0, 0, name, QzStarterChoices::Of("mount")[0], QzStarterChoices::Of("body")[0],
                        QzStarterChoices::Of("hair")[0]);
}

}  // namespace

void PracticePlayer::Start() { StartRoutine(Enter()); }

Routine PracticePlayer::Enter() {
  co_await Until([this] { return game.gameBootReady; });
  SignIn(*game.session);
  co_await Until([this] { return QzSelection233::Ready(game.state.get()); });
  if (game.state->characters.empty()) CreateCharacter(*game.session);
  // The new character appears in the list some time after the request, and front() must not be
  // called on an empty list.
  co_await Until(
      [this] { return QzSelection233::Ready(game.state.get()) && !game.state->characters.empty(); });
  const QzCharacterSlot& first = game.state->characters.front();
  game.session->SelectCharacter(first.slot, first.id);
}
