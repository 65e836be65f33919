/*
 * Makes a tab look chosen or not, by a timed clip or by swapping pictures. In the forms without
 * clips the chosen tab stops catching touches, so it can't be tapped again.
 */
#include "menus/widgets/TabButtonItem.h"

#include "config/GlobalLooks.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/pictures/Sprite.h"
#include "engine/ui/Graphic.h"
#include "framework/ui/BaseButton.h"
#include "framework/ui/HandleAnim.h"

FIELDS_OF(TabButtonItem, useAnim, Optional(imgBtn), Optional(selectedGO), Optional(imgBg), spriteBtn, spriteBg, btn)

void TabButtonItem::Awake() {
  if (useAnim) anim = Get<ClipPlayer>();
}

void TabButtonItem::AddListener(Action<> onClick) { btn->AddListener(std::move(onClick)); }

void TabButtonItem::Show(const std::string& name) {
  if (!useAnim || !anim) return;
  // Cancels the switch-off of the clip before, which would otherwise stop this one halfway when
  // tabs change quickly.
  animTween.Kill();
  anim->SetEnabled(true);
  const float duration = HandleAnim::PlayTimed(name, anim);
  animTween = Tweens::DelayedCall(duration, Do(this, [this] { anim->SetEnabled(false); }));
  constexpr float HEIGHT = 198;
  // The width jumps at once, not along with the clip; other clip names leave the size alone.
  if (name == CHOSEN) object->SetSize({GlobalLooks::I->tabMainMenuMaxWidth, HEIGHT});
  if (name == LEFT) object->SetSize({GlobalLooks::I->tabMainMenuMinWidth, HEIGHT});
}

void TabButtonItem::Show(bool isSelected) {
  if (!imgBtn || !selectedGO) return;
  imgBtn->catchesTouches = !isSelected;
  selectedGO->SetActive(isSelected);
}

void TabButtonItem::Show(bool isSelected, bool isEdge) {
  // Both lists need two sprites because `place` is 0 or 1. If anything is missing, the touches
  // don't change either.
  if (!imgBtn || !imgBg || spriteBtn.size() < 2 || spriteBg.size() < 2) return;
  imgBtn->catchesTouches = !isSelected;
  const size_t place = isEdge ? 0 : 1;
  imgBtn->SetSprite(spriteBtn[place]);
  imgBg->SetActive(isSelected);
  imgBg->SetSprite(spriteBg[place]);
}
