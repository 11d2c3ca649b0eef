#include "framework/messages/GameNotifyIds.h"
#include "tests/battle/BattleTest.h"

namespace Kiv::Battle3 {
namespace {

/// Timelines that stand still until the test lets them go on.
struct Timelines : MVCController, IAvatarTimelines {
  int attacks = 0;  // of every skill
  List<std::string> shown;
  List<Ref<Schedule>> waiting;
  bool busy = false;

  List<Ref<TimelineEventGroup>> GetSkillTimelineConfig(AvatarInfo&, AvatarSkill&) override {
    List<Ref<TimelineEventGroup>> groups;
    for (int i = 0; i < attacks; ++i) {
      groups.add(make<TimelineEventGroup>());
      groups.last()->groupType = TimelineEventGroupType::SkillAttack;
    }
    return groups;
  }
  Ref<TimelineEventGroup> GetPrecastTimeline(AvatarInfo& avatar, TimelineEventGroupType type) override {
    shown.add(std::to_string(avatar.id) + " " + nameOf(type));
    return {};
  }
  Ref<TimelineEventGroup> GetBuffTimeline(const std::string&, TimelineEventGroupType) override { return {}; }
  void AddScheduleGroup(AvatarInfo&, const Ref<TimelineEventGroup>&, Setup, Finish, bool) override {}
  void AddScheduleGroups(
      AvatarInfo& avatar, const List<Ref<TimelineEventGroup>>& groups, Setup setup, Finish, bool) override {
    for (int i = 0; i < groups.size(); ++i) {
      auto blow = make<Schedule>();
      blow->actorId = avatar.id;
      blow->attackIndex = i;
      blow->ConfigEvent = make<TimelineEventAttackOn>();
      setup(*blow);
      waiting.add(blow);
    }
  }
  void AddStub(AvatarInfo& avatar, float seconds) override {
    shown.add(std::to_string(avatar.id) + " after " + numberText(seconds));
  }
  void AddActorRemove(AvatarInfo& avatar) override { shown.add(std::to_string(avatar.id) + " leaves"); }
  void AddActorShowup(AvatarInfo& avatar) override { shown.add(std::to_string(avatar.id) + " comes"); }
  void ShowAtOnce(AvatarInfo&) override {}
  bool IsActorIdle(int) override { return !busy; }
  bool IsAllActorIdle() override { return !busy; }
  bool IsAnyActorHasSecheduleOf(TimelineEventGroupType) override { return !waiting.empty(); }
  void RemoveAvatar(int) override {}

