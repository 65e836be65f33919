#include "menus/main/BottomPanelMain.h"

#include "config/GlobalLooks.h"
#include "engine/lists/ScrollView.h"
#include "framework/ui/SimpleScrollSnap.h"
#include "menus/main/MainMenu.h"
#include "sales/GlobalClub.h"
#include "services/store/SubScriptionManager.h"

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

// At home, the tab of the home closes what lies over the map: the town, or the view of all worlds.
void BottomPanelMain::OnButtonTabClicked(eAreaMenu area) {
  if (area == eAreaMenu::Main && MainMenu::IsHomeInFront()) MainMenu::I->HandleSafeChoice();
  else MainMenu::ChooseAreaMenu(area);
}

// The marker stands below the middle of the chosen tab. That one is wider than the others, and all tabs grow by the same
// share of what is left of the bar.
void BottomPanelMain::SetSlipPosition(float curLerpValue, float) {
  slipPart = curLerpValue;
  const float count = float(ButtonTabs.Count());
  const float narrowTab = GlobalLooks::I->tabMainMenuMinWidth, wideTab = GlobalLooks::I->tabMainMenuMaxWidth;
  const float share = (object->Size().x - narrowTab * (count - 1) - wideTab) / count;
  const float fromMiddle = (curLerpValue - 0.5f) * (narrowTab + share) * (count - 1);
  TransSlip->SetAnchoredPosition({fromMiddle, TransSlip->AnchoredPosition().y});
}

void BottomPanelMain::UpdateButtonTabs(int newIndex) {
  if (newIndex == currentIndex) return;
  for (auto& [area, tab] : ButtonTabs) {
    if (int(area) == newIndex) tab->Show(ANIM_DEFAULT_TO_SELECT);
    else if (int(area) == currentIndex) tab->Show(ANIM_SELECT_TO_DEFAULT);
    else tab->Show(ANIM_DEFAULT);
  }
  currentIndex = newIndex;
}

void BottomPanelMain::OnUpdateUISubscription() {
  const bool isSubscription = GlobalClub::IsShowAreaSubscription();
  ButtonSubscription->SetActive(isSubscription);
  ButtonShop->SetActive(!isSubscription);
  Ref<TabButtonItem> tab = isSubscription ? ButtonSubscription : ButtonShop;
  ButtonTabs.Set(eAreaMenu::Subscription_Shop, tab);
  if (!tab->ActiveInTree()) return;  // When the main menu opens, it refreshes all tabs.
  const bool isChosen = MainMenu::I && MainMenu::I->CurrentArea() == eAreaMenu::Subscription_Shop;
  tab->Show(isChosen ? ANIM_SELECT : ANIM_DEFAULT);
}

void BottomPanelMain::ForceUpdateButtonTabs(eAreaMenu area) {
  OnUpdateUISubscription();
  for (auto& [each, tab] : ButtonTabs) tab->Show(each == area ? ANIM_SELECT : ANIM_DEFAULT);
  currentIndex = int(area);
  constexpr float MIDDLE = 0.5f;
  SetSlipPosition(MIDDLE, 0);
}

// ---- Swipes

void BottomPanelMain_SwipeDetect::SetScroll(ScrollView* pages, SimpleScrollSnap* snap) {
  scroll = pages;
  scrollSnap = snap;
}
// Only the scroll view hears of a finger that may begin a drag. The pager would stop pages that are on their way, and the
// player may just tap on another tab.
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
