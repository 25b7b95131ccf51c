/*
 * Answers a client's web requests around login: version, account, server lists and role summaries.
 * `mvLogin` settles the account and issues a token for it; the list actions look up roles in
 * `store.state.players` by account and shape them with `serverRecord` and `roleRecord`.
 * `update_player` finds its record through `ownPlayer` and is the one action here that changes the
 * stored state.
 */
import { createDecipheriv, createHmac } from "node:crypto";
import { ServerStatus } from "../../../src/LoginPackage/servers";
import { READY_MADE_PLAYERS } from "../../balance";
import { formatDateTime } from "../core/time";
import { notices } from "../notices";
import { gameServers, REGION_SIZE, SERVER_LIST_VERSION, type ServerEntry } from "../serverList";
import { belongsTo, type PlayerRecord } from "../stateFormat";
import { checkToken, issueToken } from "../tokens";
import type { WorldStore } from "../WorldStore";
import { type Params, refuseWeb, type WebAction, WebCode } from "./webAction";

/** Store channel of development builds, in which players only type an account name. */
const TYPED_ACCOUNTS = "test";

/** Of the texts in `PlayerRecord.summary`, together. */
const MAX_SUMMARY_LENGTH = 300;

/** The backend still records the request. */
const ignoreReport: WebAction = () => ({});

export const loginActions: Record<string, WebAction> = {
  get_version: ({ platform = "" }, { origin, version }) => ({
    data: {
      platform,
      resUrl: `${origin}/content/lists/1/`,
      md5: version(),
      serverVer: 1,
      verifyApp: 0,
      extend: {
        userAgreement: "1",
        privacyAgreement: "1",
        // New players must accept the agreements before they enter.
        agreementType: "2",
        customerQuestion: "1",
        activationCodeSwitch: "1",
        facebook: "1",
      },
      customerInfo: { qq: "" },
      zfinfo: "",
    },
  }),

  mvLogin({ platform, uid = "", session_id = "" }, { store, clock }) {
    const { secret } = store.state;
    // In the typed channel `uid` itself is the account; elsewhere the account comes from the token
    // in `session_id`.
    const account =
      platform === TYPED_ACCOUNTS ? uid : checkToken("platform", session_id, secret, clock.now());
    // With a token, `uid` may be empty, but if it is sent it must equal the token's account. An
    // empty typed name fails the first condition.
    if (!account || (uid !== "" && uid !== account)) return refuseWeb(WebCode.NotLoggedIn, "登陆验证失败");
    return {
      data: {
        user_id: account,
        unique_id: account,
        user_name: account,
        access_token: issueToken("login", account, secret, clock.now()),
      },
    };
  },

  get_server({ username = "", serverVersion }, { store, origin }) {
    // A missing `serverVersion` becomes NaN, which equals no version, so the full list is sent.
    const isKnown = Number(serverVersion) === SERVER_LIST_VERSION;
    const roles = store.state.players.filter(belongsTo(username));
    return {
      data: {
        serverVersion: SERVER_LIST_VERSION,
        serverList: isKnown ? undefined : { 1: gameServers.map((server) => serverRecord(server, origin)) },
        bigRegion: { 1: "江湖" },
        regionData: ["一区", "二区"].map((regionName) => ({ regionName, regionNum: REGION_SIZE })),
        roleInfoList: Object.fromEntries(roles.map((role) => [role.homeId, roleRecord(role)])),
      },
    };
  },

  get_recommend_server({ platform, username = "" }, { store, origin }) {
    const { players } = store.state;
    const knownAs = platform === TYPED_ACCOUNTS ? capitalisedAccount(username, players) : undefined;
    // `filter` returns a new array, so sorting by latest login leaves the stored order alone.
    const [role] = players.filter(belongsTo(knownAs ?? username)).sort((a, b) => b.lastLogin - a.lastLogin);
    const isOpen = ({ health }: ServerEntry) => health === ServerStatus.New || health === ServerStatus.Smooth;
    // A returning player gets the server of the role used last, whatever its health. Without a
    // role, the last new or smooth server in the list is taken.
    const server = role ? gameServers.find(({ id }) => id === role.serverId) : gameServers.findLast(isOpen);
    const serverInfo = { ...serverRecord(server!, origin), roleInfo: role && roleRecord(role) };
    return { data: { serverInfo, knownAs } };
  },

  game_notice: () => ({ data: notices }),

  update_player(params, { store }) {
    const player = ownPlayer(params, store);
    const { combat = "", level, sex, photo = "" } = params;
    // The lengths count together: 200 and 100 characters pass, 200 and 101 are refused.
    if (combat.length + photo.length > MAX_SUMMARY_LENGTH) refuseWeb(WebCode.BadParameter, "内容过长");
    // A level that is missing, zero or not a number becomes 1; a sex like that becomes 0.
    player.summary = { combat, level: Number(level) || 1, sex: Number(sex) || 0, photo };
    store.scheduleSave();
    return {};
  },

  WxBizDataCrypt({ encryptedData = "", sessionKey = "", IV = "" }) {
    try {
      // Key and IV must decode to 16 bytes each. A wrong length, bad padding or text that isn't
      // JSON throws, and the `catch` turns each into the same refusal.
      const decipher = createDecipheriv("aes-128-cbc", base64(sessionKey), base64(IV));
      return {
        data: JSON.parse(
          `${decipher.update(base64(encryptedData), undefined, "utf8")}${decipher.final("utf8")}`,
        ),
      };
    } catch {
      return refuseWeb(WebCode.BadParameter, "解密失败");
    }
  },

  // The signature covers the JSON text, so the same fields in another order give another
  // signature.
  MakePlatSign: (params, { store }) => ({
    data: { sign: createHmac("sha256", store.state.secret).update(JSON.stringify(params)).digest("hex") },
  }),

  checkIp: () => ({ data: { country: "中国上海上海市" } }),
  getCoinInfo: () => ({ coin_balance: 0 }),

  report_step: ignoreReport,
  report_bug: ignoreReport,
  deviceActivation: ignoreReport,
  gsMember: ignoreReport,
  invitation: ignoreReport,
  AcceptInvitation: ignoreReport,
};

