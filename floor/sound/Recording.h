// Sound formats, recognised by content: a voice message's file may have any name.
#pragma once
#include <string>
#include <string_view>
#include <vector>

double secondsOf(std::string_view bytes);         // 0: unknown format
bool isPhoneVoice(std::string_view bytes);        // AMR narrow band, in which phones record speech
std::string asWave(std::string_view phoneVoice);  // converts to a WAV file

inline constexpr int VoiceRate = 8000;  // samples a second
std::string asPhoneVoice(const std::vector<short>& samples);
