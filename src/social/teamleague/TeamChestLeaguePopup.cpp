// TeamChestLeaguePopup.cpp: shows the teams of the league on their masts and in a list.
#include "social/teamleague/TeamChestLeaguePopup.h"

#include "config/GameConfig.h"
#include "config/players/FlagTeamConfig.h"
#include "config/rewards/ChestConfig.h"
#include "engine/data/Terms.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "level/effects/CoreGameSound.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "menus/home/Home.h"
#include "menus/main/MainMenu.h"
#include "menus/rankings/RankList.h"
#include "menus/rewards/ChestItem.h"
#include "online/api/TeamManager.h"
#include "social/teamleague/TeamChestLeagueManager.h"
#include "startup/GameManager.h"

FIELDS_OF(TeamChestLeaguePopup, timeBoard, round, noTeam, crests, own, chest, leagueChests, textLeague, textInfo, ranks, play)
FIELDS_OF(TeamChestLeagueMain)
FIELDS_OF(TeamChestLeagueChatButton, button, textRank)
METHODS_OF(TeamChestLeaguePopup, OnPlay)
METHODS_OF(TeamChestLeagueChatButton, OnTap)
eDynamicEventType TeamChestLeagueMain::eventType() const { return TeamChestLeagueManager::TYPE; }

static TeamChestLeagueManager& League() { return *TeamChestLeagueManager::I; }
static std::string NameOfLeague(eTeamLeagueType league) { return Terms::Get("Team" + NameOf(league) + "League_Name"); }

void TeamChestLeaguePopup::OnEnable() { Listen(TeamChestLeagueManager::OnBoardChanged, &TeamChestLeaguePopup::UpdateUI); }

void TeamChestLeaguePopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  League().SetHasShownNotify(true);
  // Must be set before UpdateUI below, which fills the list through ShowTeams.
  ranks->prizesOf = [](int rank) { return League().GetPrize(rank); };
  // Both resets make a reopened popup start afresh. With rank 0, ShowTeams skips the move of the
  // row, and without ownCrest, ShowMasts starts the climb from the saved shownScore rather than
  // from wherever the crest hung before.
  shownRank = 0;
  ownCrest = nullptr;
  UpdateUI();
  // Comes after the first drawing, so the player sees the saved board at once. Each later
  // OnBoardChanged runs UpdateUI again.
  League().UpdateConfigOnline();
}

void TeamChestLeaguePopup::UpdateUI() {
  const TeamChestLeagueManager::SaveData& now = League().saveData;
  // Being in a team isn't enough, since chestInfo can still be null. TermOfInfo and HeightOf read
  // it without a check, so they may run only past the early return below.
  const bool isInTeam = TeamManager::IsInTeam() && now.chestInfo;
  round->SetActive(isInTeam);
  ranks->SetActive(isInTeam);
  noTeam->SetActive(!isInTeam);
  League().ShowTimeOfRound(*timeBoard);
  Label* playText = play->GetInChildren<Label>();
  // A waiting gift comes before membership, in the same order as in OnPlay, so the label tells
  // what a tap will do.
  if (League().HasGift()) playText->SetTerm("Claim_Name");
  else playText->SetTerm(isInTeam ? "Play_Name" : "TeamLeagueJoin_Name");
  // The index is taken as the league, so leagueChests must stand in the order of eTeamLeagueType.
  for (size_t i = 0; i < leagueChests.size(); i++) leagueChests[i]->SetUI(TeamChestLeagueManager::ChestOf(eTeamLeagueType(i)));
  if (!isInTeam) return;

  chest->SetUI(TeamChestLeagueManager::ChestOf(now.currentTeamLeague));
  textLeague->SetText(NameOfLeague(now.currentTeamLeague));
  // A score of 35 out of 50 leaves 15. At a full chest this is 0 or less, and TermOfInfo then
  // picks a term other than the one for missing levels.
  const int missingLevels = now.chestInfo->maxScore - now.chestInfo->score;
  textInfo->SetTerm(TermOfInfo(), {{"Levels", std::to_string(missingLevels)}, {"League", NameOfLeague(League().GetNextLeague())}});
  ShowTeams();
  ShowMasts();
}

