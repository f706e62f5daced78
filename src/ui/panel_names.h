#pragma once
#include <span>
#include <string_view>

#include "engine/input/keys.h"

// Every panel of the game, one line each. Panels are called by their Hungarian names; whoever has to know
// more of one than that asks here.
struct PanelName {
  std::string_view name;
  std::string_view english;      // its title
  std::string_view hungarian{};  // its title, when that isn't the name
  std::string_view page{};       // the panel that opens in its place, on this page
  std::string_view family{};     // whose button closes it, too; empty: its own
  Key key = Key::Count;          // opens and closes it on a keyboard
  bool besideShortcuts = false;  // the HUD's shortcuts stay in use over its family
  bool walkingOn = false;        // the player goes on walking or farming while it is open

  std::string_view Opens() const { return page.empty() ? name : page; }
};

std::span<const PanelName> PanelNames();
const PanelName* FindPanelName(std::string_view name);  // none: nobody knows it
