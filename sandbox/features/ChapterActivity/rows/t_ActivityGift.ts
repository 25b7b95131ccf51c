export { packs as default } from "../chapterRewards";
