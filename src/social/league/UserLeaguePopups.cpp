// UserLeaguePopups.cpp: fills the screens of the league.
#include "social/league/UserLeaguePopups.h"

#include "config/rewards/ChestConfig.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/data/Terms.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "framework/menus/BaseMenu.h"
#include "level/effects/CoreGameSound.h"
#include "menus/eventbase/ButtonMainBase.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "menus/home/AreaMenuMain.h"
#include "menus/home/AreaMenuMain_AnimPanelHandler.h"
#include "menus/home/AreaMenuMain_IconPanel.h"
#include "menus/home/Home.h"
#include "menus/rewards/GlobalRewards.h"
#include "menus/rewards/RewardUserLeagueItem.h"
#include "menus/widgets/PointsAt.h"
#include "player/GameData.h"
#include "social/league/UserLeagueManager.h"

// Fills the league's popups from the saved race in UserLeagueManager. ScreenNow picks the popup
// that fits the state and Open shows it; the tutorial and the rise-or-fall popup both end by
// calling Open, so the choice is made anew each time. A finished race goes through fixed steps:
// the board claims the prize, the next popup copies the old and new league, and LeaveResult then
// ends the result. A board that is already open follows the manager's events.
FIELDS_OF(RankUserLeagueView, ImgMedal, ImgArrow, ImgTarget, arrowUp, arrowDown)
FIELDS_OF(UserLeaguePopup, title, GroupEvent, GroupFinish, tray, medal, lastMedal, nextMedal, arrow, textLeague, textDescription,
          textResult, timeBoard, infoButton, play, infoBoard, listRewardUser, ranks)
FIELDS_OF(UserLeagueStartPopup, title, text, target, medal, nextMedal, arrow, timeBoard)
FIELDS_OF(UserLeagueCompletePopup, titleObject, anim, medal, tray, textLeague, textMove)
FIELDS_OF(UserLeagueTutorialPopup, pivot)
METHODS_OF(UserLeaguePopup, OnInfo, OnPlay)
METHODS_OF(UserLeagueStartPopup, OnPlay)

static constexpr const char* RESULT_MISSING = "UserLeagueWaits_Name";

static UserLeagueManager& League() { return *UserLeagueManager::I; }
static const UserLeagueAssetConfig& Art() { return *League().userLeagueAssetConfig; }
static std::string TermOf(eLeagueType league) { return NameOf(league) + "League_Name"; }

// The level starts in onComplete, so not before the popup has been hidden.
static void PlayNextLevel(const char* identifier) {
  BaseMenu::Hide(identifier, {.onComplete = [] { Home::PlayNextLevel(); }});
}

// ---- A place

void RankUserLeagueView::Show(const RankPlace& to) {
  RankRow::Show(to);
  textInfo->SetActive(to.gap > 0);
  textName->object->SetAnchoredPosition({textName->object->AnchoredPosition().x, 26});
  const UserLeagueManager::SaveData& race = League().saveData;
  // Once there is a result, CurrentLeague already holds the league after the move. The rows show
  // the race before it, so they must start from LastLeague, or a player who rose would seem to
  // rise twice.
  eLeagueType now = League().HasResult() ? race.LastLeague : race.CurrentLeague;
  eLeagueType next = UserLeagueManager::CalculateNextLeague(now, UserLeagueManager::GetResult(to.rank));
  ImgMedal->SetSprite(Art().GetSpriteMedal(next));
  // Both are the same league if the rank brings no move, or if the player is at the end of the
  // ladder. The arrow is then hidden, so it doesn't matter that the line below picks arrowDown for
  // equal leagues.
  ImgArrow->SetActive(next != now);
  ImgArrow->SetSprite(next > now ? arrowUp : arrowDown);
  ImgTarget->SetSprite(Art().GetSpriteTarget(League().ShownEvent()));
}

// ---- The board

