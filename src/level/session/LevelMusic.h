// LevelMusic.h: chooses the music of a level: a piece of the world's theme, or one for bosses or for levels with the miner's gun.
#pragma once

class RollixController;

void PlayLevelMusic(const RollixController& session);
