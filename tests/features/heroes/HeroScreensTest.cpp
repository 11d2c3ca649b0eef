// The hero screens of a new player of the demo world, at work and in pictures (build/pictures).
#include "config/GameConfigMgr.h"
#include "core/GameCondition.h"
#include "demo/server/features/heroes.h"
#include "engine/data.h"
#include "engine/render.h"
#include "features/heroes/for_scripts/CommonPawnShowcase.h"
#include "features/heroes/HeroController.h"
#include "features/heroes/HeroExpPanel.h"
#include "features/heroes/HeroListPanel.h"
#include "features/heroes/jobs/HeroJobChoicePanel.h"
#include "features/heroes/jobs/HeroJobChoiceSubTypePanel.h"
#include "features/heroes/npc/NPCController.h"
#include "features/heroes/npc/NPCPanel.h"
#include "features/heroes/shared/HeroListItem.h"
#include "features/heroes/shared/HeroPickers.h"
#include "features/heroes/shared/HeroSkillShowPanel.h"
#include "features/unlocks/LockedFunctionsModel.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "tests/support/ui/DrawnUiTest.h"

namespace Kiv::UI {
namespace {

namespace Ids = GameNotifyIds;

// Runs the screens without a connection: the account is made by a demo world inside the process
// and read into the client's models. Tests then send the notices that open the panels, tap or call
// them, and look at labels, buttons and reported wishes. Changes made directly to the records are
// not announced, so an open panel has to be refreshed by hand.
struct HeroScreensTest : DrawnUiTest {
  HeroScreensTest() {
    setLayerNames({{"UI", 5}, {"Model", 12}});
    // The mask admits layers 0 and 5. Layer 12, named "Model" above, is left out of what this
    // camera draws.
    canvas->camera->cullingMask = 1u << 0 | 1u << 5;
    openTables();
    mvc().Register<AccountModel>().Register<GameCondition>().Register<HeroModel>().Register<NPCModel>();
    mvc().Register<LockedFunctionsModel>();
    clock.frames(2);
    mvc().Find<AccountModel>()->GameAccount = read<Ref<DAOGameAccount>>(newPlayer());
    heroes = mvc().Find<HeroModel>();
    // The models existed before the account was set, so they are reset to it before the
    // controllers that open the panels are added.
    heroes->LoginReset(nullptr);
    mvc().Find<NPCModel>()->LoginReset(nullptr);
    add<HeroController>();
    add<NPCController>();
  }

  /// What the demo server sends at the first login, and a companion.
  static std::string newPlayer() {
    demo::World world;
    demo::Account& account = world.accountBy("facebookId", "heroes");
    demo::Call call(world, &account, {});
    demo::giveNpc(call, 1);
    // The account belongs to the local world, so it is turned into text before that world is
    // destroyed.
    return boost::json::serialize(account.data);
  }
  template <class View>
  Ref<View> show(NotifyId id, const Value& data = {}) {
    NotifyHelper::Send(id, data);
    // The first wait ends when the view is open, the second lets it come to rest. Callers check
    // the result before they rely on it.
    settle([&] { return bool(open<View>()); });
    settle();
    return open<View>();
  }
  void take(const std::string& name) { picture("heroes " + name); }

  /// Opens the skills of the sword hero; what is wished there is written into `changes`.
  Ref<HeroSkillShowPanel> showSkills() {
    auto panel = show<HeroSkillShowPanel>(Ids::SHOW_HEROSKILL, heroes->FindHeroByIndex(1));
    // An entry reads as action, skill, position, job and team, with 1 for putting on and 2 for
    // taking off, as in "1 2011 at 4 of 1 in 3; ".
    panel->OnChangeHeroSkill = {
        owner, [this](const std::string&, int skill, int position, int type, HeroJob job, DeployType team) {
          changes += format("{0} {1} at {2} of {3} in {4}; ", type, skill, position, int(job), int(team));
        }};
    return panel;
  }
  Ref<HeroSkillInfoPanel> lookAt(const std::string& treeNode) {
    // The skill tree must already be on screen, so showSkills comes first.
    tap(middle(*mvc().Find<HeroSkillTreePanel>()->node().child(treeNode)));
    settle();
    return mvc().Find<HeroSkillInfoPanel>();
  }

