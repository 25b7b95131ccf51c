/** State of a game server. */
export enum ServerStatus {
  Full = 1,
  Smooth = 2,
  New = 3,
  Maintenance = 4,
  OldFull = 6,
  OpeningSoon = 9,
}

/** Summary of the account's character on a server. */
export interface RoleSummary {
  career: number;
  level: number;
  name: string;
  serverId: number;
  /** Number of the character's server. The data of the recommended server has this field instead of `serverId`. */
  server_id?: number;
  playerId: number;
  /** File name of the picture that the player has chosen as avatar; 0 or empty if there is none. */
  photo: string | number;
  sex: number;
  combat: string | number;
  changeJobTimes: number;
  /** Date and time at which the account last logged in to the server. */
  log_time: string;
}

export interface MergedServer {
  server_id: number;
  unit_server_id: number;
  name: string;
}

/**
 * A game server in the list. A merged server keeps its number, but has the address of the server it was merged into.
 */
export interface ServerRecord {
  /** Number of the game server, as shown to players. */
  server_id: number;
  /** Number of the machine on which the game server runs. */
  unit_server: number;
  /** Number of the machine on which the game server ran originally, if it has moved. */
  reg_unit_server?: number;
  name: string;
  ip: string;
  /** Offset that is added to the client's base port to get the game server's port. */
  port: number | string;
  health: ServerStatus | number;
  merged_info?: MergedServer[];
  create_time?: unknown;
  trial?: unknown;
  roleInfo?: RoleSummary | null;
  /** Number of the game server within its region. */
  areaIndex?: number;
}

export interface Region {
  regionName: string;
  regionNum: number | string;
}

/**
 * The backend's reply to a request for the server list. `serverList` is omitted if the client already has this version
 * of the list.
 */
export interface ServerListReply {
  serverVersion?: number | string;
  serverList?: Record<string, ServerRecord[]> | null;
  bigRegion?: Record<string, unknown>;
  regionData?: Region[] | { regionNum: number };
  regionNum?: number;
  roleInfoList?: Record<string, Record<string, any>>;
}

export interface ServerGroup {
  name: string;
  servers: ServerRecord[];
}

interface Names {
  region: string;
  fresh: string;
  own: string;
}

const byNumber = (a: ServerRecord, b: ServerRecord) => Number(a.server_id) - Number(b.server_id);

/** Groups the game servers for the list: by region, then new ones, then those with a character of the account. */
export function groupServers(
  list: Record<string, ServerRecord[]>,
  reply: ServerListReply,
  names: Names,
): ServerGroup[] {
  const all = Object.keys(reply.bigRegion ?? {})
    .flatMap((key) => Object.values(list[key] ?? []))
    .flatMap((server) => withMerged(server, reply.roleInfoList ?? {}))
    .sort(byNumber);
  const fresh = all.filter(
    ({ health }) => health === ServerStatus.New || health === ServerStatus.OpeningSoon,
  );
  const own = all.filter(({ roleInfo }) => roleInfo);
  const groups = [...inRegions(all, regionsOf(reply, names.region)), { name: names.fresh, servers: fresh }];
  return own.length > 0 ? [...groups, { name: names.own, servers: own }] : groups;
}

function regionsOf({ regionData, regionNum = 0 }: ServerListReply, name: string): Region[] {
  if (Array.isArray(regionData) && regionData.length > 0) return regionData;
  const size = regionData && "regionNum" in regionData ? regionData.regionNum : regionNum;
  return [{ regionName: name, regionNum: size }];
}

/**
 * Distributes the game servers over the regions in order. The last region's size is repeated for all further servers.
 */
function inRegions(servers: ServerRecord[], regions: Region[]): ServerGroup[] {
  const last = regions.at(-1)!;
  const groups: ServerGroup[] = [];
  for (let start = 0; start < servers.length; ) {
    const region = regions[groups.length] ?? last;
    const size = Number(region.regionNum) || Number(last.regionNum) || servers.length;
    const members = servers.slice(start, start + size);
    for (const server of members) server.areaIndex = server.server_id - start;
    groups.push({ name: region.regionName, servers: members });
    start += size;
  }
  return groups;
}

/** Returns the game server and those merged into it, each with the account's character there. */
function withMerged(target: ServerRecord, roles: Record<string, Record<string, any>>): ServerRecord[] {
  const health = Number(target.health) || ServerStatus.Maintenance;
  const own = { ...target, health, roleInfo: roleOf(roles[target.server_id]) };
  const merged = Object.values(target.merged_info ?? []).filter(
    ({ server_id }) => server_id !== target.server_id,
  );
  return [
    own,
    ...merged.map((server) => ({ ...movedServer(own, server), roleInfo: roleOf(roles[server.server_id]) })),
  ];
}

/**
 * Returns the record of a merged game server: its own number and name, with the address of the server it was merged
 * into.
 */
export function movedServer(target: ServerRecord, server: MergedServer): ServerRecord {
  const { ip, create_time, port, unit_server, health, trial } = target;
  const { server_id, name, unit_server_id } = server;
  return {
    ip,
    create_time,
    port,
    unit_server,
    health,
    trial,
    server_id,
    name,
    reg_unit_server: unit_server_id,
  };
}

function roleOf(role: Record<string, any> | undefined): RoleSummary | null {
  if (!role) return null;
  return {
    career: Number(role.career),
    level: Number(role.level),
    name: role.name,
    serverId: role.server_id,
    playerId: role.player_id,
    photo: role.photo ?? "",
    sex: Number(role.sex),
    combat: role.combat ?? "",
    changeJobTimes: Number(role.change_job_times),
    log_time: role.log_time ?? "",
  };
}
