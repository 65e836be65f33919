// CollectionSetView.cpp: shows the albums, and what the player can do with each of them.
#include "collection/CollectionSetView.h"

#include "collection/CollectionSetPopups.h"
#include "collection/managers/CollectionManager.h"
#include "config/GlobalTexts.h"
#include "config/remote/GameRemoteConfig.h"
#include "engine/core/DeviceInfo.h"
#include "engine/data/Resources.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "framework/ui/BaseMenu.h"
#include "menus/main/MainMenu.h"
#include "menus/main/MessageMenu.h"
#include "menus/popups/TextFlyPopup.h"
#include "online/api/TeamManager.h"
#include "shop/sales/GameAds.h"
#include "shop/sales/GlobalClub.h"
#include "shop/store/SubScriptionManager.h"
#include "social/chat/AskButton.h"
#include "social/chat/service/ChatManager.h"
#include "startup/GameManager.h"

FIELDS_OF(CollectionSetView, displayNameText, progressText, lockText, imgGlow, imgBook, imgTrim, imgIcon, imgProgressFill, notify,
          completedGroup, progressGroup, lockGroup, collectButton, downloadGroup, statusRefresh, statusDownload)
METHODS_OF(CollectionSetView, OnInfoButtonClicked, OnCollectButtonClicked, OnDownloadButtonClicked)
FIELDS_OF(CollectionRowSetView, setViews)
FIELDS_OF(CollectionRowSetVipView, purchaseGroup, normalGroup, chinaGroup, chinaButtonLPM)
METHODS_OF(CollectionRowSetVipView, OnSubscribeButtonClicked, OnWatchButtonClicked)
FIELDS_OF(CollectionAlbumController, scroller, rowSetViewPf, rowSetVipViewPf, setCountText, cardCountText, setCountFill,
          cardCountFill)
METHODS_OF(CollectionAlbumController, OnPackMakerClicked, OnInfoButtonClicked)

// ---- An album

void CollectionSetView::OnEnable() { Listen(CollectionCache::OnSetAnswered, &CollectionSetView::OnSetAnswered); }
void CollectionSetView::OnSetAnswered(int set) {
  if (set == setId) UpdateUI();
}

void CollectionSetView::Show(const CollectionSetData& set) {
  setId = set.id;
  SetActive(true);
  UpdateUI();
}

void CollectionSetView::UpdateUI() {
  const CollectionSetData& set = CollectionSetCardConfig::I->setDict.At(setId);
  const CollectionColorData& colors = CollectionColorConfig::I->collectionColorDict.At(set.colorType);
  CollectionManager* manager = CollectionManager::I;
  const bool isUnlocked = manager->HasOpened(set);
  const bool isCompleted = manager->IsSetCompleted(setId);  // The player has collected its reward.
  const int held = manager->GetSetProgress(setId), all = int(set.cardIds.size());
  displayNameText->SetTerm(set.Term());
  imgBook->SetSprite(isUnlocked ? colors.imgBook : Resources::Load<Sprite>("Cards/CoverLocked"));
  imgTrim->SetActive(isUnlocked);
  imgBook->SetColor(isUnlocked ? CollectionColorData::GetColor(colors.imgCard) : Color(1, 1, 1, 1));
  imgGlow->SetActive(isUnlocked);
  imgGlow->SetColor(CollectionColorData::GetColor(colors.imgGlow));
  imgIcon->SetActive(isUnlocked);
  imgIcon->SetSprite(Resources::Load<Sprite>("Cards/Unknown"));
  CollectionCache::I->GetSpriteById(set.cardIds[size_t(set.iconCard)], Do(this, [this, id = setId](const Res<Sprite>& picture) {
    const bool isSameSet = setId == id;  // The picture may come later, when this view shows another album.
    if (isSameSet && picture) imgIcon->SetSprite(picture);
  }));
  const bool isDownloading = CollectionCache::I->IsOnItsWay(setId);
  downloadGroup->SetActive(isUnlocked && !CollectionCache::IsSetReady(set));
  statusRefresh->SetActive(isDownloading);
  statusDownload->SetActive(!isDownloading);
  lockGroup->SetActive(!isUnlocked);
  lockText->SetTerm("LevelLock_Name");
  lockText->SetValue("Level", std::to_string(set.unlockLevel - 1));
  notify->SetActive(isUnlocked && manager->IsNotifyIconSet(setId));
  completedGroup->SetActive(isCompleted);
  const bool isFilling = isUnlocked && !isCompleted;
  const bool canGetCards = !set.isVip || CollectionSetCardConfig::IsUnlockVip();
  collectButton->SetActive(isFilling && held == all);
  progressGroup->SetActive(isFilling && held < all && canGetCards);
  progressText->SetText(std::to_string(held) + "/" + std::to_string(all));
  imgProgressFill->SetFill(float(held) / float(all));
}

