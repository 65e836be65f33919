#include "online/api/OnlineManager.h"

Task<> OnlineManager::PostProfileBackup(Action<> callback) {
  callback();
  co_return;
}