/**
 * Phones used to capitalise the first letter of a typed account. Returns that spelling if only it has characters. Names
 * of ready-made players are exempt, because whoever types one wants its progress.
 */
function capitalisedAccount(typed: string, players: readonly PlayerRecord[]) {
  const capitalised = typed.charAt(0).toUpperCase() + typed.slice(1);
  // The beginning is enough: a ready-made name with anything typed after it is exempt too.
  const isReadyMade = Object.keys(READY_MADE_PLAYERS).some((name) => typed.startsWith(name));
  if (isReadyMade || players.some(belongsTo(typed))) return undefined;
  return players.some(belongsTo(capitalised)) ? capitalised : undefined;
}

/**
 * Both the id and the account must match. A missing `playerId` becomes NaN and finds nobody.
 * `refuseWeb` throws, so callers continue only with a record.
 */
export function ownPlayer({ username, playerId }: Params, store: WorldStore) {
  const isOwn = ({ id, account }: PlayerRecord) => id === Number(playerId) && account === username;
  return store.state.players.find(isOwn) ?? refuseWeb(WebCode.NotLoggedIn, "角色不存在");
}

function serverRecord({ id, name, health, merged = [] }: ServerEntry, origin: string) {
  return {
    server_id: id,
    unit_server: id,
    name,
    // Clients append ":" and the game server's port to this address. All game servers share one real port, so the
    // address ends with "/game": the appended number then belongs to the path, where the server ignores it.
    ip: `${new URL(origin).host}/game`,
    port: id,
    health,
    merged_info: merged,
    create_time: "",
    trial: 0,
  };
}

/**
 * The summary is spread last, so its fields would replace any of the same name above it.
 */
function roleRecord({ id, name, homeId, lastLogin, summary }: PlayerRecord) {
  return {
    career: 1,
    name,
    server_id: homeId,
    player_id: id,
    change_job_times: 0,
    log_time: formatDateTime(lastLogin),
    ...summary,
  };
}

/**
 * Characters outside the alphabet are skipped, not reported, so broken input shows up only when
 * the result is used.
 */
function base64(text: string) {
  return Buffer.from(text, "base64");
}
