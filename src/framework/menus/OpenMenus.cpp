/*
 * Keeps the open menus in one array of stacks, indexed by layer. On() first drops the references
 * that have become null, and the methods that work with the top or with places go through it, so
 * they count living menus only. All and Find are const and can't drop anything, so they skip null
 * references instead.
 */
#include "framework/menus/OpenMenus.h"

#include <cassert>

const OpenMenus::Stack& OpenMenus::On(eUILayer layer) {
  Stack& stack = stacks[int(layer)];
  std::erase_if(stack, [](const Ref<BaseUIMenu>& menu) { return !menu; });
  return stack;
}

BaseUIMenu* OpenMenus::Top(eUILayer layer) {
  const Stack& stack = On(layer);
  return stack.empty() ? nullptr : stack.back().Get();
}

BaseUIMenu* OpenMenus::BelowTop(eUILayer layer) {
  const Stack& stack = On(layer);
  return stack.size() > 1 ? stack[stack.size() - 2].Get() : nullptr;
}

std::vector<BaseUIMenu*> OpenMenus::All() const {
  std::vector<BaseUIMenu*> all;
  for (const Stack& stack : stacks)
    for (const Ref<BaseUIMenu>& menu : stack)
      if (menu) all.push_back(menu);
  return all;
}

BaseUIMenu* OpenMenus::Find(const std::string& identifier) const {
  for (const Stack& stack : stacks)
    for (const Ref<BaseUIMenu>& menu : stack)
      if (menu && menu->UIIdentifier == identifier) return menu;
  return nullptr;
}

void OpenMenus::Add(BaseUIMenu* menu) { stacks[int(menu->UILayer)].push_back(menu); }

bool OpenMenus::Remove(const BaseUIMenu* menu) {
  return std::erase_if(stacks[int(menu->UILayer)], [&](const Ref<BaseUIMenu>& each) { return each == menu; }) > 0;
}

int OpenMenus::PlaceOf(const BaseUIMenu* menu) {
  const Stack& stack = On(menu->UILayer);
  // For a menu that isn't in the stack, this is the size of the stack.
  return int(std::ranges::find_if(stack, [&](const Ref<BaseUIMenu>& each) { return each == menu; }) - stack.begin());
}

void OpenMenus::Insert(BaseUIMenu* menu, int place) {
  assert(place >= 0);
  const int count = int(On(menu->UILayer).size());
  Stack& stack = stacks[int(menu->UILayer)];
  // The stack may have become shorter since the place was noted. Place 3 in a stack of 2 puts the
  // menu on top.
  stack.insert(stack.begin() + std::min(place, count), menu);
}

void OpenMenus::Clear() {
  for (Stack& stack : stacks) stack.clear();
}
