#include "engine/render/material.h"

#include "engine/core/class_tables.h"

namespace engine {
namespace {

struct Shader {
  std::string_view name;
  uint8_t features;
  bool flat;
};
constexpr Shader shaders[] = {
    {"lit", gpu::Lit, false},     {"unlit", 0, false},   {"sprite", 0, true}, {"UI", 0, true},
    {"gray UI", gpu::Gray, true}, {"particle", 0, true}, {"line", 0, true}};

const Shader& shaderNamed(std::string_view name) {
  for (const Shader& shader : shaders)
    if (shader.name == name) return shader;
  return shaders[0];
}

}  // namespace

Look lookOf(const Material* material, gpu::Program program) {
  bool flat = program == gpu::Program::Flat;
  const Shader& shader = shaderNamed(material ? std::string_view(material->shader) : flat ? "UI" : "lit");
  Look look;
  look.transparent = flat || shader.flat || (material && (material->transparent || material->additive));
  look.state.program = program;
  look.state.features = flat ? shader.features & ~gpu::Lit : shader.features;
  look.state.bothSides = flat || shader.flat || (material && material->bothSides);
  look.state.depthWrite = !look.transparent;
  if (look.transparent) look.state.blend = gpu::Blend::Alpha;
  if (material && material->additive) look.state.blend = gpu::Blend::Add;
  if (material && material->cutoff > 0) look.state.features |= gpu::Cutout;
  return look;
}

}  // namespace engine

ENGINE_CLASS(engine::Material, (engine::Asset),
             (name, shader, color, texture, tiling, offset, cutoff, transparent, additive, bothSides))
