#include "options.h"

#include <algorithm>
#include <charconv>
#include <functional>
#include <string_view>

#include "engine/base/errors.h"
#include "engine/text/split.h"
#include "gallery/gallery.h"

namespace {

constexpr int smallestSide = 64, largestSide = 8192;  // pixels
constexpr int longestDelay = 60;                      // s

struct Option {
  std::string_view name;
  std::string_view value;  // what follows the name, for the help; empty: nothing does
  std::string_view help;
  std::function<bool(Options&, std::string_view)> take;  // false: not a value for this option
};

std::optional<int> ReadNumber(std::string_view text, int low, int high) {
  int number = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size() || number < low || number > high) return {};
  return number;
}

bool TakeSize(Options& options, std::string_view text) {
  size_t cross = text.find('x');
  if (cross == text.npos) return false;
  auto width = ReadNumber(text.substr(0, cross), smallestSide, largestSide);
  auto height = ReadNumber(text.substr(cross + 1), smallestSide, largestSide);
  if (width && height) options.size = IVec2(*width, *height);
  return width && height;
}

// The phone passes these as extras of the launch intent, under the same names.
Option LaunchFlag(std::string_view name, std::string extra, std::string_view help) {
  return {name, "", help, [extra](Options& options, std::string_view) {
            options.launchFlags.push_back(extra);
            return true;
          }};
}

Option Switch(std::string_view name, bool Options::*field, std::string_view help) {
  return {name, "", help, [field](Options& options, std::string_view) { return options.*field = true; }};
}

const std::vector<Option>& All() {
  static const std::vector<Option> all{
      {"--language", "hu|en", "language of all texts",
       [](Options& options, std::string_view text) {
         options.language = text;
         return text == "hu" || text == "en";
       }},
      {"--size", "WxH", "size of the window or picture in pixels (1280x720)", TakeSize},
      {"--graphics", "-1..3", "from very low to ultra",
       [](Options& options, std::string_view text) {
         return (options.graphics = ReadNumber(text, -1, 3)).has_value();
       }},
      Switch("--headless", &Options::headless,
             "draw off-screen; ends after 10 s unless --frames says otherwise"),
      {"--frames", "N", "stop after N frames",
       [](Options& options, std::string_view text) {
         return (options.frames = ReadNumber(text, 1, 1'000'000'000)).has_value();
       }},
      {"--pictures", "FOLDER", "save a picture each second of game time and one at the end",
       [](Options& options, std::string_view text) { return !(options.pictures = text).empty(); }},
      Switch("--steady", &Options::steady, "each frame lasts equally long, so that a run can be repeated"),
      {"--updates", "none|content|program|failure", "what the practice update module has to do",
       [](Options& options, std::string_view text) {
         options.updates = text;
         return text == "none" || text == "content" || text == "program" || text == "failure";
       }},
      {"--slow-server", "SECONDS", "what happens on the practice server is seen as much later",
       [](Options& options, std::string_view text) {
         const auto seconds = ReadNumber(text, 0, longestDelay);
         options.slowServer = seconds.value_or(0);
         return seconds.has_value();
       }},
      Switch("--enter", &Options::enter,
             "sign in to the practice server at once, and enter with the first character"),
      Switch("--play", &Options::play,
             "play a new player's first minutes by touch; fails where the player gets stuck"),
      LaunchFlag("--offline", "qzOfflineProbe", "a small fixed world, without a server"),
      LaunchFlag("--interaction-probe", "qzInteractionProbe", "self-test of panels and chat, with --offline"),
      LaunchFlag("--graphics-probe", "qzGraphicsProbe", "measures each graphics tier, with --offline"),
      LaunchFlag("--appearance-probe", "qzAppearanceProbe", "the offline player in festive clothes"),
      LaunchFlag("--attachment-probe", "qzAttachmentProbe", "the offline player with mount, wings and pet"),
      LaunchFlag("--milgyo-probe", "qzMilgyoProbe", "the offline player on another map"),
      Switch("--gallery", &Options::gallery,
             "save pictures of all that there is to see; --language and --size choose from them"),
      {"--part", galleryParts, "only this part of the gallery, or one moment of it, such as shop/review",
       [](Options& options, std::string_view text) {
         options.part = text;
         return std::ranges::count(Split(galleryParts, '|'), text.substr(0, text.find('/'))) > 0;
       }},
      Switch("--help", &Options::help, "this list"),
  };
  return all;
}

}  // namespace

Options ReadOptions(std::span<const char* const> arguments) {
  Options options;
  for (size_t i = 0; i < arguments.size(); ++i) {
    std::string name = arguments[i];
    auto option = std::find_if(All().begin(), All().end(), [&](const Option& o) { return o.name == name; });
    if (option == All().end()) throw ArgumentError("Unknown option " + name + "; --help lists them all.");
    std::string_view value;
    if (!option->value.empty()) {
      std::string wanted = name + " needs a value: " + std::string(option->value);
      if (++i == arguments.size()) throw ArgumentError(wanted);
      value = arguments[i];
      if (!option->take(options, value)) throw ArgumentError(wanted + ", not \"" + std::string(value) + '"');
    } else {
      option->take(options, value);
    }
  }
  return options;
}

std::string OptionsHelp() {
  constexpr size_t helpColumn = 24;
  std::string help = "usage: ./run [options]\n\n";
  for (const Option& option : All()) {
    std::string line = "  " + std::string(option.name) + ' ' + std::string(option.value);
    if (line.size() >= helpColumn)
      line += '\n' + std::string(helpColumn, ' ');
    else
      line.resize(helpColumn, ' ');
    help += line + std::string(option.help) + '\n';
  }
  return help;
}
