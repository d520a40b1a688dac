#include "tools/art/Recipes.h"
#include "tools/art/Voices.h"

#include <string_view>

// All music is made from one motif: it climbs from E over G and A to B, leaps to the high E and falls back to B.
namespace Art
{
namespace
{

constexpr float k_e = 329.63F; // all notes are counted in semitones from an E

float Pitch(float root, int semitones) { return root * std::exp2(static_cast<float>(semitones) / 12); }

float Held(float time, float length, float attack, float release)
{
    return std::min(time / attack, 1.0F) * (time < length ? 1 : Decay(time - length, release));
}

// Opens like a mouth, and trembles when it is held.
auto Brass(float frequency, float length)
{
    return [=, waves = std::array<Wave, 3>(), filter = Filter()](float time) mutable {
        const float tremble = 1 + 0.006F * std::clamp(3 * time - 0.7F, 0.0F, 1.0F) * std::sin(34 * time);
        const float bent = frequency * tremble * (1 - 0.03F * Decay(time, 0.02F));
        const float saws = waves[0].Saw(bent) + waves[1].Saw(bent * 1.005F) + waves[2].Saw(bent * 0.996F);
        const float opening = 900 + 5600 * (1 - Decay(time, 0.025F)) * (0.45F + 0.55F * Decay(time, 0.16F));
        return filter.Low(saws, opening, 1.1F) * Held(time, length * 0.9F, 0.008F, 0.035F) * 0.4F;
    };
}

auto Flute(float frequency, float length)
{
    return [=, wave = Wave(), octave = Wave(), noise = Noise(), filter = Filter()](float time) mutable {
        const float bent = frequency * (1 + 0.007F * std::min(2 * time, 1.0F) * std::sin(32 * time)) *
                           (1 - 0.05F * Decay(time, 0.025F));
        const float breath = filter.Band(noise(), 2 * frequency, 3) * (0.25F + Decay(time, 0.03F));
        return (wave.Sine(bent) + 0.35F * octave.Sine(2 * bent) + 0.5F * breath) *
               Held(time, length * 0.92F, 0.02F, 0.05F);
    };
}

// A phone plays no deep tone: there, the string an octave above is the bass.
auto Bass(float frequency, float length)
{
    return [=, low = Wave(), high = Wave(), sine = Wave(), filter = Filter()](float time) mutable {
        const float strings = 0.3F * low.Saw(frequency) + 0.65F * high.Saw(2.004F * frequency);
        return (filter.Low(strings, 620 + 2100 * Decay(time, 0.045F), 1.6F) + 0.35F * sine.Sine(frequency)) *
               Held(time, length * 0.8F, 0.003F, 0.02F) * Decay(time, 0.5F);
    };
}

// A muted string that says "wah".
auto Wah(float frequency, float length)
{
    return [=, wave = Wave(), filter = Filter()](float time) mutable {
        return filter.Band(wave.Saw(frequency), 900 + 1900 * Swell(time, 0.11F), 3) *
               Held(time, std::min(length, 0.09F), 0.002F, 0.02F);
    };
}

auto Taiko(float frequency)
{
    return [skin = Thump(2.4F * frequency, frequency, 0.022F, 0.2F),
            rim = Thump(5 * frequency, 2.7F * frequency, 0.01F, 0.05F), stick = Hiss(1500, 0.7F, 0.012F)](
               float time) mutable { return skin(time) + 0.4F * rim(time) + 0.8F * stick(time); };
}

auto Snare()
{
    return [body = Thump(360, 190, 0.01F, 0.05F), wires = Hiss(3200, 0.5F, 0.065F)](float time) mutable {
        return 0.7F * body(time) + 1.3F * wires(time);
    };
}

auto Cymbal(float length)
{
    return [=, noise = Noise{static_cast<std::uint32_t>(1e5F * length)}, filter = Filter()](float time) mutable {
        return filter.High(noise(), 7000) * Held(time, 0.002F, 0.002F, length);
    };
}

// Plays from a score with a sign for each sixteenth. Places lie between -1, left, and 1, right.
struct Band
{
    Sound sound;
    double step;     // seconds
    double swing;    // how late every second sixteenth comes, in steps
    float force = 1; // how hard all play from now on

    Band(double tempo, int bars, double swing, bool loops = true)
        : sound(bars * 240 / tempo, loops), step(15 / tempo), swing(swing)
    {}

    double When(std::size_t i) const { return (static_cast<double>(i) + (i % 2 ? swing : 0)) * step; }

