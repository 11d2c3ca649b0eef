/*
 * Turns the bytes of a .gltf or .glb file into a ModelData. The helpers at the top read single
 * JSON members and throw a Failure on bad input, Accessor reads numbers out of raw buffer bytes,
 * and Reader joins the two. Its `read` runs in a fixed order, because later steps check their
 * indices against what earlier ones stored: buffers come before everything that reads bytes, nodes
 * before skins and clips, images before materials, materials before meshes. On the way each
 * position, rotation, matrix and triangle is mirrored in x to suit the engine's space.
 */
#include "engine/render/gltf.h"

#include <boost/json.hpp>
#include <set>

#include "engine/core.h"
#include "engine/data/codec.h"

namespace engine {
namespace {

using Json = boost::json::value;
using Array = boost::json::array;

constexpr size_t maxElements = 8'000'000;  // vertices or indices of one file
constexpr size_t maxNodes = 20'000;

[[noreturn]] void refuse(const std::string& what) { throw Failure("damaged model: " + what); }

// Gives null both for a missing member and for a value that is no object, so lookups can be
// chained without asking for the type first.
const Json* find(const Json& from, std::string_view name) {
  const auto* object = from.if_object();
  return object ? object->if_contains(name) : nullptr;
}

// A missing list counts as an empty one, which lets callers loop without a check; a member of
// another type is refused. The result refers into the JSON or to the shared empty array, so it
// stays valid as long as the document does.
const Array& list(const Json& from, std::string_view name) {
  static const Array none;
  const Json* found = find(from, name);
  if (!found) return none;
  if (!found->is_array()) refuse(std::string(name) + " is no list");
  return found->get_array();
}

// The usual way to follow an index of the file. `indexOf` gives -1 for a missing member, so a
// required reference that is absent is refused here too.
const Json& entry(const Json& root, std::string_view name, int index) {
  const Array& all = list(root, name);
  if (index < 0 || size_t(index) >= all.size())
    refuse("no " + std::string(name) + " " + std::to_string(index));
  return all[size_t(index)];
}

// The conversion must be exact: 3.0 is taken as 3, while 3.5 or a string is refused rather than
// rounded or replaced by `otherwise`.
int64_t integer(const Json& from, std::string_view name, int64_t otherwise) {
  const Json* found = find(from, name);
  if (!found) return otherwise;
  boost::system::error_code none;
  int64_t number = found->to_number<int64_t>(none);
  if (none) refuse(std::string(name) + " is no whole number");
  return number;
}

// A result of -1 means that the member is absent. Callers either take that as "none" or hand it on
// to `entry`, which refuses it.
int indexOf(const Json& from, std::string_view name) {
  int64_t index = integer(from, name, -1);
  if (index < -1 || index > INT32_MAX) refuse(std::string(name) + " is out of range");
  return int(index);
}

// The limit of 32 bits keeps later sums and products of offsets, strides and counts from
// overflowing a 64-bit size_t.
size_t sizeOf(const Json& from, std::string_view name, size_t otherwise = 0) {
  int64_t size = integer(from, name, int64_t(otherwise));
  if (size < 0 || size > UINT32_MAX) refuse(std::string(name) + " is out of range");
  return size_t(size);
}

// Finiteness is tested after narrowing to float: 1e300 is a fine double but would become infinite
// in the model.
float number(const Json& json) {
  boost::system::error_code none;
  double value = json.to_number<double>(none);
  if (none || !std::isfinite(float(value))) refuse("not a number");
  return float(value);
}

template <int N>
glm::vec<N, float> vector(const Json& from, std::string_view name, glm::vec<N, float> otherwise) {
  const Json* found = find(from, name);
  if (!found) return otherwise;
  const Array& parts = list(from, name);
  if (parts.size() != size_t(N)) refuse(std::string(name) + " has a wrong length");
  glm::vec<N, float> read;
  for (int i = 0; i < N; ++i) read[i] = number(parts[size_t(i)]);
  return read;
}

// Unlike the number readers this one does not refuse a wrong type: a name that is a number, for
// instance, simply gives `otherwise`.
std::string text(const Json& from, std::string_view name, std::string_view otherwise = {}) {
  const Json* found = find(from, name);
  const auto* string = found ? found->if_string() : nullptr;
  return std::string(string ? std::string_view(*string) : otherwise);
}

bool yes(const Json& from, std::string_view name) {
  const Json* found = find(from, name);
  return found && found->is_bool() && found->get_bool();
}

// Copied with memcpy since the place need not be aligned. The bytes are taken in the order of the
// machine, so this relies on a little-endian one.
uint32_t little32(std::string_view bytes, size_t at) {
  uint32_t value = 0;
  if (at + 4 > bytes.size()) refuse("cut off");
  std::memcpy(&value, bytes.data() + at, 4);
  return value;
}

Vec3 mirrored(Vec3 v) { return {-v.x, v.y, v.z}; }
// Mirroring in x keeps the turn about the x axis and reverses those about y and z, hence the two
// changed signs.
Quat mirrored(Quat q) { return {q.w, q.x, -q.y, -q.z}; }
// Same as multiplying by a mirror matrix from both sides: the first row and first column change
// sign. The corner m[0][0] lies in both, is negated twice in the first round and so keeps its
// value.
Mat4 mirrored(Mat4 m) {
  for (int i = 0; i < 4; ++i) {
    m[0][i] = -m[0][i];
    m[i][0] = -m[i][0];
  }
  return m;
}

/// Numbers of one accessor, whatever their type in the file.
class Accessor {
 public:
  // Takes its arguments as they are. `Reader::accessor` has to check type, stride and range
  // beforehand, since the reads below don't test whether an element lies within the bytes.
  Accessor(std::string_view bytes, size_t stride, size_t count, int width, int type, bool normalised)
      : bytes_(bytes), stride_(stride), count_(count), width_(width), type_(type), normalised_(normalised) {}

