#pragma once
#include "config/Skills.h"
#include "core/FuncPanelType.h"
#include "net/records/Heroes.h"
#include "ui/cells/HeroFace.h"
#include "ui/widgets/UIImageClip.h"

// What several hero screens draw in the same way.

namespace Kiv::UI {

/// The attributes that hero screens list, in their order.
inline constexpr AttributeName heroAttributes[] = {
    AttributeName::Hp,       AttributeName::Atk,      AttributeName::Armor,
    AttributeName::Accuracy, AttributeName::Speed,    AttributeName::Evasion,
    AttributeName::Crit,     AttributeName::CritMult, AttributeName::DamageReduce};

/// A card of an NPC hero; 0 hides who he is.
void ShowNpcCard(const Ref<Image>& image, int npcId);
/// Ratings: as many lights as the value says.
void ShowRating(const List<Ref<UIImageClip>>& lights, int value);

/// The two forms in which a skill can be drawn.
struct SkillFrame {
  Ref<Node> normal;
  Ref<Image> icon;
  Ref<UIImageClip> frame;
  Ref<Node> square;
  Ref<Image> squareIcon;
  Ref<UIImageClip> squareFrame;

  /// Of any binding that names them as skill cells do.
  template <class View>
  static SkillFrame Of(const View& view) {
    return {view.normalSkill, view.Icon, view.bg, view.passiveSkill, view.passiveIcon, view.passiveBg};
  }
  /// In the form that the skill wants.
  void Show(const ConfigNewSkillData& skill) const;
};

}  // namespace Kiv::UI
