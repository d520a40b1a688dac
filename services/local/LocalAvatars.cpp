#include "services/local/LocalAvatars.h"

#include "platform/base/Base64.h"
#include "platform/base/File.h"
#include "platform/base/JsonNesting.h"
#include "platform/base/Log.h"
#include "services/AvatarAddresses.h"
#include "services/local/AvatarCatalogue.h"
#include "services/local/AvatarFolder.h"
#include "services/local/AvatarRefusal.h"
#include "services/local/AvatarStudio.h"
#include "services/local/AvatarUsers.h"
#include "services/local/AvatarWorks.h"
#include "services/local/Texts.h"
#include "services/local/Worker.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <atomic>
#include <filesystem>

namespace ZUB
{
namespace
{

using Json = nlohmann::ordered_json;
using Avatar = AvatarFolder::Avatar;
using Query = IAvatarStudio::Query;

constexpr std::size_t k_longestBody = std::size_t{24} << 20; // bytes, enough for a photo
const std::string k_icons = std::string(k_avatarApiEndpoint) + "v1/icons/";

struct Address
{
    std::string endpoint; // with the trailing '/'
    std::vector<std::string> path;
    Query query;
};

Address Parse(const std::string& text)
{
    Address address;
    const std::size_t question = text.find('?');
    std::string_view path = std::string_view(text).substr(0, question);
    for (const std::string_view endpoint : {k_avatarApiEndpoint, k_avatarModelEndpoint})
    {
        if (path.starts_with(endpoint))
            address.endpoint = endpoint;
    }
    RefuseUnless(!address.endpoint.empty(), 404, "There is no such service");
    path.remove_prefix(address.endpoint.size());
    const auto split = [](std::string_view whole, char separator, const auto& take) {
        for (std::size_t end = 0; (end = whole.find(separator)) != std::string_view::npos; whole.remove_prefix(end + 1))
            take(whole.substr(0, end));
        take(whole);
    };
    split(path, '/', [&](std::string_view part) { address.path.emplace_back(part); });
    if (address.path.back().empty()) // a trailing slash, as in "avatars/"
        address.path.pop_back();
    if (question != std::string::npos)
        split(std::string_view(text).substr(question + 1), '&', [&](std::string_view pair) {
            if (const std::size_t equals = pair.find('='); equals != std::string_view::npos)
                address.query.emplace(pair.substr(0, equals), pair.substr(equals + 1));
        });
    return address;
}

std::string TextOf(const Json& json, const char* name)
{
    const auto found = json.find(name);
    return found != json.end() && found->is_string() ? found->get<std::string>() : std::string();
}

// A string from a request, to be stored in the avatar's file. It has to be short, because each listing of the avatars
// reads their files.
std::string ShortTextOf(const Json& json, const char* name)
{
    constexpr std::size_t k_longest = 100;
    std::string text = TextOf(json, name);
    RefuseUnless(text.size() <= k_longest, 400, "That is too long");
    return text;
}

Json DataOf(const WebRequest& request)
{
    constexpr std::size_t k_maxElements = 1000;
    RefuseUnless(!Platform::IsNestedTooDeeply(request.body), 400, "Nobody's data are nested so deeply");
    RefuseUnless(Platform::CountElements(request.body) <= k_maxElements, 400, "No avatar wears so much");
    return Json::parse(request.body).at("data");
}

AvatarParts PartsOf(const Json& look)
{
    AvatarParts parts{.isFeminine = TextOf(look, "gender") == "feminine"};
    for (const auto& [type, id] : look.at("assets").items())
        parts.assets.emplace(type, id.get<std::string>());
    return parts;
}

Json LookOf(const AvatarParts& parts)
{
    return {{"gender", parts.isFeminine ? "feminine" : "masculine"}, {"assets", parts.assets}};
}

} // namespace

// Handles one request at a time. Only icon requests may run in parallel, because they touch neither users nor avatars.
class LocalAvatars::Server
{
public:
    Server(LocalAvatarSettings settings, const IAvatarStudio& studio) : _settings(std::move(settings)), _studio(studio)
    {}

    std::atomic<bool> isClosing = false;

