#include "platform/effects/ParticleRecipe.h"

#include "platform/base/JsonReader.h"
#include "platform/scene/Pose.h"

namespace Platform
{
namespace
{

constexpr Between k_seconds{0.0F, 60.0F};
constexpr Between k_shortest{0.01F, 60.0F};
constexpr Between k_count{0, 1000};

} // namespace

void Read(JsonReader& json, Range& range)
{
    if (json.IsNumber())
    {
        json.Value(range.least);
        range.most = range.least;
    }
    else
    {
        json.Tuple(range.least, range.most);
    }
    if (range.least > range.most)
        json.Fail("expected the smaller number first");
}

static void Read(JsonReader& json, ParticleRecipe::Burst& burst)
{
    json.Field("time", burst.time, k_seconds);
    json.Required("count", burst.count, k_count);
}

void Read(JsonReader& json, ParticleRecipe& recipe)
{
    json.Field("bursts", recipe.bursts);
    json.Field("rate", recipe.rate, Between{0.0F, 1000.0F});
    json.Field("duration", recipe.duration, k_shortest);
    json.Field("isLooping", recipe.isLooping);
    json.Field("most", recipe.most, k_count);

    json.Field("isFlat", recipe.isFlat);
    json.Field("radius", recipe.radius);
    json.Field("fillsBall", recipe.fillsBall);
    json.Field("cone", recipe.cone, Between{0.0F, 180.0F});

    json.Field("speed", recipe.speed);
    json.Field("acceleration", recipe.acceleration);
    json.Field("drag", recipe.drag, Between{0.0F, 100.0F});
    json.Field("followsEmitter", recipe.followsEmitter);

    json.Field("lifetime", recipe.lifetime);
    json.Field("size", recipe.size);
    json.Field("sizeOverLife", recipe.sizeOverLife);
    json.Field("angle", recipe.angle);
    json.Field("spin", recipe.spin);
    json.Field("color", recipe.color);
    json.Field("stretch", recipe.stretch, k_seconds);
    json.Field("picture", recipe.picture);
}

} // namespace Platform
