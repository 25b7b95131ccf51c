/** How a game server is doing. */
export enum ServerStatus {
  Full = 1,
  Smooth = 2,
  New = 3,
  Maintenance = 4,
  OldFull = 6,
  OpeningSoon = 9,
}

/** What the backend knows of the account's character on a server. */
export interface RoleSummary {
  career: number;
  level: number;
  name: string;
  serverId: number;
  /** In its place where the backend recommends a server. */
  server_id?: number;
  playerId: number;
  /** Name of the portrait's file; 0 or empty without one. */
  photo: string | number;
  sex: number;
  combat: string | number;
  changeJobTimes: number;
  /** The last login, as a date with its time. */
  log_time: string;
}

export interface MergedServer {
  server_id: number;
  unit_server_id: number;
  name: string;
}

/** A game server of the list. One that has moved in with another keeps its number and is reached there. */
export interface ServerRecord {
  /** As players count. */
  server_id: number;
  /** The machine behind it. */
  unit_server: number;
  /** Where the server was founded, once it has moved. */
  reg_unit_server?: number;
  name: string;
  ip: string;
  /** Counts from the client's port base. */
  port: number | string;
  health: ServerStatus | number;
  merged_info?: MergedServer[];
  create_time?: unknown;
  trial?: unknown;
  roleInfo?: RoleSummary | null;
  /** The number within its region. */
  areaIndex?: number;
}

export interface Region {
  regionName: string;
  regionNum: number | string;
}

/** The backend's answer; without a new version it leaves out the list. */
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

/** Sorts the servers into regions, then the new ones, then those where the account has played. */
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

/** Fills one region after the other; the last one described also describes all that follow. */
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

/** The server and those that moved in with it, each with the account's character there. */
function withMerged(host: ServerRecord, roles: Record<string, Record<string, any>>): ServerRecord[] {
  const health = Number(host.health) || ServerStatus.Maintenance;
  const own = { ...host, health, roleInfo: roleOf(roles[host.server_id]) };
  const merged = Object.values(host.merged_info ?? []).filter(
    ({ server_id }) => server_id !== host.server_id,
  );
  return [
    own,
    ...merged.map((server) => ({ ...movedServer(own, server), roleInfo: roleOf(roles[server.server_id]) })),
  ];
}

/** A server under its own number and name, at its host's address. */
export function movedServer(host: ServerRecord, server: MergedServer): ServerRecord {
  const { ip, create_time, port, unit_server, health, trial } = host;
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