    WebReply Answer(const WebRequest& request)
    {
        try
        {
            RefuseUnless(request.body.size() <= k_longestBody, 413, "That is too much");
            const Address address = Parse(request.address);
            if (address.endpoint == k_avatarModelEndpoint)
                return {200, Show(request, address)};
            return {200, Serve(request, address)};
        }
        catch (const AvatarRefusal& refusal)
        {
            return {refusal.status, Json{{"message", refusal.what()}}.dump()};
        }
        catch (const Json::exception& damage)
        {
            return {400, Json{{"message", damage.what()}}.dump(-1, ' ', false, Json::error_handler_t::replace)};
        }
        catch (const std::exception& failure)
        {
            Platform::Log::Error("The avatar service failed: " + std::string(failure.what()));
            return {500, Json{{"message", "It didn't work"}}.dump()};
        }
    }

private:
    // ---- The model endpoint, which is public

    std::string Show(const WebRequest& request, const Address& address)
    {
        RefuseUnless(request.method == "GET" && address.path.size() == 1, 404, "There is no such avatar");
        const std::string& file = address.path[0];
        const std::string id = file.substr(0, file.find('.'));
        RefuseUnless(IsAvatarId(id), 404, "There is no such avatar");
        if (file == id + ".glb")
            return Model(id, address.query);
        RefuseUnless(file == id + ".png", 404, "There is no such avatar");
        if (const std::string original = OriginalOf(id); !original.empty())
        {
            const bool isPoster = ValueOf(address.query, "pose") == "power-stance";
            const std::string path =
                (isPoster ? _settings.posterFolder : _settings.portraitFolder) + "/" + original + ".png";
            if (std::filesystem::exists(path))
                return Platform::ReadFile(path);
        }
        return _works.Get(
            id, address.query, ".png", [&] { return _studio.TakePortrait(Model(id, {}), address.query); });
    }

    std::string Model(const std::string& id, const Query& query)
    {
        // The bundled fighters' files have full detail. Simpler versions of them are generated, like all other models.
        const std::string detail = ValueOf(query, "lod");
        const bool isPlain = ValueOf(query, "morphTargets") == "none" || (!detail.empty() && detail != "0");
        const std::string original = OriginalOf(id);
        if (!original.empty() && (!isPlain || !_catalogue.FindTemplate("DefaultAvatar", original)))
            return Platform::ReadFile(ModelPath(original));
        const Avatar avatar = Find(id);
        return _works.Get(id, query, ".glb", [&] { return _studio.MakeModel(PartsOf(avatar.Look(false)), query); });
    }

    // The id of the bundled avatar that looks the same: `id` itself, or the original of an unchanged copy. Empty if
    // there is none.
    std::string OriginalOf(const std::string& id) const
    {
        return std::filesystem::exists(ModelPath(id)) ? id : OriginalOf(PartsOf(_avatars.Load(id).Look(false)));
    }
    std::string OriginalOf(const AvatarParts& parts) const
    {
        const std::string twin = _catalogue.FindTwin(parts);
        return !twin.empty() && std::filesystem::exists(ModelPath(twin)) ? twin : "";
    }
    std::string ModelPath(const std::string& id) const { return _settings.modelFolder + "/" + id + ".glb"; }

    // ---- The API endpoint, for signed-in users

    std::string Serve(const WebRequest& request, const Address& address)
    {
        const std::vector<std::string>& path = address.path;
        const auto is = [&](const char* method, std::initializer_list<std::string_view> parts) {
            return request.method == method && std::ranges::equal(path, parts);
        };
        const auto data = [](const Json& json) { return Json{{"data", json}}.dump(); };
        if (request.method == "GET" && request.address.starts_with(k_icons))
            return Icon(path);
        if (is("POST", {"v1", "users"}))
            return data(_users.SignIn());
        if (is("POST", {"v1", "auth", "refresh"}))
            return data(_users.Renew(TextOf(DataOf(request), "refreshToken")));
        // Rejects every login code, because this service can't send codes by email.
        RefuseUnless(!is("POST", {"v1", "auth", "login"}), 403, "The code is wrong");

        const std::string user = _users.UserOf(request);
        if (is("GET", {"v1", "avatars"}))
            return data(AvatarsOf(user));
        if (is("GET", {"v1", "assets"}))
            return data(_catalogue.Assets(ValueOf(address.query, "gender") == "feminine"));
        RefuseUnless(path.size() >= 2 && path[0] == "v2" && path[1] == "avatars", 404, "There is no such request");
        if (is("GET", {"v2", "avatars", "templates"}))
            return data(_catalogue.Templates());
        if (request.method == "POST" && path.size() == 4 && path[2] == "templates")
            return data(Create(user, DataOf(request), LookOf(Template(path[3]))));
        if (is("POST", {"v2", "avatars"}))
        {
            const Json properties = DataOf(request);
            Json look = LookOf(_studio.Templates().at(TextOf(properties, "gender") == "feminine" ? 1 : 0));
            Change(look, properties);
            return data(Create(user, properties, std::move(look)));
        }
        RefuseUnless(path.size() >= 3, 404, "There is no such request");
        return ServeAvatar(request, address, user);
    }

