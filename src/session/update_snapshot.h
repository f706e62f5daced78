#pragma once
#include <cstdint>
#include <string>

// What the phone's update module says about its work.
struct QzUpdateSnapshot {
  std::string state;
  std::string error;  // a code; empty: none
  std::string kind;
  std::string result248;     // of a manual check; "current": nothing newer
  bool required248 = false;  // the offered program update
  bool later248 = false;     // the player may go on with the installed version
  bool available249 = false;
  int32_t offeredCode248 = 0;
  int64_t completed = 0, total = 0;  // bytes
  int64_t bytesPerSecond = 0;
  int64_t networkBytes223 = 0;
  bool transferStarted223 = false;
  bool activatedContent237 = false;  // new content is in place
  bool sourceCanInstall237 = false;  // the phone lets this application install packages
};
