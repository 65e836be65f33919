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

static constexpr int FREE_TIME = 300;  // seconds

// ---- When

// The powers that the player has reached.
static std::vector<ePrimitiveRewardType> OpenPowers() {
  std::vector<ePrimitiveRewardType> open;
  for (BoosterType power : PuzzleData::I->GetListUnlockedPowerByLevel(GameData::I->MaxLevelPlayed() + 1))
    open.push_back(ConvertToPrimitiveType(power));
  return open;
}

bool AirChestManager::IsReached() const {
  const GameRemoteConfig& remote = *GameRemoteConfig::I;
  return remote.UseAirBooster && !OpenPowers().empty() && GameData::I->MaxLevelPlayed() >= remote.UnlockLevelAirBooster - 1;
}

bool AirChestManager::CanShowAirChest() const {
  if (startTimeLoop < 0 || !IsReached()) return false;
  return double(TimeOnline::Now() - startTimeLoop) >= double(GameRemoteConfig::I->TimeLoopAirBooster) * 60;
}

void AirChestManager::BeginTimeLoop() {
  if (startTimeLoop < 0 && IsReached()) ResetTimeLoop();
}
void AirChestManager::ResetTimeLoop() { startTimeLoop = TimeOnline::Now(); }

// ---- The balloon

void AirChestFlyMain::Awake() {
  animAirChest = btnAirChest->Get<ClipPlayer>();
  Action<> open = Do(this, [this] {
    BaseMenu::Show(AirChestPopup::identifier);
    Hide();
  });
  btnAirChest->AddListener(open, true);
}

void AirChestFlyMain::UpdateUI() {
  SetActive(true);
  StopAllRoutines();
  StartRoutine(CRFly());
}

Routine AirChestFlyMain::CRFly() {
  Object* balloon = btnAirChest->object;
  float width = object->Size().x / 2 - 150, height = balloon->AnchoredPosition().y;
  Random& random = Random::Engine();
  balloon->SetAnchoredPosition({-width * random.Range(0.8f, 1.0f), height});
  HandleAnim::PlayAnim("Fly_In", animAirChest, true);
  co_await Seconds(double(durationFlyIn));
  HandleAnim::PlayAnim("Fly_Idle", animAirChest, true);
  Tweens::MoveAnchoredX(balloon, width * random.Range(0.8f, 1.0f), durationMove).SetEase(eEase::Linear);
  co_await Seconds(double(durationMove));
  HandleAnim::PlayAnim("Fly_Out", animAirChest, true);
  co_await Seconds(double(durationFlyOut));
  Hide();
}

void AirChestFlyMain::Hide() {
  AirChestManager::I->ResetTimeLoop();
  SetActive(false);
}
void AirChestFlyMain::OnDisable() { Tweens::Kill(btnAirChest->object); }

// ---- The popup

static std::optional<PrimitiveRewardInfo> DrawReward() {
  std::vector<ePrimitiveRewardType> open = OpenPowers();
  if (open.empty()) return std::nullopt;
  return PrimitiveRewardInfo(Random::Game().Pick(open), FREE_TIME, ePrimitiveRewardAddType::Time);
}

void AirChestPopup::Awake() {
  btnWatchAds->AddListener(Do(this, [this] { OnWatchAds(); }));
  btnClaim->AddListener(Do(this, [this] { OnClaim(); }), true);
}

void AirChestPopup::Init(const MenuParams&) {
  info.reset();
  HandleAnim::PlayAnim("Idle", balloonAnim, true);
  chestItem->PlayAnimDefault();
  rewardItem->SetActive(false);
  btnWatchAds->SetActive(true);
  closeButton->SetActive(true);
  btnClaim->SetActive(false);
  text->SetTerm("AirChestContent_Name");
}

// Once the chest opens there is only the claim.
void AirChestPopup::HandleSafeChoice() {
  if (btnClaim->object->ActiveSelf()) OnClaim();
  else if (btnWatchAds->object->ActiveSelf()) BaseMenu::Hide(identifier);
}

void AirChestPopup::OnWatchAds() {
  Action<bool> watched = Action<bool>(Do(this, [this](bool completed) {
    if (completed) OnWatched();
  }));
  GameAds::ShowReward(watched, identifier, "air_chest", true);
}

void AirChestPopup::OnWatched() {
  if (!btnWatchAds->object->ActiveSelf()) return;
  info = DrawReward();
  if (info) info->Claim(eTLocationType::progression, eTEarnLocation::air_booster);
  GameTracking::TrackEventAirChest(AirChestManager::I->NumShow);
  AirChestManager::I->NumShow = 0;
  btnWatchAds->SetActive(false);
  closeButton->SetActive(false);
  text->SetTerm("");
  StartRoutine(CROpen());
}

Routine AirChestPopup::CROpen() {
  HandleAnim::PlayAnim("Open", balloonAnim, true);
  co_await RealSeconds(double(frameOpenChest) / 60);
  chestItem->PlayAnimOpen(0, 0, {});
  co_await RealSeconds(0.4);
  if (info) {
    rewardItem->SetActive(true);
    rewardItem->SetUI(*info);
    text->SetTerm("AirChestOpen_Name");
    rewardItem->PlayAnimShow(chestItem->object->Position(), rewardPos->LocalPosition(), 0.25f);
  }
  btnClaim->SetActive(true);
  btnClaim->object->SetLocalScale(0);
  Tweens::Scale(btnClaim->object, 1, 0.25f).SetEase(eEase::OutQuad);
}

void AirChestPopup::OnClaim() {
  Ref<AirChestPopup> popup = this;
  bool flies = bool(info);
  BaseMenu::Hide(identifier, {.callback = Do(this, [popup, flies] {
    if (flies) ItemRewardFlyPopup::ShowFlyToTarget({popup->rewardItem}, {});
  })});
}
