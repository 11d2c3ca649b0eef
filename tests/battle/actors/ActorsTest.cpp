/*
 * Plays short battles by advancing a clock step by step and compares what the field shows at
 * chosen moments. A test lays out its actors, timelines and effects, then feeds battle messages as
 * JSON through say() or sends a notification through tell(), and looks at positions, health and
 * components afterwards. The timeline tests leave the battle out: they tick a manager of their own
 * by 0.1 s and collect its callbacks as text. Assets have to be in place before the message that
 * needs them.
 */
#include "tests/battle/actors/ActorsTest.h"

#include "battle/for_scripts/SkillEvents.h"

namespace Kiv::Battle3 {
namespace {

TEST_F(ActorsTest, RunsUpStrikesAndComesBack) {
  begin(create(1, 1, 1) + "," + create(2, 2, 1));
  EXPECT_TRUE(near(body(1)->position(), {-4, 0, 0}));
  EXPECT_GT(body(1)->forward().x, 0.99f);
  EXPECT_LT(body(2)->forward().x, -0.99f);

  // The curve leads from 0 to 1 in half a second, and a tangent of 2 at both ends is exactly that
  // slope, so the run is even.
  const char* way =
      R"("movement": {"curveZ": {"keys": [{"time": 0, "value": 0, "out": 2}, {"time": 0.5, "value": 1, "in": 2}]}})";
  // The groups count their times from one common start: the run takes 0 to 0.5 s, the blow falls
  // at 1 s, the jump back takes 1.5 to 2 s and the turn 2.1 to 2.2 s. The checks at 0.8, 1.4 and
  // 2.6 s lie between these moments.
  timeline(
      "Export/Skills/furball/attack",
      filled(R"(
    {"groupType": 1, "evtPos": [{"evtType": 2}], "actorMove": [{"evtTime": 0, $0}]},
    {"groupType": 3, "evtPos": [{"evtType": 31}], "attackOn": [{"evtTime": 1}]},
    {"groupType": 2, "evtPos": [{"evtType": 2}, {"evtType": 3}],
     "actorMove": [{"evtTime": 1.5, "jumpBack": true, $0}],
     "actorRotate": [{"evtTime": 2.1, "to": 1, "time": 0.1}]})",
             way));
  // The health of 700 arrives together with the skill, but must not show on the actor before the
  // blow at 1 s.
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
  EXPECT_TRUE(timelines()->IsAllActorIdle());
}

struct Blows : Object {
  List<std::string> heard;
};

/// What happens on a timeline, as "time group.attack".
struct TimelineTest : ActorsTest {
  Ref<TimelineManager> manager = Node::create("timelines")->add<TimelineManager>();
  Ref<AvatarInfo> info = make<AvatarInfo>();
  Ref<Blows> blows = make<Blows>();
  int ticks = 0;

