#pragma once
// The player's own folder of pictures.

#include <string>

namespace Host {

bool CopyToAlbum(
    const std::string& picture); // into the album's folder "Velmira 2"; false when it can't be read or written

} // namespace Host
