export { packs as default } from "../weeks";
