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
constexpr int RATE = 44100, MOST_PICTURES = 60 * int(FilmReader::LONGEST);
constexpr size_t MOST_SOUND = size_t(RATE) * 4 * size_t(FilmReader::LONGEST), MOST_AT_ONCE = size_t(64) << 20;
constexpr size_t TOO_FAR = 256;  // bytes: the library writes a little behind the last row

struct Free {
  void operator()(AVFormatContext* file) const { avformat_close_input(&file); }
  void operator()(AVCodecContext* decoder) const { avcodec_free_context(&decoder); }
  void operator()(AVPacket* packet) const { av_packet_free(&packet); }
  void operator()(AVFrame* frame) const { av_frame_free(&frame); }
  void operator()(SwrContext* mixer) const { swr_free(&mixer); }
  void operator()(SwsContext* scaler) const { sws_freeContext(scaler); }
};
template <class T>
using Own = std::unique_ptr<T, Free>;

// The pictures or the sound of a file. Each opens it anew, so that neither waits for the other.
class Track {
 public:
  Track(const std::string& path, AVMediaType kind) {
    AVDictionary* options = nullptr;
    av_dict_set(&options, "protocol_whitelist", "file", 0);
    AVFormatContext* opened = nullptr;
    int error = avformat_open_input(&opened, ("file:" + path).c_str(), av_find_input_format("mp4"), &options);
    av_dict_free(&options);
    file.reset(opened);
    if (error < 0) {
      problem = "it is no MP4 file";
      return;
    }
    for (unsigned i = 0; i < file->nb_streams; i++) {
      AVStream* each = file->streams[i];
      if (!stream && each->codecpar->codec_type == kind) stream = each;
      else each->discard = AVDISCARD_ALL;
    }
    if (!stream) return;
    AVCodecID id = stream->codecpar->codec_id;
    const AVCodec* codec = id == AV_CODEC_ID_H264 || id == AV_CODEC_ID_AAC ? avcodec_find_decoder(id) : nullptr;
    decoder.reset(avcodec_alloc_context3(codec));
    decoder->thread_count = 1;
    decoder->max_pixels = FilmReader::LARGEST * FilmReader::LARGEST;
    decoder->err_recognition = AV_EF_CRCCHECK | AV_EF_BITSTREAM | AV_EF_BUFFER | AV_EF_EXPLODE;
    if (!codec) problem = "its pictures must be H.264, its sound AAC";
    else if (avcodec_parameters_to_context(decoder.get(), stream->codecpar) < 0 || avcodec_open2(decoder.get(), codec, nullptr) < 0)
      problem = "it can't be decoded";
  }

  bool Exists() const { return stream; }
  const std::string& Problem() const { return problem; }
  const AVCodecParameters& About() const { return *stream->codecpar; }
  double Time() const { return double(frame->best_effort_timestamp) * av_q2d(stream->time_base); }

  // None at the end, and from the first damage on.
  const AVFrame* Next() {
    while (stream && problem.empty()) {
      int error = avcodec_receive_frame(decoder.get(), frame.get());
      if (error == 0) return frame.get();
      if (error == AVERROR_EOF) return nullptr;
      if (error == AVERROR(EAGAIN)) error = Feed();
      if (error < 0) problem = "it is damaged";
    }
    return nullptr;
  }

 private:
  int Feed() {
    int error = av_read_frame(file.get(), packet.get());
    if (error == AVERROR_EOF) return avcodec_send_packet(decoder.get(), nullptr);
    if (error < 0) return error;
    if (packet->flags & AV_PKT_FLAG_CORRUPT) error = AVERROR_INVALIDDATA;
    else if (packet->stream_index == stream->index) error = avcodec_send_packet(decoder.get(), packet.get());
    av_packet_unref(packet.get());
    return error;
  }

  Own<AVFormatContext> file;
  Own<AVCodecContext> decoder;
  Own<AVPacket> packet{av_packet_alloc()};
  Own<AVFrame> frame{av_frame_alloc()};
  AVStream* stream = nullptr;
  std::string problem;
};

template <class T>
void Add(std::string& to, T value) {
  to.append(reinterpret_cast<const char*>(&value), sizeof value);
}

