// Draws the scene: cameras, materials, meshes, sprites, particles, and what widgets hand over.
#pragma once
#include "engine/render/camera.h"
#include "engine/render/filters.h"
#include "engine/render/highlighter.h"
#include "engine/render/material.h"
#include "engine/render/mesh.h"
#include "engine/render/particles.h"
#include "engine/render/renderers.h"
#include "engine/render/surroundings.h"
#include "engine/render/texture.h"
