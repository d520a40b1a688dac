#pragma once

#include <vector>

namespace Platform
{

class CameraBrain;
class VirtualCamera;

// All active cameras and brains, in the order of activation.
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
