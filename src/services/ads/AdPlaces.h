// AdPlaces.h: the places for ads that the ad platform knows by their ids, in the order in which they are loaded.
#pragma once
#include <functional>

#include "services/ads/BaseAdapterConfig.h"

// One place. It says whether an ad is ready there.
class AdStatusHandler {
 public:
  AdStatusHandler(AdsType type, std::string id) : _Type(type), _Id(std::move(id)) {}
  virtual ~AdStatusHandler() = default;

  const AdsType _Type;
  const std::string _Id;
  bool _Available = false;

  // Has an ad been ready for `safeTime` seconds? The platform is asked only every few seconds.
  bool IsAvailable(float safeTime);
  void ForceCheckAvailable() { OnAdAvailabilityUpdate(AdAvailable()); }
  void OnAdAvailabilityUpdate(bool result);

 protected:
  virtual bool AdAvailable() const { return false; }  // asks the platform

 private:
  static constexpr float MaxAvailableTime = std::numeric_limits<float>::max();
  float lastCheckTime = -1;                  // when the platform was last asked, in seconds of the game
  float adAvailableTime = MaxAvailableTime;  // since when an ad is ready
};

class AdPlaces {
 public:
  using Place = std::shared_ptr<AdStatusHandler>;
  using Maker = std::function<Place(AdsType type, const std::string& id)>;

  // Lists all places that the configuration names for the wanted kinds of ads.
  void Add(const PlatformConfig& platform, const Maker& make);

  Place Find(const std::string& id) const { return byId.Get(id); }  // null if there is none
  // The place with this id, or for an id of "" any default place of this kind. Null if no ad is ready there.
  Place FindReady(AdsType type, const std::string& id, float safeTime) const;
  // Null if this kind has none.
  Place FirstDefault(AdsType type) const;

  // The places of one kind, or all of them for AdsType::NUM. The first place of each kind is loaded before all others.
  std::vector<Place> FirstOnes(AdsType type) const { return OfType(firstOnes, type); }
  std::vector<Place> OtherOnes(AdsType type) const { return OfType(otherOnes, type); }

 private:
  static std::vector<Place> OfType(const std::vector<Place>& places, AdsType type);
  Map<std::string, Place> byId;
  std::vector<Place> firstOnes, otherOnes;
  std::array<std::vector<Place>, ADS_TYPES> defaults;  // for ads that name no placement, by kind
};
