// DifficultyPage.cpp: puts the decisions of the DifficultyController into words.
#include "tools/cheats/DifficultyPage.h"

#include "engine/core/Text.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseUIMenu.h"
#include "framework/menus/CanvasManager.h"
#include "level/chain/PathController.h"
#include "level/difficulty/DifficultyController.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"

// Writes what the DifficultyController has decided into labels, some for the player and some for
// each path of the level. The numbers don't follow the game constantly: they are read when
// CheatMenu opens the page and when a level is loaded. Speeds and removed colors are worked out
// once and repeated for each path, while the danger length comes from the path itself. Apart from
// that, one label names the last menu that was pushed or popped.
FIELDS_OF(CheatPathInfo, txtPathSpeed, txtNearSpeed, txtDangerLength, txtRemovedColor)
FIELDS_OF(DifficultyPage, textMenuName, txtPlayStreak, txtPowerUpChance, txtPaySegment, listGroupPathInfo)

void DifficultyPage::OnEnable() {
  Listen(CanvasManager::EventOnMenuPushed, &DifficultyPage::OnMenuPushed);
  Listen(CanvasManager::EventOnMenuPopped, &DifficultyPage::OnMenuPopped);
  Listen(LevelEvents::OnLevelLoaded, &DifficultyPage::ShowDifficultyAdjustment);
}

void DifficultyPage::OnMenuPushed(BaseUIMenu* menu) { textMenuName->SetText("Show " + menu->UIIdentifier); }
void DifficultyPage::OnMenuPopped(BaseUIMenu* menu) { textMenuName->SetText("Hide " + menu->UIIdentifier); }

// The controller marks speeds as green, which is hard to read on this page.
static std::string InLightGreen(const std::string& text) { return Text::Replace(text, "=green>", "=#7CD992>"); }

// Speeds of levels are written in hundredths.
static float SpeedOfLevel(int hundredths) { return std::abs(float(hundredths) / 100); }

void DifficultyPage::ShowDifficultyAdjustment() {
  const DifficultyController* difficulty = DifficultyController::I;
  const auto level = Session()->levelConfig;
  if (!difficulty || !level) return;
  const int streak = difficulty->Streak();
  // The sign of the streak tells wins from losses: -3 gives "Lose: -3". A streak of 0 is shown as
  // a win.
  const char* result = streak < 0 ? "<color=#F66565>Lose:</color> " : "<color=#7CD992>Win:</color> ";
  txtPlayStreak->SetText(result + std::to_string(streak));
  // The chance is a fraction and is rounded to whole percents, so 0.256 becomes 26%.
  txtPowerUpChance->SetText(Text::Format("Power Up Chance: {0}%", std::lround(Session()->GetPowerUpChance() * 100)));
  txtPaySegment->SetText("Pay: " + NameOf(difficulty->PaySegment()));

  // A ballSpeed of 250 is passed on as 2.5, and so is -250, because SpeedOfLevel drops the sign.
  const std::string speed = InLightGreen(difficulty->GetBallSpeedString(SpeedOfLevel(level->ballSpeed)));
  const std::string nearSpeed = InLightGreen(difficulty->GetNearSpeedString(SpeedOfLevel(level->nearSpeed)));
  std::vector<std::string> removedColors;
  for (BallStyle style : difficulty->GetRemovedColors()) removedColors.push_back(NameOf(style));
  const auto& paths = Session()->curveControllers;
  for (size_t i = 0; i < listGroupPathInfo.size(); i++) {
    CheatPathInfo& info = *listGroupPathInfo[i];
    // The number of rows is fixed by the list, but levels differ in their paths. With three rows
    // and two paths, the third row is hidden, and must be skipped before paths[i] is read. Paths
    // beyond the last row aren't shown.
    info.SetActive(i < paths.size());
    if (i >= paths.size()) continue;
    info.txtPathSpeed->SetText("Path Speed: " + speed);
    info.txtNearSpeed->SetText("Near Speed: " + nearSpeed);
    info.txtDangerLength->SetText(paths[i]->GetInfoDangerLength());
    info.txtRemovedColor->SetText("Removed Color: " + Text::Join(removedColors, ","));
  }
}
