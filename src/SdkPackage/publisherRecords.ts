/*
 * Translates between the game's records and the publisher's formats: a login becomes a game
 * record, while payments and role reports become publisher objects. It also builds the message and
 * result of a share. The functions keep no state, but `invitation` depends on the clock and on
 * chance.
 */
import type { RoleReportRecord, SdkLoginRecord, SdkPayRecord, SdkShareRecord, ShareMessage } from "#host";
import type { PublisherLogin, PublisherOrder, RoleEvent } from "./publisherSdkTypes";

export function loginRecord(login: PublisherLogin): SdkLoginRecord {
  const { unique_id, user_id, channel_id, wd_channel_id, package_id, sign, time } = login;
  const copied = { unique_id, user_id, channel_id, wd_channel_id, package_id, sign, time };
  // The account and time appear twice, under the publisher's names and as `uid` and `timestamp`.
  return { type: "login", ...copied, uid: unique_id, timestamp: time, noRead: true };
}

export function publisherOrder(record: SdkPayRecord): PublisherOrder {
  const { amount = 1 } = record;
  // The price is rounded to whole cents before it is multiplied, so floating-point errors don't
  // grow with the amount: a price of 0.29 gives 28.999999999999996, then 29, and for an amount of
  // 3 the total is "87".
  return {
    out_number: record.gamecno,
    total: String(Math.round(Number(record.price) * 100) * amount),
    server_id: record.serverid,
    server_name: record.serverName,
    role_id: record.roleid,
    role_name: record.rolename,
    level: String(Number(record.rolelevel)),
    vip_level: String(Number(record.vipLevel)),
    product_id: record.productid,
    product_name: record.productName,
    product_count: String(amount),
    product_desc: record.productDesc,
    notify: record.notifyurl,
    extend: record.extradata,
  };
}

export type RoleAction = "serverEvent" | "loginEvent" | "CreateRole" | "levelEvent";

export function roleEvent(action: RoleAction, role: RoleReportRecord, account = ""): RoleEvent {
  // Creating a role is sent as a "loginEvent" with `is_new` 1; the other actions keep their name
  // and send 0.
  const isNew = action === "CreateRole";
  return {
    base_data: {
      action: isNew ? "loginEvent" : action,
      unique_id: account,
      role_id: role.roleid,
      role_name: role.roleName,
      server_id: role.serverId,
      specific_server_id: 0,
      server_name: role.serverName,
      server_at: role.openDateTime,
      area: role.serverId,
      is_new: isNew ? 1 : 0,
      party_name: role.partyName,
    },
    extend_data: {
      role_level: role.roleLevel,
      vip_level: role.vipLevel,
      balance: role.moneynum,
      score: role.remainGold,
      career_level: role.roleCareerLevel,
      fight: role.fightvalue,
      role_create_time: role.roleCreateTime,
      role_update_time: 0,
    },
  };
}

/** Players who accept the invitation start the game with the message's query parameters. */
export function invitation(share: SdkShareRecord): {
  message: ShareMessage;
  result: SdkShareRecord & { uuid: string };
} {
  const { platform, userName, playerId, unit_server, sharePicPath, picNum = 1 } = share;
  // The same id goes into the query and the result, so that both can be matched.
  const uuid = [unit_server, playerId, Date.now()].join("_");
  const query = {
    platform: platform || "default",
    userName: userName || "default",
    playerId: playerId || "-1",
    unitServer: unit_server || "-1",
    uuid,
  };
  // Pictures are numbered from 1: with `picNum` 3 and a random 0.5, 1 + floor(1.5) picks picture
  // 2.
  const picture = 1 + Math.floor(Math.random() * picNum);
  return {
    message: {
      imageUrlId: "",
      // Without a picture, the host app adds a screenshot.
      imageUrl: sharePicPath && `${sharePicPath}${picture}.jpg`,
      query: Object.entries(query)
        .map(([name, value]) => `${name}=${encodeURIComponent(value)}`)
        .join("&"),
    },
    result: { platform, userName, playerId, unit_server, uuid },
  };
}
