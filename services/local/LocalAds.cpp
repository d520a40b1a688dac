#include "services/local/LocalAds.h"

namespace ZUB
{

Platform::Task<bool> LocalAds::Show(Platform::CancellationToken token)
{
    if (_isShowing)
        co_return false;
    struct Showing
    {
        bool& flag;
        ~Showing() { flag = false; }
    } showing{_isShowing = true};
    co_return co_await _sheets.ShowAd(std::move(token));
}

} // namespace ZUB
