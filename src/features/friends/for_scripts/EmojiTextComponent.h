#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

/// A text in which codes such as "[0]" show as pictures. The file "emoji.txt" that the client is delivered
/// with says which cell of the atlas each code means.
class EmojiTextComponent : public engine::Text {
 public:
  /// A square of the atlas, in texture coordinates.
  struct EmojiInfo {
    float x = 0, y = 0, size = 0;
    int len = 0;  ///< of the code that it stands for
  };
  using Table = engine::Map<std::string, EmojiInfo>;

  engine::Ref<engine::Sprite> atlas;
  engine::Map<int, EmojiInfo> emojiDic;  ///< by the character of the shown text that holds its place

  void SetEmojiText(const std::string& emojiText);

  /// After a header, each line has six columns between tabs: the second is the code, the last three are x, y
  /// and size. The first bad line is logged and ends the table.
  static Table ReadTable(std::string_view text);

 protected:
  void onStart() override;
  void onLateFrame() override;
  void fill(engine::FlatMesh& mesh, engine::Color color) override;

 private:
  engine::List<engine::Vec2> cellMiddles() const;
  void makePictures();

  engine::List<engine::Ref<engine::RawImage>> pictures_;
};
