// How a surface looks.
#pragma once
#include "engine/render/texture.h"

namespace engine {

/// Colours, numbers and textures for one of the shaders "lit", "unlit", "sprite", "UI", "gray UI",
/// "particle", "line" and, for whole pictures, "blur". Shared by reference: a change shows on everything that
/// uses the material.
class Material : public Asset {
 public:
  std::string name;
  std::string shader = "lit";
  Color color{1};
  Ref<Texture> texture;
  Vec2 tiling{1};
  Vec2 offset{0};
  float cutoff = 0;          // above 0: pixels below this alpha are left out
  bool transparent = false;  // "lit" and "unlit" only; all others are
  bool additive = false;     // brightens what is behind it
  bool bothSides = false;
  Map<std::string, float> numbers;  // by name, for shaders that take one: "spread" of "blur"
};

bool hasShader(std::string_view name);
/// Lets content call a shader, and the number that it takes, by names of its own.
void addShaderName(std::string name, std::string_view shader, std::string number = {});

/// What the backend needs to know of a material; none is the default look. Flat things are never lit, and a
/// flat shader on a mesh makes it unlit and transparent.
struct Look {
  gpu::DrawState state;
  bool transparent = false;
};
Look lookOf(const Material* material, gpu::Program program);

/// The number that the material's shader takes, or none for other shaders.
Opt<float> numberOf(const Material& material);

}  // namespace engine
