#include "player/settings/LocalizationConfig.h"

#include "framework/messaging/IMessageBusSubscriber.h"
#include "framework/messaging/SettingsMessages.h"

#include <algorithm>

namespace ZUB
{

LocalizationConfig::LocalizationConfig(
    Propagator::NodeGraph& nodeGraph, Propagator::PriorityInterval priorityInterval, IMessageBusSubscriber& bus,
    Platform::Localization& localization)
    : ModelBase(nodeGraph, priorityInterval), _localization(localization), _locales(*this, localization.Locales()),
      _currentLocale(*this, localization.Selected())
{
    DisposableObjects().Add(
        localization.SelectedChanged().Subscribe([this] { _currentLocale.Set(_localization.Selected()); }));
    DisposableObjects().Add(bus.Subscribe<PreviousLocaleMessage>([this](const auto&) { PreviousLocale(); }));
    DisposableObjects().Add(bus.Subscribe<NextLocaleMessage>([this](const auto&) { NextLocale(); }));
}

const std::shared_ptr<const Platform::Locale>& LocalizationConfig::GetCurrentLocale() const
{
    return _localization.Selected();
}

void LocalizationConfig::SetLocale(std::string_view localeCode)
{
    _localization.Select(_localization.Find(localeCode));
}

void LocalizationConfig::PreviousLocale()
{
    const auto& locales = *_localization.Locales();
    const auto current = std::find(locales.begin(), locales.end(), _localization.Selected());
    _localization.Select(current == locales.begin() ? locales.back() : *(current - 1));
}

void LocalizationConfig::NextLocale()
{
    const auto& locales = *_localization.Locales();
    const auto current = std::find(locales.begin(), locales.end(), _localization.Selected());
    _localization.Select(current + 1 == locales.end() ? locales.front() : *(current + 1));
}

} // namespace ZUB
