#include "services/ads/AdsManager.h"

#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"

FIELDS_OF(AdsManager::SaveData, RemoveAds, UseInterstitialForReward, AdsDownloadTimeout)
FIELDS_OF(AdsManager, UseInterstitialForRewardAd)

void AdsManager::SetUseInterstitialForReward(bool use) {
  UseInterstitialForRewardAd = mSaveData.UseInterstitialForReward = use;
  SetDataChanged();
}

void AdsManager::SetAdsDownloadTimeout(int seconds) {
  mSaveData.AdsDownloadTimeout = seconds;
  SetDataChanged();
}

std::string AdsManager::GetData() { return Json::Write(mSaveData); }

void AdsManager::SetData(const std::string& data) {
  mSaveData = {};
  mSaveData.UseInterstitialForReward = UseInterstitialForRewardAd;
  Json::Read(data, mSaveData);
  UseInterstitialForRewardAd = mSaveData.UseInterstitialForReward;
}

void AdsManager::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("ads", this); }
