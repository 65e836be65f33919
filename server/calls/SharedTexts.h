// SharedTexts.h: keeps each large answer only once in memory while it is being sent.
//
// Many callers may ask for the same one, such as a picture, and each may take a long time to read it.
#pragma once
#include <map>
#include <memory>
#include <mutex>
#include <string>

class SharedTexts {
 public:
  // Gives the copy from which all callers read. It goes when the last of them has let go of it.
  std::shared_ptr<const std::string> Share(std::string text) {
    std::lock_guard guard(lock);
    std::erase_if(texts, [](const auto& each) { return each.second.expired(); });
    std::weak_ptr<const std::string>& known = texts[std::hash<std::string>()(text)];
    std::shared_ptr<const std::string> shared = known.lock();
    const bool isNew = !shared || *shared != text;
    if (isNew) {
      shared = std::make_shared<const std::string>(std::move(text));
      known = shared;
    }
    return shared;
  }

 private:
  std::mutex lock;
  std::map<size_t, std::weak_ptr<const std::string>> texts;  // by their hash
};
