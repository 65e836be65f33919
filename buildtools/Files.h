// Files.h: functions that all parts of the art compiler use: hashes, files, and work on all cores.
#pragma once
#include <unistd.h>

#include <atomic>
#include <cstdint>
#include <cstdio>
#include <exception>
#include <filesystem>
#include <fstream>
#include <functional>
#include <initializer_list>
#include <iterator>
#include <stdexcept>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

namespace fs = std::filesystem;

inline uint64_t Hash(std::string_view bytes, uint64_t hash = 0xcbf29ce484222325) {
  for (unsigned char byte : bytes) hash = (hash ^ byte) * 0x100000001b3;
  return hash;
}
template <class T>
uint64_t HashValue(const T& value, uint64_t hash) {
  return Hash({reinterpret_cast<const char*>(&value), sizeof value}, hash);
}

inline std::string Hex(uint64_t hash) {
  char text[17];
  std::snprintf(text, sizeof text, "%016llx", static_cast<unsigned long long>(hash));
  return text;
}

inline std::string ReadFile(const fs::path& path) {
  std::ifstream in(path, std::ios::binary);
  return {std::istreambuf_iterator<char>(in), {}};
}

// Writes the parts into a new file, and then renames it. A running game that still uses the old file keeps it unchanged.
inline void WriteFile(const fs::path& path, std::initializer_list<std::string_view> parts) {
  static std::atomic<int> count = 0;
  fs::path aside = path;
  aside += ".new" + std::to_string(getpid()) + "." + std::to_string(count++);
  std::ofstream out(aside, std::ios::binary);
  for (std::string_view part : parts) out.write(part.data(), std::streamsize(part.size()));
  out.close();
  if (!out) throw std::runtime_error("can't write " + path.string());
  fs::rename(aside, path);
}
template <class T>
std::string_view AsBytes(const std::vector<T>& list) {
  return {reinterpret_cast<const char*>(list.data()), list.size() * sizeof(T)};
}

// Calls `work` with each number below `count`, on all cores at once. If any call throws, the first error is thrown again
// once all are done.
inline void OnAllCores(size_t count, const std::function<void(size_t)>& work) {
  std::atomic<size_t> next = 0;
  std::vector<std::exception_ptr> errors(count);
  {
    std::vector<std::jthread> threads;
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); i++)
      threads.emplace_back([&] {
        for (size_t at; (at = next++) < count;) {
          try {
            work(at);
          } catch (...) {
            errors[at] = std::current_exception();
          }
        }
      });
  }
  for (const std::exception_ptr& error : errors)
    if (error) std::rethrow_exception(error);
}

// Draws the letters for the game's texts. See glyphs.cpp.
void CompileFonts(const fs::path& output, const fs::path& cache);

// Makes the pictures that the game downloads from the server. See downloads.cpp.
void CompileDownloads(const fs::path& art, const fs::path& output, const fs::path& cache, const fs::path& files);
