// LuckySpinPopup.cpp: turns the wheel of fortune, and shows the prize.
#include "events/luckyspin/LuckySpinPopup.h"

#include "config/CoinsOnTheWay.h"
#include "config/GameConfig.h"
#include "config/GlobalTexts.h"
#include "config/RewardItemConfig.h"
#include "config/remote/RemoteGates.h"
#include "engine/core/Clock.h"
#include "engine/core/DateTime.h"
#include "engine/core/Text.h"
#include "engine/data/Preferences.h"
#include "engine/data/Resources.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/balls/CoreGameSound.h"
#include "liveops/eDynamicEventType.h"
#include "menus/main/Home.h"
#include "menus/main/MainMenu.h"
#include "menus/main/MessageMenu.h"
#include "menus/main/TopPanelMain.h"
#include "menus/popups/BaseChestRewardPopup.h"
#include "menus/widgets/CoinBar.h"
#include "menus/widgets/GlobalRewards.h"
#include "menus/widgets/PopupDetour.h"
#include "menus/widgets/RewardItemBase.h"
#include "menus/widgets/TimeBoardItem.h"
#include "player/FreeAgain.h"
#include "player/GameData.h"
#include "shop/sales/GameAds.h"

FIELDS_OF(LuckySpinItem, ImgIcon, TextValue, Chest)
FIELDS_OF(LuckySpinPopup, curve, duration, rotateAround, autoRotateSpeed, triggerAngles, swingAngle, Spin, spinWood, SpinBlur,
          hamster, runLook1, runLook2, tiredLook, ListItem, ButtonRotate, ButtonRotateVIP, ButtonRotateAds, ButtonClose,
          ButtonClaim, ButtonClaimX3, tapAnywhere, TxtVipSpinCost, TxtSpinLimit, coinBar, RewardGroup, WatchAdsGroup, itemReward,
          chestItem)
FIELDS_OF(CasinoButtonMain)
METHODS_OF(LuckySpinPopup, OnRotateButtonClicked, OnCoinRotateButtonClicked, OnButtonRotateAdsClicked, OnButtonClaimX3Clicked,
           OnHurry, Claim)
eDynamicEventType CasinoButtonMain::eventType() const { return eDynamicEventType::LuckySpin; }

static constexpr const char* SHOP = "Popup/ShopPopup";

// The wheel slows down from the first moment on, like the sound of its turning.
static Curve Braking() {
  constexpr float POWER = 1 / 0.45f;
  Curve curve;
  for (float time : {0.0f, 0.25f, 0.5f, 0.75f, 0.9f, 1.0f}) {
    float slope = POWER * std::pow(1 - time, POWER - 1);
    curve.keys.push_back({time, 1 - std::pow(1 - time, POWER), slope, slope});
  }
  return curve;
}
LuckySpinPopup::LuckySpinPopup() : curve(Braking()) {}

// ---- A field

int LuckySpinItem::GetIndexCoin(const LuckySpinConfig& config) {
  if (!IsCoinType(config.rewardType)) return -1;
  if (config.amount <= 50) return 0;
  if (config.amount <= 100) return 2;
  return config.amount <= 200 ? 3 : 4;
}

void LuckySpinItem::SetData(const std::vector<LuckySpinConfig>& listConfig) {
  const LuckySpinConfig& first = listConfig.at(0);
  bool isChest = listConfig.size() > 1;
  Chest->SetActive(isChest);
  ImgIcon->SetActive(!isChest);
  TextValue->SetActive(!isChest);
  ImgIcon->SetSprite(GameConfig::I->rewardItemConfig->GetRewardItemSprite(first.rewardType, first.amount, GetIndexCoin(first)));
  TextValue->SetText(first.amount > 0 ? GlobalTexts::GetAmountText(first.addType, first.amount) : "");
}

// ---- Opening

void LuckySpinPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  GameData::I->CheckDay();
  prize.reset();
  LuckySpinManager::I->SetHasShownNotify(true);
  hamster->SetSprite(runLook1);
  isSeen = false;
  isVipShown.reset();
  UpdateUI();
  isSeen = true;
}

void LuckySpinPopup::SetPartShown(Object* part, bool isShown) {
  constexpr float SECONDS = 0.2f;
  Tweens::Kill(part);
  if (!isSeen) {
    part->SetLocalScale(1);
    return part->SetActive(isShown);
  }
  if (!part->ActiveSelf()) part->SetLocalScale(0);
  if (isShown) {
    part->SetActive(true);
    Tweens::Scale(part, 1, SECONDS).SetEase(eEase::OutBack);
  } else if (part->ActiveSelf()) {
    Tweens::Scale(part, 0, SECONDS).SetEase(eEase::InQuad).OnComplete(Do(part, [part] { part->SetActive(false); }));
  }
}

void LuckySpinPopup::UpdateUI() {
  const LuckySpinManager& wheel = *LuckySpinManager::I;
  const int spins = wheel.SpinsToday();
  const bool isReady = !isRotating && !prize, hasSpinsLeft = !wheel.IsTodaySpinAll();
  SetPartShown(ButtonRotate->object, isReady && hasSpinsLeft && spins == 0);
  SetPartShown(ButtonRotateVIP->object, isReady && hasSpinsLeft && spins > 0);
  SetPartShown(WatchAdsGroup, isReady && !hasSpinsLeft);
  ButtonRotateAds->SetActive(wheel.CanSpinForVideo());
  TxtVipSpinCost->SetText(Text::Format("{0:N0}", wheel.GetTodayVIPCost()));
  const int paidSpins = Clamp(spins - 1, 0, LuckySpinManager::PAID_SPINS);
  TxtSpinLimit->SetActive(spins > 0);
  TxtSpinLimit->SetTerm("LuckySpinLimit_Name", {{"Count", std::to_string(paidSpins)}});
  SetPartShown(ButtonClose->object, isReady);
  ShowRewardGroup(!isRotating && prize);
  SpinBlur->SetActive(isRotating);
  tapAnywhere->SetActive(isRotating);
  if (isReady) ShowFields(wheel.IsSpinVIP());  // Until then the wheel keeps the prizes with which it was turned.
}

void LuckySpinPopup::ShowRewardGroup(bool shown) {
  constexpr float SECONDS = 0.25f;
  Tweens::Kill(RewardGroup.Get());
  RewardGroup->interactable = RewardGroup->blocksTouches = shown;
  if (shown && !RewardGroup->object->ActiveSelf()) RewardGroup->alpha = 0;
  if (shown) RewardGroup->SetActive(true);
  Tween fade = Tweens::Fade(RewardGroup, shown ? 1 : 0, isSeen ? SECONDS : 0);
  if (!shown) fade.OnComplete(Do(RewardGroup.Get(), [this] { RewardGroup->SetActive(false); }));
}

// When the richer prizes take the place of the others, they appear one after the other.
void LuckySpinPopup::ShowFields(bool isVIP) {
  constexpr float SECONDS = 0.25f, SECONDS_BETWEEN_FIELDS = 0.04f;
  const LuckySpinManager::Slots& slots = LuckySpinManager::I->GetListConfigByVIPStatus(isVIP);
  const bool isExchange = isSeen && isVipShown != isVIP;
  isVipShown = isVIP;
  for (size_t i = 0; i < ListItem.size(); i++) {
    ListItem[i]->SetActive(i < slots.size());
    if (i >= slots.size()) continue;
    ListItem[i]->object->SetLocalAngle(-360.0f / float(slots.size()) * float(i));
    ListItem[i]->SetData(slots[i]);
    if (!isExchange) continue;
    ListItem[i]->object->SetLocalScale(0);
    Tweens::Scale(ListItem[i]->object, 1, SECONDS).SetEase(eEase::OutBack).SetDelay(SECONDS_BETWEEN_FIELDS * float(i));
  }
}

