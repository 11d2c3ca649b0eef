/*
 * Maps the widgets of four arena layouts to typed members, each found by its path below the view's
 * node. The structs hold no behaviour, so whoever uses them has to fill the texts and handle the
 * buttons. A path must match the node names in the layout exactly, so renaming a node there means
 * changing the string here.
 */
#pragma once
#include "ui/common.h"

// Layouts of the arena that no screen of the client drives. Scripts may.

namespace UI::View {

struct UIArenaTeamPanel : GameView {
  Child<Image> Bg{this, "Bg"};
  Child<Button> ButtonClose{this, "ButtonClose"};
  Child<Text> PlayerName{this, "PlayerName"};
  Child<Text> PlayerLv{this, "PlayerLv"};
  Child<Text> PlayerPoint{this, "PlayerPoint"};
  Child<Node> Img1{this, "Img1"};
  Child<Node> Img2{this, "Img2"};
  Child<Node> Img3{this, "Img3"};
  Child<Node> Img4{this, "Img4"};
  Child<Node> ImgShowcase{this, "ImgShowcase"};
};

struct UIArenaSearchPanel : GameView {
  Child<Node> BoxCollider{this, "BoxCollider"};
  // SearchingState and SearchedState are separate branches, so each phase can be switched as a
  // whole. The close button lies in the first and is hidden along with it.
  Child<Node> SearchingState{this, "SearchingState"};
  Child<Text> LabelTime{this, "SearchingState/LabelTime"};
  Child<Button> ButtonClose{this, "SearchingState/ButtonClose"};
  Child<Image> ImgSearch{this, "SearchingState/Search/ImgSearch"};
  Child<Node> SearchedState{this, "SearchedState"};
  Child<Image> SelfIcon{this, "SearchedState/Self/SelfIcon"};
  Child<Text> SelfName{this, "SearchedState/Self/SelfName"};
  Child<Text> SelfLv{this, "SearchedState/Self/SelfLv"};
  Child<Text> SelfPoints{this, "SearchedState/Self/SelfPoints"};
  Child<Image> OtherIcon{this, "SearchedState/Other/OtherIcon"};
  Child<Text> OtherName{this, "SearchedState/Other/OtherName"};
  Child<Text> OtherLv{this, "SearchedState/Other/OtherLv"};
  Child<Text> OtherPoints{this, "SearchedState/Other/OtherPoints"};
};

struct UIRankPanel : GameView {
  Child<Node> RankScroll{this, "RankScroll"};
  Child<Node> Content{this, "RankScroll/Viewport/Content"};
  Child<Button> ButtonClose{this, "ButtonClose"};
  // The spaces and bracketed numbers are part of the node names and have to stay.
  Child<Text> SelfStage{this, "Image (4)/bg_num (1)/SelfStage"};
  Child<Text> SelfPoints{this, "Image (4)/SelfPoints"};
  Child<Text> SelfName{this, "Image (4)/SelfName"};
  Child<Text> SelfRank{this, "Image (4)/SelfRank"};
};

struct UIRankItem : IUIScrollItem {
  Child<UIImageClip> OtherBG{this, "OtherBG"};
  // First, Second, Third and Other are siblings, each switched by itself. AdvancedNum lies under
  // Other and disappears with it.
  Child<Node> First{this, "First"};
  Child<Node> Second{this, "Second"};
  Child<Node> Third{this, "Third"};
  Child<Node> Other{this, "Other"};
  Child<Text> AdvancedNum{this, "Other/AdvancedNum"};
  Child<Text> Stage{this, "bg_num/Stage"};
  Child<Text> Name{this, "Name"};
  Child<Text> Points{this, "Points"};
  Child<Node> BtnTeam{this, "BtnTeam"};

  // Does nothing with the data, so filling a scroller with these rows does not write their texts.
  void SetData(Value) override {}
};

}  // namespace UI::View
