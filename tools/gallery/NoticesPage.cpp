#include "platform/frame/FrameLoop.h"
#include "platform/localization/LocalizedText.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Template.h"
#include "platform/text/Text.h"
#include "tools/gallery/Pages.h"
#include "views/common/Beads.h"
#include "views/common/FloatingMessage.h"
#include "views/common/InternetConnectionWarning.h"
#include "views/widgets/Style.h"

namespace Gallery
{

using namespace Platform;
using namespace ZUB;

void BuildNotices(SceneObject& page)
{
    const Ref warning = Instantiate(k_internetConnectionWarning, page);
    warning->SetState(InternetConnectionWarningPresenter::State::Slow);
    Localized(*warning->Object().FindBelow<Text>()).SetReference("Core", "Weak connection");
    AddBeads(page, Top(60).Down(200));
    const Ref toast = Instantiate(k_floatingMessage, page);
    AddButton(page, Bottom(Space::touch).Inset(230, 0).Up(140), Look::primary, "Say something", [toast] {
        toast->Show(
            "No ad to watch right now. Try again later.", static_cast<float>(Scenes::Current().Frames().GameTime()));
    });
}

} // namespace Gallery
