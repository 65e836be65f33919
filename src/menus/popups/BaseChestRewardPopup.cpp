#include "menus/popups/BaseChestRewardPopup.h"

#include <numeric>
#include <ranges>

#include "config/AddRewards.h"
#include "config/CoinsOnTheWay.h"
#include "config/GlobalTexts.h"
#include "config/ePrimitiveRewardType.h"
#include "engine/animation/Tween.h"
#include "engine/core/Text.h"
#include "engine/input/Input.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"
#include "gameplay/balls/CoreGameSound.h"
#include "menus/main/MainMenu.h"
#include "menus/popups/ItemRewardFlyPopup.h"
#include "menus/popups/RewardTurns.h"
#include "menus/widgets/ChestItem.h"
#include "menus/widgets/TitleBannerItem.h"
#include "player/GameData.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/sales/GameAds.h"

FIELDS_OF(BaseChestRewardPopup, lockPopupObject, GroupTitle, BannerItem, GroupInfo, BoardLeagueInfo, TextInfo, TextRank,
          TextLeagueInfo, Chest, GroupReward, rewardItems, rewardScale, RewardPosList, GroupButton, ButtonClaim,
          ButtonClaimX2Purple, TextButtonClaimX2, showTile)
METHODS_OF(BaseChestRewardPopup, OnClaim, OnButtonClaimX2Click)

static constexpr float FLY_OUT_TIME = 0.25f;  // of the rewards, out of their chest

// ---- The show, from the goods to the last pack

void BaseChestRewardPopup::Show(ChestReward reward) {
  GivenRewards given = GivenRewards::Give(reward.infos, reward.locationType, reward.claimReason);
  ShowGiven(given, std::move(reward));
}

void BaseChestRewardPopup::ShowGiven(const GivenRewards& given, ChestReward look) {
  look.infos = look.hasOpening ? given.infos : PrimitiveRewardInfo::CheckListConvertToCoin(given.infos);
  auto coins = given.coins ? given.coins : std::make_shared<CoinsOnTheWay>();
  Ref<BaseUIMenu> below = CanvasManager::GetCurrentMenuByLayer(eUILayer::Menu);
  RewardTurns::I->Add(CRShow(std::move(look), std::move(coins), below));
}

Routine BaseChestRewardPopup::CRShow(ChestReward reward, std::shared_ptr<CoinsOnTheWay> coins, Ref<BaseUIMenu> below) {
  while (FlyPopup::IsAnyShown()) co_await NextFrame();
  const std::vector<PrimitiveRewardInfo> all = std::move(reward.infos);
  std::vector<PrimitiveRewardInfo> shown;  // with what a video has added
  bool claimed = false;
  for (size_t first = 0; first < all.size(); first += MOST) {  // what doesn't fit comes next
    auto part = all | std::views::drop(first) | std::views::take(MOST);
    reward.infos.assign(part.begin(), part.end());
    claimed = false;
    bool leftOut = CanvasManager::GetCurrentMenuByLayer(eUILayer::Menu) != below;
    Ref<BaseChestRewardPopup> popup = leftOut ? nullptr : dynamic_cast<BaseChestRewardPopup*>(BaseMenu::Show(identifier));
    if (!popup) break;
    popup->Begin(reward, coins);
    int opening = popup->timesOpened;
    while (popup && popup->timesOpened == opening && popup->ActiveInTree()) co_await NextFrame();
    claimed = popup && popup->claimed;
    while (FlyPopup::IsAnyShown()) {
      co_await NextFrame();
      if (Input::PointerDown()) FlyPopup::EndAll();
    }
    if (!claimed) break;
    AddRewards(shown, popup->reward.infos);
  }
  if (claimed) co_await RewardTurns::CROpenPacks(shown);
  coins->Land();
  reward.onEnd();
}

// ---- What it shows

void BaseChestRewardPopup::Awake() { bannerItemDict.Set(ChestReward().textTitle, BannerItem); }

void BaseChestRewardPopup::Begin(const ChestReward& shown, const std::shared_ptr<CoinsOnTheWay>& coins) {
  reward = shown;
  onTheWay = coins;
  claimed = false;
  ShowTitle();
  ShowInfo();
  MakeItems();
  ShowButtons();
  // Two rows above a chest that stands higher reach up to the title.
  constexpr float USUAL = 600, RAISED = 740, ROW = 4;
  bool isCrowded = reward.hasX2ButtonReward && curRewardList.size() > ROW;
  GroupTitle->SetAnchoredPosition({0, isCrowded ? RAISED : USUAL});
  Chest->SetActive(reward.chestType != eChestType::None);
  Chest->SetUI(reward.chestType);
  StartRoutine(CROpen());
}

