// EventLavaQuestPopups.cpp: the popups before and after a run of the lava quest.
#include "events/lavaquest/EventLavaQuestPopups.h"

#include "config/rewards/CoinsOnTheWay.h"
#include "engine/core/Text.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "events/lavaquest/EventLavaQuestManager.h"
#include "events/lavaquest/EventLavaQuestMenu.h"
#include "framework/menus/BaseMenu.h"
#include "level/effects/CoreGameSound.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/Home.h"
#include "menus/rewards/CoinFlyPopup.h"
#include "online/accounts/AvatarItem.h"
#include "startup/GameManager.h"

// Leads the player into a run and out of it again. The invitation starts a run once it has closed,
// the gathering of the hundred follows, and that in turn opens the quest's menu. At the end the
// last popup claims the share as it opens, and clears the run as it closes. All three read their
// state from the manager, and each next step hangs on the closing of the popup before it, so two
// of them don't overlap.
FIELDS_OF(EventLavaQuestInfoPopup, text, textAmount, timeBoard, btnStartQuest)
FIELDS_OF(EventLavaQuestStartPopup, textAmount, textCountPlayer, btnContinue, crowd, face, playerAvatar)
FIELDS_OF(EventLavaQuestRewardPopup, posCoin, textAmountShare, textSharing, playerAvatar, listBotAvatar)
METHODS_OF(EventLavaQuestInfoPopup, OnStartQuest)
eDynamicEventType EventLavaQuestInfoPopup::eventType() const { return EventLavaQuestManager::TYPE; }

// ---- The invitation

void EventLavaQuestInfoPopup::OnEnable() {
  EventPopup::OnEnable();
  // A wait or the event can end while the popup is open; text, clock and button then have to
  // change together.
  Listen(EventLavaQuestManager::OnUpdateLavaQuest, &EventLavaQuestInfoPopup::UpdateUI);
}

void EventLavaQuestInfoPopup::Init(const MenuParams& initParams) {
  EventPopup::Init(initParams);
  callback = initParams.Get<Action<>>(0);
  // Only the first call tells of the run that took too long, so the answer is kept for later calls
  // of UpdateUI. It must be taken before the first of them.
  hasRunOut = Quest().TakeRunOut();
  textAmount->SetText(Text::Format("{0:N0}", Quest().challengeReward()));
  UpdateUI();
}

void EventLavaQuestInfoPopup::UpdateUI() {
  const auto& run = Quest().saveData;
  btnStartQuest->GetInChildren<Label>()->SetTerm(Quest().CanStart() ? "SpaceQuestStart_Name" : "Continue_Name");
  const bool isWaitInVain = Quest().IsWaiting() && Quest().IsNextRunTooLate();
  if (isWaitInVain) timeBoard->SetFinished();
  else if (Quest().IsWaiting()) timeBoard->SetTimeOnline(Quest().WaitEnd());
  else Quest().ShowTimeOn(*timeBoard);
  // The first case that fits wins, so a wait hides the news of a run that took too long. Without a
  // wait that news replaces the invitation, though the button may already offer the next run.
  if (isWaitInVain) text->SetTerm("SpaceQuestLate_Name");
  else if (run.isNextChallengeTime) text->SetTerm("SpaceQuestFallen_Name");
  else if (run.isWaitNextChallenge) text->SetTerm("SpaceQuestRest_Name");
  else if (hasRunOut) text->SetTerm("SpaceQuestRunOut_Name");
  else text->SetTerm(Quest().CanStart() ? "SpaceQuestText_Name" : "SpaceQuestLate_Name");
}

void EventLavaQuestInfoPopup::HandleSafeChoice() {
  if (IsClosing()) return;
  // The callback is taken out before the popup closes, so it can run only once.
  const Action<> next = callback;
  callback = {};
  BaseMenu::Hide(identifier, {.onComplete = next});
}

void EventLavaQuestInfoPopup::OnStartQuest() {
  if (IsClosing()) return;
  // The button then reads as "continue" and merely closes the popup, with the callback.
  if (!Quest().CanStart()) return HandleSafeChoice();
  if (!GameManager::CheckNetwork()) return;  // No win would count for the run.
  BaseMenu::Hide(identifier, {.onComplete = [] {
    Quest().StartChallenge();
    if (Quest().IsRunning()) BaseMenu::Show(EventLavaQuestStartPopup::identifier);
  }});
}

// An unclaimed share comes before news of a fall or of a run that took too long, and both come
// before a mere invitation.
int EventLavaQuestInfoPopup::PriorityAtHome() {
  const EventLavaQuestManager& quest = Quest();
  if (quest.isHaveReward()) return HomeStep::URGENT + 1;
  const bool isToldOfEnd = quest.saveData.hasRunOut && quest.HasDataDLC();
  if (quest.HasFallen() || isToldOfEnd) return HomeStep::URGENT;
  return quest.CanStart() && quest.canShowPopup() ? 1 : 0;
}

