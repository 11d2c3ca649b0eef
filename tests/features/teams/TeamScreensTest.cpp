// The team of a new player of the demo world, arranged before a battle, and found again. Pictures go to
// build/pictures.
#include "battle/logic/Neighbours.h"
#include "features/teams/DeployController.h"
#include "features/teams/DeployHeroPanel.h"
#include "features/teams/FormationController.h"
#include "features/teams/TeamModel.h"
#include "tests/support/features/PlayerTest.h"

namespace Kiv::UI {
namespace {

namespace Ids = GameNotifyIds;

constexpr int firstStage = 10101;

// Gives the panels the tower's heroes from a record that the tests fill in. The map item is a new,
// empty one at each call, so there is always something to read from.
struct Tower : MVCModel, IClimbingTowerModel {
  Ref<DAOClimbingTowerData> data = make<DAOClimbingTowerData>();
  Ref<DAOClimbingTowerData> ClimbingTowerData() override { return data; }
  Ref<ConfigPagodaMapItem> GetClimbingTowerMapInfoItem() override { return make<ConfigPagodaMapItem>(); }
};

struct TeamScreensTest : PlayerTest {
  TeamScreensTest() {
    // The models get two frames before the tower and the controller are added.
    mvc().Register<DeployModel>().Register<FormationModel>();
    clock.frames(2);
    tower = add<Tower>();
    add<FormationController>();
    messages().Receive(
        Ids::REQUEST_BATTLE_START, {owner, [this](NotifyArg& arg) { *battles += arg.Params.text() + " "; }});
  }

  // The result is empty if the panel did not open, so tests that go on with it assert it first.
  Ref<FormationPanel> openFormation(DeployType type, int id = 0, int hidden = 0) {
    auto arg = make<ShowFormationArg>();
    arg->deployType = type;
    arg->ConfigId = id;
    arg->IsHiddenStage = hidden;
    post(Ids::SHOW_FORMATION, arg);
    return open<FormationPanel>();
  }
  // Virtual because drag() takes pictures halfway, and DeployTest has to switch its stage on for
  // those as well.
  virtual void picture(const std::string& name) { PlayerTest::picture(name); }
  // Moves the finger in steps as a player would: a first step of 12 units in the direction of the
  // target, then the middle, then the end. The picture is taken while the finger is still down,
  // when the dragged card is in the air. Both points must differ, since a direction of no length
  // cannot be normalized.
  void drag(Vec2 from, Vec2 to, const std::string& midway = {}) {
    send(InputEvent::Kind::Down, from);
    send(InputEvent::Kind::Move, from + glm::normalize(to - from) * 12.0f);
    send(InputEvent::Kind::Move, (from + to) / 2.0f);
    send(InputEvent::Kind::Move, to);
    if (!midway.empty()) picture(midway);
    send(InputEvent::Kind::Up, to);
    settle();
  }
  // The index counts from 0 to 5, although the members count from 1.
  static Vec2 slot(const FormationPanel& panel, int index) {
    const Child<Image>* slots[] = {
        &panel.Slot1, &panel.Slot2, &panel.Slot3, &panel.Slot4, &panel.Slot5, &panel.Slot6};
    return middle((*slots[index])->node());
  }
  static Vec2 row(const FormationPanel& panel, int index) {
    return middle(panel.HeroScrollView->GetItemByIndex(index)->node());
  }
  /// The first letters of those who stand on the slots.
  static std::string team(const FormationPanel& panel) {
    // Reads the cards on the panel, which change with each drag; saved() reads the model, which
    // changes only when the team has been saved. Tests compare both to tell the two states apart.
    std::string names;
    for (auto& card : panel.GetGoBattleItem()) names += card ? card->GetItemData()->name.substr(0, 1) : "-";
    return names;
  }
  std::string saved() {
    std::string names;
    for (auto& id : mvc().Find<FormationModel>()->GetTeam(DeployType::PVE_POS))
      names += id.empty() ? "-" : mvc().Find<HeroModel>()->FindHeroOrNpc(id)->name.substr(0, 1);
    return names;
  }