  size_t count() const { return count_; }
  int width() const { return width_; }

  // For indices and bones, which must be exact: only the unsigned types are accepted, and
  // `normalised_` plays no part.
  uint32_t whole(size_t element, int part = 0) const {
    const char* at = place(element, part);
    switch (type_) {
      case 5121:
        return uint8_t(*at);
      case 5123:
        return load<uint16_t>(at);
      case 5125:
        return load<uint32_t>(at);
      default:
        refuse("whole numbers expected");
    }
  }

  float real(size_t element, int part) const {
    const char* at = place(element, part);
    switch (type_) {
      case 5120:
        // The signed range has one more step below zero than above: -128 / 127 is about -1.008, so
        // the result is held at -1. The 16-bit case below does the same with -32768.
        return normalised_ ? std::max(float(load<int8_t>(at)) / 127, -1.f) : float(load<int8_t>(at));
      case 5121:
        return float(uint8_t(*at)) / (normalised_ ? 255 : 1);
      case 5122:
        return normalised_ ? std::max(float(load<int16_t>(at)) / 32767, -1.f) : float(load<int16_t>(at));
      case 5123:
        return float(load<uint16_t>(at)) / (normalised_ ? 65535 : 1);
      case 5125:
        return float(load<uint32_t>(at));
      default:
        // Only 5126, a float, can get here, because `sizeOfType` has already refused unknown types
        // when the accessor was made.
        return finite(load<float>(at));
    }
  }

  // Parts that the file doesn't have stay 0 and surplus ones are ignored, so a VEC3 read as four
  // parts ends in w = 0.
  template <int N>
  glm::vec<N, float> vector(size_t element) const {
    glm::vec<N, float> read(0);
    for (int i = 0; i < std::min(N, width_); ++i) read[i] = real(element, i);
    return read;
  }

  static size_t sizeOfType(int type) {
    switch (type) {
      case 5120:
      case 5121:
        return 1;
      case 5122:
      case 5123:
        return 2;
      case 5125:
      case 5126:
        return 4;
      default:
        refuse("unknown number type");
    }
  }

 private:
  template <class T>
  static T load(const char* at) {
    T value;
    std::memcpy(&value, at, sizeof value);
    return value;
  }
  static float finite(float value) {
    if (!std::isfinite(value)) refuse("a number is infinite");
    return value;
  }
  // Elements are `stride_` bytes apart, which may be more than their own size when several
  // attributes are interleaved in one view.
  const char* place(size_t element, int part) const {
    return bytes_.data() + element * stride_ + size_t(part) * sizeOfType(type_);
  }

