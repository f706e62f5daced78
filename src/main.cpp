/*
 * Starts the client from its command line and chooses how it runs: as a gallery of pictures, as a
 * first day that plays itself, or as a game that runs until it is closed or its limit is reached.
 * main reads the options and hands them by reference to ShowGallery or Play, which may fill in the
 * picture folder that main prints at the end. Play opens the engine, sets preferences and the
 * practice phone, and adds the game last. Errors travel up as exceptions and become the exit code.
 */
#include <cstdlib>
#include <filesystem>
#include <iostream>

#include "companions/first_day.h"
#include "companions/practice_channels.h"
#include "companions/practice_hands.h"
#include "companions/practice_phone.h"
#include "companions/practice_player.h"
#include "engine/base/errors.h"
#include "engine/device/preferences.h"
#include "engine/device/screenshot.h"
#include "engine/engine.h"
#include "engine/render/graphics.h"
#include "engine/scene/scene.h"
#include "engine/text/numbers.h"
#include "gallery/gallery.h"
#include "game/game.h"
#include "options.h"
#include "support/support.h"

namespace {

namespace fs = std::filesystem;

constexpr double offScreenTime = 10;  // s that a run lasts that has no window to close

// A variable that is unset and one that is empty look the same to callers.
std::string Environment(const char* name) {
  const char* value = std::getenv(name);
  return value ? value : "";
}

bool HasDisplay() { return !Environment("WAYLAND_DISPLAY").empty() || !Environment("DISPLAY").empty(); }

// Taken from the running program's own path, so that the resources are found from whatever folder
// it is started in.
fs::path ProgramFolder() { return fs::canonical("/proc/self/exe").parent_path(); }

// Where settings are kept between runs; empty when nobody says. Whether they can be is seen with each.
std::string DataFolder() {
  std::string folder = Environment("XDG_DATA_HOME");
  if (folder.empty() && !Environment("HOME").empty()) folder = Environment("HOME") + "/.local/share";
  if (folder.empty()) return folder;
  folder += "/halvanor";
  std::error_code refused;
  // With an error code this doesn't throw, so a folder that can't be made doesn't stop the start.
  fs::create_directories(folder, refused);
  return folder;
}

void SavePicture(Engine& engine, const std::string& folder, const std::string& name) {
  // An empty folder means that no pictures are wanted, so callers needn't ask first.
  if (folder.empty()) return;
  const fs::path place = fs::absolute(folder);
  fs::create_directories(place);
  if (!SaveScreenshot(engine.graphics, place / (name + ".png")))
    throw InputOutputError("No picture can be saved in " + place.string());
}

void Run(Engine& engine, const Options& options) {
  // A number of frames takes the place of the time limit, even off-screen. With a window and no
  // such number, only the engine itself ends the run.
  auto over = [&] {
    if (options.frames) return engine.clock.Frame() >= *options.frames;
    return options.headless && engine.clock.Now() >= offScreenTime;
  };
  int second = 0;
  while (engine.Running() && !over()) {
    engine.Frame();
    // Slow frames skip seconds rather than catch up: going from 2.9 s to 5.1 s saves a picture for
    // 5 and none for 3 or 4.
    if (int now = static_cast<int>(engine.clock.Now()); now > second) {
      second = now;
      SavePicture(engine, options.pictures, "second-" + TwoDigits(second));
    }
    engine.clock.WaitForFrame();
  }
  SavePicture(engine, options.pictures, "end");
}

// Changes the caller's options, so that Run later applies its time limit and main can name the
// folder.
void GoOffScreen(Options& options, const std::string& reason) {
  options.headless = true;
  if (options.pictures.empty()) options.pictures = "pictures";
  std::cout << reason << ". The client draws off-screen, and says at the end where its pictures are."
            << std::endl;
}

std::unique_ptr<Engine> OpenEngine(Options& options) {
  EngineOptions wanted{.window = !options.headless,
                       .time = options.steady ? Clock::Mode::Steady : Clock::Mode::Live,
                       .dataFolder = options.steady ? "" : DataFolder(),  // a repeatable run starts afresh
                       .resourceFolder = ProgramFolder() / "content/resources"};
  if (options.size) wanted.size = *options.size;
  try {
    return std::make_unique<Engine>(wanted);
  } catch (const InvalidOperationError& failure) {
    // Without a window there is nothing left to fall back to, so the failure goes on to main.
    if (!wanted.window) throw;
    GoOffScreen(options, failure.what());
  }
  // Has to be set here as well: wanted was filled in before GoOffScreen changed the options.
  wanted.window = false;
  return std::make_unique<Engine>(wanted);
}

QzMorvGame& EnterWorld(Engine& engine) {
  auto& game = engine.scene.AddNode("Halvanor").Add<QzMorvGame>();
  game.GetNode().Add<PracticePlayer>(game);
  return game;
}

void ShowGallery(Options& options) {
  if (options.pictures.empty()) options.pictures = "pictures/gallery";
  const PracticeChannels channels;
  const auto openEngine = [](IVec2 size) {
    // Steady also means an empty data folder in OpenEngine, so kept settings can't alter the
    // pictures.
    Options offScreen{.size = size, .headless = true, .steady = true};
    std::unique_ptr<Engine> engine = OpenEngine(offScreen);
    PracticePhone{.richly = true}.AddTo(*engine);
    return engine;
  };
  SaveGallery({fs::absolute(options.pictures), options.part, options.language, options.size}, openEngine,
              EnterWorld);
}

// Off-screen somebody looks up only once a second, because without a graphics card each picture takes long.
class Glances : public Component {
 public:
  // Marks frames 0, 30, 60 and so on as watched; PlayByItself waits for such a frame before it
  // saves a picture.
  void Update() override {
    constexpr int pause = 30;  // frames
    GetEngine().graphics.watched = GetEngine().clock.Frame() % pause == 0;
  }
};

void PlayByItself(Engine& engine, const std::string& pictures) {
  Node& node = engine.scene.AddNode("Halvanor");
  PracticeHands hands(engine, node.Add<QzMorvGame>());
  node.Add<Glances>();
  PlayFirstDay(hands, DayLength::Short, [&](std::string_view step) {
    std::cout << "The new player " << step << std::endl;
    // Draws at least one frame after the step, because watched may still be true from the frame
    // before it.
    do engine.Frame();
    while (!engine.graphics.watched);
    SavePicture(engine, pictures, std::string(step));
  });
}

void Play(Options& options) {
  // Comes before the display check, so that a self-played run doesn't go through GoOffScreen and
  // saves pictures only if a folder was given.
  if (options.play) options.headless = options.steady = true;
  if (!options.headless && !HasDisplay()) GoOffScreen(options, "There is no display here");
  // May turn headless on when no window opens, so whatever depends on headless below has to come
  // after this.
  std::unique_ptr<Engine> engine = OpenEngine(options);
  if (!options.language.empty()) engine->preferences.SetText("QzLoginLanguage", options.language);
  if (options.graphics) engine->preferences.SetInt("QzGraphicsTier", *options.graphics);
  // Off-screen nobody can sign in, and the self-tests have a world of their own.
  if (!options.enter && !options.play && (options.headless || !options.launchFlags.empty()))
    options.launchFlags.push_back("qzOfflineProbe");
  const PracticeChannels channels;
  // Takes the launch flags after the offline probe may have been added to them.
  PracticePhone{options.launchFlags, options.updates, double(options.slowServer)}.AddTo(*engine);
  if (options.enter)
    EnterWorld(*engine).support->offers = !options.headless;  // nobody would answer
  else if (options.play)
    return PlayByItself(*engine, options.pictures);
  else
    engine->scene.AddNode("Halvanor").Add<QzMorvGame>();
  Run(*engine, options);
}

}  // namespace

// Returns 2 for arguments that can't be read, 1 when the run fails and 0 otherwise, also after the
// help text.
int main(int count, char** arguments) {
  Options options;
  try {
    options = ReadOptions({arguments + 1, arguments + count});
  } catch (const ArgumentError& error) {
    std::cerr << error.what() << '\n';
    return 2;
  }
  if (options.help) {
    std::cout << OptionsHelp();
    return 0;
  }
  try {
    options.gallery ? ShowGallery(options) : Play(options);
    // Now nothing that is logged can follow.
    if (!options.pictures.empty())
      std::cout << "The pictures are in " << fs::absolute(options.pictures).string() << '\n';
  } catch (const std::exception& error) {
    std::cerr << "The client can't go on: " << error.what() << '\n';
    return 1;
  }
}
