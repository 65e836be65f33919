// AirChest.cpp: when the balloon comes, how it flies, and what its chest gives.
#include "menus/main/AirChest.h"

#include "config/BoosterType.h"
#include "config/ePrimitiveRewardType.h"
#include "config/remote/GameRemoteConfig.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/animation/Tween.h"
#include "engine/core/Random.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/ui/BaseButton.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/HandleAnim.h"
#include "menus/main/AreaMenuMain.h"
#include "menus/main/Home.h"
#include "menus/main/HomeStep.h"
#include "menus/popups/ItemRewardFlyPopup.h"
#include "menus/widgets/ChestItem.h"
#include "menus/widgets/RewardItemBase.h"
#include "online/transport/TimeOnline.h"
#include "player/GameData.h"
#include "player/PuzzleData.h"
#include "services/analytics/GameTracking.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/sales/GameAds.h"

FIELDS_OF(AirChestManager)
FIELDS_OF(AirChestFlyMain, btnAirChest, durationFlyIn, durationMove, durationFlyOut)
FIELDS_OF(AirChestPopup, balloonAnim, chestItem, frameOpenChest, rewardItem, rewardPos, btnWatchAds, btnClaim, closeButton, text)

// ---- When the balloon comes

static std::vector<ePrimitiveRewardType> PowersOfPlayer() {
  std::vector<ePrimitiveRewardType> powers;
  // Asks with the number of the next level, which is one above MaxLevelPlayed.
  for (BoosterType power : PuzzleData::I->GetListUnlockedPowerByLevel(GameData::I->MaxLevelPlayed() + 1))
    powers.push_back(ConvertToPrimitiveType(power));
  return powers;
}

bool AirChestManager::IsReached() const {
  const GameRemoteConfig& remote = *GameRemoteConfig::I;
  // With UnlockLevelAirBooster at 20 the balloon is reached from MaxLevelPlayed 19 on, when level
  // 20 is next. Without an unlocked power the chest would have nothing to give, so that holds the
  // balloon back too.
  return remote.UseAirBooster && !PowersOfPlayer().empty() && GameData::I->MaxLevelPlayed() >= remote.UnlockLevelAirBooster - 1;
}

bool AirChestManager::CanShowAirChest() const {
  if (startTimeLoop < 0 || !IsReached()) return false;
  // The setting is in minutes: 5 makes 300 seconds, so the balloon is due at 300 but not at 299.
  const double intervalSeconds = double(GameRemoteConfig::I->TimeLoopAirBooster) * 60;
  return double(TimeOnline::Now() - startTimeLoop) >= intervalSeconds;
}

void AirChestManager::BeginTimeLoop() {
  // The home's step calls this each time it runs. Without the first test every run would start the
  // wait anew and push the flight further back.
  if (startTimeLoop < 0 && IsReached()) ResetTimeLoop();
}
void AirChestManager::ResetTimeLoop() { startTimeLoop = TimeOnline::Now(); }

// A step of the home's greeting.
static Routine CRFlyAtHome() {
  AirChestManager* manager = AirChestManager::I;
  AirChestFlyMain* balloon = AreaMenuMain::I->airChestFlyItem;
  // Must come before the check, which fails as long as no time has been started.
  manager->BeginTimeLoop();
  if (!manager->CanShowAirChest() || balloon->ActiveInTree()) co_return;
  co_await Home::CRWaitUntilFree();
  // Counts the flight as it starts. OnWatched reports the number and sets it back to 0.
  manager->NumShow++;
  balloon->UpdateUI();
}

void AirChestManager::Awake() {
  ManualSingletonMono::Awake();
  Home::SetStep(eHomeStep::AirChest, {.run = &CRFlyAtHome});
}

// ---- The balloon

void AirChestFlyMain::Awake() {
  animAirChest = btnAirChest->Get<ClipPlayer>();
  // A tap ends the flight through Hide, so the wait for the next balloon begins even if the player
  // then closes the popup without a video.
  Action<> open = Do(this, [this] {
    BaseMenu::Show(AirChestPopup::identifier);
    Hide();
  });
  btnAirChest->AddSilentListener(open);
}

void AirChestFlyMain::UpdateUI() {
  SetActive(true);
  // A CRFly that is still running would move the same balloon and hide the new flight too early.
  StopAllRoutines();
  StartRoutine(CRFly());
}

Routine AirChestFlyMain::CRFly() {
  constexpr float DISTANCE_FROM_EDGE = 150;
  Object* balloon = btnAirChest->object;
  // For a width of 1080 this is 540 - 150 = 390. The flight then starts between -390 and -312 and
  // ends between 312 and 390, while the height stays as it is.
  const float farthest = object->Size().x / 2 - DISTANCE_FROM_EDGE;  // from the middle
  Random& random = Random::Engine();
  balloon->SetAnchoredPosition({-farthest * random.Range(0.8f, 1.0f), balloon->AnchoredPosition().y});
  HandleAnim::PlayAnim("Fly_In", animAirChest, true);
  co_await Seconds(double(durationFlyIn));
  HandleAnim::PlayAnim("Fly_Idle", animAirChest, true);
  // The tween runs beside this routine, so the wait below must use the same duration, or the clip
  // for flying out would not begin where the movement ends.
  Tweens::MoveAnchoredX(balloon, farthest * random.Range(0.8f, 1.0f), durationMove).SetEase(eEase::Linear);
  co_await Seconds(double(durationMove));
  HandleAnim::PlayAnim("Fly_Out", animAirChest, true);
  co_await Seconds(double(durationFlyOut));
  // With the default durations this comes after 0.8 + 11 + 0.8 = 12.6 seconds.
  Hide();
}

