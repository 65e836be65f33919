/*
 * Shows and hides an area by switching its canvas and, if there is one, its ClipPlayer together.
 * ForceHideCanvas only stops the drawing and the glow and leaves isShowing alone, while OnHideUI
 * also clears that flag and stops the particles. Preload has to run before that, as it fills the
 * particle list.
 */
#include "menus/main/AreaMenuBase.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/ui/Canvas.h"
#include "menus/main/MainGlowFadeController.h"

FIELDS_OF(AreaMenuBase, areaCanvas, mainGlowFadeControllers)

// Clips of an area only play while it is drawn.
void AreaMenuBase::SetDrawn(bool drawn) {
  areaCanvas->SetEnabled(drawn);
  if (ClipPlayer* scene = Get<ClipPlayer>()) scene->SetEnabled(drawn);
}

void AreaMenuBase::OnShowUI() {
  if (areaCanvas->Enabled()) return;
  SetDrawn(true);
  isShowing = true;
}

void AreaMenuBase::OnHideUI() {
  // Asks the flag and not the canvas: after ForceHideCanvas the canvas is off already, but the
  // particles still have to be stopped.
  if (!isShowing) return;
  SetDrawn(false);
  isShowing = false;
  for (const Ref<ParticleSystem>& particles : particleList)
    if (particles) particles->SetEnabled(false);
  ForceHideGlow();
}

void AreaMenuBase::ForceHideCanvas() {
  SetDrawn(false);
  ForceHideGlow();
}

Task<> AreaMenuBase::Preload() {
  // Adds to the list without clearing it, so a second call would enter each system twice.
  for (ParticleSystem* particles : object->GetAllInChildren<ParticleSystem>(true)) particleList.push_back(particles);
  co_return;
}

void AreaMenuBase::LockArea() { areaCanvas->receivesTouches = false; }
void AreaMenuBase::UnlockArea() { areaCanvas->receivesTouches = true; }

void AreaMenuBase::ForceHideGlow() {
  for (const Ref<MainGlowFadeController>& glow : mainGlowFadeControllers) glow->ForceHide();
}
void AreaMenuBase::ForceShowGlow() {
  for (const Ref<MainGlowFadeController>& glow : mainGlowFadeControllers) glow->ForceShow();
}
void AreaMenuBase::ShowParticle() {
  for (const Ref<ParticleSystem>& particles : particleList)
    if (particles) particles->SetEnabled(true);
}
