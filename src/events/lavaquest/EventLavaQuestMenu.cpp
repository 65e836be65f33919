#include "events/lavaquest/EventLavaQuestMenu.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/animation/Tween.h"
#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/render/ParticleSystem.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "events/lavaquest/EventLavaQuestManager.h"
#include "events/lavaquest/EventLavaQuestPopups.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"
#include "framework/ui/SelfFade.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/interface/ShowPopupController.h"
#include "menus/main/Home.h"
#include "menus/main/MainMenu.h"
#include "menus/widgets/TimeBoardItem.h"
#include "online/accounts/AvatarItem.h"
#include "online/transport/TimeOnline.h"

FIELDS_OF(ConfigItemLavaQuest, duraitonMove, jumPower, randomDelay, fallTime)
FIELDS_OF(EventLavaQuestMilestone, animation, listPosTarget)
FIELDS_OF(EventLavaQuestItem, avatarItem)
FIELDS_OF(EventLavaQuestTutorial, animation, tutorialAvatarItems, text)
FIELDS_OF(EventLavaQuestMenu, listLavaItem, listMilestoneLava, configItem, air, lava, monster, splashes, timeBoard,
          textTargetLevelChallenge, textPlayers, textAmount, textHint, crowd, btnTapToContinue, hintInfo, areaTutorial, opening,
          dark)
METHODS_OF(EventLavaQuestTutorial, OnClickNextStepTutorialButton)
METHODS_OF(EventLavaQuestMenu, OnPlay, OnInfo)

// ---- A rock

void EventLavaQuestMilestone::ResetMilestone(bool isThere) {
  SetActive(isThere);
  if (isThere) animation->Play("SpaceQuest_NodeIdle", true);
}

void EventLavaQuestMilestone::Land() { animation->Play("SpaceQuest_NodeDefault", true); }

void EventLavaQuestMilestone::CheckRemoveMilestone() {
  if (object->ActiveSelf()) animation->Play("SpaceQuest_NodeKill", true);
}

// ---- Somebody on his way

void EventLavaQuestItem::UpdateUI(const EventLavaQuestUser& user) {
  avatarItem->UpdateUI(ProfileConfig::I->GetAvatar(user.AvatarId));
}

void EventLavaQuestItem::SetItemAtPosition(Object* place) {
  StopAllRoutines();
  Tweens::Kill(object);
  SetActive(place);
  if (!place) return;
  object->SetParent(place, false);
  object->SetAnchoredPosition({0, 0});
  object->SetLocalAngle(0);
  object->SetLocalScale(1);
}

Routine EventLavaQuestItem::CRJump(Ref<Object> air, Ref<Object> place, ConfigItemLavaQuest config, float delay) {
  co_await Seconds(delay);
  object->SetParent(air);
  Vec2 to = air->ToLocal(Vec2(place->Position().x, place->Position().y));
  Tweens::JumpLocal(object, {to.x, to.y, 0}, config.jumPower, 1, config.duraitonMove);
  co_await Seconds(config.duraitonMove);
  SetItemAtPosition(place);
  object->SetLocalScale({1.2f, 0.7f, 1});
  Tweens::Scale(object, 1, 0.35f).SetEase(eEase::OutBack);
  place->GetInParents<EventLavaQuestMilestone>()->Land();
}

Routine EventLavaQuestItem::CRFall(Ref<Object> air, Vec2 rim, float lavaHeight, ConfigItemLavaQuest config, float delay) {
  co_await Seconds(delay);
  object->SetParent(air);
  Tweens::JumpLocal(object, {rim.x, rim.y, 0}, config.jumPower * 0.8f, 1, config.duraitonMove);
  co_await Seconds(config.duraitonMove);
  float side = rim.x > object->LocalPosition().x ? -1.0f : 1.0f;
  Tweens::Rotate(object, 24 * side, 0.12f).SetLoops(4, eLoopType::Yoyo);  // hangs there
  co_await Seconds(0.45);
  Tweens::RotateBy(object, 300 * side, config.fallTime);
  Tweens::MoveLocalY(object, lavaHeight - 140, config.fallTime).SetEase(eEase::InQuad);
  co_await Seconds(config.fallTime);
  SetActive(false);
}

// ---- How it goes

void EventLavaQuestTutorial::Begin() {
  SetActive(true);
  std::vector<EventLavaQuestUser> users = Quest().listUserBotView();
  for (size_t i = 0; i < tutorialAvatarItems.size() && i < users.size(); i++)
    tutorialAvatarItems[i]->UpdateUI(ProfileConfig::I->GetAvatar(users[i].AvatarId));
  tutorialStepIndex = 0;
  ShowStep();
}

void EventLavaQuestTutorial::ShowStep() {
  animation->Play(Text::Format("SpaceQuest_Tutorial{0}", tutorialStepIndex), true);
  text->SetTerm(Text::Format("SpaceQuestTutorial{0}_Name", tutorialStepIndex));
}

