// BaseChestRewardPopup.cpp: the show of rewards from the opening of the chest to the last pack of cards, and the video that
// multiplies them.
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

static constexpr float FLY_OUT_TIME = 0.25f;  // seconds that a reward needs from the chest to its place

// ---- The show as a whole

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

// A touch ends all flights.
Routine BaseChestRewardPopup::CRWaitForFlights() {
  while (FlyPopup::IsAnyShown()) {
    co_await NextFrame();
    if (Input::PointerDown()) FlyPopup::EndAll();
  }
}

// Opens the popup as often as needed to show all rewards, then the packs of cards among them.
Routine BaseChestRewardPopup::CRShow(ChestReward reward, std::shared_ptr<CoinsOnTheWay> coins, Ref<BaseUIMenu> below) {
  while (FlyPopup::IsAnyShown()) co_await NextFrame();
  const std::vector<PrimitiveRewardInfo> all = std::move(reward.infos);
  std::vector<PrimitiveRewardInfo> shown;  // including what a video has added
  bool isClaimed = false;
  for (size_t first = 0; first < all.size(); first += MOST) {
    auto part = all | std::views::drop(first) | std::views::take(MOST);
    reward.infos.assign(part.begin(), part.end());
    isClaimed = false;
    const bool hasPlayerLeft = CanvasManager::GetCurrentMenuByLayer(eUILayer::Menu) != below;
    if (hasPlayerLeft) break;
    Ref<BaseChestRewardPopup> popup = dynamic_cast<BaseChestRewardPopup*>(BaseMenu::Show(identifier));
    if (!popup) break;
    popup->Begin(reward, coins);
    const int opening = popup->timesOpened;
    while (popup && popup->timesOpened == opening && popup->ActiveInTree()) co_await NextFrame();
    isClaimed = popup && popup->claimed;
    co_await CRWaitForFlights();
    if (!isClaimed) break;  // Something else has closed the popup.
    AddRewards(shown, popup->reward.infos);
  }
  if (isClaimed) co_await RewardTurns::CROpenPacks(shown);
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
  // With a button for a video the chest and the rewards stand higher. Two rows of them then need the usual place of the
  // title.
  constexpr float TITLE_HEIGHT = 600, RAISED_TITLE_HEIGHT = 740;
  constexpr size_t REWARDS_IN_ROW = 4;
  const bool needsRoom = reward.hasX2ButtonReward && curRewardList.size() > REWARDS_IN_ROW;
  GroupTitle->SetAnchoredPosition({0, needsRoom ? RAISED_TITLE_HEIGHT : TITLE_HEIGHT});
  Chest->SetActive(HasChest());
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
  const bool hasRank = reward.rank > 0;
  GroupInfo->SetActive(!reward.textInfo.empty());
  BoardLeagueInfo->SetActive(hasRank);
  TextInfo->SetActive(!hasRank);
  if (hasRank) TextRank->SetValue("ValueNum", std::to_string(reward.rank));
  Label* label = hasRank ? TextLeagueInfo : TextInfo;
  label->SetText(GlobalTexts::GetTranslation(reward.textInfo, true));
}

// The indices of `rewardItems`.
enum eTemplate : size_t { THING, TIME, PACK, CARD };
static eTemplate TemplateFor(const PrimitiveRewardInfo& info) {
  if (IsAddTime(info.AddType) || IsDoubleFestivalType(info.Type)) return TIME;
  if (IsCardType(info.Type)) return CARD;
  return IsCollectionPackType(info.Type) ? PACK : THING;
}

// Few rewards are larger than many. Without a chest there is most room for them; a text below the title leaves the least.
float BaseChestRewardPopup::ScaleOfItems() const {
  constexpr float SMALLER_WITH_EACH = 0.3f;
  float largest = 1.7f;
  if (!HasChest()) largest = 2.6f;
  else if (reward.textInfo.empty()) largest = 2.4f;
  return std::max(rewardScale, largest - SMALLER_WITH_EACH * float(reward.infos.size()));
}

void BaseChestRewardPopup::MakeItems() {
  for (const Ref<RewardItemBase>& item : curRewardList)
    if (item) Destroy(item->object);
  curRewardList.clear();
  GroupReward->SetActive(false);
  const float scale = ScaleOfItems();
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
  const bool canMultiply = CoinsIn(reward.infos) > 0 && GameAds::CanShowReward();
  reward.hasX2ButtonReward = reward.hasX2ButtonReward && canMultiply;
  ButtonClaimX2Purple->SetActive(reward.hasX2ButtonReward);
  TextButtonClaimX2->SetText("x" + std::to_string(reward.multipleValue));
  // A coin beside the number tells that only the coins are multiplied.
  ButtonClaimX2Purple->object->FindDeep("coinsAlone")->SetActive(reward.onlyX2Coin);
}

