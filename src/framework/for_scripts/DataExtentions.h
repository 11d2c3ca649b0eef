#pragma once
#include "framework/Prelude.h"

// Small services on lists, bytes, texts and records, as scripts know them. Bytes and texts are both strings.

namespace LumoSDK::Extentions {

struct ArrayExtentions {
  static bool Contains(const List<Value>& arr, const Value& value) { return IndexOf(arr, value) >= 0; }
  /// Of the first equal element, or -1.
  static int IndexOf(const List<Value>& arr, const Value& value);
  static std::string LzmaCompress(std::string_view source);
  static std::string LzmaDecompress(std::string_view source);
};

struct ListExtentions {
  static int Length(const List<Value>& list) { return list.size(); }
};

/// Integers have their lowest byte first; `seekOffset` becomes the place behind them. Too few bytes throw.
struct ByteExtentions {
  static std::string ToUTFString(std::string bytes) { return bytes; }
  static int32_t ReadInt(std::string_view bytes, int startIndex, int& seekOffset);
  static int64_t ReadLong(std::string_view bytes, int startIndex, int& seekOffset);
  /// No format says what follows the length of a text: the answer is empty, and the offset 0.
  static std::string ReadUTFString(std::string_view bytes, int startIndex, int& seekOffset);
};

struct StringExtentions {
  static std::string ToUTFBytes(std::string value) { return value; }
};

struct MemoryStreamExtentions {
  /// Bytes, and how far they have been read.
  struct Reader {
    std::string bytes;
    int64_t position = 0;
  };
  static int64_t Available(const Reader& reader) { return std::ssize(reader.bytes) - reader.position; }
};

struct ObjectExtentions {
  static bool IsEmpty(const Value& source) { return source.text().empty(); }
  /// Joins two parts of a path; a whole path as `sub` stands alone.
  static std::string Combine(std::string_view source, std::string_view sub);

  /// False unless `obj` is a number; then `value` must be one of the same kind.
  static bool Large(const Value& obj, const Value& value) { return order(obj, value) > 0; }
  static bool LargeEquals(const Value& obj, const Value& value) { return order(obj, value) >= 0; }
  static bool Less(const Value& obj, const Value& value) { return order(obj, value) < 0; }
  static bool LessEquals(const Value& obj, const Value& value) { return order(obj, value) <= 0; }

  /// A record with its class and its listed members.
  static std::string Serialize(const Object& obj);
  /// None for no data. Damaged data and a record of another class throw.
  static Ref<Object> Deserialize(std::string_view data, const ClassInfo& type);

 private:
  static std::partial_ordering order(const Value& obj, const Value& value);
};

}  // namespace LumoSDK::Extentions
