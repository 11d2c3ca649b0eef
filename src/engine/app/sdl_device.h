/*
 * Declares the `Device` of a desktop, which passes questions of language, screen saver, clipboard
 * and web pages on to SDL.
 */
#pragma once
#include "engine/app/device.h"

namespace engine {

/// A desktop, through SDL.
class SdlDevice : public Device {
 public:
  explicit SdlDevice(const Settings& settings) : Device(settings) {}

  std::string language() const override;
  void keepAwake(bool on) override;
  std::string clipboard() const override;
  void setClipboard(const std::string& text) override;

 protected:
  bool openPage(const std::string& address) override;
};

}  // namespace engine
