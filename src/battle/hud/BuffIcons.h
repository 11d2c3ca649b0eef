#pragma once
#include "battle/actors/AvatarInfo.h"
#include "battle/hud/BattleBindings.h"

namespace UI::Battle {

using Kiv::Battle3::AvatarBuff;

/// A buff in a HUD: its picture and the rounds that it lasts.
class BuffIcon {
 public:
  virtual ~BuffIcon() = default;

  int IconId = 0;  ///< for icons without a buff
  int id = 0;      ///< the buff itself, not its kind

  const std::string& icon() const { return icon_; }
  void icon(const std::string& name);
  int cd() const { return cd_; }
  void cd(int rounds);

 protected:
  virtual Ref<Image> picture() const = 0;
  virtual void showRounds(int rounds) = 0;
  void showKey();

 private:
  std::string icon_;
  int cd_ = 0;
};

/// Over an actor.
class BattleBuffIcon : public View::UIBattleBuffIcon, public BuffIcon {
 public:
  void RefreshView() override { showKey(); }

 protected:
  Ref<Image> picture() const override { return Icon; }
  void showRounds(int rounds) override;
};

/// Below the health of a boss.
class BattleBossBuff : public View::UIBattleBossBuff, public BuffIcon {
 public:
  void RefreshView() override { showKey(); }

  // For scripts
  void RefreshIcon() { RefreshView(); }

 protected:
  Ref<Image> picture() const override { return Icon; }
  void showRounds(int rounds) override;
};

}  // namespace UI::Battle

namespace Kiv::Battle3 {

/// A buff with its name and what it does.
class BattleBuffRenderer : public Shows<Ref<AvatarBuff>, UI::View::UIBuffItemRenderer> {
 public:
  void RefreshView() override;
};

}  // namespace Kiv::Battle3
