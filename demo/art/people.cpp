// Heroes in parts with their materials, equipment, and the people who join them.
#include "engine/render/bitmap.h"
#include "hero.h"
#include "world.h"

namespace art {
namespace {

/// The colours of all materials, one palette in each row of a single picture.
class PaletteSheet {
 public:
  // The result is the row of this palette, which material() turns into an offset. The picture has
  // paletteRows rows, so no more palettes than that may be added.
  int add(const Palette& palette) {
    rows_.push_back(palette);
    return int(rows_.size()) - 1;
  }
  std::string png() const {
    engine::Bitmap sheet(paletteWidth, paletteRows);
    for (size_t row = 0; row < rows_.size(); ++row)
      for (size_t slot = 0; slot < rows_[row].size(); ++slot) {
        uint8_t* pixel = sheet.at(int(slot), int(row));
        // Colours must lie between 0 and 1. The added half rounds to the nearest step: 0.5 becomes
        // 127.5 + 0.5 = 128.
        for (int part = 0; part < 3; ++part) pixel[part] = uint8_t(rows_[row][slot][part] * 255 + 0.5f);
      }
    // Every fourth byte is alpha. All pixels are made opaque, also those in rows and slots that no
    // palette fills.
    for (size_t i = 3; i < sheet.pixels.size(); i += 4) sheet.pixels[i] = 255;
    return engine::writePng(sheet);
  }

 private:
  std::vector<Palette> rows_;
};

// Fills up to three digits, so 7 gives "007" and 12 gives "012"; longer numbers stay as they are.
// The size is compared first because 3 minus a larger unsigned size would wrap round to a huge
// count.
std::string number(int value) {
  std::string digits = std::to_string(value);
  return std::string(digits.size() < 3 ? 3 - digits.size() : 0, '0') + digits;
}

// Registers everything heroes are made of. Models are built by functions handed to content, while
// each material takes its row in the shared sheet at once.
class People {
 public:
  explicit People(Content& content) : content_(content) {}

  void add() {
    addLooks();
    for (bool woman : {false, true}) addParts(woman);
    addArmour();
    addWeapons();
    addCompanions();
    // Must stay last. The sheet is turned into a picture right here, so a palette added by a later
    // material() would have an offset but no colours in its row.
    content_.add("Art/Palette", "texture", ".png", sheet_.png());
  }

 private:
  void material(const std::string& address, const Palette& palette) {
    // The offset is the row as a fraction of the sheet's height. With 64 rows, row 3 would give 3
    // / 64 = 0.046875.
    float row = float(sheet_.add(palette)) / paletteRows;
    content_.add(
        address, "material", ".json",
        R"({"texture": "Art/Palette", "offset": [0, )" + std::to_string(row) + "]}", {"Art/Palette"});
  }

  // The function must own what it captures, because it is kept by content and not run here.
  void model(const std::string& address, std::function<Model()> make) {
    content_.add(address, "model", ".glb", [make = std::move(make)] { return gltfOf(make()); });
  }

  // One material for each colour is enough, as the shape doesn't matter to it. The many addresses
  // for combinations of sex, style and colour are aliases and take no further rows in the sheet.
  void addLooks() {
    for (size_t i = 0; i < skins.size(); ++i)
      material("Art/Skin_" + std::to_string(i + 1), changed({{Skin, skins[i]}}));
    for (size_t i = 0; i < hairColors.size(); ++i)
      material("Art/Hair_" + std::to_string(i + 1), changed({{Hair, hairColors[i]}}));
    for (size_t i = 0; i < eyeColors.size(); ++i)
      material("Art/Eye_" + std::to_string(i + 1), changed({{Iris, eyeColors[i]}}));
    for (std::string letter : {"m", "f"}) {
      std::string base = "Hero/Material/" + letter;
      for (int skin = 1; skin <= int(skins.size()); ++skin) {
        std::string same = "Art/Skin_" + std::to_string(skin);
        content_.alias(base + "_skin_" + number(skin), same);
        content_.alias(base + "_body_" + number(skin), same);
        for (int face = 1; face <= faces; ++face)
          content_.alias(base + "_face_" + number(face) + "_" + number(skin), same);
      }
      // In the address the style comes before the colour: m_hair_002_003 is the second hair in the
      // third colour and leads to Art/Hair_3.
      for (int color = 1; color <= int(hairColors.size()); ++color)
        for (int hair = 1; hair <= hairs; ++hair)
          content_.alias(
              base + "_hair_" + number(hair) + "_" + number(color), "Art/Hair_" + std::to_string(color));
      for (int color = 1; color <= int(eyeColors.size()); ++color)
        for (int eye = 1; eye <= faces; ++eye)
          content_.alias(
              base + "_eye_" + number(eye) + "_" + number(color), "Art/Eye_" + std::to_string(color));
    }
  }

