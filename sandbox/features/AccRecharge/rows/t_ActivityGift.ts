export { dailyPacks as default } from "../spendingRewards";
