#include "features/heroes/HeroExpPanel.h"
#include "features/heroes/HeroListPanel.h"
#include "features/heroes/HeroPanel.h"
#include "features/heroes/shared/HeroListItem.h"
#include "features/heroes/shared/HeroSkillShowPanel.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "tests/support/client/ClientTest.h"
#include "ui/dialogs/SettingRenamePopUp.h"

namespace Kiv::UI {
namespace {

/// From the home screen through what a player can do to a hero, with the server's answers.
struct HeroesInClientTest : ClientTest {
  template <class View>
  List<Ref<View>> all() {
    return mvc()
        ->FindAll([](IMVCComponent& each) { return dynamic_cast<View*>(&each) != nullptr; })
        .map([](const auto& each) { return each.template to<View>(); });
  }
};

TEST_F(HeroesInClientTest, AHeroIsNamedTaughtAndChoosesHisSkills) {
  launch();
  ASSERT_TRUE(playToHome());
  NotifyHelper::Send(GameNotifyIds::SHOW_HEROLIST);
  auto list = waitFor<HeroListPanel>();
  ASSERT_TRUE(list);
  tap(all<HeroListItem>()[1]->itemPress);
  auto panel = waitFor<HeroPanel>();
  ASSERT_TRUE(panel);
  ASSERT_EQ(panel->ShowHero()->name, "Mirin");
  auto model = all<HeroModelPanel>()[0];

  clicks(*model->BtnChangeName).clicked({});
  auto name = waitFor<SettingRenamePopUp>();
  ASSERT_TRUE(name);
  EXPECT_EQ(name->InputName->value(), "Mirin");
  name->InputName->setText("Runa");
  tap(name->BtnOk);
  EXPECT_TRUE(until([&] { return model->LabelHeroName->text() == "Runa"; }));

  tap(model->BtnAddExp);
  auto lessons = waitFor<HeroExpPanel>();
  ASSERT_TRUE(lessons);
  auto lesson = all<CommonSimpleBox>()[0];
  tap(lesson);
  tap(lesson);
  tap(lessons->BtnConfirm);
  EXPECT_TRUE(until([&] { return panel->ShowHero()->level == 2; }));
  EXPECT_TRUE(until([&] { return !lessons->BtnConfirm->node().active(); })) << "nothing is chosen any more";
  EXPECT_EQ(model->LabelHeroLevel->text(), "Lv. 2");
  tap(lessons->BtnClose);

  panel->OpenSkillPanel();
  auto skills = waitFor<HeroSkillShowPanel>();
  ASSERT_TRUE(skills);
  auto carried = all<ArmoryEquipSkillItem>();
  ASSERT_EQ(carried[1]->SkillData()->id, 2011);
  carried[1]->OnDragEnd(
      *carried[1], Canvas::toScreen(carried[3]->node().position(), Rect::of(carried[3]->node())));
  EXPECT_TRUE(until([&] { return carried[3]->SkillData() && !carried[1]->SkillData(); }));
  EXPECT_EQ(carried[3]->SkillData()->id, 2011);

  tap(all<HeroSkillItem>()[0]->Icon);
  auto info = all<HeroSkillInfoPanel>()[0];
  tap(info->ApplyButton);
  EXPECT_TRUE(until([&] { return !info->ApplyButton->node().active(); })) << "it is bought";
  EXPECT_EQ(
      panel->mvc->Find<HeroModel>()
          ->FindHeroUnlockSkill(skills->mvc->Find<HeroModel>()->FindHeroByIndex(1), 2011)
          ->enhanceLevelList,
      List<int>{1});
}

}  // namespace
}  // namespace Kiv::UI
