/*
 * Turns the state of the game's models into the two flat records that the native or web SDK
 * receives: one for a payment, one for a report about the player's character. `GameModels` lists
 * just the parts of the models that are read here, so the builders stay free of imports from the
 * game itself. Both builders only read, and they convert numbers to strings, apart from a few
 * fields. Cleaning a product's name is a separate step that `payRecord` doesn't do.
 */
import type { RoleReportRecord, SdkPayRecord } from "#host";
import { AgentConfiger } from "../AgentConfiger";
import { LoginDesc } from "../LoginDesc";
import type { LoginModel } from "../LoginModel";

/** Where the SDK gets its data about payments and players. */
export interface GameModels {
  PlayerModel: {
    userid: number | string;
    username: string;
    level: number;
    createMS: number;
    getTotalOnlineTime(): number;
    getTodayOnlineTime(): number;
    getMoneyByType(type: number): number | string;
    getStatByType(type: number): number;
  };
  RechargeModel: {
    /** When the last payment for each product began, in seconds of server time. */
    sdkPayTime: Record<string, number>;
    currencySymbol: string;
    setProductPriceDict(prices: any): void;
  };
  ServerTimeModel: { getServerTime(): number; getOpenDateTime(): number };
  BlessModel: { vipLevel: number };
  PlayerRoleModel: { combat?: number | string };
  ChapterModel: { ChapterId: number };
  GuildModel: { getGuildId(): unknown; getGuildName(): string };
}

export interface Purchase {
  productId: string;
  productNum: number;
  productName: string;
  price: number;
  extraGold?: unknown;
}

const GOLD_PER_PRICE = 10;
const Money = { Gold: 1, Diamond: 2 };
const Stat = { Paid: 2, FirstPaid: 5 };

/** Without characters that app stores refuse, and without text in brackets, which is meant for the game's screens. */
export function storeName(name: unknown) {
  // The order matters little, but the result does: "Gift + [x] Pack" becomes "Gift-Pack". The
  // match is lazy, so "[a]b[c]" keeps its "b"; a bracket that is never closed stays.
  return String(name)
    .replaceAll("+", "-")
    .replaceAll(" ", "")
    .replace(/\[.*?\]/g, "");
}

/**
 * The caller adds `channel` and `isVerifyApp`. The order number goes out twice, as `gamecno` and
 * `extradata`. A price of 6 gives "60" in `gold`; `extraGold` is passed on as it is, not as a
 * string.
 */
export function payRecord(
  { productId, productNum, productName, price, extraGold }: Purchase,
  orderId: unknown,
  { PlayerModel, BlessModel }: GameModels,
  login: LoginModel,
): Omit<SdkPayRecord, "channel" | "isVerifyApp"> {
  return {
    user_id: login.getUserName(),
    productid: String(productId),
    productName,
    productNum: String(productNum),
    productDesc: "0",
    price: String(price),
    gold: String(price * GOLD_PER_PRICE),
    goldName: LoginDesc.recharge_name,
    goldRate: String(GOLD_PER_PRICE),
    serverid: String(login.getUnitServerId()),
    serverName: login.getServerName(),
    roleid: String(PlayerModel.userid),
    rolename: PlayerModel.username,
    rolelevel: String(PlayerModel.level),
    vipLevel: String(BlessModel.vipLevel),
    gamecno: String(orderId),
    notifyurl: AgentConfiger.payURL + AgentConfiger.getRealAgent(),
    giveGold: extraGold,
    extradata: String(orderId),
  };
}

/**
 * With `||`, a missing guild, an empty guild name or a statistic of 0 is sent as "0", but a
 * missing player ID as an empty string. Opening time is rounded up, and `role_update_time` is a
 * number in whole seconds of the device's clock.
 */
export function roleReport(models: GameModels, login: LoginModel): RoleReportRecord {
  const { PlayerModel, ServerTimeModel, BlessModel, PlayerRoleModel, ChapterModel, GuildModel } = models;
  const server = String(login.getUnitServerId());
  return {
    ip: "0",
    createServerId: server,
    serverId: server,
    serverName: login.getServerName(),
    roleid: String(PlayerModel.userid || ""),
    roleName: PlayerModel.username,
    roleLevel: String(PlayerModel.level),
    roleArea: "0",
    roleCareerLevel: "0",
    roleCreateTime: String(PlayerModel.createMS),
    rolePass: String(ChapterModel.ChapterId),
    roleOnlineTime: String(PlayerModel.getTotalOnlineTime()),
    onlineTime: String(PlayerModel.getTodayOnlineTime()),
    vipLevel: String(BlessModel.vipLevel),
    partyId: String(GuildModel.getGuildId() || 0),
    partyName: GuildModel.getGuildName() || "0",
    partyRoleId: "0",
    partyRoleName: "0",
    fightvalue: String(PlayerRoleModel.combat || 0),
    moneynum: String(PlayerModel.getMoneyByType(Money.Gold)),
    gender: "1",
    profession: "0",
    professionid: "0",
    firstRechargeAmount: String(PlayerModel.getStatByType(Stat.FirstPaid) || 0),
    totalRechargeAmount: String(PlayerModel.getStatByType(Stat.Paid) || 0),
    remainGold: String(PlayerModel.getMoneyByType(Money.Diamond)),
    remainGoldBind: "0",
    rechargeMoney: "0",
    openDateTime: String(Math.ceil(ServerTimeModel.getOpenDateTime())),
    role_update_time: Math.floor(Date.now() / 1000),
  };
}
