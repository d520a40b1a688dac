#include "views/binding/Bind.h"

#include "platform/localization/LocalizedString.h"
#include "platform/localization/LocalizedText.h"
#include "platform/text/Text.h"
#include "views/binding/DataSource.h"

namespace ZUB
{
namespace
{

// Looks up a variable group in the nearest DataSource when the text is first written, because templates may add the
// DataSource later.
class GroupVariable final : public Platform::IBindingVariable
{
public:
    GroupVariable(Platform::SceneObject& object, std::string_view key) : _object(object), _key(key) {}

    Platform::BindingValue GetSourceValue(const Platform::Placeholder* selector) override
    {
        if (Platform::SceneObject* object = _object.Get(); object && !_group)
            if (auto* source = object->FindAbove<DataSource>())
                source->TryGetValue(_key, _group);
        return _group ? _group->GetSourceValue(selector) : Platform::BindingValue();
    }

private:
    Platform::Ref<Platform::SceneObject> _object;
    std::string _key;
    std::shared_ptr<Platform::IBindingVariable> _group;
};

} // namespace

Platform::Text& BindText(Platform::Text& text, std::string path)
{
    text.SetRich(false);
    return Bind<&Platform::Text::SetText>(text, std::move(path));
}

Platform::Text& BindTexts(Platform::Text& text, std::initializer_list<std::string_view> groups)
{
    Platform::LocalizedText& localized = Platform::Localized(text);
    for (const std::string_view key : groups)
        localized.GetString()->SetVariable(std::string(key), std::make_shared<GroupVariable>(text.Object(), key));
    localized.Refresh();
    return text;
}

void BindActive(Platform::SceneObject& object, std::string path)
{
    Bind<bool>(*object.Parent(), std::move(path), Platform::Call<&Platform::SceneObject::SetActive>(object));
}

void BindInactive(Platform::SceneObject& object, std::string path)
{
    const Platform::Building building;
    auto& event = object.Parent()->Add<BindBoolEvent>();
    event.path = std::move(path);
    event.invertedDataEvent.Add(Platform::Call<&Platform::SceneObject::SetActive>(object));
}

} // namespace ZUB
