// FileWriter.h: the thread that writes files while the game goes on, for Files::WriteSoon and Files::WriteLater.
#pragma once
#include <atomic>
#include <condition_variable>
#include <functional>
#include <list>
#include <mutex>
#include <string>
#include <thread>

class FileWriter {
 public:
  struct Job {
    std::string path, bytes;
    std::function<void(bool written)> done;  // called on the main thread
    std::string backup;                      // where the old file is kept, if anywhere
    bool hasBegun = false;

    // True if the job writes this file, or one in this folder.
    bool Concerns(const std::string& fileOrFolder) const {
      return path.starts_with(fileOrFolder) || backup.starts_with(fileOrFolder);
    }
  };
  using Write = bool (*)(const std::string& path, std::string_view bytes, const std::string& backup);

  // `write` writes one file. It is called on the thread.
  explicit FileWriter(Write write) : write(write) {}
  // Writes all that is left first.
  ~FileWriter();

  // Urgent jobs come before all others. Of two for the same file in a row, only the second is written, and both are told.
  void AddUrgent(Job job);
  void Add(Job job);
  // Waits until all jobs are done that concern this file or folder. An empty path stands for all jobs.
  void Finish(const std::string& fileOrFolder);

  // For tests: while it is held, the thread begins no job. Finish ends that if it has to wait.
  void Hold(bool hold);
  bool IsHeld() const { return isHeld; }

 private:
  void Append(std::list<Job>& jobs, Job job);
  void Run();

  const Write write;
  std::mutex lock;
  std::condition_variable hasChanged;
  std::list<Job> urgent, others;  // a list, since a running job must stay where it is while others are added
  std::atomic<int> jobCount = 0;  // while it is 0, Finish needs no lock
  std::atomic<bool> isHeld = false;
  std::thread thread;              // made with the first job
  bool isEnding = false;
};
