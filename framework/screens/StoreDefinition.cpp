#include "framework/screens/StoreDefinition.h"

namespace ZUB
{

const std::shared_ptr<const IStoreDefinition>& IStoreDefinition::Empty()
{
    static const std::shared_ptr<const IStoreDefinition> empty = std::make_shared<StoreDefinition>(StoreSections());
    return empty;
}

} // namespace ZUB