// ---- Turning

void LuckySpinPopup::OnRotateButtonClicked() {
  if (IsStill()) Rotate(LuckySpinManager::I->Spin());
}

void LuckySpinPopup::OnCoinRotateButtonClicked() {
  if (GameData::I->IsEnoughCoin(LuckySpinManager::I->GetTodayVIPCost())) return OnRotateButtonClicked();
  if (BaseMenu::Exists(SHOP)) PopupDetour::Go(this, [] { BaseMenu::Show(SHOP); });
  else MessageMenu::Show(eMessageText::ComingSoon);
}

void LuckySpinPopup::OnButtonRotateAdsClicked() {
  Action<bool> onAnswer = Do(this, [this, today = GameData::I->DayPlayed()](bool isWatched) {
    if (isWatched && IsStill()) Rotate(LuckySpinManager::I->SpinForVideo(today));
  });
  GameAds::ShowReward(onAnswer, identifier, "spin_ads");
}

void LuckySpinPopup::Rotate(std::optional<LuckySpinPrize> won) {
  prize = std::move(won);
  if (!prize) return UpdateUI();
  ShowFields(prize->isVIP);  // If midnight has just passed, the popup still showed the other prizes.
  StartRoutine(CRRotate());
}

// Turns the wheel on to this angle. Kill the tween to stop it earlier.
Tween LuckySpinPopup::TurnOn(float to, float seconds, const Curve& course) {
  auto follow = [this](float angle) { TurnTo(angle, angle - currentSpinAngle); };
  return Tweens::Value(this, currentSpinAngle, to, seconds, follow).SetEase(course);
}

// The player has tapped while the wheel turns: its last whole turns are left out. Right after the start a tap doesn't count,
// since it may be a second tap on the button.
void LuckySpinPopup::OnHurry() {
  constexpr float START = 0.12f;  // A part of the spin.
  if (!turn.Running() || isHurried || turn.Progress() < START) return;
  isHurried = true;
  SoundController::I->StopSoundOne(eSoundInfoType::reward_spin2);
  turn.Kill();
}

Routine LuckySpinPopup::CRRotate() {
  isRotating = true;
  isHurried = false;
  UpdateUI();
  SoundController::I->PlaySound(eSoundInfoType::reward_spin2);
  SoundController::I->HushMusic();
  const int slots = int(LuckySpinManager::I->GetListConfigByVIPStatus(prize->isVIP).size());
  const float from = currentSpinAngle;
  const float to = 360.0f / float(slots) * float(prize->slot) + from - std::fmod(from, 360.0f) + 360.0f * float(rotateAround);
  turn = TurnOn(to, duration, curve);
  co_await turn;
  if (isHurried) {
    isHurried = false;
    constexpr float LAST_TURN = 0.4f;  // Seconds.
    turn = TurnOn(currentSpinAngle + std::fmod(to - currentSpinAngle, 360.0f), LAST_TURN, curve);
    co_await turn;
  }
  hamster->SetSprite(tiredLook);
  co_await Seconds(0.5f);
  isRotating = false;  // Only now the player can claim the prize: ShowPrize below still needs it.
  SoundController::I->RaiseMusic();
  ShowPrize();
}

void LuckySpinPopup::Update() {
  if (MainMenu::I) coinBar->Cover(*MainMenu::I->topPanel->CoinBarMain);
  if (isRotating || prize || LuckySpinManager::I->IsTodaySpinAll()) return;
  TurnTo(currentSpinAngle - autoRotateSpeed * Clock::DeltaTime(), autoRotateSpeed / 60);
}

