// OpenMenus.h: the menus that are open, in a stack for each layer. Menus that were destroyed leave it by themselves.
#pragma once
#include "framework/menus/BaseUIMenu.h"

class OpenMenus {
 public:
  using Stack = std::vector<Ref<BaseUIMenu>>;
  const Stack& On(eUILayer layer);  // The top menu is at the end.
  BaseUIMenu* Top(eUILayer layer);  // null if there is none
  BaseUIMenu* BelowTop(eUILayer layer);
  std::vector<BaseUIMenu*> All() const;  // from the lowest to the highest
  BaseUIMenu* Find(const std::string& identifier) const;

  void Add(BaseUIMenu* menu);
  // Returns false if the menu wasn't open.
  bool Remove(const BaseUIMenu* menu);
  int PlaceOf(const BaseUIMenu* menu);  // in the stack of its layer, from 0
  void Insert(BaseUIMenu* menu, int place);
  void Clear();

 private:
  static constexpr int LAYERS = 4;  // of eUILayer
  Stack stacks[LAYERS];
};
