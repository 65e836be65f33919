// APromoManager.h: the maker's other games, advertised inside this one. It fetches their films and pictures beforehand, one by
// one; an APromoPlayer in the interface shows them.
#pragma once
#include "framework/core/Singleton.h"
#include "services/promo/PromoData.h"

class APromoManager : public SingletonMono<APromoManager> {
  FIELDS(APromoManager)
  static constexpr const char* LEVEL_KEY = "max_stage";  // preference: the highest level that was played
  static inline constinit Event<> EventOnDataChanged;    // another list, or something of it has come

  void Awake() override { I.Get(); }  // remote settings are handed to one that is known
  // A new list, as JSON. One that can't be read leaves none.
  bool OnReceivePromoData(const std::string& json);
  bool IsDownloading() const { return downloadThread.Running(); }
  bool IsDataReady(const std::string& location) const;
  // One of those that may be shown there, or none.
  std::shared_ptr<const PromoData> GetPromoDataForLocation(const std::string& location) const;

 private:
  using Entries = std::vector<std::shared_ptr<PromoData>>;
  Entries EligibleFor(const std::string& location) const;
  Routine CRDownload(Entries entries);
  Routine CRFetchFilm(std::string address, std::string file);
  Routine CRFetchPicture(std::string address);

  Entries allPromoData;
  RoutineHandle downloadThread;
  bool hasPicture = false;  // that was fetched last
};
