// MenuStore.h: the closed menus. They are kept, so that each opens at once the next time.
#pragma once
#include "engine/core/Map.h"
#include "engine/core/Ref.h"

class BaseUIMenu;

class MenuStore {
 public:
  void Add(BaseUIMenu* menu);
  // The closed menu of this identifier; null if there is none. If there are several, it is the one that was closed last.
  BaseUIMenu* Find(const std::string& identifier) const;
  // The same, and takes it out of the store.
  BaseUIMenu* Take(const std::string& identifier);
  // Takes out all menus of this identifier.
  void Forget(const std::string& identifier) { closed.Remove(identifier); }

  void Destroy(const std::string& identifier);
  // Destroys all menus that may be destroyed while they are closed (BaseUIMenu::CanDestroy).
  void DestroyUnneeded();
  void DestroyAll();
  void Clear() { closed.Clear(); }

 private:
  Map<std::string, std::vector<Ref<BaseUIMenu>>> closed;  // by identifier, the one that was closed last at the end
};
