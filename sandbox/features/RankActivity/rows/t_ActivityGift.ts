export { packs as default } from "../races";
