#pragma once
#include "framework/messages/NotifyArg.h"
#include "framework/messages/NotifyId.h"
#include "framework/Singlton.h"

#include <deque>
#include <unordered_map>
#include <vector>

namespace LumoSDK::Notification {

using NotifyHandler = engine::Action<NotifyArg&>;

/// Carries every message of the game. A post waits for the next drain, once per fixed step; an immediate
/// send calls the handlers at once. Components subscribe through their own notifier (MVCNotifier).
class NotifyCenter : public Utils::Singlton<NotifyCenter> {
 public:
  /// Counts for what is posted from now on; an equal handler is not added twice.
  void Receive(NotifyId id, NotifyHandler handler);
  /// Removes the handler at once, also in the middle of a message.
  void Delete(NotifyId id, const NotifyHandler& handler);
  /// Whether anybody would hear a message.
  bool HasReceiver(NotifyId id) const;

  void Send(NotifyId id, bool immediate = false) { NativeSend(id, {}, immediate); }
  void Send(NotifyId id, engine::Ref<NotifyArg> arg, bool immediate = false) {
    NativeSend(id, std::move(arg), immediate);
  }
  /// A post calls the last added handler first and guards each; an immediate send calls the first added one
  /// first, and what a handler throws reaches the sender.
  void NativeSend(NotifyId id, engine::Ref<NotifyArg> arg, bool immediate);

  /// For an id that only asks for another look: of several waiting posts without argument the last counts.
  void MergePosts(NotifyId id);

  /// Delivers everything that waits, and what the handlers post meanwhile.
  void NativeNotifyProc();
  /// At the end of the program: what waits may hold those who hold the centre.
  void DropWaiting();

  /// A drain that has delivered this many messages leaves the rest to the next step.
  static constexpr int DrainLimit = 100'000;

 private:
  struct Item;
  struct Channel {  // all about one id
    NotifyId id;
    std::vector<NotifyHandler> handlers;
    bool merges = false;
    Item* waiting = nullptr;  // the post that a later one replaces
  };
  struct Item {
    Channel* channel;
    engine::Ref<NotifyArg> arg;
    NotifyHandler added;  // empty for a post
  };

  Channel& channelOf(NotifyId id);
  void post(Channel& channel, engine::Ref<NotifyArg> arg);
  void deliver(Channel& channel, const engine::Ref<NotifyArg>& arg);
  void sendNow(Channel& channel, const engine::Ref<NotifyArg>& arg);
  void sweep(Channel& channel);

  std::unordered_map<NotifyId, Channel> channels_;
  std::deque<Item> queue_;
  int walks_ = 0;                  // messages being delivered; meanwhile handlers keep their places
  std::vector<Channel*> unswept_;  // may hold empty places of those who have gone
  bool draining_ = false;
};

}  // namespace LumoSDK::Notification
