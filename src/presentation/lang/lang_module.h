#pragma once
// Decides which language the game shows and turns keys into texts and images.

#include "engine/base/delegate.h"
#include "kernel/modules/game_frame_module.h"
#include "presentation/lang/lang_type.h"
#include "presentation/lazy_table.h"

namespace GameFrame {

class LangModule : public GameFrameModule {
public:
    SHARED_TYPE(LangModule, GameFrameModule)
    int Priority() const override { return ModulePriority::LangModule; }
    void OnModuleInit(const Args&) override;
    void OnModuleStart() override {}
    void OnModuleUpdate(float, float) override {}
    void OnModuleShutdown() override { m_langData.Clear(); }

    // What the build carries and falls back to. Chooses the language: the player's, else the device's.
    void SetLocalLangLibrary(LocalELangLibrary library, ELangType appDefault);
    void SetLocalLangLibrary(int library, int appDefault) { SetLocalLangLibrary(library, ELangType(appDefault)); }
    static ELangType GetAPPLangType(LocalELangLibrary library, ELangType appDefault);
    static bool CheckIsChinaPhone();

    ELangType LangType() const { return langType; }
    void SetLangType(ELangType language);        // the player's choice
    static inline Listeners<> OnLangTypeChanged; // the screens refresh every widget bound to the language

    // The key itself when there is no such text; the first form turns "\n" into a line's end.
    std::string Get(const std::string& key);
    std::string Get(const std::string& key, ELangType language);
    template <class... A> std::string GetFormat(const std::string& key, const A&... arguments) {
        return Format(Get(key), arguments...);
    }
    template <class... A> std::string GetFormat(const std::string& key, ELangType language, const A&... arguments) {
        return Format(WithLineEnds(Get(key, language)), arguments...);
    }
    // The names of a sprite and its atlas, empty when there is none.
    const std::vector<std::string>& GetImageData(const std::string& key) { return GetImageData(key, langType); }
    const std::vector<std::string>& GetImageData(const std::string& key, ELangType language);
    void SetLangData(OrderedMap<std::string, LangData> rows) { m_langData.Set(std::move(rows)); }
    void SetImageData(OrderedMap<std::string, ImageData> rows) { m_imageData.Set(std::move(rows)); }

    static std::string WithLineEnds(std::string text);

    static inline ELangType LangTypeStatic = ELangType::ZH_CN; // for code that has no module at hand
    static inline ELangType AppDefaultLang = ELangType::EN;
    static inline LocalELangLibrary LocalLibrary = 0;
    static inline bool IsChinaPhone = true; // once false, it stays so

private:
    ELangType langType = ELangType::ZH_CN;
    LazyTable<LangData> m_langData{{"LanguageConfig", "语言表", "Lang", "设置多语言数据", LogTAG::Lang}};
    LazyTable<ImageData> m_imageData{
        {"MLanguageImageConfig", "多语言图片表", "Lang", "设置多语言数据图片", LogTAG::Lang}};
    const std::vector<std::string> m_emptyImage{"", ""};
};

// A text by its key, in the language of the moment.
struct Lang {
    std::string key;
    std::string Value() const;
    std::string GetValue(ELangType language) const;
};

} // namespace GameFrame
