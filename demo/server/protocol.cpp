/*
 * Turns a request into a reply: answer() opens the body, checks the signature, looks for a reply
 * already given to the same serial, and else lets a Call run the feature's handler and packs the
 * outcome. Without keys, bodies are plain text and signatures aren't checked. Replies are
 * remembered by token. The frames of battle rooms take a shorter way through hear(), which finds
 * the account by the token inside the frame and keeps no replies.
 */
#include "demo/server/protocol.h"
#include "demo/server/features/tracking.h"
#include "engine/core/utf8.h"

#include <cstdio>

namespace demo {
namespace {

void addPair(json::object& pairs, const std::string& name, json::value value) {
  // The value is copied here, not moved, because it is needed again below when the name is already
  // taken. So "a=1&a=2" ends as an array of "1" and "2", while a name that comes once keeps a bare
  // value.
  auto [place, isNew] = pairs.emplace(name, value);
  if (isNew) return;
  json::value& before = place->value();
  if (!before.is_array()) before = json::array{before};
  before.as_array().push_back(std::move(value));
}

json::object readForm(std::string_view body) {
  json::object pairs;
  while (!body.empty()) {
    std::string_view pair = body.substr(0, body.find('&'));
    // The extra one skips the '&'; min covers the last pair, which has none behind it.
    body.remove_prefix(std::min(pair.size() + 1, body.size()));
    size_t equals = pair.find('=');
    // A piece without '=' is dropped, while "a=" gives an empty text.
    if (equals == pair.npos) continue;
    addPair(pairs, engine::percentDecode(pair.substr(0, equals)),
            json::value(engine::repaired(engine::percentDecode(pair.substr(equals + 1)))));
  }
  return pairs;
}

}  // namespace

Protocol::Protocol(World& world, std::optional<Keys> keys) : world_(world), keys_(std::move(keys)) {
  if (!keys_) return;
  public_ = engine::RsaKey(keys_->publicKey);
  private_ = engine::RsaKey(keys_->privateKey);
  if (!public_ || !private_) throw std::runtime_error("the keys can't be read");
}

Reply Protocol::answer(const Request& request) {
  if (request.path == trackingPath) return takeTrackingEvent(world_, request);
  Reply reply;
  json::object envelope{{"code", 0}, {"data", nullptr}};
  std::string token = request.header("kiv_token"), serial = request.header("s");
  bool isBareHeartbeat = false;  // many of these would push out what was bought
  try {
    json::object pairs = readPairs(request);
    // This leaves with a bare 403, without an envelope, and is not remembered.
    if (!signedWell(request)) return {403};
    // The search comes before the Call is made, so a repeated serial gets the stored reply and the
    // handler doesn't run a second time. A request without a serial is always treated as new.
    if (auto given = given_.find(token); given != given_.end() && !serial.empty())
      for (const Given& one : given->second)
        if (one.serial == serial) return one.reply;

    Call call(world_, world_.accountOf(token), std::move(pairs));
    auto protocol = int(call.number("p"));
    envelope["data"] = call.answer(protocol);
    if (!call.chunks().empty()) envelope["extend"] = call.chunks();
    isBareHeartbeat = protocol == ProtocolIds::HEARTBEAT_SYNC && call.chunks().empty();
    reply.token = call.token();
  } catch (const Refusal& refusal) {
    envelope["code"] = refusal.code;
  } catch (const std::exception& error) {
    std::fprintf(
        stderr, "%s, protocol %s: %s\n", request.path.c_str(), request.header("p").c_str(), error.what());
    envelope["code"] = badRequest;
  }
  reply.body = pack(envelope);
  // Refusals and errors arrive here too, so repeating a refused request brings the same code
  // again.
  auto& given = given_[token];
  if (!isBareHeartbeat) given.push_back({serial, reply});
  if (given.size() > mostRemembered) given.pop_front();
  // Drops the replies of tokens that belong to no account. That may be the entry just written, so
  // the reference given must not be used after this line.
  std::erase_if(given_, [this](auto& each) { return !world_.accountOf(each.first); });
  return reply;
}

json::object Protocol::readPairs(const Request& request) const {
  std::string body = request.body;
  if (keys_) {
    auto sealed = engine::fromBase64(body);
    // Without a readable base64 text the failed result is passed on as it is, and one check below
    // covers both steps.
    auto open = sealed ? private_.decrypt(sealed.bytes) : sealed;
    if (!open) throw Refusal{badRequest};
    body = std::move(open.bytes);
  }
  return request.contentType == "application/json" ? json::parse(body).as_object() : readForm(body);
}

bool Protocol::signedWell(const Request& request) const {
  if (!keys_) return true;
  auto get = request.header;
  return get("sign") ==
         signature(get("p"), get("s"), get("ts"), get("kiv_id"), get("kiv_token"), get("client_version"),
                   get("Platform"));
}

std::string Protocol::signature(
    const std::string& protocol, const std::string& serial, const std::string& time, const std::string& id,
    const std::string& token, const std::string& version, const std::string& platform) const {
  std::string all;
  // Each part is followed by '#', even an empty one: protocol 5, serial 1 and no time begin with
  // "5#1##". The order is part of the agreement with the client, and the salt comes last.
  for (auto& part : {protocol, serial, time, id, token, version, platform}) all += part + "#";
  return engine::md5(all + keys_->signatureSalt);
}

std::string Protocol::pack(const json::object& envelope) const {
  std::string text = json::serialize(envelope);
  if (!keys_) return text;
  // Packing has to come before enciphering, since enciphered bytes hardly shrink. A reader undoes
  // the steps backwards: base64, RSA, gzip.
  return engine::toBase64(public_.encrypt(engine::gzip(text)).bytes);
}

bool Protocol::hear(std::string_view frame, const std::shared_ptr<RoomLine>& line) {
  json::error_code error;
  json::value all = json::parse(frame, error);
  if (error) return false;
  try {
    Account* account = world_.accountOf(all.at_pointer("/header/token").as_string());
    if (!account) return false;
    // The data member is a text that holds JSON itself, so it is parsed a second time.
    json::object message = json::parse(all.at_pointer("/body/data").as_string()).as_object();
    auto handler = registry().roomAnswers.find(int(message.at("protocol").as_int64()));
    // A protocol number that nobody handles is passed over and the line stays open; false would
    // make the room close it.
    if (handler == registry().roomAnswers.end()) return true;
    RoomCall call{world_, *account, message, line};
    handler->second(call);
    return true;
  } catch (const std::exception& wrongShape) {
    std::fprintf(stderr, "room: %s\n", wrongShape.what());
    return false;
  }
}

}  // namespace demo