    std::string ServeAvatar(const WebRequest& request, const Address& address, const std::string& user)
    {
        const std::string& file = address.path[2];
        const std::string last = address.path.size() == 4 ? address.path[3] : std::string();
        const bool isDraft = ValueOf(address.query, "preview") == "true";
        Avatar avatar = Find(file.substr(0, file.find('.')));
        // Saved avatars are public, so that others may copy them. Drafts are private.
        const bool isLookedAt = request.method == "GET" && file == avatar.id + ".json" && !isDraft;
        RefuseUnless(isLookedAt || TextOf(avatar.record, "owner") == user, 403, "The avatar is somebody else's");
        const auto data = [&](bool ofDraft) { return Json{{"data", avatar.Properties(ofDraft)}}.dump(); };
        const auto is = [&](const char* method, const std::string& name, std::string_view action = "") {
            return request.method == method && file == name && last == action;
        };
        if (is("GET", avatar.id + ".json"))
            return data(isDraft);
        if (is("GET", avatar.id + ".glb"))
        {
            const AvatarParts parts = PartsOf(avatar.Look(isDraft));
            const std::string original = OriginalOf(parts);
            return original.empty() ? _studio.MakeModel(parts, address.query) : Platform::ReadFile(ModelPath(original));
        }
        if (is("GET", avatar.id, "colors"))
            return Json{{"data", _catalogue.Colors(ValueOf(address.query, "type"))}}.dump();
        if (is("POST", avatar.id, "precompile"))
            return {}; // nothing to do, because models are made on request
        if (is("PATCH", avatar.id))
        {
            Json draft = avatar.Look(true);
            Change(draft, DataOf(request));
            avatar.record["draft"] = std::move(draft);
            _avatars.Save(avatar);
            return data(true);
        }
        if (is("PUT", avatar.id))
        {
            avatar.record["saved"] = Json(avatar.Look(true));
            avatar.record.erase("draft");
            // Clears the avatar's cached models before saving, so that a crash can't leave outdated ones.
            _works.Forget(avatar.id);
            _avatars.Save(avatar);
            return data(false);
        }
        if (is("DELETE", avatar.id, "draft") && avatar.record.contains("saved"))
        {
            avatar.record.erase("draft");
            _avatars.Save(avatar);
            return {};
        }
        RefuseUnless(request.method == "DELETE" && file == avatar.id, 404, "There is no such request");
        _avatars.Remove(user, avatar.id);
        _works.Forget(avatar.id);
        return {};
    }

    // ---- Avatars

    // Includes the bundled avatars.
    Avatar Find(const std::string& id) const
    {
        if (const AvatarParts* const parts = _catalogue.FindTemplate("DefaultAvatar", id))
            return {id, {{"owner", ""}, {"partner", ""}, {"bodyType", "fullbody"}, {"saved", LookOf(*parts)}}};
        return _avatars.Load(id);
    }
    Json Create(const std::string& user, const Json& properties, Json look)
    {
        const std::string bodyType = ShortTextOf(properties, "bodyType");
        const Avatar avatar{
            RandomId(),
            {{"owner", user},
             {"partner", ShortTextOf(properties, "partner")},
             {"bodyType", bodyType.empty() ? "fullbody" : bodyType},
             {"draft", std::move(look)}}};
        _avatars.Add(user, avatar);
        return avatar.Properties(true);
    }

