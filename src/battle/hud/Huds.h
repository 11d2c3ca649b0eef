#pragma once
#include "battle/hud/BuffIcons.h"
#include "ui/widgets/BarRuler.h"
#include "ui/widgets/ProgressBar.h"

namespace UI::Battle {

/// What is shown of an actor while he fights: health, shield, buffs, and whether he can be a target.
class IHud {
 public:
  virtual ~IHud() = default;

  virtual void TartgetMarkStatus(bool isTarget) = 0;
  virtual void ClearTargetMarkStatus() = 0;
  virtual void RefreshHpProgress(int value, int max, bool tween) = 0;
  virtual void RefreshShieldProgress(int value, int max, bool tween) = 0;
  virtual void SetActive(bool active) = 0;
  /// Into how many sections the health is divided.
  virtual void SetHpCount(int count) = 0;
  /// The look of the bar: 0 for the player's team, 1 for the others.
  virtual void SetHpType(int index) = 0;

  virtual void AddBuff(const AvatarBuff& buff) = 0;
  virtual void UpdateBuff(const AvatarBuff& buff) = 0;
  virtual void RemoveBuff(const AvatarBuff& buff) = 0;
  virtual void RefreshBuff(const List<Ref<AvatarBuff>>& buffs) = 0;

  virtual Ref<Node> sceneObject() const = 0;

  // For scripts
  virtual void AddBuffIcon(int iconId) = 0;
  virtual void AddBuffIcon(int iconId, int layer) = 0;
  virtual void RemoveBuffIcon(int iconId) = 0;
  virtual void ShowEffectIcon(const std::string& /*id*/) {}
  virtual void IsLock(bool) {}
  virtual void IsEdit(bool) {}
  virtual void Destory() = 0;
};

/// What both kinds of HUD do alike: the target marks and the row of buffs.
class HudBase : public IHud {
 public:
  void TartgetMarkStatus(bool isTarget) override { mark(isTarget, !isTarget); }
  void ClearTargetMarkStatus() override { mark(false, false); }
  void Destory() override { destroy(sceneObject()); }

  /// A buff that has its icon gets no second one.
  void AddBuff(const AvatarBuff& buff) override;
  void UpdateBuff(const AvatarBuff& buff) override;
  void RemoveBuff(const AvatarBuff& buff) override;
  /// Brings the row in line with all buffs of the actor.
  void RefreshBuff(const List<Ref<AvatarBuff>>& buffs) override;

  // Icons without a buff
  void AddBuffIcon(int iconId) override;
  void AddBuffIcon(int iconId, int layer) override;
  void RemoveBuffIcon(int iconId) override;

  /// In the order in which they were first shown.
  const List<Ref<BuffIcon>>& buffIcons() const { return buffIcons_; }

 protected:
  virtual void mark(bool isTarget, bool isNone) = 0;
  virtual Ref<BuffIcon> newIcon() = 0;

 private:
  Ref<BuffIcon> iconOfBuff(int buffId) const;
  Ref<BuffIcon> iconOfKey(int iconId) const;
  void close(const Ref<BuffIcon>& icon);

  List<Ref<BuffIcon>> buffIcons_;
};

/// Floats over an actor.
class BattleHud : public View::UIBattleHud, public HudBase {
 public:
  void OnInitialize() override;
  void SetActive(bool active) override { UIBattleHud::SetActive(active); }
  Ref<Node> sceneObject() const override { return root(); }

  void RefreshHpProgress(int value, int max, bool tween) override;
  void RefreshShieldProgress(int value, int max, bool tween) override;
  void SetHpCount(int count) override;
  void SetHpType(int index) override;
  void ShowEffectIcon(const std::string& id) override;

  // Its keys begin at 1.
  using HudBase::AddBuffIcon;
  void AddBuffIcon(int iconId, int layer) override;
  void RemoveBuffIcon(int iconId) override;

  // For scripts
  /// Below 0 the actor has no element.
  void SetElement(int index);

 protected:
  void mark(bool isTarget, bool isNone) override;
  Ref<BuffIcon> newIcon() override;

 private:
  Ref<BarRuler> hpRuler;
};

/// The wide one of a boss. His health is a pile of bars, of which the upper one is drained.
class BattleBossHud : public View::UIBattleBossHud, public HudBase {
 public:
  /// A state of the pile that is to be shown.
  struct RatioNode {
    float ratio = 0;
    int hpCount = 0;  ///< the upper bar, from the bottom: 1 is the last one
  };

  void OnInitialize() override;
  void SetActive(bool active) override { UIBattleBossHud::SetActive(active); }
  Ref<Node> sceneObject() const override { return root(); }

  void RefreshHpProgress(int value, int max, bool tween) override;
  void RefreshShieldProgress(int value, int max, bool tween) override;
  void SetHpCount(int count) override;
  void SetHpType(int) override {}
  void UpdateTierText(int bars);

 protected:
  void mark(bool isTarget, bool isNone) override;
  Ref<BuffIcon> newIcon() override;

 private:
  static constexpr float BAR_TIME = 0.2f;

  bool isUpdating() const { return !updateRatioNodes.empty(); }
  void ProgressBarUpdate2();
  void onBarShown();
  Ref<Image> stack(const RatioNode& bar);
  void showShield(float ratio);

  int hpCount = 0;
  List<RatioNode> updateRatioNodes;  // the first one is being shown
};

}  // namespace UI::Battle
