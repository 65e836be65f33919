/*
 * Takes orders for sounds under a lock and works them off in rounds, either on a thread that the
 * first order starts or in CatchUp. A round unpacks one effect, opens one stream and adds a block
 * to each open stream.
 */
#include "engine/audio/SoundUnpacker.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/MixerBuffer.h"

SoundUnpacker::SoundUnpacker(eWork work) : work(work) {}

SoundUnpacker::~SoundUnpacker() {
  {
    std::lock_guard guard(lock);
    isEnding = true;
    hasChanged.notify_all();
  }
  // The lock is free again here, as Run needs it to see `isEnding`.
  if (thread.joinable()) thread.join();
}

void SoundUnpacker::Unpack(std::shared_ptr<MixerBuffer> effect) {
  std::lock_guard guard(lock);
  effects.push_back(std::move(effect));
  Wake();
}

void SoundUnpacker::Stream(uint32_t source, std::shared_ptr<AudioClip> clip, bool loop, double fromSeconds) {
  std::lock_guard guard(lock);
  static uint32_t lastNumber = 0;
  lastNumber++;
  streamOrders.push_back({lastNumber, source, std::move(clip), loop, fromSeconds});
  Wake();
}

// An order may still wait or already be a stream, so both lists are searched. Afterwards nothing
// here uses the source, and the caller can delete it.
void SoundUnpacker::StopStream(uint32_t source) {
  std::lock_guard guard(lock);
  std::erase_if(streamOrders, [source](const StreamOrder& order) { return order.source == source; });
  std::erase_if(streams, [source](const auto& stream) { return stream->Source() == source; });
}

// The caller holds the lock.
void SoundUnpacker::Wake() {
  if (work == eWork::WhenAsked) return;
  if (!thread.joinable()) thread = std::thread([this] { Run(); });
  hasChanged.notify_all();
}

// ---- The work. Nothing here holds the lock while it reads a file or unpacks an effect.

void SoundUnpacker::CatchUp() {
  while (DoNextSteps()) {
  }
}

bool SoundUnpacker::DoNextSteps() {
  // Each result has its own variable because `||` between the calls would skip the later steps.
  const bool hasUnpacked = UnpackNextEffect();
  const bool hasOpened = OpenNextStream();
  const bool hasFed = FeedStreams();
  return hasUnpacked || hasOpened || hasFed;
}

bool SoundUnpacker::UnpackNextEffect() {
  std::shared_ptr<MixerBuffer> effect;
  {
    std::lock_guard guard(lock);
    if (effects.empty()) return false;
    effect = std::move(effects.front());
    effects.pop_front();
  }
  effect->Unpack();
  return true;
}

bool SoundUnpacker::OpenNextStream() {
  StreamOrder order;
  {
    std::lock_guard guard(lock);
    if (streamOrders.empty()) return false;
    // The order stays in the queue while its file is read, so that StopStream can still remove it.
    // Its number then tells whether it is there, even if the same source has a new order.
    order = streamOrders.front();
  }
  std::string bytes = order.clip->FileBytes();
  std::lock_guard guard(lock);
  const auto removed = std::erase_if(streamOrders, [&](const StreamOrder& each) { return each.number == order.number; });
  const bool isStillWanted = removed > 0;  // The game may have stopped it meanwhile.
  if (isStillWanted) streams.push_back(std::make_unique<SoundStream>(order, std::move(bytes)));
  return true;
}

bool SoundUnpacker::FeedStreams() {
  // The lock is held while blocks are decoded, so StopStream can't destroy a stream in the middle
  // of AddBlock.
  std::lock_guard guard(lock);
  bool hasFed = false;
  for (const auto& stream : streams)
    if (stream->AddBlock()) hasFed = true;
  return hasFed;
}

void SoundUnpacker::Run() {
  while (true) {
    const bool hasWorked = DoNextSteps();
    std::unique_lock guard(lock);
    if (isEnding) break;
    if (!hasWorked) WaitForWork(guard);
  }
  std::lock_guard guard(lock);
  streams.clear();
}

void SoundUnpacker::WaitForWork(std::unique_lock<std::mutex>& guard) {
  // This is tested before the first wait too, so an order that came during the last round isn't
  // missed. Played buffers notify nobody, so with open streams the wait ends after 100 ms at the
  // latest.
  const auto hasOrder = [this] { return isEnding || !effects.empty() || !streamOrders.empty(); };
  if (streams.empty()) hasChanged.wait(guard, hasOrder);
  else hasChanged.wait_for(guard, SoundStream::TIME_OF_BLOCK, hasOrder);
}
