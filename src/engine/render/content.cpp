// The kinds of content that this module can load.
#include "engine/assets/catalogue.h"
#include "engine/core/class_tables.h"
#include "engine/data/records.h"
#include "engine/render/model.h"

namespace engine {
namespace {

/// A sprite file: a picture, or JSON that names one and says which part of it is meant.
struct SpriteFile {
  Bitmap picture;       // beside the file, or
  std::string texture;  // the address of a texture that several sprites share
  // Used only when z and w are above 0; otherwise the sprite keeps the rect that it was made with.
  Vec4 rect{0};
  Vec4 border{0};
  Vec2 pivot{0.5f};
  float pixelsPerUnit = 100;
};

SpriteFile readSprite(const AssetFile& file) {
  SpriteFile read;
  // Whatever does not begin with a brace goes to readPicture, which throws unless it is a PNG or
  // JPEG.
  if (!file.bytes.starts_with('{')) {
    read.picture = readPicture(file.bytes);
    return read;
  }
  ParsedJson json = parseJson(file.bytes);
  if (!json) throw Failure(json.error);
  // A name that the JSON lacks leaves the default of SpriteFile in place.
  auto into = [&](std::string_view name, auto& value) {
    if (auto given = find(json.value, name)) readInto(value, *given, ReadMode::Strict);
  };
  std::string picture;
  into("picture", picture);
  into("texture", read.texture);
  into("rect", read.rect);
  into("border", read.border);
  into("pivot", read.pivot);
  into("pixelsPerUnit", read.pixelsPerUnit);
  if (!picture.empty()) read.picture = readPicture(file.beside(picture));
  return read;
}

// An empty address means no texture and is answered with none; an address without a loaded texture
// is a Failure.
Ref<Texture> neededTexture(const std::string& address) {
  if (address.empty()) return {};
  auto texture = catalogue().loaded<Texture>(address);
  if (!texture) throw Failure("needs the texture " + address);
  return texture;
}

Ref<Sprite> makeSprite(SpriteFile file, const CatalogueEntry& entry) {
  // A shared texture wins over a picture of the sprite's own when the file names both.
  auto texture = file.texture.empty() ? make<Texture>(file.picture) : neededTexture(file.texture);
  // Only a texture without an address takes the sprite's, so a shared one keeps the address it
  // has.
  if (texture->address.empty()) texture->address = entry.address;
  auto sprite = make<Sprite>(texture);
  sprite->name = entry.address;
  if (file.rect.z > 0 && file.rect.w > 0) sprite->rect = file.rect;
  sprite->border = file.border;
  sprite->pivot = file.pivot;
  // The lower limit keeps the scale above zero, whatever the file says.
  sprite->pixelsPerUnit = std::max(file.pixelsPerUnit, 0.01f);
  return sprite;
}

JsonValue readMaterial(const AssetFile& file) {
  ParsedJson json = parseJson(file.bytes);
  if (!json) throw Failure(json.error);
  // makeMaterial erases a key through as_object, which needs an object.
  if (!json.value.is_object()) throw Failure("a material is described by an object");
  return json.value;
}

Ref<Material> makeMaterial(JsonValue json, const CatalogueEntry& entry) {
  auto material = make<Material>();
  material->name = entry.address;
  if (auto texture = find(json, "texture")) material->texture = neededTexture(textOf(*texture));
  // The file gives the texture as an address, which is resolved above. It is taken out so that the
  // strict reading meets only fields to be read as they stand; json is this function's own copy.
  json.as_object().erase("texture");
  readInto(*material, json, ReadMode::Strict);
  return material;
}

ModelFile readModelOf(const AssetFile& file) { return readModelFile(file.bytes, file.beside); }

Ref<Mesh> makeMesh(ModelFile file, const CatalogueEntry& entry) {
  Model model(file, entry.address);
  // Only the first mesh of the file is used; any others are left out.
  if (model.meshes.empty()) throw Failure("a model file without a mesh");
  return model.meshes[0];
}

// Named after the file, as the nodes of an instance show.
std::string nameOf(const std::string& address) { return address.substr(address.find_last_of('/') + 1); }

// The constant exists for its initializer, which registers the kinds at startup. A kind has two
// steps: the first turns bytes into plain data, the second makes the object from it.
const bool registered = [] {
  addAssetKind<Texture>(
      "texture", [](const AssetFile& file) { return readPicture(file.bytes); },
      [](const Bitmap& picture, const CatalogueEntry&) { return make<Texture>(picture); });
  addAssetKind<Sprite>("sprite", readSprite, makeSprite);
  addAssetKind<Material>("material", readMaterial, makeMaterial);
  addAssetKind<Mesh>("mesh", readModelOf, makeMesh);
  // Shares its reader with "mesh" but keeps the whole model. The name is what follows the last
  // slash: "props/tree" gives "tree", and an address without a slash stays whole.
  addAssetKind<Template>("model", readModelOf, [](const ModelFile& file, const CatalogueEntry& entry) {
    return Model(file, nameOf(entry.address)).makeTemplate();
  });
  addAssetView<Texture, Sprite>([](const Ref<Texture>& texture) { return make<Sprite>(texture); });
  // Answers the whole texture, not just the part in the sprite's rect.
  addAssetView<Sprite, Texture>([](const Ref<Sprite>& sprite) { return sprite->texture; });
  return true;
}();

}  // namespace
}  // namespace engine
