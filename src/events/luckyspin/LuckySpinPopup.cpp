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

// The wheel brakes all the way, as its sound does.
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
  return config.amount <= 50 ? 0 : config.amount <= 100 ? 2 : config.amount <= 200 ? 3 : 4;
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

void LuckySpinPopup::Place(Object* part, bool shown) {
  constexpr float SECONDS = 0.2f;
  Tweens::Kill(part);
  if (!isSeen) {
    part->SetLocalScale(1);
    return part->SetActive(shown);
  }
  if (!part->ActiveSelf()) part->SetLocalScale(0);
  if (shown) {
    part->SetActive(true);
    Tweens::Scale(part, 1, SECONDS).SetEase(eEase::OutBack);
  } else if (part->ActiveSelf()) {
    Tweens::Scale(part, 0, SECONDS).SetEase(eEase::InQuad).OnComplete(Do(part, [part] { part->SetActive(false); }));
  }
}

void LuckySpinPopup::UpdateUI() {
  const LuckySpinManager& wheel = *LuckySpinManager::I;
  int spins = wheel.SpinsToday();
  bool isFree = !isRotating && !prize, isLeft = !wheel.IsTodaySpinAll();
  Place(ButtonRotate->object, isFree && isLeft && spins == 0);
  Place(ButtonRotateVIP->object, isFree && isLeft && spins > 0);
  Place(WatchAdsGroup, isFree && !isLeft);
  ButtonRotateAds->SetActive(wheel.CanSpinForVideo());
  TxtVipSpinCost->SetText(Text::Format("{0:N0}", wheel.GetTodayVIPCost()));
  TxtSpinLimit->SetActive(spins > 0);
  TxtSpinLimit->SetTerm("LuckySpinLimit_Name", {{"Count", std::to_string(Clamp(spins - 1, 0, LuckySpinManager::PAID_SPINS))}});
  Place(ButtonClose->object, isFree);
  ShowRewardGroup(!isRotating && prize);
  SpinBlur->SetActive(isRotating);
  tapAnywhere->SetActive(isRotating);
  if (isFree) ShowFields(wheel.IsSpinVIP());  // the wheel that has been turned stays
}

void LuckySpinPopup::ShowRewardGroup(bool shown) {
  constexpr float SECONDS = 0.25f;
  Tweens::Kill(RewardGroup.Get());
  RewardGroup->interactable = RewardGroup->blocksTouches = shown;
  if (shown && !RewardGroup->object->ActiveSelf()) RewardGroup->alpha = 0;
  if (shown) RewardGroup->SetActive(true);
  Tween fade = Tweens::Fade(RewardGroup, shown, isSeen ? SECONDS : 0);
  if (!shown) fade.OnComplete(Do(RewardGroup.Get(), [this] { RewardGroup->SetActive(false); }));
}