const char* UserLeaguePopup::ScreenNow() {
  const UserLeagueManager& league = League();
  const bool isOver = league.HasResult();
  // This test must come first, because the next one accepts a result whether it is claimed or not.
  // With a result and IsClaimed set, the player goes on to the medal; with a result not yet
  // claimed, to the board. Without a result, a joined race also leads to the board, and a race not
  // joined leads to the start popup only in the state Started.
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
  // A change of scores needs only new rows. The end of a race changes isOver, on which nearly the
  // whole board depends, so that event runs all of UpdateUI.
  Listen(UserLeagueManager::OnBoardChanged, &UserLeaguePopup::ShowRows);
  Listen(UserLeagueManager::OnEndEventUserLeague, &UserLeaguePopup::UpdateUI);
}

void UserLeaguePopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  // The order matters: UpdateUI builds its rows from the bots' scores, and ClimbFromLastPlace
  // needs both these rows and the isOver that UpdateUI sets.
  League().UpdateBotScore();
  UpdateUI();
  ClimbFromLastPlace();
}

// The player's row moves from where the player saw it last.
void UserLeaguePopup::ClimbFromLastPlace() {
  const BotPlayerData* own = LeagueBoard::Own(League().saveData.CurrentList);
  const bool isSeenBefore = own && own->Rank > 0;
  // Both numbers are copied before SetSeen overwrites them. If the player was seen at rank 7 with
  // a score of 20 and is now at rank 4, Climb still gets 7 and 20. A rank of 0 means that the
  // board was never seen, so there is nothing to climb from.
  const int lastRank = isSeenBefore ? own->Rank : 0, lastScore = isSeenBefore ? own->OldScore : 0;
  League().SetSeen();  // It notes the place of now.
  if (isSeenBefore && !isOver) ranks->Climb(lastRank, lastScore);
}

void UserLeaguePopup::UpdateUI() {
  const UserLeagueManager& league = League();
  const UserLeagueManager::SaveData& race = league.saveData;
  // Set before anything else, since ShowRows reads it below. OnPlay and HandleSafeChoice read it
  // too, so the buttons act on what the board shows, not on a state that has changed since.
  isOver = league.HasResult();
  title->SetTerm(NameOf(league.ShownEvent()) + "_Name");
  GroupEvent->SetActive(!isOver);
  GroupFinish->SetActive(isOver);
  // Each refresh folds the explanation. Otherwise it could stay open when the race ends, while the
  // button that closes it is hidden.
  infoBoard->SetActive(false);
  const bool doesFirstTryCountMore = race.CurrentEvent != eUserLeagueType::StarRace;
  infoButton->SetActive(!isOver && doesFirstTryCountMore);
  league.ShowTimeOfRace(*timeBoard);
  medal->SetSprite(Art().GetSpriteMedal(race.CurrentLeague));
  tray->SetSprite(Art().GetSpriteTray(race.CurrentLeague));
  textLeague->SetTerm(TermOf(race.CurrentLeague));
  // While the result of a race is still missing, that message takes the place of the race's
  // description.
  if (!isOver) textDescription->SetTerm(league.IsResultMissing() ? RESULT_MISSING : NameOf(race.CurrentEvent) + "Description_Name");
  lastMedal->SetSprite(Art().GetSpriteMedal(race.LastLeague));
  nextMedal->SetSprite(Art().GetSpriteMedal(race.CurrentLeague));
  // If the league stayed the same, both medals would be equal, so only the last one is shown,
  // without an arrow.
  const bool hasMoved = race.LastLeague != race.CurrentLeague;
  nextMedal->SetActive(hasMoved);
  arrow->SetActive(hasMoved);
  // The term gets the rank in two forms: for rank 3, ValueRank is "#3" and Rank is "3".
  const std::string rank = std::to_string(league.LastRank());
  textResult->SetTerm("UserLeagueResult_Name", {{"ValueRank", "#" + rank}, {"Rank", rank}});
  // Only the text depends on the prize. OnPlay goes through the claim after each race, even if the
  // button says "Next".
  Label* playText = play->GetInChildren<Label>();
  if (!isOver) playText->SetTerm("Play_Name");
  else playText->SetTerm(league.HasPrize() ? "Claim_Name" : "Next_Name");
  ShowRows();
}

