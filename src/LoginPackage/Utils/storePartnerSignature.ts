/*
 * Obtains a signature for reports about the player's character on channels whose partner expects
 * one. A non-empty signKeyName tells the caller to sign and under which key to send the result.
 * The caller must store the uploadType text in the record before signReport runs, because the
 * request copies it from there. The signature comes back only through the callback, so the report
 * to the SDK has to wait for it.
 */
import { type RoleReportRecord, SdkOperation } from "#host";
import { LoadingHttpUtil } from "#net";
import { LoadingConfig } from "../../LoadingPackage/LoadingConfig";
import { globals } from "../../main/globals";
import { settings } from "../../settings";

interface PartnerPage {
  partnerRuntime?: {
    config?: {
      appInitData?: { junior_param?: { app_id?: string } };
      accountTokenData?: { user_id?: string };
    };
  };
  partnerSession?: { channel_user?: { token?: string } };
}

const uploadTypes: { [operation in SdkOperation]?: string } = {
  [SdkOperation.SDK_RECORD_ENTER_SERVER]: "JOIN_SERVER",
  [SdkOperation.SDK_RECORD_CREATE_ROLE]: "CREATE_ROLE",
  [SdkOperation.SDK_RECORD_LEVEL_UPDATE]: "UPGRADE",
};

/** The field in which the store channel's partner expects a signature; empty if it expects none. */
export function signKeyName() {
  return globals.__AGENT_CODE__.includes(settings.partnerAgents) ? settings.partnerSignKey : "";
}

export function uploadType(operation: SdkOperation) {
  // Operations outside the table are signed too, with this fallback text.
  return uploadTypes[operation] ?? "UNDEFINDE";
}

/** The backend signs it. If that fails, `onSigned` isn't called. */
export function signReport(record: RoleReportRecord, onSigned: (signature: string) => void) {
  // Read anew for each report. If the page lacks one of these objects, its parameters are
  // undefined and the request is still sent.
  const { partnerRuntime, partnerSession } = globalThis as PartnerPage;
  LoadingHttpUtil.send({
    ip: LoadingConfig.centerURL,
    action: "MakePlatSign",
    key: LoadingConfig.logkey,
    isGet: true,
    filterRepeat: false,
    params: {
      platform: globals.__AGENT_CODE__,
      app_id: partnerRuntime?.config?.appInitData?.junior_param?.app_id,
      user_id: partnerRuntime?.config?.accountTokenData?.user_id,
      token: partnerSession?.channel_user?.token,
      cp_server_id: record.serverId,
      cp_server_name: record.serverName,
      cp_role_id: record.roleid,
      cp_role_name: record.roleName,
      cp_role_level: record.roleLevel,
      upload_type: record.upload_type,
      cp_role_balance: record.moneynum,
      cp_role_vip: record.vipLevel,
      cp_role_party: record.partyName,
      cp_fighting_capacity: record.fightvalue,
      cp_sex: 1,
      request_time: record.role_update_time * 1000,
    },
    onSuccess: ({ data }) => onSigned(data.sign),
    // Failure ends here with a log entry: SDKUtil.recordRoleInfo sends its report from onSigned,
    // so that report is dropped and not retried.
    onFailed: ({ reason }) => console.log("MakePlatSign failed", reason),
  });
}
