// PackListEvent.h: offers whose table lists packs, one reward a row: rows of one pack have the same `content` and stand together.
// Each pack is sold, or given, once; who has taken as many as there are has finished the offer.
//
//   class OfferPromotionManager : public PackListEvent<OfferPromotionManager, ConfigOfferPromotion> {
//     struct SaveData : PackListSaveData { FIELDS(SaveData) } saveData;
//
// `content` is also the pack's name in marks, in the store's orders and in reports.
#pragma once
#include "liveops/BaseDynamicEvent.h"
#include "liveops/EventItemInfo.h"
#include "shop/store/PackSale.h"

struct PackListSaveData : BaseDynamicEventSaveData {
  FIELDS(PackListSaveData)
  std::vector<PackClaimInfo> listCheckClaimed;        // for each pack: has he taken it?
  std::vector<ValueClaimInfo> listCheckClaimedChina;  // videos watched, of packs that are paid with them
};

template <class T, class Row>
class PackListEvent : public DynamicEvent<T> {
 public:
  static constexpr const char* KEY_CONFIG_URL = "ConfigURL";
  std::vector<Row> listConfig;

  PackListEvent() { this->KeyUrlDict = {{KEY_CONFIG_URL, ""}}; }

  virtual std::vector<std::string> Packs() const { return ConfigEventItemManager::GetContents(listConfig); }
  std::vector<Row> RowsOf(const std::string& pack) const { return RowsOf(listConfig, pack); }
  static std::vector<Row> RowsOf(const std::vector<Row>& table, const std::string& pack) {
    std::vector<Row> rows;
    std::ranges::copy_if(table, std::back_inserter(rows), [&](const Row& row) { return row.content == pack; });
    return rows;
  }
  bool GetClaimed(const std::string& pack) const { return ConfigEventItemManager::IsClaimed(Marks(), pack); }
  bool isClaimedAllPack() const { return ConfigEventItemManager::AreAllClaimed(Marks(), Packs().size()); }

  bool CheckEndCondition() const override { return isClaimedAllPack(); }
  bool HandleConfig() override {
    listConfig = this->template GetConfig<Row>(KEY_CONFIG_URL);
    if constexpr (requires(const T& event) { event.Problem(); }) static_cast<const T*>(this)->Problem().Tell();
    // An older game on his other device looks for a mark of each pack, in their order.
    for (const std::string& pack : Packs()) ConfigEventItemManager::MarkOf(Marks(), pack);
    return !listConfig.empty();
  }
  void OnPackBought(const PackSale& sale) override { ConfigEventItemManager::Claim(Marks(), sale.content); }
  int* AdsOf(const std::string& pack) override {
    auto& record = static_cast<T*>(this)->saveData;
    if constexpr (requires { record.listCheckClaimedChina; })
      return &ConfigEventItemManager::MarkOf(record.listCheckClaimedChina, pack).value;
    else return nullptr;
  }

 protected:
  auto& Marks() { return static_cast<T*>(this)->saveData.listCheckClaimed; }
  auto& Marks() const { return static_cast<const T*>(this)->saveData.listCheckClaimed; }
};
