// What a player can do to his heroes, from the home base on and with the server's answers.
#include "assets/HeroConstructer.h"
#include "config/GameConfigMgr.h"
#include "core/GameConstants.h"
#include "demo/server/features/heroes.h"
#include "demo/server/features/rewards.h"
#include "engine/anim.h"
#include "features/creation/shared/CreateHeroShow.h"
#include "features/equipment/EquipmentModel.h"
#include "features/equipment/EquipPanel.h"
#include "features/heroes/HeroExpPanel.h"
#include "features/heroes/HeroListPanel.h"
#include "features/heroes/HeroPanel.h"
#include "features/heroes/jobs/HeroJobChoicePanel.h"
#include "features/heroes/jobs/HeroJobChoiceSubTypePanel.h"
#include "features/heroes/npc/NPCModelDetailPanel.h"
#include "features/heroes/npc/NPCObtainSuccessPanel.h"
#include "features/heroes/npc/NPCPanel.h"
#include "features/heroes/shared/HeroEquipSlot.h"
#include "features/heroes/shared/HeroListItem.h"
#include "features/heroes/shared/HeroSkillShowPanel.h"
#include "features/inventory/ShowLackPopup.h"
#include "features/missions/MissionPopUp.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "net/ProtocolIds.h"
#include "tests/support/client/DrawnClientTest.h"
#include "tests/support/client/Reach.h"
#include "ui/dialogs/SettingRenamePopUp.h"

