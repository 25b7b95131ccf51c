/** What guild members can help to speed up. */
export enum GuildHelpType {
  Furnace = 1,
  Research = 2,
  DrugManor = 3,
}
