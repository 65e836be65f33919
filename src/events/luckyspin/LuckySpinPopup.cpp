// LuckySpinPopup.cpp: turns the wheel of fortune, and shows the prize.
#include "events/luckyspin/LuckySpinPopup.h"

#include "config/rewards/CoinsOnTheWay.h"
#include "engine/core/DateTime.h"
#include "engine/core/Text.h"
#include "engine/files/Preferences.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "events/luckyspin/SpinWheel.h"
#include "framework/core/PlayerPreference.h"
#include "framework/menus/BaseMenu.h"
#include "framework/sound/SoundController.h"
#include "level/effects/CoreGameSound.h"
#include "menus/home/Home.h"
#include "menus/main/MainMenu.h"
#include "menus/main/TopPanelMain.h"
#include "menus/rewards/BaseChestRewardPopup.h"
#include "menus/rewards/GlobalRewards.h"
#include "menus/rewards/RewardItemBase.h"
#include "menus/widgets/CoinBar.h"
#include "menus/widgets/CoinShop.h"
#include "player/GameData.h"
#include "sales/GameAds.h"

// Leads through three steps, Waiting, Turning and Prize, which decide what can be seen and tapped.
// A button asks LuckySpinManager for a prize, which the player owns from then on; Rotate keeps it
// and starts CRRotate, which turns the wheel to its field and calls ShowPrize. Claim only lets the
// rewards fly, and goes back to Waiting. UpdateUI derives the whole view from `step` and the day's
// count, so it has to run after a change of either. `prize` must hold a value during Turning and
// Prize.
FIELDS_OF(LuckySpinPopup, wheel, ButtonRotate, ButtonRotateVIP, ButtonRotateAds, ButtonClose, ButtonClaim, ButtonClaimX3,
          tapAnywhere, TxtVipSpinCost, TxtSpinLimit, coinBar, RewardGroup, WatchAdsGroup, itemReward, chestItem)
METHODS_OF(LuckySpinPopup, OnRotateButtonClicked, OnCoinRotateButtonClicked, OnButtonRotateAdsClicked, OnButtonClaimX3Clicked,
           OnHurry, Claim)

// ---- Opening

void LuckySpinPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  GameData::I->CheckDay();
  LuckySpinManager::I->SetHasShownNotify(true);
  wheel->WakeHamster();
  // While this is false, UpdateUI puts all parts in place at once; animations are for changes that
  // the player can watch.
  isSeen = false;
  isVipShown.reset();
  UpdateUI();
  isSeen = true;
}

void LuckySpinPopup::SetPartShown(Object* part, bool isShown) {
  constexpr float SECONDS = 0.2f;
  // A part that was just being hidden would otherwise be switched off by the end of that tween,
  // though it is to be shown again.
  Tweens::Kill(part);
  if (!isSeen) {
    part->SetLocalScale(1);
    return part->SetActive(isShown);
  }
  // A hidden part grows from nothing, while one that is still shrinking turns round at its present
  // size.
  if (!part->ActiveSelf()) part->SetLocalScale(0);
  if (isShown) {
    part->SetActive(true);
    Tweens::Scale(part, 1, SECONDS).SetEase(eEase::OutBack);
  } else if (part->ActiveSelf()) {
    Tweens::Scale(part, 0, SECONDS).SetEase(eEase::InQuad).OnComplete(Do(part, [part] { part->SetActive(false); }));
  }
}

// What the next spin costs.
enum class eSpinPrice : int { Nothing, Coins, Video };
// 0 spins today mean a free one, 1 to 5 mean coins, and from 6 on it is the video. At 7 this still
// says Video, and UpdateUI hides the button for it.
static eSpinPrice PriceOfNext(const LuckySpinManager& spin) {
  if (!spin.IsSpinVIP()) return eSpinPrice::Nothing;
  return spin.IsTodaySpinAll() ? eSpinPrice::Video : eSpinPrice::Coins;
}

void LuckySpinPopup::UpdateUI() {
  const LuckySpinManager& spin = *LuckySpinManager::I;
  const bool isWaiting = step == eStep::Waiting;
  const eSpinPrice price = PriceOfNext(spin);
  SetPartShown(ButtonRotate->object, isWaiting && price == eSpinPrice::Nothing);
  SetPartShown(ButtonRotateVIP->object, isWaiting && price == eSpinPrice::Coins);
  SetPartShown(WatchAdsGroup, isWaiting && price == eSpinPrice::Video);
  ButtonRotateAds->SetActive(spin.CanSpinForVideo());  // There is one such spin a day.
  TxtVipSpinCost->SetText(Text::Format("{0:N0}", spin.GetTodayVIPCost()));
  // The free spin isn't counted: 3 spins show as 2. After the video spin the count is 7, and the
  // clamp keeps the text at 5.
  const int paidSpins = Clamp(spin.SpinsToday() - 1, 0, LuckySpinManager::PAID_SPINS);
  TxtSpinLimit->SetActive(spin.IsSpinVIP());
  TxtSpinLimit->SetTerm("LuckySpinLimit_Name", {{"Count", std::to_string(paidSpins)}});
  SetPartShown(ButtonClose->object, isWaiting);
  ShowRewardGroup(step == eStep::Prize);
  tapAnywhere->SetActive(step == eStep::Turning);
  if (isWaiting) ShowFields(spin.IsSpinVIP());  // Until then the wheel keeps the prizes with which it was turned.
}

