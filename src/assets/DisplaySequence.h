#pragma once
#include <deque>

#include "assets/HeroConstructer.h"
#include "assets/TimelineConfig.h"

namespace Kiv::Game {

/// Lets a hero on a screen act a short scene from its timeline: animations, effects and sounds. Stands beside
/// the hero's constructer.
class DisplaySequence : public Component {
 public:
  float currentTime = 0;  // since the group began

  /// Loads what the group needs and plays it to its end. Does nothing while a group is playing.
  Task<> PlaySequence(Battle3::TimelineEventGroupType type);
  /// At once; what it needs is loaded already.
  void Play(const Ref<Battle3::TimelineEventGroup>& group);
  bool isPlaying() const { return !events_.empty(); }
  bool IsPlaying() const { return isPlaying(); }

 protected:
  void onFrame() override;

 private:
  Ref<HeroConstructer> heroMaker() const { return node().component<HeroConstructer>(); }
  void handle(const Ref<Battle3::TimelineEvent>& event);
  void playEffect(const std::string& name);

  std::deque<Ref<Battle3::TimelineEvent>> events_;
  int turn_ = 0;  // of several requests under way the newest counts
};

}  // namespace Kiv::Game
