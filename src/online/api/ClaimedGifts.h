// ClaimedGifts.h: mail that was claimed, until the server has deleted it. The list belongs to the progress that holds the goods, and
// goes where that goes: no other device finds them in its mail once more.
#pragma once
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"

class ClaimedGifts : public SingletonMono<ClaimedGifts>, public ISaveData {
  FIELDS(ClaimedGifts)
  bool Empty() const { return ids.empty(); }
  const std::vector<std::string>& Ids() const { return ids; }
  bool Has(const std::string& id) const;
  void Add(const std::string& id);
  void Remove(const std::string& id);

  void RegisterSaveData() override;
  std::string GetData() override;
  void SetData(const std::string& data) override;
  void OnAllDataLoaded() override;

 private:
  std::vector<std::string> ids;
};
