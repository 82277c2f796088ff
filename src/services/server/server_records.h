#pragma once
// What goes to the game server and what comes back, as JSON. A text that isn't there goes out as null.

#include "engine/base/type.h"

namespace VexSDK {

enum class HttpProtocolType : int { // games may add numbers of their own
    Heart = 1,
    ServerTime,
    Login,
    UpLoadPlayerData,
    GetAllPlayerData,
    GetPlayerData,
    DeletePlayerData,
    GetOtherPlayerData,
    UploadCommonData,
    GetCommonData,
    DeleteCommonData,
    Version,
    UserIsExists,
    CutoverLogin,
    LoginOut,
    UploadUserExt,
    LoginForcedBind,
    DataUploaded,
    GetUserAttachment,
};

namespace HttpErrorCode { // of a login that is missing, invalid, or replaced by one elsewhere
inline constexpr int TOKEN_NO = 1004, TOKEN_INVALID = 1006, TOKEN_Replaced = 1019;
}

using OptionalText = std::optional<std::string>;
using TextsByKey = OrderedMap<std::string, std::string>; // saved models, as JSON, by their data keys
using VersionsByKey = OrderedMap<std::string, int>;

// Requests

struct RequestLogin {
    OptionalText userId, userCategory, userExt, phone, channel, env, packVersion, deviceID, packId, os;
    RECORD(RequestLogin, userId, userCategory, userExt, phone, channel, env, packVersion, deviceID, packId, os)
};
struct RequestForcedBind {
    OptionalText userId, guestUserId;
    RECORD(RequestForcedBind, userId, guestUserId)
};
struct RequestList {
    std::vector<std::string> keys;
    RECORD(RequestList, keys)
};
struct RequestOtherList {
    int64_t uid = 0;
    std::vector<std::string> keys;
    RECORD(RequestOtherList, uid, keys)
};
struct RequestSendGameData {
    TextsByKey Datas;
    RECORD(RequestSendGameData, Datas)
};
struct CutoverLoginData {
    OptionalText userId, guestUserId;
    int64_t guestUid = 0;
    bool keepGuestUserId = false;
    OptionalText attachment;
    RECORD(CutoverLoginData, userId, guestUserId, guestUid, keepGuestUserId, attachment)
};
struct LoginOutData {
    int mode = 0;
    OptionalText userId;
    RECORD(LoginOutData, mode, userId)
};
struct UploadUserExtData {
    OptionalText userExt;
    RECORD(UploadUserExtData, userExt)
};

// Answers

struct IResponseData {
    std::string msg;
    int code = 0; // 0: it was done
    RECORD(IResponseData, msg, code)
};
template <class Data> struct ResponseWith : IResponseData {
    Data data;
    RECORD_OF(ResponseWith, IResponseData, data)
};

struct LoginInfo {
    int64_t uid = 0;
    std::string shortId;
    bool isNewPlayer = false, isDataUploaded = false, isNewDevice = false;
    std::string userId, attachment, token, userExt, openId;
    int lobby = 0;
    std::vector<int> haroute;
    std::string lobbyHost, param;
    RECORD(LoginInfo, uid, shortId, isNewPlayer, isDataUploaded, isNewDevice, userId, attachment, token, userExt,
           openId, lobby, haroute, lobbyHost, param)
};
struct BoundLogin {
    int64_t uid = 0;
    std::string userId, token;
    RECORD(BoundLogin, uid, userId, token)
};
struct NowTime {
    int64_t nowTime = 0;
    RECORD(NowTime, nowTime)
};
struct AllData {
    TextsByKey data;
    VersionsByKey version;
    RECORD(AllData, data, version)
};
struct DataVersions {
    VersionsByKey version;
    RECORD(DataVersions, version)
};
struct OtherUserData {
    int64_t uid = 0;
    TextsByKey data;
    RECORD(OtherUserData, uid, data)
};
struct AccountState {
    int64_t timeUnReg = 0, uid = 0;
    int state = 0;
    std::string userId;
    RECORD(AccountState, timeUnReg, uid, state, userId)
};
struct UserAttachmentInfo {
    std::string attachment, userId;
    RECORD(UserAttachmentInfo, attachment, userId)
};
struct UserAttachments {
    std::vector<UserAttachmentInfo> list;
    RECORD(UserAttachments, list)
};
struct UserExists {
    int64_t uid = 0;
    bool exists = false;
    RECORD(UserExists, uid, exists)
};
struct DataKeys {
    std::vector<std::string> Keys;
    RECORD(DataKeys, Keys)
};
struct DeviceId {
    std::string deviceId;
    RECORD(DeviceId, deviceId)
};

using ResponseLoginInfo = ResponseWith<LoginInfo>;
using LoginResponse = ResponseWith<BoundLogin>;
using ServerTimeResponse = ResponseWith<NowTime>;
using AllDataResponse = ResponseWith<AllData>;
using DataUpdateResponse = ResponseWith<DataVersions>;
using UserDataResponse = ResponseWith<OtherUserData>;
using AccountStateResponse = ResponseWith<AccountState>;
using ResponseGetAttachement = ResponseWith<UserAttachments>;
using DataVersionResponse = ResponseWith<DataVersions>;
using UserExistsResponse = ResponseWith<UserExists>;
using DataKeysResponse = ResponseWith<DataKeys>;
using DeviceIdResponse = ResponseWith<DeviceId>;

} // namespace VexSDK
