#include "views/entities/ElementDataAssets.h"

#include "platform/base/JsonReader.h"

namespace ZUB
{
namespace
{

using Platform::Class;
using Platform::JsonReader;

constexpr Platform::Subtype<std::unique_ptr<ElementTemplate>> k_templates[] = {
    {"Figure", Class<FigureTemplate>()},
    {"Battler", Class<BattlerTemplate>()},
    {"ParticleSystem", Class<ParticleSystemTemplate>()},
    {"Trail", Class<TrailTemplate>()},
    {"Sound", Class<SoundTemplate>()},
    {"Impulse", Class<ImpulseTemplate>()},
    {"VirtualCamera", Class<VirtualCameraTemplate>()},
    {"Weapon", Class<WeaponTemplate>()},
};

template <typename T>
std::shared_ptr<const ElementTemplate> ReadTemplate(JsonReader& json)
{
    auto elementTemplate = std::make_shared<T>();
    json.Field("template", *elementTemplate);
    return elementTemplate;
}

} // namespace

void PreloadTemplates::Add(const EntityViewElementDataAssetBase& elementData)
{
    auto elementTemplate = elementData.GetPreloadTemplate();
    if (elementTemplate && _ids.insert(elementData.Id()).second)
        _new.push_back(std::move(elementTemplate));
}

EntityViewElementBase* EntityViewElementDataAssetBase::CreateInstance(const InstanceId<std::string>& instanceId) const
{
    return &Instantiate(*_template, instanceId.id);
}

void EntityViewElementDataAsset::Read(JsonReader& json, const ContentLinks&)
{
    std::unique_ptr<ElementTemplate> elementTemplate;
    json.Required("template", elementTemplate, k_templates);
    if (!elementTemplate)
        json.Fail("expected a template");
    _template = std::move(elementTemplate);
}

void BattlerViewDataAsset::Read(JsonReader& json, const ContentLinks&)
{
    _template = ReadTemplate<BattlerTemplate>(json);
}

BattlerEntityViewElement* BattlerViewDataAsset::CreateTypedInstance(const InstanceId<std::string>& instanceId) const
{
    return static_cast<BattlerEntityViewElement*>(CreateInstance(instanceId));
}

void VirtualCameraEntityViewElementDataAsset::Read(JsonReader& json, const ContentLinks&)
{
    _template = ReadTemplate<VirtualCameraTemplate>(json);
}

void WeaponEntityViewElementDataAsset::Read(JsonReader& json, const ContentLinks&)
{
    _template = ReadTemplate<WeaponTemplate>(json);
}

BattlerViewData::BattlerViewData(
    std::string id, std::shared_ptr<const Platform::FigureModel> model,
    std::vector<std::pair<BattlerElementTransform, Platform::Pose>> taggedTransforms)
    : _id(std::move(id)), _taggedTransforms(std::move(taggedTransforms))
{
    _template.model = std::move(model);
}

EntityViewElementBase* BattlerViewData::CreateInstance(const InstanceId<std::string>& instanceId) const
{
    return CreateTypedInstance(instanceId);
}

BattlerEntityViewElement* BattlerViewData::CreateTypedInstance(const InstanceId<std::string>& instanceId) const
{
    auto& battler = static_cast<BattlerEntityViewElement&>(Instantiate(_template, instanceId.id));
    battler.CreateTaggedTransforms(_taggedTransforms);
    return &battler;
}

} // namespace ZUB
