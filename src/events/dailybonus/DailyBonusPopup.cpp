#include "events/dailybonus/DailyBonusPopup.h"

#include "config/AddRewards.h"
#include "config/CoinsOnTheWay.h"
#include "config/GameConfig.h"
#include "config/GlobalConstants.h"
#include "config/GlobalLooks.h"
#include "config/GlobalTexts.h"
#include "config/remote/GameRemoteConfig.h"
#include "engine/animation/Tween.h"
#include "engine/data/Resources.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "events/dailybonus/DailyBonusHelper.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/SelfFade.h"
#include "gameplay/balls/CoreGameSound.h"
#include "menus/main/Home.h"
#include "menus/popups/BaseChestRewardPopup.h"
#include "menus/popups/InfoPopup.h"
#include "menus/widgets/GlobalRewards.h"
#include "menus/widgets/InstantDuelRewardColumn.h"
#include "menus/widgets/PopupDetour.h"
#include "menus/widgets/TimeBoardItem.h"
#include "player/FreeAgain.h"
#include "player/GameData.h"
#include "shop/sales/GameAds.h"
#include "shop/store/SubScriptionManager.h"
#include "startup/GameManager.h"

FIELDS_OF(DailyBonusRewardItem, isExtraReward, dayText, ItemBG, Optional(AmountBG), AreaInfo, OutLineSelect, CheckDone,
          Optional(CheckMissed))
FIELDS_OF(DailyBonusPopup, CurrentDayText, DurationText, ProgressDayText, ProgressDay, ScrollItems, AreaRowPrefab,
          ItemPrefabRow_Normal, ItemPrefabRow_Special, AreaRewardSpecial, dailyBonusExtraRewardInfor, ClaimButton, RecoverAdsButton,
          RecoverSubscriptionButton, AreaRecover, AreaCombackTomorrow, DurationADayText)
METHODS_OF(DailyBonusRewardItem, OnTap)
METHODS_OF(DailyBonusPopup, OnHelp, OnClaim, OnRecoverAds, OnRecoverSubscription)

static constexpr const char* SUBSCRIPTION = "Popup/SubScriptionPopup";

static const DailyBonusConfig& Calendar() { return *GameConfig::I->dailyBonusConfig; }

// ---- A day

void DailyBonusRewardItem::SetData(const DailyBonusConfigItem& day, int itsNumber) {
  configItem = day;
  number = itsNumber;
  if (isExtraReward) return dayText->SetText(std::to_string(number));
  dayText->SetTerm("DailyBonusDay_Name", {{"Day", std::to_string(number)}});
  std::vector<PrimitiveRewardInfo> rewards = DailyBonusHelper::AmountsOf(day.rewardItems);
  GlobalRewards::UpdateRewardItemChest(rewards, items, AreaInfo, {});
  for (size_t i = 0; i < items.size(); i++) items[i]->SetUI(rewards[i]);
  // Several things lie one above the other, unless there is room beside each other.
  bool isWide = object->Size().x > 300;
  AreaInfo->Get<GridLayout>()->constraintCount = isWide ? int(items.size()) : 1;
  AreaInfo->SetLocalScale(isWide ? 1.25f : items.size() > 1 ? 0.68f : 1);
}

bool DailyBonusRewardItem::IsDone() const {
  return isExtraReward ? GameData::I->GetReceivedDailyBonusNumber() >= number : GameData::I->GetStatusReward(number - 1);
}

bool DailyBonusRewardItem::IsSelected() const {
  if (!isExtraReward) return GameData::I->Data.DailyBonusIndex + 1 == number;
  return GameData::I->Data.IsDailyBonusReady && GameData::I->GetReceivedDailyBonusNumber() + 1 >= number;
}

bool DailyBonusRewardItem::IsMissed() const { return !isExtraReward && DailyBonusHelper::MissedDay() + 1 == number; }

static void Dress(Label& text, bool done) {
  text.material = GlobalLooks::I->GetDailyBonusTextMaterial(done);
  text.SetColor(GlobalLooks::I->GetDailyBonusTextColor(done));
}

void DailyBonusRewardItem::UpdateUI() {
  if (IsDone() && !CheckDone->ActiveSelf() && ActiveInTree()) Stamp();
  else ShowState();
}

// Only then it looks like those before.
void DailyBonusRewardItem::Stamp() {
  constexpr float SECONDS = 0.2f;
  CheckDone->SetActive(true);
  CheckDone->SetLocalScale(2.8f);
  Tweens::Scale(CheckDone, 1, SECONDS).SetEase(eEase::InQuad).OnComplete(Do(this, [this] {
    ShowState();
    object->SetLocalScale(0.94f);
    Tweens::Scale(object, 1, SECONDS).SetEase(eEase::OutBack);
  }));
}

