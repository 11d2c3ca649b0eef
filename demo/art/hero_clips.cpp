/*
 * Makes the movements that all people share, as clips of poses keyed by time, with turns in
 * degrees about x, y and z. Most clips start from stand() and come back to it, so that one can
 * follow another without a jump; die() stays down. Those that repeat end on the pose they began
 * with. A pose is filled in completely before the next key is asked for. heroClips() gathers the
 * clips and names them together.
 */
#include "hero.h"

namespace art {
namespace {

// Holds the numbered bones only; the points that heroBones() appends behind them get no pose.
Clip clip(const char* name) { return Clip(name, HeroBones); }

// Arms a little closer to the body than they were made.
void stand(Pose& pose) {
  // Sets just these five turns and leaves the rest of the pose alone. Left and right differ in the
  // sign of z, which mirrors them.
  pose[ArmL].turn = {0, 0, 14};
  pose[ArmR].turn = {0, 0, -14};
  pose[ForearmL].turn = {-18, 0, 0};
  pose[ForearmR].turn = {-18, 0, 0};
  pose[HandR].turn = {34, 0, 0};
}

Clip idle() {
  Clip made = clip("idle");
  stand(made.at(0));
  Pose& breath = made.at(0.9f);
  // The chest swells by two or three hundredths at half time, and the clip is back at the start by
  // 1.8.
  breath[Chest].size = {1.02f, 1.015f, 1.03f};
  breath[Chest].turn = {-1.5f, 0, 0};
  breath[Hips].move = {0, -0.006f, 0};
  breath[Head].turn = {2, 3, 0};
  breath[ArmL].turn = {2, 0, 10};
  breath[ArmR].turn = {2, 0, -10};
  stand(made.rest(1.8f));
  return made;
}

// Knees bent, weapon up: before a fight.
Clip ready() {
  Clip made = clip("idle_ready");
  auto crouch = [](Pose& pose, float deep) {
    // Must come first: the lines below replace the turns of arms, forearms and right hand that it
    // sets.
    stand(pose);
    // `deep` is what the body sinks further: 0.063 at half time, 0.045 at both ends, which match
    // so that the clip can repeat.
    pose[Hips].move = {0, -0.045f - deep, 0};
    pose[Hips].turn = {4, -16, 0};
    pose[Chest].turn = {6, -8, 0};
    pose[Head].turn = {-6, 22, 0};
    pose[LegL].turn = {-34, 0, -4};
    pose[ShinL].turn = {38, 0, 0};
    pose[LegR].turn = {8, 0, 6};
    pose[ShinR].turn = {24, 0, 0};
    pose[FootR].turn = {-22, 0, 0};
    pose[ArmR].turn = {-38, 0, -6};
    pose[ForearmR].turn = {-42, 0, 0};
    pose[HandR].turn = {10, 0, 0};
    pose[ArmL].turn = {-34, 0, 4};
    pose[ForearmL].turn = {-50, 0, 0};
  };
  crouch(made.at(0), 0);
  crouch(made.at(0.5f), 0.018f);
  crouch(made.at(1), 0);
  return made;
}

Clip walk() {
  Clip made = clip("walk");
  for (int step = 0; step <= 4; ++step) {
    // Runs 1, 0, -1, 0, 1: a stride, the feet passing, the other stride and so on. The fifth key
    // equals the first and closes the loop.
    float side = step % 4 == 0 ? 1.f : step % 4 == 2 ? -1.f : 0.f;
    Pose& pose = made.rest(0.17f * float(step));
    stand(pose);
    pose[Hips].move = {0, side == 0 ? 0.02f : -0.012f, 0};
    pose[Hips].turn = {4, side * 7, 0};
    pose[Chest].turn = {2, -side * 12, 0};
    pose[Head].turn = {-4, side * 5, 0};
    // Arms swing against the legs. Only x is written, so the z from stand() keeps them off the
    // body.
    pose[ArmL].turn.x = -side * 38;
    pose[ArmR].turn.x = side * 38;
    pose[LegL].turn.x = side * 34;
    pose[LegR].turn.x = -side * 34;
    // A negative turn brings a leg forward. The left one goes from 34 to -34 by way of step 1, so
    // its knee bends most there to clear the ground; the right one does so at step 3.
    pose[ShinL].turn.x = step % 4 == 1 ? 45.f : side > 0 ? 18.f : 6.f;
    pose[ShinR].turn.x = step % 4 == 3 ? 45.f : side < 0 ? 18.f : 6.f;
  }
  return made;
}

Clip attack() {
  Clip made = clip("attack");
  stand(made.at(0));
  Pose& raised = made.at(0.22f);
  raised[Hips].turn = {-6, 22, 0};
  raised[Hips].move = {0, -0.02f, -0.05f};
  raised[Chest].turn = {-10, 26, 0};
  // The head turns against the trunk to keep looking ahead: 22 + 26 - 40 leaves 8 here, and -24 -
  // 28 + 40 leaves -12 at the blow.
  raised[Head].turn = {6, -40, 0};
  raised[ArmR].turn = {-150, 20, -20};
  raised[ForearmR].turn = {-70, 0, 0};
  raised[ArmL].turn = {-50, 0, 10};
  raised[LegR].turn = {18, 0, 0};
  raised[LegL].turn = {-14, 0, 0};
  Pose& struck = made.at(0.36f);
  struck[Hips].turn = {14, -24, 0};
  struck[Hips].move = {0, -0.06f, 0.16f};
  struck[Chest].turn = {18, -28, 0};
  struck[Head].turn = {-18, 40, 0};
  struck[ArmR].turn = {-48, -30, -10};
  struck[ForearmR].turn = {-8, 0, 0};
  struck[HandR].turn = {50, 0, 0};
  struck[ArmL].turn = {40, 0, 20};
  struck[LegL].turn = {-42, 0, 0};
  struck[ShinL].turn = {34, 0, 0};
  struck[LegR].turn = {34, 0, 0};
  // Touches the right arm alone, between the blow and the way back.
  made.at(0.5f)[ArmR].turn.x = -38;
  stand(made.rest(0.85f));
  return made;
}

// Both hands up, then forward.
Clip cast() {
  Clip made = clip("cast");
  stand(made.at(0));
  Pose& gather = made.at(0.35f);
  gather[Chest].turn = {-12, 0, 0};
  gather[Head].turn = {-14, 0, 0};
  gather[Hips].move = {0, 0.02f, 0};
  gather[ArmL].turn = {-20, 0, -96};
  gather[ArmR].turn = {-20, 0, 96};
  gather[HandR].turn = {80, 0, 0};
  // A key without changes of its own, between gathering and release.
  made.at(0.6f);
  Pose& release = made.at(0.72f);
  release[Chest].turn = {16, 0, 0};
  release[Head].turn = {-10, 0, 0};
  release[Hips].move = {0, -0.03f, 0.06f};
  release[ArmL].turn = {-82, 0, 20};
  release[ArmR].turn = {-82, 0, -20};
  // Stretches the elbows, which stand() had bent by 18.
  release[ForearmL].turn = release[ForearmR].turn = {0, 0, 0};
  release[LegR].turn = {20, 0, 0};
  release[LegL].turn = {-20, 0, 0};
  made.at(0.95f);
  stand(made.rest(1.25f));
  return made;
}

Clip hit() {
  Clip made = clip("hit");
  stand(made.at(0));
  Pose& thrown = made.at(0.1f);
  thrown[Hips].move = {0, -0.03f, -0.09f};
  thrown[Hips].turn = {-14, 0, 0};
  thrown[Chest].turn = {-16, 12, 0};
  thrown[Head].turn = {24, 0, 8};
  thrown[ArmL].turn = {-30, 0, -35};
  thrown[ArmR].turn = {-30, 0, 35};
  thrown[LegL].turn = {-20, 0, 0};
  stand(made.rest(0.45f));
  return made;
}

Clip dizzy() {
  Clip made = clip("vertigo");
  for (int i = 0; i <= 4; ++i) {
    // x and z go around a circle in four quarters, (0, 1), (1, 0), (0, -1), (-1, 0), so the body
    // reels instead of rocking. The fifth key repeats the first.
    float x = i % 4 == 1 ? 1.f : i % 4 == 3 ? -1.f : 0.f, z = i % 4 == 0 ? 1.f : i % 4 == 2 ? -1.f : 0.f;
    Pose& pose = made.rest(0.4f * float(i));
    stand(pose);
    pose[Hips].move = {0, -0.03f, 0};
    pose[Chest].turn = {8 + z * 6, 0, x * 8};
    pose[Head].turn = {16 + z * 10, 0, x * 16};
    pose[ForearmL].turn = pose[ForearmR].turn = {-6, 0, 0};
  }
  return made;
}

Clip die() {
  Clip made = clip("die");
  stand(made.at(0));
  Pose& falling = made.at(0.3f);
  falling[Hips].turn = {-28, 0, 0};
  falling[Hips].move = {0, -0.06f, -0.1f};
  falling[Head].turn = {20, 0, 0};
  falling[ArmL].turn = {-60, 0, -50};
  falling[ArmR].turn = {-60, 0, 50};
  falling[LegL].turn = {-10, 0, 0};
  Pose& lying = made.at(0.7f);
  lying[Hips].turn = {-88, 0, 0};
  // Leaves the hips 0.5 - 0.36 = 0.14 above the ground, about the thickness of the trunk, so the
  // back rests on it.
  lying[Hips].move = {0, -0.36f, -0.2f};
  lying[Head].turn = {8, 24, 0};
  lying[ArmL].turn = {-10, 0, -40};
  lying[ArmR].turn = {-10, 0, 40};
  lying[LegL].turn = {-4, 0, -8};
  lying[LegR].turn = {-16, 0, 10};
  lying[ShinR].turn = {26, 0, 0};
  // Ends on a key after the fall, not on stand().
  made.at(0.95f);
  return made;
}

// Weapons point up all the way: neighbours stand close.
Clip cheer() {
  Clip made = clip("cheer");
  stand(made.at(0));
  auto crouch = [&](float time) {
    Pose& pose = made.rest(time);
    pose[Hips].move = {0, -0.07f, 0};
    pose[Chest].turn = {12, 0, 0};
    // Leg, shin and foot add up to -36 + 62 - 26 = 0, so the soles stay level while the knees
    // bend. Change them together.
    for (int leg : {LegL, LegR}) pose[size_t(leg)].turn = {-36, 0, 0};
    for (int shin : {ShinL, ShinR}) pose[size_t(shin)].turn = {62, 0, 0};
    for (int foot : {FootL, FootR}) pose[size_t(foot)].turn = {-26, 0, 0};
    pose[ArmL].turn = {20, 0, -10};
    pose[ArmR].turn = {20, 0, 10};
    pose[HandR].turn = {-50, 0, 0};
  };
  // Each jump peaks 0.24 after its crouch, at 0.42 and 1.02; the crouches at 0.78 and 1.26 are the
  // landings.
  for (float jump : {0.18f, 0.78f}) {
    crouch(jump);
    Pose& up = made.rest(jump + 0.24f);
    up[Hips].move = {0, 0.14f, 0};
    up[Chest].turn = {-8, 0, 0};
    up[Head].turn = {-10, 0, 0};
    up[ShinL].turn = {24, 0, 0};
    up[ArmL].turn = {0, 0, -108};
    up[ArmR].turn = {0, 0, 108};
    up[HandL].turn = {0, 30, 108};  // a shield shows its front
    up[HandR].turn = {30, 90, 0};
  }
  crouch(1.26f);
  stand(made.rest(1.46f));
  return made;
}

}  // namespace

std::vector<Clip> heroClips() {
  std::vector<Clip> clips{idle(), ready(), walk(), attack(), cast(), hit(), dizzy(), die(), cheer()};
  // Comes last, since it is given the whole list.
  nameClips(clips);
  return clips;
}

}  // namespace art
