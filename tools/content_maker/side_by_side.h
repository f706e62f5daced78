#pragma once
#include <functional>
#include <future>
#include <vector>

// Does all of it at once, on as many processors as there are. If some of it fails, the first failure is
// thrown when everything has ended.
inline void DoSideBySide(const std::vector<std::function<void()>>& work) {
  std::vector<std::future<void>> started;
  for (const auto& each : work) started.push_back(std::async(std::launch::async, each));
  for (std::future<void>& each : started) each.get();
}
