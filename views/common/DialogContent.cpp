#include "views/common/DialogContent.h"

#include "platform/assets/AssetFolder.h"
#include "platform/base/JsonReader.h"
#include "platform/container/ScopeBuilder.h"

namespace ZUB
{

using namespace Platform;

namespace
{

constexpr EnumName<DialogContent::Kind> k_kinds[] = {
    {"Busy", DialogContent::Kind::Busy},
    {"Info", DialogContent::Kind::Info},
    {"Simple", DialogContent::Kind::Simple},
    {"Purchase", DialogContent::Kind::Purchase},
};

} // namespace

static void Read(JsonReader& json, DialogContent& content)
{
    using Kind = DialogContent::Kind;
    json.Required("kind", content.kind, k_kinds);
    json.Required("title", content.title);
    json.Required("message", content.message);
    if (content.kind == Kind::Info || content.kind == Kind::Simple)
        json.Required("acceptText", content.acceptText);
    if (content.kind == Kind::Simple || content.kind == Kind::Purchase)
        json.Required("rejectText", content.rejectText);
}

void RegisterDialogContent(Assets& assets, const std::string& folder)
{
    assets.Register<DialogContent>(
        std::make_shared<const AssetFolder>(folder, std::initializer_list<std::string_view>{".json"}),
        [](const std::string& path) { return std::make_shared<DialogContent>(ReadJsonFile<DialogContent>(path)); });
}

void RegisterDialogLoader(ScopeBuilder& builder)
{
    builder.Register<AssetLoaderDatabase<DialogContent>>().As<IAssetLoaderCreator<DialogContent>>();
}

} // namespace ZUB
