import { ServerStatus } from "../../src/LoginPackage/servers";

/** All of these game servers run in one process. */
export interface ServerEntry {
  id: number;
  name: string;
  health: ServerStatus;
  /** Into this one. `unit_server_id`: the number under which the server was created. */
  merged?: { server_id: number; unit_server_id: number; name: string }[];
}

const NAMES =
  "云起 听雨 问剑 踏雪 观澜 长风 流萤 归鹤 望舒 惊鸿 折桂 拂晓 松涛 沧海 明月 飞霜 青崖 星河 烟波 落霞".split(
    " ",
  );

const HEALTH: Record<number, ServerStatus> = {
  4: ServerStatus.Full,
  7: ServerStatus.Maintenance,
  19: ServerStatus.New,
  20: ServerStatus.OpeningSoon,
};

/** Into server 1, as happens when servers have few players. */
const MERGED = [2, 3];

export const gameServers: ServerEntry[] = NAMES.map((name, index) => ({
  id: index + 1,
  name,
  health: HEALTH[index + 1] ?? ServerStatus.Smooth,
})).filter(({ id }) => !MERGED.includes(id));

gameServers[0].merged = MERGED.map((id) => ({ server_id: id, unit_server_id: id, name: NAMES[id - 1] }));

/** Servers on each page of the list. */
export const REGION_SIZE = 10;

/** Increase it with every change of the list: clients keep their copy until then. */
export const SERVER_LIST_VERSION = 2;
