#include "framework/core/ISaveData.h"
