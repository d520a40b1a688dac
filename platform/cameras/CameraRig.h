#pragma once

#include <vector>

namespace Platform
{

class CameraBrain;
class VirtualCamera;

// All that is active, in the order of becoming so.
struct CameraRig
{
    std::vector<VirtualCamera*> cameras;
    std::vector<CameraBrain*> brains;

    static CameraRig& Current()
    {
        static CameraRig s_rig;
        return s_rig;
    }
};

} // namespace Platform
