#include "tests/battle/actors/ActorsTest.h"

namespace Kiv::Battle3 {
namespace {

TEST_F(ActorsTest, RunsUpStrikesAndComesBack) {
  begin(create(1, 1, 1) + "," + create(2, 2, 1));
  EXPECT_TRUE(near(body(1)->position(), {-4, 0, 0}));
  EXPECT_GT(body(1)->forward().x, 0.99f);
  EXPECT_LT(body(2)->forward().x, -0.99f);

  const char* way =
      R"("movement": {"curveZ": {"keys": [{"time": 0, "value": 0, "out": 2}, {"time": 0.5, "value": 1, "in": 2}]}})";
  timeline(
      "Export/Skills/furball/attack",
      filled(R"(
    {"groupType": 1, "events": [{"is": "TimelineEventActorMove", "evtTime": 0, $0}]},
    {"groupType": 3, "events": [{"is": "TimelineEventAttackOn", "evtTime": 1}]},
    {"groupType": 2, "events": [{"is": "TimelineEventActorMove", "evtTime": 1.5, "jumpBack": true, $0},
                                {"is": "TimelineEventActorRotate", "evtTime": 2.1, "to": 1, "time": 0.1}]})",
             way));
  say(R"({"type": 1, "state": 15, "actor": 1, "caster": 1, "skill": 3001, "times": 1, "targets": [{"camp": 2, "slot": 1}]},
         {"type": 5, "state": 15, "actor": 2, "caster": 1, "skill": 3001, "act": 9, "val": -300},
         {"type": 3, "state": 15, "actor": 2, "caster": 1, "skill": 3001, "curAttrs": {"11": 700}})");

  clock.advance(0.8);
  EXPECT_TRUE(near(body(1)->position(), {4 - 1.3f, 0, 0})) << "in front of the other";
  EXPECT_EQ(actor(2)->hp(), 1000) << "nothing has hit yet";
  clock.advance(0.6);
  EXPECT_EQ(actor(2)->hp(), 700);
  clock.advance(1.2);
  EXPECT_TRUE(near(body(1)->position(), {-4, 0, 0}));
  EXPECT_GT(body(1)->forward().x, 0.99f);
  EXPECT_TRUE(mvc().Find<TimelineManager>()->IsAllActorIdle());
}

struct Blows : Object {
  List<std::string> heard;
};

/// What happens on a timeline, as "time group.attack".
struct TimelineTest : ActorsTest {
  Ref<TimelineManager> manager = make<TimelineManager>();
  Ref<AvatarInfo> info = make<AvatarInfo>();
  Ref<Blows> blows = make<Blows>();
  int ticks = 0;

