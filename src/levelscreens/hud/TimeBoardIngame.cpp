/*
 * Writes the seconds it is given as formatted text and plays a clip by name; it counts nothing, so
 * the caller has to pass each new time.
 */
#include "levelscreens/hud/TimeBoardIngame.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/ui/Label.h"
#include "framework/util/GameHelper.h"

FIELDS_OF(TimeBoardIngame, textTime, clockAnimation)

void TimeBoardIngame::SetTimeLocal(float seconds) { textTime->SetText(GameHelper::TimeFormatFollowDay(seconds)); }
void TimeBoardIngame::PlayClockAnimation(const std::string& nameAnimation) { clockAnimation->Play(nameAnimation); }