    // Properties that aren't given stay as they are; an asset with an empty id is removed.
    void Change(Json& look, const Json& properties) const
    {
        if (const std::string gender = ShortTextOf(properties, "gender"); !gender.empty())
            look["gender"] = gender;
        if (const std::string photo = TextOf(properties, "base64Image"); !photo.empty())
        {
            for (const auto& [kind, color] : ColorsOf(photo))
                look["assets"][kind] = color;
        }
        const auto assets = properties.find("assets");
        if (assets == properties.end())
            return;
        for (const auto& [kind, id] : assets->items())
        {
            RefuseUnless(_catalogue.MayChoose(kind, id.get<std::string>()), 400, "There is no such piece");
            if (id.get<std::string>().empty())
                look["assets"].erase(kind);
            else
                look["assets"][kind] = id;
        }
    }
    std::map<std::string, std::string> ColorsOf(const std::string& photo) const
    {
        const auto file = Platform::DecodeBase64(photo);
        RefuseUnless(file.has_value(), 400, "The photo is no base64");
        try
        {
            return _studio.ColorsOf(*file);
        }
        catch (const std::runtime_error& damage)
        {
            throw AvatarRefusal(400, damage.what());
        }
    }
    Json AvatarsOf(const std::string& user)
    {
        Json avatars = Json::array();
        for (const std::string& id : _avatars.Of(user))
            try
            {
                const Avatar avatar = _avatars.Load(id);
                avatars.push_back(
                    {{"id", id},
                     {"partner", avatar.record.at("partner")},
                     {"data", {{"bodyType", avatar.record.at("bodyType")}}}});
            }
            catch (const std::exception& damage) // one damaged avatar must not hide the others
            {
                Platform::Log::Warning("The avatar " + id + " can't be read: " + damage.what());
            }
        return avatars;
    }
    // For paths such as v1/icons/Template0.png or v1/icons/feminine/hairStyle/Buns.png.
    std::string Icon(const std::vector<std::string>& path)
    {
        const std::string name = path.back().substr(0, path.back().find('.'));
        const auto keep = [&](const std::string& of, const auto& paint) {
            return _icons.Get("icon", {{"of", of}}, ".png", paint);
        };
        if (path.size() == 3)
        {
            const AvatarParts& look = Template(name);
            return keep(name, [&] { return _studio.TakePortrait(_studio.MakeModel(look, {}), {{"size", "256"}}); });
        }
        const bool isFeminine = path.size() == 5 && path[2] == "feminine";
        RefuseUnless(path.size() == 5 && _catalogue.Has(path[3], name, isFeminine), 404, "There is no such piece");
        return keep((isFeminine ? "f/" : "m/") + path[3] + "/" + name, [&] {
            return _studio.PaintIcon({path[3], name}, isFeminine);
        });
    }
    const AvatarParts& Template(const std::string& id) const
    {
        const AvatarParts* const found = _catalogue.FindTemplate("Template", id);
        RefuseUnless(found, 404, "There is no such template");
        return *found;
    }

    const LocalAvatarSettings _settings;
    const IAvatarStudio& _studio;
    const AvatarCatalogue _catalogue{_studio};
    const AvatarUsers _users{_settings.folder + "/users"};
    const AvatarWorks _works{_settings.folder + "/made"};
    const AvatarWorks _icons{_settings.folder + "/icons"}; // used by the icon thread
    AvatarFolder _avatars{_settings.folder};
};

LocalAvatars::LocalAvatars(LocalAvatarSettings settings, const IAvatarStudio& studio)
    : _server(std::make_unique<Server>(settings, studio)),
      _worker(settings.hasThread ? std::make_unique<Worker>() : nullptr),
      _iconPainter(settings.hasThread ? std::make_unique<Worker>() : nullptr)
{}

LocalAvatars::~LocalAvatars() { _server->isClosing = true; }

void LocalAvatars::Handle(WebRequest request, Reply reply)
{
    Worker* const worker = request.address.starts_with(k_icons) ? _iconPainter.get() : _worker.get();
    auto answer = [server = _server.get(), request = std::move(request), reply = std::move(reply)] {
        if (!server->isClosing)
            reply(server->Answer(request));
    };
    if (worker)
        worker->Add(std::move(answer));
    else
        answer();
}

} // namespace ZUB