  // Wraps a single part as a model of its own. It carries the full heroBones(), the same list as
  // the skeleton model, so that bone numbers mean the same in both; the clips come from the
  // skeleton alone.
  static Model worn(std::string name, Part part) {
    // Copied before the next line moves the name away.
    part.name = name;
    return {.name = std::move(name), .bones = heroBones(), .parts = {std::move(part)}, .clips = {}};
  }

  void addParts(bool woman) {
    std::string letter = woman ? "f" : "m";
    std::string skeleton = "Hero/Character/skeleton_" + letter;
    // Bones and clips without any part: this model exists for its movements, and the animator
    // below is shared from it.
    model(skeleton, [letter] {
      return Model{.name = "skeleton_" + letter, .bones = heroBones(), .parts = {}, .clips = heroClips()};
    });
    content_.share("Art/Moves_" + letter, "animator", skeleton);
    // All jobs move alike, so each of their addresses leads to the one animator of that sex.
    for (std::string job : {"00", "01", "02", "03", "04", "06", "08"})
      content_.alias("Hero/Animation/AnimCtrl_" + letter + "_" + job, "Art/Moves_" + letter);

    std::string parts = "Hero/Character/" + letter;
    model(parts + "_body", [=] { return worn("body", heroBody(woman)); });
    model(parts + "_hand", [=] { return worn("hand", heroHands()); });
    model(parts + "_leg", [=] { return worn("leg", heroLegs(woman)); });
    // The address counts from 1, heroHair from 0.
    for (int hair = 1; hair <= hairs; ++hair)
      model(parts + "_hair_" + number(hair), [=] { return worn("hair", heroHair(hair - 1, woman)); });
    for (int face = 1; face <= faces; ++face) {
      std::string address = "Hero/FaceAnimation/" + letter + "_face_" + number(face);
      model(address, [=] { return faceModel(face - 1); });
      // Each face model has its own animator, apart from the body's, so blinking doesn't depend on
      // what the body is doing.
      content_.share("Art/Blinks_" + letter + "_" + number(face), "animator", address);
      for (std::string job : {"00", "01", "02", "03", "04", "06", "08"})
        content_.alias(
            "Hero/FaceAnimation/FaceAnimCtrl_" + letter + "_" + job + "_" + number(face),
            "Art/Blinks_" + letter + "_" + number(face));
    }
  }

  // A face hangs on the head's bone and blinks by itself.
  static Model faceModel(int style) {
    // The head's joint becomes the origin of the face model, so everything measured in the hero's
    // space has the neck's place taken away, the centre of the lids as well as the points below.
    vec3 neck = heroBones()[Head].place, lids = vec3(0, 1.19f, 0.2f) - neck;
    Part face = heroFace(style), eyes = heroEyes(style);
    face.name = "head/face";
    eyes.name = "head/eye";
    for (Part* part : {&face, &eyes})
      for (SurfacePoint& point : part->surface.points) {
        point.position -= neck;
        // All four bone entries get the same number, so a point follows that one bone however its
        // weights are divided: the lids for the eyes, the head for the rest.
        std::fill_n(point.bones, 4, part == &eyes ? 1 : 0);
      }
    // The eyes rest until 2.6, are pressed to 8 percent of their height at 2.7 and are open again
    // at 2.8. The key at 2.6 is needed, or they would close slowly from the start. The lids' joint
    // sits at the eyes, so they shrink towards their own middle.
    Clip blink("idle", 2);
    blink.at(0);
    blink.at(2.6f);
    blink.at(2.7f)[1].size = {1, 0.08f, 1};
    blink.rest(2.8f);
    blink.rest(3.6f);
    std::vector<Clip> clips{blink};
    nameClips(clips);
    // Whatever the body plays, the face finds a clip of that name, and it is the same blink.
    // Appending keeps the names that are already in the list.
    clips[0].otherNames.insert(
        clips[0].otherNames.end(),
        {"walk", "attack", "cast", "hit", "die", "cheer", "start", "dressroom_leisure"});
    return {
        .name = "face",
        .bones = {{"head", -1, {0, 0, 0}}, {"lids", 0, lids}},
        .parts = {face, eyes},
        .clips = clips};
  }