std::string ToWav(const std::string& samples) {
  std::string wav = "RIFF";
  Add(wav, uint32_t(36 + samples.size()));
  wav += "WAVEfmt ";
  Add(wav, uint32_t(16));
  Add(wav, uint16_t(1));  // whole numbers
  Add(wav, uint16_t(2));
  Add(wav, uint32_t(RATE));
  Add(wav, uint32_t(RATE * 4));
  Add(wav, uint16_t(4));
  Add(wav, uint16_t(16));
  wav += "data";
  Add(wav, uint32_t(samples.size()));
  return wav + samples;
}

class Film : public FilmReader {
 public:
  explicit Film(const char* path) : path(path), pictures(new Track(path, AVMEDIA_TYPE_VIDEO)) {
    problem = pictures->Problem();
    if (problem.empty() && !pictures->Exists()) problem = "it has no pictures";
    if (!problem.empty()) return;
    width = pictures->About().width;
    height = pictures->About().height;
    if (width < 1 || height < 1 || width > LARGEST || height > LARGEST) problem = "it is too large";
    else ReadSound();
    if (problem.empty()) LookThrough();
  }

  bool Next(double from) override {
    const AVFrame* frame = nullptr;
    do {
      frame = problem.empty() && count++ < MOST_PICTURES ? pictures->Next() : nullptr;
      if (problem.empty()) problem = pictures->Problem();
      if (!frame) return false;
      time = pictures->Time();
      if (!(time < LONGEST)) return false;
    } while (time < from);
    return Convert(*frame);
  }

  void Rewind() override {
    pictures = std::make_unique<Track>(path, AVMEDIA_TYPE_VIDEO);
    count = 0;
  }

 private:
  bool Convert(const AVFrame& frame) {
    scaler.reset(sws_getCachedContext(scaler.release(), frame.width, frame.height, AVPixelFormat(frame.format), width, height,
                                      AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr, nullptr, nullptr));
    if (!scaler) return false;
    const int* colors = sws_getCoefficients(frame.colorspace);
    sws_setColorspaceDetails(scaler.get(), colors, frame.color_range == AVCOL_RANGE_JPEG, colors, 1, 0, 1 << 16, 1 << 16);
    picture.resize(size_t(width) * size_t(height) * 4 + TOO_FAR);
    uint8_t* rows[] = {picture.data(), nullptr, nullptr, nullptr};
    int steps[] = {width * 4, 0, 0, 0};
    return sws_scale(scaler.get(), frame.data, frame.linesize, 0, frame.height, rows, steps) > 0;
  }

  // Nobody shall see how it falls to pieces.
  void LookThrough() {
    Track all(path, AVMEDIA_TYPE_VIDEO);
    for (int i = 0; i < MOST_PICTURES && all.Next();) i++;
    problem = all.Problem();
  }

  void ReadSound() {
    Track track(path, AVMEDIA_TYPE_AUDIO);
    Own<SwrContext> mixer(swr_alloc());
    Own<AVFrame> heard(av_frame_alloc());
    std::string samples;
    while (const AVFrame* frame = track.Next()) {
      av_frame_unref(heard.get());
      heard->ch_layout = AV_CHANNEL_LAYOUT_STEREO;
      heard->sample_rate = RATE;
      heard->format = AV_SAMPLE_FMT_S16;
      // Fails when the sound becomes another one on its way.
      if (samples.size() > MOST_SOUND || swr_convert_frame(mixer.get(), heard.get(), frame) < 0) break;
      samples.append(reinterpret_cast<const char*>(heard->data[0]), size_t(heard->nb_samples) * 4);
    }
    problem = track.Problem();
    if (!samples.empty()) sound = ToWav(samples);
  }

  std::string path;
  std::unique_ptr<Track> pictures;
  int count = 0;
  Own<SwsContext> scaler;
};
}  // namespace

extern "C" FilmReader* OpenFilm(const char* path) {
  static bool once = (av_log_set_level(AV_LOG_QUIET), av_max_alloc(MOST_AT_ONCE), true);
  (void)once;
  return new Film(path);
}
