/*
 * Starts reads and writes in the storage folder and reports on them once a frame. Both hand their
 * operation's state to `watch`, which starts the `report` task and keeps it in `watching_`. The
 * caller also gets the operation itself.
 */
#include "framework/kits/FileSprite.h"

#include "engine/core/class_tables.h"
#include "framework/kits/FileTools.h"

ENGINE_CLASS(LumoSDK::Utils::FileSprite, (engine::Object), ())

namespace LumoSDK::Utils {

namespace {

Task<> report(Ref<OperationState> work, Action<> complete, Action<float> progress) {
  for (float told = 0; !work->done;) {
    // Only a rise below 1 is told: 0.4, 0.4, 0.7 gives two calls. The 1 is kept for success.
    if (work->progress > told && work->progress < 1) progress(told = work->progress);
    co_await nextFrame();
  }
  // After an error neither callback runs; the error stays in the operation's state.
  if (!work->error.empty()) co_return;
  progress(1);
  complete();
}

}  // namespace

Operation<std::string> FileSprite::ReadFileAsync(
    std::string_view path, Action<const std::string&> complete, Action<float> progress) {
  auto reading = saved().readLater(FileTools::inStorage(path));
  watch(reading.state(), {this, [reading, complete] { complete(*reading.result()); }}, std::move(progress));
  return reading;
}

Operation<> FileSprite::WriteFileAsync(
    std::string_view path, std::string data, Action<> complete, Action<float> progress) {
  auto writing = saved().writeLater(FileTools::inStorage(path), std::move(data));
  watch(writing.state(), std::move(complete), std::move(progress));
  return writing;
}

void FileSprite::watch(Ref<OperationState> work, Action<> complete, Action<float> progress) {
  watching_ = start(report(std::move(work), std::move(complete), std::move(progress)), Keep{this});
}

}  // namespace LumoSDK::Utils