  std::string_view bytes_;
  size_t stride_, count_;
  int width_, type_;
  bool normalised_;
};

class Reader {
 public:
  // A binary file is recognised by its first four bytes; anything else is parsed as JSON directly.
  // The depth limit bounds how far nested input can go. `file` and `open` are only referred to, so
  // both must outlive the Reader.
  Reader(std::string_view file, const std::function<std::string(const std::string&)>& open) : open_(open) {
    std::string_view json = file;
    if (file.starts_with("glTF")) json = unpack(file);
    boost::system::error_code error;
    boost::json::parse_options options;
    options.max_depth = 32;
    root_ = boost::json::parse(json, error, {}, options);
    if (error) refuse("its JSON: " + error.message());
  }

  // The model is moved out at the end, so a Reader can be read only once. `checkNodes` comes last
  // because nodes are stored before the meshes and skins they name exist.
  ModelData read() {
    checkExtensions();
    readBuffers();
    readNodes();
    for (size_t i = 0; i < list(root_, "images").size(); ++i) model_.images.push_back(image(int(i)));
    for (const Json& json : list(root_, "materials")) model_.materials.push_back(material(json));
    for (const Json& json : list(root_, "meshes")) model_.meshes.push_back(mesh(json));
    for (const Json& json : list(root_, "skins")) model_.skins.push_back(skin(json));
    for (const Json& json : list(root_, "animations")) model_.clips.push_back(clip(json));
    checkNodes();
    return std::move(model_);
  }

 private:
  // The layout is a header of 12 bytes, then chunks of a length, a type and their data. The JSON
  // therefore has its length at 12 and its text at 20. A second chunk, if there is one, becomes
  // `packed_`; with 100 bytes of JSON its length is at 120 and its data at 128.
  std::string_view unpack(std::string_view file) {
    if (file.size() < 20) refuse("cut off");
    if (little32(file, 4) != 2) refuse("another version than 2");
    uint32_t length = little32(file, 12);
    if (length > file.size() - 20) refuse("cut off");
    std::string_view json = file.substr(20, length);
    size_t next = 20 + size_t(length);
    if (next + 8 <= file.size()) {
      uint32_t size = little32(file, next);
      if (size > file.size() - next - 8) refuse("cut off");
      packed_ = file.substr(next + 8, size);
    }
    return json;
  }

  // Only extensions the file calls required can stop the reading; those it merely uses are passed
  // over.
  void checkExtensions() {
    for (const Json& needed : list(root_, "extensionsRequired"))
      if (!needed.is_string() || needed.get_string() != "KHR_materials_unlit")
        refuse("needs the extension " + boost::json::serialize(needed));
  }

  std::string fetch(const std::string& uri) {
    if (uri.starts_with("data:")) {
      size_t start = uri.find(";base64,");
      if (start == std::string::npos) refuse("an embedded file is not base64");
      // Skips the 8 characters of ";base64," to reach the data itself.
      Decoded file = fromBase64(std::string_view(uri).substr(start + 8));
      if (!file) refuse("an embedded file: " + file.error);
      return std::move(file.bytes);
    }
    if (!open_) refuse("it needs the file " + uri);
    return open_(uri);
  }

  void readBuffers() {
    const Array& all = list(root_, "buffers");
    // `buffers_` keeps views into these strings. Without the reserve a growing vector would move
    // them, and the views of short strings, which hold their characters inside themselves, would
    // dangle.
    fetched_.reserve(all.size());
    for (const Json& json : all) {
      std::string uri = text(json, "uri");
      // A buffer without a uri means the binary chunk of a .glb. In a .gltf `packed_` is empty, so
      // such a buffer is refused as soon as it claims any length.
      std::string_view bytes = packed_;
      if (!uri.empty()) bytes = fetched_.emplace_back(fetch(uri));
      if (bytes.size() < sizeOf(json, "byteLength")) refuse("a buffer is shorter than it says");
      buffers_.push_back(bytes);
    }
  }

  // `stride` receives 0 where the view names none, which `accessor` replaces by the size of one
  // element.
  std::string_view view(int index, size_t* stride = nullptr) {
    const Json& json = entry(root_, "bufferViews", index);
    int buffer = indexOf(json, "buffer");
    if (buffer < 0 || size_t(buffer) >= buffers_.size()) refuse("no buffer " + std::to_string(buffer));
    size_t offset = sizeOf(json, "byteOffset"), length = sizeOf(json, "byteLength");
    std::string_view bytes = buffers_[size_t(buffer)];
    // The offset is tested first so that the subtraction after it can't wrap around.
    if (offset > bytes.size() || length > bytes.size() - offset) refuse("a view leaves its buffer");
    if (stride) *stride = sizeOf(json, "byteStride");
    return bytes.substr(offset, length);
  }

