#pragma once
#include <memory>

class Input;
class Module;

// The phone's editors for a login field and for a chat line. They type on the engine's keyboard, which on a
// desktop is the real one; tests reach it with Input::VisibleKeyboard.
std::shared_ptr<Module> PracticeLoginKeyboard(Input& input);
std::shared_ptr<Module> PracticeChatKeyboard(Input& input);
