#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "companions/session_script.h"
#include "companions/update_script.h"
#include "engine/base/clock.h"
#include "engine/engine.h"
#include "engine/gui/gui_probe.h"
#include "engine/input/input.h"
#include "game/game.h"

// The real client, over stand-ins of the phone's modules that the test scripts. Time passes only with
// its frames, thirty a second.
//
//   Client client({{{.state = "error", .error = "UPDATE_DISK_SPACE"}}});
//   client.Seconds(1);
//   client.Press("Újrapróbálom");
class Client {
 public:
  struct Options {
    IVec2 size{1280, 720};
    std::string_view language = "hu";
    bool draw = false;             // needed only by SavePicture
    std::string resourceFolder{};  // what is built into the application; empty: nothing is
    std::string dataFolder{};      // for files that the client writes; empty: it writes none
  };
  explicit Client(std::vector<UpdateScript::Step> updates = {{{.state = "bundled"}}})
      : Client(std::move(updates), Options()) {}
  Client(std::vector<UpdateScript::Step> updates, const Options& options);

  Engine engine;
  GuiProbe screen{engine};
  std::shared_ptr<UpdateScript> updates;
  std::shared_ptr<SessionScript> session = std::make_shared<SessionScript>();
  QzMorvGame& game;

  void Frames(int count);
  void Seconds(double seconds);
  bool Until(const std::function<bool()>& done);  // false: it wasn't within half a minute
  bool Shows(std::string_view text) const { return screen.Shows(text); }
  void Press(std::string_view text) { screen.Press(text); }
  void Press(Key key);
  void Download(const std::string& folder);  // what lies there goes before what came with the application
  void SavePicture(const std::string& path);
};
