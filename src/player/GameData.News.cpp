// GameData.News.cpp: marks for gifts and messages in the team that the player has not seen yet.
#include "player/GameData.h"

#include <algorithm>

#include "online/records/ChatMsg.h"
#include "online/records/GiftRecords.h"
#include "online/transport/ServerAccount.h"

// A mark is true until the player has seen the gift or message.
template <class K>
static bool IsAnyMarked(const Map<K, bool>& marks) {
  return std::ranges::any_of(marks, [](const auto& mark) { return mark.second; });
}

// Returns whether anything was still unseen.
template <class K>
static bool MarkAllAsSeen(Map<K, bool>& marks) {
  const bool wasAnyUnseen = IsAnyMarked(marks);
  for (auto& [key, mark] : marks) mark = false;
  return wasAnyUnseen;
}

void GameData::UpdateNotifyIcon() { OnTeamNewsChanged(true); }

void GameData::AddNotifyGiftBox(const std::vector<OnlineGiftInfo>& giftDatas) {
  for (const OnlineGiftInfo& gift : giftDatas) {
    if (Data.notifyGiftBox.Contains(gift.giftId)) continue;
    Data.notifyGiftBox.Set(gift.giftId, true);
    SetDataChanged();
  }
}

void GameData::CheckHasNotifyGift() {
  isNotifyGiftBox = IsAnyMarked(Data.notifyGiftBox);
  OnTeamNewsChanged(false);
}

void GameData::DisableNotifyGiftBox() {
  if (MarkAllAsSeen(Data.notifyGiftBox)) Store(isNotifyGiftBox, false);
  UpdateNotifyIcon();
}

void GameData::ClearNotifyGiftBox() {
  Data.notifyGiftBox.Clear();
  Store(isNotifyGiftBox, false);
  UpdateNotifyIcon();
}

void GameData::AddNotifyChat(const std::vector<ResponseMsgInfo>& msgs) {
  const std::string ownId = ServerAccount::UserId();
  // The last message of the list is marked first. Beyond the limit, the mark that was set first makes room.
  for (size_t i = msgs.size(); i-- > 0;) {
    const ResponseMsgInfo& message = msgs[i];
    const bool isNews = message.type == ChatMsg::MSG_TYPE_HELP || message.type == ChatMsg::MSG_TYPE_PACK ||
                        message.type == ChatMsg::MSG_TYPE_USER_GIFT_SET;
    if (!isNews || message.userId == ownId || Data.notifyChat.Contains(message.id)) continue;
    if (Data.notifyChat.Count() >= limitLenghtNotify) Data.notifyChat.Remove(int(Data.notifyChat.Entries()[0].first));
    Data.notifyChat.Set(message.id, true);
    SetDataChanged();
  }
}

void GameData::CheckHasNotifyChat() {
  isNotifyChat = IsAnyMarked(Data.notifyChat);
  OnTeamNewsChanged(false);
}

void GameData::DisableNotifyChat() {
  if (MarkAllAsSeen(Data.notifyChat)) Store(isNotifyChat, false);
  UpdateNotifyIcon();
}

void GameData::ClearNotifyChat() {
  Data.notifyChat.Clear();
  Store(isNotifyChat, false);
  UpdateNotifyIcon();
}
