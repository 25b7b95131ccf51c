/**
 * Tells main tasks from daily ones; patch scripts get it through `GameDef`.
 */
export enum TaskCategory {
  Main = 1,
  Daily = 2,
}
