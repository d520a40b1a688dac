#pragma once

#include "views/content/AssetLoaderDatabase.h"

#include <string>

namespace Platform
{
class Assets;
class ScopeBuilder;
} // namespace Platform

namespace ZUB
{

// What a dialog says, by its id. The texts are entries of the table "Core".
struct DialogContent
{
    enum class Kind
    {
        Busy,    // the player waits
        Info,    // there is one answer
        Simple,  // there are two
        Purchase // the second is to pay
    };

    Kind kind = Kind::Info;
    std::string title;
    std::string message;
    std::string acceptText;
    std::string rejectText;
};

// Lets dialogs be loaded by their ids.
void RegisterDialogContent(Platform::Assets& assets, const std::string& folder = "content/views/dialogs");
// Registers the database that the dialog uses. For the scope of all views.
void RegisterDialogLoader(Platform::ScopeBuilder& builder);

} // namespace ZUB
