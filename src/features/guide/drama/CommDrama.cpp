/*
 * Plays a dialogue line by line. PlayNext starts playLine as a task, which sets the stage, shows
 * the speaker and types his words; a tap on the panel first completes the text, then goes on to
 * the next line or the answers. state tells OnPanelClick which of these a tap means, and
 * currentRecord decides through offersChoice which text and container are used. A missing next
 * line, the skip button and the end of the last line lead to OnSkip.
 */
#include "features/guide/drama/CommDrama.h"

#include "config/GameConfigMgr.h"
#include "features/tracking/shared/TrackEvents.h"
#include "framework/kits/Pointers.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/widgets/Extentions.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

void CommDramaOpt::OnInitialize() {
  auto press = node().add<OnPressScript>();
  press->OnPressDown = {this, [this] { ImageExtentions::Show(Bg); }};
  press->OnPressUp = {this, [this] { ImageExtentions::Hide(Bg); }};
  OnTap(root(), {this, &CommDramaOpt::Select});
}

void CommDramaOpt::RefreshView() {
  // Cells are used again for later lines, so the pressed look is cleared even when the cell has no
  // answer now.
  ImageExtentions::Hide(Bg);
  config = shown();
  if (!config) return;
  OptIndex->setText(Index == 1 ? "A:" : Index == 2 ? "B:" : "C:");
  OptContent->setText(ToLang(config->option));
}

void CommDramaOpt::Select() { OnSelect(config->next); }

void CommDrama::OnInitialize() {
  OnTap(BtnSkip, {this, &CommDrama::skip});
  OnTap(Bg, {this, &CommDrama::OnPanelClick});
  space = DramaStage::Open(*mvc.lock(), 3000, Rect::of(*Left).size());
  for (auto* part : {&Left, &Right, &SpeakerName, &NextFlag, &OptionContent}) (*part)->setActive(false);
  LabelContent->setText({});
  EnableBgClick(false);
}

void CommDrama::OnDestroy() {
  StopAndClear(true);
  UICommDrama::OnDestroy();
}

void CommDrama::StopAndClear(bool clearSpace) {
  // The line being played uses space after its waits, so it is stopped before the stage goes.
  // Closing also empties space, which makes a second call harmless.
  player.stop();
  if (!space) return;
  space->Clear();
  if (clearSpace) std::exchange(space, nullptr)->Close();
}

// A line

void CommDrama::Play() {
  auto first = shown();
  if (!first) logError("Drama is null...");
  PlayNext(first);
}

void CommDrama::PlayNext(const Ref<ConfigDrama>& next) {
  if (!next) return skip();
  EnableBgClick(false);
  player.stop();
  player = StartTask(playLine(next));
}

Task<> CommDrama::playLine(Ref<ConfigDrama> line) {
  bool left = line->speakerPos == 1;
  // Set before SetDialogType and the getters below, which read this record through offersChoice().
  currentRecord = line;
  SetDialogType();
  GetLabelContent()->setText({});
  GetContent()->setParent((left ? LeftContent : RightContent).get(), Place::Local);
  SpeakerName->setActive(false);
  if (!DramaStage::Knows(*line)) {
    logError(format("can not find monster,id:{0}", line->speaker));
    co_return OnSkip();
  }
  co_await space->Show(line);

  space->ShowPortrait(left ? *Left : *Right, left ? *Right : *Left);
  Ref<Node> side = left ? SpeakerLeft : SpeakerRight;
  if (auto higher = side->child("OverAnswers"); higher && offersChoice()) side = higher;
  SpeakerName->setParent(side.get());  // and stays there when the screen is turned
  SpeakerName->setPosition(side->position());
  LabelName->setText(space->NameOf(*line));
  SpeakerName->setActive(!LabelName->text().empty());
  state = DramaState::Playing;
  GetDramaContentList(line);
  EnableBgClick(!isTest);
  FireBaseSyncStep(line->id);
  co_await TypeWords(GetLabelContent(), wordList, NEXTWORD_TIME);

  state = DramaState::PlayComplete;
  NextFlag->setActive(true);
  // The state is PlayComplete by now, so this goes straight to ShowOptions and does not stop the
  // very task it runs in.
  if (offersChoice()) OnPanelClick();
}

void CommDrama::SetDialogType() {
  Content->setActive(!offersChoice());
  OptionContent->setActive(offersChoice());
  for (const Ref<CommDramaOpt>& cell : optionItems) cell->SetActive(false);
}

void CommDrama::GetDramaContentList(const Ref<ConfigDrama>& line) {
  // The whole text is kept beside its words, so that a tap can show it at once.
  contentStr = isTest ? line->content() : DramaText(*mvc.lock(), *line);
  wordList = split(contentStr, " ");
}

void CommDrama::FireBaseSyncStep(int id) {
  NotifyHelper::Send(GameNotifyIds::TRACK_EVENT, NSThirdSDK::TrackEventDialogStep::New(id));
}

// What the player does

void CommDrama::OnPanelClick() {
  if (state == DramaState::PlayComplete) return offersChoice() ? ShowOptions() : goOn();
  if (state != DramaState::Playing) return logError("未处理的状态");
  state = DramaState::PlayComplete;
  // Stopped before the full text is set, or the typing could write over it.
  player.stop();
  GetLabelContent()->setText(contentStr);
  NextFlag->setActive(true);
  if (offersChoice()) ShowOptions();
}

void CommDrama::goOn() {
  // A single option is no choice: its line follows on a tap, without answers being shown.
  if (!currentRecord->options.empty()) return OnOptionSelect(currentRecord->options.first()->next);
  endLine();
  state = DramaState::None;
  OnSkip();
}

void CommDrama::ShowOptions() {
  tapsMeanOther(node());  // they appear below a quick finger
  EnableBgClick(false);
  state = DramaState::Selecting;
  const auto& options = currentRecord->options;
  while (optionItems.size() < options.size()) {
    auto cell = InstantiateViewComponent<CommDramaOpt>(GetDependency(CommDramaOpt::address), Options);
    cell->OnSelect = {this, &CommDrama::OnOptionSelect};
    optionItems.add(cell);
  }
  // After a line with three answers, one with two leaves the third cell inactive and without data.
  // Index is set before the refresh, which builds "A:", "B:" or "C:" from it.
  for (int i = 0; i < optionItems.size(); ++i) {
    CommDramaOpt& cell = *optionItems[i];
    cell.SetActive(options.hasIndex(i));
    cell.SetData(options.hasIndex(i) ? options[i] : nullptr);
    cell.Index = i + 1;
    cell.Refresh();
  }
}

void CommDrama::OnOptionSelect(int nextId) {
  endLine();
  PlayNext(GameConfigMgr::Instance()->FindDrama(nextId));
}

void CommDrama::endLine() {
  Left->setActive(false);
  Right->setActive(false);
  space->Clear();
}

void CommDrama::skip() {
  player.stop();
  OnSkip();
}

}  // namespace Kiv::UI
