#include "social/league/UserLeaguePopups.h"

#include "config/ChestConfig.h"
#include "config/CoinsOnTheWay.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/data/Terms.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/balls/CoreGameSound.h"
#include "liveops/EventRemoteConfigManager.h"
#include "menus/main/AreaMenuMain.h"
#include "menus/main/AreaMenuMain_AnimPanelHandler.h"
#include "menus/main/AreaMenuMain_IconPanel.h"
#include "menus/main/Home.h"
#include "menus/main/HomeStep.h"
#include "menus/main/HomeTurn.h"
#include "menus/popups/CoinFlyPopup.h"
#include "menus/popups/TextFlyPopup.h"
#include "menus/widgets/ButtonMainBase.h"
#include "menus/widgets/GlobalRewards.h"
#include "menus/widgets/PointsAt.h"
#include "menus/widgets/RewardUserLeagueItem.h"
#include "menus/widgets/TimeBoardItem.h"
#include "player/GameData.h"
#include "social/league/UserLeagueManager.h"

FIELDS_OF(RankUserLeagueView, ImgMedal, ImgArrow, ImgTarget, arrowUp, arrowDown)
FIELDS_OF(UserLeaguePopup, title, GroupEvent, GroupFinish, tray, medal, lastMedal, nextMedal, arrow, textLeague, textDescription,
          textResult, timeBoard, infoButton, play, infoBoard, listRewardUser, ranks)
FIELDS_OF(UserLeagueStartPopup, title, text, target, medal, nextMedal, arrow, timeBoard)
FIELDS_OF(UserLeagueCompletePopup, titleObject, anim, medal, tray, textLeague, textMove)
FIELDS_OF(UserLeagueTutorialPopup, pivot)
METHODS_OF(UserLeaguePopup, OnInfo, OnPlay)
METHODS_OF(UserLeagueStartPopup, OnPlay)

static UserLeagueManager& League() { return *UserLeagueManager::I; }
static const UserLeagueAssetConfig& Art() { return *League().userLeagueAssetConfig; }
static std::string LeagueTerm(eLeagueType league) { return NameOf(league) + "League_Name"; }

static void PlayNextLevel(const char* identifier) {
  BaseMenu::Hide(identifier, {.onComplete = [] { Home::PlayNextLevel(); }});
}

// ---- A place

void RankUserLeagueView::Show(const RankPlace& to) {
  RankRow::Show(to);
  textInfo->SetActive(to.gap > 0);
  textName->object->SetAnchoredPosition({textName->object->AnchoredPosition().x, 26});
  const UserLeagueManager::SaveData& race = League().saveData;
  eLeagueType now = League().HasResult() ? race.LastLeague : race.CurrentLeague;
  eLeagueType next = UserLeagueManager::CalculateNextLeague(now, UserLeagueManager::GetResult(to.rank));
  ImgMedal->SetSprite(Art().GetSpriteMedal(next));
  ImgArrow->SetActive(next != now);  // nobody falls out of the lowest league
  ImgArrow->SetSprite(next > now ? arrowUp : arrowDown);
  ImgTarget->SetSprite(Art().GetSpriteTarget(League().ShownEvent()));
}

// ---- The board

const char* UserLeaguePopup::ScreenNow() {
  const UserLeagueManager& league = League();
  bool isOver = league.HasResult();
  if (isOver && league.saveData.IsClaimed) return UserLeagueCompletePopup::identifier;
  if (isOver || league.saveData.IsJoinEvent) return identifier;
  return league.State() == eUserLeagueState::Started ? UserLeagueStartPopup::identifier : nullptr;
}
void UserLeaguePopup::Open() {
  if (const char* screen = ScreenNow()) BaseMenu::Show(screen);
}

void UserLeaguePopup::Awake() {
  ranks->prizesOf = [](int rank) { return League().GetRewardList(rank); };
  GlobalRewards::UpdateRewardUserItem(listRewardUser);
}

void UserLeaguePopup::OnEnable() {
  Listen(UserLeagueManager::OnBoardChanged, &UserLeaguePopup::ShowRows);
  Listen(UserLeagueManager::OnEndEventUserLeague, &UserLeaguePopup::UpdateUI);
}

void UserLeaguePopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  League().UpdateBotScore();
  UpdateUI();
  const std::vector<BotPlayerData>& players = League().saveData.CurrentList;
  auto own = std::ranges::find(players, 0, &BotPlayerData::LevelBot);
  int rank = own == players.end() ? 0 : own->Rank, score = own == players.end() ? 0 : own->OldScore;
  League().SetSeen();
  if (rank > 0 && !isOver) ranks->Climb(rank, score);
}

