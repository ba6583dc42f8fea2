// What can be told from a sound file's bytes. Names say nothing: a voice message may be called anything.
#pragma once
#include <string>
#include <string_view>
#include <vector>

double secondsOf(std::string_view bytes);         // 0: no sound that we know
bool isPhoneVoice(std::string_view bytes);        // the narrow form in which phones record speech
std::string asWave(std::string_view phoneVoice);  // the same as a WAV file

inline constexpr int VoiceRate = 8000;  // samples a second
std::string asPhoneVoice(const std::vector<short>& samples);