void LuckySpinPopup::ShowRewardGroup(bool shown) {
  constexpr float SECONDS = 0.25f;
  Tweens::Kill(RewardGroup.Get());
  // Touches change at once, not at the end of the fade, so a group that is fading out can't be
  // tapped again.
  RewardGroup->interactable = RewardGroup->blocksTouches = shown;
  if (shown && !RewardGroup->object->ActiveSelf()) RewardGroup->alpha = 0;
  if (shown) RewardGroup->SetActive(true);
  Tween fade = Tweens::Fade(RewardGroup, shown ? 1 : 0, isSeen ? SECONDS : 0);
  if (!shown) fade.OnComplete(Do(RewardGroup.Get(), [this] { RewardGroup->SetActive(false); }));
}

// When the richer prizes take the place of the others, they appear one after the other.
void LuckySpinPopup::ShowFields(bool isVIP) {
  // UpdateUI calls this often; the fields are exchanged one by one only if the other table was
  // shown before.
  const bool isExchange = isSeen && isVipShown != isVIP;
  isVipShown = isVIP;
  wheel->ShowFields(LuckySpinManager::I->GetListConfigByVIPStatus(isVIP),
                    isExchange ? SpinWheel::eChange::OneByOne : SpinWheel::eChange::AtOnce);
}

// ---- Turning

void LuckySpinPopup::OnRotateButtonClicked() {
  // Both questions come before Spin, which pays, counts and gives as soon as it is called.
  if (step == eStep::Waiting && !IsClosing()) Rotate(LuckySpinManager::I->Spin());
}

void LuckySpinPopup::OnCoinRotateButtonClicked() {
  // With enough coins both buttons do the same, as Spin itself finds out whether the turn is free
  // or paid.
  if (GameData::I->IsEnoughCoin(LuckySpinManager::I->GetTodayVIPCost())) return OnRotateButtonClicked();
  CoinShop::Open(this);
}

void LuckySpinPopup::OnButtonRotateAdsClicked() {
  // The day is noted when the video is asked for, so that SpinForVideo can tell whether midnight
  // has passed during it.
  Action<bool> onAnswer = Do(this, [this, today = GameData::I->DayPlayed()](bool isWatched) {
    if (!isWatched) return;
    // The player gets the prize even if the popup is closing, or shows another one.
    std::optional<LuckySpinPrize> won = LuckySpinManager::I->SpinForVideo(today);
    const bool canTurn = step == eStep::Waiting && !IsClosing();
    if (canTurn) Rotate(std::move(won));
  });
  GameAds::ShowReward(onAnswer, identifier, "spin_ads");
}

void LuckySpinPopup::Rotate(std::optional<LuckySpinPrize> won) {
  prize = std::move(won);
  // The spin was refused, for example for lack of coins, so the buttons are brought up to date
  // instead.
  if (!prize) return UpdateUI();
  ShowFields(prize->isVIP);  // If midnight has just passed, the popup still showed the other prizes.
  StartRoutine(CRRotate());
}

void LuckySpinPopup::OnHurry() { wheel->Hurry(); }

Routine LuckySpinPopup::CRRotate() {
  step = eStep::Turning;
  UpdateUI();
  SoundController::I->PlaySound(eSoundInfoType::reward_spin2);
  // Needs a Raise for each Hush: below, when the wheel has stopped, or in OnDisable if the popup
  // goes away during the turn.
  SoundController::I->music->Hush();
  // Asks the prize, not the manager: the free spin is counted by now, so IsSpinVIP is already true
  // while the wheel still shows the first table.
  const int fields = int(LuckySpinManager::I->GetListConfigByVIPStatus(prize->isVIP).size());
  co_await wheel->CRSpinTo(prize->slot, fields);
  step = eStep::Prize;
  SoundController::I->music->Raise();
  ShowPrize();
}

void LuckySpinPopup::Update() {
  if (MainMenu::I) coinBar->Cover(*MainMenu::I->topPanel->CoinBarMain);
  // The wheel no longer turns by itself from 6 spins on, when at most the video spin is left.
  if (step == eStep::Waiting && !LuckySpinManager::I->IsTodaySpinAll()) wheel->TurnByItself();
}

// ---- The prize

