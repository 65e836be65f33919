/*
 * Registers the "Pictures" page, a chart of the ways to draw an image: stretched, sliced, tiled,
 * filled, tinted, masked, faded and at many sizes. Most of it is plain layout. The component adds
 * what is set in code: OnEnable gives four images a material with one changed value each, made by
 * Make, and starts an endless fill on all images named filled. The page asks for 1.1 seconds
 * before its picture, which falls within the first run of those fills.
 */
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Graphic.h"
#include "gallery/Gallery.h"

// Holds the images that the layout alone does not finish. Those it only shows need no field here.
class PicturesPage : public Component {
  FIELDS(PicturesPage)
  std::vector<Ref<Image>> filled;
  // Each of these gets a material of its own in OnEnable, replacing whatever the image used
  // before.
  Ref<Image> hue, bright, contrast, light;
  // Builds a new material in which one value differs and the others keep their defaults. The value
  // is chosen by a pointer to a member, so one function serves all four: Make(&Material::hue, 120)
  // sets hue to 120 and nothing else. Any other float member of Material could be passed in the
  // same way.
  static Res<Material> Make(float Material::* field, float value) {
    // A fresh object for each call, so that a change for one image does not reach the others.
    auto material = std::make_shared<Material>();
    (*material).*field = value;
    return material;
  }
  // Runs whenever the component is enabled, so materials and starting fills are set anew each
  // time.
  void OnEnable() override {
    hue->material = Make(&Material::hue, 120);
    bright->material = Make(&Material::brightness, 0.3f);
    contrast->material = Make(&Material::contrast, 0.5f);
    light->material = Make(&Material::additive, 1);
    for (const Ref<Image>& image : filled) {
      // Set before the tween is made, so that the fill runs from 0.05 up to 1 and not from the
      // value in the layout.
      image->fillAmount = 0.05f;
      // Two seconds up and two seconds back, without end, as -1 stands for endless loops. The ease
      // is slow at both ends: halfway, after one second, the fill is 0.05 + 0.95 * 0.5 = 0.525,
      // and after 1.1 seconds about 0.6. All images start together and so stay comparable.
      Tweens::Fill(image, 1, 2).SetEase(eEase::InOutSine).SetLoops(-1, eLoopType::Yoyo);
    }
  }
};
// The layout has to use these names too; filled stands there on six images, one for each way of
// filling and one with borders.
FIELDS_OF(PicturesPage, filled, hue, bright, contrast, light)

static GalleryPage page(30, "Pictures", R"(
<PicturesPage at="fill">
  <Label at="fillTop" pos="0,-10" size="-60,50" align="Left" fontSize="34" color="#9c6c48" text="Simple, keeping its shape, nine-slice, tiled, plain colour"/>
  <Image at="top" pos="-410,-70" size="200,200" sprite="Icons/ChestGoldOpen"/>
  <Image at="top" pos="-200,-70" size="200,120" sprite="Icons/ChestGoldOpen" preserveAspect="true"/>
  <Image at="top" pos="30,-70" size="220,200" sprite="UI/Panel"/>
  <Image at="top" pos="250,-70" size="180,200" sprite="Icons/Star" type="Tiled" borderScale="0.5"/>
  <Image at="top" pos="430,-70" size="140,200" color="#2c9ef5"/>
  <Label at="fillTop" pos="0,-300" size="-60,50" align="Left" fontSize="34" color="#9c6c48" text="Filled: across, upward, quarter, half, whole circle, with borders"/>
  <Image name="filled" at="top" pos="-440,-360" size="160,160" sprite="Icons/Heart" type="Filled" fillMethod="Horizontal"/>
  <Image name="filled" at="top" pos="-265,-360" size="160,160" sprite="Icons/Heart" type="Filled" fillMethod="Vertical"/>
  <Image name="filled" at="top" pos="-90,-360" size="160,160" sprite="Icons/Heart" type="Filled" fillMethod="Radial90"/>
  <Image name="filled" at="top" pos="85,-360" size="160,160" sprite="Icons/Heart" type="Filled" fillMethod="Radial180"/>
  <Image name="filled" at="top" pos="260,-360" size="160,160" sprite="Icons/Heart" type="Filled" fillMethod="Radial360"/>
  <Image name="filled" at="top" pos="435,-360" size="160,160" sprite="UI/Panel" type="Filled" fillMethod="Radial360"/>

  <Label at="fillTop" pos="0,-550" size="-60,50" align="Left" fontSize="34" color="#9c6c48" text="Tinted, grey, hue, brighter, contrast, light, mirrored, turned"/>
  <HorizontalLayout at="fillTop" pos="0,-610" size="-60,140" spacing="10" childAlignment="MiddleCenter">
    <Image size="120,120" sprite="Icons/Gift" color="#ff8b17"/>
    <Image size="120,120" sprite="Icons/Gift" material="Materials/Grey"/>
    <Image name="hue" size="120,120" sprite="Icons/Gift"/>
    <Image name="bright" size="120,120" sprite="Icons/Gift"/>
    <Image name="contrast" size="120,120" sprite="Icons/Gift"/>
    <Image name="light" size="120,120" sprite="Common/Glow"/>
    <Image size="120,120" sprite="Icons/Gift" scale="-1,1"/>
    <Image size="120,120" sprite="Icons/Gift" angle="30"/>
  </HorizontalLayout>

  <Label at="fillTop" pos="0,-790" size="-60,50" align="Left" fontSize="34" color="#9c6c48" text="Cut: rectangle, shape, shape in a shape; groups fade as one tree"/>
  <Image at="top" pos="-400,-850" size="220,220" color="#00000020" with="RectMask" padding="20,20,20,20"><Image size="300,300" sprite="Icons/Team"/></Image>
  <Image at="top" pos="-140,-850" size="220,220" sprite="Common/Circle" with="Mask"><Image size="260,260" sprite="Icons/Avatar/7"/></Image>
  <Image at="top" pos="120,-850" size="220,220" sprite="Common/Circle" color="#2c9ef5" with="Mask">
    <Image size="190,190" sprite="Icons/Star" color="#ffd91f" with="Mask"><Image pos="0,-50" size="300,120" color="#cc2a36"/></Image>
  </Image>
  <Image at="top" pos="390,-850" size="220,220" sprite="UI/Card" with="CanvasGroup" alpha="0.5"><Image size="150,150" sprite="Icons/Gem"/></Image>

  <Label at="fillTop" pos="0,-1100" size="-60,50" align="Left" fontSize="34" color="#9c6c48" text="Sharp at every size"/>
  <HorizontalLayout at="fillTop" pos="0,-1160" size="-60,300" spacing="14" childAlignment="LowerCenter">
    <Image size="24,24" sprite="Icons/Crown"/><Image size="40,40" sprite="Icons/Crown"/><Image size="64,64" sprite="Icons/Crown"/>
    <Image size="96,96" sprite="Icons/Crown"/><Image size="140,140" sprite="Icons/Crown"/><Image size="200,200" sprite="Icons/Crown"/><Image size="290,290" sprite="Icons/Crown"/>
  </HorizontalLayout>
</PicturesPage>)",
                        1.1f);
