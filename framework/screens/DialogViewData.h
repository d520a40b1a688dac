#pragma once

#include <string>

namespace ZUB
{

// What a dialog shows. The node that shows the dialog registers it in its local scope.
struct DialogViewData
{
    std::string id; // the key of the dialog's texts and buttons; an empty id shows nothing
    bool allowCancel = false;
    std::string name; // replaces {name} in the dialog's texts
};

} // namespace ZUB
