/*
 * Fills a page with tweens that go on for as long as the page is shown. OnEnable starts them
 * together: a row for each ease, copied from the hidden row of the layout, then a path, a jump, a
 * sequence and a counting label, which loop by SetLoops(-1). The shake repeats in another way, by
 * Shake and Rest calling each other through callbacks. The static page at the end puts the layout
 * into the gallery, with order 100 and 0.9 seconds to settle before a picture.
 */
#include "engine/core/Text.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "gallery/Gallery.h"

// Every ease on a row of its own; and paths, jumps, shakes and sequences.
class TweensPage : public Component {
  FIELDS(TweensPage)
  Ref<Object> rows, row;
  Ref<Object> path, jump, shake, flip;
  Ref<Label> number;

  void OnEnable() override {
    // Casting each number back to eEase needs the values from Linear to InOutBounce to follow one
    // another without a gap.
    for (int ease = int(eEase::Linear); ease <= int(eEase::InOutBounce); ease++) {
      Object* made = Instantiate(row.Get(), rows);
      made->GetInChildren<Label>(true)->SetText(NameOf(eEase(ease)));
      // The row in the layout is inactive and so is its copy, which has to be switched on once its
      // label is set.
      made->SetActive(true);
      // From 222 in the layout to 478 the dot covers 256 units, and Yoyo shows each ease backwards
      // as well.
      Tweens::MoveAnchoredX(made->Find("dot"), 478, 1.2f).SetEase(eEase(ease)).SetLoops(-1, eLoopType::Yoyo);
    }
    Tweens::PathLocal(path, {{-380, -480}, {-220, -700}, {-60, -460}, {120, -620}}, 2)
        .SetLoops(-1, eLoopType::Yoyo)
        .SetEase(eEase::InOutSine);
    Tweens::JumpAnchored(jump, {200, -60}, 140, 3, 1.6f).SetLoops(-1, eLoopType::Yoyo);
    Shake();
    // Join starts together with the step appended before it, so the star turns and changes colour
    // at once. One round lasts 0.3 + 0.6 + 0.2 + 0.3 = 1.4 seconds.
    Tweens::Sequence()
        .Append(Tweens::Scale(flip, 1.4f, 0.3f).SetEase(eEase::OutBack))
        .Append(Tweens::RotateBy(flip, 360, 0.6f))
        .Join(Tweens::Tint(flip->Get<Image>(), Color::Hex(0xff8b17), 0.6f))
        .AppendInterval(0.2f)
        .Append(Tweens::Scale(flip, 1, 0.3f))
        .SetLoops(-1);
    // The lambda holds its own copy of the reference to the label.
    Tweens::Value(this, 0, 12500, 2, [label = number](int value) {
      label->SetText(Text::Format("{0:N0}", value));
    }).SetLoops(-1, eLoopType::Yoyo);
  }
  // 0.6 seconds of shaking and 0.4 of rest make a round of one second. Each method is called back
  // by a tween of the other, so the calls do not pile up.
  void Shake() { Tweens::Shake(shake, 0.6f, {40, 40, 0}).OnComplete({this, &TweensPage::Rest}); }
  void Rest() { Tweens::DelayedCall(0.4f, {this, &TweensPage::Shake}); }
};
// The layout below gives its objects these same names; a field that is renamed needs the new name
// there, too.
FIELDS_OF(TweensPage, rows, row, path, jump, shake, flip, number)

static GalleryPage page(100, "Tweens", R"(
<TweensPage at="fill">
  <Object name="row" active="false" size="520,70">
    <Label at="left" size="240,50" align="Left" fontSize="30" color="#5c2a16"/>
    <Image at="left" pos="240,0" size="260,6" color="#00000030"/>
    <Image name="dot" at="left" pos="222,0" size="44,44" sprite="Balls/Red_00"/>
  </Object>
  <GridLayout name="rows" at="fillTop" pivot="0.5,1" pos="0,-10" size="-20,1140" cellSize="520,70" spacing="10,4" childAlignment="UpperCenter" constraint="FixedColumnCount" constraintCount="2"/>
  <Image name="path" at="bottom" pos="-240,300" size="90,90" sprite="Balls/Blue_00"/>
  <Image name="jump" at="0.5,0" pos="-400,120" size="90,90" sprite="Balls/Green_00"/>
  <Image name="shake" at="bottom" pos="380,80" size="120,120" sprite="Icons/Gift"/>
  <Image name="flip" at="bottom" pos="380,300" size="110,110" sprite="Icons/Star"/>
  <Label name="number" at="bottom" pos="0,440" size="400,80" font="Title" fontSize="64" material="Materials/TextGold"/>
</TweensPage>)",
                        0.9f);
