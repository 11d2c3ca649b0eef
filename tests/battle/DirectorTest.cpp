/*
 * Plays messages of the battle logic on a simulated field and checks what a viewer would notice:
 * which animations are asked for, in which order, and how health, buffs and the set of actors end
 * up. The fixture gives monsters a timeline with named reactions and keeps the animations asked
 * for as short texts, so a test can compare whole sequences. A test brings actors in, says further
 * messages, moves the clock and then reads the list and the model. The clock has to move in
 * between, because blows and arrivals are spread over time.
 */
#include "framework/messages/GameNotifyIds.h"
#include "tests/battle/actors/ActorsTest.h"

namespace Kiv::Battle3 {
namespace {

/// Notes the animations that the timelines ask for, as "actor name".
struct Audience : MVCController {
  List<std::string> seen;
  void OnRegister() override { notifier->AddNotify(BattleMsgID::AVATAR_ANIMATION, {this, &Audience::see}); }
  void see(NotifyArg& arg) {
    seen.add(format(
        "{0} {1}", arg.As<Ref<AvatarInfo>>(0)->id, arg.As<Ref<TimelineEventActorAnimation>>(1)->animName));
  }
};

struct DirectorTest : ActorsTest {
  Ref<Audience> audience = make<Audience>();
  // A reference into the audience, so audience must be declared before it and be built first.
  List<std::string>& seen = audience->seen;

