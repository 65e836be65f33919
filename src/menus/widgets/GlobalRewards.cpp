// GlobalRewards.cpp: chooses the widget for each reward, lays them out in a panel, and shows what the player has been given.
#include "collection/records/CollectionEnums.h"
#include "config/AddRewards.h"
#include "config/BoosterType.h"
#include "config/CoinsOnTheWay.h"
#include "config/ConfigConvertBoosterToCoin.h"
#include "config/GameConfig.h"
#include "config/ePrimitiveRewardType.h"
#include "engine/ui/Layout.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"
#include "menus/main/MainMenu.h"
#include "menus/popups/CoinFlyPopup.h"
#include "menus/popups/ItemRewardFlyPopup.h"
#include "menus/popups/RewardTurns.h"
#include "menus/widgets/GlobalInfo.h"
#include "menus/widgets/RewardItemBase.h"
#include "menus/widgets/RewardUserLeagueItem.h"
#include "player/GameData.h"
#include "player/PuzzleData.h"
#include "shop/sales/GameIAP.h"

// ---- Boosters that the player can't use yet

bool GlobalRewards::CheckUnlockBooster(BoosterType boosterType) { return PuzzleData::I->IsBoosterUnlocked(boosterType); }

// True for a real booster that is still locked; `coin` then gets its worth from the conversion
// table. When the result is false, `coin` is 0, whatever it held before.
bool GlobalRewards::CheckCanConvertBoosterToCoin(BoosterType boosterType, ePrimitiveRewardAddType addType, int amount, int& coin) {
  coin = 0;
  if (boosterType == BoosterType::None || CheckUnlockBooster(boosterType)) return false;
  coin = ConfigConvertBoosterToCoin::ConvertBoosterToCoin(boosterType, addType, amount,
                                                          GameConfig::I->configConvertBoosterToCoin->records);
  return true;
}

// ---- Templates

static RewardItemBase* TemplateAt(const GlobalRewards::Items& templates, int index) {
  // A list that is too short gives null. The sign is tested before the cast, which would turn -1
  // into a huge index.
  return index >= 0 && size_t(index) < templates.size() ? templates[size_t(index)].Get() : nullptr;
}

// A template is chosen by its position in the list, and the local enums name the positions.
// `isInfinityUI` says which of two orders the list has. A `getIndex` of 0 or more skips the
// choice.
RewardItemBase* GlobalRewards::GetItemReward(const Items& templates, ePrimitiveRewardType rewardType,
                                             ePrimitiveRewardAddType addType, int getIndex, bool isInfinityUI) {
  if (getIndex >= 0) return TemplateAt(templates, getIndex);
  const bool isPack = IsCollectionPackType(rewardType);
  if (!isInfinityUI) {
    enum { THING, TIME, PACK };
    // In a list without a third template, a pack is treated like other rewards.
    if (isPack && templates.size() > PACK) return TemplateAt(templates, PACK);
    return TemplateAt(templates, IsAddItem(addType) ? THING : TIME);
  }
  enum { THING, BOOSTER_TIME, POWER_TIME, BOOSTER, PACK };
  if (isPack && templates.size() > PACK) return TemplateAt(templates, PACK);
  // Coins take position 0. Other things take position 3 if the list is that long, and otherwise 0
  // as well.
  if (IsAddItem(addType)) return TemplateAt(templates, !IsCoinType(rewardType) && templates.size() > BOOSTER ? BOOSTER : THING);
  if (!IsAddTime(addType)) return TemplateAt(templates, THING);
  if (IsPowerupType(rewardType)) return TemplateAt(templates, POWER_TIME);
  // Relies on the order of the enum: a type inserted between Bomb and Laser counts as a booster
  // here.
  const bool isBooster = rewardType >= ePrimitiveRewardType::Bomb && rewardType <= ePrimitiveRewardType::Laser;
  return TemplateAt(templates, isBooster ? BOOSTER_TIME : THING);
}

RewardItemBase* GlobalRewards::GetItemReward(ePrimitiveRewardType rewardType, ePrimitiveRewardAddType addType) {
  return GetItemReward(GlobalInfo::I->lstItemReward, rewardType, addType, -1, false);
}

