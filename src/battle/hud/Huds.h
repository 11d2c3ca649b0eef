#pragma once
#include <deque>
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
  virtual void AddBuffIcon(int key) = 0;
  virtual void RemoveBuffIcon(int key) = 0;
  virtual void ShowEffectIcon(const std::string& /*id*/) {}
  virtual void IsLock(bool) {}
  virtual void IsEdit(bool) {}
  virtual void Destory() = 0;
};

/// What both kinds of HUD do alike with their own widgets.
template <class Binding, class Icon>
class HudBase : public Binding, public IHud {
 public:
  void TartgetMarkStatus(bool isTarget) override { mark(isTarget, !isTarget); }
  void ClearTargetMarkStatus() override { mark(false, false); }
  void SetActive(bool active) override { Binding::SetActive(active); }

  void AddBuff(const AvatarBuff& buff) override { buffs_.Add(*this, iconLayout(), this->Buffs, buff); }
  void UpdateBuff(const AvatarBuff& buff) override { buffs_.Update(buff); }
  void RemoveBuff(const AvatarBuff& buff) override { buffs_.Remove(*this, buff.buffId); }
  void RefreshBuff(const List<Ref<AvatarBuff>>& buffs) override {
    buffs_.Refresh(*this, iconLayout(), this->Buffs, buffs);
  }
  void AddBuffIcon(int key) override { buffs_.AddKey(*this, iconLayout(), this->Buffs, key); }
  void RemoveBuffIcon(int key) override { buffs_.RemoveKey(*this, key); }
  const List<Ref<Icon>>& buffIcons() const { return buffs_.icons(); }

  Ref<Node> sceneObject() const override { return this->root(); }
  void Destory() override { destroy(this->root()); }

 protected:
  virtual Ref<Object> iconLayout() const = 0;

 private:
  void mark(bool isTarget, bool isNone) {
    this->TargetMark->setActive(isTarget);
    this->NotTargetMark->setActive(isNone);
  }

  BuffRow<Icon> buffs_;
};

/// Floats over an actor.
class BattleHud : public HudBase<View::UIBattleHud, BattleBuffIcon> {
 public:
  void OnInitialize() override;
  void RefreshHpProgress(int value, int max, bool tween) override;
  void RefreshShieldProgress(int value, int max, bool tween) override;
  void SetHpCount(int count) override;
  void SetHpType(int index) override;
  void ShowEffectIcon(const std::string& id) override;
  /// Below 0 the actor has no element.
  void SetElement(int index);

 protected:
  Ref<Object> iconLayout() const override { return GetDependency("UI/Battle/BattleBuffIcon"); }
};

/// The wide one of a boss. His health is a pile of bars, of which the upper one is drained.
class BattleBossHud : public HudBase<View::UIBattleBossHud, BattleBossBuff> {
 public:
  void OnInitialize() override;
  void RefreshHpProgress(int value, int max, bool tween) override;
  void RefreshShieldProgress(int value, int max, bool tween) override;
  void SetHpCount(int count) override;
  void SetHpType(int) override {}
  void UpdateTierText(int bars);

 protected:
  Ref<Object> iconLayout() const override { return GetDependency("UI/Battle/BattleBossBuff"); }

 private:
  struct Bar {
    int number = 0;  // from the bottom: 1 is the last one
    float ratio = 0;
  };
  static constexpr float BAR_TIME = 0.2f;

  void showNext();
  Ref<Image> stack(const Bar& bar);
  void showShield(float ratio);

  int hpCount_ = 0;
  std::deque<Bar> updates_;  // the first one is being shown
};

}  // namespace UI::Battle