namespace Kiv::UI {
namespace {

template <class Base>
struct WithHeroes : Base {
  template <class View>
  List<Ref<View>> all() {
    return this->mvc()
        ->FindAll([](IMVCComponent& each) { return dynamic_cast<View*>(&each) != nullptr; })
        .map([](const auto& each) { return each.template to<View>(); });
  }
  template <class View>
  Ref<View> enter(BUILD_CATEGORY building, HomePopMenuId entry) {
    this->playAsVeteran();
    this->tapBuilding(building);
    this->choose(entry);
    return this->template waitFor<View>();
  }
  Ref<DAOHero> hero(int index) { return this->mvc()->template Find<HeroModel>()->FindHeroByIndex(index); }
  /// The one that opens now, whether or not there is another.
  Ref<HeroPanel> jumpTo(int position, int tab = -1) {
    auto target = make<ConfigJumpPoint>();
    target->level2 = position;
    target->level3 = tab;
    int open = all<HeroPanel>().size();
    NotifyHelper::Send(GameNotifyIds::SHOW_ARMORY, target);
    this->until([&] { return all<HeroPanel>().size() > open; });
    this->wait();
    return all<HeroPanel>().last();
  }
};

struct HeroScreensInClientTest : WithHeroes<BothScreensTest> {};
ON_BOTH_SCREENS(HeroScreensInClientTest);

TEST_P(HeroScreensInClientTest, AHeroIsNamedAndGainsExperience) {
  ASSERT_TRUE(enter<HeroListPanel>(BUILD_CATEGORY::CASTLE, HomePopMenuId::MENUID_Hero));
  picture("heroes list");
  tap(all<HeroListItem>()[1]->itemPress);
  auto panel = waitFor<HeroPanel>();
  ASSERT_EQ(panel->ShowHero()->name, "Mirin");
  auto model = all<HeroModelPanel>()[0];
  picture("heroes panel");
  tap(all<HeroSimpleInfoView>()[0]->ButtonInfo);
  ASSERT_TRUE(waitFor<HeroDetailInfoView>());
  picture("heroes details");
  tap(panel->BoxCon);
  EXPECT_TRUE(closes<HeroDetailInfoView>());

  tap(model->BtnChangeName);
  ASSERT_TRUE(waitFor<SettingRenamePopUp>());
  app->type("Runa");
  input().feed({.kind = InputEvent::Kind::Key, .key = Key::Enter});
  EXPECT_TRUE(until([&] { return model->LabelHeroName->text() == "Runa"; })) << "without a tap";

  int level = hero(1)->level, exp = hero(1)->exp;
  tap(model->BtnAddExp);
  auto picks = waitFor<HeroExpPanel>();
  auto item = all<CommonSimpleBox>()[0];
  tap(item);
  picture("heroes experience");
  refuse(ProtocolIds::ITEM_USE_EXP);
  tap(picks->BtnConfirm);
  EXPECT_TRUE(sees("That is not possible."));
  wait(2.5);
  mend();
  tap(picks->BtnConfirm);
  model->ShowNext();  // the items stay hers
  EXPECT_TRUE(until([&] { return !picks->BtnConfirm->node().active(); })) << "nothing is picked any more";
  EXPECT_NE(std::pair(hero(1)->level, hero(1)->exp), std::pair(level, exp));
  EXPECT_EQ(picks->Hero()->name, "Runa");
}

TEST_P(HeroScreensInClientTest, SparksFlyOnlyForAHeroInSight) {
  playAsVeteran();
  jumpTo(0);
  auto model = all<HeroModelPanel>()[0];
  auto sparks = [&] { return bool(model->AvatarShowcase->node().child("Effect Play Box")); };
  auto sparkle = [&] {
    NotifyHelper::Send(GameNotifyIds::S2C_HERO_UPDATE, hero(0));
    return until(sparks, 0.5) && until([&] { return !sparks(); });
  };
  EXPECT_TRUE(sparkle());
  tap(model->BtnAddExp);
  auto dialog = waitFor<HeroExpPanel>();
  EXPECT_FALSE(sparkle()) << "below a dialog";
  tap(dialog->BtnClose);
  EXPECT_TRUE(closes<HeroExpPanel>());

  tap(all<HeroEquipSlot>()[0]);
  tap(waitFor<HeroEquipInfoPanel>()->StrengthenButton);
  tap(waitFor<EquipEnhancePanel>()->BtnEnhance);
  EXPECT_TRUE(until(sparks)) << "beside the smithy";
  picture("heroes sparks beside the smithy", 0.3);
}

TEST_P(HeroScreensInClientTest, EquipmentIsTakenOffAndPutOn) {
  playAsVeteran();
  auto panel = jumpTo(0);
  std::string weapon = hero(0)->equipmentIds[0];
  Vec2 slot = reach(all<HeroEquipSlot>()[0]->node());
  tap(slot);
  tap(slot);  // beside the card that has come
  auto card = waitFor<HeroEquipInfoPanel>();
  ASSERT_TRUE(card->node().activeInTree());
  EXPECT_EQ(view<HeroEquipPanel>()->SelectTabIndex, 1) << "weapons";
  picture("heroes card");
  tap(card->ImgLock);
  EXPECT_TRUE(sees("This piece is safe now."));
  wait(2.5);

  leaveUnanswered(ProtocolIds::HERO_EQUIP);
  tap(card->RemoveButton);
  EXPECT_TRUE(sees("Try again", 60));
  mend();
  tapText("Try again");
  ASSERT_TRUE(until([&] { return hero(0)->equipmentIds[0].empty(); }));
  picture("heroes taken off", 0.5);

  auto list = view<HeroEquipPanel>();
  tap(all<HeroEquipSlot>()[0]);
  EXPECT_EQ(list->SelectTabIndex, 1) << "weapons";
  list->SelectItemAndScroll(weapon);
  tap(card->EuipButton);
  EXPECT_TRUE(until([&] { return hero(0)->equipmentIds[0] == weapon; }));

  tap(panel->ToggleFashion);
  EXPECT_EQ(panel->TabIndex(), HeroPanel::TabType::Fashion);
  EXPECT_EQ(list->SelectTabIndex, 0) << "a tab opens on all slots";
  picture("heroes fashion", 1.5);

  constexpr int coat = 7023;
  demo::Call gift(world, &onServer(), {});
  demo::give(gift, RewardCategory::EQUIPMENT, coat, 1);
  mvc()->Find<EquipmentModel>()->Sync(
      {ChunkType::CHUNK_TYPE_EQUIP, ChunkOp::CHUNK_OPERATION_ADD, onServer().list("equipments").back()});
  list->Refresh();
  tap(list->ItemScroller->GetItemByIndex(0));
  picture("heroes outfit's card");
  std::string worn = hero(0)->equipmentIds[2];
  tap(view<HeroEquipInfoPanel>()->EuipButton);
  EXPECT_TRUE(until([&] { return !hero(0)->clothesIds[2].empty(); }));
  EXPECT_EQ(hero(0)->equipmentIds[2], worn) << "the armour stays below";
  picture("heroes outfit", 1.5);
}

TEST_P(HeroScreensInClientTest, SkillsAreDraggedAndTrained) {
  auto panel = enter<HeroSkillShowPanel>(BUILD_CATEGORY::CASTLE, HomePopMenuId::MENUID_SWITCH_TREE);
  ASSERT_TRUE(panel);
  tap(all<HeroIconItem>()[1]->BgCircle);
  picture("heroes skills");
  tapText("Berserker");
  EXPECT_TRUE(sees("Trades armour for fury."));
  wait(2.5);
  auto slots = all<ArmoryEquipSkillItem>();
  auto blow = all<HeroSkillItem>()[0];
  auto isAt = [&](int position) {
    auto skill = HeroSkillShowPanel::GetSkillByPos(hero(1)->skills, position);
    return skill && skill->id == 2011 && slots[position - 1]->SkillData();
  };
  constexpr int warCry = 2012;
  for (const char* list : {"unlockSkills", "skills"}) {
    auto& skills = onServer().list("heros")[1].at(list).as_array();
    boost::json::object third = skills[1].as_object();
    third["id"] = warCry;
    third["equipPos"] = 3;
    skills.push_back(third);
  }
  drag(reach(slots[1]->node()), reach(slots[3]->node()));
  EXPECT_TRUE(until([&] { return isAt(4) && !slots[1]->SkillData(); }));
  EXPECT_EQ(slots[2]->SkillData()->id, warCry);
  for (int position : {3, 4}) {
    drag(reach(slots[2]->node()), reach(slots[3]->node()));
    EXPECT_TRUE(until([&] { return isAt(position); }));
    EXPECT_EQ(slots[6 - position]->SkillData()->id, warCry) << "they change places";
  }
  drag(reach(slots[3]->node()), reach(blow->node()));
  EXPECT_TRUE(until([&] { return !blow->IsEquiped; })) << "dropped beside the slots";
  drag(reach(blow->node()), reach(slots[2]->node()));
  EXPECT_TRUE(until([&] { return isAt(3); }));

  tap(blow);
  auto info = all<HeroSkillInfoPanel>()[0];
  tap(slots[1]);
  tap(info->EquipButton);
  EXPECT_TRUE(until([&] { return isAt(2); })) << "the slot that was tapped";
  picture("heroes skill");
  auto& account = *mvc()->Find<AccountModel>()->GameAccount;
  onServer().data["coin"] = account.coin = 0;
  NotifyHelper::Send(GameNotifyIds::S2C_SYNC_BASIC);
  tap(info->ApplyButton);
  auto lack = waitFor<ShowLackPopup>();
  picture("heroes skill, no coins");
  tap(lack->BtnBuy);
  tapText("OK");
  EXPECT_THAT(info->goldText->text(), testing::HasSubstr("1000/300")) << "as much as he has now";
  EXPECT_TRUE(closes<CommRewardShowcase>());
  tap(info->ApplyButton);
  EXPECT_TRUE(sees("The training has paid off."));
  EXPECT_EQ(mvc()->Find<HeroModel>()->FindHeroUnlockSkill(hero(1), 2011)->enhanceLevelList, List<int>{1});
  picture("heroes trained", 2.5);
  tap(all<HeroIconItem>()[0]->BgCircle);
  EXPECT_TRUE(until([&] { return !info; })) << "it told of another hero's skill";
}

TEST_P(HeroScreensInClientTest, TheFaceOfTheSelectedHeroIsInSight) {
  playAsVeteran();
  auto& heroes = mvc()->Find<AccountModel>()->GameAccount->heros;
  while (heroes.size() < 8) {
    heroes.add(copyOf(heroes.first()));
    heroes.last()->id = std::to_string(heroes.size());
  }
  tapBuilding(BUILD_CATEGORY::CASTLE);
  choose(HomePopMenuId::MENUID_SWITCH_TREE);
  auto panel = waitFor<HeroSkillShowPanel>();
  for (int hero : {7, 0}) {
    panel->SelectHeroCall(hero);
    wait();
    EXPECT_TRUE(placeToTouch(all<HeroIconItem>()[hero]->BgCircle->node())) << hero;
  }
}

TEST_P(HeroScreensInClientTest, TheRowOfHeroesRestsAtWholeCellsAndShowsEveryPlace) {
  auto row = enter<CreateHeroShow>(BUILD_CATEGORY::CASTLE, HomePopMenuId::MENUID_CREATE_HERO);
  ASSERT_TRUE(row);
  wait(1);
  float width = Rect::of(row->items.first()->node()).width();
  auto passed = [&] { return -Rect::of(*row->Content).anchoredPosition().x / width; };
  Vec2 hero = reach(row->items[1]->SelectBtn->node());
  drag(hero, hero - Vec2(hero.x / 2, 0));
  wait(1);
  EXPECT_GE(passed(), 0.99f) << "the swipe began on a button";
  EXPECT_NEAR(passed(), std::round(passed()), 0.01f);
  picture("heroes, the row");

  float rest = passed();
  for (float notches : {1.f, -1.f, 0.2f, -0.2f}) {
    input().feed({.kind = InputEvent::Kind::Wheel, .position = hero, .wheel = {0, notches}});
    wait(0.5);
    EXPECT_NEAR(passed(), notches > 0 ? rest - 1 : rest, 0.01f) << notches;
  }

  for (int taps = 0; taps < row->items.size() && row->BtnNext->running(); ++taps) {
    float before = passed();
    tap(row->BtnNext);
    wait(0.5);
    EXPECT_NEAR(passed(), before + 1, 0.01f);
  }
  EXPECT_TRUE(placeToTouch(row->items.last()->node())) << "the last place";
}

TEST_P(HeroScreensInClientTest, AHeroTakesAnotherWeapon) {
  auto choice = enter<HeroJobChoicePanel>(BUILD_CATEGORY::CASTLE, HomePopMenuId::MENUID_SWITCH_JOB);
  ASSERT_TRUE(choice);
  tap(choice->rightBtn);  // from lance to wand
  picture("heroes weapons", 3);
  tap(choice->applyBtn);
  auto jobs = waitFor<HeroJobChoiceSubTypePanel>();
  EXPECT_TRUE(sees("another first weapon"));
  EXPECT_FALSE(jobs->ComfirmBtn->node().active());
  picture("heroes jobs closed");
  tap(jobs->closeBtn);

  tap(choice->leftBtn);
  tap(choice->leftBtn);
  tap(choice->applyBtn);
  jobs = waitFor<HeroJobChoiceSubTypePanel>();
  picture("heroes jobs");
  tap(jobs->ComfirmBtn);
  EXPECT_TRUE(closes<HeroJobChoiceSubTypePanel>());
  EXPECT_EQ(hero(0)->job, HeroJob::WARRIOR);
  EXPECT_EQ(choice->JobDesc->text(), "Sword");
}

TEST_P(HeroScreensInClientTest, ACompanionIsClaimed) {
  playAsVeteran();
  for (int heart : {21, 24, 31})
    onServer()
        .list("missions")
        .push_back({{"id", heart}, {"configId", heart}, {"type", 1}, {"claimed", true}});
  quit();
  auto tavern = enter<NPCPanel>(BUILD_CATEGORY::FRIEND, HomePopMenuId::MENUID_NPC);
  ASSERT_TRUE(tavern);
  picture("heroes companions");
  auto cardOf = [&](int npc) {
    return tavern->ItemScroller->GetItems()
        .map([](const auto& cell) { return cell.template as<NPCUnlockItem>(); })
        .find([&](const Ref<NPCUnlockItem>& card) { return card->Info()->NPCId == npc; });
  };
  tap(cardOf(2)->npcClickImg);
  auto detail = waitFor<NPCModelDetailPanel>();
  tap(detail->BtnReceive);
  auto welcome = waitFor<NPCObtainSuccessPanel>();
  picture("heroes welcome");
  EXPECT_FALSE(detail->BtnReceive->node().active()) << "he has joined";
  tap(welcome->BtnCheck);
  detail = waitFor<NPCModelDetailPanel>();
  EXPECT_FALSE(detail->BtnReceive->node().active());
  picture("heroes companion detail");
  tap(detail->weaponParent);
  EXPECT_TRUE(waitFor<CommonEquipInfo>());
  picture("heroes companion weapon");
  tap(Vec2(5, 5));
  EXPECT_TRUE(closes<CommonEquipInfo>());
  tap(detail->closeBtn);
  EXPECT_EQ(tavern->sortNPCInfo.last()->NPCId, 2) << "who has joined stands last";

  EXPECT_EQ(cardOf(1)->conditionText->text(), "0/3");
  tap(cardOf(1)->conditionBg);
  EXPECT_TRUE(waitFor<MissionPopUp>());
}

struct HeroPanelTest : WithHeroes<ClientTest> {};

TEST_F(HeroPanelTest, ACompleteSetGlowsAsLongAsItIsWorn) {
  playAsVeteran();
  const auto& worn = onServer().list("heros").at(1).at("equipmentIds").as_array();
  for (int place = 1; place < 5; ++place)
    (*onServer().find("equipments", worn.at(size_t(place)).as_string()))["configId"] = 1021 + place;
  quit();
  launch();
  ASSERT_TRUE(playToHome());
  auto glowing = [this] {
    wait(3);
    return all<HeroEquipSlot>().count([](auto& slot) {
      auto glow = slot->root()->template componentBelow<EffectLoader>(false);
      return glow && glow->status() == EffectLoader::LoadingStatus::Playing;
    });
  };
  jumpTo(1);
  EXPECT_EQ(glowing(), 4);
  tapText("Equipment");
  wait();
  tap(*all<HeroEquipSlot>()[2]);
  tapText("Unequip");
  EXPECT_EQ(glowing(), 0);
}

TEST_F(HeroPanelTest, ACompanionsNameIsTranslatedWhereverItStands) {
  playAsVeteran();
  demo::Call gift(world, &onServer(), {});
  demo::giveNpc(gift, 1);
  preferences().set(GameConstants::PLAYER_PREF_LANGUAGE, int(SystemLanguage::ChineseSimplified));
  auto heroes = enter<HeroListPanel>(BUILD_CATEGORY::CASTLE, HomePopMenuId::MENUID_Hero);
  ASSERT_TRUE(heroes);
  EXPECT_TRUE(sees("兰斯"));
  tap(heroes->closeBtn);
  NotifyHelper::Send(GameNotifyIds::SHOW_NPCPANEL);
  ASSERT_TRUE(waitFor<NPCPanel>());
  EXPECT_TRUE(sees("兰斯"));
}

TEST_F(HeroPanelTest, AJumpLeadsToSkillsAndJobs) {
  playAsVeteran();
  constexpr int learnSkills = 1026;
  NotifyHelper::Send(GameNotifyIds::JUMP_2_UI, learnSkills);
  auto skills = waitFor<HeroSkillShowPanel>();
  ASSERT_TRUE(skills);
  tap(skills->closeBtn);
  NotifyHelper::Send(GameNotifyIds::SHOW_HEROJOBCHOICE, make<ConfigJumpPoint>());
  EXPECT_TRUE(waitFor<HeroJobChoicePanel>());
}

TEST_F(HeroPanelTest, WishesGoToTheHeroOfTheUpperPanel) {
  playAsVeteran();
  jumpTo(0);
  auto upper = jumpTo(1);
  std::string helmet = hero(1)->equipmentIds[1];
  hero(1)->equipments[1] = nullptr;  // as if the piece had not been known when she arrived
  upper->OnEquipUnsetup(hero(1)->equipmentIds[0], EquipSlotEnum::WEAPON);
  EXPECT_TRUE(until([&] { return hero(1)->equipmentIds[0].empty(); }));
  EXPECT_EQ(hero(1)->equipmentIds[1], helmet);
  EXPECT_NE(hero(0)->equipmentIds[0], "");

  tap(upper->ButtonBack);
  wait();
  all<HeroPanel>()[0]->OnEquipUnsetup(hero(0)->equipmentIds[0], EquipSlotEnum::WEAPON);
  EXPECT_TRUE(until([&] { return hero(0)->equipmentIds[0].empty(); }));
}

TEST_F(HeroPanelTest, GuidesHearOfItWhenModelAndTabStand) {
  playAsVeteran();
  auto listener = make<Object>();
  bool stood = false;
  auto hear = [&](NotifyArg& arg) {
    if (arg.As<FuncPanelType>() != FuncPanelType::HERO_PANEL) return;
    auto model = all<HeroModelPanel>()[0]->currShowConstructor();
    stood = model && model->Skeleton && view<HeroAttributePanel>();
  };
  NotifyCenter::Instance()->Receive(GameNotifyIds::PANEL_LOADING_COMPLETE, {listener, hear});
  jumpTo(0);
  EXPECT_TRUE(until([&] { return stood; }));
}

TEST_F(HeroPanelTest, TheModelRejoicesOnceOverAnImprovedPiece) {
  playAsVeteran();
  jumpTo(0);
  auto model = all<HeroModelPanel>()[0];
  auto playing = [&] { return model->currShowConstructor()->animators[0]->state(); };
  std::string standby = playing();
  HeroModelPanel::currShowAnimation = "dressroom_leisure";
  NotifyHelper::Send(GameNotifyIds::S2C_EQUIP_UPDATE_ENHANCE, hero(0)->equipments[0]);
  wait(0.4);
  EXPECT_NE(playing(), standby) << "though the message builds it twice";
  model->RefreshModel();
  wait(0.1);
  EXPECT_EQ(playing(), standby);
}

}  // namespace
}  // namespace Kiv::UI