// What the team can reach in this round.
const char* TeamChestLeaguePopup::TermOfInfo() const {
  const TeamChestLeagueManager::SaveData& now = League().saveData;
  const bool isChestFull = now.chestInfo->score >= now.chestInfo->maxScore;
  // GetNextLeague giving back the current league is the sign that there is none above it.
  const bool isHighestLeague = League().GetNextLeague() == now.currentTeamLeague;
  // The last round overrules the other cases, even a full chest.
  if (League().IsLastRound()) return "TeamLeagueLast_Name";
  if (isChestFull) return isHighestLeague ? "TeamLeagueTop_Name" : "TeamLeagueUp_Name";
  return isHighestLeague ? "TeamLeagueBest_Name" : "TeamLeagueMissing_Name";
}

// If the server tells another place than the list has shown, the row of the player's team moves there.
void TeamChestLeaguePopup::ShowTeams() {
  std::vector<RankPlace> places;
  for (const ConfigTeamChestLeagueRankingInfo& team : League().saveData.rankingList)
    places.push_back({.rank = team.rank,
                      .score = team.score,
                      .isOwn = TeamManager::IsPlayerInTeam(team.teamid),
                      .chest = ChestConfig::GetRankingChestType(team.rank),
                      .id = team.teamid,
                      .name = team.name,
                      .flagId = team.icon});
  ranks->isRunning = ranks->isOwnFirst = true;
  ranks->Show(places);
  // Climb needs the place and score from the previous call, so they are overwritten only after it.
  // On the first call there is no earlier place, and the row stays where Show has put it.
  if (shownRank > 0) ranks->Climb(shownRank, shownScore);
  shownRank = League().GetCurrentTeamRanking();
  shownScore = League().Score();
}

// How high a crest with this score hangs on its mast.
static float HeightOf(int score) {
  constexpr float GROUND = -84, CLIMB = 150;
  // At least 1, so that a maxScore of 0 can't divide by zero. With a maxScore of 50, a score of 0
  // hangs at -84, 25 at -9, and 50 or more at 66, the top.
  const int fullScore = std::max(1, League().saveData.chestInfo->maxScore);
  return GROUND + CLIMB * std::min(1.0f, float(score) / float(fullScore));
}

// The masts are for the player's team and the teams next to it in the list.
void TeamChestLeaguePopup::ShowMasts() {
  const std::vector<ConfigTeamChestLeagueRankingInfo>& teams = League().saveData.rankingList;
  // If the team isn't in the list, ownPlace equals count. No mast matches it then, the marker is
  // hidden, and the masts show the end of the list.
  const auto ownTeam = std::ranges::find(teams, TeamManager::TeamID(), &ConfigTeamChestLeagueRankingInfo::teamid);
  const int masts = int(crests.size()), count = int(teams.size()), ownPlace = int(ownTeam - teams.begin());
  // Keeps the own team in the middle unless it is near an end of the list. With 5 masts and 20
  // teams, index 10 starts at 8, index 1 at 0 and index 19 at 15. With fewer teams than masts it
  // starts at 0, and the spare crests are hidden.
  const int first = Clamp(ownPlace - masts / 2, 0, std::max(0, count - masts));
  // The own crest climbs from where the player saw it last. If the server answers while it climbs, it goes on from there.
  const float ownHeightBefore = ownCrest ? ownCrest->AnchoredPosition().y : HeightOf(League().saveData.shownScore);
  own->SetActive(ownTeam != teams.end());
  for (int i = 0; i < masts; i++) {
    Image* crest = crests[size_t(i)];
    const int place = first + i;
    const bool hasTeam = place < count;
    crest->SetActive(hasTeam);
    if (hasTeam) ShowCrest(crest, teams[size_t(place)]);
    // Comes after ShowCrest, whose scale and position it replaces for the own crest.
    if (hasTeam && place == ownPlace) LetOwnCrestClimb(crest->object, ownHeightBefore, HeightOf(ownTeam->score));
  }
  // Last, so that the saved shownScore has already been read for the starting height.
  League().SetShown();
}

