// ClaimedGifts.h: mail that was claimed. The list belongs to the progress that holds the goods, and goes where that goes: no other device
// finds them in its mail once more, and a prize that the server knows by the same name for another player is had already.
#pragma once
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"

class ClaimedGifts : public SingletonMono<ClaimedGifts>, public ISaveData {
  FIELDS(ClaimedGifts)
  bool Has(const std::string& id) const;
  void Add(const std::string& id);
  // Those that the server hasn't deleted yet, in their order; and when it has deleted so many of them.
  std::vector<std::string> Waiting() const;
  void SetDeleted(size_t count);

  void RegisterSaveData() override;
  std::string GetData() override;
  void SetData(const std::string& data) override;
  void OnAllDataLoaded() override;

 private:
  static constexpr size_t MOST = 200;  // of the deleted prizes

  std::vector<std::string> ids;  // the deleted prizes first
  size_t deleted = 0;
  std::vector<std::string> deletedMail;  // from mates, in this run: an older answer may still tell of it
};
