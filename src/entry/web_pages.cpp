/*
 * Builds addresses from a base in the preferences, or a built-in one if none is set, and opens
 * them in the browser.
 */
#include "entry/web_pages.h"

#include "engine/device/device.h"
#include "engine/device/preferences.h"
#include "engine/engine.h"

namespace {

// Unless the settings name others.
constexpr const char* website = "https://halvanor.example/";
constexpr const char* invitations = "https://chat.halvanor.example/invite/";

}  // namespace

std::string WebAddress(const Engine& engine, const std::string& page) {
  // Joined as they are, so a base from the settings has to bring its own closing slash.
  return engine.preferences.GetText("QzWebsite", website) + page;
}

void OpenWebsite(Engine& engine, const std::string& query) {
  engine.device.OpenBrowser(WebAddress(engine, query));
}

void OpenInvitation(Engine& engine, const std::string& code) {
  engine.device.OpenBrowser(engine.preferences.GetText("QzInvitePage", invitations) + code);
}
