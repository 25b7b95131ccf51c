export enum ServerStatus {
  Full = 1,
  Smooth = 2,
  New = 3,
  Maintenance = 4,
  OldFull = 6,
  OpeningSoon = 9,
}

/** The account's character on a server. */
export interface RoleSummary {
  career: number;
  level: number;
  name: string;
  serverId: number;
  /** Instead of `serverId`, in the data of the recommended server. */
  server_id?: number;
  playerId: number;
  /** Picture file of the player's avatar; 0, -1 or empty for the game's own pictures. */
  photo: string | number;
  sex: number;
  combat: string | number;
  changeJobTimes: number;
  /** Date and time of the last login. */
  log_time: string;
}

export interface MergedServer {
  server_id: number;
  unit_server_id: number;
  name: string;
}

/** A merged server keeps its number, but has the address of the server it was merged into. */
export interface ServerRecord {
  /** Shown to players. */
  server_id: number;
  /** Id of the game server that runs it. */
  unit_server: number;
  /** `unit_server` before the merger. */
  reg_unit_server?: number;
  name: string;
  ip: string;
  /** Added to the client's base port. */
  port: number | string;
  health: ServerStatus | number;
  merged_info?: MergedServer[];
  create_time?: unknown;
  trial?: unknown;
  roleInfo?: RoleSummary | null;
  /** Within the server's region. */
  areaIndex?: number;
}

export interface Region {
  regionName: string;
  regionNum: number | string;
}

/** `serverList` is omitted if the client already has this version. */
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

/** By region, then new ones, then those with a character of the account. */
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

/** The last region's name and size are repeated for all further servers. */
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
