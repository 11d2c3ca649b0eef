#pragma once
#include <gtest/gtest.h>
#include "config/GameConfigMgr.h"
#include "engine/loop.h"

namespace Kiv::Config {

/// Lookups over small tables that a test writes down.
class ConfigTest : public testing::Test {
 protected:
  ConfigTest() { setLogEcho(false); }
  ~ConfigTest() override {
    ForgetSingletons();
    setLogEcho(true);
  }

  Ref<GameConfigMgr> config = GameConfigMgr::Instance();

  /// The ids of rows, for short comparisons.
  template <class Row>
  static std::vector<int> ids(const List<Ref<Row>>& rows) {
    std::vector<int> ids;
    for (const auto& row : rows) ids.push_back(int(row->id));
    return ids;
  }
  /// The id of a row, or -1 without one.
  template <class Row>
  static int id(const Ref<Row>& row) {
    return row ? int(row->id) : -1;
  }

  /// How many logged lines hold this text.
  int logged(std::string_view text) const {
    return int(std::ranges::count_if(log_, [&](auto& line) { return line.find(text) != line.npos; }));
  }

 private:
  std::vector<std::string> log_;
  std::shared_ptr<void> listening_ =
      listenToLog([this](LogLevel, const std::string& text, const std::string&) { log_.push_back(text); });
};

}  // namespace Kiv::Config
