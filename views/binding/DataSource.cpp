#include "views/binding/DataSource.h"

namespace ZUB
{

std::shared_ptr<Platform::IBindingVariable> RootPropagatorGroupSource::TryGetValueInternal(std::string_view key)
{
    for (const Entry& entry : s_groups)
        if (entry.key == key)
            return entry.make();
    return nullptr;
}

} // namespace ZUB