  DirectorTest() {
    mvc().Register(audience);
    // Counting starts before the field does, so a notice sent while it starts up is counted too.
    count(GameNotifyIds::HIDE_SCREEN_LOADING);
    FieldTest::begin();
    // Builds one group as JSON: $0 becomes the group type and $1 the animation name, so
    // reaction(52, "hurt") asks for the animation "hurt".
    auto reaction = [](int type, const char* name) {
      return filled(
          R"({"groupType": $0, "evtPos": [{"evtType": 1}], "actorAnimation": [{"animName": "$1"}]})", type,
          name);
    };
    timeline(TimelineConfigCache::MONSTER,
             reaction(50, "comes") + "," + reaction(52, "hurt") + "," + reaction(54, "dies"));
  }
  void bringIn(const std::string& actors) {
    say(actors);
    // Two seconds let the newcomers arrive; clearing comes after that, or their animations would
    // mix with those that the test is about.
    clock.advance(2);
    seen.clear();
  }
  /// An attack group for each of these events, a second apart.
  void attackWith(const List<TimelineEventType>& events) {
    auto attack = make<TimelineConfig>();
    for (TimelineEventType event : events) {
      auto group = attack->timeline.add(make<TimelineEventGroup>());
      group->groupType = TimelineEventGroupType::SkillAttack;
      // The group is already in the list, so the first event gets 0.5, the second 1.5 and the
      // third 2.5. A test that advances by whole seconds thus looks midway between two events.
      group->Add(event, float(attack->timeline.size()) - 0.5f);
    }
    asset("Export/Skills/furball/attack", attack);
  }
  /// Actor 1 strikes actor 2, whose attributes end like this.
  void strike(int act, float damage, const std::string& end) {
    // Three messages of state 15 make up the strike: the cast, the damage with its hit flags, and
    // the final attributes. $2 lands inside the braces of curAttrs, so end is a bare list of pairs
    // such as "11": 700.
    say(filled(
        R"({"type": 1, "state": 15, "caster": 1, "skill": 3001, "times": 1, "targets": [{"camp": 2, "slot": 1}]},)"
        R"({"type": 5, "state": 15, "actor": 2, "caster": 1, "skill": 3001, "act": $0, "val": $1},)"
        R"({"type": 3, "state": 15, "actor": 2, "caster": 1, "skill": 3001, "curAttrs": {$2}})",
        act, damage, end));
  }
};

constexpr int hurt = HitAction::Hit | HitAction::ShowHp, killing = HitAction::Death | HitAction::ShowHp;

TEST_F(DirectorTest, NewActorsComeOneAfterAnother) {
  say(create(1, 1, 2) + "," + create(2, 1, 1) + "," + create(3, 2, 4) + "," + create(4, 2, 1));
  clock.advance(0.9);
  // Camp 2 arrives before camp 1, and within a camp the lower slot goes first: actor 4 has slot 1
  // and actor 3 has slot 4, though the messages name them the other way round.
  EXPECT_EQ(seen, (List<std::string>{"4 comes", "3 comes"}));
  clock.advance(1);
  EXPECT_EQ(seen.slice(2), (List<std::string>{"2 comes", "1 comes"}));
  EXPECT_EQ((*heard)[GameNotifyIds::HIDE_SCREEN_LOADING], 1);
}

TEST_F(DirectorTest, ASkillWithSeveralBlowsSharesItsDamage) {
  struct Case {
    const char* what;
    int shield, act;
    float damage;
    const char* end;                             // attributes as the logic says them
    std::vector<std::pair<float, float>> steps;  // health and shield after each blow
    const char* last;                            // reaction
  };
  bringIn(create(1, 1, 1) + "," + create(2, 2, 1));
  attackWith(List<TimelineEventType>::filled(3, TimelineEventType::AttackOn));
  // Each of the three blows takes a third of the damage, and the last one settles on what the
  // logic said. With a shield of 50 and damage of 90, the first blow leaves 20 of the shield, the
  // second uses up those 20 and 10 of the health, and the third takes 30 more, which gives 960.
  // Damage of 2 is not split at all: the last blow takes it whole.
  for (
      const Case& each : std::vector<Case>{
          {"a hit", 0, hurt, -300, R"("11": 700)", {{900, 0}, {800, 0}, {700, 0}}, "2 hurt"},
          {"death comes last",
           0,
           killing,
           -1000,
           R"("11": 0)",
           {{666.67f, 0}, {333.33f, 0}, {0, 0}},
           "2 dies"},
          {"the shield goes first",
           50,
           hurt,
           -90,
           R"("11": 960, "209": 0)",
           {{1000, 20}, {990, 0}, {960, 0}},
           "2 hurt"},
          {"too little to share", 0, hurt, -2, R"("11": 998)", {{1000, 0}, {1000, 0}, {998, 0}}, "2 hurt"}}) {
    // The cases share one actor, and the killing case leaves it with no health, so both attributes
    // are set anew for each case.
    actor(2)->curAttr = {{ActorAttributeKey::HP, 1000}, {ActorAttributeKey::Shield, float(each.shield)}};
    seen.clear();
    strike(each.act, each.damage, each.end);
    for (size_t i = 0; i < 3; ++i) {
      clock.advance(1);
      EXPECT_NEAR(actor(2)->hp(), each.steps[i].first, 0.1) << each.what << i;
      EXPECT_NEAR(actor(2)->Shield(), each.steps[i].second, 0.1) << each.what << i;
      // The cast state lasts through the first two blows and is over once the third has landed.
      EXPECT_EQ(battle->currentStateId == BattleStateId::RoundCast, i < 2)
          << "the battle waits for the blows";
    }
    EXPECT_EQ(seen, (List<std::string>{"2 hurt", "2 hurt", each.last})) << each.what;
  }
}

TEST_F(DirectorTest, BlowsLandThoughTheTimelineForgetsThem) {
  bringIn(create(1, 1, 1) + "," + create(2, 2, 1));
  attackWith({TimelineEventType::AttackOn, TimelineEventType::Stub});
  strike(hurt, -300, R"("11": 700)");
  clock.advance(2);
  EXPECT_EQ(actor(2)->hp(), 700);
  // The list is read only after a message of another state has had a second to play, so a blow
  // repeated on leaving the cast would show up as a third entry.
  say(R"({"type": 12, "state": 16})");
  clock.advance(1);
  EXPECT_EQ(seen, (List<std::string>{"2 hurt", "2 hurt"})) << "each of them once";
}

TEST_F(DirectorTest, BlowsLandThoughTheCasterLeaves) {
  bringIn(create(1, 1, 1) + "," + create(2, 2, 1));
  attackWith({TimelineEventType::AttackOn});
  strike(killing, -1000, R"("11": 0)");
  // The blow is due at 0.5, so at 0.3 it is still pending when the caster is removed. The target
  // must be dead at once, without another step of the clock.
  clock.advance(0.3);
  tell(BattleMsgID::AVATAR_REMOVE, 1);
  EXPECT_TRUE(actor(2)->isDead());
}

TEST_F(DirectorTest, SeveralChangesOfOneActorAreShownAsOne) {
  bringIn(create(2, 2, 1));
  // Everything here belongs to state 10 and is shown together. The two losses give one reaction,
  // and buff 8 is added and taken away again, so only buff 9 with configuration 502 is left. Actor
  // 17 is not on the field, and its message must not disturb the others.
  say(R"({"type": 5, "state": 10, "actor": 2, "act": 9, "val": -10}, {"type": 3, "state": 10, "actor": 2, "curAttrs": {"11": 990, "13": 5}},
         {"type": 5, "state": 10, "actor": 2, "act": 3, "val": -15}, {"type": 3, "state": 10, "actor": 2, "curAttrs": {"11": 975}},
         {"type": 2, "state": 10, "actor": 2, "buffId": 8, "buffCfgId": 501, "lifeTime": 2, "act": 1},
         {"type": 2, "state": 10, "actor": 2, "buffId": 9, "buffCfgId": 502, "lifeTime": 2, "act": 1},
         {"type": 2, "state": 10, "actor": 2, "buffId": 8, "buffCfgId": 501, "lifeTime": 0, "act": 4},
         {"type": 5, "state": 10, "actor": 17, "act": 9, "val": -1})");
  clock.frames(10);
  EXPECT_EQ(seen, (List<std::string>{"2 hurt"}));
  EXPECT_EQ(actor(2)->hp(), 975);
  // The later attributes do not mention 13, so the 5 from the earlier message has to survive: new
  // attributes are merged into the old ones.
  EXPECT_EQ(actor(2)->GetCurrentAttr(ActorAttributeKey::Defence), 5);
  // An ASSERT, because the next check reads the first element and needs the list to have one.
  ASSERT_EQ(actor(2)->buffs.size(), 1);
  EXPECT_EQ(actor(2)->buffs[0]->configId, 502);
}

TEST_F(DirectorTest, ASnapshotRestoresTheField) {
  bringIn(create(2, 2, 1) + "," + create(3, 2, 2) + "," + create(4, 2, 3));
  say(R"({"type": 2, "state": 10, "actor": 2, "buffId": 5, "buffCfgId": 501, "act": 1}, {"type": 2, "state": 10, "actor": 2, "buffId": 6, "buffCfgId": 502, "act": 1},
         {"type": 2, "state": 10, "actor": 4, "buffId": 9, "buffCfgId": 501, "act": 1})");
  clock.frames(10);
  count(BattleMsgID::AVATAR_SHOWUP);
  std::string left = create(2, 2, 1, 400), fresh = create(7, 1, 1);
  // Cuts the actor's object out of a create message: 13 is the length of the key with its quotes,
  // colon and blank, and the last character left off is the brace that closes the message.
  auto entry = [](const std::string& message) {
    size_t from = message.find("\"actorInfo\": ") + 13;
    return message.substr(from, message.size() - from - 1);
  };
  std::string first = replaced(
      entry(left), "\"skills\"", R"("buffs": [{"id": 6, "cfgId": 502}, {"id": 7, "cfgId": 503}], "skills")");
  // The snapshot describes actor 2 anew, brings in actor 7, names actor 4 by its id alone and
  // leaves out actor 3, who therefore has to go. Actor 2 had buffs 5 and 6 and is given 6 and 7,
  // so 5 must disappear.
  say(R"({"type": 10, "intputActor": 7, "inputSkills": [{"skill": 3001, "targets": [{"camp": 2, "slot": 1}]}], "actors": [)" +
      first + "," + entry(fresh) + R"(, {"actorId": 4}]})");
  ASSERT_TRUE(waitFor([&] { return model()->caster && !actor(3); }));

  EXPECT_EQ(actor(2)->hp(), 400);
  EXPECT_EQ(actor(2)->buffs.map([](auto& buff) { return buff->buffId; }), (List<int>{6, 7}));
  EXPECT_EQ(actor(4)->hp(), 1000) << "what a snapshot leaves out stays";
  EXPECT_EQ(actor(4)->buffs.size(), 1);
  EXPECT_EQ(seen, (List<std::string>{"7 idle"}));
  ASSERT_TRUE(actor(7));
  EXPECT_EQ(model()->caster, actor(7));
  EXPECT_TRUE(actor(7)->GetSkill(3001)->CanBeCast()) << "or the first turn would be lost";
  EXPECT_EQ((*heard)[BattleMsgID::AVATAR_SHOWUP], 1) << "or nobody could tap him";

  say(R"({"type": 4, "state": 10, "actor": 7, "skill": 3001})");
  clock.advance(1);
  EXPECT_FALSE(actor(7)->GetSkill(3001)->CanBeCast()) << "now it reaches nobody";
}

TEST_F(DirectorTest, ARoomCannotFillTheMemory) {
  List<std::string> actors, buffs;
  // Starting from 2, this makes MOST_ACTORS + 19 actors; with actor 1, who is brought in first to
  // carry the buffs, that is 20 more than the field takes.
  for (int id = 2; id <= MOST_ACTORS + 20; ++id) actors.add(create(id, 2, 1));
  for (int id = 1; id <= MOST_BUFFS + 20; ++id)
    buffs.add(filled(
        R"({"type": 2, "state": 10, "actor": 1, "buffId": $0, "buffCfgId": 501, "lifeTime": 2, "act": 1})",
        id));
  bringIn(create(1, 2, 1));
  count(BattleMsgID::APPEND_BUFF);
  say(join(buffs, ","));
  clock.frames(10);
  EXPECT_EQ(actor(1)->buffs.size(), MOST_BUFFS);
  EXPECT_EQ((*heard)[BattleMsgID::APPEND_BUFF], MOST_BUFFS) << "or the icons would be too many";
  bringIn(join(actors, ","));
  EXPECT_EQ(model()->allAvatars().size(), MOST_ACTORS);
  EXPECT_EQ(complaints("at most"), 20);
}

TEST_F(DirectorTest, NothingBringsTheBattleToAHalt) {
  // Each message has something the battle cannot follow: a state it does not know, actors who are
  // not on the field, an error of the logic, and a turn for a caster who does not exist.
  say(R"({"type": 12, "state": 7}, {"type": 1, "state": 15, "caster": 9999, "skill": 1}, {"type": 5, "state": 15, "actor": 9999, "caster": 9999, "skill": 1},
         {"type": 3, "state": 16, "actor": 99}, {"type": 9, "code": 3}, {"type": 11, "state": 13, "caster": 55})");
  clock.frames(60);
  EXPECT_EQ(complaints("Unknown State 7!"), 1);
  EXPECT_EQ(complaints("Source:lua | Code:3"), 1);
  // Two messages name actor 9999, yet the complaint is made once.
  EXPECT_EQ(complaints("找不到Actor(9999)"), 1);
  EXPECT_EQ(logic->heard, (List<std::string>{R"([{"type":102, "serial":"1"}])"}))
      << "nobody's turn is answered too";
  EXPECT_EQ((*heard)[GameNotifyIds::HIDE_SCREEN_LOADING], 1) << "though no wave has begun";
}

}  // namespace
}  // namespace Kiv::Battle3
