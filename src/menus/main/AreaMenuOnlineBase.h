// AreaMenuOnlineBase.h: an area of the main menu that needs the game server. Without it the area shows a notice in place of
// its content. The content comes back by itself when the server answers again.
#pragma once
#include "menus/main/AreaMenuBase.h"
#include "services/server/ServerStatusChecker.h"

class AreaMenuOnlineBase : public AreaMenuBase {
  FIELDS(AreaMenuOnlineBase)
  Ref<Object> ContentNoNetwork;             // the notice
  std::vector<Ref<Object>> ContentNetwork;  // the content

  // Ask this before showing what only the server knows.
  static bool IsNetworkAvailable();
  // There is a network, but the servers don't answer, or are closed.
  static bool IsServerSilent();
  // Is this the area that the player sees?
  bool IsInFront() const;
  void UpdateUI(bool isUpdateAll) override;
  void OnHideUI() override;
  Task<> Preload() override;
  void OnEnable() override;

 protected:
  void ShowNotice(bool isShown);  // in place of the content

 private:
  void OnStatusChanged(eServerStatusType before, eServerStatusType now);
  void OnInternetStatusChanged();
  bool isPreloading = false;  // The loading screen still covers the area.
};
