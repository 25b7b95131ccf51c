export { packs as default } from "../road";