  // `width` is the number of parts the caller expects. A request for 4 also accepts a VEC3, for
  // colours without alpha; callers that need all four must look at `width()` themselves.
  Accessor accessor(int index, int width) {
    const Json& json = entry(root_, "accessors", index);
    if (find(json, "sparse")) refuse("sparse accessors are not supported");
    static constexpr std::pair<std::string_view, int> widths[] = {
        {"SCALAR", 1}, {"VEC2", 2}, {"VEC3", 3}, {"VEC4", 4}, {"MAT4", 16}};
    std::string kind = text(json, "type");
    int found = 0;
    for (auto [name, parts] : widths)
      if (name == kind) found = parts;
    if (found != width && !(width == 4 && found == 3)) refuse("an accessor is a " + kind);

    int type = indexOf(json, "componentType");
    size_t count = sizeOf(json, "count"), offset = sizeOf(json, "byteOffset"), stride = 0;
    size_t size = Accessor::sizeOfType(type) * size_t(found);
    std::string_view bytes = view(indexOf(json, "bufferView"), &stride);
    if (!stride) stride = size;
    // Counts every call, not every accessor, so data shared by several meshes adds up and a small
    // file can't grow into a huge model. `addPart` opens its positions twice, and they count
    // twice.
    elements_ += count;
    if (count > maxElements || elements_ > maxElements * 4) refuse("too large");
    // The last element needs only its own size, not a full stride. Three float VEC3 at a stride of
    // 32 take 2 * 32 + 12 = 76 bytes. An empty accessor may have any offset, which is why the
    // offset is cut to the view's end below.
    if (count && (offset > bytes.size() || (count - 1) * stride + size > bytes.size() - offset))
      refuse("an accessor leaves its buffer");
    return {
        bytes.substr(std::min(offset, bytes.size())), stride, count, found, type, yes(json, "normalized")};
  }

  // Nodes are put in order, parents first; `order_` tells where each one of the file went.
  void readNodes() {
    const Array& all = list(root_, "nodes");
    if (all.size() > maxNodes) refuse("too many nodes");
    // First pass: finds each node's parent and checks all children, so the second pass can use
    // `get_int64` without asking again. One parent at most means that no node is visited twice.
    std::vector<int> parents(all.size(), -1);
    for (size_t i = 0; i < all.size(); ++i)
      for (const Json& child : list(all[i], "children")) {
        int64_t index = child.is_int64() ? child.get_int64() : -1;
        if (index < 0 || size_t(index) >= all.size()) refuse("a node has a child that is none");
        if (parents[size_t(index)] >= 0) refuse("a node has two parents");
        parents[size_t(index)] = int(i);
      }

    order_.assign(all.size(), -1);
    std::vector<size_t> open;
    // Roots and children are pushed backwards, so that they are popped in the order of the file.
    // If node 2 is the root with the children 0 and 1, the new order is 2, 0, 1 and `order_` holds
    // {1, 2, 0}.
    for (size_t i = all.size(); i-- > 0;)
      if (parents[i] < 0) open.push_back(i);
    while (!open.empty()) {
      size_t i = open.back();
      open.pop_back();
      order_[i] = int(model_.nodes.size());
      model_.nodes.push_back(node(all[i], parents[i] < 0 ? -1 : order_[size_t(parents[i])]));
      const Array& children = list(all[i], "children");
      for (size_t c = children.size(); c-- > 0;) open.push_back(size_t(children[c].get_int64()));
    }
    // Nodes in a circle all have a parent, so no walk from a root reaches them and they are
    // missing from the count.
    if (model_.nodes.size() != all.size()) refuse("nodes are their own parents");
    nameApart();
  }

  // Nodes are found by their paths, so siblings need names of their own.
  void nameApart() {
    std::set<std::pair<int, std::string>> taken;
    for (ModelData::Node& node : model_.nodes) {
      std::string name = node.name;
      // Tries numbers until the pair of parent and name is new: three siblings called "Arm" become
      // "Arm", "Arm 2" and "Arm 3". Roots share the parent -1 and are told apart as well.
      for (int number = 2; !taken.emplace(node.parent, node.name).second; ++number)
        node.name = name + " " + std::to_string(number);
    }
  }

