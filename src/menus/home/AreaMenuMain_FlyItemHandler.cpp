// AreaMenuMain_FlyItemHandler.cpp: the turns of the buttons, and the flight itself, which is a clip.
#include "menus/home/AreaMenuMain_FlyItemHandler.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/core/Log.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/HandleAnim.h"
#include "level/effects/CoreGameSound.h"
#include "menus/home/AreaMenuMain_AnimPanelHandler.h"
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

// Looks at registered buttons only: one that plays a flight without Register isn't counted.
// Waiting buttons do count, since Register sets isFlying.
bool AreaMenuMain_FlyItemHandler::AnyFlying() {
  return std::ranges::any_of(registedItems, [](const auto& item) { return item && item->isFlying; });
}

void AreaMenuMain_FlyItemHandler::Register() {
  // Registering twice keeps the first place, so no button takes two turns.
  if (std::ranges::find(registedItems, Ref(this)) == registedItems.end()) registedItems.push_back(this);
  isFlying = true;
}

// Buttons that register later come last, since the flights of the others are on their way.
void AreaMenuMain_FlyItemHandler::PutInOrder() {
  std::erase_if(registedItems, [](const auto& item) { return !item; });
  // Equal priorities keep the order in which they registered: A with 2, B with 1 and C with 1
  // become B, C, A. A later D with 0 still goes to the end, because only ResetRegister allows
  // another sort.
  if (!isSorted) std::ranges::stable_sort(registedItems, {}, [](const auto& item) { return item->priority; });
  isSorted = true;
}

float AreaMenuMain_FlyItemHandler::GetWaitTime() const {
  const auto own = std::ranges::find(registedItems, Ref(this));
  if (own == registedItems.end()) {
    Log::Error("!registedItems.Contains(this)");
    return 0;
  }
  // Up to three buttons start 0.4 seconds apart, the first after 0.4. With six the interval
  // shrinks to 1.2 / 6 = 0.2, so they start at 0.2 to 1.2 seconds.
  const float interval = std::min(INTERVAL_TIME, MOST_TIME / float(registedItems.size()));
  return float(own - registedItems.begin() + 1) * interval;
}

Routine AreaMenuMain_FlyItemHandler::CRWaitToFly() {
  // All conditions must hold at the same moment. Popups that fly don't stand in the way, see
  // IsHomeFree.
  co_await Until([] { return canFly && !LoadingMenu::IsShowing() && AreaMenuMain_AnimPanelHandler::IsHomeFree(); });
  // Has to run before GetWaitTime, which takes the wait from the button's place in the list. The
  // first routine to get here sorts for the others.
  PutInOrder();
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
  // The clip's end leads to Stop, which also runs an action that the clip itself hasn't triggered.
  HandleAnim::PlayAnim(animationName, anim, true, Do(this, [this] { Stop(); }));
}

void AreaMenuMain_FlyItemHandler::Stop() {
  if (!isFlying) return;
  // Cleared before the actions run, so that an action may begin a new flight without Stop marking
  // it as ended afterwards. It also makes a second Stop, such as the one from OnDisable, return at
  // once.
  isFlying = false;
  if (Object* item = object->Find("item")) item->SetActive(false);  // A clip that is cut off leaves it in sight.
  RunUpdateAction();
  RunEndAction();
}

// Each action runs once. It is forgotten before it runs, since it may begin the next flight.
void AreaMenuMain_FlyItemHandler::RunUpdateAction() {
  const Action<> action = std::move(onUpdateProgress);
  onUpdateProgress = {};
  action();
}
void AreaMenuMain_FlyItemHandler::RunEndAction() {
  const Action<> action = std::move(onEndProgress);
  onEndProgress = {};
  action();
}

void AreaMenuMain_FlyItemHandler::UpdateProgress() { RunUpdateAction(); }

void AreaMenuMain_FlyItemHandler::PlaySoundStart() {
  constexpr float VOLUME = 1, SECONDS_BETWEEN_SOUNDS = 0.7f;
  SoundController::I->PlaySoundOne(eSoundInfoType::common_fill, VOLUME, SECONDS_BETWEEN_SOUNDS);
}

void AreaMenuMain_FlyItemHandler::PlaySoundEffect() {
  const bool isSeen = MainMenu::IsHomeInFront();
  if (isSeen) CoreGameSoundExt::PlayRising("CollectDaily");
  // The end action runs even if the home isn't in front and the sound is left out. isFlying stays
  // true until Stop, so the button counts as flying to the end of its clip.
  RunEndAction();
}