void DailyBonusRewardItem::ShowState() {
  bool done = IsDone(), isMissed = IsMissed(), waits = !done && (IsSelected() || isMissed);
  Tweens::Kill(OutLineSelect.Get());
  OutLineSelect->alpha = waits;
  if (waits) Tweens::Fade(OutLineSelect, 0.5f, 0.5f).SetEase(eEase::Linear).SetLoops(-1, eLoopType::Yoyo);
  CheckDone->SetActive(done);
  if (CheckMissed) CheckMissed->SetActive(isMissed);
  for (Image* image : ItemBG->object->GetAllInChildren<Image>(true)) image->material = GlobalLooks::GetMaterialButtonGray(!done);
  if (isExtraReward) return;
  Dress(*dayText, done);
  for (const auto& item : items) Dress(*item->textAmount, done);
  const DailyBonusConfig& looks = Calendar();
  bool isBig = configItem.rewardItems.size() > 1;
  ItemBG->SetSprite(waits ? looks.itemBG_Selected : isBig ? looks.itemBG_Special : looks.itemBG_Normal);
  AmountBG->SetColor(waits ? looks.Special_Color : isBig ? looks.BigSize_Color : looks.Normal_Color);
}

void DailyBonusRewardItem::OnTap() { GetInParents<DailyBonusPopup>()->OnTapDay(*this); }

// ---- All days

std::vector<std::vector<DailyBonusConfigItem>> DailyBonusPopup::RowsOf(const std::vector<DailyBonusConfigItem>& days) {
  std::vector<std::vector<DailyBonusConfigItem>> rows;
  size_t length = 0;
  for (const DailyBonusConfigItem& day : days) {
    if (rows.empty() || rows.back().size() >= length) {
      rows.emplace_back();
      length = GlobalConstants::MaxLengthRowDailyBonus;
    }
    rows.back().push_back(day);
    if (day.rewardItems.size() > 1) length = GlobalConstants::MinLengthRowDailyBonus;
  }
  return rows;
}

// All days are equally wide; the last of a short row has the room that is left.
void DailyBonusPopup::MakeRow(const std::vector<DailyBonusConfigItem>& days) {
  Object* row = Instantiate(AreaRowPrefab.Get(), ScrollItems->content);
  row->SetActive(true);
  float gap = row->Get<HorizontalLayout>()->spacing,
        length = float(std::max(days.size(), size_t(GlobalConstants::MinLengthRowDailyBonus)));
  float width = (row->Size().x + gap) / length - gap;
  for (const DailyBonusConfigItem& day : days) {
    auto* item = Instantiate(day.rewardItems.size() > 1 ? ItemPrefabRow_Special : ItemPrefabRow_Normal, row);
    item->SetActive(true);
    bool isLast = &day == &days.back();
    item->object->SetWidth(isLast ? row->Size().x - float(days.size() - 1) * (width + gap) : width);
    listItemRow.push_back(item);
  }
}

// The club may begin and end while the game is open, and levels open boosters.
void DailyBonusPopup::ShowAmounts() {
  std::pair now = {SubScriptionManager::I->GetMultipDailyReward(), GameData::I->MaxLevelPlayed()};
  if (std::exchange(shownFor, now) == now) return;
  for (size_t i = 0; i < listItemRow.size(); i++) listItemRow[i]->SetData(Calendar().Data[i], int(i) + 1);
}

void DailyBonusPopup::ScrollTo(int day) {
  LayoutNow(ScrollItems->content);
  const Object& row = *listItemRow.at(size_t(day))->object->Parent();
  float top = -row.LocalPosition().y - row.LocalRect().Top();
  float hidden = ScrollItems->content->Size().y - ScrollItems->object->Size().y;
  ScrollItems->StopMovement();
  ScrollItems->SetContentPosition({0, std::clamp(top - 20, 0.0f, std::max(0.0f, hidden))});
}

void DailyBonusPopup::Awake() {
  for (const auto& row : RowsOf(Calendar().Data)) MakeRow(row);
  size_t used = 0;
  int number = 0;
  for (const DailyBonusConfigItem& day : Calendar().Data) {
    number++;
    if (!day.rewardSpecial || day.rewardSpecial->Amount <= 0 || used == AreaRewardSpecial.size()) continue;
    DailyBonusRewardItem& gift = *AreaRewardSpecial[used++];
    float place = float(number) / float(Calendar().Data.size());
    gift.object->SetAnchors({place, 0.5f}, {place, 0.5f});
    gift.SetData(day, number);
  }
  for (; used < AreaRewardSpecial.size(); used++) AreaRewardSpecial[used]->SetActive(false);
}

