#include "battle/content/ContentGraph.h"

#include "battle/content/ContentLinks.h"
#include "platform/base/Text.h"
#include "simulation/ExactFloatingPoint.h"

#include <algorithm>

namespace ZUB
{

using Platform::Format;
using Platform::JsonReader;

void FailContentType(std::string_view id, std::string_view expected)
{
    throw std::runtime_error(Format("Type mismatch. Asset with GUID {0} is not of type {1}", id, expected));
}

void ContentLinks::operator()(JsonReader& json, std::string& id) const
{
    json.Value(id);
    if (!_graph.Has(id))
        json.Fail(Format("nothing is called \"{0}\"", id));
}

const ContentData& ContentLinks::Find(JsonReader& json) const
{
    std::string id;
    (*this)(json, id);
    return _graph.Get(id);
}

void ContentLinks::FailType(const JsonReader& json, const ContentData& named, const std::string& expected)
{
    json.Fail(Format("{0} is of class {1}, not {2}", named.Id(), Platform::TypeNameOf(named), expected));
}

ContentGraph::ContentGraph(const Platform::AssetFolder& folder, std::span<const ContentClass> classes)
    : _folder(folder), _classes(classes)
{}

bool ContentGraph::Has(const std::string& id) const { return _folder.Find(id) != nullptr; }

const ContentData& ContentGraph::Get(const std::string& id)
{
    if (const auto known = _records.find(id); known != _records.end())
        return *known->second;
    const auto* path = _folder.Find(id);
    if (!path)
        throw std::runtime_error(Format("Nothing is called \"{0}\" in {1}", id, _folder.Path()));

    const ExactFloatingPoint exact;
    // The record is registered before its fields are read, because references may be circular.
    const auto readRecord = [&](JsonReader& json, const ContentData*& record) {
        const ContentClass* contentClass = nullptr;
        json.Required("class", contentClass, [this](JsonReader& field, const ContentClass*& target) {
            std::string name;
            field.Value(name);
            const auto found = std::ranges::find(_classes, name, &ContentClass::name);
            if (found == _classes.end())
                field.Fail(Format("there is no class \"{0}\"", name));
            target = &*found;
        });
        auto& made = _records[id] = contentClass->make();
        made->SetId(id);
        record = made.get();
        const ContentLinks links(*this);
        links(json, *made);
    };
    return *Platform::ReadJsonFile<const ContentData*>(*path, readRecord);
}

} // namespace ZUB
