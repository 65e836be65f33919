/*
 * Shows the shared buttons, toggles, sliders, tabs and rows on one page of the gallery, where they
 * can be looked at and tried. Taps reach the page through click="Count" in the markup, and it
 * writes their number into a label; the slider reaches it through a listener and moves the fill of
 * the progress bar. The static page object at the end registers the markup with its number and
 * title, so nothing here has to be called.
 */
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "gallery/Gallery.h"

// Counts the taps on everything.
class ButtonsPage : public Component {
  FIELDS(ButtonsPage)
  Ref<Label> counter;
  // Set by fill="bar/fill" in the markup, a path that leads to a child inside the shared progress
  // bar. If that child is renamed in the part, this path has to follow.
  Ref<Image> fill;
  Ref<Slider> slider;
  // Not listed in FIELDS_OF, so the markup cannot set it. Its 0 has to agree with the "0 taps"
  // that the label shows at first.
  int taps = 0;
  // Raises the number before it is written, so the first tap shows 1. The markup finds this method
  // by name; renaming it means changing METHODS_OF and each click="Count" as well. The grey button
  // at the end of the grid has no click and is not interactable, so it adds nothing.
  void Count() { counter->SetText(std::to_string(++taps) + " taps"); }
  // Uses the slider right away, so its Ref has to be resolved before Awake: the slider attribute
  // of the page and the name of the Slider must match.
  void Awake() override { slider->onChanged.Add(this, &ButtonsPage::OnSlide); }
  // The value goes into the fill unscaled, so the slider has to keep to the range of fillAmount.
  // The "12 / 24" on the bar is fixed text and does not follow.
  void OnSlide(float value) { fill->fillAmount = value; }
};
// What is listed here can be set as an attribute in the markup. A further Ref needs both an entry
// here and its attribute on ButtonsPage.
FIELDS_OF(ButtonsPage, counter, fill, slider)
METHODS_OF(ButtonsPage, Count)

static GalleryPage page(10, "Buttons", R"(
<ButtonsPage at="fill" slider="slider" fill="bar/fill" counter="counter">
  <GridLayout at="top" pos="0,-40" size="1080,300" cellSize="330,130" spacing="16,16" childAlignment="UpperCenter">
    <Button use="Parts/GreenButton" label.text="Play" click="Count"/>
    <Button use="Parts/BlueButton" label.text="Settings" click="Count"/>
    <Button use="Parts/OrangeButton" label.text="Buy 500" click="Count"/>
    <Button use="Parts/RedButton" label.text="Leave" click="Count"/>
    <Button use="Parts/GreyButton" label.text="Later" click="Count"/>
    <Button use="Parts/GreenButton" label.text="A long name" interactable="false" Image.material="Materials/Grey"/>
  </GridLayout>
  <HorizontalLayout at="top" pos="0,-360" size="1060,210" spacing="4" childAlignment="MiddleCenter">
    <Button use="Parts/CloseButton" click="Count"/>
    <Object use="Parts/MainButton" textTime.text="2d 14h" button.click="Count"/>
    <Object use="Parts/MainButton" button.sprite="UI/RoundOrange" icon.sprite="Icons/Trophy" textTime.text="1,250" button.click="Count"/>
    <Object use="Parts/MainButton" button.sprite="UI/RoundGreen" icon.sprite="Icons/Calendar" textTime.text="Daily" button.click="Count"/>
    <Toggle with="Image" sprite="UI/ToggleOff" onObject="on" knob="knob" size="160,84"><Image name="on" sprite="UI/ToggleOn" at="fill"/><Image name="knob" sprite="UI/ToggleKnob"/></Toggle>
    <Toggle with="Image" sprite="UI/ToggleOff" onObject="on" knob="knob" size="160,84" isOn="true"><Image name="on" sprite="UI/ToggleOn" at="fill"/><Image name="knob" sprite="UI/ToggleKnob"/></Toggle>
  </HorizontalLayout>
  <Label name="counter" at="top" pos="0,-560" size="600,60" text="0 taps" color="#5c2a16"/>
  <Image name="bar" use="Parts/ProgressBar" at="top" pos="-280,-650" size="480,68" label.text="12 / 24"/>
  <Slider name="slider" use="Parts/Slider" at="top" pos="270,-650" value="0.5"/>
  <ToggleGroup at="top" pos="0,-760" size="1000,120" with="HorizontalLayout" spacing="24" childAlignment="MiddleCenter">
    <Toggle use="Parts/CheckBox" group=".." isOn="true"/>
    <Toggle use="Parts/CheckBox" group=".."/>
    <Toggle use="Parts/CheckBox" group=".."/>
    <Dropdown use="Parts/Dropdown" options="Jungle temple;Beach;Night desert" size="520,104"/>
  </ToggleGroup>
  <Image use="Parts/Panel" at="bottom" pos="0,60" size="980,640" ribbon.active="false" closeButton.click="Count">
    <ToggleGroup at="fillTop" pos="0,146" size="0,88" with="HorizontalLayout" spacing="10" childAlignment="MiddleCenter">
      <Toggle use="Parts/Tab" group=".." label.text="Players" chosen.text="Players" isOn="true"/>
      <Toggle use="Parts/Tab" group=".." label.text="Teams" chosen.text="Teams"/>
      <Toggle use="Parts/Tab" group=".." label.text="Friends" chosen.text="Friends"/>
    </ToggleGroup>
    <Image use="Parts/Row" at="fillTop" pos="0,-10" size="-20,140" icon.sprite="Icons/Avatar/3" title.text="Mara" text.text="Level 212" amount.text="1,840"/>
    <Image use="Parts/Row" sprite="UI/RowOwn" at="fillTop" pos="0,-160" size="-20,140" icon.sprite="Icons/Avatar/11" title.text="You" text.text="Level 96" amount.text="1,205"/>
    <Image use="Parts/Row" sprite="UI/RowBlue" at="fillTop" pos="0,-310" size="-20,140" icon.sprite="Icons/Avatar/20" title.text="A player with a long name that shrinks" text.text="Level 9" amount.text="980"/>
  </Image>
</ButtonsPage>)");
