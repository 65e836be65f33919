// DeviceInfo.h: what the game may know of the phone or desktop that it runs on, and what it may ask of it.
#pragma once
#include <string>
#include <vector>

namespace DeviceInfo {
std::string Id();            // never empty; the same as long as the system is installed
std::string Model();
std::string Processor();
std::string Graphics();
void SetGraphics(const std::string& name);  // by the renderer
int MemoryMegabytes();
std::string System();
std::string Language();      // two letters: "en"
std::string Country();       // two letters, or empty: "US"
std::vector<std::string> LocalAddresses();  // IPv4
bool Online();               // is there a network at all? Nothing is sent to find out

std::string AppVersion();    // numbers and dots
std::string AppName();
std::string AppId();

void SetClipboard(const std::string& text);
std::string Clipboard();
// In the browser, or as a new letter. Only http, https and mailto addresses; false for others. Without a window it is only a line in the log.
bool OpenAddress(const std::string& address);
// Its folder, in the desktop's file browser. False when there is no such file.
bool ShowFile(const std::string& path);
// A short pulse, as strong as 0 to 1; on a desktop that is a line in the log and a shake of a game pad.
void Vibrate(float strength, float seconds);
int VibrationCount();  // since the start, for tests
}  // namespace DeviceInfo
