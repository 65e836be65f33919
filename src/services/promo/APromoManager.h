// APromoManager.h: other games by the same makers are advertised inside this one. The server sends a list of them. This class
// downloads their films and pictures in advance, one by one, and an APromoPlayer on a screen shows them.
#pragma once
#include "framework/core/Singleton.h"
#include "services/promo/PromoData.h"

class APromoManager : public SingletonMono<APromoManager> {
  FIELDS(APromoManager)
  static constexpr const char* LEVEL_KEY = "max_stage";  // preference: the highest level that was played
  static inline constinit Event<> EventOnDataChanged;    // There is a new list, or a film or picture has arrived.

  void Awake() override { I.Get(); }  // From now on `I` is valid, so that remote settings find this object.
  // Takes a new list, as JSON. If it can't be read, the list is empty from now on.
  bool OnReceivePromoData(const std::string& json);
  bool IsDownloading() const { return downloadThread.Running(); }
  bool IsDataReady(const std::string& location) const;
  // One of the games that may be advertised at this place, drawn at random. Null if
  // there is none, or nothing has arrived yet.
  std::shared_ptr<const PromoData> GetPromoDataForLocation(const std::string& location) const;

 private:
  using Entries = std::vector<std::shared_ptr<PromoData>>;
  Entries ReadyFor(const std::string& location) const;
  Routine CRDownload(Entries entries);
  Routine CRFetchFilm(std::string address, std::string file);
  Routine CRFetchPicture(std::string address);

  Entries allPromoData;
  RoutineHandle downloadThread;
  bool hasPicture = false;  // CRFetchPicture has got its picture.
};
