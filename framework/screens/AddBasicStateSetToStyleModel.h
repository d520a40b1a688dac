#pragma once

#include "propagator/ModelBase.h"
#include "propagator/SharedValue.h"

#include <optional>
#include <string>

namespace ZUB
{

class IAddBasicStateSetToStyleModel
{
public:
    virtual ~IAddBasicStateSetToStyleModel() = default;
    virtual std::optional<std::string> GetBasicStateSetItemIdToAdd() const = 0;
    virtual void SetBasicStateSetItemIdToAdd(std::optional<std::string> itemId) = 0;
};

class IObservableAddBasicStateSetToStyleModel
{
public:
    virtual ~IObservableAddBasicStateSetToStyleModel() = default;
    virtual const SharedValue<std::optional<std::string>>& BasicStateSetItemIdToAdd() const = 0;
};

// The move set that the player is about to add to the style.
class AddBasicStateSetToStyleModel final : public Propagator::ModelBase,
                                           public IAddBasicStateSetToStyleModel,
                                           public IObservableAddBasicStateSetToStyleModel
{
public:
    using ModelBase::ModelBase;

    std::optional<std::string> GetBasicStateSetItemIdToAdd() const override { return _basicStateSetItemIdToAdd.Get(); }
    void SetBasicStateSetItemIdToAdd(std::optional<std::string> itemId) override
    {
        _basicStateSetItemIdToAdd.Set(std::move(itemId));
    }

    const SharedValue<std::optional<std::string>>& BasicStateSetItemIdToAdd() const override
    {
        return _basicStateSetItemIdToAdd.Value();
    }

private:
    Field<std::optional<std::string>> _basicStateSetItemIdToAdd{*this};
};

} // namespace ZUB
