#include "views/widgets/UrlLinkTextHandler.h"

#include "platform/text/Text.h"
#include "platform/window/WebAddress.h"

namespace ZUB
{

void UrlLinkTextHandler::OnPointerClick(const Platform::PointerEvent& event)
{
    const auto* text = Object().Find<Platform::Text>();
    if (const auto link = text ? text->LinkAt(event.position) : std::nullopt)
        Platform::OpenWebAddress(*link);
}

} // namespace ZUB
