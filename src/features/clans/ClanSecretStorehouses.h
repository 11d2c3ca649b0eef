#pragma once
#include <array>

#include "features/clans/ClanBuildingBindings.h"
#include "features/clans/ClanModel.h"

namespace Kiv::UI {

/// What the clan has in store, and the player's donations to it.
class ClanSecretStorehouses : public UI::View::UIClanSecretStorehouses {
 public:
  static constexpr float EXPAND_PANEL_POSITIONDOWN = -120, EXPAND_PANEL_POSITIONUP = -40;

  int iIronValue = 0, iWoodValue = 0, iStoneValue = 0;  ///< chosen for donation
  bool bExpandeShow = false;

  void OnInitialize() override;
  void RefreshView() override;
  void OnCloseView();
  void OnRuleBtnClick();
  void OnUpgradeBtnClick();
  void OnInfoBtnClick() { proportionInfoPanel->setActive(true); }
  void OnInfoCloseClick() { proportionInfoPanel->setActive(false); }

  void RefreshAllData(const Ref<DAOClanHall>& hall);
  void RefreshTopResource();
  void RefreshClanResource(const Ref<DAOClanHall>& hall);
  std::string ProportionColorLogic(int64_t have, int64_t max) const;

  // Choosing a donation
  void OnIronSubBtnClick() { step(iIronValue, ironDonateSlider, -1); }
  void OnIronAddBtnClick() { step(iIronValue, ironDonateSlider, 1); }
  void OnWoodSubBtnClick() { step(iWoodValue, woodDonateSlider, -1); }
  void OnWoodAddBtnClick() { step(iWoodValue, woodDonateSlider, 1); }
  void OnStoneSubBtnClick() { step(iStoneValue, stoneDonateSlider, -1); }
  void OnStoneAddBtnClick() { step(iStoneValue, stoneDonateSlider, 1); }
  void IronSliderValueChange(float value) { slide(iIronValue, value); }
  void WoodSliderValueChange(float value) { slide(iWoodValue, value); }
  void StoneSliderValueChange(float value) { slide(iStoneValue, value); }
  /// No more than the player has, nor than the storehouse can take.
  void SetSliderMaxValue(const Ref<DAOClanHall>& hall);
  /// Moves the sliders to the amounts.
  void ResetSliderValue();
  /// Writes the amounts, and the activity that they earn.
  void SetSliderValue();
  void OnDonateBtnClick();
  void OnDonateSuccess(const Ref<DAOClanHall>& hall);

  // The strip below the player's own materials
  void OnExpandBtnClick();
  void ShowMorePanel() { slideStrip(true); }
  void CloseMorePanel() { slideStrip(false); }
  void MorePanelPosSetter(float y);

 private:
  struct Donation;
  std::array<Donation, 3> donations();
  bool hasChosen() const { return iIronValue || iWoodValue || iStoneValue; }
  void step(int& amount, const Ref<Slider>& slider, int by);
  void slide(int& amount, float value);
  void slideStrip(bool down);
  void stripRests(bool down);

  Ref<ClanModel> clanModel;
};

}  // namespace Kiv::UI