void CollectionSetView::OnInfoButtonClicked() {
  const CollectionSetData& set = CollectionSetCardConfig::I->setDict.At(setId);
  if (!CollectionManager::I->HasOpened(set)) {
    TextFlyPopup::Show({.text = Terms::Get("SetLockInfo_Name", {{"UnlockLevel", std::to_string(set.unlockLevel - 1)}})});
    return;
  }
  CollectionManager::I->RemoveNotifyIconSet(setId);
  UpdateUI();
  CollectionSetInfoPopup::Show(setId);
}

void CollectionSetView::OnDownloadButtonClicked() {
  if (!DeviceInfo::Online()) return TextFlyPopup::Show({.term = "MessageConnectProblem_Name"});
  CollectionCache::I->DownloadSet(CollectionSetCardConfig::I->setDict.At(setId));
  UpdateUI();
}

void CollectionSetView::OnCollectButtonClicked() {
  const bool isRewardGiven = CollectionManager::I->CompleteSet(setId);
  if (isRewardGiven) CollectionSetRewardPopup::Show(setId);
}

void CollectionRowSetView::UpdateUI(const std::vector<const CollectionSetData*>& sets) {
  for (size_t i = 0; i < setViews.size(); i++) {
    setViews[i]->SetActive(i < sets.size());
    if (i < sets.size()) setViews[i]->Show(*sets[i]);
  }
}
void CollectionRowSetView::Refresh() {
  for (const Ref<CollectionSetView>& view : setViews)
    if (view->object->ActiveSelf()) view->UpdateUI();
}

void CollectionRowSetVipView::Refresh() {
  CollectionRowSetView::Refresh();
  purchaseGroup->SetActive(!GameRemoteConfig::I->isNewRewardsVip() && !CollectionSetCardConfig::IsUnlockVip());
  normalGroup->SetActive(!GameManager::IsChina);
  chinaGroup->SetActive(GameManager::IsChina);
  chinaButtonLPM->SetValue("ValueAds", std::to_string(CollectionManager::I->WatchedAdsCount()));
  chinaButtonLPM->SetValue("ValueTotal", std::to_string(CollectionManager::MAX_ADS_COUNT));
}

void CollectionRowSetVipView::OnSubscribeButtonClicked() {
  constexpr const char* SUBSCRIPTION = "Popup/SubScriptionPopup";
  if (GlobalClub::IsShowAreaSubscription()) MainMenu::ChooseAreaMenu(eAreaMenu::Subscription_Shop);
  else if (BaseMenu::Exists(SUBSCRIPTION)) BaseMenu::Show(SUBSCRIPTION);
  else MessageMenu::Show(eMessageText::ComingSoon);  // Some editions of the game sell no subscription.
}

// A watched video counts even if the page has disappeared meanwhile.
void CollectionRowSetVipView::OnWatchButtonClicked() {
  auto answer = [row = Ref<CollectionRowSetVipView>(this)](bool isWatched) {
    if (!isWatched) return;
    CollectionManager::I->SetWatchedAdsCount(CollectionManager::I->WatchedAdsCount() + 1);
    if (row) row->Refresh();
  };
  GameAds::ShowReward(Action<bool>(Do(CollectionManager::I.Get(), answer)), "CollectionTab", "unlock_vip");
}

// ---- The page

