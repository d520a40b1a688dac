#include "server/lobby/ServerKey.h"

#include "platform/base/File.h"

#include <filesystem>
#include <memory>
#include <openssl/pem.h>
#include <openssl/x509.h>
#include <stdexcept>

namespace ZUB
{
namespace
{

struct Free
{
    void operator()(EVP_PKEY* key) const { EVP_PKEY_free(key); }
    void operator()(X509* certificate) const { X509_free(certificate); }
    void operator()(BIO* text) const { BIO_free(text); }
};

std::string MakeKeyAndCertificate()
{
    constexpr int k_x509Version3 = 2;
    constexpr long k_seconds = 60L * 60 * 24 * 365 * 100; // a hundred years, but clients ignore the expiry date

    const std::unique_ptr<EVP_PKEY, Free> key(EVP_EC_gen("P-256"));
    const std::unique_ptr<X509, Free> certificate(X509_new());
    const std::unique_ptr<BIO, Free> text(BIO_new(BIO_s_mem()));
    X509* const shown = certificate.get();
    X509_NAME* const name = X509_get_subject_name(shown);
    const bool isMade =
        key && X509_set_version(shown, k_x509Version3) == 1 && ASN1_INTEGER_set(X509_get_serialNumber(shown), 1) == 1 &&
        X509_gmtime_adj(X509_getm_notBefore(shown), 0) && X509_gmtime_adj(X509_getm_notAfter(shown), k_seconds) &&
        X509_NAME_add_entry_by_txt(
            name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("Game server"), -1, -1, 0) == 1 &&
        X509_set_issuer_name(shown, name) == 1 && X509_set_pubkey(shown, key.get()) == 1 &&
        X509_sign(shown, key.get(), EVP_sha256()) > 0 &&
        PEM_write_bio_PrivateKey(text.get(), key.get(), nullptr, nullptr, 0, nullptr, nullptr) == 1 &&
        PEM_write_bio_X509(text.get(), shown) == 1;
    if (!isMade)
        throw std::runtime_error("The server's key can't be made");
    char* start = nullptr;
    const long size = BIO_get_mem_data(text.get(), &start);
    return {start, static_cast<std::size_t>(size)};
}

} // namespace

void MakeServerKey(const std::string& path)
{
    if (!std::filesystem::exists(path))
        Platform::WriteFile(path, MakeKeyAndCertificate()); // readable by this user alone
}

} // namespace ZUB
