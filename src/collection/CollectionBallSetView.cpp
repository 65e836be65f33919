// CollectionBallSetView.cpp: shows the state of a look on its card, and downloads its pictures.
#include "collection/CollectionBallSetView.h"

#include "collection/ChangeBallPopup.h"
#include "collection/CollectionBallController.h"
#include "downloads/DLCManager.h"
#include "engine/core/DeviceInfo.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "framework/core/SaveGameManager.h"
#include "level/config/BallConfig.h"
#include "level/config/RollixGlobalConfig.h"
#include "player/GameData.h"

ENUM_NAMES(CollectionBallStatus)
FIELDS_OF(CollectionBallSetView, containObject, normalBaseObject, selectedBaseObject, ballGroupObject, normalBallObject,
          selectedBallObject, selectedGroupObject, lockGroupObject, downloadGroupObject, downloadObject, inDownloadObject,
          ballIcons, lockedIcons, nameText, lockText, reportTextObject, reportText, useButton, ballButton, downloadButton,
          waitHideReportText)
METHODS_OF(CollectionBallSetView, OnClickUseButton, OnClickBallButton, OnClickDownloadButton)
FIELDS_OF(CollectionRowBallIView, ballItems)

void CollectionBallSetView::OnEnable() {
  // If the card was hidden in the middle of a message, the rest of that message must not appear
  // when the card comes back.
  Tweens::Kill(reportText->object);
  reportTextObject->SetActive(false);
}

void CollectionBallSetView::SetData(int index) {
  ballGroupIndex = index;
  const BallGroupInfor* group = BallConfig::I->GetConfig(index);
  atlasName = group ? group->atlasName : "";
  // Without a config, the card keeps its former name and icons, and UpdateCurrentStatus treats it
  // as locked.
  if (!group) return;
  nameText->SetTerm("Balls_" + group->ballName);
  // Shows the level that has to be played, not the one after it: levelUnlock 20 is shown as 19,
  // which matches the test in IsBallGroupUnlocked.
  lockText->SetValue("Level", std::to_string(group->levelUnlock - 1));
  // The icons show a ball of each color, if the look has as many pictures. Otherwise all show the same one.
  const std::vector<Res<Sprite>>& colors = group->ballIconSprites;
  for (const auto* icons : {&ballIcons, &lockedIcons}) {
    // The counts must be equal: with 5 icons, 5 pictures are spread over them, but 4 pictures are
    // ignored and all icons show the collection sprite. This also keeps the index within the
    // pictures.
    const bool hasEachColor = colors.size() == icons->size();
    for (size_t i = 0; i < icons->size(); i++) (*icons)[i]->SetSprite(hasEachColor ? colors[i] : group->ballIconInCollectionSprite);
  }
}

// A look that the player uses, or that was offered to them, stays open even if its level is raised later.
static bool IsBallGroupUnlocked(const BallGroupInfor& group, int index) {
  const bool isLevelReached = GameData::I->MaxLevelPlayed() >= group.levelUnlock - 1;
  const bool isInUse = index == GameData::I->BallGroupIndex();
  return isLevelReached || isInUse || ChangeBallPopup::GetShowTutorialChangeBall(group.ballGroupId);
}

void CollectionBallSetView::UpdateCurrentStatus() {
  using enum CollectionBallStatus;
  const BallGroupInfor* group = BallConfig::I->GetConfig(ballGroupIndex);
  // The order of these tests matters. A locked look never offers a download, and a look in use
  // whose pictures are missing counts as NotAvailable and not as Seleted, so that the player can
  // load them again.
  if (!group || !IsBallGroupUnlocked(*group, ballGroupIndex)) currentStatus = Lock;
  else if (group->isDownloadData && !DLCManager::I->CheckAtlasReady(atlasName)) currentStatus = NotAvailable;
  else if (ballGroupIndex == GameData::I->BallGroupIndex()) currentStatus = Seleted;
  else currentStatus = Available;
}

void CollectionBallSetView::UpdateUI() {
  UpdateCurrentStatus();
  const bool isLocked = currentStatus == CollectionBallStatus::Lock;
  const bool isSelected = currentStatus == CollectionBallStatus::Seleted;
  // The ball button disappears with the lock, so a locked look can be neither previewed nor
  // downloaded by a tap on it.
  for (const auto& part : {ballButton->object, ballGroupObject.Get()}) part->SetActive(!isLocked);
  lockGroupObject->SetActive(isLocked);
  for (const auto& part : {normalBaseObject, normalBallObject}) part->SetActive(!isSelected);
  for (const auto& part : {selectedBaseObject, selectedBallObject, selectedGroupObject}) part->SetActive(isSelected);
  useButton->SetActive(currentStatus == CollectionBallStatus::Available);
  downloadGroupObject->SetActive(currentStatus == CollectionBallStatus::NotAvailable);
  const bool isDownloading = CollectionBallController::IsDownloadingBallAtlas(atlasName);
  downloadObject->SetActive(!isDownloading);
  inDownloadObject->SetActive(isDownloading);
}

