#include "platform/net/HttpClient.h"

#include "platform/async/CompletionSource.h"
#include "platform/frame/FrameLoop.h"

#include <curl/curl.h>

#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/x509.h>
#include <unordered_map>

namespace Platform
{
namespace
{

constexpr std::size_t k_longestBody = std::size_t{16} << 20; // 16 MB
constexpr long k_longestIdle = 3;                            // seconds: some servers close idle connections after five

template <auto Function>
struct Free
{
    template <typename T>
    void operator()(T* object) const
    {
        Function(object);
    }
};

struct Transfer
{
    HttpRequest request;
    HttpResponse response;
    bool readsKey = false;
    CompletionSource<HttpResponse> source;
    CancellationRegistration cancellation;
    std::unique_ptr<curl_slist, Free<curl_slist_free_all>> headers;
    std::unique_ptr<CURL, Free<curl_easy_cleanup>> handle{curl_easy_init()};

    template <typename T>
    void Set(CURLoption option, T value) const
    {
        if (const CURLcode code = curl_easy_setopt(handle.get(), option, value); code != CURLE_OK)
            throw HttpFailure(curl_easy_strerror(code));
    }
};

// Whether the connection broke before the server got the request, or during its response.
bool IsBroken(CURLcode result)
{
    switch (result)
    {
    case CURLE_SEND_ERROR:
    case CURLE_RECV_ERROR:
    case CURLE_GOT_NOTHING:
    case CURLE_PARTIAL_FILE:
        return true;
    default:
        return false;
    }
}

std::size_t Receive(const char* data, std::size_t /*one*/, std::size_t count, void* transfer)
{
    std::string& body = static_cast<Transfer*>(transfer)->response.body;
    if (body.size() + count > k_longestBody)
        return 0; // makes libcurl abort the transfer
    body.append(data, count);
    return count;
}

// The public key's hash in libcurl's format for pinning. The rest of the certificate doesn't matter.
std::string KeyOf(const std::string& certificate)
{
    const std::unique_ptr<BIO, Free<BIO_free_all>> text(
        BIO_new_mem_buf(certificate.data(), static_cast<int>(certificate.size())));
    const std::unique_ptr<X509, Free<X509_free>> parsed(PEM_read_bio_X509(text.get(), nullptr, nullptr, nullptr));
    unsigned char* key = nullptr;
    const int length = parsed ? i2d_X509_PUBKEY(X509_get_X509_PUBKEY(parsed.get()), &key) : 0;
    if (length <= 0)
        throw HttpFailure("The server shows no key.");
    unsigned char hash[32];
    const bool isHashed = EVP_Digest(key, static_cast<std::size_t>(length), hash, nullptr, EVP_sha256(), nullptr) == 1;
    OPENSSL_free(key);
    if (!isHashed)
        throw HttpFailure("The server's key can't be read.");
    char encoded[48];
    EVP_EncodeBlock(reinterpret_cast<unsigned char*>(encoded), hash, sizeof hash);
    return std::string("sha256//") + encoded;
}

std::string ReadKey(CURL* handle)
{
    curl_certinfo* chain = nullptr;
    curl_easy_getinfo(handle, CURLINFO_CERTINFO, &chain);
    constexpr std::string_view k_field = "Cert:";
    if (chain && chain->num_of_certs > 0)
        for (const curl_slist* line = chain->certinfo[0]; line; line = line->next)
            if (const std::string_view text = line->data; text.starts_with(k_field))
                return KeyOf(std::string(text.substr(k_field.size())));
    throw HttpFailure("The server shows no certificate.");
}

} // namespace

class HttpClient::Transfers final : public std::enable_shared_from_this<Transfers>
{
public:
    std::string serverKey;
    DisposableHandle everyFrame;

    Transfers()
    {
        static const CURLcode s_ready = curl_global_init(CURL_GLOBAL_DEFAULT);
        _multi.reset(s_ready == CURLE_OK ? curl_multi_init() : nullptr);
        if (!_multi)
            throw std::runtime_error("Servers can't be asked: libcurl doesn't start.");
    }
    ~Transfers()
    {
        for (const auto& [handle, transfer] : _running)
            curl_multi_remove_handle(_multi.get(), handle);
    }
    Transfers(const Transfers&) = delete;
    Transfers& operator=(const Transfers&) = delete;

    Task<HttpResponse> Begin(HttpRequest request, bool readsKey, const CancellationToken& token)
    {
        auto transfer = std::make_unique<Transfer>();
        transfer->request = std::move(request);
        transfer->request.isIdempotent |= transfer->request.method == "GET";
        transfer->readsKey = readsKey;
        auto task = transfer->source.GetTask();
        if (token.IsCancellationRequested())
            return Task<HttpResponse>::FromCancelled();
        Prepare(*transfer);

        CURL* const handle = transfer->handle.get();
        transfer->cancellation = token.Register([self = weak_from_this(), handle] {
            if (const auto transfers = self.lock())
                transfers->Take(handle)->source.TrySetCancelled();
        });
        Run(std::move(transfer));
        return task;
    }