void BaseChestRewardPopup::ShowTitle() {
  for (Object* child : GroupTitle->Children()) child->SetActive(false);
  if (!showTile) return;
  Ref<TitleBannerItem>& banner = bannerItemDict[reward.textTitle];
  if (!banner) {
    banner = Instantiate(BannerItem.Get(), GroupTitle);
    banner->SetActive(true);
    banner->SetTitle(reward.textTitle);
  }
  banner->SetActive(true);
}

void BaseChestRewardPopup::ShowInfo() {
  bool ranked = reward.rank > 0;
  GroupInfo->SetActive(!reward.textInfo.empty());
  BoardLeagueInfo->SetActive(ranked);
  TextInfo->SetActive(!ranked);
  if (ranked) TextRank->SetValue("ValueNum", std::to_string(reward.rank));
  (ranked ? TextLeagueInfo : TextInfo)->SetText(GlobalTexts::GetTranslation(reward.textInfo, true));
}

// The places of `rewardItems`.
enum eTemplate : size_t { THING, TIME, PACK, CARD };
static eTemplate TemplateFor(const PrimitiveRewardInfo& info) {
  if (IsAddTime(info.AddType) || IsDoubleFestivalType(info.Type)) return TIME;
  if (IsCardType(info.Type)) return CARD;
  return IsCollectionPackType(info.Type) ? PACK : THING;
}

void BaseChestRewardPopup::MakeItems() {
  for (const Ref<RewardItemBase>& item : std::exchange(curRewardList, {}))
    if (item) Destroy(item->object);
  GroupReward->SetActive(false);
  // Few rewards are large: without a chest they have the middle for themselves, else the room up to the title or its words.
  float large = reward.chestType == eChestType::None ? 2.6f : reward.textInfo.empty() ? 2.4f : 1.7f;
  float scale = std::max(rewardScale, large - 0.3f * float(reward.infos.size()));
  for (const PrimitiveRewardInfo& info : reward.infos) {
    RewardItemBase* item = Instantiate(rewardItems[TemplateFor(info)].Get(), GroupReward);
    item->SetActive(true);
    item->object->SetLocalScale(scale);
    item->SetUI(info);
    curRewardList.emplace_back(item);
  }
}

void BaseChestRewardPopup::ShowButtons() {
  GroupButton->SetActive(false);
  ButtonClaim->SetInteractable(true);
  ButtonClaimX2Purple->SetInteractable(true);
  reward.hasX2ButtonReward &= CoinsIn(reward.infos) > 0 && GameAds::CanShowReward();
  ButtonClaimX2Purple->SetActive(reward.hasX2ButtonReward);
  TextButtonClaimX2->SetText("x" + std::to_string(reward.multipleValue));
  ButtonClaimX2Purple->object->FindDeep("coinsAlone")->SetActive(reward.onlyX2Coin);  // beside it: the rest stays as it is
}

// ---- Opening

// A few coins are not worth a drum roll.
static bool IsSmall(const ChestReward& reward) {
  constexpr int FEW = 50;
  return reward.infos.size() == 1 && IsCoinType(reward.infos[0].Type) && reward.infos[0].Amount <= FEW;
}

Routine BaseChestRewardPopup::CROpen() {
  lockPopupObject->SetActive(true);
  bool hasChest = reward.chestType != eChestType::None;
  if (hasChest) {
    constexpr double LANDED = 0.34;
    chestIsIn = chestIsOpen = false;
    int target = reward.hasX2ButtonReward ? 1 : int(curRewardList.size()) < NUM_REWARD_USE_GROUP_2 ? 2 : 3;
    Chest->PlayAnimIn(0, Do(this, [this] { chestIsIn = true; }));
    if (IsSmall(reward)) co_await RealSeconds(LANDED);
    else co_await Until([this] { return chestIsIn; });
    Chest->PlayAnimOpen(target, IsSmall(reward) ? 0.25f : 0, Do(this, [this] { chestIsOpen = true; }));
    co_await Until([this] { return chestIsOpen; });
  }
  float last = PlaceItems();
  co_await RealSeconds(hasChest ? last + FLY_OUT_TIME * 0.6 : 0);
  lockPopupObject->SetActive(false);
}

// What the player likes best comes last.
static int RankOf(const RewardItemBase& item) {
  return item.Stays() ? 3 : IsAddTime(item.AddType) ? 2 : IsCoinType(item.Type) ? 0 : 1;
}

// Up, and down into its place.
static void FlyOut(RewardItemBase* item, Vec3 from, Vec3 to, float delay) {
  Object* body = item->object;
  float scale = body->LocalScale().x;
  Vec3 start = body->Parent()->ToLocal(from);
  Vec3 top = {start.x + (to.x - start.x) * 0.7f, std::max(start.y, to.y) + 110, 0};
  body->SetLocalPosition(start);
  body->SetLocalScale(0);
  Tweens::PathLocal(body, {top, to}, FLY_OUT_TIME).SetEase(eEase::OutSine).SetDelay(delay).SetRealTime();
  Tweens::Scale(body, scale, FLY_OUT_TIME).SetEase(eEase::OutBack).SetDelay(delay).SetRealTime();
}

