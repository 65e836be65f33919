// CollectionBallController.cpp: lists the looks of the balls, and lets some balls roll above the list.
#include "collection/CollectionBallController.h"

#include "collection/CardRows.h"
#include "collection/CollectionBallContentItem.h"
#include "collection/CollectionBallSetView.h"
#include "downloads/DLCManager.h"
#include "engine/animation/Animator.h"
#include "engine/lists/ScrollView.h"
#include "level/config/BallConfig.h"
#include "level/config/RollixGlobalConfig.h"
#include "levelscreens/effects/BallRotateVFX.h"
#include "player/GameData.h"

FIELDS_OF(CollectionBallController, scroller, collectionRowBallIView, normalBallRotateVFXes, Optional(collectionBallContentItems),
          ballInforAnimator)

void CollectionBallController::OnEnable() {
  Listen(actionChangeBallGroup, &CollectionBallController::Prefresh);
  Listen(actionReviewBallGroup, &CollectionBallController::UpdateContentBallItemsByBallGroupIndex);
}

void CollectionBallController::Reload() {
  scroller->SetSource(this);
  UpdateContentBallItems();
}

void CollectionBallController::Prefresh() {
  scroller->RefreshVisible();
  UpdateContentBallItems();
}

void CollectionBallController::Download(const std::string& atlasName, const Action<bool>& onEnded) {
  // The name is listed before the download starts. If the end came at once, it would otherwise
  // find nothing to erase, and the name would stay listed.
  downloadingBallAtlas.push_back(atlasName);
  // The name is erased before onEnded runs, because the card updates itself there and asks
  // IsDownloadingBallAtlas.
  const auto end = [atlasName, onEnded](bool isLoaded) {
    std::erase(downloadingBallAtlas, atlasName);
    onEnded(isLoaded);
  };
  // The callbacks are tied to the download manager and not to a card or page, so that the name
  // also leaves the static list when the page is closed.
  DLCManager* downloads = DLCManager::I.Get();
  const Action<> onLoaded = Do(downloads, [end] { end(true); });
  const Action<> onFailed = Do(downloads, [end] { end(false); });
  downloads->CheckAndDownloadAtlas(atlasName, onLoaded, onFailed);
}

// ---- The list

// The indexes of all looks that the list shows.
static const std::vector<int>& ListedBallGroups() { return BallConfig::I->GetUseInCollectionBallIndexs(); }

int CollectionBallController::RowCount(ListView*) {
  // With 10 looks and 4 cards in a row, this gives 3 rows. The template must hold at least one
  // card, as its count is the divisor.
  return CardRows::Count(ListedBallGroups().size(), size_t(collectionRowBallIView->SetViewCount()));
}
float CollectionBallController::RowSize(ListView*, int) { return collectionRowBallIView->RectHeight(); }

ListRow* CollectionBallController::MakeRow(ListView* list, int index) {
  auto* row = list->Take<CollectionRowBallIView>(collectionRowBallIView);
  // Cuts the list by the card count of the row itself, while RowCount uses that of the template.
  // Both must be equal, or looks would be skipped or repeated.
  row->UpdateUI(CardRows::In(ListedBallGroups(), index, size_t(row->SetViewCount())));
  return row;
}

// ---- The rolling balls above the list

void CollectionBallController::UpdateContentBallItems() {
  // The global config is checked before the balls are drawn, because UpdateBallImage takes its
  // pictures from currentSpriteBalls there.
  RollixGlobalConfig::I->CheckNormalBallData();
  for (const Ref<NormalBallRotateVFX>& ball : normalBallRotateVFXes) ball->UpdateSprite();
  for (const Ref<CollectionBallContentItem>& ball : collectionBallContentItems) ball->UpdateBallImage();
  if (const BallGroupInfor* group = BallConfig::I->GetConfig(GameData::I->BallGroupIndex()))
    UpdateBallInforAnimation(group->animationNameInUI);
}

// A preview takes the pictures from the group itself and doesn't change the player's choice. The
// next UpdateContentBallItems brings back the look in use. An unknown group leaves the balls as
// they are.
void CollectionBallController::UpdateContentBallItemsByBallGroupIndex(int ballGroupIndex) {
  const BallGroupInfor* group = BallConfig::I->GetConfig(ballGroupIndex);
  if (!group) return;
  for (const Ref<NormalBallRotateVFX>& ball : normalBallRotateVFXes) ball->UpdateSpriteByBallGroupInfor(group);
  for (const Ref<CollectionBallContentItem>& ball : collectionBallContentItems) ball->UpdateBallImage(group->ballSprites);
  UpdateBallInforAnimation(group->animationNameInUI);
}

void CollectionBallController::UpdateBallInforAnimation(const std::string& animationName) {
  // A look without a clip name lets the present clip go on. While the animator is inactive,
  // nothing is played.
  if (!ballInforAnimator || animationName.empty() || !ballInforAnimator->ActiveInTree()) return;
  ballInforAnimator->Play(animationName, false, 0, ConverNormalizedTime(ballInforAnimator->NormalizedTime()));
}

float CollectionBallController::ConverNormalizedTime(float normalizedTime) {
  // 2.25 rounds give 0.25. Exactly 3 rounds give 1 and not 0, so that a clip standing at its end
  // isn't thrown back to its start. Only a clip that hasn't begun gives 0.
  const float part = normalizedTime - std::floor(normalizedTime);
  const bool hasRoundJustEnded = part == 0 && normalizedTime != 0;
  return hasRoundJustEnded ? 1 : part;
}
