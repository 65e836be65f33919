// SimpleLoadingMenu.h: the rolling ball that is shown while a server is asked (ServerWait). If the wait is long, a button appears with
// which the player leaves it.
#pragma once
#include "framework/menus/BaseUIMenu.h"

class Label;

class SimpleLoadingMenu : public BaseUIMenu {
  FIELDS(SimpleLoadingMenu)
  static constexpr const char* identifier = "SimpleLoading";
  Ref<Object> ButtonLeave;
  void Update() override;
  void HandleSafeChoice() override;
};

// RunLoadingText: "Loading..." with dots that come one by one.
class RunLoadingText : public BaseUIComp {
  FIELDS(RunLoadingText)
  Ref<Label> loadingText;
  float waitStepLoadText = 0.5f;  // seconds until the next dot
  void OnEnable() override { run = StartRoutine(CRRun()); }
  void OnDisable() override { run.Stop(); }

 private:
  Routine CRRun();
  RoutineHandle run;
};