// A new day may begin while it is open.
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
  for (Object* part : {ClaimButton->object, AreaRecover.Get(), AreaCombackTomorrow.Get()}) SelfFade::Settle(part);
}

void DailyBonusPopup::UpdateUI() {
  GameData& player = *GameData::I;
  DateTime today = DateTime::Now();
  DurationText->SetTerm("DailyBonusDate_Name",
                        {{"ValueDay", std::to_string(today.Day())},
                         {"ValueMonth", GlobalTexts::GetTranslation("Month" + std::to_string(today.Month()) + "_Name", true)}});
  ShowAmounts();
  int day = player.DailyBonusIndex();
  if (std::exchange(presentDay, day) != day) ScrollTo(day);
  for (const auto& item : listItemRow) item->UpdateUI();
  for (const auto& gift : AreaRewardSpecial)
    if (gift->ActiveInTree()) gift->UpdateUI();
  CurrentDayText->SetTerm("DailyBonusDay_Name", {{"Day", std::to_string(player.DailyBonusMaxIndex() + 1)}});

  bool canClaim = DailyBonusHelper::CanClaim(), canRecover = DailyBonusHelper::MissedDay() >= 0;
  bool hasOffer = SubScriptionManager::I->IsHaveSubScription() || !GameRemoteConfig::I->IsShowVip() ||
                  BaseMenu::Exists(SUBSCRIPTION);
  SelfFade::Turn(ClaimButton->object, canClaim);
  SelfFade::Turn(AreaRecover, canRecover);
  RecoverSubscriptionButton->SetActive(!GameManager::IsChina && hasOffer);
  SelfFade::Turn(AreaCombackTomorrow, !canClaim && !canRecover);
  if (!canClaim && !canRecover) DurationADayText->SetTimeOnline(FreeAgain::DAY.NextTime());

  int claimed = player.GetReceivedDailyBonusNumber(), days = int(Calendar().Data.size());
  Tweens::Fill(ProgressDay, Clamp01(float(claimed) / float(days)), 0.4f);
  ProgressDayText->SetText(std::to_string(claimed) + "/" + std::to_string(days));
  GameData::I->SetDailyBonusSeen();
}

void DailyBonusPopup::OnTapDay(const DailyBonusRewardItem& item) {
  if (!item.Day().rewardSpecial) return;
  dailyBonusExtraRewardInfor->SetUI(DailyBonusHelper::AmountsOf({*item.Day().rewardSpecial}));
  dailyBonusExtraRewardInfor->Show(item.object);
}

void DailyBonusPopup::OnHelp() { InfoPopup::Show(Terms::Get("DailyBonusHelp_Name")); }
void DailyBonusPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }

// ---- Taking one

// It is the player's already.
void DailyBonusPopup::Show(const DailyBonusGift& gift) {
  if (gift.day < 0) return UpdateUI();
  auto coins = std::make_shared<CoinsOnTheWay>();
  coins->Add(CoinsIn(gift.rewards) + CoinsIn(gift.milestone));
  CoreGameSoundExt::PlaySound("CollectDaily");
  ScrollTo(gift.day);  // what flies starts there
  if (gift.milestone.empty()) {
    GlobalRewards::ShowGiven(listItemRow.at(size_t(gift.day))->Rewards(), coins, AfterGift());
  } else {
    std::vector<PrimitiveRewardInfo> all = gift.rewards;
    AddRewards(all, gift.milestone);
    BaseChestRewardPopup::ShowGiven({all, coins}, {.chestType = eChestType::Chest03, .hasOpening = true, .onEnd = AfterGift()});
  }
  UpdateUI();
}

// Who has not asked for it goes on by himself, unless there is more to take: a missed day, or a new one.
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
  Action<bool> recover = Do(this, [this, missed = DailyBonusHelper::Missed()](bool watched) {
    if (watched) Recover(missed);
  });
  GameAds::ShowReward(recover, identifier, "recover");
}

void DailyBonusPopup::OnRecoverSubscription() {
  if (SubScriptionManager::I->IsHaveSubScription() || !GameRemoteConfig::I->IsShowVip()) Recover(DailyBonusHelper::Missed());
  else PopupDetour::Go(this, [] { BaseMenu::Show(SUBSCRIPTION); });
}

// ---- At home

Routine DailyBonusPopup::CRShowAtHome() {
  if (DailyBonusHelper::ShouldActiveDailyBonus()) DailyBonusHelper::ActiveDailyBonus();
  if (!DailyBonusHelper::CanShowDailyBonusPopup()) co_return;
  MenuParams greeting = {true};
  co_await Home::CRWaitToShowCounted(identifier, greeting);
}
