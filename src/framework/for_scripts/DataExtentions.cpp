/*
 * Works on lists, bytes, paths and records for scripts. Both integer readers share one checked
 * template, compression is handed to LzmaTools, and the four comparisons in the header rest on
 * `order`. Serialize puts the class name beside a record's members, while Deserialize has the
 * engine build the object first and then checks its class.
 */
#include "framework/for_scripts/DataExtentions.h"

#include <boost/json.hpp>

#include "engine/data.h"
#include "framework/for_scripts/LzmaTools.h"

namespace LumoSDK::Extentions {

namespace {

template <class Int>
Int readInteger(std::string_view bytes, int start, int& next) {
  // The sign is tested first, since -1 cast to size_t would wrap round and pass the sum. An int32
  // at 5 of 8 bytes needs 9 and throws, with `next` untouched.
  if (start < 0 || size_t(start) + sizeof(Int) > bytes.size()) throw Failure("the bytes end inside a number");
  Int number;
  // Copied rather than cast, because `start` may be any offset and need not be aligned for the
  // integer.
  std::memcpy(&number, bytes.data() + start, sizeof number);
  next = start + int(sizeof number);
  return number;
}

}  // namespace

int ArrayExtentions::IndexOf(const List<Value>& arr, const Value& value) {
  return arr.indexWhere([&](const Value& element) { return element == value; });
}

std::string ArrayExtentions::LzmaCompress(std::string_view source) {
  return LzmaTools::CompressFileLZMA(source);
}
std::string ArrayExtentions::LzmaDecompress(std::string_view source) {
  return LzmaTools::DecompressStream(source);
}

int32_t ByteExtentions::ReadInt(std::string_view bytes, int startIndex, int& seekOffset) {
  return readInteger<int32_t>(bytes, startIndex, seekOffset);
}

int64_t ByteExtentions::ReadLong(std::string_view bytes, int startIndex, int& seekOffset) {
  return readInteger<int64_t>(bytes, startIndex, seekOffset);
}

std::string ByteExtentions::ReadUTFString(std::string_view bytes, int startIndex, int& seekOffset) {
  ReadInt(bytes, startIndex, seekOffset);
  seekOffset = 0;
  return {};
}

std::string ObjectExtentions::Combine(std::string_view source, std::string_view sub) {
  // An empty `sub` still gets the slash: "ui" and "" give "ui/", which FileTools relies on to
  // compare whole folder names.
  if (source.empty() || sub.starts_with('/')) return std::string(sub);
  return std::string(source) + (source.ends_with('/') ? "" : "/") + std::string(sub);
}

std::partial_ordering ObjectExtentions::order(const Value& obj, const Value& value) {
  bool isWhole = obj.kind() == "integer";
  // Unordered makes all four comparisons answer false.
  if (!isWhole && obj.kind() != "double") return std::partial_ordering::unordered;
  if (value.kind() != obj.kind()) throw Failure(format("{0} is compared with {1}", obj.kind(), value.kind()));
  if (isWhole) return obj.as<int64_t>() <=> value.as<int64_t>();
  return obj.as<double>() <=> value.as<double>();
}

std::string ObjectExtentions::Serialize(const Object& obj) {
  JsonValue members = parseJson(write(obj)).value;
  boost::json::object record{{"is", className(obj)}};
  // Added after "is", so the class name stays in front of the members.
  for (auto& member : members.as_object()) record[member.key()] = std::move(member.value());
  return writeJson(record);
}

Ref<Object> ObjectExtentions::Deserialize(std::string_view data, const ClassInfo& type) {
  if (data.empty()) return {};
  auto record = read<Ref<Object>>(data, ReadMode::Strict);
  if (record && !type.fromObject(record.get())) fail("the data holds a " + className(*record), type.name);
  return record;
}

}  // namespace LumoSDK::Extentions