void UserLeaguePopup::UpdateUI() {
  const UserLeagueManager& league = League();
  const UserLeagueManager::SaveData& race = league.saveData;
  isOver = league.HasResult();
  title->SetTerm(NameOf(league.ShownEvent()) + "_Name");
  GroupEvent->SetActive(!isOver);
  GroupFinish->SetActive(isOver);
  infoBoard->SetActive(false);
  infoButton->SetActive(!isOver && race.CurrentEvent != eUserLeagueType::StarRace);  // there every star counts the same
  if (isOver) timeBoard->SetFinished();
  else timeBoard->SetTimeOfStopwatch(league.EndTime());
  medal->SetSprite(Art().GetSpriteMedal(race.CurrentLeague));
  tray->SetSprite(Art().GetSpriteTray(race.CurrentLeague));
  textLeague->SetTerm(LeagueTerm(race.CurrentLeague));
  textDescription->SetTerm(NameOf(race.CurrentEvent) + "Description_Name");
  lastMedal->SetSprite(Art().GetSpriteMedal(race.LastLeague));
  nextMedal->SetSprite(Art().GetSpriteMedal(race.CurrentLeague));
  bool hasMoved = race.LastLeague != race.CurrentLeague;
  nextMedal->SetActive(hasMoved);
  arrow->SetActive(hasMoved);
  std::string rank = std::to_string(league.LastRank());
  textResult->SetTerm("UserLeagueResult_Name", {{"ValueRank", "#" + rank}, {"Rank", rank}});
  play->GetInChildren<Label>()->SetTerm(!isOver ? "Play_Name" : league.HasPrize() ? "Claim_Name" : "Next_Name");
  ShowRows();
}

void UserLeaguePopup::ShowRows() {
  const UserLeagueManager& league = League();
  std::vector<RankPlace> places;
  for (const BotPlayerData& player : isOver ? league.saveData.LastList : league.saveData.CurrentList) {
    int rank = int(places.size()) + 1;
    places.push_back(RankPlace::Of(player, rank, league.GetChestReward(rank)));
  }
  ranks->isRunning = !isOver;
  ranks->Show(places);
}

void UserLeaguePopup::OnInfo() { infoBoard->SetActive(!infoBoard->ActiveSelf()); }

// Who only closes his result gets his prize all the same, and the next race begins.
void UserLeaguePopup::HandleSafeChoice() {
  if (IsClosing()) return;
  if (!isOver) return BaseMenu::Hide(identifier);
  BaseMenu::Hide(identifier, {.onComplete = [] { League().Claim(true, [] { League().LeaveResult(); }); }});
}

void UserLeaguePopup::OnPlay() {
  if (IsClosing()) return;
  if (!isOver) return PlayNextLevel(identifier);
  BaseMenu::Hide(identifier,
                 {.onComplete = [] { League().Claim(true, [] { BaseMenu::Show(UserLeagueCompletePopup::identifier); }); }});
}

// ---- At home

static bool HasGreatResult() { return League().HasGreatResult() && League().IsTimeKnown() && League().HasDataDLC(); }
static bool HasLesserResult() { return League().HasResult() && League().IsTimeKnown() && !HasGreatResult(); }

static int PriorityAtHome() {
  if (HasGreatResult()) return HomeStep::URGENT + 1;
  return UserLeagueTutorialPopup::IsDue() ? HomeTurn::NOW : 0;
}

Routine UserLeaguePopup::CRShowAtHome() {
  if (!HasGreatResult()) return UserLeagueTutorialPopup::CRShowAtHome();
  return Home::CRWaitToShowCounted(ScreenNow());
}

// Whoever won a level meanwhile has his prize already.
static bool HasNews() { return HasLesserResult() || League().saveData.IsUntold; }
static int PriorityOfPrize() { return HasNews() ? HomeStep::URGENT : 0; }

static Routine CRFlyPrize() {
  AreaMenuMain* home = AreaMenuMain::I;
  if (!HasNews()) co_return;
  co_await home->CRWaitToFly();
  if (!HasNews()) co_return;  // he has looked himself
  std::string race = Terms::Get(NameOf(League().saveData.LastEvent) + "_Name"), rank = std::to_string(League().LastRank());
  eLeagueType league = League().saveData.CurrentLeague;
  const char* term = league == League().saveData.LastLeague ? "UserLeagueOver_Name" : "UserLeagueMoved_Name";
  GivenRewards given = HasLesserResult() ? League().Settle() : GivenRewards();
  League().SetTold();
  TextFlyPopup::Show({.text = Terms::Get(term, {{"Race", race}, {"Rank", rank}, {"League", Terms::Get(LeagueTerm(league))}})});
  if (CoinsIn(given.infos) == 0) co_return;
  const ButtonMainBase* button = home->GetButton(eButtonMainType::UserLeague);
  Vec3 start = (button && button->ActiveInTree() ? button->object : home->object)->Position();
  CoinFlyPopup::Show({.StartPos = start, .OnFirstCoin = Do(home, [coins = given.coins] { coins->Land(); })});
}

static void SkipPrize() {
  if (HasLesserResult()) League().SettleUntold();
}

void UserLeaguePopup::HandInSteps() {
  Home::SetStep(eHomeStep::LeaguePrize,
                {.run = &CRFlyPrize, .priority = &PriorityOfPrize, .skip = &SkipPrize, .kind = eHomeKind::Flight});
  Home::SetStep(eHomeStep::TutorialUserLeague, {.run = &CRShowAtHome, .priority = &PriorityAtHome});
}

