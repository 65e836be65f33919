#include "menus/home/IconNotifyManager.h"

#include "engine/core/Clock.h"
#include "menus/main/MainMenu.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamManager.h"
#include "player/GameData.h"
#include "services/server/InternetChecker.h"

ENUM_NAMES(IconNotifyType)
FIELDS_OF(IconNotifyManager, serverNotifyMark)

void IconNotifyManager::Awake() {
  ManualSingletonMono::Awake();
  OnlineManager::EventServerIconNotifyMark.Add(this, &IconNotifyManager::OnServerMark);
  InternetChecker::OnInternetStatusChanged.Add(this, &IconNotifyManager::OnInternetStatusChanged);
  GameData::OnTeamNewsChanged.Add(this, &IconNotifyManager::OnTeamNewsChanged);
  RegisterSourceIconNotify(IconNotifyType::TEAM, [] {
    return GameData::isNotifyChat || I->serverNotifyMark & ResponsePostUserData::SRV_ICON_NOTIFY_MARK_TEAM;
  });
  RegisterSourceIconNotify(IconNotifyType::TEAM_GIFT, [] { return GameData::isNotifyGiftBox; });
}

// ---- From the server

void IconNotifyManager::OnServerMark(int mark) {
  serverNotifyMark = mark;
  GameData::I->CheckHasNotifyChat();
  if (mark & ResponsePostUserData::SRV_ICON_NOTIFY_MARK_INBOX) OnlineManager::I->UpdateGiftData();
}

void IconNotifyManager::OnTeamNewsChanged(bool isSeen) {
  if (isSeen) serverNotifyMark = 0;
  VerifyActiveIcon(IconNotifyType::TEAM);
  VerifyActiveIcon(IconNotifyType::TEAM_GIFT);
}

// Sends the player's name and picture, which may have changed while there was no network.
void IconNotifyManager::OnInternetStatusChanged(bool online) {
  if (online) OnlineManager::I->PostProfile();
}

// Asks the server now and then whether there is news from the team.
void IconNotifyManager::Update() {
  constexpr double SECONDS_BETWEEN_UPDATES = 30;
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
  const Source isGift = gifts.Get(icon);
  if (isGift) return isGift();
  return icon == IconNotifyType::NOTIFY_MISSION_PASS || icon == IconNotifyType::INBOX || icon == IconNotifyType::TEAM_GIFT;
}

void IconNotifyManager::VerifyActiveIcon(IconNotifyType icon) {
  Source isActive = sources.Get(icon);
  if (!isActive) return;
  const int bit = 1 << int(icon);
  if (isActive()) notifyAllStatus |= bit;
  else notifyAllStatus &= ~bit;
  onChanged();
}
