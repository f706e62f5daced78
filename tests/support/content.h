#pragma once
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "assets/native_assets.h"
#include "engine/engine.h"
#include "engine/modules/local_module.h"
#include "tests/engine/device/scratch_folder.h"

// Content of a test's own, behind the real asset library:
//
//   Content content;
//   content.Write("world/maps/index.txt", "kelvor2_map_a1");
//   content.Open();
//   content.assets.Read(...)
class Content {
 public:
  explicit Content(bool draw = false);  // pictures are rarely needed

  Engine engine;
  std::shared_ptr<LocalModule> updates = std::make_shared<LocalModule>();
  QzMorvNativeAssets assets{engine};

  std::string Path(const std::string& name) const { return folder / ("content/" + name); }
  void Write(const std::string& name, std::string_view bytes) const;
  void Open() { assets.Initialize(true); }                                     // again after writing
  void WritePackage(const std::map<std::string, std::string>& entries) const;  // the installed application
  int OpenHandles() const;  // that the client hasn't given back

 private:
  ScratchFolder folder;
};

std::string PracticeFolder();  // where the content maker puts all that the application brings along
// A file as the content maker makes it, whole and sound; tests spoil it.
std::string PracticeFile(const std::string& name);
// The same with another text in one place, which has to be there.
std::string Spoilt(std::string text, std::string_view what, std::string_view with);

// The text of the error that the work ends with; empty when it ends well.
std::string FailureOf(const std::function<void()>& work);
