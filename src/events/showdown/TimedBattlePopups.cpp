// TimedBattlePopups.cpp: the timed battle's popup, its chest, and its plates in levels.
#include "events/showdown/TimedBattlePopups.h"

#include "config/BoosterConfig.h"
#include "config/GameConfig.h"
#include "config/GlobalTexts.h"
#include "engine/animation/Tween.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/data/Terms.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "events/showdown/EventInstantShowdownManager.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/balls/CoreGameSound.h"
#include "menus/main/Home.h"
#include "menus/popups/BaseChestRewardPopup.h"
#include "menus/widgets/ChestItem.h"
#include "menus/widgets/GlobalRewards.h"
#include "menus/widgets/RewardItemBase.h"
#include "menus/widgets/TimeBoardItem.h"
#include "online/accounts/AvatarItem.h"
#include "player/GameDataProfile.h"

FIELDS_OF(DuelTugBar, fillPlayer, fillOpponent, milestone, textQuestCountPlayer, textQuestCountOpponent, maxValue, middle, duration,
          ease)
FIELDS_OF(EventInstantShowdownPopup, timeBoardItem, textInfo, avatarItemPlayer, avatarItemOpponent, textAvatarPlayer,
          textAvatarOpponent, tugBar, listImgBooster, groupChest, groupLost, textRules, unknown, btnStart, btnPlay, btnOK)
FIELDS_OF(EventInstantShowdownRewardPopup, chest)
FIELDS_OF(EventInstantShowdownIngame, plate, textScore, textTime)
FIELDS_OF(EventInstantShowdownAlertUI, textInfo, textAmount, imgIcon, avatarItemPlayer, avatarItemOpponent, tugBar)
METHODS_OF(EventInstantShowdownPopup, OnStartButtonClick, OnPlayButtonClick, OnOKButtonClick)
METHODS_OF(EventInstantShowdownRewardPopup, OnRewardButtonClick)

using eBattle = EventInstantShowdownManager::eBattleStatus;
static EventInstantShowdownManager& Battle() { return *EventInstantShowdownManager::I; }

static void ShowTargetBooster(Image* image) {
  if (const BoosterConfigItem* booster = Battle().TargetBooster()) image->SetSprite(booster->UiIcon);
}
// The text may name the booster as {Booster}.
static void ShowBattleText(Label* text, const char* term) {
  const std::string booster = NameOf(Battle().saveData.targetBoosterType);
  text->SetTerm(term, {{"Booster", Terms::Get("TimedBattle" + booster + "_Name")}});
}

// ---- The bar

float DuelTugBar::PlaceFor(int player, int opponent) const {
  if (player == opponent) return middle;
  const float playersPart = Clamp01(float(player) / float(player + opponent));
  return playersPart * 2 * maxValue - maxValue;
}

void DuelTugBar::SetMarker(float place) {
  marker = place;
  const float part = Clamp01((place + maxValue) / (2 * maxValue));
  milestone->SetAnchoredPosition({place, milestone->AnchoredPosition().y});
  fillPlayer->fillAmount = part;
  fillOpponent->fillAmount = 1 - part;
}

void DuelTugBar::Show(int player, int opponent, eMove move) {
  auto count = [&](const Ref<Label>& text, int from, int to) {
    Tweens::Kill(text.Get());
    if (move == eMove::AtOnce) return text->SetText(std::to_string(to));
    Tweens::Value(text.Get(), from, to, duration, [text = text.Get()](int shown) { text->SetText(std::to_string(shown)); });
  };
  count(textQuestCountPlayer, lastPlayer, player);
  count(textQuestCountOpponent, lastOpponent, opponent);
  lastPlayer = player;
  lastOpponent = opponent;
  Tweens::Kill(this);
  if (move == eMove::AtOnce) return SetMarker(PlaceFor(player, opponent));
  Tweens::Value(this, marker, PlaceFor(player, opponent), duration, [this](float place) { SetMarker(place); }).SetEase(ease);
}

// ---- The battle