  Ref<TimelineEventGroup> group(TimelineEventGroupType type, const List<float>& times) {
    auto made = make<TimelineEventGroup>();
    made->groupType = type;
    for (float time : times) made->events.add(make<TimelineEventAttackOn>())->evtTime = time;
    return made;
  }
  IAvatarTimelines::Setup listen() {
    return {
        blows, [this](Schedule& schedule) {
          std::string name = std::to_string(int(schedule.group)) + "." + std::to_string(schedule.attackIndex);
          schedule.onApplyActorAttackIndex = {blows, [this, name] { note(name); }};
        }};
  }
  IAvatarTimelines::Finish finish() {
    return {blows, [this] { note("end"); }};
  }
  void note(const std::string& what) { blows->heard.add(format("{0:F1} ", ticks * 0.1) + what); }
  List<std::string> play(int count) {
    for (int i = 0; i < count; ++i) {
      ++ticks;
      manager->Tick(0.1f);
    }
    return std::exchange(blows->heard, {});
  }
};

TEST_F(TimelineTest, GroupsOfASkillShareTheirStart) {
  using enum TimelineEventGroupType;
  manager->AddScheduleGroups(
      *info,
      {group(SkillStarting, {0.05f}), group(SkillAttack, {0.35f, 0.15f}), group(SkillAttack, {0.35f}),
       group(SkillEnding, {0.55f})},
      listen(), finish(), true);
  EXPECT_TRUE(manager->IsAnyActorHasSecheduleOf(SkillAttack));
  EXPECT_EQ(play(5), (List<std::string>{"0.1 1.0", "0.2 3.0", "0.4 3.0", "0.4 3.1"}));
  EXPECT_FALSE(manager->IsAnyActorHasSecheduleOf(SkillAttack));
  manager->AddScheduleGroup(*info, group(Hurt, {0}), listen(), {}, false);   // a blow interrupts,
  manager->AddScheduleGroup(*info, group(Die, {0.1f}), listen(), {}, true);  // what is appended waits
  EXPECT_EQ(play(5), (List<std::string>{"0.6 52.0", "0.6 2.2", "0.6 end", "0.7 54.0"}));
  EXPECT_TRUE(manager->IsAllActorIdle());
}

TEST_F(TimelineTest, AnEmptyGroupEndsToo) {
  manager->AddStub(*info, 0.5f);
  play(2);
  manager->AddScheduleGroup(*info, group(TimelineEventGroupType::Miss, {}), {}, finish(), false);
  EXPECT_EQ(play(1).size(), 1);
}

TEST_F(ActorsTest, WaysAreCurved) {
  struct Case {
    const char* movement;
    float time;
    Vec3 there;
  };
  const Case cases[] = {
      {"{}", 0.5f, {0, 0, 2}},
      {"{}", 1.1f, {0, 0, 4}},
      {R"({"deltaEnd": -1})", 0.5f, {0, 0, 1.5f}},
      {R"({"deltaEnd": -1})", 2, {0, 0, 3}},
      {R"({"curveY": {"keys": [{"time": 0, "value": 2}, {"time": 1, "value": 2}]}})", 0.5f, {0, 2, 2}},
      {R"({"curveX": {"keys": [{"time": 0, "value": 1}, {"time": 1, "value": 1}]}})", 0.5f, {1, 0, 2}},
  };
  for (const Case& one : cases) {
    auto ways = make<TimelineMovementManager>();
    auto thing = Node::create("thing");
    ways->AddMovement(thing, read<Ref<TimelineMovement>>(one.movement), {0, 0, 4});
    ways->Tick(one.time);
    EXPECT_TRUE(near(thing->position(), one.there)) << one.movement << " " << thing->position().z;
  }
}

TEST_F(ActorsTest, AnotherFormTakesThePlaceAndGivesItBack) {
  begin(create(1, 1, 2) + "," + create(2, 2, 2));
  auto change = [&](int monster) {
    auto event = make<TimelineEventActorTransform>();
    event->monsterId = monster;
    event->restore = monster == 0;
    messages().Send(BattleMsgID::AVATAR_TRANSFORME, make<NotifyArg>(Value::of(actor(2), event)), true);
  };
  count(BattleMsgID::AVATAR_TRANSFORME_COMPLETE);
  auto first = actor(2)->avatarView.lock();
  change(0);
  change(5001);  // he is one already
  EXPECT_EQ((*heard)[BattleMsgID::AVATAR_TRANSFORME_COMPLETE], 0);
  change(5010);
  auto king = actor(2)->avatarView.lock();
  EXPECT_EQ(king->timelinePrefix, "furball_king");
  EXPECT_TRUE(near(king->node().position(), {4, 0, 1}));
  EXPECT_FLOAT_EQ(king->node().scale().x, 1.8f);
  change(0);
  EXPECT_EQ(actor(2)->avatarView.lock(), first);
  EXPECT_EQ((*heard)[BattleMsgID::AVATAR_TRANSFORME_COMPLETE], 2);
  clock.advance(1.2);
  EXPECT_FALSE(king);
  EXPECT_TRUE(first);
}

TEST_F(ActorsTest, LoopingEffectsStayUntilTheLastStop) {
  begin(create(1, 1, 1) + "," + create(2, 2, 1));
  auto effect = [&](const char* name, const char* members) {
    auto made = make<Template>();
    made->plan = readNodePlan(
        parseJson(filled(R"({"name": "$0", "components": [{"is": "BattleEffect", $1}]})", name, members))
            .value);
    asset("Effect/Skill/" + std::string(name), made);
  };
  effect("halo", R"("loop": true, "anchor": 2)");
  effect("flash", R"("time": 0.5, "anchor": 1)");
  auto effects = mvc().Find<BattleEffectController>();
  auto shown = [&](int id, const char* name) {
    return bool(body(id)->descendant(std::string(name) + "(Clone)"));
  };

  effects->PlayAvatarVFX({1, 2}, "halo");
  effects->PlayAvatarVFX({1}, "halo");
  effects->StopAvatarVfx(1, "halo");
  effects->StopAvatarVfx(2, "halo");
  EXPECT_TRUE(shown(1, "halo"));
  EXPECT_FALSE(shown(2, "halo"));
  effects->StopAvatarVfx(1, "halo");
  EXPECT_FALSE(shown(1, "halo"));

  effects->PlayAvatarVFX({2}, "flash");
  clock.advance(0.4);
  EXPECT_TRUE(shown(2, "flash"));
  clock.advance(0.2);
  EXPECT_FALSE(shown(2, "flash"));
  effects->PlayAvatarVFX({1}, "nowhere");
  EXPECT_EQ(findNode("EffectPool"), nullptr) << "idle effects cannot be seen";
}

}  // namespace
}  // namespace Kiv::Battle3
