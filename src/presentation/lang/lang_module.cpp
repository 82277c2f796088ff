#include "presentation/lang/lang_module.h"

#include "engine/scene/component.h"
#include "engine/system/log.h"
#include "engine/system/preferences.h"
#include "kernel/modules/game_frame_entry.h"
#include "kernel/saving/app_setting.h"
#include "kernel/saving/global_data.h"
#include "kernel/services.h"

namespace GameFrame {

DEFINE_TYPE(LangModule)

namespace {

constexpr const char* ChoiceKey = "ELangType";

// The player's choice, or nothing.
std::optional<ELangType> StoredChoice() {
    const int stored = Preferences::GetInt(ChoiceKey, -1);
    CLog::LangLog(Format("检查APP 是否主动设置过语言=[{0}]", stored != -1));
    if (stored < 0 || stored >= LanguageCount) return std::nullopt;
    CLog::LangLog("APP主动设置的语言:" + std::to_string(stored));
    return ELangType(stored);
}

// The device's language by the host's numbers, or nothing.
std::optional<ELangType> DeviceLanguage() {
    using enum ELangType;
    static constexpr std::optional<ELangType> languages[] = {EN, ZH_CN, ZH_TW, Fr, It, Ge, SP, SP, Nl, RU,
                                                             KO, JA,    Hu,    Po, AR, Nb, PL, Tr, {}, Ro,
                                                             {}, {},    In,    Vi, {}, Ma, Th, Sv, Fi, Cs};
    const int code = Services::Sdk().GetLocaleLanguageCode();
    CLog::LangLog("系统语言：" + std::to_string(code));
    return unsigned(code) < std::size(languages) ? languages[code] : std::nullopt;
}

ELangType Carried(ELangType wanted, ELangType candidate) {
    const LocalELangLibrary library = LangModule::LocalLibrary;
    const ELangType appDefault = LangModule::AppDefaultLang;
    if (library & LibraryOf(wanted)) return candidate;
    Engine::Log::Info(Format("本地未配置{0}语言库，准备回退到默认语言库--{1}", wanted, appDefault));
    candidate = appDefault;
    if (wanted == ELangType::ZH_CN && library & LibraryOf(ELangType::ZH_TW)) {
        Engine::Log::Info("本地配置繁体语言库，简体手机使用繁体语言库");
        candidate = ELangType::ZH_TW;
    }
    CLog::LangLog(Format("本地版本库没有当前语言[{0}]：回退到默认语言[{1}]", wanted, candidate));
    return candidate;
}

ELangType DeviceChoice() {
    const auto device = DeviceLanguage();
    if (device && *device != LangModule::AppDefaultLang) return Carried(*device, *device);
    CLog::LangLog(Format("不属于5大语言，使用默认语言：{0}", LangModule::AppDefaultLang));
    return Carried(device.value_or(ELangType::EN), LangModule::AppDefaultLang);
}

} // namespace

void LangModule::OnModuleInit(const Args&) { CompleteInit(); }

void LangModule::SetLocalLangLibrary(LocalELangLibrary library, ELangType appDefault) {
    GlobalData::appDefaultLangType = int(appDefault);
    GlobalData::localELangLibrary = library;
    langType = GetAPPLangType(library, appDefault);
    CheckIsChinaPhone();
}

ELangType LangModule::GetAPPLangType(LocalELangLibrary library, ELangType appDefault) {
    if (auto& project = AppSetting::PSetting; project && project->VerifyLangValue()) {
        appDefault = ELangType(project->DefaultLang);
        library = project->LangLibrary;
        CLog::LangLog(
            Format("使用工程配置文件里面填写的语言设置：DefaultLang=[{0}] LangLibrary=[{1}]", appDefault, library));
    }
    LocalLibrary = library;
    AppDefaultLang = appDefault;
    const auto stored = StoredChoice();
    LangTypeStatic = stored ? *stored : DeviceChoice();
    CLog::LangLog(Format("APP语言环境为:{0}", LangTypeStatic));
    return LangTypeStatic;
}

bool LangModule::CheckIsChinaPhone() {
    const bool isRegion = Services::Sdk().GetSystemLanguage() == 1;
    const bool isLanguage = LangTypeStatic == ELangType::ZH_CN;
    Engine::Log::Info(Format("是否为简体地区：{0}", isRegion));
    Engine::Log::Info(Format("是否为简体语言：{0}", isLanguage));
    return IsChinaPhone = IsChinaPhone && isRegion && isLanguage;
}

void LangModule::SetLangType(ELangType language) {
    if (language == langType) return;
    if (unsigned(language) >= unsigned(LanguageCount) || !(LocalLibrary & LibraryOf(language))) {
        CLog::LangLog("当前选择的语言，本地没有相应的语言库，即将使用默认语言");
        langType = AppDefaultLang;
        return;
    }
    langType = LangTypeStatic = language;
    OnLangTypeChanged();
    Preferences::SetInt(ChoiceKey, int(language));
    Preferences::Save();
    CLog::LangLog(Format("主动设置语言={0}", language));
}

std::string LangModule::Get(const std::string& key) { return WithLineEnds(Get(key, langType)); }

std::string LangModule::Get(const std::string& key, ELangType language) {
    const LangData* row = m_langData.Find(key);
    // Asked before the module's turn in the start.
    if (!IsInitialized && !m_langData.IsRead()) Services::Sdk().ReportClientError(1003, "多语言集合为空");
    const std::string* text = row ? row->Find(language) : nullptr;
    return text ? *text : key;
}

const std::vector<std::string>& LangModule::GetImageData(const std::string& key, ELangType language) {
    const ImageData* row = m_imageData.Find(key);
    const std::vector<std::string>* names = row ? row->Find(language) : nullptr;
    return names && names->size() >= 2 ? *names : m_emptyImage;
}

std::string LangModule::WithLineEnds(std::string text) {
    for (size_t at = 0; (at = text.find("\\n", at)) != std::string::npos; ++at) text.replace(at, 2, "\n");
    return text;
}

std::string Lang::Value() const {
    auto module = GameFrameEntry::GetModule<LangModule>();
    return module->Get(key, module->LangType());
}
std::string Lang::GetValue(ELangType language) const {
    return GameFrameEntry::GetModule<LangModule>()->Get(key, language);
}

// For a look at a build: tells in every frame whether it carries English.
class LocalLangLibrary : public Component {
    TYPE(LocalLangLibrary, Component, localLibrary)
    int localLibrary = LibraryOf(ELangType::ZH_CN);
    void OnUpdate() override { Engine::Log::Info(TextForm(bool(localLibrary & LibraryOf(ELangType::EN)))); }
};

} // namespace GameFrame
