// DailyBonusPopup.cpp: lays out the calendar of the daily bonus, and shows the gifts.
#include "events/dailybonus/DailyBonusPopup.h"

#include "config/GameConfig.h"
#include "config/GlobalConstants.h"
#include "config/remote/GameRemoteConfig.h"
#include "config/rewards/AddRewards.h"
#include "config/rewards/CoinsOnTheWay.h"
#include "engine/data/Resources.h"
#include "engine/data/Terms.h"
#include "engine/lists/ScrollView.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "events/dailybonus/DailyBonusHelper.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/SelfFade.h"
#include "level/effects/CoreGameSound.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "menus/home/Home.h"
#include "menus/popups/InfoPopup.h"
#include "menus/rewards/BaseChestRewardPopup.h"
#include "menus/rewards/GlobalRewards.h"
#include "menus/rewards/InstantDuelRewardColumn.h"
#include "menus/widgets/PopupDetour.h"
#include "player/GameData.h"
#include "player/times/FreeAgain.h"
#include "sales/GameAds.h"
#include "services/store/SubScriptionManager.h"
#include "startup/GameManager.h"

FIELDS_OF(DailyBonusPopup, CurrentDayText, DurationText, ProgressDayText, ProgressDay, ScrollItems, AreaRowPrefab,
          ItemPrefabRow_Normal, ItemPrefabRow_Special, AreaRewardSpecial, dailyBonusExtraRewardInfor, ClaimButton, RecoverAdsButton,
          RecoverSubscriptionButton, AreaRecover, AreaCombackTomorrow, DurationADayText)
METHODS_OF(DailyBonusPopup, OnHelp, OnClaim, OnRecoverAds, OnRecoverSubscription)

static constexpr const char* SUBSCRIPTION = "Popup/SubScriptionPopup";

static const DailyBonusConfig& Calendar() { return *GameConfig::I->dailyBonusConfig; }

// ---- The calendar

std::vector<std::vector<DailyBonusConfigItem>> DailyBonusPopup::RowsOf(const std::vector<DailyBonusConfigItem>& days) {
  std::vector<std::vector<DailyBonusConfigItem>> rows;
  size_t roomInRow = 0;
  for (const DailyBonusConfigItem& day : days) {
    if (rows.empty() || rows.back().size() >= roomInRow) {
      rows.emplace_back();
      roomInRow = GlobalConstants::MaxLengthRowDailyBonus;
    }
    rows.back().push_back(day);
    if (day.rewardItems.size() > 1) roomInRow = GlobalConstants::MinLengthRowDailyBonus;
  }
  return rows;
}

// All days of a row are equally wide. Only the last day of a short row gets all the room that is left.
void DailyBonusPopup::MakeRow(const std::vector<DailyBonusConfigItem>& days) {
  Object* row = Instantiate(AreaRowPrefab.Get(), ScrollItems->content);
  row->SetActive(true);
  const float gap = row->Get<HorizontalLayout>()->spacing;
  const float columns = float(std::max(days.size(), size_t(GlobalConstants::MinLengthRowDailyBonus)));
  const float width = (row->Size().x + gap) / columns - gap;
  for (const DailyBonusConfigItem& day : days) {
    auto* item = Instantiate(day.rewardItems.size() > 1 ? ItemPrefabRow_Special : ItemPrefabRow_Normal, row);
    item->SetActive(true);
    const bool isLast = &day == &days.back();
    item->object->SetWidth(isLast ? row->Size().x - float(days.size() - 1) * (width + gap) : width);
    listItemRow.push_back(item);
  }
}

// Amounts change while the popup is open if a subscription begins or ends, or if a new level unlocks a booster.
void DailyBonusPopup::ShowAmounts() {
  const AmountsFor present = {SubScriptionManager::I->GetMultipDailyReward(), GameData::I->MaxLevelPlayed()};
  if (shownFor == present) return;
  shownFor = present;
  for (size_t i = 0; i < listItemRow.size(); i++) listItemRow[i]->SetData(Calendar().Data[i], int(i) + 1);
}