  // `parent` is already an index into the model's own order, while mesh and skin keep the file's
  // numbers, since those lists are not reordered.
  ModelData::Node node(const Json& json, int parent) {
    ModelData::Node made;
    made.name = text(json, "name", "Node");
    std::replace(made.name.begin(), made.name.end(), '/', '_');  // paths must lead back here
    made.parent = parent;
    made.mesh = indexOf(json, "mesh");
    made.skin = indexOf(json, "skin");
    made.position = vector<3>(json, "translation", {0, 0, 0});
    made.scale = vector<3>(json, "scale", {1, 1, 1});
    Vec4 turn = vector<4>(json, "rotation", {0, 0, 0, 1});
    // The file puts w last, Quat takes it first.
    made.rotation = {turn.w, turn.x, turn.y, turn.z};
    // A matrix replaces the three separate values. It is taken apart before the mirroring, so both
    // forms go through the same two lines below.
    if (find(json, "matrix")) takeApart(vector16(json), made);
    made.position = mirrored(made.position);
    made.rotation = mirrored(made.rotation);
    return made;
  }

  static Mat4 vector16(const Json& json) {
    const Array& parts = list(json, "matrix");
    if (parts.size() != 16) refuse("a matrix has a wrong length");
    Mat4 read;
    // Stored column by column: number 12 lands in read[3][0], the x of the translation.
    for (int i = 0; i < 16; ++i) read[i / 4][i % 4] = number(parts[size_t(i)]);
    return read;
  }

  // Splits a matrix into position, scale and rotation. The lengths of the first three columns are
  // the scale; a column of length 0 is left undivided.
  static void takeApart(const Mat4& matrix, ModelData::Node& node) {
    glm::mat3 turn(matrix);
    node.position = Vec3(matrix[3]);
    for (int i = 0; i < 3; ++i) {
      node.scale[i] = glm::length(turn[i]);
      if (node.scale[i] > 0) turn[i] /= node.scale[i];
    }
    // A negative determinant means a reflection, which no quaternion can hold. It moves into the
    // sign of the x scale, and the flipped column leaves a pure rotation.
    if (glm::determinant(turn) < 0) {
      node.scale.x = -node.scale.x;
      turn[0] = -turn[0];
    }
    node.rotation = glm::normalize(glm::quat_cast(turn));
  }

  // Translates a node number of the file into the model's order, so it can be used only after
  // `readNodes`. Skins and clips must go through it; the raw number would often name another node.
  int nodeAt(const Json& json) {
    boost::system::error_code none;
    int64_t index = json.to_number<int64_t>(none);
    if (none || index < 0 || size_t(index) >= order_.size()) refuse("no such node");
    return order_[size_t(index)];
  }

  // Returns the picture file's bytes as they are, without decoding them.
  std::string image(int index) {
    const Json& json = entry(root_, "images", index);
    std::string uri = text(json, "uri");
    return uri.empty() ? std::string(view(indexOf(json, "bufferView"))) : fetch(uri);
  }

  ModelData::Material material(const Json& json) {
    ModelData::Material made;
    made.name = text(json, "name");
    made.bothSides = yes(json, "doubleSided");
    std::string mode = text(json, "alphaMode", "OPAQUE");
    made.transparent = mode == "BLEND";
    // The cutoff stays 0, which means no test, unless the mode is MASK; then a missing value
    // counts as 0.5.
    if (mode == "MASK") made.cutoff = find(json, "alphaCutoff") ? number(*find(json, "alphaCutoff")) : 0.5f;
    if (const Json* extensions = find(json, "extensions"))
      made.lit = !find(*extensions, "KHR_materials_unlit");
    if (const Json* base = find(json, "pbrMetallicRoughness")) {
      made.color = vector<4>(*base, "baseColorFactor", {1, 1, 1, 1});
      if (const Json* texture = find(*base, "baseColorTexture"))
        made.image = indexOf(entry(root_, "textures", indexOf(*texture, "index")), "source");
      // An image of -1 passes and means plain colour. The images must already be loaded for this
      // comparison.
      if (made.image >= int(model_.images.size())) refuse("a texture without a picture");
    }
    return made;
  }