float BaseChestRewardPopup::PlaceItems() {
  constexpr float STEP = 0.05f;
  bool hasChest = reward.chestType != eChestType::None;
  float offset = !hasChest ? OFFSET_POS_NO_CHEST : reward.hasX2ButtonReward ? OFFSET_POS_BUTTON_X2 : 0;
  GroupReward->SetActive(true);
  // More than there are places for share the last one.
  const std::vector<Object*>& places = RewardPosList[std::min(curRewardList.size(), RewardPosList.size()) - 1]->Children();
  std::vector<size_t> order(curRewardList.size());
  std::iota(order.begin(), order.end(), 0);
  std::ranges::stable_sort(order, {}, [this](size_t item) { return RankOf(*curRewardList[item]); });
  float delay = 0;
  for (size_t i : order) {
    Vec3 end = places[std::min(i, places.size() - 1)]->LocalPosition() + Vec3(0, offset, 0);
    Vec2 there = GroupReward->ToWorld(end);
    if (hasChest) FlyOut(curRewardList[i], Chest->object->Position(), end, std::exchange(delay, delay + STEP));
    else curRewardList[i]->PlayAnimShow({there.x, there.y, 0}, end, 0);
    curRewardList[i]->ShowGlowEffect();
  }
  float last = std::max(delay - STEP, 0.0f);
  GroupButton->SetActive(true);
  for (Button* button : {ButtonClaim.Get(), ButtonClaimX2Purple.Get()}) {
    if (!button->ActiveInTree()) continue;
    button->object->SetLocalScale(0);
    Tweens::Scale(button->object, 1, hasChest ? FLY_OUT_TIME : 0.01f).SetEase(eEase::OutQuad).SetDelay(last).SetRealTime();
  }
  return last;
}

// ---- Claiming

void BaseChestRewardPopup::OnClaim() {
  if (!claimed) StartRoutine(CRClaim(false));
}

// What is missing comes when the video has been watched.
void BaseChestRewardPopup::OnButtonClaimX2Click() {
  if (claimed) return;
  auto answer = [this](bool watched) {
    if (!watched || claimed) return;
    std::vector<PrimitiveRewardInfo> more = reward.infos;
    if (reward.onlyX2Coin) more = {*std::ranges::find(reward.infos, ePrimitiveRewardType::Coin, &PrimitiveRewardInfo::Type)};
    more = Times(more, reward.multipleValue - 1);
    onTheWay->Add(CoinsIn(more));
    PrimitiveRewardInfo::ClaimAll(more, reward.locationType, reward.claimReason);
    AddRewards(reward.infos, more);
    StartRoutine(CRClaim(true));
    reward.onWatchAds();
  };
  GameAds::ShowReward(Action<bool>(Do(this, answer)), NameOf(reward.claimReason), "", true);
}

float BaseChestRewardPopup::Multiply() {
  float wait = 0;
  for (const Ref<RewardItemBase>& item : curRewardList) {
    if ((reward.onlyX2Coin && !IsCoinType(item->Type)) || HasNumber(item->Type)) continue;
    wait = item->PlayAnimX2(Saturated(int64_t(item->Amount) * reward.multipleValue));
    if (reward.onlyX2Coin) break;
  }
  return wait;
}

Routine BaseChestRewardPopup::CRClaim(bool multiplied) {
  claimed = true;
  ButtonClaim->SetInteractable(false);
  ButtonClaimX2Purple->SetInteractable(false);
  CoreGameSoundExt::PlaySound("Claim");
  if (multiplied) co_await RealSeconds(Multiply());

  Items flying;
  bool hasCoins = false;
  for (const Ref<RewardItemBase>& item : curRewardList) {
    hasCoins |= IsCoinType(item->Type);
    if (!reward.isForceEndAnim && !item->Stays()) flying.push_back(item);
  }
  auto landed = Do(CanvasManager::I.Get(), [coins = onTheWay] { coins->Land(); });
  if (hasCoins || BaseMenu::IsShow(MainMenu::identifier)) {
    BaseMenu::Hide(identifier);
    if (!flying.empty())
      ItemRewardFlyPopup::ShowFlyToTarget(flying, {.onClaimCoin = landed, .isForceDisableBg = reward.isForceDisableBg});
    co_return;
  }
  // There is no place for them here: they are collected where they stand.
  auto hide = Do(this, [] { BaseMenu::Hide(identifier); });
  if (flying.empty()) hide.call();
  else ItemRewardFlyPopup::ShowFly(flying, 0.2f, false, landed, hide);
}
