#pragma once

#include "framework/screens/TimeProvider.h"
#include "platform/ui/LayoutPass.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/AvatarRenderData.h"
#include "views/entities/MetagameBattler.h"
#include "views/framework/TestScreens.h"
#include "views/main/common/BattlerCamera.h"
#include "views/main/common/Currencies.h"
#include "views/main/common/NavigationBar.h"
#include "views/variables/VariableGroups.h"

namespace ZUB
{

struct NoPortraits final : IAssetLoaderCreator<AvatarRenderData>
{
    std::shared_ptr<Propagator::IValue<Asset>> LoadAsset(Propagator::NodeGroupComposer&, const AssetId&) override
    {
        return Propagator::ConstantValue::Create(Asset());
    }
    std::shared_ptr<Propagator::IValue<Platform::AssetLoadStatus>>
    GetLoadingStatus(Propagator::NodeGroupComposer&, const AssetId&) override
    {
        return Propagator::ConstantValue::Create(Platform::AssetLoadStatus::Failed);
    }
};

// For tests: a menu that shows one screen, without the widgets that the screen requests.
struct TestMenu : TestScreens
{
    TestMenu()
    {
        RegisterVariableGroups();
        parent.Add<Platform::Canvas>().SetFillsScreen(true);
    }

    void Present(const PresenterExtension& row)
    {
        Build([&](Propagator::NodeGroupComposer& composer) {
            scope = root->CreateChild("Views", [&](Platform::Scope&, Platform::ScopeBuilder& builder) {
                builder.RegisterInstance(std::ref(portraits)).As<IAssetLoaderCreator<AvatarRenderData>>();
                builder.RegisterInstance(std::ref(clock)).As<IObservableTimeProvider>();
                builder.RegisterInstance(WidgetChannel<MetagameBattlerInput>(composer));
                builder.RegisterInstance(WidgetChannel<BattlerCameraInput>(composer));
                builder.RegisterInstance(WidgetChannel<NavigationBarInput>(composer));
                builder.RegisterInstance(WidgetChannel<CurrenciesInput>(composer));
            });
            PresentScreens(composer, stack.ScreenStack(), {row}, scope, parent);
        });
    }
    // Call it before the models that the screen reads are destroyed.
    void End()
    {
        views.Dispose();
        pushed.clear();
        scope.reset();
        clock.Dispose();
    }

    NoPortraits portraits;
    TimeProvider clock{graph, PriorityBands::rootModels, frames};
    std::shared_ptr<Platform::Scope> scope;
    Platform::SceneObject& parent = scenes.Active().AddObject("Screens");
    Platform::DisposableHandle ticking = frames.On(Platform::FrameEvent::Update, [this] { clock.Tick(); });
    Platform::DisposableHandle layout = frames.On(Platform::FrameEvent::Layout, Platform::ArrangeLayouts);
};

} // namespace ZUB
