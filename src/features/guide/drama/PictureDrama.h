#pragma once
#include "config/Guide.h"
#include "features/guide/drama/DramaBindings.h"

namespace Kiv::UI {

/// A story in pictures with a caption each, from the line that is its data. A line's speaker is the number of
/// its picture. It does not close itself: its opener does so in `OnSkip`.
class PictureDrama : public Shows<Ref<ConfigDrama>, UI::View::UIPictureDrama> {
 public:
  static inline float NEXTWORD_TIME = 0.06f;

  Action<> OnSkip;         ///< it has ended, or the player has had enough
  bool isPlaying = false;  ///< until the caption is whole
  Ref<ConfigDrama> currentRecord;
  float hideTime = 0.5f, showTime = 0.5f;

  void OnInitialize() override;

  void Play();
  /// None ends the story.
  void PlayNext(const Ref<ConfigDrama>& next);
  void OnPanelClick();
  void EnableBgClick(bool enable) { Bg->takesHits = enable; }
  /// Fades from black, or to it.
  void AlphaChange(bool show);
  void GetDramaContentList(const Ref<ConfigDrama>& line);
  void FireBaseSyncStep(int id);
  void _OnSkip();

 private:
  Task<> playLine(Ref<ConfigDrama> line);
  Task<> changePicture(int number);

  TaskHandle player;
  List<std::string> wordList;
  std::string contentStr;
};

}  // namespace Kiv::UI