void UserLeaguePopup::ShowRows() {
  const UserLeagueManager& league = League();
  std::vector<RankPlace> places;
  for (const BotPlayerData& player : isOver ? league.saveData.LastList : league.saveData.CurrentList) {
    // The rank is the position in the list: the first player finds `places` empty and gets 1. The
    // list must therefore be sorted already. The player's own Rank field won't do, since it holds
    // the place that was last seen.
    const int rank = int(places.size()) + 1;
    places.push_back(RankPlace::Of(player, rank, league.GetChestReward(rank)));
  }
  ranks->isRunning = !isOver;
  ranks->Show(places);
}

void UserLeaguePopup::OnInfo() { infoBoard->SetActive(!infoBoard->ActiveSelf()); }

// Closes the board, gives the prize with a show, and goes on with `next`.
static void CloseAndClaim(Action<> next) {
  // The claim is bound to the manager, not to the popup, because it runs when the popup has
  // already been hidden.
  Action<> claim = Do(&League(), [next] { League().Claim(next); });
  BaseMenu::Hide(UserLeaguePopup::identifier, {.onComplete = claim});
}

// A player who only closes the result gets the prize all the same, and the next race begins.
void UserLeaguePopup::HandleSafeChoice() {
  // A second tap while the popup closes would otherwise start a second claim.
  if (IsClosing()) return;
  // This way skips UserLeagueCompletePopup, which would have called LeaveResult, so it has to be
  // called here.
  if (isOver) CloseAndClaim([] { League().LeaveResult(); });
  else BaseMenu::Hide(identifier);
}

void UserLeaguePopup::OnPlay() {
  if (IsClosing()) return;
  // LeaveResult isn't called here: UserLeagueCompletePopup still needs the result and calls it at
  // the end of its Init.
  if (isOver) CloseAndClaim([] { BaseMenu::Show(UserLeagueCompletePopup::identifier); });
  else PlayNextLevel(identifier);
}

// ---- A new race

void UserLeagueStartPopup::OnEnable() {
  Listen(UserLeagueManager::OnStartEventUserLeague, &UserLeagueStartPopup::UpdateUI);
  // If the race ends while it is being explained, the popup closes by itself.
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
  const eLeagueType league = League().saveData.CurrentLeague;
  // Tries out a rise from the present league. In the highest league the same one comes back, and
  // then the second medal and the arrow are hidden and the goal names chests instead of a rise.
  const eLeagueType next = UserLeagueManager::CalculateNextLeague(league, eUserLeagueResultType::Upgrade);
  const bool canRise = next != league;  // not from the highest league
  medal->SetSprite(Art().GetSpriteMedal(league));
  nextMedal->SetSprite(Art().GetSpriteMedal(next));
  nextMedal->SetActive(canRise);
  arrow->SetActive(canRise);
  text->SetTerm(NameOf(kind) + "Rules_Name", {{"Goal", Terms::Get(canRise ? "RaceGoalUp_Name" : "RaceGoalChests_Name")}});
  // Replaces the rules set just above, so it must stay after them.
  if (League().IsResultMissing()) text->SetTerm(RESULT_MISSING);
  League().ShowTimeOfRace(*timeBoard);
}

void UserLeagueStartPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }
void UserLeagueStartPopup::OnPlay() { PlayNextLevel(identifier); }

// ---- Up or down

void UserLeagueCompletePopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  const UserLeagueManager::SaveData& race = League().saveData;
  // Both leagues are copied because LeaveResult ends the result below, while ChangeMedalUI needs
  // them later, when the first clip is over.
  curLeague = race.CurrentLeague;
  lastLeague = race.LastLeague;
  // This does go by Result: a Downgrade in the lowest league hides the title, though the league
  // stays the same.
  titleObject->SetActive(race.Result != eUserLeagueResultType::Downgrade);
  ShowLeague(lastLeague);
  // Not `race.Result`: nobody falls out of the lowest league, or rises above the highest.
  const auto moved = eUserLeagueResultType(int(curLeague) - int(lastLeague));
  // The cast needs result types whose values equal the step between leagues: from league 2 to 3 it
  // is 1, from 3 to 2 it is -1, and 0 if nothing changed.
  textMove->SetTerm("UserLeague" + NameOf(moved) + "_Name", {{"League", Terms::Get(TermOf(curLeague))}});
  if (curLeague == lastLeague) anim->Play("Show", true);
  else anim->Play("Turn", true).OnComplete(Do(this, [this] { ChangeMedalUI(); }));
  // Stays last, after everything here has been read from the saved race.
  League().LeaveResult();
}

void UserLeagueCompletePopup::ShowLeague(eLeagueType league) {
  medal->SetSprite(Art().GetSpriteMedal(league));
  tray->SetSprite(Art().GetSpriteTray(league));
  textLeague->SetTerm(TermOf(league));
}

void UserLeagueCompletePopup::ChangeMedalUI() {
  ShowLeague(curLeague);
  // This runs only if the leagues differ, so whoever hasn't risen has fallen.
  const bool hasRisen = curLeague > lastLeague;
  anim->Play(hasRisen ? "Rise" : "Fall", true);
  CoreGameSoundExt::PlaySound(hasRisen ? "LevelClearReward" : "Target_woosh");
}

void UserLeagueCompletePopup::HandleSafeChoice() {
  // LeaveResult has run by now, so Open no longer finds this result and looks for the next race.
  // If there is none, nothing opens.
  BaseMenu::Hide(identifier, {.onComplete = [] { UserLeaguePopup::Open(); }});
}

// ---- The first time

bool UserLeagueTutorialPopup::IsDue() {
  const ButtonMainBase* button = AreaMenuMain::I->GetButton(eButtonMainType::UserLeague);
  return League().CanShowTutorial() && League().HasDataDLC() && button && button->ActiveInTree();
}

// The buttons at home may have moved out for another greeting, and this one may stand in a folded column. But the player has
// to reach it, since the lesson darkens everything else.
static void BringIntoView(const Object* button) {
  AreaMenuMain::I->AnimPanelHandler->CheckShowHideAnim(true);
  // Only the column that directly holds the button is scrolled, and only if the button is out of
  // view.
  for (const Ref<AreaMenuMain_IconPanel>& panel : {AreaMenuMain::I->LeftPanel, AreaMenuMain::I->RightPanel})
    if (panel->content->object == button->Parent() && !panel->IsInView(button)) panel->ForceExpandScroll(button->SiblingIndex());
}

Routine UserLeagueTutorialPopup::CRShowAtHome() {
  if (!IsDue()) co_return;
  AreaMenuMain* home = AreaMenuMain::I;
  // IsDue has made sure that the button exists, so it is used below without a test. The lesson
  // counts as shown before it opens, not when it closes.
  League().SetTutorialShown();
  // Must come before the popup is shown, since Init points at the button where it stands then.
  BringIntoView(home->GetButton(eButtonMainType::UserLeague)->object);
  ShowOptions options;
  options.isShowBlackUI = false;  // The popup itself darkens all but the button.
  Home::SetShown(BaseMenu::Show(identifier, {home->GetButton(eButtonMainType::UserLeague)}, options));
}

void UserLeagueTutorialPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  // The button is the first parameter given by CRShowAtHome. Without one the pivot stays where it
  // is.
  if (auto* button = initParams.As<Component>(0)) PointsAt::Set(pivot, button->object);
}

void UserLeagueTutorialPopup::HandleSafeChoice() {
  BaseMenu::Hide(identifier, {.isDestroy = true, .onComplete = [] { UserLeaguePopup::Open(); }});
}
