/*
 * Lets registered buttons fly in turn and sees to it that the two actions of a flight are run
 * once. The static list, shared by all buttons, gives each its place, and CRWaitToFly turns that
 * place into a delay. PlayAnim then stores the actions; the clip runs them through UpdateProgress
 * and PlaySoundEffect, and Stop runs what is left. ResetRegister has to come before the buttons
 * register, since it empties the list.
 */
#include "menus/main/AreaMenuMain_FlyItemHandler.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/core/Log.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/HandleAnim.h"
#include "gameplay/balls/CoreGameSound.h"
#include "menus/main/AreaMenuMain_AnimPanelHandler.h"
#include "menus/main/MainMenu.h"
#include "menus/popups/LoadingMenu.h"

FIELDS_OF(AreaMenuMain_FlyItemHandler, priority)
METHODS_OF(AreaMenuMain_FlyItemHandler, UpdateProgress, PlaySoundStart, PlaySoundEffect)

void AreaMenuMain_FlyItemHandler::Awake() { anim = Get<ClipPlayer>(); }

// ---- Turns

void AreaMenuMain_FlyItemHandler::ResetRegister() {
  registedItems.clear();
  isSorted = false;
  canFly = false;
}

// Also true for a button that only waits, since Register sets its flag before its turn comes.
// Destroyed buttons stay in the list until GetWaitTime clears them out, hence the null check.
bool AreaMenuMain_FlyItemHandler::AnyFlying() {
  return std::ranges::any_of(registedItems, [](const auto& item) { return item && item->isFlying; });
}

void AreaMenuMain_FlyItemHandler::Register() {
  if (std::ranges::find(registedItems, Ref(this)) == registedItems.end()) registedItems.push_back(this);
  isFlying = true;
}

float AreaMenuMain_FlyItemHandler::GetWaitTime() {
  std::erase_if(registedItems, [](const auto& item) { return !item; });
  // Destroyed entries must be gone by now, since the sort reads each one. It sorts once per
  // ResetRegister: whoever registers later stays at the end, whatever its priority.
  if (!std::exchange(isSorted, true))
    std::ranges::stable_sort(registedItems, [](const auto& a, const auto& b) { return a->priority < b->priority; });
  auto place = std::ranges::find(registedItems, Ref(this));
  // Many come faster after one another.
  float interval = std::min(INTERVAL_TIME, MOST_TIME / float(registedItems.size()));
  // Two buttons wait 0.4 and 0.8 seconds. With six the interval is 1.2 / 6 = 0.2, so the last one
  // sets out after 1.2.
  if (place != registedItems.end()) return float(place - registedItems.begin() + 1) * interval;
  Log::Error("!registedItems.Contains(this)");
  return 0;
}

Routine AreaMenuMain_FlyItemHandler::CRWaitToFly() {
  co_await Until([] { return canFly && !LoadingMenu::IsShowing() && AreaMenuMain_AnimPanelHandler::IsHomeFree(); });
  co_await Seconds(double(GetWaitTime()));
}

// ---- The flight

void AreaMenuMain_FlyItemHandler::PlayAnim(bool isLeft, Action<> onUpdate, Action<> onEnd) {
  PlayAnim(std::string(isLeft ? ITEM_FLY_LEFT_ANIM : ITEM_FLY_RIGHT_ANIM), std::move(onUpdate), std::move(onEnd));
}

void AreaMenuMain_FlyItemHandler::PlayAnim(const std::string& animationName, Action<> onUpdate, Action<> onEnd) {
  isFlying = true;
  onUpdateProgress = std::move(onUpdate);
  onEndProgress = std::move(onEnd);
  HandleAnim::PlayAnim(animationName, anim, true, Do(this, [this] { Stop(); }));
}

void AreaMenuMain_FlyItemHandler::Stop() {
  // The clip's end and OnDisable can both lead here; only the first call gets past the flag.
  if (!std::exchange(isFlying, false)) return;
  if (Object* item = object->Find("item")) item->SetActive(false);  // the clip may have been cut off
  // Each action is taken out before it runs, so one that the clip has already run is empty here.
  std::exchange(onUpdateProgress, {})();
  std::exchange(onEndProgress, {})();
}

void AreaMenuMain_FlyItemHandler::UpdateProgress() { std::exchange(onUpdateProgress, {})(); }
// Several fly one after the other.
void AreaMenuMain_FlyItemHandler::PlaySoundStart() { SoundController::I->PlaySoundOne(eSoundInfoType::common_fill, 1, 0.7f); }
void AreaMenuMain_FlyItemHandler::PlaySoundEffect() {
  if (MainMenu::IsHomeInFront()) CoreGameSoundExt::PlayRising("CollectDaily");  // he may have gone to another page
  std::exchange(onEndProgress, {})();
}
