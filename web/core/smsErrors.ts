/** What the SMS service reports, in words for the cashier. The codes are spelt as the service spells them. */
const explanations: Record<string, string> = {
  ActionOffline: '该短信接口已下线，请联系客服升级系统。',
  DryRunOperation: '本次只是测试请求，短信没有实际发送。',
  FailedOperation: '操作失败，请稍后重试，若仍失败可联系 腾讯云短信小助手。',
  InternalError: '内部错误。',
  InvalidAction: '请求的短信接口不存在，请联系客服检查系统版本。',
  InvalidParameter: '短信参数错误，请检查填写的内容。',
  InvalidParameterValue: '短信参数取值错误，请检查填写的内容。',
  InvalidRequest: '短信请求的格式不正确，请联系客服处理。',
  IpInBlacklist: '服务器的 IP 地址在黑名单中，请联系 腾讯云短信小助手 解除。',
  IpNotInWhitelist: '服务器的 IP 地址不在白名单中，请登录 短信控制台 添加。',
  LimitExceeded: '短信发送超过了配额限制，可登录 短信控制台 查看并调整。',
  MissingParameter: '短信请求缺少必要的参数，请检查内容是否填写完整。',
  NoSuchProduct: '产品不存在',
  NoSuchVersion: '请求的短信接口版本不存在，请联系客服检查系统版本。',
  RequestLimitExceeded: '短信请求过于频繁，请稍后重试。',
  RequestSizeLimitExceeded: '短信请求的内容超过大小限制，请减少内容或号码数量后重试。',
  ResourceInUse: '短信资源正在使用中，请稍后重试。',
  ResourceInsufficient: '短信资源不足，请稍后重试，若仍不足可联系 腾讯云短信小助手。',
  ResourceNotFound: '短信资源不存在，请登录 短信控制台 核查应用、签名和模板。',
  ResourceUnavailable: '短信资源当前不可用，请登录 短信控制台 核查其状态。',
  ResponseSizeLimitExceeded: '短信服务返回的内容超过大小限制，请缩小查询范围后重试。',
  ServiceUnavailable: '短信服务当前不可用，请稍后重试。',
  UnauthorizedOperation: '没有使用该短信服务的权限，请登录腾讯云核查账号授权。',
  UnknownParameter: '短信请求中有无法识别的参数，请联系客服处理。',
  UnsupportedOperation: '操作不支持。',
  UnsupportedProtocol: '短信接口不支持该网络协议，只能使用 HTTP 或 HTTPS，请联系客服处理。',
  UnsupportedRegion: '短信接口不支持所选的地域，请联系客服处理。',

  'AuthFailure.InvalidAuthorization': '短信请求的认证信息格式不正确，请联系客服处理。',
  'AuthFailure.InvalidSecretId': '短信密钥类型错误，应使用云 API 密钥，请登录腾讯云核查密钥。',
  'AuthFailure.MFAFailure': '腾讯云账号的多重身份验证（MFA）失败，请重新验证。',
  'AuthFailure.SecretIdNotFound': '短信密钥不存在，可能已被删除或禁用，请登录腾讯云核查密钥。',
  'AuthFailure.SignatureExpire': '短信请求的签名已过期，请核查服务器时间是否准确。',
  'AuthFailure.SignatureFailure': '短信请求的签名验证失败，请核查密钥是否填写正确。',
  'AuthFailure.TokenFailure': '短信请求的临时凭证无效或已过期，请稍后重试。',
  'AuthFailure.UnauthorizedOperation': '腾讯云账号未被授权使用短信接口，请登录腾讯云核查授权。',

  'FailedOperation.ContainSensitiveWord': '短信内容中含有敏感词，请联系 腾讯云短信小助手。',
  'FailedOperation.FailResolvePacket': '短信请求解析失败，请稍后重试，若仍失败可联系 腾讯云短信小助手。',
  'FailedOperation.InsufficientBalanceInSmsPackage': '套餐包余量不足，请 购买套餐包。',
  'FailedOperation.JsonParseFail': '短信请求的内容无法解析，请检查内容中是否有特殊字符。',
  'FailedOperation.MarketingSendTimeConstraint':
    '营销短信发送时间限制，为避免骚扰用户，营销短信只允许在8点到22点发送。',
  'FailedOperation.MissingSignature': '没有可用的短信签名，请登录 短信控制台 申请签名，审核通过后再发送。',
  'FailedOperation.MissingSignatureList': '没有查到短信签名，请登录 短信控制台 核查签名是否存在。',
  'FailedOperation.MissingSignatureToModify': '要修改的短信签名不存在，请登录 短信控制台 核查签名。',
  'FailedOperation.MissingTemplateList': '没有查到短信模板，请登录 短信控制台 核查模板是否存在。',
  'FailedOperation.MissingTemplateToModify': '要修改的短信模板不存在，请登录 短信控制台 核查模板。',
  'FailedOperation.NotEnterpriseCertification': '腾讯云账号未完成企业认证，不能使用该功能，请登录腾讯云完成企业认证。',
  'FailedOperation.OtherError': '短信发送失败，原因未明，请稍后重试，若仍失败可联系 腾讯云短信小助手。',
  'FailedOperation.ParametersOtherError': '短信参数有其他错误，请检查填写的内容，若存在疑问可联系 腾讯云短信小助手。',
  'FailedOperation.PhoneNumberInBlacklist':
    '手机号在黑名单库中，通常是用户退订或者命中运营商黑名单导致的，可联系 腾讯云短信小助手 解决。',
  'FailedOperation.SignNumberLimit': '短信签名的数量已达上限，请登录 短信控制台 删除不用的签名。',
  'FailedOperation.SignatureIncorrectOrUnapproved':
    '签名未审批或格式错误。（1）可登录 短信控制台，核查签名是否已审批并且审批通过；（2）核查是否符合格式规范，签名只能由中英文、数字组成，要求2 - 12个字，若存在疑问可联系 腾讯云短信小助手。',
  'FailedOperation.TemplateAlreadyPassedCheck': '短信模板已审核通过，不能再修改。',
  'FailedOperation.TemplateIdNotExist': '短信模板不存在，请登录 短信控制台 核查模板 ID。',
  'FailedOperation.TemplateIncorrectOrUnapproved':
    '模板未审批或内容不匹配。（1）可登陆 短信控制台，核查模板是否已审批并审批通过；（2）核查是否符合 格式规范，若存在疑问可联系 腾讯云短信小助手。',
  'FailedOperation.TemplateNumberLimit': '短信模板的数量已达上限，请登录 短信控制台 删除不用的模板。',

  'InternalError.ConstructUserDataFail': '短信服务处理号码数据时出错，请稍后重试，若仍失败可联系 腾讯云短信小助手。',
  'InternalError.JsonParseFail': '短信服务解析数据时出错，请稍后重试，若仍失败可联系 腾讯云短信小助手。',
  'InternalError.OtherError': '短信服务内部出错，请稍后重试，若仍失败可联系 腾讯云短信小助手。',
  'InternalError.ParseBackendResponseFail': '短信服务解析返回结果时出错，请稍后重试，若仍失败可联系 腾讯云短信小助手。',
  'InternalError.RequestTimeException': '短信请求的时间异常，请核查服务器时间，与标准时间相差不能超过10分钟。',
  'InternalError.RestApiInterfaceNotExist': '请求的短信接口不存在，请联系客服检查系统版本。',
  'InternalError.SendAndRecvFail': '短信服务收发数据超时或网络异常，请稍后重试。',
  'InternalError.SigFieldMissing': '短信请求缺少签名字段，请联系客服处理。',
  'InternalError.SigVerificationFail': '短信请求的签名校验失败，请核查短信应用的密钥是否填写正确。',
  'InternalError.Timeout': '短信服务处理超时，请稍后重试。',
  'InternalError.UnknownError': '短信服务出现未知错误，请稍后重试，若仍失败可联系 腾讯云短信小助手。',

  'InvalidParameter.AppidAndBizId': '短信账号与应用不匹配，请登录 短信控制台 核查应用。',
  'InvalidParameter.InvalidParameters': '短信参数不符合要求，请检查填写的内容。',

  'InvalidParameterValue.ContentLengthLimit': '请求的短信内容太长，短信长度规则请参考 国内短信内容长度计算规则。',
  'InvalidParameterValue.ImageInvalid': '上传的证明图片无效，请更换清晰的图片后重新上传。',
  'InvalidParameterValue.IncorrectPhoneNumber': '手机号格式错误，请参考 1016错误详解。',
  'InvalidParameterValue.InvalidDocumentType': '签名的证明材料类型错误，请重新选择材料类型。',
  'InvalidParameterValue.InvalidInternational': '国内短信或国际短信的类型选择错误，请重新选择。',
  'InvalidParameterValue.InvalidStartTime': '查询的开始时间无效，请重新选择时间。',
  'InvalidParameterValue.InvalidUsedMethod': '签名的用途选择错误，请重新选择自用或他用。',
  'InvalidParameterValue.MissingSignatureList': '没有查到短信签名，请登录 短信控制台 核查签名是否存在。',
  'InvalidParameterValue.ProhibitedUseUrlInTemplateParameter': '禁止在模板变量中使用 URL。',
  'InvalidParameterValue.SdkAppIdNotExist': '短信应用不存在，请登录 短信控制台 核查应用的 SDKAppID。',
  'InvalidParameterValue.SignAlreadyPassedCheck': '短信签名已审核通过，不能再修改。',
  'InvalidParameterValue.SignExistAndUnapproved': '相同的短信签名已存在且未审核通过，请登录 短信控制台 查看审核结果。',
  'InvalidParameterValue.TemplateParameterFormatError':
    '短信模板的变量格式错误，请登录 短信控制台 核查模板对变量的要求。',
  'InvalidParameterValue.TemplateParameterLengthLimit': '短信模板的变量内容太长，请缩短后重试。',

  'LimitExceeded.AppCountryOrRegionDailyLimit':
    '短信应用单日向该国家或地区下发短信条数超过设定的上限，可自行到控制台调整短信频率限制策略。',
  'LimitExceeded.AppCountryOrRegionInBlacklist':
    '短信应用限制向该国家或地区下发短信，可自行到控制台调整国家或地区的下发限制。',
  'LimitExceeded.AppDailyLimit': '短信应用日下发短信条数超过设定的上限，可自行到控制台调整短信频率限制策略。',
  'LimitExceeded.AppGlobalDailyLimit': '短信应用日下发国际短信条数超过设定的上限，可自行到控制台调整短信频率限制策略。',
  'LimitExceeded.AppMainlandChinaDailyLimit':
    '短信应用日下发国内短信条数超过设定的上限，可自行到控制台调整短信频率限制策略。',
  'LimitExceeded.DailyLimit': '日下发短信条数超过设定的上限，可自行到控制台调整短信频率限制策略。',
  'LimitExceeded.DeliveryFrequencyLimit':
    '下发短信命中了频率限制策略，可自行到控制台调整短信频率限制策略，如有其它需求请联系 腾讯云短信小助手。',
  'LimitExceeded.PhoneNumberCountLimit': '一次提交的手机号超过200个，请分批发送。',
  'LimitExceeded.PhoneNumberDailyLimit': '单个手机号日下发短信条数超过设定的上限，可自行到控制台调整短信频率限制策略。',
  'LimitExceeded.PhoneNumberOneHourLimit':
    '单个手机号1小时内下发短信条数超过设定的上限，可自行到控制台调整短信频率限制策略。',
  'LimitExceeded.PhoneNumberSameContentDailyLimit':
    '单个手机号下发相同内容超过设定的上限，可自行到控制台调整短信频率限制策略。',
  'LimitExceeded.PhoneNumberThirtySecondLimit':
    '单个手机号30秒内下发短信条数超过设定的上限，可自行到控制台调整短信频率限制策略。',

  'MissingParameter.EmptyPhoneNumberSet': '传入的号码列表为空，请确认您的参数中是否传入号码。',
  'MissingParameter.MissingSignatureList': '没有传入短信签名，请登录 短信控制台 核查签名后重试。',

  'RequestLimitExceeded.GlobalRegionUinLimitExceeded': '账号在所有地域的短信请求总数超过频率限制，请稍后重试。',
  'RequestLimitExceeded.IPLimitExceeded': '服务器 IP 地址的短信请求超过频率限制，请稍后重试。',
  'RequestLimitExceeded.UinLimitExceeded': '账号的短信请求超过频率限制，请稍后重试。',

  'UnauthorizedOperation.IndividualUserMarketingSmsPermissionDeny':
    '个人认证的账号不能发送营销短信，请登录腾讯云完成企业认证。',
  'UnauthorizedOperation.RequestIpNotInWhitelist': '服务器的 IP 地址不在短信应用的白名单中，请登录 短信控制台 添加。',
  'UnauthorizedOperation.RequestPermissionDeny': '没有使用该短信接口的权限，请联系 腾讯云短信小助手 开通。',
  'UnauthorizedOperation.SdkAppIdIsDisabled': '短信应用已被停用，请登录 短信控制台 核查应用状态。',
  'UnauthorizedOperation.SerivceSuspendDueToArrears': '欠费被停止服务，可自行登录腾讯云充值来缴清欠款。',
  'UnauthorizedOperation.SmsSdkAppIdVerifyFail': '短信应用验证失败，请登录 短信控制台 核查应用的 SDKAppID。',

  'UnsupportedOperation.': '不支持该请求。',
  'UnsupportedOperation.ChineseMainlandTemplateToGlobalPhone': '错误号码。',
  'UnsupportedOperation.ContainDomesticAndInternationalPhoneNumber':
    '一次发送中不能同时有国内手机号和国际手机号，请分开发送。',
  'UnsupportedOperation.UnsuportedRegion': '不支持向该国家或地区发送短信，请核查手机号。'
}

/** The explanation of an error code of the SMS service; any other text comes back unchanged. */
export const smsReason = <Text extends string | null | undefined>(code: Text): Text | string =>
  code && Object.hasOwn(explanations, code) ? explanations[code]! : code
