/*
 * Fades the picture's alpha as scroll events arrive: in when a drag begins, out when the automatic
 * scroll has finished. Enabling it starts at the full colour.
 */
#include "menus/main/MainGlowFadeController.h"

#include "engine/ui/Graphic.h"
#include "framework/ui/SimpleScrollSnap.h"

FIELDS_OF(MainGlowFadeController, fadeDuration, fadeEase)

void MainGlowFadeController::Awake() {
  picture = Get<Image>();
  // Kept before any fade changes the picture, as its alpha is what FadeIn and ForceShow return to.
  defaultColor = picture->color;
}
void MainGlowFadeController::OnEnable() {
  Listen(SimpleScrollSnap::OnScrollBeginDrag, &MainGlowFadeController::FadeIn);
  Listen(SimpleScrollSnap::OnAutoScrollFinished, &MainGlowFadeController::FadeOut);
  picture->SetColor(defaultColor);
}
void MainGlowFadeController::Fade(float alpha) {
  tween.Kill();
  tween = Tweens::Field<&Graphic::Alpha, &Graphic::SetAlpha>(picture, alpha, fadeDuration).SetEase(fadeEase);
}
void MainGlowFadeController::ForceHide() {
  // A fade still running would overwrite the alpha set here.
  tween.Kill();
  picture->SetAlpha(0);
}
void MainGlowFadeController::ForceShow() {
  tween.Kill();
  picture->SetColor(defaultColor);
}
