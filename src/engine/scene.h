#pragma once
// The tree of everything placed, 3D and widgets alike.
#include "engine/scene/collider.h"
#include "engine/scene/component.h"
#include "engine/scene/node.h"
#include "engine/scene/template.h"
#include "engine/scene/world.h"
