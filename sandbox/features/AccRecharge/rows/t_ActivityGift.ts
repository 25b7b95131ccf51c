export { dailyPacks as default } from "../tiers";
