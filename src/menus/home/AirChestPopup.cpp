/*
 * Leads from the offer of a video to an opened chest. OnWatched draws and claims the power at
 * once, CROpen then only shows it, and OnClaim closes the popup and lets the reward fly. Which
 * buttons are visible tells the state: the watch button before the opening, neither during it, and
 * the claim button afterwards.
 */
#include "menus/home/AirChestPopup.h"

#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/core/Random.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "framework/ui/BaseButton.h"
#include "framework/ui/HandleAnim.h"
#include "menus/home/AirChestManager.h"
#include "menus/rewards/ChestItem.h"
#include "menus/rewards/ItemRewardFlyPopup.h"
#include "menus/rewards/RewardItemBase.h"
#include "sales/GameAds.h"
#include "services/analytics/TrackingEnums.h"

FIELDS_OF(AirChestPopup, balloonAnim, chestItem, frameOpenChest, rewardItem, rewardPos, btnWatchAds, btnClaim, closeButton, text)

static std::optional<PrimitiveRewardInfo> DrawReward() {
  constexpr int FREE_SECONDS = 300;
  const std::vector<ePrimitiveRewardType> powers = AirChestManager::Powers();
  // With no unlocked power there is nothing to pick from. The callers then go on with an empty
  // info.
  if (powers.empty()) return std::nullopt;
  return PrimitiveRewardInfo(Random::Game().Pick(powers), FREE_SECONDS, ePrimitiveRewardAddType::Time);
}

void AirChestPopup::Awake() {
  btnWatchAds->AddListener(Do(this, [this] { OnWatchAds(); }));
  btnClaim->AddSilentListener(Do(this, [this] { OnClaim(); }));
}

void AirChestPopup::Init(const MenuParams&) {
  info.reset();
  HandleAnim::PlayAnim("Idle", balloonAnim, true);
  chestItem->PlayAnimDefault();
  rewardItem->SetActive(false);
  // Each of these undoes what an earlier opening has changed, so the popup can be shown again.
  btnWatchAds->SetActive(true);
  closeButton->SetActive(true);
  btnClaim->SetActive(false);
  text->SetTerm("AirChestContent_Name");
}

// The back key closes the popup. While the chest opens it does nothing, and afterwards it claims what was in it.
void AirChestPopup::HandleSafeChoice() {
  if (btnClaim->object->ActiveSelf()) OnClaim();
  else if (btnWatchAds->object->ActiveSelf()) BaseMenu::Hide(identifier);
}

void AirChestPopup::OnWatchAds() {
  Action<bool> onVideoEnd = Action<bool>(Do(this, [this](bool isWatched) {
    if (isWatched) OnWatched();
  }));
  GameAds::ShowReward(onVideoEnd, identifier, "air_chest");
}

void AirChestPopup::OnWatched() {
  // The hidden watch button marks an opened chest. A second report of a watched video must not
  // draw and claim another power.
  const bool hasOpened = !btnWatchAds->object->ActiveSelf();
  if (hasOpened) return;
  info = DrawReward();
  // Claimed before the animation starts, so the power doesn't depend on the player waiting for the
  // claim button.
  if (info) info->Claim(eTLocationType::progression, eTEarnLocation::air_booster);
  AirChestManager::I->NoteOpened();
  btnWatchAds->SetActive(false);
  closeButton->SetActive(false);
  text->SetTerm("");
  StartRoutine(CROpen());
}

Routine AirChestPopup::CROpen() {
  constexpr double OPENING_SECONDS = 0.4;
  constexpr float APPEARING_SECONDS = 0.25f;
  HandleAnim::PlayAnim("Open", balloonAnim, true);
  // With frameOpenChest at 30 this waits 0.5 seconds. The reward follows 0.4 seconds later, 0.9
  // after the balloon's animation began.
  co_await RealSeconds(double(frameOpenChest) / 60);
  chestItem->PlayAnimOpen(ChestItem::Unmoved, 0);
  co_await RealSeconds(OPENING_SECONDS);
  if (info) {
    rewardItem->SetActive(true);
    rewardItem->SetUI(*info);
    text->SetTerm("AirChestOpen_Name");
    rewardItem->PlayAnimShow(chestItem->object->Position(), rewardPos->LocalPosition(), APPEARING_SECONDS);
  }
  // Shown even if the chest was empty: the close button is hidden by now, and HandleSafeChoice
  // needs one of the two buttons to be active.
  btnClaim->SetActive(true);
  btnClaim->object->SetLocalScale(0);
  Tweens::Scale(btnClaim->object, 1, APPEARING_SECONDS).SetEase(eEase::OutQuad);
}

void AirChestPopup::OnClaim() {
  // Noted before the popup hides, so that the callback doesn't depend on info, which Init resets.
  const bool hasReward = info.has_value();
  BaseMenu::Hide(identifier, {.callback = Do(this, [this, hasReward] {
    if (hasReward) ItemRewardFlyPopup::ShowFlyToTarget({rewardItem}, {});
  })});
}
