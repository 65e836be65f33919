/*
 * Registers the "Menus" page, which opens menus through static calls and shows small widgets
 * beside them. The upper three buttons lead to Popup, Dialog and Loading, and the layout brings a
 * CanvasManager as its last child. Most widgets below work from the layout alone; only the counter
 * and the toggle have state here, kept in taps and on.
 */
#include "engine/tweens/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "framework/ui/ButtonToggle.h"
#include "gallery/Gallery.h"
#include "menus/main/MessageMenu.h"

// Menus of the game on their layers, and the widgets that only menus use.
class MenusPage : public Component {
  FIELDS(MenusPage)
  Ref<Label> counter;
  Ref<ButtonToggle> toggle;
  int taps = 0;
  // The state last given to the toggle. It starts as true to agree with the layout, which shows
  // the SoundOn picture first.
  bool on = true;

  // This handler is attached in code and not by a click attribute, so Toggle does not appear in
  // the list of methods below.
  void Awake() override { toggle->OnClick.Add(this, &MenusPage::Toggle); }
  // Flips the state and passes on the new value in one step: the first click gives false, the
  // second true.
  void Toggle() { toggle->SetState(on = !on); }
  // Counts before it writes, so the first call replaces the word "hold" with 1.
  void Count() { counter->SetText(std::to_string(++taps)); }
  void Popup() { BaseMenu::Show("Popup/NoNetworkPopup"); }
  void Dialog() {
    // The answer is made visible by a second message: yes shows Need3Char, no shows InvalidChar.
    // The lambda captures nothing, so it does not depend on the page when the answer comes.
    auto answer = [](bool yes) { MessageMenu::Show(yes ? eMessageText::Need3Char : eMessageText::InvalidChar); };
    CanvasManager::OpenSystemPopupConfirm("A dialog", "It covers all other menus.", "Yes", "No", answer);
  }
  void Loading() {
    CanvasManager::ShowSystemLoadingPopup(true);
    // Loading returns at once, and the popup is taken away by this call 3.5 seconds later. Nothing
    // else on the page hides it.
    Tweens::DelayedCall(3.5f, Do(this, [] { CanvasManager::ShowSystemLoadingPopup(false); }));
  }
};
// The names are those of the layout: name="counter" and name="toggle" here, and the click
// attributes for the methods below.
FIELDS_OF(MenusPage, counter, toggle)
METHODS_OF(MenusPage, Count, Popup, Dialog, Loading)

static GalleryPage page(80, "Menus", R"(
<MenusPage at="fill">
  <HorizontalLayout at="top" pos="0,-40" size="1040,140" spacing="20" childAlignment="MiddleCenter">
    <Button use="Parts/GreenButton" size="320,130" label.text="Popup" click="Popup"/>
    <Button use="Parts/BlueButton" size="320,130" label.text="Dialog" click="Dialog"/>
    <Button use="Parts/OrangeButton" size="320,130" label.text="Loading" click="Loading"/>
  </HorizontalLayout>
  <HorizontalLayout at="top" pos="0,-220" size="1040,200" spacing="50" childAlignment="MiddleCenter">
    <Button with="Image,HoldToTriggerButton" sprite="UI/RoundGreen" size="150,156" click="Count"><Label name="counter" at="fill" text="hold" material="Materials/TextWhite"/></Button>
    <Button with="Image,UIButtonScaleOnTouch" sprite="UI/RoundBlue" size="150,156" pressedScale="1"/>
    <Button with="Image,HoldToScaleButton" sprite="UI/RoundOrange" size="150,156" pressedScale="1"/>
    <ButtonToggle name="toggle" with="Image" spriteOn="Icons/SoundOn" spriteOff="Icons/SoundOff" sprite="Icons/SoundOn" size="120,120"/>
    <Image sprite="Icons/Heart" size="80,80" with="NotificationEffect"/>
    <Image sprite="Icons/Star" size="110,110" with="AutoRotate" Speed="90"/>
  </HorizontalLayout>
  <CenterGridLayoutGroup at="top" pos="-270,-460" size="460,460" cellSize="130,130" spacing="14,14" childAlignment="MiddleCenter" constraint="FixedColumnCount" constraintCount="3">
    <Image sprite="Icons/Coin"/><Image sprite="Icons/Coin"/><Image sprite="Icons/Coin"/><Image sprite="Icons/Coin"/><Image sprite="Icons/Coin"/><Image sprite="Icons/Coin"/><Image sprite="Icons/Gem"/>
  </CenterGridLayoutGroup>
  <RadialLayoutGroup at="top" pos="270,-460" size="380,380" startAngle="90" distanceAngle="45">
    <Image sprite="Icons/Coin" size="90,90"/><Image sprite="Icons/Coin" size="90,90"/><Image sprite="Icons/Gem" size="90,90"/><Image sprite="Icons/Coin" size="90,90"/><Image sprite="Icons/Coin" size="90,90"/>
  </RadialLayoutGroup>
  <UIMirror sprite="Icons/Avatar/3" at="top" pos="0,-980" size="400,200"/>
  <CanvasManager with="Canvas" at="fill" BGPopupTemplate="UI/BGPopup"/>
</MenusPage>)");