    void Poll()
    {
        if (_running.empty())
            return;
        int stillRunning = 0;
        curl_multi_perform(_multi.get(), &stillRunning);
        int left = 0;
        while (const CURLMsg* message = curl_multi_info_read(_multi.get(), &left))
            if (message->msg == CURLMSG_DONE)
            {
                const CURLcode result = message->data.result;
                auto transfer = Take(message->easy_handle);
                if (IsBroken(result) && std::exchange(transfer->request.isIdempotent, false))
                    Repeat(std::move(transfer));
                else
                    End(*transfer, result);
            }
    }

private:
    void Prepare(Transfer& transfer) const
    {
        const HttpRequest& request = transfer.request;
        transfer.Set(CURLOPT_URL, request.url.c_str());
        transfer.Set(CURLOPT_PROTOCOLS_STR, "https");
        transfer.Set(CURLOPT_IPRESOLVE, CURL_IPRESOLVE_V4); // battles connect to the same address, and need IPv4
        transfer.Set(CURLOPT_PROXY, "");                    // none: battles would connect to the proxy's address
        transfer.Set(CURLOPT_NOSIGNAL, 1L);
        transfer.Set(CURLOPT_MAXAGE_CONN, k_longestIdle);
        transfer.Set(CURLOPT_TIMEOUT_MS, static_cast<long>(request.timeout * 1000));
        transfer.Set(CURLOPT_WRITEFUNCTION, &Receive);
        transfer.Set(CURLOPT_WRITEDATA, &transfer);
        if (transfer.readsKey || !serverKey.empty())
        {
            transfer.Set(CURLOPT_SSL_VERIFYPEER, 0L);
            transfer.Set(CURLOPT_SSL_VERIFYHOST, 0L);
        }
        if (transfer.readsKey)
        {
            transfer.Set(CURLOPT_CONNECT_ONLY, 1L);
            transfer.Set(CURLOPT_CERTINFO, 1L);
            return;
        }
        if (!serverKey.empty())
            transfer.Set(CURLOPT_PINNEDPUBLICKEY, serverKey.c_str());
        transfer.Set(CURLOPT_CUSTOMREQUEST, request.method.c_str());
        if (request.method != "GET")
        {
            transfer.Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
            transfer.Set(CURLOPT_POSTFIELDS, request.body.c_str());
        }
        for (const std::string& header : request.headers)
            transfer.headers.reset(curl_slist_append(transfer.headers.release(), header.c_str()));
        transfer.Set(CURLOPT_HTTPHEADER, transfer.headers.get());
    }

    void Run(std::unique_ptr<Transfer> transfer)
    {
        CURL* const handle = transfer->handle.get();
        _running.emplace(handle, std::move(transfer));
        curl_multi_add_handle(_multi.get(), handle);
    }

    void Repeat(std::unique_ptr<Transfer> transfer)
    {
        transfer->response = {};
        transfer->Set(CURLOPT_FRESH_CONNECT, 1L); // other pooled connections may be broken as well
        Run(std::move(transfer));
    }

    std::unique_ptr<Transfer> Take(CURL* handle)
    {
        curl_multi_remove_handle(_multi.get(), handle);
        auto node = _running.extract(handle);
        return std::move(node.mapped());
    }

    static void End(Transfer& transfer, CURLcode result)
    {
        transfer.cancellation.Dispose();
        try
        {
            if (result == CURLE_SSL_PINNEDPUBKEYNOTMATCH)
                throw HttpFailure("This is another server than the one that is known under its address.");
            if (result != CURLE_OK)
                throw HttpFailure(curl_easy_strerror(result));
            long status = 0;
            curl_easy_getinfo(transfer.handle.get(), CURLINFO_RESPONSE_CODE, &status);
            transfer.response.status = static_cast<int>(status);
            const char* address = nullptr;
            curl_easy_getinfo(transfer.handle.get(), CURLINFO_PRIMARY_IP, &address);
            transfer.response.address = address ? address : "";
            if (transfer.readsKey)
                transfer.response.body = ReadKey(transfer.handle.get());
        }
        catch (const HttpFailure&)
        {
            transfer.source.TrySetException(std::current_exception());
            return;
        }
        transfer.source.TrySetResult(std::move(transfer.response));
    }

    std::unique_ptr<CURLM, Free<curl_multi_cleanup>> _multi;
    std::unordered_map<CURL*, std::unique_ptr<Transfer>> _running;
};

HttpClient::HttpClient(FrameLoop& frames) : _transfers(std::make_shared<Transfers>())
{
    _transfers->everyFrame = frames.On(FrameEvent::Completions, [transfers = std::weak_ptr(_transfers)] {
        if (const auto held = transfers.lock())
            held->Poll();
    });
}

HttpClient::~HttpClient() = default;

void HttpClient::PinServerKey(std::string key) { _transfers->serverKey = std::move(key); }

Task<std::string> HttpClient::ReadServerKey(std::string url, CancellationToken token)
{
    const auto response = co_await _transfers->Begin({std::move(url)}, true, token);
    co_return response.body;
}

Task<HttpResponse> HttpClient::Send(HttpRequest request, CancellationToken token)
{
    return _transfers->Begin(std::move(request), false, token);
}

} // namespace Platform
