// IconNotifyManager.h: the badges on the main menu's tabs and buttons. A feature tells by a source whether something new waits in
// it, and calls VerifyActiveIcon whenever that may have changed; badges (IconNotifyItem) are lit while any of their kinds is on.
//
//   IconNotifyManager::I->RegisterSourceIconNotify(IconNotifyType::INBOX, [] { return OnlineManager::I->HasNewGiftInbox(); });
#pragma once
#include "framework/core/Singleton.h"

ENUM(IconNotifyType, NOTIFY_MISSION_PASS, INBOX, COLLECTION, RANKING, WEEKLY_CONTEST, DECORATION, TEAM, TEAM_GIFT)

class IconNotifyManager : public ManualSingletonMono<IconNotifyManager> {
  FIELDS(IconNotifyManager)
  using Source = bool (*)();
  int serverNotifyMark = 0;  // what the server has just told; see ResponsePostUserData
  Event<> onChanged;

  void Load() {}
  void Awake() override;
  void Update() override;  // asks the server now and then, while the player is at home
  // `isGift`: for kinds that are something to take only at times.
  void RegisterSourceIconNotify(IconNotifyType icon, Source isActive, Source isGift = nullptr);
  // Looks again whether this kind has something new. Without a source nothing changes.
  void VerifyActiveIcon(IconNotifyType icon);
  bool IsActiveIcon(IconNotifyType icon) const { return notifyAllStatus >> int(icon) & 1; }
  // Is it something to take, and not only new?
  bool IsGift(IconNotifyType icon) const;

 private:
  void OnServerMark(int mark);
  void OnTeamNewsChanged(bool isSeen);
  void OnInternetStatusChanged(bool online);

  Map<IconNotifyType, Source> sources, gifts;
  int notifyAllStatus = 0;  // a bit for each kind
  double lastLook = 0;      // for news
};
