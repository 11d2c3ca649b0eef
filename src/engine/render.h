// Draws the scene: cameras, materials, meshes, sprites, particles, and what widgets hand over.
#pragma once
#include "render/bitmap.h"
#include "render/draw_list.h"
#include "render/gltf.h"
#include "render/material.h"
#include "render/texture.h"
#include "render/window.h"
