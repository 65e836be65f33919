// AreaMenuBase.h: one of the five areas of the main menu. The menu makes it, shows it while it is in view, and locks it while
// the pages move.
//
// An area is a layout in UI/MainMenu, named in MainMenu.xml; its root is this component, or one that derives from it.
#pragma once
#include "framework/ui/BaseUIComp.h"

class Canvas;
class MainGlowFadeController;
class ParticleSystem;

class AreaMenuBase : public BaseUIComp {
  FIELDS(AreaMenuBase)
  Ref<Canvas> areaCanvas;  // draws the area, and takes its touches
  std::vector<Ref<MainGlowFadeController>> mainGlowFadeControllers;

  virtual void OnShowUI();
  virtual void OnHideUI();
  // It is next to what is seen: ready, but not drawn.
  virtual void ForceHideCanvas();
  // Everything, or only what may have changed by itself?
  virtual void UpdateUI(bool isUpdateAll) {}
  // While the loading screen still covers it.
  virtual Task<> Preload();
  virtual void LockArea();
  virtual void UnlockArea();

  bool IsShowing() const { return isShowing; }
  void ForceHideGlow();
  void ForceShowGlow();
  void ShowParticle();

 protected:
  std::vector<Ref<ParticleSystem>> particleList;
  bool isShowing = true;

 private:
  void SetDrawn(bool drawn);
};
