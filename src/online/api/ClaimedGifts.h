// ClaimedGifts.h: the gifts that the player has claimed. The list belongs to the player's progress, as the goods do, and
// follows it to other devices. So no device gives a gift twice, even if the server still sends it.
//
// A claimed gift is still to be deleted on the server (Waiting). Afterwards the list forgets mail from team mates, whose ids
// never come again. It keeps the prizes of events: if another player goes on with this progress, the server offers a prize
// of the same id once more, and that is no new one.
#pragma once
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"

class ClaimedGifts : public SingletonMono<ClaimedGifts>, public ISaveData {
  FIELDS(ClaimedGifts)
  bool Has(const std::string& id) const;
  void Add(const std::string& id);
  // Has all of them deleted on the server. True when it knows all.
  Task<bool> TellServer();
  // The gifts that are still to be deleted on the server, the oldest first.
  std::vector<std::string> Waiting() const;
  // The server has deleted the first ones of Waiting(), as many as `count`.
  void SetDeleted(size_t count);

  void RegisterSaveData() override;
  std::string GetData() override;
  void SetData(const std::string& data) override;
  void OnAllDataLoaded() override;

 private:
  Task<bool> DeleteOnServer(std::vector<std::string> giftIds);

  static constexpr size_t MOST_PRIZES = 200;  // Older deleted prizes are forgotten.

  std::vector<std::string> deletedPrizes;
  std::vector<std::string> waiting;
  std::vector<std::string> deletedMail;  // of this run only: an answer that was on its way may still list it
  Task<bool> deletion;                   // the last request to delete gifts; not done before the server has answered
};
