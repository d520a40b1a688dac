#pragma once

#include "tools/art/Synth.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <string>
#include <string_view>
#include <utility>

namespace Art
{

inline constexpr float k_e = 329.63F; // Hz: the E from which all notes are counted in semitones

inline float Pitch(float root, int semitones) { return root * std::exp2(static_cast<float>(semitones) / 12); }

// A step sequencer: a score has a character for each sixteenth note. `pan` is from -1, left, to 1, right.
struct Band
{
    Sound sound;
    double step;     // seconds
    double swing;    // delay of every second sixteenth note, in steps
    float force = 1; // the velocity of all notes from now on

    Band(double tempo, int bars, double swing, bool loops = true)
        : sound(bars * 240 / tempo, loops), step(15 / tempo), swing(swing)
    {}

    double When(std::size_t i) const { return (static_cast<double>(i) + (i % 2 ? swing : 0)) * step; }

    // Repeats a drum pattern: X is an accent, x a normal hit, o a ghost note.
    template <typename Voice>
    void Beat(int bar, int bars, std::string_view score, float volume, double length, Voice voice, float pan = 0)
    {
        for (std::size_t i = 0; i < static_cast<std::size_t>(16 * bars); ++i)
        {
            const char sign = score[i % score.size()];
            if (sign != '.')
                sound.Add(
                    When(static_cast<std::size_t>(16 * bar) + i), length,
                    force * volume *
                        (sign == 'X'   ? 1
                         : sign == 'x' ? 0.6F
                                       : 0.28F),
                    voice, pan);
        }
    }

    // Plays a melody: 0 to 9 and a to z are semitones above `root`, - holds the note.
    template <typename Instrument>
    void Play(int bar, std::string_view score, float root, float volume, Instrument instrument, float pan = 0)
    {
        for (std::size_t i = 0; i < score.size(); ++i)
        {
            if (score[i] == '.' || score[i] == '-')
                continue;
            const std::size_t end = std::min(score.find_first_not_of('-', i + 1), score.size());
            const int tone = score[i] <= '9' ? score[i] - '0' : score[i] - 'a' + 10;
            const double length = static_cast<double>(end - i) * step;
            sound.Add(
                When(static_cast<std::size_t>(16 * bar) + i), length + 0.2, force * volume * (i % 4 ? 0.85F : 1),
                instrument(Pitch(root, tone), static_cast<float>(length)), pan);
        }
    }

    // Plays the chords named in `score`. From one chord to the next, each voice moves as little as possible. The voices
    // are panned from left to right.
    template <typename Instrument>
    void Chords(int bar, std::string_view score, float volume, Instrument instrument)
    {
        constexpr std::pair<char, std::array<char, 4>> k_chords[] = {
            {'E', {'3', '7', 'a', 'e'}}, {'A', {'3', '7', '9', 'e'}}, {'C', {'3', '7', '8', 'c'}},
            {'D', {'2', '5', 'a', 'e'}}, {'S', {'2', '5', '7', 'c'}}, {'B', {'2', '5', '7', 'b'}},
            {'F', {'1', '5', '8', 'c'}}, {'G', {'3', '7', 'a', 'c'}}, {'M', {'4', '7', 'c', 'g'}}};
        for (std::size_t voice = 0; voice < 4; ++voice)
        {
            std::string part(score);
            for (char& sign : part)
                for (const auto& [name, tones] : k_chords)
                    if (sign == name)
                    {
                        sign = tones[voice];
                        break;
                    }
            Play(bar, part, k_e, volume, instrument, 0.5F * static_cast<float>(voice) - 0.75F);
        }
    }

    // Adds reverb and normalises to `peak`. Saturates only the loudest passages, so that quiet ones stay quiet.
    Sound Master(float room, float peak)
    {
        if (!sound.loops)
            FadeOut(1.8F);
        AddReverb(sound, room);
        Finish(sound, 1);
        Drive(sound, 1.15F);
        Finish(sound, peak);
        return std::move(sound);
    }

private:
    void FadeOut(float seconds)
    {
        for (auto& side : sound.sides)
            for (std::size_t i = 0; i < side.size(); ++i)
                side[i] *= std::min(static_cast<float>(side.size() - i) / (seconds * k_rate), 1.0F);
    }
};

} // namespace Art
