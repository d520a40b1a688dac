#pragma once

namespace ZUB
{

// The avatar service's categories of pieces and colours.
enum class AssetType
{
    None,
    SkinColor,
    BeardStyle,
    EyeColor,
    EyeShape,
    EyebrowStyle,
    FaceMask,
    FaceShape,
    Glasses,
    HairStyle,
    Facewear,
    Headwear,
    LipShape,
    NoseShape,
    Outfit,
    Shirt,
    HairColor,
    EyebrowColor,
    BeardColor,
    Bottom,
    Top,
    Footwear,
    AvatarTemplate,
    BodyShape,
    Costume,
};

} // namespace ZUB
