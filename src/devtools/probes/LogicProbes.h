// Probes of numbers, files, time, content and scripts.
#pragma once
#include <fstream>

#include "devtools/probes/Probe.h"

/// Logs the bits of a number, the most significant byte first.
class GM : public engine::Component {
 protected:
  void onStart() override;
};

class YieldTest : public engine::Component {
 public:
  enum class Test { NONE = 0, A = 1, B = 2, C = 4, D = 8, E = 16 };

 protected:
  void onStart() override;
};

/// Writes lines into "12.txt" among the saved files, anew for every run.
class PrintLogEvent : public engine::Component {
 public:
  /// The one that was made last.
  static engine::Ref<PrintLogEvent> Instance();
  void Print(const std::string& text);

 protected:
  void onCreate() override;
  void onDestroy() override { writer.close(); }

 private:
  std::ofstream writer;
};

class TimeTest : public ProbeWithWidgets {
 protected:
  void onStart() override;

 private:
  void PrintZones();
};

class NewAssetBundleTest : public engine::Component {
 public:
  /// Opens the content in the packaged folder "BuildNew" and asks what a monster needs.
  engine::Task<> LoadManifest();
};

/// Plays a small battle against the scripts' logic, with fixed commands, and logs what it answers.
class TestLuaScript : public engine::Component {
 public:
  void RequestData();
  void SendInput();
  void SendShowOver();
  void PlayerSurrender();
  void Playeroutline();
  engine::Task<> DoRequest();
  engine::Task<> TestMemory();

 protected:
  void onStart() override;

 private:
  void send(const std::string& message);
  engine::Task<> keepPlaying();

  engine::TaskHandle playing_;
};

namespace Kiv::Battle3 {

/// Logs what the evaluator of skill formulas makes of some.
class TestRacket : public Component {
 protected:
  void onStart() override;
};

}  // namespace Kiv::Battle3
