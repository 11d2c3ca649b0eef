#pragma once
#include "features/guide/drama/DramaBindings.h"
#include "features/guide/drama/DramaStage.h"

namespace Kiv::UI {

enum class DramaState : int { None = 0, Playing = 1, PlayComplete = 2, Selecting = 3 };

/// An answer that the player may give.
class CommDramaOpt : public Shows<Ref<ConfigDramaNextOption>, UI::View::UICommDramaOpt> {
 public:
  static constexpr const char* address = "UI/Common/CommDramaOpt";

  Action<int> OnSelect;  ///< with the line that follows
  int Index = 0;         ///< from 1
  Ref<ConfigDramaNextOption> config;

  void OnInitialize() override;
  void RefreshView() override;
  void Select();
};

/// A dialogue, from the line that is its data: who speaks, his words as they come, and the player's answers.
/// It does not close itself: its opener does so in `OnSkip`.
class CommDrama : public Shows<Ref<ConfigDrama>, UI::View::UICommDrama> {
 public:
  static inline float NEXTWORD_TIME = 0.06f;

  Action<> OnSkip;      ///< it has ended, or the player has had enough
  bool isTest = false;  ///< shows the texts as they stand, and takes no taps
  DramaState state = DramaState::None;
  Ref<ConfigDrama> currentRecord;
  List<Ref<CommDramaOpt>> optionItems;

  void OnInitialize() override;
  void OnDestroy() override;

  void Play();
  /// None ends the dialogue.
  void PlayNext(const Ref<ConfigDrama>& next);
  void OnPanelClick();
  void ShowOptions();
  void OnOptionSelect(int nextId);
  void EnableBgClick(bool enable) { Bg->takesHits = enable; }
  Ref<Text> GetLabelContent() const { return offersChoice() ? LabelOptC : LabelContent; }
  Ref<Node> GetContent() const { return offersChoice() ? OptionContent : Content; }
  void SetDialogType();
  void GetDramaContentList(const Ref<ConfigDrama>& line);
  void StopAndClear(bool clearSpace);
  void FireBaseSyncStep(int id);

 private:
  Task<> playLine(Ref<ConfigDrama> line);
  void goOn();
  void endLine();
  void skip();
  bool offersChoice() const { return currentRecord->options.size() > 1; }

  Ref<DramaStage> space;
  TaskHandle player;
  List<std::string> wordList;
  std::string contentStr;
};

}  // namespace Kiv::UI
