// LevelTargets.cpp: puts a level's goal into pictures and words.
#include "levelscreens/hud/LevelTargets.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/ui/Label.h"
#include "level/bosses/BossConfig.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/session/LevelStatus.h"

// Fills a row of items from a level's targets, then puts the goal into words. ShowTargetCollect
// gives target i to item i and hides the items left over. Each item shows a picture and perhaps a
// number, which ShowCheck later replaces with the mark. The type of the first target decides the
// wording for the whole row.
FIELDS_OF(TargetCollectItem, imgIcon, textAmount, checkObject, Optional(effectObject))
FIELDS_OF(ShowTargetCollect, targetCollectItems, Optional(targetText))

// ---- TargetCollectItem

void TargetCollectItem::SetData(const LevelTargetInfo& target) {
  info = target;
  isChecked = false;
  // A check that still waits for its delay would otherwise put its mark on the new goal.
  StopAllRoutines();
  const Res<Sprite> icon = RollixGlobalConfig::I->GetTargetIcon(info, LevelStatus::Now().IsPvp());
  if (icon) imgIcon->sprite = icon;
  else Log::Error("the goal " + NameOf(info.subType) + " has no picture: name one in targetIconConfigs of RollixGlobalConfig.xml");
  checkObject->SetActive(false);
  if (effectObject) effectObject->SetActive(false);
  SetAmountText(info.type == TargetType::Collect ? std::to_string(info.value) : "");
}

void TargetCollectItem::SetAmountText(const std::string& text) {
  // Once the item is checked, a later text no longer brings the label back.
  textAmount->SetActive(!text.empty() && !isChecked);
  textAmount->SetText(text);
}

// Only the first call after SetData counts, so the mark and its effect aren't started twice.
void TargetCollectItem::ShowCheck(bool hasShowEffect, float delay) {
  if (isChecked) return;
  isChecked = true;
  if (ActiveInTree()) StartRoutine(CRShowCheck(hasShowEffect, delay));
}

Routine TargetCollectItem::CRShowCheck(bool hasShowEffect, float delay) {
  textAmount->SetActive(false);
  if (delay > 0) co_await Seconds(delay);
  checkObject->SetActive(true);
  if (effectObject) effectObject->SetActive(hasShowEffect);
}

// ---- ShowTargetCollect

void ShowTargetCollect::SetData(const LevelConfig& level) {
  const std::vector<LevelTargetInfo> targets = level.ShownTargets();
  // The code below reads targets[0], so an empty goal leaves the row as it was.
  if (targets.empty()) return;
  const TargetType type = targets[0].type;
  for (size_t i = 0; i < targetCollectItems.size(); i++) {
    const bool isUsed = i < targets.size();
    targetCollectItems[i]->SetActive(isUsed);
    if (isUsed) targetCollectItems[i]->SetData(targets[i]);
  }
  // This follows the loop because SetData has just emptied the text of a goal that isn't Collect.
  // A value of 30 becomes "30s".
  if (type == TargetType::Living) targetCollectItems[0]->SetAmountText(Text::Format("{0}s", targets[0].value));
  if (!targetText) {
    // Without targetText, the first item's label has to hold the word. It is left alone if it
    // already holds a number.
    const bool hasNumber = type == TargetType::Collect || type == TargetType::Living;
    if (!hasNumber) targetCollectItems[0]->SetAmountText(Terms::Get("Target_" + NameOf(type)));
    return;
  }
  if (type == TargetType::Boss) targetText->SetTerm("DefeatBoss", {{"Boss", BossConfig::I->GetBossNames(level)}});
  else targetText->SetTerm("Goal_" + NameOf(type));
}