// Richer prizes take their places one by one.
void LuckySpinPopup::ShowFields(bool isVIP) {
  constexpr float SECONDS = 0.25f, STEP = 0.04f;
  const LuckySpinManager::Slots& slots = LuckySpinManager::I->GetListConfigByVIPStatus(isVIP);
  bool changes = std::exchange(isVipShown, isVIP) != isVIP && isSeen;
  for (size_t i = 0; i < ListItem.size(); i++) {
    ListItem[i]->SetActive(i < slots.size());
    if (i >= slots.size()) continue;
    ListItem[i]->object->SetLocalAngle(-360.0f / float(slots.size()) * float(i));
    ListItem[i]->SetData(slots[i]);
    if (!changes) continue;
    ListItem[i]->object->SetLocalScale(0);
    Tweens::Scale(ListItem[i]->object, 1, SECONDS).SetEase(eEase::OutBack).SetDelay(STEP * float(i));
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
  Action<bool> spin = Do(this, [this, today = GameData::I->DayPlayed()](bool watched) {
    if (watched && IsStill()) Rotate(LuckySpinManager::I->SpinForVideo(today));
  });
  GameAds::ShowReward(spin, identifier, "spin_ads");
}

void LuckySpinPopup::Rotate(std::optional<LuckySpinPrize> won) {
  prize = std::move(won);
  if (!prize) return UpdateUI();
  ShowFields(prize->isVIP);  // midnight may have brought the other ones
  StartRoutine(CRRotate());
}

Tween LuckySpinPopup::TurnOn(float to, float seconds, const Curve& course) {
  auto follow = [this](float angle) { TurnTo(angle, angle - currentSpinAngle); };
  return Tweens::Value(this, currentSpinAngle, to, seconds, follow).SetEase(course);
}

// Whoever has seen it often enough doesn't wait for its last turns. The second tap on the button is none.
void LuckySpinPopup::OnHurry() {
  constexpr float SWING = 0.12f;
  if (!turn.Running() || isHurried || turn.Progress() < SWING) return;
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
  int slots = int(LuckySpinManager::I->GetListConfigByVIPStatus(prize->isVIP).size());
  float from = currentSpinAngle;
  float to = 360.0f / float(slots) * float(prize->slot) + from - std::fmod(from, 360.0f) + 360.0f * float(rotateAround);
  turn = TurnOn(to, duration, curve);
  co_await turn;
  if (std::exchange(isHurried, false)) {
    turn = TurnOn(currentSpinAngle + std::fmod(to - currentSpinAngle, 360.0f), 0.4f, curve);
    co_await turn;
  }
  hamster->SetSprite(tiredLook);
  co_await Seconds(0.5f);
  isRotating = false;  // not before: what is claimed can't be shown any more
  SoundController::I->RaiseMusic();
  ShowPrize();
}

void LuckySpinPopup::Update() {
  if (MainMenu::I) coinBar->Cover(*MainMenu::I->topPanel->CoinBarMain);
  if (isRotating || prize || LuckySpinManager::I->IsTodaySpinAll()) return;
  TurnTo(currentSpinAngle - autoRotateSpeed * Clock::DeltaTime(), autoRotateSpeed / 60);
}

void LuckySpinPopup::TurnTo(float angle, float speed) {
  bool backwards = angle < currentSpinAngle;
  currentSpinAngle = angle;
  Spin->SetLocalAngle(angle);
  SpinBlur->SetAlpha(Clamp01((std::abs(speed) - 3) / 12));
  Run();
  if (angle >= triggerAngles.x && angle <= triggerAngles.y) return;
  float peg = std::floor((angle - 22.5f + 3) / 45) * 45 + 22.5f - 3;
  triggerAngles = {peg, peg + 45};
  StartSwinging(speed, backwards);
}

// The pegs strike the pointer. It swings back once, and comes to rest.
void LuckySpinPopup::StartSwinging(float deltaSpeed, bool isRightFist) {
  constexpr float SWING_DURATION = 0.3f, SWING_RETURN_RATIO = 0.55f, SWING_RETURN_TIME_PER_ANGLE = 0.0065f;
  if (Clock::Time() < seqPlayLimitTime) return;
  swing.Kill();
  float ratio = std::abs(deltaSpeed / (autoRotateSpeed / 60));
  float first = swingAngle * std::min(ratio, 1.0f) * (isRightFist ? 1 : -1), back = -first * SWING_RETURN_RATIO;
  float time = std::max(ratio > 0 ? SWING_DURATION / ratio : SWING_DURATION, 0.1f);
  Object* pointer = spinWood;
  swing = Tweens::Sequence()
              .Append(Tweens::Rotate(pointer, first, time).SetEase(eEase::InOutQuad))
              .Append(Tweens::Rotate(pointer, back, std::abs(first - back) * SWING_RETURN_TIME_PER_ANGLE).SetEase(eEase::InOutQuad))
              .Append(Tweens::Rotate(pointer, 0, std::abs(back) * SWING_RETURN_TIME_PER_ANGLE).SetEase(eEase::InOutQuad));
  seqPlayLimitTime = Clock::Time() + time * 1.08f;
}

// The hamster's next step; faster while somebody turns the wheel.
void LuckySpinPopup::Run() {
  if (Clock::Time() - lastStep < (isRotating ? 0.07 : 0.18)) return;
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
  bool canTriple = GameData::I->Data.CanClaimX3LuckySpin && CoinsIn(prize->given.infos) > 0 && GameAds::CanShowReward();
  ButtonClaimX3->SetActive(canTriple);
  for (Button* button : {ButtonClaim.Get(), ButtonClaimX3.Get()}) {
    button->SetInteractable(true);
    button->object->SetLocalScale(0);
    Tweens::Scale(button->object, 1, 0.3f).SetDelay(0.2f).SetEase(eEase::OutQuad);
  }
}

void LuckySpinPopup::OnButtonClaimX3Clicked() {
  Action<bool> triple = Do(this, [this, today = GameData::I->DayPlayed()](bool watched) {
    if (!watched || isRotating || !prize || !LuckySpinManager::I->Triple(*prize, today)) return;
    float wait = 0;
    for (size_t i = 0; i < items.size(); i++) wait = std::max(wait, items[i]->PlayAnimX2(prize->given.infos[i].Amount));
    StartRoutine(CRTriple(wait));
  });
  GameAds::ShowReward(triple, "casino", "x3");
}

Routine LuckySpinPopup::CRTriple(float wait) {
  for (const auto& button : {ButtonClaim, ButtonClaimX3}) button->SetInteractable(false);
  co_await Seconds(wait);
  Claim();
}

void LuckySpinPopup::Claim() {
  if (isRotating || !prize) return;
  LuckySpinPrize won = *std::exchange(prize, {});
  if (won.isChest) {
    BaseChestRewardPopup::ShowGiven(won.given, {.chestType = eChestType::Chest08});
  } else {
    for (const Ref<RewardItemBase>& item : items) item->object->SetLocalScale(itemReward->LocalScale());  // as large as it is seen
    GlobalRewards::ShowGiven(items, won.given.coins);
    itemReward->SetActive(false);  // it has set off
  }
  hamster->SetSprite(runLook1);
  UpdateUI();
}

void LuckySpinPopup::HandleSafeChoice() {
  if (isRotating) return OnHurry();
  if (prize) Claim();
  else BaseMenu::Hide(identifier);
}

// A new day, which may begin while it is open, has its free spin.
void LuckySpinPopup::OnEnable() { Listen(GameData::OnDayPlayedChanged, &LuckySpinPopup::UpdateUI); }
void LuckySpinPopup::OnDisable() {
  if (std::exchange(isRotating, false)) SoundController::I->RaiseMusic();
  prize.reset();
}

// ---- At home

// Once a day; whoever passes it by has its button.
Routine LuckySpinPopup::CRShowAtHome() {
  constexpr const char* GREETED = "WheelGreeted";
  const LuckySpinManager& wheel = *LuckySpinManager::I;
  int today = int(DateTime::Now().DayNumber());
  if (!wheel.IsShowInMain() || !wheel.IsFreeSpinDue() || Preferences::GetInt(GREETED) == today) co_return;
  co_await Home::CRWaitToShowCounted(identifier);
  Preferences::SetInt(GREETED, today);  // not before: the player may end the game at the day's bonus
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
  auto ready = Do(this, [this] { timeBoard->SetText("LuckySpinReady_Name", true); });
  if (LuckySpinManager::I->IsFreeSpinDue()) ready.call();
  else timeBoard->SetTimeOnlineNotDelayCallBack(FreeAgain::DAY.NextTime(), ready);
}

void CasinoButtonMain::OnUseCasino() { Home::UpdateButton(type); }
void CasinoButtonMain::OnEnable() {
  ButtonMainBase::OnEnable();
  Listen(GameData::OnUseCasino, &CasinoButtonMain::OnUseCasino);
}
