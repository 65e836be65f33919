// NetworkErrorTab.h: covers what can't be shown: there is no network, or the servers are closed. Part of online menus.
#pragma once
#include "framework/ui/BaseUIComp.h"
#include "online/transport/ServerStatusChecker.h"

class NetworkErrorTab : public BaseUIComp {
  FIELDS(NetworkErrorTab)
  Ref<Object> GroupNoInternet, GroupMaintain;
  Ref<Object> backgroundObject;                // behind both
  bool showNoInternetWhenDontMatchCase = true; // its menu shows this only when something has failed

  void OnEnable() override;

 private:
  void OnStatus(eServerStatusType before, eServerStatusType now);
  void Refresh();
};
