#pragma once

#include "propagator/ModelBase.h"
#include "propagator/SharedValue.h"

#include <optional>
#include <string>

namespace ZUB
{

class ISelectTrainerModel
{
public:
    virtual ~ISelectTrainerModel() = default;
    virtual std::optional<std::string> GetSelectedTrainerItemId() const = 0;
    virtual int GetSelectedTrainerAmount() const = 0;
    // Keeps the selected amount, clamped to the range from 1 to availableTrainerAmount.
    virtual void SetSelectedTrainerItemId(std::optional<std::string> itemId, int availableTrainerAmount) = 0;
    // An amount of 0 deselects the trainer.
    virtual void SetSelectedTrainerAmount(int trainerAmount) = 0;
};

class IObservableSelectTrainerModel
{
public:
    virtual ~IObservableSelectTrainerModel() = default;
    virtual const SharedValue<std::optional<std::string>>& SelectedTrainerItemId() const = 0;
    virtual const SharedValue<int>& SelectedTrainerAmount() const = 0;
};

// The kind of trainer selected for the next training, and how many of them.
class SelectTrainerModel final : public Propagator::ModelBase,
                                 public ISelectTrainerModel,
                                 public IObservableSelectTrainerModel
{
public:
    using ModelBase::ModelBase;

    std::optional<std::string> GetSelectedTrainerItemId() const override { return _itemId.Get(); }
    int GetSelectedTrainerAmount() const override { return _amount.Get(); }
    void SetSelectedTrainerItemId(std::optional<std::string> itemId, int availableTrainerAmount) override;
    void SetSelectedTrainerAmount(int trainerAmount) override;

    const SharedValue<std::optional<std::string>>& SelectedTrainerItemId() const override { return _itemId.Value(); }
    const SharedValue<int>& SelectedTrainerAmount() const override { return _amount.Value(); }

private:
    Field<std::optional<std::string>> _itemId{*this};
    Field<int> _amount{*this};
};

} // namespace ZUB
