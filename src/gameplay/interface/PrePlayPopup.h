// PrePlayPopup.h: the card of a level, before it is played. GameManager::CurrentLevel is the level's index, from 0.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class Image;
class Label;

class PrePlayPopup : public BaseUIMenu {
  FIELDS(PrePlayPopup)
  static constexpr const char* identifier = "Popup/PrePlayPopup";
  Ref<Label> textLevelName, goalText, scoreText;
  Ref<Image> world;
  std::vector<Ref<Object>> star;

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnPlay();

 private:
  void ShowWhatAwaits();
  int levelIndex = 0;
};
