import { gameServers } from "../../servers/serverList";

/** On this server, offers cost coupons, which are sold for money. */
export const SALE_SERVER = 16;

const ordinaryServers = [
  ...gameServers.map(({ id }) => id),
  ...gameServers.flatMap(({ merged = [] }) => merged.map(({ unit_server_id }) => unit_server_id)),
].filter((id) => id !== SALE_SERVER);

/** The sale runs on every server that isn't in these lists. */
export const constants = [
  { name: "Is0.1Discount", value: 1 },
  { name: "Not0.1Servers", valueArray: ordinaryServers },
  { name: "P7wdseaNot0.1Servers", valueArray: ordinaryServers },
];
