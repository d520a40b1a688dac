#pragma once

#include "tools/bench/Sandbox.h"

namespace Bench
{

// A player with 500 kinds of cards, who can pay for every upgrade, on the device with the id "device". The database
// lies in memory, because the disk is measured by itself.
class RichPlayer
{
public:
    RichPlayer();

    const std::string& DatabasePath() const { return _path; }

private:
    const Sandbox _sandbox;
    const std::string _path = _sandbox.path + "/players.db";
};

// Prints what each change adds on a disk.
void MeasureSync();

} // namespace Bench
