#pragma once
#include "config/Battles.h"
#include "framework/mvc/MVCComponents.h"
#include "ui/cells/CommonItemBox.h"
#include "ui/cells/MonsterHeadItem.h"

namespace Kiv::UI {

/// Tells beside the finger what an icon stands for. A tap closes it.
class CommTips : public Shows<Ref<ShowTipsData>, UI::View::UICommTips> {
 public:
  static constexpr float DISTANCE = 60;

  Action<> OnClose;  ///< the player has tapped

  void OnInitialize() override;
  void RefreshView() override;
  void OnUpdate() override;
  /// Names a record or a row of anything that has a face, or the reward of an id.
  void UpdateView(const Value& thing);
  void UpdateView(const Ref<ConfigMonsterShape>& monster);

  void SetPosition(Vec2 screenPoint);
  Vec2 RecaculatePosition(const Rect& canvas, Vec2 finger) const;

  // For scripts
  /// The whole view above the finger.
  Vec2 RecaculatePosition2(Vec2 finger) const;

 private:
  void _OnClose() { OnClose(); }

  Child<Node> monsterPlace_{this, "Box/ItemBox/MonsterHeadItem"};
  Ref<Kiv::UI::CommonItemBox> item_;
  Ref<MonsterHeadItem> monsterHeadItem;
};

/// What a ToolTips shows, and where.
struct ToolTipsContent : Object {
  std::string text;
  Ref<Node> target;
  Vec3 offset;
};

/// A text beside a thing. Scripts open it.
class ToolTips : public Shows<Ref<ToolTipsContent>, UI::View::UIToolTips> {
 public:
  static constexpr float MARGIN = 40;
  void RefreshView() override;
};

}  // namespace Kiv::UI

namespace Kiv::Controllers {

/// Opens tips for those who ask by a message.
class TipsController : public MVCController {
 public:
  void ShowCommonTips(NotifyArg& arg);
  void HideCommonTips();

 protected:
  void OnRegister() override;
};

}  // namespace Kiv::Controllers