void EventInstantShowdownPopup::OnEnable() {
  Listen(EventInstantShowdownManager::OnBattleChanged, &EventInstantShowdownPopup::UpdateUI);
}

bool EventInstantShowdownPopup::HasNews() {
  Battle().UpdateBattle();
  return Battle().battleStatus() == eBattle::EndBattle || Battle().hasBattleNews;
}

void EventInstantShowdownPopup::Init(const MenuParams& initParams) {
  callback = initParams.Get<Action<>>(0);
  isSearching = hasPlayedResult = false;
  Battle().UpdateBattle();
  textAvatarPlayer->SetText(GameDataProfile::I->UserName());
  avatarItemPlayer->UpdateUI(GameDataProfile::I->Avatar());
  for (const Ref<Image>& image : listImgBooster) ShowTargetBooster(image);
  const std::vector<PrimitiveRewardInfo> prize = Battle().BattleRewards();
  GlobalRewards::UpdateRewardItemChest(prize, rewards, groupChest, {});
  for (size_t i = 0; i < rewards.size(); i++) rewards[i]->SetUI(prize[i]);
  UpdateUI();
  // The lobby showed its button before the battle became unavailable, and the player has tapped it just now.
  if (Battle().battleStatus() == eBattle::None && !Battle().CanStartBattle()) HandleSafeChoice();
}

void EventInstantShowdownPopup::UpdateUI() {
  const eBattle status = Battle().battleStatus();
  const BotPlayerData& opponent = Battle().userBot();
  const bool hasBegun = status != eBattle::None, isOver = status == eBattle::EndBattle;
  const bool isWon = isOver && Battle().isPlayerWin();
  btnStart->SetActive(!hasBegun);
  btnPlay->SetActive(status == eBattle::InBattle);
  btnOK->SetActive(isOver);
  btnOK->GetInChildren<Label>(true)->SetTerm(Battle().isPlayerWin() ? "Open_Name" : "Continue_Name");
  groupChest->SetActive(!isOver || isWon);
  groupLost->SetActive(isOver && !isWon);
  ShowBattleText(textInfo, isOver ? "UI_intant_showdown_result_desc" : "TimedBattleText_Name");
  ShowRules();
  unknown->SetActive(!hasBegun && !isSearching);
  textAvatarOpponent->SetText(hasBegun ? opponent.Name : "?");
  if (hasBegun) avatarItemOpponent->UpdateUI(ProfileConfig::I->GetAvatar(opponent.AvatarId));
  if (hasBegun) tugBar->Show(Battle().battleScore(), opponent.Score, DuelTugBar::eMove::Slowly);
  else tugBar->Show(Battle().battleScore(), 0, DuelTugBar::eMove::AtOnce);
  Battle().hasBattleNews = false;
  if (isOver && !hasPlayedResult) {
    hasPlayedResult = true;
    CoreGameSoundExt::PlaySound(isWon ? "YouWin" : "Lose2");
  }
  if (isOver) timeBoardItem->SetTimeOfStopwatch(Battle().saveData.durationResult, Do(this, [this] { OnOKButtonClick(); }));
  else if (hasBegun) timeBoardItem->SetTimeOfStopwatch(Battle().BattleEnd());
  else timeBoardItem->SetStart();
}

void EventInstantShowdownPopup::ShowRules() {
  if (Battle().battleStatus() != eBattle::EndBattle) {
    const int64_t minutes = Battle().saveData.configDurationBattle / 60;
    textRules->SetTerm("TimedBattleRules_Name", {{"Minutes", std::to_string(minutes)}});
  } else if (Battle().isPlayerWin()) {
    textRules->SetTerm("TimedBattleWon_Name");
  } else {
    textRules->SetTerm(Battle().CanBattleTomorrow() ? "TimedBattleTomorrow_Name" : "TimedBattleLost_Name",
                       {{"Name", Battle().userBot().Name}});
  }
}

