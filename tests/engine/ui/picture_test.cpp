// Pages for people to look at, in build/pictures; the checks catch what no one should have to look for.
#include <filesystem>
#include "engine/data/json.h"
#include "engine/loop/frame.h"
#include "page.h"
#include "tests/support/engine/screen.h"
#include "tests/support/engine/themed.h"

namespace engine {
namespace {

// The pages show Latin, Arabic, Chinese, Japanese and Korean, so one face would not do. The paths
// are absolute and need these fonts installed.
void useFonts() {
  setStandardFonts(
      {"/usr/share/fonts/truetype/quicksand/Quicksand-Bold.ttf",
       "/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf",
       "/usr/share/fonts/truetype/noto/NotoNaskhArabic-Regular.ttf",
       "/usr/share/fonts/opentype/noto/NotoSansCJK-Regular.ttc"});
}

/// A screen of the given size, drawn into a texture that is saved.
class Pictures : public ::testing::TestWithParam<std::pair<const char*, Vec2>> {
 protected:
  Pictures() {
    useFonts();
    input().reset();
    auto camera = Node::create("Camera")->add<Camera>();
    camera->orthographic = true;
    Vec2 size = GetParam().second;
    // The target has the size of the parameter, so the same page is laid out once wide and once
    // tall.
    camera->target = make<RenderTexture>(int(size.x), int(size.y));
    canvas = Node::create("Canvas")->add<Canvas>();
    canvas->camera = camera;
  }
  ~Pictures() override {
    // The world goes first, while the fonts and the screen its texts and cameras were made with
    // are still there. The font list is set outside the fixture and would outlast it, hence the
    // return to a single face.
    clearWorld();
    input().reset();
    setStandardFonts({"/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf"});
  }
  // Runs three frames, a tenth of a second in all, so that layout and fed input have settled
  // before the pixels are read. The screen's name goes into the file name: "dialog" becomes
  // "dialog wide.png" and "dialog phone.png", and neither run overwrites the other.
  Bitmap picture(const std::string& name) {
    for (int i = 0; i < 3; ++i) runFrame(1.0 / 30);
    Bitmap seen = canvas->camera->target->read();
    std::filesystem::create_directories("build/pictures");
    std::ofstream("build/pictures/" + name + " " + GetParam().first + ".png", std::ios::binary)
        << writePng(seen);
    return seen;
  }