// `speed` is the angle per frame.
void LuckySpinPopup::TurnTo(float angle, float speed) {
  constexpr float SHARP_UNTIL = 3, BLURRED_AFTER = 12;  // Speeds, the second one counted from the first.
  const bool isBackwards = angle < currentSpinAngle;
  currentSpinAngle = angle;
  Spin->SetLocalAngle(angle);
  SpinBlur->SetAlpha(Clamp01((std::abs(speed) - SHARP_UNTIL) / BLURRED_AFTER));
  MoveHamster();

  const bool touchesPeg = angle < triggerAngles.x || angle > triggerAngles.y;
  if (!touchesPeg) return;
  constexpr float BETWEEN_PEGS = 45, HALF = 22.5f, POINTER = 3;  // Degrees.
  const float lastPeg = std::floor((angle - HALF + POINTER) / BETWEEN_PEGS) * BETWEEN_PEGS + HALF - POINTER;
  triggerAngles = {lastPeg, lastPeg + BETWEEN_PEGS};
  StartSwinging(speed, isBackwards);
}

// A peg pushes the pointer, which swings back once and comes to rest. `deltaSpeed` is the wheel's angle per frame.
void LuckySpinPopup::StartSwinging(float deltaSpeed, bool isRightFist) {
  constexpr float SWING_DURATION = 0.3f, SWING_RETURN_RATIO = 0.55f, SWING_RETURN_TIME_PER_ANGLE = 0.0065f;
  if (Clock::Time() < seqPlayLimitTime) return;
  swing.Kill();
  const float usualSpeed = autoRotateSpeed / 60;
  const float ratio = std::abs(deltaSpeed / usualSpeed);
  const float first = swingAngle * std::min(ratio, 1.0f) * (isRightFist ? 1 : -1);
  const float back = -first * SWING_RETURN_RATIO;
  const float time = std::max(ratio > 0 ? SWING_DURATION / ratio : SWING_DURATION, 0.1f);
  Object* pointer = spinWood;
  swing = Tweens::Sequence()
              .Append(Tweens::Rotate(pointer, first, time).SetEase(eEase::InOutQuad))
              .Append(Tweens::Rotate(pointer, back, std::abs(first - back) * SWING_RETURN_TIME_PER_ANGLE).SetEase(eEase::InOutQuad))
              .Append(Tweens::Rotate(pointer, 0, std::abs(back) * SWING_RETURN_TIME_PER_ANGLE).SetEase(eEase::InOutQuad));
  seqPlayLimitTime = Clock::Time() + time * 1.08f;
}

// The hamster has two pictures, which take turns. It runs faster while the player turns the wheel.
void LuckySpinPopup::MoveHamster() {
  const double secondsPerStep = isRotating ? 0.07 : 0.18;
  if (Clock::Time() - lastStep < secondsPerStep) return;
  lastStep = Clock::Time();
  hamster->SetSprite(hamster->sprite == runLook1 ? runLook2 : runLook1);
}

// ---- The prize

void LuckySpinPopup::ShowPrize() {
  UpdateUI();
  chestItem->SetActive(prize->isChest);
  itemReward->SetActive(!prize->isChest);
  GlobalRewards::UpdateRewardItemChest(prize->given.infos, items, itemReward, {});
  for (size_t i = 0; i < items.size(); i++) items[i]->SetUI(prize->given.infos[i]);
  CoreGameSoundExt::PlaySound("LevelClearReward");
  const bool canTriple = GameData::I->Data.CanClaimX3LuckySpin && CoinsIn(prize->given.infos) > 0 && GameAds::CanShowReward();
  ButtonClaimX3->SetActive(canTriple);
  for (Button* button : {ButtonClaim.Get(), ButtonClaimX3.Get()}) {
    button->SetInteractable(true);
    button->object->SetLocalScale(0);
    Tweens::Scale(button->object, 1, 0.3f).SetDelay(0.2f).SetEase(eEase::OutQuad);
  }
}

