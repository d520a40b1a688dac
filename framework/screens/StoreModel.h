#pragma once

#include "framework/screens/NavigationParameters.h"
#include "propagator/ModelBase.h"
#include "propagator/SharedValue.h"

#include <memory>
#include <optional>
#include <string>

namespace ZUB
{

class IStoreModel
{
public:
    virtual ~IStoreModel() = default;
    // Asking for the same section again scrolls to it again.
    virtual void SetRequestedSection(std::string sectionId) = 0;
    virtual void SetCurrentSection(std::string sectionId) = 0;
};

class IObservableStoreModel
{
public:
    using Request = std::shared_ptr<const StoreSectionRequestData>;

    virtual ~IObservableStoreModel() = default;
    virtual const SharedValue<Request>& RequestedSection() const = 0; // null at first
    virtual const SharedValue<std::optional<std::string>>& CurrentSection() const = 0;

    // The scroll position, restored when the screen reopens, for example after a gift was claimed. nullopt at first.
    std::optional<float> scrolled;
};

class StoreModel final : public Propagator::ModelBase, public IStoreModel, public IObservableStoreModel
{
public:
    using ModelBase::ModelBase;

    void SetRequestedSection(std::string sectionId) override
    {
        _requestedSection.Set(std::make_shared<const StoreSectionRequestData>(std::move(sectionId)));
    }
    void SetCurrentSection(std::string sectionId) override { _currentSection.Set(std::move(sectionId)); }

    const SharedValue<Request>& RequestedSection() const override { return _requestedSection.Value(); }
    const SharedValue<std::optional<std::string>>& CurrentSection() const override { return _currentSection.Value(); }

private:
    Field<Request> _requestedSection{*this};
    Field<std::optional<std::string>> _currentSection{*this};
};

} // namespace ZUB
