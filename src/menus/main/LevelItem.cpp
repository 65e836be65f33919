#include "menus/main/LevelItem.h"

#include "engine/animation/Tween.h"
#include "engine/ui/Label.h"
#include "menus/main/AreaMenuMain.h"
#include "startup/records/GameData.h"
#include "startup/records/LevelUnlockData.h"

FIELDS_OF(LevelItem, imgBall, textLevelName, starGroup, starOn, done, current, locked)
METHODS_OF(LevelItem, OnClick)

void LevelItem::UpdateUI(int index) {
  levelIndex = index;
  SetActive(index >= 0);
  if (index < 0) return;
  textLevelName->SetText(std::to_string(index + 1));
  bool unlocked = GameData::I->IsLevelUnlocked(index), next = GameData::I->IsMaxLevelPlayed(index);
  imgBall->object->SetLocalScale(1);
  if (next) Tweens::Scale(imgBall->object, 1.4f, 0.5f).SetEase(eEase::OutBack).SetDelay(0.15f);
  imgBall->sprite = next ? current : unlocked ? done : locked;
  starGroup->SetActive(unlocked && !next);
  for (size_t i = 0; i < starOn.size(); i++) starOn[i]->SetActive(LevelUnlockData::I->GetStar(index) > int(i));
}

void LevelItem::OnClick() {
  if (GameData::I->IsLevelUnlocked(levelIndex)) return AreaMenuMain::OnLevelItemClick(levelIndex);
  Tweens::Complete(imgBall->object);
  Tweens::Shake(imgBall->object, 0.35f, {12, 0, 0});
}
