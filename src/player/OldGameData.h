// OldGameData.h: brings records of versions up to 3 into the present form. They held the levels themselves, a field of its own for
// each booster, and coins under the name of jewelry.
#pragma once
struct GameDataSave;

namespace OldGameData {
void Migrate(GameDataSave& data);  // Does nothing if the record has the present form.
}  // namespace OldGameData