// ---- Opening

// For a few coins the chest opens faster.
static bool IsSmall(const ChestReward& reward) {
  constexpr int FEW_COINS = 50;
  return reward.infos.size() == 1 && IsCoinType(reward.infos[0].Type) && reward.infos[0].Amount <= FEW_COINS;
}

Routine BaseChestRewardPopup::CROpen() {
  lockPopupObject->SetActive(true);
  if (HasChest()) co_await CROpenChest();
  const float secondsUntilLast = PlaceItems();
  // The player may claim a little before the last reward has arrived.
  constexpr double PART_OF_FLIGHT = 0.6;
  co_await RealSeconds(HasChest() ? secondsUntilLast + FLY_OUT_TIME * PART_OF_FLIGHT : 0);
  lockPopupObject->SetActive(false);
}

Routine BaseChestRewardPopup::CROpenChest() {
  constexpr double SECONDS_UNTIL_CHEST_STANDS = 0.34;
  constexpr float SKIPPED_PART_OF_CLIP = 0.25f;
  const bool isSmall = IsSmall(reward);
  chestIsIn = chestIsOpen = false;
  Chest->PlayAnimIn(0, Do(this, [this] { chestIsIn = true; }));
  if (isSmall) co_await RealSeconds(SECONDS_UNTIL_CHEST_STANDS);
  else co_await Until([this] { return chestIsIn; });

  // The chest makes room for the rewards: see ChestItem::PlayAnimOpen.
  int place = 3;
  if (reward.hasX2ButtonReward) place = 1;
  else if (int(curRewardList.size()) < NUM_REWARD_USE_GROUP_2) place = 2;
  Chest->PlayAnimOpen(place, isSmall ? SKIPPED_PART_OF_CLIP : 0, Do(this, [this] { chestIsOpen = true; }));
  co_await Until([this] { return chestIsOpen; });
}

// The rewards come out in this order: what players like best comes last.
enum class eAppearance { Coins, Things, Times, Cards };
static eAppearance AppearanceOf(const RewardItemBase& item) {
  if (item.Stays()) return eAppearance::Cards;
  if (IsAddTime(item.AddType)) return eAppearance::Times;
  return IsCoinType(item.Type) ? eAppearance::Coins : eAppearance::Things;
}

// The reward flies out of the chest in an arc. `from` is a place in the world, `to` one within the item's parent.
static void FlyOut(RewardItemBase* item, Vec3 from, Vec3 to, float delay) {
  constexpr float HEIGHT_OF_ARC = 110, PART_OF_WAY_AT_TOP = 0.7f;
  Object* body = item->object;
  const float scale = body->LocalScale().x;
  const Vec3 start = body->Parent()->ToLocal(from);
  const Vec3 top = {start.x + (to.x - start.x) * PART_OF_WAY_AT_TOP, std::max(start.y, to.y) + HEIGHT_OF_ARC, 0};
  body->SetLocalPosition(start);
  body->SetLocalScale(0);
  Tweens::PathLocal(body, {top, to}, FLY_OUT_TIME).SetEase(eEase::OutSine).SetDelay(delay).SetRealTime();
  Tweens::Scale(body, scale, FLY_OUT_TIME).SetEase(eEase::OutBack).SetDelay(delay).SetRealTime();
}

float BaseChestRewardPopup::PlaceItems() {
  constexpr float SECONDS_BETWEEN_ITEMS = 0.05f;
  float offset = 0;
  if (!HasChest()) offset = OFFSET_POS_NO_CHEST;
  else if (reward.hasX2ButtonReward) offset = OFFSET_POS_BUTTON_X2;
  GroupReward->SetActive(true);
  const size_t layoutIndex = std::min(curRewardList.size(), RewardPosList.size()) - 1;
  const std::vector<Object*>& places = RewardPosList[layoutIndex]->Children();

  std::vector<size_t> order(curRewardList.size());
  std::iota(order.begin(), order.end(), 0);
  std::ranges::stable_sort(order, {}, [this](size_t item) { return AppearanceOf(*curRewardList[item]); });
  float delay = 0;
  for (size_t i : order) {
    const size_t place = std::min(i, places.size() - 1);  // If there are too few places, the last one holds several rewards.
    const Vec3 end = places[place]->LocalPosition() + Vec3(0, offset, 0);
    const Vec2 endInWorld = GroupReward->ToWorld(end);
    if (HasChest()) {
      FlyOut(curRewardList[i], Chest->object->Position(), end, delay);
      delay += SECONDS_BETWEEN_ITEMS;
    } else {
      curRewardList[i]->PlayAnimShow({endInWorld.x, endInWorld.y, 0}, end, 0);
    }
    curRewardList[i]->ShowGlowEffect();
  }
  const float secondsUntilLast = std::max(delay - SECONDS_BETWEEN_ITEMS, 0.0f);
  GrowButtons(secondsUntilLast);
  return secondsUntilLast;
}

