/*
 * Registers the "Effects" page of the gallery, whose layout holds four particle systems. Three of
 * them loop without any code, while the fourth, named burst, has no looping attribute and waits
 * for the page. A press moves that one to the pointer and plays it, so the component needs nothing
 * but a reference to it.
 */
#include "engine/input/Pointer.h"
#include "engine/render/ParticleSystem.h"
#include "gallery/Gallery.h"

// Particles on interface objects: drawn in the order of the tree, in units of the canvas.
class EffectsPage : public Component, public IPointerDown {
  FIELDS(EffectsPage)
  Ref<ParticleSystem> burst;
  void OnPointerDown(PointerEvent& event) override {
    // The burst is a direct child of the page, so its place is asked for in the page's object
    // rather than in the burst's own. It is moved before it plays, so that the new particles start
    // at the pointer.
    burst->object->SetLocalPosition(event.In(object));
    burst->Play();
  }
};
// The layout uses the same name for the fourth system, so a rename has to be made in both.
FIELDS_OF(EffectsPage, burst)

static GalleryPage page(90, "Effects", R"(
<EffectsPage at="fill" with="Image" color="#24123c">
  <ParticleSystem at="top" pos="-260,-260" sprites="Common/Glow" looping="true" rate="60" direction="75,105" speed="150,320" lifetime="0.6,1.2" startSize="60,130"
      startColor="#ffb03a" otherColor="#ff5a1f" sizeOverLife="0.4,1,0" colorOverLife="#ffffff00;#ffffff;#ffffff00" shape="Circle" shapeSize="90,90"/>
  <ParticleSystem at="top" pos="260,-260" sprites="Common/Sparkle" looping="true" rate="24" shape="Ring" shapeSize="260,260" speed="0,20" lifetime="0.5,1"
      startSize="30,90" spin="-90,90" sizeOverLife="0,1,0"/>
  <ParticleSystem at="top" pos="0,-560" size="1000,10" sprites="Common/Round,Common/Circle" looping="true" rate="50" shape="Box" shapeSize="1000,10" direction="260,280" speed="200,400"
      lifetime="2,3" startSize="16,30" spin="-400,400" startColor="#ff5a7a" otherColor="#3ec8ff" gravity="0,-100" drag="0.4"/>
  <ParticleSystem name="burst" at="bottom" pos="0,500" sprites="Common/Sparkle" lifetime="0.6,1.1" speed="500,1000" drag="2" gravity="0,-600" startSize="30,80"
      startColor="#ffe06a" otherColor="#ffffff" sizeOverLife="1,0" trailTime="0.12" trailWidth="0.4" faceDirection="true">
    <field.bursts><item time="0.3" count="40"/></field.bursts>
  </ParticleSystem>
  <Label at="fillBottom" pos="0,40" size="-60,60" text="Fire, sparkle, confetti; tap for a burst" material="Materials/TextWhite" fontSize="36"/>
</EffectsPage>)",
                        0.75f);
