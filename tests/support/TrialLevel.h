// TrialLevel.h: makes a small level from a line of words, for tests and scripts. They begin with the head of the chain:
//
//   Red3                three red balls
//   Blue2+Ice           two blue balls with a cover of ice
//   Fairy:Red           a fairy that counts as red
//   Crystall:Red:Blue   a crystal that is red in front and blue behind
//   speed=20  shots=5   the speed of the chain, and the number of shots
//   Grass=3             a target: three balls of grass
//   gun:Red:Blue        the first balls of the gun
//   gunType=1           a kind of gun (GunType)
//   props=2             two tokens
#pragma once
#include "level/config/LevelConfig.h"

LevelConfig TrialLevel(const std::string& words);
