/*
 * Queues jobs in two lists, from whose fronts one thread writes them, urgent ones first. A job
 * stays in its list while it is being written, so Finish can tell from the lists alone what is
 * still open. One lock guards both lists, and one condition variable wakes the thread as well as
 * those waiting in Finish.
 */
#include "engine/files/FileWriter.h"

#include <algorithm>

#include "engine/routines/MainThread.h"

FileWriter::~FileWriter() {
  {
    std::lock_guard guard(lock);
    // This also overrides a hold: the thread empties both lists before it returns.
    isEnding = true;
    hasChanged.notify_all();
  }
  if (thread.joinable()) thread.join();
}

void FileWriter::Add(Job job) {
  std::lock_guard guard(lock);
  Append(others, std::move(job));
}

void FileWriter::AddUrgent(Job job) {
  std::lock_guard guard(lock);
  const bool replacesLast = !urgent.empty() && !urgent.back().hasBegun && urgent.back().path == job.path;
  if (!replacesLast) return Append(urgent, std::move(job));
  Job& last = urgent.back();
  last.bytes = std::move(job.bytes);
  // A backup asked for by the earlier job survives, even if the newer one names none.
  if (last.backup.empty()) last.backup = std::move(job.backup);
  last.done = [first = std::move(last.done), second = std::move(job.done)](bool written) {
    if (first) first(written);
    if (second) second(written);
  };
}

void FileWriter::Append(std::list<Job>& jobs, Job job) {
  jobs.push_back(std::move(job));
  jobCount++;
  if (!thread.joinable()) thread = std::thread([this] { Run(); });
  hasChanged.notify_all();
}

void FileWriter::Finish(const std::string& fileOrFolder) {
  if (jobCount == 0) return;
  std::unique_lock guard(lock);
  const auto concerns = [&](const Job& job) { return job.Concerns(fileOrFolder); };
  // The game waits for these now, so they become urgent.
  for (auto next = others.begin(); next != others.end();) {
    // `next` moves on first, since after the splice `job` belongs to the other list.
    const auto job = next++;
    if (!job->hasBegun && concerns(*job)) urgent.splice(urgent.end(), others, job);
  }
  const auto isDone = [&] { return std::ranges::none_of(urgent, concerns) && std::ranges::none_of(others, concerns); };
  if (isDone()) return;
  isHeld = false;
  hasChanged.notify_all();
  hasChanged.wait(guard, isDone);
}

void FileWriter::Hold(bool hold) {
  std::lock_guard guard(lock);
  isHeld = hold;
  hasChanged.notify_all();
}

void FileWriter::Run() {
  std::unique_lock guard(lock);
  while (true) {
    hasChanged.wait(guard, [this] {
      const bool hasJob = !urgent.empty() || !others.empty();
      return isEnding || (hasJob && !isHeld);
    });
    std::list<Job>& jobs = urgent.empty() ? others : urgent;
    if (jobs.empty()) return;  // the program ends, and all is written
    Job& job = jobs.front();
    job.hasBegun = true;
    // Others can add jobs during a slow write; hasBegun keeps them from changing or moving this
    // one.
    guard.unlock();
    const bool written = write(job.path, job.bytes, job.backup);
    if (job.done) MainThread::Post([done = std::move(job.done), written] { done(written); });
    guard.lock();
    // Only now can Finish count the job as done, so its callback has been posted by then.
    jobs.pop_front();
    jobCount--;
    hasChanged.notify_all();
  }
}
