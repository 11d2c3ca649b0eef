// Pictures made from pictures.
#pragma once
#include "engine/render/material.h"

namespace engine {

/// Fills a target, or with none the screen; `draw` names program, textures and numbers.
void fillPicture(const RenderTexture* target, gpu::Draw draw, gpu::Blend blend = gpu::Blend::Opaque);

/// The steps of a blur. `spread` is the way between samples, in pixels of the result.
enum class Softening { Shrink, Upwards, Sideways };
Ref<RenderTexture> softened(const Texture& picture, int width, int height, Softening step, float spread);

/// The same by a material with the shader "blur"; any other one only fits the picture into the size.
Ref<RenderTexture> filtered(
    const Texture& picture, int width, int height, const Material& material, Softening step);

}  // namespace engine
