#pragma once
#include "engine/core/containers.h"
#include "engine/core/signal.h"

namespace engine {

struct Settings;

enum class Platform { Linux, Windows, MacOS, Android, IOS };

/// How a text left the client: through the device's own sheet, or only copied, which the player should be
/// told.
enum class ShareResult { Sheet, Copied };

/// The machine that the client runs on, and the package that it was started from.
class Device {
 public:
  virtual ~Device() = default;

  Platform platform() const;
  const std::string& packageId() const { return packageId_; }
  const std::string& version() const { return version_; }
  /// Made at random at the first start and kept beside the saved files. It outlives the preferences.
  const std::string& installId();
  /// Writes it, unless that is done; false when the device takes no files.
  bool storeInstallId();
  /// Of the user's first choice: "en", "zh-TW".
  virtual std::string language() const = 0;

  /// Keeps the screen on while nobody touches it.
  virtual void keepAwake(bool on) = 0;
  virtual std::string clipboard() const = 0;
  virtual void setClipboard(const std::string& text) = 0;
  virtual ShareResult share(const std::string& text);
  /// Shows an https page in the user's browser, or a "market://" one in the device's store. Everything else
  /// is refused.
  bool openAddress(const std::string& address);

  /// Ends the client after the running frame.
  void quit() { quitting_ = true; }
  bool quitting() const { return quitting_; }

  Signal<bool> focusChanged;  ///< whether the window gets the keys now

 protected:
  explicit Device(const Settings& settings);
  virtual bool openPage(const std::string& address) = 0;

 private:
  std::string packageId_;
  std::string version_;
  std::string installId_;
  bool installIdStored_ = false;
  bool quitting_ = false;
};

/// A device of a test: it remembers what was asked of it.
class NullDevice : public Device {
 public:
  NullDevice();
  explicit NullDevice(const Settings& settings) : Device(settings) {}

  std::string language() const override { return chosenLanguage; }
  void keepAwake(bool on) override { awake = on; }
  std::string clipboard() const override { return copied; }
  void setClipboard(const std::string& text) override { copied = text; }

  std::string chosenLanguage = "en";
  std::string copied;
  List<std::string> opened;
  bool awake = false;

 protected:
  bool openPage(const std::string& address) override {
    opened.add(address);
    return true;
  }
};

/// The null device until `run` puts the real one in place.
Device& device();
void setDevice(Device* device);

}  // namespace engine
