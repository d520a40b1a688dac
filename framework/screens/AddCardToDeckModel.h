#pragma once

#include "propagator/ModelBase.h"
#include "propagator/SharedValue.h"

#include <optional>
#include <string>

namespace ZUB
{

class IAddCardToDeckModel
{
public:
    virtual ~IAddCardToDeckModel() = default;
    virtual std::optional<std::string> GetCardItemIdToAdd() const = 0;
    virtual void SetCardItemIdToAdd(std::optional<std::string> itemId) = 0;
};

class IObservableAddCardToDeckModel
{
public:
    virtual ~IObservableAddCardToDeckModel() = default;
    virtual const SharedValue<std::optional<std::string>>& CardItemIdToAdd() const = 0;
};

// The card for which the player chooses a place in the deck.
class AddCardToDeckModel final : public Propagator::ModelBase,
                                 public IAddCardToDeckModel,
                                 public IObservableAddCardToDeckModel
{
public:
    using ModelBase::ModelBase;

    std::optional<std::string> GetCardItemIdToAdd() const override { return _cardItemIdToAdd.Get(); }
    void SetCardItemIdToAdd(std::optional<std::string> itemId) override { _cardItemIdToAdd.Set(std::move(itemId)); }

    const SharedValue<std::optional<std::string>>& CardItemIdToAdd() const override { return _cardItemIdToAdd.Value(); }

private:
    Field<std::optional<std::string>> _cardItemIdToAdd{*this};
};

} // namespace ZUB
