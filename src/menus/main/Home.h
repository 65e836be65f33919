// Home.h: what features ask of the home. Who works on the home itself includes AreaMenuMain.h.
//
//   Home::SetStep(eHomeStep::LuckySpin, {.run = &CRShowAtHome});          greets who comes home: HomeStep.h
//   co_await Home::CRWaitToShowCounted(LuckySpinPopup::identifier);       in such a step
//   Home::PlayNextLevel();                                                behind a popup's button
#pragma once
#include "framework/ui/MenuParams.h"

class BaseUIMenu;
enum class eButtonMainType : int;
enum class eHomeStep : int;
struct HomeStep;

namespace Home {
void SetStep(eHomeStep step, const HomeStep& handed);
// A pass through the steps begins; managers may still change what is on.
inline constinit Event<> OnStartPass;

// ---- For steps
// Shows it when nothing else is on the screen, and goes on as soon as it is open.
Routine CRWaitToShowPopup(std::string popup, MenuParams params = {});
// The same for what only greets: of these a pass shows three.
Routine CRWaitToShowCounted(std::string popup, MenuParams params = {});
// Who opens something in another way waits first, and names it then: the next step waits for its end.
Routine CRWaitUntilFree();
void SetShown(BaseUIMenu* menu);
// The home lies free for what flies over it.
Routine CRWaitToFly();

// ---- At any time
// The card of the next level to win; `callback` is for the card. Over a level nothing opens: its own popup comes back (PopupDetour).
void PlayNextLevel(Action<> callback = {});
// This gift is due. Where the home has greeted already, it is shown as soon as nothing else is.
void ShowGift(eHomeStep step);
// One of its buttons is to look again.
void UpdateButton(eButtonMainType type);
}  // namespace Home