// For lists that begin with a template for coins. Time takes position 2, or 1 in a list of two. A
// pack takes 3, or 2 in a list of three; a list of two gives it null.
RewardItemBase* GlobalRewards::GetItemReward(const Items& templates, ePrimitiveRewardType rewardType,
                                             ePrimitiveRewardAddType addType) {
  enum { COIN, THING, TIME, PACK };  // Some lists lack the last one or two.
  if (IsAddTime(addType)) return TemplateAt(templates, templates.size() > TIME ? TIME : THING);
  if (!IsAddItem(addType)) return nullptr;
  if (IsCollectionPackType(rewardType)) return TemplateAt(templates, templates.size() > PACK ? PACK : TIME);
  return TemplateAt(templates, IsCoinType(rewardType) ? COIN : THING);
}

// ---- Panels

namespace {
constexpr float ITEM_WIDTH = 130, TIME_WIDTH = 190, PLUS_WIDTH = 36;

bool IsDecoration(const Object* child) {
  return child->name == GlobalConstants::ImgNode || child->name == GlobalConstants::ImgNodeBg;
}
bool IsRow(const Object* child) {
  return child->name == GlobalConstants::GroupReward1 || child->name == GlobalConstants::GroupReward2;
}

// Decorations stay in either case. With `keepRows` the rows stay too, because they are filled
// again.
void DestroyChildren(Object* parent, bool keepRows) {
  for (Object* child : parent->Children())
    if (!IsDecoration(child) && !(keepRows && IsRow(child))) Destroy(child);
}

// A card has its own template. Other rewards try the panel's list first, read in the order that
// `isSetSpecialCoin` tells, and then the shared list.
RewardItemBase* TemplateFor(const PrimitiveRewardInfo& info, const GlobalRewards::PanelOptions& options) {
  if (IsCardType(info.Type)) return GlobalInfo::I->cardReward;
  const GlobalRewards::Items& own = options.rewardItemTemplates;
  RewardItemBase* found = nullptr;
  if (!own.empty() && options.isSetSpecialCoin) found = GlobalRewards::GetItemReward(own, info.Type, info.AddType);
  else if (!own.empty()) found = GlobalRewards::GetItemReward(own, info.Type, info.AddType, -1, false);
  // Null means that the panel's list has no template at that position.
  return found ? found : GlobalRewards::GetItemReward(info.Type, info.AddType);
}

// How much wider a row becomes with this item.
float WidthOf(const RewardItemBase* item, const PrimitiveRewardInfo& info, bool isFirst) {
  if (auto* element = item->Get<LayoutElement>()) return element->minWidth;
  // The spacing lies between items, so the first of a row goes without it.
  if (auto* group = item->Get<LineLayout>()) return item->object->Size().x + (isFirst ? 0 : group->spacing);
  return IsAddItem(info.AddType) ? ITEM_WIDTH : TIME_WIDTH;
}
}  // namespace

// The rows of a panel, or the panel itself if it has none.
static std::vector<Object*> RowsOf(Object* panel) {
  std::vector<Object*> rows;
  // A row that is about to be destroyed must not be filled again.
  for (Object* child : panel->Children())
    if (IsRow(child) && !child->Ending()) rows.push_back(child);
  if (rows.empty()) rows.push_back(panel);
  return rows;
}

