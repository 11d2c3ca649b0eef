// A file is its mark, the messages one after another, and the CRC-32 of all that. A message is its sender and
// its text, each behind its length, then its time, type and status. Numbers have 8 bytes, the lowest first.
#include "features/friends/ChatFile.h"

#include "engine/data.h"

namespace Kiv::Models {

namespace {

constexpr std::string_view mark = "chat 1\n";
constexpr size_t numberSize = 8;

std::string safeName(const std::string& id) {
  constexpr size_t longest = 63;  // shorter than any digest
  auto isPlain = [](char letter) { return std::isalnum(uint8_t(letter)) || letter == '_' || letter == '-'; };
  return !id.empty() && id.size() <= longest && std::ranges::all_of(id, isPlain) ? id : sha256(id);
}

void put(std::string& bytes, int64_t number) {
  for (size_t i = 0; i < numberSize; ++i) bytes += char(uint64_t(number) >> (8 * i));
}

void put(std::string& bytes, const std::string& text) {
  put(bytes, int64_t(text.size()));
  bytes += text;
}

/// Whatever lies beyond the end is empty, and leaves the reader broken.
struct Reader {
  std::string_view rest;
  bool isBroken = false;

  std::string_view take(uint64_t size) {
    isBroken = isBroken || size > rest.size();
    if (isBroken) return {};
    return std::exchange(rest, rest.substr(size)).substr(0, size);
  }
  int64_t number() {
    uint64_t value = 0;
    std::string_view bytes = take(numberSize);
    for (size_t i = 0; i < bytes.size(); ++i) value |= uint64_t(uint8_t(bytes[i])) << (8 * i);
    return int64_t(value);
  }
  std::string_view text() { return take(uint64_t(number())); }
};

}  // namespace

std::string ChatFile::NameOf(const std::string& ownId, const std::string& friendId) {
  return "chat/" + safeName(ownId) + "/" + safeName(friendId) + ".txt";
}

std::string ChatFile::Encode(const ChatHistory& history) {
  std::string bytes(mark);
  for (const Ref<DAOChatMsg>& message : history) {
    put(bytes, message->Sender);
    put(bytes, message->Msg);
    put(bytes, message->SendTime);
    put(bytes, message->Type);
    put(bytes, message->Status);
  }
  put(bytes, crc32(bytes));
  return bytes;
}

Opt<ChatHistory> ChatFile::Decode(std::string_view bytes) {
  if (!bytes.starts_with(mark) || bytes.size() < mark.size() + numberSize) return {};
  std::string_view content = bytes.substr(0, bytes.size() - numberSize);
  if (Reader{bytes.substr(content.size())}.number() != crc32(content)) return {};

  ChatHistory history;
  Reader reader{content.substr(mark.size())};
  while (!reader.rest.empty()) {
    auto message = history.add(make<DAOChatMsg>());
    message->Sender = reader.text();
    message->Msg = reader.text();
    message->SendTime = reader.number();
    message->Type = int(reader.number());
    message->Status = int(reader.number());
    if (reader.isBroken) return {};
  }
  return history;
}

}  // namespace Kiv::Models
