#include "views/binding/PresentData.h"

#include "platform/container/ScopeBuilder.h"
#include "views/binding/DataSource.h"

namespace ZUB
{

void PresentData(
    Propagator::NodeGroupComposer& composer, Platform::Ref<DataSource> dataSource, Platform::Scope& resolver,
    std::shared_ptr<ScreenInstanceValue> screen, const std::function<void(Platform::ScopeBuilder&)>& configure)
{
    DataScope data = resolver.CreateChild("Data", [&](Platform::Scope&, Platform::ScopeBuilder& builder) {
        builder.RegisterInstance(std::move(screen));
        if (configure)
            configure(builder);
    });
    composer.DynamicNode(std::move(data), std::vector{dataSource});
}

} // namespace ZUB
