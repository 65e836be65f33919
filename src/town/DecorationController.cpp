// DecorationController.cpp: shows how far each item is built, and builds its next step.
#include "town/DecorationController.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Label.h"
#include "framework/core/SaveGameManager.h"
#include "framework/menus/BaseMenu.h"
#include "framework/ui/BaseButton.h"
#include "framework/ui/StaysAt.h"
#include "level/effects/CoreGameSound.h"
#include "menus/popups/Notices.h"
#include "player/GameData.h"
#include "services/analytics/TrackingEnums.h"
#include "town/DecorationData.h"
#include "town/DecorationManager.h"
#include "town/DecorationTutorialPopup.h"

// Shows each item of a town at its saved level and lets its button pay for the next step. The
// controller collects the items in Awake, shows them as they stand in Start, and brings the
// buttons in when the town is entered. A tap goes through DecorationData::Upgrade and a save
// before the clip plays and DecorationManager takes over. Ids come from the order of siblings, so
// moving or adding objects beside the items would give them the levels and prices of others.
FIELDS_OF(DecorationItemUI, plot, nodes, nodeLevel, upgradeFx, items, animation, textNumber)
FIELDS_OF(DecorationController)

// ---- An item

int DecorationItemUI::Id() const { return object->Parent()->ChildCount() - 1 - object->SiblingIndex(); }

static int ShownLevel(int id) {
  return DecorationManager::IsStandInShown() ? DecorationData::FINISHED : DecorationData::I->GetLevel(id);
}

int DecorationItemUI::GetRequireHammer() const { return DecorationConfigs::I->GetHammer(DecorationData::I->GetLevel(Id()), Id()); }

void DecorationItemUI::UpdateLevel() {
  const int level = ShownLevel(Id());
  for (size_t i = 0; i < nodes.size(); i++) nodes[i]->Child(0)->SetActive(level > int(i));
  nodeLevel->SetActive(level < DecorationData::FINISHED);
  textNumber->SetText(std::to_string(GetRequireHammer()));
}

void DecorationItemUI::PlayAnim(int level, bool isEndFrame) {
  const int stage = DecorationManager::IsStandInShown() ? DecorationData::FINISHED - 1 : level - 1;
  for (size_t i = 0; i < items.size(); i++) items[i]->SetActive(int(i) == stage);
  plot->SetActive(stage < 0);
  animation->SetEnabled(stage >= 0);
  if (stage < 0) return;
  animation->Play("Build_" + std::to_string(stage + 1), true);
  if (!isEndFrame) return;
  animation->SetTime(SECONDS_UNTIL_BUILT);
  HideFx();
}

void DecorationItemUI::HideFx() {
  for (const Ref<Object>& fx : upgradeFx) fx->SetActive(false);
}

Task<> DecorationItemUI::OnUpgradeClicked() {
  DecorationManager* manager = DecorationManager::I;
  // blockUI is up for a moment after a step is bought, and taps in that time buy nothing.
  if (manager->blockUI->ActiveSelf() || DecorationManager::IsStandInShown()) co_return;
  if (ShownLevel(Id()) >= DecorationData::FINISHED) co_return;
  DecorationTutorialPopup::OnTouchUpgrade(this);
  // A finished item has been ruled out above, so false can only mean missing hammers.
  if (!DecorationData::I->Upgrade(Id())) {
    DecorationTutorialPopup::HideTutorialPopup();
    BaseMenu::Show(GetHammersPopup::identifier);
    co_return;
  }
  // The star is added before the wait, so a player who leaves the town during the save still gets
  // it.
  GameData::I->AddStar(1, eTLocationType::None, eTEarnLocation::None);
  co_await SaveGameManager::I->SaveFirst();
  const bool isSeen = ActiveInTree();  // The player may have left while the game was saved.
  UpdateLevel();
  PlayAnim(DecorationData::I->GetLevel(Id()), !isSeen);
  if (!isSeen) co_return;
  CoreGameSoundExt::PlaySoundOne("UpgradeDecor");
  manager->OnUpgradeItem(this);
}

// ---- The items of a town

void DecorationController::Awake() {
  // Inserting at the front reverses the order, so that the last sibling, whose id is 0, becomes
  // items[0].
  for (DecorationItemUI* item : object->GetAllInChildren<DecorationItemUI>(true)) items.insert(items.begin(), item);
  // The buttons lie above all items, so that no item covers the button of another one.
  for (DecorationItemUI* item : items) {
    item->nodeLevel->name = "Build" + std::to_string(item->Id());
    item->nodeLevel->SetParent(object);
    StaysAt::Beside(item->nodeLevel, item->object);
    item->nodeLevel->Get<BaseButton>()->AddListener(Do(item, [item] { item->OnUpgradeClicked(); }), false, false);
  }
}
void DecorationController::Start() {
  for (DecorationItemUI* item : items) {
    item->PlayAnim(DecorationData::I->GetLevel(item->Id()), true);
    item->UpdateLevel();
  }
  if (!DecorationManager::IsDecoEditMode()) SetMenuMode();
}
void DecorationController::SetMenuMode() {
  for (DecorationItemUI* item : items) item->nodeLevel->SetActive(false);
}
void DecorationController::SetEditMode() {
  for (DecorationItemUI* item : items) {
    // UpdateLevel brings back the buttons that SetMenuMode hid, except those of finished items.
    item->UpdateLevel();
    item->nodeLevel->SetLocalScale(0);
    Tweens::Scale(item->nodeLevel, 1, 0.5f).SetEase(eEase::OutBack);
  }
}
