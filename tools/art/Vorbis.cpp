#include "tools/art/Vorbis.h"

#include "tools/art/Synth.h"

#include <vorbis/vorbisenc.h>

#include <stdexcept>

namespace Art
{

std::string EncodeVorbis(const Sound& sound)
{
    vorbis_info info;
    vorbis_info_init(&info);
    if (vorbis_encode_init_vbr(&info, 2, k_rate, sound.Length() > 3 * k_rate ? 0 : 0.2F) != 0)
        throw std::runtime_error("The Vorbis encoder refuses to start.");
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    vorbis_dsp_state state;
    vorbis_analysis_init(&state, &info);
    vorbis_block block;
    vorbis_block_init(&state, &block);
    ogg_stream_state stream;
    ogg_stream_init(&stream, 1);

    std::string file;
    const auto write = [&file](const ogg_page& page) {
        file.append(reinterpret_cast<const char*>(page.header), static_cast<std::size_t>(page.header_len));
        file.append(reinterpret_cast<const char*>(page.body), static_cast<std::size_t>(page.body_len));
    };
    ogg_page page;
    ogg_packet headers[3];
    vorbis_analysis_headerout(&state, &comment, &headers[0], &headers[1], &headers[2]);
    for (ogg_packet& header : headers)
        ogg_stream_packetin(&stream, &header);
    while (ogg_stream_flush(&stream, &page))
        write(page);

    constexpr std::size_t k_portion = 1024;
    std::size_t done = 0;
    for (std::size_t count = k_portion; count > 0; done += count)
    {
        count = std::min(k_portion, sound.Length() - done);
        float** buffer = vorbis_analysis_buffer(&state, k_portion);
        for (const std::size_t side : {0U, 1U})
            std::copy_n(sound.sides[side].begin() + static_cast<std::ptrdiff_t>(done), count, buffer[side]);
        vorbis_analysis_wrote(&state, static_cast<int>(count)); // a count of 0 ends the stream
        while (vorbis_analysis_blockout(&state, &block) == 1)
        {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            for (ogg_packet packet; vorbis_bitrate_flushpacket(&state, &packet);)
            {
                ogg_stream_packetin(&stream, &packet);
                while (ogg_stream_pageout(&stream, &page))
                    write(page);
            }
        }
    }
    while (ogg_stream_flush(&stream, &page))
        write(page);

    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&state);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    return file;
}

} // namespace Art
