#pragma once
#include "battle/actors/AvatarInfo.h"
#include "battle/hud/BattleBindings.h"

namespace UI::Battle {

using Kiv::Battle3::AvatarBuff;

/// A buff over an actor: its picture and the rounds that it lasts.
class BattleBuffIcon : public View::UIBattleBuffIcon {
 public:
  int IconId = 0;  ///< for icons without a buff
  int id = 0;      ///< the buff itself, not its kind

  const std::string& icon() const { return icon_; }
  void icon(const std::string& name);
  int cd() const { return cd_; }
  void cd(int rounds);
  void RefreshView() override;

 protected:
  virtual bool showsRounds(int rounds) const { return rounds >= 1 && rounds <= 100; }

 private:
  std::string icon_;
  int cd_ = 0;
};

/// The same below the health of a boss.
class BattleBossBuff : public BattleBuffIcon {
 protected:
  bool showsRounds(int rounds) const override { return rounds < 100; }
};

/// The buffs of a HUD, in the order in which they were first shown. `Icon` is one of the classes above.
template <class Icon>
class BuffRow {
 public:
  /// False when the buff has its icon already.
  bool Add(GameView& hud, const Ref<Object>& layout, const Ref<Node>& parent, const AvatarBuff& buff) {
    if (find(buff.buffId)) return false;
    auto icon = create(hud, layout, parent);
    icon->icon(buff.config()->icon);
    icon->id = buff.buffId;
    icon->cd(buff.lifeTime);
    return true;
  }
  void Update(const AvatarBuff& buff) {
    if (auto icon = find(buff.buffId)) icon->cd(buff.lifeTime);
  }
  void Remove(GameView& hud, int buffId) {
    if (auto icon = find(buffId)) close(hud, icon);
  }
  /// Brings the row in line with all buffs of the actor.
  void Refresh(GameView& hud, const Ref<Object>& layout, const Ref<Node>& parent,
               const List<Ref<AvatarBuff>>& buffs) {
    auto shown = icons_;
    for (const Ref<Icon>& icon : shown) {
      bool isOver = !buffs.any([&](const Ref<AvatarBuff>& buff) { return buff->buffId == icon->id; });
      if (isOver) close(hud, icon);
    }
    for (const Ref<AvatarBuff>& buff : buffs) {
      auto row = buff->config();
      if (!row || trimmed(row->icon).empty()) continue;
      if (!Add(hud, layout, parent, *buff)) Update(*buff);
    }
  }

  // Icons without a buff, by a key
  void AddKey(GameView& hud, const Ref<Object>& layout, const Ref<Node>& parent, int key) {
    if (!findKey(key)) create(hud, layout, parent)->IconId = key;
  }
  void RemoveKey(GameView& hud, int key) {
    if (auto icon = findKey(key)) close(hud, icon);
  }

  const List<Ref<Icon>>& icons() const { return icons_; }

 private:
  Ref<Icon> find(int buffId) const {
    return icons_.find([&](const Ref<Icon>& icon) { return icon->id == buffId && icon->IconId == 0; });
  }
  Ref<Icon> findKey(int key) const {
    return icons_.find([&](const Ref<Icon>& icon) { return icon->IconId == key; });
  }
  Ref<Icon> create(GameView& hud, const Ref<Object>& layout, const Ref<Node>& parent) {
    return icons_.add(hud.InstantiateViewComponent<Icon>(layout, parent));
  }
  void close(GameView& hud, Ref<Icon> icon) {
    icons_.remove(icon);
    hud.viewManager()->CloseView(icon);
  }

  List<Ref<Icon>> icons_;
};

}  // namespace UI::Battle

namespace Kiv::Battle3 {

/// A buff with its name and what it does.
class BattleBuffRenderer : public UI::View::UIBuffItemRenderer {
 public:
  void RefreshView() override;
};

}  // namespace Kiv::Battle3