void LuckySpinPopup::OnButtonClaimX3Clicked() {
  Action<bool> onAnswer = Do(this, [this, today = GameData::I->DayPlayed()](bool isWatched) {
    const bool isStillShown = !isRotating && prize;
    if (!isWatched || !isStillShown || !LuckySpinManager::I->Triple(*prize, today)) return;
    float longest = 0;
    for (size_t i = 0; i < items.size(); i++) longest = std::max(longest, items[i]->PlayAnimX2(prize->given.infos[i].Amount));
    StartRoutine(CRTriple(longest));
  });
  GameAds::ShowReward(onAnswer, "casino", "x3");
}

Routine LuckySpinPopup::CRTriple(float wait) {
  for (const auto& button : {ButtonClaim, ButtonClaimX3}) button->SetInteractable(false);
  co_await Seconds(wait);
  Claim();
}

void LuckySpinPopup::Claim() {
  if (isRotating || !prize) return;
  const LuckySpinPrize taken = *prize;
  prize.reset();
  if (taken.isChest) {
    BaseChestRewardPopup::ShowGiven(taken.given, {.chestType = eChestType::Chest08});
  } else {
    // The rewards begin their flight as large as the player has seen them here.
    for (const Ref<RewardItemBase>& item : items) item->object->SetLocalScale(itemReward->LocalScale());
    GlobalRewards::ShowGiven(items, taken.given.coins);
    itemReward->SetActive(false);
  }
  hamster->SetSprite(runLook1);
  UpdateUI();
}

void LuckySpinPopup::HandleSafeChoice() {
  if (isRotating) return OnHurry();
  if (prize) Claim();
  else BaseMenu::Hide(identifier);
}

// At midnight the player gets a free spin, also while the popup is open.
void LuckySpinPopup::OnEnable() { Listen(GameData::OnDayPlayedChanged, &LuckySpinPopup::UpdateUI); }
void LuckySpinPopup::OnDisable() {
  if (isRotating) SoundController::I->RaiseMusic();
  isRotating = false;
  prize.reset();
}

// ---- At home

// The home opens the wheel once a day. After that its button is enough.
Routine LuckySpinPopup::CRShowAtHome() {
  constexpr const char* GREETED = "WheelGreeted";  // The preference that holds the day of the last greeting.
  const LuckySpinManager& wheel = *LuckySpinManager::I;
  const int today = int(DateTime::Now().DayNumber());
  if (!wheel.IsShowInMain() || !wheel.IsFreeSpinDue() || Preferences::GetInt(GREETED) == today) co_return;
  co_await Home::CRWaitToShowCounted(identifier);
  Preferences::SetInt(GREETED, today);  // Only now: the player may have ended the game while this step waited for its turn.
}

bool CasinoButtonMain::CanShow() const {
  return ButtonMainBase::CanShow() && LuckySpinManager::I->CheckUnlockCondition() && !LuckySpinManager::I->IsTodaySpinAll();
}

void CasinoButtonMain::OnButtonClicked() {
  ButtonMainBase::OnButtonClicked();
  if (LuckySpinManager::I->CheckUnlockCondition()) BaseMenu::Show(LuckySpinPopup::identifier);
  else BaseMenu::Show("Popup/CasinoUnlockPopup", {nullptr, RemoteGates::Now().Unlock_Level_LuckySpin - 1});
}

void CasinoButtonMain::UpdateUI() {
  ButtonMainBase::UpdateUI();
  const auto showReady = Do(this, [this] { timeBoard->SetText("LuckySpinReady_Name", true); });
  if (LuckySpinManager::I->IsFreeSpinDue()) showReady.call();
  else timeBoard->SetTimeOnlineNotDelayCallBack(FreeAgain::DAY.NextTime(), showReady);
}

void CasinoButtonMain::OnUseCasino() { Home::UpdateButton(type); }
void CasinoButtonMain::OnEnable() {
  ButtonMainBase::OnEnable();
  Listen(GameData::OnUseCasino, &CasinoButtonMain::OnUseCasino);
}
