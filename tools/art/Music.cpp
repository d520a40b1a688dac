#include "tools/art/Band.h"
#include "tools/art/Instruments.h"
#include "tools/art/Recipes.h"

#include <string_view>

// All music is made from one motif: it climbs from E over G and A to B, leaps to the high E and falls back to B.
namespace Art
{
namespace
{

// Stereo positions of the instruments.
constexpr float k_cymbals = 0.45F;
constexpr float k_flute = 0.4F;
constexpr float k_taiko = -0.35F;

// Crash cymbals at the start of a new part.
void Crash(Band& band, int bar, float volume)
{
    for (const float side : {-1.0F, 1.0F})
        band.Beat(bar, 1, "X...............", volume, 1.8, Hiss(5600 + 500 * side, 0.6F, 0.4F), 0.8F * side);
}

auto Kick() { return Thump(170, 50, 0.02F, 0.11F); }

void Stroll(Band& band, int bar, int bars)
{
    band.Beat(bar, bars, "X.....x...X..o..X..x......X.....", 1, 0.4, Kick());
    band.Beat(bar, bars, "....X..o.o..X..o", 0.62F, 0.3, Snare(), -0.1F);
    band.Beat(bar, bars, "x.X.x.Xox.X.xoX.", 0.2F, 0.06, Cymbal(0.014F), k_cymbals);
}

// The brass plays the hook, the flute answers; the second answer resolves to the keynote.
void Call(Band& band)
{
    for (const int bar : {0, 4})
    {
        band.force = bar == 0 ? 0.6F : 0.75F;
        Stroll(band, bar, 4);
        band.Play(bar, "0--3--5-7---c-a-7-------........", k_e, 0.5F, Brass);
        band.Play(bar, "0--3--5-7---c-a-7-------........", k_e / 2, 0.22F, Brass, -0.4F);
        band.Chords(bar, "..........................A..A..", 0.17F, Brass);
        band.Play(bar, "0..0..c.0..a.7a.0..0..c.5..5.35.0..0..c.0..a.7a.5..5..h.5..3.53.", k_e / 8, 0.75F, Bass);
        band.Chords(bar, "..E...E...E..E....A...A...A.......E...E...E..E....A...A...A..A..", 0.1F, Wah);
    }
    band.Play(2, "..c-a-7-a---7-5-7-----5-3-2-....", 2 * k_e, 0.3F, Flute, k_flute);
    band.Play(6, "..c-a-7-a---7-5-3---2---0-------", 2 * k_e, 0.3F, Flute, k_flute);
}

// The hook at half the pace.
void Sunrise(Band& band)
{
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
        band.Beat(bar, 2, "X.........x.....X.....x...X.....", 1, 0.4, Kick());
        band.Beat(bar, 2, "........X......o", 0.7F, 0.3, Snare(), -0.1F);
        band.Beat(bar, 2, "..x...x...x...xo", 0.2F, 0.09, Cymbal(0.03F), k_cymbals);
        band.Beat(bar, 2, "X...........x.x.X.......x..x..x.", 0.6F, 0.7, Taiko(74), k_taiko);
        band.Play(bar, k_hook[i], k_e, 0.46F, Brass);
        band.Play(bar, k_bass[i], k_e / 8, 0.72F, Bass);
        band.Chords(bar, k_chords[i], 0.12F, Brass);
    }
}

// The break: quiet drums, and a flute that plays parts of the hook.
void Break(Band& band)
{
    band.force = 0.4F;
    band.Chords(16, "C---------------D---------------E-------------------------------", 0.16F, Flute);
    band.Beat(16, 3, "X..x..X...x.x...X..x..X.xxX.X.X.", 0.95F, 0.7, Taiko(70), k_taiko);
    band.Beat(16, 4, "..o.x..o.x.o..x.", 0.4F, 0.2, Thump(900, 620, 0.006F, 0.02F), 0.6F);
    band.Beat(16, 4, "....X.......X...", 0.45F, 0.2, Hiss(1500, 0.9F, 0.04F), -0.6F);
    band.Play(17, "0--3--5-7-------................0--3--5-7-----a-", 2 * k_e, 0.6F, Flute, k_flute);
    band.force = 0.5F;
    band.Beat(19, 1, "X..x..X.xxX.X.X.", 0.95F, 0.7, Taiko(70), k_taiko);
}

// Leads back to the start: a bass line, joined by short rising chords.
void WayBack(Band& band)
{
    band.force = 0.8F;
    Stroll(band, 20, 4);
    band.Play(20, "0..0..c.0..a.7a.0..0..c.3..3.53.0..0..c.0..a.7a.7..7..j.7.7.9.b.", k_e / 8, 0.78F, Bass);
    band.Chords(20, "..E...E...E..E....E...E...G..G....E...E...E..E....S...S...B..B..", 0.1F, Wah);
    band.Chords(20, "......E..E............G..G............E..E......S-----..B---B.B.", 0.16F, Brass);
    band.Beat(23, 1, "........x.x.XxXX", 0.7F, 0.6, Taiko(80), k_taiko);
}

// In a sunny mood: the hook, a broad second part, a quiet break, and a transition back to the start.
Sound MenuTheme()
{
    Band band(104, 24, 0.2);
    Call(band);
    Sunrise(band);
    Break(band);
    WayBack(band);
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

// A quieter rhythm than Charge, without the snare and the taiko.
void Sneak(Band& band, int bar, int bars)
{
    band.Beat(bar, bars, "X.....X...x.....", 0.9F, 0.35, Thump(190, 52, 0.018F, 0.09F));
    band.Beat(bar, bars, "..x...x...x...x.", 0.2F, 0.06, Cymbal(0.013F), k_cymbals);
    band.Beat(bar, bars, "....o.......o..o", 0.7F, 0.1, Thump(1000, 700, 0.006F, 0.02F), 0.3F);
}

// A drum fill into the next part.
void Fill(Band& band, int bar)
{
    band.Beat(bar, 1, "........o.x.x.XX", 0.6F, 0.3, Snare(), -0.1F);
    band.Beat(bar, 1, "........X..X..X.", 0.6F, 0.5, Taiko(96), 0.3F);
}

// The intro: drums and bass, louder the second time.
void Threaten(Band& band)
{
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
}

// The hook, first over quiet drums, then with the whole band and accents at the end.
void Attack(Band& band)
{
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
}

// The tension rises by semitones: quietly at first, then with the whole band.
void Climb(Band& band)
{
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
}

// A call and response of drums: small ones answer the big one.
void Drum(Band& band)
{
    band.force = 0.8F;
    band.Beat(20, 4, "X..X..X.........X..X..X...X.....", 0.8F, 0.8, Taiko(64), k_taiko);
    band.Beat(20, 4, "........x.xxX.X.........x.x.XxXx", 0.5F, 0.4, Taiko(128), 0.6F);
    band.Beat(20, 4, "....x.......x...", 0.4F, 0.1, Thump(1000, 700, 0.006F, 0.02F), 0.3F);
    band.Chords(22, "................S-------B---B.B.", 0.25F, Brass);
}

// The bridge: the hook at half the pace.
void LookAround(Band& band)
{
    band.force = 0.72F;
    band.Beat(24, 4, "X.........x.....X.....x...X.....", 1, 0.4, Thump(190, 52, 0.018F, 0.09F));
    band.Beat(24, 4, "........X......o", 0.7F, 0.3, Snare(), -0.1F);
    band.Beat(24, 4, "x.x.X.x.", 0.16F, 0.06, Cymbal(0.013F), k_cymbals);
    band.Play(24, "0-----3-----5---7-----------5-7-c-----------a---b-----------....", 2 * k_e, 0.34F, Flute, k_flute);
    band.Play(24, "0-----3-----5---7-----------5-7-c-----------a---b-----------....", k_e, 0.3F, Brass, -0.2F);
    band.Chords(24, "C---------------D---------------S---------------B-----------B.BB", 0.1F, Brass);
    band.Play(24, "8.8.8.8.8.8.8.8.a.a.a.a.a.a.a.a.7.7.7.7.7.7.7.7.b.b.b.b.bbbbbbbb", k_e / 8, 0.62F, Bass);
    Fill(band, 27);
}

void ReachTheTop(Band& band)
{
    band.force = 1;
    Charge(band, 28, 4);
    band.Play(28, "0--3--5-7---c-a-7-------5-7-a---0--3--5-7---c-e-f---e---b-------", k_e, 0.46F, Brass);
    band.Play(28, "7--a--c-e---j-h-e-------c-e-h---7--a--c-e---j-l-m---l---j-------", k_e, 0.17F, Brass, 0.4F);
    band.Play(28, "00c00a0700c0035755h5535555h5579a00c00a0700c0035777j7757777j779ab", k_e / 8, 0.66F, Bass);
    band.Chords(28, "E..E..E...E..E..A..A..A...A..A..E..E..E...E..E..S..S..S...B..B..", 0.11F, Wah);
}

// Fast and dark, and long enough for most of a fight: intro, hook, build-up, drums, bridge, and the hook at its
// highest.
Sound FightTheme()
{
    Band band(128, 32, 0.08);
    Threaten(band);
    Attack(band);
    Climb(band);
    Drum(band);
    LookAround(band);
    ReachTheTop(band);
    for (const int bar : {8, 16, 24, 28})
        Crash(band, bar, 0.4F);
    return band.Master(0.14F, 0.54F);
}

// The last seconds of a fight: a quarter faster, with a racing heartbeat and the motif at twice the pace, ever higher.
// The track lasts until the result is shown, 3.5 seconds after a timeout, and has faded it out after a draw, so that it
// never starts over.
Sound LastSeconds()
{
    Band band(160, 12, 0);
    for (const int step : {0, 1, 2, 3, 4, 5})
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
    return band.Master(0.14F, 0.58F);
}

// The motif ends on a major chord. Then it's repeated at half the pace.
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

// The motif backwards, so that it descends.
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

// Loops while players read the score: slow chords, and a distant flute that plays the motif.
Sound ScoreTheme()
{
    Band band(88, 8, 0.2);
    band.force = 0.5F;
    for (const int bar : {0, 4})
        band.Chords(bar, "C---------------D---------------E---------------A---------------", 0.2F, Flute);
    band.Play(0, "8-------8-------a-------a-------c-------c---a---5-------5---7---", k_e / 8, 0.4F, Bass);
    band.Play(4, "8-------8-------a-------a-------0-------0---3---5-------5---7---", k_e / 8, 0.4F, Bass);
    band.Play(2, "0---3---5---7-----------........", k_e, 0.26F, Flute, k_flute);
    band.Play(6, "c---a---7-------5---3---........", k_e, 0.26F, Flute, -k_flute);
    band.Beat(0, 8, "X.........o.....", 0.5F, 0.8, Taiko(66), k_taiko);
    return band.Master(0.4F, 0.26F);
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
    sounds.emplace_back("ScoreTheme", ScoreTheme());
    return sounds;
}

} // namespace Art
