#pragma once
// Changes things over time: tweens, curves, animators, timelines.
#include "engine/anim/animator.h"
#include "engine/anim/camera_brain.h"
#include "engine/anim/clip.h"
#include "engine/anim/curve.h"
#include "engine/anim/ease.h"
#include "engine/anim/node_tweens.h"
#include "engine/anim/timeline.h"
#include "engine/anim/tween.h"
