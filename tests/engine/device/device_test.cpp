/*
 * Checks the device without a window, where clipboard and browser only remember what they were
 * given, and its figures about the machine.
 */
#include "engine/device/device.h"

#include <gtest/gtest.h>

#include "engine/base/errors.h"

TEST(Device, KeepsToItselfWithoutAWindow) {
  Device device(false, "1.0");
  device.SetClipboard("Qz mobile");
  EXPECT_EQ(device.Clipboard(), "Qz mobile");
  device.OpenBrowser("https://halvanor.example/?p=register");
  // A refused address must throw and also stay out of the list checked below.
  for (const char* address : {"file:///etc/passwd", "javascript:alert(1)", "", "--help"})
    EXPECT_THROW(device.OpenBrowser(address), ArgumentError) << address;
  EXPECT_EQ(device.OpenedAddresses(), std::vector<std::string>{"https://halvanor.example/?p=register"});
}

TEST(Device, KnowsTheMachine) {
  const Device device(false, "1.0");
  EXPECT_FALSE(device.model.empty());
  EXPECT_TRUE(device.operatingSystem.starts_with("Linux"));
  EXPECT_GT(device.memoryMegabytes, 100);
  EXPECT_GE(device.HeapUse().reserved, device.HeapUse().allocated);
}

TEST(Device, UsesFreedMemoryAgain) {
  const Device device(false, "1.0");
  if (device.HeapUse().reserved == 0) GTEST_SKIP() << "the sanitizers have a heap of their own";
  constexpr size_t size = 8 << 20;
  std::make_unique<char[]>(size).reset();
  // The freed 8 MiB must still be reserved but no longer allocated, which shows that they were
  // kept for later use.
  EXPECT_GE(device.HeapUse().reserved - device.HeapUse().allocated, static_cast<int64_t>(size));
}
