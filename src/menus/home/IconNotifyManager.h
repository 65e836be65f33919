// IconNotifyManager.h: knows for the badges on the main menu (IconNotifyItem.h) where something new waits for the player. A
// feature hands in a function that answers for it, and calls VerifyActiveIcon whenever the answer may have changed.
//
//   IconNotifyManager::I->RegisterSourceIconNotify(IconNotifyType::INBOX,
//                                                  [] { return OnlineManager::I->HasNewGiftInbox(); });
#pragma once
#include "framework/core/Singleton.h"

enum class eAreaMenu : int;

ENUM(IconNotifyType, NOTIFY_MISSION_PASS, INBOX, COLLECTION, RANKING, WEEKLY_CONTEST, DECORATION, TEAM, TEAM_GIFT)

class IconNotifyManager : public ManualSingletonMono<IconNotifyManager> {
  FIELDS(IconNotifyManager)
  using Source = bool (*)();
  int serverNotifyMark = 0;  // the bits SRV_ICON_NOTIFY_MARK_… (ResponsePostUserData) of the server's last answer
  Event<> onChanged;         // A badge may look different now.

  void Load() {}
  void Awake() override;
  void Update() override;
  // `isGift` answers whether the news is something to take. Without it the kind itself decides: see IsGift.
  void RegisterSourceIconNotify(IconNotifyType icon, Source isActive, Source isGift = nullptr);
  // Asks the source of this kind again. Does nothing if there is none.
  void VerifyActiveIcon(IconNotifyType icon);
  bool IsActiveIcon(IconNotifyType icon) const { return notifyAllStatus >> int(icon) & 1; }
  // Is it something to take, and not only new?
  bool IsGift(IconNotifyType icon) const;

 private:
  void OnServerMark(int mark);
  void OnTeamNewsChanged(bool isSeen);
  void OnInternetStatusChanged(bool online);
  void OnChangeAreaMenu(eAreaMenu before, eAreaMenu now);
  void OnHomeGreets();

  Map<IconNotifyType, Source> sources, gifts;
  int notifyAllStatus = 0;      // a bit for each kind: something new waits there
  double lastServerUpdate = 0;  // in seconds since the start
};
