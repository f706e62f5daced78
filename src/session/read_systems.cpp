/*
 * Reads the systems document and wipes the token twice: with the text on leaving, and in the
 * document when its last holder lets go.
 */
#include "session/read_systems.h"

#include "engine/base/at_exit.h"
#include "engine/device/secret.h"
#include "session/read_panel.h"
#include "session/systems_document.h"

std::shared_ptr<const QzSystems> ReadSystems(std::string text) {
  const AtExit wiped([&] { Wipe(text); });
  std::optional<QzSystems> read = ReadDocument<QzSystems>(text);
  if (!read) return nullptr;
  return {new QzSystems(std::move(*read)), [](QzSystems* old) {
            Wipe(old->support272.token);
            delete old;
          }};
}
