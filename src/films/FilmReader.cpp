#include "films/FilmReader.h"

#include <cstring>
#include <memory>

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libavutil/mem.h>
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

namespace {
// What the libraries make is given back by itself.
struct Deleter {
  void operator()(AVFormatContext* file) const { avformat_close_input(&file); }
  void operator()(AVCodecContext* decoder) const { avcodec_free_context(&decoder); }
  void operator()(AVPacket* packet) const { av_packet_free(&packet); }
  void operator()(AVFrame* frame) const { av_frame_free(&frame); }
  void operator()(SwrContext* resampler) const { swr_free(&resampler); }
  void operator()(SwsContext* scaler) const { sws_freeContext(scaler); }
};
template <class T>
using Own = std::unique_ptr<T, Deleter>;

// ---- A part of the file

// The pictures or the sound of a file. Each opens the file anew, so that neither has to wait for the other.
class Track {
 public:
  Track(const std::string& path, AVMediaType kind) {
    if (!OpenFile(path)) {
      problem = "it is no MP4 file";
      return;
    }
    ChooseStream(kind);
    if (stream) OpenDecoder();
  }

  bool Exists() const { return stream; }
  const std::string& Problem() const { return problem; }
  const AVCodecParameters& Format() const { return *stream->codecpar; }
  // When the present frame is due, in seconds.
  double Time() const { return double(frame->best_effort_timestamp) * av_q2d(stream->time_base); }

  // The next picture or piece of sound. None at the end, and from the first damage on.
  const AVFrame* Next() {
    while (stream && problem.empty()) {
      int result = avcodec_receive_frame(decoder.get(), frame.get());
      if (result == 0) return frame.get();
      if (result == AVERROR_EOF) return nullptr;
      const bool needsMoreData = result == AVERROR(EAGAIN);
      if (needsMoreData) result = FeedDecoder();
      if (result < 0) problem = "it is damaged";
    }
    return nullptr;
  }

 private:
  // Only MP4, and only from this file: a film could name others, or addresses in the network.
  bool OpenFile(const std::string& path) {
    AVDictionary* options = nullptr;
    av_dict_set(&options, "protocol_whitelist", "file", 0);
    AVFormatContext* opened = nullptr;
    const int result = avformat_open_input(&opened, ("file:" + path).c_str(), av_find_input_format("mp4"), &options);
    av_dict_free(&options);
    file.reset(opened);
    return result >= 0;
  }

  void ChooseStream(AVMediaType kind) {
    for (unsigned i = 0; i < file->nb_streams; i++) {
      AVStream* each = file->streams[i];
      const bool isFirstOfKind = !stream && each->codecpar->codec_type == kind;
      if (isFirstOfKind) stream = each;
      else each->discard = AVDISCARD_ALL;
    }
  }

  void OpenDecoder() {
    const AVCodecID id = stream->codecpar->codec_id;
    const bool isAllowed = id == AV_CODEC_ID_H264 || id == AV_CODEC_ID_AAC;
    const AVCodec* codec = isAllowed ? avcodec_find_decoder(id) : nullptr;
    if (!codec) {
      problem = "its pictures must be H.264, its sound AAC";
      return;
    }
    decoder.reset(avcodec_alloc_context3(codec));
    decoder->thread_count = 1;
    decoder->max_pixels = FilmReader::LARGEST * FilmReader::LARGEST;
    decoder->err_recognition = AV_EF_CRCCHECK | AV_EF_BITSTREAM | AV_EF_BUFFER | AV_EF_EXPLODE;  // stops at each damage
    const bool isOpen = avcodec_parameters_to_context(decoder.get(), stream->codecpar) >= 0 &&
                        avcodec_open2(decoder.get(), codec, nullptr) >= 0;
    if (!isOpen) problem = "it can't be decoded";
  }

  // Gives the decoder the next packet of the file, or tells it that there is none. Below 0 it is an error.
  int FeedDecoder() {
    int result = av_read_frame(file.get(), packet.get());
    if (result == AVERROR_EOF) return avcodec_send_packet(decoder.get(), nullptr);
    if (result < 0) return result;
    const bool isForUs = packet->stream_index == stream->index;
    if (packet->flags & AV_PKT_FLAG_CORRUPT) result = AVERROR_INVALIDDATA;
    else if (isForUs) result = avcodec_send_packet(decoder.get(), packet.get());
    av_packet_unref(packet.get());
    return result;
  }

