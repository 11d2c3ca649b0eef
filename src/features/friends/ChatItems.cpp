/*
 * Shows chat messages as bubbles that fit their text. Each bubble looks up its fitter and anchors
 * it once on initialising; every refresh then writes the text first and has the fitter measure it.
 * The fitter sizes the text and the bubble, and passes the height on to the row's LayoutElement,
 * so that the list makes room.
 */
#include "features/friends/ChatItems.h"

#include "engine/core/class_tables.h"
#include "features/friends/FriendLook.h"

ENGINE_ENUM(Kiv::UI::UIChatItemSizeFitter::FitMode, (Left, Right))
ENGINE_CLASS(Kiv::UI::UIChatItemSizeFitter, (engine::Layouting),
             (mode, paddingLeft, paddingRight, paddingTop, paddingBottom, maxTotal, CHAT_ITEM_MIN_HEIGHT,
              CHAT_ITEM_HEIGHT_OFFSET, layout, BtnError))

namespace Kiv::UI {

// The size of a bubble

void UIChatItemSizeFitter::arrange(int axis) {
  // SetSize settles both axes, so a pass for the other one has nothing left to do.
  if (axis == 0) SetSize(axis);
}

float UIChatItemSizeFitter::SetSize(int) {
  constexpr float markGap = 4;
  Rect& text = content()->rect();
  float padding = paddingLeft + paddingRight;
  // The limit includes the padding: with 20 on either side and a maxTotal of 424, text breaks at
  // 384. Rounding up keeps a fraction of a unit from breaking a line that would fit.
  float width = std::min(std::ceil(content()->preferredWidth()), maxTotal - padding);
  text.setAnchoredPosition({mode == FitMode::Left ? paddingLeft : -paddingRight, text.anchoredPosition().y});
  text.setWidth(width);
  bg()->rect().setWidth(width + padding);
  if (mode == FitMode::Right && BtnError)
    BtnError->setAnchoredPosition({-markGap - width - padding, -markGap});

  // The width must be set by now, because the height depends on where lines break. With the
  // default values a bubble of 50 gives 64, raised to 76; one of 90 gives 104.
  float height = std::max(CHAT_ITEM_MIN_HEIGHT, SetSizeY(1) + CHAT_ITEM_HEIGHT_OFFSET);
  // Only a new height is reported, so arranging an unchanged bubble does not set off another
  // layout.
  if (layout && std::exchange(layout->preferred.y, height) != height) layout->changed();
  return height;
}

float UIChatItemSizeFitter::SetSizeY(int) {
  Rect& text = content()->rect();
  float height = content()->preferredHeight();
  text.setAnchoredPosition({text.anchoredPosition().x, -paddingTop});
  text.setHeight(height);
  bg()->rect().setHeight(height + paddingTop + paddingBottom);
  return bg()->rect().height();
}

void UIChatItemSizeFitter::InitAnchor() {
  float side = mode == FitMode::Right ? 1 : 0;
  // Pivot and anchors share the upper corner on the bubble's side, so text grows downwards and
  // away from that edge.
  content()->rect().setPivot({side, 1});
  content()->rect().setAnchors({side, 1, side, 1});
  Rect& bubble = bg()->rect();
  bubble.setPivot({side, 1});
  bubble.setAnchors({side, bubble.anchorMin().y, side, bubble.anchorMax().y});
  if (auto mark = mode == FitMode::Right ? node().child("BtnError") : nullptr) BtnError = &Rect::of(*mark);
  layout = node().componentAbove<LayoutElement>();
}

void UIChatItemSizeFitter::SetDirty() {
  if (!running()) return;
  InitAnchor();
  mark();
}

// The bubbles

void LeftChatItem::OnInitialize() {
  fitter = ChatBg->component<UIChatItemSizeFitter>();
  fitter->InitAnchor();
}

void LeftChatItem::RefreshView() {
  ShowWritten(ChatContent, shown()->Msg);
  fitter->SetSize(0);
  ShowAvatar(AvatarIcon, Icon);
}

void RightChatItem::OnInitialize() {
  fitter = ChatBg->component<UIChatItemSizeFitter>();
  fitter->InitAnchor();
  // The message is looked up at the tap, so a row that was given another one resends what it shows
  // now.
  OnTap(BtnError, {this, [this] { OnReSend(shown()); }});
}

void RightChatItem::RefreshView() {
  auto message = shown();
  ShowWritten(ChatContent, message->Msg);
  fitter->SetSize(0);
  ShowAvatar(AvatarIcon, Icon);
  BtnError->node().setActive(message->Status == int(ChatMsgStatus::Failed));
}

}  // namespace Kiv::UI