void EventLavaQuestTutorial::OnClickNextStepTutorialButton() {
  if (++tutorialStepIndex < 3) ShowStep();
  else if (auto* fade = Get<SelfFade>(); !fade->IsLeaving()) fade->Leave(Do(this, [this] { SetActive(false); }));
}

// ---- Coming and going

void EventLavaQuestMenu::Open() { BaseMenu::Show(identifier, {}, {.isShowBlackUI = false}); }

Task<bool> EventLavaQuestMenu::ShowAfterLevel() {
  if (!Quest().HasNews()) co_return false;
  ShowPopupController::CloseLevel();
  Open();
  co_return true;
}

// Who has fallen has seen it, or doesn't want to.
void EventLavaQuestMenu::Leave() {
  auto* menu = dynamic_cast<EventLavaQuestMenu*>(CanvasManager::IsSpecificUIShown(identifier));
  if (!menu || menu->IsClosing()) return;
  Action<> forget = [] {
    if (Quest().HasFallen()) Quest().ResetSetting();
  };
  if (BaseMenu::GetCurrentMenuByLayer(eUILayer::Menu)) return BaseMenu::Hide(identifier, {.onComplete = forget});
  menu->StartClosing();
  Tweens::Fade(menu->dark, 1, 0.2f).SetRealTime().OnComplete(Do(menu, [forget] {
    forget();
    BaseMenu::Show(MainMenu::identifier, {1}, {.isPlaySound = false});  // it closes this one
  }));
}

void EventLavaQuestMenu::HandleSafeChoice() {
  if (hintInfo->ActiveSelf()) OnInfo();
  else Leave();
}

// After a level the home has something to celebrate first.
void EventLavaQuestMenu::OnPlay() {
  bool wasAtHome = MainMenu::IsHomeInFront();
  Leave();
  if (wasAtHome) Home::PlayNextLevel();
}

void EventLavaQuestMenu::OnInfo() { hintInfo->SetActive(!hintInfo->ActiveSelf()); }

void EventLavaQuestMenu::OnEnable() {
  Listen(EventLavaQuestManager::OnUpdateLavaQuest, &EventLavaQuestMenu::OnUpdateLavaQuest);
  Listen(BaseDynamicEvent::OnAvailableChanged, &EventLavaQuestMenu::OnEventChanged);
}

// Another window has begun, and has no run yet; or his run is paused.
void EventLavaQuestMenu::OnEventChanged(eDynamicEventType type, bool) {
  if (type != EventLavaQuestManager::TYPE || IsClosing()) return;
  if (Quest().IsTakenOff() && !Quest().isHaveReward() && BaseMenu::IsShow(identifier)) Leave();
  else OnUpdateLavaQuest();
}

// His day or his wait is over while he looks on: he may begin anew.
void EventLavaQuestMenu::OnUpdateLavaQuest() {
  if (!Quest().saveData.listUser.empty() || !BaseMenu::IsShow(identifier)) return;
  Leave();
  if ((Quest().CanStart() || Quest().saveData.hasRunOut) && MainMenu::IsHomeInFront())
    BaseMenu::Show(EventLavaQuestInfoPopup::identifier);
}

// ---- The run

void EventLavaQuestMenu::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  StopAllRoutines();
  EventLavaQuestManager& quest = Quest();
  const auto& run = quest.saveData;
  textAmount->SetText(Text::Format("{0:N0}", quest.challengeReward()));
  textHint->SetTerm("SpaceQuestHint_Name", {{"x", Text::Format("{0:N0}", quest.challengeReward())}});
  if (quest.IsRunning() || quest.HasFallen()) timeBoard->SetTimeOnline(quest.HasFallen() ? quest.WaitEnd() : quest.RunEnd());
  else timeBoard->SetFinished();
  btnTapToContinue->GetInChildren<Label>(true)->SetTerm(MainMenu::IsHomeInFront() ? "Play_Name" : "Continue_Name");
  hintInfo->SetActive(false);
  bool isAfterLevel = !BaseMenu::GetCurrentMenuByLayer(eUILayer::Menu);
  opening->SetActive(isAfterLevel);
  if (isAfterLevel) Get<CanvasGroup>()->alpha = 1;  // the curtain is closed, and opens
  dark->SetAlpha(0);
  areaTutorial->SetActive(false);
  Place(run.shownChallenge);
  if (run.isTutorial) areaTutorial->Begin();
  StartRoutine(CRShow(run.shownChallenge, run.levelChallenge + quest.HasFallen()));
}

