#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

// The phone itself: what it tells about itself, its clipboard and its browser. Without a window nothing
// leaves the client; what would have left it can still be read here. The graphics card's facts are in
// graphics_facts.h.
class Device {
 public:
  Device(bool window, std::string applicationVersion);

  // Read from the system at the start; tests set what they need.
  std::string applicationVersion, model, operatingSystem;
  int memoryMegabytes = 0;

  struct Rate {
    int numerator = 60, denominator = 1;
  };
  Rate RefreshRate() const;  // of the screen, in pictures a second

  struct Heap {
    int64_t allocated = 0, reserved = 0;  // bytes
  };
  Heap HeapUse() const;

  // What players have to allow first, by the phone's name for it. A desktop asks them for nothing.
  enum class Consent { Given, Missing, Awaited, Refused };
  Consent ConsentTo(std::string_view what) const;
  void AskConsentTo(std::string_view what);
  std::map<std::string, Consent, std::less<>> consents;  // other than given

  void SetClipboard(const std::string& text);
  std::string Clipboard() const;

  // Web addresses only: anything else is an ArgumentError, since it might start a program.
  void OpenBrowser(const std::string& address);
  const std::vector<std::string>& OpenedAddresses() const { return opened; }

 private:
  bool window;
  std::string clipboard;
  std::vector<std::string> opened;
};
