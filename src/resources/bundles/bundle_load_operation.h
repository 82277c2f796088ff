#pragma once
// Reading a bundle from the web. Each request ends, with a bundle or without one.

#include "engine/content/bundle.h"

namespace GameFrame {

Ptr<BundleRequest> BundleWebLoad(const std::string& address);
// A configuration bundle, which is enciphered as a whole. An empty key is the default one.
Ptr<BundleRequest> EncryptedBundleWebLoad(const std::string& address, const std::string& key);

} // namespace GameFrame
