// BossIntroIngame.cpp: shows the boss of a level before it begins.
#include "levelscreens/start/BossIntroIngame.h"

#include "engine/ui/Label.h"
#include "level/bosses/BossConfig.h"
#include "level/config/LevelConfig.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/effects/CoreGameSound.h"
#include "level/session/LevelStatus.h"
#include "levelscreens/hud/BossHeartProgressItem.h"

// Plays the introduction of a boss and fills in its picture, name and hearts. The two classes
// don't call each other: LevelIntro calls SetData first and then starts the clip. When the clip
// ends, HideBossIntro reports back through OnHideBossIntro, and LevelIntro lets the level go on.
FIELDS_OF(BossIntroIngame, bossIntroAnimator)
METHODS_OF(BossIntroIngame, HideBossIntro)
FIELDS_OF(ShowTargetBoss, bossIcons, Optional(nameBossText), Optional(bossHeartProgressItem))

void BossIntroIngame::ShowBossInTroWhenStartLevel() {
  SetActive(true);
  CoreGameSoundExt::PlaySound("Target_woosh");
  bossIntroAnimator->Play("ShowBossIntro_StartLevel", true);
}

void BossIntroIngame::HideBossIntro() {
  Hide();
  OnHideBossIntro();
}

void ShowTargetBoss::SetData(const LevelTargetInfo& info) {
  const Res<Sprite> icon = RollixGlobalConfig::I->GetTargetIcon(info, false);
  // Without an icon, the images keep the picture they have.
  if (icon)
    for (const Ref<Image>& image : bossIcons) image->sprite = icon;
  if (nameBossText) nameBossText->SetTerm("DefeatBoss", {{"Boss", BossConfig::I->GetBossNames(*LevelStatus::Now().levelConfig)}});
  UpdateHeart();
}

// The level says how many hearts a boss has, or else the table of bosses.
static int HeartsOf(const BossInfos& boss) {
  constexpr int USUAL_HEARTS = 3;
  // A boss without hearts of its own in the level gets those from the table, and one that isn't in
  // the table either gets USUAL_HEARTS.
  if (boss.hp > 0) return boss.hp;
  const auto& configs = BossConfig::I->configs;
  const auto config = std::ranges::find(configs, boss.id, &BossConfigData::id);
  return config != configs.end() ? config->maxHp : USUAL_HEARTS;
}

void ShowTargetBoss::UpdateHeart() {
  const auto level = LevelStatus::Now().levelConfig;
  if (!bossHeartProgressItem || !level || level->bossInfos.empty()) return;
  int hearts = 0;
  // All bosses of the level share one bar. One with hp 4 and one with hp 0 that isn't in the table
  // make 4 + 3 = 7 hearts.
  for (const BossInfos& boss : level->bossInfos) hearts += HeartsOf(boss);
  bossHeartProgressItem->InitBossHeartInReadyGo(hearts);
}
