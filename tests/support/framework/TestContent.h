#pragma once
#include "engine/assets.h"
#include "engine/loop/test_clock.h"
#include "engine/loop/workers.h"

#include <unistd.h>
#include <filesystem>

/// A catalogue of the test's own, in a folder that goes with it.
class TestContent {
 public:
  explicit TestContent(engine::TestClock& clock) : clock_(clock) {
    std::filesystem::create_directories(root_);
  }
  ~TestContent() {
    engine::catalogue().initialise({});
    std::filesystem::remove_all(root_);
  }

  void add(const std::string& address, const std::string& kind, const std::string& bytes) {
    std::string file = "f" + std::to_string(files_++);
    engine::Folder(root_.string()).write(file, bytes);
    entries_ +=
        (entries_.empty() ? "" : ",") +
        (R"({"address": ")" + address + R"(", "kind": ")" + kind + R"(", "file": ")" + file + R"("})");
    engine::Folder(root_.string()).write("catalogue.json", R"({"entries": [)" + entries_ + "]}");
    engine::catalogue().initialise({.packaged = {engine::Folder(root_.string())}});
  }
  /// A plain layout.
  void addLayout(const std::string& address) {
    add(address, "template", R"({"name": "Layout", "components": [{"is": "Rect"}]})");
  }
  /// Frames until everything that was asked for is loaded.
  void load() {
    for (int i = 0; i < 10; ++i) {
      engine::waitForWorkers();
      clock_.frame();
    }
  }

 private:
  engine::TestClock& clock_;
  std::filesystem::path root_ =
      std::filesystem::temp_directory_path() /
      ("content-" + std::to_string(getpid()) + "-" + std::to_string(count_++));
  std::string entries_;
  int files_ = 0;
  static inline int count_ = 0;
};