// As it was when the player stood there.
void EventLavaQuestMenu::Place(int stage) {
  std::vector<EventLavaQuestUser> users = Quest().listUserBotView();
  for (size_t i = 0; i < listMilestoneLava.size(); i++) listMilestoneLava[i]->ResetMilestone(int(i) >= stage);
  for (size_t i = 0; i < listLavaItem.size(); i++) {
    bool stands = i < users.size() && users[i].StandsAt(stage);
    listLavaItem[i]->SetItemAtPosition(stands ? listMilestoneLava[size_t(stage)]->PlaceOf(i) : nullptr);
    if (stands) listLavaItem[i]->UpdateUI(users[i]);
  }
  Tweens::Kill(lava.Get());
  lava->SetAnchoredPosition({0, LavaHeight(stage)});
  textTargetLevelChallenge->SetText(Text::Format("{0}/{1}", stage, EventLavaQuestManager::numberOfLevels));
  ShowPlayers(Quest().GetStanding(stage));
}

void EventLavaQuestMenu::ShowPlayers(int players) {
  textPlayers->SetText(Text::Format("{0}/{1}", players, EventLavaQuestManager::teamSize));
  crowd->fillAmount = float(players) / EventLavaQuestManager::teamSize;
}

float EventLavaQuestMenu::LavaHeight(int stage) const {
  return listMilestoneLava[size_t(stage)]->object->AnchoredPosition().y - (stage ? 330 : 190);
}

Routine EventLavaQuestMenu::CRShow(int from, int to) {
  btnTapToContinue->SetActive(false);
  co_await Until([this] { return !areaTutorial->object->ActiveSelf(); });
  double end = Clock::SinceStart() + 3;  // right after a start his wait may be over, and only the server's time tells
  co_await Until([end] { return TimeOnline::IsServerTimeReady() || Clock::SinceStart() > end; });
  Quest().CheckTimes();
  if (IsClosing()) co_return;
  Quest().saveData.isTutorial = false;
  Quest().SetShown();
  if (to > from) {
    co_await Seconds(0.6);
    co_await CRMove(from, to);
    if (IsClosing()) co_return;
  }
  if (Quest().isHaveReward()) BaseMenu::Show(EventLavaQuestRewardPopup::identifier);
  else if (Quest().HasFallen()) BaseMenu::Show(EventLavaQuestInfoPopup::identifier, {Action<>([] { Leave(); })});
  else btnTapToContinue->SetActive(true);
}

// The player jumps first.
Routine EventLavaQuestMenu::CRMove(int from, int to) {
  SoundController* sounds = SoundController::I;
  std::vector<EventLavaQuestUser> users = Quest().listUserBotView();
  EventLavaQuestMilestone& goal = *listMilestoneLava[size_t(to)];
  Vec2 at = goal.object->AnchoredPosition();
  float side = listMilestoneLava[size_t(from)]->object->AnchoredPosition().x < at.x ? -1.0f : 1.0f;
  float delay = 0;
  sounds->PlaySound(eSoundInfoType::bubble_bounce);
  for (size_t i = 0; i < users.size() && i < listLavaItem.size(); i++) {
    if (!users[i].StandsAt(from)) continue;
    if (users[i].StandsAt(to)) {
      listLavaItem[i]->StartRoutine(listLavaItem[i]->CRJump(air, goal.PlaceOf(i), configItem, delay));
    } else {
      Vec2 rim = at + Vec2(side * (196 + 7 * float(i)), -34 - 9 * float(i % 4));
      StartRoutine(CRSink(listLavaItem[i], int(i), rim, LavaHeight(from), delay));
    }
    delay += Random::Engine().Range(configItem.randomDelay.x, configItem.randomDelay.y);
  }
  co_await Seconds(configItem.duraitonMove);
  sounds->PlaySound(eSoundInfoType::bubble_bounce);
  co_await Seconds(delay);
  if (!Quest().HasFallen()) {
    textTargetLevelChallenge->SetText(Text::Format("{0}/{1}", to, EventLavaQuestManager::numberOfLevels));
    Tweens::Value(this, Quest().GetStanding(from), Quest().GetStanding(to), 0.9f, [this](int players) { ShowPlayers(players); });
  }
  CoreGameSoundExt::PlaySound("RockBallRolling");
  for (int i = from; i < to; i++) listMilestoneLava[size_t(i)]->CheckRemoveMilestone();
  Tweens::MoveAnchoredY(lava, LavaHeight(to), 1.4f).SetDelay(0.5f).SetEase(eEase::InOutQuad);
  co_await Seconds(1.9);
}

Routine EventLavaQuestMenu::CRSink(Ref<EventLavaQuestItem> item, int index, Vec2 rim, float height, float delay) {
  co_await item->CRFall(air, rim, height, configItem, delay);
  ParticleSystem* splash = splashes[size_t(index)].Get();
  splash->object->SetAnchoredPosition({rim.x, 0});
  splash->SetActive(false);
  splash->SetActive(true);
  Tweens::Kill(monster.Get());
  monster->SetAnchoredPosition({monster->AnchoredPosition().x, 40});
  Tweens::JumpAnchored(monster, monster->AnchoredPosition(), 60, 1, 0.4f);
  CoreGameSoundExt::PlaySoundOne("LavaSplash");
}
