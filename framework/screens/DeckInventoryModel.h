#pragma once

#include "propagator/ModelBase.h"
#include "propagator/SharedValue.h"

#include <optional>
#include <string>

namespace ZUB
{

class IDeckInventoryModel
{
public:
    virtual ~IDeckInventoryModel() = default;
    virtual std::optional<std::string> GetSelectedCardItemId() const = 0;
    virtual void SetSelectedCardItemId(std::optional<std::string> itemId) = 0;
};

class IObservableDeckInventoryModel
{
public:
    virtual ~IObservableDeckInventoryModel() = default;
    virtual const SharedValue<std::optional<std::string>>& SelectedCardItemId() const = 0;

    // The scroll position to restore when the screen reopens. 1 is the top.
    float scrollPosition = 1;
};

class DeckInventoryModel final : public Propagator::ModelBase,
                                 public IDeckInventoryModel,
                                 public IObservableDeckInventoryModel
{
public:
    using ModelBase::ModelBase;

    std::optional<std::string> GetSelectedCardItemId() const override { return _selectedCardItemId.Get(); }
    void SetSelectedCardItemId(std::optional<std::string> itemId) override
    {
        _selectedCardItemId.Set(std::move(itemId));
    }

    const SharedValue<std::optional<std::string>>& SelectedCardItemId() const override
    {
        return _selectedCardItemId.Value();
    }

private:
    Field<std::optional<std::string>> _selectedCardItemId{*this};
};

} // namespace ZUB
