#pragma once
#include "session/session.h"

// With an account that any server of the tests knows.
inline bool LogIn(QzMorvSessionBridge& session) {
  uint8_t account[] = {'Q', 'z'}, password[] = {'p', 'w'}, token[] = {'t'};
  return session.LoginRaw(account, password, token);
}
