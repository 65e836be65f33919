#include "menus/main/BottomPanelMain.h"

#include "config/GlobalLooks.h"
#include "engine/ui/ScrollView.h"
#include "framework/ui/SimpleScrollSnap.h"
#include "menus/main/MainMenu.h"
#include "menus/widgets/TabButtonItem.h"
#include "shop/sales/GlobalStore.h"
#include "shop/store/SubScriptionManager.h"

FIELDS_OF(BottomPanelMain, TransSlip, ButtonTabs, ButtonSubscription, ButtonShop)
FIELDS_OF(BottomPanelMain_SwipeDetect)

TabButtonItem* BottomPanelMain::GetButton(eAreaMenu area) const { return ButtonTabs.Get(area); }

void BottomPanelMain::Start() {
  MainMenu* menu = GetInParents<MainMenu>();
  if (!menu) return;
  auto leadTo = [this](TabButtonItem* tab, eAreaMenu area) { tab->AddListener(Do(this, [area] { OnButtonTabClicked(area); })); };
  for (auto& [area, tab] : ButtonTabs)
    if (area != eAreaMenu::Subscription_Shop) leadTo(tab, area);
  leadTo(ButtonSubscription, eAreaMenu::Subscription_Shop);
  leadTo(ButtonShop, eAreaMenu::Subscription_Shop);
  for (auto* swipes : object->GetAllInChildren<BottomPanelMain_SwipeDetect>(true))
    swipes->SetScroll(menu->ScrollArea, menu->ScrollSnap);
  menu->ScrollSnap->onMoved.Add(this, &BottomPanelMain::SetSlipPosition);
  menu->ScrollSnap->onIndexChanged.Add(this, &BottomPanelMain::UpdateButtonTabs);
  SubScriptionManager::EventOnUpdateUISubScription.Add(this, &BottomPanelMain::OnUpdateUISubscription);
}

// The town and the journey lie over the home: its tab leads out of there.
void BottomPanelMain::OnButtonTabClicked(eAreaMenu area) {
  if (area == eAreaMenu::Main && MainMenu::IsHomeInFront()) MainMenu::I->HandleSafeChoice();
  else MainMenu::ChooseAreaMenu(area);
}

// The marker's place is the middle of the chosen tab, which is wider than the others. All share what the bar has left.
void BottomPanelMain::SetSlipPosition(float curLerpValue, float) {
  slipPart = curLerpValue;
  float count = float(ButtonTabs.Count()), narrow = GlobalLooks::I->tabMainMenuMinWidth;
  float share = (object->Size().x - narrow * (count - 1) - GlobalLooks::I->tabMainMenuMaxWidth) / count;
  TransSlip->SetAnchoredPosition({(curLerpValue - 0.5f) * (narrow + share) * (count - 1), TransSlip->AnchoredPosition().y});
}

void BottomPanelMain::UpdateButtonTabs(int newIndex) {
  if (newIndex == currentIndex) return;
  for (auto& [area, tab] : ButtonTabs)
    tab->Show(int(area) == newIndex ? ANIM_DEFAULT_TO_SELECT : int(area) == currentIndex ? ANIM_SELECT_TO_DEFAULT : ANIM_DEFAULT);
  currentIndex = newIndex;
}

void BottomPanelMain::OnUpdateUISubscription() {
  bool subscription = GlobalStore::IsShowAreaSubscription();
  ButtonSubscription->SetActive(subscription);
  ButtonShop->SetActive(!subscription);
  Ref<TabButtonItem> tab = subscription ? ButtonSubscription : ButtonShop;
  ButtonTabs.Set(eAreaMenu::Subscription_Shop, tab);
  bool here = MainMenu::I && MainMenu::I->CurrentArea() == eAreaMenu::Subscription_Shop;
  if (tab->ActiveInTree()) tab->Show(here ? ANIM_SELECT : ANIM_DEFAULT);  // else the home shows its tabs when it opens
}

void BottomPanelMain::ForceUpdateButtonTabs(eAreaMenu area) {
  OnUpdateUISubscription();
  for (auto& [each, tab] : ButtonTabs) tab->Show(each == area ? ANIM_SELECT : ANIM_DEFAULT);
  currentIndex = int(area);
  SetSlipPosition(0.5f, 0);
}

// ---- Swipes

void BottomPanelMain_SwipeDetect::SetScroll(ScrollView* pages, SimpleScrollSnap* snap) {
  scroll = pages;
  scrollSnap = snap;
}
// Pages on their way are not caught here: a second tap on another tab counts.
void BottomPanelMain_SwipeDetect::OnPotentialDrag(PointerEvent& event) { scroll->OnPotentialDrag(event); }
void BottomPanelMain_SwipeDetect::OnBeginDrag(PointerEvent& event) {
  scroll->OnBeginDrag(event);
  scrollSnap->OnBeginDrag(event);
}
void BottomPanelMain_SwipeDetect::OnDrag(PointerEvent& event) {
  scroll->OnDrag(event);
  scrollSnap->OnDrag(event);
}
void BottomPanelMain_SwipeDetect::OnEndDrag(PointerEvent& event) {
  scroll->OnEndDrag(event);
  scrollSnap->OnEndDrag(event);
}
