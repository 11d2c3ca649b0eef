/*
 * Runs work on its own thread and shows its end through the atomic `isEnd`, which the waiting side
 * polls and then joins.
 */
#include "framework/for_scripts/YieldThreads.h"

#include "engine/core/class_tables.h"
#include "framework/for_scripts/FileTools.h"

ENGINE_CLASS(LumoSDK::Kits::CustomYieldThread, (engine::Object), ())
ENGINE_CLASS(LumoSDK::Kits::DirCopyYieldThread, (LumoSDK::Kits::CustomYieldThread), (sourceDir, destDir))

namespace LumoSDK::Kits {

void CustomYieldThread::Start() {
  thread_ = std::jthread([this] { ThreadStart(); });
}

void CustomYieldThread::Stop() {
  // False before `Start` and after an earlier join, so `keepWaiting` and a destructor can both
  // come here.
  if (thread_.joinable()) thread_.join();
}

bool CustomYieldThread::keepWaiting() {
  if (!isEnd) return true;
  Stop();
  return false;
}

void DirCopyYieldThread::ThreadStart() {
  auto exists = [](const std::string& folder) { return saved().hasFolder(FileTools::inStorage(folder)); };
  if (exists(sourceDir) && exists(destDir))
    guard("DirCopyYieldThread", sourceDir, [&] { FileTools::CopyDir(sourceDir, destDir); });
  isEnd = true;
}

}  // namespace LumoSDK::Kits
