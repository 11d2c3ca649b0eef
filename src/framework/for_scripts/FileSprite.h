#pragma once
#include "framework/IPoolable.h"
#include "framework/Prelude.h"

namespace LumoSDK::Utils {

/// Reads or writes one of the files of `FileTools` at a time, on a worker. Callbacks come with the frames;
/// after a failure `complete` stays away, and the operation says why.
class FileSprite : public IPoolable {
 public:
  /// Progress is told once for every so many bytes, and 1 at the end.
  static constexpr int BUFF_SIZE = 4096;

  Operation<std::string> ReadFileAsync(
      std::string_view path, Action<const std::string&> complete, Action<float> progress = {});
  Operation<> WriteFileAsync(
      std::string_view path, std::string data, Action<> complete, Action<float> progress = {});

  /// No callback comes any more.
  void Dispose() { watching_.stop(); }
  void ResetAndClear() override { Dispose(); }

 private:
  void watch(Ref<OperationState> work, uint64_t size, Action<> complete, Action<float> progress);

  TaskHandle watching_;
};

}  // namespace LumoSDK::Utils
