#pragma once
#include <string>

class Engine;

std::string WebAddress(const Engine& engine, const std::string& page);  // on the game's own site

// Pages around the game, in the system's browser.
void OpenWebsite(Engine& engine, const std::string& query = "");
void OpenInvitation(Engine& engine, const std::string& code);  // to the players' chat
