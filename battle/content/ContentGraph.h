#pragma once

#include "battle/content/ContentData.h"
#include "platform/assets/AssetFolder.h"
#include "platform/base/TypeName.h"

#include <map>
#include <memory>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>

namespace ZUB
{

// A class of content that a record's field "class" can name.
struct ContentClass
{
    std::string_view name;
    std::unique_ptr<ContentData> (*make)();
};

template <typename T>
std::unique_ptr<ContentData> MakeContent()
{
    return std::make_unique<T>();
}

// Loads records of one folder, together with everything that they reference. References may be circular.
class ContentGraph
{
public:
    ContentGraph(const Platform::AssetFolder& folder, std::span<const ContentClass> classes);

    bool Has(const std::string& id) const;
    // Throws if the record is missing or faulty. The message is one line, with the file and, if it is known, the field.
    const ContentData& Get(const std::string& id);

private:
    const Platform::AssetFolder& _folder;
    std::span<const ContentClass> _classes;
    std::map<std::string, std::unique_ptr<ContentData>> _records;
};

[[noreturn]] void FailContentType(std::string_view id, std::string_view expected);

// The record with this id. The pointer also keeps alive everything that the record references.
template <typename T>
std::shared_ptr<const T>
LoadContent(const Platform::AssetFolder& folder, std::span<const ContentClass> classes, const std::string& id)
{
    const auto graph = std::make_shared<ContentGraph>(folder, classes);
    const auto* record = dynamic_cast<const T*>(&graph->Get(id));
    if (!record)
        FailContentType(id, Platform::TypeName<T>());
    return {graph, record};
}

} // namespace ZUB