// Clears the panel, deals the rewards out to the rows in order, and then makes the rows equally
// wide. With `maxLenghtLine` 3 and two rows, five rewards lie as 3 and 2; of seven, the last finds
// no row. Afterwards `lstRewardItem` holds the new items in the order of `listInfo`.
void GlobalRewards::UpdateRewardItemChest(const std::vector<PrimitiveRewardInfo>& listInfo, Items& lstRewardItem, Object* parent,
                                          const PanelOptions& options) {
  const std::vector<Object*> rows = RowsOf(parent);
  if (options.isCheckLstChilds) DestroyChildren(parent, true);
  for (Object* row : rows) DestroyChildren(row, false);
  for (const Ref<RewardItemBase>& item : lstRewardItem)
    if (item) Destroy(item->object);
  lstRewardItem.clear();

  // Only -1 lets a row grow with its items; with another value it starts from its present width
  // and stays so.
  const bool fitsWidth = options.setSizeX == -1;
  // -1 puts the whole list into the first row. The clamp keeps other negative numbers from
  // becoming huge as size_t.
  const size_t itemsInRow = options.maxLenghtLine == -1 ? listInfo.size() : size_t(std::max(options.maxLenghtLine, 0));
  size_t next = 0;  // the reward whose turn it is
  float widest = 0;
  for (Object* row : rows) {
    const size_t first = next, end = std::min(first + itemsInRow, listInfo.size());
    const bool hasSigns = options.isUseImgPlus && first == 0;
    float width = fitsWidth ? 0 : row->Size().x;
    for (; next < end; next++) {
      RewardItemBase* item = Instantiate(TemplateFor(listInfo[next], options), row);
      lstRewardItem.push_back(item);
      const bool isScaled = options.setScaleVal > -1 && !IsCollectionPackType(item->Type);
      // The scale goes to the first child, so the size of the item itself, which WidthOf may read,
      // stays as it is.
      if (isScaled) item->object->Child(0)->SetLocalScale(options.setScaleVal);
      if (fitsWidth) width += WidthOf(item, listInfo[next], next == first);
      const bool isLast = next + 1 == end;
      // Signs stand between items, so the last one has none after it. Three items of 130 with two
      // signs of 36 make 462.
      if (!hasSigns || isLast) continue;
      Instantiate(GlobalInfo::I->imgPlus, row);
      if (fitsWidth) width += PLUS_WIDTH;
    }
    // Rows that got no reward are switched off.
    row->SetActive(end > first);
    widest = std::max(widest, width);
  }
  // The widest row decides for the others, and for the background below: with 462, an offset of 40
  // and a minimum of 600, the background is 600 wide.
  for (Object* row : rows) row->SetWidth(widest);
  for (Object* child : parent->Children())
    if (child->name == GlobalConstants::ImgNodeBg) child->SetWidth(std::max(widest + options.offsetXSize, options.minXSize));
}

// ---- Lists

void GlobalRewards::AddRewardItem(std::vector<PrimitiveRewardInfo>& listInfo, ePrimitiveRewardType rewardType, int amount,
                                  ePrimitiveRewardAddType addType) {
  // Goes through AddRewards, so a reward of the same kind grows instead of appearing twice.
  AddRewards(listInfo, {PrimitiveRewardInfo(rewardType, amount, addType)});
}

// 50 coins and another 30 become one entry of 80, also when both come from `more`. `more` must not
// be the list `to` itself, since push_back may move the elements that the loop is reading.
void AddRewards(std::vector<PrimitiveRewardInfo>& to, const std::vector<PrimitiveRewardInfo>& more) {
  for (const PrimitiveRewardInfo& reward : more) {
    const auto same = std::ranges::find_if(to, [&](const PrimitiveRewardInfo& info) {
      return info.Type == reward.Type && info.AddType == reward.AddType && info.SecondRewardType == reward.SecondRewardType;
    });
    // The amount of such a reward is a number that names it, and adding two would name a different
    // one.
    if (same == to.end() || HasNumber(reward.Type)) to.push_back(reward);
    else same->Amount = Saturated(int64_t(same->Amount) + reward.Amount);
  }
}

// Three times 100 coins and one card give 300 coins and three entries of that card. With 0 times
// the card is gone, while the coins stay as an entry with amount 0.
std::vector<PrimitiveRewardInfo> Times(const std::vector<PrimitiveRewardInfo>& rewards, int times) {
  std::vector<PrimitiveRewardInfo> all;
  for (const PrimitiveRewardInfo& reward : rewards) {
    // The number of a card says which one it is, so several of them are several rewards.
    if (HasNumber(reward.Type)) {
      all.insert(all.end(), size_t(std::max(times, 0)), reward);
      continue;
    }
    all.push_back(reward);
    all.back().Amount = Saturated(int64_t(reward.Amount) * times);
  }
  return all;
}

// Keeps the order of the list. Its entries must be set, as their type is read without a test.
GlobalRewards::Items GlobalRewards::GetListRewardItemAnimCollect(const Items& curRewardList) {
  Items flying;
  for (const Ref<RewardItemBase>& item : curRewardList)
    if (IsCoinType(item->Type) || IsDoubleFestivalType(item->Type) || IsBoosterType(item->Type)) flying.push_back(item);
  return flying;
}

void GlobalRewards::UpdateRewardUserItem(const std::vector<Ref<RewardUserLeagueItem>>& items) {
  // Places count from 1.
  for (size_t i = 0; i < items.size(); i++) items[i]->UpdateUI(int(i) + 1);
}

// ---- Showing what the player has been given

void GlobalRewards::PlayAnimCollectItem(const Items& listRewardItem, float delayTime, bool isSpawnNew, Action<> onComplete) {
  ItemRewardFlyPopup::ShowFly(listRewardItem, delayTime, isSpawnNew, {}, onComplete);
}

