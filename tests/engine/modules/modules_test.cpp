/*
 * Checks calls by name: into modules whose methods are lambdas, and into a native library through
 * its entry points. A LocalModule gets its handlers with On, is added to Modules under a name and
 * is then called through what Find returns. Failures are compared by the kind their Error carries.
 */
#include "engine/modules/modules.h"

#include <gtest/gtest.h>

#include "engine/modules/local_module.h"
#include "engine/modules/native_library.h"

namespace {

using Bytes = std::span<const uint8_t>;

// Runs the call and gives the kind of the Error it throws, or "none". Exceptions of other types
// pass through and fail the test.
std::string KindOfFailure(const std::function<void()>& call) {
  try {
    call();
    return "none";
  } catch (const Error& error) {
    return error.Kind();
  }
}

}  // namespace

TEST(Modules, PassArgumentsAndResults) {
  auto session = std::make_shared<LocalModule>();
  // The handler reports through its result whether the arguments arrived intact. The size and the
  // other values are tested before list[1] is read.
  session->On("sell", [](int32_t cell, int64_t vnum, std::string_view action, Bytes title,
                         std::span<const int32_t> list) {
    return cell == 3 && vnum == 9007199254740993 && action == "sell" && title.size() == 2 && list[1] == -1;
  });
  session->On("turn", [](float angle, bool moving, PhoneObject object) {
    return std::string(angle == 0.5f && moving && object == PhoneObject::Activity ? "turned" : "no");
  });
  session->On("nothing", [] {});
  Modules modules;
  modules.Add("game.Session", session);

  const auto module = modules.Find("game.Session");
  const std::vector<uint8_t> title{1, 2};
  const std::vector<int32_t> list{0, -1};
  EXPECT_TRUE(module->Call<bool>("sell", 3, int64_t{9007199254740993}, "sell", title, list));
  EXPECT_EQ(module->Call<std::string>("turn", 0.5f, true, PhoneObject::Activity), "turned");
  EXPECT_EQ(module->Call<std::string>("nothing"), "");
  EXPECT_EQ(session->Calls("nothing"), 1);
}

TEST(Modules, FailWithTheNameOfTheKind) {
  auto session = std::make_shared<LocalModule>();
  // The return type is spelled out because a body that only throws would be deduced as void, and
  // the call below asks for a string.
  session->On("tick", []() -> std::string { throw Error("TimeoutError", "too late"); });
  session->On("select", [](int32_t) { return true; });
  Modules modules;
  modules.Add("game.Session", session);
  const auto module = modules.Find("game.Session");

  EXPECT_EQ(KindOfFailure([&] { module->Call<std::string>("tick"); }), "TimeoutError");
  // Arguments are not converted: an int64_t is refused for an int32_t parameter even though 1
  // would fit. The next lines leave out the argument, ask for the wrong result type, and name an
  // unknown method and module.
  EXPECT_EQ(KindOfFailure([&] { module->Call<bool>("select", int64_t{1}); }), "ModuleError");
  EXPECT_EQ(KindOfFailure([&] { module->Call<bool>("select"); }), "ModuleError");
  EXPECT_EQ(KindOfFailure([&] { module->Call<std::string>("select", 1); }), "ModuleError");
  EXPECT_EQ(KindOfFailure([&] { module->Call("jump"); }), "ModuleError");
  EXPECT_EQ(KindOfFailure([&] { modules.Find("game.Other"); }), "ModuleError");
}

// The library is made from sample/sample_library.cpp.
TEST(NativeLibrary, IsBoundByEntryPoint) {
  const NativeLibrary library("sample_library");
  // The caller states the signature. Of 1, -2 and 3 two are above zero; the array lives until the
  // whole expression is done.
  EXPECT_EQ(library.Find<int(const float*, int)>("SampleCount")(std::array{1.f, -2.f, 3.f}.data(), 3), 2);
  EXPECT_EQ(KindOfFailure([&] { library.Find<int()>("SampleOther"); }), "LibraryError");
  EXPECT_EQ(KindOfFailure([] { NativeLibrary("sample_missing"); }), "LibraryError");
}
