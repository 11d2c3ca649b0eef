/*
 * Keeps a table of shaders by name and turns materials into the state that the backend draws with.
 * Lookups for drawing go through shaderNamed, so an unknown name falls back to the first entry,
 * "lit", instead of failing. Added names are copies of an existing entry, so lookOf and numberOf
 * need no special case for them.
 */
#include "engine/render/material.h"

#include "engine/core/class_tables.h"

namespace engine {
namespace {

struct Shader {
  std::string name;
  uint8_t features = 0;
  bool flat = true;
  std::string number;
};

std::vector<Shader>& shaders() {
  // Never destroyed, so it can still be read while other static objects are being torn down.
  static auto& all = *new std::vector<Shader>{
      {"lit", gpu::Lit, false}, {"unlit", 0, false}, {"sprite"}, {"UI"},
      {"gray UI", gpu::Gray},   {"particle"},        {"line"},   {"blur", 0, true, "spread"}};
  return all;
}

// The first match wins, so adding a name that is already in the table changes nothing.
const Shader* findShader(std::string_view name) {
  for (const Shader& shader : shaders())
    if (shader.name == name) return &shader;
  return nullptr;
}

const Shader& shaderNamed(std::string_view name) {
  const Shader* found = findShader(name);
  return found ? *found : shaders()[0];
}

}  // namespace

bool hasShader(std::string_view name) { return findShader(name); }

void addShaderName(std::string name, std::string_view shader, std::string number) {
  // Taken as a copy: the push_back below may move the table and would leave a reference into it
  // dangling.
  Shader added = shaderNamed(shader);
  added.name = std::move(name);
  if (!number.empty()) added.number = std::move(number);
  shaders().push_back(std::move(added));
}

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
  // Comes after the Alpha line on purpose: an additive material is also transparent, and Add has
  // to replace Alpha.
  if (material && material->additive) look.state.blend = gpu::Blend::Add;
  if (material && material->cutoff > 0) look.state.features |= gpu::Cutout;
  return look;
}

Opt<float> numberOf(const Material& material) {
  const Shader& shader = shaderNamed(material.shader);
  if (shader.number.empty()) return {};
  return material.numbers.orElse(shader.number, 0);
}

}  // namespace engine

ENGINE_CLASS(
    engine::Material, (engine::Asset),
    (name, shader, color, texture, tiling, offset, cutoff, transparent, additive, bothSides, numbers))
