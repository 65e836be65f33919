#include "collection/CollectionOpenPackPopup.h"

#include "collection/CollectionManager.h"
#include "engine/data/Resources.h"
#include "engine/ui/Graphic.h"
#include "framework/ui/BaseMenu.h"
#include "menus/popups/RewardTurns.h"
#include "startup/config/PrimitiveRewardInfo.h"

FIELDS_OF(CollectionOpenPackPopup, picture)
METHODS_OF(CollectionOpenPackPopup, HandleSafeChoice)

void CollectionOpenPackPopup::Show(ECollectionPack packType, Action<> callback, bool) {
  CollectionManager::I->AddPack(packType);
  ShowWaiting(callback);
}

void CollectionOpenPackPopup::ShowWaiting(Action<> onEnd) { RewardTurns::I->Add(CRShowWaiting(onEnd)); }

Routine CollectionOpenPackPopup::CRShowWaiting(Action<> onEnd) {
  co_await CROpenWaiting();
  onEnd();
}

Routine CollectionOpenPackPopup::CROpenWaiting() {
  // Before the player has an album they wait.
  while (CollectionManager::I->IsUnlocked() && CollectionManager::I->NextPack() != ECollectionPack::None) {
    size_t before = CollectionManager::I->saveData.waitingPacks.size();
    MenuParams parameters = {CollectionManager::I->NextPack()};
    co_await BaseMenu::ShowAndWait(identifier, parameters);
    if (CollectionManager::I->saveData.waitingPacks.size() >= before) co_return;  // closed unopened
  }
}

void CollectionOpenPackPopup::Init(const MenuParams& initParams) {
  packType = initParams.Get(0, ECollectionPack::SHOOTER);
  picture->SetSprite(Resources::Load<Sprite>("Icons/Pack/" + NameOf(ConvertToPrimitiveType(packType))));
}

void CollectionOpenPackPopup::HandleSafeChoice() {
  CollectionManager::I->TakePack(packType);
  BaseMenu::Hide(identifier);
}
