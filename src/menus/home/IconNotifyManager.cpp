/*
 * Keeps one bit per kind of news in notifyAllStatus and lets registered functions decide it. Team
 * news, a change of area and the home's greeting lead to VerifyActiveIcon, which asks the source,
 * sets or clears the bit and raises onChanged, whereupon badges read the bits. A kind without a
 * source can't light up, so registration has to come first. Apart from that, Update sends a
 * request at intervals.
 */
#include "menus/home/IconNotifyManager.h"

#include "engine/core/Clock.h"
#include "engine/files/Preferences.h"
#include "framework/core/PlayerPreference.h"
#include "menus/home/Home.h"
#include "menus/main/MainMenu.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamManager.h"
#include "player/GameData.h"
#include "services/server/InternetChecker.h"

ENUM_NAMES(IconNotifyType)
FIELDS_OF(IconNotifyManager, serverNotifyMark)

static const PlayerPreference TEAMS_SEEN("TeamsSeen");  // The player has looked at the teams since they opened.
// Teams stop being new as soon as a team id is cached or TEAMS_SEEN is set, whichever comes first.
static bool AreTeamsNew() {
  const bool hasTeam = !OnlineManager::I->CacheTeamid().empty();
  return TeamManager::IsUnlockTeam() && !hasTeam && Preferences::GetInt(TEAMS_SEEN) == 0;
}

void IconNotifyManager::Awake() {
  ManualSingletonMono::Awake();
  OnlineManager::EventServerIconNotifyMark.Add(this, &IconNotifyManager::OnServerMark);
  InternetChecker::OnInternetStatusChanged.Add(this, &IconNotifyManager::OnInternetStatusChanged);
  GameData::OnTeamNewsChanged.Add(this, &IconNotifyManager::OnTeamNewsChanged);
  MainMenu::OnChangeAreaMenu.Add(this, &IconNotifyManager::OnChangeAreaMenu);
  Home::OnStartPass.Add(this, &IconNotifyManager::OnHomeGreets);
  RegisterSourceIconNotify(IconNotifyType::TEAM, [] {
    const bool hasTeamNews = GameData::isNotifyChat || I->serverNotifyMark & ResponsePostUserData::SRV_ICON_NOTIFY_MARK_TEAM;
    return hasTeamNews || AreTeamsNew();
  });
  RegisterSourceIconNotify(IconNotifyType::TEAM_GIFT, [] { return GameData::isNotifyGiftBox; });
}

// ---- From the server

void IconNotifyManager::OnServerMark(int mark) {
  // Stored first, so that a TEAM check during the calls below would already read the new bits.
  serverNotifyMark = mark;
  GameData::I->CheckHasNotifyChat();
  if (mark & ResponsePostUserData::SRV_ICON_NOTIFY_MARK_INBOX) OnlineManager::I->UpdateGiftData();
}

void IconNotifyManager::OnTeamNewsChanged(bool isSeen) {
  // Drops all bits of the server, not only the team's. It must precede the checks, since the TEAM
  // source reads them.
  if (isSeen) serverNotifyMark = 0;
  VerifyActiveIcon(IconNotifyType::TEAM);
  VerifyActiveIcon(IconNotifyType::TEAM_GIFT);
}

// Sends the player's name and picture, which may have changed while there was no network.
void IconNotifyManager::OnInternetStatusChanged(bool online) {
  if (online) OnlineManager::I->PostProfile();
}

void IconNotifyManager::OnChangeAreaMenu(eAreaMenu, eAreaMenu now) {
  const bool seesTeams = now == eAreaMenu::Team && AreTeamsNew();
  if (!seesTeams) return;
  // Written before the check, because AreTeamsNew reads it. The other way round the badge would
  // stay lit until the next check.
  Preferences::SetInt(TEAMS_SEEN, 1);
  VerifyActiveIcon(IconNotifyType::TEAM);
}

// The last level may have opened the teams.
void IconNotifyManager::OnHomeGreets() { VerifyActiveIcon(IconNotifyType::TEAM); }

// Asks the server now and then whether there is news from the team.
void IconNotifyManager::Update() {
  constexpr double SECONDS_BETWEEN_UPDATES = 30;
  // lastServerUpdate begins at 0, so the first turn comes no earlier than 30 seconds after the
  // start. A turn in which neither branch below sends anything is used up all the same.
  if (Clock::SinceStart() - lastServerUpdate < SECONDS_BETWEEN_UPDATES) return;
  lastServerUpdate = Clock::SinceStart();
  if (!TeamManager::IsMyTeamInfoUpdated() && OnlineManager::CanRequestAPI()) TeamManager::UpdateMyTeamInfo();
  else if (MainMenu::IsHomeInFront() && TeamManager::IsInTeam()) OnlineManager::I->PostProfile();
}

// ---- The badges

void IconNotifyManager::RegisterSourceIconNotify(IconNotifyType icon, Source isActive, Source isGift) {
  sources.Set(icon, isActive);
  gifts.Set(icon, isGift);
}

bool IconNotifyManager::IsGift(IconNotifyType icon) const {
  // A registered function has the last word, even when it answers false for a kind in the list
  // below.
  const Source isGift = gifts.Get(icon);
  if (isGift) return isGift();
  return icon == IconNotifyType::NOTIFY_MISSION_PASS || icon == IconNotifyType::INBOX || icon == IconNotifyType::TEAM_GIFT;
}

void IconNotifyManager::VerifyActiveIcon(IconNotifyType icon) {
  Source isActive = sources.Get(icon);
  if (!isActive) return;
  // A kind with the value 6 owns bit 1 << 6 = 64, which IsActiveIcon shifts back down by 6.
  const int bit = 1 << int(icon);
  if (isActive()) notifyAllStatus |= bit;
  else notifyAllStatus &= ~bit;
  // Raised even if the bit stayed the same, so listeners must bear repeated calls.
  onChanged();
}