  std::string changes;
  Ref<HeroModel> heroes;
};

TEST_F(HeroScreensTest, TheListLeadsToEveryHero) {
  auto list = show<HeroListPanel>(Ids::SHOW_HEROLIST);
  ASSERT_TRUE(list);
  EXPECT_EQ(list->ItemScroller->DataCount(), 15) << "empty places fill three lines";
  list->OnTabChange(nullptr, int(HeroListPanel::HeroListTabType::NPC));
  // The companion tab reuses the same scroller. There is one companion, so index 0 holds a record
  // and index 1 an empty place.
  EXPECT_TRUE(list->ItemScroller->FindData(0).is<Ref<DAONPC>>());
  EXPECT_TRUE(list->ItemScroller->FindData(1).none());

  auto card = list->ItemScroller->GetItemByIndex(0).to<HeroListItem>();
  card->OnHeroItenClick();
  settle([&] { return bool(open<HeroPanel>()); });
  settle();
  auto panel = open<HeroPanel>();
  ASSERT_TRUE(panel);
  EXPECT_EQ(panel->ShowHero()->name, "Lance");
  take("companion");
}

TEST_F(HeroScreensTest, ThePanelShowsOneHeroAfterTheOther) {
  auto panel = show<HeroPanel>(Ids::SHOW_ARMORY);
  ASSERT_TRUE(panel);
  EXPECT_EQ(panel->ShowHero()->name, "Aldo");
  auto model = mvc().Find<HeroModelPanel>();
  model->ShowNext();
  EXPECT_EQ(panel->ShowHero()->name, "Mirin");
  // The first step goes back from Mirin to Aldo, the second has nowhere to go and leaves him
  // shown.
  model->ShowPrev();
  model->ShowPrev();
  EXPECT_EQ(panel->ShowHero()->name, "Aldo") << "there is nobody before the first";
  // Asking twice must not close the view again; only the tap beside it does.
  panel->OnDetailShow();
  panel->OnDetailShow();
  settle();
  EXPECT_TRUE(open<HeroDetailInfoView>());
  tap(middle(*panel->ModelAnchor));
  settle();
  EXPECT_FALSE(open<HeroDetailInfoView>()) << "a tap beside it closes it";
  panel->OnCloseClick();
  settle();
  EXPECT_FALSE(open<HeroPanel>() || open<HeroAttributePanel>());
}

TEST_F(HeroScreensTest, AHeroWhoJoinsMeanwhileShiftsNobody) {
  auto companion = make<ConfigJumpPoint>();
  // Companions follow the heroes in one row, so the number of heroes is the index of the first
  // companion. When another hero joins, that index belongs to someone else, and the panel has to
  // keep to the person and not to the number.
  companion->level2 = heroes->FindAllHero().size();
  auto panel = show<HeroPanel>(Ids::SHOW_ARMORY, companion);
  auto newcomer = heroes->FindHeroByIndex(0)->Copy();
  newcomer->id = "newcomer";
  heroes->UpdateGameAccount(newcomer, ChunkOp::CHUNK_OPERATION_ADD);
  auto model = mvc().Find<HeroModelPanel>();
  model->Refresh();
  EXPECT_EQ(model->GetCurrShowHeroData()->name, "Lance");
  EXPECT_EQ(model->LabelHeroName->text(), "Lance");
}

TEST_F(HeroScreensTest, TheSetsOfAHeroAreSeenWhole) {
  auto wear = [this](int slot, int row) {
    auto piece = heroes->FindHeroByIndex(0)->equipments[slot] = make<DAOEquipment>();
    piece->configId = row;
  };
  // This gives rows 1022 and 1023 in slots 1 and 2, two parts of one set. Rows 2024 and 2025 later
  // fill slots 3 and 4 with a second set, and only then is there something for the arrow to lead
  // to.
  for (int slot : {1, 2}) wear(slot, 1021 + slot);
  auto panel = show<HeroPanel>(Ids::SHOW_ARMORY);
  auto sets = mvc().Find<HeroEquipmentSetView>();
  EXPECT_EQ(sets->SetName->text(), "Oak Guard");
  EXPECT_GT(middle(sets->SetName->node()).y, middle(*sets->Equips).y);
  EXPECT_LT(middle(sets->SetName->node()).y, middle(*mvc().Find<HeroAttributePanel>()->SetTitleImage).y);
  EXPECT_FALSE(mvc().Find<HeroAttributePanel>()->RightArrow->node().active()) << "there is no other set";
  take("a set");
  for (int slot : {3, 4}) wear(slot, 2021 + slot);
  panel->Refresh();
  take("two sets");
  EXPECT_TRUE(mvc().Find<HeroAttributePanel>()->RightArrow->node().active());
}

TEST_F(HeroScreensTest, ExperienceItemsShowBeforehandWhatTheyBring) {
  show<HeroPanel>(Ids::SHOW_ARMORY)->OnShowAddExpPanel();
  settle();
  auto picks = open<HeroExpPanel>();
  ASSERT_TRUE(picks);
  auto boxes = mvc().FindAll([](IMVCComponent& view) {
    return dynamic_cast<CommonSimpleBox*>(&view) != nullptr;
  });
  ASSERT_GE(boxes.size(), 3);
  auto item = boxes[0].to<CommonSimpleBox>();
  EXPECT_FALSE(picks->BtnConfirm->node().active());
  // Three items bring 300 points. Levels 2 and 3 cost 100 and 180, so 280 are enough for level 3;
  // with one item taken back, 200 reach only level 2.
  for (int i = 0; i < 3; ++i) picks->AddUseItem(*item);
  EXPECT_EQ(picks->LabelLevel->text(), "Lv. 3") << "300 of 100 and 180";
  EXPECT_TRUE(picks->BtnConfirm->node().active());
  picks->SubUseItem(*item);
  EXPECT_EQ(picks->LabelLevel->text(), "Lv. 2");
  for (int i = 0; i < 9; ++i) picks->AddUseItem(*item);
  EXPECT_EQ(picks->LabelLevel->text(), "Lv. 4") << "the castle allows no more";
  picks->ResetExpItem();
  EXPECT_EQ(picks->LabelLevel->text(), "Lv. 1");

  std::string sent;
  picks->OnUseExpItems = {
      owner, [&sent](const List<int>& ids, const List<int>& counts) { sent = write(ids) + write(counts); }};
  // The reset has cleared the earlier picks, so the count that is sent is 1.
  picks->AddUseItem(*item);
  picks->UseExpItem();
  picks->UseExpItem();
  clock.advance(2);
  EXPECT_EQ(sent, "[11501][1]") << "once";
}

TEST_F(HeroScreensTest, AnEnlargedSkillTakesThePlaceOfTheOther) {
  heroes->FindHeroByIndex(1)->GetWeaponProficiency(1)->occLevel = 2;
  // These edits change the loaded table rows themselves and must come before the panel reads them.
  for (int skill : {2011, 2012}) GameConfigMgr::Instance()->FindNewSkillData(skill)->skill_ui_facade = 3;
  showSkills();
  tap(lookAt("treeNode1_2")->EquipButton);
  // The old skill is taken off position 2 before the new one is put there, so the two never claim
  // the place together.
  EXPECT_EQ(changes, "2 2011 at 2 of 1 in 1; 1 2012 at 2 of 1 in 1; ");
}

TEST_F(HeroScreensTest, ArenaTeamsHaveSetsOfTheirOwnAndBuyNoTalents) {
  auto guard = make<DAOSkill>();
  guard->id = 2011;
  guard->equipPos = 4;
  heroes->FindHeroByIndex(1)->pvpGuardSkills = {guard};
  auto panel = showSkills();
  // The team is a static of the panel, shared by its instances. Setting it redraws nothing, so the
  // hero is selected again to load the guard set.
  HeroSkillShowPanel::deployType = DeployType::PVP_POS_TYPE_GUARD;
  panel->ReSelectCurrHeroCall();
  auto info = lookAt("treeNode1_1");
  tap(info->EquipButton);
  EXPECT_EQ(changes, "1 2011 at 4 of 1 in 3; ") << "it stays at its place";
  // Skill 1001 belongs to the hero's usual set, and the guard set holds only 2011.
  EXPECT_FALSE(panel->CheckSkillEquiped(1001));
  EXPECT_FALSE(info->ApplyButton->node().active());
}

TEST_F(HeroScreensTest, TheTalentBehindTheHighestIsOffered) {
  auto talents = GameConfigMgr::Instance()->FindSkillUpgradeBySkillID(2011);
  talents[0]->skillEnhanceLevel = 5;  // the rows are now 5, 2, 3
  // The highest talent owned is 5, which now stands in the first row. The offer is the row behind
  // it, with level 2: the order of the rows decides, not the next number or the last entry of the
  // hero's list.
  heroes->FindHeroUnlockSkill(heroes->FindHeroByIndex(1), 2011)->enhanceLevelList = {5, 3};
  showSkills();
  lookAt("treeNode1_1");
  auto cells = mvc().FindAll([](IMVCComponent& view) {
    auto cell = dynamic_cast<HeroSkillUpgradeItem*>(&view);
    return cell && cell->Selected->node().active();
  });
  ASSERT_EQ(cells.size(), 1);
  EXPECT_EQ(cells[0].to<HeroSkillUpgradeItem>()->Data().to<Ref<ConfigSkillUpgrade>>(), talents[1]);
}

TEST_F(HeroScreensTest, JobsSayWhatTheyAskFor) {
  auto choice = show<HeroJobChoicePanel>(Ids::SHOW_HEROJOBCHOICE);
  ASSERT_TRUE(choice);
  choice->SelectHeroCall(1);
  clock.advance(1);
  choice->OnApplyChangeJob();
  settle();
  auto jobs = open<HeroJobChoiceSubTypePanel>();
  ASSERT_TRUE(jobs);
  take("own jobs");
  EXPECT_FALSE(jobs->ComfirmBtn->node().active()) << "she is a warrior already";
  tap(middle(*jobs->selectFrame2));
  EXPECT_FALSE(jobs->ComfirmBtn->node().active());
  // The second job opens at level 5. The level is written straight into the record, so the
  // button's state has to be worked out again.
  heroes->FindHeroByIndex(1)->level = 5;
  jobs->SwitchConfirmBtnEnable();
  EXPECT_TRUE(jobs->ComfirmBtn->node().active());
}

TEST_F(HeroScreensTest, CompanionsAreMetOneByOne) {
  auto panel = show<NPCPanel>(Ids::SHOW_NPCPANEL);
  ASSERT_TRUE(panel);
  // Companion 1, who is already with the player, comes after those still to be met.
  EXPECT_EQ(panel->sortNPCInfo.map([](auto& row) { return row->NPCId; }), (List<int>{2, 4, 3, 1}));
  take("locked companions");
}

/// Keeps account of the models that it is asked for.
struct Gallery : CommonPawnShowcase {
  // The children carry the names of the three places and the camera, so the showcase has a stage
  // without loading one.
  Ref<Node> MakeStage() override {
    auto stage = Node::create("Stage");
    for (const char* place : {"Prev", "Center", "Next"}) Node::create(place, stage.get());
    Node::create("Camera", stage.get())->add<Camera>();
    return stage;
  }
  void CreateAvatar(int index, Position place, Action<> done) override {
    asked += format("{0} at {1}; ", index, int(place));
    // Only the latest callback is kept. No model is built; the test calls this to report that one
    // stands, and may do so more than once.
    stands = done;
  }
  std::string asked;
  Action<> stands;
};

TEST_F(HeroScreensTest, AShowcaseIsSeenWhenItsFirstModelsStand) {
  auto layout = catalogue().load<Template>("UI/Common/CommonHeroShowcase");
  settle();
  auto gallery = manager->Instantiate<Gallery>(layout.result(), frame);
  gallery->Initializer();
  gallery->ReShowAndInit();
  EXPECT_EQ(gallery->asked, "") << "there is nothing to show";
  gallery->DataCount(3);
  gallery->ReShowAndInit();
  // Two models were asked for at the start, so one report is not enough and the second makes the
  // picture visible.
  gallery->stands();
  EXPECT_FALSE(gallery->ImgShowcase->enabled());
  gallery->stands();
  EXPECT_TRUE(gallery->ImgShowcase->enabled() && gallery->ShowcaseCamera->enabled());
  gallery->NextClick();
  gallery->NextClick();
  gallery->PrevClick();
  gallery->PrevClick();
  // With three entries the start asks for 0 in the centre and 1 as next. Going to 1 adds 2 as
  // next, going to 2 adds nothing, going back to 1 adds 0 as previous, and going back to 0 adds
  // nothing.
  EXPECT_EQ(gallery->asked, "0 at 1; 1 at 2; 2 at 2; 0 at 0; ") << "a neighbour for each page that has one";
}

TEST_F(HeroScreensTest, NobodyTakesMoreExperienceItemsThanHeCanUse) {
  auto item = make<DAOItem>();
  item->id = "i";
  item->configId = 11501;
  item->amount = 12;
  auto request = manager->ShowView<SelectHeroExpPanel>();
  request->data = item;
  settle();
  auto picker = request->view;
  ASSERT_TRUE(picker);
  take("picker");
  std::string sent;
  picker->OnUpgrade = {
      owner, [&sent](const std::string&, const std::string& id, int count) {
        sent += format("{0} {1};", count, id);
      }};
  auto rows = mvc().FindAll([](IMVCComponent& view) {
    return dynamic_cast<SelectHeroExpItem*>(&view) != nullptr;
  });
  auto aldo = rows[0].to<SelectHeroExpItem>();
  picker->TotalCount = 3;
  // Three items bring 300 points, less than the 560 that can be used, so they are sent without a
  // question.
  picker->OnUpgradeLevelOnce(*aldo);
  EXPECT_EQ(sent, "3 i;");
  picker->TotalCount = 12;  // 560 bring him to level 4, where the castle ends
  Ref<PopupOkCancelNotifyArg> question;
  messages().Receive(
      Ids::SHOW_POPUP_OKCANCEL_MSG,
      {owner, [&question](NotifyArg& arg) { question = arg.to<PopupOkCancelNotifyArg>(); }});
  picker->OnUpgradeLevelOnce(*aldo);
  clock.frames(2);
  ASSERT_TRUE(question);
  // Five items would bring 500 points and six bring 600, so six are the fewest that cover 560.
  // They are sent once the player agrees, and the other six are kept.
  question->okCall();
  EXPECT_EQ(sent, "3 i;6 i;");

  aldo->AddExp(300);
  EXPECT_EQ(aldo->Exp->text(), "20/280") << "beyond 100 and 180";
}

}  // namespace
}  // namespace Kiv::UI