  Ref<Tower> tower;
  std::shared_ptr<std::string> battles = std::make_shared<std::string>();
};

TEST_F(TeamScreensTest, CardsAreDraggedIntoAndOutOfTheTeam) {
  auto panel = openFormation(DeployType::PVE_POS, firstStage);
  ASSERT_TRUE(panel);
  EXPECT_EQ(team(*panel), "AMFS--");
  picture("formation");
  // The second place of the drag is the last slot, index 5, so A moves from the first letter to
  // the sixth.
  drag(slot(*panel, 0), slot(*panel, 5));
  EXPECT_EQ(team(*panel), "-MFS-A") << "to a free place";
  drag(slot(*panel, 1), slot(*panel, 2), "formation exchange");
  EXPECT_EQ(team(*panel), "-FMS-A") << "they change places";
  // Let go 30 units beside the middle, which is still within the slot it came from.
  drag(slot(*panel, 1), slot(*panel, 1) + Vec2(0, -30));
  EXPECT_EQ(team(*panel), "-FMS-A") << "back to its own";
  drag(row(*panel, 0), slot(*panel, 0));
  EXPECT_EQ(team(*panel), "-FMS-A") << "he is in the team already";
  // The fifth row is merely a spot on the list here: whoever is dropped there leaves the team.
  drag(slot(*panel, 5), row(*panel, 4), "formation leaving");
  EXPECT_EQ(team(*panel), "-FMS--");
  drag(row(*panel, 0), slot(*panel, 4), "formation joining");
  EXPECT_EQ(team(*panel), "-FMSA-");
  // The card that follows the finger has to be hidden again after the last drop.
  EXPECT_FALSE(panel->FormationHeroMoveItem->active());
}

TEST_F(TeamScreensTest, ATapTellsThatHeroesAreDraggedAndAFifthIsToldWhyNot) {
  // The copy needs an id of its own to count as another hero, but it keeps the name, so it shows
  // up as a second A. It joins the account before the panel opens, so it is the fifth row there.
  auto fifth = account().heros[0]->Copy();
  fifth->id = "fifth";
  account().heros.add(fifth);
  auto panel = openFormation(DeployType::PVE_POS, firstStage);
  std::string told;
  messages().Receive(
      Ids::SHOW_POPUP_MSG, {owner, [&told](NotifyArg& arg) { told += arg.Params.text() + " "; }});
  // Lets the message arrive, gives it time to go away and hands over the text, so that each step
  // hears just its own message.
  auto hears = [&] {
    settle();  // it may still be loading
    clock.advance(5);
    settle();  // now it has gone
    return std::exchange(told, {});
  };
  // A taken slot, an empty slot, a hero of the team and one outside it all give the same advice.
  for (Vec2 place : {slot(*panel, 0), slot(*panel, 5), row(*panel, 1), row(*panel, 4)}) {
    tap(place);
    EXPECT_EQ(hears(), "Drag heroes to their places, or back to the list. ");
  }
  // The slot is free, but four heroes stand already, so the fifth is refused.
  drag(row(*panel, 4), slot(*panel, 4));
  picture("formation full");
  EXPECT_EQ(team(*panel), "AMFS--");
  EXPECT_EQ(hears(), "TEXT_FORMATION_MAX ");
  // Dropped on M, the fifth replaces him. The team still has four, so nothing is said.
  drag(row(*panel, 4), slot(*panel, 1));
  EXPECT_EQ(team(*panel), "AAFS--") << "he can take another's place";
  EXPECT_EQ(hears(), "");
}

TEST_F(TeamScreensTest, NewHeroesJoinWhenTheServerHasTakenThem) {
  auto model = mvc().Find<FormationModel>();
  // The ids are copied out first, because twoCome() cuts the account down to a single hero.
  auto ids = account().heros.map([](const Ref<DAOHero>& hero) { return hero->id; });
  Team alone{ids[0], "", "", "", "", ""}, together{ids[0], ids[1], ids[2], "", "", ""};
  auto team = [&] { return model->GetTeam(DeployType::PVE_POS); };
  // Both heroes arrive one after the other with no frame or answer in between. The second must
  // therefore reckon with the place the first has asked for, or both would claim the second slot.
  auto twoCome = [&] {  // with one reply
    account().heros.resize(1);
    for (int i : {1, 2})
      mvc().Find<HeroModel>()->Sync(
          {ChunkType::CHUNK_TYPE_HERO, ChunkOp::CHUNK_OPERATION_ADD,
           parseJson(R"({"id": ")" + ids[i] + R"("})").value});
  };
  // Starts from a saved team of one, so that there are free places to join.
  model->SetTeam(DeployType::PVE_POS, alone);
  answered();

  // Whatever the newcomers ask for without a connection must neither change the team nor come back
  // later.
  http()->Disconnect();
  twoCome();
  http()->Disconnect();
  EXPECT_EQ(team(), alone) << "the saves were lost";
  logIn();
  twoCome();
  // The connection is back, but the team stays as it was until the reply has come.
  EXPECT_EQ(team(), alone);
  answered();
  EXPECT_EQ(team(), together);
}

TEST_F(TeamScreensTest, TheTeamIsSavedOnTheWayIntoABattle) {
  auto panel = openFormation(DeployType::PVE_POS, firstStage);
  EXPECT_EQ(panel->TextEnergy->text(), "5");
  drag(slot(*panel, 3), slot(*panel, 5));
  // The drag has changed the panel alone; the account still has the old order.
  EXPECT_EQ(saved(), "AMFS--");
  // One press both saves the team and asks for the battle, and both are checked after the server
  // has answered.
  press(*panel->BtnGo);
  answered();
  EXPECT_EQ(saved(), "AMF--S");
  std::string once = Value::of(BattleType::PVE, firstStage).text() + " ";
  EXPECT_EQ(*battles, once);

  logIn();
  EXPECT_EQ(saved(), "AMF--S") << "still there at the next login";

  // One less than the price of 5, so the second press must not add to the battles.
  account().curEnergy = 4;
  press(*panel->BtnGo);
  answered();
  EXPECT_EQ(*battles, once) << "there is no energy for a second one";
  press(*panel->BtnReturn);
  settle();
  // The panel is opened anew, since the price gets its colour from the energy at hand; a price
  // that cannot be paid is shown as RedUnless(false, 5) writes it.
  EXPECT_EQ(openFormation(DeployType::PVE_POS, firstStage)->TextEnergy->text(), RedUnless(false, 5));
}

TEST_F(TeamScreensTest, WhoeverGoesBackDecidesAboutHisChanges) {
  auto panel = openFormation(DeployType::PVE_POS, firstStage);
  // Nothing was moved, so the panel closes at once.
  press(*panel->BtnReturn);
  settle();
  EXPECT_FALSE(open<FormationPanel>()) << "nothing to ask";

  panel = openFormation(DeployType::PVE_POS, firstStage);
  ASSERT_TRUE(panel);
  drag(slot(*panel, 0), slot(*panel, 4));
  press(*panel->BtnReturn);
  settle();
  // The panel waits behind the question; it closes and saves only after the player has agreed.
  EXPECT_TRUE(open<FormationPanel>());
  picture("formation question");
  agree();
  EXPECT_FALSE(open<FormationPanel>());
  EXPECT_EQ(saved(), "-MFSA-");

  panel = openFormation(DeployType::PVE_POS, firstStage);
  // The last save left heroes on the slots with index 1 to 4, and all of them are dragged to the
  // list.
  for (int index : {1, 2, 3, 4}) drag(slot(*panel, index), middle(panel->HeroScrollView->node()));
  EXPECT_EQ(team(*panel), "------");
  press(*panel->BtnReturn);
  settle();
  // Agreeing does not help here: a team without heroes is not saved, and the panel stays open.
  agree();
  EXPECT_TRUE(open<FormationPanel>()) << "a team needs a hero";
  EXPECT_EQ(saved(), "-MFSA-");
}

TEST_F(TeamScreensTest, EveryKindOfBattleHasItsButtonsAndPrice) {
  // The tower has its own button to go, clan hunting shows both, and the team that guards in the
  // arena has none, for it is only put in order and does not set out.
  struct {
    DeployType type;
    int id, hidden;
    const char* price;
    bool isOfArena, canGo, towerGo, towerHelp;
  } cases[] = {
      {DeployType::PVE_POS, firstStage, 0, "5", false, true, false, false},
      {DeployType::PVP_POS_TYPE_ATTACK, 0, 0, "1", true, true, false, false},
      {DeployType::PVP_POS_TYPE_GUARD, 0, 0, "1", true, false, false, false},
      {DeployType::PVE_CLIMB_TOWER, 0, 0, "5", false, false, true, true},
      {DeployType::CLAN_HUNTING, 1, 1, "5", false, true, true, false},
      {DeployType::DUNGEON, 1, 0, "10", false, true, false, false}};
  for (auto& [type, id, hidden, price, isOfArena, canGo, towerGo, towerHelp] : cases) {
    auto panel = openFormation(type, id, hidden);
    ASSERT_TRUE(panel);
    // Both buttons carry the price, even the one that is hidden.
    for (const Ref<Button>& go : {Ref<Button>(panel->BtnGo), Ref<Button>(panel->BtnTowerGo)})
      EXPECT_EQ(go->node().child("TextEnergy")->component<Text>()->text(), price) << int(type);
    // The picture beside the price is the second one (1) for the arena and the first (0) for all
    // others.
    EXPECT_EQ(panel->ImgPay->ClipIndex(), int(isOfArena)) << int(type);
    EXPECT_EQ(panel->BtnGo->node().active(), canGo) << int(type);
    EXPECT_EQ(panel->BtnTowerGo->node().active(), towerGo) << int(type);
    EXPECT_EQ(panel->BtnAddHp->node().active(), towerHelp) << int(type);
    picture("formation " + std::to_string(int(type)));
    // The team is unchanged, so no question comes up and the next kind starts with a closed panel.
    press(*panel->BtnReturn);
    settle();
    EXPECT_FALSE(open<FormationPanel>());
  }
}

TEST_F(TeamScreensTest, TheTowerWoundsAndHelps) {
  // The first hero is well, the second has half his health, the third is dead and has no slot. The
  // fourth has no record at all and can still join below.
  for (auto [hero, hp] : {std::pair(0, 1.0), {1, 0.5}, {2, 0.0}}) {
    auto& record = tower->data->heroList.add(make<DAOPagodaHero>());
    record->id = account().heros[hero]->id;
    record->hp = hp;
    record->slotIndex = hero == 2 ? -1 : hero + 1;
  }
  auto panel = openFormation(DeployType::PVE_CLIMB_TOWER);
  EXPECT_EQ(team(*panel), "AM----");
  picture("formation tower");
  // The third row is the dead hero; the slot is free, so it is his health that keeps him out.
  drag(row(*panel, 2), slot(*panel, 3));
  EXPECT_EQ(team(*panel), "AM----") << "the dead stay where they are";
  drag(row(*panel, 3), slot(*panel, 3));
  EXPECT_EQ(team(*panel), "AM-S--");

  std::string asked;
  messages().Receive(Ids::REQUEST_CLIMBING_TOWER_HP_HEAL, {owner, [&asked] { asked += "heal "; }});
  messages().Receive(
      Ids::REQUEST_CLIMBING_TOWER_TEAM_CHANGE,
      {owner, [&asked](NotifyArg& arg) {
         // Writes down the slots of the team that is sent. The dead hero would show up as -1, so
         // "124" also proves that he is left out.
         for (auto& each : arg.As<List<Ref<DAOPagodaHero>>>()) asked += std::to_string(each->slotIndex);
       }});
  // Gems are needed before the heal is asked for.
  account().gem = 1000;
  press(*panel->BtnAddHp);
  settle();
  agree();
  EXPECT_EQ(asked, "heal ");
  press(*panel->BtnTowerGo);
  settle();
  EXPECT_EQ(asked, "heal 124");
}

TEST_F(TeamScreensTest, ListsHavePages) {
  // The rest of the division picks from the four heroes the player began with, as the copies are
  // added behind them.
  for (int i = 0; i < 15; ++i) {
    auto hero = account().heros[i % 4]->Copy();
    hero->id = "copy" + std::to_string(i);
    account().heros.add(hero);
  }
  auto panel = openFormation(DeployType::PVE_POS, firstStage);
  // 4 heroes and 15 copies make 19, and the list is filled up to whole pages: 3 pages of 9 are 27.
  EXPECT_EQ(panel->HeroScrollView->DataCount(), 27);
  // The position runs from 1 at the first page to 0 at the last, so the middle one of three is at
  // 0.5.
  auto place = [&] {
    return panel->TextPage->text() + " " + format("{0}", panel->HeroScrollView->GetNormalizedPosition(1));
  };
  EXPECT_EQ(place(), "1/3 1");
  // There is no page before the first, so nothing moves; the same holds at the last page further
  // down.
  panel->OnLeftPageClick();
  EXPECT_EQ(place(), "1/3 1");
  panel->OnRigthPageClick();
  EXPECT_EQ(place(), "2/3 0.5");
  picture("formation pages");
  // Turns to the page on which the given hero stands, here the last one. An id that is not in the
  // list leaves the page as it is.
  panel->HeroItemInPage(0, "copy14");
  EXPECT_EQ(place(), "3/3 0");
  panel->HeroItemInPage(0, "nobody");
  panel->OnRigthPageClick();
  EXPECT_EQ(place(), "3/3 0");
  tap(middle(panel->TabGroup[1]->node()));
  settle();
  EXPECT_FALSE(panel->PageRoot->active());
}

// Runs the drags of the base class on the panel whose heroes stand on a stage with a camera of its
// own. The layer names are set before the controller is added and cleared again at the end, so
// that they do not outlast the test.
struct DeployTest : TeamScreensTest {
  DeployTest() {
    setLayerNames({{"UI", 5}, {"Model", 12}});
    add<DeployController>();
  }
  ~DeployTest() override { setLayerNames({}); }