// ---- A new race

void UserLeagueStartPopup::OnEnable() {
  Listen(UserLeagueManager::OnStartEventUserLeague, &UserLeagueStartPopup::UpdateUI);
  Listen(UserLeagueManager::OnEndEventUserLeague, &UserLeagueStartPopup::HandleSafeChoice);
}

void UserLeagueStartPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  UpdateUI();
}

void UserLeagueStartPopup::UpdateUI() {
  eUserLeagueType kind = League().saveData.CurrentEvent;
  title->SetTerm(NameOf(kind) + "_Name");
  target->SetSprite(Art().GetSpriteTarget(kind));
  eLeagueType league = League().saveData.CurrentLeague,
              next = UserLeagueManager::CalculateNextLeague(league, eUserLeagueResultType::Upgrade);
  medal->SetSprite(Art().GetSpriteMedal(league));
  nextMedal->SetSprite(Art().GetSpriteMedal(next));
  nextMedal->SetActive(next != league);
  arrow->SetActive(next != league);
  text->SetTerm(NameOf(kind) + "Rules_Name", {{"Goal", Terms::Get(next != league ? "RaceGoalUp_Name" : "RaceGoalChests_Name")}});
  timeBoard->SetTimeOfStopwatch(League().EndTime());
}

void UserLeagueStartPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }
void UserLeagueStartPopup::OnPlay() { PlayNextLevel(identifier); }

// ---- Up or down

void UserLeagueCompletePopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  const UserLeagueManager::SaveData& race = League().saveData;
  curLeague = race.CurrentLeague;
  lastLeague = race.LastLeague;
  titleObject->SetActive(race.Result != eUserLeagueResultType::Downgrade);
  ShowLeague(lastLeague);
  // The first stone league has none below, the diamond league none above.
  auto moved = eUserLeagueResultType(int(curLeague) - int(lastLeague));
  textMove->SetTerm("UserLeague" + NameOf(moved) + "_Name", {{"League", Terms::Get(LeagueTerm(curLeague))}});
  if (curLeague == lastLeague) anim->Play("Show", true);
  else anim->Play("Turn", true).OnComplete(Do(this, [this] { ChangeMedalUI(); }));
  League().LeaveResult();
}

void UserLeagueCompletePopup::ShowLeague(eLeagueType league) {
  medal->SetSprite(Art().GetSpriteMedal(league));
  tray->SetSprite(Art().GetSpriteTray(league));
  textLeague->SetTerm(LeagueTerm(league));
}

void UserLeagueCompletePopup::ChangeMedalUI() {
  ShowLeague(curLeague);
  anim->Play(curLeague > lastLeague ? "Rise" : "Fall", true);
  CoreGameSoundExt::PlaySound(curLeague > lastLeague ? "LevelClearReward" : "Target_woosh");
}

void UserLeagueCompletePopup::HandleSafeChoice() {
  BaseMenu::Hide(identifier, {.onComplete = [] { UserLeaguePopup::Open(); }});
}

// ---- The first time

bool UserLeagueTutorialPopup::IsDue() {
  bool isNew = EventRemoteConfigManager::I->GetEventUnlockLevel(UserLeagueManager::TYPE) == GameData::I->MaxLevelPlayed() + 1;
  const ButtonMainBase* button = AreaMenuMain::I->GetButton(eButtonMainType::UserLeague);
  return isNew && League().CanShowTutorial() && League().HasDataDLC() && button && button->ActiveInTree();
}

// Away for an earlier greeting, or in a folded column, it would be out of reach, and so would everything else.
static void BringIntoView(const Object* button) {
  AreaMenuMain::I->AnimPanelHandler->CheckShowHideAnim(true);
  for (const Ref<AreaMenuMain_IconPanel>& panel : {AreaMenuMain::I->LeftPanel, AreaMenuMain::I->RightPanel})
    if (panel->content->object == button->Parent() && !panel->IsInView(button)) panel->ForceExpandScroll(button->SiblingIndex());
}

Routine UserLeagueTutorialPopup::CRShowAtHome() {
  if (!IsDue()) co_return;
  AreaMenuMain* home = AreaMenuMain::I;
  League().SetTutorialShown();
  BringIntoView(home->GetButton(eButtonMainType::UserLeague)->object);
  ShowOptions options;
  options.isShowBlackUI = false;  // it darkens all but the button itself
  home->currentShowPopupMenu = BaseMenu::Show(identifier, {home->GetButton(eButtonMainType::UserLeague)}, options);
}

void UserLeagueTutorialPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  if (auto* button = initParams.As<Component>(0)) PointsAt::Set(pivot, button->object);
}

void UserLeagueTutorialPopup::HandleSafeChoice() {
  BaseMenu::Hide(identifier, {.isDestroy = true, .onComplete = [] { UserLeaguePopup::Open(); }});
}
