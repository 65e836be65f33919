#include "events/dailybonus/DailyBonusPopup.h"

#include "engine/animation/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "events/dailybonus/DailyBonusHelper.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/balls/CoreGameSound.h"
#include "menus/main/AreaMenuMain.h"
#include "menus/popups/BaseChestRewardPopup.h"
#include "menus/popups/CoinsOnTheWay.h"
#include "menus/popups/InfoPopup.h"
#include "menus/widgets/InstantDuelRewardColumn.h"
#include "menus/widgets/PopupDetour.h"
#include "menus/widgets/TimeBoardItem.h"
#include "shop/GameAds.h"
#include "shop/SubScriptionManager.h"
#include "startup/GameManager.h"
#include "startup/config/GameConfig.h"
#include "startup/records/GameData.h"
#include "startup/remote/GameRemoteConfig.h"

FIELDS_OF(DailyBonusRewardItem, isExtraReward, dayText, ItemBG, AreaInfo, OutLineSelect, CheckDone)
FIELDS_OF(DailyBonusPopup, CurrentDayText, DurationText, ProgressDayText, ProgressDay, ScrollItems, AreaRowPrefab, ItemPrefabRow_Normal,
          ItemPrefabRow_Special, AreaRewardSpecial, dailyBonusExtraRewardInfor, ClaimButton, RecoverAdsButton, RecoverSubscriptionButton,
          AreaRecover, AreaCombackTomorrow, DurationADayText)
METHODS_OF(DailyBonusRewardItem, OnTap)
METHODS_OF(DailyBonusPopup, OnHelp, OnClaim, OnRecoverAds, OnRecoverSubscription)

static constexpr const char* SUBSCRIPTION = "Popup/SubScriptionPopup";

static const DailyBonusConfig& Calendar() { return *GameConfig::I->dailyBonusConfig; }

// ---- A day

void DailyBonusRewardItem::SetData(const DailyBonusConfigItem& day) {
  configItem = day;
  dayText->SetText(std::to_string(day.id));
  if (isExtraReward) return;
  std::vector<PrimitiveRewardInfo> rewards = DailyBonusHelper::AmountsOf(day.rewardItems);
  GlobalInfo::UpdateRewardItemChest(rewards, items, AreaInfo, {});
  float width = 0;
  for (size_t i = 0; i < items.size(); i++) {
    items[i]->SetUI(rewards[i]);
    width += items[i]->object->Size().x;
  }
  AreaInfo->SetLocalScale(std::min(0.74f, (object->Size().x - 14) / width));
}

bool DailyBonusRewardItem::IsDone() const {
  return isExtraReward ? GameData::I->GetReceivedDailyBonusNumber() >= configItem.id : GameData::I->GetStatusReward(configItem.id - 1);
}

bool DailyBonusRewardItem::IsSelected() const {
  if (!isExtraReward) return GameData::I->Data.DailyBonusIndex + 1 == configItem.id;
  return GameData::I->Data.IsDailyBonusReady && GameData::I->GetReceivedDailyBonusNumber() + 1 >= configItem.id;
}

void DailyBonusRewardItem::UpdateUI() {
  bool done = IsDone(), waits = IsSelected() && !done;
  Tweens::Kill(OutLineSelect.Get());
  OutLineSelect->alpha = waits;
  if (waits) Tweens::Fade(OutLineSelect, 0.5f, 0.5f).SetEase(eEase::Linear).SetLoops(-1, eLoopType::Yoyo);
  CheckDone->SetActive(done);
  for (Image* image : ItemBG->object->GetAllInChildren<Image>(true)) image->material = GlobalInfo::GetMaterialButtonGray(!done);
  if (isExtraReward) return;
  const DailyBonusConfig& looks = Calendar();
  ItemBG->SetSprite(waits ? looks.itemBG_Selected : configItem.rewardItems.size() > 1 ? looks.itemBG_Special : looks.itemBG_Normal);
}

void DailyBonusRewardItem::OnTap() { GetInParents<DailyBonusPopup>()->OnShowRewardInfor(*this); }

// ---- All days

std::vector<std::vector<DailyBonusConfigItem>> DailyBonusPopup::RowsOf(const std::vector<DailyBonusConfigItem>& days) {
  std::vector<std::vector<DailyBonusConfigItem>> rows;
  size_t length = 0;
  for (const DailyBonusConfigItem& day : days) {
    if (rows.empty() || rows.back().size() >= length) {
      rows.emplace_back();
      length = GlobalInfo::MaxLengthRowDailyBonus;
    }
    rows.back().push_back(day);
    if (day.rewardItems.size() > 1) length = GlobalInfo::MinLengthRowDailyBonus;
  }
  return rows;
}

void DailyBonusPopup::MakeRow(const std::vector<DailyBonusConfigItem>& days) {
  Object* row = Instantiate(AreaRowPrefab.Get(), ScrollItems);
  row->SetActive(true);
  // Days with several things share the room that the others leave.
  float gap = row->Get<HorizontalLayout>()->spacing, usual = ItemPrefabRow_Normal->object->Size().x;
  auto large = std::ranges::count_if(days, [](const auto& day) { return day.rewardItems.size() > 1; });
  float left = row->Size().x - gap * float(days.size() - 1) - usual * float(days.size() - size_t(large));
  for (const DailyBonusConfigItem& day : days) {
    bool isLarge = day.rewardItems.size() > 1;
    auto* item = Instantiate(isLarge ? ItemPrefabRow_Special : ItemPrefabRow_Normal, row);
    item->SetActive(true);
    if (isLarge) item->object->SetWidth(left / float(large));
    item->SetData(day);
    listItemRow.push_back(item);
  }
}

