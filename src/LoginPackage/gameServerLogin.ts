import { StringUtil } from "#core";
import { NetWork, RPUtil } from "#net";
import { globals } from "../main/globals";
import { AgentConfiger } from "./AgentConfiger";
import type { LoginModel } from "./LoginModel";
import { SDKUtil } from "./Utils/SDKUtil";

/** Sent for details that a web page can't read. Servers expect this spelling. */
const UNKNOWN = "unknow";

const device = () => ({
  os_code: SDKUtil.getOsType(),
  cpu: UNKNOWN,
  phoneId: RPUtil.getDeviceId(),
  phoneType: "1",
  memsize: "-1",
  osVersion: "1",
  networkType: "wifi",
});

export function startAuthRequest(challenge: string, model: LoginModel): Requests["StartAuth"]["request"] {
  const eAccount = StringUtil.base64_encode(challenge + model.getUserName());
  const platform = String(AgentConfiger.getRealAgent());
  const { width, height } = RPUtil.getResolution();
  return {
    eAccount,
    platform,
    eToken: model.accessToken,
    ePassword: "",
    version: Number(globals.__SCRIPT_VERSION__),
    protocol: NetWork.getInstance.protocolVersion,
    serverId: model.getUnitServerId(),
    regServerId: model.getRegUnitServerId(),
    parentPlatform: String(AgentConfiger.getLoginAgent()),
    extraData: { mac: "", resolution: "1024*768", ...device() },
    dataCenterData: {
      game: { code: String(globals.__GAME_ID__), version: globals.__SCRIPT_VERSION__ },
      channel: {
        platform,
        game_channel_id: String(globals.__CHANNEL_ID__),
        package_name: UNKNOWN,
        parent_platform: globals.__AGENT_CODE__,
        username: eAccount,
      },
      device: {
        name: "1",
        os_type: String(SDKUtil.getOsType()),
        net_type: "wifi",
        id: RPUtil.getDeviceId(),
        imei_or_idfa: UNKNOWN,
        screen_width: String(width),
        screen_height: String(height),
        cpu_amount: "1",
        cpu_model: UNKNOWN,
        ram_size: "-1",
        rom_size: "-1",
      },
    },
  };
}

export function doLoginRequest(playerId: number): Requests["DoLogin"]["request"] {
  return {
    playerId,
    resolution: "1024x720",
    ...device(),
    ignoreLock: false,
    recoverId: 0,
    appVer: globals.__APP_VERSION__,
  };
}
