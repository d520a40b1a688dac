#pragma once

#include "fighters/Body.h"

namespace Art
{

// Clothes of fighters and avatars, fitted to any build. Colours are numbers from Sculptor::Paint.

inline const std::initializer_list<Joint> k_upperBody{Joint::Hips,    Joint::Spine,      Joint::Chest,
                                                      Joint::Neck,    Joint::Head,       Joint::LeftShoulder,
                                                      Joint::LeftArm, Joint::LeftForearm};
inline const std::initializer_list<Joint> k_lowerBody{Joint::Hips, Joint::LeftThigh, Joint::LeftShin};

Solid BareTop(const Sculptor& body); // trunk and arms
Solid Trousers(const Sculptor& body, float knee, float hem);
// Clothes over the trunk and the arms. `sleeve` is the share of the forearm that they cover.
Solid Tunic(const Sculptor& body, float thickness, float sleeve);
void AddLooseTrousers(Sculptor& body, std::uint8_t color, float knee, float hem, float end, bool isTorn = false);
void DrawCreases(Sculptor& body, const Solid& cloth);
void AddSash(Sculptor& body, std::uint8_t color, float height, float thickness);
void AddKnot(Sculptor& body, std::uint8_t color);

// The openings for the neck and the arms.
Solid TankTopOpenings(const Sculptor& body);
// A top on two straps, without sleeves.
void AddTankTop(Sculptor& body, std::uint8_t color);
void AddShorts(Sculptor& body, std::uint8_t color);
// Wraps from the middle of the thighs to the ankles.
void AddLegWraps(Sculptor& body, std::uint8_t color);
// Skirts down to the knees, in front of each leg and behind it.
void AddSkirts(Sculptor& body, std::uint8_t color);
// A coat with long sleeves, a stiff collar, and pointed tails.
void AddTailcoat(Sculptor& body, std::uint8_t color);
// The shafts that turn shoes into boots.
void AddBootlegs(Sculptor& body, std::uint8_t color);

} // namespace Art
