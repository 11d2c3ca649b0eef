// A file is its mark and entries. An entry is the place of a message in the conversation, the message, and
// the CRC-32 of both; a later one for the same place holds. A message is its sender and its text, each behind
// its length, then its time, type and status. Numbers have 8 bytes, the lowest first. Older files have no
// places, and one sum at their end.
#include "features/friends/ChatFile.h"

#include "engine/core/log.h"
#include "engine/data.h"
#include "engine/data/own_files.h"

namespace Kiv::Models {

namespace {

constexpr std::string_view mark = "chat 2\n", olderMark = "chat 1\n";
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

std::string entryOf(int place, const DAOChatMsg& message) {
  std::string bytes;
  put(bytes, place);
  put(bytes, message.Sender);
  put(bytes, message.Msg);
  put(bytes, message.SendTime);
  put(bytes, message.Type);
  put(bytes, message.Status);
  put(bytes, crc32(bytes));
  return bytes;
}

Ref<DAOChatMsg> takeMessage(Reader& reader) {
  auto message = make<DAOChatMsg>();
  message->Sender = reader.text();
  message->Msg = reader.text();
  message->SendTime = reader.number();
  message->Type = int(reader.number());
  message->Status = int(reader.number());
  return message;
}

/// False when it is damaged.
bool takeEntry(Reader& reader, ChatHistory& history) {
  std::string_view start = reader.rest;
  int64_t place = reader.number();
  auto message = takeMessage(reader);
  uint32_t sum = crc32(start.substr(0, start.size() - reader.rest.size()));
  if (reader.number() != sum || reader.isBroken) return false;
  if (history.hasIndex(place))
    history[place] = message;
  else
    history.add(message);
  return true;
}

/// Answers whether all of it could be read.
bool decode(std::string_view bytes, ChatHistory& history) {
  if (!bytes.starts_with(mark)) return false;
  Reader reader{bytes.substr(mark.size())};
  while (!reader.rest.empty())
    if (!takeEntry(reader, history)) return false;
  return true;
}

bool decodeOlder(std::string_view bytes, ChatHistory& history) {
  if (!bytes.starts_with(olderMark) || bytes.size() < olderMark.size() + numberSize) return false;
  std::string_view content = bytes.substr(0, bytes.size() - numberSize);
  if (Reader{bytes.substr(content.size())}.number() != crc32(content)) return false;
  Reader reader{content.substr(olderMark.size())};
  while (!reader.rest.empty()) history.add(takeMessage(reader));
  return true;
}

}  // namespace

std::string ChatFile::NameOf(const std::string& ownId, const std::string& friendId) {
  return "chat/" + safeName(ownId) + "/" + safeName(friendId) + ".txt";
}

ChatHistory ChatFile::Load() {
  ChatHistory history;
  auto bytes = readUpTo(saved(), name_);
  if (!bytes) {
    logInfo("load file not found in  " + name_);
    return history;
  }
  if (decode(*bytes, history) || decodeOlder(*bytes, history)) return history;
  logWarning("the chat history " + name_ + " is damaged");
  if (replaceFile(saved(), name_ + ".damaged", *bytes)) Save(history);
  return history;
}

bool ChatFile::Save(const ChatHistory& history) {
  if (size_t(history.size()) < written_.size()) written_.clear();
  bool isWhole = written_.empty();
  std::string bytes(isWhole ? mark : "");
  written_.resize(size_t(history.size()));
  for (int i = 0; i < history.size(); ++i) {
    Entry entry{history[i], history[i]->Status};
    if (std::exchange(written_[size_t(i)], entry) != entry) bytes += entryOf(i, *history[i]);
  }
  bool isSaved = isWhole ? replaceFile(saved(), name_, bytes) : extendFile(saved(), name_, bytes);
  if (!isSaved) written_.clear();
  return isSaved;
}

}  // namespace Kiv::Models
