/*
 * Answers what the game asks of its machine: platform, install id, sharing and opening pages. The
 * install id is read from the saved files on first use, or made at random, and then kept in
 * memory. Callers reach the current device through `device()`, which falls back to a null device
 * while none is set.
 */
#include "engine/app/device.h"
#include <algorithm>
#include <random>
#include "engine/app/settings.h"
#include "engine/core/class_tables.h"
#include "engine/core/log.h"
#include "engine/data/codec.h"
#include "engine/data/own_files.h"

ENGINE_ENUM(engine::Platform, (Linux, Windows, MacOS, Android, IOS))

namespace engine {
namespace {

constexpr auto installIdFile = "install_id";
constexpr size_t idLength = 32;

// Not owned: whoever sets a device must replace it or set null before destroying it.
Device* current = nullptr;

std::string randomId() {
  std::random_device random;
  std::string bytes;
  while (bytes.size() < idLength / 2) bytes += char(random());
  return hex(bytes);
}

/// What else stands in its file was written by others, and no server takes it.
bool isInstallId(const std::string& text) {
  return text.size() == idLength && std::ranges::all_of(text, [](unsigned char c) { return isxdigit(c); });
}

bool isPage(const std::string& address) {
  bool printable = std::ranges::all_of(address, [](unsigned char c) { return c > ' ' && c != 127; });
  auto begins = [&](std::string_view scheme) {
    return address.starts_with(scheme) && address.size() > scheme.size();
  };
  return printable && (begins("https://") || begins("market://"));
}

}  // namespace

Device::Device(const Settings& settings) : packageId_(settings.packageId), version_(settings.version) {}

Platform Device::platform() const {
#if defined(__ANDROID__)
  return Platform::Android;
#elif defined(_WIN32)
  return Platform::Windows;
#elif defined(__APPLE__)
  return Platform::MacOS;
#else
  return Platform::Linux;
#endif
}

const std::string& Device::installId() {
  if (!installId_.empty()) return installId_;
  installId_ = readUpTo(saved(), installIdFile, idLength).orElse("");
  installIdStored_ = isInstallId(installId_);
  if (!installIdStored_) installId_ = randomId();
  // `installId_` must be filled by now, because `storeInstallId` calls back into this method and
  // relies on its early return.
  storeInstallId();
  return installId_;
}

bool Device::storeInstallId() {
  const std::string& id = installId();
  // A failed write leaves the flag false, so a later call tries again with the same id.
  installIdStored_ = installIdStored_ || replaceFile(saved(), installIdFile, id);
  return installIdStored_;
}

ShareResult Device::share(const std::string& text) {
  // The fallback for devices that do not override this: it replaces what the clipboard held.
  setClipboard(text);
  return ShareResult::Copied;
}

bool Device::openAddress(const std::string& address) {
  if (!isPage(address)) {
    logWarning("Not opened, because it is no https address and no store: " + address);
    return false;
  }
  if (openPage(address)) return true;
  logWarning("No browser opened " + address);
  return false;
}

NullDevice::NullDevice() : Device(Settings()) {}

Device& device() {
  static NullDevice none;
  return current ? *current : none;
}

void setDevice(Device* device) { current = device; }

}  // namespace engine