void DailyBonusPopup::ScrollTo(int day) {
  constexpr float MARGIN = 20;
  LayoutNow(ScrollItems->content);
  const Object& row = *listItemRow.at(size_t(day))->object->Parent();
  const float top = -row.LocalPosition().y - row.LocalRect().Top();
  const float hiddenHeight = ScrollItems->content->Size().y - ScrollItems->object->Size().y;
  ScrollItems->StopMovement();
  ScrollItems->SetContentPosition({0, std::clamp(top - MARGIN, 0.0f, std::max(0.0f, hiddenHeight))});
}

void DailyBonusPopup::Awake() {
  for (const auto& row : RowsOf(Calendar().Data)) MakeRow(row);
  PlaceGiftsOnBar();
}

void DailyBonusPopup::PlaceGiftsOnBar() {
  size_t usedItems = 0;
  int number = 0;
  for (const DailyBonusConfigItem& day : Calendar().Data) {
    number++;
    const bool hasGift = day.rewardSpecial && day.rewardSpecial->Amount > 0;
    if (!hasGift || usedItems == AreaRewardSpecial.size()) continue;
    DailyBonusGiftItem& gift = *AreaRewardSpecial[usedItems];
    usedItems++;
    const float place = float(number) / float(Calendar().Data.size());
    gift.object->SetAnchors({place, 0.5f}, {place, 0.5f});
    gift.SetData(day, number);
  }
  for (size_t i = usedItems; i < AreaRewardSpecial.size(); i++) AreaRewardSpecial[i]->SetActive(false);
}

void DailyBonusPopup::OnEnable() {
  Listen(GameData::OnDayPlayedChanged, &DailyBonusPopup::UpdateUI);
  Listen(SubScriptionManager::EventOnUpdateUISubScription, &DailyBonusPopup::UpdateUI);
}

void DailyBonusPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  greets = initParams.Get(0, false);
  ProgressDay->fillAmount = 0;
  presentDay = -1;
  UpdateUI();
  GameData::I->SetDailyBonusSeen();
  // These fade whenever UpdateUI shows or hides them; as the popup opens they are settled at once.
  for (Object* part : {ClaimButton->object, AreaRecover.Get(), AreaCombackTomorrow.Get()}) SelfFade::Settle(part);
}

void DailyBonusPopup::UpdateUI() {
  GameData& player = *GameData::I;
  const DateTime today = DateTime::Now();
  const std::string monthName = Terms::Get("Month" + std::to_string(today.Month()) + "_Name");
  DurationText->SetTerm("DailyBonusDate_Name", {{"ValueDay", std::to_string(today.Day())}, {"ValueMonth", monthName}});
  ShowAmounts();
  const int day = player.DailyBonusIndex();
  if (presentDay != day) {
    presentDay = day;
    ScrollTo(day);
  }
  for (const auto& item : listItemRow) item->UpdateUI();
  for (const auto& gift : AreaRewardSpecial)
    if (gift->ActiveInTree()) gift->UpdateUI();
  CurrentDayText->SetTerm("DailyBonusDay_Name", {{"Day", std::to_string(player.DailyBonusMaxIndex() + 1)}});
  ShowButtons();

  const int claimedDays = player.GetReceivedDailyBonusNumber(), days = int(Calendar().Data.size());
  Tweens::Fill(ProgressDay, Clamp01(float(claimedDays) / float(days)), 0.4f);
  ProgressDayText->SetText(std::to_string(claimedDays) + "/" + std::to_string(days));
}

// Members of the club needn't watch a video for a missed day. Where there is no club, nobody has to.
static bool RecoversFree() { return SubScriptionManager::I->IsHaveSubScription() || !GameRemoteConfig::I->IsShowVip(); }

