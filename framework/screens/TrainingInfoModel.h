#pragma once

#include "propagator/ModelBase.h"
#include "propagator/SharedValue.h"

#include <string>

namespace ZUB
{

class ITrainingInfoModel
{
public:
    virtual ~ITrainingInfoModel() = default;
    virtual const std::string& GetSelectedTrainingItemInstanceId() const = 0;
    virtual void SetSelectedTrainingItemInstanceId(std::string itemInstanceId) = 0;
};

class IObservableTrainingInfoModel
{
public:
    virtual ~IObservableTrainingInfoModel() = default;
    virtual const SharedValue<std::string>& SelectedTrainingItemInstanceId() const = 0;
};

// The training that the training screens show.
class TrainingInfoModel final : public Propagator::ModelBase,
                                public ITrainingInfoModel,
                                public IObservableTrainingInfoModel
{
public:
    using ModelBase::ModelBase;

    const std::string& GetSelectedTrainingItemInstanceId() const override { return _itemInstanceId.Get(); }
    void SetSelectedTrainingItemInstanceId(std::string itemInstanceId) override
    {
        _itemInstanceId.Set(std::move(itemInstanceId));
    }

    const SharedValue<std::string>& SelectedTrainingItemInstanceId() const override { return _itemInstanceId.Value(); }

private:
    Field<std::string> _itemInstanceId{*this};
};

} // namespace ZUB
