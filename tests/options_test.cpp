/*
 * Checks how the command line is read. A full set of arguments must land in the fields of Options,
 * and a wrong one must end in an ArgumentError whose text is compared word for word. The last test
 * runs the command itself through a shell and holds its output against OptionsHelp() and the same
 * error line, so both readers have to agree.
 */
#include "options.h"

#include <gtest/gtest.h>

#include <cstdio>
#include <memory>

#include "engine/base/errors.h"

namespace {

Options Read(std::vector<const char*> arguments) { return ReadOptions(arguments); }

TEST(Options, AllTogether) {
  Options options = Read({"--language", "en", "--size", "2400x1080", "--headless", "--frames", "300",
                          "--pictures", "shots", "--graphics", "-1", "--steady", "--slow-server", "3",
                          "--offline", "--graphics-probe", "--part", "shop/review"});
  EXPECT_EQ(options.language, "en");
  EXPECT_EQ(options.size, IVec2(2400, 1080));
  EXPECT_TRUE(options.headless);
  EXPECT_TRUE(options.steady);
  EXPECT_EQ(options.frames, 300);
  EXPECT_EQ(options.slowServer, 3);
  EXPECT_EQ(options.graphics, -1);
  EXPECT_EQ(options.pictures, "shots");
  EXPECT_EQ(options.part, "shop/review");
  // Vectors compare in order, so this also fixes the sequence: the flag of --offline stands before
  // that of --graphics-probe, as in the arguments.
  EXPECT_EQ(options.launchFlags, (std::vector<std::string>{"qzOfflineProbe", "qzGraphicsProbe"}));
}

TEST(Options, WhatIsWrongIsSaidInOneLine) {
  struct Case {
    std::vector<const char*> arguments;
    const char* line;
  };
  // The ending with "not" appears once a value was given, even an empty one: a bare --frames stops
  // after N, while --pictures with "" shows the empty quotes.
  const Case cases[] = {
      {{"--ofline"}, "--ofline is no option; --help lists them all."},
      {{"picture.png"}, "picture.png is no option; --help lists them all."},
      {{"--frames"}, "--frames needs a value: N"},
      {{"--frames", "0"}, "--frames needs a value: N, not \"0\""},
      {{"--frames", "12s"}, "--frames needs a value: N, not \"12s\""},
      {{"--frames", "99999999999"}, "--frames needs a value: N, not \"99999999999\""},
      {{"--language", "de"}, "--language needs a value: hu|en, not \"de\""},
      {{"--size", "1280"}, "--size needs a value: WxH, not \"1280\""},
      {{"--size", "1280x"}, "--size needs a value: WxH, not \"1280x\""},
      {{"--size", "1x100000"}, "--size needs a value: WxH, not \"1x100000\""},
      {{"--pictures", ""}, "--pictures needs a value: FOLDER, not \"\""},
  };
  for (const Case& c : cases) {
    try {
      Read(c.arguments);
      // Reached when nothing was thrown; without it, a wrong argument that is accepted would pass
      // unnoticed.
      ADD_FAILURE() << "accepted, instead of: " << c.line;
    } catch (const ArgumentError& error) {
      EXPECT_STREQ(error.what(), c.line);
    }
  }
}

// From the same list, since there may be no client yet.
TEST(Options, AreExplainedByTheCommandItself) {
  const auto said = [](const char* command) {
    // With pclose as its deleter, the pointer closes the pipe and waits for the command to end,
    // also on an early return.
    const std::unique_ptr<FILE, int (*)(FILE*)> output(popen(command, "r"), pclose);
    std::string text;
    // The letter is an int because EOF is negative and must stay apart from the bytes 0 to 255.
    for (int letter; (letter = fgetc(output.get())) != EOF;) text += static_cast<char>(letter);
    return text;
  };
  // The path is relative, so the tests have to start in the folder that holds run.
  EXPECT_EQ(said("./run --frames 3 --help"), OptionsHelp());
  // popen catches standard output alone; 2>&1 sends the error line the same way. The newline at
  // its end is the command's own, since what() has none.
  EXPECT_EQ(said("./run --steady --ofline 2>&1"), "--ofline is no option; --help lists them all.\n");
}

}  // namespace