  // Opens the panel and arranges the two cameras for pictures. It has to run before picture(),
  // which needs the stage camera found here; if no panel opened, that camera stays unset.
  Ref<DeployPanel> openDeploy(DeployType type = DeployType::PVE_POS, BattleType battle = BattleType::PVE) {
    auto arg = NotifyArg::Instance<BattleNotifyArg>();  // goes back to its pool
    arg->type = battle;
    arg->deployType = type;
    arg->chapter = arg->stage = 1;
    arg->id = firstStage;
    NotifyHelper::Send(Ids::SHOW_DEPLOY, arg);
    settle();
    auto panel = open<DeployPanel>();
    if (!panel) return {};
    // In the game the stage is on the screen, behind the panel.
    canvas->camera->clear = Camera::Clear::DepthOnly;
    canvas->camera->order = 10;
    stage = panel->util->WorldCamera;
    stage->target = canvas->camera->target;
    // The stage camera is off except while a picture is taken.
    stage->setEnabled(false);
    settle();
    return panel;
  }
  void picture(const std::string& name) override {
    stage->setEnabled(true);
    PlayerTest::picture(name);
    stage->setEnabled(false);
  }
  // The places are nodes on the panel, counted from 0 in the order of the children of Bg.
  static Vec2 place(const DeployPanel& panel, int index) { return middle(*panel.Bg->child(index)->child(0)); }
  static Vec2 bench(const DeployPanel& panel, int index) { return middle(*panel.Content->child(index)); }
  // Asks the stage who stands where, not the account, so it shows drags that are not saved yet.
  static std::string team(const DeployPanel& panel) {
    std::string names;
    for (int i = 0; i < 6; ++i) {
      auto hero = panel.util->GetDaoHero(i);
      names += hero ? hero->name.substr(0, 1) : "-";
    }
    return names;
  }