void CollectionBallSetView::OnClickUseButton() {
  // The player's choice and the global pictures are set before the event, because the page draws
  // its rolling balls from both when it hears it. The event also refreshes the other visible
  // cards, so the one used before loses its selection.
  GameData::I->SetBallGroupIndex(ballGroupIndex);
  SaveGameManager::I->SaveAsync();
  RollixGlobalConfig::I->SetNormalBallData(ballGroupIndex);
  CollectionBallController::actionChangeBallGroup();
}

void CollectionBallSetView::OnClickBallButton() {
  // Acts on the status of the last UpdateUI. A look whose pictures are missing is downloaded
  // instead of previewed.
  if (currentStatus == CollectionBallStatus::NotAvailable) OnClickDownloadButton();
  else CollectionBallController::actionReviewBallGroup(ballGroupIndex);
}

void CollectionBallSetView::OnClickDownloadButton() {
  if (!DeviceInfo::Online()) return ShowReportText("BallsNoInternet_Name");
  if (CollectionBallController::IsDownloadingBallAtlas(atlasName)) return;
  // The group is kept by value, so that DownloadEnded can compare it with the look that the card
  // shows by then.
  const Action<bool> onEnded = Do(this, [this, group = ballGroupIndex](bool isLoaded) { DownloadEnded(group, isLoaded); });
  CollectionBallController::Download(atlasName, onEnded);
  // Comes after Download has listed the atlas, so that the card changes to its downloading state.
  UpdateUI();
}

void CollectionBallSetView::DownloadEnded(int downloadedGroup, bool isLoaded) {
  const bool isInUse = downloadedGroup == GameData::I->BallGroupIndex();
  // If the look in use has just got its pictures, the balls above the list must be drawn again.
  // This is done before the test below, since it matters whichever look this card now shows.
  if (isLoaded && isInUse && ActiveInTree()) CollectionBallController::actionChangeBallGroup();
  const bool isStillShown = downloadedGroup == ballGroupIndex;  // The list may use this card for another look by now.
  if (!isStillShown) return;
  UpdateUI();
  if (!isLoaded && ActiveInTree()) ShowReportText("BallsNotLoaded_Name");
}

void CollectionBallSetView::ShowReportText(const std::string& term) {
  constexpr float RISE = 100;
  Object* text = reportText->object;
  // A message that is still running is stopped first, so that quick taps start it afresh instead
  // of letting two animations move the same text.
  Tweens::Kill(text);
  reportText->SetTerm(term);
  reportTextObject->alpha = 0;
  reportTextObject->SetActive(true);
  text->SetAnchoredPosition({});
  // The text rises for 0.5 seconds and fades in during the first 0.35 of them. The wait starts
  // when the rise ends, so with the default of 0.3 the message takes 0.5 + 0.3 + 0.15 = 0.95
  // seconds. The text is the target of the whole sequence, so Tweens::Kill on it also stops the
  // fading of its parent group.
  Tweens::Sequence()
      .Append(Tweens::MoveAnchoredY(text, RISE, 0.5f).SetEase(eEase::Linear))
      .Join(Tweens::Fade(reportTextObject, 1, 0.35f).SetEase(eEase::Linear))
      .AppendInterval(waitHideReportText)
      .Append(Tweens::Fade(reportTextObject, 0, 0.15f).SetEase(eEase::Linear))
      .SetTarget(text);
}

// ---- A row

void CollectionRowBallIView::UpdateUI(const std::vector<int>& ballIndexs) {
  // In a short last row, such as 2 looks for 4 cards, the other 2 cards are hidden and keep the
  // data of an earlier look. Rows are reused, so a card that was hidden must also be shown again
  // here.
  for (size_t i = 0; i < ballItems.size(); i++) {
    ballItems[i]->ShowItem(i < ballIndexs.size());
    if (i < ballIndexs.size()) ballItems[i]->SetData(ballIndexs[i]);
  }
  // Runs after SetData, because UpdateUI works out the status from the index and atlas name set
  // there.
  Refresh();
}

// Skips hidden cards, whose data may belong to a look that this row no longer shows.
void CollectionRowBallIView::Refresh() {
  for (const Ref<CollectionBallSetView>& item : ballItems)
    if (item->IsShowItem()) item->UpdateUI();
}