Routine EventInstantShowdownPopup::CRSearch() {
  constexpr float SECONDS_PER_FACE = 0.1f, SEARCH_SECONDS = 1.5f;
  SoundController::I->PlaySound(eSoundInfoType::reward_spin);
  for (float passed = 0; passed < SEARCH_SECONDS; passed += SECONDS_PER_FACE) {
    avatarItemOpponent->UpdateUI(Random::Game().Pick(ProfileConfig::I->Avatars()));
    co_await RealSeconds(SECONDS_PER_FACE);
  }
  SoundController::I->StopSoundOne(eSoundInfoType::reward_spin);
  SoundController::I->PlaySound(eSoundInfoType::common_button);
  isSearching = false;
  const bool isStillPossible = Battle().CanStartBattle();  // The event may have ended during the search.
  if (isStillPossible) Battle().StartBattle();
  else HandleSafeChoice();
}

void EventInstantShowdownPopup::OnStartButtonClick() {
  if (IsClosing() || isSearching) return;
  isSearching = true;
  unknown->SetActive(false);
  StartRoutine(CRSearch());
}

void EventInstantShowdownPopup::OnPlayButtonClick() {
  if (IsClosing()) return;
  BaseMenu::Hide(identifier, {.onComplete = [] { Home::PlayNextLevel(); }});
}

void EventInstantShowdownPopup::OnOKButtonClick() {
  if (IsClosing()) return;
  BaseMenu::Hide(identifier, {.onComplete = [] {
    if (Battle().isPlayerWin()) BaseMenu::Show(EventInstantShowdownRewardPopup::identifier);
    else Battle().ClaimBattle();
  }});
}

void EventInstantShowdownPopup::HandleSafeChoice() {
  if (Battle().battleStatus() == eBattle::EndBattle) OnOKButtonClick();
  else if (!isSearching) BaseMenu::Hide(identifier, {.onComplete = callback});
}

// ---- Its chest

void EventInstantShowdownRewardPopup::Init(const MenuParams&) {
  chest->SetUI(eChestType::Chest13);
  chest->PlayAnimIn(0, Do(this, [this] { chest->PlayAnimIdle(); }));
}

void EventInstantShowdownRewardPopup::OnRewardButtonClick() {
  if (IsClosing()) return;
  GivenRewards prize = Battle().ClaimBattle();
  if (!prize.IsEmpty()) BaseChestRewardPopup::ShowGiven(prize, {.chestType = chest->Type()});
  BaseMenu::Hide(identifier);
}

// ---- In a level

void EventInstantShowdownIngame::OnEnable() { StartRoutine(CRShow()); }

// Boosters of this level are shown at once, though they count only when it is won.
Routine EventInstantShowdownIngame::CRShow() {
  constexpr double SECONDS_BETWEEN_LOOKS = 0.5;
  while (true) {
    const bool isShown = EventInstantShowdownManager::I && (Battle().CountsBoosters() || Battle().cacheScore > 0);
    plate->SetActive(isShown);
    if (isShown) {
      const int64_t remainingSeconds = std::max<int64_t>(0, Battle().BattleEnd() - Battle().saveData.Now());
      textScore->SetText(Text::Format("{0} : {1}", Battle().battleScore() + Battle().cacheScore, Battle().userBot().Score));
      textTime->SetText(GlobalTexts::GetTextFromTimeSpan(remainingSeconds));
    }
    co_await RealSeconds(SECONDS_BETWEEN_LOOKS);
  }
}

void EventInstantShowdownAlertUI::OnEnable() {
  ShowBattleText(textInfo, "TimedBattleLoss_Name");
  textAmount->SetText(std::to_string(Battle().cacheScore));
  ShowTargetBooster(imgIcon);
  avatarItemPlayer->UpdateUI(GameDataProfile::I->Avatar());
  avatarItemOpponent->UpdateUI(ProfileConfig::I->GetAvatar(Battle().userBot().AvatarId));
  tugBar->Show(Battle().battleScore(), Battle().userBot().Score, DuelTugBar::eMove::Slowly);
}