  Ref<Camera> stage;
};

TEST_F(DeployTest, HeroesAreDraggedOnTheirStage) {
  auto panel = openDeploy();
  ASSERT_TRUE(panel);
  EXPECT_EQ(team(*panel), "AMFS--");
  picture("deploy");
  drag(place(*panel, 0), place(*panel, 5), "deploy moving");
  EXPECT_EQ(team(*panel), "-MFS-A");
  drag(place(*panel, 1), place(*panel, 2));
  EXPECT_EQ(team(*panel), "-FMS-A") << "they change places";
  drag(bench(*panel, 0), place(*panel, 0));
  EXPECT_EQ(team(*panel), "-FMS-A") << "he is in the team already";
  drag(place(*panel, 5), middle(panel->OverUI->node()), "deploy leaving");
  EXPECT_EQ(team(*panel), "-FMS--");
  // Place 1 is held by F, who goes back to the bench; the check of his card below expects that he
  // is no longer marked as joined.
  drag(bench(*panel, 0), place(*panel, 1), "deploy joining");
  EXPECT_EQ(team(*panel), "-AMS--") << "he takes the place of another";
  EXPECT_FALSE(panel->util->Storages[2]->UIControl->IsJoin());
  drag(bench(*panel, 2), place(*panel, 4));
  EXPECT_EQ(team(*panel), "-AMSF-");
  for (auto& card : panel->util->Storages) EXPECT_TRUE(card->UIControl->IsJoin());

  tap(bench(*panel, 1));
  settle();
  auto details = open<DeployHeroPanel>();
  ASSERT_TRUE(details);
  picture("deploy details");
  // The box is put 260 beside the finger, to the right if the finger is at 0 or left of it, else
  // to the left: -100 gives 160 and 100 gives -160. The height of the finger plays no part.
  for (auto [finger, place] : {std::pair(0.f, 260.f), {-100, 160}, {100, -160}, {-600, -340}})
    EXPECT_EQ(details->RecaculatePosition({finger, 50}), Vec2(place, 0)) << "beside the finger";
  Vec2 skill = middle(*details->Skills->child(0));
  // The text of a skill shows while the finger is held on it and goes after it is lifted.
  send(InputEvent::Kind::Down, skill);
  clock.advance(2);
  EXPECT_EQ(details->LabelSkillDesc->text(), "Hits one enemy for 100% attack.");
  picture("deploy skill");
  send(InputEvent::Kind::Up, skill);
  clock.advance(1);
  EXPECT_FALSE(details->Tips->node().active());
  // A tap beside the box closes it, but the panel is only switched off, so it can still be asked
  // afterwards.
  tap(Vec2(5, 5));
  settle();
  EXPECT_FALSE(details->node().active());
}

TEST_F(DeployTest, AHeroWhoseModelComesDuringTheDragStaysOnTheBench) {
  // Takes the first hero out of the team, which leaves his place free and three heroes standing.
  account().pvePos.removeAt(0);
  auto panel = openDeploy();
  ASSERT_EQ(team(*panel), "-MFS--");
  auto late = account().heros[0]->Copy();
  late->id = "late";
  // The card on the bench now belongs to a hero whose model has not been built.
  panel->util->Storages[0]->UIControl->hero(late);

  Vec2 from = bench(*panel, 0);
  send(InputEvent::Kind::Down, from);
  send(InputEvent::Kind::Move, from + Vec2(0, 20));
  send(InputEvent::Kind::Move, from + Vec2(0, 40));
  // The model is built while the finger is already down and has moved. The rest of the drag must
  // not pick it up halfway, so the team still counts three at the end.
  start(panel->util->BuildModel(late), EndWith{panel});
  settle();
  send(InputEvent::Kind::Move, from + Vec2(0, 60));
  send(InputEvent::Kind::Up, from + Vec2(0, 60));
  EXPECT_EQ(panel->util->GetTeamCount(), 3);
}

TEST_F(DeployTest, TheTeamIsSavedWhenThePlayerLeaves) {
  // Something else on the panel layer, to see that it is hidden while the stage is open and comes
  // back after that.
  auto other = Node::create("Map", manager->panelLayer.get());
  auto panel = openDeploy();
  ASSERT_TRUE(panel);
  EXPECT_FALSE(other->active()) << "nothing stands before the stage";
  EXPECT_EQ(panel->EntryCost(), 5);
  drag(place(*panel, 3), place(*panel, 5));
  // Going back saves the changed team without a question, unlike the formation panel.
  panel->OnBackClick();
  answered();
  EXPECT_TRUE(other->active());
  // The panel is switched off and not destroyed, so the heroes on its stage have to be switched
  // off as well.
  EXPECT_FALSE(panel->node().active());
  EXPECT_FALSE(panel->util->heroParent->activeInTree());
  EXPECT_EQ(saved(), "AMF--S");

  // The same panel comes back and shows the team as it was saved, from which the battle is
  // started.
  auto again = openDeploy();
  EXPECT_EQ(again, panel) << "it was kept";
  EXPECT_TRUE(panel->node().active());
  EXPECT_EQ(team(*panel), "AMF--S");
  press(*panel->BtnBattle);
  answered();
  EXPECT_EQ(*battles, Value::of(BattleType::PVE, firstStage).text() + " ");
}

}  // namespace
}  // namespace Kiv::UI
