#pragma once
// The native host's stand-in on the desktop. Ads are placeholders, the shop only pretends, and everything that it is
// told stays on this device. Each answer can be changed: see settings.h.

namespace Host {

void InstallStandIn();

} // namespace Host
