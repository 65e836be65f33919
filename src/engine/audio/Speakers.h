// Speakers.h: plays the mix on the sound device that the system has chosen. When the player plugs in a headset or chooses another
// device, that is followed by itself. If the device is lost, or if there is none yet, this looks for one every two seconds.
#pragma once
#include <AL/alc.h>

#include <condition_variable>
#include <mutex>
#include <thread>

class Speakers {
 public:
  explicit Speakers(ALCdevice* mix);
  // False if the sound server doesn't answer. A thread then waits there until the program has ended: until then it needs this
  // object and the mix.
  bool End();

 private:
  // The thread. The sound server may take its time for each of its steps, so the lock is free meanwhile.
  void KeepDeviceOpen();
  void OpenDevice();
  void CloseDevice();
  // Waits until it is time to look at the device again. True if it is time to end instead.
  bool WaitForEnd();

  ALCdevice* const mix;
  uint32_t device = 0;  // SDL's number of it; 0: none

  std::mutex lock;  // for these three
  std::condition_variable hasChanged;
  bool isEnding = false, hasEnded = false;
  std::thread thread;
};
