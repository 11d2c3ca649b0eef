/*
 * Starts a file operation on a worker and, beside it, a task that turns the worker's state into
 * callbacks frame by frame. Both public calls hand their operation to `watch`, which keeps the
 * task's handle in `watching_`. Dispose stops that task through the handle; the operation itself
 * was already returned to the caller.
 */
#include "framework/for_scripts/FileSprite.h"

#include "engine/core/class_tables.h"
#include "framework/for_scripts/FileTools.h"

#include <filesystem>

ENGINE_CLASS(LumoSDK::Utils::FileSprite, (engine::Object), ())

namespace LumoSDK::Utils {

namespace {

/// 0 for a file that is missing.
uint64_t sizeOf(std::string_view name) {
  std::error_code unknown;
  uint64_t size = std::filesystem::file_size(saved().path(name), unknown);
  return unknown ? 0 : size;
}

/// The worker takes far larger steps; each frame tells of the small ones that it has passed.
Task<> report(Ref<OperationState> work, uint64_t size, Action<> complete, Action<float> progress) {
  for (uint64_t step = FileSprite::BUFF_SIZE;; co_await nextFrame()) {
    // Looked at before anything is told, so a failed operation ends the task without the final 1
    // and without `complete`.
    if (!work->error.empty()) co_return;
    auto moved = uint64_t(double(work->progress) * double(size));
    // With 10000 bytes the steps are 4096 and 8192, told as 0.4096 and 0.8192. A step equal to the
    // size is left out, because 1 follows below; an empty file tells only that 1.
    for (; step <= moved && step < size; step += FileSprite::BUFF_SIZE) progress(float(step) / float(size));
    if (work->done) break;
  }
  progress(1);
  complete();
}

}  // namespace

Operation<std::string> FileSprite::ReadFileAsync(
    std::string_view path, Action<const std::string&> complete, Action<float> progress) {
  std::string_view name = FileTools::inStorage(path);
  auto reading = saved().readLater(name);
  watch(reading.state(), sizeOf(name), {this, [reading, complete] { complete(*reading.result()); }},
        std::move(progress));
  return reading;
}

Operation<> FileSprite::WriteFileAsync(
    std::string_view path, std::string data, Action<> complete, Action<float> progress) {
  // Taken before `data` is moved into the operation.
  uint64_t size = data.size();
  auto writing = saved().writeLater(FileTools::inStorage(path), std::move(data));
  watch(writing.state(), size, std::move(complete), std::move(progress));
  return writing;
}

void FileSprite::watch(Ref<OperationState> work, uint64_t size, Action<> complete, Action<float> progress) {
  watching_ = start(report(std::move(work), size, std::move(complete), std::move(progress)), Keep{this});
}

}  // namespace LumoSDK::Utils
