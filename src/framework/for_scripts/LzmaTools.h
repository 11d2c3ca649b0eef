#pragma once
#include "framework/Prelude.h"

namespace LumoSDK::Utils {

/// Settings of the compressor, handed over as two lists in the same order.
struct LzmaPropertie : Object {
  int dictionary = 4 << 20;
  int litContextBits = 3, litPosBits = 0;
  int algorithm = 2;  ///< the compressor here has only one
  bool eos = false;   ///< the stream gets an end marker

  static List<std::string> Properties() {
    return {"dictionary", "litContextBits", "litPosBits", "algorithm", "eos"};
  }
  List<Value> PropertieValues() const { return {dictionary, litContextBits, litPosBits, algorithm, eos}; }
};

/// Stand-alone LZMA data, in memory and in the files of `FileTools`. What is missing or damaged throws.
struct LzmaTools {
  static std::string CompressFileLZMA(
      std::string_view source, const List<std::string>& properties = {},
      const List<Value>& propertieValues = {});
  static void CompressFileLZMA(
      std::string_view srcFile, const std::string& compressFile, const List<std::string>& properties = {},
      const List<Value>& propertieValues = {});
  static std::string DecompressStream(std::string_view data);
  static void DecompressFileLZMA(std::string_view inFile, std::string_view outFile);
};

}  // namespace LumoSDK::Utils
