// TestSettings.cpp: shows each setting where it is kept, and writes there what the designer types.
#include "tools/cheats/TestSettings.h"

#include "engine/core/Text.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"
#include "level/powers/SpawnEnergyBooster.h"
#include "tools/pathtool/EditPathManager.h"

FIELDS_OF(TestSettings, inputFieldStartGunPos, inputGridSize, inputScaleSpeed, pathComboToggle, gridToggle, rulerToggle, rulers)

void TestSettings::Start() {
  ShowSettings();
  for (InputField* box : {inputGridSize.Get(), inputScaleSpeed.Get()}) box->onEndEdit.Add(this, &TestSettings::OnSettingTyped);
  pathComboToggle->onChanged.Add(&SpawnEnergyBooster::SetSpawnPowerOnCombo);
  gridToggle->onChanged.Add([](bool on) { Tool().SetisShowGrid(on); });
  rulerToggle->onChanged.Add(this, &TestSettings::OnRulers);

  Tool().OnReloaded.Add(this, &TestSettings::ShowGunAngle);
  inputFieldStartGunPos->onChanged.Add(this, &TestSettings::OnGunAngleTyped);
  inputFieldStartGunPos->onEndEdit.Add(this, &TestSettings::ShowGunAngle);
}

void TestSettings::OnRulers(bool on) { rulers->SetActive(on); }

void TestSettings::ShowSettings() {
  inputGridSize->SetText(Text::Number(EditPathManager::gridSize()), false);
  inputScaleSpeed->SetText(Text::Number(EditPathManager::scaleSpeed()), false);
  pathComboToggle->SetQuietly(SpawnEnergyBooster::SpawnPowerOnCombo());
  gridToggle->SetQuietly(EditPathManager::isShowGrid());
}

// The number that the designer has typed, brought into the range from `least` to `most`.
static float TypedNumber(const InputField* box, float least, float most) {
  return Clamp(float(Text::ToFloat(box->Text()).value_or(0)), least, most);
}

void TestSettings::OnSettingTyped() {
  Tool().SetgridSize(TypedNumber(inputGridSize, 0.5f, 30));
  EditPathManager::SetscaleSpeed(TypedNumber(inputScaleSpeed, 0, 10));
  ShowSettings();
}

// ---- The gun's angle

void TestSettings::ShowGunAngle() {
  if (!inputFieldStartGunPos->Focused()) inputFieldStartGunPos->SetText(Text::Number(Tool().level.gunStartAngle), false);
}

// The map doesn't show the gun, so it needn't be drawn anew.
void TestSettings::OnGunAngleTyped(const std::string& text) {
  if (!inputFieldStartGunPos->Focused() || !Tool().isEditing) return;
  Tool().BackupPathData();
  Tool().level.gunStartAngle = float(Text::ToFloat(text).value_or(0));
}