void CollectionAlbumController::OnEnable() {
  Listen(CollectionManager::OnCompletedSet, &CollectionAlbumController::OnCompletedSet);
  Listen(CollectionManager::OnOpennedPack, &CollectionAlbumController::OnOpennedPack);
  Listen(CollectionManager::OnIsUnlockVipChinaChanged, &CollectionAlbumController::OnIsUnlockVipChinaChanged);
  Listen(SubScriptionManager::EventOnUpdateUISubScription, &CollectionAlbumController::Prefresh);
}

void CollectionAlbumController::Reload() {
  scroller->SetSource(this);
  UpdateTotals();
}
void CollectionAlbumController::Prefresh() {
  scroller->RefreshVisible();
  UpdateTotals();
}

void CollectionAlbumController::UpdateTotals() {
  auto show = [](Int2 progress, const Ref<Label>& text, const Ref<Image>& fill) {
    text->SetText(std::to_string(progress.x) + "/" + std::to_string(progress.y));
    fill->SetFill(float(progress.x) / float(progress.y));
  };
  show(CollectionManager::I->GetTotalSetProgress(), setCountText, setCountFill);
  show(CollectionManager::I->GetTotalCardProgress(), cardCountText, cardCountFill);
}

// The pack maker exchanges duplicate cards for a pack, with the help of the player's team. So this leads to the team's
// chat, where the pack maker opens. If the player can't use it now, they are told why.
void CollectionAlbumController::OnPackMakerClicked() {
  const CollectionManager& collection = *CollectionManager::I;
  const bool isInTeam = TeamManager::IsInTeam();
  const bool hasEnoughDuplicates = collection.GetDuplicateCards().size() >= CollectionPackMakerPopup::MAKER_CARD_REQUIRE;
  const bool lacksAnyCard = !collection.GetEmptyCardsInUnlockedSets().empty();
  const int64_t secondsToWait = isInTeam ? ChatManager::I->GetRemainAskPackCooldown() : 0;
  const bool mustWait = secondsToWait > 0;

  const bool doesPopupTellWhy = !lacksAnyCard || (!hasEnoughDuplicates && !mustWait);
  if (doesPopupTellWhy) return CollectionPackMakerPopup::Open();
  if (mustWait) {
    const std::string time = GlobalTexts::GetTextFromTimeSpan(secondsToWait);
    TextFlyPopup::Show({.text = Terms::Get("PackMakerWait_Name", {{"Time", time}})});
    return;
  }
  if (!DeviceInfo::Online()) return TextFlyPopup::Show({.term = "MessageConnectProblem_Name"});

  if (isInTeam) AskPackButton::OpenOnceActive();
  else AskPackButton::DontOpen();
  MainMenu::ChooseAreaMenu(eAreaMenu::Team);
  if (!isInTeam) TextFlyPopup::Show({.term = "PackMakerNoTeam_Name"});
}
void CollectionAlbumController::OnInfoButtonClicked() { BaseMenu::Show(CollectionTutorialInAreaCollection::identifier); }

int CollectionAlbumController::VipRows() const { return int(CollectionSetCardConfig::I->GetShownSets(true).size()); }
int CollectionAlbumController::RowCount(ListView*) {
  size_t inRow = rowSetViewPf->setViews.size();
  return VipRows() + int((CollectionSetCardConfig::I->GetShownSets(false).size() + inRow - 1) / inRow);
}
float CollectionAlbumController::RowSize(ListView*, int) { return rowSetViewPf->object->Size().y; }

ListRow* CollectionAlbumController::MakeRow(ListView* list, int index) {
  const bool isVip = index < VipRows();
  const std::vector<const CollectionSetData*> sets = CollectionSetCardConfig::I->GetShownSets(isVip);
  if (isVip) {
    auto* row = list->Take<CollectionRowSetVipView>(rowSetVipViewPf);
    row->UpdateUI({sets[size_t(index)]});
    row->Refresh();
    return row;
  }
  auto* row = list->Take<CollectionRowSetView>(rowSetViewPf);
  const size_t inRow = row->setViews.size();
  const size_t first = size_t(index - VipRows()) * inRow;
  const size_t end = std::min(sets.size(), first + inRow);
  row->UpdateUI({sets.begin() + ptrdiff_t(first), sets.begin() + ptrdiff_t(end)});
  return row;
}