  ModelData::Mesh mesh(const Json& json) {
    ModelData::Mesh made;
    made.name = text(json, "name");
    // Mode 4 is a list of triangles and also the default. Points, lines, strips and fans are left
    // out without an error.
    for (const Json& part : list(json, "primitives"))
      if (integer(part, "mode", 4) == 4) addPart(made, part);
    return made;
  }

  // Appends one primitive to the mesh's shared vertices and indices and records its range as a
  // part. `base` is where its vertices begin; `addIndices` and `addNormals` need it to stay within
  // them.
  void addPart(ModelData::Mesh& mesh, const Json& json) {
    const Json* attributes = find(json, "attributes");
    int positions = attributes ? indexOf(*attributes, "POSITION") : -1;
    if (positions < 0) refuse("a mesh without positions");
    Accessor position = accessor(positions, 3);
    size_t base = mesh.vertices.size();
    mesh.vertices.resize(base + position.count());

    // Reads one attribute into the new vertices and tells whether the file has it; if not, they
    // keep their defaults. The count must equal that of the positions, since `set` writes to one
    // vertex per element.
    auto each = [&](const char* name, int width, auto&& set) {
      int index = indexOf(*attributes, name);
      if (index < 0) return false;
      Accessor values = accessor(index, width);
      bool mayLackAlpha = std::string_view(name) == "COLOR_0";
      if (values.width() != width && !mayLackAlpha) refuse(std::string(name) + " has too few parts");
      if (values.count() != position.count())
        refuse(std::string(name) + " has another length than the positions");
      for (size_t i = 0; i < values.count(); ++i) set(mesh.vertices[base + i], values, i);
      return true;
    };
    using Vertex = gpu::SurfaceVertex;
    each("POSITION", 3, [](Vertex& v, const Accessor& from, size_t i) {
      v.position = mirrored(from.vector<3>(i));
    });
    bool normals = each("NORMAL", 3, [](Vertex& v, const Accessor& from, size_t i) {
      v.normal = mirrored(from.vector<3>(i));
    });
    each("TEXCOORD_0", 2, [](Vertex& v, const Accessor& from, size_t i) {
      // Texture rows are counted from the top in the file and from the bottom here, so v is turned
      // over.
      v.uv = {from.real(i, 0), 1 - from.real(i, 1)};
    });
    each("TEXCOORD_1", 2, [](Vertex& v, const Accessor& from, size_t i) {
      v.lightUv = {from.real(i, 0), 1 - from.real(i, 1)};
    });
    each("COLOR_0", 4, [](Vertex& v, const Accessor& from, size_t i) {
      // Goes only as far as the file's own width, so a colour of three parts leaves the vertex's
      // default alpha. The result is rounded: 0.5 * 255 = 127.5 becomes 128.
      for (int p = 0; p < from.width(); ++p)
        v.color[size_t(p)] = uint8_t(std::lround(std::clamp(from.real(i, p), 0.f, 1.f) * 255));
    });
    each("JOINTS_0", 4, [](Vertex& v, const Accessor& from, size_t i) {
      for (int p = 0; p < 4; ++p) {
        uint32_t bone = from.whole(i, p);
        // These number the bones of a skin, not nodes. The byte below can hold them only while
        // `gpu::maxBones` is at most 256. Whether the skin really has that many is seen in
        // `checkNodes`.
        if (bone >= gpu::maxBones) refuse("a bone is out of range");
        v.bones[size_t(p)] = uint8_t(bone);
      }
    });
    each("WEIGHTS_0", 4, [](Vertex& v, const Accessor& from, size_t i) {
      v.weights = weights(from.vector<4>(i));
    });

    uint32_t first = uint32_t(mesh.indices.size());
    addIndices(mesh, json, base);
    uint32_t count = uint32_t(mesh.indices.size()) - first;
    // Has to follow `addIndices`, because the normals are computed from the triangles just added.
    if (!normals) addNormals(mesh, base, first);
    int material = indexOf(json, "material");
    if (material >= int(model_.materials.size())) refuse("a mesh names a material that is none");
    mesh.parts.push_back({first, count, material});
  }