// Today's gift can be claimed, or a missed one can be made up for, or the player has to wait until tomorrow.
void DailyBonusPopup::ShowButtons() {
  const bool canClaim = DailyBonusHelper::CanClaim(), canRecover = DailyBonusHelper::MissedDay() >= 0;
  const bool canRecoverWithClub = RecoversFree() || BaseMenu::Exists(SUBSCRIPTION);
  SelfFade::Turn(ClaimButton->object, canClaim);
  SelfFade::Turn(AreaRecover, canRecover);
  RecoverSubscriptionButton->SetActive(!GameManager::IsChina && canRecoverWithClub);
  const bool hasToWait = !canClaim && !canRecover;
  SelfFade::Turn(AreaCombackTomorrow, hasToWait);
  if (hasToWait) DurationADayText->SetUntilFree(FreeAgain::DAY);
}

void DailyBonusPopup::OnTapDay(const DailyBonusRewardItem& item) {
  const bool isToday = DailyBonusHelper::CanClaim() && &item == listItemRow.at(size_t(presentDay)).Get();
  if (isToday) return OnClaim();
  if (!item.Day().rewardSpecial) return;
  dailyBonusExtraRewardInfor->SetUI(DailyBonusHelper::AmountsOf({*item.Day().rewardSpecial}));
  dailyBonusExtraRewardInfor->Show(item.object);
}

void DailyBonusPopup::OnHelp() { InfoPopup::Show(Terms::Get("DailyBonusHelp_Name")); }
void DailyBonusPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }

// ---- Gifts

// Shows a gift that the player has got already.
void DailyBonusPopup::Show(const DailyBonusGift& gift) {
  if (gift.day < 0) return UpdateUI();
  auto coins = std::make_shared<CoinsOnTheWay>();  // The counter leaves out these coins until they have flown there.
  coins->Add(CoinsIn(gift.rewards) + CoinsIn(gift.milestone));
  CoreGameSoundExt::PlaySound("CollectDaily");
  ScrollTo(gift.day);  // The rewards fly from that day's place.
  if (gift.milestone.empty()) {
    GlobalRewards::ShowGiven(listItemRow.at(size_t(gift.day))->Rewards(), coins, AfterGift());
  } else {
    std::vector<PrimitiveRewardInfo> all = gift.rewards;
    AddRewards(all, gift.milestone);
    BaseChestRewardPopup::ShowGiven({all, coins}, {.chestType = eChestType::Chest03, .onEnd = AfterGift()});
  }
  UpdateUI();
}

// If the home has opened the popup, it closes by itself after the gift, unless there is another one to claim or to make up
// for.
Action<> DailyBonusPopup::AfterGift() {
  if (!greets || DailyBonusHelper::CanClaim() || DailyBonusHelper::MissedDay() >= 0) return {};
  return Do(this, [this, opening = timesOpened] {
    if (timesOpened == opening && ActiveInTree() && !IsClosing()) HandleSafeChoice();
  });
}

void DailyBonusPopup::OnClaim() { Show(DailyBonusHelper::Claim()); }

void DailyBonusPopup::Recover(const DailyBonusGift& missed) {
  DailyBonusHelper::Recover(missed);
  Show(missed);
}

void DailyBonusPopup::OnRecoverAds() {
  Action<bool> onAnswer = Do(this, [this, missed = DailyBonusHelper::Missed()](bool isWatched) {
    if (isWatched) Recover(missed);
  });
  GameAds::ShowReward(onAnswer, identifier, "recover");
}

void DailyBonusPopup::OnRecoverSubscription() {
  if (RecoversFree()) Recover(DailyBonusHelper::Missed());
  else PopupDetour::Go(this, [] { BaseMenu::Show(SUBSCRIPTION); });
}

// ---- At home

Routine DailyBonusPopup::CRShowAtHome() {
  if (DailyBonusHelper::ShouldActiveDailyBonus()) DailyBonusHelper::ActiveDailyBonus();
  if (!DailyBonusHelper::CanShowDailyBonusPopup()) co_return;
  MenuParams greeting = {true};
  co_await Home::CRWaitToShowPopup(identifier, greeting);  // However much has opened: a missed day costs the player a gift.
}
