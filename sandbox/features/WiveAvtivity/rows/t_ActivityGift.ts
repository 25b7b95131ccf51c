export { packs as default } from "../stages";
