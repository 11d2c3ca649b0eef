// Reads a document of game tables and names what is wrong in it: check_tables FILE
#include <fstream>
#include <iostream>
#include <sstream>
#include "config/GameConfigMgr.h"
#include "config/References.h"
#include "framework/Prelude.h"

// Loads the text through GameConfigMgr and joins the results of two searches over its config into
// one list, ending with 2 for wrong usage or an unopened file, 1 for findings or an exception, 0
// otherwise.
int main(int count, char** arguments) {
  using namespace Kiv;
  if (count != 2) {
    std::cerr << "usage: check_tables FILE\n";
    return 2;
  }
  std::ifstream file(arguments[1]);
  if (!file) {
    std::cerr << "cannot read " << arguments[1] << "\n";
    return 2;
  }
  std::stringstream text;
  text << file.rdbuf();
  try {
    auto config = GameConfigMgr::Instance();
    // Both searches below read the config, so loading comes first.
    config->Load(text.str());
    List<std::string> faults = FindBrokenReferences(*config->config());
    faults.addAll(FindUnplayable(*config->config()));
    for (const std::string& fault : faults) std::cerr << fault << "\n";
    return faults.empty() ? 0 : 1;
  } catch (const std::exception& failure) {
    std::cerr << failure.what() << "\n";
    return 1;
  }
}
