#pragma once

#include "platform/scene/Template.h"
#include "views/binding/BindEvent.h"

#include <functional>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

namespace Platform
{
class Text;
} // namespace Platform

// Functions that bind UI elements to variables, with one line in the template for each binding. Paths are resolved by
// the nearest DataSource above the element.
//
//     BindText(AddText(panel, Top(60), Type::strong), "player.name");
//     BindTexts(AddText(panel, Top(60), Type::small, "training.ads-left"), {"player"}); // "{player.remainingAds} left"
//     Bind<&UIFilledBar::SetNormalizedValue>(AddBar(panel, Top(24), Palette::mint), "player.xpFactor");
//     BindActive(AddPicture(panel, Centre(60, 60), "Duel"), "friends.hasChallenge");
namespace ZUB
{

namespace Detail
{

template <typename Method>
struct SetterOf;
template <typename Owner, typename Result, typename T>
struct SetterOf<Result (Owner::*)(T)>
{
    using Value = std::decay_t<T>;
};

template <typename T>
using BindEventFor = std::conditional_t<std::same_as<T, bool>, BindBoolEvent, BindEventOf<T>>;

} // namespace Detail

// Calls listener(const T&) with the variable's value, initially and after each change, while the element is active.
template <typename T, typename Listener>
Detail::BindEventFor<T>& Bind(Platform::SceneObject& element, std::string path, Listener listener)
{
    const Platform::Building building; // delays the binding until the path is set
    auto& event = element.Add<Detail::BindEventFor<T>>();
    event.path = std::move(path);
    event.dataEvent.Add(std::move(listener));
    return event;
}

// Calls the component's setter with the variable's value, initially and after each change. Returns the component.
template <auto Setter, typename TComponent>
TComponent& Bind(TComponent& component, std::string path)
{
    using T = typename Detail::SetterOf<decltype(Setter)>::Value;
    Bind<T>(component.Object(), std::move(path), Platform::Call<Setter>(component));
    return component;
}

// Shows the text verbatim, because players' names may contain markup tags.
Platform::Text& BindText(Platform::Text& text, std::string path);

// Lets a localised text contain variables of these groups: "{player.name}", "{store.timeLeft:hh\:mm}".
Platform::Text& BindTexts(Platform::Text& text, std::initializer_list<std::string_view> groups);

// BindActive activates an object while the value is true, BindInactive while it is false. The binding is in the
// object's parent, because an inactive object wouldn't be updated.
void BindActive(Platform::SceneObject& object, std::string path);
void BindInactive(Platform::SceneObject& object, std::string path);

} // namespace ZUB