void AirChestFlyMain::Hide() {
  // Both a tap and the end of the route pass here, so the interval counts from the end of a
  // flight, not from its start.
  AirChestManager::I->ResetTimeLoop();
  SetActive(false);
}
// The movement is a tween of its own, so it needs its own kill when the balloon is switched off.
void AirChestFlyMain::OnDisable() { Tweens::Kill(btnAirChest->object); }

// ---- The popup

static std::optional<PrimitiveRewardInfo> DrawReward() {
  constexpr int FREE_SECONDS = 300;
  const std::vector<ePrimitiveRewardType> powers = PowersOfPlayer();
  // Leaves `info` empty, which CROpen and OnClaim both allow for.
  if (powers.empty()) return std::nullopt;
  return PrimitiveRewardInfo(Random::Game().Pick(powers), FREE_SECONDS, ePrimitiveRewardAddType::Time);
}

void AirChestPopup::Awake() {
  btnWatchAds->AddListener(Do(this, [this] { OnWatchAds(); }));
  btnClaim->AddSilentListener(Do(this, [this] { OnClaim(); }));
}

void AirChestPopup::Init(const MenuParams&) {
  // The popup can be shown again, and a reward left from last time would pass for a new one.
  info.reset();
  HandleAnim::PlayAnim("Idle", balloonAnim, true);
  chestItem->PlayAnimDefault();
  rewardItem->SetActive(false);
  btnWatchAds->SetActive(true);
  closeButton->SetActive(true);
  btnClaim->SetActive(false);
  text->SetTerm("AirChestContent_Name");
}

// The back key closes the popup. While the chest opens it does nothing, and afterwards it claims what was in it.
void AirChestPopup::HandleSafeChoice() {
  // The buttons serve as the popup's state: claim visible means opened, video visible means not
  // yet opened, neither means opening.
  if (btnClaim->object->ActiveSelf()) OnClaim();
  else if (btnWatchAds->object->ActiveSelf()) BaseMenu::Hide(identifier);
}

void AirChestPopup::OnWatchAds() {
  // A video that wasn't watched to the reward changes nothing here, so the offer stands.
  Action<bool> onVideoEnd = Action<bool>(Do(this, [this](bool isWatched) {
    if (isWatched) OnWatched();
  }));
  GameAds::ShowReward(onVideoEnd, identifier, "air_chest");
}

void AirChestPopup::OnWatched() {
  // The video button is switched off below and so marks the chest as opened. A second report ends
  // here, without a second reward.
  const bool hasOpened = !btnWatchAds->object->ActiveSelf();
  if (hasOpened) return;
  info = DrawReward();
  // Claimed before the animation, so the reward doesn't depend on the player reaching the claim
  // button, which only closes the popup and starts the flying item.
  if (info) info->Claim(eTLocationType::progression, eTEarnLocation::air_booster);
  GameTracking::TrackEventAirChest(AirChestManager::I->NumShow);
  AirChestManager::I->NumShow = 0;
  btnWatchAds->SetActive(false);
  closeButton->SetActive(false);
  text->SetTerm("");
  StartRoutine(CROpen());
}

Routine AirChestPopup::CROpen() {
  constexpr double OPENING_SECONDS = 0.4;
  constexpr float APPEARING_SECONDS = 0.25f;
  HandleAnim::PlayAnim("Open", balloonAnim, true);
  // The default 30 frames make half a second. With the wait below, the claim button appears after
  // about 0.9 seconds.
  co_await RealSeconds(double(frameOpenChest) / 60);
  chestItem->PlayAnimOpen(0, 0, {});
  co_await RealSeconds(OPENING_SECONDS);
  if (info) {
    rewardItem->SetActive(true);
    rewardItem->SetUI(*info);
    text->SetTerm("AirChestOpen_Name");
    rewardItem->PlayAnimShow(chestItem->object->Position(), rewardPos->LocalPosition(), APPEARING_SECONDS);
  }
  // Shown even without a reward, since the other two buttons are gone by now and the popup still
  // needs a way out.
  btnClaim->SetActive(true);
  btnClaim->object->SetLocalScale(0);
  Tweens::Scale(btnClaim->object, 1, APPEARING_SECONDS).SetEase(eEase::OutQuad);
}

void AirChestPopup::OnClaim() {
  // Copied before hiding, so that the callback doesn't depend on `info`, which Init resets.
  const bool hasReward = info.has_value();
  BaseMenu::Hide(identifier, {.callback = Do(this, [this, hasReward] {
    if (hasReward) ItemRewardFlyPopup::ShowFlyToTarget({rewardItem}, {});
  })});
}
