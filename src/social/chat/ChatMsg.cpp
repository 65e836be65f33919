/*
 * Names the fields of ResponseMsgInfo for the engine's field macros.
 */
#include "social/chat/ChatMsg.h"

FIELDS_OF(ResponseMsgInfo, id, userId, type)