  Own<AVFormatContext> file;
  Own<AVCodecContext> decoder;
  Own<AVPacket> packet{av_packet_alloc()};
  Own<AVFrame> frame{av_frame_alloc()};
  AVStream* stream = nullptr;  // of the file; none if it has none of this kind
  std::string problem;
};

// ---- Sound

constexpr int RATE = 44100;         // frames a second
constexpr int CHANNELS = 2;
constexpr int BYTES_OF_FRAME = CHANNELS * sizeof(int16_t);

template <class T>
void Append(std::string& to, T value) {
  to.append(reinterpret_cast<const char*>(&value), sizeof value);
}

std::string ToWav(const std::string& samples) {
  constexpr uint32_t BYTES_OF_HEADER = 36, BYTES_OF_FORMAT = 16;
  constexpr uint16_t WHOLE_NUMBERS = 1, BITS_OF_SAMPLE = 16;
  std::string wav = "RIFF";
  Append(wav, uint32_t(BYTES_OF_HEADER + samples.size()));
  wav += "WAVEfmt ";
  Append(wav, BYTES_OF_FORMAT);
  Append(wav, WHOLE_NUMBERS);
  Append(wav, uint16_t(CHANNELS));
  Append(wav, uint32_t(RATE));
  Append(wav, uint32_t(RATE * BYTES_OF_FRAME));
  Append(wav, uint16_t(BYTES_OF_FRAME));
  Append(wav, BITS_OF_SAMPLE);
  wav += "data";
  Append(wav, uint32_t(samples.size()));
  return wav + samples;
}

// All of it, but not much more than a film may have.
std::string ReadSamples(Track& track) {
  constexpr size_t MOST_BYTES = size_t(RATE) * BYTES_OF_FRAME * size_t(FilmReader::LONGEST);
  const Own<SwrContext> resampler(swr_alloc());
  const Own<AVFrame> converted(av_frame_alloc());
  std::string samples;
  while (samples.size() <= MOST_BYTES) {
    const AVFrame* frame = track.Next();
    if (!frame) break;
    av_frame_unref(converted.get());
    converted->ch_layout = AV_CHANNEL_LAYOUT_STEREO;
    converted->sample_rate = RATE;
    converted->format = AV_SAMPLE_FMT_S16;
    const bool hasSameFormat = swr_convert_frame(resampler.get(), converted.get(), frame) >= 0;  // as the frames before
    if (!hasSameFormat) break;
    samples.append(reinterpret_cast<const char*>(converted->data[0]), size_t(converted->nb_samples) * BYTES_OF_FRAME);
  }
  return samples;
}

// ---- The film

class Film : public FilmReader {
 public:
  explicit Film(const char* path) : path(path), pictures(new Track(path, AVMEDIA_TYPE_VIDEO)) {
    problem = FindProblemOfPictures();
    if (problem.empty()) ReadSound();
    if (problem.empty()) problem = FindDamage();
  }

  bool Next(double from) override {
    while (true) {
      const AVFrame* frame = problem.empty() && pictureCount < MOST_PICTURES ? pictures->Next() : nullptr;
      pictureCount++;
      if (problem.empty()) problem = pictures->Problem();
      if (!frame) return false;
      time = pictures->Time();
      const bool isInTime = time < LONGEST;  // false also for what is no number
      if (!isInTime) return false;
      if (time >= from) return Convert(*frame);
    }
  }

  void Rewind() override {
    pictures = std::make_unique<Track>(path, AVMEDIA_TYPE_VIDEO);
    pictureCount = 0;
  }

 private:
  static constexpr int MOST_PICTURES = 60 * int(LONGEST);

  std::string FindProblemOfPictures() {
    if (!pictures->Problem().empty()) return pictures->Problem();
    if (!pictures->Exists()) return "it has no pictures";
    width = pictures->Format().width;
    height = pictures->Format().height;
    const bool isSizeAllowed = width >= 1 && height >= 1 && width <= LARGEST && height <= LARGEST;
    return isSizeAllowed ? "" : "it is too large";
  }

  // Decodes all pictures once, so that nobody sees a film that falls to pieces.
  std::string FindDamage() const {
    Track all(path, AVMEDIA_TYPE_VIDEO);
    int count = 0;
    while (count < MOST_PICTURES && all.Next()) count++;
    return all.Problem();
  }

  void ReadSound() {
    Track track(path, AVMEDIA_TYPE_AUDIO);
    const std::string samples = ReadSamples(track);
    problem = track.Problem();
    if (!samples.empty()) sound = ToWav(samples);
  }

  // Writes a decoded picture into `picture`, in the film's size.
  bool Convert(const AVFrame& frame) {
    constexpr size_t ROOM_BEHIND = 256;  // The library writes a few bytes behind the last row.
    constexpr int UNCHANGED = 1 << 16;   // for contrast and saturation
    scaler.reset(sws_getCachedContext(scaler.release(), frame.width, frame.height, AVPixelFormat(frame.format), width, height,
                                      AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr, nullptr, nullptr));
    if (!scaler) return false;
    const int* colors = sws_getCoefficients(frame.colorspace);
    const int usesFullRange = frame.color_range == AVCOL_RANGE_JPEG;
    sws_setColorspaceDetails(scaler.get(), colors, usesFullRange, colors, 1, 0, UNCHANGED, UNCHANGED);

    const int bytesOfRow = width * 4;
    picture.resize(size_t(bytesOfRow) * size_t(height) + ROOM_BEHIND);
    uint8_t* planes[] = {picture.data(), nullptr, nullptr, nullptr};
    const int rowSizes[] = {bytesOfRow, 0, 0, 0};
    return sws_scale(scaler.get(), frame.data, frame.linesize, 0, frame.height, planes, rowSizes) > 0;
  }

  const std::string path;
  std::unique_ptr<Track> pictures;
  int pictureCount = 0;  // since the start
  Own<SwsContext> scaler;
};
}  // namespace

extern "C" FilmReader* OpenFilm(const char* path) {
  constexpr size_t MOST_BYTES_AT_ONCE = size_t(64) << 20;  // Damaged files may ask for more.
  av_log_set_level(AV_LOG_QUIET);
  av_max_alloc(MOST_BYTES_AT_ONCE);
  return new Film(path);
}
