/*
 * Turns the command line into Options, and throws an ArgumentError at the first argument that
 * doesn't fit. The help text is more than something to print: OptionValue looks up in it whether
 * an option takes a value, and --part takes its permitted names from it. The table in All says
 * what each option does with its value. So an option needs both a line in the list and an entry in
 * All, with the same name.
 */
#include "options.h"

#include <algorithm>
#include <charconv>
#include <functional>
#include <string_view>

#include "engine/base/errors.h"
#include "engine/text/split.h"

namespace {

// ./run reads this here, too, so that it can answer before anything is built.
constexpr std::string_view list = R"(usage: ./run [options]

  --language hu|en      language of all texts
  --size WxH            size of the window or picture in pixels (1280x720)
  --graphics -1..3      from very low to ultra
  --headless            draw off-screen; ends after 10 s unless --frames says otherwise
  --frames N            stop after N frames
  --pictures FOLDER     save a picture each second of game time and one at the end
  --steady              each frame lasts equally long, so that a run can be repeated
  --updates none|content|program|failure
                        what the practice update module has to do
  --slow-server SECONDS what happens on the practice server is seen as much later
  --enter               sign in to the practice server at once, and enter with the first character
  --play                play a new player's first minutes by touch; fails where the player gets stuck
  --offline             a small fixed world, without a server
  --interaction-probe   self-test of panels and chat, with --offline
  --graphics-probe      measures each graphics tier, with --offline
  --appearance-probe    the offline player in festive clothes
  --attachment-probe    the offline player with mount, wings and pet
  --milgyo-probe        the offline player on another map
  --gallery             save pictures of all that there is to see; --language and --size choose from them
  --part screens|journals|items|shop|trade|mall|chat|settings|layout|character|hud|stories|plan|research|switchbot|trials|cube|travel|voice|friends|guide|help|market|winter|vip|treasury|pets|world|attire
                        only this part of the gallery, or one moment of it, such as shop/review
  --help                this list
)";

constexpr int smallestSide = 64, largestSide = 8192;  // pixels
constexpr int longestDelay = 60;                      // s

// One entry of the table. Options that take no value are called with an empty text.
struct Option {
  std::string_view name;
  std::function<bool(Options&, std::string_view)> take;  // false: not a value for this option
};

// The whole text has to be a number: "12px" leaves a rest and is refused, as are an empty text, a
// leading plus and a number too large for an int. Both bounds are allowed.
std::optional<int> ReadNumber(std::string_view text, int low, int high) {
  int number = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size() || number < low || number > high) return {};
  return number;
}

bool TakeSize(Options& options, std::string_view text) {
  // Splits at the first x, so "1280x720" gives 1280 and 720. In "1x2x3" the rest "2x3" is no
  // number and fails below.
  size_t cross = text.find('x');
  if (cross == text.npos) return false;
  auto width = ReadNumber(text.substr(0, cross), smallestSide, largestSide);
  auto height = ReadNumber(text.substr(cross + 1), smallestSide, largestSide);
  // Only a complete size is stored, so half a size never replaces the default.
  if (width && height) options.size = IVec2(*width, *height);
  return width && height;
}

// The phone passes these as extras of the launch intent, under the same names.
Option LaunchFlag(std::string_view name, std::string extra) {
  // The text is copied into the function, which lives on in the table long after this call has
  // returned.
  return {name, [extra](Options& options, std::string_view) {
            options.launchFlags.push_back(extra);
            return true;
          }};
}

Option Switch(std::string_view name, bool Options::*field) {
  // The assignment yields true, which also reports that the option was taken.
  return {name, [field](Options& options, std::string_view) { return options.*field = true; }};
}

