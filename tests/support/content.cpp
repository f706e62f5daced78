/*
 * Gives tests of the content an engine over a folder of their own, and helpers to spoil files and
 * catch failures. Write() fills the content folder that the assets module was given,
 * WritePackage() the archive whose path the Context module reports.
 */
#include "tests/support/content.h"

#include "companions/practice_assets.h"
#include "engine/device/archive.h"
#include "engine/device/files.h"
#include "engine/modules/native_library.h"
#include "tools/content_maker/content_folder.h"

Content::Content(bool draw) : engine({.draw = draw, .time = Clock::Mode::Steady}) {
  std::filesystem::create_directory(folder / "content");
  updates->On("activeRoot", [] { return std::string(); });
  engine.modules.Add("hu.skelna.mobile.QzMobileUpdate", updates);
  auto module = std::make_shared<LocalModule>();
  AddPracticeAssets(*module, folder / "content");
  engine.modules.Add("hu.skelna.mobile.MorvAssetsNative", module);
  auto application = std::make_shared<LocalModule>();
  // Only the path is fixed here; the archive itself comes from WritePackage(), which a test can
  // call later.
  application->On("getPackageCodePath", [package = folder / "application.zip"] { return package; });
  engine.modules.Add("android.content.Context", application);
}

void Content::WritePackage(const std::map<std::string, std::string>& entries) const {
  WriteArchive(folder / "application.zip", entries);
}

void Content::Write(const std::string& name, std::string_view bytes) const {
  ContentFolder(folder / "content").Write(name, bytes);
}

int Content::OpenHandles() const {
  return NativeLibrary("qzmorv_assets").Find<int32_t()>("QzMorvOpenHandles")();
}

std::string PracticeFolder() {
  // Found from the running program, so the working directory doesn't matter; /proc ties this to
  // Linux.
  return std::filesystem::canonical("/proc/self/exe").parent_path() / "content/assets";
}
std::string PracticeFile(const std::string& name) { return ReadFile(PracticeFolder() + '/' + name); }

std::string Spoilt(std::string text, std::string_view what, std::string_view with) {
  const size_t at = text.find(what);
  // Throws rather than returning the text unchanged, or a test would go on with unspoilt input.
  // Only the first occurrence is replaced.
  if (at == text.npos) throw std::invalid_argument("not in the text: " + std::string(what));
  return text.replace(at, what.size(), with);
}

std::string FailureOf(const std::function<void()>& work) {
  // An empty result means that nothing was thrown. What doesn't derive from std::exception passes
  // through.
  try {
    work();
    return {};
  } catch (const std::exception& failure) {
    return failure.what();
  }
}
