#include "shop/SubScriptionManager.h"

#include "startup/GameManager.h"

FIELDS_OF(SubScriptionManager, subscribed)

bool SubScriptionManager::IsHaveSubScription() const { return GameManager::IsPremium || subscribed; }

void SubScriptionManager::SaveSubInfo(const std::string& packageName) {
  subscribed = true;
  EventOnUpdateUISubScription();
}
