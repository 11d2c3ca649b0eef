/*
 * Routes messages by id to their handlers, at once or through one queue. Posts and new
 * subscriptions share that queue, so of the posts a handler hears those made after it subscribed.
 * NativeNotifyProc takes items from the front, adds the handler or delivers the message, and goes
 * on with what handlers post meanwhile. Removal empties a handler's place, and sweep closes the
 * gaps once no delivery runs.
 */
#include "framework/messages/NotifyCenter.h"

#include "framework/GameSetting.h"

#include <algorithm>

namespace LumoSDK::Notification {

using engine::Ref;

namespace {

struct Counted {
  int& count;
  explicit Counted(int& count) : count(++count) {}
  ~Counted() { --count; }
};

/// Handlers always get an argument, so that those which ignore it need no test.
Ref<NotifyArg> given(const Ref<NotifyArg>& arg) { return arg ? arg : engine::make<NotifyArg>(); }

}  // namespace

// Queue items and unswept_ keep the address of a channel. It stays good because unordered_map does
// not move its elements and no channel is erased.
NotifyCenter::Channel& NotifyCenter::channelOf(NotifyId id) {
  auto [found, fresh] = channels_.try_emplace(id);
  if (fresh) found->second.id = id;
  return found->second;
}

void NotifyCenter::Receive(NotifyId id, NotifyHandler handler) {
  if (handler) queue_.push_back({&channelOf(id), {}, std::move(handler)});
}

void NotifyCenter::Delete(NotifyId id, const NotifyHandler& handler) {
  Channel& channel = channelOf(id);
  auto found = std::find(channel.handlers.begin(), channel.handlers.end(), handler);
  if (found != channel.handlers.end()) {
    *found = {};
    sweep(channel);
    return;
  }
  for (Item& item : queue_)
    if (item.channel == &channel && item.added == handler) {
      item.added = {};
      // With the channel still set, the drain would take this emptied subscription for a post.
      item.channel = nullptr;
      return;
    }
}

// Erasing would shift the places that a running loop counts through, so a nested send only notes
// its channel here; the outermost delivery sweeps all that were noted.
void NotifyCenter::sweep(Channel& channel) {
  unswept_.push_back(&channel);
  while (walks_ == 0 && !unswept_.empty()) {
    auto& handlers = unswept_.back()->handlers;
    unswept_.pop_back();
    std::erase_if(handlers, [](const NotifyHandler& handler) { return !handler; });
  }
}

bool NotifyCenter::HasReceiver(NotifyId id) const {
  auto found = channels_.find(id);
  return found != channels_.end() &&
         std::ranges::any_of(found->second.handlers, [](const NotifyHandler& handler) {
           return bool(handler);
         });
}

void NotifyCenter::NativeSend(NotifyId id, Ref<NotifyArg> arg, bool immediate) {
  Channel& channel = channelOf(id);
  if (immediate)
    sendNow(channel, arg);
  else
    post(channel, std::move(arg));
}

void NotifyCenter::MergePosts(NotifyId id) { channelOf(id).merges = true; }

void NotifyCenter::post(Channel& channel, Ref<NotifyArg> arg) {
  bool replaces = channel.merges && !arg;
  // The older post stays queued without a channel and is skipped: with A merging, posts A, B, A
  // arrive as B, A.
  if (replaces && channel.waiting) channel.waiting->channel = nullptr;
  queue_.push_back({&channel, std::move(arg), {}});
  if (replaces) channel.waiting = &queue_.back();
}

void NotifyCenter::sendNow(Channel& channel, const Ref<NotifyArg>& arg) {
  if (channel.handlers.empty()) return;
  Ref<NotifyArg> held = given(arg);
  {
    Counted walk(walks_);
    for (size_t i = 0; i < channel.handlers.size(); ++i) channel.handlers[i](*held);
  }
  sweep(channel);
}

void NotifyCenter::DropWaiting() {
  for (auto& [id, channel] : channels_) channel.waiting = nullptr;
  // The queue is already empty when the old items are destroyed, so a destructor that posts does
  // not touch a container being torn down.
  std::exchange(queue_, {});
}

void NotifyCenter::NativeNotifyProc() {
  if (draining_) return;
  draining_ = true;
  struct Done {
    bool& draining;
    ~Done() { draining = false; }
  } done{draining_};

  for (int delivered = 0; !queue_.empty(); ++delivered) {
    if (delivered == DrainLimit) {
      engine::logError(
          "messages go on without end, the last one is " +
          std::string(queue_.back().channel ? queue_.back().channel->id.text() : ""));
      return;
    }
    Item item = std::move(queue_.front());
    // Must come before pop_front: the next merging post writes through waiting, which would then
    // point at a destroyed item.
    if (item.channel && item.channel->waiting == &queue_.front()) item.channel->waiting = nullptr;
    queue_.pop_front();
    if (!item.channel) continue;  // replaced or taken back while it waited
    if (!item.added)
      deliver(*item.channel, item.arg);
    else if (auto& all = item.channel->handlers; std::find(all.begin(), all.end(), item.added) == all.end())
      all.push_back(std::move(item.added));
    if (item.arg) item.arg->Recycle();
  }
}

void NotifyCenter::deliver(Channel& channel, const Ref<NotifyArg>& arg) {
  if (channel.handlers.empty()) return engine::logDebug("nobody hears " + std::string(channel.id.text()));
  Ref<NotifyArg> held = given(arg);
  {
    Counted walk(walks_);
    // The test comes before the decrement, so three handlers give 2, 1, 0 and the unsigned index
    // is not used after it wraps.
    for (size_t i = channel.handlers.size(); i-- > 0;) {
      const NotifyHandler& handler = channel.handlers[i];
      if (Kiv::Game::GameSettingInstance::DevEnvironment)
        handler(*held);  // developers see a failure where it happens
      else
        engine::guard(handler.owner(), channel.id.text(), [&] { handler(*held); });
    }
  }
  sweep(channel);
}

}  // namespace LumoSDK::Notification
