// TeamRules.h: finds designers' mistakes in content/teams.json, where the ready teams stand, and in content/chat.json, where
// the lines of their computed members stand.
#pragma once

namespace home {

class EditedFile;

// Take the entries that can't be used out of the file.
void CheckTeams(EditedFile& file);
void CheckTalk(EditedFile& file);

}  // namespace home
