#pragma once
#include "features/friends/FriendBindings.h"
#include "net/records/Friends.h"

// The speech bubbles of a conversation. A message is their data.

namespace Kiv::UI {

/// Stands on a bubble and makes it as large as the text in it, and its row as high.
class UIChatItemSizeFitter : public Layouting {
 public:
  enum class FitMode { Left, Right };

  FitMode mode = FitMode::Left;  ///< the side that it hangs on
  float paddingLeft = 0, paddingRight = 0, paddingTop = 0, paddingBottom = 0;
  float maxTotal = 424;  ///< the greatest width; longer texts break
  float CHAT_ITEM_MIN_HEIGHT = 76, CHAT_ITEM_HEIGHT_OFFSET = 14;
  Ref<LayoutElement> layout;  ///< of the row
  Ref<Rect> BtnError;         ///< stands before a right bubble

  Ref<Text> content() const { return node().componentBelow<Text>(); }
  Ref<Image> bg() const { return node().component<Image>(); }

  /// Answers the height of the row.
  float SetSize(int axis);
  /// Answers the height of the bubble.
  float SetSizeY(int axis);
  void InitAnchor();

  bool arranges() const override { return true; }
  void arrange(int axis) override;

  // For scripts
  /// After another mode was set.
  void SetDirty();
};

/// What the friend said.
class LeftChatItem : public Shows<Ref<DAOChatMsg>, UI::View::UILeftChatItem> {
 public:
  std::string Icon;  ///< the speaker's avatar

  void OnInitialize() override;
  void RefreshView() override;

 private:
  Ref<UIChatItemSizeFitter> fitter;
};

/// What the player said; a mark offers to send it again when it has not arrived.
class RightChatItem : public Shows<Ref<DAOChatMsg>, UI::View::UIRightChatItem> {
 public:
  std::string Icon;
  Action<const Ref<DAOChatMsg>&> OnReSend;

  void OnInitialize() override;
  void RefreshView() override;

 private:
  Ref<UIChatItemSizeFitter> fitter;
};

}  // namespace Kiv::UI
