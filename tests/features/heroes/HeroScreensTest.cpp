// The hero screens of a new player of the demo world, at work and in pictures (build/pictures).
#include <fstream>

#include "core/GameCondition.h"
#include "demo/server/feature.h"
#include "engine/data.h"
#include "features/heroes/HeroController.h"
#include "features/heroes/HeroExpPanel.h"
#include "features/heroes/HeroJobChoicePanel.h"
#include "features/heroes/HeroListPanel.h"
#include "features/heroes/npc/NPCController.h"
#include "features/heroes/shared/HeroListItem.h"
#include "features/heroes/shared/HeroPickers.h"
#include "features/heroes/shared/HeroSkillShowPanel.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "tests/support/engine/screen.h"
#include "tests/support/ui/UiTest.h"
#include "ui/widgets/Look.h"

namespace Kiv::UI {
namespace {

namespace Ids = GameNotifyIds;

struct RealRenderer {  // in place before anything is loaded
  engine::test::Screen screen;
};

struct HeroScreensTest : private RealRenderer, public UiTest {
  HeroScreensTest() : UiTest(Renderer::Chosen) {
    setStandardFonts(
        {"/usr/share/fonts/truetype/quicksand/Quicksand-Medium.ttf",
         "/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf"});
    setLayerNames({{"UI", 5}, {"Model", 12}});
    auto camera = Node::create("Camera")->add<Camera>();
    camera->orthographic = true;
    camera->cullingMask = 1u << 0 | 1u << 5;
    camera->target = make<RenderTexture>(1280, 720);
    camera->setEnabled(false);
    canvas->camera = camera;
    start(Look::LoadTheme(), Keep{owner});
    settle();
    openTables();
    mvc().Register<AccountModel>().Register<GameCondition>().Register<HeroModel>().Register<NPCModel>();
    clock.frames(2);
    mvc().Find<AccountModel>()->GameAccount = read<Ref<DAOGameAccount>>(newPlayer());
    heroes = mvc().Find<HeroModel>();
    heroes->LoginReset(nullptr);
    mvc().Find<NPCModel>()->LoginReset(nullptr);
    add<HeroController>();
    add<NPCController>();
  }
  ~HeroScreensTest() override {
    setTheme(nullptr);
    setStandardFonts({"/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf"});
  }

  /// What the demo server sends at the first login, and a companion.
  static std::string newPlayer() {
    demo::World world;
    demo::Account& account = world.accountBy("facebookId", "heroes");
    demo::Call call(world, &account, {{"npcId", "1"}});
    demo::registry().answers.at(10161)(call);
    return boost::json::serialize(account.data);
  }
  template <class View>
  Ref<View> show(NotifyId id, const Value& data = {}) {
    NotifyHelper::Send(id, data);
    settle([&] { return bool(open<View>()); });
    settle();
    return open<View>();
  }
  void take(const std::string& name) {
    settle();
    canvas->camera->setEnabled(true);
    clock.frames(2);
    canvas->camera->setEnabled(false);  // drawing takes most of the time
    std::filesystem::create_directories("build/pictures");
    std::ofstream("build/pictures/heroes " + name + ".png", std::ios::binary)
        << writePng(canvas->camera->target->read());
  }

