/*
 * Pops a text up and hides it again. SetText leaves it hidden, so PlayAddEffect has to follow for
 * it to be seen.
 */
#include "ui/widgets/TextAddEffect.h"

using namespace engine;

void TextAddEffect::SetText(const std::string& text) {
  TextEffect->setText(text);
  Content->setActive(false);
}

void TextAddEffect::PlayAddEffect() {
  if (!IsEnable) return;
  Ref<Node> moving = Content;
  rise_.kill();  // its end would hide the new text
  moving->setActive(true);
  moving->setLocalScale(Vec3(1));
  moving->setLocalPosition(Vec3(0));
  // It doubles in size while it moves to 20, rests, then shrinks and climbs to 66: one second in
  // all.
  Sequence show;
  show.append(moveTo(moving, Axis::Y, MOVE_START_Y, START_TIME, Place::Local))
      .join(scaleTo(moving, START_SCALE, START_TIME))
      .interval(DELAY_TIME)
      .append(moveTo(moving, Axis::Y, MOVE_END_Y, END_TIME, Place::Local))
      .join(scaleTo(moving, END_SCALE, END_TIME));
  show.onDone({this, [this] { Content->setActive(false); }});
  rise_ = show;
}