void BaseChestRewardPopup::GrowButtons(float delay) {
  constexpr float AT_ONCE = 0.01f;
  GroupButton->SetActive(true);
  for (Button* button : {ButtonClaim.Get(), ButtonClaimX2Purple.Get()}) {
    if (!button->ActiveInTree()) continue;
    button->object->SetLocalScale(0);
    Tweens::Scale(button->object, 1, HasChest() ? FLY_OUT_TIME : AT_ONCE).SetEase(eEase::OutQuad).SetDelay(delay).SetRealTime();
  }
}

// ---- Claiming

void BaseChestRewardPopup::OnClaim() {
  if (!claimed) StartRoutine(CRClaim(false));
}

void BaseChestRewardPopup::OnButtonClaimX2Click() {
  if (claimed) return;
  auto onVideoEnd = [this](bool isWatched) {
    if (isWatched && !claimed) OnVideoWatched();
  };
  GameAds::ShowReward(Action<bool>(Do(this, onVideoEnd)), NameOf(reward.claimReason), "");
}

// The player has got the rewards once already. This gives what is missing to their multiple.
void BaseChestRewardPopup::OnVideoWatched() {
  std::vector<PrimitiveRewardInfo> more = reward.infos;
  if (reward.onlyX2Coin) more = {*std::ranges::find(reward.infos, ePrimitiveRewardType::Coin, &PrimitiveRewardInfo::Type)};
  more = Times(more, reward.multipleValue - 1);
  onTheWay->Add(CoinsIn(more));
  PrimitiveRewardInfo::ClaimAll(more, reward.locationType, reward.claimReason);
  AddRewards(reward.infos, more);
  StartRoutine(CRClaim(true));
  reward.onWatchAds();
}

float BaseChestRewardPopup::ShowMultiplied() {
  float seconds = 0;
  for (const Ref<RewardItemBase>& item : curRewardList) {
    const bool isMultiplied = !HasNumber(item->Type) && (!reward.onlyX2Coin || IsCoinType(item->Type));
    if (!isMultiplied) continue;
    seconds = item->PlayAnimX2(Saturated(int64_t(item->Amount) * reward.multipleValue));
    if (reward.onlyX2Coin) break;
  }
  return seconds;
}

Routine BaseChestRewardPopup::CRClaim(bool isMultiplied) {
  claimed = true;
  ButtonClaim->SetInteractable(false);
  ButtonClaimX2Purple->SetInteractable(false);
  CoreGameSoundExt::PlaySound("Claim");
  if (isMultiplied) co_await RealSeconds(ShowMultiplied());

  Items flying;
  bool hasCoins = false;
  for (const Ref<RewardItemBase>& item : curRewardList) {
    if (IsCoinType(item->Type)) hasCoins = true;
    if (!reward.isForceEndAnim && !item->Stays()) flying.push_back(item);
  }
  auto landed = Do(CanvasManager::I.Get(), [coins = onTheWay] { coins->Land(); });
  const bool haveCounter = hasCoins || BaseMenu::IsShow(MainMenu::identifier);
  if (haveCounter) {
    BaseMenu::Hide(identifier);
    if (!flying.empty())
      ItemRewardFlyPopup::ShowFlyToTarget(flying, {.onClaimCoin = landed, .isForceDisableBg = reward.isForceDisableBg});
    co_return;
  }
  // In a level only coins have a counter. Other rewards are collected where they stand.
  constexpr float SECONDS_AFTER_FLIGHT = 0.2f;
  auto hide = Do(this, [] { BaseMenu::Hide(identifier); });
  if (flying.empty()) hide.call();
  else ItemRewardFlyPopup::ShowFly(flying, SECONDS_AFTER_FLIGHT, false, landed, hide);
}
