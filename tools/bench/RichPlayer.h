#pragma once

#include "tools/bench/Sandbox.h"

namespace Bench
{

// A player with 500 kinds of cards, who can pay for every upgrade, on the device with the id "device". The database is
// in memory, because the disk is measured separately.
class RichPlayer
{
public:
    RichPlayer();

    const std::string& DatabasePath() const { return _path; }

private:
    const Sandbox _sandbox;
    const std::string _path = _sandbox.path + "/players.db";
};

// Prints what each commit costs on a real disk.
void MeasureSync();

} // namespace Bench