void LuckySpinPopup::ShowPrize() {
  UpdateUI();
  chestItem->SetActive(prize->isChest);
  itemReward->SetActive(!prize->isChest);
  GlobalRewards::UpdateRewardItemChest(prize->given.infos, items, itemReward, {});
  // Relies on items and infos having the same order and length, one item for each reward.
  for (size_t i = 0; i < items.size(); i++) items[i]->SetUI(prize->given.infos[i]);
  CoreGameSoundExt::PlaySound("LevelClearReward");
  // Tripling is offered only for a prize with coins in it, though Triple then multiplies all its
  // rewards.
  const bool canTriple = GameData::I->Data.CanClaimX3LuckySpin && CoinsIn(prize->given.infos) > 0 && GameAds::CanShowReward();
  ButtonClaimX3->SetActive(canTriple);
  for (Button* button : {ButtonClaim.Get(), ButtonClaimX3.Get()}) {
    // CRTriple has switched both buttons off if the last prize was tripled.
    button->SetInteractable(true);
    button->object->SetLocalScale(0);
    Tweens::Scale(button->object, 1, 0.3f).SetDelay(0.2f).SetEase(eEase::OutQuad);
  }
}

void LuckySpinPopup::OnButtonClaimX3Clicked() {
  Action<bool> onAnswer = Do(this, [this, today = GameData::I->DayPlayed()](bool isWatched) {
    // Triple comes last, because it gives the rewards. If the prize was claimed during the video,
    // `prize` is empty and nothing is tripled.
    if (!isWatched || step != eStep::Prize || !LuckySpinManager::I->Triple(*prize, today)) return;
    float longest = 0;
    for (size_t i = 0; i < items.size(); i++) longest = std::max(longest, items[i]->PlayAnimX2(prize->given.infos[i].Amount));
    StartRoutine(CRTriple(longest));
  });
  GameAds::ShowReward(onAnswer, "casino", "x3");
}

Routine LuckySpinPopup::CRTriple(float wait) {
  // Keeps a tap from claiming the prize, or asking for another video, before the amounts have
  // finished their animation.
  for (const auto& button : {ButtonClaim, ButtonClaimX3}) button->SetInteractable(false);
  co_await Seconds(wait);
  Claim();
}

void LuckySpinPopup::Claim() {
  // HandleSafeChoice can claim while CRTriple still waits; the call at its end then finds the step
  // Waiting and does nothing.
  if (step != eStep::Prize) return;
  // A copy, since WaitForNext empties `prize` while the rewards are still needed below.
  const LuckySpinPrize taken = *prize;
  WaitForNext();
  if (taken.isChest) {
    BaseChestRewardPopup::ShowGiven(taken.given, {.chestType = eChestType::Chest08});
  } else {
    // The rewards begin their flight as large as the player has seen them here.
    for (const Ref<RewardItemBase>& item : items) item->object->SetLocalScale(itemReward->LocalScale());
    GlobalRewards::ShowGiven(items, taken.given.coins);
    itemReward->SetActive(false);
  }
  wheel->WakeHamster();
  // The step is Waiting again, so this also brings in the richer fields after the free spin.
  UpdateUI();
}

void LuckySpinPopup::WaitForNext() {
  step = eStep::Waiting;
  prize.reset();
}

// During a turn the popup doesn't close: one choice hurries the wheel, the next claims the prize,
// and only a further one hides the popup.
void LuckySpinPopup::HandleSafeChoice() {
  switch (step) {
    case eStep::Waiting: return BaseMenu::Hide(identifier);
    case eStep::Turning: return wheel->Hurry();
    case eStep::Prize: return Claim();
  }
}

// At midnight the player gets a free spin, also while the popup is open.
void LuckySpinPopup::OnEnable() { Listen(GameData::OnDayPlayedChanged, &LuckySpinPopup::UpdateUI); }
void LuckySpinPopup::OnDisable() {
  if (step == eStep::Turning) SoundController::I->music->Raise();
  // The rewards were given when the wheel was turned, so dropping the prize loses nothing. Init
  // doesn't reset the step, so the next opening relies on this.
  WaitForNext();
}

// ---- At home

static const PlayerPreference GREETED("WheelGreeted");  // The day on which the wheel last opened by itself.

// The home opens the wheel once a day. After that its button is enough.
Routine LuckySpinPopup::CRShowAtHome() {
  const LuckySpinManager& wheel = *LuckySpinManager::I;
  const int today = int(DateTime::Now().DayNumber());
  // Without a free spin the home leaves the wheel closed, even on a new day; paid spins and the
  // video are left to the button.
  if (!wheel.IsShowInMain() || !wheel.IsFreeSpinDue() || Preferences::GetInt(GREETED) == today) co_return;
  co_await Home::CRWaitToShowCounted(identifier);
  // Only now: the player may have ended the game while this step waited for its turn, or enough has opened already.
  if (BaseMenu::IsShow(identifier)) Preferences::SetInt(GREETED, today);
}
