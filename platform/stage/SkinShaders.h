#pragma once

#include <string_view>

// The shaders of SkinPainter. CpuSkinning has already computed all positions.
namespace Platform::Detail
{

inline constexpr std::string_view k_even = R"(#version 330 core
layout(location = 0) in vec3 place;
layout(location = 4) in vec4 inTone;
uniform mat4 toScreen;
flat out vec4 tone;

void main()
{
    tone = inTone;
    gl_Position = toScreen * vec4(place, 1);
}
)";
inline constexpr std::string_view k_evenColor = R"(#version 330 core
flat in vec4 tone;
out vec4 result;
void main() { result = tone; }
)";

inline constexpr std::string_view k_edge = R"(#version 330 core
layout(location = 0) in vec3 place;
layout(location = 1) in float towardsLight;
layout(location = 2) in vec4 inLight;
layout(location = 3) in vec4 inShade;
uniform mat4 toScreen;
out float turned;
flat out vec4 light;
flat out vec4 shade;

void main()
{
    turned = towardsLight;
    light = inLight;
    shade = inShade;
    gl_Position = toScreen * vec4(place, 1);
}
)";
inline constexpr std::string_view k_edgeColor = R"(#version 330 core
in float turned; // 1: faces the light; -1: faces away
flat in vec4 light;
flat in vec4 shade;
uniform float edge;
out vec4 result;

void main()
{
    result = mix(shade, light, clamp((turned - edge) / max(fwidth(turned), 1e-5) + 0.5, 0.0, 1.0)); // anti-aliased
}
)";

inline constexpr std::string_view k_ink = R"(#version 330 core
layout(location = 0) in vec3 place;
uniform mat4 toScreen;

void main() { gl_Position = toScreen * vec4(place, 1); }
)";

// The aura: like the outline, but several times as thick, and behind the whole figure, so that only the rim is visible.
// On the screen, the outline is offset from the skin by its own width; the aura is that offset, scaled up. It slopes
// away from the skin, so that where two parts overlap, the one with the nearer skin is in front.
inline constexpr std::string_view k_auraPlace = R"(#version 330 core
layout(location = 0) in vec3 line;
layout(location = 1) in vec3 place;
uniform mat4 toScreen;
uniform vec3 eye;
uniform float width; // in outline widths
out float outside;

void main()
{
    outside = line == place ? 0.0 : 1.0;
    vec4 drawn = toScreen * vec4(line, 1);
    vec4 skin = toScreen * vec4(place + normalize(place - eye) * (0.4 + 0.02 * outside), 1);
    vec2 way = drawn.xy / drawn.w - skin.xy / skin.w;
    gl_Position = vec4(skin.xy + way * width * skin.w, skin.zw);
}
)";
// A bright inner edge keeps the aura visible against a background of the same colour.
inline constexpr std::string_view k_auraColor = R"(#version 330 core
in float outside;
uniform vec4 color;
out vec4 result;

void main()
{
    vec4 edge = vec4(1, 0.97, 0.9, 1) * color.a;
    result = mix(edge, color, clamp((outside - 0.5) / max(fwidth(outside), 1e-5) + 0.5, 0.0, 1.0));
}
)";

// Projects the mesh onto the floor, and lifts it a little to avoid z-fighting.
inline constexpr std::string_view k_shadow = R"(#version 330 core
layout(location = 0) in vec3 place;
uniform mat4 toScreen;
uniform vec3 towardsLight;
uniform vec3 eye;

void main()
{
    vec3 fallen = place - towardsLight * (max(place.y, 0.0) / max(towardsLight.y, 0.1));
    gl_Position = toScreen * vec4(mix(vec3(fallen.x, 0, fallen.z), eye, 0.001), 1);
}
)";
inline constexpr std::string_view k_plainColor = R"(#version 330 core
uniform vec4 color;
out vec4 result;
void main() { result = color; }
)";

} // namespace Platform::Detail
