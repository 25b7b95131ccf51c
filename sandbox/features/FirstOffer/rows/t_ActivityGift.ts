export { packs as default } from "../packs";