  Ref<TimelineEventGroup> group(TimelineEventGroupType type, const List<float>& times) {
    auto made = make<TimelineEventGroup>();
    made->groupType = type;
    for (float time : times) made->Add(TimelineEventType::AttackOn, time);
    return made;
  }
  // The manager hands over each schedule so that a listener can be attached. The cast to a
  // reference throws for another kind of event, so groups played with this may hold nothing but
  // AttackOn.
  TimelineManager::Setup listen() {
    return {
        blows, [this](Schedule& schedule) {
          std::string name = std::to_string(int(schedule.group)) + "." + std::to_string(schedule.attackIndex);
          dynamic_cast<Timeline::ScheduleAttackOn&>(schedule).onApplyActorAttackIndex = {
              blows, [this, name] { note(name); }};
        }};
  }
  TimelineManager::Finish finish() {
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
  // An event is heard in the first tick that reaches it: 0.05 at 0.1, 0.15 at 0.2, both 0.35 at
  // 0.4. The times of a group need not be given in order. The ending at 0.55 is still to come
  // after five ticks.
  manager->AddScheduleGroups(
      *info,
      {group(SkillStarting, {0.05f}), group(SkillAttack, {0.35f, 0.15f}), group(SkillAttack, {0.35f}),
       group(SkillEnding, {0.55f})},
      listen(), finish(), true);
  EXPECT_TRUE(manager->IsAnyActorHasSecheduleOf(SkillAttack));
  EXPECT_EQ(play(5), (List<std::string>{"0.1 1.0", "0.2 3.0", "0.4 3.0", "0.4 3.1"}));
  EXPECT_FALSE(manager->IsAnyActorHasSecheduleOf(SkillAttack));
  // Hurt is not appended, so it is heard in tick 0.6 beside the skill's ending, which is still
  // played. Die starts only after that tick, and its 0.1 is therefore heard at 0.7.
  manager->AddScheduleGroup(*info, group(Hurt, {0}), listen(), {}, false);   // a blow interrupts,
  manager->AddScheduleGroup(*info, group(Die, {0.1f}), listen(), {}, true);  // what is appended waits
  EXPECT_EQ(play(5), (List<std::string>{"0.6 52.0", "0.6 2.2", "0.6 end", "0.7 54.0"}));
  EXPECT_TRUE(manager->IsAllActorIdle());
}

TEST_F(TimelineTest, AnEmptyGroupEndsToo) {
  // Of the stub's 0.5 s only 0.2 s have passed. A group without events that is not appended must
  // still call its finish in the very next tick, or whoever waits for it would never go on.
  manager->AddStub(*info, 0.5f, true);
  play(2);
  manager->AddScheduleGroup(*info, group(TimelineEventGroupType::Miss, {}), {}, finish(), false);
  EXPECT_EQ(play(1).size(), 1);
}

TEST_F(TimelineTest, WhatTheLastScheduleAppendsIsPlayedWhole) {
  using enum TimelineEventGroupType;
  auto die = [this] { manager->AddScheduleGroup(*info, group(Die, {0, 0.1f}), listen(), {}, true); };
  // The finish callback adds a group in the middle of a tick. Hurt ends in tick 0.3, and the
  // appended events at 0 and 0.1 are heard in the two ticks after it; the tick that adds them must
  // not swallow either.
  manager->AddScheduleGroup(*info, group(Hurt, {0.25f}), listen(), {blows, die}, false);
  EXPECT_EQ(play(6), (List<std::string>{"0.3 52.0", "0.4 54.0", "0.5 54.0"}));
}

TEST(TimelineEventGroup, IsEditedByKindAndTime) {
  using enum TimelineEventType;
  using Events = List<Ref<TimelineEvent>>;
  auto group = make<TimelineEventGroup>();
  auto inOrder = [&] {
    Events events;
    for (auto each = group->GetEnumerator(); each->MoveNext();) events.add(each->Current());
    return events;
  };
  // Until Sort() is called, the whole group and the list of one kind both keep the order of
  // adding. The duration is the latest time, 2, wherever that event stands.
  auto late = group->Add(ActorAnimation, 2), flash = group->Add(PlayVFX, 1),
       early = group->Add(ActorAnimation, 0), middle = group->Add(ActorAnimation, 1.5f);
  EXPECT_EQ(inOrder(), (Events{late, flash, early, middle}));
  EXPECT_EQ(group->GetEventListOf(ActorAnimation), (Events{late, early, middle}));
  EXPECT_EQ(group->duration(), 2);
  group->Sort();
  group->Remove(flash);
  group->Remove(flash);
  EXPECT_EQ(inOrder(), (Events{early, middle, late}));
  // The index counts in the sorted order of the whole group, so 0 is the event at time 0.
  group->RemoveAt(0);
  EXPECT_EQ(inOrder(), (Events{middle, late})) << "the others have moved up in their list";
  EXPECT_THROW(group->GetEventListOf(TimelineEventType(7)), Failure);
  EXPECT_FALSE(TimelineEventFactory::CreateTimelineEvent(TimelineEventType(7)));
}

TEST(SkillEvents, EachKindHasItsClass) {
  using namespace Battle2;
  // Kinds 0 to 11 each lead to a class whose object reports that same kind; 12 is the first
  // without one. A new kind has to move both bounds.
  for (int kind = 0; kind < 12; ++kind)
    EXPECT_EQ(create(*SkillEvent::GetEventClassMap(SkillEvents(kind))).as<SkillEvent>()->evtName,
              SkillEvents(kind));
  EXPECT_FALSE(SkillEvent::GetEventClassMap(SkillEvents(12)));
}

TEST_F(ActorsTest, WaysAreCurved) {
  struct Case {
    const char* movement;
    float time;
    Vec3 there;
  };
  // The way leads to z 4 and takes one second, so 0.5 s gives 2 and 1.1 s stays at 4. A deltaEnd
  // of -1 shortens it to 3, hence 1.5 at half time. A curve for X or Y is added to the straight
  // way: a constant 2 lifts the thing by 2 and leaves z alone.
  const Case cases[] = {
      {"{}", 0.5f, {0, 0, 2}},
      {"{}", 1.1f, {0, 0, 4}},
      {R"({"deltaEnd": -1})", 0.5f, {0, 0, 1.5f}},
      {R"({"deltaEnd": -1})", 2, {0, 0, 3}},
      {R"({"curveY": {"keys": [{"time": 0, "value": 2}, {"time": 1, "value": 2}]}})", 0.5f, {0, 2, 2}},
      {R"({"curveX": {"keys": [{"time": 0, "value": 1}, {"time": 1, "value": 1}]}})", 0.5f, {1, 0, 2}},
  };
  for (const Case& one : cases) {
    auto ways = Node::create("ways")->add<TimelineMovementManager>();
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
    tell(BattleMsgID::AVATAR_TRANSFORME, actor(2), event);
  };
  count(BattleMsgID::AVATAR_TRANSFORME_COMPLETE);
  auto first = actor(2)->avatarView.lock();
  first->gameActor->animationLayerName = "stunned";
  // Neither request may announce a completion: there is no other form to leave yet, and 5001 is
  // what he already is.
  change(0);
  change(5001);  // he is one already
  EXPECT_EQ((*heard)[BattleMsgID::AVATAR_TRANSFORME_COMPLETE], 0);
  change(5010);
  auto king = actor(2)->avatarView.lock();
  EXPECT_EQ(king->timelinePrefix, "furball_king");
  EXPECT_TRUE(near(king->node().position(), {4, 0, 1}));
  EXPECT_FLOAT_EQ(king->node().scale().x, 1.8f);
  // The first form was left while its layer was "stunned". Clearing the layer here shows that the
  // way back takes over the present value and not the old one.
  EXPECT_EQ(std::exchange(king->gameActor->animationLayerName, ""), "stunned");
  change(0);
  EXPECT_EQ(actor(2)->avatarView.lock(), first);
  EXPECT_EQ(first->gameActor->animationLayerName, "") << "he woke in the other form";
  EXPECT_EQ((*heard)[BattleMsgID::AVATAR_TRANSFORME_COMPLETE], 2);
  clock.advance(1.2);
  // The variable still holds its reference, but that tests false once the component has been
  // destroyed.
  EXPECT_FALSE(king);
  EXPECT_TRUE(first);
}

TEST_F(ActorsTest, LoopingEffectsStayUntilTheLastStop) {
  begin(create(1, 1, 1) + "," + create(2, 2, 1));
  effect("halo", R"("loop": true, "anchor": 2)");
  effect("flash", R"("time": 0.5, "anchor": 1)");
  auto effects = mvc().Find<BattleEffectController>();
  auto shown = [&](int id, const char* name) {
    return body(id)->componentsBelow<BattleEffect>().any([&](auto& each) {
      return each->node().name.starts_with(name);
    });
  };

  // Actor 1 gets the halo twice and so needs two stops; actor 2 loses it with the first.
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
  // A name without a template shows nothing. The second flash takes over the effect that ended at
  // 0.5 s, so two halos and one flash make 3, of which only the flash is active.
  effects->PlayAvatarVFX({1}, "nowhere");
  effects->PlayAvatarVFX({1}, "flash");
  EXPECT_EQ(all<BattleEffect>(true).size(), 3) << "they are used again";
  EXPECT_EQ(all<BattleEffect>().size(), 1) << "idle ones cannot be seen";
}

TEST_F(ActorsTest, ABulletFliesToEachTarget) {
  begin(create(1, 1, 1) + "," + create(2, 2, 1) + "," + create(3, 2, 3));
  effect("arrow", R"("time": 1.5)");
  auto bullet = make<TimelineEventFireBullet>();
  bullet->vfxName = "arrow";
  // Nobody has the id 77, so two arrows fly and not three.
  tell(BattleMsgID::FIRE_BULLET, actor(1), List<int>{2, 77, 3}, bullet);
  auto arrows = all<BattleEffect>();
  ASSERT_EQ(arrows.size(), 2);
  EXPECT_TRUE(near(arrows[1]->node().position(), {-4, 0, 0}));
  // Both arrows have arrived after 1.2 s and stay until the effect's 1.5 s are over, so at 1.7 s
  // they are gone. Slot 3 is the cell at z 2.
  clock.advance(1.2);
  EXPECT_TRUE(near(arrows[0]->node().position(), {4, 0, 0}));
  EXPECT_TRUE(near(arrows[1]->node().position(), {4, 0, 2}));
  clock.advance(0.5);
  EXPECT_TRUE(all<BattleEffect>().empty());
}

TEST_F(ActorsTest, ABuffIsSeenWhileItLasts) {
  begin(create(1, 1, 1));
  effect("halo", R"("loop": true, "anchor": 1)");
  GameConfigMgr::Instance()->FindNewBuffData(501)->timeline = "blessed";
  timeline("Export/Buff/blessed", R"(
    {"groupType": 151, "evtPos": [{"evtType": 11}], "vfx": [{"vfxName": "halo", "actor": 1}]},
    {"groupType": 153, "evtPos": [{"evtType": 14}], "stopVfx": [{"vfxName": "halo", "actor": 1}]})");
  for (int act : {BuffAction::Add, BuffAction::Remove}) {
    say(filled(R"({"type": 2, "state": 10, "actor": 1, "buffId": 8, "buffCfgId": 501, "act": $0})", act));
    clock.advance(0.5);
    EXPECT_EQ(bool(body(1)->componentBelow<BattleEffect>()), act == BuffAction::Add);
  }
}

TEST_F(ActorsTest, WhoIsStunnedSwaysUntilItIsOver) {
  begin(create(1, 1, 1));
  constexpr const char* layer =
      R"({"groupType": $0, "evtPos": [{"evtType": 6}], "actorAnimationLayers": [{"animLayerName": "$1"}]})";
  timeline("Export/Buff/buff_stun", filled(layer, 151, "stunned") + "," + filled(layer, 153, ""));
  constexpr const char* reaction =
      R"({"groupType": $0, "evtPos": [{"evtType": 1}], "actorAnimation": [{"animName": "$1"}]})";
  timeline("Export/Skills/0/monster", filled(reaction, 52, "hit") + "," + filled(reaction, 54, "die"));
  auto moves = make<AnimatorController>();
  moves->layers.add({}).states = {{.name = "idle"}, {.name = "hit"}, {.name = "die"}};
  moves->layers.add({.name = "stunned", .weight = 0}).states = {{.name = "idle"}};
  auto animator = body(1)->add<Animator>();
  animator->setController(moves);
  // The animator was added after the actor had been set up, so the actor has to look for it again.
  actor(1)->avatarView->gameActor->Refresh();

  // The stunned layer is asked first: the state of the base layer is reported only while the
  // weight of layer 1 is 0.
  auto after = [&](const std::string& msg) {
    say(msg);
    clock.advance(0.5);
    return animator->weight(1) > 0 ? "sways" : animator->state();
  };
  auto buff = [&](int act) {
    return after(
        filled(R"({"type": 2, "state": 10, "actor": 1, "buffId": 8, "buffCfgId": 510, "act": $0})", act));
  };
  auto hit = [&](int act, int hp) {
    return after(filled(
        R"({"type": 3, "state": 10, "actor": 1, "curAttrs": {"11": $1}}, {"type": 5, "state": 10, "actor": 1, "act": $0})",
        act, hp));
  };
  EXPECT_EQ(buff(BuffAction::Add), "sways");
  // A hit leaves the swaying alone, but death ends it although the buff is still there. After
  // that, neither removing nor adding the buff may take the actor out of "die".
  EXPECT_EQ(hit(HitAction::Hit, 500), "sways");
  EXPECT_EQ(buff(BuffAction::Remove), "idle");
  buff(BuffAction::Add);
  EXPECT_EQ(hit(HitAction::Death, 0), "die");
  EXPECT_EQ(buff(BuffAction::Remove), "die");
  EXPECT_EQ(buff(BuffAction::Add), "die") << "a field that is taken up again tells of it once more";
}

TEST_F(ActorsTest, OnlyTheLivingCanBePicked) {
  begin(create(1, 1, 1));
  auto canBePickedAfter = [&](int act, int hp) {
    say(filled(
        R"({"type": 3, "state": 10, "actor": 1, "curAttrs": {"11": $1}}, {"type": 5, "state": 10, "actor": 1, "act": $0})",
        act, hp));
    clock.advance(0.5);
    return body(1)->componentBelow<BoxCollider>()->enabled();
  };
  EXPECT_FALSE(canBePickedAfter(HitAction::Death, 0));
  EXPECT_TRUE(canBePickedAfter(HitAction::Rivival, 500));
}

}  // namespace
}  // namespace Kiv::Battle3