  void addArmour() {
    for (auto [name, style] :
         {std::pair{"plate", Style::Plate}, {"leather", Style::Leather}, {"cloth", Style::Robe}})
      for (bool woman : {false, true}) {
        std::string base = std::string("Equipment/Mesh/") + name, end = woman ? "_f" : "_m";
        // A helmet takes the place of the hair, so it brings along what still looks out of it.
        model(base + "_helmet" + end, [=] {
          Part part = helmet(style);
          // Plate gets no hair at all. The robe's hat takes hair style 2, and every point of it
          // above 1.34 is pressed down to that height, so 1.5 becomes 1.34 and 1.2 stays. Leather
          // takes style 3 unchanged.
          if (style != Style::Plate) part.second = heroHair(style == Style::Robe ? 2 : 3, woman).surface;
          // Below a hat with a brim it lies flat.
          if (style == Style::Robe)
            for (SurfacePoint& point : part.second.points)
              point.position.y = std::min(point.position.y, 1.34f);
          return worn("helmet", std::move(part));
        });
        model(base + "_body" + end, [=] { return worn("armour", suit(style, woman)); });
        model(base + "_glove" + end, [=] { return worn("gauntlets", gauntlets(style)); });
        model(base + "_shoe" + end, [=] { return worn("boots", boots(style)); });
      }
    // One palette serves both sexes: the material is added once and the two addresses ending in _m
    // and _f lead to it.
    auto skin = [&](const std::string& name, const Palette& colors) {
      material("Art/Suit_" + name, colors);
      for (const char* end : {"_m", "_f"})
        content_.alias("Equipment/Material/" + name + end, "Art/Suit_" + name);
    };
    for (const Gear& each : gear()) {
      std::string name = each.name, headgearOf = "Equipment/Mesh/" + name + "_helmet";
      // Captures the weapon alone and by value, since each refers to an entry of a list that is
      // gone after the loop. The second address is an alias because this headgear doesn't depend
      // on the sex.
      model(headgearOf + "_m", [weapon = each.weapon] { return worn("helmet", headgear(weapon)); });
      content_.alias(headgearOf + "_f", headgearOf + "_m");
      skin(name + "_1", each.worn);
      skin(name + "_2", each.fine);
    }
    skin("knight", changed({{Metal, 0xd5dee8}, {Shirt, 0xc8574a}, {Cloth, 0xc8574a}}));
    for (const Outfit& each : outfits()) skin(each.skin, each.colors);
  }

  void addWeapons() {
    // Weapons have neither bones nor clips, unlike the clothes made by worn().
    auto held = [&](const std::string& name, Weapon kind) {
      model("Equipment/Mesh/" + name, [=] {
        return Model{.name = name, .bones = {}, .parts = {weapon(kind, 1)}, .clips = {}};
      });
    };
    held("sword", Weapon::Sword);
    held("dagger", Weapon::Dagger);
    held("wand", Weapon::Wand);
    held("shield_l", Weapon::Shield);
    // The pair is split over two addresses: the shield is shield_l and the lance that goes with it
    // is shield_r.
    held("shield_r", Weapon::Lance);
    held("fist", Weapon::Fist);
    held("bow", Weapon::Bow);
    held("gun", Weapon::Gun);
    held("orb", Weapon::Element);
    // The names here lack _l and _r, as both halves of the pair use the shield's material. Eight
    // names in two grades take 16 rows of the sheet.
    for (std::string name : {"sword", "dagger", "wand", "shield", "fist", "bow", "gun", "orb"}) {
      material("Equipment/Material/" + name + "_1",
               changed({{Metal, 0xb0a698}, {Gold, 0x9a774f}, {Gem, 0x8fb0a0}, {Cloth, 0x9a7f62}}));
      material("Equipment/Material/" + name + "_2",
               changed({{Metal, 0xd2e2ee}, {Gold, 0xf7cb57}, {Gem, 0x62cdf0}, {Cloth, 0x6a8fc4}}));
    }
  }

