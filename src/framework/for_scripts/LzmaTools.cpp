/*
 * Packs and unpacks LZMA data in memory, with variants that do the same from file to file.
 * Settings arrive as names and values, are written into an LzmaPropertie and passed on from there
 * as the engine's options. Results that hold an error and file calls that fail become a thrown
 * Failure.
 */
#include "framework/for_scripts/LzmaTools.h"

#include "engine/core/class_tables.h"
#include "framework/for_scripts/FileTools.h"

ENGINE_CLASS(LumoSDK::Utils::LzmaPropertie, (engine::Object),
             (dictionary, litContextBits, litPosBits, algorithm, eos))

namespace LumoSDK::Utils {

namespace {

LzmaOptions optionsOf(const List<std::string>& properties, const List<Value>& values) {
  auto wanted = make<LzmaPropertie>();
  // Each name must have a value at the same index. Settings that are not named keep the defaults
  // of LzmaPropertie, so two empty lists mean the default compressor.
  for (int i = 0; i < properties.size(); ++i)
    if (!setMember(*wanted, properties[i], values[i])) throw Failure("no setting of LZMA: " + properties[i]);
  // `algorithm` is accepted as a setting but goes no further.
  return {uint32_t(wanted->dictionary), uint32_t(wanted->litContextBits), uint32_t(wanted->litPosBits),
          wanted->eos};
}

std::string contentOf(std::string_view file) {
  auto bytes = FileTools::ReadFile(file);
  if (!bytes) throw Failure(format("{0} is missing", file));
  return *bytes;
}

void store(std::string_view file, std::string_view bytes) {
  if (!FileTools::WriteFile(file, bytes)) throw Failure(format("{0} cannot be written", file));
}

}  // namespace

std::string LzmaTools::CompressFileLZMA(
    std::string_view source, const List<std::string>& properties, const List<Value>& propertieValues) {
  Decoded packed = lzmaPack(source, optionsOf(properties, propertieValues));
  if (!packed) throw Failure(packed.error);
  return packed.bytes;
}

void LzmaTools::CompressFileLZMA(
    std::string_view srcFile, const std::string& compressFile, const List<std::string>& properties,
    const List<Value>& propertieValues) {
  // The arguments are worked out before `store` runs, so a missing source or a bad setting leaves
  // the target file alone.
  store(compressFile, CompressFileLZMA(contentOf(srcFile), properties, propertieValues));
}

std::string LzmaTools::DecompressStream(std::string_view data) {
  Decoded plain = lzmaUnpack(data);
  if (!plain) throw Failure(plain.error);
  return plain.bytes;
}

void LzmaTools::DecompressFileLZMA(std::string_view inFile, std::string_view outFile) {
  store(outFile, DecompressStream(contentOf(inFile)));
}

}  // namespace LumoSDK::Utils
