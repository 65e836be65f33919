// AreaMenuOnlineBase.h: an area of the main menu that lives by the game server. Without it the area shows a notice in place of its
// content, and comes back by itself.
#pragma once
#include "menus/main/AreaMenuBase.h"
#include "online/transport/ServerStatusChecker.h"

class AreaMenuOnlineBase : public AreaMenuBase {
  FIELDS(AreaMenuOnlineBase)
  Ref<Object> ContentNoNetwork;
  std::vector<Ref<Object>> ContentNetwork;

  static bool IsNetworkAvailable();
  bool IsInFront() const;  // the player is here
  void UpdateUI(bool isUpdateAll) override;
  void OnHideUI() override;
  Task<> Preload() override;
  void OnEnable() override;

 private:
  void OnStatusChanged(eServerStatusType before, eServerStatusType now);
  void OnInternetStatusChanged();
  bool isPreloading = false;  // the loading screen still covers it
};
