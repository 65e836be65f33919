/*
 * Shows small movements and short effects that need a page of their own to be seen: drifting
 * clouds, a waving hand, a plate that fits its icons, a burst, a word of praise and a flying star.
 * Start sets the hand going and then runs Fit and Shoot once, so there is something to see before
 * the first tap; after that the two buttons call them by name. Burst and praise are spawned
 * through the pools of GamePool, which sits on the same object as the page.
 */
#include "engine/animation/Clip.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "gallery/Gallery.h"
#include "level/effects/FlyingIcons.h"
#include "level/effects/GamePool.h"
#include "levelscreens/effects/FloatingTexts.h"
#include "levelscreens/effects/PooledEffects.h"
#include "menus/widgets/LoopAnimationIntermittent.h"
#include "menus/widgets/UpdateSizeFitter.h"

// Wave runs once and comes back to angle 0, while Rest loops and ends at the scale it began with.
// The markup refers to them by these names as the hand's show and idle animations, so a new name
// has to be changed there, too.
static const char* const CLIPS = R"(
<Clips name="Details">
  <Clip name="Wave" length="0.8"><Track angle="0:0 0.2:-18/OutQuad 0.5:18/InOutSine 0.8:0/InOutSine"/></Clip>
  <Clip name="Rest" length="1.6" wrap="Loop"><Track scale="0:1 0.8:1.05/InOutSine 1.6:1/InOutSine"/></Clip>
</Clips>)";

// What layouts can hold though none of the game's does: small movements, and effects that go back to their pool by themselves.
class DetailsPage : public Component {
  FIELDS(DetailsPage)
  Ref<LoopAnimationIntermittent> waving;
  // Its list must not be empty, since Fit takes the last entry without asking.
  Ref<UpdateSizeFitter> plate;
  Ref<Object> burst, praise, star, starHome;
  int shots = 0;

  // The hand is inactive in the markup and is switched on here only after it has its clips;
  // otherwise it would begin with none to play.
  void Start() override {
    waving->anim->clips = ClipSet::Parse(CLIPS, "Details");
    waving->SetActive(true);
    Fit();
    Shoot();
  }
  // Switches the last icon of the plate off or on. The icons start out visible, so the call from
  // Start hides one and the first tap brings it back.
  void Fit() {
    Object* last = plate->lstChilds.back();
    last->SetActive(!last->ActiveSelf());
    // Comes after the switch, so that the plate is measured with the icons that are now visible.
    plate->UpdateUI();
  }
  // Fires all three effects from one point, a unit below the middle of the page.
  void Shoot() {
    Vec3 place = object->Position() + Vec3(0, -1, 0);
    // The remainder keeps the number between 0 and 5, so the seventh shot looks like the first.
    GamePool::effectPool->Spawn(burst.Get(), place, 0, object)->Get<BallExplosiveEffect>()->SetData(shots % 6);
    // The praise gets the page's own middle as its second place, one unit above the start, and a
    // score that rises by ten: 10 for the first shot, 20 for the second.
    GamePool::scorePool->Spawn(praise.Get(), place, 0, object)
        ->Get<ComplimentText>()
        ->Init(shots, place + Vec3(0, 1, 0), 10 * (shots + 1));
    // Raised only now, as both calls above need the number of this shot, counted from 0.
    shots++;
    // Unlike the other two, the star is no copy from a pool but the one object of the markup. The
    // place of its home is read at this moment, and the page runs the routine of the flight.
    StartRoutine(star->Get<StarIngameEffect>()->CRRunAnimFly(place, starHome->Position()));
  }
};
// The templates and the star's home are set by the markup through these names; shots is left out,
// so each page begins at 0.
FIELDS_OF(DetailsPage, waving, plate, burst, praise, star, starHome)
METHODS_OF(DetailsPage, Fit, Shoot)

static GalleryPage page(95, "Details", R"(
<DetailsPage at="fill" with="GamePool">
  <Image at="fillTop" size="0,520" color="#4aa8ec"/>
  <CloudMove cloudRectTransform="cloud" startPosition="-700,0" endPosition="700,0" at="top" pos="0,-130" size="10,10"><Image name="cloud" sprite="Home/Cloud" size="400,176"/></CloudMove>
  <CloudMove cloudRectTransform="cloud" startPosition="-700,0" endPosition="700,0" minSpeed="50" maxSpeed="80" at="top" pos="0,-330" size="10,10"><Image name="cloud" sprite="Home/Cloud" pos="240,0" size="260,114"/></CloudMove>
  <LoopAnimationIntermittent name="waving" anim="." with="ClipPlayer,Image" sprite="Icons/Hand" animationShowName="Wave" animationIdleName="Rest" delayRunIdle="0.3" delayContinueRunShow="1.6" at="top" pos="0,-380" size="180,180" active="false"/>
  <UpdateSizeFitter name="plate" with="Image,HorizontalLayout" layoutGroup="." sprite="UI/Plate" padding="30,10,30,10" childAlignment="MiddleCenter" at="top" pos="0,-600" size="400,130">
    <Image name="lstChilds" sprite="Icons/Coin" size="100,100"/><Image name="lstChilds" sprite="Icons/Star" size="100,100"/><Image name="lstChilds" sprite="Icons/Gem" size="100,100"/>
  </UpdateSizeFitter>
  <Label with="CanvasGroup,EffectFadePopup" value.duration="1" text="It fades in" style="White" at="top" pos="-300,-760" size="400,60" fontSize="44"/>
  <Image name="starHome" sprite="Icons/Star" at="topRight" pos="-40,-600" size="110,110" color="#ffffff60"/>
  <Button use="Parts/BlueButton" at="bottom" pos="-240,160" size="420,130" label.text="Fit" click="Fit"/>
  <Button with="Image,TutorialItem" use="Parts/GreenButton" at="bottom" pos="240,160" size="420,130" label.text="Shoot" click="Shoot"/>
  <BallExplosiveEffect name="burst" LiveTime="1.3" active="false">
    <ParticleSystem name="Particles" sprites="Effects/Bit_0;Effects/Bit_1;Effects/Bit_2" duration="0.1" lifetime="0.8,1.2" speed="200,560" drag="2" startSize="20,50" spin="-400,400" sizeOverLife="1;0"><field.bursts><item count="24"/></field.bursts></ParticleSystem>
  </BallExplosiveEffect>
  <ComplimentText name="praise" Contents="Great" active="false">
    <TextRenderer name="Text" fontSize="70" TextRenderer.size="600,90" pos="0,-80"/>
    <TextRenderer name="ContentText" fontSize="90" TextRenderer.size="900,120"/>
  </ComplimentText>
  <StarIngameEffect name="star" effects="icon" ScaleValue="2" size="10,10">
    <ParticleSystem name="vfx" sprites="Effects/Spark" duration="1" ratePerUnit="0.1" lifetime="0.3,0.5" speed="0,60" startSize="20,46" startColor="#ffe27a"/>
    <Image name="icon" sprite="Icons/Star" size="90,90"/>
  </StarIngameEffect>
</DetailsPage>)",
                        0.6f);
