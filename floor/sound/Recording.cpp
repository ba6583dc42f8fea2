#include "floor/sound/Recording.h"

#include <opencore-amrnb/interf_dec.h>
#include <opencore-amrnb/interf_enc.h>

#include <algorithm>
#include <array>
#include <cstdint>
#include <cstring>

static constexpr std::string_view VoiceHead = "#!AMR\n";
static constexpr int VoiceSamples = 160;  // one frame: 20 ms

template <class T>
static T numberAt(std::string_view bytes, std::size_t place) {
  T number = 0;
  if (place + sizeof number <= bytes.size()) std::memcpy(&number, bytes.data() + place, sizeof number);
  return number;
}

static double waveSeconds(std::string_view bytes) {
  double perSecond = 0;
  for (std::size_t at = 12; at + 8 <= bytes.size();) {
    auto kind = bytes.substr(at, 4);
    std::size_t size = numberAt<uint32_t>(bytes, at + 4);
    if (kind == "fmt ") perSecond = numberAt<uint32_t>(bytes, at + 16);
    if (kind == "data" && perSecond > 0) return double(std::min(size, bytes.size() - at - 8)) / perSecond;
    at += 8 + size + size % 2;
  }
  return 0;
}

static double vorbisSeconds(std::string_view bytes) {
  auto head = bytes.find("\x01vorbis"), lastPage = bytes.rfind("OggS");
  if (head == bytes.npos) return 0;
  auto rate = numberAt<uint32_t>(bytes, head + 12);
  auto samples = numberAt<int64_t>(bytes, lastPage + 6);
  return rate && samples > 0 ? double(samples) / rate : 0;
}

static double layer3Seconds(std::string_view bytes) {
  static constexpr int Kilobits[2][15] = {{0, 8, 16, 24, 32, 40, 48, 56, 64, 80, 96, 112, 128, 144, 160},
                                          {0, 32, 40, 48, 56, 64, 80, 96, 112, 128, 160, 192, 224, 256, 320}};
  static constexpr int Rates[] = {44100, 48000, 32000};
  auto byte = [&](std::size_t i) { return uint8_t(bytes[i]); };
  std::size_t at = 0;
  if (bytes.starts_with("ID3") && bytes.size() > 10)
    at = 10 + std::size_t(byte(6) << 21 | byte(7) << 14 | byte(8) << 7 | byte(9));
  double seconds = 0;
  while (at + 4 <= bytes.size() && byte(at) == 0xff && (byte(at + 1) & 0xe6) == 0xe2) {
    int version = byte(at + 1) >> 3 & 3, bits = byte(at + 2) >> 4, rate = byte(at + 2) >> 2 & 3;  // version 3 means MPEG-1
    if (version == 1 || bits == 0 || bits == 15 || rate == 3) break;
    bool first = version == 3;
    int hertz = Rates[rate] / (first ? 1 : version == 2 ? 2 : 4), samples = first ? 1152 : 576;
    at += std::size_t(samples / 8 * Kilobits[first][bits] * 1000 / hertz + (byte(at + 2) >> 1 & 1));
    seconds += double(samples) / hertz;
  }
  return seconds;
}

// Calls with each whole frame of a phone's voice. Phones make no frames of the kinds 9 to 14, and the decoder cannot read them.
template <class F>
static void eachFrame(std::string_view bytes, F&& call) {
  static constexpr std::array<std::size_t, 16> Sizes{13, 14, 16, 18, 20, 21, 27, 32, 6, 0, 0, 0, 0, 0, 0, 1};
  for (std::size_t at = VoiceHead.size(); at < bytes.size();) {
    std::size_t size = Sizes[uint8_t(bytes[at]) >> 3 & 15];
    if (!size || at + size > bytes.size()) return;
    call(reinterpret_cast<const unsigned char*>(bytes.data() + at));
    at += size;
  }
}

bool isPhoneVoice(std::string_view bytes) { return bytes.starts_with(VoiceHead); }

double secondsOf(std::string_view bytes) {
  if (bytes.starts_with("RIFF")) return waveSeconds(bytes);
  if (bytes.starts_with("OggS")) return vorbisSeconds(bytes);
  if (!isPhoneVoice(bytes)) return layer3Seconds(bytes);
  int frames = 0;
  eachFrame(bytes, [&](auto*) { ++frames; });
  return frames * double(VoiceSamples) / VoiceRate;
}

std::string asWave(std::string_view phoneVoice) {
  std::string sound;
  void* decoder = Decoder_Interface_init();
  eachFrame(phoneVoice, [&](const unsigned char* frame) {
    std::array<short, VoiceSamples> samples;
    Decoder_Interface_Decode(decoder, frame, samples.data(), 0);
    sound.append(reinterpret_cast<const char*>(samples.data()), sizeof samples);
  });
  Decoder_Interface_exit(decoder);

  std::string wave = "RIFF";
  auto put = [&](auto number) { wave.append(reinterpret_cast<const char*>(&number), sizeof number); };
  put(uint32_t(36 + sound.size()));
  wave += "WAVEfmt ";
  put(uint32_t(16));
  put(uint32_t(1 | 1 << 16));  // PCM, mono
  put(uint32_t(VoiceRate));
  put(uint32_t(VoiceRate * 2));
  put(uint32_t(2 | 16 << 16));
  wave += "data";
  put(uint32_t(sound.size()));
  return wave + sound;
}

std::string asPhoneVoice(const std::vector<short>& samples) {
  std::string voice(VoiceHead);
  void* encoder = Encoder_Interface_init(0);
  for (std::size_t at = 0; at + VoiceSamples <= samples.size(); at += VoiceSamples) {
    std::array<short, VoiceSamples> piece;  // the encoder writes into its input
    std::copy_n(samples.data() + at, VoiceSamples, piece.data());
    std::array<unsigned char, 32> frame;
    voice.append(frame.begin(), frame.begin() + Encoder_Interface_Encode(encoder, MR122, piece.data(), frame.data(), 0));
  }
  Encoder_Interface_exit(encoder);
  return voice;
}