    // X is an accent, x a stroke, o a hint. The score is repeated.
    template <typename Voice>
    void Beat(int bar, int bars, std::string_view score, float volume, double length, Voice voice, float place = 0)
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
                    voice, place);
        }
    }

    // 0 to 9 and a to z are semitones above the root; - holds on.
    template <typename Instrument>
    void Play(int bar, std::string_view score, float root, float volume, Instrument instrument, float place = 0)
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
                instrument(Pitch(root, tone), static_cast<float>(length)), place);
        }
    }

    // By names of chords, whose voices move as little as they can, and sit from left to right.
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

    // Only the loudest moments are bent, so that quiet ones stay quiet.
    Sound Master(float room, float peak)
    {
        if (!sound.loops)
            FadeOut(1.8F);
        AddRoom(sound, room);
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

// Where they sit.
constexpr float k_cymbals = 0.45F;
constexpr float k_flute = 0.4F;
constexpr float k_taiko = -0.35F;

// A new part begins.
void Crash(Band& band, int bar, float volume)
{
    for (const float side : {-1.0F, 1.0F})
        band.Beat(bar, 1, "X...............", volume, 1.8, Hiss(5600 + 500 * side, 0.6F, 0.4F), 0.8F * side);
}

// Sunny and broad: hook, a wide second part that swells, a break in which hardly anybody plays, and a way back.
Sound MenuTheme()
{
    Band band(104, 24, 0.2);
    const auto kick = Thump(170, 50, 0.02F, 0.11F);
    const auto groove = [&](int bar, int bars) {
        band.Beat(bar, bars, "X.....x...X..o..X..x......X.....", 1, 0.4, kick);
        band.Beat(bar, bars, "....X..o.o..X..o", 0.62F, 0.3, Snare(), -0.1F);
        band.Beat(bar, bars, "x.X.x.Xox.X.xoX.", 0.2F, 0.06, Cymbal(0.014F), k_cymbals);
    };
    // The hook calls, the flute answers; the second time the answer goes home.
    for (const int bar : {0, 4})
    {
        band.force = bar == 0 ? 0.6F : 0.75F;
        groove(bar, 4);
        band.Play(bar, "0--3--5-7---c-a-7-------........", k_e, 0.5F, Brass);
        band.Play(bar, "0--3--5-7---c-a-7-------........", k_e / 2, 0.22F, Brass, -0.4F);
        band.Chords(bar, "..........................A..A..", 0.17F, Brass);
        band.Play(bar, "0..0..c.0..a.7a.0..0..c.5..5.35.0..0..c.0..a.7a.5..5..h.5..3.53.", k_e / 8, 0.75F, Bass);
        band.Chords(bar, "..E...E...E..E....A...A...A.......E...E...E..E....A...A...A..A..", 0.1F, Wah);
    }
    band.Play(2, "..c-a-7-a---7-5-7-----5-3-2-....", 2 * k_e, 0.3F, Flute, k_flute);
    band.Play(6, "..c-a-7-a---7-5-3---2---0-------", 2 * k_e, 0.3F, Flute, k_flute);

    // The same notes, as long as a sunrise.
    constexpr std::string_view k_hook[] = {
        "0-----3-----5---7-----------5-7-", "c-----a-----7---7---------------", "0-----3-----5---a-----------9-a-",
        "c-----------a---b-----------...."};
    constexpr std::string_view k_bass[] = {
        "8-----8-..8-8-7-a-----a-..a-a-b-", "c-----c-..c-a-7-c-----7-..7-5-3-", "8-----8-..8-8-7-a-----a-..a-a-9-",
        "7-----7-..7-7-5-7-----7-..7-9-b-"};
    constexpr std::string_view k_chords[] = {
        "....C..C....C.......D..D....D...", "....E..E....E.......E..E....E...", "....C..C....C.......D..D....D...",
        "....S..S....S.......B..B....B.BB"};
    for (const int line : {0, 1, 2, 3})
    {
        const auto i = static_cast<std::size_t>(line);
        const int bar = 8 + 2 * line;
        band.force = 0.5F + 0.16F * static_cast<float>(line);
        band.Beat(bar, 2, "X.........x.....X.....x...X.....", 1, 0.4, kick);
        band.Beat(bar, 2, "........X......o", 0.7F, 0.3, Snare(), -0.1F);
        band.Beat(bar, 2, "..x...x...x...xo", 0.2F, 0.09, Cymbal(0.03F), k_cymbals);
        band.Beat(bar, 2, "X...........x.x.X.......x..x..x.", 0.6F, 0.7, Taiko(74), k_taiko);
        band.Play(bar, k_hook[i], k_e, 0.46F, Brass);
        band.Play(bar, k_bass[i], k_e / 8, 0.72F, Bass);
        band.Chords(bar, k_chords[i], 0.12F, Brass);
    }

    // The break: drums whisper, the flute remembers.
    band.force = 0.4F;
    band.Chords(16, "C---------------D---------------E-------------------------------", 0.16F, Flute);
    band.Beat(16, 3, "X..x..X...x.x...X..x..X.xxX.X.X.", 0.95F, 0.7, Taiko(70), k_taiko);
    band.Beat(16, 4, "..o.x..o.x.o..x.", 0.4F, 0.2, Thump(900, 620, 0.006F, 0.02F), 0.6F);
    band.Beat(16, 4, "....X.......X...", 0.45F, 0.2, Hiss(1500, 0.9F, 0.04F), -0.6F);
    band.Play(17, "0--3--5-7-------................0--3--5-7-----a-", 2 * k_e, 0.6F, Flute, k_flute);
    band.force = 0.5F;
    band.Beat(19, 1, "X..x..X.xxX.X.X.", 0.95F, 0.7, Taiko(70), k_taiko);

    // Back: the bass first, then short chords that climb.
    band.force = 0.8F;
    groove(20, 4);
    band.Play(20, "0..0..c.0..a.7a.0..0..c.3..3.53.0..0..c.0..a.7a.7..7..j.7.7.9.b.", k_e / 8, 0.78F, Bass);
    band.Chords(20, "..E...E...E..E....E...E...G..G....E...E...E..E....S...S...B..B..", 0.1F, Wah);
    band.Chords(20, "......E..E............G..G............E..E......S-----..B---B.B.", 0.16F, Brass);
    band.Beat(23, 1, "........x.x.XxXX", 0.7F, 0.6, Taiko(80), k_taiko);
    for (const int bar : {0, 8, 20})
        Crash(band, bar, 0.4F);
    return band.Master(0.16F, 0.8F);
}

constexpr std::string_view k_run = "00c00a0700c00357";

void Charge(Band& band, int bar, int bars)
{
    band.Beat(bar, bars, "X..x..X...X..x..", 1, 0.35, Thump(190, 52, 0.018F, 0.09F));
    band.Beat(bar, bars, "....X..o....X.o.", 0.68F, 0.3, Snare(), -0.1F);
    band.Beat(bar, bars, "X.xoX.xoX.xoX.xx", 0.19F, 0.06, Cymbal(0.013F), k_cymbals);
    band.Beat(bar, bars, "x.....x..x......x.....x..x..x.xx", 0.55F, 0.6, Taiko(78), k_taiko);
}

// The same feet, but nobody strikes yet.
void Sneak(Band& band, int bar, int bars)
{
    band.Beat(bar, bars, "X.....X...x.....", 0.9F, 0.35, Thump(190, 52, 0.018F, 0.09F));
    band.Beat(bar, bars, "..x...x...x...x.", 0.2F, 0.06, Cymbal(0.013F), k_cymbals);
    band.Beat(bar, bars, "....o.......o..o", 0.7F, 0.1, Thump(1000, 700, 0.006F, 0.02F), 0.3F);
}

// Rolls into the next part.
void Fill(Band& band, int bar)
{
    band.Beat(bar, 1, "........o.x.x.XX", 0.6F, 0.3, Snare(), -0.1F);
    band.Beat(bar, 1, "........X..X..X.", 0.6F, 0.5, Taiko(96), 0.3F);
}

// Fast and dark, and long enough for most of a fight: a threat, the hook alone and then with all, a climb by half a
// tone, drums alone, a wide view in the middle of it all, and the hook on top.
Sound FightTheme()
{
    Band band(128, 32, 0.08);
    // The threat comes nearer.
    for (const int bar : {0, 2})
    {
        band.force = bar == 0 ? 1 : 1.15F;
        band.Beat(bar, 2, "X..x..x.X.x.x...X..x..x.X.xxX.X.", 0.62F, 0.7, Taiko(68), k_taiko);
        band.Beat(bar, 2, "x.x.X.x.", 0.16F, 0.06, Cymbal(0.013F), k_cymbals);
        band.Play(
            bar, bar == 0 ? "0.0.0.0.0.0.0.0.0.0.0.0.0.0.3.5." : "0.0.0.0.0.0.0.0.0.0.0.0.7.7.9.b.", k_e / 8, 0.5F,
            Bass);
        band.Chords(
            bar, bar == 0 ? "E..E............E..E....G......." : "E..E............S..S....B...B.B.", 0.17F, Brass);
    }
    // The hook; the second time, the whole band answers with blows.
    constexpr std::string_view k_hook = "0--3--5-7---c-a-7-------........0--3--5-7---a-5-3-2-0---........";
    for (const int bar : {4, 8})
    {
        const bool isFull = bar == 8;
        band.force = isFull ? 0.82F : 0.9F;
        isFull ? Charge(band, bar, 4) : Sneak(band, bar, 4);
        band.Play(bar, k_hook, k_e, 0.46F, Brass);
        for (int i = 0; i < 4; ++i)
            band.Play(bar + i, k_run, k_e / 8, 0.66F, Bass);
        if (!isFull)
            continue;
        band.Play(bar, k_hook, k_e / 2, 0.2F, Brass, -0.4F);
        band.Chords(bar, "..........................E..G.E..........................A..AA.", 0.18F, Brass);
    }
    Fill(band, 7);
    // The climb begins on tiptoe.
    constexpr std::string_view k_climb[] = {
        "7-----5-3---5---8-----7-5-------7-----5-3---5---a-----8-7-------",
        "c-----a-7---a---d-----c-a-------c---a---7---5---b-----------...."};
    constexpr std::string_view k_steps[] = {
        "00c00c0000c0000011d11d1111d1111100c00c0000c0000033f33f3333f33333",
        "00c00c0000c0000011d11d1111d1111177j77j7777j7777777j77j7777j79b77"};
    constexpr std::string_view k_chords[] = {
        "E..E..E...E.....F..F..F...F.....E..E..E...E.....G..G..G...G.....",
        "E..E..E...E.....F..F..F...F.....S..S..S...S.....B..B..B...B.B.BB"};
    for (const int half : {0, 1})
    {
        const auto i = static_cast<std::size_t>(half);
        const int bar = 12 + 4 * half;
        band.force = half == 0 ? 0.85F : 0.88F;
        half == 0 ? Sneak(band, bar, 4) : Charge(band, bar, 4);
        half == 0 ? band.Play(bar, k_climb[i], 2 * k_e, 0.36F, Flute, k_flute)
                  : band.Play(bar, k_climb[i], k_e, 0.44F, Brass);
        band.Chords(bar, k_chords[i], 0.11F, Wah);
        band.Play(bar, k_steps[i], k_e / 8, 0.66F, Bass);
    }
    Fill(band, 15);
    // Drums alone: the great one asks, the small ones answer.
    band.force = 0.8F;
    band.Beat(20, 4, "X..X..X.........X..X..X...X.....", 0.8F, 0.8, Taiko(64), k_taiko);
    band.Beat(20, 4, "........x.xxX.X.........x.x.XxXx", 0.5F, 0.4, Taiko(128), 0.6F);
    band.Beat(20, 4, "....x.......x...", 0.4F, 0.1, Thump(1000, 700, 0.006F, 0.02F), 0.3F);
    band.Chords(22, "................S-------B---B.B.", 0.25F, Brass);
    // The view: what they fight for.
    band.force = 0.72F;
    band.Beat(24, 4, "X.........x.....X.....x...X.....", 1, 0.4, Thump(190, 52, 0.018F, 0.09F));
    band.Beat(24, 4, "........X......o", 0.7F, 0.3, Snare(), -0.1F);
    band.Beat(24, 4, "x.x.X.x.", 0.16F, 0.06, Cymbal(0.013F), k_cymbals);
    band.Play(24, "0-----3-----5---7-----------5-7-c-----------a---b-----------....", 2 * k_e, 0.34F, Flute, k_flute);
    band.Play(24, "0-----3-----5---7-----------5-7-c-----------a---b-----------....", k_e, 0.3F, Brass, -0.2F);
    band.Chords(24, "C---------------D---------------S---------------B-----------B.BB", 0.1F, Brass);
    band.Play(24, "8.8.8.8.8.8.8.8.a.a.a.a.a.a.a.a.7.7.7.7.7.7.7.7.b.b.b.b.bbbbbbbb", k_e / 8, 0.62F, Bass);
    Fill(band, 27);
    // On top.
    band.force = 1;
    Charge(band, 28, 4);
    band.Play(28, "0--3--5-7---c-a-7-------5-7-a---0--3--5-7---c-e-f---e---b-------", k_e, 0.46F, Brass);
    band.Play(28, "7--a--c-e---j-h-e-------c-e-h---7--a--c-e---j-l-m---l---j-------", k_e, 0.17F, Brass, 0.4F);
    band.Play(28, "00c00a0700c0035755h5535555h5579a00c00a0700c0035777j7757777j779ab", k_e / 8, 0.66F, Bass);
    band.Chords(28, "E..E..E...E..E..A..A..A...A..A..E..E..E...E..E..S..S..S...B..B..", 0.11F, Wah);
    for (const int bar : {8, 16, 24, 28})
        Crash(band, bar, 0.4F);
    return band.Master(0.14F, 0.68F);
}

// The last seconds of a fight: a fourth faster, a heart that races, and the motif at twice the pace, ever higher. It
// is longer than they are.
Sound LastSeconds()
{
    Band band(160, 8, 0);
    for (const int step : {0, 1, 2, 3})
    {
        const int bar = 2 * step;
        const float root = Pitch(k_e, step);
        band.force = 0.8F + 0.06F * static_cast<float>(step);
        Charge(band, bar, 2);
        band.Beat(bar, 2, "X.x.....X.x.....", 0.9F, 0.3, Thump(120, 46, 0.02F, 0.09F));
        band.Play(bar, "0-3-5-7-c-a-7---0-3-5-7-c-a-7-b-", root, 0.46F, Brass);
        band.Play(bar, "0-3-5-7-c-a-7---0-3-5-7-c-a-7-b-", 2 * root, 0.2F, Flute, k_flute);
        for (const int i : {0, 1})
            band.Play(bar + i, k_run, root / 8, 0.66F, Bass);
    }
    Crash(band, 0, 0.5F);
    return band.Master(0.14F, 0.72F);
}

// The motif gets home, and the sun comes out: the last chord is major. Then it looks back while the score is read.
Sound Victory()
{
    Band band(128, 4, 0, false);
    band.Play(0, "0-3-5-7--.7-c-------------------", k_e, 0.5F, Brass);
    band.Play(0, "0-3-5-7--.7-c-------------------", k_e / 2, 0.3F, Brass, -0.4F);
    band.Chords(0, "......E-..E-M-------------------", 0.2F, Brass);
    band.Beat(0, 1, "X.x.x.X...x.X...", 0.9F, 0.8, Taiko(74), k_taiko);
    band.Beat(0, 1, "............X...", 0.7F, 1.6, Hiss(5600, 0.6F, 0.45F), k_cymbals);
    band.force = 0.55F;
    band.Chords(2, "C-------D-------M---------------", 0.2F, Flute);
    band.Play(2, "0---3---5---a---c---------------", 2 * k_e, 0.3F, Flute, k_flute);
    band.Beat(2, 2, "X.......x.......X...............", 0.6F, 0.8, Taiko(74), k_taiko);
    return band.Master(0.35F, 0.7F);
}

// The motif backwards, and no way up.
Sound Defeat()
{
    Band band(92, 4, 0, false);
    band.Play(0, "7--5--3-0-----------------------", k_e, 0.34F, Flute, k_flute);
    band.Play(0, "7--5--3-0-----------------------", k_e / 2, 0.4F, Brass);
    band.Play(0, "........8---7-------------------", k_e / 4, 0.3F, Brass, -0.4F);
    band.Beat(0, 1, "X.......X...x...", 0.9F, 0.9, Taiko(58), k_taiko);
    band.force = 0.55F;
    band.Chords(2, "C---------------E---------------", 0.2F, Flute);
    band.Play(2, "....3---2-------0---------------", k_e, 0.36F, Flute, k_flute);
    band.Beat(2, 2, "X...............X...............", 0.7F, 0.9, Taiko(58), k_taiko);
    return band.Master(0.4F, 0.6F);
}

} // namespace

std::vector<std::pair<std::string, Sound>> Music()
{
    std::vector<std::pair<std::string, Sound>> sounds;
    sounds.emplace_back("MenuTheme", MenuTheme());
    sounds.emplace_back("FightTheme", FightTheme());
    sounds.emplace_back("LastSeconds", LastSeconds());
    sounds.emplace_back("Victory", Victory());
    sounds.emplace_back("Defeat", Defeat());
    return sounds;
}

} // namespace Art
