#include "startup/GameManager.h"

#include "engine/core/DeviceInfo.h"
#include "framework/ui/BaseMenu.h"

FIELDS_OF(GameManager, hasShowNight, useDragonBallInPvp, tryGunIndex, resetLevelChestWhenGetRewardLevelChest,
          startAndEndLevelChestByServer, startAndEndStarChestByServer)

bool GameManager::CheckNetwork(const Action<>& onSuccess, const Action<>& onFail, const Action<>& onCallback) {
  if (DeviceInfo::Online()) {
    onSuccess();
    return true;
  }
  BaseMenu::Show("Popup/NoNetworkPopup", {onCallback});
  onFail();
  return false;
}
