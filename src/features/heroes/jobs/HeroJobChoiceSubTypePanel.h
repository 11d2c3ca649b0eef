#pragma once
#include "features/heroes/jobs/JobBindings.h"
#include "net/records/Heroes.h"

namespace Kiv::UI {

/// The three jobs of a category, with what each asks for. It shows a copy of the hero with that category.
class HeroJobChoiceSubTypePanel : public Shows<Ref<DAOHero>, UI::View::UIHeroJobChoiceSubTypePanel> {
 public:
  Action<> onChangeJobSuccessCall, onJobSubTypeClose;

  void OnInitialize() override;
  void RefreshView() override;
  /// Ends when the hero's model stands.
  TaskHandle Preview() const { return preview_; }

  /// Marks the job that the hero has.
  void SetHightLight();
  void SetFrameSelect(int index);
  void SwitchConfirmBtnEnable();
  void OnConfirmClick();
  void ChangeJobCallBack(const JsonValue& data);
  void OnCloseBtnClick();

 private:
  Ref<DAOHero> liveHero() const;
  HeroJob jobAt(int index) const;
  Ref<Node> frameAt(int index) const;
  void showJob(int index);
  void OnFrameClick(int index);

  Ref<DAOHero> fakeHeroData;
  HeroJob jobIndex{};  // the framed one
  TaskHandle preview_;
};

}  // namespace Kiv::UI