Routine EventLavaQuestInfoPopup::CRShowAtHome() {
  if (Quest().isHaveReward()) return Home::CRWaitToShowPopup(EventLavaQuestRewardPopup::identifier);
  // The fall isn't played in the quest's menu here. The wait outlives the reset, so the popup
  // still tells of the fall.
  if (Quest().HasFallen()) Quest().ResetSetting();
  return Home::CRWaitToShowCounted(identifier);
}

// ---- The hundred players gather

void EventLavaQuestStartPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  std::vector<EventLavaQuestUser> users = Quest().GetListUserStart(EventLavaQuestManager::teamSize);
  // The face is only a template. Its copies are kept for later openings: a hundred users need 99,
  // since the player has an avatar of their own.
  face->SetActive(false);
  while (listAvatarItem.size() + 1 < users.size()) listAvatarItem.push_back(Instantiate(face->object, crowd)->Get<Image>());
  playerAvatar->UpdateUI(ProfileConfig::I->GetAvatar(users.front().AvatarId));
  for (size_t i = 0; i < listAvatarItem.size(); i++) {
    const size_t user = i + 1;  // The first one is the player.
    listAvatarItem[i]->SetActive(user < users.size());
    if (user < users.size()) listAvatarItem[i]->SetSprite(ProfileConfig::I->GetAvatar(users[user].AvatarId).avatar);
  }
  textAmount->SetText(Text::Format("{0:N0}", Quest().challengeReward()));
  StopAllRoutines();
  StartRoutine(CRGather());
}

Routine EventLavaQuestStartPopup::CRGather() {
  constexpr double DELAY = 0.7, PAUSE = 0.3;  // Seconds.
  constexpr float GATHER = 1.9f, FACE_GROWS = 0.25f;
  textCountPlayer->SetText("1");
  btnContinue->SetActive(false);
  for (const Ref<Image>& picture : listAvatarItem) picture->object->SetLocalScale(0);
  co_await RealSeconds(DELAY);
  CoreGameSoundExt::PlaySound("CountUp");
  // The faces start evenly spread over GATHER. Of 99, the last starts after about 1.88 seconds and
  // is full-grown at 2.13, just before the button appears at 2.2. A longer FACE_GROWS needs a
  // longer PAUSE.
  for (size_t i = 0; i < listAvatarItem.size(); i++)
    Tweens::Scale(listAvatarItem[i]->object, 1, FACE_GROWS)
        .SetDelay(GATHER * float(i) / float(listAvatarItem.size()))
        .SetEase(eEase::OutBack);
  Tweens::Value(this, 1, EventLavaQuestManager::teamSize, GATHER,
                [this](int players) { textCountPlayer->SetText(std::to_string(players)); });
  co_await RealSeconds(GATHER + PAUSE);
  btnContinue->SetActive(true);
}

void EventLavaQuestStartPopup::HandleSafeChoice() {
  if (!IsClosing()) BaseMenu::Hide(identifier, {.onComplete = [] { EventLavaQuestMenu::Open(); }});
}

// ---- The share

void EventLavaQuestRewardPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  std::vector<EventLavaQuestUser> winners = Quest().GetListUserBotWin();
  playerAvatar->UpdateUI(ProfileConfig::I->GetAvatar(Quest().userPlayer().AvatarId));
  // Winners beyond the number of avatars get no picture, but the text below still counts them.
  for (size_t i = 0; i < listBotAvatar.size(); i++) {
    listBotAvatar[i]->SetActive(i < winners.size());
    if (i < winners.size()) listBotAvatar[i]->UpdateUI(ProfileConfig::I->GetAvatar(winners[i].AvatarId));
  }
  textSharing->SetActive(!winners.empty());
  textSharing->SetTerm("SpaceQuestShare_Name", {{"x", std::to_string(winners.size())}});
  // The share is given on opening, so closing the popup early can't lose it.
  const GivenRewards share = Quest().Claim();
  // The home opens this popup after a wait, in which the player may have claimed the share in the quest's menu.
  if (share.IsEmpty()) return BaseMenu::Hide(identifier);
  textAmountShare->SetText(Text::Format("{0:N0}", CoinsIn(share.infos)));
  CoreGameSoundExt::PlaySound("LevelClearReward");
  StartRoutine(CRFlyCoins(share.coins));
}

// The pointer is passed by value because the routine goes on after Init has returned.
Routine EventLavaQuestRewardPopup::CRFlyCoins(std::shared_ptr<CoinsOnTheWay> coins) {
  constexpr double SECONDS_BEFORE_FLIGHT = 1.6;
  co_await RealSeconds(SECONDS_BEFORE_FLIGHT);
  Action<> land = Do(this, [coins] {
    if (coins) coins->Land();
  });
  CoinFlyPopup::Show({.StartPos = posCoin->Position(), .OnFirstCoin = land, .isOwnCoinBar = true});
}

void EventLavaQuestRewardPopup::HandleSafeChoice() {
  if (IsClosing()) return;
  // The run is cleared before the quest's menu is asked to leave. If that menu isn't open, Leave
  // does nothing.
  BaseMenu::Hide(identifier, {.onComplete = [] {
    Quest().ResetSetting();
    EventLavaQuestMenu::Leave();
  }});
}
