/*
 * Puts a binary glTF file together in memory. The constructor appends the arrays to one buffer,
 * notes a view for each and then writes the JSON that refers to them by index. change() swaps text
 * in that JSON, and binary() wraps both parts with sizes it counts at that moment. A change of any
 * length thus leaves the container whole and damages only what the JSON says.
 */
#pragma once
#include <gtest/gtest.h>

#include <string>
#include <vector>

namespace engine::test {

/// Writes a small model: a triangle on two bones that turns, with what a test changes in its JSON.
class ModelFile {
 public:
  // The order of the calls gives the views their numbers, and accessor n reads view n. They all
  // have to come before the JSON, which takes in the finished views and the size of the buffer.
  ModelFile() {
    numbers({0, 0, 0, 1, 0, 0, 0, 2, 0});           // view 0: positions
    // The last two bytes are padding: after 36 bytes of positions, the uv floats then start at 44,
    // a multiple of 4.
    bytes({0, 0, 1, 0, 2, 0, 0, 0});                // view 1: indices, 16 bits
    numbers({0, 0, 0.25f, 1, 1, 0});                // view 2: uv
    bytes({0, 1, 0, 0, 1, 0, 0, 0, 0, 0, 0, 0});    // view 3: joints
    // The weights of the first vertex add up to 4, so a reader has to scale them.
    numbers({3, 1, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0});  // view 4: weights
    numbers({0, 0.5f});                             // view 5: times
    // Quaternions as x, y, z, w: no turn, then one about y, of length 1 since 0.36 + 0.64 = 1.
    numbers({0, 0, 0, 1, 0, 0.6f, 0, 0.8f});        // view 6: rotations
    json_ = R"({"asset": {"version": "2.0"}, "buffers": [{"byteLength": )" + std::to_string(binary_.size()) +
            R"(}], "bufferViews": [)" + views_ + R"(],
      "accessors": [
        {"bufferView": 0, "componentType": 5126, "count": 3, "type": "VEC3"},
        {"bufferView": 1, "componentType": 5123, "count": 3, "type": "SCALAR"},
        {"bufferView": 2, "componentType": 5126, "count": 3, "type": "VEC2"},
        {"bufferView": 3, "componentType": 5121, "count": 3, "type": "VEC4"},
        {"bufferView": 4, "componentType": 5126, "count": 3, "type": "VEC4"},
        {"bufferView": 5, "componentType": 5126, "count": 2, "type": "SCALAR"},
        {"bufferView": 6, "componentType": 5126, "count": 2, "type": "VEC4"}],
      "materials": [{"name": "Skin", "pbrMetallicRoughness": {"baseColorFactor": [1, 0.5, 0, 1]}, "doubleSided": true}],
      "meshes": [{"name": "Body", "primitives": [{"attributes":
        {"POSITION": 0, "TEXCOORD_0": 2, "JOINTS_0": 3, "WEIGHTS_0": 4}, "indices": 1, "material": 0}]}],
      "skins": [{"joints": [2, 0]}],
      "nodes": [{"name": "Arm", "translation": [1, 2, 3]}, {"name": "Model", "mesh": 0, "skin": 0},
                {"name": "Root", "children": [0, 1]}],
      "animations": [{"name": "Wave", "extras": {"loop": true, "next": "Rest"}, "channels": [{"sampler": 0, "target": {"node": 0, "path": "rotation"}}],
                      "samplers": [{"input": 5, "output": 6}]}]})";
  }

  // Replaces the first occurrence only, so from must be long enough to hit the right one. If it is
  // not found, the check names it and replace() throws.
  ModelFile& change(const std::string& from, const std::string& to) {
    size_t at = json_.find(from);
    EXPECT_NE(at, std::string::npos) << from;
    json_.replace(at, from.size(), to);
    return *this;
  }

  std::string binary() const {
    // glTF chunks end on a multiple of 4, and JSON is filled up with spaces: 1001 bytes get 3,
    // while the outer % 4 gives 1000 bytes none.
    std::string json = json_ + std::string((4 - json_.size() % 4) % 4, ' ');
    // The 28 is 12 bytes of file header and 8 for each of the two chunk headers. "BIN\0" needs its
    // length, or the string would end before the zero.
    return "glTF" + word(2) + word(28 + json.size() + binary_.size()) + word(json.size()) + "JSON" + json +
           word(binary_.size()) + std::string("BIN\0", 4) + binary_;
  }

 private:
  // Copies the bytes in the machine's own order; glTF wants the lowest byte first.
  static std::string word(size_t value) {
    uint32_t number = uint32_t(value);
    return {reinterpret_cast<char*>(&number), 4};
  }
  // The view is written before the data is appended, since the size of the buffer so far is its
  // offset: 0, then 36, then 44.
  void add(const void* data, size_t size) {
    views_ += std::string(views_.empty() ? "" : ",") + R"({"buffer": 0, "byteOffset": )" +
              std::to_string(binary_.size()) + R"(, "byteLength": )" + std::to_string(size) + "}";
    binary_.append(static_cast<const char*>(data), size);
  }
  void numbers(std::vector<float> all) { add(all.data(), all.size() * 4); }
  void bytes(std::vector<uint8_t> all) { add(all.data(), all.size()); }

  std::string json_, views_, binary_;
};

}  // namespace engine::test
