/*
 * Presents the boss before its level. One component plays the intro clip and, when the clip calls
 * back, hides itself and raises OnHideBossIntro; the other fills in icon, name and hearts from the
 * current level. Neither calls the other.
 */
#include "gameplay/interface/BossIntroIngame.h"

#include "engine/ui/Label.h"
#include "gameplay/balls/BossConfig.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/interface/BossHeartProgressItem.h"
#include "gameplay/session/LevelConfig.h"
#include "gameplay/session/LevelStatus.h"
#include "gameplay/session/RollixGlobalConfig.h"

FIELDS_OF(BossIntroIngame, bossIntroAnimator)
METHODS_OF(BossIntroIngame, HideBossIntro)
FIELDS_OF(ShowTargetBoss, bossIcons, Optional(nameBossText), Optional(bossHeartProgressItem))

void BossIntroIngame::ShowBossInTroWhenStartLevel() {
  SetActive(true);
  CoreGameSoundExt::PlaySound("Target_woosh");
  bossIntroAnimator->Play("ShowBossIntro_StartLevel", true);
}

void BossIntroIngame::HideBossIntro() {
  // Hidden first, so that listeners find the intro already switched off.
  Hide();
  OnHideBossIntro();
}

void ShowTargetBoss::SetData(const LevelTargetInfo& info) {
  if (Res<Sprite> icon = RollixGlobalConfig::I->GetTargetIcon(info, false))
    for (const Ref<Image>& image : bossIcons) image->sprite = icon;
  if (nameBossText) nameBossText->SetTerm("DefeatBoss", {{"Boss", BossConfig::I->GetBossNames(*LevelStatus::Now().levelConfig)}});
  UpdateHeart();
}

void ShowTargetBoss::UpdateHeart() {
  auto level = LevelStatus::Now().levelConfig;
  if (!bossHeartProgressItem || !level || level->bossInfos.empty()) return;
  int hearts = 0;
  for (const BossInfos& boss : level->bossInfos) {
    const auto& configs = BossConfig::I->configs;
    auto config = std::ranges::find(configs, boss.id, &BossConfigData::id);
    // The hearts of all bosses are added up: one with hp 2 and one with neither hp nor a config
    // give 2 + 3 = 5.
    hearts += boss.hp > 0 ? boss.hp : config != configs.end() ? config->maxHp : 3;
  }
  bossHeartProgressItem->InitBossHeartInReadyGo(hearts);
}
