// Curtain.h: covers a screen, and opens as soon as the player can see it. It stands on the curtain's clip player.
#pragma once
#include "engine/scene/Component.h"

class Curtain : public Component {
  FIELDS(Curtain)
  Ref<Object> hole;  // through which the player sees the screen

  // Closes the curtain of the open screen, then calls `then`, which leads to the next screen. Called again before the
  // curtain is closed, only the last action runs.
  //   Curtain::Close([] { Challenge().GoHome(); });
  static void Close(Action<> then);
  // Is it open so far that things may come in behind it?
  bool IsWide() const;
  void Start() override { OnRectChange(); }
  void Update() override;
  void OnRectChange() override;
  void OnDisable() override { next = {}; }

 private:
  Routine CRClose();
  Action<> next;
};
