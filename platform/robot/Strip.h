#pragma once

#include "platform/pixels/Pixels.h"

#include <string>
#include <vector>

namespace Platform
{

struct StripOptions
{
    std::string file;
    int first = 0; // frame numbers, counted from the start
    int last = 1'000'000;
    int interval = 60;

    bool Wants(int frame) const { return !file.empty() && frame >= first && frame <= last && frame % interval == 0; }
};

// "FILE.png": one picture per second. "FILE.png,900-960": every frame from 900 to 960. Throws std::invalid_argument.
StripOptions ParseStrip(const std::string& text);

// A contact sheet: numbered thumbnails of a run's frames in a single picture.
class Strip
{
public:
    void Add(const Pixels& picture, int number);
    // The thumbnails, row by row, cropped to the size of the first one.
    Pixels Sheet() const;

private:
    std::vector<Pixels> _pictures;
};

} // namespace Platform
