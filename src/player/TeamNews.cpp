// TeamNews.cpp: sets the marks, and takes them away when the player has seen the gifts and messages.
#include "player/TeamNews.h"

#include <algorithm>

#include "services/messages/ChatMsg.h"
#include "services/messages/GiftRecords.h"
#include "services/server/ServerAccount.h"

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

void TeamNews::UpdateNotifyIcon() { OnTeamNewsChanged(true); }

void TeamNews::AddNotifyGiftBox(const std::vector<OnlineGiftInfo>& giftDatas) {
  for (const OnlineGiftInfo& gift : giftDatas) {
    if (record.notifyGiftBox.Contains(gift.giftId)) continue;
    record.notifyGiftBox.Set(gift.giftId, true);
    MarkForSave();
  }
}

void TeamNews::CheckHasNotifyGift() {
  isNotifyGiftBox = IsAnyMarked(record.notifyGiftBox);
  OnTeamNewsChanged(false);
}

void TeamNews::DisableNotifyGiftBox() {
  if (MarkAllAsSeen(record.notifyGiftBox)) Store(isNotifyGiftBox, false);
  UpdateNotifyIcon();
}

void TeamNews::ClearNotifyGiftBox() {
  record.notifyGiftBox.Clear();
  Store(isNotifyGiftBox, false);
  UpdateNotifyIcon();
}

void TeamNews::AddNotifyChat(const std::vector<ResponseMsgInfo>& msgs) {
  const std::string ownId = ServerAccount::UserId();
  // The last message of the list is marked first. Beyond the limit, the mark that was set first makes room.
  for (size_t i = msgs.size(); i-- > 0;) {
    const ResponseMsgInfo& message = msgs[i];
    const bool isNews = message.type == ChatMsg::MSG_TYPE_HELP || message.type == ChatMsg::MSG_TYPE_PACK ||
                        message.type == ChatMsg::MSG_TYPE_USER_GIFT_SET;
    if (!isNews || message.userId == ownId || record.notifyChat.Contains(message.id)) continue;
    if (record.notifyChat.Count() >= limitLenghtNotify) record.notifyChat.Remove(int(record.notifyChat.Entries()[0].first));
    record.notifyChat.Set(message.id, true);
    MarkForSave();
  }
}

void TeamNews::CheckHasNotifyChat() {
  isNotifyChat = IsAnyMarked(record.notifyChat);
  OnTeamNewsChanged(false);
}

void TeamNews::DisableNotifyChat() {
  if (MarkAllAsSeen(record.notifyChat)) Store(isNotifyChat, false);
  UpdateNotifyIcon();
}

void TeamNews::ClearNotifyChat() {
  record.notifyChat.Clear();
  Store(isNotifyChat, false);
  UpdateNotifyIcon();
}
