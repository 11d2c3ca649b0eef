#pragma once
#include "assets/HeroConstructer.h"
#include "assets/TimelineConfig.h"
#include "core/AccountModel.h"
#include "engine/render.h"
#include "features/guide/shared/ToturialState.h"
#include "framework/mvc/IMVCStartup.h"

namespace Kiv::UI {
class CreateHeroBody;
class CreateHeroJob;
class CreateHeroPanel;
class CreateHeroShow;
class CreateInputNameConfirm;
}  // namespace Kiv::UI

namespace Kiv::Controllers {

/// Makes a hero with the player: job, looks and name, on a model that shows each choice. The first hero is
/// made step by step, with the story before his name, and goes into his first battle. Later ones begin and
/// end at the row of the player's heroes.
class CreateController : public MVCController, public IMVCStartup {
 public:
  static constexpr int JUMP_TO_HERO_LIST = 1, JUMP_TO_CREATE_HERO = 2;  ///< a jump point's `level1`

  Ref<Node> showHeroSpace, heroCase;
  Ref<Camera> camera;
  Ref<HeroConstructer> heroMaker;
  Ref<DAOHero> maleHeroData, femaleHeroData;  ///< each keeps its looks while the other is shown
  uint32_t stepRecord = 1;                    ///< a bit for each step that was reached
  bool isFirstHero = false;

  Ref<DAOHero> hero() const { return heroMaker->hero; }
  /// None before there is a model.
  Ref<DAOHero> HeroData() const { return heroMaker ? hero() : nullptr; }

  Task<> Startup() override;
  void RandomHeroData();

  // The steps
  void GotoCreateStep(int step);
  void GoBack();
  void CreateHeroShowDone(CreateHeroShow& panel);
  void ShowMainPanel();
  void OnMainPanelShown(CreateHeroPanel& panel);
  void ShowJobPanel();
  void OnJobPanelShown(CreateHeroJob& panel);
  Task<> ShowHeroStyleAndColorPanel(int step);
  void OnStyleAndColorPanelShown(CreateHeroBody& panel);
  void DramaComplete();
  void ShowSetNamePanel();
  void OnSetNameShown(CreateInputNameConfirm& panel);
  void OnCreateConfirm(const std::string& name);
  void HeroCreateResponse();

  // The choices. The hero's record has changed when they return; the model follows.
  void ChangeGender(CharacterGender gender);
  Task<> ChangeGenderAction(CharacterGender gender);
  void ChangeJobCategory(HeroJobCategory category);
  Task<> ChangeJobCategoryProcess(HeroJobCategory category);
  void ChangeJob(HeroJob job);
  bool IsJobAvaliavle(HeroJob job) const;
  void ChangeFaceStyle(int id) { changeLook(hero()->face, id); }
  void ChangeSkinColor(int id) { changeLook(hero()->skin, id); }
  void ChangeHairStyle(int id) { changeLook(hero()->hair, id); }
  void ChangeHairColor(int id) { changeLook(hero()->hairColor, id); }
  void ChangeEyeStyle(int id) { changeLook(hero()->eye, id); }
  void ChangeEyeColor(int id) { changeLook(hero()->eyeColor, id); }
  void ShowAnimation();
  Task<> PlayHeroLeisure();

  // For scripts
  /// Any look but the first.
  void RandomHeroShape(const Ref<DAOHero>& record, int sex);

 protected:
  void OnRegister() override;
  void OnRemove() override { stopTasks(*this); }

 private:
  void showOwnHeroes();
  void addHero();
  Task<> openStage();
  bool isOpen(int step) const;
  void showOpenSteps(const List<Ref<UIToggle>>& steps) const;
  Ref<DAOHero> makeRecord(CharacterGender gender, int look) const;
  void tellStory();
  void trackStory(NSThirdSDK::ToturialState state);
  void changeLook(int& part, int id);
  Task<> rebuild();
  Task<> act(Battle3::TimelineEventGroupType scene);

  Ref<AccountModel> accountModel;
};

}  // namespace Kiv::Controllers
