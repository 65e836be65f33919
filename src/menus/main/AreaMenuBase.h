// AreaMenuBase.h: one of the five areas of the main menu (eAreaMenu). The main menu makes all areas, shows those that are in
// view, and locks their touches while the player swipes from one to the next.
//
// An area is a layout in UI/MainMenu, named in MainMenu.xml. Its root is this component, or one that derives from it.
#pragma once
#include "framework/ui/BaseUIComp.h"

class Canvas;
class MainGlowFadeController;
class ParticleSystem;

class AreaMenuBase : public BaseUIComp {
  FIELDS(AreaMenuBase)
  Ref<Canvas> areaCanvas;  // Draws the area, and takes its touches.
  std::vector<Ref<MainGlowFadeController>> mainGlowFadeControllers;

  virtual void OnShowUI();
  virtual void OnHideUI();
  // The area lies beside the one that is in view: it stays ready, but isn't drawn.
  virtual void ForceHideCanvas();
  // `isUpdateAll`: refreshes everything, as when the main menu opens; else only what may have changed meanwhile.
  virtual void UpdateUI(bool isUpdateAll) {}
  // Called once, while the loading screen still covers the area.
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
