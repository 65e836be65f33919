// CollectionSetView.cpp: shows what an album looks like now, and what the player can do with it.
#include "collection/CollectionSetView.h"

#include "cards/CollectionManager.h"
#include "collection/CollectionSetPopups.h"
#include "config/remote/GameRemoteConfig.h"
#include "engine/core/DeviceInfo.h"
#include "engine/data/Resources.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "menus/main/MainMenu.h"
#include "menus/main/MessageMenu.h"
#include "menus/popups/TextFlyPopup.h"
#include "sales/GameAds.h"
#include "sales/GlobalClub.h"
#include "services/server/LostConnection.h"
#include "startup/GameManager.h"

// Draws closed albums from their configuration, the player's progress and the picture cache, and
// answers their buttons. Of its album a view keeps only setId, and UpdateUI works out the rest
// anew each time, so SetData must come before UpdateUI. A row hands albums to its views and then
// refreshes those in use. When the cache reports an answer for a set, the view that shows it
// redraws itself. The club row adds the ways to open its album, by subscription or by watched
// videos.
FIELDS_OF(CollectionSetView, displayNameText, progressText, lockText, imgGlow, imgBook, imgTrim, imgIcon, imgProgressFill, notify,
          completedGroup, progressGroup, lockGroup, collectButton, downloadGroup, statusRefresh, statusDownload)
METHODS_OF(CollectionSetView, OnInfoButtonClicked, OnCollectButtonClicked, OnDownloadButtonClicked)
FIELDS_OF(CollectionRowSetView, setViews)
FIELDS_OF(CollectionRowSetVipView, purchaseGroup, normalGroup, chinaGroup, chinaButtonLPM)
METHODS_OF(CollectionRowSetVipView, OnSubscribeButtonClicked, OnWatchButtonClicked)

void CollectionSetView::OnEnable() { Listen(CollectionCache::OnSetAnswered, &CollectionSetView::OnSetAnswered); }
// Each enabled view hears the answers for all sets, so it has to pick out its own.
void CollectionSetView::OnSetAnswered(int set) {
  if (set == setId) UpdateUI();
}

void CollectionSetView::ShowBook(const CollectionSetData& set, bool isUnlocked) {
  const CollectionColorData& colors = CollectionColorConfig::I->collectionColorDict.At(set.colorType);
  imgBook->SetSprite(isUnlocked ? colors.imgBook : Resources::Load<Sprite>("Cards/CoverLocked"));
  // White removes the tint of an unlocked album that this view may have shown before.
  imgBook->SetColor(isUnlocked ? CollectionColorData::GetColor(colors.imgCard) : Color(1, 1, 1, 1));
  imgGlow->SetColor(CollectionColorData::GetColor(colors.imgGlow));
  for (Image* part : {imgTrim.Get(), imgGlow.Get(), imgIcon.Get()}) part->SetActive(isUnlocked);
}

void CollectionSetView::ShowIcon(const CollectionSetData& set) {
  // The placeholder is set first, so the icon of the previous album doesn't remain while the new
  // one loads or if it fails to come.
  imgIcon->SetSprite(Resources::Load<Sprite>("Cards/Unknown"));
  CollectionCache::I->GetSpriteById(set.cardIds[size_t(set.iconCard)], Do(this, [this, id = setId](const Res<Sprite>& picture) {
    const bool isSameSet = setId == id;  // The picture may come later, when this view shows another album.
    if (isSameSet && picture) imgIcon->SetSprite(picture);
  }));
}

