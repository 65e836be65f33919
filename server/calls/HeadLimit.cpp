#include "calls/HeadLimit.h"

#include <sys/socket.h>

#include <cerrno>
#include <cstddef>

static constexpr size_t LARGEST_HEAD = 16 << 10;  // bytes; a game's call has some 300
static thread_local size_t headSize = 0;          // what the caller of this thread has sent of its head so far
static thread_local bool isReadingHead = false;

void HeadLimit::Begin() {
  headSize = 0;
  isReadingHead = true;
}

void HeadLimit::End() { isReadingHead = false; }

// Takes the place of the system's function.
extern "C" ssize_t recv(int socket, void* bytes, size_t size, int flags) {
  if (isReadingHead && headSize > LARGEST_HEAD) {
    errno = ECONNABORTED;
    return -1;
  }
  const ssize_t count = ::recvfrom(socket, bytes, size, flags, nullptr, nullptr);
  if (isReadingHead && count > 0) headSize += size_t(count);
  return count;
}
