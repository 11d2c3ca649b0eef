/*
 * Ties the members of the two job screens to nodes of their layouts, so that the panels can use
 * widgets by name instead of searching for them. Each member takes its owner and a path, and its
 * type tells what is expected at that node. The paths are plain strings that the compiler can't
 * check against the layout, so odd spellings and spaces have to stay as they are.
 */
#pragma once
#include "features/heroes/HeroBindings.h"

// Where the widgets of the job screens sit in their layouts.

namespace UI::View {

struct UIHeroJobChoicePanel : UIHeroHead {
  Child<Node> circleList{this, "SafeArea/circleList"};
  Child<Node> CircleListItemGroup{this, "SafeArea/CircleListItemGroup"};  // holds CircleListItem1 to 8
  Child<Node> heroIconSelectEffect{this, "SafeArea/heroIconSelectEffect"};
  Child<Button> rightBtn{this, "SafeArea/rightBtn"};
  Child<Button> leftBtn{this, "SafeArea/leftBtn"};
  Child<Button> applyBtn{this, "SafeArea/applyBtn"};
  Child<Button> closeBtn{this, "SafeArea/closeBtn"};
  Child<Node> Content{this, "SafeArea/RightPanel/HeroIconScrollView/Viewport/Content"};
  Child<UIText> heroInfoDescribe{this, "SafeArea/RightPanel/heroInfoDescribe"};
  // The numbers in the image names don't follow the order of the members: attack is 1, defence 4,
  // health 3 and speed 5.
  Children<UIImageClip> AttackGroup{this, "SafeArea/RightPanel/heroAtrribute/Image (1)/AttackGroup"};
  Children<UIImageClip> DefenceGroup{this, "SafeArea/RightPanel/heroAtrribute/Image (4)/DefenceGroup"};
  Children<UIImageClip> HpGroup{this, "SafeArea/RightPanel/heroAtrribute/Image (3)/HpGroup"};
  Children<UIImageClip> SpeedGroup{this, "SafeArea/RightPanel/heroAtrribute/Image (5)/SpeedGroup"};
  Child<Node> heroSkillView{this, "SafeArea/RightPanel/heroSkillView"};
  Child<Node> SkillsImgGroup{this, "SafeArea/RightPanel/SkillsImgGroup"};
  // HeroJobChoicePanel lists these three in this order in jobIcons.
  Child<Image> SkillImg1{this, "SafeArea/RightPanel/SkillsImgGroup/SkillImg1"};
  Child<Image> SkillImg2{this, "SafeArea/RightPanel/SkillsImgGroup/SkillImg2"};
  Child<Image> SkillImg3{this, "SafeArea/RightPanel/SkillsImgGroup/SkillImg3"};
  Child<Node> jobInfoPanel{this, "SafeArea/jobInfoPanel"};
  Child<UIText> jobInfoDesc{this, "SafeArea/jobInfoPanel/jobInfoDesc"};
};

/// Also holds a title, a description and a requirement for each of the three jobs.
struct UIHeroJobChoiceSubTypePanel : GameView {
  // The panel also builds the paths of the frames from a number in frameAt, so a renamed node has
  // to be changed there too.
  Child<Node> selectFrame1{this, "RightPanel/selectFrame1"};
  Child<Node> selectFrame2{this, "RightPanel/selectFrame2"};
  Child<Node> selectFrame3{this, "RightPanel/selectFrame3"};
  Child<Node> frameSelectImg{this, "RightPanel/frameSelectImg"};
  Child<Button> ComfirmBtn{this, "RightPanel/ComfirmBtn"};
  Child<Text> text{this, "RightPanel/ComfirmBtn/text"};
  Child<Button> closeBtn{this, "closeBtn"};
  Child<UIImageClip> occLevelNumText{this, "heroInfo/occLevelNumText"};
  Child<UIText> heroNickName{this, "heroInfo/heroNickName"};
  Child<RawImage> Avatar{this, "Avatar"};
};

}  // namespace UI::View
