// Home.h: what features ask of the home, the screen from which the player starts each level. Code that belongs to the home
// itself includes AreaMenuMain.h instead.
//
//   Home::SetStep(eHomeStep::LuckySpin, {.run = &CRShowAtHome});      the wheel greets players who come home: HomeStep.h
//   co_await Home::CRWaitToShowCounted(LuckySpinPopup::identifier);   opens its popup, in such a step
//   Home::PlayNextLevel();                                            behind a popup's button "Play"
#pragma once
#include "framework/menus/MenuParams.h"

class BaseUIMenu;
enum class eButtonMainType : int;
enum class eHomeStep : int;
struct HomeStep;

namespace Home {
// Replaces what was handed in for this step before.
void SetStep(eHomeStep step, const HomeStep& handed);
// The home is about to run through all steps. Managers may still change now what they have to show.
inline constinit Event<> OnStartPass;

// ---- For steps
// Waits until nothing else is on the screen, then opens the popup. Returns as soon as it is open: the next step waits for
// its end.
Routine CRWaitToShowPopup(std::string popup, MenuParams params = {});
// The same for popups that only greet and bring nothing. They don't open if this pass has shown three screens already.
Routine CRWaitToShowCounted(std::string popup, MenuParams params = {});
// For a step that opens its menu by another call: it waits first, and then tells SetShown what it has opened.
Routine CRWaitUntilFree();
void SetShown(BaseUIMenu* menu);
// For a step that leads the player into the town: the map and the large buttons react again, although the home still greets.
void TakeTouches();
// For a step that lets things fly over the home: waits until nothing covers it, then clears the way.
Routine CRWaitToFly();

// ---- At any time
// Opens the card of the next level that the player has to win. `onCardLeft` is called if the player closes the card without
// playing. While a level is open, no card opens: the popup of that level comes back instead (see PopupDetour).
void PlayNextLevel(Action<> onCardLeft = {});
// A gift has become due while the player is at home: it is shown as soon as nothing else is on the screen.
void ShowGift(eHomeStep step);
// Buttons of this type look again whether they are shown, and what they show.
void UpdateButton(eButtonMainType type);
}  // namespace Home