  void addCompanions() {
    const std::vector<Person> all = companions();
    for (const Person& person : all)
      model("NPC/Prefab/" + person.name, [person] { return personOf(person); });

    auto held = [&](const std::string& name, Weapon kind, const Palette& colors) {
      model("NPC/Prefab/" + name, [=] {
        // The colours go into the part itself and its palette is cleared, so these weapons need no
        // material from the sheet and match the companion who holds them.
        Part part = recolored(weapon(kind, 1), colors);
        part.palette = nullptr;
        return Model{.name = name, .bones = {}, .parts = {part}, .clips = {}};
      });
    };
    // Here the lance is on _l and the shield on _r, the other way round from shield_l and shield_r
    // above. The indices follow the order in companions().
    held("lance_weapon_l", Weapon::Lance, all[0].colors);
    held("lance_weapon_r", Weapon::Shield, all[0].colors);
    held("gifre_weapon", Weapon::Wand, all[1].colors);
    held("dooki_weapon", Weapon::Gun, all[2].colors);
    held("tikki_weapon_l", Weapon::Element, all[3].colors);
    held("tikki_weapon_r", Weapon::Element, all[3].colors);
  }

  Content& content_;
  // Filled by material() and read once, at the end of add().
  PaletteSheet sheet_;
};

}  // namespace

// The name of each outfit becomes part of its material's address: harvest gives
// Equipment/Material/harvest_m and harvest_f. It must therefore differ from the names used for
// gear and from knight.
std::vector<Outfit> outfits() {
  return {
      {7010, "harvest", Style::Robe,
       changed({{Cloth, 0xc8574a}, {Gold, 0xf7cb57}, {Gem, 0x7fd38a}, {Trim, 0xfff1c9}})},
      {7020, "captain", Style::Leather,
       changed({{Leather, 0x34507e}, {Wood, 0xf4c95d}, {Trim, 0xf4c95d}, {Shirt, 0xf2ede2}})},
      {7030, "cinder", Style::Plate,
       changed(
           {{Metal, 0x574c60}, {Gold, 0xf08a3c}, {Cloth, 0xe0533a}, {Gem, 0xffc04e}, {Shirt, 0x8a3a34}})}};
}

// The order is relied on elsewhere: addCompanions() picks weapon colours by index, and the meadow
// picture takes the third person. Add new people at the end.
std::vector<Person> companions() {
  Person lance{.name = "lance", .face = 2, .hair = 1, .style = Style::Plate};
  lance.colors = changed({{Hair, 0xe0ae55}, {Shirt, 0xc8574a}, {Metal, 0xd5dee8}, {Trousers, 0x6b5a54}});
  Person gifre{.name = "gifre", .face = 3, .hair = 2, .style = Style::Robe};
  gifre.colors =
      changed({{Hair, 0xb9bcc6}, {Shirt, 0x5f7f5a}, {Cloth, 0x5f7f5a}, {Brows, 0x8d8f99}, {Gold, 0xd8b46a}});
  Person dooki{.name = "dooki", .face = 1, .hair = 4, .style = Style::Leather, .hat = true};
  dooki.colors = changed(
      {{Hair, 0x4a3630}, {Skin, 0xc98a5e}, {Shirt, 0xe2a83e}, {Leather, 0x8a4f36}, {Trousers, 0x50607a}});
  Person tikki{.name = "tikki", .woman = true, .face = 0, .hair = 1, .style = Style::Robe};
  tikki.colors =
      changed({{Hair, 0x5fb3b0}, {Shirt, 0xe88fa0}, {Cloth, 0xe88fa0}, {Gold, 0xfff1c9}, {Iris, 0x4f8fc9}});
  return {lance, gifre, dooki, tikki};
}

// People is gone when this returns. That is fine for the functions it leaves in content, since
// worn() and faceModel() are static and the other values are captured as copies.
void addHeroes(Content& content) { People(content).add(); }

}  // namespace art
