export { wares as default } from "../shop";
