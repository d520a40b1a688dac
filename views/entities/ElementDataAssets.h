#pragma once

#include "battle/content/ContentData.h"
#include "views/entities/BattlerEntityViewElement.h"
#include "views/entities/ElementTemplates.h"
#include "views/entities/IElementData.h"

#include <memory>
#include <set>
#include <utility>

namespace ZUB
{

class EntityViewElementDataAssetBase;

// Collects the elements that a battle can show, each once, so that they can be preloaded.
class PreloadTemplates
{
public:
    void Add(const EntityViewElementDataAssetBase& elementData);
    // Returns the elements that were added since the last call.
    std::vector<std::shared_ptr<const ElementTemplate>> TakeNew() { return std::exchange(_new, {}); }

private:
    std::set<std::string> _ids;
    std::vector<std::shared_ptr<const ElementTemplate>> _new;
};

// The content data of an element. Recipes (PoseBuilderData.h) refer to it by its id.
class EntityViewElementDataAssetBase : public ContentData, public virtual IEntityViewElementData
{
public:
    const std::string& Id() const override { return ContentData::Id(); }

    EntityViewElementBase* CreateInstance(const InstanceId<std::string>& instanceId) const override;
    std::span<const std::string> GetTransformTags() const { return _template->TransformTags(); }
    // The template to preload before a battle; null if that isn't necessary.
    virtual std::shared_ptr<const ElementTemplate> GetPreloadTemplate() const { return _template; }

protected:
    std::shared_ptr<const ElementTemplate> _template;
};

// An element whose kind is given by the field "template" of its record.
class EntityViewElementDataAsset final : public EntityViewElementDataAssetBase
{
public:
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

// A body. "Battler0" and "Battler1" are placeholders for the avatars of the entity's battler and of its target, and are
// shown until the avatars are loaded.
class BattlerViewDataAsset final : public EntityViewElementDataAssetBase, public IBattlerViewData
{
public:
    BattlerEntityViewElement* CreateTypedInstance(const InstanceId<std::string>& instanceId) const override;
    std::shared_ptr<const ElementTemplate> GetPreloadTemplate() const override { return nullptr; }
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

class VirtualCameraEntityViewElementDataAsset final : public EntityViewElementDataAssetBase
{
public:
    std::shared_ptr<const ElementTemplate> GetPreloadTemplate() const override { return nullptr; }
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

class WeaponEntityViewElementDataAsset final : public EntityViewElementDataAssetBase
{
public:
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

// The body of a player's avatar.
class BattlerViewData final : public IBattlerViewData
{
public:
    BattlerViewData(
        std::string id, std::shared_ptr<const Platform::FigureModel> model,
        std::vector<std::pair<BattlerElementTransform, Platform::Pose>> taggedTransforms = {});

    const std::string& Id() const override { return _id; }
    EntityViewElementBase* CreateInstance(const InstanceId<std::string>& instanceId) const override;
    BattlerEntityViewElement* CreateTypedInstance(const InstanceId<std::string>& instanceId) const override;

private:
    std::string _id;
    BattlerTemplate _template;
    std::vector<std::pair<BattlerElementTransform, Platform::Pose>> _taggedTransforms;
};

} // namespace ZUB
