#include "online/api/OnlineManager.h"

static constexpr const char* POST_SCORE_API = "/api/leaderboards/postScore";

Task<> OnlineManager::PostScore(int amountStar, std::vector<ScoreBodyDataAddInfo> infos, Action<> onSuccess, Action<> onFail) {
  if (!CanRequestAPI()) co_return;
  ClearOnlineDataCache();
  UpdateGameplayValue();
  UpdateResourceValue();
  UpdateAttributeValue();
  UpdatePiggyBankValue();
  std::string body = Json::Write(ScoreBodyData{ProfileTotalStar(), ProfileLevelMax(), amountStar, infos});
  std::optional<ResponsePostScore> reply = co_await Ask<ResponsePostScore>("POST", GetGameURL(POST_SCORE_API), body);
  if (reply && reply->IsSuccess()) {
    onSuccess();
    if (reply->data.notifyMark > 0) EventServerIconNotifyMark(reply->data.notifyMark);
  } else {
    if (reply && reply->IsHashNotMatch()) OnHashNotMatch();
    onFail();
  }
}
