#pragma once
// Reads the host's answers, and keeps two enciphered files: who logged in last, and what the player owns.

#include "engine/base/ordered_map.h"
#include "engine/base/type.h"

namespace VexSDK {

// An answer's members, each as a text. One that is missing reads as empty, or as the number given for it.
struct Answer {
    OrderedMap<std::string, std::string> values;
    bool isNull = true; // the text was no JSON object

    std::string operator[](const std::string& key) const;
    int Int(const std::string& key, int otherwise = 0) const;
    int64_t Long(const std::string& key, int64_t otherwise = 0) const;
};

// A product that the player owns for good
struct Commodity {
    std::string GameKey, productType;
    int state = 0;
    std::string dataTime;
    RECORD(Commodity, GameKey, productType, state, dataTime)
};

struct LoginUserData {
    std::string userId, userName, password, nickName, icon, phone, age, gender, email, type, openId, unionId,
        qq_vipLevel, qq_yellowVipLevel, city, province, country, lon, lat, app_version, app_name, plat, ext, deviceId;
    RECORD(LoginUserData, userId, userName, password, nickName, icon, phone, age, gender, email, type, openId, unionId,
           qq_vipLevel, qq_yellowVipLevel, city, province, country, lon, lat, app_version, app_name, plat, ext,
           deviceId)
};

namespace Util {

int ToInt(const std::string& text, int otherwise = 0); // blanks and a sign are allowed

enum class Content { Plain, Personal /* logins and purchases: the log tells the keys only */ };

Answer DataParse(const std::string& text, Content content = Content::Plain);
Answer ReadObject(const std::string& json); // the same without a line in the log
std::vector<Answer> DataParses(const std::string& text, Content content = Content::Plain); // of a JSON array

// The host's user strings have a form of their own: {key=value, key=value}
std::optional<LoginUserData> ResolveUserInfo(const std::string& text);

std::optional<LoginUserData> ReadLoginUserInfo();
void SaveLoginUserInfo(const LoginUserData& user);
void DeleteLoginInfo();
// A file that can't be read is set aside, and nothing is owned.
std::vector<Commodity> ReadCommodityInfo();
bool SaveCommodityInfo(const std::vector<Commodity>& owned); // whether it is stored
void DeleteCommodityInfo();
void DeleteSDKCashInfo();

} // namespace Util
} // namespace VexSDK
