#pragma once

#include "framework/screens/AvatarProperties.h"
#include "propagator/ModelBase.h"
#include "propagator/SharedValue.h"

namespace ZUB
{

class IReadyPlayerMeAvatarCreatorModel
{
public:
    virtual ~IReadyPlayerMeAvatarCreatorModel() = default;
    virtual const ZUB::AvatarProperties& GetAvatarProperties() const = 0;
    virtual void SetAvatarProperties(ZUB::AvatarProperties avatarProperties) = 0;
    virtual void SetSelectedCategory(AssetType category) = 0;
    virtual bool GetIsOptionsExpanded() const = 0;
    virtual void SetIsOptionsExpanded(bool isExpanded) = 0;
    virtual void SetIsChanging(bool isChanging) = 0;
};

class IObservableReadyPlayerMeAvatarCreatorModel
{
public:
    virtual ~IObservableReadyPlayerMeAvatarCreatorModel() = default;
    virtual const SharedValue<ZUB::AvatarProperties>& AvatarProperties() const = 0;
    virtual const SharedValue<AssetType>& SelectedCategory() const = 0;
    virtual const SharedValue<bool>& IsOptionsExpanded() const = 0;
    // True while the avatar service applies a change. Further changes are ignored until then.
    virtual const SharedValue<bool>& IsChanging() const = 0;
};

// The avatar editor's state: the avatar with all changes so far, and what is selected on the screen.
class ReadyPlayerMeAvatarCreatorModel final : public Propagator::ModelBase,
                                              public IReadyPlayerMeAvatarCreatorModel,
                                              public IObservableReadyPlayerMeAvatarCreatorModel
{
public:
    using ModelBase::ModelBase;

    const ZUB::AvatarProperties& GetAvatarProperties() const override { return _avatarProperties.Get(); }
    void SetAvatarProperties(ZUB::AvatarProperties avatarProperties) override
    {
        _avatarProperties.Set(std::move(avatarProperties));
    }
    void SetSelectedCategory(AssetType category) override { _selectedCategory.Set(category); }
    bool GetIsOptionsExpanded() const override { return _isOptionsExpanded.Get(); }
    void SetIsOptionsExpanded(bool isExpanded) override { _isOptionsExpanded.Set(isExpanded); }
    void SetIsChanging(bool isChanging) override { _isChanging.Set(isChanging); }

    const SharedValue<ZUB::AvatarProperties>& AvatarProperties() const override { return _avatarProperties.Value(); }
    const SharedValue<AssetType>& SelectedCategory() const override { return _selectedCategory.Value(); }
    const SharedValue<bool>& IsOptionsExpanded() const override { return _isOptionsExpanded.Value(); }
    const SharedValue<bool>& IsChanging() const override { return _isChanging.Value(); }

private:
    Field<ZUB::AvatarProperties> _avatarProperties{*this};
    Field<AssetType> _selectedCategory{*this, AssetType::Outfit};
    Field<bool> _isOptionsExpanded{*this};
    Field<bool> _isChanging{*this};
};

} // namespace ZUB