void TeamChestLeaguePopup::ShowCrest(Image* crest, const ConfigTeamChestLeagueRankingInfo& team) {
  const FlagTeamConfigItem* flag = GameConfig::I->flagTeamConfig->GetConfig(team.icon);
  if (flag) crest->SetSprite(flag->Flag);
  // A crest is reused for whichever team now falls to its mast. A climb still running from the
  // last update would go on moving it away from the position set below.
  Tweens::Kill(crest->object);
  crest->object->SetLocalScale(1);
  crest->object->SetAnchoredPosition({crest->object->AnchoredPosition().x, HeightOf(team.score)});
}

void TeamChestLeaguePopup::LetOwnCrestClimb(Object* crest, float from, float to) {
  constexpr float OWN_SCALE = 1.3f;
  constexpr float CLIMB_DELAY = 0.4f, CLIMB_TIME = 1;  // seconds
  const float mast = crest->AnchoredPosition().x;
  ownCrest = crest;
  own->SetAnchoredPosition({mast, own->AnchoredPosition().y});
  crest->SetLocalScale(OWN_SCALE);
  // The tween waits 0.4 seconds before it starts. Without this line the crest would hang at its
  // final height during the wait, and then jump down.
  crest->SetAnchoredPosition({mast, from});
  Tween climb = Tweens::MoveAnchored(crest, {mast, to}, CLIMB_TIME).SetDelay(CLIMB_DELAY).SetEase(eEase::InOutQuad);
  // A crest that stays or sinks moves without the sound.
  if (to > from) climb.OnStart(Do(this, [] { CoreGameSoundExt::PlaySound("flagAppear"); }));
}

void TeamChestLeaguePopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }

void TeamChestLeaguePopup::OnPlay() {
  // A second tap while the popup closes would otherwise claim or hide again.
  if (IsClosing()) return;
  if (League().HasGift()) return League().ClaimGifts();
  // Membership is looked up when the popup has closed, not at the tap, so a change in between
  // still leads to the right place.
  BaseMenu::Hide(identifier, {.onComplete = [] {
    if (TeamManager::IsInTeam()) Home::PlayNextLevel();
    else MainMenu::ChooseAreaMenu(eAreaMenu::Team);
  }});
}

// ---- In the chat

void TeamChestLeagueChatButton::OnEnable() {
  Listen(TeamChestLeagueManager::OnBoardChanged, &TeamChestLeagueChatButton::UpdateUI);
  // Listen covers only later changes, so the present state is drawn here.
  UpdateUI();
}

void TeamChestLeagueChatButton::UpdateUI() {
  button->SetActive(League().CanShowInChat());
  textRank->SetText(std::to_string(League().GetCurrentTeamRanking()));
}

void TeamChestLeagueChatButton::OnTap() {
  if (GameManager::CheckNetwork()) BaseMenu::Show(TeamChestLeaguePopup::identifier);
}

// ---- The button

bool TeamChestLeagueMain::CanShow() const { return League().CanShowInMain(); }

void TeamChestLeagueMain::UpdateUI() {
  ButtonMainBase::UpdateUI();
  League().ShowTimeOfRound(*timeBoard);
}

void TeamChestLeagueMain::OnButtonClicked() {
  ButtonMainBase::OnButtonClicked();
  if (GameManager::CheckNetwork()) BaseMenu::Show(TeamChestLeaguePopup::identifier);
}
