// The steps of a lesson that tell a story, or only let time pass.
#pragma once
#include "features/guide/drama/CommDrama.h"
#include "features/guide/drama/CommDramaReward.h"
#include "features/guide/drama/PictureDrama.h"
#include "features/guide/steps/NewbieGuideBaseScriptPoint.h"

namespace Kiv::Controllers {

/// Plays dialogues and picture stories, one at a time: as steps, and for whoever posts PLAY_DRAMA with an id.
/// The end is told by CLIENT_BATTLE_PAUSE with false.
class NewbieGuideNormalDramaScriptPoint : public NewbieGuideBaseScriptPoint {
 public:
  bool isPlaying = false;      ///< from the moment that a drama is accepted
  bool isNewbieGuide = false;  ///< it is a step
  Ref<CommDrama> view;
  Ref<PictureDrama> picView;

  void Action() override;
  void Break() override;
  void OnPlayDrama(NotifyArg& arg);
  /// Ends the drama as its skip button does.
  void OnStopDrama();

  Task<> PlayDrama(int id, Ref<Node> parent, engine::Action<> callback);
  Task<> PlayTextDrama(Ref<ConfigDrama> drama, Ref<Node> parent, engine::Action<> callback);
  Task<> PlayPictureDrama(Ref<ConfigDrama> drama, Ref<Node> parent, engine::Action<> callback);
  void PlayDramaComplete();

 protected:
  void OnRegister() override;

 private:
  Task<> beginInTurn();
  void begin(int id, bool isStep);
  void closeViews();
  void playMusic(const std::string& address);
  std::string musicOfScene() const;

  bool isStopped_ = false;  // the view that plays, or is still loading, is to close
};

/// Lets the player choose one of up to three gifts. The choice is saved with the lesson.
class NewbieGuideRewardDramaScriptPoint : public NewbieGuideBaseScriptPoint {
 public:
  Ref<CommDramaReward> view;

  void Action() override;
  void Break() override;
  void AfterError() override { Break(); }
  Task<> PlayDrama(Step step, Ref<Node> parent);
  void PlayComplete(int selected);
};

class NewbieGuideWaitSeconds : public NewbieGuideBaseScriptPoint {
 public:
  void Action() override;
  void ShowPanel(const Ref<Node>&) override {}
  Task<> WaitSomeTime();
};

}  // namespace Kiv::Controllers
