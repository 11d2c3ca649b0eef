/*
 * Tells a story in pictures with typed captions. Play starts from the view's data, PlayNext runs a
 * line as a task in `player`, and a tap either completes the caption or moves on. currentRecord is
 * the line on display and tells changePicture whether there is an old picture to fade out. The end
 * of the story and the skip button both lead to _OnSkip, which calls OnSkip.
 */
#include "features/guide/drama/PictureDrama.h"

#include "config/GameConfigMgr.h"
#include "features/guide/drama/DramaStage.h"
#include "features/tracking/shared/TrackEvents.h"
#include "framework/assets/ImageLoader.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

constexpr Color black{0, 0, 0, 1}, white{1, 1, 1, 1};

void PictureDrama::OnInitialize() {
  OnTap(Bg, {this, &PictureDrama::OnPanelClick});
  OnTap(BtnSkip, {this, &PictureDrama::_OnSkip});
  Bg->setColor(black);
  LabelSpeak->setColor(black);
  LabelSpeak->setText({});
  EnableBgClick(false);
}

void PictureDrama::Play() {
  auto first = shown();
  if (!first) logError("Drama is null...");
  PlayNext(first);
}

void PictureDrama::PlayNext(const Ref<ConfigDrama>& next) {
  isPlaying = false;
  if (!next) return _OnSkip();
  EnableBgClick(false);
  player.stop();
  player = StartTask(playLine(next));
}

Task<> PictureDrama::playLine(Ref<ConfigDrama> line) {
  isPlaying = true;
  // The same speaker number as before keeps the picture and skips the fades.
  if (!currentRecord || currentRecord->speaker != line->speaker) co_await changePicture(line->speaker);
  currentRecord = line;
  GetDramaContentList(line);
  // Only now, since OnPanelClick reads contentStr and currentRecord, and on the first line
  // currentRecord is empty until here.
  EnableBgClick(true);
  FireBaseSyncStep(line->id);
  co_await TypeWords(LabelSpeak, wordList, NEXTWORD_TIME);
  isPlaying = false;
}

Task<> PictureDrama::changePicture(int number) {
  if (currentRecord) {
    AlphaChange(false);
    // As long as the fade, so that the picture is changed in the dark.
    co_await seconds(hideTime);
    LabelSpeak->setText({});
  }
  auto picture = Bg->node().componentOrAdd<ImageLoader>();
  picture->Load(format("DramaImg/{0}", number));
  co_await until([picture] { return picture->isDone(); });
  AlphaChange(true);
  co_await seconds(showTime);
}

void PictureDrama::AlphaChange(bool show) {
  for (const Ref<Graphic>& part : {Ref<Graphic>(Bg), Ref<Graphic>(LabelSpeak)})
    tween(part, &Graphic::color, &Graphic::setColor, show ? white : black, show ? showTime : hideTime);
}

void PictureDrama::GetDramaContentList(const Ref<ConfigDrama>& line) {
  contentStr = DramaText(*mvc.lock(), *line);
  wordList = split(contentStr, " ");
}

void PictureDrama::FireBaseSyncStep(int id) {
  NotifyHelper::Send(GameNotifyIds::TRACK_EVENT, NSThirdSDK::TrackEventDialogStep::New(id));
}

void PictureDrama::OnPanelClick() {
  // While words are still coming, a tap only completes the caption; the next tap goes on.
  if (std::exchange(isPlaying, false)) {
    player.stop();
    return LabelSpeak->setText(contentStr);
  }
  const auto& options = currentRecord->options;
  // Without an option to follow, the null line makes PlayNext end the story.
  PlayNext(options.empty() ? nullptr : GameConfigMgr::Instance()->FindDrama(options.first()->next));
}

void PictureDrama::_OnSkip() {
  player.stop();
  if (currentRecord) {
    AlphaChange(false);
    LabelSpeak->setText({});
  }
  OnSkip();
}

}  // namespace Kiv::UI
