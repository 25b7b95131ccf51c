/**
 * Numbers what a privilege in a guild can cover, from applications to the icon.
 */
export enum GuildPrivilegeType {
  ApplyOper = 1,
  KickMember = 2,
  JoinSet = 3,
  PositionMgr = 4,
  Notice = 5,
  Icon = 6,
}
