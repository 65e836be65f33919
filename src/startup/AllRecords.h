// AllRecords.h: tells SaveGameManager of all records that the game saves.
#pragma once

// Records are saved and loaded in the order in which their managers stand here.
void RegisterAllRecords();
