#include "collection/CollectionBallSetView.h"

#include "collection/ChangeBallPopup.h"
#include "collection/CollectionBallController.h"
#include "downloads/DLCManager.h"
#include "engine/core/DeviceInfo.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "framework/core/SaveGameManager.h"
#include "gameplay/session/GameplayConfigs.h"
#include "gameplay/session/RollixGlobalConfig.h"
#include "player/GameData.h"

ENUM_NAMES(CollectionBallStatus)
FIELDS_OF(CollectionBallSetView, containObject, normalBaseObject, selectedBaseObject, ballGroupObject, normalBallObject,
          selectedBallObject, selectedGroupObject, lockGroupObject, downloadGroupObject, downloadObject, inDownloadObject,
          ballIcons, lockedIcons, nameText, lockText, reportTextObject, reportText, useButton, ballButton, downloadButton,
          ballGroupIndex, currentStatus, waitHideReportText)
METHODS_OF(CollectionBallSetView, OnClickUseButton, OnClickBallButton, OnClickDownloadButton)
FIELDS_OF(CollectionRowBallIView, ballItems)

void CollectionBallSetView::OnEnable() {
  Tweens::Kill(reportText->object);
  reportTextObject->SetActive(false);
}

void CollectionBallSetView::SetData(int index) {
  ballGroupIndex = index;
  const BallGroupInfor* group = BallConfig::I->GetConfig(index);
  atlasName = group ? group->atlasName : "";
  if (!group) return;
  nameText->SetTerm("Balls_" + group->ballName);
  lockText->SetValue("Level", std::to_string(group->levelUnlock - 1));
  // One for each colour, where there is room for them.
  const std::vector<Res<Sprite>>& colours = group->ballIconSprites;
  for (const auto* icons : {&ballIcons, &lockedIcons})
    for (size_t i = 0; i < icons->size(); i++)
      (*icons)[i]->SetSprite(colours.size() == icons->size() ? colours[i] : group->ballIconInCollectionSprite);
}

// What he wears, or was offered once, stays open, whatever its level says by now.
static bool IsUnlocked(const BallGroupInfor& group, int index) {
  return GameData::I->MaxLevelPlayed() >= group.levelUnlock - 1 || index == GameData::I->BallGroupIndex() ||
         ChangeBallPopup::GetShowTutorialChangeBall(group.ballGroupId);
}

void CollectionBallSetView::UpdateCurrentStatus() {
  const BallGroupInfor* group = BallConfig::I->GetConfig(ballGroupIndex);
  if (!group || !IsUnlocked(*group, ballGroupIndex)) currentStatus = CollectionBallStatus::Lock;
  else if (group->isDownloadData && !DLCManager::I->CheckAtlasReady(atlasName)) currentStatus = CollectionBallStatus::NotAvailable;
  else
    currentStatus = ballGroupIndex == GameData::I->BallGroupIndex() ? CollectionBallStatus::Seleted
                                                                    : CollectionBallStatus::Available;
}

void CollectionBallSetView::UpdateUI() {
  using enum CollectionBallStatus;
  if (currentStatus == None) return;
  bool isSelected = currentStatus == Seleted, isLocked = currentStatus == Lock;
  ballButton->SetActive(!isLocked);
  normalBaseObject->SetActive(!isSelected);
  selectedBaseObject->SetActive(isSelected);
  ballGroupObject->SetActive(!isLocked);
  normalBallObject->SetActive(!isSelected);
  selectedBallObject->SetActive(isSelected);
  selectedGroupObject->SetActive(isSelected);
  lockGroupObject->SetActive(isLocked);
  downloadGroupObject->SetActive(currentStatus == NotAvailable);
  useButton->SetActive(currentStatus == Available);
  bool isDownloading = CollectionBallController::IsDownloadingBallAtlas(atlasName);
  downloadObject->SetActive(!isDownloading);
  inDownloadObject->SetActive(isDownloading);
}

void CollectionBallSetView::OnClickUseButton() {
  GameData::I->SetBallGroupIndex(ballGroupIndex);
  SaveGameManager::I->SaveAsync();
  RollixGlobalConfig::I->SetNormalBallData(ballGroupIndex);
  CollectionBallController::actionChangeBallGroup();
}

void CollectionBallSetView::OnClickBallButton() {
  if (currentStatus == CollectionBallStatus::NotAvailable) OnClickDownloadButton();
  else CollectionBallController::actionReviewBallGroup(ballGroupIndex);
}

void CollectionBallSetView::OnClickDownloadButton() {
  if (!DeviceInfo::Online()) return ShowReportText("BallsNoInternet_Name");
  if (CollectionBallController::IsDownloadingBallAtlas(atlasName)) return;
  CollectionBallController::SetDownloading(atlasName, true);
  UpdateUI();
  auto ended = [self = Ref<CollectionBallSetView>(this), atlas = atlasName, group = ballGroupIndex](bool loaded) {
    CollectionBallController::SetDownloading(atlas, false);
    if (self) self->DownloadEnded(group, loaded);
  };
  DLCManager* downloads = DLCManager::I.Get();
  downloads->CheckAndDownloadAtlas(atlasName, Do(downloads, [ended] { ended(true); }), Do(downloads, [ended] { ended(false); }));
}

// The card may show another look by now.
void CollectionBallSetView::DownloadEnded(int ofGroup, bool loaded) {
  if (loaded && ActiveInTree() && ofGroup == GameData::I->BallGroupIndex()) CollectionBallController::actionChangeBallGroup();
  if (ofGroup != ballGroupIndex) return;
  UpdateCurrentStatus();
  UpdateUI();
  if (!loaded && ActiveInTree()) ShowReportText("BallsNotLoaded_Name");
}

void CollectionBallSetView::ShowReportText(const std::string& term) {
  constexpr float HEIGHT = 100;
  Object* text = reportText->object;
  Tweens::Kill(text);
  reportText->SetTerm(term);
  reportTextObject->alpha = 0;
  reportTextObject->SetActive(true);
  text->SetAnchoredPosition({});
  Tweens::Sequence()
      .Append(Tweens::MoveAnchoredY(text, HEIGHT, 0.5f).SetEase(eEase::Linear))
      .Join(Tweens::Fade(reportTextObject, 1, 0.35f).SetEase(eEase::Linear))
      .AppendInterval(waitHideReportText)
      .Append(Tweens::Fade(reportTextObject, 0, 0.15f).SetEase(eEase::Linear))
      .SetTarget(text);
}

// ---- A row

void CollectionRowBallIView::UpdateUI(const std::vector<int>& ballIndexs) {
  for (size_t i = 0; i < ballItems.size(); i++) {
    ballItems[i]->ShowItem(i < ballIndexs.size());
    if (i < ballIndexs.size()) ballItems[i]->SetData(ballIndexs[i]);
  }
  Refresh();
}

void CollectionRowBallIView::Refresh() {
  for (const Ref<CollectionBallSetView>& item : ballItems) {
    if (!item->IsShowItem()) continue;
    item->UpdateCurrentStatus();
    item->UpdateUI();
  }
}
