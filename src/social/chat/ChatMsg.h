// ChatMsg.h: messages of a team's chat.
#pragma once
#include "engine/core/Fields.h"

namespace ChatMsg {
constexpr uint8_t MSG_TYPE_HELP = 3, MSG_TYPE_PACK = 5, MSG_TYPE_USER_GIFT_SET = 6;
}

struct ResponseMsgInfo {
  FIELDS(ResponseMsgInfo)
  int id = 0;
  std::string userId;  // who wrote it
  uint8_t type = 0;
};