const std::vector<Option>& All() {
  // Built at the first call and kept until the program ends, so the iterators that ReadOptions
  // gets from separate calls belong to the same vector.
  static const std::vector<Option> all{
      {"--language",
       [](Options& options, std::string_view text) {
         // The value is stored before it is checked. That does no harm in ReadOptions, which
         // throws on false and so never returns these options.
         options.language = text;
         return text == "hu" || text == "en";
       }},
      {"--size", TakeSize},
      {"--graphics",
       [](Options& options, std::string_view text) {
         // A value out of range leaves the optional empty, which is reported as false.
         return (options.graphics = ReadNumber(text, -1, 3)).has_value();
       }},
      Switch("--headless", &Options::headless),
      {"--frames",
       [](Options& options, std::string_view text) {
         return (options.frames = ReadNumber(text, 1, 1'000'000'000)).has_value();
       }},
      {"--pictures",
       [](Options& options, std::string_view text) { return !(options.pictures = text).empty(); }},
      Switch("--steady", &Options::steady),
      {"--updates",
       [](Options& options, std::string_view text) {
         options.updates = text;
         return text == "none" || text == "content" || text == "program" || text == "failure";
       }},
      {"--slow-server",
       [](Options& options, std::string_view text) {
         // 0 is allowed and means no delay; 60 is the most.
         const auto seconds = ReadNumber(text, 0, longestDelay);
         options.slowServer = seconds.value_or(0);
         return seconds.has_value();
       }},
      Switch("--enter", &Options::enter),
      Switch("--play", &Options::play),
      LaunchFlag("--offline", "qzOfflineProbe"),
      LaunchFlag("--interaction-probe", "qzInteractionProbe"),
      LaunchFlag("--graphics-probe", "qzGraphicsProbe"),
      LaunchFlag("--appearance-probe", "qzAppearanceProbe"),
      LaunchFlag("--attachment-probe", "qzAttachmentProbe"),
      LaunchFlag("--milgyo-probe", "qzMilgyoProbe"),
      Switch("--gallery", &Options::gallery),
      {"--part",
       [](Options& options, std::string_view text) {
         options.part = text;
         // Only what stands before the slash is compared: "shop/review" passes because "shop" is
         // in the list. The part after it isn't checked here. Without a slash the whole text is
         // compared.
         return std::ranges::count(Split(OptionValue("--part"), '|'), text.substr(0, text.find('/'))) > 0;
       }},
      Switch("--help", &Options::help),
  };
  return all;
}

}  // namespace

Options ReadOptions(std::span<const char* const> arguments) {
  Options options;
  for (size_t i = 0; i < arguments.size(); ++i) {
    std::string name = arguments[i];
    auto option = std::find_if(All().begin(), All().end(), [&](const Option& o) { return o.name == name; });
    if (option == All().end()) throw ArgumentError(name + " is no option; --help lists them all.");
    std::string_view value;
    // The help text decides here: an option with a word right after its name takes the next
    // argument, the others take none.
    if (const std::string_view values = OptionValue(name); !values.empty()) {
      std::string wanted = name + " needs a value: " + std::string(values);
      // The next argument is taken as the value whatever it looks like, which is what lets
      // "--graphics -1" work. It also means that "--size --steady" complains about "--steady" as a
      // size.
      if (++i == arguments.size()) throw ArgumentError(wanted);
      value = arguments[i];
      if (!option->take(options, value)) throw ArgumentError(wanted + ", not \"" + std::string(value) + '"');
    } else {
      // The result can be ignored, since the options without a value always return true.
      option->take(options, value);
    }
  }
  return options;
}

// The view points to a literal, so it stays valid for as long as the program runs. The same holds
// for what OptionValue returns.
std::string_view OptionsHelp() { return list; }

// Returns the word after the option's name: "WxH" for --size, and nothing for --headless, where
// more spaces follow. The name must be one that has its own line in the list, because a failed
// search isn't handled.
std::string_view OptionValue(std::string_view name) {
  // The line break and indent keep out mentions within descriptions, such as --size in the line of
  // --gallery. The space at the end keeps --graphics from matching --graphics-probe.
  const std::string start = "\n  " + std::string(name) + ' ';
  const std::string_view rest = list.substr(list.find(start) + start.size());
  // A line break ends the value as well, since the choices of --updates and --part reach to the
  // end of their line.
  return rest.substr(0, rest.find_first_of(" \n"));
}
