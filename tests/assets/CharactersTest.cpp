/*
 * Builds heroes, companions and monsters from the demo content and checks the finished models:
 * their parts, bones, animators and the weapons in their hands. A record or config row goes to a
 * constructer, `finish` runs ConstructAsync to its end, and the result is read through Skeleton,
 * FindBone and animators. Changing a record and building again shows what is kept and what is
 * replaced. References taken before a rebuild serve as probes, since they test false once their
 * object is destroyed. Builds that overlap, are stopped or lose their character are covered too.
 */
#include "assets/DisplaySequence.h"
#include "assets/HeroConstructer.h"
#include "assets/NpcConstructer.h"
#include "engine/render.h"
#include "tests/assets/DemoTest.h"

namespace Kiv {
namespace {

using enum HeroJobCategory;
constexpr auto MALE = CharacterGender::MALE, FEMALE = CharacterGender::FEMALE;

struct CharactersTest : DemoTest {
  static Ref<SkinnedMeshRenderer> bodyOf(const HeroConstructer& hero) {
    return hero.Skeleton->node().component<SkinnedMeshRenderer>();
  }
  // Gives the name of the bone's first child, or an empty string when the bone is missing or has
  // no child.
  static std::string weaponIn(const GameCharacter& character, const char* hand) {
    auto bone = character.FindBone(hand);
    return bone && bone->childCount() ? bone->child(0)->name : "";
  }
};

TEST_F(CharactersTest, AHeroIsPutTogetherFromItsParts) {
  auto maker = HeroConstructer::NewHeroConstructer(hero(JOB_KNIGHT, MALE));
  maker->PlayAnimation("idle");  // nothing yet
  finish(maker->ConstructAsync());
  ASSERT_TRUE(maker->Skeleton);

  auto body = bodyOf(*maker);
  // The helmet hides the hair; hands, body and legs show below their armour.
  EXPECT_EQ(body->mesh->parts.size(), 7);
  // A skinned mesh needs a material for each part and a bone for each bind pose, so the sizes have
  // to agree.
  EXPECT_EQ(body->materials.size(), 7);
  EXPECT_EQ(body->bones.size(), int(body->mesh->bindPoses.size()));
  EXPECT_TRUE(body->materials.all([](const Ref<Material>& one) { return bool(one); }));
  EXPECT_EQ(weaponIn(*maker, "tag_hand_left"), "shield_l(Clone)");
  EXPECT_EQ(weaponIn(*maker, "tag_hand_right"), "shield_r(Clone)");
  EXPECT_EQ(maker->animators.size(), 2) << "body and face";
  EXPECT_TRUE(maker->FindBone("head/eye") || maker->FindBone("eye"));
  EXPECT_EQ(maker->FindEffectMontPoint(EffectLocation::Head)->name, "n_Head_point");
  // For the camera the hero's own node is expected, not a point on the model.
  EXPECT_EQ(maker->FindEffectMontPoint(EffectLocation::Camera), &maker->node());
}

TEST_F(CharactersTest, ARebuildKeepsWhatIsTheSame) {
  auto record = hero(JOB_SAMURAI, FEMALE);
  auto maker = HeroConstructer::NewHeroConstructer(record);
  finish(maker->ConstructAsync());
  // Moves the model off its origin, so that the rebuild has a position it could lose.
  maker->Skeleton->node().setLocalPosition({1, 0, 0});
  maker->PlayAnimation("walk");
  clock.frames(10);
  float time = maker->animators[0]->normalizedTime();
  // The node itself is held, not its name, to tell the kept sword from a new one that looks the
  // same.
  auto sword = maker->FindBone("tag_hand_right")->child(0);
  auto old = maker->Skeleton;

  record->equipments[int(EquipSlotEnum::BODY)] = nullptr;
  finish(maker->ConstructAsync());
  // Taking the armour off replaces the whole skeleton, yet place, animation and weapon must carry
  // over to the new one.
  EXPECT_FALSE(old);
  EXPECT_EQ(maker->FindBone("tag_hand_right")->child(0), sword);
  EXPECT_EQ(maker->Skeleton->node().localPosition(), Vec3(1, 0, 0));
  EXPECT_EQ(maker->animators[0]->state(), "walk");
  EXPECT_GE(maker->animators[0]->normalizedTime(), time);

  // By the numbering in `hero`, 2021 is category 2, grade 2, slot 1. A changed weapon row is what
  // makes the old sword go.
  record->equipments[int(EquipSlotEnum::WEAPON)] = piece(2021);
  finish(maker->ConstructAsync());
  EXPECT_FALSE(sword);
  EXPECT_EQ(weaponIn(*maker, "tag_hand_left"), "dagger(Clone)");
}

TEST_F(CharactersTest, OfSeveralBuildsTheNewestCounts) {
  auto record = hero(JOB_WITCH, FEMALE);
  auto maker = HeroConstructer::NewHeroConstructer(record);
  auto owner = make<Object>();
  auto first = start(maker->ConstructAsync(), Keep{owner});
  record->equipments[0] = piece(6021);
  // Starts before the first build has had a frame to finish. Both tasks must be done as soon as
  // the first is, with the bow of row 6021 in hand.
  auto second = start(maker->ConstructAsync(), Keep{owner});
  ASSERT_TRUE(until([&] { return first.done(); }));
  EXPECT_TRUE(second.done()) << "whoever waits finds a finished model";
  EXPECT_EQ(weaponIn(*maker, "tag_hand_left"), "bow(Clone)");

  // One that is given up leaves the work to the one before.
  record->equipments[0] = piece(3021);
  first = start(maker->ConstructAsync(), Keep{owner});
  start(maker->ConstructAsync(), Keep{owner}).stop();
  ASSERT_TRUE(until([&] { return first.done(); }));
  EXPECT_EQ(weaponIn(*maker, "tag_hand_right"), "wand(Clone)");

  // Nothing is built for a character that is gone.
  auto gone = HeroConstructer::NewHeroConstructer(hero(JOB_PRIEST, MALE));
  auto building = start(gone->ConstructAsync(), Keep{owner});
  // Destroyed while its build is still open: the task must come to an end and not hang, and
  // nothing may be complained about.
  gone->Destroy();
  EXPECT_TRUE(until([&] { return building.done(); }));
  EXPECT_EQ(complaints(""), 0);
}

TEST_F(CharactersTest, MissingContentLeavesTheRestStanding) {
  auto record = hero(JOB_RANGER, MALE);
  record->hair = 77;
  record->face = 99;
  // Without a helmet the hair is wanted, so its absence is noticed: hair 77 is complained about as
  // m_hair_077.
  record->equipments[int(EquipSlotEnum::HEAD)] = nullptr;
  auto maker = HeroConstructer::NewHeroConstructer(record);
  finish(maker->ConstructAsync());
  ASSERT_TRUE(maker->Skeleton);
  // The missing face takes its animator with it, which leaves one of the two a whole hero has.
  EXPECT_EQ(maker->animators.size(), 1);
  EXPECT_GE(complaints("m_hair_077"), 1);

  auto npc = make<DAONPC>();
  npc->npcId = 12345;
  auto companion = NpcConstructer::NewNpcConstructer(npc);
  finish(companion->ConstructAsync());
  EXPECT_TRUE(companion->Skeleton->node().componentBelow<Renderer>()) << "something stands in for it";

  auto monster = MonsterConstructer::NewMonsterConstructer(make<ConfigMonsterShape>());
  finish(monster->ConstructAsync());
  EXPECT_FALSE(monster->Skeleton) << "its row names no model";

  // Weapons wait until there are hands again.
  maker->hero->gender = FEMALE;
  maker->displayData.gender = FEMALE;
  // Not awaited, so it meets a skeleton that is not there and complains once. The awaited build
  // after it brings the model and puts the bow in its hand.
  maker->Construct();  // from a skeleton that is not loaded
  EXPECT_EQ(complaints("skeleton_f"), 1);
  finish(maker->ConstructAsync());
  EXPECT_EQ(weaponIn(*maker, "tag_hand_left"), "bow(Clone)");
}

TEST_F(CharactersTest, CompanionsHoldTheirWeapons) {
  auto npc = make<DAONPC>();
  auto row = GameConfigMgr::Instance()->config()->NPCInfo.first();
  npc->npcId = row->NPCId;
  npc->equipments.add(piece(row->defaultWeapon));
  auto maker = NpcConstructer::NewNpcConstructer(npc, nullptr, "", 1.5f);
  finish(maker->ConstructAsync());
  // The names run crosswise: the model ending in _l sits in the right hand and the one ending in
  // _r in the left.
  EXPECT_EQ(weaponIn(*maker, "tag_hand_right"), "lance_weapon_l(Clone)");
  EXPECT_EQ(weaponIn(*maker, "tag_hand_left"), "lance_weapon_r(Clone)");
  EXPECT_EQ(maker->node().localScale(), Vec3(1.5f));

  auto model = maker->Skeleton;
  auto sword = maker->FindBone("tag_hand_right")->child(0);
  // Nothing has changed for this second build. The model stays, but the weapons are replaced,
  // where the hero above kept his sword.
  finish(maker->ConstructAsync());
  EXPECT_EQ(maker->Skeleton, model);
  EXPECT_FALSE(sword) << "weapons are made anew";
}

TEST_F(CharactersTest, AMonsterKeepsItsRow) {
  auto row = GameConfigMgr::Instance()->FindMonsterShapeById(5010);
  auto maker = MonsterConstructer::NewMonsterConstructer(row);
  // A second Setup is refused even with the same row, and so is a maker that gets no row at all.
  EXPECT_THROW(maker->Setup(row), Failure);
  EXPECT_THROW(MonsterConstructer::NewMonsterConstructer({}), Failure);
  finish(maker->ConstructAsync());
  EXPECT_EQ(maker->Skeleton->node().name, "furball_king(Clone)");
  EXPECT_EQ(maker->Skeleton->FindEffectPosition(EffectLocation::WeaponLeft)->name, "n_Weapon_Point");
  finish(maker->ConstructAsync());
  // A single child shows that the second build put no other model beside the first.
  EXPECT_EQ(maker->node().childCount(), 1);
}

/// Whatever was cut off, at whatever moment.
TEST_F(CharactersTest, WhoRestsStandsInHisPlace) {
  auto monster =
      MonsterConstructer::NewMonsterConstructer(GameConfigMgr::Instance()->FindMonsterShapeById(5001));
  finish(monster->ConstructAsync());
  auto root = monster->FindBone("Bone_Root"), body = monster->FindBone("Bone_Body");
  // Each of five animations is cut off after 3, 8 and 13 frames, so idle fades in from fifteen
  // different moments.
  for (const char* name : {"walk", "attack", "hit", "die", "cheer"})
    for (int frames : {3, 8, 13}) {
      monster->PlayAnimation(name);
      clock.frames(frames);
      monster->Skeleton->PlayAnimation("idle", 0.15f);
      // The pose is read after the fade of 0.15, which these 20 frames must outlast.
      clock.frames(20);
      EXPECT_LT(glm::length(root->localPosition()), 0.001f) << name << " " << frames;
      EXPECT_NEAR(body->localPosition().y, 0.22f, 0.001f) << name << " " << frames;
    }
}

TEST_F(CharactersTest, AHeroActsAScene) {
  auto maker = HeroConstructer::NewHeroConstructer(hero(JOB_PRIEST, FEMALE));
  finish(maker->ConstructAsync());
  auto actor = maker->node().add<DisplaySequence>();
  auto owner = make<Object>();
  auto acting = start(actor->PlaySequence(Battle3::TimelineEventGroupType::CreateShowup), Keep{owner});
  ASSERT_TRUE(until([&] { return actor->isPlaying(); }));
  // At 0.6 the cast is running and its effect hangs on the model; 3 seconds later both the task
  // and the effect are over.
  clock.advance(0.6);
  EXPECT_EQ(maker->animators[0]->state(), "cast");
  EXPECT_TRUE(maker->FindBone("heal(Clone)"));
  clock.advance(3);
  EXPECT_TRUE(acting.done());
  EXPECT_FALSE(maker->FindBone("heal(Clone)")) << "the effect has gone by itself";
  EXPECT_EQ(complaints(""), 0);
}

}  // namespace
}  // namespace Kiv
