/*
 * Keeps closed menus in lists by identifier; Add appends at the back and Take searches from there,
 * so the menu closed last is used again first.
 */
#include "framework/menus/MenuStore.h"

#include "framework/menus/BaseUIMenu.h"

void MenuStore::Add(BaseUIMenu* menu) { closed[menu->UIIdentifier].push_back(menu); }

// Menus may have been destroyed while they were closed.
BaseUIMenu* MenuStore::Find(const std::string& identifier) const {
  const std::vector<Ref<BaseUIMenu>>* menus = closed.Find(identifier);
  if (!menus) return nullptr;
  const auto last = std::find_if(menus->rbegin(), menus->rend(), [](const Ref<BaseUIMenu>& menu) { return bool(menu); });
  return last == menus->rend() ? nullptr : last->Get();
}

BaseUIMenu* MenuStore::Take(const std::string& identifier) {
  BaseUIMenu* menu = Find(identifier);
  if (menu) std::erase(closed[identifier], Ref(menu));
  return menu;
}

void MenuStore::Destroy(const std::string& identifier) {
  // A copy, since Forget drops the list before its menus are destroyed.
  const std::vector<Ref<BaseUIMenu>> menus = closed.Get(identifier);
  Forget(identifier);
  for (const Ref<BaseUIMenu>& menu : menus)
    if (menu) ::Destroy(menu->object);
}

void MenuStore::DestroyUnneeded() {
  for (auto& [identifier, menus] : closed)
    std::erase_if(menus, [](const Ref<BaseUIMenu>& menu) {
      // Entries whose menu is gone already are dropped as well; a living menu stays unless it has
      // CanDestroy.
      if (menu && !menu->CanDestroy) return false;
      if (menu) ::Destroy(menu->object);
      return true;
    });
}

void MenuStore::DestroyAll() {
  // The store is emptied first, so nothing that runs during the destruction finds a menu that is
  // about to go.
  const auto menusByIdentifier = std::move(closed);
  closed = {};
  for (const auto& [identifier, menus] : menusByIdentifier)
    for (const Ref<BaseUIMenu>& menu : menus)
      if (menu) ::Destroy(menu->object);
}