  // Stands before the canvas and is built before the constructor's body runs, so it is there when
  // the render texture is made, and it goes after the destructor's body has cleared the world.
  test::Screen screen;
  Ref<Canvas> canvas;
};
// The third argument names the runs, as in EveryWidget/wide. Such names must be unique and hold
// only letters and digits, so a new screen cannot be called "small phone".
INSTANTIATE_TEST_SUITE_P(
    Screens, Pictures,
    ::testing::Values(std::pair("wide", Vec2(1280, 720)), std::pair("phone", Vec2(720, 1560))),
    [](const auto& info) { return std::string(info.param.first); });

// No layout file belongs to these paths. The test hands bindings() to placeholder() and binds the
// node it gets back; members with a common first part, such as "Sound/Music" and "Sound/Effects",
// share a parent.
struct SettingsPanel : View {
  Child<Text> title{this, "Top/TxtTitle"};
  Child<Button> close{this, "Top/BtnClose"};
  Child<Text> hint{this, "TxtHint"};
  Child<InputField> name{this, "Player/NameInput"};
  Child<Dropdown> language{this, "Player/Language"};
  Child<Slider> music{this, "Sound/Music"};
  Child<Slider> effects{this, "Sound/Effects"};
  Child<Toggle> mute{this, "Sound/TogMute"};
  Child<Toggle> push{this, "Sound/TogMessages"};
  Child<Image> icon{this, "Player/ImgIcon"};
  Child<ScrollView> list{this, "Friends"};
  Child<Button> cancel{this, "BtnCancel"};
  Child<Button> ok{this, "BtnOk"};
  Child<Button> gray{this, "BtnGrayLook"};
  Child<Button> closed{this, "BtnNotYet"};
};

// Needs a bound panel, since a child that is not found throws when it is used.
void fill(SettingsPanel& panel) {
  panel.title->setText("Settings");
  panel.hint->setText("Every widget of the engine, <color=#E8B45C>as a placeholder</color> shows it.");
  panel.language->setOptions({{"English", 1}, {"Deutsch", 2}, {"日本語", 3}, {"العربية", 4}});
  panel.music->setValue(0.7f);
  panel.effects->setValue(0.25f);
  panel.push->set(true, Notify::Silent);
  showGray(panel.gray->node(), true);
  panel.closed->setInteractable(false);
  // The group sets the widths and each row its own height; the fitter then makes the content as
  // high as its rows. Six rows of 44 with five gaps of 4 come to 284.
  auto& content = panel.list->content->node();
  auto rows = content.add<VerticalGroup>();
  rows->controlsWidth = rows->expandsWidth = true;
  rows->spacing = 4;
  content.add<SizeFitter>()->vertical = SizeFitter::Fit::Preferred;
  for (const char* name :
       {"Amber", "Bertrand of the Northern Hills", "Cäcilia", "小林さくら", "Duncan", "Eve"}) {
    auto row = Node::create(name, &content);
    addBox(*row, theme().part);
    addText(*filling(*row, "Name", Vec4(12, 0, 12, 0)), name);
    Rect::of(*row).setHeight(44);
  }
}

TEST_P(Pictures, EveryWidget) {
  auto panel = make<SettingsPanel>();
  panel->bind(placeholder(panel->bindings(), "UISettingsPanel", &canvas->node()));
  fill(*panel);
  picture("widgets");
  panel->language->open();
  panel->name->focus();
  // Waits in the input until picture() runs its frames, and goes to the name field because that
  // was focused before.
  input().feed({.kind = InputEvent::Kind::Text, .text = "Marigold"});
  picture("widgets in use");
}

struct HomePanel : View {
  Child<Text> gold{this, "Resources/TxtGold"};
  Child<Text> wood{this, "Resources/TxtWood"};
  Child<Image> icon{this, "Resources/ImgGold"};
  Child<Button> heroes{this, "BtnHeroes"};
  // Lies below a node that is a button itself, so the placeholder has to serve one path both as a
  // widget and as a parent.
  Child<Node> dot{this, "BtnHeroes/red"};
  Child<Button> bag{this, "BtnBag"};
  Child<Button> battle{this, "BtnGo"};
};
struct HeroPanel : View {
  Child<Button> back{this, "BtnBack"};
  Child<Image> ground{this, "ImgBg"};
  Child<Image> portrait{this, "Info/ImgHero"};
  Child<Text> name{this, "Info/TxtName"};
  Child<Text> level{this, "Info/TxtLevel"};
  Child<Toggle> equipment{this, "Tabs/TogEquipment"};
  Child<Toggle> skills{this, "Tabs/TogSkills"};
  Child<ScrollView> list{this, "List"};
  Child<Button> upgrade{this, "BtnUpgrade"};
};

TEST_P(Pictures, ViewsWithoutALayout) {
  auto home = make<HomePanel>();
  home->bind(placeholder(home->bindings(), "UIHomePanel", &canvas->node()));
  home->dot->setActive(true);
  picture("placeholder of a menu");
  // Both views hang on the same canvas; if the first one stayed, it would be drawn into the second
  // picture.
  destroyNow(&home->node());
  auto hero = make<HeroPanel>();
  hero->bind(placeholder(hero->bindings(), "UIHeroPanel", &canvas->node()));
  picture("placeholder of a screen");
}

TEST_P(Pictures, AHandMadeDialog) {
  // Edges count inwards from the anchors as left, bottom, right, top, so a negative one lies on
  // the far side. The title hangs on the upper border from 20 to 72 below it, and the buttons
  // stand from 28 to 84 above the lower one, which is 56 high like BtnYes.
  constexpr const char* file = R"({
    "name": "Confirm", "components": [
      { "is": "Rect", "sizeDelta": [640, 340] }, { "is": "Themed", "as": "Panel" }],
    "children": [
      { "name": "Title", "components": [
        { "is": "Rect", "anchors": [0, 1, 1, 1], "edges": [32, -72, 32, 20] },
        { "is": "Themed", "as": "Title", "text": "Speed up?" }] },
      { "name": "Message", "components": [
        { "is": "Rect", "anchors": [0, 0, 1, 1], "edges": [32, 110, 32, 84] },
        { "is": "Themed", "as": "SoftText", "text": "The smithy is done at once for 120 gems." }] },
      { "name": "Buttons", "components": [
        { "is": "Rect", "anchors": [0, 0, 1, 0], "edges": [32, 28, 32, -84] },
        { "is": "HorizontalGroup", "spacing": 16, "align": "Right" }],
        "children": [
          { "name": "BtnNo", "components": [{ "is": "Button" }, { "is": "Themed", "text": "Not now" }] },
          { "name": "BtnYes", "components": [
            { "is": "Button" }, { "is": "Rect", "sizeDelta": [220, 56] },
            { "is": "Themed", "text": "Speed up", "accent": true }] }] }]
  })";
  auto dialog = buildNode(readNodePlan(parseJson(file).value), &canvas->node());
  picture("dialog");
  // The size written in the file has to survive both the theme and the row that places the button.
  EXPECT_EQ(Rect::of(*dialog->child("Buttons/BtnYes")).size(), Vec2(220, 56));
  // Themed is gone once it has done its work. If it stayed, the copy below would be furnished a
  // second time and its button would have more than the one label as a child.
  EXPECT_FALSE(dialog->componentBelow<test::Themed>());
  auto copy = copyNode(*dialog, &canvas->node());
  EXPECT_EQ(copy->child("Buttons/BtnNo")->component<Button>()->label()->text(), "Not now");
  EXPECT_EQ(copy->child("Buttons/BtnNo")->childCount(), 1);
}

