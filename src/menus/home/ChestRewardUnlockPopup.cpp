// ChestRewardUnlockPopup.cpp: shows how full one of the two chests is.
#include "menus/home/ChestRewardUnlockPopup.h"

#include "engine/pictures/Sprite.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "menus/home/Home.h"
#include "menus/home/HomeChest.h"
#include "player/GameData.h"

FIELDS_OF(ChestRewardUnlockPopup, titleText, TextContent, TextProgress, Fill, chest, SpriteLevelChest, SpriteStarChest)
METHODS_OF(ChestRewardUnlockPopup, OnContinue)

void ChestRewardUnlockPopup::Show(const Opening& with) { BaseMenu::Show(identifier, {with.chest, with.onClosed}); }

// Reads the parameters by position, in the order in which Show packs them: first the chest, then
// the callback. Without a chest it shows the one for levels.
void ChestRewardUnlockPopup::Init(const MenuParams& initParams) {
  const eHomeChest kind = initParams.Get(0, eHomeChest::Levels);
  const bool isLevelChest = kind == eHomeChest::Levels;
  callback = initParams.Get<Action<>>(1);
  const HomeChest fullness(kind);
  const ChestDataSave& record = fullness.Record();
  titleText->SetTerm(isLevelChest ? "LevelChest_Name" : "StarChest_Name");
  TextContent->SetTerm(isLevelChest ? "WinMoreLevels_Name" : "WinMoreStars_Name");
  TextProgress->SetText(std::to_string(record.Current) + "/" + std::to_string(record.End));
  // The bar starts at the record's Start, but the text doesn't: with Start 10, Current 15 and End
  // 20 it reads 15/20 beside a half full bar.
  Fill->SetFill(fullness.CurrentPercent());
  chest->SetSprite(isLevelChest ? SpriteLevelChest : SpriteStarChest);
}

// Leaving this way runs the opener's callback once the popup is hidden.
void ChestRewardUnlockPopup::HandleSafeChoice() { BaseMenu::Hide(identifier, {.onComplete = callback}); }

void ChestRewardUnlockPopup::OnContinue() {
  // The next level is asked for only after the popup has gone, and takes the place of the opener's
  // callback.
  BaseMenu::Hide(identifier, {.onComplete = [] { Home::PlayNextLevel(); }});
}
