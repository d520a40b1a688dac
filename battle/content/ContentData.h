#pragma once

#include <string>

namespace Platform
{
class JsonReader;
}

namespace ZUB
{

class ContentLinks;
class HitReactionSet;
class ProjectileState;
class State;
struct HitSimulationData;
struct StanceSimulationData;

// A visitor of the content that a record references, in a fixed order. An empty field is passed as null.
class IContentReferenceProcessor
{
public:
    virtual ~IContentReferenceProcessor() = default;

    virtual void Process(const State* state) = 0;
    virtual void Process(const ProjectileState* projectileState) = 0;
    virtual void Process(const HitReactionSet* hitReactionSet) = 0;
    virtual void Process(const HitSimulationData* hit) = 0;
    virtual void Process(const StanceSimulationData* stance) = 0;
};

// The base of all content records. Each record has a file of its own, and is known by its content id.
class ContentData
{
public:
    virtual ~ContentData() = default;

    const std::string& Id() const { return _id; }
    void SetId(std::string id) { _id = std::move(id); }

    // Overrides have to call their base class's Read first.
    virtual void Read(Platform::JsonReader& /*json*/, const ContentLinks& /*content*/) {}

    // Visits the references that need a simulation id.
    virtual void ProcessContentReferences(IContentReferenceProcessor& /*processor*/) const {}

private:
    std::string _id;
};

} // namespace ZUB
