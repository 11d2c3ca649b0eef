/*
 * Names the parts of the creation views, tying members to nodes by a path below the view and to
 * the component type expected there. Panels take such a struct as their base or hand it to Shows,
 * and then reach the nodes through its members. The paths are text that the compiler can't check,
 * so a node renamed or moved in the layout has to be changed here too. Numbered members such as
 * Lock1 or Avatar1 get their meaning from the order in which a panel lists them.
 */
#pragma once
#include "framework/mvc/MVCViewBase.h"
#include "ui/widgets/UIImageClip.h"
#include "ui/widgets/UIToggle.h"

namespace UI::View {

struct UICreateHeroPanel : GameView {
  Child<Image> BackGround{this, "BackGround"};
  // Needs a Button component as well, which CreateHeroPanel asks for to let the hero act.
  Child<Node> Avatar{this, "Avatar"};
  Child<Node> CrtPanel{this, "CrtPanel"};
  Child<Button> BtnBack{this, "BtnBack"};
};

struct UICreateInputNameConfirm : GameView {
  // A tap on it closes the dialog just as BtnCancel does.
  Child<Image> Mask{this, "Mask"};
  Child<Text> LabelDesc{this, "LabelDesc"};
  Child<InputField> InputName{this, "InputName"};
  Child<Button> random{this, "random"};
  Child<Button> BtnConfirm{this, "BtnConfirm"};
  Child<Button> BtnCancel{this, "BtnCancel"};
};

struct UICreateHeroShow : GameView {
  Child<Image> Bg{this, "Bg"};
  // Carries the ScrollView, and its width decides how many whole cells fit.
  Child<Node> ScrollRect{this, "ScrollRect"};
  // The cells are put under this node, and its x is the scroll position: 0 at the first cell,
  // falling as the row advances.
  Child<Node> Content{this, "ScrollRect/Content"};
  Child<Image> BtnNext{this, "SafeArea/BtnNext"};
  Child<Node> Red{this, "SafeArea/BtnNext/Red"};
  Child<Button> con{this, "SafeArea/con"};
  Child<Image> BtnPre{this, "SafeArea/con/BtnPre"};
  Child<Button> BtnBack{this, "SafeArea/BtnBack"};
  Child<Node> ZoneTips{this, "SafeArea/ZoneTips"};
  Child<Text> maxLevelDesc{this, "SafeArea/ZoneTips/Image/maxLevelDesc"};
  Child<Text> TextOwn{this, "SafeArea/Image/TextOwn"};
  Child<Text> MaxPlayerLevel{this, "SafeArea/Image1/MaxPlayerLevel"};
  Child<Button> infoBtn{this, "SafeArea/Image1/infoBtn"};
};

struct UICreateHeroItem : GameView {
  Child<Image> Bg{this, "Bg"};
  // Must carry a RawImage, which film gives to the stand's renderer; it stays off until a hero has
  // been filmed.
  Child<Node> ImageHero{this, "ImageHero"};
  Child<Node> HeroInfo{this, "HeroInfo"};
  Child<UIImageClip> ImgJob{this, "HeroInfo/ImgJob"};
  Child<Text> TextName{this, "HeroInfo/TextName"};
  Child<Text> TextLevel{this, "HeroInfo/TextLevel"};
  // Shown while the place is locked, whatever the name suggests, with the castle level it needs in
  // TextUnclock.
  Child<Node> Unclock{this, "Unclock"};
  Child<Text> TextUnclock{this, "Unclock/TextUnclock"};
  Child<Button> SelectBtn{this, "SelectBtn"};
  Child<Button> ChangeButton{this, "ChangeButton"};
  Child<Node> ChangeLock{this, "ChangeButton/ChangeLock"};
  Child<Image> ImageAdd{this, "ImageAdd"};
};

struct UICreateHeroJob : GameView {
  // Data on a toggle holds its category number as text, and the toggle's position picks its lock.
  Children<UIToggle> Job{this, "Image/Job", Which::Active};
  // Declared out of number order, which doesn't matter to SetLockState, as it lists them by number
  // itself.
  Child<Node> Lock1{this, "Image/Locks/Lock1"};
  Child<Node> Lock4{this, "Image/Locks/Lock4"};
  Child<Node> Lock2{this, "Image/Locks/Lock2"};
  Child<Node> Lock5{this, "Image/Locks/Lock5"};
  Child<Node> Lock3{this, "Image/Locks/Lock3"};
  Child<Node> Lock6{this, "Image/Locks/Lock6"};
  // The first is male, the second female.
  Children<UIToggle> Sex{this, "Sex", Which::Active};
  Child<Node> Attr{this, "Attr"};
  Child<Text> TxtCategory{this, "Attr/ImageTittle/Image (2)/TxtCategory"};
  Children<UIImageClip> AttackGroup{this, "Attr/ImageAttrValue/Image (1)/AttackGroup", Which::Active};
  Children<UIImageClip> HpGroup{this, "Attr/ImageAttrValue/Image (3)/HpGroup", Which::Active};
  Children<UIImageClip> DefenceGroup{this, "Attr/ImageAttrValue/Image (4)/DefenceGroup", Which::Active};
  Children<UIImageClip> SpeedGroup{this, "Attr/ImageAttrValue/Image (5)/SpeedGroup", Which::Active};
  // Marks the chosen job. It lies directly under ImageJob, one level above the clips, hence the
  // conversion in PhotoOnClick.
  Child<Image> ImgJobBg{this, "Attr/ImageJob/ImgJobBg"};
  Child<UIImageClip> Avatar1{this, "Attr/ImageJob/ImgJob1/Avatar1"};
  Child<Text> AvatarName1{this, "Attr/ImageJob/ImgJob1/AvatarName1"};
  Child<Node> AvatarLock1{this, "Attr/ImageJob/ImgJob1/AvatarLock1"};
  // The group numbered 2 shows the first job of a category, group 1 the second and group 3 the
  // third.
  Child<UIImageClip> Avatar2{this, "Attr/ImageJob/ImgJob2/Avatar2"};
  Child<Text> AvatarName2{this, "Attr/ImageJob/ImgJob2/AvatarName2"};
  Child<Node> AvatarLock2{this, "Attr/ImageJob/ImgJob2/AvatarLock2"};
  Child<UIImageClip> Avatar3{this, "Attr/ImageJob/ImgJob3/Avatar3"};
  Child<Text> AvatarName3{this, "Attr/ImageJob/ImgJob3/AvatarName3"};
  Child<Node> AvatarLock3{this, "Attr/ImageJob/ImgJob3/AvatarLock3"};
  Child<Node> JobSkills{this, "Attr/ImageJob/JobSkills"};
  Child<Image> Skill1{this, "Attr/ImageJob/JobSkills/SkillIcon/Skill1"};
  Child<Image> Skill1_1{this, "Attr/ImageJob/JobSkills/SkillIcon/Skill1/Skill1_1"};
  // Starts under Skill1 and is moved below whichever skill is chosen.
  Child<Node> SelectEffect{this, "Attr/ImageJob/JobSkills/SkillIcon/Skill1/SelectEffect"};
  Child<Image> Skill2{this, "Attr/ImageJob/JobSkills/SkillIcon/Skill2"};
  Child<Image> Skill2_1{this, "Attr/ImageJob/JobSkills/SkillIcon/Skill2/Skill2_1"};
  Child<Image> Skill3{this, "Attr/ImageJob/JobSkills/SkillIcon/Skill3"};
  Child<Image> Skill3_1{this, "Attr/ImageJob/JobSkills/SkillIcon/Skill3/Skill3_1"};
  Child<Image> Skill4{this, "Attr/ImageJob/JobSkills/SkillIcon/Skill4"};
  Child<Image> Skill4_1{this, "Attr/ImageJob/JobSkills/SkillIcon/Skill4/Skill4_1"};
  Child<Text> SKillTreeDesc{this, "Attr/ImageJob/JobSkills/SKillTreeDesc"};
  // Takes turns with JobSkills: this for a locked job, the skills for an open one.
  Child<Node> JobDesc{this, "Attr/ImageJob/JobDesc"};
  Child<Text> TxtJobLockTip{this, "Attr/ImageJob/JobDesc/TxtJobLockTip"};
  Child<Text> TxtJobDesc{this, "Attr/ImageJob/JobDesc/TxtJobDesc"};
  Child<Image> UnLockBg{this, "Attr/UnLockBg"};
  Child<Text> UnLockText{this, "Attr/UnLockBg/UnLockText"};
  Child<Node> Btns{this, "Attr/Btns"};
  // Lies in Btns and so vanishes with it while the category is locked.
  Child<Button> BtnBack{this, "Attr/Btns/BtnBack"};
  Child<Button> BtnNext{this, "Attr/Btns/BtnNext"};
  // A toggle's position is the step it asks for: 0 job, 1 face, 2 hair, 3 eyes.
  Children<UIToggle> OccToggle{this, "OccToggle", Which::Active};
  Child<Node> FemaleEffect{this, "FemaleEffect"};
  Child<Node> MaleEffect{this, "MaleEffect"};
};

// Faces and hair come in a group per gender, while eyes share one.
struct UICreateHeroBody : GameView {
  Child<Node> SelectIcon{this, "SelectIcon"};
  Child<Text> TextTitle{this, "attr/Image (3)/TextTitle"};
  Child<Node> ComponentSelector{this, "attr/ComponentSelector"};
  Children<Image> GroupComponentBg{this, "attr/ComponentSelector/GroupComponentBg", Which::Active};
  Children<Image> MaleFace{this, "attr/ComponentSelector/MaleFace", Which::Active};
  Children<Image> FemaleFace{this, "attr/ComponentSelector/FemaleFace", Which::Active};
  Children<Image> Eyes{this, "attr/ComponentSelector/Eyes", Which::Active};
  Children<Image> FemaleHair{this, "attr/ComponentSelector/FemaleHair", Which::Active};
  Children<Image> MaleHair{this, "attr/ComponentSelector/MaleHair", Which::Active};
  Children<Image> GroupShapActive{this, "attr/ComponentSelector/GroupShapActive", Which::Active};
  Child<Node> ComonentColor{this, "attr/ComonentColor"};
  Children<Image> GroupColorBg{this, "attr/ComonentColor/GroupColorBg", Which::Active};
  Children<Image> FaceColor{this, "attr/ComonentColor/FaceColor", Which::Active};
  Children<Image> EyesColor{this, "attr/ComonentColor/EyesColor", Which::Active};
  Children<Image> HairColor{this, "attr/ComonentColor/HairColor", Which::Active};
  Children<Image> FemaleFaceColor{this, "attr/ComonentColor/FemaleFaceColor", Which::Active};
  Children<Image> GroupColorActive{this, "attr/ComonentColor/GroupColorActive", Which::Active};
  Child<InputField> InputName{this, "attr/InputName"};
  Child<Button> BtnConfirm{this, "attr/BtnConfirm"};
  Child<Button> BtnBack{this, "attr/BtnBack"};
  Child<Button> RandomButton{this, "RandomButton"};
  Children<UIToggle> OccToggle{this, "OccToggle", Which::Active};
  Children<UIToggle> Sex{this, "Sex", Which::Active};
  Child<Node> FemaleEffect{this, "FemaleEffect"};
  Child<Node> MaleEffect{this, "MaleEffect"};
};

}  // namespace UI::View
