// PackListEvent.h: offers whose table lists several packs, with one reward in each row. Rows of one pack have the same
// `content` and stand one below the other. The player can take each pack once. When the player has taken all, the offer is
// over.
//
//   class OfferPromotionManager : public PackListEvent<OfferPromotionManager, ConfigOfferPromotion> {
//     struct SaveData : PackListSaveData { FIELDS(SaveData) } saveData;
//
// `content` is also the name by which marks, the store's orders and reports know the pack.
#pragma once
#include "liveops/BaseDynamicEvent.h"
#include "liveops/tables/EventItemInfo.h"
#include "services/store/PackSale.h"

struct PackListSaveData : BaseDynamicEventSaveData {
  FIELDS(PackListSaveData)
  std::vector<PackClaimInfo> listCheckClaimed;        // The packs that the player has taken.
  std::vector<ValueClaimInfo> listCheckClaimedChina;  // The videos that were watched for each pack, where videos pay.
};

template <class T, class Row>
class PackListEvent : public DynamicEvent<T> {
 public:
  static constexpr const char* KEY_CONFIG_URL = "ConfigURL";
  std::vector<Row> listConfig;

  PackListEvent() { this->KeyUrlDict = {{KEY_CONFIG_URL, ""}}; }

  // The names of all packs, in the order of the table.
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
    // Games from before 1 January 2027, on the player's other device, expect a mark for each pack in this order.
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
