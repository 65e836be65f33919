// ShotsLeft.cpp: warns the player if few shots are left.
#include "levelscreens/result/ShotsLeft.h"

#include "engine/ui/Label.h"
#include "level/session/LevelStatus.h"

FIELDS_OF(ShotsLeft, text)

void ShotsLeft::UpdateUI() {
  constexpr int MOST_SHOWN = 10;
  const LevelStatus& level = LevelStatus::Now();
  SetActive(level.isLimitShoot && level.RemainShoot <= MOST_SHOWN);
  text->SetTerm("ShotsLeft_Name", {{"Count", std::to_string(level.RemainShoot)}});
}
