// NetworkErrorTab.h: covers an online menu while there is no network, or while the servers are closed, and says so.
#pragma once
#include "framework/ui/BaseUIComp.h"
#include "services/server/ServerStatusChecker.h"

class NetworkErrorTab : public BaseUIComp {
  FIELDS(NetworkErrorTab)
  Ref<Object> GroupNoInternet, GroupMaintain;
  Ref<class Label> textNoInternet;
  Ref<Object> backgroundObject;                // the ground behind both texts
  bool showNoInternetWhenDontMatchCase =
      true; // If neither is the case: the menu shows this tab only after a failure, so that counts as "no network".

  void OnEnable() override;

 private:
  void OnStatus(eServerStatusType before, eServerStatusType now);
  void Refresh();
};