  Ref<HeroModel> heroes;
};

TEST_F(HeroScreensTest, LayoutsHaveWhatTheirViewsNeed) {
  int seen = 0;
  for (auto* info : allClasses()) {
    bool isView = info->create && info->is(classOf<engine::View>());
    auto declared = isView ? findViewDeclaration(*info->type) : nullptr;
    if (!declared || !catalogue().has(declared->address())) continue;
    auto layout = catalogue().load<Template>(declared->address());
    settle([&] { return layout.done(); });
    auto lacking = missing(*layout.result(), create(info->name).as<engine::View>()->bindings());
    EXPECT_EQ(join(lacking, ", "), "") << info->name;
    ++seen;
  }
  EXPECT_GE(seen, 30);
}

TEST_F(HeroScreensTest, TheListLeadsToEveryHero) {
  auto list = show<HeroListPanel>(Ids::SHOW_HEROLIST);
  ASSERT_TRUE(list);
  EXPECT_EQ(list->ItemScroller->DataCount(), 15) << "empty places fill three lines";
  take("list");
  list->OnTabChange(int(HeroListPanel::HeroListTabType::NPC));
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
  take("panel");
  auto model = mvc().Find<HeroModelPanel>();
  model->ShowNext();
  EXPECT_EQ(panel->ShowHero()->name, "Mirin");
  model->ShowPrev();
  model->ShowPrev();
  EXPECT_EQ(panel->ShowHero()->name, "Aldo") << "there is nobody before the first";
  panel->OnDetailShow();
  settle();
  EXPECT_TRUE(open<HeroDetailInfoView>());
  take("details");
  tap(middle(*panel->ModelAnchor));
  settle();
  EXPECT_FALSE(open<HeroDetailInfoView>()) << "a tap beside it closes it";
  panel->OnCloseClick();
  settle();
  EXPECT_FALSE(open<HeroPanel>() || open<HeroAttributePanel>());
}

TEST_F(HeroScreensTest, LessonsShowBeforehandWhatTheyBring) {
  show<HeroPanel>(Ids::SHOW_ARMORY)->OnShowAddExpPanel();
  settle();
  auto lessons = open<HeroExpPanel>();
  ASSERT_TRUE(lessons);
  auto cell = lessons->node().componentBelow<Rect>();
  auto boxes = mvc().FindAll([](IMVCComponent& view) {
    return dynamic_cast<CommonSimpleBox*>(&view) != nullptr;
  });
  ASSERT_GE(boxes.size(), 3);
  auto lesson = boxes[0].to<CommonSimpleBox>();
  EXPECT_FALSE(lessons->BtnConfirm->node().active());
  for (int i = 0; i < 3; ++i) lessons->AddUseItem(*lesson);
  EXPECT_EQ(lessons->LabelLevel->text(), "LV.3") << "300 of 100 and 180";
  EXPECT_TRUE(lessons->BtnConfirm->node().active());
  take("lessons");
  lessons->SubUseItem(*lesson);
  EXPECT_EQ(lessons->LabelLevel->text(), "LV.2");
  for (int i = 0; i < 9; ++i) lessons->AddUseItem(*lesson);
  EXPECT_EQ(lessons->LabelLevel->text(), "LV.4") << "the castle allows no more";
  lessons->ResetExpItem();
  EXPECT_EQ(lessons->LabelLevel->text(), "LV.1");

  std::string sent;
  lessons->OnUseExpItems = {
      owner, [&sent](const List<int>& ids, const List<int>& counts) { sent = write(ids) + write(counts); }};
  lessons->AddUseItem(*lesson);
  lessons->UseExpItem();
  lessons->UseExpItem();
  clock.advance(2);
  EXPECT_EQ(sent, "[11501][1]") << "once";
}

TEST_F(HeroScreensTest, SkillsAreCarriedWhereTheyAreDropped) {
  auto panel = show<HeroSkillShowPanel>(Ids::SHOW_HEROSKILL, heroes->FindHeroByIndex(1));
  ASSERT_TRUE(panel);
  take("skills");
  std::string changes;
  panel->OnChangeHeroSkill = {
      owner, [&changes](const std::string&, int skill, int position, int type, HeroJob job, DeployType) {
        changes += format("{0} {1} {2} of {3}; ", type, skill, position, int(job));
      }};
  auto tree = mvc().Find<HeroSkillTreePanel>();
  auto item = tree->node().child("treeNode1_1")->child(0);
  tap(middle(*item));
  settle();
  auto info = mvc().Find<HeroSkillInfoPanel>();
  ASSERT_TRUE(info);
  take("skill");
  tap(info->EquipButton);
  EXPECT_EQ(changes, "1 2011 2 of 1; ") << "it stays at its place";
  EXPECT_TRUE(panel->CheckSkillEquiped(2011));
  EXPECT_FALSE(panel->CheckSkillEquiped(2012));
}

TEST_F(HeroScreensTest, JobsSayWhatTheyAskFor) {
  auto choice = show<HeroJobChoicePanel>(Ids::SHOW_HEROJOBCHOICE);
  ASSERT_TRUE(choice);
  take("weapons");
  choice->SelectHeroCall(1);
  clock.advance(1);
  choice->OnApplyChangeJob();
  settle();
  auto jobs = open<HeroJobChoiceSubTypePanel>();
  ASSERT_TRUE(jobs);
  take("jobs");
  EXPECT_FALSE(jobs->ComfirmBtn->node().active()) << "she is a warrior already";
  jobs->SetFrameSelect(1);
  EXPECT_FALSE(jobs->ComfirmBtn->node().active());
  heroes->FindHeroByIndex(1)->level = 5;
  jobs->SetFrameSelect(1);
  EXPECT_TRUE(jobs->ComfirmBtn->node().active());
}

TEST_F(HeroScreensTest, CompanionsAreMetOneByOne) {
  auto panel = show<NPCPanel>(Ids::SHOW_NPCPANEL);
  ASSERT_TRUE(panel);
  EXPECT_EQ(panel->Listed().map([](auto& row) { return row->NPCId; }), (List<int>{2, 4, 3, 1}));
  take("companions");
  EXPECT_TRUE(show<NPCModelDetailPanel>(Ids::SHOW_NPCMODELDETAILPANEL, panel->Listed()[0]));
  take("companion detail");
  EXPECT_TRUE(show<NPCObtainSuccessPanel>(Ids::SHOW_NPCOBTAINPANEL, mvc().Find<NPCModel>()->FindNPC(1)));
  take("welcome");
}

TEST_F(HeroScreensTest, NobodyTakesMoreLessonsThanHeCanUse) {
  auto item = make<DAOItem>();
  item->id = "i";
  item->configId = 11501;
  item->amount = 12;
  auto request = manager->ShowView<SelectHeroExpPanel>();
  request->data = item;
  settle();
  auto picker = request->view();
  ASSERT_TRUE(picker);
  take("picker");
  std::string sent;
  picker->OnUpgrade = {
      owner, [&sent](const std::string&, const std::string& lesson, int count) {
        sent += format("{0} {1};", count, lesson);
      }};
  auto rows = mvc().FindAll([](IMVCComponent& view) {
    return dynamic_cast<SelectHeroExpItem*>(&view) != nullptr;
  });
  auto aldo = rows[0].to<SelectHeroExpItem>();
  picker->TotalCount = 3;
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
  question->okCall();
  EXPECT_EQ(sent, "3 i;6 i;");
}

}  // namespace
}  // namespace Kiv::UI
