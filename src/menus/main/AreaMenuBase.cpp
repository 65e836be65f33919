#include "menus/main/AreaMenuBase.h"

#include "engine/render/ParticleSystem.h"
#include "engine/ui/Canvas.h"
#include "menus/widgets/MenuScenery.h"

FIELDS_OF(AreaMenuBase, areaCanvas, mainGlowFadeControllers)

void AreaMenuBase::OnShowUI() {
  if (areaCanvas->Enabled()) return;
  areaCanvas->SetEnabled(true);
  isShowing = true;
}

void AreaMenuBase::OnHideUI() {
  if (!isShowing) return;
  areaCanvas->SetEnabled(false);
  isShowing = false;
  for (const Ref<ParticleSystem>& particles : particleList)
    if (particles) particles->SetEnabled(false);
  ForceHideGlow();
}

void AreaMenuBase::ForceHideCanvas() {
  areaCanvas->SetEnabled(false);
  ForceHideGlow();
}

Task<> AreaMenuBase::Preload() {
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
