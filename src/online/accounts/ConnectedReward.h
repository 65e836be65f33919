// ConnectedReward.h: the present for the first account to which this device is linked.
#pragma once
#include "engine/routines/Routine.h"

class OnlineManager;

// Gives it, if the player hasn't had it, and shows it at home. `online` notes that it was given, and lives as long as the game.
Task<> GiveConnectedReward(OnlineManager& online);