void DailyBonusPopup::Awake() {
  for (const auto& row : RowsOf(Calendar().Data)) MakeRow(row);
  size_t used = 0;
  for (const DailyBonusConfigItem& day : Calendar().Data) {
    if (!day.rewardSpecial || day.rewardSpecial->Amount <= 0 || used == AreaRewardSpecial.size()) continue;
    DailyBonusRewardItem& gift = *AreaRewardSpecial[used++];
    float place = float(day.id) / float(Calendar().Data.size());
    gift.object->SetAnchors({place, 0.5f}, {place, 0.5f});
    gift.SetData(day);
  }
  for (; used < AreaRewardSpecial.size(); used++) AreaRewardSpecial[used]->SetActive(false);
}

// A new day may begin while it is open.
void DailyBonusPopup::OnEnable() { GameData::OnDayPlayedChanged.Add(this, &DailyBonusPopup::UpdateUI); }
void DailyBonusPopup::OnDisable() { GameData::OnDayPlayedChanged.Remove(this, &DailyBonusPopup::UpdateUI); }

void DailyBonusPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  DateTime today = DateTime::Now();
  DurationText->SetTerm("DailyBonusDate_Name", {{"ValueDay", std::to_string(today.Day())},
                                                {"ValueMonth", GlobalInfo::GetTranslation("Month" + std::to_string(today.Month()) + "_Name", true)}});
  ProgressDay->fillAmount = 0;
  UpdateUI();
}

void DailyBonusPopup::UpdateUI() {
  GameData& player = *GameData::I;
  for (const auto& item : listItemRow) item->UpdateUI();
  for (const auto& gift : AreaRewardSpecial)
    if (gift->ActiveInTree()) gift->UpdateUI();
  CurrentDayText->SetTerm("DailyBonusDay_Name", {{"Day", std::to_string(player.DailyBonusMaxIndex() + 1)}});

  bool canClaim = DailyBonusHelper::CanClaim(), canRecover = DailyBonusHelper::MissedDay() >= 0;
  bool hasOffer = SubScriptionManager::I->IsHaveSubScription() || !GameRemoteConfig::I->IsShowVip() || BaseMenu::Exists(SUBSCRIPTION);
  ClaimButton->SetActive(canClaim);
  AreaRecover->SetActive(canRecover);
  RecoverSubscriptionButton->SetActive(!GameManager::IsChina && hasOffer);
  AreaCombackTomorrow->SetActive(!canClaim && !canRecover);
  if (!canClaim && !canRecover) DurationADayText->SetTimeLocal(DateTime::Now().Date().AddDays(1).ToUtc());

  int claimed = player.GetReceivedDailyBonusNumber(), days = int(Calendar().Data.size());
  Tweens::Fill(ProgressDay, Clamp01(float(claimed) / float(days)), 0.4f);
  ProgressDayText->SetText(std::to_string(claimed) + "/" + std::to_string(days));
  if (player.Data.IsFirstDaily) {
    player.Data.IsFirstDaily = false;
    player.SetDataChanged();
  }
}

void DailyBonusPopup::OnShowRewardInfor(const DailyBonusRewardItem& item) {
  if (!item.Day().rewardSpecial) return;
  dailyBonusExtraRewardInfor->SetUI(DailyBonusHelper::AmountsOf({*item.Day().rewardSpecial}));
  dailyBonusExtraRewardInfor->Show(item.object->Position());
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
  if (gift.milestone.empty()) {
    GlobalInfo::ShowGiven(listItemRow.at(size_t(gift.day))->Rewards(), coins);
  } else {
    ChestReward chest{.chestType = eChestType::Chest03, .infos = gift.rewards, .isGiven = true, .coins = coins};
    for (const PrimitiveRewardInfo& reward : gift.milestone) GlobalInfo::AddRewardItem(chest.infos, reward.Type, reward.Amount, reward.AddType);
    BaseChestRewardPopup::Show(chest);
  }
  UpdateUI();
}

void DailyBonusPopup::OnClaim() { Show(DailyBonusHelper::Claim()); }

void DailyBonusPopup::OnRecoverAds() {
  GameAds::ShowReward(Action<bool>(Do(this, [this](bool watched) {
    if (watched) Show(DailyBonusHelper::Recover());
  })), identifier, "recover");
}

void DailyBonusPopup::OnRecoverSubscription() {
  if (SubScriptionManager::I->IsHaveSubScription() || !GameRemoteConfig::I->IsShowVip()) Show(DailyBonusHelper::Recover());
  else PopupDetour::Go(this, [] { BaseMenu::Show(SUBSCRIPTION); });
}

// ---- At home

Routine DailyBonusPopup::CRShowAtHome() {
  if (DailyBonusHelper::ShouldActiveDailyBonus()) DailyBonusHelper::ActiveDailyBonus();
  if (!DailyBonusHelper::CanShowDailyBonusPopup()) co_return;
  MenuParams none;
  co_await AreaMenuMain::I->CRWaitToShowPopup(identifier, none, true, false, true);
}