static std::vector<PrimitiveRewardInfo> InfosOf(const GlobalRewards::Items& items) {
  std::vector<PrimitiveRewardInfo> infos;
  // Empty entries are left out, so positions here needn't match those in `items`.
  for (const Ref<RewardItemBase>& item : items)
    if (item) infos.push_back(item->Info());
  return infos;
}

// The parameters are taken by value, because the routine goes on after its caller has returned.
// The first coin may have landed the coins already; landing them here covers flights without
// coins. Packs open only after that, and `onEnd` comes last.
static Routine CRAfterFlight(std::vector<PrimitiveRewardInfo> shown, std::shared_ptr<CoinsOnTheWay> coins, Action<> onEnd) {
  while (FlyPopup::IsAnyShown()) co_await NextFrame();
  coins->Land();
  co_await RewardTurns::CROpenPacks(shown);
  onEnd();
}

// Only shows: nothing is claimed here. `coins` keeps the counter back until the first coin
// arrives. If the caller has none, those of a purchase are taken, or else a new object is made, so
// that the code below needn't test for null.
void GlobalRewards::ShowGiven(const Items& items, std::shared_ptr<CoinsOnTheWay> coins, Action<> onEnd) {
  if (!coins) coins = GameIAP::TakeCoins();
  if (!coins) coins = std::make_shared<CoinsOnTheWay>();
  const bool isCounterCovered = !BaseMenu::IsShow(MainMenu::identifier) || CanvasManager::IsPopupShown();
  Items flying;
  // Items out of view, or that stay in their place, don't fly.
  for (const Ref<RewardItemBase>& item : items)
    if (item && item->ActiveInTree() && !item->Stays()) flying.push_back(item);
  // The callback shares ownership of `coins`, which therefore outlive this method.
  auto landed = Do(CanvasManager::I.Get(), [coins] { coins->Land(); });
  if (MainMenu::IsHomeInFront()) {
    ItemRewardFlyPopup::ShowFlyToTarget(flying, {.onClaimCoin = landed});
  } else if (!flying.empty()) {
    // Away from home only coins have a counter.
    ItemRewardFlyPopup::ShowFly(flying);
    // One flight of coins is enough, so it starts from the first coin item even if there are
    // several.
    const auto coin = std::ranges::find_if(flying, [](const auto& item) { return IsCoinType(item->Type); });
    if (coin != flying.end())
      CoinFlyPopup::Show({.StartPos = (*coin)->CoinPos(), .OnFirstCoin = landed, .isOwnCoinBar = isCounterCovered});
  }
  // Queued even if nothing flies, and with all items rather than only the flying ones, so that a
  // pack out of view is opened too.
  RewardTurns::I->Add(CRAfterFlight(InfosOf(items), coins, onEnd));
}

// None means that no pack is added to what the items hold.
void GlobalRewards::HandleRewardItem(const Items& listRewardItem, eTEarnLocation reason, eTLocationType locationType,
                                     float delayTime, bool isSpawnNew, Action<> onComplete) {
  HandleRewardItem(listRewardItem, ECollectionPack::None, reason, locationType, delayTime, isSpawnNew, onComplete);
}

// Unlike ShowGiven, this also gives the rewards to the player.
void GlobalRewards::HandleRewardItem(const Items& listRewardItem, ECollectionPack collectPackType, eTEarnLocation reason,
                                     eTLocationType locationType, float delayTime, bool isSpawnNew, Action<> onComplete) {
  std::vector<PrimitiveRewardInfo> rewards = InfosOf(listRewardItem);
  const bool hasPack = std::ranges::any_of(rewards, &IsCollectionPackType, &PrimitiveRewardInfo::Type);
  // The pack is added only if the items don't contain one, or the player would get two.
  if (collectPackType != ECollectionPack::None && !hasPack)
    rewards.emplace_back(ConvertToPrimitiveType(collectPackType), 1, ePrimitiveRewardAddType::CollectionPack);
  // Claimed before the flight, so that the rewards don't depend on the animation reaching its end.
  PrimitiveRewardInfo::ClaimAll(rewards, locationType, reason);
  PlayAnimCollectItem(listRewardItem, delayTime, isSpawnNew, onComplete);
  // `onComplete` belongs to the flight above and isn't tied to these packs being opened.
  RewardTurns::I->Add(RewardTurns::CROpenPacks(rewards));
}
