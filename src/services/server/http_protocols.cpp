#include "services/server/http_protocols.h"

#include "services/server/http_net_action.h"

#include <algorithm>

namespace VexSDK {

std::span<const HttpProtocol> HttpProtocols() {
    using enum HttpProtocolType;
    using Net = HttpNetAcion;
    constexpr auto Plain = Types::ShapeOf<IResponseData>;
    static constexpr HttpProtocol protocols[] = {
        {Heart, "", Net::HeartNetAction, Plain},
        {ServerTime, "/sys/nowTime", Net::ServerTimeNetAction, Types::ShapeOf<ServerTimeResponse>},
        {Login, "/auth/login", Net::LoginNetAction, Types::ShapeOf<ResponseLoginInfo>},
        {UpLoadPlayerData, "/data/private/update", Net::UpLoadPlayerDataNetAction, Types::ShapeOf<DataUpdateResponse>,
         RequestSendGameData::TypeInfo},
        {GetAllPlayerData, "/data/private/getall", Net::GetAllPlayerDataNetAction, Plain},
        {GetPlayerData, "/data/private/get", Net::GetPlayerDataNetAction, Types::ShapeOf<AllDataResponse>},
        {DeletePlayerData, "/data/private/delete", Net::DeletePlayerDataNetAction, Plain},
        {GetOtherPlayerData, "/data/visit/get", Net::GetOtherPlayerDataNetAction, Types::ShapeOf<UserDataResponse>},
        {UploadCommonData, "/data/public/update", Net::UploadCommonDataNetAction, Plain},
        {GetCommonData, "/data/public/get", Net::GetCommonDataNetAction, Plain},
        {DeleteCommonData, "/data/public/delete", Net::DeleteCommonDataNetAction, Plain},
        {Version, "/data/private/version", Net::ReceiveGameDataVersion, Types::ShapeOf<DataUpdateResponse>,
         RequestList::TypeInfo},
        {UserIsExists, "/data/private/exists", Net::ReceiveUserIsExists, Plain},
        {CutoverLogin, "/data/bind", Net::ReceiveCutoverLoginData, Types::ShapeOf<LoginResponse>,
         CutoverLoginData::TypeInfo},
        {LoginOut, "/data/unreg", Net::LoginOutNetAction, Types::ShapeOf<AccountStateResponse>},
        {UploadUserExt, "/data/user/ext", Net::UploadUserExtNetAction, Plain},
        {LoginForcedBind, "/auth/unsafe/bind", Net::ReceiveForcedBind, Types::ShapeOf<LoginResponse>},
        {DataUploaded, "/data/user/uploaded", Net::DataUploadedNetAction, Plain},
        {GetUserAttachment, "/data/attachment/get", Net::ReceiveUserAttachment, Types::ShapeOf<ResponseGetAttachement>},
    };
    return protocols;
}

const HttpProtocol* FindHttpProtocol(HttpProtocolType id) {
    const auto protocols = HttpProtocols();
    const auto found = std::ranges::find(protocols, id, &HttpProtocol::id);
    return found == protocols.end() ? nullptr : &*found;
}

} // namespace VexSDK
