#pragma once
// The bundle list "ABFiles.txt": each name by which the game asks for a bundle or raw file, and the file that is stored
// for it. Its first line says whether the bundles are enciphered, and with which key.

#include <map>
#include <string>

namespace GameFrame {

struct PatchElement {
    std::string EName;          // as asked for
    std::string ObfuscatorName; // the stored file, relative to the list's folder
    std::string MD5;
    uint64_t Size = 0;
    int Version = 0;

    std::string GetFileString() const; // its line in the list
};

class PatchManifest {
public:
    // Throws for a malformed list, naming the line.
    explicit PatchManifest(const std::string& text);

    bool IsEncrypAB = false;
    std::string RandomSeed; // the key; empty: the default one
    int ResourceVersion = 0;
    std::string ResourceVersionData;
    std::map<std::string, PatchElement> DicPatchInfo;

    const PatchElement* TryGetValue(const std::string& name) const;
    bool ContainsByBundleName(const std::string& name) const { return TryGetValue(name) != nullptr; }
    bool ContainsByMD5(const PatchElement& element) const; // the same file under that name
    int CheckVer(const PatchElement& element) const;       // 0 the same version, 1 the element's is newer, 2 older

private:
    void ReadHeader(const std::string& line);
    void ReadEntry(const std::string& line);
};

} // namespace GameFrame
