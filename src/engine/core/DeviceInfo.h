// DeviceInfo.h: what the game may know about the phone or computer on which it runs, and what it may ask of it.
#pragma once
#include <string>
#include <vector>

namespace DeviceInfo {
// ---- The device. What can't be found out is "Unknown".

// Never empty, and the same for as long as the system is installed. It can't be traced back to the system's own number.
std::string Id();
std::string Model();
std::string Processor();
std::string Graphics();
void SetGraphics(const std::string& name);  // the renderer knows the name
int MemoryMegabytes();
std::string System();
// Two letters each, such as "en" and "US". The language is "en" and the country empty when the system doesn't say.
std::string Language();
std::string Country();
// The addresses (IPv4) by which other computers of the same network reach this one.
std::vector<std::string> LocalAddresses();
// False when the device has no network at all. Nothing is sent to find out, so the server may still be out of reach.
bool Online();

// ---- The game

std::string AppVersion();  // such as "1.0.0"
std::string AppName();
std::string AppId();

// ---- What the game may ask of the device. Without a window, as in tests, most of this is only noted in the log.

void SetClipboard(const std::string& text);
std::string Clipboard();
// Opens a web page in the browser, or a new letter. Gives false for addresses other than http, https and mailto.
bool OpenAddress(const std::string& address);
// Opens the file's folder in the desktop's file browser. Gives false when there is no such file.
bool ShowFile(const std::string& path);
// A short pulse; the strength is 0 to 1. On a desktop it shakes the game pads.
void Vibrate(float strength, float seconds);
// How often Vibrate was called, for tests.
int VibrationCount();
}  // namespace DeviceInfo
