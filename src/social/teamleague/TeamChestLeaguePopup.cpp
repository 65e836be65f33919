#include "social/teamleague/TeamChestLeaguePopup.h"

#include "config/ChestConfig.h"
#include "config/FlagTeamConfig.h"
#include "config/GameConfig.h"
#include "engine/animation/Tween.h"
#include "engine/data/Terms.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/balls/CoreGameSound.h"
#include "menus/main/Home.h"
#include "menus/main/MainMenu.h"
#include "menus/widgets/ChestItem.h"
#include "menus/widgets/RankList.h"
#include "menus/widgets/TimeBoardItem.h"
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
  ranks->prizesOf = [](int rank) { return League().GetPrize(rank); };
  shownRank = 0;
  ownCrest = nullptr;
  UpdateUI();
  League().UpdateConfigOnline();
}

void TeamChestLeaguePopup::UpdateUI() {
  const TeamChestLeagueManager::SaveData& now = League().saveData;
  bool isInTeam = TeamManager::IsInTeam() && now.chestInfo;
  round->SetActive(isInTeam);
  ranks->SetActive(isInTeam);
  noTeam->SetActive(!isInTeam);
  timeBoard->SetTimeOnline(League().endRoundTime());
  play->GetInChildren<Label>()->SetTerm(League().HasGift() ? "Claim_Name" : isInTeam ? "Play_Name" : "TeamLeagueJoin_Name");
  for (size_t i = 0; i < leagueChests.size(); i++) leagueChests[i]->SetUI(TeamChestLeagueManager::ChestOf(eTeamLeagueType(i)));
  if (!isInTeam) return;

  chest->SetUI(TeamChestLeagueManager::ChestOf(now.currentTeamLeague));
  textLeague->SetText(NameOfLeague(now.currentTeamLeague));
  int missing = now.chestInfo->maxScore - now.chestInfo->score;
  bool isHighest = League().GetNextLeague() == now.currentTeamLeague;
  const char* term = League().IsLastRound() ? "TeamLeagueLast_Name"
                     : missing > 0          ? isHighest ? "TeamLeagueBest_Name" : "TeamLeagueMissing_Name"
                     : isHighest            ? "TeamLeagueTop_Name"
                                            : "TeamLeagueUp_Name";
  textInfo->SetTerm(term, {{"Levels", std::to_string(missing)}, {"League", NameOfLeague(League().GetNextLeague())}});
  ShowTeams();
  ShowMasts();
}

// What the server has just told may have moved his team: its row goes there.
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
  int from = std::exchange(shownRank, League().GetCurrentTeamRanking()), score = std::exchange(shownScore, League().Score());
  if (from > 0) ranks->Climb(from, score);
}

// His own team, and those next to it. His crest climbs from where he saw it last, and goes on from there when the server answers.
void TeamChestLeaguePopup::ShowMasts() {
  constexpr float GROUND = -84, CLIMB = 150;
  const auto& teams = League().saveData.rankingList;
  int masts = int(crests.size()), count = int(teams.size());
  auto mine = std::ranges::find(teams, TeamManager::TeamID(), &ConfigTeamChestLeagueRankingInfo::teamid);
  int first = Clamp(int(mine - teams.begin()) - masts / 2, 0, std::max(0, count - masts));
  auto height = [](int score) {
    return GROUND + CLIMB * std::min(1.0f, float(score) / float(std::max(1, League().saveData.chestInfo->maxScore)));
  };
  float from = ownCrest ? ownCrest->AnchoredPosition().y : height(League().saveData.shownScore);
  for (int i = 0; i < masts; i++) {
    Image* crest = crests[size_t(i)];
    crest->SetActive(first + i < count);
    if (first + i >= count) continue;
    const ConfigTeamChestLeagueRankingInfo& team = teams[size_t(first + i)];
    if (const FlagTeamConfigItem* flag = GameConfig::I->flagTeamConfig->GetConfig(team.icon)) crest->SetSprite(flag->Flag);
    Vec2 to = {crest->object->AnchoredPosition().x, height(team.score)};
    Tweens::Kill(crest->object);
    crest->object->SetLocalScale(TeamManager::IsPlayerInTeam(team.teamid) ? 1.3f : 1.0f);
    if (!TeamManager::IsPlayerInTeam(team.teamid)) {
      crest->object->SetAnchoredPosition(to);
      continue;
    }
    own->SetAnchoredPosition({to.x, own->AnchoredPosition().y});
    ownCrest = crest->object;
    ownCrest->SetAnchoredPosition({to.x, from});
    Tween climb = Tweens::MoveAnchored(ownCrest, to, 1).SetDelay(0.4f).SetEase(eEase::InOutQuad);
    if (to.y > from) climb.OnStart(Do(this, [] { CoreGameSoundExt::PlaySound("flagAppear"); }));
  }
  League().SetShown();
}

void TeamChestLeaguePopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }

void TeamChestLeaguePopup::OnPlay() {
  if (IsClosing()) return;
  if (League().HasGift()) return League().ClaimGifts();
  BaseMenu::Hide(identifier, {.onComplete = [] {
    if (TeamManager::IsInTeam()) Home::PlayNextLevel();
    else MainMenu::ChooseAreaMenu(eAreaMenu::Team);
  }});
}

// ---- In the chat

void TeamChestLeagueChatButton::OnEnable() {
  Listen(TeamChestLeagueManager::OnBoardChanged, &TeamChestLeagueChatButton::UpdateUI);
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
  timeBoard->SetTimeOnline(League().endRoundTime());
}

void TeamChestLeagueMain::OnButtonClicked() {
  ButtonMainBase::OnButtonClicked();
  if (GameManager::CheckNetwork()) BaseMenu::Show(TeamChestLeaguePopup::identifier);
}