TEST_P(Pictures, Texts) {
  Ref<Node> page = filling(canvas->node(), "Page");
  addBox(*page, theme().screen, 1);
  Ref<Node> column = filling(*page, "Column", Vec4(40, 30, 40, 30));
  auto rows = column->add<VerticalGroup>();
  // With the height controlled as well, a text that wraps pushes the following ones down instead
  // of running into them.
  rows->controlsWidth = rows->controlsHeight = rows->expandsWidth = true;
  rows->spacing = 10;
  auto line = [&](std::string text, float size, Align align = Align::Left) -> Text& {
    Text& label = addText(*Node::create("Line", column.get()), std::move(text));
    label.setFontSize(size);
    label.setAlign(align);
    return label;
  };
  line("The Quiet Valley", 44, Align::Center).setOutline({0, 0, 0, 0.8f});
  line("Small print stays readable: 1,234.5 gold, 12.3% off, ends in 03:59:07.", 16);
  line(
      "A longer text breaks at <color=#E8B45C>spaces</color>, keeps its <color=#8FD0A0>colours</color> "
      "across "
      "the lines, and a name like <b>Bold</b> with unknown tags shows as it stands. Whoever reads it should "
      "never notice that there is a layout at all.",
      24);
  // One word without a space, to see what the wrapping does when it finds no place to break.
  line(
      "Donaudampfschifffahrtsgesellschaftskapitänswitwenrentenauszahlungsstellenleiterinnenzimmertürschild"
      "halterungsschraube",
      24);
  line(
      "汉字可以在任何地方换行，但是句号和逗号不会出现在行首。这是一个很长的句子，用来检查中文的换行规则是否正"
      "确。",
      24);
  line("日本語の文章も、折り返しの位置が正しいことを確かめます。「括弧」も句読点も行頭に来ません。", 24);
  // The digits run from left to right inside a line that runs from right to left.
  line("مرحبا بكم في الوادي الهادئ 123 ثم نكمل الطريق", 26, Align::Right);
  line("Mixed: abc مرحبا 123 def, 한국어, Ελληνικά, Русский, ½ × ™", 24);
  line("Right aligned", 24, Align::Right);
  picture("texts");
}

TEST_P(Pictures, MarksStayWithTheirWords) {
  std::string text = "他说：“你好！”（真的）。";
  // Twenty widths, from 60 to 250, move the breaks through the sentence, so that each mark has its
  // chance to land at the edge of a line.
  for (float width = 60; width < 260; width += 10)
    for (const TextLine& line : layoutText(text, {}, 20, width).lines) {
      // The ends of a line are byte offsets into the UTF-8 text, which is why substr() can cut
      // with them and the marks are compared as whole strings.
      std::string part = text.substr(size_t(line.from), size_t(line.to - line.from));
      for (const char* closing : {"：", "！", "”", "）", "。"})
        EXPECT_FALSE(part.starts_with(closing)) << part;
      for (const char* opening : {"“", "（"}) EXPECT_FALSE(part.ends_with(opening)) << part;
    }
}

TEST_P(Pictures, SlicedTiledAndFilledImages) {
  Ref<Node> page = filling(canvas->node(), "Page");
  addBox(*page, theme().panel, 1);
  auto grid = page->add<GridGroup>();
  grid->cellSize = {150, 150};
  grid->spacing = {20, 20};
  grid->padding = Vec4(30);
  Bitmap checker(16, 16);
  for (int y = 0; y < 16; ++y)
    for (int x = 0; x < 16; ++x) {
      uint8_t* at = checker.at(x, y);
      // Gives four squares of 8 pixels: (0, 0) adds up to 0 and is dark, (8, 0) to 1 and is light,
      // (8, 8) to 2 and is dark again.
      at[0] = at[1] = at[2] = (x / 8 + y / 8) % 2 ? 230 : 120;
      at[3] = 255;
    }
  // Smoothing is off, so that the 16 pixels keep hard edges when they are stretched to a cell of
  // 150.
  auto sprite = make<Sprite>(make<Texture>(checker, TextureOptions{.smooth = false}));
  auto image = [&](Image::Mode mode) -> Image& {
    Image& made = *Node::create("Image", page.get())->add<Image>();
    made.setSprite(sprite);
    made.setMode(mode);
    return made;
  };
  image(Image::Mode::Simple);
  image(Image::Mode::Tiled);
  // Four ways with two amounts make eight images, after the simple and the tiled one.
  for (Image::Fill way :
       {Image::Fill::Right, Image::Fill::Up, Image::Fill::Clockwise, Image::Fill::CounterClockwise})
    for (float amount : {0.3f, 0.8f}) {
      Image& made = image(Image::Mode::Filled);
      made.setFillWay(way);
      made.setFillAmount(amount);
    }
  addBox(*Node::create("Box", page.get()), theme().accent, 40);
  picture("images");
}

}  // namespace
}  // namespace engine
