#pragma once
#include "assets/TimelineConfig.h"
#include "battle/actors/AvatarController.h"
#include "battle/actors/BattleEffectController.h"
#include "battle/autoplay/ActorAgent.h"
#include "battle/timelines/TimelineMovementManager.h"
#include "tests/battle/BattleTest.h"

namespace Kiv::Battle3 {

/// A battle with a field, on which boxes stand for the actors: the player's side on the left.
struct ActorsTest : FieldTest {
  ActorsTest() {
    auto rig = Node::create("BattleMap");
    rig->tag = "Scene(Camera)";
    auto place = [](const std::string& name, Vec3 at, const Ref<Node>& parent) {
      auto node = Node::create(name, parent.get());
      node->setPosition(at);
      return node;
    };
    place("Center", {0, 0, 0}, rig);
    place("Effect_center_player", {-4, 0, 0}, rig);
    place("Effect_center_enemy", {4, 0, 0}, rig);
    place("Camera", {0, 3, -9}, rig);
    auto heros = place("Heros", {0, 0, 0}, rig), enemys = place("Enemys", {0, 0, 0}, rig);
    for (int i = 0; i < 6; ++i) {
      place("cell", {-4, 0, float(i)}, heros);
      place("cell", {4, 0, float(i)}, enemys);
    }
  }
  /// Those who are there from the start: ids with camp and slot.
  void begin(const std::string& actors) {
    FieldTest::begin();
    mvc().Register<AvatarController>().Register<BattleEffectController>();
    clock.frames(2);
    say(actors);
    clock.advance(2);  // they come one after another
  }
  void asset(const std::string& address, Ref<Object> asset) {
    scene->Dependencies()->PushInto(address, asset);
  }
  void timeline(const std::string& address, const std::string& groups) {
    asset(address, read<Ref<TimelineConfig>>(R"({"timeline": [)" + groups + "]}"));
  }

  /// A template of an effect, with these members.
  void effect(const std::string& name, const std::string& members) {
    prefab("Effect/Skill/" + name,
           filled(R"({"name": "$0", "components": [{"is": "BattleEffect", $1}]})", name, members));
  }
  void prefab(const std::string& address, const std::string& json) {
    auto made = make<Template>();
    made->plan = readNodePlan(parseJson(json).value);
    asset(address, made);
  }
  /// As a timeline sends it.
  template <class... Params>
  void tell(NotifyId id, const Params&... params) {
    messages().Send(id, make<NotifyArg>(Value::of(params...)), true);
  }

  Ref<TimelineManager> timelines() { return mvc().Find<DirectorController>()->timelineMgr; }
  Ref<AvatarInfo> actor(int id) { return model()->FindAvatarInfo(id); }
  Ref<Node> body(int id) { return &actor(id)->avatarView->node(); }
  static bool near(Vec3 a, Vec3 b) { return glm::length(a - b) < 0.01f; }
};

}  // namespace Kiv::Battle3