  // Turns weights into bytes that add up to exactly 255. The last three are rounded down and the
  // first takes the rest: four times 0.25 gives 63 for each of them and 66 for the first. If
  // nothing is above 0, the vertex follows its first bone alone.
  static std::array<uint8_t, 4> weights(Vec4 w) {
    w = glm::max(w, Vec4(0));
    float sum = w.x + w.y + w.z + w.w;
    if (sum <= 0) return {255, 0, 0, 0};
    std::array<uint8_t, 4> made{};
    int left = 255;
    for (int i = 3; i > 0; --i) left -= made[size_t(i)] = uint8_t(w[i] / sum * 255);
    made[0] = uint8_t(left);
    return made;
  }

  // Without indices each three vertices in a row make a triangle. An incomplete triple at the end
  // is dropped in both cases: 7 indices give 2 triangles.
  void addIndices(ModelData::Mesh& mesh, const Json& json, size_t base) {
    size_t vertices = mesh.vertices.size() - base;
    auto add = [&](uint32_t a, uint32_t b, uint32_t c) {
      if (a >= vertices || b >= vertices || c >= vertices) refuse("a triangle names a vertex that is none");
      // Mirroring turns a triangle's front to the back, so two corners are swapped: 0, 1, 2 with a
      // base of 100 is stored as 100, 102, 101. The corners were checked before the base is added,
      // so none can reach another part's vertices.
      for (uint32_t corner : {a, c, b}) mesh.indices.push_back(uint32_t(base) + corner);
    };
    int index = indexOf(json, "indices");
    if (index < 0) {
      for (uint32_t i = 0; i + 2 < vertices; i += 3) add(i, i + 1, i + 2);
      return;
    }
    Accessor from = accessor(index, 1);
    for (size_t i = 0; i + 2 < from.count(); i += 3) add(from.whole(i), from.whole(i + 1), from.whole(i + 2));
  }

  // Adds up the cross products of all triangles at a vertex. Their length grows with the area, so
  // large triangles weigh more. Mirrored positions and swapped corners cancel out, and the normals
  // point the same way as mirrored ones from a file.
  static void addNormals(ModelData::Mesh& mesh, size_t base, size_t first) {
    for (size_t i = base; i < mesh.vertices.size(); ++i) mesh.vertices[i].normal = {0, 0, 0};
    for (size_t i = first; i + 2 < mesh.indices.size(); i += 3) {
      auto& a = mesh.vertices[mesh.indices[i]];
      auto& b = mesh.vertices[mesh.indices[i + 1]];
      auto& c = mesh.vertices[mesh.indices[i + 2]];
      Vec3 normal = glm::cross(b.position - a.position, c.position - a.position);
      a.normal += normal, b.normal += normal, c.normal += normal;
    }
  }

  ModelData::Skin skin(const Json& json) {
    ModelData::Skin made;
    for (const Json& joint : list(json, "joints")) made.bones.push_back(nodeAt(joint));
    if (made.bones.empty() || made.bones.size() > gpu::maxBones) refuse("a skin has no or too many bones");
    // Without matrices in the file every bone has the identity as its bind pose. More poses than
    // bones are allowed, fewer are not.
    made.bindPoses.resize(made.bones.size(), Mat4(1));
    int index = indexOf(json, "inverseBindMatrices");
    if (index < 0) return made;
    Accessor poses = accessor(index, 16);
    if (poses.count() < made.bones.size()) refuse("a skin lacks bind poses");
    for (size_t i = 0; i < made.bones.size(); ++i) {
      for (int p = 0; p < 16; ++p) made.bindPoses[i][p / 4][p % 4] = poses.real(i, p);
      made.bindPoses[i] = mirrored(made.bindPoses[i]);
    }
    return made;
  }

  ModelData::Clip clip(const Json& json) {
    ModelData::Clip made;
    made.name = text(json, "name");
    if (const Json* extras = find(json, "extras")) {
      made.loop = yes(*extras, "loop");
      made.next = text(*extras, "next");
      made.layer = text(*extras, "layer");
    }
    const Array& samplers = list(json, "samplers");
    for (const Json& channel : list(json, "channels")) {
      const Json* target = find(channel, "target");
      const Json* node = target ? find(*target, "node") : nullptr;
      std::string path = target ? text(*target, "path") : "";
      // Channels without a node, and those that move something else such as morph weights, are
      // skipped.
      if (!node || (path != "translation" && path != "rotation" && path != "scale")) continue;
      int sampler = indexOf(channel, "sampler");
      if (sampler < 0 || size_t(sampler) >= samplers.size()) refuse("an animation lacks a sampler");
      made.tracks.push_back(track(samplers[size_t(sampler)], path));
      made.tracks.back().node = nodeAt(*node);
      // The times ascend and `track` refuses an empty list, so `back()` exists and is the latest
      // time. The clip lasts as long as its longest track.
      made.length = std::max(made.length, made.tracks.back().times.back());
    }
    return made;
  }

