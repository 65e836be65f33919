/*
 * Shows the ways to play clips side by side: a figure driven by states and triggers, the same
 * figure as a skeleton that changes skins, and a popup that is shown and hidden. The page parses
 * the clips once and gives them to both figures, and its buttons call its methods by name. Events
 * inside a clip go to ClipsSpeaker on the figure, which hands their text up to the page's label.
 */
#include "engine/animation/Animator.h"
#include "engine/animation/Clip.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/animation/Skeleton.h"
#include "engine/ui/Label.h"
#include "gallery/Gallery.h"

// Keys read as time:value, with the easing after a slash. Breathe ends on the pose it began with,
// so its loop has no seam, and Leap begins and ends with the body at 1,1 and the arm at -10, the
// pose in which Idle starts.
static const char* const CLIPS = R"(
<Clips name="Gallery">
  <State name="Idle" clip="Breathe"/>
  <State name="Jump" clip="Leap" trigger="jump" next="Idle"/>
  <Clip name="Breathe" length="1.6" wrap="Loop">
    <Track of="body" scale="0:1,1 0.8:1.04,0.96/InOutSine 1.6:1,1/InOutSine"/>
    <Track of="body/arm" angle="0:-10 0.8:14/InOutSine 1.6:-10/InOutSine"/>
    <Track of="body/head" angle="0:-4 0.8:4/InOutSine 1.6:-4/InOutSine"/>
  </Clip>
  <Clip name="Leap" length="0.9">
    <Track of="body" y="0:0 0.15:-20/OutQuad 0.45:200/OutQuad 0.75:0/InQuad" scale="0:1,1 0.15:1.15,0.8 0.3:0.9,1.12 0.75:1,1 0.82:1.12,0.86 0.9:1,1"/>
    <Track of="body/arm" angle="0:-10 0.3:100/OutQuad 0.9:-10"/>
    <Event at="0.45" call="Say" argument="the clip says: highest point"/>
    <Event at="0.75" call="Say" argument="the clip says: landed"/>
  </Clip>
  <Skin name="Cap"><Part of="body/head/hat" sprite="Icons/Crown"/></Skin>
  <Skin name="Star"><Part of="body/head/hat" sprite="Icons/Star"/></Skin>
</Clips>)";

// A figure as state machine, the same one as skeleton with skins, and a menu that comes and goes.
class ClipsPage : public Component {
  FIELDS(ClipsPage)
  Ref<Animator> figure, popup;
  Ref<Skeleton> dressed;
  Ref<Label> said;
  // These remember what was last asked for and must agree with the start: the skin "Star" set in
  // Start, and a popup that the markup leaves visible.
  bool cap = false, shown = true;

  void Start() override {
    // Both players share one set, and they need it before the calls below can find anything in it.
    // The popup is left out, as it plays clips of other names.
    figure->clips = dressed->clips = ClipSet::Parse(CLIPS, "Gallery");
    // The animator is given the name of a state, the skeleton the name of a clip; here both lead
    // to Breathe.
    figure->Play("Idle", true);
    dressed->Play("Breathe", true);
    dressed->SetSkin("Star");
  }
  // The trigger leads to the state Jump, which plays Leap and then goes on to Idle by its next, so
  // nothing has to be set back here.
  void Jump() { figure->SetTrigger("jump"); }
  // Flips the flag before it chooses, so the first tap puts on the cap.
  void Dress() { dressed->SetSkin((cap = !cap) ? "Cap" : "Star"); }
  // Both the popup's close button and the button below it call this, so it has to work in either
  // direction. The first call hides.
  void Popup() {
    shown = !shown;
    popup->Play(shown ? "Popup_Show" : "Popup_Hide", true);
  }
  void Say(const std::string& text) { said->SetText(text); }
};
// Say is missing from the methods because the speaker calls it directly and no markup names it.
FIELDS_OF(ClipsPage, figure, popup, dressed, said)
METHODS_OF(ClipsPage, Jump, Dress, Popup)

// Clip events reach the components of the player's own object.
class ClipsSpeaker : public Component {
  // Searches upwards for the page, so a figure has to stay somewhere below a ClipsPage. Both
  // figures carry a speaker, but the events are in Leap, which the skeleton is never told to play
  // here.
  FIELDS(ClipsSpeaker)
  void Say(const std::string& text) { GetInParents<ClipsPage>()->Say(text); }
};
FIELDS_OF(ClipsSpeaker)
METHODS_OF(ClipsSpeaker, Say)

#define FIGURE                                                                                                          \
  "<Image name='body' pivot='0.5,0' pos='0,90' size='150,180' sprite='UI/RoundOrange'>"                                 \
  "  <Image name='arm' at='right' pivot='0.1,0.5' pos='70,10' size='110,40' sprite='UI/BarOrange'/>"                    \
  "  <Object name='head' at='top' pivot='0.5,0' pos='0,104' size='150,150'>"                                            \
  "    <Image size='150,150' sprite='Icons/Avatar/0'/><Image name='hat' pos='0,66' size='80,80' sprite='Icons/Crown'/>" \
  "  </Object></Image>"

static GalleryPage page(110, "Clips",
                        "<ClipsPage at='fill'>"
                        "<Animator name='figure' with='ClipsSpeaker' at='top' pos='-250,-450' size='10,10'>" FIGURE "</Animator>"
                        "<Skeleton name='dressed' with='ClipsSpeaker' at='top' pos='250,-450' size='10,10'>" FIGURE "</Skeleton>"
                        R"(
  <Button use="Parts/GreenButton" at="top" pos="-250,-540" label.text="Jump" click="Jump"/>
  <Button use="Parts/BlueButton" at="top" pos="250,-540" label.text="Dress" click="Dress"/>
  <Label name="said" at="fillTop" pos="0,-690" size="-60,60" color="#5c2a16"/>
  <Animator name="popup" use="Parts/Panel" at="bottom" pos="0,220" size="800,560" title.text="A popup" closeButton.click="Popup">
    <Label at="fill" size="-80,-80" fontSize="40" color="#5c2a16" text="It comes and goes with clips that all popups share."/>
  </Animator>
  <Button use="Parts/OrangeButton" at="bottom" pos="0,30" label.text="Popup" click="Popup"/>
</ClipsPage>)",
                        0.7f);