void CollectionSetView::UpdateUI() {
  const CollectionSetData& set = CollectionSetCardConfig::I->setDict.At(setId);
  // The state picks what stands on the cover: the lock for Locked, the progress for Filling, the
  // collect button for Full and the completed mark for Collected. A club album in Filling shows
  // none of these while the club is not unlocked.
  const eAlbum state = CollectionManager::I->StateOf(set);
  const bool isUnlocked = state != eAlbum::Locked;
  displayNameText->SetTerm(set.Term());
  ShowBook(set, isUnlocked);
  ShowIcon(set);
  notify->SetActive(isUnlocked && CollectionManager::I->IsNotifyIconSet(setId));

  const bool isDownloading = CollectionCache::I->IsOnItsWay(setId);
  // The download group appears only for an open album whose pictures are not ready. Inside it, one
  // of two signs is visible, depending on whether the download is already running.
  downloadGroup->SetActive(isUnlocked && !CollectionCache::IsSetReady(set));
  statusRefresh->SetActive(isDownloading);
  statusDownload->SetActive(!isDownloading);

  lockGroup->SetActive(!isUnlocked);
  lockText->SetTerm("LevelLock_Name");
  // The text names one level less than unlockLevel, so 21 is shown as 20. OnInfoButtonClicked
  // counts the same way, and the two must stay in step.
  lockText->SetValue("Level", std::to_string(set.unlockLevel - 1));

  const bool canGetCards = !set.isVip || CollectionSetCardConfig::IsUnlockVip();
  // The number of card ids is the divisor for the bar and must not be zero. With 4 of 8 cards the
  // text is "4/8" and the bar is half full.
  const int held = CollectionManager::I->GetSetProgress(setId), all = int(set.cardIds.size());
  progressGroup->SetActive(state == eAlbum::Filling && canGetCards);
  progressText->SetText(std::to_string(held) + "/" + std::to_string(all));
  imgProgressFill->SetFill(float(held) / float(all));
  collectButton->SetActive(state == eAlbum::Full);
  completedGroup->SetActive(state == eAlbum::Collected);
}

void CollectionSetView::OnInfoButtonClicked() {
  const CollectionSetData& set = CollectionSetCardConfig::I->setDict.At(setId);
  // A locked album returns here, before its notification is removed, and so keeps it.
  if (!CollectionManager::I->HasOpened(set)) {
    TextFlyPopup::Show({.text = Terms::Get("SetLockInfo_Name", {{"UnlockLevel", std::to_string(set.unlockLevel - 1)}})});
    return;
  }
  // The mark goes before UpdateUI, which reads it again and would otherwise draw it once more.
  CollectionManager::I->RemoveNotifyIconSet(setId);
  UpdateUI();
  CollectionSetInfoPopup::Show(setId);
}

void CollectionSetView::OnDownloadButtonClicked() {
  if (!DeviceInfo::Online()) return TextFlyPopup::Show({.term = LostConnection::TermOf("MessageConnectProblem_Name")});
  CollectionCache::I->DownloadSet(CollectionSetCardConfig::I->setDict.At(setId));
  // This redraw asks the cache again right after the request, so that the sign for a running
  // download can appear. The later redraw comes through OnSetAnswered.
  UpdateUI();
}

void CollectionSetView::OnCollectButtonClicked() {
  // CompleteSet gives the reward and the popup only displays it, so nothing opens when the call
  // returns false.
  const bool isRewardGiven = CollectionManager::I->CompleteSet(setId);
  if (isRewardGiven) CollectionSetRewardPopup::Show(setId);
}

// ---- Rows of albums

void CollectionRowSetView::UpdateUI(const std::vector<const CollectionSetData*>& sets) {
  // With 3 views and 2 albums, the third view is hidden and keeps its old setId. Albums beyond the
  // number of views are not shown.
  for (size_t i = 0; i < setViews.size(); i++) {
    setViews[i]->SetActive(i < sets.size());
    if (i < sets.size()) setViews[i]->SetData(*sets[i]);
  }
  // Refresh is virtual, so a club row also updates its own groups here.
  Refresh();
}
void CollectionRowSetView::Refresh() {
  // Hidden views are skipped because their setId is out of date, or still 0 if they never had an
  // album.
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
  // The subscription page in the main menu comes first, then the popup if it exists, and the
  // message is the last resort.
  if (GlobalClub::IsShowAreaSubscription()) MainMenu::ChooseAreaMenu(eAreaMenu::Subscription_Shop);
  else if (BaseMenu::Exists(SUBSCRIPTION)) BaseMenu::Show(SUBSCRIPTION);
  else MessageMenu::Show(eMessageText::ComingSoon);  // Some editions of the game sell no subscription.
}

// A watched video counts even if the page has disappeared meanwhile.
void CollectionRowSetVipView::OnWatchButtonClicked() {
  // The answer is bound to the manager instead of this row. It holds the row in a Ref and tests it
  // before the refresh, after the count has been raised.
  auto answer = [row = Ref<CollectionRowSetVipView>(this)](bool isWatched) {
    if (!isWatched) return;
    CollectionManager::I->SetWatchedAdsCount(CollectionManager::I->WatchedAdsCount() + 1);
    if (row) row->Refresh();
  };
  GameAds::ShowReward(Action<bool>(Do(CollectionManager::I.Get(), answer)), "CollectionTab", "unlock_vip");
}