  void strike() {
    auto blow = waiting[0];
    waiting.removeAt(0);
    blow->onApplyActorAttackIndex(blow->actorId, blow->skill, blow->attackIndex);
  }
};

struct DirectorTest : FieldTest {
  Ref<Timelines> timelines = make<Timelines>();
  DirectorTest() { mvc().Register(timelines); }
  Ref<AvatarInfo> actor(int id) { return model()->FindAvatarInfo(id); }
  BattleStateId state() { return scene->battleLoop->currentState(); }
};

TEST_F(DirectorTest, NewActorsComeOneAfterAnother) {
  count(GameNotifyIds::HIDE_SCREEN_LOADING);
  begin();
  say(create(1, 1, 2) + "," + create(2, 1, 1) + "," + create(3, 2, 4) + "," + create(4, 2, 1));
  clock.frames(5);
  EXPECT_EQ(timelines->shown.slice(0, 4),
            (List<std::string>{"4 after 0", "3 after 0.5", "2 after 1", "1 after 1.5"}));
  EXPECT_EQ((*heard)[GameNotifyIds::HIDE_SCREEN_LOADING], 1);
}

TEST_F(DirectorTest, ASkillWithSeveralBlowsSharesItsDamage) {
  struct Case {
    const char* what;
    int shield, act;
    float damage;
    const char* end;                             // attributes as the logic says them
    std::vector<std::pair<float, float>> steps;  // health and shield after each blow
    std::vector<const char*> reactions;
  };
  int hurt = HitAction::Hit | HitAction::ShowHp, killing = HitAction::Death | HitAction::ShowHp;
  for (const Case& each : std::vector<Case>{
           {"a hit", 0, hurt, -300, R"("11": 700)", {{900, 0}, {800, 0}, {700, 0}}, {"Hurt", "Hurt", "Hurt"}},
           {"death comes last",
            0,
            killing,
            -1000,
            R"("11": 0)",
            {{666.67f, 0}, {333.33f, 0}, {0, 0}},
            {"Hurt", "Hurt", "Die"}},
           {"the shield goes first",
            50,
            hurt,
            -90,
            R"("11": 960, "209": 0)",
            {{1000, 20}, {990, 0}, {960, 0}},
            {"Hurt", "Hurt", "Hurt"}},
           {"too little to share",
            0,
            hurt,
            -2,
            R"("11": 998)",
            {{1000, 0}, {1000, 0}, {998, 0}},
            {"Hurt", "Hurt", "Hurt"}}}) {
    begin();
    timelines->attacks = 3;
    say(create(1, 1, 1) + "," + create(2, 2, 1));
    clock.frames(20);
    actor(2)->curAttr.set(ActorAttributeKey::Shield, float(each.shield));
    timelines->shown.clear();
    say(filled(
        R"({"type": 1, "state": 15, "caster": 1, "skill": 3001, "times": 1, "targets": [{"camp": 2, "slot": 1}]},)"
        R"({"type": 5, "state": 15, "actor": 2, "caster": 1, "skill": 3001, "act": $0, "val": $1},)"
        R"({"type": 3, "state": 15, "actor": 2, "caster": 1, "skill": 3001, "curAttrs": {$2}})",
        each.act, each.damage, std::string(each.end)));
    clock.frames(10);
    ASSERT_EQ(timelines->waiting.size(), 3) << each.what;
    for (size_t i = 0; i < 3; ++i) {
      EXPECT_EQ(state(), BattleStateId::RoundCast) << "the battle waits for the blows";
      timelines->strike();
      EXPECT_NEAR(actor(2)->hp(), each.steps[i].first, 0.1) << each.what << i;
      EXPECT_NEAR(actor(2)->Shield(), each.steps[i].second, 0.1) << each.what << i;
      EXPECT_EQ(timelines->shown.last(), std::string("2 ") + each.reactions[i]) << each.what << i;
    }
    clock.frames(10);
    EXPECT_EQ(state(), BattleStateId::None);
    leave();
    battle = make<AnyBattle>(logic);
    battle->displayInfo = make<BattleStageDisplayInfo>();
    battle->displayInfo->battleInitMsgs.add(make<R2LMsgWaveInfo>());
  }
}

TEST_F(DirectorTest, SeveralChangesOfOneActorAreShownAsOne) {
  begin();
  say(create(2, 2, 1));
  clock.frames(10);
  timelines->shown.clear();
  say(R"({"type": 5, "state": 10, "actor": 2, "act": 9, "val": -10}, {"type": 3, "state": 10, "actor": 2, "curAttrs": {"11": 990, "13": 5}},
         {"type": 5, "state": 10, "actor": 2, "act": 3, "val": -15}, {"type": 3, "state": 10, "actor": 2, "curAttrs": {"11": 975}},
         {"type": 2, "state": 10, "actor": 2, "buffId": 8, "buffCfgId": 501, "lifeTime": 2, "act": 1},
         {"type": 2, "state": 10, "actor": 2, "buffId": 9, "buffCfgId": 502, "lifeTime": 2, "act": 1},
         {"type": 2, "state": 10, "actor": 2, "buffId": 8, "buffCfgId": 501, "lifeTime": 0, "act": 4},
         {"type": 5, "state": 10, "actor": 17, "act": 9, "val": -1})");
  clock.frames(10);
  EXPECT_EQ(timelines->shown, (List<std::string>{"2 Hurt"}));
  EXPECT_EQ(actor(2)->hp(), 975);
  EXPECT_EQ(actor(2)->GetCurrentAttr(ActorAttributeKey::Defence), 5);
  ASSERT_EQ(actor(2)->buffs.size(), 1);
  EXPECT_EQ(actor(2)->buffs[0]->configId, 502);
}

TEST_F(DirectorTest, ASnapshotRestoresTheField) {
  begin();
  say(create(2, 2, 1) + "," + create(3, 2, 2));
  clock.frames(10);
  say(R"({"type": 2, "state": 10, "actor": 2, "buffId": 5, "buffCfgId": 501, "act": 1}, {"type": 2, "state": 10, "actor": 2, "buffId": 6, "buffCfgId": 502, "act": 1})");
  clock.frames(10);
  std::string left = create(2, 2, 1, 400), fresh = create(7, 1, 1);
  auto entry = [](const std::string& message) {
    size_t from = message.find("\"actorInfo\": ") + 13;
    return message.substr(from, message.size() - from - 1);
  };
  std::string first = replaced(
      entry(left), "\"skills\"", R"("buffs": [{"id": 6, "cfgId": 502}, {"id": 7, "cfgId": 503}], "skills")");
  say(R"({"type": 10, "intputActor": 7, "inputSkills": [{"skill": 3001, "targets": [{"camp": 2, "slot": 1}]}], "actors": [)" +
      first + "," + entry(fresh) + "]}");
  clock.frames(4);

  EXPECT_EQ(actor(2)->hp(), 400);
  EXPECT_EQ(actor(2)->buffs.map([](auto& buff) { return buff->buffId; }), (List<int>{6, 7}));
  EXPECT_TRUE(timelines->shown.contains("3 leaves"));
  EXPECT_TRUE(timelines->shown.contains("7 comes"));
  ASSERT_TRUE(actor(7));
  EXPECT_EQ(model()->caster, actor(7));
  EXPECT_TRUE(actor(7)->GetSkill(3001)->CanBeCast()) << "or the first turn would be lost";
}

TEST_F(DirectorTest, NothingBringsTheBattleToAHalt) {
  begin();
  say(R"({"type": 12, "state": 7}, {"type": 1, "state": 15, "caster": 9999, "skill": 1}, {"type": 5, "state": 15, "actor": 9999, "caster": 9999, "skill": 1},
         {"type": 3, "state": 16, "actor": 99}, {"type": 9, "code": 3}, {"type": 11, "state": 13, "caster": 55})");
  clock.frames(60);
  EXPECT_EQ(complaints("Unknown State 7!"), 1);
  EXPECT_EQ(complaints("Source:lua | Code:3"), 1);
  EXPECT_EQ(complaints("找不到Actor(9999)"), 1);
  EXPECT_EQ(logic->heard, (List<std::string>{R"([{"type":102, "serial":"1"}])"}))
      << "nobody's turn is answered too";
}

}  // namespace
}  // namespace Kiv::Battle3