  ModelData::Track track(const Json& sampler, const std::string& path) {
    using Track = ModelData::Track;
    Track made;
    made.kind =
        path == "rotation" ? Track::Kind::Rotation
        : path == "scale"
            ? Track::Kind::Scale
            : Track::Kind::Position;
    std::string way = text(sampler, "interpolation", "LINEAR");
    made.way =
        way == "STEP" ? Track::Way::Step
        : way == "CUBICSPLINE"
            ? Track::Way::Cubic
            : Track::Way::Linear;

    Accessor times = accessor(indexOf(sampler, "input"), 1);
    Accessor values = accessor(indexOf(sampler, "output"), made.kind == Track::Kind::Rotation ? 4 : 3);
    if (made.kind == Track::Kind::Rotation && values.width() != 4) refuse("a rotation has too few parts");
    // Cubic keys carry three values each, so 2 times need 6 values; the other ways need one for
    // each time.
    size_t each = made.way == Track::Way::Cubic ? 3 : 1;
    if (!times.count() || values.count() != times.count() * each)
      refuse("an animation has more times than values");
    for (size_t i = 0; i < times.count(); ++i) {
      made.times.push_back(times.real(i, 0));
      // Equal times are allowed and make a jump.
      if (i && made.times[i] < made.times[i - 1]) refuse("an animation runs backwards");
    }
    for (size_t i = 0; i < values.count(); ++i)
      made.values.push_back(mirrored(values.vector<4>(i), made.kind));
    return made;
  }

  // Must match what `node` does to the resting pose, or animated nodes would leave the mirrored
  // space. Scales are the same on both sides of the mirror.
  static Vec4 mirrored(Vec4 v, ModelData::Track::Kind kind) {
    if (kind == ModelData::Track::Kind::Position) return {-v.x, v.y, v.z, 0};
    if (kind == ModelData::Track::Kind::Rotation) return {v.x, -v.y, -v.z, v.w};
    return v;
  }
  // The overload above hides the free functions of that name inside the class; these three make
  // them reachable again.
  static Vec3 mirrored(Vec3 v) { return engine::mirrored(v); }
  static Quat mirrored(Quat q) { return engine::mirrored(q); }
  static Mat4 mirrored(const Mat4& m) { return engine::mirrored(m); }

  // All four bones of a vertex must exist in the skin, even those of weight 0. This can be tested
  // only here, since a mesh meets its skin at a node.
  void checkNodes() {
    for (const ModelData::Node& node : model_.nodes) {
      if (node.mesh >= int(model_.meshes.size())) refuse("a node names a mesh that is none");
      if (node.skin >= int(model_.skins.size())) refuse("a node names a skin that is none");
      if (node.mesh < 0 || node.skin < 0) continue;
      size_t bones = model_.skins[size_t(node.skin)].bones.size();
      for (const gpu::SurfaceVertex& vertex : model_.meshes[size_t(node.mesh)].vertices)
        for (uint8_t bone : vertex.bones)
          if (bone >= bones) refuse("a vertex hangs on a bone that is none");
    }
  }

  const std::function<std::string(const std::string&)>& open_;
  Json root_;
  // This view and those in `buffers_` point into the caller's file or into `fetched_`, so they own
  // nothing.
  std::string_view packed_;
  std::vector<std::string> fetched_;
  std::vector<std::string_view> buffers_;
  std::vector<int> order_;
  size_t elements_ = 0;
  ModelData model_;
};

}  // namespace

// Climbs by recursion until it meets a root. `node` must be a valid index; parents always precede
// their children, so the climb ends.
std::string ModelData::pathOf(int node) const {
  const Node& at = nodes[size_t(node)];
  return at.parent < 0 ? at.name : pathOf(at.parent) + "/" + at.name;
}

ModelData readModel(std::string_view file, const std::function<std::string(const std::string&)>& open) {
  return Reader(file, open).read();
}

}  // namespace engine
