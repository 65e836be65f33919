// LevelBar.h: the part of the testers' bar that is there during a level. It names the level, shows how long it has been played,
// and ends it or lets it play by itself.
#pragma once
#include "engine/scene/Component.h"

class Label;

class LevelBar : public Component {
  FIELDS(LevelBar)
  Ref<Object> ingameGroup;  // All of it but the speeds.
  Ref<Object> speeds;       // Buttons for the speed of the game, which appear with the automatic player.
  Ref<Label> textPlayLevel, textLevelPack, textPlayTime;

  void Awake() override;
  void OnEnable() override;
  void Update() override;
  void SetShown(bool on) { ingameGroup->SetActive(on); }
  void HideSpeeds() { speeds->SetActive(false); }

  void OnButtonWinClick();
  void OnButtonLoseClick();
  void OnAutoPlay();  // Starts or stops the automatic player.
  void OnSpeed(int times);

 private:
  void ShowLevel();
  int playTime = -1;  // Seconds, as shown. -1 before the first frame.
};
